#include "Clipping.h"

#include "DeviceContext.h"

namespace {

template <class Change>
RegionKind ChangeClip(HDC handle, Change change) {
  DeviceContext* dc = FindDC(handle);
  if (!dc) return REGION_ERROR;
  dc->Clip();
  std::optional<PixelRegion>& clip = dc->state.clip;
  if (!clip) clip.emplace(kEverything);
  change(*dc, *clip);
  dc->ClipChanged();
  return KindOfRegion(*clip);
}

// What can be painted, in the target's pixels.
const PixelRegion* VisiblePixels(DeviceContext* dc) {
  return dc && dc->Target() ? &dc->Visible(dc->Target()->Pixels()) : nullptr;
}

}  // namespace

int GetClipRgn(HDC handle, HRGN region) {
  DeviceContext* dc = FindDC(handle);
  PixelRegion* pixels = RegionPixels(region);
  if (!dc || !pixels) return -1;
  if (!dc->Clip()) return 0;
  *pixels = *dc->state.clip;
  return 1;
}

RegionKind SelectClipRgn(HDC handle, HRGN region) {
  return ExtSelectClipRgn(handle, region, RGN_COPY);
}

RegionKind ExtSelectClipRgn(HDC handle, HRGN region, RegionCombination how) {
  DeviceContext* dc = FindDC(handle);
  const PixelRegion* pixels = RegionPixels(region);
  if (!dc || (!pixels && (region || how != RGN_COPY))) return REGION_ERROR;
  if (!pixels) {
    dc->state.clip.reset();
    dc->state.excluded.clear();
    dc->ClipChanged();
    return SIMPLEREGION;
  }
  return ChangeClip(handle, [&](const DeviceContext&, PixelRegion& clip) {
    clip = CombineRegions(std::move(clip), *pixels, how);
  });
}

RegionKind ExcludeClipRect(HDC handle, const TRect& rect) {
  DeviceContext* dc = FindDC(handle);
  if (!dc) return REGION_ERROR;
  dc->Exclude(dc->ToDevice(rect));
  return COMPLEXREGION;
}

RegionKind IntersectClipRect(HDC handle, const TRect& rect) {
  return ChangeClip(handle, [&](const DeviceContext& dc, PixelRegion& clip) {
    clip.Intersect(dc.ToDevice(rect));
  });
}

RegionKind GetClipBox(HDC handle, TRect& box) {
  DeviceContext* dc = FindDC(handle);
  const PixelRegion* visible = VisiblePixels(dc);
  box = {};
  if (!visible) return REGION_ERROR;
  if (visible->IsEmpty()) return NULLREGION;
  box = visible->Bounds();
  const TPoint shift = dc->Shift();
  OffsetRect(box, -shift);
  return KindOfRegion(*visible);
}

bool RectVisible(HDC handle, const TRect& rect) {
  DeviceContext* dc = FindDC(handle);
  bool visible = false;
  if (dc && dc->Target())
    dc->ForVisible(dc->Target()->Pixels(), dc->ToTarget(rect),
                   [&](const TRect&) { visible = true; });
  return visible;
}
