#include "CairoOnDC.h"

#include "DeviceContext.h"

CairoOnDC::CairoOnDC(HDC dc) {
  Open(dc, nullptr);
}

CairoOnDC::CairoOnDC(HDC dc, const TRect& area) {
  Open(dc, &area);
}

void CairoOnDC::Open(HDC handle, const TRect* area) {
  DeviceContext* dc = FindDC(handle);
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

  const TPoint shift = dc->Shift();
  PixelRegion visible = dc->Visible(buffer);
  if (area) {
    TRect moved = *area;
    OffsetRect(moved, shift.X, shift.Y);
    visible.Intersect(moved);
  }
  for (int i = 0; i < visible.Count(); ++i) {
    const TRect r = visible.Rect(i);
    cairo_rectangle(cairo_, r.Left, r.Top, r.Width(), r.Height());
  }
  cairo_clip(cairo_);
  cairo_translate(cairo_, shift.X, shift.Y);
  changed_ = visible.Bounds();
}

CairoOnDC::~CairoOnDC() {
  cairo_destroy(cairo_);
  if (!changed_.IsEmpty()) target_->Changed(changed_);
}
