#include "Bitmaps.h"
#include "CairoOnDC.h"
#include "Compare.h"
#include "DeviceContexts.h"
#include "RoundPath.h"
#include "Theme.h"

// The same round box with a border and a gradient, by the theme and by Cairo.

namespace {

void DrawWithCairo(HDC dc, const TRect& rect) {
  CairoOnDC cairo(dc, rect);
  cairo_set_source_rgb(cairo, 0.79, 0.81, 0.84);
  RoundPath(cairo, rect, 0, 5);
  cairo_fill(cairo);
  cairo_pattern_t* gradient = cairo_pattern_create_linear(0, rect.Top, 0, rect.Bottom);
  cairo_pattern_add_color_stop_rgb(gradient, 0, 1, 1, 1);
  cairo_pattern_add_color_stop_rgb(gradient, 1, 0.96, 0.96, 0.97);
  cairo_set_source(cairo, gradient);
  RoundPath(cairo, rect, 1, 4);
  cairo_fill(cairo);
  cairo_pattern_destroy(gradient);
}

void PushButton(benchmark::State& state) {
  const TRect rect =
      Bounds(3, 3, static_cast<int>(state.range(0)), static_cast<int>(state.range(1)));
  const HDC dc = CreateCompatibleDC(nullptr);
  const HBITMAP bitmap = CreateBitmap(rect.Right + 3, rect.Bottom + 3);
  const HBITMAP old = SelectObject(dc, bitmap);
  const HTHEME theme = OpenThemeData("Button");
  Compare(
      state, [&] { DrawThemeBackground(theme, dc, BP_PUSHBUTTON, TS_NORMAL, rect); },
      [&] { DrawWithCairo(dc, rect); });
  SelectObject(dc, old);
  DeleteObject(bitmap);
  DeleteDC(dc);
}
BENCHMARK(PushButton)->UseManualTime()->Args({69, 65})->Args({16, 16});

}  // namespace
