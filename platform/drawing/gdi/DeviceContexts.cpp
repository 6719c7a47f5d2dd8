#include "DeviceContexts.h"

#include "FontObject.h"
#include "Fonts.h"
#include "Ink.h"
#include "PathRecorder.h"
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

DeviceContext::State InitialState() {
  DeviceContext::State state;
  state.brush = ObjectRef(FindObject(WhiteBrush()));
  state.pen = ObjectRef(FindObject(BlackPen()));
  state.font = ObjectRef(FindObject(SystemFont()));
  return state;
}

}  // namespace

DeviceContext* FindDC(HDC dc) {
  return Contexts().Find(dc.Value());
}

DeviceContext::DeviceContext() = default;
DeviceContext::~DeviceContext() = default;

const std::optional<PixelRegion>& DeviceContext::Clip() {
  TakeOutExcluded();
  return state.clip;
}

void DeviceContext::Exclude(const TRect& device) {
  if (device.IsEmpty()) return;
  state.excluded.push_back(device);
  const std::size_t waiting = state.excluded.size();
  const std::size_t parts = state.shown ? state.shown->parts.size() : 0;
  if (waiting * waiting > parts + 64) TakeOutExcluded();
}

void DeviceContext::TakeOutExcluded() {
  if (state.excluded.empty()) return;
  PixelRegion gone(state.excluded);
  state.excluded.clear();
  if (!state.clip) state.clip.emplace(kEverything);
  state.clip->Subtract(gone);
  if (!state.shown) return;
  if (state.shown->references > 1) {
    auto* own = new Shown(*state.shown.Get());
    own->references = 0;
    state.shown = ObjectRef(own);
  }
  state.shown->region.Subtract(Moved(gone, origin));
  state.shown->RegionChanged();
}

void DeviceContext::Shown::RegionChanged() {
  limits = region.Bounds();
  const int count = region.Count();
  parts.clear();
  if (count < 2) return;
  parts.reserve(static_cast<std::size_t>(count));
  for (int i = 0; i < count; ++i) parts.push_back(region.Rect(i));
}

const PixelRegion& DeviceContext::Visible(const PixelBuffer& buffer) {
  TakeOutExcluded();
  return Know(buffer).region;
}

const DeviceContext::Shown& DeviceContext::Know(const PixelBuffer& buffer) {
  const TSize size{buffer.width, buffer.height};
  if (state.shown && state.shown->size == size) return *state.shown.Get();
  state.shown = {};
  TakeOutExcluded();
  state.shown = ObjectRef(new Shown(size));
  // The area may have hundreds of parts, of which the clip leaves a few.
  PixelRegion& region = state.shown->region;
  region.Offset(-origin);
  if (state.clip) region.Intersect(*state.clip);
  if (area) region.Intersect(*area);
  region.Offset(origin);
  state.shown->RegionChanged();
  return *state.shown.Get();
}

HDC CreateTargetDC(DrawTarget* target, TPoint origin, HRGN area) {
  const PixelRegion* pixels = RegionPixels(area);
  return CreateTargetDC(target, origin, pixels ? *pixels : PixelRegion(kEverything));
}

HDC CreateTargetDC(DrawTarget* target, TPoint origin, PixelRegion area) {
  auto* dc = new DeviceContext;
  dc->state = InitialState();
  dc->target = target;
  dc->origin = origin;
  dc->area = std::move(area);
  return HDC(Contexts().Add(dc));
}

HDC CreateCompatibleDC(HDC) {
  auto* dc = new DeviceContext;
  dc->state = InitialState();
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

HDC MeasuringDC() {
  static const HDC dc = CreateTargetDC(nullptr, {}, nullptr);
  return dc;
}

int SaveDC(HDC handle) {
  DeviceContext* dc = FindDC(handle);
  if (!dc) return 0;
  if (dc->saved.empty()) dc->saved.reserve(4);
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
  return true;
}

namespace {

// Puts a value of a context's state and answers the one before; the type's zero for no context.
template <auto Field, class V>
V Exchange(HDC handle, V value) {
  DeviceContext* dc = FindDC(handle);
  return dc ? static_cast<V>(std::exchange(dc->state.*Field, value)) : V();
}

template <auto Field>
auto Value(HDC handle) {
  const DeviceContext* dc = FindDC(handle);
  return dc ? dc->state.*Field : std::remove_cvref_t<decltype(dc->state.*Field)>();
}

template <auto Field, class T>
Handle<T> Select(HDC handle, Handle<T> objectHandle) {
  DeviceContext* dc = FindDC(handle);
  T* object = FindObject(objectHandle);
  if (!dc || !object) return nullptr;
  return std::exchange(dc->state.*Field, ObjectRef<T>(object)).ToHandle();
}

using State = DeviceContext::State;

}  // namespace

HBITMAP SelectObject(HDC handle, HBITMAP bitmap) {
  DeviceContext* dc = FindDC(handle);
  if (!dc || !dc->state.bitmap) return nullptr;
  dc->ClipChanged();
  return Select<&State::bitmap>(handle, bitmap);
}

HBRUSH SelectObject(HDC dc, HBRUSH brush) {
  return Select<&State::brush>(dc, brush);
}

HPEN SelectObject(HDC dc, HPEN pen) {
  return Select<&State::pen>(dc, pen);
}

HFONT SelectObject(HDC dc, HFONT font) {
  return Select<&State::font>(dc, font);
}

HBITMAP CurrentBitmap(HDC dc) {
  return Value<&State::bitmap>(dc).ToHandle();
}

HBRUSH CurrentBrush(HDC dc) {
  return Value<&State::brush>(dc).ToHandle();
}

HPEN CurrentPen(HDC dc) {
  return Value<&State::pen>(dc).ToHandle();
}

HFONT CurrentFont(HDC dc) {
  return Value<&State::font>(dc).ToHandle();
}

TPoint GetWindowOrgEx(HDC dc) {
  return Value<&State::windowOrigin>(dc);
}

TPoint SetWindowOrgEx(HDC dc, TPoint origin) {
  return Exchange<&State::windowOrigin>(dc, origin);
}

TPoint GetViewportOrgEx(HDC dc) {
  return Value<&State::viewportOrigin>(dc);
}

TPoint SetViewportOrgEx(HDC dc, TPoint origin) {
  return Exchange<&State::viewportOrigin>(dc, origin);
}

void OffsetViewportOrgEx(HDC dc, TPoint by) {
  SetViewportOrgEx(dc, GetViewportOrgEx(dc) + by);
}

bool DPtoLP(HDC handle, TPoint* points, int count) {
  const DeviceContext* dc = FindDC(handle);
  if (!dc) return false;
  const TPoint zero = dc->ToDevice(TPoint());
  for (int i = 0; i < count; ++i) points[i] = points[i] - zero;
  return true;
}

COLORREF GetTextColor(HDC dc) {
  return FromPixel(Value<&State::textColor>(dc));
}

COLORREF SetTextColor(HDC dc, COLORREF color) {
  return FromPixel(Exchange<&State::textColor>(dc, ToPixel(color)));
}

COLORREF GetBkColor(HDC dc) {
  return FromPixel(Value<&State::backColor>(dc));
}

COLORREF SetBkColor(HDC dc, COLORREF color) {
  return FromPixel(Exchange<&State::backColor>(dc, ToPixel(color)));
}

BackgroundMode GetBkMode(HDC dc) {
  return Value<&State::backMode>(dc);
}

BackgroundMode SetBkMode(HDC dc, BackgroundMode mode) {
  return Exchange<&State::backMode>(dc, mode);
}

RasterMode GetROP2(HDC dc) {
  return Value<&State::rasterMode>(dc);
}

RasterMode SetROP2(HDC dc, RasterMode mode) {
  return Exchange<&State::rasterMode>(dc, mode);
}

StretchMode SetStretchBltMode(HDC dc, StretchMode mode) {
  return Exchange<&State::stretchMode>(dc, mode);
}

int GetTextAlign(HDC dc) {
  return Value<&State::textAlign>(dc);
}

int SetTextAlign(HDC dc, int align) {
  return Exchange<&State::textAlign>(dc, align);
}

COLORREF GetNearestColor(HDC, COLORREF color) {
  return color & 0xFFFFFF;
}

int GetDeviceCaps(HDC handle, DeviceCap cap) {
  const DeviceContext* dc = FindDC(handle);
  if (!dc) return 0;
  switch (cap) {
    case TECHNOLOGY:
      return 1;  // a raster display
    case HORZRES:
      return dc->Target() ? dc->Target()->Pixels().width : 0;
    case VERTRES:
      return dc->Target() ? dc->Target()->Pixels().height : 0;
    case BITSPIXEL:
      return 32;
    case PLANES:
      return 1;
    case NUMCOLORS:
      return -1;  // no palette
    case RASTERCAPS:
      return 0;
    case LOGPIXELSX:
    case LOGPIXELSY:
      return kPixelsPerInch;
  }
  return 0;
}
