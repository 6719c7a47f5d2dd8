#pragma once

#include <vector>

#include "HalfTypedRule.h"

// What hands do beside the field: a part's name clicks it, "Other@60,10" at that place in it, and
// "Other:n" presses "n" in the menu of a right click; anything else is pressed, as in
// `Press`.
struct Deed {
  const char* hands;
  Between between;
};

// Another part of the window, as a form's text, that tells the program when it is used.
struct Beside {
  const char* parts;
  std::vector<Deed> deeds;
};

const std::vector<Beside>& Besides();
