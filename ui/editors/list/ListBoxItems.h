#pragma once

#include "ControlItems.h"
#include "TcxCustomListBox.h"

// What the lists for forms have in common, and the published items of one kind among them.
template <class ThisClass, std::size_t N>
constexpr auto WithListBoxItems(const Published (&own)[N]) {
  constexpr std::array common = {
      PROPERTY(AutoComplete).Default(true),
      PROPERTY(AutoCompleteDelay).Default(500),
      PROPERTY(Columns).Default(0),
      MEMBER(ImeMode).Default(imDontCare),
      MEMBER(ImeName),
      PROPERTY(IntegralHeight).Default(false),
      PROPERTY(Items),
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
      MEMBER(OnDrawItem),
  };
  return WithWindowItems<ThisClass>(MergeItems(common, std::to_array(own)));
}
