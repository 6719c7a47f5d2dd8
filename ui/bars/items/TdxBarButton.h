#pragma once

#include "TdxBarItem.h"

class TdxBarPopupMenu;

// A command to click: once, to switch on and off, or with a menu beside it.
class TdxBarButton : public TdxBarItem {
  PUBLISHED_CLASS(TdxBarButton, TdxBarItem)
 public:
  TdxBarButtonStyle ButtonStyle() const { return buttonStyle_; }
  void SetButtonStyle(TdxBarButtonStyle value);
  bool IsChecked() const { return buttonStyle_ == bsChecked || buttonStyle_ == bsCheckedDropDown; }
  bool IsDropDown() const {
    return buttonStyle_ == bsDropDown || buttonStyle_ == bsCheckedDropDown;
  }
  bool Down() const { return down_; }
  void SetDown(bool value);
  // Of the checked ones of a group at most one is down.
  int GroupIndex() const { return groupIndex_; }
  void SetGroupIndex(int value);
  bool AllowAllUp() const { return allowAllUp_; }
  void SetAllowAllUp(bool value);
  bool CloseSubMenuOnClick() const { return closeSubMenuOnClick_; }
  void SetCloseSubMenuOnClick(bool value) { closeSubMenuOnClick_ = value; }
  TdxBarPopupMenu* DropDownMenu() const;
  void SetDropDownMenu(TdxBarPopupMenu* value);
  bool DropDownEnabled() const { return dropDownEnabled_; }
  void SetDropDownEnabled(bool value);
  bool Lowered() const { return lowered_; }
  void SetLowered(bool value);
  // As if somebody had opened its menu where it is seen.
  void DropDown(bool byKey = false);
  // Opens its menu, for one of its controls, at a screen point.
  virtual void DoDropDown(TdxBarItemControl* control, TPoint point, bool byKey);

  void Click() override;
  // By its letter: on a toolbar that shows with the caption.
  bool IsLinkEnabled(TdxBarItemLink* link) override;
  bool HasPaintStyle() override { return true; }
  void PaintStyleChanged() override { UpdateLinks(); }
  TdxBarItemLinks* GetItemLinks() override;
  std::string GetNewItemCaption() override;
  TdxBarDesignActions GetAllowedActions() override;

 private:
  TdxBarButton* DownInGroup() const;

  ObjectLink<TObject> dropDownMenu_;
  int groupIndex_ = 0;
  TdxBarButtonStyle buttonStyle_ = bsDefault;
  bool down_ = false;
  bool allowAllUp_ = false;
  bool closeSubMenuOnClick_ = true;
  bool dropDownEnabled_ = true;
  bool lowered_ = false;
};
