#pragma once

#include <utility>

#include "GdiObjects.h"

enum TcxRegionOperation : std::uint8_t { roSet, roAdd, roSubtract, roIntersect };

// A region that owns its handle. It is moved, never copied by accident.
class TcxRegion {
 public:
  TcxRegion() : TcxRegion(TRect()) {}
  explicit TcxRegion(const TRect& rect);
  explicit TcxRegion(HRGN handle) : handle_(handle) {}  // takes it over
  static TcxRegion RoundRect(const TRect& rect, int ellipseWidth, int ellipseHeight);
  TcxRegion(TcxRegion&& other) noexcept : handle_(std::exchange(other.handle_, nullptr)) {}
  TcxRegion& operator=(TcxRegion&& other) noexcept {
    std::swap(handle_, other.handle_);
    return *this;
  }
  ~TcxRegion();

  HRGN Handle() const { return handle_; }
  // For calls that take the region over.
  HRGN Release() { return std::exchange(handle_, nullptr); }

  bool IsEmpty() const;
  // Two empty regions are the same wherever they lie.
  bool SameAs(const TcxRegion& other) const;
  bool Contains(TPoint point) const;

  void CombineWith(const TcxRegion& other, TcxRegionOperation operation);
  void Translate(int dx, int dy);
  void Translate(TPoint offset) { Translate(offset.X, offset.Y); }

 private:
  HRGN handle_;
};
