#include "Figures.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <numbers>

#include "DrawScope.h"
#include "PathRecorder.h"

namespace {

// Beyond any target; products of two such numbers fit 64 bits.
constexpr int kFar = 1 << 28;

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

// One figure being drawn with the pen and brush of its context.
class Artist {
 public:
  explicit Artist(DeviceContext& dc)
      : dc_(dc),
        scope_(dc),
        pen_(*dc.state.pen.Get()),
        penInk_(ToPixel(pen_.record.lopnColor)),
        brush_(dc, dc.state.brush.Get()),
        mode_(TruthTable::OfMode(dc.state.rasterMode)),
        dashes_(DashesOf(pen_.record.lopnStyle)) {}

  explicit operator bool() const { return static_cast<bool>(scope_); }
  bool HasPen() const { return pen_.record.lopnStyle != PS_NULL; }
  bool HasBrush() const { return !brush_.IsClear(); }
  const TRect& Limits() const { return scope_.Limits(); }

  void Fill(const PixelSpan& span) { scope_.Span(span, brush_, mode_); }
  void Outline(const PixelSpan& span) { scope_.Span(span, penInk_, mode_); }

  // Through points in the target's pixels, without the last one.
  void Lines(std::span<const TPoint> points) {
    if (!HasPen()) return;
    if (!pen_.IsThin()) return Stroke([&](cairo_t* cairo) { AddPath(cairo, points); });
    for (std::size_t i = 0; i + 1 < points.size(); ++i) Line(points[i], points[i + 1]);
  }

  // With a wide pen; `path` draws in the target's pixels.
  void Stroke(const std::function<void(cairo_t*)>& path) {
    scope_.Stencil(
        [&](cairo_t* cairo) {
          path(cairo);
          SetPen(cairo);
          cairo_stroke(cairo);
        },
        penInk_, mode_);
  }
  // Whether outlines can be drawn pixel by pixel, in any order.
  bool IsPlain() const { return pen_.IsThin() && dashes_.empty(); }

 private:
  static void AddPath(cairo_t* cairo, std::span<const TPoint> points) {
    for (const TPoint& p : points) cairo_line_to(cairo, p.X, p.Y);
    if (points.size() > 2 && points.front() == points.back()) cairo_close_path(cairo);
  }

  void SetPen(cairo_t* cairo) const {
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

  void Line(TPoint a, TPoint b) {
    const auto near = [](int value) { return std::clamp(value, -kFar, kFar); };
    a = {near(a.X), near(a.Y)};
    b = {near(b.X), near(b.Y)};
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

  // Steps along the longer side `m` from m0 to m1 exclusive, inside [low, high). The line is the
  // same in both directions: half-way between two pixels it takes the smaller coordinate.
  template <class Plot>
  static void Walk(int m0, int n0, int m1, int n1, int low, int high, Plot plot) {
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

  void Dot(int x, int y, int step) {
    if (dashes_.empty() || IsDash(phase_ + step))
      scope_.Plot(x, y, ToPixel(pen_.record.lopnColor), mode_);
    else if (dc_.state.backMode == OPAQUE)
      scope_.Plot(x, y, dc_.state.backColor, mode_);
  }

  bool IsDash(std::int64_t step) const {
    int total = 0;
    for (int length : dashes_) total += length;
    int rest = static_cast<int>(step % total);
    for (std::size_t i = 0; i < dashes_.size(); ++i) {
      rest -= dashes_[i];
      if (rest < 0) return i % 2 == 0;
    }
    return true;
  }

  DeviceContext& dc_;
  DrawScope scope_;
  const GdiPen& pen_;
  Ink penInk_;
  Ink brush_;
  TruthTable mode_;
  std::span<const int> dashes_;
  std::int64_t phase_ = 0;
};

std::vector<TPoint> ToTarget(const DeviceContext& dc, std::span<const TPoint> points) {
  const TPoint shift = dc.Shift();
  std::vector<TPoint> moved;
  moved.reserve(points.size() + 1);
  for (const TPoint& p : points) moved.push_back({p.X + shift.X, p.Y + shift.Y});
  return moved;
}

// An angle's place on the way around, 0 to 2π counter-clockwise from the right.
double AngleOf(double x, double y) {
  const double angle = std::atan2(-y, x);
  return angle < 0 ? angle + 2 * std::numbers::pi : angle;
}

// The part of an ellipse between two rays.
class Sector {
 public:
  Sector(const TRect& box, TPoint start, TPoint end)
      : middleX_((box.Left + box.Right - 1) / 2.0),
        middleY_((box.Top + box.Bottom - 1) / 2.0),
        start_(AngleOf(start.X - middleX_, start.Y - middleY_)),
        sweep_(AngleOf(end.X - middleX_, end.Y - middleY_) - start_) {
    if (sweep_ <= 0) sweep_ += 2 * std::numbers::pi;
  }
  bool Holds(int x, int y) const {
    double angle = AngleOf(x - middleX_, y - middleY_) - start_;
    if (angle < 0) angle += 2 * std::numbers::pi;
    return angle <= sweep_;
  }
  TPoint OnEllipse(const TRect& box, bool atEnd) const {
    const double angle = atEnd ? start_ + sweep_ : start_;
    // Where the ray meets the ellipse, which need not be a circle.
    const double a = (box.Width() - 1) / 2.0;
    const double b = (box.Height() - 1) / 2.0;
    const double reach =
        a * b / std::max(std::hypot(b * std::cos(angle), a * std::sin(angle)), 1e-9);
    return {static_cast<int>(std::lrint(middleX_ + reach * std::cos(angle))),
            static_cast<int>(std::lrint(middleY_ - reach * std::sin(angle)))};
  }
  void AddArc(cairo_t* cairo, const TRect& box) const {
    const double a = (box.Width() - 1) / 2.0;
    const double b = (box.Height() - 1) / 2.0;
    constexpr int kSteps = 96;
    for (int i = 0; i <= kSteps; ++i) {
      const double angle = start_ + sweep_ * i / kSteps;
      const double reach =
          a * b / std::max(std::hypot(b * std::cos(angle), a * std::sin(angle)), 1e-9);
      cairo_line_to(cairo, middleX_ + reach * std::cos(angle), middleY_ - reach * std::sin(angle));
    }
  }
  TPoint Middle() const {
    return {static_cast<int>(std::lrint(middleX_)), static_cast<int>(std::lrint(middleY_))};
  }

 private:
  double middleX_;
  double middleY_;
  double start_;
  double sweep_;
};

// Calls row(span) for the outline's pixels, each once.
template <class Row>
void ForOutline(const RoundBox& box, TPoint at, Row row) {
  for (int i = 0; i < box.height; ++i) {
    const int in = box.inset[static_cast<std::size_t>(i)];
    const int end = std::min(box.OutlineEnd(i), (box.width + 1) / 2);
    const int y = at.Y + i;
    const int left = at.X + end;
    const int right = std::max(left, at.X + box.width - end);
    row(PixelSpan{y, at.X + in, left});
    row(PixelSpan{y, right, at.X + box.width - in});
  }
}

void AddRoundBox(cairo_t* cairo, const TRect& r, double rx, double ry) {
  const double right = r.Right - 1;
  const double bottom = r.Bottom - 1;
  rx = std::min(rx, (right - r.Left) / 2);
  ry = std::min(ry, (bottom - r.Top) / 2);
  const auto corner = [&](double x, double y, double from) {
    if (rx <= 0 || ry <= 0) return cairo_line_to(cairo, x, y);
    cairo_save(cairo);
    cairo_translate(cairo, x, y);
    cairo_scale(cairo, rx, ry);
    cairo_arc(cairo, 0, 0, 1, from, from + std::numbers::pi / 2);
    cairo_restore(cairo);
  };
  const double quarter = std::numbers::pi / 2;
  cairo_new_sub_path(cairo);
  corner(r.Left + rx, r.Top + ry, 2 * quarter);
  corner(right - rx, r.Top + ry, 3 * quarter);
  corner(right - rx, bottom - ry, 0);
  corner(r.Left + rx, bottom - ry, quarter);
  cairo_close_path(cairo);
}

TRect Ordered(const TRect& r) {
  return {std::min(r.Left, r.Right), std::min(r.Top, r.Bottom), std::max(r.Left, r.Right),
          std::max(r.Top, r.Bottom)};
}

bool DrawRoundBox(HDC handle, const TRect& rect, int cornerWidth, int cornerHeight) {
  DeviceContext* dc = FindDC(handle);
  if (!dc) return false;
  TRect r = dc->ToTarget(Ordered(rect));
  if (r.IsEmpty()) return true;
  if (dc->path) {
    dc->path->Add(
        [&](cairo_t* cairo) { AddRoundBox(cairo, r, cornerWidth / 2.0, cornerHeight / 2.0); });
    return true;
  }
  Artist artist(*dc);
  if (!artist) return true;
  // Without an outline a figure ends where its inside does.
  if (!artist.HasPen()) r = {r.Left, r.Top, r.Right - 1, r.Bottom - 1};
  if (r.IsEmpty()) return true;
  const RoundBox box(r.Width(), r.Height(), cornerWidth, cornerHeight);
  const TPoint at{r.Left, r.Top};
  if (artist.HasBrush()) {
    const bool outlined = artist.HasPen() && artist.IsPlain();
    for (int i = 0; i < box.height; ++i) {
      // The outline's pixels are the pen's alone, so that modes like XOR touch each once.
      const int in = outlined ? box.OutlineEnd(i) : box.inset[static_cast<std::size_t>(i)];
      artist.Fill({at.Y + i, at.X + in, at.X + box.width - in});
    }
  }
  if (!artist.HasPen()) return true;
  if (artist.IsPlain())
    ForOutline(box, at, [&](const PixelSpan& span) { artist.Outline(span); });
  else
    artist.Stroke([&](cairo_t* cairo) {
      AddRoundBox(cairo, r, (cornerWidth - 1) / 2.0, (cornerHeight - 1) / 2.0);
    });
  return true;
}

}  // namespace

TPoint MoveToEx(HDC handle, int x, int y) {
  DeviceContext* dc = FindDC(handle);
  return dc ? std::exchange(dc->state.position, TPoint{x, y}) : TPoint();
}

bool LineTo(HDC handle, int x, int y) {
  DeviceContext* dc = FindDC(handle);
  if (!dc) return false;
  const TPoint points[] = {dc->state.position, {x, y}};
  dc->state.position = {x, y};
  return Polyline(handle, points);
}

bool Polyline(HDC handle, std::span<const TPoint> points) {
  DeviceContext* dc = FindDC(handle);
  if (!dc || points.size() < 2) return false;
  const std::vector<TPoint> moved = ToTarget(*dc, points);
  if (dc->path) {
    dc->path->AddLines(moved, false);
    return true;
  }
  Artist artist(*dc);
  if (artist) artist.Lines(moved);
  return true;
}

bool Polygon(HDC handle, std::span<const TPoint> points) {
  DeviceContext* dc = FindDC(handle);
  if (!dc || points.size() < 2) return false;
  std::vector<TPoint> moved = ToTarget(*dc, points);
  if (dc->path) {
    dc->path->AddLines(moved, true);
    return true;
  }
  Artist artist(*dc);
  if (!artist) return true;
  if (artist.HasBrush()) {
    const Contour contour = ToContour(moved);
    for (const PixelSpan& span : FillContours({&contour, 1}, ALTERNATE, artist.Limits()))
      artist.Fill(span);
  }
  if (moved.front() != moved.back()) moved.push_back(moved.front());
  artist.Lines(moved);
  return true;
}

bool Rectangle(HDC dc, int left, int top, int right, int bottom) {
  return DrawRoundBox(dc, {left, top, right, bottom}, 0, 0);
}

bool RoundRect(HDC dc, int left, int top, int right, int bottom, int ellipseWidth,
               int ellipseHeight) {
  // The corner's ellipse is measured along the middle of its outline.
  return DrawRoundBox(dc, {left, top, right, bottom}, ellipseWidth + 1, ellipseHeight + 1);
}

bool Ellipse(HDC dc, int left, int top, int right, int bottom) {
  return DrawRoundBox(dc, {left, top, right, bottom}, std::abs(right - left),
                      std::abs(bottom - top));
}

bool Arc(HDC handle, const TRect& box, TPoint start, TPoint end) {
  DeviceContext* dc = FindDC(handle);
  if (!dc) return false;
  const TRect r = dc->ToTarget(Ordered(box));
  const std::vector<TPoint> rays = ToTarget(*dc, std::vector<TPoint>{start, end});
  Artist artist(*dc);
  if (!artist || r.IsEmpty() || !artist.HasPen()) return true;
  const Sector sector(r, rays[0], rays[1]);
  if (!artist.IsPlain()) {
    artist.Stroke([&](cairo_t* cairo) { sector.AddArc(cairo, r); });
    return true;
  }
  ForOutline(RoundBox::Ellipse(r.Width(), r.Height()), {r.Left, r.Top}, [&](PixelSpan span) {
    for (int x = span.left; x < span.right; ++x)
      if (sector.Holds(x, span.y)) artist.Outline({span.y, x, x + 1});
  });
  return true;
}

bool Pie(HDC handle, const TRect& box, TPoint start, TPoint end) {
  DeviceContext* dc = FindDC(handle);
  if (!dc) return false;
  const TRect r = dc->ToTarget(Ordered(box));
  const std::vector<TPoint> rays = ToTarget(*dc, std::vector<TPoint>{start, end});
  if (r.IsEmpty()) return true;
  const Sector sector(r, rays[0], rays[1]);
  {
    Artist artist(*dc);
    if (!artist) return true;
    if (artist.HasBrush()) {
      const RoundBox ellipse = RoundBox::Ellipse(r.Width(), r.Height());
      for (int i = 0; i < ellipse.height; ++i)
        for (int x = ellipse.inset[static_cast<std::size_t>(i)];
             x < r.Width() - ellipse.inset[static_cast<std::size_t>(i)]; ++x)
          if (sector.Holds(r.Left + x, r.Top + i))
            artist.Fill({r.Top + i, r.Left + x, r.Left + x + 1});
    }
    const TPoint rim[] = {sector.OnEllipse(r, false), sector.Middle(), sector.OnEllipse(r, true)};
    artist.Lines(rim);
  }
  return Arc(handle, box, start, end);
}

COLORREF GetPixel(HDC handle, int x, int y) {
  DeviceContext* dc = FindDC(handle);
  if (!dc || !dc->Target()) return CLR_INVALID;
  const PixelBuffer buffer = dc->Target()->Pixels();
  const TPoint shift = dc->Shift();
  const TPoint p{x + shift.X, y + shift.Y};
  if (!dc->Visible(buffer).Contains(p)) return CLR_INVALID;
  return FromPixel(buffer.pixels[std::ptrdiff_t{p.Y} * buffer.stride + p.X]);
}

bool SetPixel(HDC handle, int x, int y, COLORREF color) {
  DeviceContext* dc = FindDC(handle);
  if (!dc) return false;
  const TPoint shift = dc->Shift();
  DrawScope scope(*dc);
  scope.Plot(x + shift.X, y + shift.Y, ToPixel(color), TruthTable::OfMode(R2_COPYPEN));
  return true;
}
