#pragma once

#include <vector>

// A smooth curve by cubic B-splines, near its points or through them.
class TBSpline {
 public:
  struct Point {
    double x = 0;
    double y = 0;
  };

  void Append(Point point, bool isCorner = false);
  // The curve passes through the points; otherwise it only leans towards them.
  void SetPassThrough(bool value);
  // The curve from its start (0) to its end (1); the only point when there is but one.
  Point At(double t);

 private:
  void Build();
  void Solve();

  std::vector<Point> points_;
  std::vector<bool> corners_;
  std::vector<Point> vertices_;  // with one more at each end; empty until the curve is asked for
  bool passThrough_ = false;
};
