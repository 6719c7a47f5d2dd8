#include "TCanvas3D.h"

#include <cmath>
#include <numbers>

#include "ChartColors.h"
#include "ChartGeometry.h"
#include "HtmlText.h"
#include "Numbers.h"
#include "TBitmap.h"
#include "TCanvas.h"

namespace {

struct Turn {
  explicit Turn(int degrees)
      : cosine(std::cos(degrees * std::numbers::pi / 180)),
        sine(std::sin(degrees * std::numbers::pi / 180)) {}
  double cosine;
  double sine;
};

}  // namespace

// --- Projection ---

void TCanvas3D::SetView(TView3DOptions* options, bool view3D) {
  options_ = options;
  view3D_ = view3D;
  int scale = 100;
  if (options && options->ZoomText() != ztNo) {
    scale = options->FontZoom();
    if (view3D && !options->Orthogonal()) scale = scale * options->Zoom() / 100;
  }
  SetFontScale(scale);
}

void TCanvas3D::SetProjection(int depthWidth, int depthHeight, const TRect& plotRect) {
  depthWidth_ = depthWidth;
  depthHeight_ = depthHeight;
  plotRect_ = plotRect;
}

// Parallel lines stay parallel: what is further away is as large as what is near.
TPoint TCanvas3D::ProjectPoint(TPoint point, int z) const {
  if (!view3D_ || !options_) return point;
  if (options_->Orthogonal()) {
    const int up = depthWidth_ ? MulDiv(z, depthHeight_, depthWidth_) : 0;
    return {point.X + (options_->OrthoAngle() > 90 ? -z : z), point.Y - up};
  }
  const Turn rotation(options_->Rotation());
  const Turn elevation(options_->Elevation());
  const double centerX = (plotRect_.Left + plotRect_.Right) / 2.0;
  const double centerY = (plotRect_.Top + plotRect_.Bottom) / 2.0;
  const double x = point.X - centerX;
  const double y = point.Y - centerY;
  const double depth = z - depthWidth_ / 2.0;
  const double away = x * rotation.sine + depth * rotation.cosine;
  const double zoom = options_->Zoom() / 100.0;
  return {Round(centerX + zoom * (x * rotation.cosine - depth * rotation.sine)),
          Round(centerY + zoom * (y * elevation.cosine + away * elevation.sine))};
}

TPoint TCanvas3D::UnprojectPoint(TPoint screen, int z) const {
  if (!view3D_ || !options_) return screen;
  if (options_->Orthogonal()) {
    const TPoint moved = ProjectPoint({0, 0}, z);
    return screen - moved;
  }
  const Turn rotation(options_->Rotation());
  const Turn elevation(options_->Elevation());
  const double zoom = std::max(options_->Zoom(), 1) / 100.0;
  const double centerX = (plotRect_.Left + plotRect_.Right) / 2.0;
  const double centerY = (plotRect_.Top + plotRect_.Bottom) / 2.0;
  const double depth = z - depthWidth_ / 2.0;
  // Seen from the side, a face has no inside to be clicked.
  const auto nonZero = [](double value) { return std::abs(value) < 1e-6 ? 1e-6 : value; };
  const double x = ((screen.X - centerX) / zoom + depth * rotation.sine) / nonZero(rotation.cosine);
  const double away = x * rotation.sine + depth * rotation.cosine;
  const double y =
      ((screen.Y - centerY) / zoom - away * elevation.sine) / nonZero(elevation.cosine);
  return {Round(centerX + x), Round(centerY + y)};
}

TRect TCanvas3D::ProjectRect(const TRect& rect, int z) const {
  const TPoint topLeft = ProjectPoint(rect.Left, rect.Top, z);
  const TPoint bottomRight = ProjectPoint(rect.Right, rect.Bottom, z);
  // Turned around, left lies on the right.
  return {std::min(topLeft.X, bottomRight.X), std::min(topLeft.Y, bottomRight.Y),
          std::max(topLeft.X, bottomRight.X), std::max(topLeft.Y, bottomRight.Y)};
}

std::array<TPoint, 4> TCanvas3D::ProjectCorners(const TRect& rect, int z) const {
  return {ProjectPoint(rect.Left, rect.Top, z), ProjectPoint(rect.Right, rect.Top, z),
          ProjectPoint(rect.Right, rect.Bottom, z), ProjectPoint(rect.Left, rect.Bottom, z)};
}

bool TCanvas3D::IsBackFacing(TPoint a, TPoint b, TPoint c) {
  const auto cross = std::int64_t{b.X - a.X} * (c.Y - a.Y) - std::int64_t{b.Y - a.Y} * (c.X - a.X);
  return cross > 0;
}

// --- Lines ---

void TCanvas3D::MoveTo3D(int x, int y, int z) {
  const TPoint point = ProjectPoint(x, y, z);
  MoveTo(point.X, point.Y);
}

void TCanvas3D::LineTo3D(int x, int y, int z) {
  const TPoint point = ProjectPoint(x, y, z);
  LineTo(point.X, point.Y);
}

void TCanvas3D::LineWithZ(int x0, int y0, int x1, int y1, int z) {
  MoveTo3D(x0, y0, z);
  LineTo3D(x1, y1, z);
}

void TCanvas3D::ZLine3D(int x, int y, int z0, int z1) {
  MoveTo3D(x, y, z0);
  LineTo3D(x, y, z1);
}

void TCanvas3D::Pixel3D(int x, int y, int z, TColor color) {
  const TPoint point = ProjectPoint(x, y, z);
  SetPixel(point.X, point.Y, color);
}

void TCanvas3D::Arrow(bool filled, TPoint from, TPoint to, int z, int headWidth, int headHeight) {
  from = ProjectPoint(from, z);
  to = ProjectPoint(to, z);
  const double dx = to.X - from.X;
  const double dy = to.Y - from.Y;
  const double length = std::hypot(dx, dy);
  if (length == 0) return;
  // The head's two corners lie beside the line.
  const auto corner = [&](double side) {
    return TPoint{Round(to.X - (dx * headHeight + dy * side * headWidth / 2) / length),
                  Round(to.Y - (dy * headHeight - dx * side * headWidth / 2) / length)};
  };
  const TPoint left = corner(1);
  const TPoint right = corner(-1);
  if (filled) {
    Line(from.X, from.Y, (left.X + right.X) / 2, (left.Y + right.Y) / 2);
    const TPoint head[] = {left, to, right};
    return Polygon(head);
  }
  Line(from.X, from.Y, to.X, to.Y);
  const TPoint head[] = {left, to, right};
  Polyline(head);
}

// --- Texts ---

void TCanvas3D::TextOut3D(int x, int y, int z, std::string_view text, bool html) {
  const TPoint point = ProjectPoint(x, y, z);
  DrawHtmlText(this, point.X, point.Y, html, text);
}

void TCanvas3D::RotateLabel3D(int x, int y, double angle, std::string_view text, int z, bool html) {
  const TPoint point = ProjectPoint(x, y, z);
  if (html)
    HtmlTextOut(this, point.X, point.Y, text, angle);
  else
    RotateLabel(point.X, point.Y, angle, text);
}

// --- Flat figures at a depth ---

void TCanvas3D::RectangleWithZ(const TRect& rect, int z) {
  if (IsTurned())
    Polygon(ProjectCorners(rect, z));
  else
    Rectangle(ProjectRect(rect, z));
}

void TCanvas3D::RoundRectWithZ(const TRect& rect, int roundSize, int z) {
  if (IsTurned())
    Polygon(ProjectCorners(rect, z));
  else
    RoundRect(ProjectRect(rect, z), roundSize, roundSize);
}

void TCanvas3D::EllipseWithZ(const TRect& rect, int z) {
  if (!IsTurned()) return Ellipse(ProjectRect(rect, z));
  constexpr int kCorners = 64;
  std::vector<TPoint> points;
  for (int i = 0; i < kCorners; ++i) {
    const double angle = i * 2 * std::numbers::pi / kCorners;
    points.push_back(
        ProjectPoint(Round((rect.Left + rect.Right + rect.Width() * std::cos(angle)) / 2),
                     Round((rect.Top + rect.Bottom + rect.Height() * std::sin(angle)) / 2), z));
  }
  Polygon(points);
}

void TCanvas3D::PolygonWithZ(std::span<const TPoint> points, int z) {
  std::vector<TPoint> projected;
  for (const TPoint point : points) projected.push_back(ProjectPoint(point, z));
  Polygon(projected);
}

void TCanvas3D::RectangleZ(int x, int y0, int y1, int z0, int z1) {
  DepthFaceBetween({x, y0}, {x, y1}, z0, z1);
}

void TCanvas3D::RectangleY(int x0, int x1, int y, int z0, int z1) {
  DepthFaceBetween({x0, y}, {x1, y}, z0, z1);
}

void TCanvas3D::DepthFaceBetween(TPoint a, TPoint b, int z0, int z1) {
  const TPoint corners[] = {ProjectPoint(a, z0), ProjectPoint(b, z0), ProjectPoint(b, z1),
                            ProjectPoint(a, z1)};
  Polygon(corners);
}

void TCanvas3D::PlaneImage(TGraphic* graphic, TPoint topLeft, TPoint topRight, TPoint bottomLeft) {
  if (!graphic || graphic->IsEmpty()) return;
  const TPoint corners[] = {
      topLeft,
      topRight,
      {topRight.X + bottomLeft.X - topLeft.X, topRight.Y + bottomLeft.Y - topLeft.Y},
      bottomLeft};
  TRect bounds = PolygonBoundsRect(corners);
  // Each pixel of the plane shows the one of the picture that lies there.
  const double ax = topRight.X - topLeft.X, ay = topRight.Y - topLeft.Y;
  const double bx = bottomLeft.X - topLeft.X, by = bottomLeft.Y - topLeft.Y;
  const double area = ax * by - ay * bx;
  if (area == 0) return;
  const auto source = MakeOwned<TBitmap>();
  source->Assign(graphic);
  const auto plane = MakeOwned<TBitmap>();
  plane->SetPixelFormat(pf24bit);
  plane->SetSize(bounds.Width(), bounds.Height());
  for (int y = 0; y < plane->Height(); ++y)
    for (int x = 0; x < plane->Width(); ++x) {
      const double px = bounds.Left + x + 0.5 - topLeft.X;
      const double py = bounds.Top + y + 0.5 - topLeft.Y;
      const double across = (px * by - py * bx) / area;
      const double down = (ax * py - ay * px) / area;
      if (across < 0 || across >= 1 || down < 0 || down >= 1) continue;
      plane->ScanLine(y)[x] =
          source->ScanLine(Trunc(down * source->Height()))[Trunc(across * source->Width())];
    }
  ClipToPolygon(corners);
  StretchDraw(bounds, plane.get());
  UnClip();
}

void TCanvas3D::StretchDraw3D(const TRect& rect, TGraphic* graphic, int z) {
  if (!IsTurned()) return StretchDraw(ProjectRect(rect, z), graphic);
  const auto corners = ProjectCorners(rect, z);
  PlaneImage(graphic, corners[0], corners[1], corners[3]);
}

void TCanvas3D::StretchDrawZ(int x, int y0, int y1, int z0, int z1, TGraphic* graphic) {
  PlaneImage(graphic, ProjectPoint(x, y0, z0), ProjectPoint(x, y0, z1), ProjectPoint(x, y1, z0));
}

void TCanvas3D::StretchDrawY(int x0, int x1, int y, int z0, int z1, TGraphic* graphic) {
  PlaneImage(graphic, ProjectPoint(x0, y, z1), ProjectPoint(x1, y, z1), ProjectPoint(x0, y, z0));
}

// --- Solids: of a convex one, exactly the faces that show their front are seen ---

void TCanvas3D::Face(std::span<const TPoint> corners, TColor color) {
  // Its area on the screen is negative when it is seen from the other side.
  std::int64_t area = 0;
  for (std::size_t i = 0; i < corners.size(); ++i) {
    const TPoint a = corners[i];
    const TPoint b = corners[(i + 1) % corners.size()];
    area += std::int64_t{a.X} * b.Y - std::int64_t{b.X} * a.Y;
  }
  if (area <= 0) return;
  if (Brush()->Style() == bsSolid && !FillsGradient()) Brush()->SetColor(color);
  Polygon(corners);
}

void TCanvas3D::Cube(const TRect& rect, int z0, int z1, bool darkSides) {
  TRect box{std::min(rect.Left, rect.Right), std::min(rect.Top, rect.Bottom),
            std::max(rect.Left, rect.Right), std::max(rect.Top, rect.Bottom)};
  const auto front = ProjectCorners(box, std::min(z0, z1));
  const auto back = ProjectCorners(box, std::max(z0, z1));
  const TColor color = Brush()->Color();
  const TColor side = darkSides ? DarkenColor(color) : color;
  for (std::size_t i = 0; i < 4; ++i) {
    const std::size_t next = (i + 1) % 4;
    const TPoint face[] = {back[i], back[next], front[next], front[i]};
    Face(face, side);
  }
  const TPoint rear[] = {back[1], back[0], back[3], back[2]};
  Face(rear, color);
  Face(front, color);
  if (Brush()->Style() == bsSolid) Brush()->SetColor(color);
}

void TCanvas3D::Pyramid(bool vertical, const TRect& rect, int z0, int z1, bool darkSides) {
  const int middle = (z0 + z1) / 2;
  const int x = (rect.Left + rect.Right) / 2;
  const int y = (rect.Top + rect.Bottom) / 2;
  // The base, so that its outside shows clockwise.
  std::array<TPoint, 4> base =
      vertical
          ? std::array<TPoint, 4>{ProjectPoint(rect.Left, rect.Bottom, z0),
                                  ProjectPoint(rect.Right, rect.Bottom, z0),
                                  ProjectPoint(rect.Right, rect.Bottom, z1),
                                  ProjectPoint(rect.Left, rect.Bottom, z1)}
          : std::array<TPoint, 4>{
                ProjectPoint(rect.Left, rect.Top, z1), ProjectPoint(rect.Left, rect.Top, z0),
                ProjectPoint(rect.Left, rect.Bottom, z0), ProjectPoint(rect.Left, rect.Bottom, z1)};
  if (vertical ? rect.Bottom < rect.Top : rect.Right < rect.Left)
    std::reverse(base.begin(), base.end());
  const TPoint tip =
      vertical ? ProjectPoint(x, rect.Top, middle) : ProjectPoint(rect.Right, y, middle);
  const TColor color = Brush()->Color();
  const TColor side = darkSides ? DarkenColor(color) : color;
  Face(base, side);
  for (std::size_t i = 0; i < 4; ++i) {
    const TPoint face[] = {tip, base[(i + 1) % 4], base[i]};
    Face(face, i % 2 ? side : color);
  }
  if (Brush()->Style() == bsSolid) Brush()->SetColor(color);
}

void TCanvas3D::Cylinder(bool vertical, const TRect& rect, int z0, int z1, bool darkSides) {
  constexpr int kCorners = 32;
  std::vector<TPoint> near, far;  // the two ends: bottom and top, or left and right
  for (int i = 0; i < kCorners; ++i) {
    const double angle = i * 2 * std::numbers::pi / kCorners;
    const int z = Round((z0 + z1 - (z1 - z0) * std::sin(angle)) / 2);
    if (vertical) {
      const int x = Round((rect.Left + rect.Right + rect.Width() * std::cos(angle)) / 2);
      near.push_back(ProjectPoint(x, rect.Bottom, z));
      far.push_back(ProjectPoint(x, rect.Top, z));
    } else {
      const int y = Round((rect.Top + rect.Bottom + rect.Height() * std::cos(angle)) / 2);
      near.push_back(ProjectPoint(rect.Right, y, z));
      far.push_back(ProjectPoint(rect.Left, y, z));
    }
  }
  const TColor color = Brush()->Color();
  std::vector<TPoint> all = near;
  all.insert(all.end(), far.begin(), far.end());
  Polygon(ConvexHull(std::move(all)));
  const TColor end = darkSides ? DarkenColor(color) : color;
  Face(far, end);
  std::reverse(near.begin(), near.end());
  Face(near, end);
  if (Brush()->Style() == bsSolid) Brush()->SetColor(color);
}

void TCanvas3D::ClipCube(const TRect& rect, int z0, int z1) {
  std::array<TPoint, 8> corners;
  const auto front = ProjectCorners(rect, z0);
  const auto back = ProjectCorners(rect, z1);
  std::copy(front.begin(), front.end(), corners.begin());
  std::copy(back.begin(), back.end(), corners.begin() + 4);
  ClipToRectangle(PolygonBoundsRect(corners));
}
