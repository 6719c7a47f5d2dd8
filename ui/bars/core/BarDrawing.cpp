#include "BarDrawing.h"

#include <algorithm>

#include "Blending.h"
#include "Blits.h"
#include "Figures.h"
#include "Fills.h"
#include "FrameControls.h"
#include "SavedClip.h"
#include "SolidBrush.h"
#include "TBitmap.h"
#include "TCanvas.h"
#include "TdxBarItemControl.h"
#include "TdxBarManager.h"
#include "TdxCachedImageOptions.h"

namespace {

HBRUSH checkerBrush;

}  // namespace

// --- Grounds ---

void FillRectInColor(HDC dc, const TRect& rect, TColor color) {
  FillRect(dc, rect, SolidBrush(ColorToRGB(color)));
}

void FrameRectInColor(HDC dc, const TRect& rect, TColor color) {
  FrameRect(dc, rect, SolidBrush(ColorToRGB(color)));
}

void DrawEdgeOf(HDC dc, TRect rect, unsigned edge, unsigned sides) {
  DrawEdge(dc, rect, edge, sides);
}

void PaintBackgroundRect(const BarFill& fill, TBitmap* picture) {
  if (HasNonEmptyGlyph(picture)) {
    TileBitmap(fill.dc, fill.rect, RectOffsetBy(fill.rect, -fill.origin.Left, -fill.origin.Top),
               picture);
  } else if (fill.brush) {
    FillRect(fill.dc, fill.rect, fill.brush);
  } else if (fill.color != clNone) {
    FillRectInColor(fill.dc, fill.rect, fill.color);
  }
}

void TileBitmap(HDC dc, const TRect& dest, const TRect& source, TBitmap* bitmap) {
  const int width = bitmap->Width();
  const int height = bitmap->Height();
  if (width == 0 || height == 0 || source.IsEmpty()) return;
  const SavedClip clip(dc);
  IntersectClipRect(dc, dest);
  const auto firstTile = [](int at, int size) { return at - ((at % size) + size) % size; };
  const HDC tile = bitmap->Canvas()->Handle();
  for (int y = firstTile(source.Top, height); y < source.Bottom; y += height)
    for (int x = firstTile(source.Left, width); x < source.Right; x += width)
      BitBlt(dc, x + dest.Left - source.Left, y + dest.Top - source.Top, width, height, tile, 0, 0,
             SRCCOPY);
}

void ExcludeFrameFromClip(HDC dc, const TRect& frame, const TRect& content) {
  const HRGN region = CreateRectRgnIndirect(frame);
  const HRGN inner = CreateRectRgnIndirect(content);
  CombineRgn(region, region, inner, RGN_DIFF);
  ExtSelectClipRgn(dc, region, RGN_DIFF);
  DeleteObject(inner);
  DeleteObject(region);
}

HBRUSH CheckerBrush() {
  if (!checkerBrush) BuildCheckerBrush();
  return checkerBrush;
}

void BuildCheckerBrush() {
  FreeCheckerBrush();
  const auto bitmap = MakeOwned<TBitmap>();
  bitmap->SetSize(8, 8);
  for (int y = 0; y < 8; ++y)
    for (int x = 0; x < 8; ++x)
      bitmap->Canvas()->SetPixels(x, y, x % 2 == y % 2 ? clBtnFace : clBtnHighlight);
  checkerBrush = CreatePatternBrush(bitmap->Handle());
}

void FreeCheckerBrush() {
  if (checkerBrush) DeleteObject(std::exchange(checkerBrush, {}));
}

// --- Small figures ---

void DrawItemArrow(const BarArrowArgs& args) {
  int size = args.size;
  if (size == 0) {
    const int room = args.pointsDown ? args.rect.Width() - 8 : args.rect.Height() - 6;
    size = std::max((room - 1) / 2 + room % 2, 3);
  }
  TColor color = args.color;
  if (color == clDefault)
    color = !args.enabled ? clBtnShadow : args.highlighted ? clHighlightText : clBtnText;
  const auto [x, y] = RectCenterPoint(args.rect);
  const int half = size - 1;  // of the long side, beside the tip
  const auto paint = [&](int shift, TColor paintColor) {
    for (int i = 0; i <= half; ++i) {
      const int reach = half - i;
      const TRect line =
          args.pointsDown ? Bounds(x - reach + shift, y - half / 2 + i + shift, 2 * reach + 1, 1)
                          : Bounds(x - half / 2 + i + shift, y - reach + shift, 1, 2 * reach + 1);
      FillRectInColor(args.dc, line, paintColor);
    }
  };
  if (!args.enabled && !args.flat) paint(1, clBtnHighlight);
  paint(0, color);
}

void DrawChevronMark(HDC dc, TPoint corner, bool pointsDown, TColor color) {
  constexpr int kShifts[] = {0, 1, 2, 1, 0};
  for (int i = 0; i < 5; ++i)
    FillRectInColor(dc,
                    pointsDown ? Bounds(corner.X + i, corner.Y + kShifts[i], 1, 2)
                               : Bounds(corner.X + kShifts[i], corner.Y + i, 2, 1),
                    color);
}

void DrawCheckMark(HDC dc, TPoint corner, int scale, TColor color) {
  // Down to the knee, then up.
  for (int x = scale; x <= 8 * scale; ++x) {
    const int y = x <= 3 * scale ? x + scale : 7 * scale - x;
    FillRectInColor(dc, Bounds(corner.X + x, corner.Y + y, 1, 2 * scale), color);
  }
}

void DrawClassicSizeGrip(HDC dc, const TRect& rect) {
  const auto grip = MakeOwned<TBitmap>();
  grip->SetSize(rect.Width(), rect.Height());
  const TRect all{0, 0, rect.Width(), rect.Height()};
  DrawFrameControl(grip->Canvas()->Handle(), all, DFC_SCROLL, DFCS_SCROLLSIZEGRIP);
  for (int y = 0; y < all.Bottom; ++y)
    for (int x = 0; x < all.Right; ++x) {
      const COLORREF pixel = GetPixel(grip->Canvas()->Handle(), x, y);
      if (pixel != ColorToRGB(clBtnFace)) SetPixel(dc, rect.Left + x, rect.Top + y, pixel);
    }
}

void DrawDottedFocusFrame(HDC dc, const TRect& rect) {
  const COLORREF color = ColorToRGB(clBtnText);
  const auto dot = [&](int x, int y) {
    if ((x + y) % 2 == 0) SetPixel(dc, x, y, color);
  };
  for (int inset = 0; inset < 2; ++inset) {
    const TRect frame = Inside(rect, inset);
    for (int x = frame.Left; x < frame.Right; ++x) dot(x, frame.Top), dot(x, frame.Bottom - 1);
    for (int y = frame.Top; y < frame.Bottom; ++y) dot(frame.Left, y), dot(frame.Right - 1, y);
  }
}

// --- Pictures of items ---

namespace {

TcxImageState ImageStateOf(const BarGlyphArgs& args) {
  if (!args.state.enabled) return args.isDisabledFaded ? imsFaded : imsDisabled;
  if (args.grayScale) return imsGray;
  const bool isRaised = args.state.hot && !args.state.pressed && !args.state.down;
  return isRaised && args.isSelectedFlat ? imsShadowed : imsNormal;
}

// A shadow is larger than its picture. Who draws a picture of its own may change it unheard.
bool KeepsPicture(TdxBarItemControl* control, const BarGlyphArgs& args, TcxImageState state) {
  const TBitmap* glyph = args.image.glyph;
  const bool isHeard = !glyph || glyph == control->GetGlyph() || glyph == control->GetLargeGlyph();
  TRect seen;
  IntersectRect(seen, args.glyph, args.area);
  return isHeard && state != imsShadowed && seen == args.glyph &&
         control->BarManager()->ImageOptions()->CacheGlyphs();
}

}  // namespace

void DrawBarGlyph(TdxBarItemControl* control, const BarGlyphArgs& args) {
  if (args.image.IsEmpty()) return;
  TcxImageOptions options;
  const TcxImageState state = ImageStateOf(args);
  TdxBarManager* manager = control ? control->BarManager() : nullptr;
  if (manager) {
    const TdxBarImageOptions* images = manager->ImageOptions();
    options.smooth = images->SmoothGlyphs();
    options.useGlyphTransparentColor = images->UseLeftBottomPixelAsTransparent();
    if (!HasNonEmptyGlyph(args.image.glyph)) options.transparentColor = images->ImageListBkColor();
    if (KeepsPicture(control, args, state)) {
      const TSize size{args.glyph.Width(), args.glyph.Height()};
      TcxAlphaBitmap* picture =
          control->CachedImage().Get({.image = args.image, .state = state, .size = size}, options);
      return AlphaBlendBitmapToDC(args.dc, picture, args.glyph, picture->FullRect(), false, 255);
    }
  }
  DrawImageOrGlyph(args.dc, args.glyph, args.area, args.image, state, options);
}
