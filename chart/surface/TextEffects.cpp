#include "TextEffects.h"

#include <cmath>
#include <numbers>

#include "Blits.h"
#include "DeviceContexts.h"
#include "GradientPixels.h"
#include "SavedDC.h"
#include "TCanvas.h"
#include "TTeePicture.h"
#include "TextOutput.h"

namespace {

// All pixels that a text can reach around its point, whatever its alignment.
TRect ReachOf(HDC dc, TPoint at, std::string_view text) {
  const TSize size = GetTextExtentPoint32(dc, text);
  LOGFONT font;
  GetObject(CurrentFont(dc), font);
  const double angle = font.lfEscapement * std::numbers::pi / 1800;
  const double cosine = std::abs(std::cos(angle));
  const double sine = std::abs(std::sin(angle));
  const int x = static_cast<int>(std::ceil(size.cx * cosine + size.cy * sine));
  const int y = static_cast<int>(std::ceil(size.cx * sine + size.cy * cosine));
  return {at.X - x, at.Y - y, at.X + x, at.Y + y};
}

}  // namespace

TextMask::TextMask(HDC dc, TPoint at, std::string_view text, BackgroundMode mode)
    : letters_(MakeOwned<TBitmap>()), area_(ReachOf(dc, at, text)) {
  InflateRect(area_, kMargin, kMargin);
  letters_->SetPixelFormat(pf32bit);
  letters_->SetSize(area_.Width(), area_.Height());
  const HDC mask = letters_->Canvas()->Handle();
  const SavedDC saved(mask);
  SelectObject(mask, CurrentFont(dc));
  SetTextAlign(mask, GetTextAlign(dc));
  SetBkMode(mask, mode);
  SetBkColor(mask, RGB(255, 255, 255));
  SetTextColor(mask, RGB(255, 255, 255));
  TextOut(mask, at.X - area_.Left, at.Y - area_.Top, text);
}

void TextMask::Widen(int pixels) {
  const int width = letters_->Width();
  const int height = letters_->Height();
  const auto source = MakeOwned<TBitmap>();
  for (int step = 0; step < std::min(pixels, kMargin); ++step) {
    source->Assign(letters_.get());
    for (int y = 1; y + 1 < height; ++y) {
      const std::uint32_t* above = source->ScanLine(y - 1);
      const std::uint32_t* here = source->ScanLine(y);
      const std::uint32_t* below = source->ScanLine(y + 1);
      std::uint32_t* out = letters_->ScanLine(y);
      for (int x = 1; x + 1 < width; ++x)
        out[x] = std::max({above[x], here[x - 1], here[x], here[x + 1], below[x]});
    }
  }
}

void TextMask::Blur(int steps) {
  TBlurFilter::Blur(letters_.get(), {0, 0, letters_->Width(), letters_->Height()}, steps);
}

TRect TextMask::LettersBounds() const {
  TRect bounds{letters_->Width(), letters_->Height(), 0, 0};
  for (int y = 0; y < letters_->Height(); ++y) {
    const std::uint32_t* row = letters_->ScanLine(y);
    for (int x = 0; x < letters_->Width(); ++x)
      if (row[x] & 0xFF)
        bounds = {std::min(bounds.Left, x), std::min(bounds.Top, y), std::max(bounds.Right, x + 1),
                  y + 1};
  }
  return bounds;
}

void TextMask::Draw(HDC dc, TPoint offset, TColor color, const TCustomTeeGradient* gradient,
                    int opacity) const {
  const auto ink = MakeOwned<TBitmap>();
  ink->SetPixelFormat(pf32bit);
  ink->SetSize(area_.Width(), area_.Height());
  if (gradient) {
    DrawGradientPixels(ink.get(), {}, *gradient, LettersBounds());
  }
  const COLORREF rgb = ColorToRGB(color);
  const std::uint32_t solid = 0xFF000000 | static_cast<std::uint32_t>(GetRValue(rgb)) << 16 |
                              static_cast<std::uint32_t>(GetGValue(rgb)) << 8 | GetBValue(rgb);
  for (int y = 0; y < ink->Height(); ++y) {
    const std::uint32_t* coverage = letters_->ScanLine(y);
    std::uint32_t* out = ink->ScanLine(y);
    for (int x = 0; x < ink->Width(); ++x) {
      const std::uint32_t part = coverage[x] & 0xFF;
      const std::uint32_t full = gradient ? out[x] : solid;
      out[x] = 0;
      if (!part) continue;
      for (int shift = 0; shift < 32; shift += 8)
        out[x] |= ((full >> shift & 0xFF) * part + 127) / 255 << shift;
    }
  }
  TRect to = area_;
  OffsetRect(to, offset);
  AlphaBlend(dc, to, ink->Canvas()->Handle(), {0, 0, ink->Width(), ink->Height()},
             static_cast<std::uint8_t>(opacity));
}
