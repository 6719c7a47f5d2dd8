#pragma once

#include "TCustomForm.h"

class TChart;
class TPanel;

// A chart whose kind, legend and depth change at a click; dragging over it zooms.
class TChartGallery : public TForm {
  CLASS(TChartGallery, TForm)
 public:
  void CreateNew(TComponent* owner) override;
  using Inherited::ChangeScale;
  TChart* Chart = nullptr;

 private:
  void AddButton(const char* caption, TNotifyEvent click);
  void AddSeries();
  void KindClick(TObject* sender);
  void LegendClick(TObject* sender);
  void DepthClick(TObject* sender);
  void MarksClick(TObject* sender);
  void AddClick(TObject* sender) { AddSeries(); }
  int kind_ = 0;  // in the series' own list of styles
  TPanel* buttons_ = nullptr;
};
