#include "DeviceContext.h"
#include "DeviceContexts.h"
#include "Drawing.h"

namespace {

GpGraphics* MakeGraphics(HDC dc) {
  auto* graphics = new GpGraphics;
  graphics->dc = dc;
  graphics->contextClip = FindDC(dc)->Clip();
  const DeviceContext::State& state = FindDC(dc)->state;
  graphics->windowOrigin = state.windowOrigin;
  graphics->viewportOrigin = state.viewportOrigin;
  return graphics;
}

}  // namespace

GpStatus GdipCreateFromHDC(HDC dc, GpGraphics** graphics) {
  if (!graphics || !FindDC(dc)) return gpInvalidParameter;
  *graphics = MakeGraphics(dc);
  return gpOk;
}

GpStatus GdipGetImageGraphicsContext(GpImage* image, GpGraphics** graphics) {
  if (!image || !graphics) return gpInvalidParameter;
  *graphics = MakeGraphics(CreateTargetDC(image, {}, nullptr));
  (*graphics)->ownsDC = true;
  return gpOk;
}

GpStatus GdipDeleteGraphics(GpGraphics* graphics) {
  if (!graphics) return gpInvalidParameter;
  if (graphics->ownsDC) DeleteDC(graphics->dc);
  delete graphics;
  return gpOk;
}

GpStatus GdipSetSmoothingMode(GpGraphics* graphics, int mode) {
  if (!graphics || mode < 0 || mode > 4) return gpInvalidParameter;
  graphics->smooth = mode == gpSmoothingHighQuality || mode == 4;
  return gpOk;
}

GpStatus GdipSetInterpolationMode(GpGraphics* graphics, int mode) {
  if (!graphics || mode < 0 || mode > 7) return gpInvalidParameter;
  graphics->interpolation = mode;
  return gpOk;
}

GpStatus GdipSetPageUnit(GpGraphics* graphics, int unit) {
  if (!graphics) return gpInvalidParameter;
  return unit == gpUnitPixel ? gpOk : gpNotImplemented;
}

GpStatus GdipIsVisibleRectI(GpGraphics* graphics, int x, int y, int width, int height,
                            bool* visible) {
  if (!graphics || !visible) return gpInvalidParameter;
  TRect seen;
  *visible = IntersectRect(seen, Bounds(x, y, width, height), VisibleBounds(*graphics));
  return gpOk;
}
