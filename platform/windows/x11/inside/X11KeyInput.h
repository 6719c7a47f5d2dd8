#pragma once

#include "X11Keyboard.h"
#include "X11TextInput.h"

// Turns the server's key events into the program's: the key, what it types, whether it repeats.
class X11KeyInput {
 public:
  X11KeyInput(X11Keyboard& keyboard, X11TextInput& text) : keyboard_(keyboard), text_(text) {}

  void Press(XKeyEvent& event, DeviceEvents& events);
  // One that the input method has taken; its text may be there already.
  void PressFiltered(const XKeyEvent& event, DeviceEvents& events);
  void Release(const XKeyEvent& event, DeviceEvents& events);
  // Another program has the mouse for a press, perhaps together with a key that is held here.
  void MouseIsTaken() { isMouseTaken_ = true; }
  // The window manager reads a shortcut. An Alt that is held for it is released there: here it
  // opens no menu, and nothing waits for it.
  void ShortcutIsRead(::Window window, DeviceEvents& events);
  // The keyboard goes elsewhere, and what happens there is not told. What is still held then was
  // not pressed there.
  void ForgetKeys();

 private:
  void Report(const XKeyEvent& event, const std::u16string& typed, DeviceEvents& events);
  bool IsScanned(const XKeyEvent& event, bool isLetter);

  X11Keyboard& keyboard_;
  X11TextInput& text_;
  struct Held {
    bool isDown = false;
    std::uint8_t key = 0;  // by the modifiers at the press
  };
  std::array<Held, 256> down_ = {};
  bool isMouseTaken_ = false;  // since the last press of a key
  Time typedAt_ = 0;
  bool wasLetter_ = false;
  bool isScanning_ = false;
};
