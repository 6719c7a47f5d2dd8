#pragma once

#include "TTeeFunction.h"

// A smooth curve through the points of the source.
class TSmoothingFunction : public TTeeFunction {
  PUBLISHED_CLASS(TSmoothingFunction, TTeeFunction)
 public:
  void Create(TComponent* owner) override;
  void Assign(TPersistent* source) override;

  // Through the points, not only near them.
  bool Interpolate() const { return interpolate_; }
  void SetInterpolate(bool value) { Change(interpolate_, value); }
  // How many points the curve has for each of the source; 600 in all at most.
  int Factor() const { return factor_; }
  void SetFactor(int value);

  void AddPointsFrom(TChartSeries* source) override;
  std::string EditorClassName() const override { return "TSmoothFuncEditor"; }

 private:
  int factor_ = 4;
  bool interpolate_ = true;
};
