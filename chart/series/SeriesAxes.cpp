// Which axes a series is shown on, and how it joins and leaves a chart.

#include "TChartAxis.h"
#include "TChartSeries.h"
#include "TCustomAxisPanel.h"
#include "TSeriesMarks.h"

void TChartSeries::SetParentChart(TCustomAxisPanel* value) {
  if (ParentChart() == value) return;
  const MessageScope scope;
  const bool wasDying = IsDying();
  // The chart's handlers may raise or free the series and both charts. Whatever they do, a series
  // never keeps a chart that does not list it.
  if (ParentChart())
    Finally([this] { ParentChart()->DropSeries(this); }, [this] { AttachToChart(nullptr); });
  if (!value || IsDying() != wasDying || value->IsDying()) return;
  AttachToChart(value);
  Finally([&] { value->InsertSeries(this); },
          [&] {
            if (ParentChart() == value && (value->IsDying() || value->IndexOfSeries(this) < 0))
              AttachToChart(nullptr);
          });
}

void TChartSeries::AttachToChart(TCustomAxisPanel* chart) {
  Inherited::SetParentChart(chart);
  if (marks_) marks_->AttachToPanel(chart);
  ResolveAxes();
}

void TChartSeries::JoinedChart() {
  if (color_ == clDefault) {
    automaticColor_ = ParentChart()->FreeSeriesColor(true, this);
    ParentChart()->BroadcastSeriesEvent(SeriesEvent::ColorChanged, this);
  }
  ResolveAxes();
  CheckDataSource();
}

void TChartSeries::LeavingChart() {
  TCustomAxisPanel* chart = ParentChart();
  if (cursor_ != crDefault && chart->Cursor() == cursor_) chart->SetCursor(chart->SavedCursor());
  DetachFromSources();
}

void TChartSeries::ResolveAxes() {
  TCustomAxisPanel* chart = ParentChart();
  resolvedHorizAxis_ = resolvedVertAxis_ = nullptr;
  if (!chart) return;
  resolvedHorizAxis_ = horizAxis_ == aTopAxis ? chart->TopAxis() : chart->BottomAxis();
  if (horizAxis_ == aCustomHorizAxis && customHorizAxis_) resolvedHorizAxis_ = customHorizAxis_;
  resolvedVertAxis_ = vertAxis_ == aRightAxis ? chart->RightAxis() : chart->LeftAxis();
  if (vertAxis_ == aCustomVertAxis && customVertAxis_) resolvedVertAxis_ = customVertAxis_;
}

void TChartSeries::SetHorizAxis(THorizAxis value) {
  if (horizAxis_ == value) return;
  horizAxis_ = value;
  if (value != aCustomHorizAxis && !IsIn(csLoading)) customHorizAxis_ = nullptr;
  ResolveAxes();
  RequestRepaint();
}

void TChartSeries::SetVertAxis(TVertAxis value) {
  if (vertAxis_ == value) return;
  vertAxis_ = value;
  if (value != aCustomVertAxis && !IsIn(csLoading)) customVertAxis_ = nullptr;
  ResolveAxes();
  RequestRepaint();
}

void TChartSeries::SetCustomHorizAxis(TChartAxis* value) {
  customHorizAxis_ = value;
  horizAxis_ = value ? aCustomHorizAxis : aBottomAxis;
  ResolveAxes();
  RequestRepaint();
}

void TChartSeries::SetCustomVertAxis(TChartAxis* value) {
  customVertAxis_ = value;
  vertAxis_ = value ? aCustomVertAxis : aLeftAxis;
  ResolveAxes();
  RequestRepaint();
}

bool TChartSeries::BoundToAxis(const TChartAxis* axis) const {
  if (!UsesAxes()) return false;
  if (axis->IsDepthAxis()) return true;
  return axis->Horizontal() ? horizAxis_ == aBothHorizAxis || axis == resolvedHorizAxis_
                            : vertAxis_ == aBothVertAxis || axis == resolvedVertAxis_;
}

TChartValueList* TChartSeries::AxisValueList(const TChartAxis* axis) const {
  if (axis->IsDepthAxis() || !BoundToAxis(axis)) return nullptr;
  return axis->Horizontal() ? xValues_ : yValues_;
}
