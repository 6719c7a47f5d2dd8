#include "GdiPlus.h"
#include "SystemInfo.h"

GpStatus GdiplusStartup(std::uintptr_t* token) {
  if (!token) return gpInvalidParameter;
  if (!System().hasGdiPlus) return gpNotInitialized;
  static std::uintptr_t starts = 0;
  *token = ++starts;
  return gpOk;
}

void GdiplusShutdown(std::uintptr_t) {}
