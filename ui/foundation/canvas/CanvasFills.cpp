#include "Fills.h"
#include "LitEdge.h"
#include "TBitmap.h"
#include "TcxCanvas.h"
#include "cxGeometry.h"

namespace {

// The strip of a rectangle along one side, no wider than the rectangle.
TRect StripOf(const TRect& r, TcxBorder side, int width) {
  if (side == bLeft) return {r.Left, r.Top, std::min(r.Left + width, r.Right), r.Bottom};
  if (side == bTop) return {r.Left, r.Top, r.Right, std::min(r.Top + width, r.Bottom)};
  if (side == bRight) return {std::max(r.Right - width, r.Left), r.Top, r.Right, r.Bottom};
  return {r.Left, std::max(r.Bottom - width, r.Top), r.Right, r.Bottom};
}

// Rounded down, also left of 0.
int TileOf(int position, int size) {
  return position / size - (position % size < 0 ? 1 : 0);
}

}  // namespace

void TcxCanvas::FillRectWithColor(const TRect& rect, TColor color) {
  if (color == clNone) return;
  if (color != clDefault) SetBrushColor(color);
  canvas_->FillRect(rect);
}

void TcxCanvas::FillOrTileRect(const TRect& rect, TBitmap* bitmap, bool exclude) {
  if (rect.IsEmpty()) return;
  if (bitmap && !bitmap->IsEmpty()) {
    const int width = bitmap->Width(), height = bitmap->Height();
    TRect seen;
    IntersectRect(seen, rect, canvas_->ClipRect());
    for (int row = TileOf(seen.Top, height); row <= TileOf(seen.Bottom - 1, height); ++row)
      for (int column = TileOf(seen.Left, width); column <= TileOf(seen.Right - 1, width);
           ++column) {
        const int x = column * width, y = row * height;
        TRect part;
        IntersectRect(part, seen, Bounds(x, y, width, height));
        const TRect from = RectOffsetBy(part, -x, -y);
        CopyRectFrom(part, bitmap->Canvas(), from);
      }
  } else {
    canvas_->FillRect(rect);
  }
  if (exclude) ExcludeRectFromClip(rect);
}

void TcxCanvas::FillBorderStrips(const TRect& rect, TColor color, int width, TcxBorders borders,
                                 bool exclude) {
  if (rect.IsEmpty()) return;
  if (color != clDefault) SetBrushColor(color);
  for (TcxBorder side : {bLeft, bRight, bTop, bBottom})
    if (borders.Has(side)) FillOrTileRect(StripOf(rect, side, width), nullptr, exclude);
}

void TcxCanvas::FillRectWithBorders(const TRect& rect, const TcxViewParameters& params,
                                    TcxBorders borders, TColor borderColor, int borderWidth,
                                    bool exclude) {
  FillBorderStrips(rect, borderColor, borderWidth, borders, exclude);
  TRect inner = rect;
  if (borders.Has(bLeft)) inner.Left += borderWidth;
  if (borders.Has(bTop)) inner.Top += borderWidth;
  if (borders.Has(bRight)) inner.Right -= borderWidth;
  if (borders.Has(bBottom)) inner.Bottom -= borderWidth;
  SetBrushColor(params.Color);
  FillOrTileRect(inner, params.Bitmap, exclude);
}

void TcxCanvas::DrawTwoColorBorders(const TRect& rect, TColor leftTop, TColor rightBottom,
                                    TcxBorders borders, int width) {
  for (TcxBorder side : {bLeft, bTop, bRight, bBottom})
    if (borders.Has(side))
      FillRectWithColor(StripOf(rect, side, width),
                        side == bLeft || side == bTop ? leftTop : rightBottom);
}

void TcxCanvas::Draw3DEdge(const TRect& rect, bool sunken, bool outer, TcxBorders borders) {
  const TColor dark = sunken == outer ? clBtnShadow : cl3DDkShadow;
  const TColor light = sunken && outer ? kLitEdge : sunken == outer ? clBtnHighlight : cl3DLight;
  DrawTwoColorBorders(rect, sunken ? dark : light, sunken ? light : dark, borders);
}

void TcxCanvas::DrawFocusFrame(const TRect& rect) {
  SetBrushColor(clWhite);
  CanvasFont()->SetColor(clBlack);
  canvas_->DrawFocusRect(rect);
}

void TcxCanvas::DrawNestedFocusFrames(TRect rect, int count) {
  for (; count > 0; --count) {
    DrawFocusFrame(rect);
    InflateRect(rect, -1, -1);
  }
}

void TcxCanvas::InvertArea(const TRect& rect) {
  SetCopyMode(DSTINVERT);
  CopyRectFrom(rect, canvas_, rect);
  SetCopyMode(SRCCOPY);
}

void TcxCanvas::FillRegion(HRGN region, TColor color) {
  SetBrushColor(color);
  FillRgn(CanvasHandle(), region, CanvasBrush()->Handle());
}

void TcxCanvas::FrameRegion(HRGN region, TColor color, int width, int height) {
  SetBrushColor(color);
  FrameRgn(CanvasHandle(), region, CanvasBrush()->Handle(), width, height);
}

void TcxCanvas::FillAndFrameRegion(HRGN region, TColor fillColor, TColor frameColor, int frameWidth,
                                   int frameHeight) {
  FillRegion(region, fillColor);
  FrameRegion(region, frameColor, frameWidth, frameHeight);
}
