#include "PopupHooks.h"

#include <algorithm>

#include "ContainerWindows.h"
#include "ControlMessages.h"
#include "EventLoop.h"
#include "HookOrder.h"
#include "Input.h"
#include "Keys.h"
#include "MessageLoop.h"
#include "MousePress.h"
#include "ShownPopups.h"
#include "TcxContainer.h"
#include "TcxCustomPopupWindow.h"
#include "WindowRoutines.h"

namespace {

HHOOK sentHook;
HHOOK takenHook;
HHOOK mouseHook;
EventLoop::TimerId closing = 0;

// Offers the open popups to `close`, the first one first. After each that it has closed (True) it
// begins again: which window is active has changed. None is closed twice, though a handler may open
// it again.
template <class F>
void ClosePopups(F close) {
  auto open = OpenPopups();
  for (std::size_t i = 0; i < open.size();) {
    const ObjectLink popup = open[i];
    if (!popup || !popup->IsOpen() || !close(popup.Get())) {
      ++i;
      continue;
    }
    open.erase(open.begin() + static_cast<std::ptrdiff_t>(i));
    i = 0;
  }
}

template <class F>
void ClosePopupsWhere(F isToClose) {
  ClosePopups([&](TcxCustomPopupWindow* popup) {
    if (!isToClose(popup)) return false;
    popup->CloseUp();
    return true;
  });
}

bool IsFormOfOpenPopup(HWND window) {
  return std::ranges::any_of(ShownPopups(), [window](const ShownPopup& shown) {
    const TCustomForm* form = GetParentForm(shown.owner.Get());
    return form && form->WindowHandle() == window;
  });
}

void ProgramWasLeft() {
  ClosePopups([](TcxCustomPopupWindow* popup) {
    const ObjectLink owner(popup->OwnerControl());
    if (const TCustomForm* form = GetParentForm(owner.Get()))
      PostMessage(form->WindowHandle(), WM_NCACTIVATE, 0);
    if ((popup->CaptureFocus() && popup->Active()) || !IsWindowEnabled(popup->WindowHandle()))
      return false;
    popup->CloseUp();
    if (auto* container = Cast<TcxContainer>(owner.Get())) container->FocusChanged();
    return true;
  });
}

// Of an owner's window without the owner: it is dying.
void WindowEnds(HWND window) {
  ClosePopupsWhere([window](const TcxCustomPopupWindow* popup) {
    return !popup->OwnerControl() || popup->WindowHandle() == window ||
           IsSameOrChildWindow(window, popup->OwnerWindow());
  });
}

// Alt+F4 in a popup means the window that it belongs to.
void CloseIsAsked(HWND window) {
  ClosePopups([window](TcxCustomPopupWindow* popup) {
    const HWND owner = FindTopNonChildWindow(popup->OwnerWindow());
    const bool takesWindow = popup->CaptureFocus();
    if (popup->WindowHandle() == window) {
      const ObjectLink alive(popup);
      if (!popup->CloseQuery() || !alive) return false;
    } else if (takesWindow || owner != window) {
      return false;
    }
    popup->CloseUp();
    if (takesWindow) SendMessage(owner, WM_CLOSE);
    return true;
  });
}

// With its popup go those that were opened later, the last one first.
void WindowHides(HWND window) {
  const auto open = OpenPopups();
  const auto first = std::ranges::find_if(open, [window](const auto& popup) {
    return IsSameOrChildWindow(window, popup->OwnerWindow());
  });
  for (auto popup = open.end(); popup != first;)
    if (--popup; *popup) (*popup)->CloseUp();
}

// The user moves or sizes a form by its frame, whose presses the desktop keeps to itself, or the
// page scrolls.
void WindowHasMoved(HWND window, const TWindowPos& pos) {
  const bool moves = !(pos.Flags & SWP_NOMOVE);
  const bool isSized = !(pos.Flags & SWP_NOSIZE);
  const bool leavesPopups = moves || (isSized && !HasChildWindowStyle(window));
  ClosePopupsWhere([&](const TcxCustomPopupWindow* popup) {
    const HWND owner = popup->OwnerWindow();
    if (window == popup->WindowHandle() || !IsSameOrChildWindow(window, owner)) return false;
    const bool stays = window == owner && popup->StaysWhenOwnerMoves();
    return (leavesPopups && !stays) || !IsWindowVisible(owner);
  });
}

// The user goes on in another form, and the owner, without the keyboard, hears nothing of it: the
// ribbon whose groups are open.
bool IsLeftFor(const TcxCustomPopupWindow* popup, HWND window) {
  if (popup->CaptureFocus() || IsSameOrChildWindow(popup->OwnerWindow(), GetFocus())) return false;
  const auto* form = Cast<TCustomForm>(FindControl(FindTopNonChildWindow(window)));
  return form && !Is<TcxCustomPopupWindow>(form) && form != GetParentForm(popup->OwnerControl());
}

void CloseLeft(TObject*) {
  EventLoop::Instance().StopTimer(std::exchange(closing, 0));
  ClosePopupsWhere([](const auto* popup) { return IsLeftFor(popup, GetActiveWindow()); });
}

// By keys, or by a press that follows: that closes them itself.
void FormIsActive(HWND window) {
  constexpr int kUntilPress = 50;
  const auto isLeft = [window](const auto& popup) { return IsLeftFor(popup.Get(), window); };
  if (!closing && std::ranges::any_of(OpenPopups(), isLeft))
    closing = EventLoop::Instance().StartTimer(kUntilPress, {nullptr, &CloseLeft});
}

bool IsPopupAround() {
  return !ShownPopups().empty() || HeldBack::activation > 0 || HeldBack::unheard;
}

void SeeSent(TObject*, HookCall& call) {
  if (call.Message == CM_ACTIVATE || call.Message == CM_DEACTIVATE) {
    // Nobody leaves a form by opening a popup in it.
    const bool opens = call.Message == CM_DEACTIVATE && HeldBack::inactiveLook > 0 &&
                       IsFormOfOpenPopup(call.Window) &&
                       !Is<TcxCustomPopupWindow>(FindControl(call.Window));
    const bool wasLeftUnheard = HeldBack::unheard && call.Window == HeldBack::unheard;
    if (opens || wasLeftUnheard) HeldBack::unheard = opens ? call.Window : HWND();
    call.Result = HeldBack::activation > 0 || opens ||
                  (wasLeftUnheard && call.Message == CM_ACTIVATE);
    return;
  }
  if (ShownPopups().empty()) return;
  switch (call.Message) {
    case WM_NCACTIVATE:
      if (call.WParam == 0 && (HeldBack::inactiveLook > 0 || IsFormOfOpenPopup(call.Window)))
        call.Result = 1;
      return;
    case WM_ACTIVATE:
      return LoWord(call.WParam) != WA_INACTIVE ? FormIsActive(call.Window) : void();
    case WM_ACTIVATEAPP:
      return call.WParam == 0 ? ProgramWasLeft() : void();
    case WM_DESTROY:
      return WindowEnds(call.Window);
    case WM_CLOSE:
      return CloseIsAsked(call.Window);
    case WM_SHOWWINDOW:
      return call.WParam == 0 ? WindowHides(call.Window) : void();
    case WM_WINDOWPOSCHANGED:
      return WindowHasMoved(call.Window, *reinterpret_cast<const TWindowPos*>(call.LParam));
  }
}

// A list, which typing may have opened, closes for a letter that means something else, but not for
// Alt+Shift, which changes the keyboard's language. One with the focus may have the letter itself.
// For Alt alone the menu of the form below closes them.
void SeeTaken(TObject*, HookCall& call) {
  if (!call.Removing || call.Message != WM_SYSKEYDOWN || ShownPopups().empty()) return;
  auto* popup = static_cast<TcxCustomPopupWindow*>(ShownPopups().back().window);
  const int key = LoWord(call.WParam);
  if ((popup->CaptureFocus() && popup->ModalLoop) || popup->AcceptsSysKey(key) || IsModifier(key))
    return;
  if (!popup->CaptureFocus()) return popup->CloseUp();
  if (!IsCharacterKey(key)) call.Message = WM_NULL;
}

// Whether a press in the window is one beside the popup. Other forms of the program are so only
// where nobody hears that they are activated.
bool IsBeside(TcxCustomPopupWindow* popup, HWND window) {
  if (!window || IsLeftFor(popup, window)) return true;  // also outside the program
  TCustomForm* form = GetParentForm(popup->OwnerControl());
  if (!form) return false;
  if (Is<TcxCustomPopupWindow>(form) && !IsPopupWindowShown(form)) return true;
  return IsWindowOfControl(form, window, true) ||
         IsSameOrChildWindow(GetTopLevelWindow(form->WindowHandle()), window);
}

void SeeMouse(TObject*, HookCall& call) {
  if (!IsMousePress(call.Message) || ShownPopups().empty()) return;
  bool passes = true;
  ClosePopups([&](TcxCustomPopupWindow* popup) {
    if ((popup->CaptureFocus() && !popup->Active()) ||
        IsWindowOfControl(popup, call.Window, true) || !IsBeside(popup, call.Window))
      return false;
    if (!popup->CloseByPress(call)) passes = false;
    return true;
  });
  if (!passes) call.Result = 1;
}

}  // namespace

void InstallPopupHooks() {
  sentHook = SetWindowsHookEx(WH_CALLWNDPROC, HookRank::DropDownWindow, {nullptr, &SeeSent},
                              &IsPopupAround);
  takenHook = SetWindowsHookEx(WH_GETMESSAGE, HookRank::DropDownWindow, {nullptr, &SeeTaken});
  mouseHook = SetWindowsHookEx(WH_MOUSE, HookRank::DropDownWindow, {nullptr, &SeeMouse});
}

void RemovePopupHooks() {
  EventLoop::Instance().StopTimer(std::exchange(closing, 0));
  for (HHOOK* hook : {&mouseHook, &takenHook, &sentHook})
    UnhookWindowsHookEx(std::exchange(*hook, {}));
}
