#pragma once

#include "TCustomSeries.h"

enum class TMultiArea : std::uint8_t { maNone, maStacked, maStacked100 };
std::span<const std::string_view> EnumNames(TMultiArea);

// The area between the points and a base line.
class TAreaSeries : public TCustomSeries {
  PUBLISHED_CLASS(TAreaSeries, TCustomSeries)
 public:
  void Create(TComponent* owner) override;
  void Assign(TPersistent* source) override;
  std::string EditorDescription() override { return "TAreaSeriesEditor"; }

  // For all area series of the chart.
  TMultiArea MultiArea() const;
  void SetMultiArea(TMultiArea value);
  // Only series of one group are stacked on each other.
  int StackGroup() const { return stackGroup_; }
  void SetStackGroup(int value) { Change(stackGroup_, value); }
  // The value of the base line, when it is used; otherwise the end of the axis.
  double YOrigin() const { return yOrigin_; }
  void SetYOrigin(double value) { Change(yOrigin_, value); }
  bool UseYOrigin() const { return useYOrigin_; }
  void SetUseYOrigin(bool value) { Change(useYOrigin_, value); }

  TTeeGradient* Gradient() override { return AreaChartBrush()->Gradient(); }
  void ResetFills() override;
  bool SharesStack(const TChartSeries* other) const override;
  double BasePosition(int index) const override;
  void AssignZOrder() override;
  bool IsFrontView() const override;
  void LegendFillHook(int row, LegendFill& fill) override;
  void AddGalleryStyles(std::vector<std::string>& names) override;
  void ApplyGalleryStyle(int index) override;

 protected:
  void AttachToChart(TCustomAxisPanel* chart) override;
  double HighestMandatory() const override;
  double LowestMandatory() const override;

 private:
  void StackOthersAlike();
  void JoinStack();

  double yOrigin_ = 0;
  int stackGroup_ = 0;
  bool useYOrigin_ = false;
};
