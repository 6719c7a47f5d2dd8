#include "TChartGallery.h"

#include <cmath>

#include "TAreaSeries.h"
#include "TChart.h"
#include "TFont.h"
#include "TPanel.h"
#include "TSeriesMarks.h"
#include "TcxButton.h"

void TChartGallery::CreateNew(TComponent* owner) {
  Inherited::CreateNew(owner);
  SetCaption("Charts");
  Font()->SetName("Calibri");
  Font()->SetHeight(-13);
  SetLeft(90);
  SetTop(90);
  SetClientSize(632, 412);
  buttons_ = New<TPanel>(this);
  buttons_->SetBounds(0, 0, 640, 32);
  buttons_->SetBevelOuter(bvNone);
  buttons_->SetAlign(alTop);
  buttons_->SetParent(this);
  Chart = New<TChart>(this);
  Chart->SetAlign(alClient);
  Chart->SetBevelOuter(bvNone);
  Chart->SetParent(this);
  Chart->SetView3D(false);
  Chart->Title()->Text()->Add("Signal of two satellites");
  Chart->BottomAxis()->Title()->SetCaption("IF MHz");
  Chart->LeftAxis()->Title()->SetCaption("dBuV");
  AddSeries();
  AddSeries();
  AddButton("&Kind", TNotifyEvent::Of<&TChartGallery::KindClick>(this));
  AddButton("&Legend", TNotifyEvent::Of<&TChartGallery::LegendClick>(this));
  AddButton("&Depth", TNotifyEvent::Of<&TChartGallery::DepthClick>(this));
  AddButton("&Marks", TNotifyEvent::Of<&TChartGallery::MarksClick>(this));
  AddButton("&Add", TNotifyEvent::Of<&TChartGallery::AddClick>(this));
}

void TChartGallery::AddButton(const char* caption, TNotifyEvent click) {
  auto* button = New<TcxButton>(this);
  button->SetBounds(4 + 84 * buttons_->ControlCount(), 4, 80, 24);
  button->SetCaption(caption);
  button->SetParent(buttons_);
  button->OnClick = click;
}

void TChartGallery::AddSeries() {
  constexpr const char* kNames[] = {"Astra", "Badr", "Hotbird", "Thor", "Amos"};
  const int number = Chart->SeriesCount();
  auto* series = New<TAreaSeries>(this);
  series->SetParentChart(Chart);
  series->SetTitle(kNames[number % 5]);
  for (int i = 0; i <= 12; ++i)
    series->AddXY(950 + 100 * i, 50 - 8 * number + 15 * std::abs(std::sin(i + 2 * number)));
  series->ApplyGalleryStyle(kind_);
}

void TChartGallery::KindClick(TObject*) {
  std::vector<std::string> kinds;
  Chart->GetSeries(0)->AddGalleryStyles(kinds);
  kind_ = (kind_ + 1) % static_cast<int>(kinds.size());
  const int count = Chart->SeriesCount();
  Chart->FreeAllSeries();
  for (int i = 0; i < count; ++i) AddSeries();
}

void TChartGallery::LegendClick(TObject*) {
  TChartLegend* legend = Chart->Legend();
  legend->SetAlignment(static_cast<TLegendAlignment>((legend->Alignment() + 1) % 4));
}

void TChartGallery::DepthClick(TObject*) {
  Chart->SetView3D(!Chart->View3D());
}

void TChartGallery::MarksClick(TObject*) {
  for (TChartSeries* series : Chart->SeriesList())
    series->Marks()->SetVisible(!series->Marks()->Visible());
}
