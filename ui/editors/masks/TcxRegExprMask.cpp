#include "TcxRegExprMask.h"

#include <algorithm>

void TcxRegExprMask::Create(bool completes) {
  completes_ = completes;
  engine_.OnCharForced = Event<void(char)>::Of<&TcxRegExprMask::CharForced>(this);
  engine_.OnForcedCharRemoved = Event<void()>::Of<&TcxRegExprMask::ForcedCharRemoved>(this);
}

bool TcxRegExprMask::Read(std::string_view text) {
  engine_.SetAutoComplete(false);
  engine_.Rewind();
  return engine_.AdvanceText(text) == text;
}

// What can only follow what has been read; the engine takes it.
std::string TcxRegExprMask::ForcedNow() {
  forced_.clear();
  if (completes_) engine_.SetAutoComplete(true);
  return forced_;
}

std::string TcxRegExprMask::Forced(std::string_view text) {
  Read(text);
  return ForcedNow();
}

std::string TcxRegExprMask::Format(std::string_view text) {
  Read("");
  std::string result;
  for (char c : text)
    if (engine_.Advance(c)) result += c;
  return result + ForcedNow();
}

bool TcxRegExprMask::IsTextValid(std::string_view text, bool acceptsBeginnings) {
  return text.empty() || text == EmptyText() ||
         (Read(text) && (acceptsBeginnings || engine_.IsAccepted()));
}

// --- Caret ---

int TcxRegExprMask::CaretRight(std::string_view text, int caret) {
  const auto next = static_cast<std::size_t>(caret) + 1;
  if (next > text.size()) return caret;
  const std::string forced = Forced(text.substr(0, next));
  const std::string_view rest = text.substr(next);
  return static_cast<int>(next + (std::ranges::mismatch(forced, rest).in1 - forced.begin()));
}

int TcxRegExprMask::CaretLeft(std::string_view text, int caret) {
  const auto lacking = static_cast<int>(Forced(text.substr(0, caret)).size());
  removed_ = 0;
  const int steps = engine_.StepBack() ? 1 : 0;
  return std::clamp(caret + lacking - removed_ - steps, 0, caret);
}

// --- Changes ---

TcxRegExprMask::Change TcxRegExprMask::Join(std::string text, std::string_view tail) {
  Change change;
  if (!tail.empty() && Fits(text, tail)) {
    change.caret = static_cast<int>(text.size());
    text += tail;
    text += Forced(text);
  } else {
    text += Forced(text);
    change.caret = static_cast<int>(text.size());
    if (Fits(text, tail)) text += tail;
    text += Forced(text);
  }
  change.text = std::move(text);
  return change;
}

// What every text begins with is never replaced.
TcxRegExprMask::Range TcxRegExprMask::BehindBeginning(std::string_view text, Range range) {
  const std::string beginning = EmptyText();
  if (range.IsEmpty() || !text.starts_with(beginning)) return range;
  range.start = std::max(range.start, static_cast<int>(beginning.size()));
  range.end = std::max(range.start, range.end);
  return range;
}

std::optional<TcxRegExprMask::Change> TcxRegExprMask::Type(std::string_view text, Range selection,
                                                           char c) {
  selection = BehindBeginning(text, selection);
  const std::string_view tail = text.substr(selection.end);
  std::string typed(text.substr(0, selection.start));
  // One that stands there already, and can only stand there.
  if (selection.IsEmpty() && tail.starts_with(c) && Forced(typed).starts_with(c))
    return Change{std::string(text), CaretRight(text, selection.start)};
  Read(typed);
  if (!engine_.Advance(c)) return std::nullopt;
  Change change = Join(typed + c, tail);
  if (change.caret == selection.start + 1) change.caret = CaretRight(change.text, selection.start);
  return change;
}

bool TcxRegExprMask::IsForcedBefore(std::string_view text, int caret, char c) {
  for (int start = caret - 1; start >= 0; --start) {
    const std::string_view run = text.substr(start, caret - start);
    if (!Forced(text.substr(0, start)).starts_with(run)) return false;
    if (run.front() == c) return true;
  }
  return false;
}

std::optional<TcxRegExprMask::Change> TcxRegExprMask::Remove(std::string_view text, Range range) {
  range = BehindBeginning(text, range);
  if (range.IsEmpty()) return std::nullopt;
  return Join(std::string(text.substr(0, range.start)), text.substr(range.end));
}

std::optional<TcxRegExprMask::Change> TcxRegExprMask::Backspace(std::string_view text,
                                                                Range selection) {
  if (selection.IsEmpty()) selection.start = CaretLeft(text, selection.end);
  return Remove(text, selection);
}

std::optional<TcxRegExprMask::Change> TcxRegExprMask::Delete(std::string_view text,
                                                             Range selection) {
  if (!selection.IsEmpty()) return Remove(text, selection);
  if (text.starts_with(EmptyText()) && selection.start < static_cast<int>(EmptyText().size()))
    return std::nullopt;
  selection.end = CaretRight(text, selection.start);
  return Remove(text, selection);
}
