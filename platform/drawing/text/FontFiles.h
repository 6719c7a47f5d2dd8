#pragma once

#include <string>
#include <string_view>

struct LOGFONT;

// Inside of the drawing layer: which installed font serves for a name and its looks.
struct FontFile {
  std::string path;
  std::string_view bytes;  // instead of the path, of a font in memory
  int index = 0;
  std::string family;
  bool lacksBold = false;
  bool lacksItalic = false;
};
bool WantsBold(const LOGFONT& font);
bool WantsFixedPitch(const LOGFONT& font);
FontFile FindFontFile(const LOGFONT& font);
// The one nearest to these looks that has a character.
FontFile FindFontFileWith(char16_t character, const std::string& family, bool bold, bool italic);
