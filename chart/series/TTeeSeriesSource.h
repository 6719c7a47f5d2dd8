#pragma once

#include "TChartSeries.h"

// A component that fills a series while it is active. Descendants load the points.
class TTeeSeriesSource : public TComponent {
  PUBLISHED_CLASS(TTeeSeriesSource, TComponent)
 public:
  void Loaded() override;
  void Notification(TComponent* component, TOperation operation) override;

  bool Active() const { return active_; }
  virtual void SetActive(bool value);
  TChartSeries* Series() const { return series_; }
  void SetSeries(TChartSeries* value);
  // The series has taken it or let it go.
  void PutSeries(TChartSeries* value);
  virtual void Activate() { SetActive(true); }
  virtual void Deactivate();
  virtual void LoadPoints() {}
  void Refresh();

  // Class operations. An editor of charts would show the description.
  virtual bool IsAvailableFor(const TCustomAxisPanel* chart) { return true; }
  virtual std::string SourceDescription() { return ""; }

 protected:
  void Destroy() override;
  void FreeParts() override;

 private:
  TChartSeries* series_ = nullptr;
  bool active_ = false;
};
