#include "SharedCanvases.h"

#include "SharedObject.h"

namespace {

// On a context of its own.
class TScreenCanvas : public TCanvas {
  CLASS(TScreenCanvas, TCanvas)
 protected:
  void CreateHandle() override {
    dc_ = CreateCompatibleDC(nullptr);
    SetHandle(dc_);
  }
  void FreeParts() override {
    if (dc_) DeleteDC(dc_);
  }

 private:
  HDC dc_;
};

SharedObject<TcxScreenCanvas> screenCanvas;
SharedObject<TcxPaintCanvas> paintCanvas;

}  // namespace

void TcxScreenCanvas::Create() {
  Inherited::Create(New<TScreenCanvas>());
}

void TcxScreenCanvas::Destroy() {
  Free(Canvas());
}

void TcxPaintCanvas::PushDC(HDC dc) {
  const int saved = SaveDC(dc);
  auto made = MakeOwned<TCanvas>();
  CopyDCObjectsToCanvas(made.get(), dc);
  made->SetHandle(dc);
  TCanvas* canvas = made.get();
  former_.push_back({Canvas(), std::move(made), saved});
  SetCanvas(canvas);
  PushState();
}

void TcxPaintCanvas::PushCanvas(TCanvas* canvas) {
  former_.push_back({Canvas(), nullptr, 0});
  SetCanvas(canvas);
  PushState();
}

void TcxPaintCanvas::PopCanvas() {
  if (former_.empty()) return;
  PopState();
  const Former former = std::move(former_.back());
  former_.pop_back();
  if (former.made) {
    const HDC dc = CanvasHandle();
    former.made->SetHandle(nullptr);
    RestoreDC(dc, former.savedDC);
  }
  SetCanvas(former.canvas);
}

TcxScreenCanvas* ScreenCanvasInstance() {
  return screenCanvas.Get();
}

TcxPaintCanvas* PaintCanvasInstance() {
  return paintCanvas.Get();
}

void StartSharedCanvases() {
  screenCanvas.Start();
  paintCanvas.Start();
}

void StopSharedCanvases() {
  screenCanvas.Stop();
  paintCanvas.Stop();
}
