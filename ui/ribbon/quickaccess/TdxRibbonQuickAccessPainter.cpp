#include "TdxRibbonQuickAccessPainter.h"

#include "BarSkinParts.h"
#include "CoordinatesOf.h"
#include "TdxBarControl.h"
#include "TdxCustomRibbon.h"
#include "TdxCustomRibbonSkin.h"
#include "TdxRibbonViewInfo.h"
#include "cxGeometry.h"

void TdxRibbonQuickAccessPainter::DrawGroupButton(ButtonParams params, const TRect& rect) {
  FillBarBackground(params, rect);
  const int state = !params.Enabled       ? ssDisabled
                    : params.DroppedDown  ? ssDroppedDown
                    : params.DrawSelected ? ssHot
                                          : ssNormal;
  Draw(params.Dc(), rect, rspToolbarGroupButton, state);
  DrawItemGlyph(params, {.enabled = params.Enabled},
                RectInsideMargins(rect, Skin()->GetContentOffsets(rspToolbarGroupButton)));
}

int TdxRibbonQuickAccessPainter::GetMarkWidth() {
  return (Ribbon()->GetGroupRowHeight() + 2) / 2 | 1;
}
int TdxRibbonQuickAccessPainter::GetMarkOffset() {
  return Ribbon()->RibbonSkin()->GetQATMarkButtonIndent(
      Ribbon()->ViewInfo().IsQuickAccessToolbarBelow());
}
TRect TdxRibbonQuickAccessPainter::GetBarMarkRect(TdxBarControl* control) {
  TRect rect = control->ClientRect();
  rect.Left = rect.Right - GetMarkWidth();
  return rect;
}

// In a dark caption it is light. Elsewhere, and on its button, it is dark, as when it is pressed.
void TdxRibbonQuickAccessPainter::DrawMarkGlyphs(TdxBarControl* control, HDC dc,
                                                 const TRect& rect) {
  const bool isInCaption =
      control->MarkState() == msNormal && !Ribbon()->ViewInfo().IsQuickAccessToolbarBelow();
  Draw(dc, rect, control->IsTruncated() ? bspMarkWithChevron : bspMark,
       isInCaption ? ssNormal : ssPressed);
}

// --- The popup ---

void TdxRibbonQuickAccessPopupPainter::DrawBarNonClientArea(TdxBarControl* control, HDC dc) {
  Ribbon()->RibbonSkin()->DrawQuickAccessToolbarPopup(dc,
                                                      {0, 0, control->Width(), control->Height()});
}
// The frame is a part of the same picture.
void TdxRibbonQuickAccessPopupPainter::DrawBarControlBackground(TdxBarControl* control, HDC dc) {
  const TRect frame = CalcBarNonClientOffsets(nullptr, dsNone, false);
  const MovedOrigin inWindow(dc, {frame.Left, frame.Top});
  DrawBarNonClientArea(control, dc);
}

void TdxRibbonQuickAccessPopupPainter::DrawPopupItem(HDC dc, const TRect& rect, int state) {
  if (state != ssNormal) Draw(dc, rect, bspSmallButton, state);
  Draw(dc, rect, bspMark, ssPressed);
}
