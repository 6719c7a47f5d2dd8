#include "TOpenDialog.h"

#include "Published.h"

std::span<const Published> TOpenDialog::PublishedItems() {
  static constexpr Published items[] = {
      Property<&TOpenDialog::DefaultExt, &TOpenDialog::SetDefaultExt>("DefaultExt"),
      Property<&TOpenDialog::Filter, &TOpenDialog::SetFilter>("Filter"),
      Property<&TOpenDialog::Title, &TOpenDialog::SetTitle>("Title"),
  };
  return items;
}

bool TOpenDialog::Execute() {
  throw EAbstractError("The file dialogs cannot be shown yet");
}
