#include "BarLookups.h"
#include "EditMessages.h"
#include "FinishTyping.h"
#include "Guards.h"
#include "Input.h"
#include "KeysInOrder.h"
#include "MessageLoop.h"
#include "Surely.h"
#include "TCustomdxBarControl.h"
#include "TMenuItem.h"
#include "TScreen.h"
#include "TcxWindowProcController.h"
#include "TdxBarItemLink.h"
#include "TdxBarManager.h"
#include "TdxBarNavigationController.h"
#include "TdxBarWinControl.h"
#include "WindowRoutines.h"

// What people do in the window of a field. Each handler may free the item, the bar or the form.

namespace {

// Its handler may switch it off and on, while it fills a list.
void TellEntered(TdxBarWindowItem* item) {
  static const TdxBarWindowItem* hearing = nullptr;
  if (item == hearing) return;
  const ScopedValue telling(hearing, item);
  item->DoEnter();
}

}  // namespace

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
    case WM_SETFOCUS:
      Open();
      if (!IsDying()) CallWindowProc(message);
      if (IsDying()) return;
      Repaint();
      return TellEntered(WindowItem());
    case WM_KILLFOCUS:
      return HandleKillFocus(message);
    case CM_FINISHTYPING: {
      if (message.WParam) {  // it is only asked
        message.Result = IsRefused();
        return;
      }
      std::string unheard;
      auto* refusal = reinterpret_cast<std::string*>(message.LParam);
      message.Result = 1;  // unless it comes to an end
      if (StoreMeanwhile(refusal ? *refusal : unheard)) message.Result = 0;
      return;
    }
    case CM_PRESSEDBESIDE:
      if (!IsInMenu() && !BarOfWindow(HWND{message.WParam}) && !IsRefused()) LeaveBar();
      return;
    case WM_GETDLGCODE: {
      const bool isPage = message.WParam == VK_PRIOR || message.WParam == VK_NEXT;
      CallWindowProc(message);
      message.Result |= DLGC_WANTTAB;
      if (!isPage || IsDroppedDown()) message.Result |= DLGC_WANTALLKEYS;
      return;
    }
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
  pressTime_ = 0;  // two presses with a key in between are no double click
  isTold_ = false;
  {
    const auto typedOn = KeysWait(message.Msg == WM_CHAR || key <= VK_DELETE);
    if (message.Msg == WM_CHAR) {
      char typed = static_cast<char>(message.WParam);
      KeyPress(typed);
      key = static_cast<unsigned char>(typed);
    } else if (message.Msg == WM_KEYDOWN || message.Msg == WM_SYSKEYDOWN) {
      KeyDown(key, KeyboardShiftState());
    } else {
      KeyUp(key, KeyboardShiftState());
    }
  }
  message.WParam = key;
  if (key != 0 && !IsDying()) CallWindowProc(message);
}

void TdxBarWinControl::KeyDown(std::uint16_t& key, TShiftState shift) {
  isChosenAnew_ = false;
  // What its handler starts by such a key finds the text.
  const bool isCommand = ::ShortCut(key, shift) && (key == VK_RETURN || !IsTextKey(key, shift));
  if (isCommand && WindowItem()->OnKeyDown) SendMessage(GetWindowHandle(), CM_FINISHTYPING);
  if (!IsDying()) TellKeyDown(key, shift);
  if (key == 0) UseKeyUp();
  if (IsDying() || !isFocused_) {
    key = 0;
    return;
  }
  if (key != VK_TAB && key != VK_RETURN && key != VK_ESCAPE) return;
  UseKeyUp();
  const auto leaves = std::exchange(key, 0);
  // A menu would close over it.
  if (leaves != VK_ESCAPE && IsRefused() && GetWindowText() != loadedText_) {
    Beep();
    refusedText_ = GetWindowText();
    return ShowRefusedText();
  }
  switch (leaves) {
    case VK_TAB:
      return StepByTab(shift);
    case VK_RETURN: {
      ItemLink()->OriginalLink()->RegisterUse(true);
      const ObjectLink chosenAnew(isChosenAnew_ ? WindowItem() : nullptr);
      LeaveBar();
      return chosenAnew ? chosenAnew->FocusControl() : void();
    }
    default: {
      const ObjectLink bar(Parent());
      const ScopedValue discarding(isDiscarding_, !BarManager()->AlwaysSaveText);
      // Who came step by step has it selected again.
      const ScopedValue steps(stepsBack_, GetBarNavigationController()->IsNavigating());
      SetFocused(false);
      if (!bar || IsDying()) return;
      if (bar->IsActive()) return bar->SelectOrClose(this);
      if (!isFocused_) bar->CloseAll();
    }
  }
}

void TdxBarWinControl::TellKeyDown(std::uint16_t& key, TShiftState shift) {
  const bool isEnter = key == VK_RETURN;
  WindowItem()->ForgetSet();
  WindowItem()->KeyDown(key, shift);
  // The answer to a key stands in place of what was typed.
  if (key == 0 && !IsDying() && isFocused_ && WindowItem()->WasReplaced()) {
    const std::string typed = GetWindowText();
    TakeItemText();
    if (GetWindowText() != typed) WindowItem()->CurChange();
  }
  // Where Enter leads on to the next entry, that is typed over.
  if (isEnter && !IsDying() && WindowItem()->WasSet())
    SendMessage(GetWindowHandle(), EM_SETSEL, 0, -1);
}

namespace {

// Meanwhile the field was hidden, or stands there anew: its toolbar was docked elsewhere.
void GoOnByTab(TdxBarItemLink* link, TShiftState shift) {
  if (!link->WaitingField || !link->BarControl()) return;
  ReturnFocus(link->WaitingField);
  link->BarControl()->StepByTab(link, shift);
}

}  // namespace

// In a menu from entry to entry; on a toolbar to the next field, or away from it.
void TdxBarWinControl::StepByTab(TShiftState shift) {
  const ObjectLink link(ItemLink());
  const ObjectLink bar(Parent());
  const HWND window = GetWindowHandle();
  const TCustomForm* const active = Screen()->ActiveForm();
  // What answers it may show other fields beside it, or lead elsewhere.
  Surely([&] { StoreTyped(); });
  // A menu would take what is typed in a window that has opened.
  if (Screen()->ActiveForm() != active) return bar ? bar->CloseAll() : void();
  if (!link || !IsFocusMeantFor(window)) return;
  if (IsDying()) return GoOnByTab(link.Get(), shift);
  if (isChosenAnew_) return static_cast<void>(SendMessage(GetWindowHandle(), EM_SETSEL, 0, -1));
  if (Parent()->StepByTab(ItemLink(), shift)) return;
  if (!IsInMenu()) return LeaveBar();
  SetFocused(false);
  if (!IsDying()) GetBarNavigationController()->HandleKey(VK_TAB, shift);
}

void TdxBarWinControl::LeaveBar() {
  const ObjectLink bar(Parent());
  const ObjectLink item(WindowItem());
  SetFocused(false);
  // Unless a handler leads back to it.
  if (bar && (!item || !item->GetFocusedLink())) bar->CloseAll();
}

void TdxBarWinControl::CloseForChoice(const std::function<void()>& take) {
  ItemLink()->OriginalLink()->RegisterUse(true);
  const ScopedValue choosing(takeChoice_, take);
  const ScopedValue discarding(isDiscarding_, true);
  LeaveBar();
  TakeChoice();  // it did not have the keyboard
}

void TdxBarWinControl::TakeChoice() {
  if (const auto take = std::exchange(takeChoice_, {})) Surely(take);
}

void TdxBarWinControl::KeyPress(char& key) {
  WindowItem()->KeyPress(key);
}

void TdxBarWinControl::KeyUp(std::uint16_t& key, TShiftState shift) {
  WindowItem()->KeyUp(key, shift);
}

// --- Focus ---

// It would go on taking what is typed elsewhere: in a menu, into a control of the form there.
void TdxBarWinControl::EndSelection(HWND next) {
  if (!Parent()->IsActive() || Parent()->GetSelectedControl() != this) return;
  if (!IsInMenu() && !stepsBack_) return Parent()->DeselectAll();
  if (IsInMenu() && IsChild(Parent()->WindowHandle(), next)) Parent()->SetSelectedControl(nullptr);
}

void TdxBarWinControl::HandleKillFocus(TMessage& message) {
  const ObjectLink item(WindowItem());
  const HWND next{message.WParam};
  FocusLost(next);
  if (!IsDying()) CallWindowProc(message);
  // A list of its own that is open may take it, but nothing else on the bar.
  const bool isInOwnList = !IsDying() && IsDroppedDown() && IsChildWindow(next) &&
                           !IsSameOrChildWindow(Parent()->WindowHandle(), next);
  if (!IsDying() && isFocused_ && !isInOwnList && !BarManager()->IsDestroying()) {
    const bool closesMenu = Parent()->IsLeftForForm(next);
    isInterrupted_ = !closesMenu && GetTopLevelWindow(next) != GetTopLevelWindow(GetWindowHandle());
    Close();
    // A refused text has the keyboard again.
    if (!IsDying() && !isFocused_)
      (closesMenu && refusedText_.empty()) ? Parent()->CloseAll() : EndSelection(next);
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
