#pragma once

// Where people expect their letters: the rule that TypingOnTest holds the library against. It knows
// nothing of the code.

// What has come between two letters that somebody types into a field.
enum class Between {
  Passed,  // a message, a menu, another window: the keyboard was chosen for nothing else
  Beside,  // a press beside the bars, on what takes no keyboard
  Done,    // Enter or Esc in the field
  Stepped,  // Tab
  Chosen,   // another field was clicked, or the program has put the keyboard there
  Gone      // the field can't be typed into any more
};

enum class LettersGo { IntoTheField, IntoTheNext, IntoTheChosen, WhereTheyWentBefore, Nowhere };

inline LettersGo WhereLettersGo(Between between, bool isOnBar) {
  switch (between) {
    case Between::Passed:
      return LettersGo::IntoTheField;
    case Between::Chosen:
      return LettersGo::IntoTheChosen;
    // A field of a form stays; one of a toolbar is only visited.
    case Between::Beside:
    case Between::Done:
      return isOnBar ? LettersGo::WhereTheyWentBefore : LettersGo::IntoTheField;
    case Between::Stepped:
      return LettersGo::IntoTheNext;
    case Between::Gone:
      return isOnBar ? LettersGo::WhereTheyWentBefore : LettersGo::Nowhere;
  }
  return LettersGo::Nowhere;
}
