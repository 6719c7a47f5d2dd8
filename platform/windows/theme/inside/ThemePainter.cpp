#include "ThemePainter.h"

#include "RasterOperations.h"

namespace {

constexpr int kMaxRadius = 8;

// How much of each pixel a quarter disc covers, its centre at the bottom right.
struct RoundCorner {
  std::uint8_t coverage[kMaxRadius][kMaxRadius];
  // In each row, the first pixel that it touches and the first that it covers whole.
  std::uint8_t touched[kMaxRadius];
  std::uint8_t whole[kMaxRadius];
};

constexpr RoundCorner MakeCorner(int radius) {
  constexpr int kSamples = 16;
  RoundCorner result{};
  const int limit = radius * kSamples * 2;
  for (int y = 0; y < radius; ++y) {
    for (int x = 0; x < radius; ++x) {
      int inside = 0;
      for (int i = 0; i < kSamples; ++i)
        for (int j = 0; j < kSamples; ++j) {
          const int dx = limit - (x * kSamples + i) * 2 - 1;
          const int dy = limit - (y * kSamples + j) * 2 - 1;
          inside += dx * dx + dy * dy <= limit * limit;
        }
      const int coverage = inside * 255 / (kSamples * kSamples);
      result.coverage[y][x] = static_cast<std::uint8_t>(coverage);
      result.touched[y] = static_cast<std::uint8_t>(result.touched[y] + (coverage == 0));
      result.whole[y] = static_cast<std::uint8_t>(result.whole[y] + (coverage < 255));
    }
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

// A row of a shape where it ends at a corner.
struct RoundEnd {
  int touched = 0;
  int whole = 0;
  const std::uint8_t* coverage = nullptr;
};

RoundEnd EndAt(int radius, int row) {
  if (row >= radius) return {};
  const RoundCorner& corner = kCorners[radius];
  return {corner.touched[row], corner.whole[row], corner.coverage[row]};
}

constexpr std::uint32_t kOpaque = 0xFF000000;

constexpr std::uint32_t Mix(std::uint32_t ground, std::uint32_t color, int share, int of) {
  std::uint32_t result = 0;
  for (int shift = 0; shift < 24; shift += 8) {
    const int a = static_cast<int>(ground >> shift & 255);
    const int b = static_cast<int>(color >> shift & 255);
    result |= static_cast<std::uint32_t>((a * (of - share) + b * share + of / 2) / of) << shift;
  }
  return result;
}

inline std::uint32_t TintAt(const Tint& tint, int position, int length) {
  if (tint.from == tint.to) return kOpaque | tint.from;
  return kOpaque | Mix(tint.from, tint.to, 2 * position + 1, 2 * length);
}

// As Mix, of 255, with two channels in each step.
inline std::uint32_t MixCovered(std::uint32_t ground, std::uint32_t color, std::uint32_t coverage) {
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
  OffsetRect(part, origin_);
  IntersectRect(result.clip_, clip_, part);
  return result;
}

void ThemePainter::FillRows(const TRect& area, const TRect& whole, const Tint& tint) {
  TRect seen;
  if (!IntersectRect(seen, area, clip_)) return;
  for (int y = seen.Top; y < seen.Bottom; ++y) {
    std::uint32_t* const row = Row(y);
    if (tint.sideways)
      for (int x = seen.Left; x < seen.Right; ++x)
        row[x] = TintAt(tint, x - whole.Left, whole.Width());
    else
      FillRun(row + seen.Left, row + seen.Right, TintAt(tint, y - whole.Top, whole.Height()));
  }
}

// A row that ends at two corners; `depth` counts from the nearest edge.
void ThemePainter::FillRounded(int y, int depth, int leftRadius, int rightRadius,
                               const TRect& whole, const Tint& tint) {
  if (y < clip_.Top || y >= clip_.Bottom) return;
  const RoundEnd left = EndAt(leftRadius, depth);
  const RoundEnd right = EndAt(rightRadius, depth);
  const std::uint32_t color = TintAt(tint, y - whole.Top, whole.Height());
  std::uint32_t* const row = Row(y);
  const int from = std::max(whole.Left + left.whole, clip_.Left);
  const int to = std::min(whole.Right - right.whole, clip_.Right);
  if (from < to) FillRun(row + from, row + to, color);
  const auto blend = [&](int x, std::uint8_t coverage) {
    if (x >= clip_.Left && x < clip_.Right) row[x] = MixCovered(row[x], color, coverage);
  };
  for (int i = left.touched; i < left.whole; ++i) blend(whole.Left + i, left.coverage[i]);
  for (int i = right.touched; i < right.whole; ++i) blend(whole.Right - 1 - i, right.coverage[i]);
}

void ThemePainter::Fill(const TRect& area, const Tint& tint, const Corners& corners, int rim) {
  TRect rect = area;
  OffsetRect(rect, origin_);
  const auto [topLeft, topRight, bottomRight, bottomLeft] = corners.Within(rect).radius;
  const int corner = std::max({topLeft, topRight, bottomRight, bottomLeft});
  for (int i = 0; i < corner; ++i) {
    FillRounded(rect.Top + i, i, topLeft, topRight, rect, tint);
    FillRounded(rect.Bottom - 1 - i, i, bottomLeft, bottomRight, rect, tint);
  }
  TRect sides{rect.Left, rect.Top + corner, rect.Right, rect.Bottom - corner};
  if (!rim || sides.Height() <= 2 * rim) return FillRows(sides, rect, tint);
  FillRows({sides.Left, sides.Top, sides.Right, sides.Top + rim}, rect, tint);
  FillRows({sides.Left, sides.Bottom - rim, sides.Right, sides.Bottom}, rect, tint);
  InflateRect(sides, 0, -rim);
  FillRows({sides.Left, sides.Top, sides.Left + rim, sides.Bottom}, rect, tint);
  FillRows({sides.Right - rim, sides.Top, sides.Right, sides.Bottom}, rect, tint);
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
  OffsetRect(rect, origin_);
  const Corners fitting = corners.Within(rect);
  const auto& [topLeft, topRight, bottomRight, bottomLeft] = fitting.radius;
  const auto line = [&](const TRect& part) { FillRows(part, rect, border); };
  line({rect.Left + topLeft, rect.Top, rect.Right - topRight, rect.Top + 1});
  line({rect.Left + bottomLeft, rect.Bottom - 1, rect.Right - bottomRight, rect.Bottom});
  line({rect.Left, rect.Top + std::max(topLeft, 1), rect.Left + 1,
        rect.Bottom - std::max(bottomLeft, 1)});
  line({rect.Right - 1, rect.Top + std::max(topRight, 1), rect.Right,
        rect.Bottom - std::max(bottomRight, 1)});
  for (int corner = 0; corner < 4; ++corner) {
    const int radius = fitting.radius[corner];
    for (int i = 0; i < radius; ++i)
      for (int j = 0; j < radius; ++j) {
        int coverage = kCorners[radius].coverage[i][j];
        if (i && j) coverage -= kCorners[radius - 1].coverage[i - 1][j - 1];
        const TPoint at{corner == 1 || corner == 2 ? rect.Right - 1 - j : rect.Left + j,
                        corner >= 2 ? rect.Bottom - 1 - i : rect.Top + i};
        if (PtInRect(clip_, at)) Blend(Row(at.Y)[at.X], kOpaque | border, coverage);
      }
  }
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
