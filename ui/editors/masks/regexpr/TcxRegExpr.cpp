#include "TcxRegExpr.h"

#include <algorithm>

#include "EditorStrings.h"

std::string TcxRegExprError::FullText() const {
  if (place.line == 0) return text;
  std::string result = ResourceStringText(scxRegExprLine) + std::to_string(place.line);
  if (place.column > 0)
    result += ", " + ResourceStringText(scxRegExprChar) + std::to_string(place.column);
  return result + ": " + text;
}

void TcxRegExpr::Compile(std::string_view source) {
  isCompiled_ = false;
  TcxRegExprErrors errors;
  if (std::ranges::all_of(source, &IsRegExprSpace))
    errors.push_back({{}, ResourceStringText(scxRegExprEmptySourceStream)});
  const auto check = [&errors] {
    if (!errors.empty()) throw EcxRegExprError(std::move(errors));
  };
  check();
  const std::vector<TcxLexem> lexems = ReadRegExprLexems(source, errors);
  check();
  const RegExprAlternatives pattern = ParseRegExpr(lexems, errors);
  check();
  automat_ = TcxRegExprAutomat(pattern);
  isCompiled_ = true;
  Rewind();
  if (autoComplete_) Complete();
}

void TcxRegExpr::CheckCompiled() const {
  if (!isCompiled_) throw EcxEditError(ResourceStringText(scxRegExprNotCompiled));
}

bool TcxRegExpr::Advance(char& c) {
  CheckCompiled();
  if (!AdvanceStep(c)) return false;
  if (autoComplete_) Complete();
  return true;
}

std::string TcxRegExpr::AdvanceText(std::string_view text) {
  CheckCompiled();
  std::string accepted;
  for (char c : text) {
    char fed = c;
    if (AdvanceStep(fed)) accepted += c;
  }
  return accepted;
}

bool TcxRegExpr::AdvanceStep(char& c) {
  char fed = c;
  States next = automat_.Step(states_, fed, IgnoreCase);
  if (next.empty()) return false;
  c = fed;
  Enter(std::move(next));
  return true;
}

void TcxRegExpr::Enter(States states) {
  history_.push_back(std::exchange(states_, std::move(states)));
}

bool TcxRegExpr::StepBack() {
  CheckCompiled();
  if (autoComplete_) TakeBackCompleted();
  if (history_.empty()) return false;
  states_ = std::move(history_.back());
  history_.pop_back();
  return true;
}

void TcxRegExpr::Rewind() {
  CheckCompiled();
  history_.clear();
  states_ = {TcxRegExprAutomat::kStart};
}

bool TcxRegExpr::IsAccepted() const {
  CheckCompiled();
  return automat_.AnyAccepting(states_);
}

bool TcxRegExpr::IsAtBeginning() const {
  CheckCompiled();
  return states_.front() == TcxRegExprAutomat::kStart;
}

void TcxRegExpr::SetAutoComplete(bool value) {
  autoComplete_ = value;
  if (value && isCompiled_) Complete();
}

void TcxRegExpr::Complete() {
  while (!automat_.AnyAccepting(states_)) {
    States next = automat_.PossibleNext(states_);
    const std::optional<char> forced = automat_.ForcedChar(next);
    if (!forced || next == states_) return;
    Enter(std::move(next));
    OnCharForced(*forced);
  }
}

void TcxRegExpr::TakeBackCompleted() {
  while (!history_.empty() && automat_.ForcedChar(states_)) {
    const States& previous = history_.back();
    if (automat_.AnyAccepting(previous) || !automat_.ForcedChar(automat_.PossibleNext(previous)))
      return;
    states_ = previous;
    history_.pop_back();
    OnForcedCharRemoved();
  }
}
