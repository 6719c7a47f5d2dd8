#include "TZoomPanning.h"

#include "Published.h"

void TZoomPanning::StartDrag(int x, int y) {
  X0 = X1 = x;
  Y0 = Y1 = y;
  Dragging = true;
}

void TZoomPanning::NormalizeRectangle() {
  if (X1 < X0) std::swap(X0, X1);
  if (Y1 < Y0) std::swap(Y0, Y1);
}

std::span<const Published> TTeePanning::PublishedItems() {
  static constexpr Published items[] = {
      MEMBER(InsideBounds).Default(false),
      MEMBER(MouseWheel).Default(pmwNormal),
  };
  return items;
}

void TTeeZoomPen::Create(TNotifyEvent onChange) {
  Inherited::Create(onChange);
  InitColor(clWhite);
}

void TTeeZoomBrush::Create(TNotifyEvent onChange) {
  Inherited::Create(onChange);
  InitColor(clWhite);
  InitStyle(bsClear);
}

std::span<const Published> TTeeZoom::PublishedItems() {
  static constexpr Published items[] = {
      MEMBER(Allow).Default(true),
      MEMBER(Animated).Default(false),
      MEMBER(AnimatedSteps).Default(8),
      PROPERTY(Brush).Stored<&TTeeZoom::HasBrush>(),
      MEMBER(Direction).Default(tzdBoth),
      PROPERTY(History).Default(false),
      MEMBER(KeepAspectRatio).Default(false),
      MEMBER(KeyShift).Default(TShiftState()),
      MEMBER(MinimumPixels).Default(16),
      MEMBER(MouseButton).Default(mbLeft),
      PROPERTY(Pen).Stored<&TTeeZoom::HasPen>(),
      MEMBER(UpLeftZooms).Default(false),
  };
  return items;
}

void TTeeZoom::Destroy() {
  pen_.Free();
  brush_.Free();
}

void TTeeZoom::SetHistory(bool value) {
  history_ = value;
  if (!value) snapshots_.clear();
}
