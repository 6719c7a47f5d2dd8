#include "TWinControl.h"

#include <algorithm>
#include <unordered_map>

#include "Clipping.h"
#include "Fills.h"
#include "Guards.h"
#include "Input.h"
#include "MessageLoop.h"
#include "ObjectLink.h"
#include "Published.h"
#include "SavedDC.h"
#include "TApplication.h"
#include "TBrush.h"
#include "TCustomForm.h"
#include "TFont.h"
#include "TScreen.h"
#include "WindowPainting.h"

namespace {

std::unordered_map<std::uint32_t, TWinControl*>& ControlsByWindow() {
  static std::unordered_map<std::uint32_t, TWinControl*> controls;
  return controls;
}

// A control without a window that has the mouse; its parent's window holds the capture for it.
ObjectLink<TControl>& WindowlessCapture() {
  static ObjectLink<TControl> control;
  return control;
}

}  // namespace

TWinControl* FindControl(HWND window) {
  const auto found = ControlsByWindow().find(window.Value());
  return found == ControlsByWindow().end() ? nullptr : found->second;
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

TControl* GetCaptureControl() {
  TWinControl* window = FindControl(GetCapture());
  TControl* control = WindowlessCapture().Get();
  return control && control->Parent() == window ? control : window;
}

void SetCaptureControl(TControl* control) {
  ReleaseCapture();
  WindowlessCapture() = nullptr;
  if (!control) return;
  auto* window = Cast<TWinControl>(control);
  if (!window) {
    window = control->Parent();
    if (!window) return;
    WindowlessCapture() = control;
  }
  SetCapture(window->Handle());
}

std::span<const Published> TWinControl::PublishedItems() {
  static constexpr Published items[] = {
      Property<&TWinControl::TabOrder, &TWinControl::SetTabOrder>("TabOrder").Default(-1),
  };
  return items;
}

void TWinControl::Create(TComponent* owner) {
  brush_ = New<TBrush>();
  Inherited::Create(owner);
  brush_->SetColor(Color());
}

void TWinControl::CreateParented(HWND parentWindow) {
  parentWindow_ = parentWindow;
  Create(nullptr);
}

void TWinControl::Destroy() {
  if (TCustomForm* form = GetParentForm(this)) form->DefocusControl(this, true);
  for (TControl* client : std::exchange(dockClients_, {})) client->hostDockSite_ = nullptr;
  while (!windows_.empty()) Free(static_cast<TControl*>(windows_.back()));
  while (!graphics_.empty()) ObjectLife::End(graphics_.back());
  DestroyHandle();
  Inherited::Destroy();
  Free(brush_);
}

// --- Window ---

HWND TWinControl::Handle() {
  if (handle_) return handle_;
  if (Parent()) Parent()->HandleNeeded();
  if (!handle_) CreateHandle();
  return handle_;
}

void TWinControl::CreateHandle() {
  if (handle_) return;
  CreateWnd();
  // Below the siblings that have a window already, as the order of the children says.
  if (Parent()) {
    const auto& siblings = Parent()->windows_;
    const auto self = std::find(siblings.begin(), siblings.end(), this);
    const auto above = std::find_if(self + 1, siblings.end(),
                                    [](TWinControl* other) { return other->HandleAllocated(); });
    if (above != siblings.end())
      SetWindowPos(handle_, (*above)->handle_, 0, 0, 0, 0,
                   SWP_NOMOVE | SWP_NOSIZE | SWP_NOACTIVATE);
  }
}

void TWinControl::CreateParams(TCreateParams& params) {
  params.Caption = text_;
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
  params.WndParent = Parent() ? Parent()->Handle() : parentWindow_;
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
    PutState(csCreating, true);
    const ScopeExit created([this] { PutState(csCreating, false); });
    CreateWindowHandle(params);
  }
  if (!handle_) throw EOutOfResources("The window of control '" + Name() + "' could not be made");
  text_ = caption;
  if (Font()) Perform(WM_SETFONT, Font()->Handle().Value(), 1);
  // Alignment may have waited for a client area.
  if (ControlCount() > 0) Realign();
}

void TWinControl::CreateWindowHandle(const TCreateParams& params) {
  // WM_CREATE comes before the handle is answered, so MainWndProc notes it.
  const HWND window = CreateWindowEx(params);
  if (window && !handle_) {
    handle_ = window;
    ControlsByWindow()[window.Value()] = this;
  }
}

void TWinControl::MainWndProc(HWND window, TMessage& message) {
  if (!handle_ && ControlState().Has(csCreating)) {
    handle_ = window;
    ControlsByWindow()[window.Value()] = this;
  }
  if (window != handle_) return DefaultWindowProc(window, message);
  WindowProc()(message);
  if (message.Msg != WM_NCDESTROY) return;
  ControlsByWindow().erase(window.Value());
  if (handle_ == window) handle_ = {};
}

void TWinControl::DestroyHandle() {
  if (!handle_) return;
  for (TWinControl* child : std::vector(windows_)) child->DestroyHandle();
  PutState(csDestroyingHandle, true);
  const ScopeExit destroyed([this] { PutState(csDestroyingHandle, false); });
  DestroyWnd();
}

void TWinControl::DestroyWnd() {
  // The window held the text; it must outlive it.
  if (!IsIn(csDestroying)) text_ = Text();
  DestroyWindowHandle();
}

void TWinControl::DestroyWindowHandle() {
  const HWND window = handle_;
  DestroyWindow(window);
  ControlsByWindow().erase(window.Value());
  handle_ = {};
}

void TWinControl::RecreateWnd() {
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

void TWinControl::UpdateShowing() {
  const bool show = Visible() && !IsIn(csDestroying) && !IsIn(csReading);
  const bool isAnew = show && !handle_ && showing_;
  const MessageScope scope;  // what shows may free itself or others
  if (show) {
    if (!handle_) CreateHandle();
    for (TWinControl* child : std::vector(windows_))
      if (!child->IsDying()) child->UpdateShowing();
  }
  // Another window for what was there before is no event.
  if (isAnew && handle_) ShowWindow(handle_, SW_SHOWNA);
  if (!handle_ || showing_ == show) return;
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
}

void TWinControl::SetCtl3D(bool value) {
  if (ctl3D_ == value) return;
  ctl3D_ = value;
  parentCtl3D_ = false;
  Perform(CM_CTL3DCHANGED);
}

void TWinControl::SetParentCtl3D(bool value) {
  if (parentCtl3D_ == value) return;
  parentCtl3D_ = value;
  if (!IsIn(csReading)) Perform(CM_PARENTCTL3DCHANGED);
}

// --- Children ---

TControl* TWinControl::Controls(int index) const {
  const int graphics = static_cast<int>(graphics_.size());
  if (index < 0 || index >= ControlCount())
    throw EListError("List index out of bounds (" + std::to_string(index) + ")");
  if (index < graphics) return graphics_[static_cast<std::size_t>(index)];
  return windows_[static_cast<std::size_t>(index - graphics)];
}

bool TWinControl::ContainsControl(TControl* control) const {
  while (control && control != this) control = control->Parent();
  return control != nullptr;
}

TControl* TWinControl::ControlAtPos(TPoint point, bool allowDisabled, bool allowWinControls) {
  for (int i = ControlCount() - 1; i >= 0; --i) {
    TControl* control = Controls(i);
    if (!allowWinControls && Is<TWinControl>(control)) continue;
    if (!control->Visible() || (!allowDisabled && !control->Enabled())) continue;
    if (!PtInRect(control->BoundsRect(), point)) continue;
    const TPoint inner{point.X - control->Left(), point.Y - control->Top()};
    if (control->Perform(CM_HITTEST, 0, PointToParam(inner)) != 0) return control;
  }
  return nullptr;
}

void TWinControl::InsertControl(TControl* control) {
  auto* window = Cast<TWinControl>(control);
  if (window) {
    windows_.push_back(window);
    tabList_.push_back(window);
  } else {
    graphics_.push_back(control);
  }
  control->parent_ = this;
  if (!control->IsIn(csReading)) control->TakeParentValues();
  if (window) {
    window->Perform(CM_PARENTCTL3DCHANGED);
    window->UpdateControlState();
  } else {
    control->Invalidate();
  }
  AlignControl(control);
}

void TWinControl::RemoveControl(TControl* control) {
  const ObjectLink alive(this);
  if (auto* window = Cast<TWinControl>(control)) {
    if (TCustomForm* form = GetParentForm(this))
      form->DefocusControl(window, window->IsIn(csDestroying));
    window->DestroyHandle();
    window->showing_ = false;
    std::erase(windows_, window);
    std::erase(tabList_, window);
  } else {
    control->InvalidateIn(this, control->Visible(), false);
    std::erase(graphics_, control);
  }
  control->parent_ = nullptr;
  if (alive) Realign();
}

void TWinControl::MoveGraphic(TControl* control, bool topmost) {
  const auto at = std::find(graphics_.begin(), graphics_.end(), control);
  if (at == graphics_.end()) return;
  graphics_.erase(at);
  graphics_.insert(topmost ? graphics_.end() : graphics_.begin(), control);
  control->Invalidate();
}

void TWinControl::SetZOrder(bool topmost) {
  if (!Parent()) {
    SetWindowPos(handle_, topmost ? HWND_TOP : HWND_BOTTOM, 0, 0, 0, 0, SWP_NOMOVE | SWP_NOSIZE);
    return;
  }
  auto& siblings = Parent()->windows_;
  std::erase(siblings, this);
  siblings.insert(topmost ? siblings.end() : siblings.begin(), this);
  SetWindowPos(handle_, topmost ? HWND_TOP : HWND_BOTTOM, 0, 0, 0, 0,
               SWP_NOMOVE | SWP_NOSIZE | SWP_NOACTIVATE);
}

void TWinControl::Broadcast(TMessage& message) {
  const ObjectLink alive(this);
  for (int i = 0; alive && i < ControlCount(); ++i) {
    Controls(i)->WindowProc()(message);
    if (message.Result != 0) return;
  }
}

void TWinControl::NotifyControls(std::uint32_t number) {
  TMessage message{number, 0, 0, 0};
  Broadcast(message);
}

void TWinControl::GetChildren(ChildWriter& write, TComponent* root) {
  for (int i = 0; i < ControlCount(); ++i)
    if (Controls(i)->Owner() == root) write.Child(Controls(i));
}

// --- Place ---

void TWinControl::SetBounds(int left, int top, int width, int height) {
  if (!handle_ || IsIconic(handle_)) return Inherited::SetBounds(left, top, width, height);
  if (!IsIn(csLoading) && !CanResize(width, height)) {
    width = Width();
    height = Height();
  }
  Constraints()->Apply(width, height);
  if (left == Left() && top == Top() && width == Width() && height == Height()) return;
  // The window tells what it became (WM_WINDOWPOSCHANGED).
  SetWindowPos(handle_, {}, left, top, std::max(width, 0), std::max(height, 0),
               SWP_NOZORDER | SWP_NOACTIVATE);
}

void TWinControl::PosChangedMessage(TMessage& message) {
  const ObjectLink alive(this);
  if (message.LParam && handle_ && !IsIconic(handle_)) {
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
    if (alive && (moved || sized)) RequestAlign();
    return;
  }
  TControl::Dispatch(message);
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
  if (borderWidth_ == value) return;
  borderWidth_ = value;
  Perform(CM_BORDERCHANGED);
}

void TWinControl::ChangeScale(int m, int d) {
  DisableAlign();
  Finally(
      [&] {
        for (int i = 0; i < ControlCount(); ++i) Controls(i)->ChangeScale(m, d);
        Inherited::ChangeScale(m, d);
      },
      [&] { EnableAlign(); });
}

void TWinControl::Loaded() {
  Inherited::Loaded();
  // All children have been read; those without a stored order stay where they are.
  std::stable_sort(tabList_.begin(), tabList_.end(), [](TWinControl* a, TWinControl* b) {
    return a->wantedTabOrder_ < b->wantedTabOrder_;
  });
  Realign();
  UpdateControlState();
}

// --- Painting ---

void TWinControl::InvalidateArea(const TRect& area, bool erase) {
  InvalidateRect(handle_, &area, erase);
}

void TWinControl::Invalidate() {
  Perform(CM_INVALIDATE);
}

void TWinControl::Update() {
  if (handle_) UpdateWindow(handle_);
}

void TWinControl::Repaint() {
  Invalidate();
  Update();
}

void TWinControl::PaintWindow(HDC dc) {
  TMessage paint{WM_PAINT, HandleToParam(dc), 0, 0};
  if (defWndProc_) DefaultHandler(paint);
}

void TWinControl::PaintHandler(TMessage& message) {
  // A native control without children paints what is invalid by itself.
  if (defWndProc_ && ControlCount() == 0 && !ControlState().Has(csCustomPaint))
    return DefaultHandler(message);
  if (const HDC dc{message.WParam}) {
    PaintWindow(dc);
    PaintControls(dc, nullptr);
    return;
  }
  TPaintStruct paint;
  const HDC dc = BeginPaint(handle_, paint);
  const HWND window = handle_;
  Finally(
      [&] {
        PaintWindow(dc);
        PaintControls(dc, nullptr);
      },
      [&] { EndPaint(window, paint); });
}

void TWinControl::PaintControls(HDC dc, TControl* first) {
  bool started = !first;
  for (TControl* control : std::vector(graphics_)) {
    started = started || control == first;
    if (!started || control->IsDying() || !control->Visible() ||
        !RectVisible(dc, control->BoundsRect()))
      continue;
    const SavedDC saved(dc);
    const TPoint origin = GetViewportOrgEx(dc);
    SetViewportOrgEx(dc, {origin.X + control->Left(), origin.Y + control->Top()});
    IntersectClipRect(dc, {0, 0, control->Width(), control->Height()});
    control->Perform(WM_PAINT, HandleToParam(dc));
  }
}

void TWinControl::PaintTo(HDC dc, int x, int y) {
  PutState(csPaintCopy, true);
  const ScopeExit painted([this] { PutState(csPaintCopy, false); });
  const SavedDC saved(dc);
  const TPoint origin = GetViewportOrgEx(dc);
  SetViewportOrgEx(dc, {origin.X + x, origin.Y + y});
  IntersectClipRect(dc, {0, 0, Width(), Height()});
  SendMessage(Handle(), WM_PRINT, HandleToParam(dc),
              PRF_NONCLIENT | PRF_CLIENT | PRF_ERASEBKGND | PRF_CHILDREN);
}

void TWinControl::EraseMessage(TMessage& message) {
  if (defWndProc_) return DefaultHandler(message);
  const HDC dc{message.WParam};
  if (ParentBackground() && Parent()) {
    const SavedDC saved(dc);
    const TPoint origin = GetViewportOrgEx(dc);
    const TRect client = ClientRect();
    TPoint offset = Parent()->ScreenToClient(ClientOrigin());
    SetViewportOrgEx(dc, {origin.X - offset.X, origin.Y - offset.Y});
    IntersectClipRect(dc, Bounds(offset.X, offset.Y, client.Width(), client.Height()));
    Parent()->Perform(WM_ERASEBKGND, message.WParam, static_cast<LPARAM>(message.WParam));
    Parent()->Perform(WM_PRINTCLIENT, message.WParam, PRF_CLIENT);
  } else {
    FillRect(dc, ClientRect(), brush_->Handle());
  }
  message.Result = 1;
}

void TWinControl::ColorMessage(TMessage& message) {
  const HDC dc{message.WParam};
  SetTextColor(dc, ColorToRGB(Font()->Color()));
  SetBkColor(dc, ColorToRGB(Color()));
  message.Result = brush_->Handle().Value();
}

void TWinControl::CursorMessage(TMessage& message) {
  if (LoWord(static_cast<std::uintptr_t>(message.LParam)) != HTCLIENT)
    return DefaultHandler(message);
  TPoint point;
  GetCursorPos(point);
  TControl* control = GetCaptureControl();
  if (!control) control = ControlAtPos(ScreenToClient(point), false);
  if (!control) control = this;
  TCursor cursor = Screen()->Cursor();
  for (; control && cursor == crDefault; control = control->Parent()) cursor = control->Cursor();
  // Nobody wants another one than the window's own.
  if (cursor == crDefault && defWndProc_) return DefaultHandler(message);
  ::SetCursor(Screen()->Cursors(cursor));
  message.Result = 1;
}

// --- Messages ---

void TWinControl::WndProc(TMessage& message) {
  switch (message.Msg) {
    case WM_SETFOCUS:
      if (TCustomForm* form = GetParentForm(this); form && !form->SetFocusedControl(this)) return;
      break;
    case WM_KILLFOCUS:
      if (ControlState().Has(csFocusing)) return;
      break;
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

bool TWinControl::ForwardMouseToChild(TMessage& message) {
  TControl* control = nullptr;
  const TPoint point = ParamToPoint(message.LParam);
  if (GetCapture() == handle_ && handle_) {
    control = WindowlessCapture().Get();
    if (control && control->Parent() != this) control = nullptr;
  } else {
    control = ControlAtPos(point, false);
  }
  if (!control) return false;
  const TPoint inner{point.X - control->Left(), point.Y - control->Top()};
  message.Result = control->Perform(message.Msg, message.WParam, PointToParam(inner));
  return true;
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
      const ObjectLink alive(this);
      DefaultHandler(message);
      if (!alive) return;
      Realign();
      if (alive && !IsIn(csLoading)) Resize();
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
      if (message.WParam == 0) InvalidateRect(handle_, nullptr, !ControlStyle().Has(csOpaque));
      return;
    case CM_VISIBLECHANGED:
      if (!Visible())
        if (TCustomForm* form = GetParentForm(this)) form->DefocusControl(this, false);
      return UpdateControlState();
    case CM_SHOWINGCHANGED:
      ShowWindow(handle_, showing_ ? SW_SHOWNA : SW_HIDE);
      return;
    case CM_ENABLEDCHANGED:
      if (!Enabled())
        if (TCustomForm* form = GetParentForm(this)) form->DefocusControl(this, false);
      if (handle_) EnableWindow(handle_, Enabled());
      return Invalidate();
    case CM_COLORCHANGED:
      brush_->SetColor(Color());
      Inherited::Dispatch(message);
      return NotifyControls(CM_PARENTCOLORCHANGED);
    case CM_FONTCHANGED:
      Inherited::Dispatch(message);
      if (handle_) Perform(WM_SETFONT, Font()->Handle().Value(), 0);
      return NotifyControls(CM_PARENTFONTCHANGED);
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
        SetWindowPos(handle_, {}, 0, 0, 0, 0,
                     SWP_NOACTIVATE | SWP_NOZORDER | SWP_NOMOVE | SWP_NOSIZE | SWP_FRAMECHANGED);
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
  const ObjectLink focused(FindControl(GetFocus()));
  const bool hadFocus = ContainsControl(focused.Get());
  const ScopedValue recreating(recreating_, true);
  DestroyHandle();
  if (showing_) UpdateControlState();
  if (hadFocus && focused && focused->handle_) ::SetFocus(focused->handle_);
}

void TWinControl::PaintBorder() {
  if (borderWidth_ == 0) return;
  const HDC dc = GetWindowDC(handle_);
  const TRect window = GetWindowRect(handle_);
  TRect client = GetClientRect(handle_);
  MapWindowPoints(handle_, {}, client);
  OffsetRect(client, -window.Left, -window.Top);
  ExcludeClipRect(dc, client);
  const TRect inner = client;
  FillRect(dc,
           {inner.Left - borderWidth_, inner.Top - borderWidth_, inner.Right + borderWidth_,
            inner.Bottom + borderWidth_},
           brush_->Handle());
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
