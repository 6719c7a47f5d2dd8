#include "TcxMaskEditRegExprMode.h"

#include "EditorStrings.h"
#include "Keys.h"
#include "TcxCustomMaskEdit.h"

void TcxMaskEditRegExprMode::CreateForMaskEdit(TcxCustomMaskEdit* edit,
                                               TcxCustomMaskEditProperties* properties) {
  Inherited::CreateForMaskEdit(edit, properties);
  mask_ = New<TcxRegExprMask>(GetModeMaskKind() == emkRegExprEx);
}

void TcxMaskEditRegExprMode::Destroy() {
  Free(mask_);
}

// With the case rule of the moment.
TcxRegExprMask* TcxMaskEditRegExprMode::Mask() {
  mask_->SetIgnoreCase(GetMaskProperties()->CaseInsensitive());
  return mask_;
}

void TcxMaskEditRegExprMode::CompileMask(const TcxEditMask& mask) {
  Inherited::CompileMask(mask);
  if (IsBlankMask(mask)) return;
  try {
    mask_->Compile(mask);
  } catch (const EcxRegExprError& faults) {
    std::string message = ResourceStringText(scxMaskEditRegExprError);
    for (const TcxRegExprError& fault : faults.Errors()) message += "\r\n" + fault.FullText();
    throw EcxMaskEditError(message);
  }
}

// --- Texts ---

std::string TcxMaskEditRegExprMode::GetEmptyMaskText() {
  return mask_->IsCompiled() ? Mask()->EmptyText() : std::string();
}

std::string TcxMaskEditRegExprMode::FormatTextForEditing(const std::string& text, bool) {
  return mask_->IsCompiled() ? Mask()->Format(text) : std::string();
}

bool TcxMaskEditRegExprMode::IsTextValid(const std::string& text) {
  return text.empty() ||
         (mask_->IsCompiled() && Mask()->IsTextValid(text, GetMaskProperties()->IgnoreMaskBlank));
}

void TcxMaskEditRegExprMode::RefreshDisplayText() {
  const Alive alive(this);
  Inherited::RefreshDisplayText();
  if (alive && Edit()->ModifiedAfterEnter())
    Edit()->SelectQuietly(static_cast<int>(Edit()->GetDisplayText().size()), 0);
}

// --- Keys ---

TcxRegExprMask::Range TcxMaskEditRegExprMode::Selection() const {
  return {Edit()->SelStart(), Edit()->SelStart() + Edit()->SelLength()};
}

bool TcxMaskEditRegExprMode::Apply(const std::optional<TcxRegExprMask::Change>& change) {
  if (!change) {
    BeepOnRefusal();
    return false;
  }
  Edit()->ChangeText(change->text);
  if (!IsDying()) Edit()->SelectQuietly(change->caret, 0);
  return false;
}

std::optional<TcxMaskText> TcxMaskEditRegExprMode::Type(const TcxMaskText& before, char key) {
  const TcxRegExprMask::Range selection{before.start, before.end};
  auto change = Mask()->Type(before.text, selection, InCharCase(key));
  // The mask may want small letters alone.
  if (!change) change = Mask()->Type(before.text, selection, key);
  if (change) return TcxMaskText{change->text, change->caret, change->caret};
  // One that came by itself with the character before.
  return Mask()->IsForcedBefore(before.text, before.start, key) ? std::optional(before)
                                                                : std::nullopt;
}

bool TcxMaskEditRegExprMode::PressSymbol(char key) {
  const auto typed = Type(Edit()->ShownMaskText(), key);
  if (typed)
    Edit()->ChangeMaskText(*typed);
  else
    BeepOnRefusal();
  return false;
}

// At the ends there is nothing to refuse.
bool TcxMaskEditRegExprMode::PressBackspace() {
  if (Selection().end == 0) return true;
  return Apply(Mask()->Backspace(Edit()->GetDisplayText(), Selection()));
}

bool TcxMaskEditRegExprMode::PressDelete() {
  if (IsCaretAtEnd()) return true;
  return Apply(Mask()->Delete(Edit()->GetDisplayText(), Selection()));
}

// The inner control itself takes the last step.
bool TcxMaskEditRegExprMode::MoveFurther(std::uint16_t key, int steps) {
  for (; !IsDying() && steps > 1; --steps) Edit()->SendKeyDown(key);
  return !IsDying();
}

bool TcxMaskEditRegExprMode::PressLeft() {
  if (Edit()->SelLength() > 0 && !Edit()->ShiftSelecting()) return true;
  const int caret = Edit()->CaretIndex();
  return MoveFurther(VK_LEFT, caret - Mask()->CaretLeft(Edit()->GetDisplayText(), caret));
}

bool TcxMaskEditRegExprMode::PressRight() {
  if (Edit()->SelLength() > 0 && !Edit()->ShiftSelecting()) return true;
  const int caret = Edit()->CaretIndex();
  return MoveFurther(VK_RIGHT, Mask()->CaretRight(Edit()->GetDisplayText(), caret) - caret);
}
