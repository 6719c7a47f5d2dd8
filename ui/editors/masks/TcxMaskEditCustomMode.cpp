#include "TcxMaskEditCustomMode.h"

#include "Input.h"
#include "TcxCustomMaskEdit.h"

void TcxMaskEditCustomMode::CreateForMaskEdit(TcxCustomMaskEdit* edit,
                                              TcxCustomMaskEditProperties* properties) {
  edit_ = edit;
  properties_ = properties;
}

TcxCustomMaskEditProperties* TcxMaskEditCustomMode::GetMaskProperties() const {
  return edit_ ? edit_->ActiveProperties() : properties_;
}

void TcxMaskEditCustomMode::BeepOnRefusal() const {
  if (GetMaskProperties()->BeepOnError) Beep();
}

bool TcxMaskEditCustomMode::IsCaretAtStart() {
  return edit_->SelStart() == 0;
}

bool TcxMaskEditCustomMode::IsCaretAtEnd() {
  return edit_->SelStart() >= static_cast<int>(edit_->GetDisplayText().size());
}

void TcxMaskEditCustomMode::RefreshDisplayText() {
  if (!edit_ || edit_->InnerEditLost()) return;
  if (!edit_->ModifiedAfterEnter()) return edit_->RefreshDisplayValue();
  edit_->ShowDisplayValue(FormatTextForEditing(edit_->GetDisplayText(), true));
}
