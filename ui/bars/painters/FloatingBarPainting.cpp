#include <algorithm>

#include "BarDrawing.h"
#include "ColorArithmetic.h"
#include "DrawText.h"
#include "Fills.h"
#include "Fonts.h"
#include "SavedDC.h"
#include "SystemMetrics.h"
#include "TFont.h"
#include "TdxBar.h"
#include "TdxBarControl.h"
#include "TdxBarManager.h"
#include "TdxBarPainter.h"

// The frame of a floating bar: its caption and the buttons in it.

TRect TdxBarPainter::GetFloatingBarCaptionRect(TdxBarControl* control) {
  const int border = GetFloatingBarBorderWidth();
  const int top = GetFloatingBarBorderHeight();
  return {border, top, control->Width() - border, top + GetFloatingBarCaptionHeight()};
}

TRect TdxBarPainter::GetCloseButtonRect(TdxBarControl* control) {
  const TRect caption = GetFloatingBarCaptionRect(control);
  const TSize size = GetCaptionButtonSize();
  return RectCenteredBoxOfSize(RectWithRightAndWidth(caption, caption.Right, size.cx), size);
}

int TdxBarPainter::GetFloatingBarCaptionTextLeft(TdxBarControl* control, TRect& caption) {
  constexpr int kGap = 3;
  const TRect mark = control->GetMarkRect();
  return std::max(caption.Left, mark.Right) + kGap;
}

TColor TdxBarPainter::GetFloatingBarCaptionColor(TdxBarControl* control) {
  return control->BarManager()->MainFormActive() ? clActiveCaption : clInactiveCaption;
}

TColor TdxBarPainter::GetFloatingBarCaptionTextColor(TdxBarControl* control) {
  return IsDarkColor(GetFloatingBarCaptionColor(control)) ? clCaptionText : clBtnText;
}

void TdxBarPainter::FillFloatingBarCaption(TdxBarControl* control, HDC dc, const TRect& rect) {
  FillRect(dc, rect, GetToolbarBackgroundBrush(control));
}

namespace {

// The system's small caption font, or the bar's own at that size.
void TakeCaptionFont(TFont* font, TdxBarControl* control) {
  font->SetHandle(CreateFontIndirect(GetNonClientMetrics().SmCaptionFont));
  if (control->BarManager()->UseSystemFont()) return;
  constexpr int kLeastHeight = -11;
  font->SetName(control->Font()->Name());
  font->SetHeight(std::min(kLeastHeight, font->Height()));
}

}  // namespace

void TdxBarPainter::DrawFloatingBarCaption(TdxBarControl* control, HDC dc, const TRect& caption,
                                           const TRect& band, HBRUSH brush) {
  FillRect(dc, {band.Left, caption.Bottom, band.Right, caption.Bottom + 1}, brush);
  FillsFloatingBarCaption() ? FillFloatingBarCaption(control, dc, caption)
                            : FillRectInColor(dc, caption, GetFloatingBarCaptionColor(control));
  TRect text = caption;
  if (control->HasCloseButton()) {
    const TRect button = GetCloseButtonRect(control);
    text.Right = button.Left;
    DrawCloseButton(control, dc, button);
  }
  if (control->HasMark() && !control->IsDocked()) {  // at one of its ends
    const TRect mark = control->GetMarkRect();
    mark.Left <= text.Left ? text.Left = mark.Right : text.Right = std::min(text.Right, mark.Left);
    DrawCustomizeButton(control, dc, mark);
  }
  constexpr int kMargin = 2;
  text.Left = control->HasCaptionButtons() ? GetFloatingBarCaptionTextLeft(control, text)
                                           : text.Left + kMargin;
  if (text.IsEmpty()) return;
  const auto font = MakeOwned<TFont>();
  TakeCaptionFont(font.get(), control);
  const SavedDC state(dc);
  SelectObject(dc, font->Handle());
  SetTextColor(dc, ColorToRGB(GetFloatingBarCaptionTextColor(control)));
  SetBkMode(dc, TRANSPARENT);
  DrawText(dc, control->GetCaption(), text,
           DT_SINGLELINE | DT_VCENTER | DT_NOPREFIX | DT_END_ELLIPSIS);
}

void TdxBarPainter::DrawCaptionButtonBackground(TdxBarControl* control, HDC dc, const TRect& rect,
                                                BarButtonState state) {
  if (state == bbNormal || state == bbDisabled)
    return FillRectInColor(dc, rect, GetFloatingBarCaptionColor(control));
  FrameSelectedRect(dc, rect);
  FillRect(dc, Inside(rect),
           state == bbPressed ? control->GetNormalBrush() : control->GetSelectedBrush());
}

void TdxBarPainter::DrawCustomizeButton(TdxBarControl* control, HDC dc, const TRect& rect) {
  DrawDropDownTriangle(control, dc, rect);
}

void TdxBarPainter::DrawDropDownTriangle(TdxBarControl* control, HDC dc, const TRect& rect) {
  constexpr int kWidth = 7;
  constexpr int kHeight = 4;
  const int x = (rect.Left + rect.Right - kWidth) / 2;
  const int y = (rect.Top + rect.Bottom - kHeight + 1) / 2;
  const TColor color = GetCaptionButtonGlyphColor(control, control->MarkState());
  for (int row = 0; row < kHeight; ++row)
    FillRectInColor(dc, Bounds(x + row, y + row, kWidth - 2 * row, 1), color);
}
