#include "TcxDragAndDropArrow.h"

#include <algorithm>

#include "Regions.h"
#include "SystemInfo.h"
#include "TPen.h"
#include "WindowRegions.h"
#include "cxGeometry.h"

namespace {
constexpr int kLength = 9;
constexpr int kHalfWidth = 5;
}  // namespace

TRect CalculateArrowRect(const TRect& anchor, const TRect& clip, TcxDragArrowSide side) {
  TRect rect = anchor;
  if (!clip.IsEmpty()) {
    for (int* x : {&rect.Left, &rect.Right}) *x = std::clamp(*x, clip.Left, clip.Right - 1);
    for (int* y : {&rect.Top, &rect.Bottom}) *y = std::clamp(*y, clip.Top, clip.Bottom - 1);
  }
  const int x = rect.Left - kHalfWidth;
  const int y = rect.Top - kHalfWidth;
  constexpr int kWidth = 2 * kHalfWidth + 1;
  switch (side) {
    case dasLeft:
      return Bounds(rect.Left - kLength, y, kLength, kWidth);
    case dasTop:
      return Bounds(x, rect.Top - kLength, kWidth, kLength);
    case dasRight:
      return Bounds(rect.Right, y, kLength, kWidth);
    default:
      return Bounds(x, rect.Bottom, kWidth, kLength);
  }
}

std::array<TPoint, 7> GetArrowPolygon(const TRect& rect, TcxDragArrowSide side, int offset) {
  const auto [l, t, r, b] = rect;
  const int o = offset;
  switch (side) {
    case dasLeft:
      return {{{l + 3, t - o},
               {l + 3, t + 3},
               {l, t + 3},
               {l, b + o - 4},
               {l + 3, b + o - 4},
               {l + 3, b + o - 1},
               {r + o - 1, t + 5}}};
    case dasTop:
      return {{{l + 3, t},
               {r + o - 4, t},
               {r + o - 4, t + 3},
               {r + o - 1, t + 3},
               {l + 5, b + o - 1},
               {l, t + 3},
               {l + 3, t + 3}}};
    case dasRight:
      return {{{r + o - 4, t - o},
               {r + o - 4, t + 3},
               {r + o - 1, t + 3},
               {r + o - 1, b + o - 4},
               {r + o - 4, b + o - 4},
               {r + o - 4, b + o - 1},
               {l, t + 5}}};
    default:
      return {{{l + 3, b + o - 1},
               {r + o - 4, b + o - 1},
               {r + o - 4, b + o - 4},
               {r + o - 1, b + o - 4},
               {l + 5, t - o},
               {l - o, b + o - 4},
               {l + 3, b - 4}}};
  }
}

void DrawArrowPolygon(TcxCanvas* canvas, const TRect& rect, TcxDragArrowSide side) {
  canvas->SetBrushColor(clLime);
  canvas->CanvasPen()->SetColor(clBlack);
  canvas->DrawPolygon(GetArrowPolygon(rect, side, 0));
}

void TcxDragAndDropArrow::CreateArrow(bool useTransparency) {
  CreatePopup();
  SetAlphaBlend(false);
  if (!useTransparency || !System().hasLayeredWindows) return;
  SetTransparentColorValue(GetTransparentColor());
  SetTransparentColor(true);
}

void TcxDragAndDropArrow::ShowAtRect(TWinControl* site, const TRect& anchor, TcxDragArrowSide side,
                                     const TRect& clip) {
  PlaceAt(site ? site->ClientOrigin() : TPoint(), anchor, side, clip);
}

void TcxDragAndDropArrow::PlaceAt(TPoint origin, const TRect& anchor, TcxDragArrowSide side,
                                  const TRect& clip) {
  TRect rect = CalculateArrowRect(anchor, clip, side);
  OffsetRect(rect, origin);
  HandleNeeded();
  SetBoundsRect(rect);
  PaintArrow(side);
  if (!TransparentColor())
    ApplyWindowRegion(Handle(),
                      TcxRegion(CreatePolygonRgn(GetArrowPolygon(ClientRect(), side, 1), WINDING)));
}

void TcxDragAndDropArrow::PaintArrow(TcxDragArrowSide side) {
  BitmapCanvas()->FillRectWithColor(ClientRect(), GetTransparentColor());
  DrawArrowPolygon(BitmapCanvas(), ClientRect(), side);
  Invalidate();
}
