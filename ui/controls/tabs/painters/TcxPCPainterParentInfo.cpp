#include "TcxPCPainterParentInfo.h"

#include "PaintUnderControl.h"

TColor TcxPCPainterParentInfo::TabColor(int i, bool usesPageColor) const {
  const TcxTab* tab = VisibleTab(i);
  if (tab->Color() != clDefault) return tab->Color();
  if (!usesPageColor && !Options().Has(pcoUsePageColorForTab)) return clDefault;
  const TWinControl* page = control_->GetPageByTabIndex(tab->Index());
  return page && !page->ParentColor() ? page->Color() : clDefault;
}

TColor TcxPCPainterParentInfo::PageColor(TColor other) const {
  const TWinControl* page = control_->GetActivePage();
  return page && !page->ParentColor() ? page->Color() : other;
}

void TcxPCPainterParentInfo::PaintParentBackground(const TRect& rect) const {
  cxDrawThemeParentBackground(control_, Canvas(), rect);
}
