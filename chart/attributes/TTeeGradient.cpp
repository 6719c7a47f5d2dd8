#include "TTeeGradient.h"

#include <algorithm>

#include "ChartColors.h"
#include "CopyPublished.h"
#include "Guards.h"
#include "InOneUpdate.h"
#include "Published.h"
#include "TTeeCanvas3D.h"

std::span<const Published> TTeeGradientColor::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Color).Names(kColorNames).Default(clBlack),
      PROPERTY(Offset),
      PROPERTY(Transparency).Default(0),
  };
  return items;
}

void TTeeGradientColor::Assign(TPersistent* source) {
  if (!CopyPublished(this, source)) Inherited::Assign(source);
}

void TTeeGradientColor::SetOffset(double value) {
  if (!(value >= 0)) value = 0;
  if (Store(offset_, std::min(value, 1.0))) Changed(false);
}

void TTeeGradientColor::SetTransparency(TTeeTransparency value) {
  if (Store(transparency_, std::min<TTeeTransparency>(value, 100))) Changed(false);
}

void TTeeGradientColors::Create(TPersistent* owner, TNotifyEvent onChange) {
  Inherited::Create(owner, TTeeGradientColor::Class());
  onChange_ = onChange;
}

TTeeGradientColor* TTeeGradientColors::Add(TColor color, int transparency, double offset) {
  TTeeGradientColor* item = nullptr;
  InOneUpdate(this, [&] {
    item = static_cast<TTeeGradientColor*>(Inherited::Add());
    item->SetColor(color);
    item->SetTransparency(static_cast<TTeeTransparency>(std::clamp(transparency, 0, 100)));
    item->SetOffset(offset);
  });
  return item;
}

std::span<const Published> TTeeGradient::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Angle).Default(0),
      PROPERTY(Balance).Default(50),
      PROPERTY(Colors).Stored<&TTeeGradient::HasColors>(),
      PROPERTY(Direction).Stored<&TTeeGradient::IsDirectionStored>(),
      PROPERTY(EndColor).Names(kColorNames).Stored<&TTeeGradient::IsEndColorStored>(),
      PROPERTY(MidColor).Names(kColorNames).Default(clNone),
      PROPERTY(RadialX).Default(0),
      PROPERTY(RadialY).Default(0),
      PROPERTY(StartColor).Names(kColorNames).Stored<&TTeeGradient::IsStartColorStored>(),
      PROPERTY(Visible).Default(false),
  };
  return items;
}

void TCustomTeeGradient::Destroy() {
  colors_.Free();
}

void TCustomTeeGradient::Assign(TPersistent* source) {
  const auto* other = Cast<TCustomTeeGradient>(source);
  if (!other) return Inherited::Assign(source);
  const std::vector<ColorStop> before = Stops();
  const bool hasNewValues = Store(values_, other->values_);
  {
    const ScopedValue once(OnChange, TNotifyEvent());
    SetColors(other->colors_.Existing());
  }
  if (hasNewValues || Stops() != before) Changed(this);
}

void TCustomTeeGradient::InitLook(TGradientDirection direction, TColor startColor,
                                  TColor endColor) {
  initial_ = {direction, startColor, endColor};
  values_.direction = direction;
  values_.startColor = startColor;
  values_.endColor = endColor;
}

void TCustomTeeGradient::SetBalance(int value) {
  Change(values_.balance, std::clamp(value, 0, 100));
}

TTeeGradientColors* TCustomTeeGradient::Colors() {
  return colors_.Get(this, OnColorsChange());
}

void TCustomTeeGradient::SetColors(TTeeGradientColors* value) {
  if (colors_.Assign(value, this, OnColorsChange())) Changed(this);
}

std::vector<ColorStop> TCustomTeeGradient::Stops() const {
  std::vector<ColorStop> stops;
  if (!HasColors()) {
    stops.push_back({0, StartColor(), 0});
    if (MidColor() != clNone)
      stops.push_back({Balance() / 100.0, MidColor(), 0});
    else if (Balance() != 50)
      stops.push_back({Balance() / 100.0, MiddleColor(StartColor(), EndColor()), 0});
    stops.push_back({1, EndColor(), 0});
    return stops;
  }
  const TTeeGradientColors* colors = colors_.Existing();
  for (int i = 0; i < colors->Count(); ++i) {
    const TTeeGradientColor* color = colors->Item(i);
    stops.push_back({color->Offset(), color->Color(), color->Transparency()});
  }
  std::stable_sort(stops.begin(), stops.end(),
                   [](const auto& a, const auto& b) { return a.offset < b.offset; });
  if (stops.front().offset > 0)
    stops.insert(stops.begin(), {0, stops[0].color, stops[0].transparency});
  if (stops.back().offset < 1) stops.push_back({1, stops.back().color, stops.back().transparency});
  return stops;
}

std::vector<ColorStop> TCustomTeeGradient::StopsAsSeen() const {
  std::vector<ColorStop> stops = Stops();
  const TGradientDirection direction = Direction();
  if (direction == gdBottomTop || direction == gdRightLeft || direction == gdFromBottomLeft ||
      direction == gdDiagonalDown)
    return stops;
  std::reverse(stops.begin(), stops.end());
  for (ColorStop& stop : stops) stop.offset = 1 - stop.offset;
  return stops;
}

void TCustomTeeGradient::DrawGradient(TTeeCanvas3D* canvas, const TRect& rect, int roundSize) {
  canvas->ClearPen();
  canvas->SolidBrush(StartColor());
  canvas->Gradient()->Assign(this);
  canvas->Gradient()->Show();
  if (roundSize > 0)
    canvas->RoundRect(rect, roundSize, roundSize);
  else
    canvas->FillRect(rect);
  canvas->Gradient()->Hide();
}
