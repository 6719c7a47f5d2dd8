#include <algorithm>

#include "ContainerBorders.h"
#include "Input.h"
#include "InputRoutines.h"
#include "LooksEnabled.h"
#include "MousePress.h"
#include "TApplication.h"
#include "TcxCustomEdit.h"
#include "TcxEditButtons.h"
#include "WindowRoutines.h"

// What an editor looks like, its buttons, and the messages of its window. All looks come from the
// view data, so an editor and the cell that it covers look the same.

ClassRef<TcxContainerStyle> TcxCustomEdit::GetStyleClass() {
  return GetPropertiesClass()->GetStyleClass();
}

ClassRef<TcxContainerViewInfo> TcxCustomEdit::GetViewInfoClass() {
  return GetPropertiesClass()->GetViewInfoClass();
}

TcxContainerStyleValues TcxCustomEdit::GetUnpublishedStyleValues() const {
  return {csvButtonStyle,     csvButtonTransparency, csvPopupBorderStyle,
          csvGradientButtons, csvGradient,           csvGradientDirection};
}

TcxCustomEditViewInfo* TcxCustomEdit::ViewInfo() const {
  return static_cast<TcxCustomEditViewInfo*>(Inherited::ViewInfo());
}

TcxCustomEditViewData* TcxCustomEdit::CreateViewData() {
  TcxCustomEditViewData* viewData = ActiveProperties()->CreateViewData(
      static_cast<TcxCustomEditStyle*>(GetActiveStyle()), inplace_);
  InitializeViewData(viewData);
  return viewData;
}

void TcxCustomEdit::InitializeViewData(TcxCustomEditViewData* viewData) {
  viewData->Edit = this;
  viewData->Enabled = LooksEnabled(this);
  viewData->Focused = HasFocus();
  viewData->IsDesigning = IsDesigning();
}

// --- Refreshing ---

bool TcxCustomEdit::RefreshContainer(TPoint point, TcxMouseButton button, TShiftState shift,
                                     bool isMouseEvent) {
  const bool isRelease = button == cmbLeft && !shift.Has(ssLeft);
  if (pressedButton_ >= 0 && !MouseCapture() && !isRelease) pressedButton_ = -1;
  if (isMouseEvent) leftButtonDown_ = shift.Has(ssLeft);
  const auto before = GetViewInfoClass().New();
  const Owned<TcxContainerViewInfo> owned(before);
  before->AssignFrom(ViewInfo());
  {
    const Owned<TcxCustomEditViewData> viewData(CreateViewData());
    viewData->Calculate(Canvas(), {0, 0, Width(), Height()}, point, button, shift, ViewInfo(),
                        isMouseEvent);
    viewData->AskForButtonStates(ViewInfo(), point);
  }
  PlaceInnerControl();
  AdjustInnerControl();
  if (IsDying()) return false;
  UpdateWindowRegion();
  ViewInfo()->RepaintChangedParts(this, {}, static_cast<TcxCustomEditViewInfo*>(before));
  if (ViewInfo()->ContainerState.Has(cxcsHot)) StartMouseTracking(this, GetBounds(), this);
  return true;
}

void TcxCustomEdit::RecalculateForCursor() {
  if (HandleAllocated()) RefreshAtCursor();
}

void TcxCustomEdit::PlaceInnerControl() {
  FitSize();
  if (!InnerControl()) return;
  AdjustInnerEditPosition();
}

void TcxCustomEdit::AdjustInnerEditPosition() {
  Inherited::PlaceInnerControl();
}

TRect TcxCustomEdit::GetBorderExtent() {
  const TcxCustomEditViewInfo* info = ViewInfo();
  return {info->BorderRect.Left - info->Bounds.Left, info->BorderRect.Top - info->Bounds.Top,
          info->Bounds.Right - info->BorderRect.Right,
          info->Bounds.Bottom - info->BorderRect.Bottom};
}

TcxEditState TcxCustomEdit::GetPainterEditState() const {
  const TcxEditState state = Inherited::GetPainterEditState();
  return state != esDisabled && ActiveProperties()->ReadOnly() ? esReadOnly : state;
}

// --- Painting ---

void TcxCustomEdit::Paint() {
  if (NeedsPaintCopy())
    PaintCopy();
  else
    Inherited::Paint();
}

bool TcxCustomEdit::NeedsPaintCopy() {
  return IsDataBound() && ControlState().Has(csPaintCopy);
}

// As a cell would show the stored value.
void TcxCustomEdit::PaintCopy() {
  const Owned<TcxCustomEditViewData> viewData(CreateViewData());
  const Owned<TcxCustomEditViewInfo> info(ActiveProperties()->GetViewInfoClass().New());
  viewData->Calculate(Canvas(), {0, 0, Width(), Height()}, {-1, -1}, cmbNone, {}, info.get(),
                      false);
  viewData->EditValueToDrawValue(Canvas(), dataBinding_->GetStoredValue(), info.get());
  info->PaintOn(Canvas());
}

// --- Buttons ---

void TcxCustomEdit::AfterMouseRefresh() {
  if (pressedButton_ < 0) {
    if (!leftButtonDown_ || ViewInfo()->PressedButton < 0 || !MouseCapture()) return;
    pressedButton_ = ViewInfo()->PressedButton;
    return DoButtonDown(pressedButton_);
  }
  if (leftButtonDown_) return;
  const int released = std::exchange(pressedButton_, -1);
  const bool isOver = ViewInfo()->SelectedButton == released;
  DoButtonUp(released);
  if (!IsDying() && isOver) DoButtonClick(released);
}

void TcxCustomEdit::ClickDefaultButton() {
  TcxEditButtons* buttons = ActiveProperties()->Buttons();
  const int index = buttons->DefaultButtonIndex();
  if (index >= 0 && buttons->Items(index)->Enabled()) DoButtonClick(index);
}

void TcxCustomEdit::DoButtonClick(int buttonIndex) {
  const auto hearing = HearKey(true);  // a press is heard as Enter is
  FireOfAll(&TcxCustomEditProperties::OnButtonClick, this, buttonIndex);
}

// --- Mouse ---

void TcxCustomEdit::MouseDown(TMouseButton button, TShiftState shift, int x, int y) {
  const bool isSecondPress = button == mbLeft && doubleClickTimer_->Enabled() && TakeSecondPress();
  doubleClickTimer_->SetEnabled(false);
  const LeftPress press;
  Inherited::MouseDown(button, shift, x, y);
  if (IsDying() || button != mbLeft || ViewInfo()->GetPartAt({x, y}) >= 0) return;
  // A message has come of it, and had the release: the field would wait for that.
  if (press.IsOver()) return;
  // Another field keeps the keyboard: its text was refused.
  if (NeedsFocusOnClick() && !Focused()) return;
  if (!InnerEditLost() && InnerControl()->HandleAllocated()) {
    const TRect field = InnerControl()->BoundsRect();
    const WPARAM keys = ShiftStateToKeyFlags(shift);
    const LPARAM place = PointToParam({std::clamp(x, field.Left, field.Right - 1) - field.Left,
                                       std::clamp(y, field.Top, field.Bottom - 1) - field.Top});
    // Of a double click the first press was the cell's: the field has seen one alone.
    if (isSecondPress)
      innerEdit_->CallDefWndProc(WM_LBUTTONDBLCLK, keys, place);
    else if (!PtInRect(field, {x, y}))  // its frame belongs to it
      innerEdit_->CallDefWndProc(shift.Has(ssDouble) ? WM_LBUTTONDBLCLK : WM_LBUTTONDOWN, keys,
                                 place);
  }
  if (!IsDying() && isSecondPress) DblClick();
}

void TcxCustomEdit::DblClick() {
  const TPoint point = ScreenToClient(GetMouseCursorPosition());
  if (!IsDying() && ViewInfo()->GetPartAt(point) < 0) Inherited::DblClick();
}

// --- Messages ---

bool TcxCustomEdit::IsChildWindow(HWND window) {
  return HandleAllocated() && ::IsChild(Handle(), window);
}

void TcxCustomEdit::FocusInnerControl() {
  if (!InnerEditLost()) innerEdit_->SafelySetFocus();
}

void TcxCustomEdit::GetTabOrderList(std::vector<TWinControl*>& list) {
  Inherited::GetTabOrderList(list);
  // A cell's editor stands for its grid.
  if (inplace_ && Visible()) std::erase(list, Parent());
}

bool TcxCustomEdit::HandleInnerControlMessage(TMessage& message) {
  if (Inherited::HandleInnerControlMessage(message)) return true;
  switch (message.Msg) {
    case WM_CUT: {
      const ScopedValue byUser(userInput_, true);
      if (DoEditing())
        CutToClipboard();
      else if (!IsDying())
        CopyToClipboard();
      return true;
    }
    case WM_PASTE: {
      if (!DoEditing()) return true;
      const ScopedValue byUser(userInput_, true);
      PasteFromClipboard();
      return true;
    }
    case WM_UNDO:
      // Where nobody types, the text only shows the value.
      return !Focused() || !DoEditing();
    default:
      return false;
  }
}

void TcxCustomEdit::Dispatch(TMessage& message) {
  switch (message.Msg) {
    case WM_CUT:
    case WM_PASTE:
      HandleInnerControlMessage(message);
      return;
    case WM_COPY:
      return CopyToClipboard();
    case CM_DIALOGCHAR:
      if (ClickButtonByLetter(static_cast<char>(message.WParam))) {
        message.Result = 1;
        return;
      }
      break;
    case CM_SHOWINGCHANGED:
      Inherited::Dispatch(message);
      if (!IsDying() && Showing()) PlaceInnerControl();
      return;
    case CM_FOCUSCHANGED:
      if (!message.LParam) WindowClosed();
      break;
    case CM_HINTSHOW:
      return HintMessage(message);
    case CM_WANTSPECIALKEY:
      if (message.WParam != VK_ESCAPE || !HasRefusedEntry()) break;
      message.Result = 1;
      return;
    default:
      break;
  }
  Inherited::Dispatch(message);
}

void TcxCustomEdit::DefaultHandler(TMessage& message) {
  // Its host has been asked for a menu already.
  if (!inplace_ || message.Msg != WM_CONTEXTMENU) Inherited::DefaultHandler(message);
}

bool TcxCustomEdit::ClickButtonByLetter(char letter) {
  if (!CanFocus()) return false;
  TcxEditButtons* buttons = ActiveProperties()->Buttons();
  for (int i = 0; i < buttons->Count(); ++i) {
    const TcxEditButton* button = buttons->Items(i);
    if (!button->Enabled() || !button->Visible() || !IsAccel(letter, button->Caption())) continue;
    DoButtonClick(i);
    return true;
  }
  return false;
}

void TcxCustomEdit::HintMessage(TMessage& message) {
  auto& hint = *reinterpret_cast<THintInfo*>(message.LParam);
  const int part = ViewInfo()->GetPartAt(hint.CursorPos);
  if (part == -2) {
    message.Result = 1;
    return;
  }
  std::string text;
  TRect rect = ViewInfo()->GetPartRect(part);
  if (ViewInfo()->GetHintAt(hint.CursorPos, rect, text))
    hint.HintStr = text;
  else if (ShowHint())
    hint.HintStr = Hint().substr(0, Hint().find('|'));
  hint.CursorRect = rect;
}
