#include "TcxDragControlObject.h"

#include "LibraryCursors.h"
#include "TcxControl.h"

TCursor TcxDragControlObject::GetDragCursor(bool accepted, int x, int y) {
  auto* control = Cast<TcxControl>(Control());
  if (accepted && control && control->IsCopyDragDrop()) return crcxDragCopy;
  return Inherited::GetDragCursor(accepted, x, y);
}
