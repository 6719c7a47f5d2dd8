#include "Input.h"
#include "TCustomForm.h"
#include "TcxCustomEdit.h"
#include "VariantTexts.h"

// How what was entered becomes the value, and how it is handed on.

bool TcxCustomEdit::ValidateEdit(bool raiseOnError) {
  if (!modified_.afterEnter || validated_ || validationLock_ > 0) return true;
  const Alive alive(this);
  const ScopedValue validating(validating_, true);
  Variant displayValue(GetDisplayText());
  std::string errorText;
  bool error = false;
  ValidateDisplayValue(displayValue, errorText, error);
  if (!alive) return false;
  if (error) {
    Finally(
        [&] {
          if (raiseOnError) HandleValidationError(errorText, true);
        },
        [&] {
          if (alive) ShowCorrectedValue(displayValue);
        });
    return false;
  }
  if (userInput_ && !DoEditing()) return static_cast<bool>(alive);
  if (alive) ApplyDisplayValue(displayValue);
  if (!alive) return false;
  if (!inplace_ && !Focused()) EndEditing();
  validated_ = true;
  return true;
}

// A handler may have put the text right and still refuse it.
void TcxCustomEdit::ShowCorrectedValue(const Variant& displayValue) {
  if (GetDisplayText() == VariantToAnsiString(displayValue)) return;
  const Alive alive(this);
  ShowDisplayValue(displayValue);
  if (!alive || !Visible()) return;
  SelectAllText();
  if (!IsValueShownByInnerEdit()) UpdateDrawValue();
}

void TcxCustomEdit::ValidateDisplayValue(Variant& displayValue, std::string& errorText,
                                         bool& error) {
  TcxCustomEditProperties* properties = ActiveProperties();
  if (properties->CanValidate())
    properties->ValidateDisplayValue(displayValue, errorText, error, this);
}

void TcxCustomEdit::HandleValidationError(const std::string& errorText, bool canAbortExecution) {
  const Alive alive(this);
  if (!CanFocus()) {
    // Nobody could put it right: it is not asked about again.
    validated_ = true;
  } else if (Visible()) {
    if (!Focused()) {
      {
        const ScopedValue returning(ignoreFocusEvents_, true);
        if (innerEdit_)
          innerEdit_->SafelySetFocus();
        else
          SetFocus();
      }
      // It is back, and tells the next time it goes.
      if (alive) FocusChanged();
    }
    if (alive) SelectAllText();
  }
  if (alive && ActiveProperties()->BeepOnError) Beep();
  if (!errorText.empty()) throw EcxEditValidationError(errorText);
  if (canAbortExecution) Abort();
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
          if (alive) SetEditModified(false);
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
  if (!modified_.afterEnter || !ActiveProperties()->CanRestorePreviousValue()) return;
  const Alive alive(this);
  LockingChangeEvents([&] {
    EndEditing();
    SetEditValueUnlocked(IsDataBound() ? dataBinding_->GetStoredValue() : valueAtEntry_);
    if (!alive) return;
    SetEditModified(true);
    SelectAllText();
    PostIfImmediate();
  });
}

void TcxCustomEdit::PostIfImmediate() {
  if (ActiveProperties()->ImmediatePost && CanPostEditValue()) PostEditValue(false);
}
