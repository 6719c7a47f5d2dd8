#pragma once

#include "TControlActionLink.h"
#include "TcxCheckBoxView.h"
#include "TcxCustomEdit.h"

// A box with a caption, whose value is one of three. Code is in TcxCheckBox.cpp.
class TcxCustomCheckBox : public TcxCustomEdit {
  CLASS(TcxCustomCheckBox, TcxCustomEdit)
 public:
  ACTIVE_PROPERTIES(TcxCustomCheckBoxProperties)
  TcxCustomCheckBoxViewInfo* ViewInfo() const {
    return static_cast<TcxCustomCheckBoxViewInfo*>(Inherited::ViewInfo());
  }

  TcxCheckBoxState State();
  void SetState(TcxCheckBoxState value);
  bool Checked() { return State() == cbsChecked; }
  void SetChecked(bool value) { SetState(value ? cbsChecked : cbsUnchecked); }
  virtual void Toggle();  // as the user does it
  void Clear() override { SetChecked(false); }

  std::string GetDisplayText() override;
  Variant DisplayValueToEditValue(const Variant& displayValue, bool editFocused) override;
  void Loaded() override;
  bool DefaultParentColor() const override { return true; }
  bool UsesParentBackground() const override;
  ClassRef<TControlActionLink> GetActionLinkClass() override;

 protected:
  void Initialize() override;
  void InternalSetEditValue(const Variant& value) override;
  void ActivePropertiesChanged(TObject* sender) override;
  bool CanModify() override { return !ActiveProperties()->ReadOnly(); }
  void InitializeViewData(TcxCustomEditViewData* viewData) override;

  void HandleEditKeyDown(std::uint16_t& key, TShiftState shift) override;
  void HandleEditKeyPress(char& key) override;
  void HandleEditKeyUp(std::uint16_t& key, TShiftState shift) override;
  bool IsValidChar(char key) override { return key == ' ' || Inherited::IsValidChar(key); }
  void MouseDown(TMouseButton button, TShiftState shift, int x, int y) override;
  void AfterMouseRefresh() override;
  void DoExit() override;
  void Dispatch(TMessage& message) override;
  void ActionChange(TObject* sender, bool checkDefaults) override;

  bool HasNonNativeBorder() override { return !IsInplace() || Inherited::HasNonNativeBorder(); }
  TRect GetVisibleBounds() override;
  TcxEditState GetPainterEditState() const override;
  TcxContainerStyleValues GetUnpublishedStyleValues() const override;
  bool IsStateStored();  // the action may say it already

 private:
  friend class TcxCheckBoxActionLink;
  bool CanPress() const;
  void ShowState();
  void FollowAction(bool checked);

  std::optional<TcxCheckBoxState> loadedState_;
  Variant stateValue_;  // what its state stands for
  bool inLoaded_ = false;
  bool spaceHeld_ = false;
  bool mouseHeld_ = false;
};

class TcxCheckBox : public TcxCustomCheckBox {
  PUBLISHED_CLASS(TcxCheckBox, TcxCustomCheckBox)
 public:
  OWN_PROPERTIES(TcxCheckBoxProperties)
};

// The box follows its action, without a click.
class TcxCheckBoxActionLink : public TWinControlActionLink {
  CLASS(TcxCheckBoxActionLink, TWinControlActionLink)
 public:
  bool IsCheckedLinked() override;
  void SetChecked(bool value) override;

 private:
  TcxCustomCheckBox* Box() const { return static_cast<TcxCustomCheckBox*>(client_); }
};
