#pragma once

#include <cstddef>
#include <vector>

// Numbers in a row that grows as quickly at its start as at its end.
class ValueRow {
 public:
  std::size_t size() const { return all_.size() - front_; }
  bool empty() const { return size() == 0; }
  auto begin() { return all_.begin() + static_cast<std::ptrdiff_t>(front_); }
  auto end() { return all_.end(); }
  auto begin() const { return all_.begin() + static_cast<std::ptrdiff_t>(front_); }
  auto end() const { return all_.end(); }
  const double* data() const { return all_.data() + front_; }
  double& operator[](std::size_t index) { return all_[front_ + index]; }
  double operator[](std::size_t index) const { return all_[front_ + index]; }

  void Insert(int index, double value) {
    if (index > 0 || empty()) {
      all_.insert(begin() + index, value);
      return;
    }
    if (front_ == 0) {
      front_ = size();
      all_.insert(all_.begin(), front_, 0.0);
    }
    all_[--front_] = value;
  }
  void Erase(int from, int to) { all_.erase(begin() + from, begin() + to); }

 private:
  std::vector<double> all_;
  std::size_t front_ = 0;  // free places before the first
};
