#include "InputRouter.h"

#include <algorithm>

#include "Activation.h"
#include "Desktop.h"
#include "Input.h"
#include "Keyboard.h"
#include "KeysInOrder.h"
#include "Messages.h"
#include "Mouse.h"
#include "Placement.h"
#include "Stacking.h"
#include "Surface.h"

namespace {

constexpr int kButtonKeys[] = {0, VK_LBUTTON, VK_RBUTTON, VK_MBUTTON};

bool IsMove(const DeviceNews& news) {
  const auto* const mouse = std::get_if<DeviceMouse>(&news);
  return mouse && mouse->action == MouseAction::Move;
}

bool IsPress(const DeviceNews& news) {
  const auto* const mouse = std::get_if<DeviceMouse>(&news);
  return mouse && mouse->action == MouseAction::Down;
}

bool IsRelease(const DeviceNews& news) {
  const auto* const mouse = std::get_if<DeviceMouse>(&news);
  return mouse && mouse->action == MouseAction::Up;
}

bool IsInput(const DeviceNews& news) {
  return std::holds_alternative<DeviceMouse>(news) || std::holds_alternative<DeviceKey>(news);
}

HWND leaving;  // who has the keyboard while somebody goes to another field

// What may end a handler: Esc, F9 or Alt+S, say. F2 opens a cell, F4 or Alt+Down a list.
bool IsCommand(const DeviceKey& key) {
  if (IsModifier(key.key) || key.key == VK_ESCAPE) return true;
  if (key.modifiers.alt && !key.modifiers.control) return key.key != VK_UP && key.key != VK_DOWN;
  return key.key >= VK_F1 && key.key <= VK_F24 && key.key != VK_F2 && key.key != VK_F4;
}

// Whatever key comes behind a letter waits with it, and so does who has the keyboard next.
bool IsKeyToWait(const DeviceNews& news, bool isBehind) {
  const auto* const key = std::get_if<DeviceKey>(&news);
  if (!key) return isBehind && std::holds_alternative<FocusNews>(news);
  return isBehind || (key->down && !IsCommand(*key));
}

// Who goes on by the mouse is not kept waiting.
bool DoKeysWait() {
  if (std::ranges::any_of(Inbox().news, IsPress)) leaving = {};
  return leaving && leaving == GetFocus();
}

// A press on a window that a dialog has disabled brings the dialog to the front.
void RefusePress(HWND blocked) {
  Beep();
  if (GuiWindow* const window = WindowOf(blocked)) ActivateWorkerOf(*window);
}

// The same event, before and after its message is taken: what it is and whether it goes on.
struct InputEvent {
  const DeviceNews& news;
  int part = HTNOWHERE;

  bool Make(TMsg& message) {
    if (const auto* mouse = std::get_if<DeviceMouse>(&news))
      return MakeMouseMessage(*mouse, message, part);
    return MakeKeyMessage(std::get<DeviceKey>(news), message);
  }
  bool Take(TMsg& message) {
    if (const auto* mouse = std::get_if<DeviceMouse>(&news))
      return TakeMouseMessage(*mouse, message, part);
    return TakeKeyMessage(std::get<DeviceKey>(news), message);
  }
};

void TakeState(const DeviceNews& news) {
  if (const auto* key = std::get_if<DeviceKey>(&news)) {
    if (key->down && !IsModifier(key->key)) BeginAnew();
    if (key->forDesktop) SomebodyChoosesWindow();
    KeysComeFrom(key->window);
    return;
  }
  const auto& mouse = std::get<DeviceMouse>(news);
  TakeModifiers(mouse.modifiers);
  for (int button = 1; button <= 3; ++button) TakeButton(kButtonKeys[button], mouse.held[button]);
  const bool down = mouse.action == MouseAction::Down;
  if (down || mouse.action == MouseAction::Up) TakeButton(kButtonKeys[mouse.button], down);
  if (!down) return;
  ButtonIsPressed();
  if (GetCapture()) return;
  if (mouse.window == 0)
    PressedOutside(mouse);
  else if (const HWND blocked = FindMouseTarget(mouse.screen, &mouse).blocked)
    RefusePress(blocked);
}

struct NewsHandler {
  void operator()(const DeviceMouse&) {}
  void operator()(const DeviceKey&) {}
  void operator()(const FocusNews& news) { DeviceFocusChanged(news.window, news.focused); }
  void operator()(const BoundsNews& news) {
    if (GuiWindow* window = WindowOfDevice(news.window)) DeviceHasMoved(*window, news.client);
  }
  void operator()(const StateNews& news) {
    if (GuiWindow* window = WindowOfDevice(news.window))
      DeviceHasChangedState(*window, news.minimized, news.maximized);
  }
  void operator()(const CloseNews& news) {
    GuiWindow* window = WindowOfDevice(news.window);
    if (window && !window->Has(WS_DISABLED)) PostMessage(window->handle, WM_SYSCOMMAND, SC_CLOSE);
  }
  void operator()(const MouseLeftNews&) { MouseHasLeft(); }
  void operator()(const GrabLostNews&) { LoseCapture(); }
  void operator()(const MonitorNews&) { BroadcastMessage(WM_DISPLAYCHANGE); }
  void operator()(const DesktopLostNews&) {
    BroadcastMessage(WM_ENDSESSION, true);
    PostQuitMessage(1);
  }
};

}  // namespace

DeviceInbox& Inbox() {
  static DeviceInbox inbox;
  return inbox;
}

ScopedValue<HWND> KeysWait(bool doWait) {
  return {leaving, doWait ? GetFocus() : leaving};
}

Step TakeInput(TMsg& message, const MessageFilter& filter, bool remove) {
  auto& news = Inbox().news;
  const bool keysWait = filter.leavesKeys && DoKeysWait();
  bool hasLeftKey = false;
  for (std::size_t i = 0; i < news.size();) {
    const bool waits = keysWait && IsKeyToWait(news[i], hasLeftKey);
    if (waits || !IsInput(news[i])) {
      hasLeftKey |= waits;
      ++i;
      continue;
    }
    const DeviceNews one = news[i];
    InputEvent event{one};
    // Finding out whose it is asks handlers, so it is done once where all are wanted.
    if (!remove || !filter.IsOpen()) {
      const bool fits = event.Make(message) && filter.Accepts(message.Window, message.Message);
      if (fits && !remove) return Step::Taken;
      if (!fits || i >= news.size()) {
        ++i;
        continue;
      }
    }
    news.erase(news.begin() + static_cast<std::ptrdiff_t>(i));
    // A hook may run a command for a key and keep it.
    const auto causing = CausedBy(IsMove(one) ? Cause::Program : Cause::Press);
    TakeState(one);
    if (!event.Make(message) || !event.Take(message)) return Step::Worked;
    message.By = PresentCause();
    return Step::Taken;
  }
  return Step::Nothing;
}

void NoticeMissedMove() {
  if (!Inbox().news.empty()) return;
  if (const auto move = FindMissedMove()) Inbox().MouseEvent(*move);
}

bool HandleNews(const MessageFilter& filter) {
  // Who has the keyboard is known once nothing more waits, and input may wait behind the news. The
  // press that has brought it comes first, what its release does comes after.
  static bool isSettled = true;
  auto& news = Inbox().news;
  auto next = news.begin();
  if (filter.leavesKeys && DoKeysWait())
    while (next != news.end() && IsKeyToWait(*next, next != news.begin())) ++next;
  const bool hasNone = next == news.end();
  if ((hasNone || IsRelease(*next)) && !std::exchange(isSettled, true)) {
    SettleDeviceFocus();
    return true;
  }
  if (hasNone || IsInput(*next)) return false;
  const DeviceNews one = *next;
  news.erase(next);
  const bool isAsked = std::holds_alternative<CloseNews>(one);
  const auto causing = CausedBy(isAsked ? Cause::Press : Cause::Program);
  std::visit(NewsHandler(), one);
  isSettled = news.empty();
  if (isSettled) SettleDeviceFocus();
  return true;
}

bool DropDeadInput() {
  auto& news = Inbox().news;
  if (news.empty() || !IsInput(news.front())) return false;
  const DeviceNews one = news.front();
  news.pop_front();
  TakeState(one);
  return true;
}
