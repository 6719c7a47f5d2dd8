// Which axes a series is shown on, and how it joins and leaves a chart.

#include "Store.h"
#include "TChartAxis.h"
#include "TChartSeries.h"
#include "TCustomAxisPanel.h"
#include "TSeriesMarks.h"

void TChartSeries::SetParentChart(TCustomAxisPanel* value) {
  if (ParentChart() == value) return;
  const MessageScope scope;
  // The chart's handlers may raise or free the series and both charts. Whatever they do, a series
  // never keeps a chart that does not list it.
  if (TCustomAxisPanel* former = ParentChart())
    Finally([&] { former->DropSeries(this); },
            [&] {
              const bool isOut = former->IndexOfSeries(this) < 0;
              if (ParentChart() == former && isOut) AttachToChart(nullptr);
            });
  // One may have put it into another chart already.
  if (!value || ParentChart() || IsDying() || value->IsDying()) return;
  AttachToChart(value);
  Finally([&] { value->InsertSeries(this); },
          [&] {
            if (ParentChart() == value && value->IndexOfSeries(this) < 0) AttachToChart(nullptr);
          });
}

void TChartSeries::AttachToChart(TCustomAxisPanel* chart) {
  Inherited::SetParentChart(chart);
  if (marks_) marks_->AttachToPanel(chart);
}

void TChartSeries::JoinedChart() {
  if (color_ == clDefault) {
    automaticColor_ = ParentChart()->FreeSeriesColor(true, this);
    ParentChart()->BroadcastSeriesEvent(SeriesEvent::ColorChanged, this);
  }
  CheckDataSource();
}

void TChartSeries::LeavingChart() {
  TCustomAxisPanel* chart = ParentChart();
  firstVisible_ = lastVisible_ = -1;  // ends what is being drawn of it
  if (cursor_ != crDefault && chart->Cursor() == cursor_) chart->ReturnCursor();
  DetachFromSources();
  // They belong to the chart.
  if (customHorizAxis_) SetCustomHorizAxis(nullptr);
  if (customVertAxis_) SetCustomVertAxis(nullptr);
}

TChartAxis* TChartSeries::CustomHorizAxis() const {
  return customHorizAxis_.Get();
}

TChartAxis* TChartSeries::CustomVertAxis() const {
  return customVertAxis_.Get();
}

TChartAxis* TChartSeries::GetHorizAxis() const {
  const TCustomAxisPanel* chart = ParentChart();
  if (!chart) return nullptr;
  if (horizAxis_ == aCustomHorizAxis && customHorizAxis_ &&
      customHorizAxis_->ParentChart() == chart)
    return customHorizAxis_.Get();
  return horizAxis_ == aTopAxis ? chart->TopAxis() : chart->BottomAxis();
}

TChartAxis* TChartSeries::GetVertAxis() const {
  const TCustomAxisPanel* chart = ParentChart();
  if (!chart) return nullptr;
  if (vertAxis_ == aCustomVertAxis && customVertAxis_ && customVertAxis_->ParentChart() == chart)
    return customVertAxis_.Get();
  return vertAxis_ == aRightAxis ? chart->RightAxis() : chart->LeftAxis();
}

void TChartSeries::SetHorizAxis(THorizAxis value) {
  if (!Store(horizAxis_, value)) return;
  if (value != aCustomHorizAxis && !IsIn(csLoading)) customHorizAxis_ = nullptr;
  RequestRepaint();
}

void TChartSeries::SetVertAxis(TVertAxis value) {
  if (!Store(vertAxis_, value)) return;
  if (value != aCustomVertAxis && !IsIn(csLoading)) customVertAxis_ = nullptr;
  RequestRepaint();
}

void TChartSeries::SetCustomHorizAxis(TChartAxis* value) {
  customHorizAxis_ = value;
  horizAxis_ = value ? aCustomHorizAxis : aBottomAxis;
  RequestRepaint();
}

void TChartSeries::SetCustomVertAxis(TChartAxis* value) {
  customVertAxis_ = value;
  vertAxis_ = value ? aCustomVertAxis : aLeftAxis;
  RequestRepaint();
}

bool TChartSeries::BoundToAxis(const TChartAxis* axis) const {
  if (!UsesAxes()) return false;
  if (axis->IsDepthAxis()) return true;
  return axis->Horizontal() ? horizAxis_ == aBothHorizAxis || axis == GetHorizAxis()
                            : vertAxis_ == aBothVertAxis || axis == GetVertAxis();
}

TChartValueList* TChartSeries::AxisValueList(const TChartAxis* axis) const {
  if (axis->IsDepthAxis() || !BoundToAxis(axis)) return nullptr;
  return axis->Horizontal() ? xValues_ : yValues_;
}
