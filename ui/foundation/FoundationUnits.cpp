#include "FoundationUnits.h"

#include "ClassRegistry.h"
#include "ResourceStrings.h"
#include "SharedCanvases.h"
#include "TcxRect.h"

std::span<const Unit> FoundationUnits() {
  static constexpr Unit units[] = {
      {"dxCore", &StartResourceStrings, &StopResourceStrings},
      {"cxClasses", nullptr, &FreeResourceStringOverrides},
      {"cxGeometry", [] { RegisterClass(TcxRect::Class()); },
       [] { UnRegisterClass(TcxRect::Class()); }},
      {"cxGraphics", &StartSharedCanvases, &StopSharedCanvases},
  };
  return units;
}
