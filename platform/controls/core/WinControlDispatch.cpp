#include "TWinControl.h"

#include "Clipping.h"
#include "FieldFrame.h"
#include "Fills.h"
#include "FinishTyping.h"
#include "Guards.h"
#include "TBrush.h"
#include "TCustomForm.h"
#include "TFont.h"
#include "TScreen.h"
#include "WindowPainting.h"

// Messages on their way through a window control.

namespace {

// Outside of forms, as on a floating toolbar, controls are entered and left with the keyboard.
void TellAround(TWinControl* control, std::uint32_t message, HWND other) {
  // What drops down from it, or another program, has the keyboard only for a while.
  if (!other) return;
  if (GetOwner(GetTopLevelWindow(other)) == GetTopLevelWindow(control->WindowHandle())) return;
  ObjectLink<TWinControl> at(control);
  while (at && other != at->WindowHandle() && !IsChild(at->WindowHandle(), other)) {
    const ObjectLink<TWinControl> parent(at->Parent());
    at->Perform(message);
    at = parent;
  }
}

}  // namespace

void TWinControl::WndProc(TMessage& message) {
  switch (message.Msg) {
    case WM_SETFOCUS:
      if (TCustomForm* form = GetParentForm(this); !form)
        TellAround(this, CM_ENTER, HWND(message.WParam));
      else if (!form->SetFocusedControl(this))
        return;
      break;
    case WM_KILLFOCUS:
      if (ControlState().Has(csFocusing)) return;
      Inherited::WndProc(message);
      if (!IsDying() && !GetParentForm(this)) TellAround(this, CM_EXIT, HWND(message.WParam));
      return;
    case WM_NCHITTEST: {
      Inherited::WndProc(message);
      const TPoint point = ParamToPoint(message.LParam);
      // Where a child without a window lies, the mouse is in the client area.
      if (message.Result == HTTRANSPARENT && ControlAtPos(ScreenToClient(point), false))
        message.Result = HTCLIENT;
      return;
    }
    default:
      if (message.Msg >= WM_MOUSEFIRST && message.Msg <= WM_MOUSELAST &&
          message.Msg != WM_MOUSEWHEEL && ForwardMouseToChild(message))
        return;
  }
  Inherited::WndProc(message);
}

void TWinControl::Dispatch(TMessage& message) {
  switch (message.Msg) {
    case WM_PAINT:
      return PaintHandler(message);
    case WM_PRINTCLIENT:
      return PaintHandler(message);
    case WM_ERASEBKGND:
      return EraseMessage(message);
    case WM_SETCURSOR:
      return CursorMessage(message);
    case WM_WINDOWPOSCHANGED:
      return PosChangedMessage(message);
    case WM_SIZE: {
      DefaultHandler(message);
      Realign();
      if (!IsDying() && !IsIn(csLoading)) Resize();
      return;
    }
    case WM_NCCALCSIZE: {
      DefaultHandler(message);
      auto& rect = reinterpret_cast<TNcCalcSize*>(message.LParam)->Rect;
      InflateRect(rect, -borderWidth_, -borderWidth_);
      return;
    }
    case WM_NCPAINT:
      DefaultHandler(message);
      return PaintBorder();

    case WM_KEYDOWN:
    case WM_SYSKEYDOWN:
      if (!DoKeyDown(message)) DefaultHandler(message);
      return;
    case WM_KEYUP:
    case WM_SYSKEYUP:
      if (!DoKeyUp(message)) DefaultHandler(message);
      return;
    case WM_CHAR:
      if (!DoKeyPress(message)) DefaultHandler(message);
      return;
    case CN_KEYDOWN:
    case CN_SYSKEYDOWN:
      return DialogKey(message);
    case CN_CHAR:
    case CN_SYSCHAR:
      return DialogChar(message);
    case CM_CHILDKEY:
      if (Parent()) message.Result = Parent()->Perform(CM_CHILDKEY, message.WParam, message.LParam);
      return;
    case CM_DIALOGKEY:
    case CM_DIALOGCHAR:
    case CM_FOCUSCHANGED:
      return Broadcast(message);
    case CM_WANTSPECIALKEY:
      return;
    case CM_ACTSONPRESS:
      if (!tabStop_ || !CanFocus()) return Inherited::Dispatch(message);
      message.Result = message.WParam ? kTakesKeyboard : 0;
      return;
    case CM_ENTER:
      return DoEnter();
    case CM_EXIT:
      return DoExit();

    case WM_COMMAND:
      if (TWinControl* child = FindControl(ParamToWindow(message.LParam)))
        message.Result = child->Perform(CN_COMMAND, message.WParam, message.LParam);
      else
        DefaultHandler(message);
      return;
    case WM_CTLCOLOREDIT:
    case WM_CTLCOLORLISTBOX:
    case WM_CTLCOLORBTN:
    case WM_CTLCOLORSTATIC:
    case WM_CTLCOLORSCROLLBAR:
    case WM_HSCROLL:
    case WM_VSCROLL:
      if (TWinControl* child = FindControl(ParamToWindow(message.LParam)); child && child != this)
        message.Result = child->Perform(CN_BASE + message.Msg, message.WParam, message.LParam);
      else
        DefaultHandler(message);
      return;
    case CN_CTLCOLOREDIT:
    case CN_CTLCOLORLISTBOX:
    case CN_CTLCOLORBTN:
    case CN_CTLCOLORSTATIC:
    case CN_CTLCOLORSCROLLBAR:
      return ColorMessage(message);
    case WM_DRAWITEM:
    case WM_MEASUREITEM:
      return ReflectItem(message);

    case CM_INVALIDATE:
      if (!handle_) return;
      if (Parent()) Parent()->Perform(CM_INVALIDATE, 1);
      if (message.WParam != 0) return;
      InvalidateRect(handle_, nullptr, !ControlStyle().Has(csOpaque));
      return;
    case CM_VISIBLECHANGED: {
      if (!Visible())
        if (TCustomForm* form = GetParentForm(this)) form->DefocusControl(this, false);
      return UpdateControlState();
    }
    case CM_SHOWINGCHANGED:
      ShowWindow(handle_, showing_ ? SW_SHOWNA : SW_HIDE);
      return;
    case CM_ENABLEDCHANGED: {
      if (!Enabled())
        if (TCustomForm* form = GetParentForm(this)) form->DefocusControl(this, false);
      // A press that ends by it may run a handler that changes it back.
      for (int i = 0; i < 2 && handle_; ++i) EnableWindow(handle_, Enabled());
      if (handle_) RedrawWindow(handle_, nullptr, {}, RDW_INVALIDATE | RDW_ERASE | RDW_FRAME);
      // They look as their parent does.
      return NotifyControls(CM_ENABLEDCHANGED);
    }
    case CM_COLORCHANGED:
      if (brush_) brush_->SetColor(Color());
      Inherited::Dispatch(message);
      if (handle_) RedrawWindow(handle_, nullptr, {}, RDW_FRAME | RDW_INVALIDATE);
      return NotifyControls(CM_PARENTCOLORCHANGED);
    case CM_PARENTCOLORCHANGED: {
      const TColor own = Color();
      Inherited::Dispatch(message);
      if (IsDying()) return;
      // Also with a colour of its own it may have round corners.
      Invalidate();
      InvalidateFieldFrame(handle_);
      return ParentBackground() && Color() == own ? NotifyControls(CM_PARENTCOLORCHANGED) : void();
    }
    case CM_FONTCHANGED: {
      Inherited::Dispatch(message);
      if (handle_) Perform(WM_SETFONT, Font()->Handle().Value(), 0);
      // One layout for all that get another size.
      DisableAlign();
      return Finally([this] { NotifyControls(CM_PARENTFONTCHANGED); }, [this] { EnableAlign(); });
    }
    case CM_SHOWHINTCHANGED:
      return NotifyControls(CM_PARENTSHOWHINTCHANGED);
    case CM_BIDIMODECHANGED:
      Inherited::Dispatch(message);
      return NotifyControls(CM_PARENTBIDIMODECHANGED);
    case CM_CTL3DCHANGED:
      Invalidate();
      return NotifyControls(CM_PARENTCTL3DCHANGED);
    case CM_PARENTCTL3DCHANGED:
      if (parentCtl3D_ && Parent()) {
        SetCtl3D(Parent()->Ctl3D());
        parentCtl3D_ = true;
      }
      return;
    case CM_BORDERCHANGED:
      if (handle_) {
        RefreshFrame(handle_);
        Invalidate();
      }
      return Realign();
    case CM_RECREATEWND:
      return Recreate();
    case WM_SYSCOLORCHANGE:
      message.Result = Perform(CM_SYSCOLORCHANGE);
      return;
    case CM_SYSCOLORCHANGE:
      Invalidate();
      return NotifyControls(CM_SYSCOLORCHANGE);
    case WM_WININICHANGE:
      message.Result = Perform(CM_WININICHANGE, message.WParam, message.LParam);
      return;
    case CM_WININICHANGE:
      return Broadcast(message);
    default:
      Inherited::Dispatch(message);
  }
}

void TWinControl::Recreate() {
  // Whoever ends the window makes the next one, or none.
  if (ControlState().Has(csDestroyingHandle)) return;
  const ObjectLink focused(FindControl(GetFocus()));
  const bool hadFocus = ContainsControl(focused.Get());
  const bool wasActive = GetActiveWindow() == handle_;
  const ScopedValue recreating(recreating_, true);
  // An event of its making may change how it has to be made.
  const bool isAwaited = ControlState().Has(csCreating);
  DestroyHandle();
  if (showing_) UpdateControlState();
  if (isAwaited && !IsDying()) HandleNeeded();
  if (hadFocus && focused && focused->handle_)
    ::SetFocus(focused->handle_);
  else if (wasActive && handle_)
    SetActiveWindow(handle_);  // a field of a toolbar has the keyboard again
}

void TWinControl::PaintBorder() {
  if (borderWidth_ == 0) return;
  const HDC dc = GetWindowDC(handle_);
  const TRect window = GetWindowRect(handle_);
  TRect client = GetClientRect(handle_);
  MapWindowPoints(handle_, {}, client);
  OffsetRect(client, -window.Left, -window.Top);
  ExcludeClipRect(dc, client);
  InflateRect(client, borderWidth_, borderWidth_);
  FillRect(dc, client, Brush()->Handle());
  ReleaseDC(handle_, dc);
}

void TWinControl::ReflectItem(TMessage& message) {
  const HWND window = message.Msg == WM_DRAWITEM
                          ? reinterpret_cast<TDrawItem*>(message.LParam)->Window
                          : reinterpret_cast<TMeasureItem*>(message.LParam)->Window;
  if (TWinControl* child = FindControl(window); child && child != this)
    message.Result = child->Perform(CN_BASE + message.Msg, message.WParam, message.LParam);
  else
    DefaultHandler(message);
}

void TWinControl::DefaultHandler(TMessage& message) {
  if (!handle_) return Inherited::DefaultHandler(message);
  if (defWndProc_)
    defWndProc_(handle_, message);
  else
    DefaultWindowProc(handle_, message);
  if (message.Msg == WM_SETTEXT) text_ = reinterpret_cast<const char*>(message.LParam);
}

void TWinControl::AdjustSize() {
  if (IsIn(csLoading)) return;
  Inherited::AdjustSize();
}
