#pragma once

#include "ControlTypes.h"

// Keys, characters and the state of the keyboard and mouse.

constexpr bool IsTextChar(char c) {
  return c >= ' ';
}
constexpr bool IsTextOrBackspace(char c) {
  return IsTextChar(c) || c == '\b';
}
// What changes a text: also Ctrl+V and Ctrl+X.
constexpr bool IsEditKeyMessage(char c) {
  return IsTextOrBackspace(c) || c == 22 || c == 24;
}

enum TcxNumberKind : std::uint8_t { nkInteger, nkFraction, nkExponent };
// Whether a number of the kind may have the character, in the user's locale.
bool IsNumberChar(char c, TcxNumberKind kind);

// Keys that type no character: control, movement, function and lock keys.
constexpr bool IsSystemKey(int key) {
  const auto between = [key](int first, int last) { return key >= first && key <= last; };
  return key == 3 || key == 8 || key == 9 || key == 12 || key == 13 || between(16, 20) ||
         key == 27 || between(33, 47) || between(91, 145) || between(160, 165) || key == 229 ||
         between(246, 254);
}

bool IsCtrlKeyDown();
// The modifiers and the mouse's buttons.
TShiftState GetCurrentShiftState();
// No key, no button, no double click.
bool IsShiftStateEmpty(TShiftState shift);
bool IsLeftButtonOnly(TShiftState shift, bool allowDouble = false);
// As mouse messages carry them.
int ShiftStateToKeyFlags(TShiftState shift);
