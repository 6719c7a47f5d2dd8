#include "AxisPainter.h"

#include <algorithm>
#include <cmath>

#include "ChartGeometry.h"
#include "ChartStrings.h"
#include "Numbers.h"
#include "TCustomAxisPanel.h"
#include "Text.h"

namespace {

constexpr TColor kDefaultGridColor = clGray;

}  // namespace

AxisPainter::AxisPainter(TChartAxis& axis)
    : axis_(axis),
      chart_(*axis.ParentChart()),
      canvas_(*chart_.DrawSurface()),
      scale_(axis.Scale()),
      plot_(chart_.PlotRect()),
      wall_(chart_.WallSizeForAxis(&axis)),
      z_(axis.ShownDepth()),
      labels_(LabelsOf(axis)) {}

void AxisPainter::Draw(AxisParts parts) {
  canvas_.SetBackMode(TRANSPARENT);
  if (parts == AxisParts::Grid) return DrawGrid();
  DrawTitle();
  if (axis_.LabelsBehind()) DrawLabels();
  if (parts == AxisParts::All) DrawGrid();
  DrawLine();
  // Without labels the grid stands alone.
  if (axis_.Labels() || !axis_.TickOnLabelsOnly()) {
    DrawTicks();
    DrawMinorTicks();
  }
  if (!axis_.LabelsBehind()) DrawLabels();
}

void AxisPainter::DrawTitle() {
  if (!axis_.HasTitle()) return;
  TChartAxisTitle* title = axis_.Title();
  canvas_.AssignFont(title->Font());
  if (axis_.IsDepthAxis()) {
    const int y = axis_.OtherSide() ? plot_.Bottom - z_ : plot_.Top + z_;
    canvas_.SetTextAlign(axis_.OtherSide() ? TA_LEFT : TA_RIGHT);
    const int middle = chart_.DepthWidth() / 2;
    const TPoint place = BesideDepth(axis_.TitlePos(), y, middle);
    canvas_.RotateLabel3D(place.X, place.Y, title->Angle(), title->Caption(), middle,
                          title->TextFormat() == ttfHtml);
    canvas_.SetTextAlign(TA_LEFT);
    return;
  }
  DrawLabel(scale_.CenterPixel(), axis_.TitlePos(), z_, title, title->Caption(), title->Angle());
}

void AxisPainter::DrawLabels() {
  const bool needsRoom = axis_.LabelsAlternate() || axis_.LabelsAlign() == alOpposite;
  labelsRoom_ = needsRoom ? axis_.LabelsRoom() : 0;
  bool isOuter = !axis_.Horizontal();
  for (const AxisLabel& label : labels_.labels) {
    canvas_.AssignFont(label.format->Font());
    if (axis_.IsDepthAxis()) {
      const int y = axis_.OtherSide() ? plot_.Bottom - z_ : plot_.Top + z_;
      const TPoint place = BesideDepth(axis_.LabelsPos(), y, label.pixel);
      DrawLabel(place.Y, place.X, label.pixel, label.format, label.text, axis_.LabelsAngle());
      continue;
    }
    const int row = axis_.LabelsAlternate() && isOuter ? Outward(labelsRoom_ / 2) : 0;
    isOuter = !isOuter;
    DrawLabel(label.pixel, axis_.LabelsPos() + row, z_, label.format, label.text,
              axis_.LabelsAngle());
  }
}

// Turned around, what lies on the left of the plot area is seen on its right.
bool AxisPainter::IsMirrored() const {
  const bool isHorizontal = axis_.Horizontal() && !axis_.IsDepthAxis();
  const TPoint start = canvas_.ProjectPoint(0, 0, 0);
  const TPoint end = canvas_.ProjectPoint(isHorizontal ? 0 : 1000, isHorizontal ? 1000 : 0, 0);
  return isHorizontal ? end.Y < start.Y : end.X < start.X;
}

TPoint AxisPainter::BesideDepth(int x, int y, int z) const {
  const TPoint place = canvas_.ProjectPoint(x, y, z);
  const int front = canvas_.ProjectPoint(x, y, 0).X;
  if (!axis_.OtherSide() || place.X >= front) return {x, y};
  return canvas_.UnprojectPoint({front, place.Y}, z);
}

void AxisPainter::DrawLabel(int position, int edge, int z, TTeeCustomShape* shape,
                            const std::string& textToDraw, int angle) {
  const bool isHorizontal = axis_.Horizontal() && !axis_.IsDepthAxis();
  std::string text = textToDraw;
  int x = isHorizontal ? position : edge;
  int y = isHorizontal ? edge : position;
  int outward = Outward(IsMirrored() ? -1 : 1);
  const bool isTitle = shape != axis_.Items()->Format() && Is<TChartAxisTitle>(shape);
  bool draws = true;
  axis_.OnDrawLabel(&axis_, x, y, z, text, draws);
  axis_.StopIfDying();
  if (!draws) return;
  if (!isTitle && !isHorizontal && angle == 0 && axis_.LabelsAlign() == alOpposite) {
    x += outward * labelsRoom_;
    outward = -outward;
  }
  const bool html = shape->TextFormat() == ttfHtml;
  const auto lines = html ? std::vector{std::string_view(text)} : LinesOf(text);
  const auto [width, height] = chart_.TextExtent(text, html);
  const int lineHeight = canvas_.FontHeight();

  const TurnedLabel turned(axis_, angle, outward);
  const double top = (turned.downSide - 1) * height / 2.0;
  if (!isTitle) {
    int& place = isHorizontal ? x : y;
    place = turned.PlaceInside(axis_, place, {width, height});
  }
  const double middle = turned.alongSide * width / 2.0;
  const double center = top + height / 2.0;
  const int centerX = Round(x + turned.alongX * middle + turned.downX * center);
  const int centerY = Round(y + turned.alongY * middle + turned.downY * center);
  const int side = canvas_.TextWidth("W") / 2;
  shape->ShapeBounds =
      Bounds(centerX - width / 2 - side, centerY - height / 2, width + 2 * side, height);
  if (shape != axis_.Items()->Format() && !shape->Transparent()) {
    const TPoint seen = canvas_.ProjectPoint(centerX, centerY, z);
    TRect box = shape->ShapeBounds;
    OffsetRect(box, seen.X - centerX, seen.Y - centerY);
    shape->DrawRotated(box, angle);
    canvas_.SetBackMode(TRANSPARENT);
  }

  canvas_.SetTextAlign(turned.alongSide > 0   ? TA_LEFT
                       : turned.alongSide < 0 ? TA_RIGHT
                                              : TA_CENTER);
  for (std::size_t i = 0; i < lines.size(); ++i) {
    const double down = top + static_cast<double>(i) * lineHeight;
    const int lineX = Round(x + turned.downX * down);
    const int lineY = Round(y + turned.downY * down);
    if (angle % 360 != 0)
      canvas_.RotateLabel3D(lineX, lineY, angle, lines[i], z, html);
    else if (axis_.LabelsExponent() && !isTitle)
      DrawExponent(lineX, lineY, z, lines[i]);
    else
      canvas_.TextOut3D(lineX, lineY, z, lines[i], html);
  }
  canvas_.SetTextAlign(TA_LEFT);
}

// 1.5E3 as 1.5 with a small raised 3.
void AxisPainter::DrawExponent(int x, int y, int z, std::string_view text) {
  const std::size_t place = text.find_first_of("eE");
  if (place == std::string::npos) return canvas_.TextOut3D(x, y, z, text);
  const std::string_view mantissa = text.substr(0, place);
  const std::string_view exponent = text.substr(place + 1);
  TFont* font = canvas_.Font();
  const int size = font->Size();
  const int raised = (canvas_.FontHeight() - 1) / 2 - 2;
  const int mantissaWidth = canvas_.TextWidth(mantissa);
  font->SetSize(size - size / 4);
  const int width = mantissaWidth + canvas_.TextWidth(exponent);
  const int align = canvas_.TextAlign();
  const int left = align == TA_RIGHT ? x - width : align == TA_CENTER ? x - width / 2 : x;
  canvas_.SetTextAlign(TA_LEFT);
  canvas_.TextOut3D(left + mantissaWidth, y - raised / 2, z, exponent);
  font->SetSize(size);
  canvas_.TextOut3D(left, y, z, mantissa);
  canvas_.SetTextAlign(align);
}

void AxisPainter::DrawLine() {
  TChartAxisPen* pen = axis_.Axis();
  if (!pen->IsDrawn()) return;
  canvas_.AssignPen(pen);
  canvas_.ClearBrush();
  const int position = axis_.AxisLinePos();
  const int start = scale_.StartPixel;
  const int end = scale_.EndPixel;
  if (axis_.IsDepthAxis()) {
    const int y = axis_.OtherSide()
                      ? plot_.Bottom + chart_.WallSizeForAxis(chart_.BottomAxis()) - z_
                      : plot_.Top - z_;
    return canvas_.ZLine3D(position, y, start, end);
  }
  const int across = position + Outward(wall_);
  TPoint a{start, across};
  TPoint b{end, across};
  if (!axis_.Horizontal()) {
    a = {across, start};
    b = {across, end + chart_.WallSizeForAxis(chart_.BottomAxis())};
  } else if (!axis_.OtherSide()) {
    a.X -= chart_.WallSizeForAxis(chart_.LeftAxis());
    b.X += chart_.WallSizeForAxis(chart_.RightAxis());
  }
  const int z = z_;
  if (pen->LineMode() == lmLine || !chart_.View3D())
    return canvas_.LineWithZ(a.X, a.Y, b.X, b.Y, z);
  const int half = std::max(1, pen->Width() / 2);
  const TRect body{a.X - (axis_.Horizontal() ? 0 : half), a.Y - (axis_.Horizontal() ? half : 0),
                   b.X + (axis_.Horizontal() ? 0 : half), b.Y + (axis_.Horizontal() ? half : 0)};
  canvas_.ClearPen();
  canvas_.SolidBrush(pen->Color());
  if (pen->LineMode() == lmCylinder)
    canvas_.Cylinder(!axis_.Horizontal(), body, z - half, z + half);
  else
    canvas_.Cube(body, z - half, z + half);
}

void AxisPainter::DrawTick(int pixel, int from, int to) {
  const int line = axis_.AxisLinePos();
  if (axis_.IsDepthAxis()) {
    const int y = axis_.OtherSide() ? plot_.Bottom - z_ : plot_.Top - z_;
    canvas_.HorizLine3D(line + Outward(from), line + Outward(to), y, pixel);
  } else if (axis_.Horizontal()) {
    canvas_.VertLine3D(pixel, line + Outward(from), line + Outward(to), z_);
  } else {
    canvas_.HorizLine3D(line + Outward(from), line + Outward(to), pixel, z_);
  }
}

void AxisPainter::DrawTicks() {
  const int outside = wall_ + 1;
  if (axis_.Ticks()->IsDrawn() && axis_.TickLength() > 0) {
    canvas_.AssignPen(axis_.Ticks());
    for (int pixel : labels_.ticks) DrawTick(pixel, outside, outside + axis_.TickLength());
  }
  if (axis_.TicksInner()->IsDrawn() && axis_.TickInnerLength() > 0) {
    canvas_.AssignPen(axis_.TicksInner());
    for (int pixel : labels_.ticks) DrawTick(pixel, -1, -1 - axis_.TickInnerLength());
  }
}

std::vector<int> AxisPainter::MinorPositions() const {
  std::vector<int> positions;
  const int parts = axis_.MinorTickCount() + 1;
  const auto add = [&](int pixel) {
    if (IsInside(pixel)) positions.push_back(pixel);
  };
  if (parts < 2) return positions;
  if (scale_.Logarithmic) {
    const double base = axis_.LogarithmicBase();
    const auto addBetween = [&](double value) {
      for (int j = 1; j < parts; ++j)
        add(scale_.ValueToPixel(value + j * (value * base - value) / parts));
    };
    for (const AxisLabel& label : labels_.labels) addBetween(label.value);
    if (!labels_.labels.empty()) addBetween(labels_.labels.front().value / base);
    return positions;
  }
  const std::vector<int>& ticks = labels_.ticks;
  if (ticks.size() < 2) return positions;
  // The ends beside the first and the last tick have the pattern of the first interval.
  const auto addParts = [&](int from, int gap) {
    for (int j = 1; j < parts; ++j) add(from + Round(static_cast<double>(j) * gap / parts));
  };
  const int gap = ticks[1] - ticks[0];
  if (gap == 0 || std::abs(gap) < parts) return positions;
  addParts(ticks[0] - gap, gap);
  for (std::size_t i = 1; i < ticks.size(); ++i) addParts(ticks[i - 1], ticks[i] - ticks[i - 1]);
  addParts(ticks.back(), gap);
  return positions;
}

void AxisPainter::DrawMinorTicks() {
  if (!axis_.MinorTicks()->IsDrawn() || axis_.MinorTickLength() <= 0) return;
  canvas_.AssignPen(axis_.MinorTicks());
  for (int pixel : MinorPositions())
    DrawTick(pixel, wall_ + 1, wall_ + 1 + axis_.MinorTickLength());
}

void AxisPainter::DrawGrid() {
  canvas_.ClearBrush();
  if (axis_.MinorGrid()->IsDrawn()) {
    canvas_.AssignPen(axis_.MinorGrid());
    for (int pixel : MinorPositions()) DrawGridLine(pixel);
  }
  TAxisGridPen* grid = axis_.Grid();
  if (!grid->IsDrawn()) return;
  canvas_.AssignPenColor(grid, grid->Color() == clDefault ? kDefaultGridColor : grid->Color());
  const std::vector<int>& ticks = labels_.ticks;
  const std::size_t every = static_cast<std::size_t>(std::max(1, grid->DrawEvery()));
  for (std::size_t i = grid->Centered() ? 1 : 0; i < ticks.size(); ++i)
    if (i % every == 0) DrawGridLine(grid->Centered() ? (ticks[i - 1] + ticks[i]) / 2 : ticks[i]);
}

void AxisPainter::DrawGridLine(int pixel) {
  if (!IsInside(pixel)) return;
  if (axis_.IsDepthAxis()) return DrawDepthGridLine(pixel);
  TRect span = plot_;
  if (axis_.UsePartnerAxis() && axis_.PartnerAxis()) {
    const AxisScale& partner = axis_.PartnerAxis()->Scale();
    (axis_.Horizontal() ? span.Top : span.Left) = partner.StartPixel;
    (axis_.Horizontal() ? span.Bottom : span.Right) = partner.EndPixel;
  }
  const bool isBehind = chart_.View3D() && chart_.AxisBehind();
  const int back = isBehind ? chart_.DepthWidth() : 0;
  if (axis_.Horizontal())
    canvas_.VertLine3D(pixel, span.Top + (isBehind ? 0 : 1), span.Bottom, back);
  else
    canvas_.HorizLine3D(span.Left + (isBehind ? 0 : 1), span.Right, pixel, back);
  if (!isBehind) return;
  // Along the floor or the side, from the axis to the back.
  const int reach = PercentOf(back, axis_.Grid()->ZPosition());
  const int line = axis_.AxisLinePos();
  if (axis_.Horizontal())
    canvas_.ZLine3D(pixel, line, reach, back);
  else
    canvas_.ZLine3D(line, pixel, reach, back);
}

void AxisPainter::DrawDepthGridLine(int pixel) {
  canvas_.HorizLine3D(plot_.Left, plot_.Right, plot_.Bottom, pixel);
  canvas_.VertLine3D(axis_.OtherSide() ? plot_.Right : plot_.Left, plot_.Top, plot_.Bottom, pixel);
}

int TChartAxis::ShownDepth() const {
  if (!chart_->View3D() || IsDepthAxis()) return depthPixel_;
  // Seen from below or behind, floor and walls would hide the labels: they go to the other edge.
  const int opposite = chart_->DepthWidth() - depthPixel_;
  if (!Horizontal()) return chart_->IsTurnedAround() ? opposite : depthPixel_;
  if (otherSide_) return depthPixel_;
  const TTeeCanvas3D* surface = chart_->DrawSurface();
  const bool isHidden =
      surface->ProjectPoint(0, 0, opposite).Y > surface->ProjectPoint(0, 0, depthPixel_).Y;
  return isHidden ? opposite : depthPixel_;
}

void TChartAxis::DrawAxis(AxisParts parts) {
  PlaceLine(chart_->PlotRect());
  AxisPainter(*this).Draw(parts);
}

bool TChartAxis::AxisClicked(TPoint point) const {
  if (!chart_->IsAxisVisible(this) || IsDepthAxis()) return false;
  constexpr int kInside = 3;
  const int line = axisLinePos_ - (Labels() ? Outward(kInside) : 0);
  const int outer = Labels() ? titlePos_ : axisLinePos_ + Outward(1);
  TRect rect{scale_.StartPixel, std::min(line, outer), scale_.EndPixel, std::max(line, outer)};
  if (!Horizontal()) rect = {rect.Top, rect.Left, rect.Bottom, rect.Right};
  if (chart_->View3D()) rect = chart_->DrawSurface()->ProjectRect(rect, ShownDepth());
  return PtInRect(rect, point);
}

bool TChartAxis::TitleClicked(int x, int y) const {
  if (!HasTitle()) return false;
  const TChartAxisTitle* title = title_.Existing();
  const auto corners = RectToRotatedPolygon(title->ShapeBounds, title->Angle());
  return PointInPolygon({x, y}, corners);
}
