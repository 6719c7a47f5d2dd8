#include "TCustomControl.h"

#include "Guards.h"
#include "TControlCanvas.h"
#include "TFont.h"

void TCustomControl::Create(TComponent* owner) {
  canvas_ = New<TControlCanvas>();
  canvas_->SetControl(this);
  Inherited::Create(owner);
}

void TCustomControl::Destroy() {
  Inherited::Destroy();
  Free(canvas_);
}

TCanvas* TCustomControl::Canvas() const {
  return canvas_;
}

void TCustomControl::PaintHandler(TMessage& message) {
  PutState(csCustomPaint, true);
  const ScopeExit painted([this] { PutState(csCustomPaint, false); });
  Inherited::PaintHandler(message);
}

void TCustomControl::PaintWindow(HDC dc) {
  const CanvasOnDC drawing(canvas_, dc);
  canvas_->Font()->Assign(Font());
  Paint();
}

void TGraphicControl::Create(TComponent* owner) {
  canvas_ = New<TControlCanvas>();
  canvas_->SetControl(this);
  Inherited::Create(owner);
}

void TGraphicControl::Destroy() {
  Inherited::Destroy();
  Free(canvas_);
}

TCanvas* TGraphicControl::Canvas() const {
  return canvas_;
}

void TGraphicControl::Dispatch(TMessage& message) {
  if (message.Msg != WM_PAINT) return Inherited::Dispatch(message);
  if (const HDC dc{message.WParam}) {
    const CanvasOnDC drawing(canvas_, dc);
    canvas_->Font()->Assign(Font());
    Paint();
  }
}
