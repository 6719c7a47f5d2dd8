#pragma once

#include "TdxBarPopupMenu.h"
#include "TdxBarSubMenuControl.h"

class TdxCustomRibbon;

// A menu that looks like a ribbon.
class TdxRibbonPopupMenu : public TdxBarPopupMenu {
  PUBLISHED_CLASS(TdxRibbonPopupMenu, TdxBarPopupMenu)
 public:
  void Create(TComponent* owner) override;
  TdxCustomRibbon* Ribbon() const;
  void SetRibbon(TdxCustomRibbon* value);

 protected:
  ClassRef<TdxBarSubMenuControl> SubMenuControlClass() override;

 private:
  ObjectLink<TObject> ribbon_;
};

class TdxRibbonPopupMenuControl : public TdxBarSubMenuControl {
  CLASS(TdxRibbonPopupMenuControl, TdxBarSubMenuControl)
 public:
  TdxBarPainter* GetPainter() override;
  TdxBarOptions GetOptions() override;
};
