#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Event.h"
#include "TcxRegExprAutomat.h"

// A regular expression that follows a text while it is typed: each character is taken or refused,
// each step can be taken back, and it knows whether the text is complete. It is not for searching.
//
//   \d \w \s . [a-z^…]   classes (\D \W \S the others), in brackets - and a leading ^
//   : /                  the user's time and date separators; \p the decimal separator
//   'a b' \x41 \n        characters as they are; spaces count only in quotes
//   ( | ) \1             groups, and the pattern of an earlier one again
//   ? * + {2} {2,} {2,4}
//
// A copy is an engine of its own.
class TcxRegExpr {
 public:
  // Raises EcxRegExprError with all faults of the pattern, and nothing is compiled then.
  void Compile(std::string_view source);
  bool IsCompiled() const { return isCompiled_; }

  // All of these need a compiled pattern.
  // The character may get the case of the pattern. A refused one changes nothing.
  bool Advance(char& c);
  // Answers what was accepted of the text, as it stands there; never completes it.
  std::string AdvanceText(std::string_view text);
  bool StepBack();
  void Rewind();
  bool IsAccepted() const;  // the text is complete
  bool IsAtBeginning() const;

  // While the text is not complete, characters that can only follow are taken by themselves and
  // reported; stepping back takes them back together with the one before them.
  bool AutoComplete() const { return autoComplete_; }
  void SetAutoComplete(bool value);
  Event<void(char c)> OnCharForced;
  Event<void()> OnForcedCharRemoved;

  bool IgnoreCase = false;

 private:
  using States = TcxRegExprAutomat::States;
  void CheckCompiled() const;
  bool AdvanceStep(char& c);
  void Enter(States states);
  void Complete();
  void TakeBackCompleted();

  TcxRegExprAutomat automat_;
  States states_;
  std::vector<States> history_;
  bool isCompiled_ = false;
  bool autoComplete_ = false;
};
