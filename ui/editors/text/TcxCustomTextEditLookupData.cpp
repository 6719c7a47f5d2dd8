#include "TcxCustomTextEditLookupData.h"

#include <algorithm>

#include "FindAgain.h"
#include "FindWhole.h"
#include "LookupStrings.h"
#include "TcxCustomEditListBox.h"
#include "TcxTextEdit.h"
#include "TcxTextEditView.h"

void TcxCustomTextEditLookupData::CreateOwned(TPersistent* owner) {
  Inherited::CreateOwned(owner);
  edit_ = Cast<TcxCustomTextEdit>(owner);
}

TcxCustomEditListBox* TcxCustomTextEditLookupData::List() const {
  return list_.Get();
}

void TcxCustomTextEditLookupData::Destroy() {
  if (list_) list_->LookupData = nullptr;
}

TcxCustomTextEditProperties* TcxCustomTextEditLookupData::EditProperties() const {
  return edit_->ActiveProperties();
}

int TcxCustomTextEditLookupData::GetItemCount() {
  return EditProperties()->LookupItems()->Count();
}

std::string TcxCustomTextEditLookupData::GetItemText(int index) {
  return EditProperties()->LookupItems()->Get(index);
}

std::string TcxCustomTextEditLookupData::GetDisplayText(const Variant& key) {
  const int index = key.IsNull() ? -1 : static_cast<int>(key.ToInt64());
  return index >= 0 && index < GetItemCount() ? GetItemText(index) : std::string();
}

int TcxCustomTextEditLookupData::IndexOf(const std::string& text) {
  const int count = GetItemCount();
  return FindWhole([&](auto isSame) {
    for (int i = 0; i < count; ++i)
      if (isSame(GetItemText(i), text)) return i;
    return -1;
  });
}

const TObject* TcxCustomTextEditLookupData::GetItemObject(int index) const {
  const TStrings* items = EditProperties()->LookupItems();
  return index >= 0 && index < items->Count() ? items->GetObject(index) : nullptr;
}

// --- The current item and the highlighted one ---

Variant TcxCustomTextEditLookupData::FindCurrentKey() {
  const TStrings* items = EditProperties()->LookupItems();
  if (currentIndex_ < 0 || items->UpdateCount() == 0) return Variant(currentIndex_);
  const std::string text = edit_->Text();
  const int place = FindMoved(currentIndex_, {text, currentObject_});
  if (HasText(place, text)) return Variant(place);
  const bool isFree = EditProperties()->GetEditingStyle() == esFreeText;
  const std::string name = isFree ? std::string() : TLookupStrings::NewName(items, text);
  return Variant(name.empty() ? -1 : IndexOf(name));
}

void TcxCustomTextEditLookupData::SetCurrentItem(int index) {
  if (index < -1 || index >= GetItemCount()) return;
  currentIndex_ = index;
  currentObject_ = GetItemObject(index);
  SetListItemIndex(index);
}

void TcxCustomTextEditLookupData::SetListItemIndex(int index) {
  if (index < -1 || index >= GetItemCount()) return;
  if (index == itemIndex_ && index != -1) return;
  itemIndex_ = index;
  RememberHighlight();
  // Only now: the list tells of the change.
  if (list_ && list_->Items()->Count() > 0) list_->SetItemIndex(index);
}

void TcxCustomTextEditLookupData::TakeListItemIndex(TObject*) {
  if (!list_) return;
  itemIndex_ = list_->ItemIndex();
  RememberHighlight();
}

void TcxCustomTextEditLookupData::RememberHighlight() {
  const bool isItem = itemIndex_ >= 0 && itemIndex_ < GetItemCount();
  highlighted_ = {isItem ? GetItemText(itemIndex_) : std::string(), GetItemObject(itemIndex_)};
  highlightedFor_ = edit_->Text();
}

bool TcxCustomTextEditLookupData::IsListOpen() const {
  return list_ && list_->Showing();
}

bool TcxCustomTextEditLookupData::HasText(int index, const std::string& text) {
  if (index < 0) return index == -1 && text.empty();
  if (index >= GetItemCount()) return false;
  const std::string item = GetItemText(index);
  // Capitals count where another item has them: mW and MW.
  return item == text || (AnsiSameText(item, text) && GetItemText(IndexOf(text)) != text);
}

void TcxCustomTextEditLookupData::SetCurrentKey(const Variant& key) {
  const Alive alive(this);
  const int index = key.IsNull() ? -1 : static_cast<int>(key.ToInt64());
  const int before = currentIndex_;
  // Where it stays, so does what somebody has lit in an open list.
  if (index != before || !IsListOpen()) SetCurrentItem(index);
  const bool isOtherText =
      index >= 0 && index < GetItemCount() && edit_->Text() != GetItemText(index);
  if (currentIndex_ == before && !isOtherText) return;
  const auto taking = edit_->TakingLookupItem();
  onSelectItem_();
  if (alive && currentIndex_ != before) onCurrentKeyChanged_();
}

void TcxCustomTextEditLookupData::SelectItem() {
  const Alive alive(this);
  if (itemIndex_ == -1 || (itemIndex_ != currentIndex_ && !edit_->DoEditing())) return;
  const int before = currentIndex_;
  SetCurrentKey(Variant(itemIndex_));
  if (alive && currentIndex_ == before) onSelectItem_();
}

void TcxCustomTextEditLookupData::RestoreListItemIndex() {
  if (!edit_->IsCheckingEditing()) SetListItemIndex(currentIndex_);
}

void TcxCustomTextEditLookupData::SyncWithEditText() {
  if (edit_->IsCheckingEditing()) return;
  std::string text = edit_->Text();
  if (HasText(itemIndex_, text)) {
    // The text has followed the highlight of an open list.
    if (!HasText(currentIndex_, text)) SetCurrentItem(itemIndex_);
    return;
  }
  // The highlight of an open list runs ahead, also of a text that is no item.
  const auto isNoItem = [&] {
    return currentIndex_ < 0 && text == highlightedFor_ && IndexOf(text) < 0;
  };
  if (IsListOpen() && itemIndex_ >= 0 && (HasText(currentIndex_, text) || isNoItem())) return;
  std::string tail;
  LocateText(text, tail, false, true);
}

void TcxCustomTextEditLookupData::ItemsChanged() {
  const int count = GetItemCount();
  if (list_) list_->SetItemCount(count);
  const bool runsAhead = IsListOpen() && itemIndex_ >= 0 && itemIndex_ != currentIndex_;
  if (currentIndex_ >= 0) currentIndex_ = FindMoved(currentIndex_, {edit_->Text(), currentObject_});
  currentObject_ = GetItemObject(currentIndex_);
  if (runsAhead) {
    const std::string name =
        TLookupStrings::NewName(EditProperties()->LookupItems(), highlighted_.text);
    if (!name.empty()) highlighted_.text = name;
    SetListItemIndex(std::min(FindMoved(itemIndex_, highlighted_), count - 1));
    RememberHighlight();
  } else if (itemIndex_ != currentIndex_) {
    SetListItemIndex(currentIndex_);
  }
  // What they pointed at has gone.
  if (currentIndex_ >= count) currentIndex_ = -1;
  if (itemIndex_ >= count) itemIndex_ = -1;
}

// The old place when it is nowhere.
int TcxCustomTextEditLookupData::FindMoved(int index, const Known& item) {
  const int now = TLookupStrings::PlaceNow(EditProperties()->LookupItems(), index);
  if (now >= 0 && HasText(now, item.text)) return now;
  const int place = FindAgain(GetItemCount(), index, [&](int i, bool withObject) {
    return (!withObject || GetItemObject(i) == item.object) && HasText(i, item.text);
  });
  if (place >= 0) return place;
  return HasText(now, item.text) ? now : index;
}

// --- Finding and stepping ---

int TcxCustomTextEditLookupData::FindBeginning(const std::string& text, int first) {
  return FindTyped([&](auto isSame) {
    for (int i = first; i < GetItemCount(); ++i)
      if (isSame(GetItemText(i).substr(0, text.size()), text)) return i;
    return -1;
  });
}

bool TcxCustomTextEditLookupData::LocateText(std::string& text, std::string& tail, bool next,
                                             bool exact) {
  const TcxEditEditingStyle style = EditProperties()->GetEditingStyle();
  // An item that only begins like a free text isn't lit either: Enter would take it.
  if (exact && (style == esFreeText || EditProperties()->RecentListMode())) {
    tail.clear();
    const int index = IndexOf(text);
    SetCurrentItem(index);
    return index >= 0;
  }
  // An item that reads so goes before one that only begins so. That isn't the one of a value which
  // nobody has typed: the list may still be filled.
  const bool takesBeginning = !text.empty() && (!exact || edit_->ModifiedAfterEnter());
  int found = text.empty() && !exact ? -1 : IndexOf(text);
  if (found < 0 && takesBeginning) found = FindBeginning(text, next ? itemIndex_ + 1 : 0);
  if (found >= 0) {
    const std::string item = GetItemText(found);
    tail = item.substr(text.size());
    if (style != esFreeText) text = item.substr(0, text.size());
    SetCurrentItem(found);
    return true;
  }
  const bool forgets =
      style == esFreeText || style == esNoTyping || exact || (style == esListText && text.empty());
  if (forgets) SetCurrentItem(-1);
  return false;
}

void TcxCustomTextEditLookupData::Go(TcxLookupStep step, bool cycle) {
  const int count = GetItemCount();
  if (count == 0) return;
  const int base = itemIndex_ == -1 ? currentIndex_ : itemIndex_;
  const int rows = std::max(EditProperties()->GetDropDownRowCount(), 2);
  int target = base;
  switch (step) {
    case lsFirst:
      target = 0;
      break;
    case lsLast:
      target = count - 1;
      break;
    case lsNext:
      if (base < 0)
        target = std::max(FindBeginning(edit_->Text(), 0), 0);
      else
        target = base + 1 < count ? base + 1 : cycle ? 0 : base;
      break;
    case lsPrior:
      target = base > 0 ? base - 1 : cycle ? count - 1 : base;
      break;
    case lsPageUp:
      if (base <= 0)
        target = cycle ? count - 1 : base;
      else
        target = std::max(base - rows + 1, 0);
      break;
    case lsPageDown:
      target = (base == -1 ? 0 : base) + rows - 1;
      if (target >= count) target = cycle && base == count - 1 ? 0 : count - 1;
      break;
  }
  const Alive alive(this);
  const bool showsAtOnce =
      !IsListOpen() || (EditProperties()->ImmediateUpdateText && edit_->DoEditing());
  if (!alive) return;
  if (showsAtOnce)
    SetCurrentKey(Variant(target));
  else
    SetListItemIndex(target);
}

// --- The list ---

TControl* TcxCustomTextEditLookupData::GetActiveControl() {
  return list_.Get();
}

void TcxCustomTextEditLookupData::PrepareList(TWinControl* parent) {
  const ClassRef<TcxCustomEditListBox> listClass = GetListBoxClass();
  if (!listClass) return;
  if (!list_) {
    list_ = listClass.New(parent);
    list_->LookupData = this;
  }
  list_->NoteRestingMouse();
  list_->SetColor(edit_->ViewInfo()->BackgroundColor);
  list_->SetFont(edit_->GetPaintFont());
  list_->SetParent(parent);
  list_->OnSelectItem = TNotifyEvent::Of<&TcxCustomTextEditLookupData::TakeListItemIndex>(this);
  // Its rows are measured, by handlers that may free all of this.
  list_->SetItemCount(GetItemCount());
  if (list_) list_->SetItemIndex(itemIndex_);
  if (list_ && itemIndex_ < 0) list_->SetTopIndex(0);
  if (list_) list_->AdjustItemSettings();
  if (!IsDying()) SyncWithEditText();
}

void TcxCustomTextEditLookupData::SetListSize(const TRect& bounds) {
  if (list_) list_->SetBoundsRect(bounds);
}

bool TcxCustomTextEditLookupData::IsMouseOverList(TPoint screenPoint) {
  return list_ && list_->HandleAllocated() &&
         PtInRect(list_->ClientRect(), list_->ScreenToClient(screenPoint));
}
