#include "Figures.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <numbers>

#include "Artist.h"
#include "PathRecorder.h"

namespace {

std::vector<TPoint> ToTarget(const DeviceContext& dc, std::span<const TPoint> points) {
  const TPoint shift = dc.Shift();
  std::vector<TPoint> moved;
  moved.reserve(points.size() + 1);
  for (const TPoint& p : points) moved.push_back(Moved(p, shift));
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
        first_(RayTo(start)),
        last_(RayTo(end)),
        start_(AngleOf(first_.x, first_.y)),
        sweep_(AngleOf(last_.x, last_.y) - start_) {
    if (sweep_ <= 0) sweep_ += 2 * std::numbers::pi;
  }
  bool Holds(int x, int y) const {
    const Ray ray = RayTo({x, y});
    if (sweep_ > std::numbers::pi) return !(IsLeft(last_, ray) && IsLeft(ray, first_));
    return !IsLeft(ray, first_) && !IsLeft(last_, ray);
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
  struct Ray {
    double x;
    double y;
  };
  Ray RayTo(TPoint p) const { return {p.X - middleX_, p.Y - middleY_}; }
  // Whether b lies counter-clockwise of a, by less than half a turn.
  static bool IsLeft(Ray a, Ray b) { return a.y * b.x > a.x * b.y; }

  double middleX_;
  double middleY_;
  Ray first_;
  Ray last_;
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
      for (int i = 0; i < ellipse.height; ++i) {
        const int y = r.Top + i;
        const int inset = ellipse.inset[static_cast<std::size_t>(i)];
        for (int x = r.Left + inset; x < r.Right - inset; ++x) {
          const int left = x;
          while (x < r.Right - inset && sector.Holds(x, y)) ++x;
          if (x > left) artist.Fill({y, left, x});
        }
      }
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
  scope.Plot(x + shift.X, y + shift.Y, ToPixel(color), kCopyPen);
  return true;
}
