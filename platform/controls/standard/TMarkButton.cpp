#include "TMarkButton.h"

#include "DrawText.h"
#include "LineHeight.h"
#include "LooksEnabled.h"
#include "ParentGround.h"
#include "SavedDC.h"
#include "Store.h"
#include "TFont.h"
#include "Theme.h"
#include "ThemeMeasures.h"

namespace {
constexpr int kFocus = ThemeMeasures::kCaptionFocus;
constexpr TSize kMark{15, 15};
// Beside the caption.
constexpr int kBeside = kMark.cx - ThemeMeasures::kMarkInset + ThemeMeasures::kMarkGap + kFocus;
}  // namespace

// The letters of a large font are not cut.
bool TMarkButton::CanResize(int& width, int& height) {
  if (Align() == alNone) height = std::max(height, LineHeight(Font()->Handle()));
  return Inherited::CanResize(width, height);
}

void TMarkButton::Loaded() {
  Inherited::Loaded();
  SetHeight(Height());
}

void TMarkButton::Dispatch(TMessage& message) {
  Inherited::Dispatch(message);
  if (message.Msg == CM_FONTCHANGED) SetHeight(Height());
}

void TMarkButton::SetAlignment(TLeftRight value) {
  if (Store(alignment_, value)) Invalidate();
}

void TMarkButton::SetWordWrap(bool value) {
  if (!Store(wordWrap_, value)) return;
  AdjustSize();
  Invalidate();
}

bool TMarkButton::CanAutoSize(int& width, int& height) {
  const HDC dc = MeasuringDC();
  const SavedDC saved(dc);
  SelectObject(dc, Font()->Handle());
  TRect text{0, 0, std::max(width - kBeside, 1), 0};
  DrawText(dc, Caption(), text,
           DT_CALCRECT | (wordWrap_ ? unsigned{DT_WORDBREAK} : unsigned{DT_SINGLELINE}));
  if (!wordWrap_) width = text.Width() + kBeside;
  height = std::max(text.Height() + 4, kMark.cy + 2);
  return true;
}

void TMarkButton::PaintButton(HDC dc, const TRect& rect, TOwnerDrawState state) {
  const int look = state.Has(odDisabled)   ? TS_DISABLED
                   : state.Has(odSelected) ? TS_PRESSED
                   : IsHot()               ? TS_HOT
                                           : TS_NORMAL;
  const bool markFirst = alignment_ == taRightJustify;
  PaintParentGround(this, dc, rect);
  const int markLeft = markFirst ? rect.Left - ThemeMeasures::kMarkInset
                                 : rect.Right - kMark.cx + ThemeMeasures::kMarkInset;
  const TRect mark =
      Bounds(markLeft, rect.Top + (rect.Height() - kMark.cy) / 2, kMark.cx, kMark.cy);
  DrawThemeBackground(OpenThemeData("Button"), dc, MarkPart(), MarkState(look), mark);

  const SavedDC saved(dc);
  SelectObject(dc, Font()->Handle());
  SetBkMode(dc, TRANSPARENT);
  SetTextColor(dc, ColorToRGB(LooksEnabled(this) ? Font()->Color() : clGrayText));
  TRect room = rect;
  room.Left = markFirst ? mark.Right + ThemeMeasures::kMarkGap : rect.Left + kFocus;
  room.Right = markFirst ? rect.Right - kFocus : mark.Left - ThemeMeasures::kMarkGap;
  const unsigned format = wordWrap_ ? unsigned{DT_WORDBREAK} : unsigned{DT_SINGLELINE};
  TRect text = room;
  DrawText(dc, Caption(), text, format | DT_CALCRECT);
  OffsetRect(text, 0, (room.Height() - text.Height()) / 2);
  text.Right = std::min(text.Right, room.Right);
  DrawText(dc, Caption(), text, format | (wordWrap_ ? 0u : unsigned{DT_END_ELLIPSIS}));
  if (!state.Has(odFocused) || Caption().empty()) return;
  InflateRect(text, kFocus, 2);
  IntersectRect(text, text, rect);
  DrawThemeFocus(dc, text);
}
