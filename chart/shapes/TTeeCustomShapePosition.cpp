#include "TTeeCustomShapePosition.h"

#include "InReach.h"

void TTeeCustomShapePosition::Assign(TPersistent* source) {
  if (const auto* shape = Cast<TTeeCustomShapePosition>(source)) {
    if (shape->customPosition_) {
      SetLeft(shape->Left());
      SetTop(shape->Top());
    }
    SetCustomPosition(shape->customPosition_);
  }
  Inherited::Assign(source);
}

void TTeeCustomShapePosition::SetLeft(int value) {
  value = InReach(value);
  SetCustomPosition(true);
  const int width = ShapeBounds.Width();
  if (StoreValue(ShapeBounds.Left, value)) ShapeBounds.Right = value + width;
}

void TTeeCustomShapePosition::SetTop(int value) {
  value = InReach(value);
  SetCustomPosition(true);
  const int height = ShapeBounds.Height();
  if (StoreValue(ShapeBounds.Top, value)) ShapeBounds.Bottom = value + height;
}
