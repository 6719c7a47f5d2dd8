#pragma once

#include "TTeeCustomShape.h"

// A shape that finds its place by itself, until it is given one.
class TTeeCustomShapePosition : public TTeeCustomShape {
  CLASS(TTeeCustomShapePosition, TTeeCustomShape)
 public:
  void Assign(TPersistent* source) override;

  bool CustomPosition() const { return customPosition_; }
  void SetCustomPosition(bool value) { StoreValue(customPosition_, value); }
  // Setting them makes the position a custom one.
  int Left() const { return ShapeBounds.Left; }
  void SetLeft(int value);
  int Top() const { return ShapeBounds.Top; }
  void SetTop(int value);

 protected:
  bool IsPositionStored() const { return customPosition_; }

 private:
  bool customPosition_ = false;
};
