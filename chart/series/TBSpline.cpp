#include "TBSpline.h"

#include <algorithm>
#include <cmath>

namespace {

using Point = TBSpline::Point;

Point operator+(Point a, Point b) {
  return {a.x + b.x, a.y + b.y};
}
Point operator*(double factor, Point p) {
  return {factor * p.x, factor * p.y};
}
Point operator-(Point a, Point b) {
  return a + -1 * b;
}

bool AreEqual(Point a, Point b) {
  constexpr double kNear = 1e-5;
  return std::abs(a.x - b.x) < kNear && std::abs(a.y - b.y) < kNear;
}

}  // namespace

void TBSpline::Append(Point point, bool isCorner) {
  points_.push_back(point);
  corners_.push_back(isCorner);
  vertices_.clear();
}

void TBSpline::SetPassThrough(bool value) {
  passThrough_ = value;
  vertices_.clear();
}

void TBSpline::Build() {
  vertices_.emplace_back();
  for (std::size_t i = 0; i < points_.size(); ++i) {
    const bool isCorner = corners_[i] && i > 0 && i + 1 < points_.size();
    vertices_.insert(vertices_.end(), isCorner ? 3 : 1, points_[i]);
  }
  if (passThrough_) Solve();
  const std::size_t last = vertices_.size() - 1;
  vertices_.push_back(2 * vertices_[last] - vertices_[last - 1]);
  vertices_[0] = 2 * vertices_[1] - vertices_[2];
}

// Each inner point is 1/6 of the vertex before, 2/3 of its own and 1/6 of the one after it.
void TBSpline::Solve() {
  const std::size_t n = vertices_.size() - 1;
  if (n < 3) return;
  std::vector<bool> isFixed(n + 1, false);
  isFixed[1] = isFixed[n] = true;
  for (std::size_t i = 3; i + 1 < n; ++i)
    if (AreEqual(vertices_[i - 1], vertices_[i]) && AreEqual(vertices_[i], vertices_[i + 1])) {
      isFixed[i - 1] = isFixed[i] = isFixed[i + 1] = true;
      ++i;
    }
  std::vector<double> upper(n + 1, 0);
  for (std::size_t i = 2; i < n; ++i) {
    if (isFixed[i]) continue;
    const double diagonal = 2.0 / 3 - upper[i - 1] / 6;
    upper[i] = 1 / (6 * diagonal);
    vertices_[i] = 1 / diagonal * (vertices_[i] - 1.0 / 6 * vertices_[i - 1]);
  }
  for (std::size_t i = n - 1; i > 1; --i) vertices_[i] = vertices_[i] - upper[i] * vertices_[i + 1];
}

TBSpline::Point TBSpline::At(double t) {
  if (points_.empty()) return {};
  if (points_.size() == 1) return points_[0];
  if (vertices_.empty()) Build();
  const int last = static_cast<int>(vertices_.size()) - 1;
  const double place = (last - 2) * std::clamp(t, 0.0, 1.0) + 1;
  const int first = std::max(0, static_cast<int>(place - 1));
  Point result;
  for (int i = first; i <= std::min(first + 3, last); ++i) {
    const double d = std::abs(i - place);
    if (d >= 2) continue;
    const double weight = d < 1 ? 2.0 / 3 - d * d + d * d * d / 2 : std::pow(2 - d, 3) / 6;
    result = result + weight * vertices_[static_cast<std::size_t>(i)];
  }
  return result;
}
