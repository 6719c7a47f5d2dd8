#include "TdxBarStandardPainter.h"

#include "BarDrawing.h"
#include "Edges.h"
#include "Fills.h"
#include "FrameControls.h"
#include "Office11Drawing.h"
#include "SavedClip.h"
#include "TdxBarControl.h"
#include "TdxBarItemControl.h"
#include "TdxBarManager.h"
#include "TdxBarSubMenuControl.h"

namespace {

// A raised bar across the band.
void DrawRidge(HDC dc, const TRect& ridge) {
  DrawEdgeOf(dc, ridge, BDR_RAISEDINNER);
  FillRectInColor(dc, Inside(ridge), clBtnFace);
}

TRect RidgeAt(const TRect& band, bool isVertical, int offset, int width) {
  return isVertical ? TRect{band.Left, band.Top + offset, band.Right, band.Top + offset + width}
                    : TRect{band.Left + offset, band.Top, band.Left + offset + width, band.Bottom};
}

}  // namespace

// --- Docked bars ---

void TdxBarStandardPainter::DrawGrip(TdxBarControl* control, HDC dc, const TRect& rect, HBRUSH) {
  DrawEdgeOf(dc, rect, BDR_RAISEDINNER);
  if (!control->HasGrip()) return;
  const TRect band = Inside(rect, 2);
  const int width = GetGripLineWidth();
  const bool isVertical = control->IsRealVertical();
  for (int i = 0; i < 2; ++i) {
    const TRect ridge = RidgeAt(band, isVertical, GetGripOffset() + i * width, width);
    DrawRidge(dc, ridge);
    isVertical ? FillRectInColor(dc, Bounds(ridge.Right - 1, ridge.Top, 1, 1), clBtnHighlight)
               : FillRectInColor(dc, Bounds(ridge.Left, ridge.Bottom - 1, 1, 1), clBtnHighlight);
  }
}

void TdxBarEnhancedPainter::DrawGrip(TdxBarControl* control, HDC dc, const TRect& rect, HBRUSH) {
  DrawEdgeOf(dc, rect, BDR_RAISEDINNER);
  if (!control->HasGrip()) return;
  const bool isVertical = control->IsRealVertical();
  const TRect band = RectInflatedBy(rect, isVertical ? -3 : -2, isVertical ? -2 : -3);
  DrawRidge(dc, RidgeAt(band, isVertical, GetGripOffset(), GetGripLineWidth()));
}

TRect TdxBarStandardPainter::GetBarMarkRect(TdxBarControl* control) {
  if (control->IsDocked()) return Inherited::GetBarMarkRect(control);
  constexpr int kWidth = 13;
  TRect rect = GetFloatingBarCaptionRect(control);
  rect.Right = rect.Left + kWidth;
  return rect;
}

void TdxBarStandardPainter::DrawMarkBackground(TdxBarControl* control, HDC dc, const TRect& rect,
                                               HBRUSH brush) {
  control->DrawBackground(dc, rect, brush);
}

void TdxBarEnhancedPainter::DrawMarkBackground(TdxBarControl* control, HDC dc, const TRect& rect,
                                               HBRUSH brush) {
  control->DrawBackground(dc, rect, brush);
  if (control->MarkState() != msNormal)
    DrawEdgeOf(dc, rect, control->MarkState() == msHot ? BDR_RAISEDINNER : BDR_SUNKENOUTER);
}

void TdxBarStandardPainter::DrawChevron(TdxBarControl* control, HDC dc, const TRect& rect,
                                        int position) {
  const bool isVertical = control->IsRealVertical();
  const TPoint corner =
      isVertical ? TPoint{rect.Right - 9, position} : TPoint{position, rect.Top + 2};
  DrawChevronMark(dc, {corner.X + 1, corner.Y + 1}, isVertical, clBtnHighlight);
  DrawChevronMark(dc, corner, isVertical, clBtnShadow);
}

// --- Floating bars ---

void TdxBarStandardPainter::DrawFloatingBarBorder(TdxBarControl*, HDC dc, const TRect& window,
                                                  const TRect&, HBRUSH) {
  DrawEdgeOf(dc, window, EDGE_RAISED);
  for (const int inset : {2, 3}) FrameRectInColor(dc, Inside(window, inset), clBtnFace);
}

void TdxBarStandardPainter::DrawCloseButton(TdxBarControl* control, HDC dc, const TRect& rect) {
  FrameRectInColor(dc, rect, GetFloatingBarCaptionColor(control));
  const bool isPressed = control->CloseButtonState() == bbPressed;
  DrawFrameControl(dc, Inside(rect), DFC_CAPTION,
                   DFCS_CAPTIONCLOSE | (isPressed ? +DFCS_PUSHED : 0u));
}

void TdxBarStandardPainter::DrawMDIButton(TdxBarControl* control, HDC dc, const TRect& rect,
                                          BarMdiButton button, BarButtonState state) {
  constexpr unsigned kGlyphs[] = {DFCS_CAPTIONMIN, DFCS_CAPTIONRESTORE, DFCS_CAPTIONCLOSE};
  unsigned look = kGlyphs[button];
  if (state == bbDisabled) look |= DFCS_INACTIVE;
  if (state == bbPressed) look |= DFCS_PUSHED;
  const bool isFlat = control->BarManager()->FlatCloseButton() && button == mbClose &&
                      control->IsMainMenu() && state != bbDisabled;
  if (!isFlat) return void(DrawFrameControl(dc, rect, DFC_CAPTION, look));
  {
    const SavedClip clip(dc);
    IntersectClipRect(dc, Inside(rect));
    DrawFrameControl(dc, rect, DFC_CAPTION, look | DFCS_FLAT);
  }
  DrawEdgeOf(dc, rect, state == bbPressed ? BDR_SUNKENOUTER : BDR_RAISEDINNER);
}

// --- Items ---

HBRUSH TdxBarStandardPainter::GetItemBrush(Params params, const BarGlyphState& state) {
  TCustomdxBarControl* bar = params.ItemControl->Parent();
  if (params.Enabled && state.down) return state.hot ? bar->GetNormalBrush() : bar->GetDownBrush();
  if (state.hot && params.IsInMenu() && state.isCheck && !state.down)
    return bar->GetSelectedBrush();
  return Inherited::GetItemBrush(params, state);
}

void TdxBarStandardPainter::DrawGlyphFrame(Params params, const BarGlyphState& state,
                                           const TRect& area, HBRUSH brush) {
  const bool isPlainLine = params.IsInMenu() && state.isCheck;
  if (state.down || state.pressed || state.droppedDown || (state.hot && !isPlainLine)) {
    const bool isSunken = state.down || state.pressed || (state.droppedDown && !state.hasArrowPart);
    DrawEdgeOf(params.Dc(), area, isSunken ? BDR_SUNKENOUTER : BDR_RAISEDINNER);
  } else if (!params.IsInMenu()) {
    FrameItemRect(params, area, brush, NeedsGlyphFrame(params, state));
  }
}

void TdxBarStandardPainter::DrawGlyphCheck(HDC dc, TPoint corner, int scale, TColor color) {
  const bool isDisabled = color == clBtnShadow;
  const TColor shade = ButtonFaceIsBlack() ? clBtnShadow : clBtnHighlight;
  DrawCheckMark(dc, {corner.X + isDisabled, corner.Y + 1}, scale,
                isDisabled ? clBtnHighlight : shade);
  DrawCheckMark(dc, corner, scale, color);
}

void TdxBarStandardPainter::FillDisabledShadow(HDC dc, const TRect& rect) {
  FillRectInColor(dc, RectOffsetBy(rect, 1, 1), clBtnHighlight);
  FillRectInColor(dc, rect, clBtnShadow);
}

void TdxBarStandardPainter::DrawArrowPartBackground(ButtonParams params, const TRect& rect,
                                                    HBRUSH brush) {
  if (!params.IsInMenu() || !params.DrawSelected)
    Inherited::DrawArrowPartBackground(params, rect, brush);
  if (params.DrawSelected || params.DroppedDown)
    return DrawEdgeOf(params.Dc(), rect, params.DroppedDown ? BDR_SUNKENOUTER : BDR_RAISEDINNER);
  if (!params.IsInMenu()) return;
  DrawEdgeOf(params.Dc(), Bounds(rect.Left - 1, rect.Top, 2, rect.Height()), EDGE_ETCHED, BF_LEFT);
}

// --- Menus ---

void TdxBarStandardPainter::DrawSubMenuItemBackground(Params params, const TRect& rect) {
  const auto& button = static_cast<ButtonParams>(params);
  const bool withBrush = params.DrawSelected || params.ItemControl->IsNonRecent();
  TCustomdxBarControl* bar = params.ItemControl->Parent();
  const HBRUSH ground = TdxBarPainter::GetItemBrush(params, {});
  const HBRUSH text = params.DrawSelected ? bar->GetSelectedBrush() : ground;
  const bool hasPlainIcon = !params.ItemControl->HasImageAt(params.ViewSize()) && !button.Down;
  const TRect glyph = GetSubMenuItemGlyphRect(params, rect);
  FillItemBackground(params, {rect.Left, rect.Top, glyph.Right + 1, rect.Bottom},
                     hasPlainIcon ? text : ground, withBrush);
  FillItemBackground(params, {glyph.Right + 1, rect.Top, rect.Right, rect.Bottom}, text, withBrush);
}

void TdxBarStandardPainter::DrawSubMenuItemFrame(TdxBarSubMenuControl* menu,
                                                 TdxBarItemControl* control, HDC dc,
                                                 const TRect& rect) {
  const int left = rect.Left - (menu->SideBarWidth() == 0 ? 1 : 0);
  if (control->BeginsRecentGroup()) {
    const auto* separator = menu->ViewInfo()->FindSeparator(control);
    const int top = separator && !control->IsNonRecent() ? separator->rect.Top : rect.Top;
    FillRectInColor(dc, {left, top - 1, rect.Right + 1, top},
                    control->IsNonRecent() ? clBtnShadow : clBtnHighlight);
  }
  if (!control->IsNonRecent()) return;
  const HBRUSH light = menu->LightBrush();
  FillRect(dc, {left, rect.Top, rect.Left, rect.Bottom}, light);
  FillRect(dc, {rect.Right, rect.Top, rect.Right + 2, rect.Bottom}, light);
}

// --- Fields ---

void TdxBarStandardPainter::DrawEditButtonFrame(Params params, TRect& rect,
                                                const BarGlyphState& state) {
  const HBRUSH ground = params.ItemControl->Parent()->GetBackgroundBrush();
  if (state.hot && state.enabled)
    DrawEdgeOf(params.Dc(), rect, state.pressed ? BDR_SUNKENOUTER : BDR_RAISEDINNER);
  else
    FrameRect(params.Dc(), rect, ground);
  InflateRect(rect, -1, -1);
  FillRect(params.Dc(), rect, ground);
}

void TdxBarStandardPainter::DrawComboButtonFrame(EditParams params, TRect& rect, HBRUSH brush) {
  const HDC dc = params.Dc();
  TColor around = GetDisabledEditBackgroundColor(params.ItemControl->Parent());
  if (params.DrawSelected && params.Enabled) {
    DrawEdgeOf(dc, rect, params.DroppedDown ? BDR_SUNKENOUTER : BDR_RAISEDINNER);
  } else {
    around = GetEditControlBackgroundColor(params);
    FrameRectInColor(dc, rect, around);
  }
  FillRectInColor(dc, {rect.Left - 1, rect.Top, rect.Left, rect.Bottom}, around);
  InflateRect(rect, -1, -1);
  FillRect(dc, rect, brush);
  if (params.DroppedDown) OffsetRect(rect, 1, 1);
}

void TdxBarStandardPainter::DrawDropDownListBorder(HDC dc, const TRect& rect, TColor) {
  DrawEdgeOf(dc, rect, EDGE_RAISED);
}
