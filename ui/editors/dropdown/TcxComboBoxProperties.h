#pragma once

#include "TcxCustomDropDownEditProperties.h"

class TcxCustomComboBox;

NAMED_ENUM(TcxEditDropDownListStyle,
           lsEditFixedList,  // typing must end on an item
           lsEditList,       // any text; items complete it
           lsFixedList)      // typing finds items

// The control is nil for a cell that nobody edits.
using TcxEditDrawItemEvent = Event<void(TcxCustomComboBox* control, TcxCanvas* canvas, int index,
                                        const TRect& rect, TOwnerDrawState state)>;
using TcxEditMeasureItemEvent =
    Event<void(TcxCustomComboBox* control, int index, TcxCanvas* canvas, int& height)>;

class TcxCustomComboBoxProperties : public TcxCustomDropDownEditProperties {
  CLASS(TcxCustomComboBoxProperties, TcxCustomDropDownEditProperties)
 public:
  ClassRef<TcxCustomEdit> GetContainerClass() override;
  ClassRef<TcxCustomEditViewData> GetViewDataClass() override;
  ClassRef<TcxCustomEditViewInfo> GetViewInfoClass() override;
  ClassRef<TcxCustomTextEditLookupData> GetLookupDataClass() override;
  ClassRef<TcxCustomEditPopupWindow> GetPopupWindowClass() override;
  TcxEditEditingStyle GetEditingStyle() override;
  bool IsLookupDataUsed() override { return true; }  // also with a mask
  int GetDropDownRowCount() override { return dropDownRows_; }
  bool DropDownOnTextClick() override { return dropDownListStyle_ == lsFixedList; }

  TStrings* Items() const { return LookupItems(); }
  void SetItems(TStrings* value) { SetLookupItems(value); }
  bool Sorted() const { return LookupItemsSorted(); }
  void SetSorted(bool value) { SetLookupItemsSorted(value); }

  TcxEditDropDownListStyle DropDownListStyle() const { return dropDownListStyle_; }
  void SetDropDownListStyle(TcxEditDropDownListStyle value) { Put(dropDownListStyle_, value); }
  int DropDownRows() const { return dropDownRows_; }
  void SetDropDownRows(int value);
  int DropDownWidth() const { return PopupWidth(); }  // 0: the editor's
  void SetDropDownWidth(int value) { SetPopupWidth(value); }
  bool DropDownAutoWidth() const { return PopupAutoSize; }  // as wide as its items need
  void SetDropDownAutoWidth(bool value) { PopupAutoSize = value; }
  bool DropDownSizeable() const { return PopupSizeable(); }
  void SetDropDownSizeable(bool value) { SetPopupSizeable(value); }
  int ItemHeight() const { return itemHeight_; }  // 0: as the font needs
  void SetItemHeight(int value) { Put(itemHeight_, value); }

  bool Revertable = false;  // a double click takes the next item
  TcxEditDrawItemEvent OnDrawItem;
  TcxEditMeasureItemEvent OnMeasureItem;

 protected:
  void CopyFrom(TcxCustomEditProperties* source) override;

 private:
  int dropDownRows_ = 8;
  int itemHeight_ = 0;
  TcxEditDropDownListStyle dropDownListStyle_ = lsEditList;
};

class TcxComboBoxProperties : public TcxCustomComboBoxProperties {
  PUBLISHED_CLASS(TcxComboBoxProperties, TcxCustomComboBoxProperties)
};
