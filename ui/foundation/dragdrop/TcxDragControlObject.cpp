#include "TcxDragControlObject.h"

#include "LibraryCursors.h"
#include "TcxControl.h"

namespace {
ObjectLink<TDragObject>& Current() {
  static ObjectLink<TDragObject> object;
  return object;
}
}  // namespace

TDragObject* CurrentDragObject() {
  return Current().Get();
}

void SetCurrentDragObject(TDragObject* value) {
  Current() = value;
}

TCursor TcxDragControlObject::GetDragCursor(bool accepted, int x, int y) {
  auto* control = Cast<TcxControl>(Control());
  if (accepted && control && control->IsCopyDragDrop()) return crcxDragCopy;
  return Inherited::GetDragCursor(accepted, x, y);
}
