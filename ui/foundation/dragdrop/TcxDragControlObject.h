#pragma once

#include "TDragManager.h"
#include "TImageList.h"

// The picture that follows the mouse while a control is dragged.
class TcxDragImageList : public TDragImageList {
  CLASS(TcxDragImageList, TDragImageList)
};

// The drag of a TcxControl to another control.
class TcxDragControlObject : public TDragControlObject {
  CLASS(TcxDragControlObject, TDragControlObject)
 public:
  TCursor GetDragCursor(bool accepted, int x, int y) override;
};
