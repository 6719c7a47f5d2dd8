#include "LogoImage.h"

#include <algorithm>
#include <cstdlib>

#include "TBitmap.h"
#include "TCanvas.h"

LogoPage PackLogoPage(TBitmap* logo, int page) {
  LogoPage bytes{};
  TCanvas* canvas = logo->Canvas();
  const int top = 8 * page;
  const int right = std::min(kLogoSize.cx, logo->Width());
  const int bottom = std::min(top + 8, logo->Height());
  for (int y = top; y < bottom; ++y)
    for (int x = 0; x < right; ++x)
      if (canvas->Pixels(x, y) == clBlack)
        bytes[static_cast<std::size_t>(x)] |= static_cast<std::uint8_t>(1 << (y - top));
  return bytes;
}

void MakeWhiteLogo(TBitmap* logo) {
  logo->SetPixelFormat(pf24bit);
  logo->SetSize(kLogoSize.cx, kLogoSize.cy);
  logo->Canvas()->Brush()->SetColor(clWhite);
  logo->Canvas()->FillRect({0, 0, kLogoSize.cx, kLogoSize.cy});
}

void DrawLogoLine(TBitmap* logo, TPoint from, TPoint to, TColor color) {
  const int dx = to.X - from.X;
  const int dy = to.Y - from.Y;
  const int steps = std::max({std::abs(dx), std::abs(dy), 1});
  for (int i = 0; i <= steps; ++i)
    logo->Canvas()->SetPixels(from.X + dx * i / steps, from.Y + dy * i / steps, color);
}
