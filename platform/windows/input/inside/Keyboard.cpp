#include "Keyboard.h"

#include <string>

#include "Activation.h"
#include "Cause.h"
#include "Delivery.h"
#include "Desktop.h"
#include "EventLoop.h"
#include "Identifier.h"
#include "Input.h"
#include "Messages.h"
#include "PostedMessages.h"
#include "Text.h"

namespace {

constexpr std::uint8_t kDown = 0x80;
constexpr LPARAM kExtended = 1 << 24;
constexpr LPARAM kAlt = 1 << 29;
constexpr LPARAM kWasDown = 1 << 30;
constexpr LPARAM kReleased = LPARAM{1} << 31;

std::array<std::uint8_t, 256> keys{};
std::array<HWND, 256> pressedIn{};  // the window that was active
int aloneKey = 0;                   // see IsPressedAlone
bool isScanned = false;
bool insertToggled = false;

// What the key-down that was taken last types; TranslateMessage puts it into the queue.
struct Typed {
  HWND window;
  int key = 0;
  std::string text;
} typed;

bool IsDown(int key) {
  return keys[static_cast<std::size_t>(key)] & kDown;
}

void PutDown(int key, bool down) {
  keys[static_cast<std::size_t>(key)] = down ? kDown : 0;
}

// What opens while a key is held, or comes back, hears nothing of that key: it was meant for what
// was there before.
bool IsForAnotherWindow(const DeviceKey& event) {
  HWND& window = pressedIn[static_cast<std::size_t>(event.key)];
  if (event.down && !event.repeated) window = GetActiveWindow();
  return window != GetActiveWindow() && !IsModifier(event.key);
}

bool IsExtended(int key) {
  return (key >= VK_PRIOR && key <= VK_DOWN) || key == VK_INSERT || key == VK_DELETE ||
         key == VK_DIVIDE || key == VK_NUMLOCK || key == VK_APPS;
}

bool IsLock(int key) {
  return key == VK_CAPITAL || key == VK_NUMLOCK || key == VK_SCROLL;
}

// Keys whose characters do not depend on the layout; with Ctrl, letters give 1 to 26.
std::string ControlCharacter(int key) {
  const bool control = IsDown(VK_CONTROL) && !IsDown(VK_MENU);
  switch (key) {
    case VK_BACK:
      return control ? "\x7F" : "\b";
    case VK_TAB:
      return control ? "" : "\t";
    case VK_RETURN:
      return control ? "\n" : "\r";
    case VK_ESCAPE:
      return "\x1B";
    default:
      return control && key >= 'A' && key <= 'Z' ? std::string(1, static_cast<char>(key - 'A' + 1))
                                                 : std::string();
  }
}

// Menus know the keys of another alphabet by the letters that shortcuts use.
char LetterOf(int key) {
  return key >= 'A' && key <= 'Z' ? static_cast<char>(key) : '\0';
}

// Who types "ő" gets an "o", but Alt+Ő is no Alt+O.
bool IsWritable(char16_t letter) {
  return WritableLetter(letter) == letter;
}

std::string TextOf(const DeviceKey& event) {
  const std::string text = ControlCharacter(event.key);
  if (!text.empty()) return text;
  if (IsDown(VK_CONTROL) && !IsDown(VK_MENU)) return {};
  if (event.text.empty() || event.text[0] < u' ' || event.text[0] == 0x7F) return {};
  const bool isCommand = IsDown(VK_MENU) && !IsDown(VK_CONTROL);
  if (!isCommand || IsWritable(event.text[0])) {
    const std::string typed = InputToAnsi(event.text);
    if (!typed.empty()) return typed;
  }
  if (const char letter = isCommand ? LetterOf(event.key) : '\0') return std::string(1, letter);
  Beep();  // texts lack this character
  return {};
}

char ToChar(char16_t wide) {
  if (!IsWritable(wide)) return '\0';
  const std::string text = InputToAnsi({&wide, 1});
  return text.empty() ? '\0' : text[0];
}

// They were typed with the key, however long the program has been busy since.
void PostCharacters(const TMsg& key, const std::string& text, std::uint32_t message,
                    LPARAM lParam) {
  if (!IsWindow(key.Window)) return;
  for (const char c : text)
    PostedMessages::Instance().Add({.Window = key.Window,
                                    .Message = message,
                                    .WParam = static_cast<std::uint8_t>(c),
                                    .LParam = lParam,
                                    .Time = key.Time,
                                    .By = PresentCause()});
}

}  // namespace

void TakeModifiers(const DeviceModifiers& modifiers) {
  PutDown(VK_SHIFT, modifiers.shift);
  PutDown(VK_CONTROL, modifiers.control);
  PutDown(VK_MENU, modifiers.alt);
}

void TakeButton(int key, bool down) {
  PutDown(key, down);
}

int MouseKeysDown() {
  return (IsDown(VK_LBUTTON) ? MK_LBUTTON : 0) | (IsDown(VK_RBUTTON) ? MK_RBUTTON : 0) |
         (IsDown(VK_MBUTTON) ? MK_MBUTTON : 0) | (IsDown(VK_SHIFT) ? MK_SHIFT : 0) |
         (IsDown(VK_CONTROL) ? MK_CONTROL : 0);
}

void TellKeysDown(DeviceMouse& event) {
  event.modifiers = {IsDown(VK_SHIFT), IsDown(VK_CONTROL), IsDown(VK_MENU)};
  event.held[1] = IsDown(VK_LBUTTON);
  event.held[2] = IsDown(VK_RBUTTON);
  event.held[3] = IsDown(VK_MBUTTON);
}

void ButtonIsPressed() {
  aloneKey = 0;
}

bool IsScanned() {
  return isScanned;
}

bool IsPressedAlone(int key) {
  return aloneKey == key;
}

bool MakeKeyMessage(const DeviceKey& event, TMsg& message) {
  const HWND focus = GetFocus();
  const HWND window = focus ? focus : GetActiveWindow();
  if (!window) return false;
  const DeviceModifiers& held = event.modifiers;
  const bool alt = event.key == VK_MENU ? !held.control : held.alt && !held.control;
  const bool system = alt || event.key == VK_F10 || !focus;
  const std::uint32_t down = system ? WM_SYSKEYDOWN : WM_KEYDOWN;
  LPARAM data = 1 | (LPARAM{event.scanCode} & 0xFF) << 16;
  if (IsExtended(event.key)) data |= kExtended;
  if (alt || held.alt) data |= kAlt;
  if (event.repeated || !event.down) data |= kWasDown;
  if (!event.down) data |= kReleased;
  message = {.Window = window,
             .Message = event.down ? down : down + 1,
             .WParam = static_cast<WPARAM>(event.key),
             .LParam = data,
             .Time = event.time};
  return true;
}

bool TakeKeyMessage(const DeviceKey& event, TMsg& message) {
  TakeModifiers(event.modifiers);
  if (event.key == 0) {
    // An input method's text comes without a key. It is handled before the next key.
    const std::string text = InputToAnsi(event.text);
    if (text.empty()) {
      Beep();
      return false;
    }
    PostCharacters(message, text.substr(1), WM_CHAR, 1);
    message.Message = WM_CHAR;
    message.WParam = static_cast<std::uint8_t>(text[0]);
    message.LParam = 1;
    return true;
  }
  PutDown(event.key, event.down);
  if (IsForAnotherWindow(event)) return false;
  if (event.down) isScanned = event.scanned;
  // A barcode scanner types a letter every few milliseconds. A question that a timer asks meanwhile
  // would get the other half of the code. Enter, Esc and Space may have answered the one before.
  if (event.down && !event.repeated && event.text > u" ") EventLoop::Instance().LetterIsTyped();
  if (event.down || !event.alone) aloneKey = event.alone ? event.key : 0;
  if (event.key == VK_INSERT && event.down && !event.repeated) insertToggled = !insertToggled;
  HookCall call{.Kind = WH_KEYBOARD,
                .Window = message.Window,
                .Message = message.Message,
                .WParam = message.WParam,
                .LParam = message.LParam};
  const bool isForFocus = message.Window == GetFocus();
  if (AskHooks(call)) return false;
  // One that has moved the keyboard lets the key go there.
  if (isForFocus && GetFocus()) message.Window = GetFocus();
  if (event.down) typed = {message.Window, event.key, TextOf(event)};
  return true;
}

bool TranslateMessage(const TMsg& message) {
  const bool system = message.Message == WM_SYSKEYDOWN;
  if (message.Message != WM_KEYDOWN && !system) return false;
  const int key = static_cast<int>(message.WParam);
  std::string text;
  if (typed.window == message.Window && typed.key == key) {
    text = std::exchange(typed, {}).text;
  } else {  // a program's own key
    text = ControlCharacter(key);
    const char c = text.empty() ? KeyToChar(key, keys) : '\0';
    if (c) text = c;
  }
  const auto causing = CausedBy(message.By);
  PostCharacters(message, text, system ? WM_SYSCHAR : WM_CHAR, message.LParam);
  return !text.empty();
}

// F5 or Shift alone are meant for no place.
void KeyArrives(const TMsg& message) {
  const int key = static_cast<int>(message.WParam);
  const bool isCommand = (key >= VK_F1 && key <= VK_F24) || key == VK_APPS;
  if (message.Window == GetFocus() && !isCommand && !IsModifier(key) && !IsLock(key))
    KeyboardIsUsed();
}

std::int16_t GetKeyState(int key) {
  if (key < 0 || key > 255) return 0;
  DisplayDevice* const display = GetDisplay();
  const bool toggled =
      key == VK_INSERT ? insertToggled : IsLock(key) && display && display->IsKeyToggled(key);
  return static_cast<std::int16_t>((IsDown(key) ? 0xFF80 : 0) | (toggled ? 1 : 0));
}

std::array<std::uint8_t, 256> GetKeyboardState() {
  std::array<std::uint8_t, 256> state = keys;
  for (const int key : {VK_CAPITAL, VK_NUMLOCK, VK_SCROLL, VK_INSERT})
    state[static_cast<std::size_t>(key)] |= static_cast<std::uint8_t>(GetKeyState(key) & 1);
  return state;
}

std::int16_t GetAsyncKeyState(int key) {
  DisplayDevice* const display = GetDisplay();
  return static_cast<std::int16_t>(display && display->IsKeyDown(key) ? 0x8000 : 0);
}

std::uint32_t MapVirtualKey(int key, int kind) {
  DisplayDevice* const display = GetDisplay();
  if (!display || kind != MAPVK_VK_TO_CHAR) return 0;
  const char character = AnsiUpperCase(ToChar(display->KeyCharacter(key)));
  return static_cast<std::uint8_t>(character ? character : LetterOf(key));
}

std::int16_t VkKeyScan(char character) {
  DisplayDevice* const display = GetDisplay();
  int key = display ? display->CharacterKey(ToWide({&character, 1})[0]) : 0;
  if (display && !key) key = LetterOf(AsciiUpper(character));
  return static_cast<std::int16_t>(key ? key : -1);
}

char KeyToChar(int key, const std::array<std::uint8_t, 256>& state) {
  DisplayDevice* const display = GetDisplay();
  const char16_t wide = display ? display->KeyCharacter(key) : u'\0';
  if (!wide) return '\0';
  const char character = ToChar(wide);
  const bool capital = bool(state[VK_SHIFT] & kDown) != bool(state[VK_CAPITAL] & 1);
  return capital ? AnsiUpperCase(character) : character;
}
