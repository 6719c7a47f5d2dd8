#include "TcxImageComboBox.h"

#include "MessageLoop.h"
#include "Published.h"
#include "TcxImageComboBoxList.h"
#include "VariantTexts.h"

std::span<const Published> TcxImageComboBox::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Properties),
      PROPERTY(EditValue).Stored<&ThisClass::IsEditValueStored>(),
      PROPERTY(ItemIndex).NotStored(),  // the value tells it
      PROPERTY(Text).NotStored(),
  };
  return items;
}

// Only now all items are there. A value goes before a text, which may have been renamed since.
void TcxCustomImageComboBox::Loaded() {
  const Alive alive(this);
  Inherited::Loaded();
  if (!alive) return;
  const auto text = std::exchange(loadedText_, {});
  if (text && GetEditValue().IsNull() && !IsDataBound())
    LockingChangeEvents([&] { SetText(*text); }, false);
}

void TcxCustomImageComboBox::RefreshDisplayValue() {
  if (IsDestroying()) return;
  if (auto* items = static_cast<TcxImageComboBoxLookupData*>(LookupData()))
    items->SyncWithEditValue();
  valueText_ = VariantToAnsiString(ValueAsShown());
  Inherited::RefreshDisplayValue();
}

// Of several items with its value the current one.
Variant TcxCustomImageComboBox::ValueAsShown() {
  const int index = ItemIndex();
  return index < 0 ? Inherited::ValueAsShown()
                   : ActiveProperties()->GetItemDisplayInfo(index, true).text;
}

void TcxCustomImageComboBox::InternalSetEditValue(const Variant& value) {
  hasLostItem_ = false;
  if (std::exchange(hasToldNone_, false)) editValue_ = Variant::Null();
  const Variant before = GetEditValue();
  const std::string text = GetDisplayText();
  Inherited::InternalSetEditValue(value);
  // Items may differ in their pictures alone; then the field reports no change.
  if (text == GetDisplayText() && !VarEqualsSameType(before, GetEditValue())) NotifyChange();
}

Variant TcxCustomImageComboBox::LookupKeyToEditValue(const Variant& key) {
  const int index = LookupKeyToItemIndex(key);
  const TcxImageComboBoxItems* items = ActiveProperties()->Items();
  return index >= 0 && index < items->Count() ? items->Items(index)->Value() : Variant::Null();
}

Variant TcxCustomImageComboBox::DisplayValueToEditValue(const Variant&, bool) {
  // A value that no item has stays until another one is chosen.
  const Variant value = GetEditValue();
  if (ItemIndex() < 0 && ActiveProperties()->IndexOfValue(value) < 0) return value;
  return LookupKeyToEditValue(LookupData()->GetCurrentKey());
}

// A value whose item has gone is none, unless that comes back: a list may be filled item by item.
Variant TcxCustomImageComboBox::EditValue() {
  const Variant value = Inherited::EditValue();
  const bool isGone = hasLostItem_ && ActiveProperties()->IndexOfValue(value) < 0;
  return isGone ? Variant::Null() : value;
}

void TcxCustomImageComboBox::SynchronizeLookupText(bool hadItem) {
  const Variant value = GetEditValue();
  const bool hasItem = ActiveProperties()->IndexOfValue(value) >= 0;
  const bool isOwn = !IsInplace() && !IsDataBound();
  const bool losesItem = hadItem && !hasItem && isOwn && !value.IsNull();
  if (losesItem) hasLostItem_ = true;
  // Otherwise an item has been found that is not the value yet, or the value's own has gone.
  const bool isRenamed = ShowsValue() && !IsTypingWord() && hasItem;
  if (!IsEntryOpen() || isRenamed) RefreshDisplayValue();
  if (IsDying()) return;
  if (!ModifiedAfterEnter()) KeepForEsc();
  // An empty list is on its way to be filled again, perhaps by who hears of a choice.
  const bool isNone = losesItem && !IsEntryOpen() && ActiveProperties()->Items()->Count() > 0;
  if (hasItem ? std::exchange(hasToldNone_, false) : isNone) {
    hasToldNone_ = isNone;
    NotifyEditValueChanged();
  }
}

bool TcxCustomImageComboBox::HandleSetText(const std::string& text) {
  if (IsIn(csLoading)) {
    loadedText_ = text;
    return true;
  }
  valueText_.reset();  // the text tells the value now
  const bool isItem = Inherited::HandleSetText(text);
  if (isItem && !IsDying()) valueText_ = GetDisplayText();
  return isItem;
}

void TcxCustomImageComboBox::ContentChanged() {
  Inherited::ContentChanged();
  UpdateDrawValue();  // the item may be another one only now
}

// --- Filter ---

TcxFilterOperatorKinds TcxFilterImageComboBoxHelper::GetOperatorSet(TcxCustomEditProperties*,
                                                                    TcxValueTypeClass,
                                                                    bool extended) {
  const TcxFilterOperatorKinds kinds{fokEqual, fokNotEqual, fokIsNull, fokIsNotNull};
  return extended ? kinds + TcxFilterOperatorKinds{fokInList, fokNotInList} : kinds;
}

void TcxFilterImageComboBoxHelper::SetupProperties(TcxCustomEditProperties* properties,
                                                   TcxCustomEditProperties* source,
                                                   bool keepButtons) {
  Inherited::SetupProperties(properties, source, keepButtons);
  auto* combo = static_cast<TcxCustomImageComboBoxProperties*>(properties);
  combo->Updating([combo] {
    combo->SetDropDownListStyle(lsFixedList);
    combo->ImmediateDropDown = true;
    combo->SetShowDescriptions(true);
  });
}
