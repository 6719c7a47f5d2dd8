#pragma once

#include "TcxButtonGroupProperties.h"
#include "TcxButtonGroupView.h"

// A group box with a button for each item. The buttons are real controls, on a form and in a cell
// that is edited; a descendant makes them and knows what a click means.
class TcxCustomButtonGroup : public TcxCustomGroupBox {
  CLASS(TcxCustomButtonGroup, TcxCustomGroupBox)
 public:
  ACTIVE_PROPERTIES(TcxCustomButtonGroupProperties)
  int ButtonCount() const { return static_cast<int>(buttons_.size()); }
  TWinControl* Buttons(int index) const { return buttons_.at(static_cast<std::size_t>(index)); }

  void ActivateByMouse(TShiftState shift, int x, int y, TcxCustomEditData*& editData) override;
  bool Focused() override;
  bool IsInternalControl(TControl* control) const override;

 protected:
  void Initialize() override;
  void Destroy() override;
  virtual TWinControl* CreateButton() { return New<TWinControl>(this); }
  // As many as there are items, looking as they do.
  virtual void UpdateButtons();
  virtual void PlaceButtons();
  // By an arrow.
  virtual void GoToButton(int index) { Buttons(index)->SetFocus(); }
  int IndexOfButton(const TControl* button) const;
  int FocusedButton() const;

  void ActivePropertiesChanged(TObject* sender) override;
  void ContainerStyleChanged(TObject* sender) override;
  void EnabledChanged() override;
  void PlaceInnerControl() override;
  void HandleEditKeyDown(std::uint16_t& key, TShiftState shift) override;

 private:
  std::size_t SpareButton() const;
  int NextButton(int index, int key) const;

  std::vector<TWinControl*> buttons_;
  // Those that the buttons stand for. They may be gone, and are only compared.
  std::vector<const TCollectionItem*> shownItems_;
};
