#include "TcxMaskEditStandardMode.h"

#include <algorithm>

#include "Keys.h"
#include "TcxCustomMaskEdit.h"

// --- Texts ---

void TcxMaskEditStandardMode::CompileMask(const TcxEditMask& mask) {
  Inherited::CompileMask(mask);
  mask_.SetMaskText(IsBlankMask(mask) ? "" : mask);
}

std::string TcxMaskEditStandardMode::FormatTextForEditing(const std::string& text,
                                                          bool withLiterals) {
  return mask_.FitText(text, true, withLiterals);
}

std::string TcxMaskEditStandardMode::FormatTextForDisplay(const std::string& text,
                                                          bool withLiterals) {
  if (mask_.ItemCount() == 0) return text;
  const bool useItemCase = GetMaskProperties()->CharCase() == ecNormal;
  return mask_.ExtractValueText(mask_.FitText(text, useItemCase, withLiterals));
}

bool TcxMaskEditStandardMode::IsTextValid(const std::string& text) {
  return mask_.IsTextComplete(text) ||
         (GetMaskProperties()->IgnoreMaskBlank && text == FormatTextForEditing("", true));
}

// --- Caret ---

int TcxMaskEditStandardMode::NextPlace(int index) const {
  while (index < mask_.ItemCount() && IsLiteral(index)) ++index;
  return index;
}

void TcxMaskEditStandardMode::MoveTo(int index) {
  Edit()->SelectQuietly(index, index < mask_.ItemCount() ? 1 : 0);
}

void TcxMaskEditStandardMode::SyncCaret() {
  if (mask_.ItemCount() == 0 || Edit()->SelLength() > 0) return;
  const int start = Edit()->SelStart();
  // Behind an empty field nothing could be typed.
  const bool isBehindBlanks =
      start == mask_.ItemCount() && Edit()->GetDisplayText() == mask_.BlankText();
  MoveTo(isBehindBlanks ? NextPlace(0) : start);
}

bool TcxMaskEditStandardMode::PressLeft() {
  const int start = Edit()->SelStart();
  const int length = Edit()->SelLength();
  if (Edit()->ShiftSelecting()) {
    if (length == 1) {
      // The selection grows to the left from here, and keeps this character.
      Edit()->SelectQuietly(start + 1, 0);
      Edit()->SendKeyDown(VK_LEFT);
    }
    return true;
  }
  if (length > 1) {
    const int end = start + length;
    const int place = NextPlace(start);
    MoveTo(place < end ? place : end == mask_.ItemCount() ? end : start);
    return false;
  }
  for (int index = start - 1; index >= 0; --index) {
    if (IsLiteral(index)) continue;
    MoveTo(index);
    break;
  }
  return false;
}

bool TcxMaskEditStandardMode::PressRight() {
  const int start = Edit()->SelStart();
  const int length = Edit()->SelLength();
  if (Edit()->ShiftSelecting()) {
    if (length == 1 && Edit()->CaretIndex() == start) Edit()->SelectQuietly(start, 0);
    return true;
  }
  if (length > 1) {
    int index = start + length;
    if (index < mask_.ItemCount()) {
      do {
        --index;
      } while (index > start && IsLiteral(index));
    }
    MoveTo(index);
  } else if (start < mask_.ItemCount()) {
    MoveTo(NextPlace(start + 1));
  }
  return false;
}

bool TcxMaskEditStandardMode::PressHome() {
  if (Edit()->ShiftSelecting()) return true;
  MoveTo(NextPlace(0));
  return false;
}

bool TcxMaskEditStandardMode::PressEnd() {
  if (Edit()->ShiftSelecting()) return true;
  MoveTo(mask_.ItemCount());
  return false;
}

bool TcxMaskEditStandardMode::IsCaretAtStart() {
  return Edit()->SelStart() <= NextPlace(0) &&
         (Edit()->SelLength() < 2 || Edit()->CaretIndex() == Edit()->SelStart());
}

// --- Changes ---

bool TcxMaskEditStandardMode::PressSymbol(char key) {
  const Alive alive(this);
  if (static_cast<int>(Edit()->GetDisplayText().size()) != mask_.ItemCount()) return false;
  const int index = NextPlace(Edit()->SelStart());
  if (index == mask_.ItemCount()) return false;
  const std::optional<char> accepted = mask_.Items()[index].Accept(key);
  if (!accepted) return false;
  char c = *accepted;
  if (!Edit()->IsCharValidAt(c, index + 1)) return false;
  if (c == 0) {
    BeepOnRefusal();
    return false;
  }
  if (Edit()->SelLength() > 1) ClearSelection();
  if (!alive) return false;
  std::string text = Edit()->GetDisplayText();
  text[index] = c;
  Edit()->ChangeText(text);
  if (alive) MoveTo(NextPlace(index + 1));
  return false;
}

void TcxMaskEditStandardMode::ClearSelection() {
  std::string text = Edit()->GetDisplayText();
  const int start = Edit()->SelStart();
  const int end = std::min(start + Edit()->SelLength(), static_cast<int>(text.size()));
  for (int index = start; index < end; ++index)
    if (const char blank = IsLiteral(index) ? '\0' : GetBlankChar(index + 1)) text[index] = blank;
  const Alive alive(this);
  Edit()->ChangeText(text);
  if (alive) MoveTo(start);
}

bool TcxMaskEditStandardMode::PressDelete() {
  if (static_cast<int>(Edit()->GetDisplayText().size()) == mask_.ItemCount()) ClearSelection();
  return false;
}

bool TcxMaskEditStandardMode::PressBackspace() {
  if (Edit()->SelLength() < 2) PressLeft();
  return PressDelete();
}

void TcxMaskEditStandardMode::PrepareForPaste(int length) {
  pasteStart_ = Edit()->SelStart();
  Edit()->SelectQuietly(pasteStart_, length);
}

void TcxMaskEditStandardMode::HandleAfterPaste(int length) {
  const int last = std::max(mask_.ItemCount() - 1, 0);
  MoveTo(NextPlace(std::min(pasteStart_ + length, last)));
}
