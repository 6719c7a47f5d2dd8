#pragma once

#include "TcxCustomEditListBox.h"
#include "TcxCustomEditPopupWindow.h"
#include "TcxCustomTextEditLookupData.h"

class TcxCustomComboBox;

// The list in a combo box's window. An item that the button is released on is chosen.
class TcxComboBoxListBox : public TcxCustomEditListBox {
  CLASS(TcxComboBoxListBox, TcxCustomEditListBox)
 public:
  void AdjustItemSettings() override;
  int GetItemHeight(int index) override;
  int GetHeightForRows(int rowCount) override;

 protected:
  // Unless the settings or a handler say otherwise.
  virtual int GetPlainItemHeight(int index) { return Inherited::GetItemHeight(index); }
  virtual bool HasOwnItemHeights();
  TcxCustomComboBox* ComboBox() const;
  bool DrawItemByOwner(int index, const TRect& rect, TOwnerDrawState state) override;
  void DefaultHandler(TMessage& message) override;
  void MouseUp(TMouseButton button, TShiftState shift, int x, int y) override;
};

class TcxComboBoxLookupData : public TcxCustomTextEditLookupData {
  CLASS(TcxComboBoxLookupData, TcxCustomTextEditLookupData)
 public:
  void PrepareList(TWinControl* parent) override;
  TSize GetPreferredListSize(int maxWidth, int maxHeight) override;
  // To whole rows.
  bool FitListSize(TSize& size, int maxWidth, int maxHeight) override;

 protected:
  ClassRef<TcxCustomEditListBox> GetListBoxClass() override { return TcxComboBoxListBox::Class(); }
};

class TcxComboBoxPopupWindow : public TcxCustomEditPopupWindow {
  CLASS(TcxComboBoxPopupWindow, TcxCustomEditPopupWindow)
 protected:
  TSize GetWantedSize(TSize content) override;
};
