#include "TcxListBox.h"

#include "ListBoxItems.h"
#include "TStrings.h"

std::span<const Published> TcxListBox::PublishedItems() {
  static constexpr auto items = WithListBoxItems<TcxListBox>({
      PROPERTY(BiDiMode).Stored<&ThisClass::IsBiDiModeStored>(),
      PROPERTY(ExtendedSelect).Default(true),
      PROPERTY(ItemHeight).Default(16).Stored<&TcxListBox::HasOwnItemHeight>(),
      PROPERTY(ListStyle).Default(lbStandard),
      PROPERTY(MultiSelect).Default(false),
      PROPERTY(OnData),
      PROPERTY(OnDataFind),
      PROPERTY(OnDataObject),
      MEMBER(OnMeasureItem),
  });
  return items;
}

void TcxListBox::SetItems(TStrings* value) {
  InnerListBox()->SetItems(value);
  if (ItemIndex() < 0) DataChange();
}

bool TcxListBox::DrawItemByEvent(TcxCanvas* canvas, int index, TOwnerDrawState state,
                                 const TRect& rect) {
  OnDrawItem(this, canvas, index, rect, state);
  return static_cast<bool>(OnDrawItem);
}
