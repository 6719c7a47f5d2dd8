#include "TcxRegExprAutomat.h"

#include <algorithm>

TcxRegExprAutomat::TcxRegExprAutomat(const RegExprAlternatives& pattern) {
  const int start = Add({});
  const int end = Add({});
  AddAlternatives(pattern, {start, end}, true);
  states_[start].isAccepting = std::ranges::any_of(pattern, [](const RegExprAlternative& row) {
    return std::ranges::all_of(row, &RegExprElement::isOptional);
  });
}

int TcxRegExprAutomat::Add(State state) {
  states_.push_back(std::move(state));
  return static_cast<int>(states_.size()) - 1;
}

void TcxRegExprAutomat::AddAlternatives(const RegExprAlternatives& alternatives, Ends outside,
                                        bool isLast) {
  for (const RegExprAlternative& alternative : alternatives)
    AddAlternative(alternative, outside, isLast);
}

// With isLast, a text may end here.
void TcxRegExprAutomat::AddAlternative(const RegExprAlternative& alternative, Ends outside,
                                       bool isLast) {
  const auto lastNeeded =
      std::ranges::find_if_not(alternative.rbegin(), alternative.rend(),
                               [](const RegExprElement& element) { return element.isOptional; });
  const auto needed = alternative.rend() - lastNeeded;  // a text can't end before this many

  std::vector<int> open{outside.entry};  // what leads to the next element
  for (std::ptrdiff_t i = 0; i < std::ssize(alternative); ++i) {
    const RegExprElement& element = alternative[i];
    const Ends ends = AddElement(element, isLast && i + 1 >= needed);
    for (int state : open) Link(state, ends.entry);
    if (!element.isOptional) open.clear();
    open.push_back(ends.exit);
  }
  for (int state : open) Link(state, outside.exit);
}

TcxRegExprAutomat::Ends TcxRegExprAutomat::AddElement(const RegExprElement& element, bool isLast) {
  Ends ends;
  if (element.group) {
    ends = {Add({}), Add({})};
    AddAlternatives(*element.group, ends, isLast);
  } else {
    ends.entry = ends.exit = Add({.item = element.item, .isAccepting = isLast});
  }
  if (element.isRepeated) Link(ends.exit, ends.entry);
  return ends;
}

// The states behind these whose item fits. The ends of groups are passed through, each once: groups
// that can be empty lead back to themselves.
template <class Fits>
TcxRegExprAutomat::States TcxRegExprAutomat::Follow(const States& states, Fits fits) const {
  States result;
  std::vector<bool> visited(states_.size());
  const auto enter = [&](const auto& enterNext, int index) -> void {
    if (visited[index]) return;
    visited[index] = true;
    const State& state = states_[index];
    if (state.item) {
      if (fits(*state.item)) result.push_back(index);
    } else {
      for (int next : state.next) enterNext(enterNext, next);
    }
  };
  for (int index : states)
    for (int next : states_[index].next) enter(enter, next);
  return result;
}

TcxRegExprAutomat::States TcxRegExprAutomat::Step(const States& states, char& c,
                                                  bool ignoreCase) const {
  std::optional<char> written;
  States next = Follow(states, [&](const TcxRegExprItem& item) {
    const std::optional<char> match = item.Match(c, ignoreCase);
    // One that fits as it is stays so: who wants another case takes it, too.
    if (match && written != c) written = match;
    return match.has_value();
  });
  c = written.value_or(c);
  return next;
}

TcxRegExprAutomat::States TcxRegExprAutomat::PossibleNext(const States& states) const {
  return Follow(states, [](const TcxRegExprItem&) { return true; });
}

bool TcxRegExprAutomat::AnyAccepting(const States& states) const {
  return std::ranges::any_of(states, [this](int state) { return states_[state].isAccepting; });
}

std::optional<char> TcxRegExprAutomat::ForcedChar(const States& states) const {
  std::optional<char> forced;
  for (int index : states) {
    const std::optional<TcxRegExprItem>& item = states_[index].item;
    const std::optional<char> only = item ? item->OnlyChar() : std::nullopt;
    if (!only || (forced && forced != only)) return std::nullopt;
    forced = only;
  }
  return forced;
}
