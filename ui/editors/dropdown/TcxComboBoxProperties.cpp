#include "TcxComboBoxProperties.h"

#include "Published.h"
#include "Store.h"
#include "TBitmap.h"
#include "TStrings.h"
#include "TcxComboBox.h"
#include "TcxComboBoxList.h"
#include "TcxComboBoxView.h"

std::span<const Published> TcxComboBoxProperties::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(ButtonGlyph).Stored<&ThisClass::HasButtonGlyph>(),
      PROPERTY(DropDownAutoWidth).Default(true),
      PROPERTY(DropDownListStyle).Default(lsEditList),
      PROPERTY(DropDownRows).Default(8),
      PROPERTY(DropDownSizeable).Default(false),
      PROPERTY(DropDownWidth).Default(0),
      MEMBER(ImmediateDropDown).Default(true),
      MEMBER(ImmediatePost).Default(false),
      MEMBER(ImmediateUpdateText).Default(false),
      PROPERTY(ItemHeight).Default(0),
      PROPERTY(Items),
      PROPERTY(LookupItems).NotStored(),  // Items and Sorted have them
      PROPERTY(LookupItemsSorted).NotStored(),
      PROPERTY(PopupAlignment).Default(taLeftJustify),
      MEMBER(PostPopupValueOnTab).Default(false),
      MEMBER(Revertable).Default(false),
      PROPERTY(Sorted).Default(false),
      MEMBER(OnCloseUp),
      MEMBER(OnDrawItem),
      MEMBER(OnInitPopup),
      MEMBER(OnMeasureItem),
      MEMBER(OnPopup),
  };
  return items;
}

void TcxCustomComboBoxProperties::CopyFrom(TcxCustomEditProperties* source) {
  Inherited::CopyFrom(source);
  auto* other = Cast<TcxCustomComboBoxProperties>(source);
  if (!other) return;
  SetDropDownListStyle(other->dropDownListStyle_);
  SetDropDownRows(other->dropDownRows_);
  SetItemHeight(other->itemHeight_);
  Revertable = other->Revertable;
  OnDrawItem = other->OnDrawItem;
  OnMeasureItem = other->OnMeasureItem;
}

USES_CLASS(TcxCustomComboBoxProperties, GetContainerClass, TcxComboBox)
USES_CLASS(TcxCustomComboBoxProperties, GetViewDataClass, TcxCustomComboBoxViewData)
USES_CLASS(TcxCustomComboBoxProperties, GetViewInfoClass, TcxCustomComboBoxViewInfo)
USES_CLASS(TcxCustomComboBoxProperties, GetLookupDataClass, TcxComboBoxLookupData)
USES_CLASS(TcxCustomComboBoxProperties, GetPopupWindowClass, TcxComboBoxPopupWindow)

TcxEditEditingStyle TcxCustomComboBoxProperties::GetEditingStyle() {
  constexpr TcxEditEditingStyle styles[] = {esListText, esFreeText, esFixedList};
  return styles[dropDownListStyle_];
}

void TcxCustomComboBoxProperties::SetDropDownRows(int value) {
  if (value > 0 && Store(dropDownRows_, value)) Changed();
}
