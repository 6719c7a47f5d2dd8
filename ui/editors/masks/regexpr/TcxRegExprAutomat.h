#pragma once

#include <optional>
#include <vector>

#include "RegExprParser.h"

// The states that a text can be in while it is read. Reading a character leads from each to those
// behind it whose item the character fits.
class TcxRegExprAutomat {
 public:
  using States = std::vector<int>;  // each once
  static constexpr int kStart = 0;

  TcxRegExprAutomat() = default;
  explicit TcxRegExprAutomat(const RegExprAlternatives& pattern);

  // Empty when the character is refused; otherwise it may get another case.
  States Step(const States& states, char& c, bool ignoreCase) const;
  States PossibleNext(const States& states) const;
  bool AnyAccepting(const States& states) const;
  // The character that was read in all of the states, if it can only have been one.
  std::optional<char> ForcedChar(const States& states) const;

 private:
  struct State {
    std::optional<TcxRegExprItem> item;  // none at the start and at the ends of a group
    bool isAccepting = false;
    std::vector<int> next{};
  };
  struct Ends {
    int entry;
    int exit;
  };

  int Add(State state);
  void Link(int from, int to) { states_[from].next.push_back(to); }
  void AddAlternatives(const RegExprAlternatives& alternatives, Ends outside, bool isLast);
  void AddAlternative(const RegExprAlternative& alternative, Ends outside, bool isLast);
  Ends AddElement(const RegExprElement& element, bool isLast);
  template <class Fits>
  States Follow(const States& states, Fits fits) const;

  std::vector<State> states_;
};
