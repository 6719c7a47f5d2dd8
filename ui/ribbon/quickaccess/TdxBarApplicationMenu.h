#pragma once

#include "TdxBarApplicationMenuControl.h"
#include "TdxBarCustomApplicationMenu.h"

class TdxCustomRibbon;

// What the application button opens.
class TdxBarApplicationMenu : public TdxBarCustomApplicationMenu {
  PUBLISHED_CLASS(TdxBarApplicationMenu, TdxBarCustomApplicationMenu)
 public:
  // Of the extra pane.
  double ExtraPaneWidthRatio() const { return ExtraPane()->WidthRatio(); }
  void SetExtraPaneWidthRatio(double value) { ExtraPane()->SetWidthRatio(value); }
  int ExtraPaneSize() const { return ExtraPane()->Size(); }
  void SetExtraPaneSize(int value) { ExtraPane()->SetSize(value); }
  TdxBarExtraPaneItems* ExtraPaneItems() const { return ExtraPane()->Items(); }
  void SetExtraPaneItems(TdxBarExtraPaneItems* value) { ExtraPane()->SetItems(value); }
  std::string ExtraPaneHeader() const { return ExtraPane()->Header(); }
  void SetExtraPaneHeader(const std::string& value) { ExtraPane()->SetHeader(value); }
  const TdxBarExtraPaneNotifyEvent& OnExtraPaneItemClick() const {
    return ExtraPane()->OnItemClick;
  }
  void SetOnExtraPaneItemClick(TdxBarExtraPaneNotifyEvent value) {
    ExtraPane()->OnItemClick = value;
  }
  TNotifyEvent ExtraPaneEvents;  // groups the events of the extra pane; nobody calls it

 protected:
  ClassRef<TdxBarSubMenuControl> SubMenuControlClass() override;
};

// Its window. Below a ribbon's button it looks like the ribbon, and the button lies over it.
class TdxRibbonApplicationMenuControl : public TdxBarApplicationMenuControl {
  CLASS(TdxRibbonApplicationMenuControl, TdxBarApplicationMenuControl)
 public:
  TdxBarPainter* GetPainter() override;
  void PaintContent() override;
  bool CanShowCustomizingPopup(bool rightButton) override;
  void ShowCustomizingPopupFor(TdxBarItemControl* control) override;

 protected:
  void MouseDown(TMouseButton button, TShiftState shift, int x, int y) override;

 private:
  TdxCustomRibbon* Ribbon();
};
