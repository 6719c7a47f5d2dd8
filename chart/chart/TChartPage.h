#pragma once

#include "TPersistent.h"

class TChartSeries;
class TCustomAxisPanel;

// Shows a chart's points a page at a time. Pages count from 1.
class TChartPage : public TPersistent {
  PUBLISHED_CLASS(TChartPage, TPersistent)
 public:
  void Create() override {}
  virtual void Create(TCustomAxisPanel* panel) { panel_ = panel; }
  void Assign(TPersistent* source) override;

  // The value axis follows the page.
  bool AutoScale() const { return autoScale_; }
  void SetAutoScale(bool value);
  int Current() const { return current_; }
  void SetCurrent(int value);
  int MaxPointsPerPage() const { return maxPointsPerPage_; }  // 0: all on one
  void SetMaxPointsPerPage(int value);
  // A last page that is not full is spread over the whole width.
  bool ScaleLastPage() const { return scaleLastPage_; }
  void SetScaleLastPage(bool value);

  bool IsPaging() const { return maxPointsPerPage_ > 0; }
  int Count() const;
  // The points of a series that stand on the current page; first > last when there are none.
  struct Range {
    int first = 0;
    int last = -1;
  };
  Range PointsOf(const TChartSeries* series) const;

 private:
  void PageChanged();

  TCustomAxisPanel* panel_ = nullptr;
  int current_ = 1;
  int maxPointsPerPage_ = 0;
  bool autoScale_ = false;
  bool scaleLastPage_ = true;
};
