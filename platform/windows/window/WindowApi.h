#pragma once

#include <span>
#include <string>

#include "DrawTarget.h"
#include "WindowTypes.h"

// Making, placing, ordering and asking windows. Every call takes a stale or empty handle: it then
// does nothing and answers False, nil or the empty rectangle.

enum : std::uint32_t {
  WS_TABSTOP = 0x00010000,
  WS_MAXIMIZEBOX = 0x00010000,
  WS_GROUP = 0x00020000,
  WS_MINIMIZEBOX = 0x00020000,
  WS_THICKFRAME = 0x00040000,
  WS_SYSMENU = 0x00080000,
  WS_HSCROLL = 0x00100000,
  WS_VSCROLL = 0x00200000,
  WS_DLGFRAME = 0x00400000,
  WS_BORDER = 0x00800000,
  WS_CAPTION = WS_BORDER | WS_DLGFRAME,
  WS_MAXIMIZE = 0x01000000,
  WS_CLIPCHILDREN = 0x02000000,
  WS_CLIPSIBLINGS = 0x04000000,
  WS_DISABLED = 0x08000000,
  WS_VISIBLE = 0x10000000,
  WS_MINIMIZE = 0x20000000,
  WS_CHILD = 0x40000000,
  WS_POPUP = 0x80000000,
};
enum : std::uint32_t {
  WS_EX_DLGMODALFRAME = 0x00000001,
  WS_EX_TOPMOST = 0x00000008,
  WS_EX_TRANSPARENT = 0x00000020,  // what lies below is painted first and shows through
  WS_EX_TOOLWINDOW = 0x00000080,
  WS_EX_WINDOWEDGE = 0x00000100,
  WS_EX_CLIENTEDGE = 0x00000200,
  WS_EX_CONTEXTHELP = 0x00000400,
  WS_EX_CONTROLPARENT = 0x00010000,
  WS_EX_APPWINDOW = 0x00040000,
  WS_EX_LAYERED = 0x00080000,
  WS_EX_MODAL = 0x00100000,     // the program's other windows wait for it
  WS_EX_OWNFRAME = 0x00200000,  // the window paints its caption and edges, not the desktop
  WS_EX_NOACTIVATE = 0x08000000,
};
// Class styles.
enum : std::uint32_t {
  CS_VREDRAW = 0x0001,  // a change of height repaints all, not only the new part
  CS_HREDRAW = 0x0002,
  CS_DBLCLKS = 0x0008,
  CS_OWNDC = 0x0020,
  // A popup with one of these is a menu or a list that a press elsewhere closes: it hears of
  // presses outside the program too. A hint only looks like one; WS_EX_TRANSPARENT tells it apart.
  CS_SAVEBITS = 0x0800,
  CS_DROPSHADOW = 0x20000
};

struct TWindowClass {
  std::uint32_t Style = CS_VREDRAW | CS_HREDRAW | CS_DBLCLKS;
  WindowProcedure Procedure{};  // unassigned: DefWindowProc's behaviour
};

// What a window is made from; controls change it before (CreateParams).
struct TCreateParams {
  std::string Caption{};
  std::uint32_t Style = WS_CHILD | WS_CLIPSIBLINGS;
  std::uint32_t ExStyle = 0;
  int X = 0;
  int Y = 0;
  int Width = 0;
  int Height = 0;
  HWND WndParent{};  // the parent of a child, the owner of any other
  void* Param = nullptr;
  TWindowClass WindowClass{};
  std::string WinClassName{};  // kept for GetClassName; a registered one also brings its procedure
};

// A class of native windows ("EDIT"), made by name. Names compare without case.
void RegisterWindowClass(const std::string& name, const TWindowClass& windowClass);
// Nil when there is none.
const TWindowClass* FindWindowClass(const std::string& name);

// WM_CREATE has been handled when it returns (its LParam is the TCreateParams); nil when it
// answered -1.
HWND CreateWindowEx(const TCreateParams& params);
// WM_DESTROY goes to the window, then to its children, while all handles are still valid.
bool DestroyWindow(HWND window);
bool IsWindow(HWND window);

// A hidden window with a method as its handler. It gets the broadcasts; what the method does not
// answer itself it hands to DefWindowProc.
HWND AllocateHWnd(TWndMethod method);
void DeallocateHWnd(HWND window);

// An object that lives and dies with the window: the state of a native control.
void SetWindowObject(HWND window, Owned<TObject> object);
TObject* GetWindowObject(HWND window);

// Whom a window stands for; it does not own it.
void SetWindowData(HWND window, TObject* data);
TObject* GetWindowData(HWND window);

// The procedure in front. Who replaces it calls the former one with CallWindowProc and puts it
// back.
WindowProcedure GetWindowProc(HWND window);
WindowProcedure SetWindowProc(HWND window, WindowProcedure procedure);
LRESULT CallWindowProc(WindowProcedure procedure, HWND window, std::uint32_t message, WPARAM wParam,
                       LPARAM lParam);
LRESULT DefWindowProc(HWND window, std::uint32_t message, WPARAM wParam, LPARAM lParam);
void DefaultWindowProc(HWND window, TMessage& message);  // the same as a WindowProcedure's body

std::uint32_t GetWindowStyle(HWND window);
std::uint32_t GetWindowExStyle(HWND window);
// RefreshFrame follows a change that concerns the frame.
void SetWindowStyle(HWND window, std::uint32_t style);
void SetWindowExStyle(HWND window, std::uint32_t style);
void SetClassStyle(HWND window, std::uint32_t style);
std::string GetClassName(HWND window);

// Through WM_SETTEXT and WM_GETTEXT.
bool SetWindowText(HWND window, const std::string& text);
std::string GetWindowText(HWND window);
// One picture in several sizes, for the desktop's bars and frames.
bool SetWindowIcon(HWND window, std::span<const PixelBuffer> sizes);

// --- The tree ---

// The parent of a child, the owner of any other.
HWND GetParent(HWND window);
// To nil: the window becomes one of the desktop.
HWND SetParent(HWND window, HWND parent);
HWND GetOwner(HWND window);
void SetOwner(HWND window, HWND owner);
// What all windows stand on; its dc is the screen's.
HWND GetDesktopWindow();
// The window itself, or the one of its parents that stands on the desktop.
HWND GetTopLevelWindow(HWND window);
bool IsChild(HWND parent, HWND window);
// The topmost child; of nil: the topmost window of the program.
HWND GetTopWindow(HWND parent);
// The one below it.
HWND GetNextWindow(HWND window);

// --- Place, order, visibility ---

enum : std::uint32_t {
  SWP_NOSIZE = 0x0001,
  SWP_NOMOVE = 0x0002,
  SWP_NOZORDER = 0x0004,
  SWP_NOREDRAW = 0x0008,
  SWP_NOACTIVATE = 0x0010,
  SWP_FRAMECHANGED = 0x0020,
  SWP_SHOWWINDOW = 0x0040,
  SWP_HIDEWINDOW = 0x0080,
  SWP_NOCOPYBITS = 0x0100,
  SWP_NOOWNERZORDER = 0x0200,
  SWP_NOSENDCHANGING = 0x0400,
  SWP_DEFERERASE = 0x2000,
  SWP_NOCLIENTSIZE = 0x0800,  // told by WM_WINDOWPOSCHANGED: the client area kept its size, place
  SWP_NOCLIENTMOVE = 0x1000,
};
// Places to insert after, beside a window's handle.
inline constexpr HWND HWND_TOP{};
inline constexpr HWND HWND_BOTTOM{std::uintptr_t{0xFFFFFFF1}};
inline constexpr HWND HWND_TOPMOST{std::uintptr_t{0xFFFFFFFF}};
inline constexpr HWND HWND_NOTOPMOST{std::uintptr_t{0xFFFFFFFE}};

// LParam of WM_WINDOWPOSCHANGING (may be changed) and WM_WINDOWPOSCHANGED. The flags tell what did
// not change.
struct TWindowPos {
  HWND Window{};
  HWND InsertAfter{};
  int X = 0;
  int Y = 0;
  int Width = 0;
  int Height = 0;
  std::uint32_t Flags = 0;
};

// LParam of WM_NCCALCSIZE: the window's rectangle, to be shrunk to the client area. Both are in the
// parent's coordinates (a top-level window's: the screen's).
struct TNcCalcSize {
  TRect Rect;
};

// LParam of WM_HELP.
struct THelpInfo {
  HWND Control{};
  TPoint MousePos{};
};

// LParam of WM_GETMINMAXINFO.
struct TMinMaxInfo {
  TPoint MaxSize;
  TPoint MaxPosition;
  TPoint MinTrackSize;
  TPoint MaxTrackSize;
};

bool SetWindowPos(HWND window, HWND insertAfter, int x, int y, int width, int height,
                  std::uint32_t flags);
bool MoveWindow(HWND window, int x, int y, int width, int height, bool repaint = true);
// Only changes the order of windows; none becomes active.
bool StackWindow(HWND window, HWND after, std::uint32_t flags = 0);
// Only lays the frame out anew.
bool RefreshFrame(HWND window);

enum ShowCommand : int {
  SW_HIDE = 0,
  SW_SHOWNORMAL = 1,
  SW_SHOWMINIMIZED = 2,
  SW_SHOWMAXIMIZED = 3,
  SW_SHOWNOACTIVATE = 4,
  SW_SHOW = 5,
  SW_MINIMIZE = 6,
  SW_SHOWNA = 8,
  SW_RESTORE = 9
};
// Answers whether it was visible.
bool ShowWindow(HWND window, ShowCommand command);
bool IsWindowVisible(HWND window);  // all parents included
bool EnableWindow(HWND window, bool enable);
bool IsWindowEnabled(HWND window);
bool IsIconic(HWND window);
bool IsZoomed(HWND window);

TRect GetClientRect(HWND window);
TRect GetWindowRect(HWND window);  // on the screen
bool ClientToScreen(HWND window, TPoint& point);
bool ScreenToClient(HWND window, TPoint& point);
// From one window's client area to another's; nil is the screen.
void MapWindowPoints(HWND from, HWND to, TPoint& point);
void MapWindowPoints(HWND from, HWND to, TRect& rect);
// Grows a client rectangle by the frame that a window of these styles gets.
void AdjustWindowRectEx(TRect& rect, std::uint32_t style, std::uint32_t exStyle);

HWND WindowFromPoint(TPoint screen);
enum : int { CWP_ALL = 0, CWP_SKIPINVISIBLE = 1, CWP_SKIPDISABLED = 2, CWP_SKIPTRANSPARENT = 4 };
// The direct child at a client point, the window itself, or nil.
HWND ChildWindowFromPointEx(HWND window, TPoint point, int flags);

// --- Shape and opacity ---

// The window owns the region from now on; nil removes it. Window coordinates.
bool SetWindowRgn(HWND window, HRGN region, bool redraw);
// Copies it; answers a RegionKind, 0 when there is none.
int GetWindowRgn(HWND window, HRGN region);
enum : int { LWA_COLORKEY = 1, LWA_ALPHA = 2 };
bool SetLayeredWindowAttributes(HWND window, std::uint32_t colorKey, std::uint8_t alpha, int flags);
// Shows the dc's pixels (premultiplied) as the whole window, at a place and with an opacity.
bool UpdateLayeredWindow(HWND window, TPoint position, TSize size, HDC source, TPoint sourceOrigin,
                         std::uint8_t alpha);
