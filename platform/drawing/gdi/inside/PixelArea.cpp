#include "PixelArea.h"

#include <cairo.h>

namespace {

cairo_surface_t* SurfaceOn(const PixelArea& area) {
  return cairo_image_surface_create_for_data(reinterpret_cast<unsigned char*>(area.Row(0)),
                                             CAIRO_FORMAT_ARGB32, area.Width(), area.Height(),
                                             area.Stride() * 4);
}

// For each pixel [from, to) of `size`, the nearest one of `old`.
std::vector<int> NearestPixels(int old, int size, bool mirror, int from, int to) {
  std::vector<int> nearest;
  nearest.reserve(static_cast<std::size_t>(to - from));
  for (int i = from; i < to; ++i) {
    const std::int64_t at = mirror ? size - 1 - i : i;
    nearest.push_back(static_cast<int>((2 * at + 1) * old / (2 * std::int64_t{size})));
  }
  return nearest;
}

}  // namespace

PixelArea Stretch(const PixelArea& from, int width, int height, bool mirrorX, bool mirrorY,
                  bool smooth, const TRect& part) {
  PixelArea result(part.Width(), part.Height());
  if (smooth) {
    cairo_surface_t* target = SurfaceOn(result);
    cairo_surface_t* source = SurfaceOn(from);
    cairo_t* cairo = cairo_create(target);
    cairo_translate(cairo, (mirrorX ? width : 0) - part.Left, (mirrorY ? height : 0) - part.Top);
    cairo_scale(cairo, (mirrorX ? -1.0 : 1.0) * width / from.Width(),
                (mirrorY ? -1.0 : 1.0) * height / from.Height());
    cairo_set_source_surface(cairo, source, 0, 0);
    cairo_pattern_set_extend(cairo_get_source(cairo), CAIRO_EXTEND_PAD);
    cairo_pattern_set_filter(cairo_get_source(cairo), CAIRO_FILTER_GOOD);
    cairo_set_operator(cairo, CAIRO_OPERATOR_SOURCE);
    cairo_paint(cairo);
    cairo_destroy(cairo);
    cairo_surface_destroy(source);
    cairo_surface_destroy(target);
    return result;
  }
  const std::vector<int> columns =
      NearestPixels(from.Width(), width, mirrorX, part.Left, part.Right);
  const std::vector<int> rows =
      NearestPixels(from.Height(), height, mirrorY, part.Top, part.Bottom);
  for (int y = 0; y < result.Height(); ++y) {
    const std::uint32_t* source = from.Row(rows[static_cast<std::size_t>(y)]);
    std::uint32_t* row = result.Row(y);
    for (std::size_t x = 0; x < columns.size(); ++x) row[x] = source[columns[x]];
  }
  return result;
}
