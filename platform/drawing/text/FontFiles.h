#pragma once

#include <string>

struct LOGFONT;

// Inside of the drawing layer: which installed font serves for a name and its looks.
struct FontFile {
  std::string path;
  int index = 0;
  std::string family;
  bool lacksBold = false;
  bool lacksItalic = false;
};
bool WantsBold(const LOGFONT& font);
bool WantsFixedPitch(const LOGFONT& font);
FontFile FindFontFile(const LOGFONT& font);
