#include "TabColors.h"

#include "ColorArithmetic.h"
#include "Office11Colors.h"

TColor LightFaceColor() {
  return CombineColors([](int channel) { return channel + 20; }, clBtnFace);
}

TColor LightenTabColor(TColor color, int percent) {
  const COLORREF rgb = ColorToRGB(color);
  const int largest = std::max({GetRValue(rgb), GetGValue(rgb), GetBValue(rgb)});
  if (largest == 0) return clBlack;
  const int lighter = std::min(largest * (100 + percent) / 100, 255);
  return CombineColors([&](int channel) { return channel * lighter / largest; }, color);
}

const NotebookColors& CurrentNotebookColors() {
  constexpr auto rgb = [](int r, int g, int b) { return static_cast<TColor>(RGB(r, g, b)); };
  static constexpr NotebookColors colors[] = {
      {clBtnShadow, clBtnShadow, clWhite, rgb(10, 36, 106), clBtnFace, clBtnFace},
      {rgb(59, 97, 156), rgb(0, 53, 154), clWhite, rgb(0, 0, 128), clWhite, rgb(117, 166, 241)},
      {rgb(96, 128, 88), rgb(96, 119, 107), clWhite, rgb(63, 93, 56), clWhite, rgb(176, 194, 140)},
      {rgb(124, 124, 148), rgb(118, 116, 146), clWhite, rgb(75, 75, 111), clWhite,
       rgb(186, 185, 206)}};
  return colors[CurrentOffice11Scheme()];
}
