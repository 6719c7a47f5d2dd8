#pragma once

#include <string>
#include <vector>

#include "Meaning.h"

// A kind of field with the settings that people give it, and what it is for.
struct TypedField {
  const char* control;
  const char* settings;
  Kind kind;
  const char* unit = "";  // what its format puts beside a number
};

const std::vector<TypedField>& Fields();

// What people write there, nonsense among it. UTF-8.
const std::vector<std::string>& TextsOf(Kind kind);
