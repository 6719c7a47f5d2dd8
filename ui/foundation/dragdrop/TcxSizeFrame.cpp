#include "TcxSizeFrame.h"

#include "TBrush.h"
#include "WindowRegions.h"
#include "cxGeometry.h"

void TcxSizeFrame::CreateWithFrameWidth(int width) {
  CreatePopup();
  ringWidth_ = width;
  SetAlphaBlend(false);
}

void TcxSizeFrame::SetFrameRect(const TRect& rect) {
  SetBoundsRect(rect);
  const TRect outer{0, 0, Width(), Height()};
  const TRect inner = RectInflatedBy(outer, -ringWidth_, -ringWidth_);
  if (inner.IsEmpty()) return;
  TcxRegion ring(outer);
  ring.CombineWith(TcxRegion(inner), roSubtract);
  ApplyWindowRegion(Handle(), std::move(ring));
}

void TcxSizeFrame::Paint() {
  PaintCanvas()->CanvasBrush()->SetBitmap(AllocPatternBitmap(clBlack, clWhite));
  PaintCanvas()->Canvas()->FillRect(ClientRect());
}
