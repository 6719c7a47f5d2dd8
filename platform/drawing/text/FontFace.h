#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

struct LOGFONT;
struct FontFile;
struct FT_FaceRec_;
struct _cairo_font_face;

// The picture of a character: how much of each pixel it covers.
struct GlyphMask {
  int left = 0;  // from the pen's position
  int top = 0;   // from the top of the row
  int width = 0;
  int height = 0;
  std::vector<std::uint8_t> coverage;
  // To be drawn quickly: the same for each channel of a pixel, of whose alpha nothing stays.
  std::vector<std::uint32_t> shares;

  void FindShares();
};

// A typeface at one size: whole-pixel widths and one picture for each character of the system code
// page. Other characters come from whichever font has them. No kerning and no ligatures: a caret
// fits between any two letters, and a text is as wide as the sum of its characters.
class FontFace {
 public:
  // Fonts of equal looks share one, which stays for the rest of the run.
  static FontFace& Find(const LOGFONT& font);

  int Width(char c) { return widths_[static_cast<unsigned char>(c)]; }
  int Width(char16_t c);
  std::span<const std::uint16_t> Widths() const { return widths_; }  // of the code page
  const GlyphMask& Glyph(char c);
  const GlyphMask& Glyph(char16_t c);

  int Ascent() const { return ascent_; }
  int Descent() const { return descent_; }
  int Height() const { return ascent_ + descent_; }
  int EmSize() const { return emSize_; }
  int ExternalLeading() const { return externalLeading_; }
  int MaxWidth() const { return maxWidth_; }
  int AverageWidth() const { return averageWidth_; }
  bool IsFixedPitch() const { return fixedPitch_; }
  int LineThickness() const { return lineThickness_; }
  int UnderlineTop() const { return underlineTop_; }
  int StrikeOutTop() const { return strikeOutTop_; }

  static char16_t ToWideChar(char c);
  static char16_t ToWideChar(char16_t c) { return c; }

  // For text that is turned or outlined.
  _cairo_font_face* CairoFace();
  bool IsSlanted() const { return slanted_; }
  unsigned GlyphIndex(char16_t c) const;

 private:
  struct OtherGlyph {
    int width = 0;
    GlyphMask mask;
  };
  FontFace(const FontFile& file, int height);
  // False when there is no such font.
  bool Open(FT_FaceRec_*& face) const;
  void ReadMetrics(int height);
  GlyphMask Render(char16_t c) const;
  OtherGlyph& Other(char16_t c);
  OtherGlyph RenderOther(char16_t c);
  void FindOther(char16_t c);
  // The code page's byte for a character, or 0.
  static unsigned char ByteOf(char16_t c) {
    return c < 128 ? static_cast<unsigned char>(c) : FindByteOf(c);
  }
  static unsigned char FindByteOf(char16_t c);

  FT_FaceRec_* face_ = nullptr;
  FT_FaceRec_* cairoSource_ = nullptr;
  _cairo_font_face* cairoFace_ = nullptr;
  std::string path_;
  std::string_view bytes_;  // of a font in memory
  int index_ = 0;
  std::string family_;
  std::array<std::uint16_t, 256> widths_{};
  std::array<std::unique_ptr<GlyphMask>, 256> glyphs_;
  std::unordered_map<char16_t, OtherGlyph> others_;
  struct OtherFont {
    FT_FaceRec_* face = nullptr;
    bool lacksBold = false;
    bool lacksItalic = false;
  } other_;  // has the latest of them
  int emSize_ = 0;
  int ascent_ = 0;
  int descent_ = 0;
  int externalLeading_ = 0;
  int maxWidth_ = 0;
  int averageWidth_ = 0;
  int lineThickness_ = 1;
  int underlineTop_ = 0;
  int strikeOutTop_ = 0;
  bool fixedPitch_ = false;
  bool emboldened_ = false;  // the family has no bold of its own
  bool slanted_ = false;     // nor an italic
};
