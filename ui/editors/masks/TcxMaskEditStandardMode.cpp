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
  return mask_.IsTextComplete(text) || (GetMaskProperties()->IgnoreMaskBlank &&
                                        (text.empty() || text == FormatTextForEditing("", true)));
}

bool TcxMaskEditStandardMode::IsInForm(const std::string& text) {
  return std::ssize(text) == mask_.ItemCount() && mask_.FitText(text, true, true) == text;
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

// Nobody means the place that he hits among blanks, or behind them.
void TcxMaskEditStandardMode::PlaceClicked() {
  if (Edit()->SelLength() > 1 || !Edit()->ShowsBlankText()) return;
  if (Edit()->SelStart() == mask_.ItemCount() || !Edit()->HasEntry()) MoveTo(NextPlace(0));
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

TcxMaskText TcxMaskEditStandardMode::At(std::string text, int index) const {
  return {std::move(text), index, index + (index < mask_.ItemCount() ? 1 : 0)};
}

std::optional<TcxMaskText> TcxMaskEditStandardMode::Type(const TcxMaskText& before, char key) {
  if (std::ssize(before.text) != mask_.ItemCount()) return std::nullopt;
  const int index = NextPlace(before.start);
  if (index == mask_.ItemCount()) return std::nullopt;
  std::optional<char> accepted = mask_.Items()[index].Accept(key);
  if (!accepted) {
    if (auto behind = GoBehindField(before, index, key)) return behind;
    if (key == ' ' || key != mask_.BlankChar()) return std::nullopt;
    accepted = GetBlankChar(index + 1);
    if (!*accepted) return std::nullopt;
  } else if (!Edit()->IsCharValidAt(*accepted, index + 1)) {
    return std::nullopt;
  } else if (!*accepted) {
    BeepOnRefusal();
    return std::nullopt;
  }
  TcxMaskText text = before;
  if (before.end - before.start > 1) text.text = WithoutSelection(before);
  typed_ = Put(std::move(text), index, InCharCase(*accepted));
  return typed_ ? typed_ : GoBehindField(before, index, key);
}

std::optional<TcxMaskText> TcxMaskEditStandardMode::Put(TcxMaskText text, int index, char c) {
  text.text[index] = c;
  return At(std::move(text.text), NextPlace(index + 1));
}

// "1:" is all of the hour, and a blank leads over places that may stay empty: "0221 " is a shorter
// number. A separator that has just been passed is no other one.
std::optional<TcxMaskText> TcxMaskEditStandardMode::GoBehindField(const TcxMaskText& before,
                                                                  int index, char c) {
  int start = index;
  while (start > 0 && !IsLiteral(start - 1)) --start;
  if (start == index) {
    const bool isPassed = start > 0 && IsLiteralTyped(mask_.Items()[start - 1].literal, c);
    return isPassed ? std::optional(before) : std::nullopt;
  }
  int end = index;
  bool leadsOver = c == ' ';
  for (; end < mask_.ItemCount() && !IsLiteral(end); ++end)
    leadsOver &= mask_.Items()[end].isOptional;
  if (end == mask_.ItemCount() || !(leadsOver || IsLiteralTyped(mask_.Items()[end].literal, c)))
    return std::nullopt;
  std::string text = before.text;
  // What stands behind was there before.
  if (typed_ == before) FinishField(text, start, index, end);
  return At(std::move(text), NextPlace(end));
}

void TcxMaskEditStandardMode::FinishField(std::string& text, int, int typed, int end) {
  for (int index = typed; index < end; ++index)
    if (const char blank = GetBlankChar(index + 1)) text[index] = blank;
}

std::string TcxMaskEditStandardMode::WithoutSelection(const TcxMaskText& shown) {
  std::string text = shown.text;
  const int end = std::min(shown.end, static_cast<int>(text.size()));
  for (int index = shown.start; index < end; ++index)
    if (const char blank = IsLiteral(index) ? '\0' : GetBlankChar(index + 1)) text[index] = blank;
  return text;
}

void TcxMaskEditStandardMode::ClearSelection() {
  const TcxMaskText shown = Edit()->ShownMaskText();
  Edit()->ChangeMaskText(At(WithoutSelection(shown), shown.start));
}

bool TcxMaskEditStandardMode::PressDelete() {
  if (static_cast<int>(Edit()->GetDisplayText().size()) == mask_.ItemCount()) ClearSelection();
  return false;
}

bool TcxMaskEditStandardMode::PressBackspace() {
  if (Edit()->SelLength() < 2) PressLeft();
  return PressDelete();
}
