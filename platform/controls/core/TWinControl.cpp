#include "TWinControl.h"

#include "Guards.h"
#include "Input.h"
#include "Living.h"
#include "Store.h"
#include "Surely.h"
#include "TBrush.h"
#include "TControlCanvas.h"
#include "TCustomForm.h"
#include "TFont.h"
#include "TScreen.h"

TWinControl* FindControl(HWND window) {
  return static_cast<TWinControl*>(GetWindowData(window));
}

TControl* FindDragTarget(TPoint screen, bool allowDisabled) {
  TWinControl* window = nullptr;
  for (HWND at = WindowFromPoint(screen); at && !window; at = GetParent(at))
    window = FindControl(at);
  if (!window) return nullptr;
  TControl* child =
      window->ControlAtPos(window->ScreenToClient(screen), allowDisabled, allowDisabled);
  return child ? child : window;
}

std::span<const Published> TWinControl::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(TabOrder).Default(-1),
  };
  return items;
}

void TWinControl::CreateParented(HWND parentWindow) {
  parentWindow_ = parentWindow;
  Create(nullptr);
}

void TWinControl::Destroy() {
  Surely([this] {
    if (TCustomForm* form = GetParentForm(this)) form->DefocusControl(this, true);
  });
  const std::vector<TControl*> guests = dockClients_;
  dockClients_ = {};
  for (TControl* client : guests) client->hostDockSite_ = nullptr;
  // Nobody sees it being taken apart.
  if (handle_ && Parent() && !Windows().empty()) ShowWindow(handle_, SW_HIDE);
  // One that is dying has this parent freed by a handler of its end.
  while (ControlCount() > 0) {
    TControl* child = Controls(ControlCount() - 1);
    child->IsDying() ? RemoveControl(child) : Surely([child] { ObjectLife::End(child); });
  }
  Surely([this] { DestroyHandle(); });
}

void TWinControl::FreeParts() {
  Free(brush_);
}

// --- Window ---

HWND TWinControl::Handle() {
  if (handle_) return handle_;
  // Handlers of OnResize may free this control while its window is made.
  const Alive alive(this);
  if (Parent()) Parent()->HandleNeeded();
  if (handle_ || !alive) return handle_;
  CreateHandle();
  // It had a window before, which went while the parent was hidden.
  if (handle_ && showing_) ShowWindow(handle_, SW_SHOWNA);
  return handle_;
}

void TWinControl::CreateHandle() {
  if (handle_) return;
  CreateWnd();
  if (Parent() && std::exchange(Parent()->newTopmost_, nullptr) != this)
    TakePlaceAmongSiblings();
  else if (Parent())
    Parent()->newTopmost_ = this;
}

// Below those that have a window already, as the order of the children says.
void TWinControl::TakePlaceAmongSiblings() {
  const auto& siblings = Parent()->Windows();
  HWND above;
  for (auto at = siblings.rbegin(); at != siblings.rend() && *at != this; ++at)
    if ((*at)->handle_) above = (*at)->handle_;
  if (above) StackWindow(handle_, above);
}

void TWinControl::CreateParams(TCreateParams& params) {
  params.WndParent = Parent() ? Parent()->Handle() : parentWindow_;  // may place this control
  params.Caption = text_.Get();
  params.Style = WS_CHILD | WS_CLIPSIBLINGS;
  if (ControlStyle().Has(csAcceptsControls)) {
    params.Style |= WS_CLIPCHILDREN;
    params.ExStyle |= WS_EX_CONTROLPARENT;
  }
  if (!Enabled()) params.Style |= WS_DISABLED;
  if (tabStop_) params.Style |= WS_TABSTOP;
  params.X = Left();
  params.Y = Top();
  params.Width = Width();
  params.Height = Height();
  params.WindowClass.Style = CS_VREDRAW | CS_HREDRAW | CS_DBLCLKS;
}

void TWinControl::CreateSubClass(TCreateParams& params, const std::string& className) {
  params.WinClassName = className;
  if (const TWindowClass* native = FindWindowClass(className)) {
    params.WindowClass.Style |= native->Style & ~(CS_VREDRAW | CS_HREDRAW);
    params.WindowClass.Procedure = native->Procedure;
  }
}

void TWinControl::CreateWnd() {
  TCreateParams params;
  CreateParams(params);
  if (!params.WndParent && (params.Style & WS_CHILD))
    throw EInvalidOperation("Control '" + Name() + "' has no parent window");
  defWndProc_ = params.WindowClass.Procedure;
  params.WindowClass.Procedure = WindowProcedure::Of<&TWinControl::MainWndProc>(this);
  const std::string caption = params.Caption;
  {
    // One that an event of another's making has asked for.
    const bool isWithin = ControlState().Has(csCreating);
    PutState(csCreating, true);
    const ScopeExit created([this, isWithin] { PutState(csCreating, isWithin); });
    CreateWindowHandle(params);
  }
  if (IsDying()) return;
  if (!handle_) throw EOutOfResources("The window of control '" + Name() + "' could not be made");
  text_ = caption;
  TakeFocusOver(std::exchange(formerHandle_, {}), handle_);
  if (Font()) Perform(WM_SETFONT, Font()->Handle().Value(), 1);
  // Alignment may have waited for a client area.
  if (ControlCount() > 0) Realign();
}

void TWinControl::CreateWindowHandle(const TCreateParams& params) {
  CreateWindowEx(params);  // MainWndProc notes the handle
}

void TWinControl::MainWndProc(HWND window, TMessage& message) {
  if (!handle_ && ControlState().Has(csCreating)) {
    handle_ = window;
    SetWindowData(window, this);
  }
  // Some of a dying control's parts are gone already, while a handler of others shows a box.
  const bool isLeftBlank =
      IsDying() && (message.Msg == WM_PAINT || message.Msg == WM_ERASEBKGND ||
                    message.Msg == WM_NCPAINT || message.Msg == WM_PRINTCLIENT);
  if (window != handle_ || isLeftBlank) return DefaultWindowProc(window, message);
  try {
    WindowProc()(message);
  } catch (...) {
    // Told once: the box that tells it has it painted again.
    const bool paints = message.Msg == WM_PAINT || message.Msg == WM_DRAWITEM;
    if (paints && std::exchange(paintingFailed_, true)) return;
    throw;
  }
  if (message.Msg != WM_NCDESTROY) return;
  TControlCanvas::ReleaseAllOf(window);
  SetWindowData(window, nullptr);
  if (handle_ == window) handle_ = {};
}

void TWinControl::DestroyHandle() {
  if (!handle_) return;
  const MessageScope memory;
  for (TWinControl* child : Living(Windows())) child->DestroyHandle();
  PutState(csDestroyingHandle, true);
  const ScopeExit destroyed([this] { PutState(csDestroyingHandle, false); });
  DestroyWnd();
}

void TWinControl::DestroyWnd() {
  // The window held the text; it must outlive it.
  if (!IsDying()) text_ = Text();
  DestroyWindowHandle();
}

void TWinControl::DestroyWindowHandle() {
  const HWND window = formerHandle_ = handle_;
  DestroyWindow(window);
  SetWindowData(window, nullptr);
  if (handle_ == window) handle_ = {};
}

void TWinControl::RecreateWnd() {
  const MessageScope scope;  // OnResize may free it meanwhile
  if (handle_) Perform(CM_RECREATEWND);
}

void TWinControl::SetParentWindow(HWND value) {
  if (Parent() || parentWindow_ == value) return;
  DestroyHandle();
  parentWindow_ = value;
  UpdateControlState();
}

void TWinControl::UpdateControlState() {
  TWinControl* top = this;
  while (top->Parent()) {
    top = top->Parent();
    if (!top->showing_) return;
  }
  if (Is<TCustomForm>(top) || top->parentWindow_) UpdateShowing();
}

void TWinControl::ShowChildren() {
  const bool areNew = std::ranges::none_of(Windows(), &TWinControl::HandleAllocated);
  // Made in their order, each lies above the ones before.
  const TWinControl* last = nullptr;
  const ScopedValue topmost(newTopmost_, last);
  for (TWinControl* child : Living(Windows())) {
    if (areNew && newTopmost_ == last) newTopmost_ = child;
    child->UpdateShowing();
    last = child;
  }
}

void TWinControl::UpdateShowing() {
  const auto isToShow = [this] { return Visible() && !IsIn(csDestroying) && !IsIn(csReading); };
  const bool isAnew = isToShow() && !handle_ && showing_;
  const Alive alive(this);  // what shows may free itself or others
  if (isToShow()) {
    // Its own events may ask for another one.
    constexpr int kMostWindows = 10;
    for (int i = 0; alive && !handle_ && i < kMostWindows; ++i) CreateHandle();
    if (!alive || !handle_) return;
    ShowChildren();
  }
  const bool show = isToShow();  // a handler may have hidden it again
  // Another window for what was there before is no event.
  if (isAnew && show && handle_) ShowWindow(handle_, SW_SHOWNA);
  if (!alive || !handle_ || showing_ == show) return;
  showing_ = show;
  Perform(CM_SHOWINGCHANGED);
}

bool TWinControl::ParentBackground() const {
  return ControlStyle().Has(csParentBackground);
}

void TWinControl::SetParentBackground(bool value) {
  if (ParentBackground() == value) return;
  value ? AddStyle(csParentBackground) : RemoveStyle(csParentBackground);
  Invalidate();
  NotifyControls(CM_PARENTCOLORCHANGED);
}

void TWinControl::SetCtl3D(bool value) {
  if (!Store(ctl3D_, value)) return;
  parentCtl3D_ = false;
  Perform(CM_CTL3DCHANGED);
}

void TWinControl::SetParentCtl3D(bool value) {
  if (!Store(parentCtl3D_, value)) return;
  if (!IsIn(csReading)) Perform(CM_PARENTCTL3DCHANGED);
}

// --- Place ---

void TWinControl::SetBounds(int left, int top, int width, int height) {
  if (!handle_) return Inherited::SetBounds(left, top, width, height);
  if (!FindBounds(left, top, width, height)) return;
  // Another part of its parent shows there.
  const std::uint32_t anew = ParentBackground() ? SWP_NOCOPYBITS : 0u;
  // The window tells what it became (WM_WINDOWPOSCHANGED).
  SetWindowPos(handle_, {}, left, top, width, height, SWP_NOZORDER | SWP_NOACTIVATE | anew);
}

void TWinControl::PosChangedMessage(TMessage& message) {
  if (message.LParam && handle_) {
    const auto& pos = *reinterpret_cast<const TWindowPos*>(message.LParam);
    const bool moved = !(pos.Flags & SWP_NOMOVE);
    const bool sized = !(pos.Flags & SWP_NOSIZE);
    if (moved || sized) {
      TRect bounds = GetWindowRect(handle_);
      if (GetWindowStyle(handle_) & WS_CHILD) MapWindowPoints({}, GetParent(handle_), bounds);
      UpdateBounds(bounds.Left, bounds.Top, bounds.Width(), bounds.Height());
      UpdateAnchorRules();
    }
    DefaultHandler(message);  // sends WM_MOVE and WM_SIZE
    if (moved || sized) RequestAlign();
    return;
  }
  TControl::Dispatch(message);
  if (handle_) return;
  // No WM_SIZE comes to a page that nobody has seen yet. An OnCreate may size the form before it
  // makes what handlers of OnResize use: they hear of it when the form gets its window.
  TCustomForm* const form = GetParentForm(this);
  if (form && form->HandleAllocated()) Realign();
}

TRect TWinControl::ClientRect() {
  if (handle_) return GetClientRect(handle_);
  return {0, 0, std::max(Width() - 2 * borderWidth_, 0), std::max(Height() - 2 * borderWidth_, 0)};
}

TPoint TWinControl::ClientOrigin() {
  TPoint origin;
  ::ClientToScreen(Handle(), origin);
  return origin;
}

void TWinControl::SetParent(TWinControl* value) {
  if (value) parentWindow_ = {};
  Inherited::SetParent(value);
}

void TWinControl::SetBorderWidth(int value) {
  if (Store(borderWidth_, value)) Perform(CM_BORDERCHANGED);
}

void TWinControl::ChangeScale(int m, int d) {
  DisableAlign();
  Finally(
      [&] {
        for (TControl* child : Living(this)) child->ChangeScale(m, d);
        Inherited::ChangeScale(m, d);
      },
      [&] { EnableAlign(); });
}

void TWinControl::Loaded() {
  Inherited::Loaded();
  TakeWantedTabOrders();
  Realign();
  UpdateControlState();
}
