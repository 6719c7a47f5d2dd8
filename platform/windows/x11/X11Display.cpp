#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <optional>
#include <unordered_map>

#include "DisplayDevice.h"
#include "EnlargedDisplay.h"
#include "LastWork.h"
#include "Text.h"
#include "X11Clipboard.h"
#include "X11Cursors.h"
#include "X11KeyInput.h"
#include "X11Monitors.h"
#include "X11Mouse.h"
#include "X11PressOrder.h"

namespace {

constexpr int kFocusGap = 50;  // milliseconds
constexpr int kStateGap = 200;

class X11Display : public DisplayDevice {
 public:
  explicit X11Display(std::unique_ptr<X11Connection> connection);

  std::int64_t Now() override { return SystemClock().Now(); }
  void Wait(std::int64_t until, std::span<const int> files) override;
  void SetEvents(DeviceEvents* events) override { events_ = events; }
  void Dispatch() override;
  bool HasEvents() override;

  DeviceWindow MakeWindow(const DeviceWindowKind& kind, const TRect& client) override;
  void EndWindow(DeviceWindow window) override;
  void SetKind(DeviceWindow window, const DeviceWindowKind& kind) override;
  void SetBounds(DeviceWindow window, const TRect& client) override;
  void SetSizeLimits(DeviceWindow window, TSize least, TSize greatest) override;
  void SetTitle(DeviceWindow window, const std::u16string& title) override;
  void SetIcon(DeviceWindow window, std::span<const PixelBuffer> sizes) override;
  void Show(DeviceWindow window, bool activate) override;
  void Hide(DeviceWindow window) override;
  void SetState(DeviceWindow window, bool minimized, bool maximized) override;
  bool DragFrame(DeviceWindow window, TPoint edges, TPoint mouse) override {
    return Find(window) && mouse_.DragFrame(window, edges, mouse);
  }
  void Activate(DeviceWindow window) override;
  void Raise(DeviceWindow window) override;
  void Lower(DeviceWindow window) override;
  bool BlendsWindows() override;
  void SetOpacity(DeviceWindow window, std::uint8_t alpha) override;
  void SetShape(DeviceWindow window, std::span<const TRect> rects, bool whole) override;
  bool WasThere(DeviceWindow window, const DeviceMouse& event) override {
    const X11Window* const found = Find(window);
    return !found || found->ShownAt() <= event.moment;
  }
  PixelBuffer Pixels(DeviceWindow window) override;
  void Present(DeviceWindow window, std::span<const TRect> areas) override;
  TRect FrameWidths(DeviceWindow window) override;
  TRect UsualFrame(DeviceWindowKind::Frame frame) override;

  void SetCursor(DeviceWindow window, DeviceCursor cursor,
                 const DeviceCursorPicture* picture) override;
  void GrabMouse(DeviceWindow window) override { mouse_.Grab(window); }
  void ReleaseMouse() override { mouse_.Release(); }
  TPoint MousePosition() override { return mouse_.Position(); }
  bool IsKeyDown(int key) override { return IsThere() && keyboard_.IsDown(key); }
  bool IsKeyToggled(int key) override { return IsThere() && keyboard_.IsToggled(key); }
  char16_t KeyCharacter(int key) override { return IsThere() ? keyboard_.CharacterOf(key) : u'\0'; }
  int CharacterKey(char16_t character) override {
    return IsThere() ? keyboard_.KeyOfCharacter(character) : 0;
  }

  std::vector<DeviceMonitor> Monitors() override { return monitors_.Get(); }
  void SetClipboard(std::vector<ClipboardItem> items) override {
    if (IsThere()) clipboard_.Set(std::move(items));
  }
  std::vector<std::string> ClipboardTypes() override {
    return IsThere() ? clipboard_.Types() : std::vector<std::string>();
  }
  std::string ClipboardData(const std::string& mimeType) override {
    return IsThere() ? clipboard_.Data(mimeType) : std::string();
  }
  void SetSelectedText(const std::string& text) override {
    if (IsThere()) selection_.Set({{X11Clipboard::kText, text}});
  }
  std::string SelectedText() override {
    return IsThere() ? selection_.Data(X11Clipboard::kText) : std::string();
  }
  void Beep() override {
    if (IsThere()) XBell(connection_->Get(), 0);
    SendNow();
  }
  void SetCaret(DeviceWindow window, TPoint position) override {
    if (IsThere()) textInput_.SetCaret(window, position);
  }

 private:
  bool IsThere() const { return !connection_->IsLost(); }
  // For what tells people that the program works: else it leaves when the work is over.
  void SendNow() {
    if (IsThere()) XFlush(connection_->Get());
  }
  // Nil for all of them once the server has gone: Xlib must not be asked for anything more.
  X11Window* Find(::Window window) const;
  X11Window* Receiver(XEvent& event) const;
  void Take(XEvent& event);
  void TakePressesBefore(const XKeyEvent& key);
  bool IsMouseOnOurs() const;
  void Handle(XEvent& event);
  void HandleWindow(X11Window& window, XEvent& event);
  void HandleMessage(X11Window& window, XClientMessageEvent& message);
  void HandleProperty(X11Window& window, Atom property);
  void HandleBounds(X11Window& window, const XConfigureEvent& event);
  bool FillsMonitor(const X11Window& window);
  void HandleFocus(const XFocusChangeEvent& event);
  void AwaitPress(::Window window);
  bool FocusComesBack();
  void ReportFocusLoss();
  void ReportDesktopLoss();
  void ReportBounds(const X11Window& window);

  std::unique_ptr<X11Connection> connection_;
  X11Keyboard keyboard_;
  X11TextInput textInput_;
  X11KeyInput keyInput_;
  X11Mouse mouse_;
  X11PressOrder pressOrder_;
  X11Cursors cursors_;
  X11Clipboard clipboard_;
  X11Clipboard selection_;
  X11Monitors monitors_;
  std::unordered_map<::Window, std::unique_ptr<X11Window>> windows_;
  DeviceEvents* events_ = nullptr;
  std::array<std::optional<TRect>, DeviceWindowKind::SizeableTool + 1> usualFrames_;
  ::Window focused_ = 0;      // as the program knows it
  ::Window next_ = 0;         // that it has asked for last
  bool focusIsGone_ = false;  // not yet told: the next event may bring it to another of our windows
  bool isRefused_ = false;    // not yet told: it stays with another program
  bool lossIsReported_ = false;
};

X11Display::X11Display(std::unique_ptr<X11Connection> connection)
    : connection_(std::move(connection)),
      keyboard_(*connection_),
      textInput_(*connection_),
      keyInput_(keyboard_, textInput_),
      mouse_(*connection_, keyboard_),
      pressOrder_(*connection_),
      cursors_(*connection_),
      clipboard_(*connection_, "CLIPBOARD"),
      selection_(*connection_, "PRIMARY"),
      monitors_(*connection_) {}

void X11Display::Wait(std::int64_t until, std::span<const int> files) {
  if (lossIsReported_) {
    if (LastWork::IsUnderWay()) return SystemClock().Wait(until, files);
    // Nothing can wake the program any more. What is left of it is in no state to be taken down.
    std::_Exit(1);
  }
  for (const auto& [id, window] : windows_) window->Painted();
  if (HasEvents()) return;
  std::vector<int> all(files.begin(), files.end());
  all.push_back(connection_->File());
  SystemClock().Wait(until, all);
}

bool X11Display::HasEvents() {
  if (IsThere() && XPending(connection_->Get()) > 0) return true;
  return !IsThere() && !lossIsReported_;
}

void X11Display::Dispatch() {
  ::Display* const display = connection_->Get();
  while (IsThere() && XPending(display) > 0) {
    XEvent event;
    XNextEvent(display, &event);
    if (event.type == KeyPress) TakePressesBefore(event.xkey);
    Take(event);
  }
  if (events_ && IsThere()) mouse_.SettleAfterGrab(*events_);
  ReportFocusLoss();
  if (std::exchange(isRefused_, false) && events_) events_->FocusChanged(0, false);
  ReportDesktopLoss();
}

// Another program's window may lie in front.
bool X11Display::IsMouseOnOurs() const {
  ::Window window = connection_->Root();
  while (window && !Find(window)) window = connection_->QueryPointer(window).child;
  return window != 0;
}

void X11Display::TakePressesBefore(const XKeyEvent& key) {
  pressOrder_.AwaitPresses(key, [this] { return IsMouseOnOurs(); });
  XEvent event;
  while (pressOrder_.TakeBefore(key, event)) Take(event);
}

void X11Display::Take(XEvent& event) {
  if (event.type == KeyPress || event.type == KeyRelease) {
    connection_->SetUserTime(event.xkey.time);
    textInput_.Prepare();
  }
  pressOrder_.Handled(event);
  const XEvent original = event;  // the filter may write to it
  if (!XFilterEvent(&event, 0)) {
    Handle(event);
  } else if (original.type == KeyPress && events_) {
    keyInput_.PressFiltered(original.xkey, *events_);
  }
}

void X11Display::ReportDesktopLoss() {
  if (IsThere() || std::exchange(lossIsReported_, true)) return;
  std::fputs("The X server has ended the connection.\n", stderr);
  if (events_) events_->DesktopLost();
}

X11Window* X11Display::Find(::Window window) const {
  const auto place = windows_.find(window);
  return place == windows_.end() || !IsThere() ? nullptr : place->second.get();
}

// A menu may have closed by the press whose release was still on its way there: that belongs to the
// window below. What was typed while a window closed is for the next one.
X11Window* X11Display::Receiver(XEvent& event) const {
  X11Window* const receiver = Find(event.xany.window);
  if (!receiver && (event.type == KeyPress || event.type == KeyRelease)) {
    event.xkey.window = next_;
    return Find(next_);
  }
  if (receiver || (event.type != ButtonPress && event.type != ButtonRelease)) return receiver;
  XButtonEvent& button = event.xbutton;
  const auto liesThere = [&](const X11Window* window) {
    return window && window->IsShown() &&
           PtInRect(window->Client(), {button.x_root, button.y_root});
  };
  // Of several that overlap, the one that is used.
  X11Window* below = Find(focused_);
  for (const auto& [id, window] : windows_)
    if (!liesThere(below)) below = window.get();
  if (!liesThere(below)) return nullptr;
  button.x = button.x_root - below->Client().Left;
  button.y = button.y_root - below->Client().Top;
  return below;
}

void X11Display::Handle(XEvent& event) {
  bool isOthersClipboard = false;
  if (clipboard_.Handle(event, isOthersClipboard)) {
    if (isOthersClipboard && events_) events_->ClipboardLost();
    return;
  }
  if (selection_.Handle(event, isOthersClipboard)) return;
  if (event.type == MappingNotify) {
    keyboard_.Reload(event.xmapping);
  } else if (monitors_.Handle(event)) {
    if (events_) events_->MonitorsChanged();
  } else if (X11Window* const window = Receiver(event); window && events_) {
    HandleWindow(*window, event);
  }
}

// The window may be gone when a report returns.
void X11Display::HandleWindow(X11Window& window, XEvent& event) {
  switch (event.type) {
    case KeyPress:
      return keyInput_.Press(event.xkey, *events_);
    case KeyRelease:
      return keyInput_.Release(event.xkey, *events_);
    case ButtonPress:
      // Who turns the wheel here may be writing in another program.
      if (!X11Mouse::IsWheel(event.xbutton)) connection_->SetUserTime(event.xbutton.time);
      [[fallthrough]];
    case ButtonRelease:
    case MotionNotify:
    case EnterNotify:
    case LeaveNotify:
      if (mouse_.IsTakenBy(event)) keyInput_.MouseIsTaken();
      mouse_.RetryGrab();
      return mouse_.Handle(event, window, *events_);
    case FocusIn:
    case FocusOut:
      return HandleFocus(event.xfocus);
    case Expose: {
      const XExposeEvent& e = event.xexpose;
      return window.Exposed(Bounds(e.x, e.y, e.width, e.height));
    }
    case MapNotify:
      mouse_.RetryGrab();
      if (window.Mapped()) ReportBounds(window);
      HandleProperty(window, connection_->AtomOf("_NET_WM_STATE"));
      return;
    case UnmapNotify:
      if (mouse_.HasLostGrab(event.xunmap)) events_->GrabLost();
      return;
    case ConfigureNotify:
      return HandleBounds(window, event.xconfigure);
    case ReparentNotify:
      if (event.xreparent.parent == connection_->Root() && window.FrameLeft()) ReportBounds(window);
      return;
    case PropertyNotify:
      return HandleProperty(window, event.xproperty.atom);
    case ClientMessage:
      return HandleMessage(window, event.xclient);
  }
}

void X11Display::ReportBounds(const X11Window& window) {
  events_->BoundsChanged(static_cast<DeviceWindow>(window.Id()), window.Client());
}

void X11Display::HandleProperty(X11Window& window, Atom property) {
  if (property == connection_->AtomOf("_NET_FRAME_EXTENTS")) {
    // A hidden window loses its frame, to get the same again.
    if (window.IsShown() && window.FrameChanged()) ReportBounds(window);
  } else if (property == connection_->AtomOf("WM_STATE") ||
             property == connection_->AtomOf("_NET_WM_STATE")) {
    if (!window.StateChanged()) return;
    events_->StateChanged(static_cast<DeviceWindow>(window.Id()), window.IsMinimized(),
                          window.IsMaximized());
  }
}

bool X11Display::FillsMonitor(const X11Window& window) {
  const TRect& client = window.Client();
  const TRect frame = window.FrameWidths();
  return std::ranges::any_of(monitors_.Get(), [&](const DeviceMonitor& monitor) {
    return client.Width() + frame.Left + frame.Right >= monitor.workArea.Width() &&
           client.Height() + frame.Top + frame.Bottom >= monitor.workArea.Height();
  });
}

// The program is to know that a window is maximized before it hears of the size: that is not the
// one to come back to. Some window managers tell it the other way round.
void X11Display::HandleBounds(X11Window& window, const XConfigureEvent& event) {
  const bool filled = FillsMonitor(window);
  if (!window.Configured(event)) return;
  const bool fills = FillsMonitor(window);
  const Atom state = connection_->AtomOf("_NET_WM_STATE");
  if (fills != filled && fills != window.IsMaximized()) {
    connection_->AwaitEvent(
        [&](const XEvent& e) {
          return e.type == PropertyNotify && e.xproperty.window == window.Id() &&
                 e.xproperty.atom == state;
        },
        kStateGap);
  }
  HandleProperty(window, state);
  window.HoldSize();
  ReportBounds(window);
}

void X11Display::HandleMessage(X11Window& window, XClientMessageEvent& message) {
  if (message.message_type != connection_->AtomOf("WM_PROTOCOLS")) return;
  const auto protocol = static_cast<Atom>(message.data.l[0]);
  if (protocol == connection_->AtomOf("WM_DELETE_WINDOW")) {
    events_->CloseRequested(static_cast<DeviceWindow>(window.Id()));
  } else if (protocol == connection_->AtomOf("_NET_WM_SYNC_REQUEST")) {
    window.WantsPainted(message);
  } else if (protocol == connection_->AtomOf("_NET_WM_PING")) {
    // Sent back, it shows that the program still answers.
    XEvent answer = {};
    answer.xclient = message;
    answer.xclient.window = connection_->Root();
    XSendEvent(connection_->Get(), connection_->Root(), 0,
               SubstructureNotifyMask | SubstructureRedirectMask, &answer);
  }
}

void X11Display::HandleFocus(const XFocusChangeEvent& event) {
  // While a window manager reads a shortcut the keyboard is its, but the focus stays.
  const bool isShortcut = event.mode == NotifyGrab || event.mode == NotifyUngrab;
  if (isShortcut) keyInput_.ShortcutIsRead(event.window, *events_);
  keyInput_.ForgetKeys();
  if (isShortcut || event.detail == NotifyPointer || event.detail == NotifyInferior) return;
  textInput_.SetFocus(event.window, event.type == FocusIn);
  if (event.type == FocusOut) {
    focusIsGone_ = focusIsGone_ || event.window == focused_;
    return;
  }
  focusIsGone_ = false;
  const ::Window former = std::exchange(focused_, event.window);
  if (former == event.window) return;
  // The user has just chosen the program. With an older time the window manager would refuse it the
  // keyboard for another of its windows.
  if (!former) connection_->SetUserTime(connection_->ServerTime());
  AwaitPress(event.window);
  events_->FocusChanged(static_cast<DeviceWindow>(event.window), true);
}

// One that has given a window the keyboard for a press passes that on afterwards. The program takes
// it first.
void X11Display::AwaitPress(::Window window) {
  const X11Connection::Pointer pointer = connection_->QueryPointer(window);
  const X11Window* const target = Find(window);
  if (!target || !PtInRect(target->Client(), pointer.screen)) return;
  if (!(pointer.state & kMouseButtons)) return;
  connection_->AwaitEvent(
      [=](const XEvent& event) {
        return event.type == ButtonPress && event.xbutton.window == window;
      },
      kFocusGap);
}

// Window managers may take the focus from one window before they give it to the next. A program
// that leaves meanwhile would close its menus.
bool X11Display::FocusComesBack() {
  return connection_->AwaitEvent(
      [this](const XEvent& event) { return event.type == FocusIn && Find(event.xfocus.window); },
      kFocusGap);
}

void X11Display::ReportFocusLoss() {
  if (!focusIsGone_ || FocusComesBack()) return;
  focusIsGone_ = false;
  const ::Window window = std::exchange(focused_, 0);
  const X11Window* const former = Find(window);
  if (former && former->IsShown()) connection_->Leave();
  if (events_) events_->FocusChanged(static_cast<DeviceWindow>(window), false);
}

DeviceWindow X11Display::MakeWindow(const DeviceWindowKind& kind, const TRect& client) {
  if (!IsThere()) return 0;
  auto window = std::make_unique<X11Window>(*connection_, kind, client);
  const ::Window id = window->Id();
  windows_[id] = std::move(window);
  return static_cast<DeviceWindow>(id);
}

void X11Display::EndWindow(DeviceWindow window) {
  Hide(window);
  // The server's own notice will find no window any more.
  focusIsGone_ = focusIsGone_ || window == focused_;
  textInput_.Forget(window);
  windows_.erase(window);
}

void X11Display::SetKind(DeviceWindow window, const DeviceWindowKind& kind) {
  X11Window* const found = Find(window);
  if (!found) return;
  found->SetKind(kind);
  mouse_.SetMenu(window, found->IsMenu());
}

void X11Display::SetBounds(DeviceWindow window, const TRect& client) {
  if (X11Window* const found = Find(window)) found->SetBounds(client);
}

void X11Display::SetSizeLimits(DeviceWindow window, TSize least, TSize greatest) {
  if (X11Window* const found = Find(window)) found->SetSizeLimits(least, greatest);
}

void X11Display::SetTitle(DeviceWindow window, const std::u16string& title) {
  if (X11Window* const found = Find(window)) found->SetTitle(WideToUtf8(title));
  SendNow();
}

void X11Display::SetIcon(DeviceWindow window, std::span<const PixelBuffer> sizes) {
  if (X11Window* const found = Find(window)) found->SetIcon(sizes);
}

void X11Display::Show(DeviceWindow window, bool activate) {
  X11Window* const found = Find(window);
  if (!found) return;
  const bool wasShown = found->IsShown();
  found->Show(activate);
  mouse_.SetMenu(window, found->IsMenu());
  if (wasShown) return;
  // Window managers forget an owner that is shown later, and would put it in front.
  for (const auto& [id, other] : windows_)
    if (other->IsShown() && other->Kind().owner == window && !other->Kind().popup) {
      other->TellOwner();
      other->Raise();
    }
}

void X11Display::Hide(DeviceWindow window) {
  X11Window* const found = Find(window);
  if (!found || !found->IsShown()) return;
  const X11Window* const next = Find(next_ && next_ != window ? next_ : found->Kind().owner);
  if (next && window == focused_) found->PassKeyboard(*next);
  found->Hide();
  mouse_.WindowHidden(window);
}

void X11Display::SetState(DeviceWindow window, bool minimized, bool maximized) {
  if (X11Window* const found = Find(window)) found->SetState(minimized, maximized);
}

void X11Display::Activate(DeviceWindow window) {
  next_ = window;
  isRefused_ = connection_->IsLeft();
  if (X11Window* const found = Find(window)) found->Activate();
}

void X11Display::Raise(DeviceWindow window) {
  if (X11Window* const found = Find(window)) found->Raise();
}

void X11Display::Lower(DeviceWindow window) {
  if (X11Window* const found = Find(window)) found->Lower();
}

bool X11Display::BlendsWindows() {
  if (!IsThere()) return false;
  const int screen = DefaultScreen(connection_->Get());
  const Atom compositor = connection_->AtomOf("_NET_WM_CM_S" + std::to_string(screen));
  return XGetSelectionOwner(connection_->Get(), compositor) != 0;
}

void X11Display::SetOpacity(DeviceWindow window, std::uint8_t alpha) {
  if (X11Window* const found = Find(window)) found->SetOpacity(alpha);
  SendNow();
}

void X11Display::SetShape(DeviceWindow window, std::span<const TRect> rects, bool whole) {
  if (X11Window* const found = Find(window)) found->SetShape(rects, whole);
}

PixelBuffer X11Display::Pixels(DeviceWindow window) {
  // Drawing goes on until the program has ended.
  const auto place = windows_.find(window);
  return place == windows_.end() ? PixelBuffer() : place->second->Pixels();
}

void X11Display::Present(DeviceWindow window, std::span<const TRect> areas) {
  if (X11Window* const found = Find(window)) found->Present(areas);
}

TRect X11Display::FrameWidths(DeviceWindow window) {
  const X11Window* const found = Find(window);
  return found ? found->FrameWidths() : TRect();
}

TRect X11Display::UsualFrame(DeviceWindowKind::Frame frame) {
  if (frame == DeviceWindowKind::NoFrame || !IsThere()) return {};
  std::optional<TRect>& usual = usualFrames_[frame];
  if (!usual) {
    // A manager may come later.
    if (!connection_->ManagerSupports("_NET_REQUEST_FRAME_EXTENTS")) return {};
    // A window that is never shown tells how the others will look.
    DeviceWindowKind kind;
    kind.frame = frame;
    usual = X11Window(*connection_, kind, Bounds(0, 0, 1, 1)).FrameWidths();
  }
  return *usual;
}

void X11Display::SetCursor(DeviceWindow window, DeviceCursor cursor,
                           const DeviceCursorPicture* picture) {
  if (X11Window* const found = Find(window)) found->SetCursor(cursors_.Get(cursor, picture));
  SendNow();
}

// How many times the usual size the person wants to see everything.
int FactorOf(X11Connection& connection) {
  constexpr double kUsual = 96;
  constexpr double kLeastEnlarged = 168;
  const char* const text = XGetDefault(connection.Get(), "Xft", "dpi");
  double dpi = 0;
  if (text) std::from_chars(text, text + std::strlen(text), dpi);
  return dpi >= kLeastEnlarged ? static_cast<int>(std::lround(std::min(dpi, 960.0) / kUsual)) : 1;
}

}  // namespace

std::unique_ptr<DisplayDevice> MakeX11Display(std::string& error) {
  std::unique_ptr<X11Connection> connection = X11Connection::Open(error);
  if (!connection) return nullptr;
  const int factor = FactorOf(*connection);
  auto display = std::make_unique<X11Display>(std::move(connection));
  if (factor == 1) return display;
  return std::make_unique<EnlargedDisplay>(std::move(display), factor);
}
