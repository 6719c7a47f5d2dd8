#include "FlatLinePainter.h"

#include <algorithm>
#include <cmath>

#include "ChartColors.h"
#include "Coverage.h"
#include "Numbers.h"
#include "TAreaSeries.h"
#include "TCustomAxisPanel.h"

namespace {

constexpr int kBeyond = 100;  // pixels outside the panel where lines may end unseen

}  // namespace

FlatLinePainter::FlatLinePainter(TCustomSeries& series)
    : series_(series),
      canvas_(*series.ParentChart()->DrawSurface()),
      isUpright_(series.MainIsY()),
      isArea_(series.DrawArea()),
      isOwn_(series.ClassType() != TCustomSeries::Class() &&
             series.ClassType() != TAreaSeries::Class()),
      edgePen_(MakeOwned<TChartPen>()) {
  const TRect& panel = series.ParentChart()->PanelBounds();
  const Window x{panel.Left - kBeyond * 1.0, panel.Right + kBeyond * 1.0};
  const Window y{panel.Top - kBeyond * 1.0, panel.Bottom + kBeyond * 1.0};
  alongWindow_ = isUpright_ ? x : y;
  valueWindow_ = isUpright_ ? y : x;
  if (!isArea_) return;
  // Below the axis an area has nothing to show, not even the line at its end.
  const AxisScale& scale = series.MandatoryAxis()->Scale();
  auto& [low, high] = valueWindow_;
  if (scale.CountsFromStart())
    low = std::clamp<double>(scale.StartPixel, low, high);
  else
    high = std::clamp<double>(scale.EndPixel, low, high);
}

void FlatLinePainter::DrawLine() {
  if (!isArea_ && !series_.ConnectPoints()) return;
  CollectRuns();
  DrawShadow(series_.SeriesShadow());
  DrawShadow(series_.SeriesEmboss());
  DrawOutline();
  DrawPieces();
}

std::vector<bool> FlatLinePainter::HiddenSymbols() const {
  const TSeriesPointer* pointer = series_.Pointer();
  if (!pointer->Visible() || series_.OnGetPointerStyle || pointer->Transparency() > 0) return {};
  std::vector<int> symbols = series_.PointsInOrder(series_.FirstVisible(), series_.LastVisible());
  std::erase_if(symbols, [this](int index) {
    return index < 0 || index >= series_.PointCount() || !series_.IsDrawn(index);
  });
  if (symbols.size() < Coverage::kMany) return {};
  // What every symbol of this look hides for certain: the middle of it.
  const double solid = pointer->Brush()->Style() != bsSolid ? 0 : pointer->SolidShare();
  const int width = Round(pointer->HorizSize() * solid);
  const int height = Round(pointer->VertSize() * solid);
  const TRect& panel = series_.ParentChart()->PanelBounds();
  std::vector<bool> hidden(static_cast<std::size_t>(series_.PointCount()), true);
  const std::vector<int> seen = Coverage::SeenOf(symbols, panel, [&](int index) {
    const int x = series_.ScreenXOfPoint(index);
    const int y = series_.ScreenYOfPoint(index);
    return TRect{x - width, y - height, x + width + 1, y + height + 1};
  });
  for (const int index : seen) hidden[static_cast<std::size_t>(index)] = false;
  return hidden;
}

// --- From points to lines ---

void FlatLinePainter::CollectRuns() {
  // The neighbours of what is seen, for the lines that come in from there.
  const int first = std::max(0, series_.FirstVisible() - 1);
  const int last = std::min(series_.PointCount() - 1, series_.LastVisible() + 1);
  for (int i = first; i <= last; ++i) AddPoint(i);
  EndRun();
}

TColor FlatLinePainter::ColorOfPiece(int index) const {
  if (!isArea_ && !series_.ColorEachLine()) return series_.LineColor();
  const TColor color = series_.PointColor(index);
  return color == clNone ? series_.SeriesColor() : color;
}

// By how much a series of one's own has moved the point on the screen.
TPoint FlatLinePainter::OwnShift(int index) const {
  if (!isOwn_) return {};
  return {series_.ScreenXOfPoint(index) - series_.TCustomSeries::ScreenXOfPoint(index),
          series_.ScreenYOfPoint(index) - series_.TCustomSeries::ScreenYOfPoint(index)};
}

void FlatLinePainter::AddPoint(int index) {
  if (!series_.IsDrawn(index)) {
    if (series_.TreatNulls() == tnDontPaint) EndRun();
    return;
  }
  const AxisScale& along = series_.NotMandatoryAxis()->Scale();
  const TColor color = ColorOfPiece(index);
  for (const SeriesCurve::Step& step : series_.Curve().StepsTo(index))
    AddToColumn({along.ValueToExactPosition(step.position),
                 series_.MandatoryAxis()->Scale().ValueToExactPosition(step.value),
                 isArea_ ? series_.BasePositionOf(step, index) : 0, color, false});
  const TPoint own = OwnShift(index);
  AddToColumn({along.ValueToPosition(series_.NotMandatoryList()->ValueAt(index)) +
                   (isUpright_ ? own.X : own.Y),
               series_.ValuePosition(index) + (isUpright_ ? own.Y : own.X),
               isArea_ ? series_.BasePosition(index) : 0, color, true});
}

void FlatLinePainter::AddToColumn(const Vertex& vertex) {
  const bool isSameColumn =
      column_.count > 0 && column_.last.along == vertex.along && column_.last.color == vertex.color;
  if (!isSameColumn) {
    EndColumn();
    column_ = {vertex, vertex, vertex, vertex, true, 1};
    return;
  }
  ++column_.count;
  column_.last = vertex;
  if (vertex.value < column_.low.value) {
    column_.low = vertex;
    column_.lowCameFirst = false;
  } else if (vertex.value > column_.high.value) {
    column_.high = vertex;
    column_.lowCameFirst = true;
  }
}

void FlatLinePainter::EndColumn() {
  constexpr int kMany = 8;
  const int count = std::exchange(column_.count, 0);
  if (count == 0) return;
  Column& c = column_;
  if (count < kMany) {
    AddVertex(c.first);
    AddVertex(c.lowCameFirst ? c.low : c.high);
    AddVertex(c.lowCameFirst ? c.high : c.low);
    AddVertex(c.last);
    return;
  }
  c.low.isBand = c.high.isBand = true;
  // On from where the column before has ended.
  const bool fromLow = hasPrevious_ && std::abs(previous_.value - c.low.value) <
                                           std::abs(previous_.value - c.high.value);
  AddVertex(fromLow ? c.low : c.high);
  AddVertex(fromLow ? c.high : c.low);
}

void FlatLinePainter::AddVertex(const Vertex& vertex) {
  const bool isNew = !hasPrevious_ || vertex.along != previous_.along ||
                     vertex.value != previous_.value || vertex.color != previous_.color;
  if (hasPrevious_ && isNew) AddPiece(previous_, vertex);
  previous_ = vertex;
  hasPrevious_ = true;
}

void FlatLinePainter::AddPiece(const Vertex& from, const Vertex& to) {
  if (!series_.Stairs()) return AddStraight(from, to);
  Vertex corner = to;
  corner.isPoint = false;
  if (series_.InvertedStairs()) {
    corner.along = from.along;
  } else {
    corner.value = from.value;
    corner.base = from.base;
  }
  AddStraight(from, corner);
  AddStraight(corner, to);
}

// Only the part in the window, with its true slope. Coordinates beyond it would lose their last
// digits on the surface.
void FlatLinePainter::AddStraight(Vertex from, Vertex to) {
  const auto between = [](const Vertex& a, const Vertex& b, double share) {
    Vertex middle = b;
    middle.along = a.along + (b.along - a.along) * share;
    middle.value = a.value + (b.value - a.value) * share;
    middle.base = a.base + (b.base - a.base) * share;
    middle.isPoint = false;
    return middle;
  };
  const Vertex a = from;
  const Vertex b = to;
  for (const double edge : {alongWindow_.low, alongWindow_.high}) {
    const bool isLow = edge == alongWindow_.low;
    const auto isOutside = [&](const Vertex& v) { return isLow ? v.along < edge : v.along > edge; };
    if (isOutside(a) && isOutside(b)) return;
    if (isOutside(a)) from = between(a, b, (edge - a.along) / (b.along - a.along));
    if (isOutside(b)) to = between(a, b, (edge - a.along) / (b.along - a.along));
  }
  // Where the line leaves the window upwards or downwards it goes on along its edge.
  double edges[] = {valueWindow_.low, valueWindow_.high};
  if (from.value > to.value) std::swap(edges[0], edges[1]);
  Vertex last = from;
  for (const double edge : edges) {
    if ((from.value < edge) == (to.value < edge)) continue;
    Vertex cut = between(from, to, (edge - from.value) / (to.value - from.value));
    cut.value = edge;  // exactly, or a line along the edge would be seen
    Append(last, cut);
    last = cut;
  }
  Append(last, to);
}

void FlatLinePainter::Append(const Vertex& from, const Vertex& to) {
  const auto inWindow = [this](Vertex v) {
    v.value = std::clamp(v.value, valueWindow_.low, valueWindow_.high);
    v.base = std::clamp(v.base, valueWindow_.low, valueWindow_.high);
    return v;
  };
  const Vertex start = inWindow(from);
  const bool goesOn = !runs_.empty() && runs_.back().back().along == start.along &&
                      runs_.back().back().value == start.value;
  if (!goesOn) runs_.push_back({start});
  runs_.back().push_back(inWindow(to));
}

// --- Drawing ---

TFloatPoint FlatLinePainter::At(double along, double value) const {
  const auto x = static_cast<float>((isUpright_ ? along : value) + shift_.X);
  const auto y = static_cast<float>((isUpright_ ? value : along) + shift_.Y);
  return {x, y};
}

TRect FlatLinePainter::BoundsOf(std::span<const Vertex> run) const {
  double low = run[0].along, high = low, least = run[0].value, most = least;
  for (const Vertex& v : run) {
    low = std::min(low, v.along);
    high = std::max(high, v.along);
    least = std::min({least, v.value, isArea_ ? v.base : v.value});
    most = std::max({most, v.value, isArea_ ? v.base : v.value});
  }
  TRect rect{Floor(low), Floor(least), Ceil(high) + 1, Ceil(most) + 1};
  if (!isUpright_) rect = {rect.Top, rect.Left, rect.Bottom, rect.Right};
  OffsetRect(rect, shift_);
  const int pen = std::max(series_.LinePen()->Width(), series_.OutlinePen()->Width());
  InflateRect(rect, pen, pen);
  return rect;
}

// Calls draw(vertices, colour) for neighbouring pieces of one colour.
template <class DrawRun>
void FlatLinePainter::ForEachLook(DrawRun draw) {
  for (const Run& run : runs_) {
    // A line that turns back crosses itself everywhere: in one go it would take for ever, and its
    // area would have holes.
    const auto isBefore = [](const Vertex& a, const Vertex& b) { return a.along < b.along; };
    const bool turnsBack = !std::is_sorted(run.begin(), run.end(), isBefore) &&
                           !std::is_sorted(run.rbegin(), run.rend(), isBefore);
    const std::size_t most = !turnsBack ? run.size() : isArea_ ? 1 : 4;
    for (std::size_t start = 0; start + 1 < run.size();) {
      std::size_t end = start + 1;
      while (end + 1 < run.size() && end - start < most &&
             run[end + 1].color == run[start + 1].color)
        ++end;
      draw(std::span(run).subspan(start, end - start + 1), run[start + 1].color);
      start = end;
    }
  }
}

void FlatLinePainter::DrawPieces() {
  ForEachLook([this](std::span<const Vertex> run, TColor color) {
    const SurfaceBlending blending(&canvas_, BoundsOf(run), series_.Transparency());
    if (isArea_) DrawArea(run, color);
    if (!series_.LinePen()->IsDrawn()) return;
    canvas_.AssignPenColor(series_.LinePen(), isArea_ ? series_.LinePen()->Color() : color);
    DrawEdge(run);
  });
}

void FlatLinePainter::DrawArea(std::span<const Vertex> run, TColor color) {
  TChartBrush* brush = series_.AreaChartBrush();
  const TColor own = brush->BackColor() == clDefault ? color : brush->BackColor();
  const TColor fill = series_.AreaColorOf(own);
  const TColor behind = brush->Color() == clDefault ? series_.SeriesColor() : brush->Color();
  canvas_.ClearPen();
  series_.ParentChart()->SetBrushCanvas(fill, brush, behind);
  FillArea(run);
  TChartPen* pen = series_.AreaLinesPen();
  if (!pen->IsDrawn()) return;
  const TColor line = pen->Color() == clDefault ? color : pen->Color();
  canvas_.ClearBrush();
  canvas_.AssignPenColor(pen, line);
  DrawUprights(run);
  // Dots along a slant come out ragged: a whole line of half the strength looks like them.
  const bool isDotted = pen->Style() != psSolid || pen->SmallDots();
  if (isDotted) canvas_.AssignVisiblePenColor(edgePen_.get(), MiddleColor(line, fill));
  DrawEdge(run);
  if (!isDotted) return;
  DrawUpright(run.front());
  DrawUpright(run.back());
}

void FlatLinePainter::DrawUpright(const Vertex& vertex) {
  const TFloatPoint top = At(vertex.along, vertex.value);
  const TFloatPoint foot = At(vertex.along, vertex.base);
  // The area ends before the pixels of its base.
  canvas_.Line(Round(top.X), Round(top.Y), Round(foot.X) - (foot.X > top.X),
               Round(foot.Y) - (foot.Y > top.Y));
}

void FlatLinePainter::FillArea(std::span<const Vertex> run) {
  std::vector<TFloatPoint> points;
  points.reserve(2 * run.size());
  for (std::size_t i = 0; i < run.size(); ++i) {
    // The line covers a crossed column itself.
    Vertex nearest = run[i];
    for (; run[i].isBand && i + 1 < run.size() && run[i + 1].along == nearest.along; ++i)
      if (std::abs(run[i + 1].value - run[i + 1].base) < std::abs(nearest.value - nearest.base))
        nearest = run[i + 1];
    points.push_back(At(nearest.along, nearest.value));
  }
  // Back along the base, which is straight unless series are stacked.
  for (std::size_t i = run.size(); i-- > 0;) {
    const bool isCorner = i == 0 || i + 1 == run.size() || run[i].base != run[i - 1].base ||
                          run[i].base != run[i + 1].base;
    if (isCorner) points.push_back(At(run[i].along, run[i].base));
  }
  canvas_.PolygonFloat(points);
}

void FlatLinePainter::DrawUprights(std::span<const Vertex> run) {
  const double width = std::abs(run.back().along - run.front().along);
  if (width < kNarrowPiece * (static_cast<double>(run.size()) - 1)) return;
  for (std::size_t i = 0; i < run.size(); ++i) {
    if (!run[i].isPoint) continue;
    // Of several at one place the longest.
    Vertex tallest = run[i];
    for (; i + 1 < run.size() && run[i + 1].along == tallest.along; ++i)
      if (std::abs(run[i + 1].value - run[i + 1].base) > std::abs(tallest.value - tallest.base))
        tallest = run[i + 1];
    DrawUpright(tallest);
  }
}

void FlatLinePainter::DrawEdge(std::span<const Vertex> run) {
  std::vector<TFloatPoint> points;
  points.reserve(run.size());
  const auto finish = [&] {
    if (points.size() > 1) canvas_.PolylineFloat(points);
    points.clear();
  };
  for (std::size_t i = 0; i < run.size(); ++i) {
    const double value = run[i].value;
    // What runs along the window's edge is no part of the line.
    const bool isCut = i > 0 && value == run[i - 1].value &&
                       (value == valueWindow_.low || value == valueWindow_.high);
    if (isCut) finish();
    points.push_back(At(run[i].along, value));
  }
  finish();
}

void FlatLinePainter::DrawShadow(TTeeShadow* shadow) {
  if (shadow->Size() == 0) return;
  const ScopedValue moved(shift_, shadow->Offset());
  canvas_.SolidBrush(shadow->Color());
  canvas_.AssignVisiblePenColor(series_.LinePen(), shadow->Color());
  for (const Run& run : runs_) {
    const SurfaceBlending blending(&canvas_, BoundsOf(run), shadow->Transparency());
    if (isArea_)
      FillArea(run);
    else
      DrawEdge(run);
  }
}

void FlatLinePainter::DrawOutline() {
  TChartPen* outline = series_.OutlinePen();
  if (!outline->IsDrawn()) return;
  edgePen_->SetWidth(2 * outline->Width() + std::max(1, series_.LinePen()->VisibleWidth()));
  canvas_.AssignVisiblePenColor(edgePen_.get(), outline->Color());
  for (const Run& run : runs_) DrawEdge(run);
  edgePen_->SetWidth(1);
}
