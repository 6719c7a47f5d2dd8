#pragma once

#include <string>
#include <vector>

#include "GdiObjects.h"

constexpr int FW_NORMAL = 400;
constexpr int FW_BOLD = 700;
constexpr std::uint8_t ANSI_CHARSET = 0;
constexpr std::uint8_t DEFAULT_CHARSET = 1;
constexpr std::uint8_t TURKISH_CHARSET = 162;
constexpr std::uint8_t OUT_TT_ONLY_PRECIS = 7;

struct LOGFONT {
  int lfHeight = 0;      // negative: of the characters; positive: of the whole row; 0: a default
  int lfEscapement = 0;  // tenths of a degree, counter-clockwise
  int lfOrientation = 0;
  int lfWeight = FW_NORMAL;
  bool lfItalic = false;
  bool lfUnderline = false;
  bool lfStrikeOut = false;
  std::uint8_t lfCharSet = DEFAULT_CHARSET;
  std::uint8_t lfOutPrecision = 0;
  std::uint8_t lfQuality = 0;
  std::uint8_t lfPitchAndFamily = 0;
  std::string lfFaceName{};
  bool operator==(const LOGFONT&) const = default;
};

// A missing family gives the system's own, never a failure.
HFONT CreateFontIndirect(const LOGFONT& font);
bool GetObject(HGDIOBJ font, LOGFONT& result);
// The font that contexts start with; nobody deletes it.
HFONT SystemFont();

constexpr std::uint8_t TMPF_FIXED_PITCH = 1;  // set for the ones that are NOT fixed
constexpr std::uint8_t TMPF_TRUETYPE = 4;

struct TEXTMETRIC {
  int tmHeight = 0;
  int tmAscent = 0;
  int tmDescent = 0;
  int tmInternalLeading = 0;
  int tmExternalLeading = 0;
  int tmAveCharWidth = 0;
  int tmMaxCharWidth = 0;
  int tmWeight = 0;
  char16_t tmBreakChar = u' ';
  bool tmItalic = false;
  bool tmUnderlined = false;
  bool tmStruckOut = false;
  std::uint8_t tmPitchAndFamily = 0;
  std::uint8_t tmCharSet = 0;
};
bool GetTextMetrics(HDC dc, TEXTMETRIC& metrics);

// Whether the name is that of an installed family, or of one that another stands in for.
bool IsFontFamily(const std::string& name);
// The installed family that serves for the name.
std::string FamilyInUse(const std::string& name);
// Sorted, each once.
std::vector<std::string> FontFamilies();
