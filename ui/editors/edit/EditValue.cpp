#include "Published.h"
#include "TcxCustomEdit.h"
#include "cxVariants.h"

// The value, who may change it, and the events that tell of it.

Variant TcxCustomEdit::GetCurrentEditValue() {
  return IsActiveControl() && IsEntryOpen() ? GetValueFromDisplayText() : GetEditValue();
}

void TcxCustomEdit::SetEditValue(const Variant& value) {
  if (editingEventLock_ > 0) return;
  const ScopedCount assigning(valueAssigning_);
  SetEditValueUnlocked(value);
}

void TcxCustomEdit::SetEditValueUnlocked(const Variant& value) {
  const MessageScope memory;
  if (editingEventLock_ == 0 && (!userInput_ || DoEditing())) InternalSetEditValue(value);
}

void TcxCustomEdit::SetEditValueWithoutValidation(const Variant& value) {
  const MessageScope memory;
  InternalSetEditValue(value);
}

bool VarEqualsSameType(const Variant& a, const Variant& b) {
  return a.Code() == b.Code() && VarEqualsSafe(a, b);
}

void TcxCustomEdit::InternalSetEditValue(const Variant& value) {
  if (userInput_ && !DoEditing()) return;
  TcxCustomEditProperties* properties = ActiveProperties();
  const bool changed = !properties->CanCompareEditValues() || !VarEqualsSameType(editValue_, value);
  const bool usesContentChangeEvents = properties->UsesContentChangeEvents();
  // Who types has the number or the time already, as he writes it; "-" is a 0 on its way.
  const auto isTyped = [&] {
    if (!VarIsNumericOrBcd(value) && !VarIsDateOrTimeStamp(value)) return false;
    const std::string text = GetDisplayText();
    const Variant typed = DisplayValueToEditValue(text, true);
    if (VarIsNumericOrBcd(value))
      return VarEqualsSafe(typed, value) || (text == "-" && VarEqualsSafe(value, 0));
    return (!validating_ || IsTellingChange()) && !IsDying() && !typed.IsNull() &&
           properties->EditValueToDisplayValue(typed, true) ==
               properties->EditValueToDisplayValue(value, true);
  };
  const bool stands = !userInput_ && Focused() &&
                      (ModifiedAfterEnter() || VarEqualsSafe(editValue_, value)) && isTyped();
  if (IsDying()) return;
  editValue_ = value;
  // Who hears of the text and counts a total beside it finds the value entered.
  LockingChangeEvents([&] {
    if (!stands) RefreshDisplayValue();
    if (!IsDying()) ValueReplaced();
  });
  if (IsDying() || !changed) return;
  NotifyEditValueChanged();
  if (!usesContentChangeEvents) NotifyChange();
}

void TcxCustomEdit::ValueReplaced() {
  if (userInput_) return SetModifiedAfterValidation(true);
  if (inplace_ && !isShowingCell_) return EnterInCell();
  EndEditing();
  SetEditModified(false);
  // What is validated was the user's.
  if (!validating_) KeepForEsc();
}

Variant TcxCustomEdit::EditValueToDisplayValue(const Variant& value) {
  return ActiveProperties()->EditValueToDisplayValue(value, ShowsEditingForm());
}

void TcxCustomEdit::ApplyDisplayValue(const Variant& value) {
  const auto kept = KeepState();
  SetInternalDisplayValue(value);
}

// --- What the user has done to it ---

void TcxCustomEdit::SetEditModified(bool value) {
  state_.edit = value;
  // What is being typed is no value yet, also where the program has stored it.
  if (!value && (inplace_ || !IsEntryOpen())) EndEditing();
}

void TcxCustomEdit::SetModifiedAfterValidation(bool value) {
  if (!value) return EndEditing();
  if (state_.entry != Entry::Refused) state_.entry = Entry::Typed;
  state_.edit = true;
}

void TcxCustomEdit::ModifiedByUser() {
  SetModifiedAfterValidation(true);
  Click();
}

bool TcxCustomEdit::CanEditData() {
  TcxCustomEditProperties* properties = ActiveProperties();
  if (inplace_) return properties->CanEditInplace();
  if (properties->AssignedValues()->ReadOnly()) return !properties->ReadOnly();
  IcxEditDefaultValuesProvider* data = dataBinding_->GetProviderInterface();
  return data->IsEditableData() && data->CanEnterEditMode();
}

// What a handler has freed can't be edited: who may go on needs no other question.
bool TcxCustomEdit::DoEditing() {
  if (!CanModify() || !CanEditData()) return false;
  if (dataBinding_->IsEditingStarted()) return true;
  const ScopedCount locked(editingEventLock_);
  const ScopedValue checking(checkingEditing_, true);
  const bool wasInEditMode = !inplace_ && dataBinding_->IsInEditMode();
  const bool hadWindow = HandleAllocated();
  const bool wasFocused = Focused();
  bool canEdit = true;
  OnEditing(this, canEdit);
  if (IsDying() || !canEdit || (hadWindow && !HandleAllocated())) return false;
  // What is typed is for who has the keyboard now.
  if (wasFocused && !Focused()) return false;
  if (inplace_) {
    BeginEditing();
    return true;
  }
  if (!wasInEditMode) return dataBinding_->EnterEditMode();
  dataBinding_->UpdateModified();
  return true;
}

// --- Events ---

void TcxCustomEdit::ContentChanged() {
  if (Focused())
    SetModifiedAfterValidation(true);
  else if (!ActiveProperties()->IsChanging())
    dataBinding_->UpdateModified();
  NotifyChange();
}

void TcxCustomEdit::NotifyChange() {
  if (IsIn(csLoading) || IsDestroying()) return;
  const Alive alive(this);
  if (changeEventsLock_ > 0)
    changePending_ = true;
  else
    DoOnChange();
  if (!alive) return;
  TcxCustomEditProperties* properties = ActiveProperties();
  if (!properties->UsesContentChangeEvents() && !properties->CanCompareEditValues())
    NotifyEditValueChanged();
}

void TcxCustomEdit::NotifyEditValueChanged() {
  if (IsIn(csLoading) || IsDestroying()) return;
  if (changeEventsLock_ > 0)
    editValueChangePending_ = true;
  else
    DoOnEditValueChanged();
}

// What handlers set is the program's.
void TcxCustomEdit::DoOnChange() {
  const MessageScope memory;
  const ScopedValue byCode(userInput_, false);
  const ScopedValue telling(tellingChange_, true);
  const auto hearing = HearKey(false);  // also of a memo's new line
  FireOfAll(&TcxCustomEditProperties::OnChange, this);
}

void TcxCustomEdit::DoOnEditValueChanged() {
  const MessageScope memory;
  const ScopedValue byCode(userInput_, false);
  const ScopedValue telling(tellingChange_, true);
  FireOfAll(&TcxCustomEditProperties::OnEditValueChanged, this);
}

void TcxCustomEdit::LockChangeEvents(bool lock, bool invokeChanged) {
  if (lock) {
    if (changeEventsLock_++ == 0) changePending_ = editValueChangePending_ = false;
    return;
  }
  if (changeEventsLock_ == 0 || --changeEventsLock_ > 0) return;
  if (!invokeChanged || IsIn(csLoading) || IsDestroying()) return;
  const Alive alive(this);
  // A handler may lock them anew, and tells of another value by itself.
  const bool isValueNew = editValueChangePending_;
  const Variant value = isValueNew ? editValue_ : Variant();
  if (changePending_) DoOnChange();
  if (!alive || !isValueNew) return;
  // Reading a picture's value makes it.
  if (!ActiveProperties()->CanCompareEditValues() || VarEqualsSameType(editValue_, value))
    DoOnEditValueChanged();
}

void TcxCustomEdit::Click() {
  if (IsDestroying() || valueAssigning_ > 0 || (IsIn(csLoading) && !CanClickInDesigner())) return;
  const ScopedCount telling(telling_);
  Inherited::Click();
}
