#include "FontFiles.h"

#include <fontconfig/fontconfig.h>

#include <algorithm>
#include <cstdlib>
#include <memory>
#include <vector>

#include "Fonts.h"
#include "Identifier.h"
#include "MemoryFonts.h"
#include "Text.h"

namespace {

constexpr std::string_view kSystemFamily = "DejaVu Sans Condensed";
constexpr std::string_view kFixedFamily = "DejaVu Sans Mono";

// Families that forms and users name, and the ones of equal measures that stand in for them.
constexpr std::pair<std::string_view, std::string_view> kSubstitutes[] = {
    {"Calibri", "Carlito"},           {"Tahoma", kSystemFamily},
    {"MS Sans Serif", kSystemFamily}, {"Microsoft Sans Serif", kSystemFamily},
    {"MS Shell Dlg", kSystemFamily},  {"MS Shell Dlg 2", kSystemFamily},
    {"Segoe UI", kSystemFamily},      {"Arial", kSystemFamily},
    {"Verdana", "DejaVu Sans"},       {"Courier New", kFixedFamily},
    {"Courier", kFixedFamily},        {"Times New Roman", "DejaVu Serif"},
};

std::string_view Substitute(std::string_view name) {
  for (const auto& [asked, given] : kSubstitutes)
    if (SameIdentifier(asked, name)) return given;
  return name;
}

std::vector<FontFile>& MemoryFonts() {
  static auto* const fonts = new std::vector<FontFile>;
  return *fonts;
}

const FontFile* FindMemoryFont(std::string_view family) {
  for (const FontFile& font : MemoryFonts())
    if (SameIdentifier(font.family, family)) return &font;
  return nullptr;
}

struct PatternDeleter {
  void operator()(FcPattern* pattern) const { FcPatternDestroy(pattern); }
};
using Pattern = std::unique_ptr<FcPattern, PatternDeleter>;

std::string TextOf(const FcPattern* pattern, const char* object, int n = 0) {
  FcChar8* text = nullptr;
  if (FcPatternGetString(pattern, object, n, &text) != FcResultMatch) return {};
  return reinterpret_cast<const char*>(text);
}

int NumberOf(const FcPattern* pattern, const char* object) {
  int value = 0;
  FcPatternGetInteger(pattern, object, 0, &value);
  return value;
}

// The fonts in their usual folders. Reading all rules of the desktop would take half of the
// program's start; they matter where a family is missing, or when they are named for this program.
FcConfig* UsualFonts() {
  static FcConfig* const config = []() -> FcConfig* {
    if (std::getenv("FONTCONFIG_FILE")) return nullptr;
    constexpr char kFolders[] = R"(<fontconfig>
      <dir>/usr/share/fonts</dir><dir>/usr/local/share/fonts</dir><dir prefix="xdg">fonts</dir>
      <cachedir>/var/cache/fontconfig</cachedir><cachedir prefix="xdg">fontconfig</cachedir>
    </fontconfig>)";
    FcConfig* const made = FcConfigCreate();
    FcConfigParseAndLoadFromMemory(made, reinterpret_cast<const FcChar8*>(kFolders), FcTrue);
    FcConfigBuildFonts(made);
    return made;
  }();
  return config;
}

// Among all fonts for nil.
Pattern Match(FcConfig* fonts, std::string_view family, bool bold, bool italic,
              char16_t character = 0) {
  const std::string name(family);
  const Pattern wish(FcPatternCreate());
  FcPatternAddString(wish.get(), FC_FAMILY, reinterpret_cast<const FcChar8*>(name.c_str()));
  FcPatternAddInteger(wish.get(), FC_WEIGHT, bold ? FC_WEIGHT_BOLD : FC_WEIGHT_REGULAR);
  FcPatternAddInteger(wish.get(), FC_SLANT, italic ? FC_SLANT_ITALIC : FC_SLANT_ROMAN);
  FcPatternAddBool(wish.get(), FC_OUTLINE, FcTrue);
  if (character) {
    FcCharSet* const characters = FcCharSetCreate();
    FcCharSetAddChar(characters, character);
    FcPatternAddCharSet(wish.get(), FC_CHARSET, characters);
    FcCharSetDestroy(characters);
  }
  FcConfigSubstitute(fonts, wish.get(), FcMatchPattern);
  FcDefaultSubstitute(wish.get());
  FcResult result;
  return Pattern(FcFontMatch(fonts, wish.get(), &result));
}

FontFile FileOf(const FcPattern* match, const std::string& family, bool bold, bool italic) {
  return {.path = TextOf(match, FC_FILE),
          .bytes = {},
          .index = NumberOf(match, FC_INDEX),
          .family = family,
          .lacksBold = bold && NumberOf(match, FC_WEIGHT) < FC_WEIGHT_DEMIBOLD,
          .lacksItalic = italic && NumberOf(match, FC_SLANT) == FC_SLANT_ROMAN};
}

bool IsOfFamily(const FcPattern* font, std::string_view family) {
  if (!font) return false;
  for (int n = 0;; ++n) {
    const std::string name = TextOf(font, FC_FAMILY, n);
    if (name.empty()) return false;
    if (SameIdentifier(name, family)) return true;
  }
}

}  // namespace

bool WantsBold(const LOGFONT& font) {
  return font.lfWeight > 550;
}

bool WantsFixedPitch(const LOGFONT& font) {
  return (font.lfPitchAndFamily & 3) == 1;
}

void AddMemoryFont(const std::string& family, std::string_view bytes) {
  if (FindMemoryFont(family)) return;
  MemoryFonts().push_back({.path = {}, .bytes = bytes, .family = family});
}

FontFile FindFontFile(const LOGFONT& font) {
  if (const FontFile* found = FindMemoryFont(font.lfFaceName)) {
    FontFile file = *found;
    file.lacksBold = WantsBold(font);
    file.lacksItalic = font.lfItalic;
    return file;
  }
  std::string family(Substitute(AnsiToUtf8(font.lfFaceName)));
  const bool bold = WantsBold(font);
  Pattern match = Match(UsualFonts(), family, bold, font.lfItalic);
  if (!IsOfFamily(match.get(), family)) match = Match(nullptr, family, bold, font.lfItalic);
  if (!IsOfFamily(match.get(), family)) {
    family = WantsFixedPitch(font) ? kFixedFamily : kSystemFamily;
    match = Match(nullptr, family, bold, font.lfItalic);
  }
  return match ? FileOf(match.get(), family, bold, font.lfItalic) : FontFile();
}

FontFile FindFontFileWith(char16_t character, const std::string& family, bool bold, bool italic) {
  const Pattern match = Match(nullptr, family, bold, italic, character);
  return match ? FileOf(match.get(), family, bold, italic) : FontFile();
}

std::vector<std::string> FontFamilies() {
  static const std::vector<std::string> families = [] {
    std::vector<std::string> names;
    const Pattern outlines(FcPatternCreate());
    FcPatternAddBool(outlines.get(), FC_OUTLINE, FcTrue);
    FcObjectSet* objects = FcObjectSetBuild(FC_FAMILY, nullptr);
    FcFontSet* fonts = FcFontList(nullptr, outlines.get(), objects);
    for (int i = 0; fonts && i < fonts->nfont; ++i)
      for (int n = 0;; ++n) {
        const std::string name = TextOf(fonts->fonts[i], FC_FAMILY, n);
        if (name.empty()) break;
        // Those of other scripts have one in Latin letters, too.
        const std::string written = Utf8ToAnsi(name);
        if (AnsiToUtf8(written) == name) names.push_back(written);
      }
    if (fonts) FcFontSetDestroy(fonts);
    FcObjectSetDestroy(objects);
    std::sort(names.begin(), names.end());
    names.erase(std::unique(names.begin(), names.end()), names.end());
    return names;
  }();
  return families;
}

bool IsFontFamily(const std::string& name) {
  if (FindMemoryFont(name)) return true;
  const std::string family(Substitute(AnsiToUtf8(name)));
  const Pattern match = Match(nullptr, family, false, false);
  return IsOfFamily(match.get(), family);
}

std::string FamilyInUse(const std::string& name) {
  return Utf8ToAnsi(FindFontFile({.lfFaceName = name}).family);
}
