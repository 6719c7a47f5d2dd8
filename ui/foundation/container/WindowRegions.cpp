#include "WindowRegions.h"

#include "ContainerBorders.h"
#include "Regions.h"
#include "WindowApi.h"
#include "cxGeometry.h"

TcxWindowRegion CreateShadowWindowRegion(const TRect& visible, const TRect& shadowMargins,
                                         const TRect& excluded, bool shadow,
                                         bool nativeWithBorder) {
  if (!shadow || nativeWithBorder) return {};
  const TRect below = RectOffsetBy(visible, kContainerShadowWidth, kContainerShadowWidth);
  TcxRegion region(visible);
  region.CombineWith(TcxRegion(RectInsideMargins(below, shadowMargins)), roAdd);
  if (!excluded.IsEmpty()) region.CombineWith(TcxRegion(excluded), roSubtract);
  return region;
}

bool IsWindowRegionDifferent(HWND window, const TcxWindowRegion& region) {
  const TcxRegion current;
  // One that leaves nothing to be seen is a region, too.
  const bool has = GetWindowRgn(window, current.Handle()) != REGION_ERROR;
  if (!region) return has;
  return !has || !region->SameAs(current);
}

void ApplyWindowRegion(HWND window, TcxWindowRegion region) {
  if (IsWindowRegionDifferent(window, region))
    SetWindowRgn(window, region ? region->Release() : HRGN(), true);
}
