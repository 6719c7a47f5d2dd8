#pragma once

#include <array>

#include "GdiObjects.h"
#include "TObject.h"

enum BarBrush : std::uint8_t {
  bbrFlatBorder,
  bbrFlatToolbar,
  bbrFlatDown,
  bbrFlatDownHot,
  bbrFlatHot,
  bbrThemeToolbar,
};

// Grounds that follow the system's colours; a manager has one set for all its bars.
class BarBrushes : public TObject {
  CLASS(BarBrushes, TObject)
 public:
  void Create() override { Update(); }
  HBRUSH Get(BarBrush brush) const { return brushes_[brush]; }
  void Update();

 protected:
  void Destroy() override;

 private:
  void Clear();
  std::array<HBRUSH, 6> brushes_{};
};
