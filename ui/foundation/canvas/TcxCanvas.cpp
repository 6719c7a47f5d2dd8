#include "TcxCanvas.h"

#include "Clipping.h"
#include "Paths.h"

namespace {

constexpr TRect kNoClip{0, 0, 30000, 30000};

// The selected object stays as it is when the canvas made it.
template <class Record, class H, class Object>
void TakeHandle(Object* object, H selected, H (*create)(const Record&)) {
  Record record;
  if (selected != object->Handle() && GetObject(selected, record))
    object->SetHandle(create(record));
}

template <class Object>
Owned<Object> CopyOf(Object* object) {
  auto copy = MakeOwned<Object>();
  copy->Assign(object);
  return copy;
}

}  // namespace

void CopyDCObjectsToCanvas(TCanvas* canvas, HDC dc) {
  TakeHandle<LOGFONT>(canvas->Font(), CurrentFont(dc), &CreateFontIndirect);
  const COLORREF color = GetTextColor(dc);
  if (ColorToRGB(canvas->Font()->Color()) != color)
    canvas->Font()->SetColor(static_cast<TColor>(color));
  TakeHandle<LOGBRUSH>(canvas->Brush(), CurrentBrush(dc), &CreateBrushIndirect);
  TakeHandle<LOGPEN>(canvas->Pen(), CurrentPen(dc), &CreatePenIndirect);
  canvas->Pen()->SetMode(PenModeOf(GetROP2(dc)));
}

void TcxCanvas::ReadViewParams(TcxViewParameters& params) const {
  params.Color = CanvasBrush()->Color();
  params.Font = CanvasFont();
  params.TextColor = CanvasFont()->Color();
}

void TcxCanvas::ApplyViewParams(const TcxViewParameters& params) {
  SetBrushColor(params.Color);
  SetCanvasFont(params.Font);
  CanvasFont()->SetColor(params.TextColor);
}

TPoint TcxCanvas::DCOrigin() const {
  const HDC dc = CanvasHandle();
  const TPoint window = GetWindowOrgEx(dc), viewport = GetViewportOrgEx(dc);
  return viewport - window;
}

void TcxCanvas::PushSavedDC() {
  canvas_->Lock();
  const HDC dc = CanvasHandle();
  savedDCs_.push_back({dc, SaveDC(dc)});
}

void TcxCanvas::PopSavedDC() {
  if (savedDCs_.empty()) return;
  const SavedDC saved = savedDCs_.back();
  savedDCs_.pop_back();
  canvas_->SetHandle(saved.dc);
  RestoreDC(saved.dc, saved.index);
  canvas_->ForgetSelected();
  canvas_->Unlock();
}

void TcxCanvas::PushState() {
  CopyDCObjectsToCanvas(canvas_, CanvasHandle());
  PushSavedDC();
  savedObjects_.push_back({CopyOf(CanvasFont()), CopyOf(CanvasBrush()), CopyOf(CanvasPen())});
}

void TcxCanvas::PopState() {
  if (savedObjects_.empty()) return;
  const SavedObjects& saved = savedObjects_.back();
  canvas_->SetFont(saved.font.get());
  canvas_->SetBrush(saved.brush.get());
  canvas_->SetPen(saved.pen.get());
  savedObjects_.pop_back();
  PopSavedDC();
}

bool TcxCanvas::ReadClip(TcxRegion& region) const {
  return GetClipRgn(CanvasHandle(), region.Handle()) == 1;
}

void TcxCanvas::PushClipRegion() {
  TcxRegion region;
  const bool isSet = ReadClip(region);
  const TPoint origin = DCOrigin();
  region.Translate(-origin.X, -origin.Y);
  savedClips_.push_back({isSet, std::move(region)});
}

void TcxCanvas::PopClipRegion() {
  if (savedClips_.empty()) return;
  const SavedClip saved = std::move(savedClips_.back());
  savedClips_.pop_back();
  if (saved.isSet)
    SetClipRegion(saved.region, roSet);
  else
    SelectClipRgn(CanvasHandle(), nullptr);
}

TcxRegion TcxCanvas::CurrentClipRegion(bool considerOrigin) const {
  TcxRegion region(kNoClip);
  ReadClip(region);
  if (considerOrigin) {
    const TPoint origin = DCOrigin();
    region.Translate(-origin.X, -origin.Y);
  }
  return region;
}

void TcxCanvas::SetClipRegion(const TcxRegion& region, TcxRegionOperation operation,
                              bool considerOrigin) {
  static constexpr RegionCombination combinations[] = {RGN_COPY, RGN_OR, RGN_DIFF, RGN_AND};
  TcxRegion onDevice;
  onDevice.CombineWith(region, roSet);
  if (considerOrigin) onDevice.Translate(DCOrigin());
  ExtSelectClipRgn(CanvasHandle(), onDevice.Handle(), combinations[operation]);
}

void TcxCanvas::ExcludeRectFromClip(const TRect& rect) {
  ExcludeClipRect(CanvasHandle(), rect);
}

void TcxCanvas::IntersectClipWithRect(const TRect& rect) {
  IntersectClipRect(CanvasHandle(), rect);
}

bool TcxCanvas::IsRectVisible(const TRect& rect) const {
  return RectVisible(CanvasHandle(), rect);
}

void TcxCanvas::BeginPath() {
  ::BeginPath(CanvasHandle());
}

void TcxCanvas::EndPath() {
  ::EndPath(CanvasHandle());
}

TcxRegion TcxCanvas::PathToRegion(bool considerOrigin) {
  TcxRegion region(::PathToRegion(CanvasHandle()));
  if (considerOrigin) {
    const TPoint origin = DCOrigin();
    region.Translate(-origin.X, -origin.Y);
  }
  return region;
}
