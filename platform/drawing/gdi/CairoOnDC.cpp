#include "CairoOnDC.h"

#include "DeviceContext.h"

CairoOnDC::CairoOnDC(HDC handle) {
  DeviceContext* dc = FindDC(handle);
  Open(dc, nullptr);
  MoveToOrigin(dc);
}

CairoOnDC::CairoOnDC(HDC handle, const TRect& area) {
  DeviceContext* dc = FindDC(handle);
  const TRect moved = dc ? dc->ToTarget(area) : TRect();
  Open(dc, &moved);
  MoveToOrigin(dc);
}

void CairoOnDC::MoveToOrigin(const DeviceContext* dc) {
  if (!dc) return;
  const TPoint shift = dc->Shift();
  cairo_translate(cairo_, shift.X, shift.Y);
}

void CairoOnDC::Open(DeviceContext* dc, const TRect* area) {
  target_ = dc ? dc->Target() : nullptr;
  const PixelBuffer buffer = target_ ? target_->Pixels() : PixelBuffer();
  cairo_surface_t* surface =
      buffer.pixels ? cairo_image_surface_create_for_data(
                          reinterpret_cast<unsigned char*>(buffer.pixels), CAIRO_FORMAT_ARGB32,
                          buffer.width, buffer.height, buffer.stride * 4)
                    : cairo_image_surface_create(CAIRO_FORMAT_ARGB32, 0, 0);
  cairo_ = cairo_create(surface);
  cairo_surface_destroy(surface);
  if (!buffer.pixels) return;

  dc->ForVisible(buffer, area ? *area : dc->Limits(buffer), [this](const TRect& part) {
    cairo_rectangle(cairo_, part.Left, part.Top, part.Width(), part.Height());
    UnionRect(changed_, changed_, part);
  });
  cairo_clip(cairo_);
}

CairoOnDC::~CairoOnDC() {
  cairo_destroy(cairo_);
  if (!changed_.IsEmpty()) target_->Changed(changed_);
}
