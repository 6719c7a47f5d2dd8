#include <algorithm>
#include <cmath>
#include <numbers>

#include "GpBrush.h"
#include "Premultiply.h"

namespace {

// The colour at each of many steps from 0 to 1, premultiplied.
std::vector<std::uint32_t> ColorSteps(const std::vector<GradientStop>& stops) {
  constexpr int kSteps = 1024;
  std::vector<std::uint32_t> steps(kSteps + 1);
  std::size_t next = 0;
  for (int i = 0; i <= kSteps; ++i) {
    const double position = double(i) / kSteps;
    while (next < stops.size() && stops[next].position <= position) ++next;
    const GradientStop& after = stops[std::min(next, stops.size() - 1)];
    const GradientStop& before = stops[next ? next - 1 : 0];
    const double width = after.position - before.position;
    const double share = width > 0 ? (position - before.position) / width : 0;
    std::uint32_t color = 0;
    for (int shift = 0; shift < 32; shift += 8) {
      const double from = before.color >> shift & 255;
      const double to = after.color >> shift & 255;
      color |= static_cast<std::uint32_t>(std::lround(from + (to - from) * share)) << shift;
    }
    steps[std::size_t(i)] = Premultiply(color);
  }
  return steps;
}

// An outline seen from a point inside it.
class Rays {
 public:
  Rays(const std::vector<GpPointF>& outline, GpPointF centre) {
    for (std::size_t i = 0; i < outline.size(); ++i) {
      const GpPointF a = outline[i];
      const GpPointF b = outline[(i + 1) % outline.size()];
      Edge edge{a.X - centre.X, a.Y - centre.Y, b.X - a.X, b.Y - a.Y};
      edge.cross = edge.x * edge.dy - edge.y * edge.dx;
      if (edge.cross == 0) continue;  // it points at the centre
      const double from = std::atan2(edge.y, edge.x);
      const double to = std::atan2(edge.y + edge.dy, edge.x + edge.dx);
      Cover(edge, edge.cross > 0 ? from : to, edge.cross > 0 ? to : from);
    }
  }
  // 0 at the centre, 1 on the outline.
  double Distance(double x, double y) const {
    const double angle = std::atan2(y, x);
    double distance = 0;
    const auto& edges = sectors_[Sector(angle)];
    for (const Edge& edge : edges)
      distance = std::max(distance, (x * edge.dy - y * edge.dx) / edge.cross);
    return edges.empty() ? 2 : distance;
  }

 private:
  struct Edge {
    double x, y, dx, dy;
    double cross = 0;
  };
  static constexpr int kSectors = 720;
  static std::size_t Sector(double angle) {
    const int sector = static_cast<int>((angle / std::numbers::pi + 1) * kSectors / 2);
    return static_cast<std::size_t>((sector + kSectors) % kSectors);
  }
  void Cover(const Edge& edge, double from, double to) {
    const std::size_t last = Sector(to);
    for (std::size_t i = Sector(from);; i = (i + 1) % kSectors) {
      sectors_[i].push_back(edge);
      if (i == last) return;
    }
  }
  std::vector<Edge> sectors_[kSectors];
};

}  // namespace

GpPathGradient::GpPathGradient(const GpPath& path) : stops_{{0, 0xFFFFFFFF}, {1, 0xFFFFFFFF}} {
  const Extent box = path.figure.Bounds();
  centre = {float(box.left + box.right) / 2, float(box.top + box.bottom) / 2};
  cairo_path_t* flat = cairo_copy_path_flat(path.figure.Path());
  for (int i = 0; i < flat->num_data; i += flat->data[i].header.length)
    if (flat->data[i].header.type == CAIRO_PATH_LINE_TO ||
        (flat->data[i].header.type == CAIRO_PATH_MOVE_TO && outline_.empty()))
      outline_.push_back({float(flat->data[i + 1].point.x), float(flat->data[i + 1].point.y)});
  cairo_path_destroy(flat);
}

bool GpPathGradient::SetStops(std::vector<GradientStop> stops) {
  stops_ = std::move(stops);
  return true;
}

cairo_pattern_t* GpPathGradient::Pattern(const Extent& bounds) {
  const int left = int(std::floor(bounds.left)), top = int(std::floor(bounds.top));
  const int width = std::clamp(int(std::ceil(bounds.right)) - left, 1, 8192);
  const int height = std::clamp(int(std::ceil(bounds.bottom)) - top, 1, 8192);
  cairo_surface_t* surface = cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height);
  auto* row = reinterpret_cast<std::uint32_t*>(cairo_image_surface_get_data(surface));
  const int stride = cairo_image_surface_get_stride(surface) / 4;
  const auto colors = ColorSteps(stops_);
  const Rays rays(outline_, centre);
  const double most = double(colors.size() - 1);
  for (int y = 0; y < height && row; ++y, row += stride)
    for (int x = 0; x < width; ++x) {
      const double distance = rays.Distance(left + x + 0.5 - centre.X, top + y + 0.5 - centre.Y);
      // A pixel on the outline keeps the outermost colour; smoothing makes its edge.
      if (distance < 1.1) row[x] = colors[std::size_t(std::max(1 - distance, 0.0) * most)];
    }
  cairo_surface_mark_dirty(surface);
  cairo_pattern_t* pattern = cairo_pattern_create_for_surface(surface);
  cairo_surface_destroy(surface);
  cairo_matrix_t move;
  cairo_matrix_init_translate(&move, -left, -top);
  cairo_pattern_set_matrix(pattern, &move);
  Take(pattern);
  return pattern;
}
