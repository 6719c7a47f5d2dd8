#include "FinishTyping.h"
#include "Input.h"
#include "InputRoutines.h"
#include "LibraryMessages.h"
#include "Living.h"
#include "MessageLoop.h"
#include "MousePress.h"
#include "TCustomForm.h"
#include "TScreen.h"
#include "TcxContainer.h"
#include "TcxScrollBar.h"
#include "WindowRoutines.h"

// How focus, keys, mouse and messages pass between a container and its inner control. Any handler
// on the way may free both.

bool ContainerHandlesInnerMessage(TcxContainer* container, TMessage& message) {
  return container && container->InnerControl() && !container->IsDestroying() &&
         container->HandleInnerControlMessage(message);
}

void TcxContainer::SetInnerControl(TWinControl* value) {
  innerControl_ = value;
  if (auto* inner = Supports<IcxContainerInnerControl>(value)) inner->SetContainer(this);
}

HWND TcxContainer::InnerWindow() const {
  return innerControl_ ? innerControl_->WindowHandle() : HWND();
}

// --- Focus ---

bool TcxContainer::IsInnerFocused() const {
  return InnerWindow() && GetFocus() == InnerWindow();
}

bool TcxContainer::Focused() {
  if (IsDesigning() || ControlState().Has(csDestroyingHandle)) return false;
  return Inherited::Focused() || IsInnerFocused();
}

void TcxContainer::SetFocus() {
  if (IsDesigning()) return;
  if (TCustomForm* const form = GetParentForm(this)) form->NoteChoice(this);
  if (HasFocus()) return void(KeepKeyboard(WindowHandle()));
  const Alive alive(this);
  Inherited::SetFocus();
  // A handler may have hidden the form.
  if (!alive || !Inherited::Focused() || !CanFocus() || !InnerWindow()) return;
  FocusInnerControl();
}

void TcxContainer::EndWord() {
  if (innerControl_) innerControl_->EndWord();
}

void TcxContainer::FocusInnerControl() {
  if (innerControl_) innerControl_->SetFocus();
}

bool TcxContainer::NeedsFocusOnClick() {
  return !innerMouseDown_ && !IsInnerFocused() && Inherited::NeedsFocusOnClick();
}

void TcxContainer::FocusChanged() {
  Inherited::FocusChanged();
  RefreshAtCursor();
}

// Between the container and its inner control: for everybody else nothing has happened.
bool TcxContainer::IsFocusMoveInside(const TMessage& message) const {
  return InnerWindow() && ParamToWindow(message.WParam) == InnerWindow();
}

void TcxContainer::InnerFocusMessage(const TMessage& message) {
  if (!IsDestroying() && ParamToWindow(message.WParam) != WindowHandle()) FocusChanged();
}

void TcxContainer::GetTabOrderList(std::vector<TWinControl*>& list) {
  if (HostsChildControls()) return Inherited::GetTabOrderList(list);
  // Where the inner control is the active one, the order goes on from it.
  const TCustomForm* form = GetParentForm(this);
  if (!form || !innerControl_ || form->ActiveControl() != InnerControl() || !CanFocus()) return;
  if (!list.empty() && list.back() == this) list.back() = InnerControl();
}

// --- Keys ---

void TcxContainer::KeyDown(std::uint16_t& key, TShiftState shift) {
  Inherited::KeyDown(key, shift);
  if (key != VK_TAB || shift.Has(ssCtrl) || shift.Has(ssAlt)) return;
  if (!Focused() || !MovesFocusOnTab()) return;
  key = 0;
  TCustomForm* form = GetParentForm(this);
  if (!form) return;
  form->SelectNext(form->ActiveControl(), !shift.Has(ssShift), true);
  if (innerControl_ && Inherited::Focused()) innerControl_->SetFocus();
}

bool TcxContainer::HandlePopupMenuShortCut(TMessage& message) {
  if (message.Msg != CN_KEYDOWN && message.Msg != CN_SYSKEYDOWN) return false;
  if (!IsPopupMenuShortCut(message)) return false;
  message.Result = 1;
  return true;
}

// --- Mouse ---

namespace {

TcxMouseButton ToContainerButton(TMouseButton button) {
  constexpr TcxMouseButton buttons[] = {cmbLeft, cmbRight, cmbMiddle};
  return buttons[button];
}

}  // namespace

void TcxContainer::MouseDown(TMouseButton button, TShiftState shift, int x, int y) {
  Inherited::MouseDown(button, shift, x, y);
  if (IsMouseTracked(this)) RefreshContainerAt({x, y}, ToContainerButton(button), shift, true);
}

void TcxContainer::InnerMouseDown(TMouseButton button, TShiftState shift, int x, int y) {
  // The focus stays inside.
  const ScopedValue inside(innerMouseDown_, true);
  MouseDown(button, shift, x, y);
}

void TcxContainer::MouseMove(TShiftState shift, int x, int y) {
  Inherited::MouseMove(shift, x, y);
  RefreshContainerAt({x, y}, cmbNone, shift, true);
  if (HandleAllocated()) StartMouseTracking(this, GetBounds(), this);
}

void TcxContainer::MouseUp(TMouseButton button, TShiftState shift, int x, int y) {
  Inherited::MouseUp(button, shift, x, y);
  RefreshContainerAt({x, y}, ToContainerButton(button), shift, true);
}

void TcxContainer::MouseEnter(TControl* control) {
  Inherited::MouseEnter(control);
  RefreshAtCursor(true);
  if (HandleAllocated()) StartMouseTracking(this, GetBounds(), this);
}

void TcxContainer::MouseLeave(TControl* control) {
  Inherited::MouseLeave(control);
  // It has only moved below a press, as a field was left for it.
  if (MouseCapture() && !IsPressDragged()) return;
  RefreshAtCursor(true);
  StopMouseTracking(this);
}

void TcxContainer::CursorChanged() {
  Inherited::CursorChanged();
  if (innerControl_) innerControl_->SetCursor(Cursor());
}

// Over the border the arrow shows, unless the whole program has another cursor.
void TcxContainer::SetCursorMessage(TMessage& message) {
  const bool isOwnClient = ParamToWindow(static_cast<LPARAM>(message.WParam)) == WindowHandle() &&
                           LoWord(static_cast<std::uintptr_t>(message.LParam)) == HTCLIENT;
  if (!innerControl_ || !isOwnClient || Screen()->Cursor() != crDefault ||
      PtInRect(viewInfo_->ClientRect, ScreenToClient(GetMouseCursorPosition())))
    return Inherited::Dispatch(message);
  ::SetCursor(Screen()->Cursors(crArrow));
  message.Result = 1;
}

void TcxContainer::DoContextPopup(TPoint mousePos, bool& handled) {
  if (mousePos == TPoint{-1, -1} || CanShowPopupMenu(mousePos))
    Inherited::DoContextPopup(mousePos, handled);
  else
    handled = true;
}

// --- Dragging ---

void TcxContainer::SetDragKind(TDragKind value) {
  Inherited::SetDragKind(value);
  if (innerControl_) innerControl_->SetDragKind(value);
}

void TcxContainer::SetDragMode(TDragMode value) {
  Inherited::SetDragMode(value);
  if (innerControl_) innerControl_->SetDragMode(value);
}

TDragImageList* TcxContainer::GetDragImages() {
  return innerControl_ ? innerControl_->GetDragImages() : Inherited::GetDragImages();
}

void TcxContainer::DragCanceled() {
  Inherited::DragCanceled();
  if (innerControl_) innerControl_->DragCanceled();
}

// --- Window and layout ---

void TcxContainer::CreateParams(TCreateParams& params) {
  Inherited::CreateParams(params);
  // Each refresh says itself what is to be repainted.
  params.WindowClass.Style &= ~std::uint32_t{CS_VREDRAW | CS_HREDRAW};
}

void TcxContainer::CreateHandle() {
  {
    const ScopedCount once(refreshing_);  // at the end, not for each size on the way
    Inherited::CreateHandle();
    if (CanAllocateHandle(InnerControl())) InnerControl()->HandleNeeded();
  }
  RefreshAtCursor();
}

void TcxContainer::Resize() {
  Inherited::Resize();
  RefreshAtCursor();
}

void TcxContainer::AdjustClientRect(TRect& rect) {
  if (!IsDestroying()) rect = viewInfo_->ClientRect;
}

void TcxContainer::ShowControl(TControl* control) {
  Inherited::ShowControl(control == InnerControl() ? this : control);
}

void TcxContainer::AlignControls(TControl* control, TRect& rect) {
  if (HostsChildControls()) return Inherited::AlignControls(control, rect);
  if (Is<TcxScrollBar>(control) || IsInternalControl(control)) return;
  if (!control) return Inherited::AlignControls(control, rect);
  auto* window = Cast<TWinControl>(control);
  if (creating_) return;
  AdjustClientRect(rect);
  ClipToFace(window);
}

void TcxContainer::ClipToFace(TWinControl* inner) {
  if (!inner || !inner->HandleAllocated()) return;
  TcxWindowRegion region;
  if (const auto visible = GetInnerControlVisibleRect(viewInfo_->ClientRect, inner))
    region.emplace(*visible);
  ApplyWindowRegion(inner->WindowHandle(), std::move(region));
}

std::optional<TRect> TcxContainer::GetInnerControlVisibleRect(const TRect& rect,
                                                              TWinControl* control) {
  TRect visible;
  IntersectRect(visible, rect, control->BoundsRect());
  if (visible == control->BoundsRect()) return {};
  OffsetRect(visible, -control->Left(), -control->Top());
  return visible;
}

void TcxContainer::Invalidate() {
  Inherited::Invalidate();
  if (innerControl_) innerControl_->Invalidate();
}

void TcxContainer::Update() {
  const Alive alive(this);
  Inherited::Update();
  if (alive && innerControl_) innerControl_->Update();
}

void TcxContainer::UpdateScrollBars() {
  // The native bars decide, not the content.
  if (InnerControl())
    AdjustScrollBars();
  else
    Inherited::UpdateScrollBars();
}

void TcxContainer::AdjustScrollBars() {
  auto* inner = Supports<IcxContainerInnerControl>(InnerControl());
  if (inner && !IsDestroying() && HandleAllocated()) inner->SyncScrollBars();
}

void TcxContainer::PostAdjustScrollBars() {
  if (HandleAllocated() && InnerControl()) PostMessage(WindowHandle(), CXM_ADJUSTSCROLLBARS);
}

void TcxContainer::EnabledChanged() {
  for (TControl* control : Living(this))
    if (Is<TcxScrollBar>(control)) control->SetEnabled(Enabled());
  // Some have nothing to scroll.
  if (Enabled()) AdjustScrollBars();
  RefreshAtCursor();
}

// Who is still on the way to it gets there afterwards, and who was left for it may have shown
// another window.
void TcxContainer::HandKeyboardOn() {
  if (IsDestroying() || !Inherited::Focused() || ControlState().Has(csFocusing)) return;
  if (InnerWindow() && innerControl_->CanFocus()) innerControl_->SetFocus();
}

// --- Messages ---

void TcxContainer::WndProc(TMessage& message) {
  switch (message.Msg) {
    case WM_SETFOCUS:
      if (!Visible() || IsFocusMoveInside(message)) return;
      break;
    case WM_KILLFOCUS:
      if (IsFocusMoveInside(message)) return;
      break;
    case WM_KEYDOWN:
    case WM_KEYUP:
    case WM_CHAR:
    case CN_KEYDOWN:
    case CN_KEYUP:
    case CN_CHAR:
      if (!InnerWindow()) break;
      message.Result = SendMessage(InnerWindow(), message.Msg, message.WParam, message.LParam);
      return;
    case WM_LBUTTONDOWN:
    case WM_LBUTTONDBLCLK:
      // As plain controls do: the press is its own first, and a drag begins with the way.
      if (DragMode() == dmAutomatic && !IsDesigning()) return TWinControl::WndProc(message);
      break;
    default:
      break;
  }
  Inherited::WndProc(message);
}

void TcxContainer::Dispatch(TMessage& message) {
  switch (message.Msg) {
    case CM_ACTSONPRESS:
      // Its own buttons belong to what is typed in it.
      if (!IsInnerFocused()) Inherited::Dispatch(message);
      return;
    case WM_SETFOCUS:
      Inherited::Dispatch(message);
      return HandKeyboardOn();
    case WM_NCPAINT:
      return;
    case WM_MOUSEWHEEL:
      return HasHeardOfWheel ? DefaultHandler(message) : Inherited::Dispatch(message);
    case WM_SETCURSOR:
      return SetCursorMessage(message);
    case WM_WINDOWPOSCHANGING:
      if (IsDestroying()) return;
      Inherited::Dispatch(message);
      return HandKeyboardOn();
    case WM_WINDOWPOSCHANGED:
      Inherited::Dispatch(message);
      if (!IsDestroying() && IsTransparent()) RefreshAtCursor();
      return;
    case CM_CTL3DCHANGED:
    case CM_SYSCOLORCHANGE:
    case WM_SYSCOLORCHANGE:
      Inherited::Dispatch(message);
      RefreshAtCursor();
      return;
    case CM_ENABLEDCHANGED:
      Inherited::Dispatch(message);
      if (!IsDying()) EnabledChanged();
      return;
    case CM_FONTCHANGED:
      return FontChangedMessage(message);
    case CM_PARENTCOLORCHANGED:
      return ParentColorMessage(message);
    case CM_PARENTFONTCHANGED:
      return ParentFontMessage(message);
    case CXM_ADJUSTSCROLLBARS:
      return AdjustScrollBars();
    default:
      Inherited::Dispatch(message);
  }
}
