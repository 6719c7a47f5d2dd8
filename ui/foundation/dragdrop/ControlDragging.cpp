#include "Guards.h"
#include "Input.h"
#include "ObjectLink.h"
#include "Store.h"
#include "TBitmap.h"
#include "TScreen.h"
#include "TcxControl.h"
#include "TcxDragAndDropObject.h"
#include "TcxDragControlObject.h"

// Dragging inside a control, and of the control to others.

TcxDragAndDropObject* TcxControl::GetDragAndDropObject() {
  if (!dragAndDropObject_) dragAndDropObject_ = CreateDragAndDropObject();
  return dragAndDropObject_;
}

ClassRef<TcxDragAndDropObject> TcxControl::GetDragAndDropObjectClass() {
  return dragAndDropObjectClass_ ? dragAndDropObjectClass_ : TcxDragAndDropObject::Class();
}

TcxDragAndDropObject* TcxControl::CreateDragAndDropObject() {
  return GetDragAndDropObjectClass().New(&TcxDragAndDropObject::CreateForControl, this);
}

void TcxControl::SetDragAndDropState(TcxDragAndDropState value) {
  if (!Store(dragAndDropState_, value)) return;
  if (value == dadsNone && !finishingDragAndDrop_) CancelMouseOperations();
}

void TcxControl::BeginDragAndDrop() {
  bool started = false;
  Finally(
      [&] {
        GetDragAndDropObject()->StartOperation();
        started = true;
      },
      [&] {
        // Else each further move would begin it again.
        if (!IsDying() && !started) FinishDragAndDrop(false);
      });
  if (IsDying()) return;
  SetMouseCapture(true);
  cursorBeforeDrag_ = Screen()->Cursor();
  SetDragAndDropState(dadsInProcess);
}

void TcxControl::DragAndDrop(TPoint point, bool& accepted) {
  GetDragAndDropObject()->MoveTo(point, accepted);
}

void TcxControl::EndDragAndDrop(bool accepted) {
  SetDragAndDropState(dadsNone);
  Screen()->SetCursor(cursorBeforeDrag_);
  SetMouseCapture(false);
  SetMouseCaptureObject(nullptr);
  if (!IsDying()) GetDragAndDropObject()->FinishOperation(accepted);
}

void TcxControl::FinishDragAndDrop(bool accepted) {
  if (finishingDragAndDrop_) return;
  finishingDragAndDrop_ = true;
  const Alive alive(this);
  Finally(
      [&] {
        dragAndDropState_ == dadsInProcess ? EndDragAndDrop(accepted)
                                           : SetDragAndDropState(dadsNone);
      },
      [&] {
        if (!alive) return;
        Free(dragAndDropObject_);
        finishingDragAndDrop_ = false;
      });
}

// --- To other controls ---

ClassRef<TDragControlObject> TcxControl::GetDragObjectClass() {
  return TcxDragControlObject::Class();
}

void TcxControl::DoStartDrag(TDragObject*& dragObject) {
  const Alive alive(this);
  Update();
  if (alive) Inherited::DoStartDrag(dragObject);
  if (!alive) return;
  if (!dragObject)
    if (const auto dragClass = GetDragObjectClass()) dragObject = dragClass.New(this);
  if (AcceptStartDrag(dragObject)) return;
  Free(dragObject);
  EndDrag(false);
}

void TcxControl::DoEndDrag(TObject* target, int x, int y) {
  const Alive alive(this);
  Inherited::DoEndDrag(target, x, y);
  if (alive) Free(dragImages_);
}

bool TcxControl::IsCopyDragDrop() {
  return GetAsyncKeyState(VK_CONTROL) < 0;
}

ClassRef<TcxDragImageList> TcxControl::GetDragImagesClass() {
  return TcxDragImageList::Class();
}

TDragImageList* TcxControl::GetDragImages() {
  if (!HasDragImages()) return nullptr;
  if (!dragImages_) {
    dragImages_ = GetDragImagesClass().New(nullptr);
    InitDragImages(dragImages_);
  }
  return dragImages_->Count() > 0 ? dragImages_ : nullptr;
}

void TcxControl::InitDragImages(TcxDragImageList* images) {
  const TSize size = GetDragImagesSize();
  images->SetWidth(size.cx);
  images->SetHeight(size.cy);
  if (size.cx == 0 || size.cy == 0) return;
  const auto bitmap = MakeOwned<TBitmap>();
  bitmap->SetWidth(size.cx);
  bitmap->SetHeight(size.cy);
  const auto canvas = MakeOwned<TcxCanvas>(bitmap->Canvas());
  DrawDragImage(canvas.get(), {0, 0, size.cx, size.cy});
  images->AddMasked(bitmap.get(), bitmap->TransparentColor());
}
