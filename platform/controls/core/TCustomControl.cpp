#include "TCustomControl.h"

#include "Guards.h"
#include "TControlCanvas.h"
#include "TFont.h"

void TCustomControl::FreeParts() {
  Free(canvas_);
}

TCanvas* TCustomControl::Canvas() {
  return CanvasIn(canvas_, this);
}

void TCustomControl::PaintHandler(TMessage& message) {
  PutState(csCustomPaint, true);
  const ScopeExit painted([this] { PutState(csCustomPaint, false); });
  Inherited::PaintHandler(message);
}

void TCustomControl::PaintWindow(HDC dc) {
  const CanvasOnDC drawing(CanvasIn(canvas_, this), dc);
  canvas_->Font()->Assign(Font());
  Paint();
}

void TGraphicControl::FreeParts() {
  Free(canvas_);
}

TCanvas* TGraphicControl::Canvas() {
  return CanvasIn(canvas_, this);
}

void TGraphicControl::Dispatch(TMessage& message) {
  if (message.Msg != WM_PAINT) return Inherited::Dispatch(message);
  if (const HDC dc{message.WParam}) {
    const CanvasOnDC drawing(CanvasIn(canvas_, this), dc);
    canvas_->Font()->Assign(Font());
    Paint();
  }
}
