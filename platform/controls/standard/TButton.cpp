#include "TButton.h"

#include "ControlItems.h"
#include "DrawText.h"
#include "FinishTyping.h"
#include "Guards.h"
#include "Input.h"
#include "LooksEnabled.h"
#include "MessageLoop.h"
#include "MousePress.h"
#include "ObjectLink.h"
#include "ParentGround.h"
#include "Published.h"
#include "SavedDC.h"
#include "Store.h"
#include "Surely.h"
#include "TAction.h"
#include "TFont.h"
#include "TPopupMenu.h"
#include "Theme.h"
#include "WindowPainting.h"

void TButtonControl::Create(TComponent* owner) {
  Inherited::Create(owner);
  // The native part reports the clicks.
  SetControlStyle({csSetCaption, csDoubleClicks});
  SetTabStop(true);
}

void TButtonControl::Click() {
  if (!ClicksDisabled()) Inherited::Click();
}

void TButtonControl::SetPressed(bool value) {
  if (Store(pressed_, value)) Invalidate();
}

void TButtonControl::NotifyClick(int kind) {
  const WPARAM notice = MakeLong(0, kind);
  if (Parent())
    SendMessage(Parent()->Handle(), WM_COMMAND, notice,
                static_cast<LPARAM>(HandleToParam(WindowHandle())));
  else
    Perform(CN_COMMAND, notice, static_cast<LPARAM>(HandleToParam(WindowHandle())));
}

bool TButtonControl::TellsDoubleClicks() const {
  const std::uint32_t type = GetWindowStyle(WindowHandle()) & BS_TYPEMASK;
  return type == BS_RADIOBUTTON || type == BS_OWNERDRAW;
}

bool TButtonControl::IsOwnerDrawn() const {
  return (GetWindowStyle(WindowHandle()) & BS_TYPEMASK) == BS_OWNERDRAW;
}

ClassRef<TControlActionLink> TButtonControl::GetActionLinkClass() {
  return TButtonActionLink::Class();
}

void TButtonControl::ActionChange(TObject* sender, bool checkDefaults) {
  Inherited::ActionChange(sender, checkDefaults);
  auto* action = Cast<TCustomAction>(sender);
  if (!action || (checkDefaults && Checked())) return;
  const ScopedCount quiet(clicksDisabled_);
  SetChecked(action->Checked());
}

bool TButtonActionLink::IsCheckedLinked() {
  return Inherited::IsCheckedLinked() && static_cast<TButtonControl*>(client_)->Checked() ==
                                             static_cast<TCustomAction*>(Action())->Checked();
}

void TButtonActionLink::SetChecked(bool value) {
  auto* button = static_cast<TButtonControl*>(client_);
  const ScopedCount quiet(button->clicksDisabled_);
  button->SetChecked(value);
}

namespace {

bool Cancels(const TButton* button) {
  return button && (button->Cancel() || button->ModalResult() == mrCancel);
}

// What was typed just before a key may be what enables the button, as before a press.
void AskBeforeKey(TButton* button) {
  const Alive alive(button);
  TCustomForm* const form = GetParentForm(button);
  if (form && button->Showing() && !button->Enabled() && !Cancels(button)) FinishTypingIn(form);
  if (alive) button->InitiateAction();
}

// By who heard that a field is left; a dialog shows a moment longer.
bool IsInClosedForm(TWinControl* button) {
  const TCustomForm* form = GetParentForm(button);
  return !IsWindowVisible(button->WindowHandle()) ||
         (form && form->IsModal() && form->ModalResult() != mrNone);
}

// A refused entry, or a field that leads back as it is left, holds nobody back who cancels.
bool TakesPress(TButtonControl* button) {
  if (!Cancels(Cast<TButton>(button))) return button->FocusByPress();
  Surely([button] {
    try {
      if (TCustomForm* form = GetParentForm(button)) form->FinishActiveEditor();
    } catch (const RefusedEntry&) {
      return;
    }
    if (!button->IsDying()) button->FocusByPress();
  });
  return true;
}

}  // namespace

void TButtonControl::DefaultHandler(TMessage& message) {
  switch (message.Msg) {
    case WM_LBUTTONDOWN:
    case WM_LBUTTONDBLCLK: {
      const LeftPress press;
      if (!TakesPress(this) || IsDying() || !Enabled()) return;
      // A question on the way here had the release.
      if (press.IsOver()) return IsInClosedForm(this) ? void() : NotifyClick();
      if (message.Msg == WM_LBUTTONDBLCLK && TellsDoubleClicks()) {
        NotifyClick(BN_DOUBLECLICKED);
        if (IsDying()) return;
      }
      holding_ = true;
      SetMouseCapture(true);
      return SetPressed(true);
    }
    case WM_MOUSEMOVE:
      if (holding_) SetPressed(PtInRect(ClientRect(), ParamToPoint(message.LParam)));
      return;
    case WM_LBUTTONUP: {
      if (!holding_) return;
      const bool inside = pressed_ && PtInRect(ClientRect(), ParamToPoint(message.LParam));
      holding_ = false;
      SetPressed(false);
      SetMouseCapture(false);
      if (inside) NotifyClick();
      return;
    }
    case WM_CAPTURECHANGED:
      if (std::exchange(holding_, false)) SetPressed(false);
      break;
    case WM_KILLFOCUS:
      // Tab was pressed while the mouse or Space held the button.
      SetPressed(false);
      if (std::exchange(holding_, false)) SetMouseCapture(false);
      if (IsDying()) return;
      break;
    case WM_KEYDOWN:
      if (message.WParam == VK_SPACE && Enabled() && !IsScanned()) return SetPressed(true);
      break;
    case WM_KEYUP:
      if (message.WParam != VK_SPACE || !pressed_) break;
      SetPressed(false);
      return NotifyClick();
    case BM_GETCHECK:
      message.Result = Checked();
      return;
    case BM_SETCHECK:
      return Invalidate();
    case BM_CLICK:
      return NotifyClick();
    case BM_GETSTATE:
      message.Result = pressed_ ? 4 : 0;
      return;
    case BM_SETSTATE:
      return SetPressed(message.WParam != 0);
    default:
      break;
  }
  Inherited::DefaultHandler(message);
}

void TButtonControl::Dispatch(TMessage& message) {
  switch (message.Msg) {
    case CM_ACTSONPRESS:
      // It takes the keyboard, or asks at the click.
      if (message.WParam && CanFocus() && !Cancels(Cast<TButton>(this)))
        message.Result = kTakesKeyboard;
      return;
    case WM_PAINT:
    case WM_PRINTCLIENT:
      return PaintMessage(message);
    case WM_ERASEBKGND:
      // The parent's ground comes with the rest.
      if (!Parent() || IsOwnerDrawn()) return Inherited::Dispatch(message);
      message.Result = 1;
      return;
    case WM_SETFOCUS:
    case WM_KILLFOCUS:
      Inherited::Dispatch(message);
      return Invalidate();
    case CM_MOUSEENTER:
    case CM_MOUSELEAVE:
      hot_ = message.Msg == CM_MOUSEENTER;
      Invalidate();
      return Inherited::Dispatch(message);
    case CN_COMMAND:
      if (HiWord(message.WParam) == BN_CLICKED) Click();
      return;
    default:
      Inherited::Dispatch(message);
  }
}

void TButtonControl::PaintMessage(TMessage& message) {
  PaintOn(message, WindowHandle(), [this](HDC dc, const TRect&) {
    if (IsDying()) return;
    TOwnerDrawState state;
    state.Put(odSelected, pressed_);
    state.Put(odFocused, Focused());
    state.Put(odDisabled, !LooksEnabled(this));
    TDrawItem item{WindowHandle(), dc, ClientRect(), 0, state, false};
    if (!IsOwnerDrawn())
      PaintButton(dc, item.Rect, state);
    else if (Parent())
      SendMessage(Parent()->Handle(), WM_DRAWITEM, 0, reinterpret_cast<LPARAM>(&item));
    else
      Perform(CN_DRAWITEM, 0, reinterpret_cast<LPARAM>(&item));
  });
}

std::span<const Published> TButton::PublishedItems() {
  static constexpr auto items = WithWindowItems<TButton>({
      PROPERTY(Action),
      PROPERTY(Cancel).Default(false),
      PROPERTY(Caption),
      PROPERTY(Default).Default(false),
      MEMBER(Font).Stored<&TButton::IsFontStored>(),
      PROPERTY(ModalResult).Default(0),
      PROPERTY(TabStop).Default(true),
      PROPERTY(WordWrap).Default(false),
  });
  return items;
}

void TButton::Create(TComponent* owner) {
  Inherited::Create(owner);
  SetBounds(0, 0, 75, 25);
}

void TButton::CreateParams(TCreateParams& params) {
  Inherited::CreateParams(params);
  params.Style |= default_ ? BS_DEFPUSHBUTTON : BS_PUSHBUTTON;
}

void TButton::CreateWnd() {
  Inherited::CreateWnd();
  active_ = default_;
}

void TButton::Click() {
  const ScopedValue cancelled(cancelledForm, Cancels(this) ? GetParentForm(this) : cancelledForm);
  const ObjectLink form(modalResult_ == mrNone ? nullptr : GetParentForm(this));
  if (!form) return Inherited::Click();
  const TModalResult former = form->ModalResult();
  form->SetModalResult(modalResult_);
  try {
    Inherited::Click();
  } catch (...) {
    // What it was to do is not done: the form stays open.
    if (form) form->SetModalResult(former);
    throw;
  }
}

// The focus stays where somebody types. What stands there counts from now on, as it does when the
// mouse moves the focus here; a refused entry raises, and nothing is clicked.
void TButton::ClickUnfocused() {
  const Alive alive(this);
  TCustomForm* const form = GetParentForm(this);
  // OK may still be at work, and this one stop it.
  const bool wasClosed = IsInClosedForm(this);
  if (form && !Cancels(this)) FinishTypingIn(form);
  if (alive && TWinControl::CanFocus() && (wasClosed || !IsInClosedForm(this))) Click();
}

void TButton::SetDefault(bool value) {
  if (!Store(default_, value)) return;
  if (!HandleAllocated()) return;
  if (TCustomForm* form = GetParentForm(this))
    form->Perform(CM_FOCUSCHANGED, 0, reinterpret_cast<LPARAM>(form->ActiveControl()));
}

void TButton::SetWordWrap(bool value) {
  if (Store(wordWrap_, value)) Invalidate();
}

void TButton::SetButtonStyle(bool isDefault) {
  if (Store(active_, isDefault)) Invalidate();
}

void TButton::Dispatch(TMessage& message) {
  switch (message.Msg) {
    case WM_KEYDOWN:
    case WM_KILLFOCUS:
      isTypedOn_ = message.Msg == WM_KEYDOWN;
      return Inherited::Dispatch(message);
    case CM_DIALOGKEY: {
      // A code that is scanned here was meant for a field. A scanner's Tab may lead here, though.
      const bool isCode = isTypedOn_ && IsScanned();
      const bool enter = message.WParam == VK_RETURN && active_ && !isCode;
      const bool escape = message.WParam == VK_ESCAPE && cancel_;
      if ((!enter && !escape) || !KeyboardShiftState().IsEmpty())
        return Inherited::Dispatch(message);
      AskBeforeKey(this);
      if (!TWinControl::CanFocus()) return Inherited::Dispatch(message);
      message.Result = 1;
      return ClickUnfocused();
    }
    case CM_DIALOGCHAR:
      if (!IsAccel(static_cast<int>(message.WParam), Caption()))
        return Inherited::Dispatch(message);
      AskBeforeKey(this);
      // The letter works also where the focus cannot go.
      if (!TWinControl::CanFocus()) return Inherited::Dispatch(message);
      message.Result = 1;
      return ClickUnfocused();
    case CM_FOCUSCHANGED: {
      // Another button with the focus takes the default look.
      auto* focused = reinterpret_cast<TWinControl*>(message.LParam);
      SetButtonStyle(Is<TButton>(focused) ? focused == this : default_);
      return Inherited::Dispatch(message);
    }
    default:
      Inherited::Dispatch(message);
  }
}

void TButton::PaintButton(HDC dc, const TRect& rect, TOwnerDrawState state) {
  const HTHEME theme = OpenThemeData("Button");
  const int look = state.Has(odDisabled)   ? 4
                   : state.Has(odSelected) ? 3
                   : IsHot()               ? 2
                   : active_               ? 5
                                           : 1;
  PaintParentGround(this, dc, rect);
  DrawThemeBackground(theme, dc, BP_PUSHBUTTON, look, rect);
  if (state.Has(odFocused)) DrawThemeBackground(theme, dc, BP_FOCUSRING, 1, rect);
  PaintContent(dc, rect);
}

void TButton::PaintContent(HDC dc, const TRect& rect) {
  const SavedDC saved(dc);
  SelectObject(dc, Font()->Handle());
  SetBkMode(dc, TRANSPARENT);
  SetTextColor(dc, ColorToRGB(LooksEnabled(this) ? Font()->Color() : clGrayText));
  TRect text = rect;
  InflateRect(text, -4, -2);
  if (!wordWrap_) {
    DrawText(dc, Caption(), text, DT_SINGLELINE | DT_CENTER | DT_VCENTER | DT_END_ELLIPSIS);
    return;
  }
  TRect size = text;
  DrawText(dc, Caption(), size, DT_WORDBREAK | DT_CALCRECT);
  text.Top += std::max(0, (text.Height() - size.Height()) / 2);
  DrawText(dc, Caption(), text, DT_WORDBREAK | DT_CENTER);
}
