#include <cairo.h>

#include "Compare.h"
#include "ResampleBitmap.h"
#include "TcxBitmap32.h"
#include "TextDrawing.h"
#include "TextOutput.h"

// A grid's worth of cell texts, and a large picture made smaller and larger.

namespace {

constexpr int kCells = 5000;
constexpr int kColumns = 10;
constexpr TSize kCell{100, 18};

std::vector<std::string> CellTexts() {
  std::vector<std::string> texts;
  for (int i = 0; i < kCells; ++i) texts.push_back("Channel " + std::to_string(i * 37 % 12750));
  return texts;
}

// They lie on one screen, which is drawn over and over.
TRect CellRect(int index) {
  return Bounds(index % kColumns * kCell.cx, index / kColumns % 40 * kCell.cy, kCell.cx, kCell.cy);
}

Owned<TcxBitmap32> Screen() {
  auto screen = MakeOwned<TcxBitmap32>(kColumns * kCell.cx, 40 * kCell.cy);
  screen->CxCanvas()->FillRectWithColor(screen->FullRect(), clWhite);
  screen->CxCanvas()->CanvasFont()->SetColor(clBlack);
  screen->CxCanvas()->CanvasBrush()->SetStyle(bsClear);
  return screen;
}

void DrawCells(TcxCanvas* canvas, const std::vector<std::string>& texts) {
  for (int i = 0; i < kCells; ++i)
    canvas->DrawTextInRect(texts[i], CellRect(i), ctLeft | ctVCenter | ctSingleLine);
}

void CellTextsBesidePlainOnes(benchmark::State& state) {
  const auto texts = CellTexts();
  const auto screen = Screen();
  TcxCanvas* canvas = screen->CxCanvas();
  Compare(
      state, [&] { DrawCells(canvas, texts); },
      [&] {
        const HDC dc = canvas->CanvasHandle();
        for (int i = 0; i < kCells; ++i) {
          const TRect rect = CellRect(i);
          ExtTextOut(dc, rect.Left, rect.Top + 2, ETO_CLIPPED, rect, texts[i]);
        }
      });
}
BENCHMARK(CellTextsBesidePlainOnes)->UseManualTime();

// The layout in rows: made anew for each text, and kept.
void RowsBesidePlainTexts(benchmark::State& state) {
  const bool keeps = state.range(0) != 0;
  const auto texts = CellTexts();
  const auto screen = Screen();
  const HDC dc = screen->CxCanvas()->CanvasHandle();
  TcxTextLayoutSettings settings =
      MakeTextLayoutSettings(dc, txSingleLine | txVCenter | txEndEllipsis);
  std::vector<TcxTextRows> rows(kCells);
  for (int i = 0; i < kCells; ++i) {
    LayoutTextRows(dc, texts[i], 0, rows[i], settings, CellRect(i));
    PositionTextRows(CellRect(i), settings, rows[i]);
  }
  Compare(
      state,
      [&] {
        for (int i = 0; i < kCells; ++i) {
          TRect rect = CellRect(i);
          if (keeps)
            DrawTextRows(dc, rect, settings, rows[i]);
          else
            DrawTextWithLayout(dc, texts[i], rect, settings.Flags);
        }
      },
      [&] {
        for (int i = 0; i < kCells; ++i) {
          const TRect rect = CellRect(i);
          ExtTextOut(dc, rect.Left, rect.Top + 2, ETO_CLIPPED, rect, texts[i]);
        }
      });
}
BENCHMARK(RowsBesidePlainTexts)->UseManualTime()->ArgName("kept")->Arg(0)->Arg(1);

// Cairo with the glyphs of each text looked up beforehand.
void CellTextsBesideCairo(benchmark::State& state) {
  const auto texts = CellTexts();
  const auto screen = Screen();
  TcxCanvas* canvas = screen->CxCanvas();
  const PixelBuffer pixels = PixelsOf(screen.get());
  cairo_surface_t* surface = cairo_image_surface_create_for_data(
      reinterpret_cast<unsigned char*>(pixels.pixels), CAIRO_FORMAT_RGB24, pixels.width,
      pixels.height, pixels.stride * 4);
  cairo_t* cairo = cairo_create(surface);
  cairo_select_font_face(cairo, "DejaVu Sans Condensed", CAIRO_FONT_SLANT_NORMAL,
                         CAIRO_FONT_WEIGHT_NORMAL);
  cairo_set_font_size(cairo, 11);
  std::vector<std::vector<cairo_glyph_t>> prepared;
  for (int i = 0; i < kCells; ++i) {
    cairo_glyph_t* glyphs = nullptr;
    int count = 0;
    const TRect rect = CellRect(i);
    cairo_scaled_font_text_to_glyphs(cairo_get_scaled_font(cairo), rect.Left, rect.Top + 13,
                                     texts[i].c_str(), -1, &glyphs, &count, nullptr, nullptr,
                                     nullptr);
    prepared.emplace_back(glyphs, glyphs + count);
    cairo_glyph_free(glyphs);
  }
  Compare(
      state, [&] { DrawCells(canvas, texts); },
      [&] {
        for (const auto& glyphs : prepared)
          cairo_show_glyphs(cairo, glyphs.data(), static_cast<int>(glyphs.size()));
      });
  cairo_destroy(cairo);
  cairo_surface_destroy(surface);
}
BENCHMARK(CellTextsBesideCairo)->UseManualTime();

// 1,024 by 1,024 pixels to another size, beside Cairo's best filter.
void Resample(benchmark::State& state) {
  constexpr int kSide = 1024;
  const int side = static_cast<int>(state.range(0));
  const auto source = MakeOwned<TcxBitmap32>(kSide, kSide);
  std::uint32_t seed = 1;
  source->ForPixels([&](std::uint32_t& pixel) { pixel = (seed = seed * 1664525 + 1013904223); });
  source->MakeOpaque();
  const auto target = MakeOwned<TcxBitmap32>(side, side);
  const auto surfaceOf = [](TcxBitmap32* bitmap) {
    const PixelBuffer pixels = PixelsOf(bitmap);
    return cairo_image_surface_create_for_data(reinterpret_cast<unsigned char*>(pixels.pixels),
                                               CAIRO_FORMAT_ARGB32, pixels.width, pixels.height,
                                               pixels.stride * 4);
  };
  cairo_surface_t* from = surfaceOf(source.get());
  cairo_surface_t* to = surfaceOf(target.get());
  Compare(
      state, [&] { ResampleBitmap(source.get(), target.get()); },
      [&] {
        cairo_t* cairo = cairo_create(to);
        cairo_scale(cairo, double(side) / kSide, double(side) / kSide);
        cairo_set_source_surface(cairo, from, 0, 0);
        cairo_pattern_set_filter(cairo_get_source(cairo), CAIRO_FILTER_BEST);
        cairo_set_operator(cairo, CAIRO_OPERATOR_SOURCE);
        cairo_paint(cairo);
        cairo_destroy(cairo);
      });
  cairo_surface_destroy(from);
  cairo_surface_destroy(to);
}
BENCHMARK(Resample)->UseManualTime()->Unit(benchmark::kMillisecond)->Arg(300)->Arg(700)->Arg(1500);

}  // namespace
