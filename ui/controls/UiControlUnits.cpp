#include "UiControlUnits.h"

#include "ClassRegistry.h"
#include "TcxButton.h"

std::span<const Unit> UiControlUnits() {
  static constexpr Unit units[] = {
      {"cxButtons", [] { RegisterClass(TcxButton::Class()); },
       [] { UnRegisterClass(TcxButton::Class()); }},
  };
  return units;
}
