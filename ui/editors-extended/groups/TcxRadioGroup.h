#pragma once

#include "TcxButtonGroup.h"
#include "TcxRadioButton.h"
#include "TcxRadioGroupProperties.h"
#include "TcxRadioGroupView.h"

class TcxCustomRadioGroup;

class TcxCustomRadioGroupButton : public TcxRadioButton {
  CLASS(TcxCustomRadioGroupButton, TcxRadioButton)
 public:
  void Create(TComponent* owner) override;
  TcxCustomRadioGroup* Group() const { return group_; }
  // Without telling the group.
  void ShowChecked(bool value);
  // By the mouse, or by its letter.
  bool IsPressed() const;
  using TRadioButton::Choose;

  void SetChecked(bool value) override;
  bool CanFocus() override;

 protected:
  bool IsInplace() const override;
  bool CanResize(int&, int&) override { return true; }  // the group gives it its room
  bool UsesThemedParentBackground() const override;
  bool ShowsParentImage() const override;
  TFont* GetCaptionFont() const override;
  void KeyDown(std::uint16_t& key, TShiftState shift) override;
  void KeyPress(char& key) override;
  void KeyUp(std::uint16_t& key, TShiftState shift) override;
  void MouseDown(TMouseButton button, TShiftState shift, int x, int y) override;
  void MouseMove(TShiftState shift, int x, int y) override;
  void MouseUp(TMouseButton button, TShiftState shift, int x, int y) override;
  void Dispatch(TMessage& message) override;

 private:
  TcxCustomRadioGroup* group_ = nullptr;
  bool showing_ = false;
  bool called_ = false;  // by its letter, until it is chosen
};

// Radio buttons for the items; the value of the chosen one is the group's.
class TcxCustomRadioGroup : public TcxCustomButtonGroup {
  CLASS(TcxCustomRadioGroup, TcxCustomButtonGroup)
 public:
  ACTIVE_PROPERTIES(TcxCustomRadioGroupProperties)
  TcxCustomRadioGroupViewInfo* ViewInfo() const {
    return static_cast<TcxCustomRadioGroupViewInfo*>(Inherited::ViewInfo());
  }

  int ItemIndex();
  void SetItemIndex(int value);  // -1: none
  void Clear() override { SetItemIndex(-1); }
  TcxCustomRadioGroupButton* Buttons(int index) const {
    return static_cast<TcxCustomRadioGroupButton*>(Inherited::Buttons(index));
  }

  std::string GetDisplayText() override;
  Variant DisplayValueToEditValue(const Variant& displayValue, bool editFocused) override;
  void Loaded() override;
  void Activate(TcxCustomEditData*& editData) override;
  void SetFocus() override;
  void GetTabOrderList(std::vector<TWinControl*>& list) override;

  // --- For the buttons ---
  void ButtonChecked(TcxCustomRadioGroupButton* button);
  bool CanChoose() { return CanEditData() && DoEditing(); }

 protected:
  TWinControl* CreateButton() override;
  void UpdateButtons() override;
  void GoToButton(int index) override;
  void InternalSetEditValue(const Variant& value) override;
  bool CanModify() override { return !ActiveProperties()->ReadOnly(); }
  void FocusFirstChild() override { SetFocus(); }
  void Dispatch(TMessage& message) override;

 private:
  int CheckedButton() const;
  int ChosenItem();
  TcxCustomRadioGroupButton* ButtonToFocus() const;
  void ShowItem(int index);

  std::optional<int> loadedIndex_;
  ObjectLink<TcxRadioGroupItem> chosen_;
  bool choosing_ = false;  // the user, by a button
};

class TcxRadioGroup : public TcxCustomRadioGroup {
  PUBLISHED_CLASS(TcxRadioGroup, TcxCustomRadioGroup)
 public:
  OWN_PROPERTIES(TcxRadioGroupProperties)
};
