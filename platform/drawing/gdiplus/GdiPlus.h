#pragma once

#include <cstdint>

#include "GdiObjects.h"

// Smooth drawing with transparency: on device contexts, where it alternates with their own drawing,
// and on images. Every call answers a status and raises nothing. Colours are alpha, red, green,
// blue from the top byte down; angles are degrees, clockwise; names ending in I take whole numbers.
//
// Fills reach from corner to corner of the pixels; lines run through their centres, so that a line
// one pixel wide at whole coordinates is exactly one pixel.

class TStream;

enum GpStatus : int {
  gpOk = 0,
  gpGenericError = 1,
  gpInvalidParameter = 2,
  gpOutOfMemory = 3,
  gpNotImplemented = 6,
  gpFontFamilyNotFound = 14,
  gpNotInitialized = 18,
};

using ARGB = std::uint32_t;

struct GpPointF {
  float X = 0;
  float Y = 0;
};
struct GpRectF {
  float X = 0;
  float Y = 0;
  float Width = 0;
  float Height = 0;
};
struct GpRect {
  int X = 0;
  int Y = 0;
  int Width = 0;
  int Height = 0;
};

struct GpGraphics;
struct GpPen;
struct GpBrush;
struct GpPath;
struct GpMatrix;
struct GpRegion;
struct GpImage;
struct GpImageAttributes;
struct GpFontFamily;
struct GpFont;

// The values that arguments take.
enum : int {
  gpSmoothingHighSpeed = 1,
  gpSmoothingHighQuality = 2,

  gpInterpolationDefault = 0,  // bilinear
  gpInterpolationLowQuality = 1,
  gpInterpolationHighQuality = 2,
  gpInterpolationNearestNeighbor = 5,
  gpInterpolationHighQualityBicubic = 7,

  gpCompositingSourceOver = 0,
  gpCompositingSourceCopy = 1,  // replaces what is there, alpha included

  gpUnitWorld = 0,
  gpUnitPixel = 2,
  gpUnitPoint = 3,

  gpDashSolid = 0,
  gpDashDash = 1,
  gpDashDot = 2,
  gpDashDashDot = 3,
  gpDashDashDotDot = 4,

  gpCapFlat = 0,
  gpCapSquare = 1,
  gpCapRound = 2,
  gpCapTriangle = 3,

  gpJoinMiter = 0,
  gpJoinBevel = 1,
  gpJoinRound = 2,

  gpFillAlternate = 0,
  gpFillWinding = 1,

  gpCombineReplace = 0,
  gpCombineIntersect = 1,
  gpCombineExclude = 4,

  gpOrderPrepend = 0,
  gpOrderAppend = 1,

  gpGradientHorizontal = 0,
  gpGradientVertical = 1,
  gpGradientForwardDiagonal = 2,
  gpGradientBackwardDiagonal = 3,

  gpWrapTile = 0,

  gpFontBold = 1,
  gpFontItalic = 2,
  gpFontUnderline = 4,
  gpFontStrikeOut = 8,

  gpPremultipliedARGB = 0xE200B,
};

// --- Start ---

// Fails when the system is described as having no GDI+. Several starts live side by side.
GpStatus GdiplusStartup(std::uintptr_t* token);
void GdiplusShutdown(std::uintptr_t token);

// --- Graphics objects ---

// With the context's origins and clip region at this moment.
GpStatus GdipCreateFromHDC(HDC dc, GpGraphics** graphics);
GpStatus GdipGetImageGraphicsContext(GpImage* image, GpGraphics** graphics);
GpStatus GdipDeleteGraphics(GpGraphics* graphics);
// The very context that the object was made on.
GpStatus GdipGetDC(GpGraphics* graphics, HDC* dc);
GpStatus GdipReleaseDC(GpGraphics* graphics, HDC dc);

GpStatus GdipSetSmoothingMode(GpGraphics* graphics, int mode);
GpStatus GdipSetPixelOffsetMode(GpGraphics* graphics, int mode);
GpStatus GdipSetInterpolationMode(GpGraphics* graphics, int mode);
GpStatus GdipSetCompositingMode(GpGraphics* graphics, int mode);
GpStatus GdipSetTextRenderingHint(GpGraphics* graphics, int hint);
GpStatus GdipSetPageUnit(GpGraphics* graphics, int unit);
GpStatus GdipGetDpiY(GpGraphics* graphics, float* dpi);

GpStatus GdipResetWorldTransform(GpGraphics* graphics);
GpStatus GdipMultiplyWorldTransform(GpGraphics* graphics, const GpMatrix* matrix, int order);
GpStatus GdipGetWorldTransform(GpGraphics* graphics, GpMatrix* matrix);
GpStatus GdipCreateMatrix(GpMatrix** matrix);
GpStatus GdipDeleteMatrix(GpMatrix* matrix);
GpStatus GdipTranslateMatrix(GpMatrix* matrix, float dx, float dy, int order);
GpStatus GdipRotateMatrix(GpMatrix* matrix, float angle, int order);

GpStatus GdipSetClipRect(GpGraphics* graphics, float x, float y, float width, float height,
                         int combine);
GpStatus GdipSetClipRectI(GpGraphics* graphics, int x, int y, int width, int height, int combine);
GpStatus GdipSetClipPath(GpGraphics* graphics, const GpPath* path, int combine);
GpStatus GdipSetClipRegion(GpGraphics* graphics, const GpRegion* region, int combine);
GpStatus GdipGetVisibleClipBounds(GpGraphics* graphics, GpRectF* bounds);
GpStatus GdipIsVisibleRectI(GpGraphics* graphics, int x, int y, int width, int height,
                            bool* visible);
GpStatus GdipCreateRegionHrgn(HRGN pixels, GpRegion** region);
GpStatus GdipDeleteRegion(GpRegion* region);

// --- Pens ---

// Width 0 is the thinnest line, one pixel.
GpStatus GdipCreatePen1(ARGB color, float width, int unit, GpPen** pen);
GpStatus GdipDeletePen(GpPen* pen);
GpStatus GdipSetPenWidth(GpPen* pen, float width);
GpStatus GdipSetPenColor(GpPen* pen, ARGB color);
GpStatus GdipSetPenDashStyle(GpPen* pen, int style);
GpStatus GdipSetPenLineCap197819(GpPen* pen, int startCap, int endCap, int dashCap);
GpStatus GdipSetPenLineJoin(GpPen* pen, int join);

// --- Brushes ---

GpStatus GdipCreateSolidFill(ARGB color, GpBrush** brush);
GpStatus GdipCloneBrush(const GpBrush* brush, GpBrush** clone);
GpStatus GdipDeleteBrush(GpBrush* brush);
GpStatus GdipCreateHatchBrush(int style, ARGB fore, ARGB back, GpBrush** brush);
GpStatus GdipCreateTexture(GpImage* image, int wrap, GpBrush** brush);

// Colour 1 lies at the start side; outside the rectangle the gradient repeats.
GpStatus GdipCreateLineBrushFromRect(const GpRectF* rect, ARGB color1, ARGB color2, int mode,
                                     int wrap, GpBrush** brush);
GpStatus GdipCreateLineBrushFromRectI(const GpRect* rect, ARGB color1, ARGB color2, int mode,
                                      int wrap, GpBrush** brush);
GpStatus GdipCreateLineBrushFromRectWithAngle(const GpRectF* rect, ARGB color1, ARGB color2,
                                              float angle, bool scalable, int wrap,
                                              GpBrush** brush);
GpStatus GdipCreateLineBrushFromRectWithAngleI(const GpRect* rect, ARGB color1, ARGB color2,
                                               float angle, bool scalable, int wrap,
                                               GpBrush** brush);
GpStatus GdipSetLinePresetBlend(GpBrush* brush, const ARGB* colors, const float* positions,
                                int count);

// From the path's outline (position 0) to its centre (1); nothing is drawn outside.
GpStatus GdipCreatePathGradientFromPath(const GpPath* path, GpBrush** brush);
GpStatus GdipGetPathGradientCenterPointI(GpBrush* brush, TPoint* point);
GpStatus GdipSetPathGradientCenterPoint(GpBrush* brush, const GpPointF* point);
GpStatus GdipSetPathGradientCenterPointI(GpBrush* brush, const TPoint* point);
GpStatus GdipSetPathGradientPresetBlend(GpBrush* brush, const ARGB* colors, const float* positions,
                                        int count);

// --- Figures ---

GpStatus GdipDrawLine(GpGraphics* graphics, GpPen* pen, float x1, float y1, float x2, float y2);
GpStatus GdipDrawLineI(GpGraphics* graphics, GpPen* pen, int x1, int y1, int x2, int y2);
GpStatus GdipDrawLines(GpGraphics* graphics, GpPen* pen, const GpPointF* points, int count);
GpStatus GdipDrawLinesI(GpGraphics* graphics, GpPen* pen, const TPoint* points, int count);
GpStatus GdipDrawPolygon(GpGraphics* graphics, GpPen* pen, const GpPointF* points, int count);
GpStatus GdipDrawPolygonI(GpGraphics* graphics, GpPen* pen, const TPoint* points, int count);
// Outlines reach one pixel further right and down than fills.
GpStatus GdipDrawRectangleI(GpGraphics* graphics, GpPen* pen, int x, int y, int width, int height);
GpStatus GdipDrawEllipseI(GpGraphics* graphics, GpPen* pen, int x, int y, int width, int height);
GpStatus GdipDrawArcI(GpGraphics* graphics, GpPen* pen, int x, int y, int width, int height,
                      float start, float sweep);
GpStatus GdipDrawPieI(GpGraphics* graphics, GpPen* pen, int x, int y, int width, int height,
                      float start, float sweep);
GpStatus GdipDrawPath(GpGraphics* graphics, GpPen* pen, GpPath* path);

GpStatus GdipFillRectangleI(GpGraphics* graphics, GpBrush* brush, int x, int y, int width,
                            int height);
GpStatus GdipFillPolygon(GpGraphics* graphics, GpBrush* brush, const GpPointF* points, int count,
                         int fillMode);
GpStatus GdipFillPolygonI(GpGraphics* graphics, GpBrush* brush, const TPoint* points, int count,
                          int fillMode);
GpStatus GdipFillEllipseI(GpGraphics* graphics, GpBrush* brush, int x, int y, int width,
                          int height);
GpStatus GdipFillPieI(GpGraphics* graphics, GpBrush* brush, int x, int y, int width, int height,
                      float start, float sweep);
GpStatus GdipFillPath(GpGraphics* graphics, GpBrush* brush, GpPath* path);

// --- Paths ---

GpStatus GdipCreatePath(int fillMode, GpPath** path);
GpStatus GdipDeletePath(GpPath* path);
GpStatus GdipResetPath(GpPath* path);
GpStatus GdipClosePathFigure(GpPath* path);
GpStatus GdipAddPathLineI(GpPath* path, int x1, int y1, int x2, int y2);
GpStatus GdipAddPathArc(GpPath* path, float x, float y, float width, float height, float start,
                        float sweep);
GpStatus GdipAddPathArcI(GpPath* path, int x, int y, int width, int height, float start,
                         float sweep);
GpStatus GdipAddPathRectangle(GpPath* path, float x, float y, float width, float height);
GpStatus GdipAddPathRectangleI(GpPath* path, int x, int y, int width, int height);
GpStatus GdipAddPathEllipse(GpPath* path, float x, float y, float width, float height);
GpStatus GdipAddPathEllipseI(GpPath* path, int x, int y, int width, int height);
GpStatus GdipAddPathPolygon(GpPath* path, const GpPointF* points, int count);
// Matrix and pen may be nil.
GpStatus GdipGetPathWorldBoundsI(GpPath* path, GpRect* bounds, const GpMatrix* matrix,
                                 const GpPen* pen);

// --- Images ---

// Premultiplied pixels of the caller, which live as long as the image, or with nil its own, all 0.
GpStatus GdipCreateBitmapFromScan0(int width, int height, int stride, int format,
                                   std::uint8_t* pixels, GpImage** image);
// PNG, JPEG, GIF and BMP by content; the stream is read from its position on.
GpStatus GdipCreateBitmapFromStream(TStream* stream, GpImage** image);
// Opaque, whatever the bitmap's alpha.
GpStatus GdipCreateBitmapFromHBITMAP(HBITMAP bitmap, GpImage** image);
// Of a TMetafile's handle, which is a bitmap's.
GpStatus GdipCreateMetafileFromEmf(HBITMAP metafile, GpImage** image);
GpStatus GdipCloneImage(const GpImage* image, GpImage** clone);
GpStatus GdipDisposeImage(GpImage* image);
GpStatus GdipGetImageDimension(const GpImage* image, float* width, float* height);
// A bitmap with premultiplied alpha, ready for AlphaBlend.
GpStatus GdipCreateHBITMAPFromBitmap(const GpImage* image, HBITMAP* bitmap, ARGB background);

GpStatus GdipDrawImageI(GpGraphics* graphics, GpImage* image, int x, int y);
GpStatus GdipDrawImageRectI(GpGraphics* graphics, GpImage* image, int x, int y, int width,
                            int height);
// No pixel outside the source rectangle has an influence.
GpStatus GdipDrawImageRectRectI(GpGraphics* graphics, GpImage* image, int x, int y, int width,
                                int height, int sourceX, int sourceY, int sourceWidth,
                                int sourceHeight, int unit, const GpImageAttributes* attributes);

struct GpColorMatrix {
  float m[5][5];
};
GpStatus GdipCreateImageAttributes(GpImageAttributes** attributes);
GpStatus GdipDisposeImageAttributes(GpImageAttributes* attributes);
// The matrix may scale alpha (element [3][3]); any other is not implemented.
GpStatus GdipSetImageAttributesColorMatrix(GpImageAttributes* attributes, int type, bool enable,
                                           const GpColorMatrix* matrix);

struct GpClassId {
  std::uint8_t bytes[16];
  bool operator==(const GpClassId&) const = default;
};
struct GpImageEncoder {
  GpClassId classId;
  const char16_t* mimeType;
};
GpStatus GdipGetImageEncodersSize(int* count, int* size);
GpStatus GdipGetImageEncoders(int count, int size, GpImageEncoder* encoders);
GpStatus GdipSaveImageToStream(const GpImage* image, TStream* stream, const GpClassId* encoder);

// --- Text ---

// Texts are as wide as device contexts measure and draw them in a font of that size.
GpStatus GdipCreateFontFamilyFromName(const char16_t* name, GpFontFamily** family);
GpStatus GdipGetGenericFontFamilySansSerif(GpFontFamily** family);
GpStatus GdipDeleteFontFamily(GpFontFamily* family);
// The name has room for 32 characters.
GpStatus GdipGetFamilyName(const GpFontFamily* family, char16_t* name, int language);
GpStatus GdipCreateFont(const GpFontFamily* family, float size, int style, int unit, GpFont** font);
GpStatus GdipDeleteFont(GpFont* font);
GpStatus GdipGetFontStyle(const GpFont* font, int* style);
GpStatus GdipGetFontSize(const GpFont* font, float* size);
GpStatus GdipGetFamily(const GpFont* font, GpFontFamily** family);
// One line; its top left corner lies at the layout's.
GpStatus GdipDrawString(GpGraphics* graphics, const char16_t* text, int length, const GpFont* font,
                        const GpRectF* layout, GpBrush* brush);
// The size is in pixels.
GpStatus GdipAddPathString(GpPath* path, const char16_t* text, int length,
                           const GpFontFamily* family, int style, float size,
                           const GpRectF* layout);
