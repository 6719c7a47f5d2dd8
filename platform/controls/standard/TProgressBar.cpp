#include "TProgressBar.h"

#include <algorithm>

#include "ControlItems.h"
#include "Published.h"
#include "Store.h"
#include "TCanvas.h"
#include "Theme.h"

std::span<const Published> TProgressBar::PublishedItems() {
  static constexpr auto items = WithWindowItems<TProgressBar>({
      PROPERTY(Max).Default(100),
      PROPERTY(Min).Default(0),
      PROPERTY(Orientation).Default(pbHorizontal),
      PROPERTY(Position).Default(0),
      PROPERTY(Smooth).Default(false),
  });
  return items;
}

void TProgressBar::Create(TComponent* owner) {
  Inherited::Create(owner);
  SetBounds(0, 0, 150, 17);
}

void TProgressBar::Change(int& field, int value) {
  if (Store(field, value)) Invalidate();
}

void TProgressBar::SetOrientation(TProgressBarOrientation value) {
  if (Store(orientation_, value)) Invalidate();
}

void TProgressBar::SetPosition(int value) {
  const TRect before = DoneArea();
  // Who works in a handler lets nobody else paint.
  if (Store(position_, value) && DoneArea() != before) Repaint();
}

TRect TProgressBar::DoneArea() {
  const TRect rect = ClientRect();
  const bool upright = orientation_ == pbVertical;
  TRect done = rect;
  InflateRect(done, -1, -1);
  GetThemeBackgroundContentRect(OpenThemeData("Progress"), upright ? PP_BARVERT : PP_BAR, TS_NORMAL,
                                rect, done);
  const std::int64_t range = std::int64_t{max_} - min_;
  if (range <= 0) return {};
  const std::int64_t part = std::clamp<std::int64_t>(std::int64_t{position_} - min_, 0, range);
  const int length = static_cast<int>((upright ? done.Height() : done.Width()) * part / range);
  if (upright)
    done.Top = done.Bottom - length;
  else
    done.Right = done.Left + length;
  return done;
}

void TProgressBar::Paint() {
  const TRect rect = ClientRect();
  const HDC dc = Canvas()->Handle();
  const HTHEME theme = OpenThemeData("Progress");
  const int part = orientation_ == pbVertical ? PP_BARVERT : PP_BAR;
  if (!DrawThemeBackground(theme, dc, part, TS_NORMAL, rect)) {
    Canvas()->Brush()->SetColor(clBtnShadow);
    Canvas()->FrameRect(rect);
  }
  const TRect done = DoneArea();
  if (done.IsEmpty() || DrawThemeBackground(theme, dc, PP_FILL, TS_NORMAL, done)) return;
  Canvas()->Brush()->SetColor(clHighlight);
  Canvas()->FillRect(done);
}
