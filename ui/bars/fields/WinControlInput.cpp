#include "BarHooks.h"
#include "EditMessages.h"
#include "Guards.h"
#include "Input.h"
#include "MessageLoop.h"
#include "PendingMessages.h"
#include "Surely.h"
#include "TCustomdxBarControl.h"
#include "TcxWindowProcController.h"
#include "TdxBarItemLink.h"
#include "TdxBarManager.h"
#include "TdxBarNavigationController.h"
#include "TdxBarWinControl.h"
#include "WindowRoutines.h"

namespace {

// Once the field is left, its keys are the bars' as any others.
void HandToBars(int key, bool withAlt, bool isUp) {
  constexpr LPARAM kAlt = LPARAM{1} << 29;
  constexpr LPARAM kUp = LPARAM{3} << 30;
  HandleBarKey({.Kind = WH_KEYBOARD,
                .Message = isUp ? WM_KEYUP : WM_KEYDOWN,
                .WParam = static_cast<WPARAM>(key),
                .LParam = (withAlt ? kAlt : 0) | (isUp ? kUp : 0)});
}

}  // namespace

// What people do in the window of a field. Each handler may free the item, the bar or the form.

void TdxBarWinControl::SeeWindowMessage(TMessage& message) {
  const bool isButton = message.Msg > WM_MOUSEMOVE && message.Msg < WM_MOUSEWHEEL;
  if (isButton) UpdateHotPart(InBar(message));
  Surely([&] { InPlaceWindowProc(message); });
}

void TdxBarWinControl::CallWindowProc(TMessage& message) {
  if (hook_) CallPreviousWindowProc(hook_, message);
}

void TdxBarWinControl::InPlaceWindowProc(TMessage& message) {
  switch (message.Msg) {
    case WM_SETFOCUS: {
      CallWindowProc(message);
      if (!IsDying()) WindowItem()->DoEnter();
      return;
    }
    case WM_KILLFOCUS:
      return HandleKillFocus(message);
    case WM_KEYDOWN:
    case WM_SYSKEYDOWN:
    case WM_KEYUP:
    case WM_SYSKEYUP:
    case WM_CHAR:
      return HandleKey(message);
    case WM_COMMAND:
      if (HiWord(message.WParam) != EN_CHANGE) return CallWindowProc(message);
      if (isFocused_ && !isLoadingText_) WindowItem()->CurChange();
      return;
    case WM_RBUTTONDOWN:
    case WM_RBUTTONUP:
      if (Parent()->CanShowCustomizingPopup(true)) return PassToBar(message);
      return CallWindowProc(message);
    case WM_LBUTTONDOWN:
    case WM_LBUTTONUP:
    case WM_LBUTTONDBLCLK:
    case WM_RBUTTONDBLCLK:
    case WM_MBUTTONDOWN:
    case WM_MBUTTONUP:
    case WM_MBUTTONDBLCLK:
      return HandleMouse(message);
    default:
      CallWindowProc(message);
  }
}

// --- Keys ---

void TdxBarWinControl::HandleKey(TMessage& message) {
  auto key = static_cast<std::uint16_t>(message.WParam);
  if (message.Msg == WM_CHAR) {
    char typed = static_cast<char>(message.WParam);
    KeyPress(typed);
    key = static_cast<unsigned char>(typed);
  } else if (message.Msg == WM_KEYDOWN || message.Msg == WM_SYSKEYDOWN) {
    KeyDown(key, KeyboardShiftState());
  } else {
    KeyUp(key, KeyboardShiftState());
  }
  message.WParam = key;
  if (key != 0 && !IsDying()) CallWindowProc(message);
}

void TdxBarWinControl::KeyDown(std::uint16_t& key, TShiftState shift) {
  if (IsMenuKey(key, shift)) return MenuKeyDown(key, shift);
  if (shift == TShiftState{ssAlt} && BarManager()->FindLinkByAccelerator(key, {})) {
    Parent()->CloseAll();
    return HandToBars(std::exchange(key, 0), true, false);
  }
  WindowItem()->KeyDown(key, shift);
  if (IsDying() || !isFocused_) {
    key = 0;
    return;
  }
  const ObjectLink bar(Parent());
  switch (std::exchange(key, key == VK_TAB || key == VK_RETURN || key == VK_ESCAPE ? 0 : key)) {
    case VK_TAB:
      RemoveTypedCharacters();
      SetFocused(false);
      if (!IsDying()) GetBarNavigationController()->HandleKey(VK_TAB, shift);
      return;
    case VK_RETURN:
      RemoveTypedCharacters();
      ItemLink()->OriginalLink()->RegisterUse(true);
      SetFocused(false);
      if (bar) bar->CloseAll();
      return;
    case VK_ESCAPE: {
      RemoveTypedCharacters();
      const ScopedValue discarding(isDiscarding_, !BarManager()->AlwaysSaveText);
      // Who clicked into it never was on the bar.
      if (IsSelectedByMouse() && !bar->IsInPopupChain() && bar->GetKind() != bkSubMenu)
        return bar->CloseByEscape();
      bar->SetSelectedControl(nullptr);
      // Another item may have been selected beside it.
      if (!IsDying()) SetFocused(false);
      if (bar && !IsDying()) bar->SelectOrClose(this);
      return;
    }
    default:
      return;
  }
}

void TdxBarWinControl::CloseWithoutStoring() {
  const ScopedValue discarding(isDiscarding_, true);
  Parent()->CloseAll();
}

void TdxBarWinControl::KeyPress(char& key) {
  WindowItem()->KeyPress(key);
}

void TdxBarWinControl::KeyUp(std::uint16_t& key, TShiftState shift) {
  if (IsMenuKey(key, shift)) return MenuKeyUp(key, shift);
  if (shift.Has(ssAlt)) menuKeysDown_ = 0;
  WindowItem()->KeyUp(key, shift);
}

bool TdxBarWinControl::IsMenuKey(std::uint16_t key, TShiftState) {
  return key == VK_MENU || (key == VK_F10 && BarManager()->UseF10ForMenu);
}

void TdxBarWinControl::MenuKeyDown(std::uint16_t& key, TShiftState) {
  ++menuKeysDown_;
  const bool isAlt = std::exchange(key, 0) == VK_MENU;
  if (isAlt) return;
  menuKeysDown_ = 0;
  Parent()->CloseAll();
  HandToBars(VK_F10, false, false);
}

void TdxBarWinControl::MenuKeyUp(std::uint16_t& key, TShiftState) {
  const bool isAlt = std::exchange(key, 0) == VK_MENU;
  // It was pressed before the field had the keyboard.
  if (!isAlt || std::exchange(menuKeysDown_, 0) == 0 || !IsPressedAlone(VK_MENU)) return;
  Parent()->CloseAll();
  for (const bool isUp : {false, true}) HandToBars(VK_MENU, false, isUp);
}

void TdxBarWinControl::RemoveTypedCharacters() {
  RemovePendingMessages(GetWindowHandle(), WM_CHAR, 0, true);
}

// --- Focus ---

void TdxBarWinControl::HandleKillFocus(TMessage& message) {
  const ObjectLink item(WindowItem());
  const HWND next{message.WParam};
  FocusLost(next);
  if (!IsDying()) CallWindowProc(message);
  const bool isLeft = !IsDying() && isFocused_ && !BarManager()->IsDestroying();
  // A list of its own that is open may take it, but nothing else on the bar.
  const auto isInOwnList = [&] {
    return IsDroppedDown() && IsChildWindow(next) &&
           !IsSameOrChildWindow(Parent()->WindowHandle(), next);
  };
  if (isLeft && !isInOwnList()) {
    if (!IsChildWindow(next)) Surely([this] { Parent()->CloseAll(); });
    if (!IsDying()) SetFocused(false);
  }
  if (item) item->DoExit();
}

// --- Mouse ---

TPoint TdxBarWinControl::InBar(const TMessage& mouse) {
  TPoint point = ParamToPoint(mouse.LParam);
  MapWindowPoints(GetWindowHandle(), Parent()->WindowHandle(), point);
  return point;
}

bool TdxBarWinControl::IsSecondPress(TPoint point) {
  const std::uint32_t first = std::exchange(pressTime_, 0);
  return first != 0 && IsPointWithinDragThreshold(pressPoint_, point.X, point.Y) &&
         GetMessageTime() - first <= static_cast<std::uint32_t>(GetDoubleClickTime());
}

void TdxBarWinControl::HandleMouse(TMessage& message) {
  const TPoint point = InBar(message);
  const bool isOnButtons = PtInRect(Bounds(), point) && !PtInRect(GetWindowRect(), point);
  if (message.Msg == WM_LBUTTONDOWN && IsSecondPress(point)) message.Msg = WM_LBUTTONDBLCLK;
  if (GetCapture() == GetWindowHandle() || !isOnButtons) CallWindowProc(message);
}

// The menu with the toolbars comes on fields, too.
void TdxBarWinControl::PassToBar(const TMessage& message) {
  SendMessage(Parent()->WindowHandle(), message.Msg, message.WParam, PointToParam(InBar(message)));
}

void TdxBarWinControl::PassToWindow(std::uint32_t message, TMouseButton button, TPoint point) {
  if (!isFocused_ || button != mbLeft || PtInRect(GetWindowRect(), point)) return;
  MapWindowPoints(Parent()->WindowHandle(), GetWindowHandle(), point);
  SendMessage(GetWindowHandle(), message, 0, PointToParam(point));
}

void TdxBarWinControl::MouseDown(TMouseButton button, TShiftState, TPoint point) {
  pressPoint_ = point;
  PassToWindow(WM_LBUTTONDOWN, button, point);
}
void TdxBarWinControl::MouseUp(TMouseButton button, TShiftState, TPoint point) {
  PassToWindow(WM_LBUTTONUP, button, point);
}
