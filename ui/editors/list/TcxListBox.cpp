#include "TcxListBox.h"

#include "ControlItems.h"
#include "Published.h"
#include "TStrings.h"

std::span<const Published> TcxListBox::PublishedItems() {
  static constexpr auto items = WithWindowItems<TcxListBox>({
      PROPERTY(AutoComplete).Default(true),
      PROPERTY(AutoCompleteDelay).Default(500),
      PROPERTY(BiDiMode).Stored<&TcxListBox::IsBiDiModeStored>(),
      PROPERTY(Columns).Default(0),
      PROPERTY(ExtendedSelect).Default(true),
      PROPERTY(IntegralHeight).Default(false),
      PROPERTY(ItemHeight).Default(16),
      PROPERTY(Items),
      PROPERTY(ListStyle).Default(lbStandard),
      PROPERTY(MultiSelect).Default(false),
      PROPERTY(ParentBiDiMode).Default(true),
      PROPERTY(ParentColor).Default(false),
      PROPERTY(ReadOnly).Default(false),
      PROPERTY(ScrollWidth).Default(0),
      PROPERTY(Sorted).Default(false),
      PROPERTY(Style),
      PROPERTY(StyleDisabled),
      PROPERTY(StyleFocused),
      PROPERTY(StyleHot),
      PROPERTY(TabOrder).Default(-1),
      PROPERTY(TabStop).Default(true),
      PROPERTY(TabWidth).Default(0),
      PROPERTY(OnData),
      PROPERTY(OnDataFind),
      PROPERTY(OnDataObject),
      MEMBER(OnDrawItem),
      MEMBER(OnMeasureItem),
  });
  return items;
}

void TcxListBox::SetItems(TStrings* value) {
  InnerListBox()->SetItems(value);
  DataChange();
}

bool TcxListBox::DrawItemByEvent(TcxCanvas* canvas, int index, TOwnerDrawState state,
                                 const TRect& rect) {
  OnDrawItem(this, canvas, index, rect, state);
  return static_cast<bool>(OnDrawItem);
}
