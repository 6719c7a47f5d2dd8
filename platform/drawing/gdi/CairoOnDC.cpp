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

  PixelRegion visible = dc->Visible(buffer);
  if (area) visible.Intersect(*area);
  for (int i = 0; i < visible.Count(); ++i) {
    const TRect r = visible.Rect(i);
    cairo_rectangle(cairo_, r.Left, r.Top, r.Width(), r.Height());
  }
  cairo_clip(cairo_);
  changed_ = visible.Bounds();
}

CairoOnDC::~CairoOnDC() {
  cairo_destroy(cairo_);
  if (!changed_.IsEmpty()) target_->Changed(changed_);
}
