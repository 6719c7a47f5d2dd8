#include "ChartUnits.h"

std::span<const Unit> ChartUnits() {
  return {};
}
