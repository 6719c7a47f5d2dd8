#pragma once

#include "Brushes.h"

// A brush of one colour until the scope ends.
class [[nodiscard]] SolidBrush {
 public:
  explicit SolidBrush(COLORREF color) : brush_(CreateSolidBrush(color)) {}
  ~SolidBrush() { DeleteObject(brush_); }
  SolidBrush(const SolidBrush&) = delete;
  SolidBrush& operator=(const SolidBrush&) = delete;

  operator HBRUSH() const { return brush_; }

 private:
  HBRUSH brush_;
};
