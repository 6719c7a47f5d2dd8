#include "ThemePainter.h"

namespace {

constexpr int kMaxRadius = 8;

// How much of each pixel a quarter disc covers, its centre at the bottom right.
struct RoundCorner {
  std::uint8_t coverage[kMaxRadius][kMaxRadius];
};

constexpr RoundCorner MakeCorner(int radius) {
  constexpr int kSamples = 16;
  RoundCorner result{};
  const int limit = radius * kSamples * 2;
  for (int y = 0; y < radius; ++y)
    for (int x = 0; x < radius; ++x) {
      int inside = 0;
      for (int i = 0; i < kSamples; ++i)
        for (int j = 0; j < kSamples; ++j) {
          const int dx = limit - (x * kSamples + i) * 2 - 1;
          const int dy = limit - (y * kSamples + j) * 2 - 1;
          inside += dx * dx + dy * dy <= limit * limit;
        }
      result.coverage[y][x] = static_cast<std::uint8_t>(inside * 255 / (kSamples * kSamples));
    }
  return result;
}

constexpr RoundCorner kCorners[] = {{},
                                    MakeCorner(1),
                                    MakeCorner(2),
                                    MakeCorner(3),
                                    MakeCorner(4),
                                    MakeCorner(5),
                                    MakeCorner(6),
                                    MakeCorner(7),
                                    MakeCorner(8)};

constexpr std::uint32_t kOpaque = 0xFF000000;

constexpr std::uint32_t Mix(std::uint32_t ground, std::uint32_t color, int share, int of) {
  std::uint32_t result = 0;
  for (int shift = 0; shift < 32; shift += 8) {
    const int a = static_cast<int>(ground >> shift & 255);
    const int b = static_cast<int>(color >> shift & 255);
    result |= static_cast<std::uint32_t>((a * (of - share) + b * share + of / 2) / of) << shift;
  }
  return result;
}

std::uint32_t TintAt(const Tint& tint, int position, int length) {
  if (tint.from == tint.to) return kOpaque | tint.from;
  return kOpaque | Mix(tint.from, tint.to, 2 * position + 1, 2 * length);
}

std::uint32_t TintAt(const Tint& tint, int x, int y, const TRect& rect) {
  return tint.sideways ? TintAt(tint, x - rect.Left, rect.Width())
                       : TintAt(tint, y - rect.Top, rect.Height());
}

// As Mix, of 255, with two channels in each step.
std::uint32_t MixCovered(std::uint32_t ground, std::uint32_t color, std::uint32_t coverage) {
  constexpr std::uint32_t kTwo = 0x00FF00FF;
  const auto mix = [&](std::uint32_t a, std::uint32_t b) {
    const std::uint32_t sum = (a & kTwo) * (255 - coverage) + (b & kTwo) * coverage + 0x007F007F;
    return (sum + 0x00010001 + (sum >> 8 & kTwo)) >> 8 & kTwo;
  };
  return mix(ground, color) | mix(ground >> 8, color >> 8) << 8;
}

void Blend(std::uint32_t& pixel, std::uint32_t color, int coverage) {
  if (coverage == 255)
    pixel = color;
  else if (coverage)
    pixel = MixCovered(pixel, color, static_cast<std::uint32_t>(coverage));
}

}  // namespace

Corners Corners::Within(const TRect& rect) const {
  const int most = std::min({kMaxRadius, rect.Width() / 2, rect.Height() / 2});
  Corners result;
  for (int i = 0; i < 4; ++i) result.radius[i] = std::min(radius[i], most);
  return result;
}

ThemePainter ThemePainter::Clipped(const TRect& rect) const {
  ThemePainter result = *this;
  TRect part = rect;
  OffsetRect(part, origin_.X, origin_.Y);
  IntersectRect(result.clip_, clip_, part);
  return result;
}

void ThemePainter::FillRow(int y, int left, int right, const TRect& whole, const Tint& tint) {
  if (y < clip_.Top || y >= clip_.Bottom) return;
  left = std::max(left, clip_.Left);
  right = std::min(right, clip_.Right);
  if (left >= right) return;
  std::uint32_t* row = buffer_.pixels + static_cast<std::ptrdiff_t>(y) * buffer_.stride;
  if (tint.sideways) {
    for (int x = left; x < right; ++x) row[x] = TintAt(tint, x, y, whole);
  } else {
    std::fill(row + left, row + right, TintAt(tint, left, y, whole));
  }
}

void ThemePainter::BlendCorners(const TRect& rect, const Corners& corners, const Tint& tint,
                                bool border) {
  for (int corner = 0; corner < 4; ++corner) {
    const int radius = corners.radius[corner];
    const bool atRight = corner == 1 || corner == 2;
    const bool atBottom = corner >= 2;
    for (int i = 0; i < radius; ++i) {
      const int y = atBottom ? rect.Bottom - 1 - i : rect.Top + i;
      if (y < clip_.Top || y >= clip_.Bottom) continue;
      std::uint32_t* row = buffer_.pixels + static_cast<std::ptrdiff_t>(y) * buffer_.stride;
      const std::uint32_t ofRow = tint.sideways ? 0 : TintAt(tint, rect.Left, y, rect);
      for (int j = 0; j < radius; ++j) {
        const int x = atRight ? rect.Right - 1 - j : rect.Left + j;
        if (x < clip_.Left || x >= clip_.Right) continue;
        int coverage = kCorners[radius].coverage[i][j];
        if (border && i && j) coverage -= kCorners[radius - 1].coverage[i - 1][j - 1];
        if (coverage) Blend(row[x], tint.sideways ? TintAt(tint, x, y, rect) : ofRow, coverage);
      }
    }
  }
}

void ThemePainter::Fill(const TRect& area, const Tint& tint, const Corners& corners, int rim) {
  if (area.IsEmpty()) return;
  TRect rect = area;
  OffsetRect(rect, origin_.X, origin_.Y);
  const Corners fitting = corners.Within(rect);
  const auto& [topLeft, topRight, bottomRight, bottomLeft] = fitting.radius;
  const int corner = std::max({topLeft, topRight, bottomRight, bottomLeft});
  const int end = std::min(rect.Bottom, clip_.Bottom);
  for (int y = std::max(rect.Top, clip_.Top); y < end; ++y) {
    const int fromTop = y - rect.Top;
    const int fromBottom = rect.Bottom - 1 - y;
    if (rim && std::min(fromTop, fromBottom) >= corner + rim) {
      FillRow(y, rect.Left, rect.Left + rim, rect, tint);
      FillRow(y, rect.Right - rim, rect.Right, rect, tint);
      continue;
    }
    const int left = fromTop < topLeft ? topLeft : fromBottom < bottomLeft ? bottomLeft : 0;
    const int right = fromTop < topRight ? topRight : fromBottom < bottomRight ? bottomRight : 0;
    FillRow(y, rect.Left + left, rect.Right - right, rect, tint);
  }
  BlendCorners(rect, fitting, tint, false);
}

void ThemePainter::Box(const TRect& rect, Tones::Color border, const Tint& inside,
                       const Corners& corners, int borderWidth) {
  Fill(rect, border, corners, borderWidth);
  TRect inner = rect;
  InflateRect(inner, -borderWidth, -borderWidth);
  Fill(inner, inside, corners.Inside(borderWidth));
}

void ThemePainter::Frame(const TRect& area, Tones::Color border, const Corners& corners) {
  if (area.IsEmpty()) return;
  TRect rect = area;
  OffsetRect(rect, origin_.X, origin_.Y);
  const Corners fitting = corners.Within(rect);
  const auto& [topLeft, topRight, bottomRight, bottomLeft] = fitting.radius;
  FillRow(rect.Top, rect.Left + topLeft, rect.Right - topRight, rect, border);
  FillRow(rect.Bottom - 1, rect.Left + bottomLeft, rect.Right - bottomRight, rect, border);
  // Often only a small part is wanted of a large one.
  const int end = std::min(rect.Bottom - 1, clip_.Bottom);
  for (int y = std::max(rect.Top + 1, clip_.Top); y < end; ++y) {
    if (y >= rect.Top + topLeft && y < rect.Bottom - bottomLeft)
      FillRow(y, rect.Left, rect.Left + 1, rect, border);
    if (y >= rect.Top + topRight && y < rect.Bottom - bottomRight)
      FillRow(y, rect.Right - 1, rect.Right, rect, border);
  }
  BlendCorners(rect, fitting, border, true);
}

void ThemePainter::Shape(const ThemeShape& shape, TPoint at, Tones::Color color) {
  TRect rect = Bounds(at.X + origin_.X, at.Y + origin_.Y, shape.Width(), shape.Height());
  TRect visible;
  if (!IntersectRect(visible, rect, clip_)) return;
  for (int y = visible.Top; y < visible.Bottom; ++y) {
    std::uint32_t* row = buffer_.pixels + static_cast<std::ptrdiff_t>(y) * buffer_.stride;
    const std::uint8_t* coverage = shape.Row(y - rect.Top);
    for (int x = visible.Left; x < visible.Right; ++x)
      Blend(row[x], kOpaque | color, coverage[x - rect.Left]);
  }
}

void ThemePainter::ShapeCentred(const ThemeShape& shape, const TRect& rect, Tones::Color color) {
  Shape(shape,
        {rect.Left + (rect.Width() - shape.Width()) / 2,
         rect.Top + (rect.Height() - shape.Height()) / 2},
        color);
}
