#include "PathRecorder.h"

#include "Clipping.h"
#include "DrawScope.h"
#include "Paths.h"

PathRecorder::PathRecorder() {
  // Without an end: letters beyond it would be left out.
  cairo_surface_t* surface = cairo_recording_surface_create(CAIRO_CONTENT_ALPHA, nullptr);
  cairo_ = cairo_create(surface);
  cairo_surface_destroy(surface);
}

PathRecorder::~PathRecorder() {
  cairo_destroy(cairo_);
}

void PathRecorder::AddLines(std::span<const TPoint> points, bool closed) {
  cairo_new_sub_path(cairo_);
  for (const TPoint& p : points) cairo_line_to(cairo_, p.X, p.Y);
  if (closed) cairo_close_path(cairo_);
}

void PathRecorder::Add(const std::function<void(cairo_t*)>& draw) {
  draw(cairo_);
}

std::vector<Contour> PathRecorder::Contours() const {
  std::vector<Contour> contours;
  cairo_path_t* path = cairo_copy_path_flat(cairo_);
  for (int i = 0; i < path->num_data; i += path->data[i].header.length) {
    const cairo_path_data_t* item = &path->data[i];
    if (item->header.type == CAIRO_PATH_MOVE_TO) contours.emplace_back();
    if (item->header.type != CAIRO_PATH_CLOSE_PATH && !contours.empty())
      contours.back().push_back({item[1].point.x, item[1].point.y});
  }
  cairo_path_destroy(path);
  return contours;
}

void PathRecorder::CopyTo(cairo_t* cairo) const {
  cairo_path_t* path = cairo_copy_path(cairo_);
  cairo_append_path(cairo, path);
  cairo_path_destroy(path);
}

bool BeginPath(HDC handle) {
  DeviceContext* dc = FindDC(handle);
  if (!dc) return false;
  dc->donePath.reset();
  dc->path = std::make_unique<PathRecorder>();
  return true;
}

bool EndPath(HDC handle) {
  DeviceContext* dc = FindDC(handle);
  if (!dc || !dc->path) return false;
  dc->donePath = std::move(dc->path);
  return true;
}

HRGN PathToRegion(HDC handle) {
  DeviceContext* dc = FindDC(handle);
  if (!dc || !dc->donePath) return nullptr;
  const std::unique_ptr<PathRecorder> path = std::move(dc->donePath);
  PixelRegion region = RegionOf(FillContours(path->Contours(), ALTERNATE, kLargestRegion));
  region.Offset(-dc->origin);
  return CreateRegion(std::move(region));
}

bool SelectClipPath(HDC dc, RegionCombination how) {
  const HRGN region = PathToRegion(dc);
  const bool selected = ExtSelectClipRgn(dc, region, how) != REGION_ERROR;
  DeleteObject(region);
  return selected && region;
}

bool StrokePath(HDC handle) {
  DeviceContext* dc = FindDC(handle);
  if (!dc || !dc->donePath) return false;
  const std::unique_ptr<PathRecorder> path = std::move(dc->donePath);
  const LOGPEN& pen = dc->state.pen->record;
  if (pen.lopnStyle == PS_NULL) return true;
  DrawScope scope(*dc);
  scope.Shade(scope.Limits(), ToPixel(pen.lopnColor), [&](cairo_t* cairo) {
    cairo_translate(cairo, 0.5, 0.5);
    path->CopyTo(cairo);
    cairo_set_line_width(cairo, std::max(pen.lopnWidth, 1));
    cairo_set_line_join(cairo, CAIRO_LINE_JOIN_ROUND);
    cairo_stroke(cairo);
  });
  return true;
}
