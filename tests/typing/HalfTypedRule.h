#pragma once

// What becomes of a half typed text when something else comes between, and what the program hears
// first: the rule that HalfTypedTest holds the library against. It knows nothing of the code.

enum class Between {
  Visit,   // somebody presses or chooses elsewhere, and the keyboard stays
  Saving,  // the program asks for the text by itself
  Ground,  // on the form, where nothing takes the keyboard: only a toolbar's field is left by it
  Errand,  // he uses a field that is a toolbar's own, and the keyboard comes back to the form
  Window,  // he uses another window, and comes back
  Leave,   // he goes there
  Itself,  // a window or the program comes by itself: nobody has left the field
  Anew,    // the program gives the field another value, which stands
};

struct Outcome {
  bool comes;    // the program hears of what comes between
  bool isKnown;  // and of the text before it
  bool stays;    // he is in the field as before, with its text as the program has heard it
  bool goesOn;   // caret and selection, too: what is typed next belongs to it
};

constexpr Outcome WhatBecomesOfIt(Between between, bool isRefused, bool isToolbars) {
  if (between == Between::Itself)
    return {.comes = true, .isKnown = false, .stays = true, .goesOn = true};
  if (between == Between::Anew)
    return {.comes = true, .isKnown = false, .stays = true, .goesOn = false};
  // Each window holds back its own people alone.
  if (between == Between::Window)
    return {.comes = true, .isKnown = !isRefused, .stays = true, .goesOn = true};
  // Who was after something else finds the text as he left it, selected for him to type it anew.
  if (isRefused)
    return {.comes = false, .isKnown = false, .stays = true, .goesOn = between == Between::Saving};
  const bool isBeside = between == Between::Errand || between == Between::Ground;
  const bool goes = between == Between::Leave || (isBeside && isToolbars);
  return {.comes = true, .isKnown = true, .stays = !goes, .goesOn = !goes};
}
