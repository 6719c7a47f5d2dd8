#include "TcxCustomPopupWindow.h"

#include <algorithm>

#include "ContainerWindows.h"
#include "FinishTyping.h"
#include "Guards.h"
#include "Input.h"
#include "InputRoutines.h"
#include "LibraryMessages.h"
#include "MessageLoop.h"
#include "PopupHooks.h"
#include "ShownPopups.h"
#include "TApplication.h"
#include "TListBox.h"
#include "TcxMessageWindow.h"
#include "WindowRoutines.h"

std::vector<ObjectLink<TcxCustomPopupWindow>> OpenPopups() {
  std::vector<ObjectLink<TcxCustomPopupWindow>> open;
  for (const ShownPopup& shown : ShownPopups())
    if (!shown.window->IsIn(csDestroying))
      open.emplace_back(static_cast<TcxCustomPopupWindow*>(shown.window));
  return open;
}

void TcxCustomPopupWindow::CreateForOwner(TControl* owner) {
  ownerControl_ = owner;
  CreatePopup();
}

void TcxCustomPopupWindow::CreateNew(TComponent* owner) {
  viewInfo_ = GetViewInfoClass().New();  // which the client area is read from
  Inherited::CreateNew(owner);
  SetFormStyle(fsNormal);
  SetKeyPreview(true);
  style_ = GetStyleClass().New(&TcxContainerStyle::CreateStyle, this, false, nullptr, ssiNormal);
  style_->OnChanged = TNotifyEvent::Of<&TcxCustomPopupWindow::StyleChanged>(this);
  viewInfo_->TakeSkinPainter(style_);
}

void TcxCustomPopupWindow::Destroy() {
  RemoveShownPopup(this);
}

void TcxCustomPopupWindow::FreeParts() {
  Free(viewInfo_);
  if (style_) style_->OnChanged = {};
  Free(style_);
}

bool TcxCustomPopupWindow::IsOpen() const {
  return IsPopupWindowShown(this);
}

HWND TcxCustomPopupWindow::OwnerWindow() const {
  const auto* owner = Cast<TWinControl>(ownerControl_.Get());
  return owner ? owner->WindowHandle() : HWND();
}

TRect TcxCustomPopupWindow::GetOwnerScreenBounds() {
  return HasChildWindowStyle(OwnerWindow()) ? Inherited::GetOwnerScreenBounds() : AnchorBounds;
}

// --- Window ---

void TcxCustomPopupWindow::PutMode(bool& mode, bool value) {
  if (mode == value) return;
  const Alive alive(this);
  const bool wasOpen = IsOpen();
  CloseUp();
  if (!alive) return;
  mode = value;
  if (HandleAllocated()) RecreateWnd();
  if (wasOpen) PopupFocused(focusControl_.Get());
}

void TcxCustomPopupWindow::SetCaptureFocus(bool value) {
  PutMode(captureFocus_, value);
}

void TcxCustomPopupWindow::SetTopMost(bool value) {
  PutMode(topMost_, value);
}

void TcxCustomPopupWindow::CreateParams(TCreateParams& params) {
  Inherited::CreateParams(params);
  params.Style |= WS_CLIPCHILDREN;
  if (!captureFocus_) {
    params.WndParent = ParentWindow() ? ParentWindow() : MessageWindow()->HiddenWindow();
    params.Style = WS_CHILD | WS_CLIPCHILDREN;
    params.ExStyle |= WS_EX_TOOLWINDOW;
    return;
  }
  const TCustomForm* form = OwnerForm();
  // On a floating toolbar there is none.
  if (const HWND owner = form ? form->WindowHandle() : GetTopLevelWindow(OwnerWindow())) {
    params.WndParent = owner;
    params.Style = (params.Style & ~WS_CHILD) | WS_POPUP;
  }
  if (topMost_ && (!form || GetWindowExStyle(form->WindowHandle()) & WS_EX_TOPMOST))
    params.ExStyle |= WS_EX_TOPMOST;
}

void TcxCustomPopupWindow::CreateWnd() {
  Inherited::CreateWnd();
  // A child of the desktop never takes the keyboard from the owner.
  if (!captureFocus_) ::SetParent(WindowHandle(), {});
}

void TcxCustomPopupWindow::Paint() {
  viewInfo_->PaintOn(PaintCanvas());
}

// --- Showing ---

void TcxCustomPopupWindow::PopupFocused(TWinControl* focusControl) {
  if (IsOpen() || !IsWindowVisible(OwnerWindow())) return;
  const Alive alive(this);
  const ObjectLink target(focusControl);
  InitPopup();
  if (alive) CalculateSize();
  if (!alive) return;
  TPoint place = CalculatePosition();
  CorrectBoundsToDesktop(place);
  if (!alive) return;
  ShowFocused(place, target.Get());
  if (!alive || !IsOpen()) return;
  SetModalResult(mrNone);
  DoShowed();
  if (alive && captureFocus_ && ModalLoop) RunLoop();
}

void TcxCustomPopupWindow::ShowFocused(TPoint place, TWinControl* focusControl) {
  const ScopedCount opening(HeldBack::inactiveLook);
  AddShownPopup(this, ownerControl_.Get());
  const ScopeExit failed([&] {
    if (!Visible()) RemoveShownPopup(this);
  });
  // Handlers may close it again at any point.
  DoShowing();
  if (!IsOpen()) return;
  SetBounds(place.X, place.Y, Width(), Height());
  Show();
  if (!IsOpen()) return;
  if (!captureFocus_) TellListsOfFocus();
  focusControl_ = captureFocus_ ? ChooseFocusControl(focusControl) : focusControl;
  TWinControl* const target = focusControl_ ? focusControl_.Get() : this;
  target->SetFocus();
  if (IsOpen()) PutOnTop();
}

// The keyboard stays with the owner. A list that thinks it has it does not ask for it at a press.
void TcxCustomPopupWindow::TellListsOfFocus() {
  for (int i = 0; i < ControlCount(); ++i)
    if (auto* list = Cast<TCustomListBox>(Controls(i)); list && list->HandleAllocated()) {
      TMessage focus{WM_SETFOCUS, 0, 0, 0};
      list->DefaultHandler(focus);
    }
}

TWinControl* TcxCustomPopupWindow::ChooseFocusControl(TWinControl* wanted) {
  if (!wanted || (wanted->CanFocus() && wanted->TabStop())) return wanted;
  SelectFirst();
  return ActiveControl();
}

void TcxCustomPopupWindow::PutOnTop() {
  const TCustomForm* form = OwnerForm();
  const bool isTopmost =
      !captureFocus_ || !form || GetWindowExStyle(form->WindowHandle()) & WS_EX_TOPMOST;
  StackWindow(WindowHandle(), isTopmost ? HWND_TOPMOST : HWND_TOP, SWP_SHOWWINDOW);
}

void TcxCustomPopupWindow::CorrectBoundsToDesktop(TPoint& place) {
  if (!CanAdjustSizeToDesktop()) return;
  const TRect work = GetDesktopWorkArea(place);
  TRect rect = ::Bounds(place.X, place.Y, Width(), Height());
  // Away from an owner that is out of sight it may move as a whole.
  const TRect owner = GetOwnerScreenBounds();
  if (rect.Bottom <= owner.Top) OffsetRect(rect, 0, std::min(work.Bottom - rect.Bottom, 0));
  if (rect.Top >= owner.Bottom) OffsetRect(rect, 0, std::max(work.Top - rect.Top, 0));
  rect.Left = std::max(rect.Left, work.Left);
  rect.Top = std::max(rect.Top, work.Top);
  rect.Right = std::min(rect.Right, work.Right);
  rect.Bottom = std::min(rect.Bottom, work.Bottom);
  place = {rect.Left, rect.Top};
  SetBounds(Left(), Top(), rect.Width(), rect.Height());
  // It may have taken another height. What hangs on an owner below keeps to it.
  if (place.Y == work.Top) place.Y += rect.Height() - Height();
}

// The popup is alone with the user. Keys that mean another window get lost.
void TcxCustomPopupWindow::RunLoop() {
  while (!IsDying() && Visible() && !Application()->Terminated()) {
    TMsg message;
    if (PeekMessage(message, {}, WM_SYSKEYDOWN, WM_SYSKEYDOWN, PM_NOREMOVE) &&
        (message.WParam == VK_RETURN || message.WParam == VK_SPACE))
      PeekMessage(message, {}, WM_SYSKEYDOWN, WM_SYSKEYDOWN, PM_REMOVE);
    if (ModalResult() == mrNone)
      Application()->HandleMessage();
    else if (!CloseQuery())
      SetModalResult(mrNone);
    else if (!IsDying())
      CloseUpOnModalResult();
  }
}

// --- Closing ---

void TcxCustomPopupWindow::CloseUp() {
  if (!IsOpen()) return;
  const Alive alive(this);
  const ObjectLink form(OwnerForm());
  // A refusal comes too late: it would stay without anybody to close it.
  Finally(
      [&] {
        const ScopedCount quiet(HeldBack::activation);
        RemoveShownPopup(this);
        Finally([&] { DoClosing(); },
                [&] {
                  if (alive) HideAndTell();
                });
      },
      [&] {
        // The form has looked active all the time.
        if (ShownPopups().empty() && form && form->HandleAllocated() && !form->Active())
          SendMessage(form->WindowHandle(), WM_NCACTIVATE, 0);
      });
}

void TcxCustomPopupWindow::HideAndTell() {
  ShowWindow(WindowHandle(), SW_HIDE);
  if (!IsDying()) Hide();
  if (IsWindowOfControl(this, GetCapture(), true)) SetCaptureControl(nullptr);
  if (!IsDying()) DoClosed();
}

bool TcxCustomPopupWindow::CloseByPress(const HookCall& press) {
  const ObjectLink owner(ownerControl_.Get());
  const bool isOnOwner = (press.Message == WM_LBUTTONDOWN || press.Message == WM_LBUTTONDBLCLK) &&
                         IsWindowOfControl(Cast<TWinControl>(owner.Get()), press.Window, true) &&
                         PtInRect(GetOwnerScreenBounds(), press.Point);
  const ScopedCount looksActive(HeldBack::inactiveLook);
  const ScopedCount locked(lockCount_);
  const bool taken =
      ProcessMouseHookMessage(press.Window, press.Message, press.Point, GetCurrentShiftState());
  if (!IsDying()) {
    if (isOnOwner && taken) tookOwnerPress_ = true;
    CloseUp();
  }
  // The owner hears of the press in any case, and asks TakeCloseFlag; unless it has gone.
  return isOnOwner ? owner && owner->Visible() : !taken;
}

// Leaves a popup that was opened from here, and those below it, alone. One that is disabled waits
// for a dialog.
void TcxCustomPopupWindow::Deactivate() {
  if (IsLocked()) return;
  const auto open = OpenPopups();
  const HWND next = successor_;
  for (auto popup = open.rbegin(); popup != open.rend(); ++popup) {
    if (!*popup) continue;
    if (next && (*popup)->WindowHandle() == next) return;
    if (IsWindowEnabled((*popup)->WindowHandle()) && !(*popup)->IsLocked()) (*popup)->CloseUp();
  }
}

void PostPopupShowMessage(TcxCustomPopupWindow* popup, TWinControl* focusControl) {
  popup->focusControl_ = focusControl;
  PostMessage(popup->Handle(), CXM_SHOWPOPUP);
}

void PostPopupCloseMessage(TcxCustomPopupWindow* popup) {
  PostMessage(popup->WindowHandle(), CXM_CLOSEPOPUP);
}

// --- Keyboard ---

bool TcxCustomPopupWindow::AcceptsSysKey(int key) const {
  return (key >= VK_PRIOR && key <= VK_DOWN) || key == VK_F4;
}

bool TcxCustomPopupWindow::Focused() {
  return IsOpen() && captureFocus_ && IsWindowOfControl(this, GetFocus(), true);
}

bool TcxCustomPopupWindow::SetFocusedControl(TWinControl* control) {
  const ScopedCount quiet(HeldBack::activation);
  return Inherited::SetFocusedControl(control);
}

bool TcxCustomPopupWindow::IsShortCut(TMessage& message) {
  if (Inherited::IsShortCut(message)) return true;
  TCustomForm* form = OwnerForm();
  return form && form->IsShortCut(message);
}

void TcxCustomPopupWindow::KeyDown(std::uint16_t& key, TShiftState shift) {
  if (key == VK_ESCAPE && IsOpen() && GetCapture() && GetCapture() == WindowHandle()) {
    ReleaseCapture();
    key = 0;
    return;
  }
  Inherited::KeyDown(key, shift);
}

namespace {

TCustomForm* FormBelow(TCustomForm* form) {
  while (auto* popup = Cast<TcxCustomPopupWindow>(form)) form = GetParentForm(popup->OwnerControl());
  return form;
}

}  // namespace

void TcxCustomPopupWindow::Dispatch(TMessage& message) {
  switch (message.Msg) {
    case WM_ACTIVATE: {
      const HWND other = ParamToWindow(message.LParam);
      const ObjectLink form(FormBelow(this));
      const bool isTold = form && form != FormBelow(Cast<TCustomForm>(FindControl(other)));
      const ScopedValue next(successor_, other);
      Inherited::Dispatch(message);
      // Who leaves it for another window, or comes back, does so with its form.
      if (!isTold || !form) return;
      const bool comes = LoWord(message.WParam) != WA_INACTIVE;
      SendMessage(form->WindowHandle(), comes ? CM_ACTIVATE : CM_DEACTIVATE);
      if (comes && form) HeldBack::unheard = form->WindowHandle();
      return;
    }
    case WM_ACTIVATEAPP:  // the hooks close it
      return;
    case WM_SYSCOMMAND: {
      // Alt alone is for the menu of the form below, which closes what is open.
      const TCustomForm* form = (message.WParam & 0xFFF0) == SC_KEYMENU ? OwnerForm() : nullptr;
      if (!form) return Inherited::Dispatch(message);
      SendMessage(form->WindowHandle(), message.Msg, message.WParam, message.LParam);
      return;
    }
    case WM_ERASEBKGND:
      if (NeedsEraseBackground()) return Inherited::Dispatch(message);
      message.Result = 1;
      return;
    case CXM_CLOSEPOPUP: {
      const ScopedCount locked(lockCount_);
      return CloseUp();
    }
    case CM_CLOSEDROPDOWN:
      if (!IsOpen()) return;
      FinishActiveEditor();
      if (!IsDying()) CloseUpOnModalResult();
      message.Result = IsDying() || !IsOpen();
      return;
    case CXM_SHOWPOPUP:
      return PopupFocused(focusControl_.Get());
    case CM_DIALOGCHAR: {
      Inherited::Dispatch(message);
      if (message.Result != 0 || IsDying()) return;
      // Nothing here has the letter: it means something in the form below.
      const ObjectLink owner(Cast<TWinControl>(ownerControl_.Get()));
      CloseUp();
      if (owner) message.Result = owner->Perform(CN_SYSCHAR, message.WParam, message.LParam);
      return;
    }
    default:
      Inherited::Dispatch(message);
  }
}
