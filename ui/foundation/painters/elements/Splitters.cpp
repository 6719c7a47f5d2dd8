#include "PainterDrawing.h"
#include "TcxCustomLookAndFeelPainter.h"
#include "cxGeometry.h"

namespace {

// A line with four gaps around its middle.
void DrawGripLine(TcxCanvas* canvas, const TRect& line, bool horizontal, TColor color) {
  const int from = horizontal ? line.Left : line.Top;
  const int to = horizontal ? line.Right : line.Bottom;
  const int middle = (from + to) / 2;
  const int ends[][2] = {{from, middle - 5},
                         {middle - 4, middle - 2},
                         {middle - 1, middle + 1},
                         {middle + 2, middle + 4},
                         {middle + 5, to}};
  for (const auto& [first, last] : ends) {
    const int begin = std::max(first, from), end = std::min(last, to);
    if (begin >= end) continue;
    canvas->FillRectWithColor(horizontal ? RectWithLeftAndWidth(line, begin, end - begin)
                                         : RectWithTopAndHeight(line, begin, end - begin),
                              color);
  }
}

}  // namespace

void TcxCustomLookAndFeelPainter::PaintSplitterGrip(TcxCanvas* canvas, const TRect& bounds,
                                                    bool horizontal, bool highlighted) {
  const TSize size = SplitterGripSize(horizontal);
  const bool isThick = (horizontal ? size.cy : size.cx) > 1;
  TRect line = CenteredStripBounds(bounds, 1, !horizontal);
  if (!horizontal)
    --line.Bottom;
  else if (!isThick)
    --line.Right;
  DrawGripLine(canvas, line, horizontal, SplitterEdgeColor(highlighted));
  if (isThick) DrawGripLine(canvas, RectOffsetBy(line, 1, 1), horizontal, SplitterHighlightColor());
}

TSize TcxCustomLookAndFeelPainter::SplitterGripSize(bool horizontal) {
  return horizontal ? TSize{17, 2} : TSize{2, 17};
}
