#include "BarBrushes.h"

#include "Brushes.h"
#include "ColorArithmetic.h"
#include "Numbers.h"
#include "ThemeManager.h"

void BarBrushes::Destroy() {
  Clear();
}

void BarBrushes::Clear() {
  for (HBRUSH& brush : brushes_)
    if (brush) DeleteObject(std::exchange(brush, {}));
}

void BarBrushes::Update() {
  Clear();
  const auto put = [this](BarBrush brush, TColor color) {
    brushes_[brush] = CreateSolidBrush(ColorToRGB(NearestScreenColor(color)));
  };
  put(bbrFlatBorder, CombineColors([](int c) { return MulDiv(c, 8, 10); }, clBtnShadow));
  put(bbrFlatToolbar, CombineColors([](int c) { return c + MulDiv(255 - c, 16, 100); }, clBtnFace));
  put(bbrFlatDown, SystemLightColor(11, 9, 73));
  put(bbrFlatDownHot, SystemPressedColor());
  put(bbrFlatHot, SystemHotColor());
  COLORREF themed = ColorToRGB(clBtnFace);
  if (const HTHEME toolbar = CachedThemeHandle(tcToolBar))
    GetThemeColor(toolbar, 0, 0, TMT_FILLCOLOR, themed);
  put(bbrThemeToolbar, static_cast<TColor>(themed));
}
