#pragma once

#include "ControlItems.h"
#include "TcxCustomEdit.h"

// What editors have in common, and the published items of one kind among them.
template <std::size_t N>
constexpr auto WithEditorItems(const Published (&own)[N]) {
  using ThisClass = TcxCustomEdit;
  constexpr std::array common = {
      PROPERTY(Style),    PROPERTY(StyleDisabled), PROPERTY(StyleFocused),
      PROPERTY(StyleHot), PROPERTY(TabOrder),
  };
  return WithWindowItems<ThisClass>(MergeItems(common, std::to_array(own)));
}
