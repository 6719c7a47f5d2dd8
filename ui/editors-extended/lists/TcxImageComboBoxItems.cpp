#include "TcxImageComboBoxItems.h"

#include "Published.h"
#include "TImageList.h"
#include "TcxImageComboBoxProperties.h"
#include "cxVariants.h"

std::span<const Published> TcxImageComboBoxItem::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Description),
      PROPERTY(ImageIndex).NoDefault(),
      MEMBER(Tag).Default(0),
      PROPERTY(Value).NoDefault().Stored<&ThisClass::IsValueStored>(),
  };
  return items;
}

void TcxImageComboBoxItem::Create(TCollection* collection) {
  Inherited::Create(collection);
  const auto* properties =
      collection ? Cast<TcxCustomImageComboBoxProperties>(collection->GetOwner()) : nullptr;
  if (properties && properties->Images() && properties->Images()->Count() >= collection->Count())
    SetImageIndex(Index());
}

void TcxImageComboBoxItem::Assign(TPersistent* source) {
  if (const auto* item = Cast<TcxImageComboBoxItem>(source)) {
    SetImageIndex(item->imageIndex_);
    SetValue(item->value_);
  }
  Inherited::Assign(source);
}

void TcxImageComboBoxItem::SetValue(const Variant& value) {
  if (Variant::Same(value_, value)) return;
  value_ = value;
  Touch();
  Changed(false);
}

int TcxImageComboBoxItems::IndexOfValue(const Variant& value) {
  if (!Variant::Same(sought_, value)) {
    sought_ = value;
    SetSeen(0);
  }
  for (; Seen() < Count(); SetSeen(Seen() + 1))
    if (VarEqualsSafe(Items(Seen())->Value(), value)) return Seen();
  return -1;
}
