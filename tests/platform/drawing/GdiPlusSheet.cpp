#include "GdiPlusSheet.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <numbers>
#include <vector>

#include "Bitmaps.h"
#include "DeviceContexts.h"
#include "Fills.h"
#include "GdiPlus.h"
#include "Regions.h"

namespace {

constexpr int kCell = 100;
constexpr int kColumns = 8;
constexpr ARGB kInk = 0xFF1F4E79;
constexpr ARGB kAccent = 0xFFE07B39;
constexpr ARGB kSky = 0xFF8FC1E8;

struct Pen {
  explicit Pen(ARGB color, float width = 1, int dash = gpDashSolid, int cap = gpCapFlat) {
    GdipCreatePen1(color, width, gpUnitWorld, &pen);
    GdipSetPenDashStyle(pen, dash);
    GdipSetPenLineCap197819(pen, cap, cap, cap);
    GdipSetPenLineJoin(pen, cap == gpCapRound ? gpJoinRound : gpJoinMiter);
  }
  ~Pen() { GdipDeletePen(pen); }
  operator GpPen*() const { return pen; }
  GpPen* pen = nullptr;
};

struct Brush {
  explicit Brush(ARGB color) { GdipCreateSolidFill(color, &brush); }
  Brush() = default;
  ~Brush() { GdipDeleteBrush(brush); }
  operator GpBrush*() const { return brush; }
  GpBrush* brush = nullptr;
};

using Cell = std::function<void(GpGraphics*)>;

std::vector<GpPointF> Wave(float height) {
  std::vector<GpPointF> points;
  for (int x = 0; x <= 80; x += 2)
    points.push_back({float(x + 10), 50 + height * std::sin(float(x) * 0.12f)});
  return points;
}

void Hairlines(GpGraphics* graphics) {
  const Pen pen(kInk);
  for (int i = 0; i < 5; ++i) {
    GdipDrawLineI(graphics, pen, 10, 10 + i * 4, 90, 10 + i * 4);
    GdipDrawLineI(graphics, pen, 10 + i * 4, 34, 10 + i * 4, 60);
    GdipDrawLineI(graphics, pen, 40, 34 + i * 6, 90, 60 - i * 6);
  }
  GdipDrawRectangleI(graphics, pen, 10, 66, 20, 20);
  GdipDrawEllipseI(graphics, pen, 36, 66, 20, 20);
  GdipDrawArcI(graphics, pen, 62, 66, 26, 20, 180, 270);
}

void Dashes(GpGraphics* graphics) {
  for (int dash = gpDashSolid; dash <= gpDashDashDotDot; ++dash) {
    GdipDrawLineI(graphics, Pen(kInk, 1, dash), 10, 10 + dash * 5, 90, 10 + dash * 5);
    GdipDrawLineI(graphics, Pen(kAccent, 3, dash), 10, 38 + dash * 6, 90, 38 + dash * 6);
    GdipDrawLineI(graphics, Pen(kInk, 4, dash, gpCapRound), 12, 68 + dash * 6, 88, 68 + dash * 6);
  }
}

void Joins(GpGraphics* graphics) {
  int top = 14;
  for (const int cap : {gpCapFlat, gpCapSquare, gpCapRound}) {
    const Pen pen(0xC01F4E79, 9, gpDashSolid, cap);
    const TPoint points[] = {{16, top + 18}, {40, top}, {60, top + 18}, {84, top}};
    GdipDrawLinesI(graphics, pen, points, 4);
    GdipDrawLinesI(graphics, Pen(0xFFFFFFFF), points, 4);
    top += 28;
  }
}

void Curves(GpGraphics* graphics) {
  for (int i = 0; i < 5; ++i) {
    const auto points = Wave(float(8 + i * 8));
    const Pen pen(i % 2 ? kAccent : kInk, float(i) * 0.75f);
    GdipDrawLines(graphics, pen, points.data(), int(points.size()));
  }
}

void Fills(GpGraphics* graphics) {
  GdipFillRectangleI(graphics, Brush(kSky), 8, 8, 40, 40);
  GdipDrawRectangleI(graphics, Pen(kInk), 8, 8, 40, 40);
  GdipFillEllipseI(graphics, Brush(0x80E07B39), 30, 20, 50, 50);
  GdipFillPieI(graphics, Brush(kInk), 10, 54, 38, 38, -60, 240);
  GdipDrawPieI(graphics, Pen(kAccent, 2), 56, 54, 36, 36, 20, 120);
}

void Star(GpGraphics* graphics) {
  GpPointF points[5];
  for (int i = 0; i < 5; ++i) {
    const float angle = float(i) * 4 * std::numbers::pi_v<float> / 5;
    points[i] = {50 + 42 * std::sin(angle), 52 - 42 * std::cos(angle)};
  }
  GdipFillPolygon(graphics, Brush(kSky), points, 5, gpFillAlternate);
  GdipDrawPolygon(graphics, Pen(kInk, 1.5f), points, 5);
}

void LineGradients(GpGraphics* graphics) {
  for (int mode = 0; mode < 4; ++mode) {
    const GpRect rect{8 + mode % 2 * 44, 8 + mode / 2 * 44, 40, 40};
    Brush brush;
    GdipCreateLineBrushFromRectI(&rect, kInk, 0xFFFFFFFF, mode, gpWrapTile, &brush.brush);
    GdipFillRectangleI(graphics, brush, rect.X, rect.Y, rect.Width, rect.Height);
  }
}

void RepeatedGradient(GpGraphics* graphics) {
  const GpRect rect{10, 10, 20, 20};
  Brush brush;
  GdipCreateLineBrushFromRectWithAngleI(&rect, kAccent, 0x20E07B39, 30, false, gpWrapTile,
                                        &brush.brush);
  GdipFillRectangleI(graphics, brush, 8, 8, 84, 40);
  const ARGB colors[] = {kInk, 0xFFFFFFFF, kAccent};
  const float positions[] = {0, 0.3f, 1};
  const GpRect wide{8, 52, 84, 40};
  Brush blend;
  GdipCreateLineBrushFromRectI(&wide, 0, 0, gpGradientHorizontal, gpWrapTile, &blend.brush);
  GdipSetLinePresetBlend(blend, colors, positions, 3);
  GdipFillEllipseI(graphics, blend, 8, 52, 84, 40);
}

void PathGradients(GpGraphics* graphics) {
  const ARGB colors[] = {kInk, kSky, 0xFFFFFFFF};
  const float positions[] = {0, 0.6f, 1};
  for (const bool round : {false, true}) {
    GpPath* path = nullptr;
    GdipCreatePath(gpFillAlternate, &path);
    const int left = round ? 52 : 6;
    if (round)
      GdipAddPathEllipseI(path, left, 10, 42, 80);
    else
      GdipAddPathRectangleI(path, left, 10, 42, 80);
    Brush brush;
    GdipCreatePathGradientFromPath(path, &brush.brush);
    GdipSetPathGradientPresetBlend(brush, colors, positions, 3);
    TPoint center;
    GdipGetPathGradientCenterPointI(brush, &center);
    center.Y -= 15;
    GdipSetPathGradientCenterPointI(brush, &center);
    GdipFillPath(graphics, brush, path);
    GdipDeletePath(path);
  }
}

void Hatches(GpGraphics* graphics) {
  for (int style = 0; style < 6; ++style) {
    Brush brush;
    GdipCreateHatchBrush(style, kInk, 0xFFF4F7FA, &brush.brush);
    GdipFillRectangleI(graphics, brush, 8 + style % 3 * 29, 8 + style / 3 * 44, 26, 40);
  }
}

// A small sheet of four pictures: stretched, none must show its neighbours' colours.
GpImage* Quarters() {
  static std::uint32_t pixels[16 * 16];
  constexpr std::uint32_t kColors[] = {0xFFD04040, 0xFF40A040, 0xFF4060D0, 0xFFE0C040};
  for (int y = 0; y < 16; ++y)
    for (int x = 0; x < 16; ++x) {
      const bool frame = x % 8 == 0 || y % 8 == 0;
      pixels[y * 16 + x] = frame ? 0xFFFFFFFF : kColors[y / 8 * 2 + x / 8];
    }
  GpImage* image = nullptr;
  GdipCreateBitmapFromScan0(16, 16, 64, gpPremultipliedARGB,
                            reinterpret_cast<std::uint8_t*>(pixels), &image);
  return image;
}

void Pictures(GpGraphics* graphics) {
  GpImage* image = Quarters();
  int x = 6;
  for (const int mode : {gpInterpolationNearestNeighbor, gpInterpolationDefault,
                         gpInterpolationHighQualityBicubic}) {
    GdipSetInterpolationMode(graphics, mode);
    GdipDrawImageRectRectI(graphics, image, x, 6, 28, 28, 8, 0, 8, 8, gpUnitPixel, nullptr);
    GdipDrawImageRectRectI(graphics, image, x, 38, 28, 28, 0, 8, 8, 8, gpUnitPixel, nullptr);
    GdipDrawImageRectI(graphics, image, x, 70, 10, 10);
    x += 30;
  }
  GpImageAttributes* attributes = nullptr;
  GdipCreateImageAttributes(&attributes);
  GpColorMatrix matrix{};
  for (int i = 0; i < 5; ++i) matrix.m[i][i] = i == 3 ? 0.3f : 1;
  GdipSetImageAttributesColorMatrix(attributes, 1, true, &matrix);
  GdipDrawImageI(graphics, image, 6, 82);
  GdipDrawImageRectRectI(graphics, image, 36, 82, 16, 16, 0, 0, 16, 16, gpUnitPixel, attributes);
  GdipDisposeImageAttributes(attributes);
  GdipDisposeImage(image);
}

void Clips(GpGraphics* graphics) {
  GpPath* path = nullptr;
  GdipCreatePath(gpFillAlternate, &path);
  GdipAddPathEllipseI(path, 8, 8, 84, 84);
  GdipSetClipPath(graphics, path, gpCombineIntersect);
  const HRGN hole = CreateRectRgn(40, 40, 60, 60);
  GpRegion* region = nullptr;
  GdipCreateRegionHrgn(hole, &region);
  GdipSetClipRegion(graphics, region, gpCombineExclude);
  const Pen pen(kAccent, 4);
  for (int i = -100; i < 100; i += 10) GdipDrawLineI(graphics, pen, i, 0, i + 100, 100);
  GdipDeleteRegion(region);
  DeleteObject(hole);
  GdipDeletePath(path);
}

void Turned(GpGraphics* graphics) {
  GpMatrix* matrix = nullptr;
  GdipCreateMatrix(&matrix);
  GdipTranslateMatrix(matrix, 50, 50, gpOrderPrepend);
  GdipRotateMatrix(matrix, 15, gpOrderPrepend);
  for (int i = 0; i < 6; ++i) {
    GdipMultiplyWorldTransform(graphics, matrix, gpOrderPrepend);
    GdipFillRectangleI(graphics, Brush(0x401F4E79), -30, -10, 60, 20);
    GdipDrawRectangleI(graphics, Pen(kInk), -30, -10, 60, 20);
    GdipResetWorldTransform(graphics);
    GdipRotateMatrix(matrix, 30, gpOrderPrepend);
  }
  GdipDeleteMatrix(matrix);
}

void RoundBox(GpGraphics* graphics) {
  GpPath* path = nullptr;
  GdipCreatePath(gpFillAlternate, &path);
  GdipAddPathLineI(path, 24, 14, 76, 14);
  GdipAddPathArcI(path, 56, 14, 30, 30, 270, 90);
  GdipAddPathLineI(path, 86, 29, 86, 71);
  GdipAddPathArcI(path, 56, 56, 30, 30, 0, 90);
  GdipAddPathLineI(path, 71, 86, 29, 86);
  GdipAddPathArcI(path, 14, 56, 30, 30, 90, 90);
  GdipAddPathLineI(path, 14, 71, 14, 29);
  GdipAddPathArcI(path, 14, 14, 30, 30, 180, 90);
  GdipClosePathFigure(path);
  GdipFillPath(graphics, Brush(kSky), path);
  GdipDrawPath(graphics, Pen(kInk), path);
  GdipDeletePath(path);
}

struct Font {
  Font(const char16_t* name, float size, int style = 0) {
    GdipCreateFontFamilyFromName(name, &family);
    GdipCreateFont(family, size, style, gpUnitPoint, &font);
  }
  ~Font() {
    GdipDeleteFont(font);
    GdipDeleteFontFamily(family);
  }
  void Draw(GpGraphics* graphics, const Brush& brush, std::u16string_view text, float x,
            float y) const {
    const GpRectF at{x, y, 0, 0};
    GdipDrawString(graphics, text.data(), int(text.size()), font, &at, brush);
  }
  GpFontFamily* family = nullptr;
  GpFont* font = nullptr;
};

void Texts(GpGraphics* graphics) {
  const Brush ink(kInk);
  Font(u"Tahoma", 8).Draw(graphics, ink, u"10700 MHz, H", 4, 4);
  Font(u"Tahoma", 8, gpFontBold).Draw(graphics, ink, u"Signal (dB\u00B5V)", 4, 18);
  Font(u"Calibri", 10).Draw(graphics, ink, u"\u0130stanbul, g\u00FC\u00E7l\u00FC", 4, 32);
  const GpRect rect{0, 50, 96, 24};
  Brush brush;
  GdipCreateLineBrushFromRectI(&rect, kInk, kAccent, gpGradientHorizontal, gpWrapTile,
                               &brush.brush);
  Font(u"Calibri", 18, gpFontBold).Draw(graphics, brush, u"Gradient", 4, 46);
  Font(u"Tahoma", 9, gpFontUnderline).Draw(graphics, Brush(0x801F4E79), u"half covered", 4, 78);
}

void Outlines(GpGraphics* graphics) {
  const Font font(u"Calibri", 10, gpFontBold);
  GpPath* path = nullptr;
  GdipCreatePath(gpFillWinding, &path);
  const GpRectF at{8, 2, 0, 0};
  GdipAddPathString(path, u"Abg", 3, font.family, gpFontBold, 48, &at);
  GdipDrawPath(graphics, Pen(kAccent, 3), path);
  GdipFillPath(graphics, Brush(kSky), path);
  GdipDeletePath(path);
  GpMatrix* matrix = nullptr;
  GdipCreateMatrix(&matrix);
  GdipTranslateMatrix(matrix, 10, 88, gpOrderPrepend);
  GdipRotateMatrix(matrix, -15, gpOrderPrepend);
  GdipMultiplyWorldTransform(graphics, matrix, gpOrderPrepend);
  font.Draw(graphics, Brush(kInk), u"turned a little", 0, -10);
  GdipDeleteMatrix(matrix);
}

const Cell kCells[] = {
    Hairlines,        Dashes,        Joins,   Curves,   Fills, Star,   Texts,    LineGradients,
    RepeatedGradient, PathGradients, Hatches, Pictures, Clips, Turned, RoundBox, Outlines};

}  // namespace

PixelImage DrawGdiPlusSheet() {
  const int count = int(std::size(kCells));
  const int rows = (count + kColumns - 1) / kColumns;
  const int width = kColumns * kCell, height = 2 * rows * kCell;
  const HDC dc = CreateCompatibleDC(nullptr);
  const HBITMAP bitmap = CreateBitmap(width, height);
  const HBITMAP old = SelectObject(dc, bitmap);
  const HBRUSH white = CreateSolidBrush(RGB(255, 255, 255));
  FillRect(dc, {0, 0, width, height}, white);
  for (int i = 0; i < 2 * count; ++i) {
    const bool smooth = i < count;
    const int cell = i % count;
    SetViewportOrgEx(dc,
                     {cell % kColumns * kCell, (cell / kColumns + (smooth ? 0 : rows)) * kCell});
    GpGraphics* graphics = nullptr;
    GdipCreateFromHDC(dc, &graphics);
    GdipSetSmoothingMode(graphics, smooth ? gpSmoothingHighQuality : gpSmoothingHighSpeed);
    kCells[cell](graphics);
    GdipDeleteGraphics(graphics);
  }
  PixelImage sheet(width, height, 24);
  const PixelBuffer pixels = GetBitmapPixels(bitmap);
  std::transform(pixels.pixels, pixels.pixels + sheet.pixels.size(), sheet.pixels.begin(),
                 [](std::uint32_t pixel) { return pixel & 0xFFFFFF; });
  SelectObject(dc, old);
  DeleteObject(bitmap);
  DeleteObject(white);
  DeleteDC(dc);
  return sheet;
}
