#pragma once

#include "IdxBarChoosyItem.h"
#include "TdxBarButtonLikeControl.h"
#include "TdxBarItem.h"
#include "TdxRibbonCollapsedGroupPopupBarControl.h"

// The ribbon in which a toolbar is a group; nil for others.
TdxCustomRibbon* RibbonOfGroup(const TdxBar* bar);

// Stands on the quick-access toolbar for a whole group, which it shows below itself.
class TdxRibbonQuickAccessGroupButton : public TdxBarItem, public virtual IdxBarChoosyItem {
  PUBLISHED_CLASS(TdxRibbonQuickAccessGroupButton, TdxBarItem)
 public:
  // One without a place that shows this group already, or a new one.
  static TdxRibbonQuickAccessGroupButton* For(TdxBar* group);

  TdxBar* Toolbar() const { return toolbar_; }
  // One that its place does not allow is ignored.
  void SetToolbar(TdxBar* value);
  // The user has put it there, not the program.
  bool IsUsersOwn() const { return isUsersOwn_; }
  // It looks different.
  void GroupChanged();

  void Notification(TComponent* component, TOperation operation) override;
  std::string GetCaption() override;
  void SetCaption(const std::string&) override {}
  bool CanBePlacedOn(TdxBarKind kind, std::string& errorText) override;
  bool CanStandAmong(TdxBarItemLinks* links, std::string& errorText) override;

 private:
  bool AcceptsToolbar(TdxBar* value);

  TdxBar* toolbar_ = nullptr;
  bool isUsersOwn_ = false;
};

class TdxRibbonQuickAccessGroupButtonPopupBarControl;

class TdxRibbonQuickAccessGroupButtonControl : public TdxBarButtonLikeControl {
  CLASS(TdxRibbonQuickAccessGroupButtonControl, TdxBarButtonLikeControl)
 public:
  TdxBar* Toolbar() const;

  ClassRef<TdxBarAccessibilityHelper> AccessibilityHelperClass() override;
  void CalcDrawParams(bool full = true) override;
  bool IsEnabled() override;
  bool FiresItemClick() override { return false; }
  bool ClosesMenusOnClick() override { return false; }
  bool IsDropDown() override { return true; }
  bool IsDroppedDown() override { return static_cast<bool>(popup_); }
  TCustomdxBarControl* GetSubBarControl() override { return popup_.Get(); }
  void ControlClick(bool byMouse) override;
  void DropDown(bool byKey) override;
  std::string GetHintText() override;
  TcxImageSource GetImageInfo(TdxBarViewSize size) override;
  TdxBarViewStructure GetFullViewStructure() override { return {vpIcon}; }

 protected:
  void DrawInterior(const TRect& rect, TdxBarPaintType type) override;

 private:
  ObjectLink<TCustomdxBarControl> popup_;
};

// The group below its button.
class TdxRibbonQuickAccessGroupButtonPopupBarControl
    : public TdxRibbonCollapsedGroupPopupBarControl {
  CLASS(TdxRibbonQuickAccessGroupButtonPopupBarControl, TdxRibbonCollapsedGroupPopupBarControl)
 public:
  TdxBarAccessibilityHelper* OpenerHelper() override;
  void SetButton(TdxRibbonQuickAccessGroupButtonControl* value) { button_ = value; }
  void HideControl() override;

 private:
  ObjectLink<TdxRibbonQuickAccessGroupButtonControl> button_;
};
