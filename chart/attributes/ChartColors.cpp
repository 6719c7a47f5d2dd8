#include "ChartColors.h"

#include <vector>

#include "TReader.h"

namespace {

constexpr TColor kLibraryColors[] = {clRed,   clGreen,      clYellow,  clBlue,   clWhite,
                                     clGray,  clFuchsia,    clTeal,    clNavy,   clMaroon,
                                     clLime,  clOlive,      clPurple,  clSilver, clAqua,
                                     clBlack, clMoneyGreen, clSkyBlue, clCream,  clMedGray};

// Empty while the library's own hold.
std::vector<TColor>& OwnColors() {
  static auto* const colors = new std::vector<TColor>;
  return *colors;
}

}  // namespace

std::span<const TColor> LibraryDefaultColors() {
  if (OwnColors().empty()) return kLibraryColors;
  return OwnColors();
}

void SetLibraryDefaultColors(std::span<const TColor> colors) {
  OwnColors() = std::vector<TColor>(colors.begin(), colors.end());
}

TColor PaletteColor(int index) {
  const auto colors = LibraryDefaultColors();
  return colors[static_cast<unsigned>(index) % colors.size()];
}

TColor DarkenColor(TColor color, int quantity) {
  const COLORREF rgb = ColorToRGB(color);
  const auto darker = [quantity](int part) { return std::max(part - quantity, 0); };
  return static_cast<TColor>(
      RGB(darker(GetRValue(rgb)), darker(GetGValue(rgb)), darker(GetBValue(rgb))));
}

TColor MiddleColor(TColor a, TColor b) {
  const COLORREF x = ColorToRGB(a);
  const COLORREF y = ColorToRGB(b);
  return static_cast<TColor>(((x ^ y) & 0xFEFEFE) / 2 + (x & y));
}

TColor ReadColor(TReader& reader) {
  TColor color = clDefault;
  if (reader.NextValue() != ValueType::Ident) return static_cast<TColor>(reader.ReadInteger());
  IdentToColor(reader.ReadIdent(), color);
  return color;
}
