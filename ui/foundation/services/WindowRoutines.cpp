#include "WindowRoutines.h"

#include <algorithm>
#include <cstdlib>

#include "Desktop.h"
#include "Guards.h"
#include "Input.h"
#include "MessageLoop.h"
#include "SystemMetrics.h"
#include "TApplication.h"
#include "TScreen.h"
#include "WindowPainting.h"
#include "cxGeometry.h"

TPoint GetMouseCursorPosition() {
  return GetCursorPos();
}

TSize CurrentCursorSize() {
  TCursorInfo info;
  if (!GetCursorInfo(GetCursor(), info))
    return {GetSystemMetrics(SM_CXCURSOR), GetSystemMetrics(SM_CYCURSOR)};
  return {info.Size.cx, info.Size.cy - info.HotSpot.Y};
}

TSize GetSystemScrollBarSize() {
  return {GetSystemMetrics(SM_CXVSCROLL), GetSystemMetrics(SM_CYHSCROLL)};
}

TRect GetDesktopWorkArea(TPoint point) {
  return MonitorFromPoint(point).WorkArea;
}

void MakeRectVisibleOnDesktop(TRect& rect, TPoint point) {
  const TRect area = GetDesktopWorkArea(point);
  const int left = std::max(std::min(rect.Left, area.Right - rect.Width()), area.Left);
  const int top = std::max(std::min(rect.Top, area.Bottom - rect.Height()), area.Top);
  OffsetRect(rect, left - rect.Left, top - rect.Top);
}

bool HasChildWindowStyle(HWND window) {
  return GetWindowStyle(window) & WS_CHILD;
}

bool IsSameOrChildWindow(HWND parent, HWND window) {
  return parent && (parent == window || IsChild(parent, window));
}

bool IsOwnerWindow(HWND owner, HWND window) {
  while ((window = GetParent(window)))
    if (window == owner) return true;
  return false;
}

bool IsWindowChainEnabled(HWND window) {
  while (IsWindowEnabled(window)) {
    // A drop-down window can be a child of the desktop.
    const HWND parent = HasChildWindowStyle(window) ? GetParent(window) : HWND();
    if (!parent) return true;
    window = parent;
  }
  return false;
}

HWND GetDeepestWindowAt(TPoint screen) {
  HWND window = WindowFromPoint(screen);
  while (window) {
    TPoint client = screen;
    ScreenToClient(window, client);
    const HWND child = ChildWindowFromPointEx(window, client, CWP_SKIPINVISIBLE);
    if (!child || child == window) break;
    window = child;
  }
  return window;
}

HWND FindTopNonChildWindow(HWND window) {
  while (window && HasChildWindowStyle(window)) window = GetParent(window);
  return window;
}

void DisableWindowTemporarily(std::vector<HWND>& disabled, HWND window) {
  if (!IsWindowEnabled(window)) return;
  disabled.push_back(window);
  EnableWindow(window, false);
}

void EnableTemporarilyDisabledWindows(const std::vector<HWND>& disabled) {
  for (const HWND window : disabled) EnableWindow(window, true);
}

void InvalidateRectFrame(HWND window, const TRect& rect, const TRect& inner, bool erase) {
  if (inner.IsEmpty()) {
    InvalidateRect(window, &rect, erase);
    return;
  }
  for (const TRect& strip : {TRect{rect.Left, rect.Top, inner.Left, rect.Bottom},
                             TRect{inner.Left, rect.Top, inner.Right, inner.Top},
                             TRect{inner.Right, rect.Top, rect.Right, rect.Bottom},
                             TRect{inner.Left, inner.Bottom, inner.Right, rect.Bottom}})
    InvalidateRect(window, &strip, erase);
}

TRect GetControlWindowRect(const TWinControl* control) {
  return control ? GetWindowRect(control->WindowHandle()) : TRect();
}

bool IsControlWindowVisible(const TWinControl* control) {
  return control && IsWindowVisible(control->WindowHandle());
}

void UpdateWindowWithChildren(const TWinControl* control) {
  if (control && control->HandleAllocated())
    RedrawWindow(control->WindowHandle(), nullptr, {}, RDW_UPDATENOW | RDW_ALLCHILDREN);
}

bool CanAllocateHandle(const TWinControl* control) {
  if (!control) return false;
  if (control->HandleAllocated()) return true;
  if (control->IsIn(csDestroying)) return false;
  if (control->ParentWindow()) return true;
  if (control->Parent()) return CanAllocateHandle(control->Parent());
  return Is<TCustomForm>(control) && Application() && Application()->Handle();
}

bool IsPointWithinDragThreshold(TPoint reference, int x, int y) {
  const int threshold = Mouse.DragThreshold();
  return std::abs(x - reference.X) < threshold && std::abs(y - reference.Y) < threshold;
}

TcxDragDetection DragDetectAt(HWND window, TPoint screen) {
  const int threshold = Mouse.DragThreshold();
  const TRect square = RectInflatedBy(Bounds(screen.X, screen.Y, 0, 0), threshold, threshold);

  SetCapture(window);
  const ScopeExit release([window] {
    if (GetCapture() == window) ReleaseCapture();
  });
  while (GetCapture() == window) {
    TMsg message;
    const int got = GetMessage(message);
    if (got == 0) PostQuitMessage(static_cast<int>(message.WParam));
    if (got <= 0) break;
    TranslateMessage(message);
    DispatchMessage(message);
    switch (message.Message) {
      case WM_KEYDOWN:
      case WM_KEYUP:
        if (message.WParam == VK_ESCAPE) return ddCancelled;
        break;
      case WM_MOUSEMOVE:
        if (message.Window == window && !PtInRect(square, message.Point)) return ddDrag;
        break;
      case WM_LBUTTONUP:
      case WM_RBUTTONUP:
      case WM_MBUTTONUP:
        return ddClick;
    }
  }
  return ddCancelled;
}
