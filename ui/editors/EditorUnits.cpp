#include "EditorUnits.h"

#include "EditRegistry.h"

std::span<const Unit> EditorUnits() {
  static constexpr Unit units[] = {{&StartEditRegistry, &StopEditRegistry}};
  return units;
}
