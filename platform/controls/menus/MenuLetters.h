#pragma once

#include "TControl.h"
#include "Text.h"

// Whether the underlined letter of an entry is the one that was pressed. `same` is FindTyped's.
inline bool HasLetter(const std::string& caption, char letter,
                      bool (*same)(std::string_view, std::string_view)) {
  const char marked = GetAccelerator(caption);
  return marked && same({&marked, 1}, {&letter, 1});
}
