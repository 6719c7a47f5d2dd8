#include "X11KeyInput.h"

#include <algorithm>

#include "Keys.h"

namespace {

// Control keys type the characters that editors know; whatever else the server makes of them, and
// of Ctrl with other keys, is no text.
std::u16string TextOf(int key, bool control, const std::u16string& typed) {
  switch (key) {
    case VK_BACK:
      return control ? u"\x7F" : u"\b";
    case VK_TAB:
      return control ? u"" : u"\t";
    case VK_RETURN:
      return control ? u"\n" : u"\r";
    case VK_ESCAPE:
      return u"\x1B";
  }
  if (control && key >= 'A' && key <= 'Z') return {static_cast<char16_t>(key - 'A' + 1)};
  if (control && key != VK_SPACE) return {};
  std::u16string text;
  for (const char16_t c : typed) {
    if (c >= ' ' && c != 0x7F) text += c;
  }
  return text;
}

}  // namespace

// Enter and Tab end the text, some scanners send two of them; another letter begins the next.
bool X11KeyInput::IsScanned(const XKeyEvent& event, bool isLetter) {
  constexpr Time kQuickest = 25;  // milliseconds from letter to letter
  const bool isQuick = event.time - std::exchange(typedAt_, event.time) < kQuickest;
  isScanning_ = isQuick && (wasLetter_ || (isScanning_ && !isLetter));
  wasLetter_ = isLetter;
  return isScanning_;
}

void X11KeyInput::Report(const XKeyEvent& event, const std::u16string& typed,
                         DeviceEvents& events) {
  DeviceKey report;
  report.window = static_cast<DeviceWindow>(event.window);
  report.modifiers = keyboard_.ModifiersOf(event.state);
  report.time = static_cast<std::uint32_t>(event.time);
  if (event.keycode == 0) {
    report.text = typed;
  } else {
    Held& held = down_[event.keycode & 0xFF];
    const auto isOther = [&](const Held& other) { return other.isDown && &other != &held; };
    const auto& [shift, control, alt] = report.modifiers;
    report.alone = !shift && !control && !alt && !(event.state & kMouseButtons) &&
                   std::ranges::none_of(down_, isOther);
    isMouseTaken_ = false;
    // What types for people sends its line breaks by whatever key is free.
    report.key =
        typed == u"\n" && !control ? VK_RETURN : keyboard_.KeyOf(event.keycode, event.state);
    report.scanCode = X11Keyboard::ScanCodeOf(event.keycode);
    report.repeated = held.isDown;
    report.text = TextOf(report.key, report.modifiers.control, typed);
    if (!report.repeated && !IsModifier(report.key))
      report.scanned = IsScanned(event, !report.text.empty() && report.text[0] >= u' ');
    held = {true, static_cast<std::uint8_t>(report.key)};
  }
  if (report.key || !report.text.empty()) events.KeyEvent(report);
}

void X11KeyInput::Press(XKeyEvent& event, DeviceEvents& events) {
  // Without a key Xlib looks for what an input method has written; others can send no such text.
  if (event.keycode == 0 && event.send_event) return;
  Report(event, text_.TextOf(event), events);
}

void X11KeyInput::PressFiltered(const XKeyEvent& event, DeviceEvents& events) {
  // The end of a compose sequence comes as an event of its own without a key, right behind. The
  // program gets both as one, as from any other key.
  if (XEventsQueued(event.display, QueuedAlready) == 0) return;
  XEvent next;
  XPeekEvent(event.display, &next);
  if (next.type != KeyPress || next.xkey.keycode != 0 || event.keycode == 0) return;
  XNextEvent(event.display, &next);
  Report(event, text_.TextOf(next.xkey), events);
}

void X11KeyInput::Release(const XKeyEvent& event, DeviceEvents& events) {
  const Held held = std::exchange(down_[event.keycode & 0xFF], {});
  if (!held.isDown || !held.key) return;
  DeviceKey report;
  report.window = static_cast<DeviceWindow>(event.window);
  report.down = false;
  report.alone = !isMouseTaken_;
  report.key = held.key;
  report.scanCode = X11Keyboard::ScanCodeOf(event.keycode);
  report.modifiers = keyboard_.ModifiersOf(event.state);
  report.time = static_cast<std::uint32_t>(event.time);
  events.KeyEvent(report);
}

void X11KeyInput::ForgetKeys() {
  for (Held& held : down_)
    if (held.isDown && (IsModifier(held.key) || !keyboard_.IsDown(held.key))) held = {};
}

void X11KeyInput::ShortcutIsRead(::Window window, DeviceEvents& events) {
  const auto isAlt = [](const Held& held) { return held.isDown && held.key == VK_MENU; };
  if (std::ranges::none_of(down_, isAlt)) return;
  DeviceKey report;
  report.window = static_cast<DeviceWindow>(window);
  report.down = false;
  report.alone = false;
  report.forDesktop = true;
  report.key = VK_MENU;
  events.KeyEvent(report);
}
