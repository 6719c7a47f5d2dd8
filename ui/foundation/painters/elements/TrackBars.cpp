#include "PainterDrawing.h"
#include "TcxCustomLookAndFeelPainter.h"
#include "cxGeometry.h"

namespace {

// A thumb that points up or down, and the lines around it.
struct PointedThumb {
  std::vector<TPoint> body;
  ThumbEdges edges;
};

PointedThumb ThumbPointingUp(const TRect& r) {
  const int half = r.Width() / 2;
  const int shoulder = r.Top + half - 1, tip = r.Left + half;
  return {.body = {{r.Right - 1, r.Bottom - 2},
                   {r.Left + 1, r.Bottom - 2},
                   {r.Left + 1, shoulder},
                   {tip, r.Top},
                   {r.Right - 1, shoulder}},
          .edges = {.outerLight = {{r.Left, r.Bottom - 1}, {r.Left, shoulder}, {tip, r.Top - 1}},
                    .outerDark = {{tip, r.Top - 1},
                                  {r.Right, shoulder},
                                  {r.Right, r.Bottom - 1},
                                  {r.Left, r.Bottom - 1}},
                    .innerDark = {{tip, r.Top},
                                  {r.Right - 1, shoulder},
                                  {r.Right - 1, r.Bottom - 2},
                                  {r.Left, r.Bottom - 2}}}};
}

PointedThumb ThumbPointingDown(const TRect& r) {
  const int half = r.Width() / 2;
  const int shoulder = r.Bottom - half, tip = r.Left + half;
  return {
      .body = {{r.Right - 1, r.Top + 1},
               {r.Left + 1, r.Top + 1},
               {r.Left + 1, shoulder},
               {tip, r.Bottom - 1},
               {r.Right - 1, shoulder}},
      .edges = {
          .outerLight = {{r.Right, r.Top}, {r.Left, r.Top}, {r.Left, shoulder}, {tip, r.Bottom}},
          .outerDark = {{tip, r.Bottom}, {r.Right, shoulder}, {r.Right, r.Top}},
          .innerDark = {{tip, r.Bottom - 1}, {r.Right - 1, shoulder}, {r.Right - 1, r.Top}}}};
}

// On a vertical track, up is left.
void Transpose(std::vector<TPoint>& points) {
  for (TPoint& p : points) std::swap(p.X, p.Y);
}

}  // namespace

TRect TcxCustomLookAndFeelPainter::TrackBarThumbBounds(const TRect& bounds,
                                                       TcxTrackBarThumbShape shape,
                                                       bool horizontal) {
  return RectInflatedBySides(bounds, 0, 0, -1, -1);
}

void TcxCustomLookAndFeelPainter::PaintTrackBarTrack(TcxCanvas* canvas, const TRect& bounds,
                                                     TColor color, bool horizontal) {
  canvas->FillRectWithColor(bounds, color);
  PaintTrackBarTrackFrame(canvas, bounds);
}

void TcxCustomLookAndFeelPainter::PaintTrackBarThumb(TcxCanvas* canvas, const TRect& bounds,
                                                     TColor color, TcxTrackBarThumbShape shape,
                                                     bool horizontal, TcxButtonState state) {
  if (shape == tsBoth) {
    canvas->FillRectWithColor(bounds, color);
    return PaintTrackBarThumbFrame(canvas, bounds);
  }
  const TRect upright = horizontal ? bounds : RectTransposed(bounds);
  PointedThumb thumb = shape == tsTopLeft ? ThumbPointingUp(upright) : ThumbPointingDown(upright);
  if (!horizontal)
    for (auto* points :
         {&thumb.body, &thumb.edges.outerLight, &thumb.edges.outerDark, &thumb.edges.innerDark})
      Transpose(*points);
  FillPolygon(canvas, thumb.body, color);
  PaintTrackBarThumbEdges(canvas, thumb.edges);
}
