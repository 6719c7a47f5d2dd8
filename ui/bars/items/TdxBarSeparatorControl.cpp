#include "TdxBarSeparatorControl.h"

#include "TCustomdxBarControl.h"
#include "TFont.h"
#include "TdxBarItem.h"
#include "TdxBarItemLink.h"
#include "TdxBarManager.h"
#include "TdxBarPainter.h"

// --- Texts ---

bool TdxBarLabelControl::CanSelect() {
  return Inherited::CanSelect() && BarManager()->IsCustomizingOrDesigning();
}

TdxBarViewStructure TdxBarLabelControl::GetFullViewStructure() {
  TdxBarViewStructure structure;
  structure.Put(vpText, Item()->ShowCaption());
  structure.Put(vpIcon, HasImageAt(GetViewSize()));
  return structure;
}

void TdxBarLabelControl::DrawInterior(const TRect& rect, TdxBarPaintType) {
  GetPainter()->DrawStaticItemContent(static_cast<TdxBarStaticLikeControlDrawParams&>(DrawParams()),
                                      rect);
}

// --- Separators ---

void TdxBarSeparatorControl::CalcDrawParams(bool full) {
  Inherited::CalcDrawParams(full);
  if (full) SeparatorParams().IsFirstVisible = ItemLink()->VisibleIndex() == 0;
}

TRect TdxBarSeparatorControl::GetPartOffsets(int) {
  return GetPainter()->GetSeparatorCaptionOffsets();
}

TdxBarViewStructure TdxBarSeparatorControl::GetFullViewStructure() {
  return GetPaintType() == ptMenu && Item()->ShowCaption() ? TdxBarViewStructure{vpText}
                                                           : TdxBarViewStructure();
}

int TdxBarSeparatorControl::GetMenuItemHeight() {
  if (!DrawParams().HasText()) return Parent()->GetBorderWidth();
  const int lines = SeparatorParams().IsFirstVisible ? 1 : 2;
  return lines * GetPainter()->GetSeparatorLineHeight() + Inherited::GetMenuItemHeight();
}

int TdxBarSeparatorControl::GetMinWidth() {
  return GetPaintType() == ptMenu
             ? GetPainter()->GetItemIconAreaSize(DrawParams()) + Parent()->Metrics().iconAreaSize
             : Inherited::GetMinWidth();
}
int TdxBarSeparatorControl::GetBarWidth() {
  return Parent()->GetBorderWidth();
}

void TdxBarSeparatorControl::DrawInterior(const TRect& rect, TdxBarPaintType) {
  GetPainter()->DrawSeparatorItem(SeparatorParams(), rect);
}

void TdxBarSeparatorControl::AdjustFont(TFont* font) {
  Inherited::AdjustFont(font);
  font->SetStyle(font->Style() + TFontStyles{fsBold});
}
