#include "TcxClock.h"

#include "DateArithmetic.h"
#include "Published.h"
#include "Store.h"
#include "TcxCustomLookAndFeelPainter.h"

std::span<const Published> TcxClock::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Color).Names(kColorNames).Default(clWindow),
      PROPERTY(MinuteDotColor).Names(kColorNames).Default(clWindow),
      PROPERTY(Time),
  };
  return items;
}

void TcxClock::Create(TComponent* owner) {
  Inherited::Create(owner);
  SetParentColor(false);
  SetColor(clWindow);
  SetBounds(Left(), Top(), 100, 100);
}

void TcxClock::SetTime(TTime value) {
  if (Store(time_, TimePartOf(value))) Invalidate();
}

void TcxClock::SetMinuteDotColor(TColor value) {
  if (Store(minuteDotColor_, value)) Invalidate();
}

void TcxClock::Paint() {
  Inherited::Paint();
  const TcxPainterClass painter = GetPainter();
  painter->PaintClockFace(Canvas(), GetClientBounds(), CalendarFaceColor(Color(), painter), time_);
}

TColor CalendarFaceColor(TColor color, TcxPainterClass painter) {
  if (color != clWindow || painter->DefaultCalendarColor() == clDefault) return color;
  return painter->DefaultCalendarColor();
}
