#pragma once

#include <array>

#include "DrawTarget.h"
#include "ThemeShapes.h"
#include "Tones.h"

// One colour, or a gradient downwards or to the right; that one knows no round corners.
struct Tint {
  constexpr Tint(Tones::Color color) : from(color), to(color) {}
  constexpr Tint(Tones::Color first, Tones::Color last, bool toRight = false)
      : from(first), to(last), sideways(toRight) {}

  Tones::Color from;
  Tones::Color to;
  bool sideways = false;
};

// Radii of the corners: top left, top right, bottom right, bottom left.
struct Corners {
  constexpr Corners(int all = 0) : radius{all, all, all, all} {}
  constexpr Corners(int topLeft, int topRight, int bottomRight, int bottomLeft)
      : radius{topLeft, topRight, bottomRight, bottomLeft} {}
  // Those of a shape that lies `step` pixels further in.
  constexpr Corners Inside(int step) const {
    Corners result;
    for (int i = 0; i < 4; ++i) result.radius[i] = radius[i] > step ? radius[i] - step : 0;
    return result;
  }

  // As far as there is room for them.
  Corners Within(const TRect& rect) const;

  std::array<int, 4> radius;
};

// Draws straight onto pixels: parts are small and come by the thousand. Edges are smooth, and what
// they only touch keeps its share of the ground.
class ThemePainter {
 public:
  // `origin` is where (0, 0) lies in the buffer; nothing outside `clip` (buffer pixels) changes.
  ThemePainter(const PixelBuffer& buffer, const TRect& clip, TPoint origin)
      : buffer_(buffer), clip_(clip), origin_(origin) {}

  // The same painter, held to a part of its field.
  ThemePainter Clipped(const TRect& rect) const;

  // With a `rim`, what lies further inside than that and the corners may stay as it is.
  void Fill(const TRect& rect, const Tint& tint, const Corners& corners = {}, int rim = 0);
  // A border and its inside.
  void Box(const TRect& rect, Tones::Color border, const Tint& inside, const Corners& corners,
           int borderWidth = 1);
  // Only the border; what lies inside stays.
  void Frame(const TRect& rect, Tones::Color border, const Corners& corners = {});
  void Shape(const ThemeShape& shape, TPoint at, Tones::Color color);
  void ShapeCentred(const ThemeShape& shape, const TRect& rect, Tones::Color color);

 private:
  std::uint32_t* Row(int y) const {
    return buffer_.pixels + static_cast<std::ptrdiff_t>(y) * buffer_.stride;
  }
  // A part of `whole`, which has the tint.
  void FillRows(const TRect& area, const TRect& whole, const Tint& tint);
  void FillRounded(int y, int depth, int leftRadius, int rightRadius, const TRect& whole,
                   const Tint& tint);

  PixelBuffer buffer_;
  TRect clip_;
  TPoint origin_;
};
