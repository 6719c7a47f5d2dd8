#pragma once

#include "TcxComboBoxProperties.h"
#include "TcxCustomDropDownEdit.h"

// An editor with a list to choose from. ItemIndex is the item that its text is, -1 for none; while
// the list is open its highlight runs ahead of it.
class TcxCustomComboBox : public TcxCustomDropDownEdit {
  CLASS(TcxCustomComboBox, TcxCustomDropDownEdit)
 public:
  ClassRef<TcxCustomEditProperties> GetPropertiesClass() override {
    return TcxCustomComboBoxProperties::Class();
  }
  TcxCustomComboBoxProperties* ActiveProperties() const {
    return static_cast<TcxCustomComboBoxProperties*>(Inherited::ActiveProperties());
  }
  void Activate(TcxCustomEditData*& editData) override;
  TSize AdjustPopupWidth() override;
  void DblClick() override;

  // --- Items that somebody else draws ---
  bool HasDrawItemHandler();
  bool HasMeasureItemHandler();
  // False when nobody does.
  bool DoDrawItem(TcxCanvas* canvas, int index, const TRect& rect, TOwnerDrawState state);
  void DoMeasureItem(int index, TcxCanvas* canvas, int& height);

 protected:
  ClassRef<TWinControl> GetInnerEditClass() override;
  bool CanDropDown() override;
  void SetupPopupWindow() override;
  void ContentChanged() override;
  void SynchronizeLookupData() override;
  void MouseMove(TShiftState shift, int x, int y) override;
  void Dispatch(TMessage& message) override;

 private:
  TcxCustomComboBoxProperties* Own() const {
    return static_cast<TcxCustomComboBoxProperties*>(OwnProperties());
  }
  bool NeedsLookupSync();
};

class TcxComboBox : public TcxCustomComboBox {
  PUBLISHED_CLASS(TcxComboBox, TcxCustomComboBox)
 public:
  ClassRef<TcxCustomEditProperties> GetPropertiesClass() override {
    return TcxComboBoxProperties::Class();
  }
  TcxComboBoxProperties* Properties() const {
    return static_cast<TcxComboBoxProperties*>(OwnProperties());
  }
  void SetProperties(TcxComboBoxProperties* value) { OwnProperties()->Assign(value); }
};

class TcxCustomComboBoxInnerEdit : public TcxCustomDropDownInnerEdit {
  CLASS(TcxCustomComboBoxInnerEdit, TcxCustomDropDownInnerEdit)
 protected:
  void Dispatch(TMessage& message) override;
};
