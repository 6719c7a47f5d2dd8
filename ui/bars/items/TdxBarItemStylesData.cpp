#include "TdxBarItemStylesData.h"

#include <algorithm>

void TdxBarItemStylesData::Destroy() {
  OnChange = nullptr;
  for (std::size_t i = 0; i < slots_.size(); ++i) SetStyle(static_cast<int>(i), nullptr);
  Inherited::Destroy();
}

void TdxBarItemStylesData::SetStyle(int slot, TcxStyle* value) {
  TcxStyle*& field = slots_.at(static_cast<std::size_t>(slot));
  TcxStyle* old = field;
  if (old == value) return;
  field = value;
  if (old && std::ranges::find(slots_, old) == slots_.end()) old->RemoveObserver(this);
  if (value) value->AddObserver(this);
  OnChange(BarStyleChange::Fonts);
}

void TdxBarItemStylesData::StyleChanged(TcxCustomStyle*) {
  OnChange(BarStyleChange::Fonts);
}

void TdxBarItemStylesData::StyleRemoved(TcxCustomStyle* style) {
  for (std::size_t i = 0; i < slots_.size(); ++i)
    if (slots_[i] == style) SetStyle(static_cast<int>(i), nullptr);
}
