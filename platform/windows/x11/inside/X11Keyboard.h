#pragma once

#include <array>

#include "DisplayDevice.h"
#include "X11Connection.h"

// Which key is which. Letters go by what is printed on the key, as people mean them in shortcuts;
// the rest of the typing keys by their place.
class X11Keyboard {
 public:
  explicit X11Keyboard(X11Connection& connection);

  // The layout has changed.
  void Reload(XMappingEvent& event);
  static int ScanCodeOf(unsigned code) { return static_cast<int>(code) - kFirstCode; }
  // The program's code (VK_…) of a key that is pressed in this state; 0 for none.
  int KeyOf(unsigned code, unsigned state);
  DeviceModifiers ModifiersOf(unsigned state) const {
    return {(state & ShiftMask) != 0, (state & ControlMask) != 0, (state & altMask_) != 0};
  }

  bool IsDown(int key);
  bool IsToggled(int key);
  char16_t CharacterOf(int key);
  int KeyOfCharacter(char16_t character);

 private:
  static constexpr int kCodes = 256;
  static constexpr int kFirstCode = 8;
  using Table = std::array<std::uint8_t, kCodes>;

  const Table& Keys();
  KeySym SymbolOf(unsigned code, unsigned state) const;
  int LetterOf(unsigned code) const;
  Table MakeTable() const;

  X11Connection& connection_;
  unsigned altMask_ = 0;
  unsigned group_ = 0;  // the layout in use, of those that the user can switch between
  std::array<std::unique_ptr<Table>, XkbNumKbdGroups> tables_;
};
