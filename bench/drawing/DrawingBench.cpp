#include <cairo.h>

#include <cstring>
#include <string>
#include <vector>

#include "Bitmaps.h"
#include "Blits.h"
#include "Compare.h"
#include "DeviceContexts.h"
#include "Figures.h"
#include "Fills.h"
#include "Fonts.h"
#include "Pens.h"
#include "TextOutput.h"

// Drawing the main window's area, beside the plainest way to do the same.

namespace {

constexpr int kWidth = 1059;
constexpr int kHeight = 662;
constexpr std::size_t kBytes = std::size_t{4} * kWidth * kHeight;

class Canvas {
 public:
  Canvas() {
    SelectObject(dc, bitmap);
    FillRect(dc, {0, 0, kWidth, kHeight}, WhiteBrush());
  }
  ~Canvas() {
    cairo_destroy(cairo);
    DeleteDC(dc);
    DeleteObject(bitmap);
  }
  Canvas(const Canvas&) = delete;
  Canvas& operator=(const Canvas&) = delete;

  HDC dc = CreateCompatibleDC(nullptr);
  HBITMAP bitmap = CreateBitmap(kWidth, kHeight);
  std::uint32_t* pixels = GetBitmapPixels(bitmap).pixels;
  cairo_surface_t* surface = cairo_image_surface_create_for_data(
      reinterpret_cast<unsigned char*>(pixels), CAIRO_FORMAT_ARGB32, kWidth, kHeight, 4 * kWidth);
  cairo_t* cairo = [this] {
    cairo_t* made = cairo_create(surface);
    cairo_surface_destroy(surface);
    return made;
  }();
};

void Fill(benchmark::State& state) {
  Canvas canvas;
  const HBRUSH brush = CreateSolidBrush(RGB(0x11, 0x22, 0x33));
  Compare(
      state,
      [&] {
        FillRect(canvas.dc, {0, 0, kWidth, kHeight}, brush);
      },
      [&] {
        std::memset(canvas.pixels, 0x11, kBytes);
        benchmark::ClobberMemory();
      });
  DeleteObject(brush);
}
BENCHMARK(Fill)->UseManualTime()->Unit(benchmark::kMicrosecond);

void Copy(benchmark::State& state) {
  Canvas from;
  Canvas to;
  Compare(
      state, [&] { BitBlt(to.dc, 0, 0, kWidth, kHeight, from.dc, 0, 0, SRCCOPY); },
      [&] {
        std::memcpy(to.pixels, from.pixels, kBytes);
        benchmark::ClobberMemory();
      });
}
BENCHMARK(Copy)->UseManualTime()->Unit(benchmark::kMicrosecond);

// A stroke of somebody who paints on a picture.
void Stroke(benchmark::State& state) {
  Canvas canvas;
  const HPEN pen = CreatePen(PS_SOLID, 5, RGB(0x11, 0x22, 0x33));
  SelectObject(canvas.dc, pen);
  cairo_set_antialias(canvas.cairo, CAIRO_ANTIALIAS_NONE);
  cairo_set_line_width(canvas.cairo, 5);
  Compare(
      state,
      [&] {
        MoveToEx(canvas.dc, 100, 100);
        LineTo(canvas.dc, 110, 113);
      },
      [&] {
        cairo_move_to(canvas.cairo, 100, 100);
        cairo_line_to(canvas.cairo, 110, 113);
        cairo_stroke(canvas.cairo);
      });
  DeleteObject(pen);
}
BENCHMARK(Stroke)->UseManualTime()->Unit(benchmark::kMicrosecond);

// Half of it see-through.
void Blend(benchmark::State& state) {
  Canvas from;
  Canvas to;
  for (int i = 0; i < kWidth * kHeight; ++i)
    from.pixels[i] = 0x01010101u * static_cast<std::uint32_t>(i % 256);
  const TRect all{0, 0, kWidth, kHeight};
  Compare(
      state, [&] { AlphaBlend(to.dc, all, from.dc, all, 255); },
      [&] {
        cairo_set_source_surface(to.cairo, cairo_get_target(from.cairo), 0, 0);
        cairo_paint(to.cairo);
      });
}
BENCHMARK(Blend)->UseManualTime()->Unit(benchmark::kMicrosecond);

// A thousand cells of a grid, against Cairo with glyphs found and placed beforehand.
void Texts(benchmark::State& state) {
  struct Cell {
    int x;
    int y;
    std::string text;
    std::vector<cairo_glyph_t> glyphs;
  };
  Canvas canvas;
  LOGFONT record;
  record.lfFaceName = "Calibri";
  record.lfHeight = -13;
  const HFONT font = CreateFontIndirect(record);
  SelectObject(canvas.dc, font);
  SetBkMode(canvas.dc, TRANSPARENT);
  cairo_select_font_face(canvas.cairo, "Carlito", CAIRO_FONT_SLANT_NORMAL,
                         CAIRO_FONT_WEIGHT_NORMAL);
  cairo_set_font_size(canvas.cairo, 13);

  std::vector<Cell> cells;
  for (int i = 0; i < 1000; ++i) {
    Cell cell{i % 20 * 52, i / 20 * 13, std::to_string(10700 + i) + " MHz", {}};
    cairo_glyph_t* glyphs = nullptr;
    int count = 0;
    cairo_scaled_font_text_to_glyphs(cairo_get_scaled_font(canvas.cairo), cell.x, cell.y + 12,
                                     cell.text.data(), static_cast<int>(cell.text.size()), &glyphs,
                                     &count, nullptr, nullptr, nullptr);
    cell.glyphs.assign(glyphs, glyphs + count);
    cairo_glyph_free(glyphs);
    cells.push_back(std::move(cell));
  }
  Compare(
      state,
      [&] {
        for (const Cell& cell : cells) TextOut(canvas.dc, cell.x, cell.y, cell.text);
      },
      [&] {
        for (const Cell& cell : cells)
          cairo_show_glyphs(canvas.cairo, cell.glyphs.data(), static_cast<int>(cell.glyphs.size()));
      });
  DeleteObject(font);
}
BENCHMARK(Texts)->UseManualTime()->Unit(benchmark::kMicrosecond);

}  // namespace
