#include "TcxMaskEditCustomMode.h"

#include "EditTexts.h"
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

char TcxMaskEditCustomMode::InCharCase(char c) const {
  return ConvertCharCase(std::string(1, c), GetMaskProperties()->CharCase())[0];
}

std::optional<TcxMaskText> TcxMaskEditCustomMode::TypeText(const TcxMaskText& before,
                                                           std::string_view text, bool takesAll) {
  std::optional<TcxMaskText> typed;
  for (const char c : text) {
    if (auto next = Type(typed ? *typed : before, c))
      typed = std::move(next);
    else if (takesAll)
      return std::nullopt;
  }
  return typed;
}

bool TcxMaskEditCustomMode::PressSymbol(char key) {
  if (const auto typed = Type(edit_->ShownMaskText(), key)) edit_->ChangeMaskText(*typed);
  return false;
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
