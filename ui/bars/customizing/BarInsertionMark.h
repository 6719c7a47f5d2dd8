#pragma once

#include "TcxDragImage.h"

// Stands where what is dragged would go: a beam between two items.
class BarInsertionMark : public TcxCustomDragImage {
  CLASS(BarInsertionMark, TcxCustomDragImage)
 public:
  // On the screen: from one end of the line between the items to the other.
  void ShowBetween(TPoint from, TPoint to);

 protected:
  void Paint() override;
};
