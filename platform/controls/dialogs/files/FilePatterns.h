#pragma once

#include <string>
#include <vector>

#include "TFileName.h"

// One kind of files that a dialog offers: its text, and patterns such as "*.bmp".
struct FileKind {
  std::string text;
  std::vector<std::string> patterns;  // UTF-8
  bool Includes(const TFileName& name) const;
  std::string Extension() const;  // that its first pattern asks for, with its point
};

// "Pictures (*.bmp;*.png)|*.bmp;*.png|All files|*.*"
std::vector<FileKind> ParseFilter(const std::string& filter);
