#pragma once

#include <algorithm>
#include <span>
#include <vector>

// A list of numbers for many insertions and deletions near each other: the free room stays where
// the last one was, so they don't move all that follows.
template <class T>
class GapList {
 public:
  GapList() = default;
  explicit GapList(std::vector<T> items) : items_(std::move(items)), gap_(items_.size()) {}

  std::size_t Size() const { return items_.size() - room_; }
  const T& operator[](std::size_t i) const { return items_[i < gap_ ? i : i + room_]; }
  T& operator[](std::size_t i) { return items_[i < gap_ ? i : i + room_]; }

  void Insert(std::size_t at, std::size_t count, const T& value) {
    MoveGap(at);
    if (room_ < count) {
      const std::size_t more = count + Size() / 2;
      items_.insert(items_.begin() + static_cast<std::ptrdiff_t>(gap_), more, value);
      room_ += more;
    }
    std::fill_n(items_.begin() + static_cast<std::ptrdiff_t>(gap_), count, value);
    gap_ += count;
    room_ -= count;
  }
  void Erase(std::size_t at, std::size_t count) {
    // What is before the gap can stay there, except for what follows the erased ones.
    if (at + count < gap_)
      MoveGap(at + count);
    else if (at > gap_)
      MoveGap(at);
    gap_ = at;
    room_ += count;
  }
  void Resize(std::size_t size, const T& value) {
    if (size < Size())
      Erase(size, Size() - size);
    else
      Insert(Size(), size - Size(), value);
  }

  // Side by side, until the next change.
  std::span<const T> All() const {
    const_cast<GapList*>(this)->MoveGap(Size());
    return {items_.data(), Size()};
  }

 private:
  void MoveGap(std::size_t to) {
    const auto at = [&](std::size_t i) { return items_.begin() + static_cast<std::ptrdiff_t>(i); };
    if (to < gap_)
      std::move_backward(at(to), at(gap_), at(gap_ + room_));
    else
      std::move(at(gap_ + room_), at(to + room_), at(gap_));
    gap_ = to;
  }

  std::vector<T> items_;
  std::size_t gap_ = 0;   // where the free room begins
  std::size_t room_ = 0;  // how much there is
};
