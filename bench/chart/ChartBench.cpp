#include <cairo.h>

#include <algorithm>
#include <cmath>
#include <vector>

#include "AxisLabels.h"
#include "ChartUnits.h"
#include "Compare.h"
#include "Desk.h"
#include "TApplication.h"
#include "TAreaSeries.h"
#include "TChart.h"
#include "WindowPainting.h"

// The spectrum chart is painted anew, beside a plain program that draws the same picture with Cairo
// and brings it to the same screen.

namespace {

constexpr int kWidth = 760;
constexpr int kHeight = 420;

double LevelOf(int i) {
  return 40 + 25 * std::pow(std::abs(std::sin(i * 0.33)), 0.4) + i % 7 * 0.4;
}

TChart* MakeChart(int points) {
  auto* form = New<TForm>(Application());
  form->SetBorderStyle(bsNone);
  form->SetBounds(0, 0, kWidth, kHeight);
  auto* chart = New<TChart>(form);
  chart->SetBounds(0, 0, kWidth, kHeight);
  chart->SetBevelOuter(bvNone);
  chart->SetView3D(false);
  chart->SetView3DWalls(false);
  chart->Legend()->Hide();
  chart->Gradient()->Show();
  chart->Gradient()->SetEndColor(0xFFE6E6);
  for (TChartAxis* axis : {chart->LeftAxis(), chart->BottomAxis()}) {
    axis->Axis()->Hide();
    axis->Grid()->SetStyle(psSolid);
    axis->Grid()->SetColor(clSilver);
    axis->Title()->SetCaption(axis->Horizontal() ? "IF MHz" : "dBuV");
  }
  auto* series = New<TAreaSeries>(form);
  series->SetParentChart(chart);
  series->SetSeriesColor(0xFF8080);
  series->LinePen()->Hide();
  series->AreaLinesPen()->SetColor(0xFF6464);
  series->AreaLinesPen()->SetStyle(psDot);
  series->AreaLinesPen()->SetSmallDots(true);
  for (int i = 0; i < points; ++i) series->AddXY(950 + 1200.0 * i / points, LevelOf(i));
  chart->SetParent(form);
  form->Show();
  Application()->ProcessMessages();
  return chart;
}

// Knows from a chart where everything lies, and draws it.
class PlainProgram {
 public:
  explicit PlainProgram(TChart* chart)
      : chart_(chart), shown_(static_cast<std::size_t>(kWidth * kHeight)) {
    for (TChartAxis* axis : {chart->LeftAxis(), chart->BottomAxis()})
      for (const AxisLabel& label : LabelsOf(*axis).labels) labels_.push_back({axis, label});
    surface_ = cairo_image_surface_create(CAIRO_FORMAT_RGB24, kWidth, kHeight);
    cairo_ = cairo_create(surface_);
    cairo_select_font_face(cairo_, "DejaVu Sans Condensed", CAIRO_FONT_SLANT_NORMAL,
                           CAIRO_FONT_WEIGHT_NORMAL);
    cairo_set_font_size(cairo_, 11);
    cairo_set_line_width(cairo_, 1);
  }
  ~PlainProgram() {
    cairo_destroy(cairo_);
    cairo_surface_destroy(surface_);
  }

  void Paint() {
    Background();
    Grid();
    Texts();
    Area();
    cairo_surface_flush(surface_);
    const auto* pixels = reinterpret_cast<std::uint32_t*>(cairo_image_surface_get_data(surface_));
    std::copy_n(pixels, shown_.size(), shown_.begin());
    benchmark::ClobberMemory();
  }

 private:
  void Background() {
    cairo_pattern_t* gradient = cairo_pattern_create_linear(0, 0, 0, kHeight);
    cairo_pattern_add_color_stop_rgb(gradient, 0, 0.9, 0.9, 1);
    cairo_pattern_add_color_stop_rgb(gradient, 1, 1, 1, 1);
    cairo_set_source(cairo_, gradient);
    cairo_paint(cairo_);
    cairo_pattern_destroy(gradient);
  }
  void Line(double x0, double y0, double x1, double y1) {
    cairo_move_to(cairo_, x0, y0);
    cairo_line_to(cairo_, x1, y1);
  }
  void Grid() {
    const TRect& plot = chart_->PlotRect();
    cairo_set_source_rgb(cairo_, 0.75, 0.75, 0.75);
    for (const auto& [axis, label] : labels_) {
      const double at = label.pixel + 0.5;
      if (axis->Horizontal())
        Line(at, plot.Top, at, plot.Bottom + 4);
      else
        Line(plot.Left - 4, at, plot.Right, at);
    }
    cairo_stroke(cairo_);
  }
  void Texts() {
    cairo_set_source_rgb(cairo_, 0.12, 0.12, 0.14);
    const TRect& plot = chart_->PlotRect();
    for (const auto& [axis, label] : labels_) {
      cairo_text_extents_t size;
      cairo_text_extents(cairo_, label.text.c_str(), &size);
      if (axis->Horizontal())
        cairo_move_to(cairo_, label.pixel - size.width / 2, plot.Bottom + 16);
      else
        cairo_move_to(cairo_, plot.Left - 6 - size.width, label.pixel + 4);
      cairo_show_text(cairo_, label.text.c_str());
    }
    cairo_move_to(cairo_, plot.Left + plot.Width() / 2.0, plot.Bottom + 30);
    cairo_show_text(cairo_, "IF MHz");
    cairo_save(cairo_);
    cairo_move_to(cairo_, 20, plot.Top + plot.Height() / 2.0);
    cairo_rotate(cairo_, -1.5708);
    cairo_show_text(cairo_, "dBuV");
    cairo_restore(cairo_);
  }
  void Area() {
    const TRect& plot = chart_->PlotRect();
    TChartSeries* series = chart_->GetSeries(0);
    const int count = series->PointCount();
    cairo_move_to(cairo_, plot.Left, plot.Bottom);
    for (int i = 0; i < count; ++i)
      cairo_line_to(cairo_, series->ScreenXOfPoint(i) + 0.5, series->ScreenYOfPoint(i) + 0.5);
    cairo_line_to(cairo_, plot.Right, plot.Bottom);
    cairo_set_source_rgb(cairo_, 0.5, 0.5, 1);
    cairo_fill(cairo_);
    cairo_set_source_rgb(cairo_, 0.4, 0.4, 1);
    if (count < plot.Width() / 4) {
      constexpr double kDots[] = {1, 1};
      cairo_set_dash(cairo_, kDots, 2, 0);
      for (int i = 0; i < count; ++i)
        Line(series->ScreenXOfPoint(i) + 0.5, series->ScreenYOfPoint(i),
             series->ScreenXOfPoint(i) + 0.5, plot.Bottom);
      cairo_stroke(cairo_);
      cairo_set_dash(cairo_, nullptr, 0, 0);
    }
    for (int i = 0; i < count; ++i)
      cairo_line_to(cairo_, series->ScreenXOfPoint(i) + 0.5, series->ScreenYOfPoint(i) + 0.5);
    cairo_stroke(cairo_);
  }

  TChart* chart_;
  std::vector<std::pair<TChartAxis*, AxisLabel>> labels_;
  cairo_surface_t* surface_;
  cairo_t* cairo_;
  std::vector<std::uint32_t> shown_;
};

void DrawingAPass(benchmark::State& state) {
  const Desk desk;
  const UnitRun units(ChartUnits());
  TChart* chart = MakeChart(static_cast<int>(state.range(0)));
  PlainProgram plain(chart);
  Compare(
      state,
      [&] {
        chart->Invalidate();
        Application()->ProcessMessages();
      },
      [&] { plain.Paint(); });
}
BENCHMARK(DrawingAPass)->Arg(96)->Arg(100'000)->UseManualTime()->Unit(benchmark::kMicrosecond);

// Nothing has changed, but the window is to be painted again; beside a copy of the pixels to the
// window and on to the screen.
void RepaintingTheLastPass(benchmark::State& state) {
  const Desk desk;
  const UnitRun units(ChartUnits());
  const HWND window = MakeChart(96)->Handle();
  std::vector<std::uint32_t> buffer(kWidth * kHeight), pixels(kWidth * kHeight),
      shown(kWidth * kHeight);
  Compare(
      state,
      [&] {
        InvalidateRect(window, nullptr, false);
        Application()->ProcessMessages();
      },
      [&] {
        std::ranges::copy(buffer, pixels.begin());
        benchmark::ClobberMemory();
        std::ranges::copy(pixels, shown.begin());
        benchmark::ClobberMemory();
      });
}
BENCHMARK(RepaintingTheLastPass)->UseManualTime()->Unit(benchmark::kMicrosecond);

// Many series on top of each other, beside the same ones each on the axis.
void DrawingAStack(benchmark::State& state) {
  const Desk desk;
  const UnitRun units(ChartUnits());
  const auto makeChart = [&](TMultiArea stacking) {
    TChart* chart = MakeChart(100);
    for (int i = 1; i < state.range(0); ++i) {
      auto* series = New<TAreaSeries>(chart->Owner());
      series->SetParentChart(chart);
      series->Assign(chart->GetSeries(0));
    }
    static_cast<TAreaSeries*>(chart->GetSeries(0))->SetMultiArea(stacking);
    return chart;
  };
  TChart* stacked = makeChart(TMultiArea::maStacked);
  TChart* plain = makeChart(TMultiArea::maNone);
  const auto paint = [](TChart* chart) {
    chart->Invalidate();
    Application()->ProcessMessages();
  };
  Compare(
      state, [&] { paint(stacked); }, [&] { paint(plain); });
}
BENCHMARK(DrawingAStack)->Arg(10)->Arg(1000)->UseManualTime()->Unit(benchmark::kMillisecond);

}  // namespace
