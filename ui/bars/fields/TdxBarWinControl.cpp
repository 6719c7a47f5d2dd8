#include "TdxBarWinControl.h"

#include "BarLookups.h"
#include "EditMessages.h"
#include "EventLoop.h"
#include "Guards.h"
#include "Input.h"
#include "MessageLoop.h"
#include "Regions.h"
#include "Surely.h"
#include "TApplication.h"
#include "TCustomForm.h"
#include "TCustomdxBarControl.h"
#include "TcxWindowProcController.h"
#include "TdxBarItemLink.h"
#include "TdxBarManager.h"

// The window, its focus and its text; WinControlInput.cpp has what is typed and clicked in it.

namespace {

// A window that shows one line: more of the text would be there unseen.
std::string FirstLine(std::string text) {
  text.resize(std::min(text.find_first_of("\r\n"), text.size()));
  return text;
}

}  // namespace

void TdxBarWinControl::Destroy() {
  ReleaseHostedWindow();
}

TdxBarWindowItem* TdxBarWinControl::WindowItem() const {
  return static_cast<TdxBarWindowItem*>(Item());
}

// --- Focus ---

namespace {

// Who goes on from one field of the bars to the next comes back to the form, unless he has to put
// something right there.
void ReplaceFormerField(HWND next) {
  const HWND former = GetFocus();
  const bool isField = Is<TCustomdxBarControl>(FindControlOfWindow(former));
  if (isField && !SendMessage(former, CM_FINISHTYPING, 1)) TakeFocusOver(former, next);
}

}  // namespace

void TdxBarWinControl::SetFocused(bool value) {
  if (value == isFocused_ || (value && !IsEnabled())) return;
  if (!value) return ReturnFocus(GetWindowHandle());
  const Alive alive(this);
  Parent()->MakeControlVisible(this);
  if (alive) TakeWindow();
  if (!alive) return;
  isInterrupted_ = isWaiting_;
  const HWND window = GetWindowHandle();
  ReplaceFormerField(window);  // whose handlers may end this
  ::SetFocus(window);
}

// It can always be seen, so that it has the keyboard again by itself, but covers nothing at first.
void TdxBarWinControl::TakeWindow() {
  if (window_) return;
  window_ = std::exchange(ItemLink()->WaitingField, {});
  if (window_)
    SetParent(window_, Parent()->WindowHandle());
  else
    window_ = CreateWindowHandle();
  if (const auto text = std::exchange(ItemLink()->TextBehindTyped, {})) {
    isInterrupted_ = true;
    loadedText_ = writtenAs_ = *text;
  }
  hook_ = GetWindowProcController()->AddWindowProcForHandle(
      window_, TWndMethod::Of<&TdxBarWinControl::SeeWindowMessage>(this));
  SetWindowRgn(window_, CreateRectRgn(0, 0, 0, 0), false);
  // The item may have been switched off or on since another control had it.
  EnableWindow(window_, IsEnabled());
  ShowWindow(window_, SW_SHOWNA);
}

// Handlers hear of the keyboard that it has again: not amid a layout.
void TdxBarWinControl::CalcParts() {
  Inherited::CalcParts();
  if (ItemLink()->WaitingField)
    EventLoop::Instance().PostOnce(EventLoop::Callback::Of<&TdxBarWinControl::TakeWindow>(this));
}

// Without room it covers nothing, but is typed in still.
void TdxBarWinControl::SetShownInView(bool shown) {
  if (!IsTypedIn()) return;
  UpdateWindowRect();
  if (!shown)
    EventLoop::Instance().PostOnce(EventLoop::Callback::Of<&TdxBarWinControl::KeepRoom>(this));
}

// A command from behind the mark may have taken it, but this is in use.
void TdxBarWinControl::KeepRoom() {
  if (ItemLink()->VisibleIndex() < 0) ItemLink()->RegisterUse(false);
}

// The bar may be on its way to another place, or the item out of sight for a while.
void TdxBarWinControl::ReleaseHostedWindow() {
  if (!window_) return;
  const Alive alive(this);
  const bool comesBack = !IsInMenu() && !BarManager()->IsDestroying();
  if (comesBack)
    ShowWindow(window_, SW_HIDE);
  else
    SetFocused(false);
  // Another control takes over, which knows only what has been told.
  if (alive && comesBack) FinishWaiting();
  if (!alive) return;
  if (GetWindowProcController()) GetWindowProcController()->RemoveWindowProc(hook_);
  const HWND window = std::exchange(window_, {});
  if (!comesBack) {
    DestroyWindow(window);
    return;
  }
  if (FirstLine(::GetWindowText(window)) != FirstLine(WindowItem()->Text()))
    ItemLink()->TextBehindTyped = writtenAs_;
  SetParent(window, Application()->Handle());
  ItemLink()->WaitingField = window;
}

void TdxBarWinControl::Open() {
  isFocused_ = true;
  isWaiting_ = false;
  PutActive(true);
  // One thing shows where the keys go.
  if (!Parent()->IsActive()) Parent()->SetSelectedControl(nullptr);
  if (IsDying()) return;  // a handler of it has ended this
  KeepRoom();
  UpdateWindowRect();
  // Who was interrupted goes on where he was.
  if (!std::exchange(isInterrupted_, false) || WindowItem()->Text() != writtenAs_) TakeItemText();
  if (!refusedText_.empty()) ShowRefusedText();
  SetWindowRgn(GetWindowHandle(), {}, true);
}

void TdxBarWinControl::Close() {
  const Alive alive(this);
  const bool isDropped = isDiscarding_ && HasTyped();
  isFocused_ = false;
  isWaiting_ = isInterrupted_ && IsBehindQuestion();
  if (!isWaiting_) SetWindowRgn(GetWindowHandle(), CreateRectRgn(0, 0, 0, 0), true);
  // Behind another window it waits as it is.
  if (isWaiting_ || (isInterrupted_ && IsRefused()))
    writtenAs_ = WindowItem()->Text();
  else if (!isDiscarding_)
    Surely([&] { StoreTyped(); });
  TakeChoice();
  if (alive && !isFocused_) PutActive(false);
  // Who has followed what was typed sees the old text again.
  if (alive && isDropped) WindowItem()->CurChange();
  if (alive) Repaint();
}

TRect TdxBarWinControl::GetWindowRect() {
  return IsEnabled() ? Part(epField) : TRect();
}

void TdxBarWinControl::UpdateWindowRect() {
  const HWND window = GetWindowHandle();
  const TRect rect = Bounds().IsEmpty() ? TRect() : GetWindowRect();
  TRect current = ::GetWindowRect(window);
  MapWindowPoints({}, Parent()->WindowHandle(), current);
  if (rect != current)
    SetWindowPos(window, {}, rect.Left, rect.Top, rect.Width(), rect.Height(),
                 SWP_NOACTIVATE | SWP_NOZORDER);
}

// --- Text ---

std::string TdxBarWinControl::GetWindowText() {
  return FirstLine(::GetWindowText(GetWindowHandle()));
}
void TdxBarWinControl::SetWindowText(const std::string& value) {
  ::SetWindowText(GetWindowHandle(), FirstLine(value));
}

void TdxBarWinControl::TakeItemText() {
  const ScopedValue loading(isLoadingText_, true);
  LoadWindowText();
  TakeChange();
}

// What somebody is typing stays, and so does the caret. It is his then, also the former text.
void TdxBarWinControl::ItemTextChanged() {
  if (std::exchange(isStoring_, false)) {
    writtenAs_ = WindowItem()->Text();
    return;
  }
  if (!isFocused_ || WindowItem()->Text() == loadedText_) return;
  if (HasTyped()) return loadedText_.reset();
  isTold_ = false;
  TakeItemText();
}

// Where nothing has changed, the caret stays.
void TdxBarWinControl::LoadWindowText() {
  if (GetWindowText() != FirstLine(WindowItem()->Text())) SetWindowText(WindowItem()->Text());
}

bool TdxBarWinControl::TakeChange() {
  const std::string text = GetWindowText();
  return text != std::exchange(loadedText_, text);
}

void TdxBarWinControl::StoreWindowText() {
  if (!TakeChange()) return;
  const std::string text = GetWindowText();
  if (WindowItem()->Accepts(text)) return WindowItem()->SetText(WindowItem()->Completed(text));
  Beep();
  refusedText_ = text;
  EventLoop::Instance().Post(EventLoop::Callback::Of<&TdxBarWinControl::ReturnToRefused>(this));
}

// It has come by itself: who answers it has not left the field.
bool TdxBarWinControl::IsBehindQuestion() {
  return !IsInMenu() && !IsWindowEnabled(GetTopLevelWindow(GetWindowHandle()));
}

bool TdxBarWinControl::IsRefused() {
  const std::string typed = GetWindowText();
  return typed != FirstLine(WindowItem()->Text()) && !WindowItem()->Accepts(typed);
}

// "2." may be "2" for the item, but who goes on typing means 2.5.
void TdxBarWinControl::StoreTyped() {
  isStoring_ = true;
  StoreWindowText();
  if (!IsDying() && std::exchange(isStoring_, false)) writtenAs_ = WindowItem()->Text();
}

bool TdxBarWinControl::StoreMeanwhile(std::string& refusal) {
  if (IsRefused()) {
    refusal = WindowItem()->RefusalText();
    return false;
  }
  isChosenAnew_ = false;
  StoreTyped();
  if (IsDying()) return true;
  isTold_ = true;
  // The program has found it wrong, and leads back to it.
  return !isChosenAnew_;
}

void TdxBarWinControl::FinishWaiting() {
  if (!isWaiting_) return;
  const Alive alive(this);
  // Answered, and the keyboard is elsewhere: the field is left as by anything else.
  const bool isLeft = !IsBehindQuestion();
  if (isLeft) {
    isWaiting_ = false;
    SetWindowRgn(GetWindowHandle(), CreateRectRgn(0, 0, 0, 0), true);
  }
  if (WindowItem()->Text() == writtenAs_ && (isLeft || !IsRefused())) StoreTyped();
  if (alive && isLeft) Repaint();
}

// Left as it is once more, it is given up.
void TdxBarWinControl::ShowRefusedText() {
  const ScopedValue loading(isLoadingText_, true);
  loadedText_ = std::exchange(refusedText_, {});
  SetWindowText(*loadedText_);
  SendMessage(GetWindowHandle(), EM_SETSEL, 0, -1);
}

// After another window it has the keyboard again by itself.
void TdxBarWinControl::ReturnToRefused() {
  const TCustomForm* form = BarManager()->GetMainForm();
  if (!refusedText_.empty() && form && form->Active()) SetFocused(true);
}

std::string TdxBarWinControl::GetFieldText() {
  return isFocused_ ? GetWindowText() : WindowItem()->Text();
}
void TdxBarWinControl::SetFieldText(const std::string& value) {
  SetWindowText(value);
}

// --- What the bar tells it ---

bool TdxBarWinControl::CanSelect() {
  return Inherited::CanSelect() && Item()->Selectable;
}

// On a bar at the side it is a button.
bool TdxBarWinControl::FiresItemClick() {
  return Parent()->IsVertical();
}

void TdxBarWinControl::EnabledChanged() {
  const Alive alive(this);
  EnableWindow(GetWindowHandle(), IsEnabled());
  if (alive) Inherited::EnabledChanged();
}

bool TdxBarWinControl::IsInMenu() {
  return Parent()->IsPopupControl();
}

// On a toolbar it is a field like any other; in a menu it is typed into while it is selected.
void TdxBarWinControl::ControlInactivate(bool immediately) {
  if (isFocused_ && !IsInMenu()) return;
  Inherited::ControlInactivate(immediately);
  SetFocused(false);
}

void TdxBarWinControl::ControlClick(bool byMouse) {
  isChosenAnew_ = isFocused_;
  if (isFocused_) return;
  const Alive alive(this);
  // A menu that hangs open beside it would take the letters.
  if (IsInMenu() && Parent()->ChildBar()) Parent()->ChildBar()->HideControl();
  if (!alive) return;
  SetFocused(true);
  if (!alive || !byMouse || !isFocused_) return;
  PassToWindow(WM_LBUTTONDOWN, mbLeft, pressPoint_);
  pressTime_ = GetMessageTime();
}

bool TdxBarWinControl::ControlUnclick(bool byMouse) {
  return byMouse && isFocused_;
}
