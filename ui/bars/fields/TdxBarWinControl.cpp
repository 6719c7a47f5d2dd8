#include "TdxBarWinControl.h"

#include "BarLookups.h"
#include "BarOwnerWindow.h"
#include "EditMessages.h"
#include "EventLoop.h"
#include "Guards.h"
#include "Input.h"
#include "MessageLoop.h"
#include "TCustomForm.h"
#include "TCustomdxBarControl.h"
#include "TcxWindowProcController.h"
#include "TdxBarItemLink.h"
#include "TdxBarManager.h"
#include "WindowRoutines.h"

// The window, its focus and its text; WinControlInput.cpp has what is typed and clicked in it.

namespace {

// A window that shows one line: more of the text would be there unseen.
std::string FirstLine(std::string text) {
  text.resize(std::min(text.find_first_of("\r\n"), text.size()));
  return text;
}

}  // namespace

void TdxBarWinControl::Destroy() {
  DestroyWindowHandle();
}

void TdxBarWinControl::DestroyWindowHandle() {
  if (GetWindowProcController()) GetWindowProcController()->RemoveWindowProc(hook_);
  isFocused_ = false;
  DestroyWindow(std::exchange(window_, {}));
}

TdxBarWindowItem* TdxBarWinControl::WindowItem() const {
  return static_cast<TdxBarWindowItem*>(Item());
}

// --- Focus ---

void TdxBarWinControl::SetFocused(bool value) {
  if (value == isFocused_ || (value && !IsEnabled())) return;
  value ? TakeFocus() : ReleaseFocus();
}

void TdxBarWinControl::TakeFocusBack() {
  const Alive alive(this);
  SetFocused(true);
  if (!alive || !isFocused_) return;
  const std::size_t end = GetWindowText().size();
  SendMessage(GetWindowHandle(), EM_SETSEL, end, static_cast<LPARAM>(end));
}

void TdxBarWinControl::TakeFocus() {
  const Alive alive(this);
  // From another field it goes back to where that one had it from.
  if (const HWND focus = GetFocus(); !Is<TCustomdxBarControl>(FindControlOfWindow(focus)))
    BarManager()->SetFormerFocus(focus);
  if (!Parent()->IsActive()) Parent()->SelectItemControl(this);
  if (alive && !IsActive()) ControlActivate(true);
  if (alive) Parent()->MakeControlVisible(this);
  if (!alive) return;
  if (!window_) {
    window_ = CreateWindowHandle();
    hook_ = GetWindowProcController()->AddWindowProcForHandle(
        window_, TWndMethod::Of<&TdxBarWinControl::SeeWindowMessage>(this));
  }
  isFocused_ = true;
  menuKeysDown_ = 0;
  ShowWindow();
  if (alive) ::SetFocus(GetWindowHandle());
  if (!alive) return;
  // A dialog may be open that keeps it.
  if (GetFocus() != GetWindowHandle()) SetFocused(false);
  if (alive) Repaint();
}

void TdxBarWinControl::ReleaseFocus() {
  const Alive alive(this);
  const bool stores = !isDiscarding_;
  const bool isDropped = isDiscarding_ && GetWindowText() != loadedText_;
  isFocused_ = false;
  if (BarManager()->IsDestroying()) return;
  GiveFocusBack();
  if (alive) HideWindow();
  if (alive && stores) StoreWindowText();
  // Who has followed what was typed sees the old text again.
  if (alive && isDropped) WindowItem()->CurChange();
  if (alive) Repaint();
}

void TdxBarWinControl::GiveFocusBack() {
  const HWND former = BarManager()->FormerFocus();
  BarManager()->SetFormerFocus({});
  if (!GetForegroundWindow()) return LeaveToForm(former);
  // Somebody else may have taken it. Where the bar hides, what lies around it has it by chance.
  const HWND focus = GetFocus();
  const HWND bar = Parent()->WindowHandle();
  const bool isLeftOver = focus && !IsWindowVisible(bar) && IsSameOrChildWindow(focus, bar);
  if (!isLeftOver && !IsSameOrChildWindow(GetWindowHandle(), focus)) return;
  if (IsWindowVisible(former)) {
    ::SetFocus(former);
    return;
  }
  const TCustomForm* form = BarManager()->GetMainForm();
  ::SetFocus(form && form->HandleAllocated() ? form->WindowHandle() : HWND());
}

// Another program has the keyboard. Once the form is back, its own control has it, and then this.
void TdxBarWinControl::LeaveToForm(HWND former) {
  BarManager()->OwnerWindow().KeepField(ItemLink(), former);
  ::SetFocus({});
  TWinControl* control = FindControlOfWindow(former);
  TCustomForm* form = control ? GetParentForm(control) : nullptr;
  if (form && control != form && control->CanFocus()) form->SetActiveControl(control);
}

void TdxBarWinControl::ShowWindow() {
  UpdateWindowRect();
  TakeItemText();
  ::ShowWindow(GetWindowHandle(), SW_SHOWNA);
}

void TdxBarWinControl::HideWindow() {
  ::ShowWindow(GetWindowHandle(), SW_HIDE);
}

TRect TdxBarWinControl::GetWindowRect() {
  return IsEnabled() ? Part(epField) : TRect();
}

void TdxBarWinControl::UpdateWindowRect() {
  const HWND window = GetWindowHandle();
  const TRect rect = GetWindowRect();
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
  loadedText_ = GetWindowText();
}

// What somebody is typing stays, and so does the caret.
void TdxBarWinControl::ItemTextChanged() {
  if (isFocused_ && GetWindowText() == loadedText_ && WindowItem()->Text() != loadedText_)
    TakeItemText();
}

void TdxBarWinControl::LoadWindowText() {
  SetWindowText(WindowItem()->Text());
}

void TdxBarWinControl::StoreWindowText() {
  const std::string text = GetWindowText();
  if (text == std::exchange(loadedText_, text)) return;
  if (WindowItem()->Accepts(text)) return WindowItem()->SetText(text);
  Beep();
  refusedText_ = text;
  EventLoop::Instance().Post(EventLoop::Callback::Of<&TdxBarWinControl::ReturnToRefused>(this));
}

// Left as it is once more, it is given up.
void TdxBarWinControl::ReturnToRefused() {
  const Alive alive(this);
  if (isFocused_) return;
  SetFocused(true);
  if (!alive || !isFocused_) return;
  SetWindowText(refusedText_);
  loadedText_ = refusedText_;
  SendMessage(GetWindowHandle(), EM_SETSEL, 0, -1);
}

std::string TdxBarWinControl::GetFieldText() {
  return isFocused_ ? GetWindowText() : WindowItem()->Text();
}
void TdxBarWinControl::SetFieldText(const std::string& value) {
  isFocused_ ? SetWindowText(value) : WindowItem()->SetText(value);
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
  if (!IsEnabled()) SetFocused(false);
  if (alive) Inherited::EnabledChanged();
}

void TdxBarWinControl::ControlInactivate(bool immediately) {
  const Alive alive(this);
  Inherited::ControlInactivate(immediately);
  if (alive) SetFocused(false);
}

void TdxBarWinControl::ControlClick(bool byMouse) {
  if (isFocused_) return;
  const Alive alive(this);
  SetFocused(true);
  if (!alive || !byMouse || !isFocused_) return;
  PassToWindow(WM_LBUTTONDOWN, mbLeft, pressPoint_);
  pressTime_ = GetMessageTime();
}

bool TdxBarWinControl::ControlUnclick(bool byMouse) {
  return byMouse && isFocused_;
}
