#include <cairo.h>

#include <cmath>
#include <cstring>
#include <vector>

#include "BitmapDC.h"
#include "Bitmaps.h"
#include "Compare.h"
#include "GdiPlus.h"
#include "PictureFiles.h"
#include "TStream.h"

// GDI+ beside Cairo called directly, and beside plain copies.

namespace {

constexpr int kWidth = 1059;
constexpr int kHeight = 662;

struct Target {
  Target() {
    GdipCreateFromHDC(dc, &graphics);
    GdipSetSmoothingMode(graphics, gpSmoothingHighQuality);
    GdipCreatePen1(0xFF1F4E79, 1, gpUnitWorld, &pen);
    cairo_set_source_rgb(cairo, 0.1, 0.3, 0.5);
    cairo_set_line_width(cairo, 1);
    cairo_set_antialias(cairo, CAIRO_ANTIALIAS_GOOD);
  }
  ~Target() {
    GdipDeletePen(pen);
    GdipDeleteGraphics(graphics);
    cairo_destroy(cairo);
    cairo_surface_destroy(surface);
    DeleteObject(bitmap);
  }
  HBITMAP bitmap = CreateBitmap(kWidth, kHeight);
  BitmapDC dc{bitmap};
  GpGraphics* graphics = nullptr;
  GpPen* pen = nullptr;
  cairo_surface_t* surface = cairo_image_surface_create(CAIRO_FORMAT_ARGB32, kWidth, kHeight);
  cairo_t* cairo = cairo_create(surface);
};

// What a spectrum looks like.
std::vector<GpPointF> Curve() {
  std::vector<GpPointF> points;
  for (int x = 0; x < 1000; ++x)
    points.push_back({float(x), 300 + 200 * std::sin(float(x) * 0.05f) + float(x * 7919 % 40)});
  return points;
}

void SingleLines(benchmark::State& state) {
  Target target;
  const auto points = Curve();
  Compare(
      state,
      [&] {
        for (std::size_t i = 1; i < points.size(); ++i)
          GdipDrawLine(target.graphics, target.pen, points[i - 1].X, points[i - 1].Y, points[i].X,
                       points[i].Y);
      },
      [&] {
        for (std::size_t i = 1; i < points.size(); ++i) {
          cairo_move_to(target.cairo, points[i - 1].X, points[i - 1].Y);
          cairo_line_to(target.cairo, points[i].X, points[i].Y);
          cairo_stroke(target.cairo);
        }
      });
}
BENCHMARK(SingleLines)->UseManualTime()->Unit(benchmark::kMicrosecond);

void FilledArea(benchmark::State& state) {
  Target target;
  auto points = Curve();
  points.push_back({1000, 662});
  points.push_back({0, 662});
  GpBrush* brush = nullptr;
  GdipCreateSolidFill(0xFF8FC1E8, &brush);
  Compare(
      state,
      [&] {
        GdipFillPolygon(target.graphics, brush, points.data(), int(points.size()), gpFillAlternate);
      },
      [&] {
        for (const GpPointF& point : points) cairo_line_to(target.cairo, point.X, point.Y);
        cairo_close_path(target.cairo);
        cairo_fill(target.cairo);
      });
  GdipDeleteBrush(brush);
}
BENCHMARK(FilledArea)->UseManualTime()->Unit(benchmark::kMicrosecond);

PixelImage Sheet() {
  PixelImage sheet(400, 600);
  for (std::size_t i = 0; i < sheet.pixels.size(); ++i)
    sheet.pixels[i] = 0xFF000000 | std::uint32_t(i / 400 * 3 + i % 400 / 7) * 0x010203;
  return sheet;
}

void ReadPng(benchmark::State& state) {
  const std::string png = EncodePng(Sheet());
  Compare(
      state,
      [&] {
        const auto stream = MakeOwned<TStringStream>(std::string_view(png));
        GpImage* image = nullptr;
        GdipCreateBitmapFromStream(stream.get(), &image);
        GdipDisposeImage(image);
      },
      [&] {
        std::string_view left = png;
        const auto read = [](void* from, unsigned char* to, unsigned count) {
          auto& bytes = *static_cast<std::string_view*>(from);
          std::memcpy(to, bytes.data(), count);
          bytes.remove_prefix(count);
          return CAIRO_STATUS_SUCCESS;
        };
        cairo_surface_destroy(cairo_image_surface_create_from_png_stream(read, &left));
      });
}
BENCHMARK(ReadPng)->UseManualTime()->Unit(benchmark::kMicrosecond);

// Cutting a sheet into 180 parts, as every start does.
void CutSheet(benchmark::State& state) {
  constexpr int kSide = 30;
  PixelImage pixels = Sheet();
  GpImage* sheet = nullptr;
  GdipCreateBitmapFromScan0(400, 600, 1600, gpPremultipliedARGB,
                            reinterpret_cast<std::uint8_t*>(pixels.pixels.data()), &sheet);
  Compare(
      state,
      [&] {
        for (int i = 0; i < 180; ++i) {
          GpImage* part = nullptr;
          GpGraphics* graphics = nullptr;
          GdipCreateBitmapFromScan0(kSide, kSide, 0, gpPremultipliedARGB, nullptr, &part);
          GdipGetImageGraphicsContext(part, &graphics);
          GdipSetInterpolationMode(graphics, gpInterpolationNearestNeighbor);
          GdipSetCompositingMode(graphics, gpCompositingSourceCopy);
          GdipDrawImageRectRectI(graphics, sheet, 0, 0, kSide, kSide, i % 10 * 37, i / 10 * 31,
                                 kSide, kSide, gpUnitPixel, nullptr);
          GdipDeleteGraphics(graphics);
          GdipDisposeImage(part);
        }
      },
      [&] {
        for (int i = 0; i < 180; ++i) {
          std::vector<std::uint32_t> part(std::size_t{kSide} * kSide);
          for (int y = 0; y < kSide; ++y)
            std::memcpy(&part[std::size_t(y * kSide)], pixels.Row(i / 10 * 31 + y) + i % 10 * 37,
                        kSide * 4);
          benchmark::DoNotOptimize(part.data());
        }
      });
  GdipDisposeImage(sheet);
}
BENCHMARK(CutSheet)->UseManualTime()->Unit(benchmark::kMicrosecond);

}  // namespace
