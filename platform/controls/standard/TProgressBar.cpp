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

void TProgressBar::Paint() {
  const TRect rect = ClientRect();
  const HDC dc = Canvas()->Handle();
  const bool upright = orientation_ == pbVertical;
  const HTHEME theme = OpenThemeData("Progress");
  const int part = upright ? PP_BARVERT : PP_BAR;
  TRect chunk = rect;
  InflateRect(chunk, -1, -1);
  if (!DrawThemeBackground(theme, dc, part, TS_NORMAL, rect)) {
    Canvas()->Brush()->SetColor(clBtnShadow);
    Canvas()->FrameRect(rect);
  }
  GetThemeBackgroundContentRect(theme, part, TS_NORMAL, rect, chunk);

  const std::int64_t range = std::int64_t{max_} - min_;
  if (range <= 0) return;
  const std::int64_t done = std::clamp<std::int64_t>(std::int64_t{position_} - min_, 0, range);
  const int length = static_cast<int>((upright ? chunk.Height() : chunk.Width()) * done / range);
  if (length <= 0) return;
  if (upright)
    chunk.Top = chunk.Bottom - length;
  else
    chunk.Right = chunk.Left + length;
  if (DrawThemeBackground(theme, dc, PP_FILL, TS_NORMAL, chunk)) return;
  Canvas()->Brush()->SetColor(clHighlight);
  Canvas()->FillRect(chunk);
}
