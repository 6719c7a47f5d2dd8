#include "Office11Colors.h"

#include <algorithm>
#include <memory>
#include <span>

#include "Brushes.h"
#include "ColorArithmetic.h"
#include "Identifier.h"
#include "Numbers.h"
#include "TBitmap.h"
#include "Text.h"
#include "ThemeManager.h"

namespace {

// 0xRRGGBB for blue, olive and silver.
struct SchemeColor {
  std::uint8_t entry;
  std::uint32_t colors[3];
};
constexpr SchemeColor kSchemeColors[] = {
    {0, {0x9EBEF5, 0xD9D9A7, 0xD7D7E5}},  {1, {0xC3DAF9, 0xF2F0E4, 0xF3F3F7}},
    {2, {0xDDECFE, 0xF4F7DE, 0xF3F4FA}},  {3, {0x81A9E2, 0xB7C691, 0x9997B5}},
    {4, {0x75A6F1, 0xB0C28C, 0xB3B2C8}},  {5, {0xFFF8D3, 0xFFF8D3, 0xFFF8D3}},
    {6, {0xFE9552, 0xFE9552, 0xFE9552}},  {7, {0x003591, 0x60776B, 0x767492}},
    {8, {0xFFC176, 0xFFC176, 0xFFC176}},  {9, {0xFFDD98, 0xFFDD98, 0xFFDD98}},
    {10, {0x3B619C, 0x608058, 0x7C7C94}}, {11, {0x7BA4E0, 0xB5C48F, 0x9391B0}},
    {18, {0x274176, 0x515E33, 0x545475}}, {19, {0xFFFFFF, 0xFFFFFF, 0xFFFFFF}},
    {20, {0x6A8CCB, 0x608058, 0x6E6D8F}}, {21, {0xF1F9FF, 0xF4F7DE, 0xFFFFFF}},
    {24, {0x2A66C9, 0x74865E, 0x7A7999}}, {25, {0xC4DBF9, 0xE1DEAD, 0xDBDAE4}},
    {31, {0xF6F6F6, 0xF4F4EE, 0xFDFAFF}}, {38, {0x002D96, 0x758D5E, 0x7C7C94}},
    {40, {0xFFEEC2, 0xFFEEC2, 0xFFEEC2}}, {41, {0x000080, 0x3F5D38, 0x4B4B6F}},
    {42, {0xFFF4CC, 0xFFF4CC, 0xFFF4CC}}, {43, {0xFFD091, 0xFFD091, 0xFFD091}},
    {44, {0xFFD38E, 0xFFD38E, 0xFFD38E}}, {45, {0xFE914E, 0xFE914E, 0xFE914E}},
    {46, {0xCBE1FC, 0xD8E3B6, 0xD6D3E7}}, {47, {0xFFC06F, 0xFFC06F, 0xFFC06F}},
    {48, {0xFE803E, 0xFE803E, 0xFE803E}}, {49, {0xA9C7F0, 0xC5D49F, 0xC0C0D3}},
    {51, {0x000000, 0x000000, 0x000000}}, {52, {0x8D8D8D, 0x8D8D8D, 0x8D8D8D}},
    {58, {0xBEDAFB, 0xAFBA91, 0xE5E5EB}}, {59, {0xFBE694, 0xFBE694, 0xFBE694}},
    {60, {0x002D96, 0x608058, 0x7C7C94}}, {61, {0xC4DAFA, 0xF2F1E4, 0xF3F3F7}},
    {63, {0x3768B9, 0x738954, 0x706F91}}, {65, {0x002D96, 0x758D5E, 0x7C7C94}},
    {66, {0xD3E5FB, 0xF2F5DB, 0xF0F1F8}}, {67, {0x88AEE4, 0xBCC997, 0xA09EBA}},
    {68, {0xFFFFDC, 0xFFFFDC, 0xFFFFDC}}, {69, {0xF7C05B, 0xF7C05B, 0xF7C05B}},
    {70, {0xFBE694, 0xFBE694, 0xFBE694}}, {71, {0xEE9515, 0xEE9515, 0xEE9515}},
    {72, {0xE87F08, 0xE87F08, 0xE87F08}}, {73, {0xF7DA7C, 0xF7DA7C, 0xF7DA7C}},
    {74, {0x5987D6, 0xAFC082, 0xA8A7BF}}, {75, {0x033893, 0x637A44, 0x706F91}},
    {76, {0xFFFFFF, 0xFFFFFF, 0xFFFFFF}},
};
constexpr int kBandPercents[] = {75, 41, 125, 40};

using Colors = std::array<TColor, kOffice11ColorCount>;

TColor Resolved(TColor color) {
  return static_cast<TColor>(ColorToRGB(color));
}

void TakeSchemeColors(Colors& c, int scheme) {
  for (const SchemeColor& entry : kSchemeColors) {
    const std::uint32_t color = entry.colors[scheme - 1];
    c[entry.entry] = static_cast<TColor>(RGB(color >> 16, color >> 8, color));
  }
  for (int state = 0; state < 3; ++state)
    c[ocMarkBorder + state] = BlendColors(c[ocMark1 + state], c[ocToolbar1], 90);
  c[ocMarkArrow] = c[ocCaptionGlyphHot] = c[ocCaptionGlyphDown] = clBlack;
  c[ocMarkArrowShadow] = c[ocCaptionText] = clWhite;
  c[ocGroupRow] = static_cast<TColor>(RGB(253, 238, 201));
  c[64] = c[ocBarCorner];
  c[77] = c[74];
  c[78] = c[75];
}

// The button face, much lighter or a little darker.
TColor NavPaneCaptionColor(bool light) {
  const auto channel = [light](int v) {
    return light ? v * 127 / 255 + 128 : (v - v * 4 / 255 + 4) & 255;
  };
  const COLORREF face = ColorToRGB(clBtnFace);
  return NearestScreenColor(static_cast<TColor>(
      RGB(channel(GetRValue(face)), channel(GetGValue(face)), channel(GetBValue(face)))));
}

void TakeSystemColors(Colors& c) {
  const TColor face = Resolved(clBtnFace), window = Resolved(clWindow);
  const TColor shadow = Resolved(clBtnShadow), text = Resolved(clBtnText);

  c[ocDock1] = c[ocBarCorner] = c[ocGroup] = c[ocGroupRow] = face;
  c[ocDock2] = BlendColors(face, window, 20);
  c[ocToolbar1] = BlendColors(face, window, 22);
  c[ocToolbar2] = c[ocFloatingBorder2] = c[ocChecked] = c[49] = BlendColors(face, window, 96);
  c[ocBarShadow] = BlendColors(face, window, 85);
  c[ocMark1] = BlendColors(shadow, window, 74);
  c[ocMark1 + 1] = c[ocMark2 + 1] = NearestScreenColor(SystemLightColor(-15, 29, 86));
  c[ocMark1 + 2] = c[ocMark2 + 2] = NearestScreenColor(SystemLightColor(42, 11, 47));
  c[ocMark2] = shadow;
  for (int state = 0; state < 3; ++state)
    c[ocMarkBorder + state] = BlendColors(c[ocMark2 + state], window, 50);
  c[ocGripDot] = BlendColors(shadow, window, 76);
  c[ocSeparatorDark] = BlendColors(shadow, window, 70);
  c[ocSeparatorLight] = clWhite;
  c[ocGripDotShadow] = c[ocMarkArrowShadow] = c[ocMenu] = window;
  c[ocMarkArrow] = c[ocCaptionGlyphHot] = c[ocCaptionGlyphDown] = c[ocText] = text;
  c[ocCaptionText] = Resolved(clBtnHighlight);
  c[ocDisabledText] = Resolved(clGrayText);
  c[ocFloatingBorder1] = c[ocMenuBorder] = c[ocPanelBorder] = c[ocGroupRowText] = c[64] = shadow;
  c[ocPanel] = face;

  c[ocSelected] = c[ocHot1] = c[ocHot2] = c[68] = c[69] =
      NearestScreenColor(SystemLightColor(-2, 30, 72));
  c[ocSelectedFrame] = Resolved(clHighlight);
  c[47] = c[ocSelectedDay] = c[70] = c[71] = SystemLightColor(41, 11, 48);
  c[48] = c[ocDown1] = c[ocDown2] = c[72] = c[73] =
      NearestScreenColor(SystemLightColor(14, 44, 40));

  c[65] = c[74] = c[75] = c[78] = NearestScreenColor(clBtnShadow);
  c[66] = NavPaneCaptionColor(true);
  c[67] = NavPaneCaptionColor(false);
  c[76] = Resolved(clHighlightText);
  c[77] = NearestScreenColor(clBtnFace);
}

void TakeDerivedColors(Colors& c) {
  for (int state = 0; state < 3; ++state)
    c[ocMarkShadow + state] = BlendColors(c[ocMark2 + state], c[ocBarCorner], 50);
  c[26] = c[32] = c[ocMenuBand1] = c[ocToolbar1];
  c[33] = c[ocMenuBand2] = c[ocToolbar2];
  c[ocMenuBandDark1] = BlendColors(c[ocMenuBand1], clBlack, 92);
  c[ocMenuBandDark2] = BlendColors(c[ocMenuBand2], clBlack, 92);
  c[27] = c[ocFloatingBorder1];
  c[39] = c[ocMenu];
  c[50] = c[ocSelected];
  c[53] = c[ocControlBorder] = c[ocMenuBorder];
  c[54] = c[ocDock1];
  c[ocGroupByBox] = c[ocMarkShadow];
  c[56] = c[ocCaptionText];
}

int DetectOffice11Scheme() {
  ThemeName name;
  if (!ThemesAvailableFor() || !GetCurrentThemeName(name)) return 0;
  if (!IsThemeFile("luna.msstyles") && !System().IsAtLeast(6, 0)) return 0;
  const std::string color = ToAnsi(name.color);
  if (SameIdentifier(color, "NormalColor")) return 1;
  if (SameIdentifier(color, "HomeStead")) return 2;
  if (SameIdentifier(color, "Metallic")) return 3;
  return 0;
}

// The bitmap's greys, from dark to light, become a gradient of the toolbar's colours. Its first
// pixel is the ground, and black stays black.
void RecolorGreys(TBitmap* bitmap, TColor light, TColor dark) {
  const std::uint32_t ground = *bitmap->ScanLine(0) & 0xFFFFFF;
  const auto eachGrey = [&](auto change) {
    for (int y = 0; y < bitmap->Height(); ++y)
      for (std::uint32_t& pixel : std::span(bitmap->ScanLine(y), std::size_t(bitmap->Width())))
        if ((pixel & 0xFFFFFF) != ground && (pixel & 0xFFFFFF) != 0) change(pixel);
  };
  const auto red = [](std::uint32_t pixel) { return static_cast<int>(pixel >> 16 & 255); };

  int smallest = 255, largest = 1;
  eachGrey([&](std::uint32_t pixel) {
    smallest = std::min(smallest, red(pixel));
    largest = std::max(largest, red(pixel));
  });
  eachGrey([&](std::uint32_t& pixel) {
    const int percent = MulDiv(red(pixel) - smallest, 100, largest - smallest);
    pixel = ColorToRGBQuad(BlendColors(light, dark, percent), 0);
  });
}

Owned<TBitmap> LoadBitmap(std::string_view resource) {
  auto bitmap = MakeOwned<TBitmap>();
  bitmap->LoadFromResourceName(resource);
  return bitmap;
}

// What exists while somebody holds the scheme.
struct Drawings {
  Drawings(const Colors& colors)
      : subMenuExpand(LoadBitmap("DXSUBMENUEXPAND")),
        expandMinus(LoadBitmap("DXEXPANDBUTTON_MINUS")),
        expandPlus(LoadBitmap("DXEXPANDBUTTON_PLUS")) {
    TColor dark = colors[ocToolbar2];
    if (dark == colors[ocToolbar1]) dark = dark == clBlack ? clWhite : clBlack;
    RecolorGreys(subMenuExpand.get(), colors[ocToolbar1], dark);
    std::ranges::transform(colors, brushes.begin(),
                           [](TColor color) { return CreateSolidBrush(ColorToRGB(color)); });
  }
  ~Drawings() {
    for (const HBRUSH brush : brushes) DeleteObject(brush);
  }
  Drawings(const Drawings&) = delete;
  Drawings& operator=(const Drawings&) = delete;

  std::array<HBRUSH, kOffice11ColorCount> brushes;
  Owned<TBitmap> subMenuExpand;
  Owned<TBitmap> expandMinus;
  Owned<TBitmap> expandPlus;
};

struct Office11Scheme {
  int scheme = 0;
  int users = 0;
  Colors colors{};
  std::unique_ptr<Drawings> drawings;

  void Compute() {
    scheme = DetectOffice11Scheme();
    if (scheme)
      TakeSchemeColors(colors, scheme);
    else
      TakeSystemColors(colors);
    TakeDerivedColors(colors);
  }
};

Office11Scheme& Current() {
  static auto* const current = new Office11Scheme;
  return *current;
}

}  // namespace

const Colors& Office11Colors() {
  return Current().colors;
}

int CurrentOffice11Scheme() {
  return Current().scheme;
}

bool Office11SchemeActive() {
  return Current().scheme != 0;
}

int Office11BandPercent() {
  return kBandPercents[Current().scheme];
}

void AcquireOffice11Scheme() {
  if (Current().users == 0) {
    Current().Compute();
    Current().drawings = std::make_unique<Drawings>(Current().colors);
  }
  ++Current().users;
}

void ReleaseOffice11Scheme() {
  if (--Current().users == 0) Current().drawings = nullptr;
}

void ReloadOffice11Scheme() {
  Current().Compute();
  if (Current().users > 0) Current().drawings = std::make_unique<Drawings>(Current().colors);
}

HBRUSH Office11Brush(int entry) {
  const Drawings* drawings = Current().drawings.get();
  return drawings ? drawings->brushes[std::size_t(entry)] : nullptr;
}

TBitmap* Office11SubMenuExpandBitmap() {
  return Current().drawings ? Current().drawings->subMenuExpand.get() : nullptr;
}
TBitmap* Office11ExpandMinusBitmap() {
  return Current().drawings ? Current().drawings->expandMinus.get() : nullptr;
}
TBitmap* Office11ExpandPlusBitmap() {
  return Current().drawings ? Current().drawings->expandPlus.get() : nullptr;
}
