#pragma once

#include <span>
#include <vector>

class TCustomSeries;

// The smooth line through the points of a series, in short steps between one point and the next.
// The points themselves stay as they are.
class SeriesCurve {
 public:
  SeriesCurve() = default;
  // None for stairs, nor where the points are as dense as the steps would be.
  explicit SeriesCurve(const TCustomSeries& series);

  // Values as they count on the value axis, with those of series below.
  struct Step {
    double position;
    double value;
    double base;
  };
  std::span<const Step> Steps() const { return steps_; }
  // From the point that the line comes from to this one, without the two.
  std::span<const Step> StepsTo(int index) const;

 private:
  void AddRun(const TCustomSeries& series, std::span<const int> run);

  std::vector<Step> steps_;
  std::vector<int> starts_;  // of each point's steps; -1: none
  int stepsPerPiece_ = 0;
};
