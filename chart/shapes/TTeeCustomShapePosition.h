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

  // The pen, as stored forms name it here.
  TChartPen* Frame() const { return Pen(); }
  void SetFrame(TChartPen* value) { SetPen(value); }

 private:
  bool customPosition_ = false;
};
