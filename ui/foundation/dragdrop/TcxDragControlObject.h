#pragma once

#include "TDragManager.h"
#include "TImageList.h"

// The picture that follows the mouse while a control is dragged.
class TcxDragImageList : public TDragImageList {
  CLASS(TcxDragImageList, TDragImageList)
};

// The drag of a TcxControl to another control. It frees itself at the end.
class TcxDragControlObject : public TDragControlObject {
  CLASS(TcxDragControlObject, TDragControlObject)
 public:
  TCursor GetDragCursor(bool accepted, int x, int y) override;
};

// The drag that is over one of the library's controls.
TDragObject* CurrentDragObject();
void SetCurrentDragObject(TDragObject* value);

// Takes the picture of that drag away while somebody paints or scrolls below it.
class [[nodiscard]] HiddenDragImage {
 public:
  HiddenDragImage() {
    if (TDragObject* object = CurrentDragObject()) object->HideDragImage();
  }
  ~HiddenDragImage() {
    if (TDragObject* object = CurrentDragObject()) object->ShowDragImage();
  }
  HiddenDragImage(const HiddenDragImage&) = delete;
  HiddenDragImage& operator=(const HiddenDragImage&) = delete;
};
