#include "Input.h"
#include "MessageLoop.h"
#include "ScrollBars.h"
#include "TcxCustomListBox.h"

void TcxInnerListBox::Create(TComponent* owner) {
  listBox_ = As<TcxCustomListBox>(owner);
  Inherited::Create(owner);
  SetParentShowHint(false);  // the hint is the container's
  SetContainer(listBox_);
}

void TcxInnerListBox::CreateWnd() {
  Inherited::CreateWnd();
  ScrollToStart();
  SyncScrollBars();
}

// From right to left the items begin at the right.
void TcxInnerListBox::ScrollToStart() {
  if (ScrollWidth() > 0 && UseRightToLeftAlignment())
    SendMessage(Handle(), WM_HSCROLL, SB_BOTTOM, 0);
}

void TcxInnerListBox::SetBounds(int left, int top, int width, int height) {
  const bool wasAtRight =
      HandleAllocated() && GetScrollPos(Handle(), SB_HORZ) + ClientWidth() >= ScrollWidth();
  Inherited::SetBounds(left, top, width, height);
  if (wasAtRight && HandleAllocated()) ScrollToStart();
}

bool TcxInnerListBox::CanFocus() {
  return listBox_->CanFocus();
}

bool TcxInnerListBox::ExecuteAction(TBasicAction* action) {
  return Inherited::ExecuteAction(action) || listBox_->DataBinding()->ExecuteAction(action);
}
bool TcxInnerListBox::UpdateAction(TBasicAction* action) {
  return Inherited::UpdateAction(action) || listBox_->DataBinding()->UpdateAction(action);
}

void TcxInnerListBox::Click() {
  if (listBox_->CanChangeSelection()) Inherited::Click();
}

void TcxInnerListBox::Dispatch(TMessage& message) {
  const bool isDouble = message.Msg == WM_LBUTTONDBLCLK;
  const bool selects = isDouble || message.Msg == WM_LBUTTONDOWN || message.Msg == WM_RBUTTONDOWN;
  if (!selects || listBox_->CanChangeSelection()) return Inherited::Dispatch(message);
  // The press does all but select.
  SetFocus();
  const TPoint point = ParamToPoint(message.LParam);
  TShiftState shift = KeysToShiftState(message.WParam);
  shift.Put(ssDouble, isDouble);
  const TMouseButton button = message.Msg == WM_RBUTTONDOWN ? mbRight : mbLeft;
  if (!IsDying()) MouseDown(button, shift, point.X, point.Y);
  if (!IsDying() && isDouble && ItemAtPos(point, true) >= 0) DblClick();
}

void TcxInnerListBox::DrawItem(int index, const TRect& rect, TOwnerDrawState state) {
  if (!listBox_->DrawItemByEvent(Canvas(), index, state, rect))
    Inherited::DrawItem(index, rect, state);
}

void TcxInnerListBox::MeasureItem(int index, int& height) {
  listBox_->MeasureItem(index, height);
}
