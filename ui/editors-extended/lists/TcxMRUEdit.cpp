#include "TcxMRUEdit.h"

#include <algorithm>

#include "Input.h"
#include "MessageLoop.h"
#include "Published.h"
#include "Store.h"
#include "TBitmap.h"
#include "TStrings.h"
#include "VariantTexts.h"

std::span<const Published> TcxMRUEditProperties::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(ShowEllipsis).Default(true),  // before the glyph, whose button depends on it
      PROPERTY(ButtonGlyph).Stored<&ThisClass::HasButtonGlyph>(),
      MEMBER(ClickKey).Default(0x400D),
      PROPERTY(DropDownAutoWidth).Default(true),
      PROPERTY(DropDownListStyle).Default(lsEditList),
      PROPERTY(DropDownRows).Default(8),
      PROPERTY(DropDownSizeable).Default(false),
      PROPERTY(DropDownWidth).Default(0),
      MEMBER(ImmediateDropDown).Default(true),
      MEMBER(ImmediatePost).Default(false),
      MEMBER(ImmediateUpdateText).Default(false),
      PROPERTY(ItemHeight).Default(0),
      PROPERTY(MaxItemCount).Default(0),
      PROPERTY(PopupAlignment).Default(taLeftJustify),
      MEMBER(PostPopupValueOnTab).Default(false),
      MEMBER(Revertable).Default(false),
      MEMBER(OnButtonClick),
      MEMBER(OnCloseUp),
      MEMBER(OnDeleteLookupItem),
      MEMBER(OnDrawItem),
      MEMBER(OnInitPopup),
      MEMBER(OnMeasureItem),
      MEMBER(OnPopup),
  };
  return items;
}

std::span<const Published> TcxMRUEdit::PublishedItems() {
  static constexpr Published items[] = {PROPERTY(Properties)};
  return items;
}

// --- Settings ---

void TcxCustomMRUEditProperties::CreateOwned(TPersistent* owner) {
  Inherited::CreateOwned(owner);
  TcxEditButton* button = Buttons()->Add();
  SetGlyphButtonIndex(1);
  button->SetKind(bkEllipsis);
  button->SetDefault(true);
  SetRecentListMode(true);
}

void TcxCustomMRUEditProperties::CopyFrom(TcxCustomEditProperties* source) {
  auto* other = Cast<TcxCustomMRUEditProperties>(source);
  if (!other) return Inherited::CopyFrom(source);
  SetShowEllipsis(other->showEllipsis_);
  Inherited::CopyFrom(source);
  SetMaxItemCount(other->maxItemCount_);
  OnButtonClick = other->OnButtonClick;
  OnDeleteLookupItem = other->OnDeleteLookupItem;
}

USES_CLASS(TcxCustomMRUEditProperties, GetContainerClass, TcxMRUEdit)

void TcxCustomMRUEditProperties::SetShowEllipsis(bool value) {
  if (!Store(showEllipsis_, value)) return;
  Updating([&] {
    if (Buttons()->Count() > 1) Buttons()->Items(1)->SetVisible(value);
    SetGlyphButtonIndex(value ? 1 : 0);
  });
}

// --- What is remembered ---

void TcxCustomMRUEditProperties::CopyEditingChangesTo(TcxCustomEditProperties* properties) {
  auto* other = Cast<TcxCustomMRUEditProperties>(properties);
  if (other && other->LookupItems()->Text() != LookupItems()->Text())
    other->SetLookupItems(LookupItems());
}

void TcxCustomMRUEditProperties::SetMaxItemCount(int value) {
  if (!Store(maxItemCount_, std::max(value, 0))) return;
  const Alive alive(this);
  DropOldItems();
  if (alive) Changed();
}

void TcxCustomMRUEditProperties::AddRecentItem(const std::string& text, bool tellsNewText) {
  if (text.empty()) return;
  const Alive alive(this);
  const int index = LookupItems()->IndexOf(text);
  // A sorted list keeps its order.
  const bool isSorted = LookupItemsSorted();
  if (index == 0 || (index > 0 && isSorted)) return;
  if (index > 0) return LookupItems()->Move(index, 0);
  if (tellsNewText) DoNewLookupDisplayText(text);
  if (!alive) return;
  if (isSorted)
    LookupItems()->Add(text);
  else
    LookupItems()->Insert(0, text);
  if (alive) DropOldItems();
}

void TcxCustomMRUEditProperties::DropOldItems() {
  while (!IsDying() && maxItemCount_ > 0 && LookupItems()->Count() > maxItemCount_) {
    const int last = LookupItems()->Count() - 1;
    OnDeleteLookupItem(this, last);
    // The handler may have done it itself.
    if (!IsDying() && LookupItems()->Count() == last + 1) LookupItems()->Delete(last);
  }
}

// --- The editor ---

void TcxCustomMRUEdit::AddToRecentList(const std::string& text) {
  if (text.empty()) return;
  const Alive alive(this);
  if (!ActiveProperties()->IsLookupItem(text)) DoOnNewLookupDisplayText(text);
  if (alive) ActiveProperties()->AddRecentItem(text, false);
}

void TcxCustomMRUEdit::ApplyDisplayValue(const Variant& value) {
  AddToRecentList(VariantToAnsiString(value));
  if (!IsDying()) Inherited::ApplyDisplayValue(value);
}

void TcxCustomMRUEdit::AcceptCurrentLookupItem() {
  Inherited::AcceptCurrentLookupItem();
  if (IsDying()) return;
  // Steps go through the list: it must not move below them, nor below who is just filling it.
  const bool stays = IsSteppingItem() || ActiveProperties()->LookupItems()->UpdateCount() > 0;
  if (!stays && DoEditing()) AddToRecentList(GetDisplayText());
}

void TcxCustomMRUEdit::HandleEditKeyDown(std::uint16_t& key, TShiftState shift) {
  const bool takesItem = HasPopupWindow() && LookupData()->ItemIndex() >= 0;
  const bool remembers = key == VK_RETURN && !shift.Has(ssAlt) && !takesItem;
  if (remembers) AddToRecentList(GetDisplayText());
  if (!IsDying()) Inherited::HandleEditKeyDown(key, shift);
  // The next text replaces it.
  if (remembers && !IsDying()) SelectAllText();
}

void TcxCustomMRUEdit::DoButtonClick(int buttonIndex) {
  if (buttonIndex != 1) return Inherited::DoButtonClick(buttonIndex);
  const auto hearing = HearKey(true);
  FireOfAll(&TcxCustomMRUEditProperties::OnButtonClick, this);
}
