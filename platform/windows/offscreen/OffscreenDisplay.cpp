#include "OffscreenDisplay.h"

#include <algorithm>
#include <ranges>

#include "Keys.h"

namespace {

constexpr int kButtonKeys[] = {0, VK_LBUTTON, VK_RBUTTON, VK_MBUTTON};
constexpr TRect kFrame{1, 28, 1, 1};

// The memory of windows that have gone serves the next ones: tests open thousands, and under the
// sanitizers a large block costs more than all that is drawn into it.
std::vector<std::vector<std::uint32_t>>& SpareMemory() {
  static std::vector<std::vector<std::uint32_t>> spare;
  return spare;
}

void KeepMemory(std::vector<std::uint32_t> pixels) {
  constexpr std::size_t kMost = 8;
  if (SpareMemory().size() < kMost && !pixels.empty()) SpareMemory().push_back(std::move(pixels));
}

std::vector<std::uint32_t> BlankPixels(std::size_t count) {
  std::vector<std::uint32_t> pixels;
  if (!SpareMemory().empty()) {
    pixels = std::move(SpareMemory().back());
    SpareMemory().pop_back();
  }
  pixels.assign(count, 0);
  return pixels;
}

}  // namespace

OffscreenDisplay::OffscreenDisplay(std::vector<DeviceMonitor> monitors)
    : monitors_(std::move(monitors)) {}

OffscreenDisplay::~OffscreenDisplay() = default;

OffscreenDisplay::Window* OffscreenDisplay::Find(DeviceWindow window) {
  const auto found = windows_.find(window);
  return found == windows_.end() ? nullptr : &found->second;
}

// --- Time ---

void OffscreenDisplay::Wait(std::int64_t until, std::span<const int>) {
  if (!waiting_.empty()) return;
  ++wakes_;
  if (!script_.empty()) {
    const auto step = std::move(script_.front());
    script_.pop_front();
    step();
    // What a loop waits for may have happened.
    EventLoop::Instance().Post({nullptr, [](TObject*) {}});
  } else if (until >= 0) {
    now_ = std::max(now_, until);
  } else {
    throw EInvalidOperation("Nothing can wake the event loop");
  }
}

void OffscreenDisplay::Dispatch() {
  for (const auto& event : std::exchange(waiting_, {}))
    if (events_) event(*events_);
}

// --- The user ---

DeviceModifiers OffscreenDisplay::Modifiers() const {
  return {down_[VK_SHIFT], down_[VK_CONTROL], down_[VK_MENU]};
}

// A grab holds the mouse in its window until it ends.
void OffscreenDisplay::ReportLeaving() {
  const DeviceWindow under = WindowAt(mouse_);
  if (grab_ || under == under_) return;
  if (const DeviceWindow left = std::exchange(under_, under))
    Report([left](DeviceEvents& events) { events.MouseLeft(left); });
}

void OffscreenDisplay::ReleaseMouse() {
  grab_ = 0;
  ReportLeaving();
}

// It keeps presses outside the program from the desktop.
bool OffscreenDisplay::HasMenu() const {
  return std::ranges::any_of(windows_, [](const auto& entry) {
    return entry.second.visible && entry.second.kind.hearsOutside;
  });
}

void OffscreenDisplay::ReportMouse(MouseAction action, int button, int delta) {
  ReportLeaving();
  const DeviceWindow under = WindowAt(mouse_);
  if (!grab_ && !under && !HasMenu()) return;
  DeviceMouse event;
  event.window = grab_ ? grab_ : under;
  event.action = action;
  event.button = button;
  for (int i = 1; i <= 3; ++i) event.held[i] = down_[kButtonKeys[i]];
  event.wheelDelta = delta;
  event.screen = mouse_;
  event.modifiers = Modifiers();
  event.time = static_cast<std::uint32_t>(Now());
  event.moment = moment_;
  Report([event](DeviceEvents& events) { events.MouseEvent(event); });
}

void OffscreenDisplay::MoveMouse(TPoint screen) {
  mouse_ = screen;
  ReportMouse(MouseAction::Move, 0, 0);
}

void OffscreenDisplay::PressButton(int button) {
  down_[kButtonKeys[button]] = true;
  const DeviceWindow under = WindowAt(mouse_);
  ReportMouse(MouseAction::Down, button, 0);
  const Window* window = Find(under);
  const bool takesFocus = window ? !window->kind.popup && window->kind.takesFocus : !HasMenu();
  if (takesFocus) MoveFocus(under);
}

void OffscreenDisplay::ReleaseButton(int button) {
  down_[kButtonKeys[button]] = false;
  ReportMouse(MouseAction::Up, button, 0);
}

void OffscreenDisplay::Click(TPoint screen, int button) {
  MoveMouse(screen);
  PressButton(button);
  ReleaseButton(button);
  Advance(1000);  // the next one is no double click
}

void OffscreenDisplay::DoubleClick(TPoint screen) {
  MoveMouse(screen);
  for (int i = 0; i < 2; ++i) {
    PressButton(1);
    ReleaseButton(1);
    Advance(100);
  }
  Advance(1000);
}

void OffscreenDisplay::Wheel(int delta) {
  ReportMouse(MouseAction::Wheel, 0, delta);
}

void OffscreenDisplay::HoldKeys(const DeviceModifiers& modifiers) {
  down_[VK_SHIFT] = modifiers.shift;
  down_[VK_CONTROL] = modifiers.control;
  down_[VK_MENU] = modifiers.alt;
}

// A plain keyboard: letters, digits, space and a few marks.
char16_t OffscreenDisplay::Character(int key) const {
  if (key >= 'A' && key <= 'Z') return letters_[static_cast<std::size_t>(key - 'A')];
  if (key >= VK_MULTIPLY && key <= VK_DIVIDE) return u"*+,-./"[key - VK_MULTIPLY];
  if (key >= VK_OEM_PLUS && key <= VK_OEM_PERIOD) return u"+,-."[key - VK_OEM_PLUS];
  return (key >= '0' && key <= '9') || key == VK_SPACE ? static_cast<char16_t>(key) : u'\0';
}

void OffscreenDisplay::SendKey(int key, bool pressed, std::u16string text) {
  DeviceKey event;
  event.window = focus_;
  event.down = pressed;
  event.repeated = pressed && key != 0 && down_[key];
  event.key = key;
  event.modifiers = Modifiers();
  event.alone = std::ranges::count(down_, true) == down_[key];
  event.time = static_cast<std::uint32_t>(Now());
  event.text = std::move(text);
  event.scanned = pressed && isScanning_;
  down_[key] = pressed && key != 0;
  // It is up or down, whether a window hears of it or none.
  if (focus_) Report([event](DeviceEvents& events) { events.KeyEvent(event); });
}

void OffscreenDisplay::PressKey(int key) {
  char16_t character = Character(key);
  const bool capital = down_[VK_SHIFT] != toggled_[VK_CAPITAL];
  if (const bool isLetter = key >= 'A' && key <= 'Z'; isLetter && down_[VK_CONTROL])
    character = static_cast<char16_t>(key & 0x1F);  // a control character
  else if (isLetter && capital && character < 0x80)
    character = static_cast<char16_t>(character - 32);
  SendKey(key, true, character ? std::u16string(1, character) : std::u16string());
}

void OffscreenDisplay::ReleaseKey(int key) {
  SendKey(key, false, {});
}

void OffscreenDisplay::TypeKey(int key) {
  PressKey(key);
  ReleaseKey(key);
}

void OffscreenDisplay::TypeText(std::u16string_view text) {
  for (const char16_t c : text) {
    const int key = CharacterKey(c) & 0xFF;
    SendKey(key, true, std::u16string(1, c));
    if (key) SendKey(key, false, {});
  }
}

void OffscreenDisplay::Scan(std::u16string_view text) {
  for (const char16_t c : text) {
    c == u'\t' ? TypeKey(VK_TAB) : TypeText({&c, 1});
    isScanning_ = true;
  }
  TypeKey(VK_RETURN);
  isScanning_ = false;
}

void OffscreenDisplay::ToggleKey(int key) {
  toggled_[key] = !toggled_[key];
}

void OffscreenDisplay::MoveFocus(DeviceWindow window) {
  if (window == focus_) return;
  if (const DeviceWindow old = focus_)
    Report([old](DeviceEvents& events) { events.FocusChanged(old, false); });
  focus_ = window;
  if (window) Report([window](DeviceEvents& events) { events.FocusChanged(window, true); });
}

void OffscreenDisplay::ClickFrame(DeviceWindow window) {
  Raise(window);
  MoveFocus(window);
}

void OffscreenDisplay::ChooseByKeys(DeviceWindow window) {
  PressKey(VK_MENU);
  down_[VK_MENU] = false;
  DeviceKey release;
  release.window = focus_;
  release.key = VK_MENU;
  release.down = release.alone = false;
  release.forDesktop = true;
  Report([release](DeviceEvents& events) { events.KeyEvent(release); });
  ClickFrame(window);
}

void OffscreenDisplay::DragWindow(DeviceWindow id, const TRect& client) {
  Window* window = Find(id);
  if (!window) return;
  Resize(*window, client);
  Report([id, client](DeviceEvents& events) { events.BoundsChanged(id, client); });
}

void OffscreenDisplay::CloseWindow(DeviceWindow window) {
  Report([window](DeviceEvents& events) { events.CloseRequested(window); });
}

void OffscreenDisplay::LeaveProgram() {
  MoveFocus(0);
}

void OffscreenDisplay::SetMonitors(std::vector<DeviceMonitor> monitors) {
  monitors_ = std::move(monitors);
  Report([](DeviceEvents& events) { events.MonitorsChanged(); });
}

void OffscreenDisplay::PutIntoClipboard(std::vector<ClipboardItem> items) {
  clipboard_ = std::move(items);
  Report([](DeviceEvents& events) { events.ClipboardLost(); });
}

// --- Windows ---

DeviceWindow OffscreenDisplay::MakeWindow(const DeviceWindowKind& kind, const TRect& client) {
  if (std::int64_t{client.Width()} * client.Height() > mostPixels_)
    throw EOutOfResources("No memory for the window");
  const DeviceWindow id = ++last_;
  Window& window = windows_[id];
  window.kind = kind;
  Resize(window, client);
  order_.insert(order_.begin(), id);
  return id;
}

void OffscreenDisplay::EndWindow(DeviceWindow id) {
  Hide(id);
  if (Window* window = Find(id))
    for (auto* pixels : {&window->pixels, &window->shown}) KeepMemory(std::move(*pixels));
  windows_.erase(id);
  std::erase(order_, id);
}

void OffscreenDisplay::SetKind(DeviceWindow id, const DeviceWindowKind& kind) {
  if (Window* window = Find(id)) window->kind = kind;
}

void OffscreenDisplay::Resize(Window& window, const TRect& client) {
  const TSize old{window.client.Width(), window.client.Height()};
  window.client = client;
  const int width = client.Width();
  const int height = client.Height();
  if (old == TSize{width, height} && !window.pixels.empty()) return;
  for (auto* pixels : {&window.pixels, &window.shown}) {
    std::vector<std::uint32_t> next =
        BlankPixels(static_cast<std::size_t>(width) * static_cast<std::size_t>(height));
    for (int y = 0; y < std::min(height, old.cy) && !pixels->empty(); ++y)
      std::copy_n(pixels->begin() + std::ptrdiff_t{y} * old.cx, std::min(width, old.cx),
                  next.begin() + std::ptrdiff_t{y} * width);
    KeepMemory(std::exchange(*pixels, std::move(next)));
  }
}

void OffscreenDisplay::SetBounds(DeviceWindow id, const TRect& client) {
  if (Window* window = Find(id)) Resize(*window, client);
}

void OffscreenDisplay::SetTitle(DeviceWindow id, const std::u16string& title) {
  if (Window* window = Find(id)) window->title = title;
}

void OffscreenDisplay::Show(DeviceWindow id, bool activate) {
  Window* window = Find(id);
  if (!window) return;
  const bool wasVisible = std::exchange(window->visible, true);
  if (!wasVisible) window->shownAt = ++moment_;
  if (!wasVisible && window->kind.popup) PutOnTop(id);
  if (!wasVisible && window->maximized) SetState(id, false, true);
  if (activate && !window->kind.popup && window->kind.takesFocus) MoveFocus(id);
}

void OffscreenDisplay::Hide(DeviceWindow id) {
  Window* window = Find(id);
  if (!window || !window->visible) return;
  window->visible = false;
  // As on a real desktop, which takes it for a new window when it comes back.
  if (window->maximized) window->restored = {};
  if (grab_ == id) grab_ = 0;
  if (focus_ != id) return;
  // The window manager gives the keyboard to the next of its windows.
  const auto next = std::ranges::find_if(order_, [&](DeviceWindow other) {
    const Window& one = windows_[other];
    return one.visible && !one.kind.popup && one.kind.takesFocus;
  });
  MoveFocus(next == order_.end() ? 0 : *next);
}

void OffscreenDisplay::SetState(DeviceWindow id, bool minimized, bool maximized) {
  Window* window = Find(id);
  if (!window) return;
  // A hidden window takes its place when it is shown, as on a real desktop.
  window->maximized = maximized;
  if (!window->visible) return;
  Report([=](DeviceEvents& events) { events.StateChanged(id, minimized, maximized); });
  if (minimized && grab_ == id) Report([](DeviceEvents& events) { events.GrabLost(); });
  if (maximized && window->restored.IsEmpty()) {
    window->restored = window->client;
    DragWindow(id, RectInsideMargins(monitors_.front().workArea, FrameOf(window->kind)));
  } else if (!maximized && !minimized && !window->restored.IsEmpty()) {
    DragWindow(id, std::exchange(window->restored, {}));
  }
}

void OffscreenDisplay::Activate(DeviceWindow window) {
  Raise(window);
  MoveFocus(window);
}

void OffscreenDisplay::Raise(DeviceWindow id) {
  PutOnTop(id);
  const Window* window = Find(id);
  if (activatesRaised_ && window && window->visible && !window->kind.popup) MoveFocus(id);
}

void OffscreenDisplay::PutOnTop(DeviceWindow id) {
  const auto place = std::ranges::find(order_, id);
  if (place == order_.end()) return;
  std::rotate(order_.begin(), place, place + 1);
  // What it owns stays above it.
  const std::vector<DeviceWindow> order = order_;
  for (const DeviceWindow other : std::views::reverse(order))
    if (windows_[other].kind.owner == id) PutOnTop(other);
}

void OffscreenDisplay::Lower(DeviceWindow id) {
  const auto place = std::ranges::find(order_, id);
  if (place != order_.end()) std::rotate(place, place + 1, order_.end());
}

void OffscreenDisplay::SetOpacity(DeviceWindow id, std::uint8_t alpha) {
  if (Window* window = Find(id)) window->alpha = alpha;
}

void OffscreenDisplay::SetShape(DeviceWindow id, std::span<const TRect> rects, bool whole) {
  Window* window = Find(id);
  if (!window) return;
  window->shaped = !whole;
  window->shape.assign(rects.begin(), rects.end());
}

bool OffscreenDisplay::WasThere(DeviceWindow id, const DeviceMouse& event) {
  const Window* window = Find(id);
  return !window || window->shownAt <= event.moment;
}

PixelBuffer OffscreenDisplay::Pixels(DeviceWindow id) {
  Window* window = Find(id);
  if (!window) return {};
  const int width = window->client.Width();
  return {window->pixels.data(), width, window->client.Height(), width};
}

void OffscreenDisplay::Present(DeviceWindow id, std::span<const TRect> areas) {
  Window* window = Find(id);
  if (!window) return;
  const int width = window->client.Width();
  // The user may have made it smaller, which the program has not heard yet.
  const TRect whole{0, 0, width, window->client.Height()};
  for (TRect area : areas) {
    if (!IntersectRect(area, area, whole)) continue;
    presentedPixels_ += std::int64_t{area.Width()} * area.Height();
    for (int y = area.Top; y < area.Bottom; ++y) {
      const auto offset = std::ptrdiff_t{y} * width + area.Left;
      std::copy_n(window->pixels.begin() + offset, area.Width(), window->shown.begin() + offset);
    }
  }
}

TRect OffscreenDisplay::FrameOf(const DeviceWindowKind& kind) {
  return kind.ownFrame || kind.frame == DeviceWindowKind::NoFrame ? TRect() : kFrame;
}

TRect OffscreenDisplay::FrameWidths(DeviceWindow id) {
  const Window* window = Find(id);
  return window ? FrameOf(window->kind) : TRect();
}

void OffscreenDisplay::SetCursor(DeviceWindow id, DeviceCursor cursor, const DeviceCursorPicture*) {
  if (Window* window = Find(id)) window->cursor = cursor;
}

// --- Keyboard and clipboard ---

char16_t OffscreenDisplay::KeyCharacter(int key) {
  if (key >= VK_NUMPAD0 && key <= VK_NUMPAD9) return static_cast<char16_t>(u'0' + key - VK_NUMPAD0);
  return Character(key);
}

int OffscreenDisplay::CharacterKey(char16_t character) {
  if (const auto place = letters_.find(character); place != letters_.npos)
    return 'A' + static_cast<int>(place);
  if (character < u'A' || character > u'Z') return Character(character);
  const int key = CharacterKey(static_cast<char16_t>(character + 32));
  return key ? key | 0x100 : 0;  // with Shift
}

std::vector<std::string> OffscreenDisplay::ClipboardTypes() {
  std::vector<std::string> types;
  for (const ClipboardItem& item : clipboard_) types.push_back(item.mimeType);
  return types;
}

std::string OffscreenDisplay::ClipboardData(const std::string& mimeType) {
  const auto item = std::ranges::find(clipboard_, mimeType, &ClipboardItem::mimeType);
  return item == clipboard_.end() ? std::string() : item->bytes;
}
