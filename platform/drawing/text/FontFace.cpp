#include "FontFace.h"

#include <cairo-ft.h>

#include <algorithm>
#include <cmath>
#include <map>

#include "FontFiles.h"
#include "Fonts.h"
#include "GlyphOutline.h"
#include "Text.h"

#include FT_ADVANCES_H
#include FT_TRUETYPE_TABLES_H

namespace {

constexpr int kDefaultHeight = 16;
constexpr int kLargest = 2000;  // pixels; a font from a damaged file may ask for anything
constexpr int kSharpenUpTo = 28;

// Small dark letters on a light ground look thinner than they are.
std::uint8_t Strengthen(std::uint8_t coverage) {
  static const std::array<std::uint8_t, 256> table = [] {
    std::array<std::uint8_t, 256> made{};
    for (std::size_t i = 0; i < made.size(); ++i)
      made[i] = static_cast<std::uint8_t>(std::lround(255 * std::pow(i / 255.0, 0.85)));
    return made;
  }();
  return table[coverage];
}

int Rounded(FT_Pos value) {
  return static_cast<int>((value + 32) >> 6);
}

// Widths in 1/64 pixel, as the design has them.
FT_Pos NaturalWidth(FT_Face face, unsigned glyph) {
  FT_Fixed width = 0;
  FT_Get_Advance(face, glyph, FT_LOAD_NO_HINTING, &width);
  return width >> 10;
}

// The characters of the code page, by byte.
const std::u16string& CodePage() {
  static const std::u16string characters = [] {
    std::string bytes;
    for (int i = 0; i < 256; ++i) bytes.push_back(static_cast<char>(i));
    return ToWide(bytes);
  }();
  return characters;
}

// Fonts may lack the special blanks and hyphens.
char16_t Plain(char16_t c) {
  if (c == u'\t' || c == 0xA0) return u' ';
  return c == 0xAD ? u'-' : c;
}

bool IsControl(char16_t c) {
  return c < 32 || (c >= 127 && c < 160);
}

GlyphMask Draw(FT_Face face, unsigned glyph, bool embolden, bool slant, int emSize, int ascent) {
  if (FT_Load_Glyph(face, glyph, FT_LOAD_TARGET_LIGHT | FT_LOAD_NO_BITMAP) != 0) return {};
  FT_Outline& outline = face->glyph->outline;
  if (embolden) FT_Outline_EmboldenXY(&outline, std::max(emSize * 64 / 24, 32), 0);
  if (slant) {
    const FT_Matrix lean{0x10000, 0x3700, 0, 0x10000};
    FT_Outline_Transform(&outline, &lean);
  }
  const FT_Pos natural = NaturalWidth(face, glyph);
  FitToPixels(outline, natural, Rounded(natural), emSize <= kSharpenUpTo && !slant);
  GlyphMask mask = Rasterize(outline, ascent, 4);  // so many pixels are drawn at once
  for (std::uint8_t& value : mask.coverage) value = Strengthen(value);
  mask.FindShares();
  return mask;
}

}  // namespace

void GlyphMask::FindShares() {
  shares.clear();
  for (const std::uint32_t covered : coverage)
    shares.push_back(covered ? covered * 0x010101 | 0xFF000000 : 0);
}

FontFace& FontFace::Find(const LOGFONT& font) {
  struct Looks {
    std::string name;
    int height;
    bool bold;
    bool italic;
    bool fixed;
    auto operator<=>(const Looks&) const = default;
  };
  static auto* const faces = new std::map<Looks, std::unique_ptr<FontFace>>;
  const int height =
      std::clamp(font.lfHeight ? font.lfHeight : kDefaultHeight, -kLargest, kLargest);
  std::unique_ptr<FontFace>& face =
      (*faces)[{font.lfFaceName, height, WantsBold(font), font.lfItalic, WantsFixedPitch(font)}];
  if (!face) face.reset(new FontFace(FindFontFile(font), height));
  return *face;
}

FontFace::FontFace(const FontFile& file, int height)
    : path_(file.path),
      bytes_(file.bytes),
      index_(file.index),
      family_(file.family),
      emboldened_(file.lacksBold),
      slanted_(file.lacksItalic) {
  if (!Open(face_)) {
    // No font at all: rows keep a height, texts stay blank.
    face_ = nullptr;
    emSize_ = std::abs(height);
    ascent_ = emSize_;
    return;
  }
  ReadMetrics(height);
}

bool FontFace::Open(FT_FaceRec_*& face) const {
  if (bytes_.empty()) return FT_New_Face(FreeType(), path_.c_str(), index_, &face) == 0;
  return FT_New_Memory_Face(FreeType(), reinterpret_cast<const FT_Byte*>(bytes_.data()),
                            static_cast<FT_Long>(bytes_.size()), index_, &face) == 0;
}

void FontFace::ReadMetrics(int height) {
  const auto* os2 = static_cast<const TT_OS2*>(FT_Get_Sfnt_Table(face_, FT_SFNT_OS2));
  const double ascent = os2 ? os2->usWinAscent : face_->ascender;
  const double descent = os2 ? os2->usWinDescent : -face_->descender;
  const double unit = face_->units_per_EM;
  emSize_ = height < 0
                ? -height
                : std::max(1, static_cast<int>(std::lround(height * unit / (ascent + descent))));
  const auto pixels = [&](double units) {
    return static_cast<int>(std::lround(units * emSize_ / unit));
  };
  FT_Set_Pixel_Sizes(face_, 0, static_cast<unsigned>(emSize_));
  ascent_ = pixels(ascent);
  descent_ = height < 0 ? pixels(descent) : std::max(0, height - ascent_);
  externalLeading_ = std::max(0, pixels(face_->height - ascent - descent));
  fixedPitch_ = FT_IS_FIXED_WIDTH(face_);
  lineThickness_ = std::max(1, pixels(face_->underline_thickness));
  underlineTop_ = std::min(ascent_ + std::max(1, pixels(-face_->underline_position)),
                           Height() - lineThickness_);
  strikeOutTop_ = ascent_ - pixels(os2 ? os2->yStrikeoutPosition : ascent / 3);

  const std::u16string& characters = CodePage();
  for (std::size_t i = 0; i < widths_.size(); ++i) {
    const char16_t c = Plain(characters[i]);
    if (IsControl(c)) continue;
    const unsigned glyph = GlyphIndex(c);
    const int width = glyph ? Rounded(NaturalWidth(face_, glyph)) : Other(c).width;
    widths_[i] = static_cast<std::uint16_t>(width);
    maxWidth_ = std::max(maxWidth_, width);
  }
  averageWidth_ = widths_['x'];
}

unsigned FontFace::GlyphIndex(char16_t c) const {
  return face_ ? FT_Get_Char_Index(face_, c) : 0;
}

GlyphMask FontFace::Render(char16_t c) const {
  const unsigned glyph = GlyphIndex(c);
  if (IsControl(c) || !glyph) return {};
  return Draw(face_, glyph, emboldened_, slanted_, emSize_, ascent_);
}

char16_t FontFace::ToWideChar(char c) {
  return CodePage()[static_cast<unsigned char>(c)];
}

const GlyphMask& FontFace::Glyph(char c) {
  std::unique_ptr<GlyphMask>& glyph = glyphs_[static_cast<unsigned char>(c)];
  if (!glyph) {
    const char16_t wide = Plain(ToWideChar(c));
    glyph = std::make_unique<GlyphMask>(GlyphIndex(wide) || IsControl(wide) ? Render(wide)
                                                                            : Other(wide).mask);
  }
  return *glyph;
}

unsigned char FontFace::FindByteOf(char16_t c) {
  static const std::unordered_map<char16_t, unsigned char> bytes = [] {
    std::unordered_map<char16_t, unsigned char> made;
    const std::u16string& characters = CodePage();
    for (std::size_t i = 0; i < characters.size(); ++i)
      made.emplace(characters[i], static_cast<unsigned char>(i));
    return made;
  }();
  const auto found = bytes.find(c);
  return found == bytes.end() ? 0 : found->second;
}

int FontFace::Width(char16_t c) {
  const unsigned char byte = ByteOf(c);
  return byte || !c ? widths_[byte] : Other(c).width;
}

const GlyphMask& FontFace::Glyph(char16_t c) {
  const unsigned char byte = ByteOf(c);
  return byte || !c ? Glyph(static_cast<char>(byte)) : Other(c).mask;
}

FontFace::OtherGlyph& FontFace::Other(char16_t c) {
  const auto found = others_.find(c);
  if (found != others_.end()) return found->second;
  return others_.emplace(c, RenderOther(c)).first->second;
}

FontFace::OtherGlyph FontFace::RenderOther(char16_t c) {
  // Most often the font that had the last one has this one, too.
  if (!other_.face || !FT_Get_Char_Index(other_.face, c)) FindOther(c);
  if (!other_.face) return {};
  // Where no font has it, the sign for a missing character stands.
  const unsigned glyph = FT_Get_Char_Index(other_.face, c);
  return {Rounded(NaturalWidth(other_.face, glyph)),
          Draw(other_.face, glyph, other_.lacksBold, other_.lacksItalic, emSize_, ascent_)};
}

void FontFace::FindOther(char16_t c) {
  const bool bold = emboldened_ || (face_ && face_->style_flags & FT_STYLE_FLAG_BOLD);
  const bool italic = slanted_ || (face_ && face_->style_flags & FT_STYLE_FLAG_ITALIC);
  const FontFile file = FindFontFileWith(c, family_, bold, italic);
  FT_Face face = nullptr;
  if (FT_New_Face(FreeType(), file.path.c_str(), file.index, &face) != 0) return;
  FT_Set_Pixel_Sizes(face, 0, static_cast<unsigned>(emSize_));
  if (other_.face) FT_Done_Face(other_.face);
  other_ = {face, file.lacksBold, file.lacksItalic};
}

_cairo_font_face* FontFace::CairoFace() {
  if (cairoFace_ || !face_) return cairoFace_;
  // Cairo turns and sizes the face it is given, so it gets one of its own.
  if (!Open(cairoSource_)) return nullptr;
  cairoFace_ = cairo_ft_font_face_create_for_ft_face(cairoSource_, FT_LOAD_NO_HINTING);
  return cairoFace_;
}
