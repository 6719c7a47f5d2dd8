#include "Shapes.h"

#include <algorithm>
#include <cmath>

namespace {

// How far the ellipse that fills a box of this size stands in from the left, row by row of its
// upper half. A pixel belongs to it when its middle does.
int EllipseInset(int width, int height, int row) {
  const double up = (height - 1 - 2 * row) / static_cast<double>(height);
  const double reach = std::sqrt(std::max(0.0, 1 - up * up)) * width;  // twice the half width
  const int inset = static_cast<int>(std::ceil((width - 1 - reach) / 2));
  // The smallest ones would come out square.
  const bool corner = row == 0 && width > 2 && height > 2;
  return std::clamp(inset, corner ? 1 : 0, (width - 1) / 2);
}

struct Edge {
  double top;
  double bottom;
  double x;  // at the top
  double dx;
  double dy;
  int direction;
};

struct Crossing {
  double x;
  int direction;
};

std::vector<Edge> EdgesOf(std::span<const Contour> contours) {
  std::vector<Edge> edges;
  for (const Contour& contour : contours)
    for (std::size_t i = 0; i < contour.size(); ++i) {
      ShapePoint a = contour[i];
      ShapePoint b = contour[(i + 1) % contour.size()];
      if (a.y == b.y) continue;
      const int direction = a.y < b.y ? 1 : -1;
      if (direction < 0) std::swap(a, b);
      edges.push_back({a.y, b.y, a.x, b.x - a.x, b.y - a.y, direction});
    }
  std::sort(edges.begin(), edges.end(), [](const Edge& a, const Edge& b) { return a.top < b.top; });
  return edges;
}

}  // namespace

RoundBox::RoundBox(int boxWidth, int boxHeight, int cornerWidth, int cornerHeight)
    : width(std::max(boxWidth, 0)), height(std::max(boxHeight, 0)) {
  const int cw = std::clamp(cornerWidth, 0, width);
  const int ch = std::clamp(cornerHeight, 0, height);
  inset.assign(static_cast<std::size_t>(height), 0);
  if (cw == 0 || ch == 0) return;
  for (int row = 0; row < (ch + 1) / 2; ++row) {
    const int in = EllipseInset(cw, ch, row);
    inset[static_cast<std::size_t>(row)] = in;
    inset[static_cast<std::size_t>(height - 1 - row)] = in;
  }
}

int RoundBox::OutlineEnd(int row) const {
  const int in = inset[static_cast<std::size_t>(row)];
  const int outward = row < height / 2 ? row - 1 : row + 1;
  if (outward < 0 || outward >= height) return (width + 1) / 2;
  return std::max(in + 1, inset[static_cast<std::size_t>(outward)]);
}

Contour ToContour(std::span<const TPoint> points) {
  Contour contour;
  contour.reserve(points.size());
  for (const TPoint& p : points)
    contour.push_back({static_cast<double>(p.X), static_cast<double>(p.Y)});
  return contour;
}

std::vector<PixelSpan> FillContours(std::span<const Contour> contours, PolygonFill mode,
                                    const TRect& limits) {
  const std::vector<Edge> edges = EdgesOf(contours);
  std::vector<PixelSpan> spans;
  if (edges.empty()) return spans;
  double bottom = edges[0].bottom;
  for (const Edge& edge : edges) bottom = std::max(bottom, edge.bottom);
  const double first = std::max<double>(limits.Top, std::ceil(edges[0].top));
  const double last = std::min<double>(limits.Bottom, std::ceil(bottom));

  const auto column = [&](double x) {
    return static_cast<int>(std::ceil(std::clamp<double>(x, limits.Left, limits.Right)));
  };
  std::vector<const Edge*> active;
  std::vector<Crossing> crossings;
  std::size_t next = 0;
  for (double y = first; y < last; ++y) {
    while (next < edges.size() && edges[next].top <= y) active.push_back(&edges[next++]);
    std::erase_if(active, [y](const Edge* edge) { return edge->bottom <= y; });
    crossings.clear();
    for (const Edge* edge : active)
      crossings.push_back({edge->x + (y - edge->top) * edge->dx / edge->dy, edge->direction});
    std::sort(crossings.begin(), crossings.end(),
              [](const Crossing& a, const Crossing& b) { return a.x < b.x; });
    int winding = 0;
    for (std::size_t i = 0; i + 1 < crossings.size(); ++i) {
      winding += crossings[i].direction;
      const bool inside = mode == WINDING ? winding != 0 : i % 2 == 0;
      const int left = column(crossings[i].x);
      const int right = column(crossings[i + 1].x);
      if (inside && left < right) spans.push_back({static_cast<int>(y), left, right});
    }
  }
  return spans;
}

PixelRegion RegionOf(std::span<const PixelSpan> spans) {
  std::vector<TRect> rects;
  rects.reserve(spans.size());
  for (const PixelSpan& span : spans) rects.push_back({span.left, span.y, span.right, span.y + 1});
  return PixelRegion(rects);
}

PixelRegion RegionOf(const RoundBox& box, TPoint topLeft) {
  std::vector<TRect> rects;
  for (int row = 0; row < box.height; ++row) {
    const int in = box.inset[static_cast<std::size_t>(row)];
    const int y = topLeft.Y + row;
    rects.push_back({topLeft.X + in, y, topLeft.X + box.width - in, y + 1});
  }
  return PixelRegion(rects);
}
