#include "TTeeCanvas3D.h"

#include "Blits.h"
#include "Store.h"
#include "TBitmap.h"
#include "TCanvas.h"

namespace {

std::vector<ClassRef<TTeeCanvas3D>>& CanvasClasses() {
  static auto* const classes = new std::vector<ClassRef<TTeeCanvas3D>>;
  return *classes;
}

}  // namespace

void RegisterCanvasClass(ClassRef<TTeeCanvas3D> canvasClass) {
  CanvasClasses().push_back(canvasClass);
}

void UnregisterCanvasClass(ClassRef<TTeeCanvas3D> canvasClass) {
  std::erase(CanvasClasses(), canvasClass);
}

ClassRef<TTeeCanvas3D> FindCanvasClass(std::string_view name) {
  for (const auto canvasClass : CanvasClasses())
    if (canvasClass.Name() == name && canvasClass->IsAvailable()) return canvasClass;
  return TTeeCanvas3D::Class();
}

void TTeeCanvas3D::Destroy() {
  Free(buffer_);
}

void TTeeCanvas3D::SetReferenceCanvas(TCanvas* value) {
  reference_ = value;
  Attach(value);
}

void TTeeCanvas3D::SetBuffered(bool value) {
  if (!Store(buffered_, value)) return;
  if (value || DrawsIntoBuffer()) return;  // a pass ends as it began
  Attach(reference_);
  FreeBuffer();
}

void TTeeCanvas3D::SetMonochrome(bool value) {
  if (value == Monochrome()) return;
  Inherited::SetMonochrome(value);
  InvalidateBuffer();
}

void TTeeCanvas3D::AssignSettings(TTeeCanvas3D* other) {
  SetMonochrome(other->Monochrome());
  SetBuffered(other->Buffered());
  SetView(other->View3DOptions(), other->View3D());
}

TTeeCanvas3D* TTeeCanvas3D::Twin() {
  TTeeCanvas3D* twin = ClassType().As<TTeeCanvas3D>().New();
  twin->AssignSettings(this);
  return twin;
}

TRect TTeeCanvas3D::InitWindow(TCanvas* canvas, TView3DOptions* options, bool view3D,
                               const TRect& rect) {
  SetView(options, view3D);
  destination_ = canvas;
  destinationRect_ = rect;
  if (!buffered_) {
    Attach(canvas);
    return rect;
  }
  InvalidateBuffer();
  if (!buffer_) {
    buffer_ = New<TBitmap>();
    buffer_->SetPixelFormat(pf24bit);
  }
  buffer_->SetSize(std::max(rect.Width(), 1), std::max(rect.Height(), 1));
  Attach(buffer_->Canvas());
  return {0, 0, rect.Width(), rect.Height()};
}

void TTeeCanvas3D::ShowImage() {
  const bool hasBuffer = DrawsIntoBuffer();
  Attach(reference_);
  if (!hasBuffer) return;
  bufferValid_ = true;
  ReDrawBitmap(destination_, destinationRect_);
  if (!buffered_) FreeBuffer();
}

bool TTeeCanvas3D::DrawsIntoBuffer() const {
  return buffer_ && Canvas() == buffer_->Canvas();
}

void TTeeCanvas3D::FreeBuffer() {
  InvalidateBuffer();
  Free(buffer_);
}

bool TTeeCanvas3D::ReDrawBitmap(TCanvas* canvas, const TRect& rect) {
  if (!bufferValid_ || rect.Width() != destinationRect_.Width() ||
      rect.Height() != destinationRect_.Height())
    return false;
  BitBlt(canvas->Handle(), rect.Left, rect.Top, rect.Width(), rect.Height(),
         buffer_->Canvas()->Handle(), 0, 0, SRCCOPY);
  return true;
}
