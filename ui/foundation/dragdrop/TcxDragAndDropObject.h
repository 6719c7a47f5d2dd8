#pragma once

#include "ControlTypes.h"
#include "TObject.h"

class TcxCanvas;
class TcxControl;

// One drag inside a control: a column that moves, an edge that sizes something. The control makes
// it at the press, feeds it the mouse and frees it at the end.
class TcxDragAndDropObject : public TObject {
  CLASS(TcxDragAndDropObject, TObject)
 public:
  using TObject::Create;
  virtual void CreateForControl(TcxControl* control);

  // True starts at the press, without waiting for a move.
  virtual bool GetImmediateStart() { return false; }

  void StartOperation();
  void MoveTo(TPoint point, bool& accepted);
  void FinishOperation(bool accepted);

  TcxControl* OwnerControl() const { return control_; }
  TcxCanvas* ControlCanvas() const { return canvas_; }
  // In the control's client area.
  TPoint CurrentPoint() const { return current_; }
  TPoint PreviousPoint() const { return previous_; }
  // Nothing of the drag is shown, as before its start and while others paint.
  bool Dirty() const { return dirty_; }
  void SetDirty(bool value);

 protected:
  virtual void BeginDragAndDrop() { DirtyChanged(); }
  // Descendants decide on `accepted` before the inherited call, which shows the cursor.
  virtual void DragAndDrop(TPoint point, bool& accepted);
  virtual void EndDragAndDrop(bool accepted) { SetDirty(true); }
  virtual void AfterDragAndDrop(bool accepted) {}
  // Draws or removes what the drag shows.
  virtual void DirtyChanged() {}
  virtual TPoint GetClientCursorPos();
  virtual TCursor GetDragAndDropCursor(bool accepted) { return accepted ? crDrag : crNoDrop; }

 private:
  void SetCurrentPoint(TPoint point);

  TcxControl* control_ = nullptr;
  TcxCanvas* canvas_ = nullptr;
  TPoint current_;
  TPoint previous_;
  bool dirty_ = false;
};
