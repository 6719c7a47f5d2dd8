#pragma once

#include <string_view>

#include "Cause.h"
#include "WindowTypes.h"

// Sending, posting and taking messages; timers and hooks.

// Runs the window's procedure at once and answers its result. An exception stops there and is shown
// by EventLoop::OnException.
LRESULT SendMessage(HWND window, std::uint32_t message, WPARAM wParam = 0, LPARAM lParam = 0);
// What a control tells its parent by WM_COMMAND.
void NotifyParent(HWND window, int notice);
// Answers WM_GETTEXTLENGTH and WM_GETTEXT.
void AnswerText(TMessage& message, std::string_view text);
bool SendNotifyMessage(HWND window, std::uint32_t message, WPARAM wParam = 0, LPARAM lParam = 0);
// Handled after the present one, in posting order. It dies with its window.
bool PostMessage(HWND window, std::uint32_t message, WPARAM wParam = 0, LPARAM lParam = 0);
void PostQuitMessage(int exitCode);
// To every top-level window, hidden ones included.
void BroadcastMessage(std::uint32_t message, WPARAM wParam = 0, LPARAM lParam = 0);
// One number per name for the whole run.
std::uint32_t RegisterWindowMessage(std::string_view name);

struct TMsg {
  HWND Window{};
  std::uint32_t Message = 0;
  WPARAM WParam = 0;
  LPARAM LParam = 0;
  std::uint32_t Time = 0;
  TPoint Point{};  // of the mouse, on the screen
  Cause By = Cause::Program;
};

enum : std::uint32_t { PM_NOREMOVE = 0, PM_REMOVE = 1 };

// Waits for the next message; 0 for WM_QUIT, -1 for a window that does not exist. A loop that waits
// for something else than a message gets a WM_NULL after whatever may have brought it.
int GetMessage(TMsg& message, HWND window = {}, std::uint32_t first = 0, std::uint32_t last = 0);
bool PeekMessage(TMsg& message, HWND window, std::uint32_t first, std::uint32_t last,
                 std::uint32_t remove);
// Kept for the loops' shape: a key's characters are in the queue before its key-down is taken.
bool TranslateMessage(const TMsg& message);
LRESULT DispatchMessage(const TMsg& message);
std::uint32_t GetMessageTime();
// Sleeps until something may have come, or not at all where something was done since the last look.
void WaitMessage();

// A second SetTimer of the same id replaces the first. Without a window it answers a new id, and
// the tick goes to the callback alone.
using TimerProcedure = Event<void(HWND Window, std::uintptr_t Id)>;
std::uintptr_t SetTimer(HWND window, std::uintptr_t id, int milliseconds,
                        TimerProcedure callback = {});
bool KillTimer(HWND window, std::uintptr_t id);

enum HookKind : int {
  WH_KEYBOARD = 2,
  WH_GETMESSAGE = 3,
  WH_CALLWNDPROC = 4,
  // A window comes by itself. A result says that somebody is in the middle of something that has
  // the keys meanwhile, whoever has the focus.
  WH_CBT = 5,
  WH_MOUSE = 7
};

// What a hook sees. A Result other than 0 discards the message, and no older hook is asked; a sent
// message then counts as answered with that result.
struct HookCall {
  HookKind Kind = WH_CALLWNDPROC;
  HWND Window{};
  std::uint32_t Message = 0;  // a WH_GETMESSAGE hook may change it, to WM_NULL for instance
  WPARAM WParam = 0;          // WH_KEYBOARD: the key code
  LPARAM LParam = 0;
  TPoint Point{};      // WH_MOUSE: on the screen
  int HitTest = 0;     // WH_MOUSE
  int WheelDelta = 0;  // WH_MOUSE
  bool Removing = true;
  LRESULT Result = 0;
};
using HookProcedure = Event<void(HookCall& Call)>;
struct MessageHook;
using HHOOK = Handle<MessageHook>;

// The newest is asked first. One that says when it is needed costs nothing at other times.
HHOOK SetWindowsHookEx(HookKind kind, HookProcedure procedure, bool (*isNeeded)() = nullptr);
bool UnhookWindowsHookEx(HHOOK hook);
