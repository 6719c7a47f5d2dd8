#include "TCustomForm.h"

#include "EditMessages.h"
#include "FinishTyping.h"
#include "Guards.h"
#include "Living.h"
#include "MessageLoop.h"
#include "TAction.h"
#include "TApplication.h"
#include "TMainMenu.h"
#include "TScreen.h"

// Which control of a form is active, and how the focus moves.

namespace {

[[noreturn]] void RefuseFocus() {
  throw EInvalidOperation("Cannot focus a disabled or invisible window");
}

// What is typed next takes the place of the line where the keyboard is. A long text goes on.
void TypeAnew() {
  for (TWinControl* at = FindControl(GetFocus()); at; at = at->Parent()) at->EndWord();
  if (!(GetWindowStyle(GetFocus()) & ES_MULTILINE)) SendMessage(GetFocus(), EM_SETSEL, 0, -1);
}

}  // namespace

void TakePlace(TWinControl* control, bool opensTabs) {
  const ObjectLink target(control);
  // A bar that opens around it may take it out of its place, and has to show it again.
  for (int step = 0; step < 2; ++step) {
    TWinControl* hidden = target.Get();
    while (hidden && hidden->Visible()) hidden = hidden->Parent();
    if (!hidden) return;
    hidden->Perform(CM_TAKEPLACE, opensTabs);
  }
}

bool TCustomForm::CanFocus() {
  return Visible() && Enabled() && (!Parent() || Inherited::CanFocus());
}

// The form itself may be hidden still.
bool TCustomForm::CanBeActive(TWinControl* control) const {
  if (control == this || GetParentForm(control) != this) return false;
  for (; control != this; control = control->Parent())
    if (!control->Visible() || !control->Enabled()) return false;
  return true;
}

void TCustomForm::SetActiveControl(TWinControl* value) {
  if (!Showing()) firstControl_ = value;
  if (activeControl_ == value) return;
  if (IsIn(csLoading)) {
    activeControl_ = value;
    return;
  }
  const ObjectLink target(value);
  TakePlace(value);
  if (value && !(target && CanBeActive(value))) RefuseFocus();
  activeControl_ = value;
  lostControl_ = nullptr;  // also where the program chooses none
  // A handler on the way to it has been to others.
  if (value) value->PutState(csFocusing, false);
  if (Active())
    ::SetFocus(value ? value->Handle() : Handle());
  else if (!IsChild(WindowHandle(), GetFocus()))
    ReturnFocus(WindowHandle());  // next time it is the new one's
}

void TCustomForm::SetFocus() {
  if (Parent()) return Inherited::SetFocus();
  if (!CanFocus()) RefuseFocus();
  if (KeepKeyboard(Handle())) return;
  // Who had the keyboard there goes on, in a toolbar's field, too.
  if (!Active()) return static_cast<void>(SetActiveWindow(Handle()));
  // A press may just lead from a toolbar's field to another one than before.
  TWinControl* const next = FindControl(GetFocus());
  if (next && next != this && ContainsControl(next)) return;
  ::SetFocus(activeControl_ ? activeControl_->Handle() : Handle());
}

// Its window only lends the focus to the active control: nobody leaves or enters on the way.
bool TCustomForm::PassFocusOn() {
  // It may have been grey while somebody used a toolbar.
  if (!activeControl_ && lostControl_ && CanBeActive(lostControl_.Get()))
    activeControl_ = lostControl_;
  return activeControl_ && PassFocus(activeControl_->WindowHandle());
}

void TCustomForm::WndProc(TMessage& message) {
  if (message.Msg == WM_SETFOCUS && PassFocusOn()) return;
  Inherited::WndProc(message);
}

bool TCustomForm::IsLedBy(const std::function<void()>& tell) {
  const Alive alive(this);
  const ObjectLink from(activeControl_);
  chosen_ = nullptr;
  try {
    const ScopedValue asks(asking_, this);
    tell();
  } catch (...) {
    // Unless he types in another window.
    if (alive && Active()) TypeAnew();
    throw;
  }
  if (!alive) return true;
  if (activeControl_ != from.Get()) return activeControl_ != nullptr;
  if (!from || !chosen_ || !chosen_->ContainsControl(from.Get())) return false;
  TypeAnew();
  return true;
}

void TCustomForm::FocusControl(TWinControl* control) {
  if (!CanFocus()) RefuseFocus();
  const ObjectLink target(control);
  const bool wasActive = Active();
  const bool wasLeft = activeControl_ != control;
  const HWND ahead = GetNextActiveWindow();
  SetActiveControl(control == this ? nullptr : control);
  // Who leaves or enters a field has opened another window.
  if (ahead == WindowHandle() && GetNextActiveWindow() != ahead) return;
  // One that has come by itself takes it along.
  if (!target || (!wasActive && GetNextActiveWindow() == WindowHandle())) return;
  if (!KeepKeyboard(Handle()) && !wasActive) SetActiveWindow(Handle());
  // A toolbar's field has heard that it is left, and its program has led back to it.
  if (wasActive && wasLeft && IsTypedOnBar()) return;
  // Who has it already keeps it, whoever had it before.
  if (target && activeControl_ == target.Get())
    ::SetFocus(target->Focused() ? GetFocus() : target->Handle());
}

bool TCustomForm::LeaveControl(TWinControl* control, TWinControl* below) {
  const ObjectLink target(below);
  const ObjectLink old(control);
  for (TWinControl* leaving = control;
       leaving && leaving != this && !leaving->ContainsControl(below);) {
    const ObjectLink<TWinControl> parent(leaving->Parent());
    const ObjectLink left(leaving);
    focusedControl_ = leaving->Parent();
    try {
      leaving->Perform(CM_EXIT);
    } catch (...) {
      // It keeps the focus: its value was refused. A table may have closed the cell.
      const ObjectLink keeper(old && old->CanFocus() ? old.Get() : left.Get());
      if (keeper && keeper->CanFocus()) {
        focusedControl_ = keeper.Get();
        activeControl_ = keeper.Get();
        if (Active()) {
          ::SetFocus(keeper->Handle());
          if (keeper) TypeAnew();
        }
      }
      throw;
    }
    if (!target || focusedControl_ != parent.Get()) return false;
    // A handler has led back to the one around it.
    if (parent && parent != below && activeControl_ == parent.Get()) return false;
    leaving = parent.Get();
  }
  return true;
}

void TCustomForm::EnterControl(TWinControl* control) {
  const ObjectLink target(control);
  TWinControl* at = focusedControl_ ? focusedControl_.Get() : this;
  while (target && at != control) {
    TWinControl* next = control;
    while (next->Parent() && next->Parent() != at) next = next->Parent();
    focusedControl_ = next;
    // Its handler may switch it off and on, while it fills a list.
    static const TWinControl* hearing = nullptr;
    if (next != hearing) {
      const ScopedValue telling(hearing, next);
      next->Perform(CM_ENTER);
    }
    if (focusedControl_ != next) return;
    at = next;
  }
}

bool TCustomForm::SetFocusedControl(TWinControl* control) {
  if (IsIn(csDestroying)) return true;
  const ObjectLink target(control);
  if (focusedControl_ != control) {
    // While a control gets another window, the focus only seems to go.
    for (TWinControl* at = focusedControl_.Get(); at; at = at->Parent())
      if (at->recreating_) return false;
  }
  if (control != this)
    activeControl_ = control;
  else if (activeControl_ && !CanBeActive(activeControl_.Get()))
    lostControl_ = std::exchange(activeControl_, nullptr);  // hidden while it was being focused
  if (focusedControl_ != control) {
    // Who leaves another one for it shows a box: nobody has been there yet.
    if (control->ControlState().Has(csFocusing)) return false;
    control->PutState(csFocusing, true);
    bool left = false;
    Finally([&] { left = LeaveControl(focusedControl_.Get(), control); },
            [&] {
              if (target) target->PutState(csFocusing, false);
            });
    if (!left || !target) return false;
    EnterControl(control);
    if (!target || (focusedControl_ != control && control != this)) return false;
    Perform(CM_FOCUSCHANGED, 0, reinterpret_cast<LPARAM>(control));
    if (target && target->Parent()) target->Parent()->ShowControl(target.Get());
  }
  return bool(target);
}

void TCustomForm::DefocusControl(TWinControl* control, bool removing) {
  if (control == this) return;
  if (removing && control->ContainsControl(focusedControl_.Get()))
    focusedControl_ = control->Parent();
  if (activeControl_ && control->ContainsControl(activeControl_.Get())) {
    // Who was on the way to it enters it when it is there again.
    activeControl_->PutState(csFocusing, false);
    lostControl_ = removing ? control->Parent() : activeControl_.Get();
    activeControl_ = nullptr;
  }
  // The keyboard may be with something else: a field of a toolbar.
  const HWND window = control->WindowHandle();
  const HWND focus = GetFocus();
  if (focus && !IsIn(csDestroying) && (window == focus || IsChild(window, focus)))
    PassFocus(Handle());
}

// Who opens it next begins where it does, not at the button by which it was left. The main window
// only waits for a while, for a dialog or beside the clock.
void TCustomForm::BeginAnew() {
  const bool hasFirst = firstControl_ && CanBeActive(firstControl_.Get());
  activeControl_ = hasFirst ? firstControl_.Get() : nullptr;
  focusedControl_ = lostControl_ = nullptr;
  ReturnFocus(WindowHandle());
  Perform(CM_FOCUSCHANGED);  // nobody has it
}

void TCustomForm::ReplaceActiveControl(TWinControl* former, TWinControl* next) {
  if (next && CanBeActive(next) && former->ContainsControl(activeControl_.Get()))
    activeControl_ = next;
}

namespace {

// Another window of the program that somebody works in next, not one that stands before this one:
// a drop-down, a dialog.
bool IsLeftFor(const TCustomForm* form, HWND next) {
  if (form->IsModal() || !form->Visible() || !form->Enabled() ||
      !IsWindowEnabled(form->WindowHandle()) || !FindControl(next))
    return false;
  if ((GetWindowStyle(next) & WS_CAPTION) == WS_CAPTION) return true;
  while (next && next != form->WindowHandle()) next = GetOwner(next);
  return !next;
}

}  // namespace

void TCustomForm::ActivateMessage(TMessage& message) {
  const bool active = LoWord(message.WParam) != WA_INACTIVE;
  if (!active && !recreating_ && IsLeftFor(this, ParamToWindow(message.LParam))) TakeWhatIsRight();
  // One whose value was refused while its window was undocked has left with that.
  if (active)
    for (ObjectLink<TWinControl>* control : {&activeControl_, &focusedControl_})
      if (*control && GetParentForm(control->Get()) != this) *control = nullptr;
  if (active && !activeControl_) {
    // Where it was lost it comes back to, or else nowhere: the next letters are not another's.
    const ObjectLink control(lostControl_ ? lostControl_.Get()
                                          : FindNextControl(nullptr, true, true, false));
    TakePlace(control.Get(), false);
    if (control && CanBeActive(control.Get())) activeControl_ = control.Get();
  }
  DefaultHandler(message);
  SendMessage(WindowHandle(), active ? CM_ACTIVATE : CM_DEACTIVATE);
}

namespace {

// A box that its handler opens only borrows the keyboard: it would open for ever, or leave the
// program with the wrong word.
void TellActive(TCustomForm* form, bool isActive, const std::function<void()>& tell) {
  static const TCustomForm* entered = nullptr;
  static const TCustomForm* left = nullptr;
  const bool isLent = entered == form && (isActive || !IsWindowEnabled(form->WindowHandle()));
  if (isLent || left == form) return;
  const ScopedValue telling(isActive ? entered : left, form);
  tell();
}

}  // namespace

// Where somebody types the keyboard stays until the handler that shows this one has ended, or for
// good. The program hears at once that the form is active.
void TCustomForm::ActivateAhead() {
  if (!HandleAllocated() || Active() || GetNextActiveWindow() != WindowHandle()) return;
  // Behind what gives it the keyboard.
  EventLoop::Instance().PostOnce(EventLoop::Callback::Of<&TCustomForm::IsNotAhead>(this));
  if (!std::exchange(isActiveAhead_, true)) TellActive(this, true, [this] { Activate(); });
}

void TCustomForm::IsNotAhead() {
  if (std::exchange(isActiveAhead_, false)) TellActive(this, false, [this] { Deactivate(); });
}

// An action has its shortcut also where no menu shows it.
bool TCustomForm::IsShortCut(TMessage& message) {
  if (menu_ && menu_->IsShortCut(message)) return true;
  const TShortCut shortCut =
      ::ShortCut(static_cast<std::uint16_t>(message.WParam), KeyboardShiftState());
  std::vector<TCustomActionList*> lists;
  for (int i = 0; i < ComponentCount(); ++i)
    if (auto* actions = Cast<TCustomActionList>(Components(i))) lists.push_back(actions);
  for (TCustomActionList* list : Living(lists))
    if (list->IsShortCut(shortCut)) return true;
  return false;
}

bool TCustomForm::HandleDialogKey(TMessage& message) {
  if (GetKeyState(VK_MENU) < 0) return false;
  switch (message.WParam) {
    case VK_TAB:
      if (GetKeyState(VK_CONTROL) < 0) return false;
      // From where the keyboard was lost, if it was.
      SelectNext(activeControl_ ? activeControl_.Get() : lostControl_.Get(),
                 GetKeyState(VK_SHIFT) >= 0, true);
      return true;
    case VK_LEFT:
    case VK_UP:
    case VK_RIGHT:
    case VK_DOWN:
      if (!activeControl_ || !activeControl_->Parent()) return false;
      activeControl_->Parent()->SelectNext(
          activeControl_.Get(), message.WParam == VK_RIGHT || message.WParam == VK_DOWN, false);
      return true;
    default:
      return false;
  }
}

void TCustomForm::Dispatch(TMessage& message) {
  if (message.Msg != CM_DIALOGCHAR && menu_ && menu_->HandleFormMessage(message)) return;
  switch (message.Msg) {
    case WM_CLOSE:
      return Close();
    case WM_ACTIVATE:
      return ActivateMessage(message);
    case WM_GETMINMAXINFO: {
      Inherited::Dispatch(message);
      auto& info = *reinterpret_cast<TMinMaxInfo*>(message.LParam);
      ApplyConstraints(info.MinTrackSize.X, info.MinTrackSize.Y);
      ApplyConstraints(info.MaxTrackSize.X, info.MaxTrackSize.Y);
      return;
    }
    case CM_ACTIVATE:
      return std::exchange(isActiveAhead_, false) ? void()
                                                  : TellActive(this, true, [this] { Activate(); });
    case CM_DEACTIVATE:
      return TellActive(this, false, [this] { Deactivate(); });
    case CM_SHOWINGCHANGED:
      return ShowingChanged();
    case CM_RELEASE:
      return ObjectLife::End(this);
    case CM_DIALOGKEY:
      if (HandleDialogKey(message)) {
        message.Result = 1;
        return;
      }
      Inherited::Dispatch(message);
      // Where no pages take it, Ctrl+Tab leaves a text that takes Tab itself. A form that stands on
      // a page leaves it to the pages around it.
      if (Parent() || message.Result != 0 || message.WParam != VK_TAB ||
          GetKeyState(VK_CONTROL) >= 0)
        return;
      message.Result = 1;
      return SelectNext(activeControl_.Get(), GetKeyState(VK_SHIFT) >= 0, true);
    case CM_DIALOGCHAR: {
      // The menu's letters come after those of the controls.
      Inherited::Dispatch(message);
      if (message.Result == 0 && menu_) menu_->HandleFormMessage(message);
      return;
    }
    case WM_HELP:
      // The nearest topic around the keyboard.
      for (TControl* at = activeControl_ ? activeControl_.Get() : this; at; at = at->Parent())
        if (at->HelpContext()) return Application()->OnHelp({.Context = at->HelpContext()});
      return;
    case CM_TEXTCHANGED:
      return;
    case CM_PARENTFONTCHANGED:
    case CM_PARENTCOLORCHANGED:
      return Parent() ? Inherited::Dispatch(message) : void();
    case WM_WINDOWPOSCHANGED: {
      const auto* pos = reinterpret_cast<const TWindowPos*>(message.LParam);
      constexpr std::uint32_t kStays = SWP_NOMOVE | SWP_NOSIZE;
      const bool moved = pos && (pos->Flags & kStays) != kStays;
      Inherited::Dispatch(message);
      return NotePlace(moved);
    }
    case WM_SIZE:
      // A hidden one waits for it.
      if (IsWindowVisible(WindowHandle()))
        windowState_ = message.WParam == SIZE_MAXIMIZED   ? wsMaximized
                       : message.WParam == SIZE_MINIMIZED ? wsMinimized
                                                          : wsNormal;
      return Inherited::Dispatch(message);
    default:
      Inherited::Dispatch(message);
  }
}
