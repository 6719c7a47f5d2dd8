#include "EditorUnits.h"

#include "EditRegistry.h"
#include "TcxEditStyle.h"

std::span<const Unit> EditorUnits() {
  static constexpr Unit units[] = {
      {"Editor styles", &StartDefaultEditStyles, &StopDefaultEditStyles},
      {"Edit registry", &StartEditRegistry, &StopEditRegistry},
  };
  return units;
}
