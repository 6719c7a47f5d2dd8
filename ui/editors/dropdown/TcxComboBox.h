#pragma once

#include "TcxComboBoxProperties.h"
#include "TcxCustomDropDownEdit.h"

// An editor with a list to choose from. ItemIndex is the item that its text is, -1 for none; while
// the list is open its highlight runs ahead of it.
class TcxCustomComboBox : public TcxCustomDropDownEdit {
  CLASS(TcxCustomComboBox, TcxCustomDropDownEdit)
 public:
  ACTIVE_PROPERTIES(TcxCustomComboBoxProperties)
  void Activate(TcxCustomEditData*& editData) override;
  TSize AdjustPopupWidth() override;
  void DblClick() override;
  void SetItemIndex(int value) override;

  // --- Items that somebody else draws ---
  bool HasDrawItemHandler() { return HasHandler(&TcxCustomComboBoxProperties::OnDrawItem); }
  bool HasMeasureItemHandler() { return HasHandler(&TcxCustomComboBoxProperties::OnMeasureItem); }
  // False when nobody does.
  bool DoDrawItem(TcxCanvas* canvas, int index, const TRect& rect, TOwnerDrawState state);
  void DoMeasureItem(int index, TcxCanvas* canvas, int& height);

 protected:
  void Loaded() override;
  ClassRef<TWinControl> GetInnerEditClass() override;
  bool CanDropDown() override;
  void SetupPopupWindow() override;
  void ContentChanged() override;
  void SynchronizeLookupData() override;
  void MouseMove(TShiftState shift, int x, int y) override;
  void Dispatch(TMessage& message) override;

 private:
  bool NeedsLookupSync();

  std::optional<int> loadedIndex_;
};

class TcxComboBox : public TcxCustomComboBox {
  PUBLISHED_CLASS(TcxComboBox, TcxCustomComboBox)
 public:
  OWN_PROPERTIES(TcxComboBoxProperties)
};

class TcxCustomComboBoxInnerEdit : public TcxCustomDropDownInnerEdit {
  CLASS(TcxCustomComboBoxInnerEdit, TcxCustomDropDownInnerEdit)
 protected:
  void Dispatch(TMessage& message) override;
};
