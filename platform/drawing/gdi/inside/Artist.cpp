#include "Artist.h"

#include <algorithm>
#include <cstdlib>

namespace {

// Lengths of dashes and gaps of thin pens, in pixels.
std::span<const int> DashesOf(PenStyle style) {
  static constexpr int dash[] = {9, 4};
  static constexpr int dot[] = {2, 2};
  static constexpr int dashDot[] = {9, 3, 2, 3};
  static constexpr int dashDotDot[] = {9, 3, 2, 3, 2, 3};
  switch (style) {
    case PS_DASH:
      return dash;
    case PS_DOT:
      return dot;
    case PS_DASHDOT:
      return dashDot;
    case PS_DASHDOTDOT:
      return dashDotDot;
    default:
      return {};
  }
}

void AddPath(cairo_t* cairo, std::span<const TPoint> points) {
  for (const TPoint& p : points) cairo_line_to(cairo, p.X, p.Y);
  if (points.size() > 2 && points.front() == points.back()) cairo_close_path(cairo);
}

// Steps along the longer side `m` from m0 to m1 exclusive, inside [low, high). The line is the
// same in both directions: half-way between two pixels it takes the smaller coordinate.
template <class Plot>
void Walk(int m0, int n0, int m1, int n1, int low, int high, Plot plot) {
  const bool back = m1 < m0;
  const std::int64_t length = std::abs(m1 - m0);
  const std::int64_t rise = back ? n0 - n1 : n1 - n0;
  const int start = back ? m1 : m0;
  const int base = back ? n1 : n0;
  const int first = std::max(back ? m1 + 1 : m0, low);
  const int last = std::min(back ? m0 + 1 : m1, high);
  if (first >= last) return;
  // n = ceil(rise · k / length - 1/2), kept as a quotient and a rest.
  const std::int64_t upper = 2 * rise * (first - start) - length;
  std::int64_t n = upper / (2 * length);
  if (upper > n * 2 * length) ++n;
  std::int64_t rest = n * 2 * length - upper;  // in [0, 2 · length)
  for (int m = first; m < last; ++m) {
    plot(m, base + static_cast<int>(n), std::abs(m - m0));
    rest -= 2 * rise;
    if (rest < 0) {
      rest += 2 * length;
      ++n;
    } else if (rest >= 2 * length) {
      rest -= 2 * length;
      --n;
    }
  }
}

}  // namespace

Artist::Artist(DeviceContext& dc)
    : dc_(dc),
      scope_(dc),
      pen_(*dc.state.pen.Get()),
      penInk_(ToPixel(pen_.record.lopnColor)),
      brush_(dc, dc.state.brush.Get()),
      mode_(TruthTable::OfMode(dc.state.rasterMode)),
      dashes_(DashesOf(pen_.record.lopnStyle)) {}

void Artist::Lines(std::span<const TPoint> points) {
  if (!HasPen()) return;
  if (!pen_.IsThin()) return Stroke([&](cairo_t* cairo) { AddPath(cairo, points); });
  for (std::size_t i = 0; i + 1 < points.size(); ++i) Line(points[i], points[i + 1]);
}

void Artist::Stroke(const std::function<void(cairo_t*)>& path) {
  scope_.Stencil(
      [&](cairo_t* cairo) {
        path(cairo);
        SetPen(cairo);
        cairo_stroke(cairo);
      },
      penInk_, mode_);
}

void Artist::SetPen(cairo_t* cairo) const {
  const double width = std::max(pen_.record.lopnWidth, 1);
  cairo_set_line_width(cairo, width);
  cairo_set_line_cap(cairo, pen_.cap == PS_ENDCAP_ROUND    ? CAIRO_LINE_CAP_ROUND
                            : pen_.cap == PS_ENDCAP_SQUARE ? CAIRO_LINE_CAP_SQUARE
                                                           : CAIRO_LINE_CAP_BUTT);
  cairo_set_line_join(cairo, pen_.join == PS_JOIN_ROUND   ? CAIRO_LINE_JOIN_ROUND
                             : pen_.join == PS_JOIN_BEVEL ? CAIRO_LINE_JOIN_BEVEL
                                                          : CAIRO_LINE_JOIN_MITER);
  double lengths[6];
  for (std::size_t i = 0; i < dashes_.size(); ++i) lengths[i] = dashes_[i] * width;
  cairo_set_dash(cairo, lengths, static_cast<int>(dashes_.size()), 0);
}

void Artist::Line(TPoint a, TPoint b) {
  if (dashes_.empty() && a.Y == b.Y) {
    const int left = a.X < b.X ? a.X : b.X + 1;
    return Outline({a.Y, left, left + std::abs(b.X - a.X)});
  }
  if (dashes_.empty() && a.X == b.X) {
    const int top = a.Y < b.Y ? a.Y : b.Y + 1;
    return scope_.Rect({a.X, top, a.X + 1, top + std::abs(b.Y - a.Y)}, penInk_, mode_);
  }
  const bool steep = std::abs(b.Y - a.Y) > std::abs(b.X - a.X);
  if (steep)
    Walk(a.Y, a.X, b.Y, b.X, Limits().Top, Limits().Bottom,
         [this](int y, int x, int step) { Dot(x, y, step); });
  else
    Walk(a.X, a.Y, b.X, b.Y, Limits().Left, Limits().Right,
         [this](int x, int y, int step) { Dot(x, y, step); });
  phase_ += std::max(std::abs(b.X - a.X), std::abs(b.Y - a.Y));
}

void Artist::Dot(int x, int y, int step) {
  if (dashes_.empty() || IsDash(phase_ + step))
    scope_.Plot(x, y, ToPixel(pen_.record.lopnColor), mode_);
  else if (dc_.state.backMode == OPAQUE)
    scope_.Plot(x, y, dc_.state.backColor, mode_);
}

bool Artist::IsDash(std::int64_t step) const {
  int total = 0;
  for (int length : dashes_) total += length;
  int rest = static_cast<int>(step % total);
  for (std::size_t i = 0; i < dashes_.size(); ++i) {
    rest -= dashes_[i];
    if (rest < 0) return i % 2 == 0;
  }
  return true;
}
