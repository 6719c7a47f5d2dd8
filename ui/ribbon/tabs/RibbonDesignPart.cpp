#include "RibbonDesignPart.h"

#include "ObjectLink.h"
#include "TdxBarDesignController.h"
#include "TdxCustomRibbon.h"

void RibbonDesignPart::DeleteObject(bool) {
  ObjectLife::End(GetObject());
}

TdxBarManager* RibbonDesignPart::GetBarManager() {
  return DesignedRibbon() ? DesignedRibbon()->BarManager() : nullptr;
}

void RibbonDesignPart::RepaintSelection() {
  if (DesignedRibbon()) DesignedRibbon()->Invalidate();
}

bool RibbonDesignPart::SelectDesignParent() {
  GetBarDesignController()->SelectObject(GetDesignParent());
  return true;
}
