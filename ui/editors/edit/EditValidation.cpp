#include "EditMessages.h"
#include "Input.h"
#include "TCustomForm.h"
#include "TcxCustomEdit.h"
#include "VariantTexts.h"

// How what was entered becomes the value, and how it is handed on.

namespace {

// A long text goes on where he was: the next letter would take its place.
void SelectLine(TcxCustomEdit* edit) {
  if (!(GetWindowStyle(GetFocus()) & ES_MULTILINE)) edit->SelectAllText();
}

// The program shows by itself what is wrong.
class ESilentRefusal : public EAbort, public RefusedEntry {};

}  // namespace

bool TcxCustomEdit::ValidateEdit(bool raiseOnError) {
  return ValidateEntry(raiseOnError, false);
}

bool TcxCustomEdit::ValidateEntry(bool raiseOnError, bool goesOnTyping) {
  if (!IsEntryOpen() || validationLock_ > 0) return true;
  const ScopedValue validating(validating_, true);
  const bool wasFocused = Focused();
  const auto hearing = HearKey(false);  // OnValidate compares with the former value
  Variant displayValue(GetDisplayText());
  std::string errorText;
  bool error = false;
  ValidateDisplayValue(displayValue, errorText, error);
  if (IsDying()) return false;
  PutEntry(error ? Entry::Refused : Entry::Typed);
  if (error && goesOnTyping && !IsEntered()) RefuseTyping(errorText);
  if (error) {
    Finally(
        [&] {
          if (raiseOnError) HandleValidationError(errorText, true);
        },
        [&] {
          if (!IsDying()) ShowCorrectedValue(displayValue);
        });
    return false;
  }
  if (userInput_ && !DoEditing()) return !IsDying();
  // Handlers are told when it is over: what they show counts.
  LockingChangeEvents([&] { TakeEntry(displayValue); });
  if (IsDying()) return false;
  if (wasFocused && !Focused()) {
    // A handler has led away, before there was a value to show.
    const auto kept = KeepState();
    ShowForFocus();
    if (IsDying()) return false;
  }
  if (!inplace_ && !Focused()) EndEditing();
  PutEntry(Entry::Taken);
  return true;
}

bool TcxCustomEdit::HasRefusedEntry() const {
  return state_.entry == Entry::Refused &&
         (IsDataBound() || ActiveProperties()->CanRestorePreviousValue());
}

// A handler may have put the text right and still refuse it.
void TcxCustomEdit::ShowCorrectedValue(const Variant& displayValue) {
  if (!ModifiedAfterEnter()) return;  // he has left since, and the value is shown
  if (GetDisplayText() == VariantToAnsiString(displayValue)) return;
  ShowDisplayValue(displayValue);
  if (IsDying() || !Visible()) return;
  SelectLine(this);
  if (!IsValueShownByInnerEdit()) UpdateDrawValue();
}

void TcxCustomEdit::ValidateDisplayValue(Variant& displayValue, std::string& errorText,
                                         bool& error) {
  TcxCustomEditProperties* properties = ActiveProperties();
  if (properties->CanValidate())
    properties->ValidateDisplayValue(displayValue, errorText, error, this);
}

void TcxCustomEdit::HandleValidationError(const std::string& errorText, bool canAbortExecution) {
  if (!CanFocus()) {
    // Nobody could put it right: it is not asked about again.
    PutEntry(Entry::Taken);
  } else if (Visible()) {
    ReturnFocus();
    if (!IsTellingChange()) SelectLine(this);  // who types goes on
  }
  TellRefusal(errorText, canAbortExecution);
}

// He stands where he was, and puts it right there.
void TcxCustomEdit::RefuseTyping(const std::string& errorText) {
  if (CanFocus() && IsFormActive(GetParentForm(this))) ReturnFocus();
  TellRefusal(errorText, true);
}

void TcxCustomEdit::ReturnFocus() {
  if (Focused()) return;
  {
    const ScopedValue returning(ignoreFocusEvents_, true);
    if (innerEdit_)
      innerEdit_->SafelySetFocus();
    else
      SetFocus();
  }
  // It is back, and tells the next time it goes.
  FocusChanged();
}

void TcxCustomEdit::TellRefusal(const std::string& errorText, bool canAbortExecution) {
  if (!IsDying() && ActiveProperties()->BeepOnError) Beep();
  if (!errorText.empty()) throw EcxEditValidationError(errorText);
  if (canAbortExecution) throw ESilentRefusal();
}

// --- Posting ---

bool TcxCustomEdit::CanPostEditValue() {
  return !IsDesigning() && dataBinding_->CanPost();
}

void TcxCustomEdit::PostEditValue(bool validateFirst) {
  const Alive alive(this);
  if (validateFirst) {
    const ScopedValue byCode(userInput_, false);
    if (!ValidateEdit(true)) return;
  }
  if (!alive) return;
  try {
    Finally(
        [&] {
          BeforePosting();
          if (!inplace_) {
            if (dataBinding_->CanPost()) dataBinding_->StoreValue(GetEditValue());
            return;
          }
          OnPostEditValue(this);
          if (!alive) return;
          SetEditModified(false);
          KeepForEsc();  // a program has saved, and he types on
        },
        [&] {
          if (alive) AfterPosting();
        });
  } catch (...) {
    if (alive && !inplace_) HandleValidationError({}, false);
    throw;
  }
}

void TcxCustomEdit::ResetValue() {
  if (!ModifiedAfterEnter() || !ActiveProperties()->CanRestorePreviousValue()) return;
  LockingChangeEvents([&] {
    EndEditing();
    SetEditValueUnlocked(IsDataBound() ? dataBinding_->GetStoredValue() : valueAtEntry_);
    if (IsDying()) return;
    SetEditModified(true);
    SelectLine(this);
    PostIfImmediate();
  });
}

void TcxCustomEdit::PostChoice() {
  const ScopedValue byCode(userInput_, false);  // else the text is only shown
  if (!IsDying() && ActiveProperties()->ImmediatePost && CanPostEditValue() && ValidateEdit(true))
    PostEditValue(false);
}

void TcxCustomEdit::PostIfImmediate() {
  if (ActiveProperties()->ImmediatePost && CanPostEditValue()) PostEditValue(false);
}
