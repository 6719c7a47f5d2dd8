#include "DeviceContexts.h"

#include "DeviceContext.h"
#include "Regions.h"

namespace {

HandleTable<DeviceContext>& Contexts() {
  static auto* const table = new HandleTable<DeviceContext>;
  return *table;
}

// What a new memory context draws into, until a bitmap is selected.
GdiBitmap* OnePixel() {
  static GdiBitmap* const bitmap = [] {
    auto* made = new GdiBitmap;
    made->memory.resize(1);
    made->width = made->height = made->depth = 1;
    AddObject(made);
    made->system = true;
    return made;
  }();
  return bitmap;
}

}  // namespace

DeviceContext* FindDC(HDC dc) {
  return Contexts().Find(dc.Value());
}

const PixelRegion& DeviceContext::Visible(const PixelBuffer& buffer) {
  const TSize size{buffer.width, buffer.height};
  if (visibleIsKnown && visibleSize == size) return visible;
  visible = PixelRegion(TRect{0, 0, size.cx, size.cy});
  const auto limit = [this](const std::optional<PixelRegion>& region) {
    if (!region) return;
    PixelRegion moved = *region;
    moved.Offset(origin.X, origin.Y);
    visible.Intersect(moved);
  };
  limit(area);
  limit(state.clip);
  visibleSize = size;
  visibleIsKnown = true;
  return visible;
}

HDC CreateTargetDC(DrawTarget* target, TPoint origin, HRGN area) {
  auto* dc = new DeviceContext;
  dc->target = target;
  dc->origin = origin;
  if (const PixelRegion* pixels = RegionPixels(area)) dc->area = *pixels;
  return HDC(Contexts().Add(dc));
}

HDC CreateCompatibleDC(HDC) {
  auto* dc = new DeviceContext;
  dc->state.bitmap = ObjectRef(OnePixel());
  return HDC(Contexts().Add(dc));
}

bool DeleteDC(HDC handle) {
  DeviceContext* dc = FindDC(handle);
  if (!dc) return false;
  Contexts().Remove(handle.Value());
  delete dc;
  return true;
}

int SaveDC(HDC handle) {
  DeviceContext* dc = FindDC(handle);
  if (!dc) return 0;
  dc->saved.push_back(dc->state);
  return static_cast<int>(dc->saved.size());
}

bool RestoreDC(HDC handle, int index) {
  DeviceContext* dc = FindDC(handle);
  if (!dc) return false;
  const int count = static_cast<int>(dc->saved.size());
  if (index < 0) index += count + 1;
  if (index < 1 || index > count) return false;
  dc->state = std::move(dc->saved[static_cast<std::size_t>(index - 1)]);
  dc->saved.resize(static_cast<std::size_t>(index - 1));
  dc->ClipChanged();
  return true;
}

HBITMAP SelectObject(HDC handle, HBITMAP bitmap) {
  DeviceContext* dc = FindDC(handle);
  GdiBitmap* object = FindObject(bitmap);
  if (!dc || !object || !dc->state.bitmap) return nullptr;
  const HBITMAP old = dc->state.bitmap.ToHandle();
  dc->state.bitmap = ObjectRef(object);
  dc->ClipChanged();
  return old;
}

TPoint GetWindowOrgEx(HDC handle) {
  const DeviceContext* dc = FindDC(handle);
  return dc ? dc->state.windowOrigin : TPoint();
}

TPoint SetWindowOrgEx(HDC handle, TPoint origin) {
  DeviceContext* dc = FindDC(handle);
  return dc ? std::exchange(dc->state.windowOrigin, origin) : TPoint();
}

TPoint GetViewportOrgEx(HDC handle) {
  const DeviceContext* dc = FindDC(handle);
  return dc ? dc->state.viewportOrigin : TPoint();
}

TPoint SetViewportOrgEx(HDC handle, TPoint origin) {
  DeviceContext* dc = FindDC(handle);
  return dc ? std::exchange(dc->state.viewportOrigin, origin) : TPoint();
}
