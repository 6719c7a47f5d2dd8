#include "TdxBarItemOptions.h"

#include <algorithm>

#include "Published.h"
#include "TdxBarItemLinks.h"

std::span<const Published> TdxBarItemOptions::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(ShowDescriptions).Stored<&TdxBarItemOptions::IsStored<ioShowDescriptions>>(),
      PROPERTY(ShowShortCuts).Stored<&TdxBarItemOptions::IsStored<ioShowShortCuts>>(),
      PROPERTY(Size).Stored<&TdxBarItemOptions::IsStored<ioSize>>(),
  };
  return items;
}

void TdxBarItemOptions::Assign(TPersistent* source) {
  const auto* options = Cast<TdxBarItemOptions>(source);
  if (!options) return Inherited::Assign(source);
  assignedValues_ = options->assignedValues_;
  std::ranges::copy(options->values_, values_);
  links_->OptionsChanged();
}

void TdxBarItemOptions::SetAssignedValues(TdxBarItemOptionValues value) {
  if (value == assignedValues_) return;
  assignedValues_ = value;
  links_->OptionsChanged();
}

int TdxBarItemOptions::Value(TdxBarItemOptionValue option) const {
  return assignedValues_.Has(option) ? values_[option] : links_->GetDefaultOptionValue(option);
}

void TdxBarItemOptions::SetValue(TdxBarItemOptionValue option, int value) {
  if (assignedValues_.Has(option) && values_[option] == value) return;
  values_[option] = value;
  assignedValues_.Include(option);
  links_->OptionsChanged();
}
