#pragma once

#include <string>
#include <vector>

#include "Meaning.h"

// A kind of field with the settings that people give it, and what it is for.
struct Field {
  const char* control;
  const char* settings;
  Kind kind;
  const char* unit = "";  // what its format puts beside a number
};

const std::vector<Field>& Fields();

// What people write there, nonsense among it. UTF-8.
const std::vector<std::string>& TextsOf(Kind kind);
