#pragma once

#include "ChartTest.h"

// What a handler may do to a chart.
enum class Deed {
  FreesSeries,
  FreesMostSeries,
  FreesChart,
  FreesForm,
  Clears,
  DeletesPoint,
  AddsPoints,
  AddsSeries,
  HidesSeries,
  DropsAxes,
  DropsLabels,
  DropsTitles,
  AddsAxes,
  ChangesSurface,
  TakesPicture,
  Repaints,
  Raises,
  Count
};

// Hears of anything, and answers the first time by its deed.
class TDoer : public TObject, public ITeeEventListener {
  CLASS(TDoer, TObject)
 public:
  ObjectLink<TForm> form;
  ObjectLink<TChart> chart;
  ObjectLink<TAreaSeries> series;
  Deed deed = Deed::Count;
  int point = 1;
  ChartStep step = ChartStep::BeforeChart;  // that it listens for
  bool isDone = false;

  void Notify(TObject*) { Do(); }
  void TeeEvent(TTeeEvent& event) override {
    const auto* drawn = dynamic_cast<TChartStepEvent*>(&event);
    if (drawn && drawn->Step == step) Do();
  }
  void AxisLabel(TChartAxis* axis, TChartSeries*, int, std::string&) { DoFor(axis); }
  void NextLabel(TChartAxis* axis, int index, double& value, bool& stop) {
    stop = index > 2;
    if (index == 1) DoFor(axis);
  }
  void DrawLabel(TChartAxis* axis, int&, int&, int&, std::string&, bool&) { DoFor(axis); }
  void MarkText(TChartSeries*, int index, std::string&) {
    if (index == point) Do();
  }
  void PointerStyle(TChartSeries*, int index, TSeriesPointerStyle&) {
    if (index == 1) Do();
  }
  void LegendPos(TCustomChart*, int, int&, int&, int&) { Do(); }
  void LegendRect(TCustomChart*, TRect&) { Do(); }
  void LegendText(TCustomChart*, TLegendStyle, int, std::string&) { Do(); }

  void CalcSize(TObject*, int&) { Do(); }
  void DrawSymbol(TObject*, TChartSeries*, int, const TRect&) { Do(); }

  void BeforeAdd(TChartSeries*, bool&) { Do(); }
  void AfterAdd(TChartSeries*, int) { Do(); }
  void OfSeries(TChartSeries*) { Do(); }
  void ClickSeries(TChartSeries*, int, TMouseButton, TShiftState, int, int) { Do(); }
  void ClickPointer(TChartSeries*, int, int, int) { Do(); }
  void ChartClickSeries(TCustomChart*, TChartSeries*, int, TMouseButton, TShiftState, int, int) {
    Do();
  }
  void ClickChart(TCustomChart* sender, TMouseButton, TShiftState, int, int) {
    sender->MouseHandled = false;
    Do();
  }
  void ClickAxis(TCustomChart* sender, TChartAxis*, TMouseButton, TShiftState, int, int) {
    sender->MouseHandled = false;
    Do();
  }
  void ClickTitle(TCustomChart* sender, TChartTitle*, TMouseButton, TShiftState, int, int) {
    sender->MouseHandled = false;
    Do();
  }
  void AllowScroll(TChartAxis*, double&, double&, bool&) { Do(); }
  void CanResize(TObject*, int&, int&, bool&) { Do(); }
  void Limits(TObject*, int&, int&, int&, int&) { Do(); }

 private:
  // Axes are dropped by the one that is asked.
  void DoFor(const TChartAxis* axis) {
    if (deed != Deed::DropsAxes || axis->IsCustom()) Do();
  }
  template <class T>
  void FreeLinked(const ObjectLink<T>& link) {
    T* object = link.Get();
    Free(object);
  }
  void Do() {
    if (std::exchange(isDone, true)) return;
    switch (deed) {
      case Deed::FreesSeries:
        return FreeLinked(series);
      case Deed::FreesMostSeries:
        while (chart->SeriesCount() > 1) {
          TChartSeries* last = chart->GetSeries(chart->SeriesCount() - 1);
          Free(last);
        }
        return;
      case Deed::FreesChart:
        return FreeLinked(chart);
      case Deed::FreesForm:
        return FreeLinked(form);
      case Deed::Clears:
        return series->Clear();
      case Deed::DeletesPoint:
        return series->DeletePoints(series->PointCount() - 1, 1);
      case Deed::AddsPoints:
        for (int i = 0; i < 100; ++i) series->AddXY(-i, i);
        return;
      case Deed::AddsSeries:
        for (int i = 0; i < 20; ++i) New<TAreaSeries>(form.Get())->SetParentChart(chart.Get());
        return;
      case Deed::HidesSeries:
        return series->SetActive(false);
      case Deed::DropsAxes:
        return chart->CustomAxes()->Clear();
      case Deed::DropsLabels:
        for (TChartAxis* axis : chart->Axes()) axis->Items()->Clear();
        return;
      case Deed::DropsTitles:
        return chart->Legend()->SetTitle(nullptr);
      case Deed::AddsAxes:
        for (int i = 0; i < 20; ++i) chart->CustomAxes()->Add();
        return;
      case Deed::ChangesSurface:
        chart->DrawSurface()->SetBuffered(false);
        return chart->SetDrawSurface(New<TTeeCanvas3D>());
      case Deed::TakesPicture:
        chart->CreateBitmap(clRed, {0, 0, 200, 100});
        return;
      case Deed::Repaints:
        chart->SetWidth(chart->Width() - 10);
        return chart->Repaint();
      default:
        throw Exception("raised");
    }
  }
};
