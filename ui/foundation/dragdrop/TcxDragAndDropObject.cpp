#include "TcxDragAndDropObject.h"

#include "ObjectLink.h"
#include "Store.h"
#include "TScreen.h"
#include "TcxControl.h"
#include "WindowRoutines.h"

void TcxDragAndDropObject::CreateForControl(TcxControl* control) {
  Create();
  control_ = control;
  canvas_ = control->Canvas();
}

void TcxDragAndDropObject::SetDirty(bool value) {
  if (Store(dirty_, value)) DirtyChanged();
}

void TcxDragAndDropObject::SetCurrentPoint(TPoint point) {
  previous_ = current_;
  current_ = point;
}

TPoint TcxDragAndDropObject::GetClientCursorPos() {
  return control_->ScreenToClient(GetMouseCursorPosition());
}

void TcxDragAndDropObject::StartOperation() {
  current_ = previous_ = GetClientCursorPos();
  BeginDragAndDrop();
}

void TcxDragAndDropObject::MoveTo(TPoint point, bool& accepted) {
  SetCurrentPoint(point);
  DragAndDrop(point, accepted);
}

void TcxDragAndDropObject::DragAndDrop(TPoint, bool& accepted) {
  SetDirty(false);
  Screen()->SetCursor(GetDragAndDropCursor(accepted));
}

void TcxDragAndDropObject::FinishOperation(bool accepted) {
  EndDragAndDrop(accepted);
  if (!IsDying()) AfterDragAndDrop(accepted);
}
