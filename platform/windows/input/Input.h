#pragma once

#include <array>

#include "DrawTarget.h"
#include "Keys.h"
#include "WindowTypes.h"

// Focus, activation, mouse, keyboard state, cursors and carets.

// The keyboard is with the window that SetFocus has named last. While that can't have it, because
// it is hidden, disabled or behind another window, the one before or its top-level window stands
// in; afterwards it has it again by itself. Nobody has to give it back.
//
// Answers the window that had it. WM_KILLFOCUS and WM_SETFOCUS may move it on.
HWND SetFocus(HWND window);
HWND GetFocus();
// For a top-level window that stands in: to one of its own, which has it until somebody who was
// chosen can have it again. False where that can't have it.
bool PassFocus(HWND window);
// Who has the keyboard inside of this window is done with it: it goes back to who had it before.
void ReturnFocus(HWND window);
// It has the keyboard, or will have it again as soon as it can.
bool IsFocusMeantFor(HWND window);
// Of a window that was made in the place of another one: it is the one that was named.
void TakeFocusOver(HWND former, HWND window);
// To the window that had it before it was moved elsewhere.
void BringFocusBack(HWND window);
// While WM_SETFOCUS tells of that: to the window, the keyboard was never away.
bool IsFocusComingBack();
// Another window was shown, but the keyboard is to stay in this one. True when it has not gone yet,
// also where it is in an open list or calendar there: nobody is to notice anything.
bool KeepKeyboard(HWND window);
HWND GetActiveWindow();
HWND GetNextActiveWindow();  // when the present handler has ended
HWND SetActiveWindow(HWND window);
// Nil while another program has the keyboard.
HWND GetForegroundWindow();

HWND SetCapture(HWND window);
HWND GetCapture();
bool ReleaseCapture();

TPoint GetCursorPos();
int GetDoubleClickTime();
// Waits, the mouse captured, for a move beyond the drag size (True) or the release.
bool DragDetect(HWND window, TPoint screen);

// As of the message being handled: negative when down, lowest bit when toggled on.
std::int16_t GetKeyState(int key);
std::array<std::uint8_t, 256> GetKeyboardState();
// Now.
std::int16_t GetAsyncKeyState(int key);
// The key that was pressed last came right behind a letter, quicker than hands are.
bool IsScanned();
// Somebody has used the key-down that is handled: it types nothing.
void UseKeyUp();
// Nothing else was held when the key was pressed, and nothing has been pressed since.
bool IsPressedAlone(int key);
enum : int { MAPVK_VK_TO_CHAR = 2 };
std::uint32_t MapVirtualKey(int key, int kind);
// The key code of a character in the low byte; -1 for none.
std::int16_t VkKeyScan(char character);
// The character that a key gives with this keyboard state; 0 for none.
char KeyToChar(int key, const std::array<std::uint8_t, 256>& state);

struct CursorShape;
using HCURSOR = Handle<CursorShape>;
enum SystemCursor : int {
  IDC_ARROW,
  IDC_IBEAM,
  IDC_WAIT,
  IDC_CROSS,
  IDC_UPARROW,
  IDC_SIZENWSE,
  IDC_SIZENESW,
  IDC_SIZEWE,
  IDC_SIZENS,
  IDC_SIZEALL,
  IDC_NO,
  IDC_HAND,
  IDC_HELP,
  IDC_APPSTARTING,
  IDC_HSPLIT,
  IDC_VSPLIT
};
HCURSOR LoadCursor(SystemCursor cursor);
// Copies the pixels (not premultiplied).
HCURSOR CreateCursor(PixelBuffer picture, TPoint hotSpot);
bool DestroyCursor(HCURSOR cursor);
// Nil hides it.
HCURSOR SetCursor(HCURSOR cursor);
HCURSOR GetCursor();
struct TCursorInfo {
  TSize Size;  // without the empty rows below the picture
  TPoint HotSpot;
};
bool GetCursorInfo(HCURSOR cursor, TCursorInfo& info);

bool CreateCaret(HWND window, int width, int height);
bool DestroyCaret();
bool SetCaretPos(TPoint point);
TPoint GetCaretPos();             // client coordinates
TRect GetCaretRect(HWND window);  // empty when it is another window's
bool ShowCaret(HWND window);
int GetCaretBlinkTime();

void Beep();
