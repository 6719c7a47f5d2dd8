#include "GradientPixels.h"

#include <cmath>
#include <numbers>

#include "TTeeCanvas.h"

namespace {

constexpr int kSteps = 512;

// The colours on the way, premultiplied.
std::vector<std::uint32_t> ColorSteps(const std::vector<ColorStop>& stops) {
  std::vector<std::uint32_t> steps(kSteps + 1);
  std::size_t next = 1;
  for (int i = 0; i <= kSteps; ++i) {
    const double position = double(i) / kSteps;
    while (next + 1 < stops.size() && stops[next].offset < position) ++next;
    const ColorStop& a = stops[next - 1];
    const ColorStop& b = stops[next];
    const double width = b.offset - a.offset;
    const double share = width > 0 ? std::clamp((position - a.offset) / width, 0.0, 1.0) : 0;
    const auto mix = [share](double from, double to) { return from + (to - from) * share; };
    const COLORREF from = ColorToRGB(a.color);
    const COLORREF to = ColorToRGB(b.color);
    const double alpha = 1 - mix(a.transparency, b.transparency) / 100;
    const auto part = [&](int x, int y) {
      return static_cast<std::uint32_t>(std::lround(mix(x, y) * alpha));
    };
    steps[std::size_t(i)] = static_cast<std::uint32_t>(std::lround(alpha * 255)) << 24 |
                            part(GetRValue(from), GetRValue(to)) << 16 |
                            part(GetGValue(from), GetGValue(to)) << 8 |
                            part(GetBValue(from), GetBValue(to));
  }
  return steps;
}

// Which way a gradient goes from its first colour to its last.
TFloatPoint Way(const TCustomTeeGradient& gradient, const TRect& rect) {
  if (gradient.Angle()) {
    const double radians = (gradient.Angle() + 90) * std::numbers::pi / 180;
    return {float(std::cos(radians)), float(std::sin(radians))};
  }
  const auto width = float(rect.Width());
  const auto height = float(rect.Height());
  switch (gradient.Direction()) {
    case gdLeftRight:
    case gdRightLeft:
      return {1, 0};
    case gdFromTopLeft:
    case gdDiagonalDown:
      return {height, width};
    case gdFromBottomLeft:
    case gdDiagonalUp:
      return {-height, width};
    default:
      return {0, 1};
  }
}

// How far the outline lies from the centre, seen through (x, y): 0 at the centre, 1 on the outline.
double InRect(double x, double y, double left, double top, double right, double bottom) {
  return std::max(x / (x < 0 ? left : right), y / (y < 0 ? top : bottom));
}

// In an ellipse of radius 1; (cx, cy) is the gradient's centre inside it.
double InCircle(double x, double y, double cx, double cy) {
  const double a = x * x + y * y;
  if (a == 0) return 0;
  const double b = x * cx + y * cy;
  const double c = cx * cx + cy * cy - 1;
  return a / (std::sqrt(std::max(b * b - a * c, 0.0)) - b);
}

template <class Position>
void Write(TBitmap* bitmap, TPoint at, const std::vector<std::uint32_t>& colors,
           Position position) {
  for (int y = 0; y < bitmap->Height(); ++y) {
    std::uint32_t* row = bitmap->ScanLine(y);
    for (int x = 0; x < bitmap->Width(); ++x) {
      const double place = std::clamp(position(at.X + x + 0.5, at.Y + y + 0.5), 0.0, 1.0);
      row[x] = colors[static_cast<std::size_t>(place * kSteps + 0.5)];
    }
  }
}

}  // namespace

void DrawGradientPixels(TBitmap* bitmap, TPoint at, const TCustomTeeGradient& gradient,
                        const TRect& whole) {
  if (whole.IsEmpty()) return;
  const auto colors = ColorSteps(gradient.StopsAsSeen());
  const double halfWidth = whole.Width() / 2.0;
  const double halfHeight = whole.Height() / 2.0;
  const double middleX = whole.Left + halfWidth;
  const double middleY = whole.Top + halfHeight;
  if (gradient.Direction() == gdFromCenter || gradient.Direction() == gdRadial) {
    // The centre stays inside.
    const auto within = [](double distance, double half) {
      const double most = std::max(half - 1, 0.0);
      return std::clamp(distance, -most, most);
    };
    const double dx = within(gradient.RadialX(), halfWidth);
    const double dy = within(gradient.RadialY(), halfHeight);
    if (gradient.Direction() == gdFromCenter)
      return Write(bitmap, at, colors, [&](double x, double y) {
        return 1 - InRect(x - middleX - dx, y - middleY - dy, -halfWidth - dx, -halfHeight - dy,
                          halfWidth - dx, halfHeight - dy);
      });
    // The outline goes around the rectangle.
    const double radiusX = halfWidth * 1.5;
    const double radiusY = halfHeight * 1.5;
    return Write(bitmap, at, colors, [&](double x, double y) {
      return 1 - InCircle((x - middleX - dx) / radiusX, (y - middleY - dy) / radiusY, dx / radiusX,
                          dy / radiusY);
    });
  }
  const TFloatPoint way = Way(gradient, whole);
  const double reach = std::abs(way.X) * halfWidth + std::abs(way.Y) * halfHeight;
  Write(bitmap, at, colors, [&](double x, double y) {
    return ((x - middleX) * way.X + (y - middleY) * way.Y) / (2 * reach) + 0.5;
  });
}
