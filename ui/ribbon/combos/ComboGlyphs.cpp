#include "ComboGlyphs.h"

#include <map>

#include "TBitmap.h"

namespace {
std::map<std::string, TBitmap*, std::less<>> glyphs;
}

TBitmap* ComboGlyph(std::string_view resource) {
  const auto known = glyphs.find(resource);
  if (known != glyphs.end()) return known->second;
  auto glyph = MakeOwned<TBitmap>();
  glyph->LoadFromResourceName(resource);
  return glyphs.emplace(resource, glyph.release()).first->second;
}

void FreeComboGlyphs() {
  for (const auto& [name, glyph] : std::exchange(glyphs, {})) Free(glyph);
}
