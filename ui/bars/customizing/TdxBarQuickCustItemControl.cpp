#include "TdxBarQuickCustItemControl.h"

#include "DrawText.h"
#include "TdxBarButton.h"
#include "TdxBarPainter.h"

void TdxBarQuickCustItemControl::DrawInterior(const TRect& rect, TdxBarPaintType) {
  TdxBarPainter* painter = GetPainter();
  TdxBarButtonLikeControlDrawParams& params = ButtonParams();
  const bool isChecked = Button()->Down();
  painter->FillBarBackground(params, rect);
  painter->DrawSubMenuItemBackground(params, rect);
  TRect row = rect;
  const TRect check = painter->CalcQuickCustItemCheckRect(params, isChecked, row);
  if (HasImageAt(params.ViewSize()))
    painter->DrawItemGlyph(params, {.hot = params.DrawSelected},
                           painter->GetSubMenuItemGlyphRect(params, row));
  painter->DrawMenuItemText(params, row);
  painter->DrawItemGlyph(params, {.hot = params.DrawSelected, .down = isChecked, .isCheck = true},
                         check);
  painter->DrawQuickCustItemCheckFrame(params, rect, check, isChecked);
}
