// What is seen of a series, where, and what the mouse finds. Descendants draw the points.

#include <algorithm>
#include <numeric>

#include "Coverage.h"
#include "Numbers.h"
#include "TCustomAxisPanel.h"
#include "TSeriesMarks.h"

// --- Where points lie ---

int TChartSeries::ScreenXOfPoint(int index) {
  return ScreenXOfValue(xValues_->ValueAt(index));
}

int TChartSeries::ScreenYOfPoint(int index) {
  return ScreenYOfValue(yValues_->ValueAt(index));
}

int TChartSeries::ScreenXOfValue(double value) const {
  return GetHorizAxis()->ValueToPixel(value);
}

int TChartSeries::ScreenYOfValue(double value) const {
  return GetVertAxis()->ValueToPixel(value);
}

double TChartSeries::ValueOfScreenX(int x) const {
  return GetHorizAxis()->PixelToValue(x);
}

double TChartSeries::ValueOfScreenY(int y) const {
  return GetVertAxis()->PixelToValue(y);
}

bool TChartSeries::IsPointInPlotRect(int index) {
  return PtInRect(ParentChart()->PlotRect(), PointPosition(index));
}

void TChartSeries::FindVisibleRange() {
  firstVisible_ = lastVisible_ = -1;
  const int count = PointCount();
  if (count == 0) return;
  const TChartValueList& positions = *NotMandatoryList();
  if (!findsVisibleRange_ || !UsesAxes() || !positions.IsAscending()) {
    firstVisible_ = 0;
    lastVisible_ = count - 1;
    return;
  }
  const TChartAxis* axis = NotMandatoryAxis();
  const AxisScale& scale = axis->Scale();
  const TRect& plot = ParentChart()->PlotRect();
  int start = mainIsY_ ? plot.Left : plot.Top;
  int end = mainIsY_ ? plot.Right : plot.Bottom;
  // What the axis keeps free at its ends belongs to no point.
  if (const int free = axis->StartOffset()) start += free - 1;
  if (const int free = axis->EndOffset()) end -= free - 1;
  double low = scale.PixelToValue(start);
  double high = scale.PixelToValue(end);
  if (low > high) std::swap(low, high);
  // An axis that is one value wide shows all that have it.
  if (scale.Range == 0) low = high = scale.Minimum;

  int first = 0;
  while (first < count && positions[first] < low) ++first;
  if (first == count) return;
  int last = count - 1;
  if (positions[last] > high) {
    last = first;
    while (last < count - 1 && positions[last] < high) ++last;
    if (!DrawsBetweenPoints())
      while (last > 0 && positions[last] > high) --last;
  }
  firstVisible_ = first;
  lastVisible_ = last;
}

// --- Order ---

bool TChartSeries::PointsOrderForward() const {
  if (!mainIsY_) return !GetVertAxis()->Inverted();
  return GetHorizAxis()->Inverted() == ParentChart()->SeenFromBehind();
}

bool TChartSeries::SeriesOrderForward() const {
  return ParentChart()->IsTurnedAround() == ParentChart()->DepthAxis()->Inverted();
}

bool TChartSeries::IsFrontView() const {
  return !ParentChart()->SeenFromBehind();
}

void TChartSeries::AssignZOrder() {
  TCustomAxisPanel* chart = ParentChart();
  if (fixedZOrder_ != -1)
    chart->ReserveZOrder(fixedZOrder_);
  else
    zOrder_ = chart->View3D() ? chart->TakeZOrder() : 0;
}

void TChartSeries::PlaceInDepth() {
  const int slot = ParentChart()->SeriesDepth();
  startZ_ = slot * zOrder_;
  endZ_ = startZ_ + (depth_ == -1 ? slot : depth_);
  middleZ_ = (startZ_ + endZ_) / 2;
}

int TChartSeries::NearZ() const {
  return ParentChart()->IsTurnedAround() ? endZ_ : startZ_;
}

int TChartSeries::FarZ() const {
  return ParentChart()->IsTurnedAround() ? startZ_ : endZ_;
}

bool TChartSeries::SharesDepthSlot() const {
  if (!ParentChart()->SeparateSeriesDepth) return false;
  const auto& all = ParentChart()->SeriesList();
  return std::any_of(all.begin(), all.end(), [this](const TChartSeries* other) {
    return other != this && other->Active() && other->zOrder_ == zOrder_;
  });
}

bool TChartSeries::IsFirstOfSlot() const {
  for (const TChartSeries* other : ParentChart()->SeriesList())
    if (other->Active() && other->zOrder_ == zOrder_) return other == this;
  return false;
}

// --- Points and marks ---

void TChartSeries::DrawPoints() {
  // Handlers may free the series, take it away or remove its points, and then nothing is visible
  // any more.
  for (const int i : PointsInOrder(firstVisible_, lastVisible_))
    if (ParentChart() && i >= firstVisible_ && i <= lastVisible_) DrawPoint(i);
}

std::vector<int> TChartSeries::PointsInOrder(int first, int last) {
  std::vector<int> order = ValueDrawOrder(first, last);
  if (order.empty()) {
    order.resize(static_cast<std::size_t>(last - first) + 1);
    std::iota(order.begin(), order.end(), first);
  }
  if (!PointsOrderForward()) std::ranges::reverse(order);
  return order;
}

std::vector<int> TChartSeries::MarksToDraw() {
  const int every = std::clamp(marks_->DrawEvery(), 1, std::max(PointCount(), 1));
  std::vector<int> marks;
  // What is cut off at the edge of the plot area has no mark beyond it.
  const bool isCut = UsesAxes() && ParentChart()->ClipPoints();
  for (int i = (firstVisible_ + every - 1) / every * every; i <= lastVisible_; i += every)
    if (!IsNull(i) && (!isCut || IsPointInPlotRect(i))) marks.push_back(i);
  // The program may have given them texts and looks one by one.
  if (marks.size() < Coverage::kMany || OnGetMarkText || marks_->HasItems()) return marks;
  const TSize size = marks_->UsualSize();
  if (!ParentChart()) return {};
  return Coverage::SeenOf(marks, ParentChart()->PanelBounds(), [&](int index) {
    const TPoint point = PointPosition(index);
    return TSeriesMarks::PlaceBox(point, size).Box();
  });
}

void TChartSeries::DrawAllMarks() {
  for (const int i : MarksToDraw()) {
    if (i > lastVisible_) return;
    const std::string text = MarkText(i);
    if (!ParentChart() || i > lastVisible_) return;
    TTeeCustomShape* shape = marks_->ItemFor(i);
    if (text.empty() || !shape->Visible()) continue;
    ParentChart()->DrawSurface()->AssignFont(shape->Font());
    TSeriesMarkPosition position =
        TSeriesMarks::PlaceBox(PointPosition(i), marks_->SizeOf(shape, text));
    DrawSingleMark(i, text, position);
  }
}

void TChartSeries::DrawSingleMark(int index, const std::string& text,
                                  TSeriesMarkPosition& position) {
  marks_->DrawMark(index, PointColor(index), text, position, middleZ_);
}

// --- Legend ---

void TChartSeries::PaintLegendSymbol(int row, const TRect& rect) {
  if (row == -1 && colorEachPoint_) return;
  TCustomAxisPanel* chart = ParentChart();
  TTeeCanvas3D* canvas = chart->DrawSurface();
  const TColor color = row == -1 ? SeriesColor() : LegendRowColor(row);
  if (color == clNone) return;
  LegendFill fill{chart->LegendSymbolBackground(), Pen(), Brush()};
  canvas->SolidBrush(color);
  LegendFillHook(row, fill);
  if (fill.background == clDefault) fill.background = chart->Color();
  canvas->AssignPen(chart->LegendSymbolPen() ? chart->LegendSymbolPen() : fill.pen);
  chart->SetBrushCanvas(canvas->Brush()->Color(), fill.brush, fill.background);
  DrawLegendSymbol(row, rect);
}

void TChartSeries::DrawLegendSymbol(int row, const TRect& rect) {
  ParentChart()->DrawLegendSymbolShape(rect);
}

// --- Mouse ---

bool TChartSeries::TrackMouse(int x, int y) {
  if (cursor_ == crDefault && !OnMouseEnter && !OnMouseLeave) return false;
  const bool isInside = PointAt(x, y) != -1;
  if (isInside && cursor_ != crDefault) ParentChart()->LendCursor(cursor_);
  FollowMouse(isInside);
  return isInside;
}

void TChartSeries::FollowMouse(bool isInside) {
  if (Store(hasMouse_, isInside)) (isInside ? OnMouseEnter : OnMouseLeave)(this);
}

void TChartSeries::FireClick(int index, TMouseButton button, TShiftState shift, int x, int y) {
  (shift.Has(ssDouble) ? OnDblClick : OnClick)(this, index, button, shift, x, y);
}
