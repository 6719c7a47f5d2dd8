#pragma once

#include <string>

#include "BarTypes.h"

class TCustomIniFile;

// A section of a stored layout.
struct BarIniPlace {
  TCustomIniFile* file = nullptr;
  std::string section;
  TdxBarStoringKind kind = skIniFile;

  // A section below this one.
  BarIniPlace Below(const std::string& name) const {
    return {file, section + StorageSeparator(kind) + name, kind};
  }
};
