#pragma once

#include <cairo.h>

#include <cmath>

#include "Rect.h"

// The outline of a box with round corners, for the plain programs that draw with Cairo.
inline void RoundPath(cairo_t* cairo, const TRect& r, double inset, double radius) {
  const double left = r.Left + inset + radius, right = r.Right - inset - radius;
  const double top = r.Top + inset + radius, bottom = r.Bottom - inset - radius;
  cairo_new_path(cairo);
  cairo_arc(cairo, left, top, radius, M_PI, 1.5 * M_PI);
  cairo_arc(cairo, right, top, radius, 1.5 * M_PI, 2 * M_PI);
  cairo_arc(cairo, right, bottom, radius, 0, 0.5 * M_PI);
  cairo_arc(cairo, left, bottom, radius, 0.5 * M_PI, M_PI);
  cairo_close_path(cairo);
}
