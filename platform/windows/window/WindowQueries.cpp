#include <algorithm>
#include <ranges>

#include "Desktop.h"
#include "Frame.h"
#include "MessageLoop.h"
#include "Messages.h"
#include "Placement.h"
#include "Rearrangement.h"
#include "Stacking.h"
#include "Surface.h"
#include "VisibleArea.h"

namespace {

// A field of a window, or its empty value for a handle that is gone.
template <class T>
T Ask(HWND handle, T GuiWindow::*field) {
  const GuiWindow* window = WindowOf(handle);
  return window ? window->*field : T();
}

HWND HandleOf(const GuiWindow* window) {
  return window && !window->IsDesktop() ? window->handle : HWND();
}

}  // namespace

WindowProcedure GetWindowProc(HWND window) {
  return Ask(window, &GuiWindow::procedure);
}

WindowProcedure SetWindowProc(HWND handle, WindowProcedure procedure) {
  GuiWindow* window = WindowOf(handle);
  return window ? std::exchange(window->procedure, procedure) : WindowProcedure();
}

std::uint32_t GetWindowStyle(HWND window) {
  return Ask(window, &GuiWindow::style);
}

std::uint32_t GetWindowExStyle(HWND window) {
  return Ask(window, &GuiWindow::exStyle);
}

static void StyleChanged(GuiWindow& window) {
  ArrangementChanged();
  // The desktop tells the widths of a frame that is new.
  if (window.surface || HasDesktopFrame(window)) UpdateSurface(window);
}

void SetWindowStyle(HWND handle, std::uint32_t style) {
  GuiWindow* window = WindowOf(handle);
  if (!window) return;
  // Visibility has its own calls, which keep the pixels right.
  window->style = (style & ~WS_VISIBLE) | (window->style & WS_VISIBLE);
  StyleChanged(*window);
}

void SetWindowExStyle(HWND handle, std::uint32_t style) {
  GuiWindow* window = WindowOf(handle);
  if (!window) return;
  window->exStyle = style;
  StyleChanged(*window);
}

void SetClassStyle(HWND handle, std::uint32_t style) {
  if (GuiWindow* window = WindowOf(handle)) window->classStyle = style;
}

std::string GetClassName(HWND window) {
  return Ask(window, &GuiWindow::className);
}

bool SetWindowText(HWND window, const std::string& text) {
  return SendMessage(window, WM_SETTEXT, 0, reinterpret_cast<LPARAM>(text.c_str())) != 0;
}

std::string GetWindowText(HWND window) {
  const auto length = static_cast<std::size_t>(SendMessage(window, WM_GETTEXTLENGTH));
  std::string text(length, '\0');
  const auto written =
      SendMessage(window, WM_GETTEXT, length + 1, reinterpret_cast<LPARAM>(text.data()));
  text.resize(std::min(length, static_cast<std::size_t>(written)));
  return text;
}

HWND GetParent(HWND handle) {
  const GuiWindow* window = WindowOf(handle);
  if (!window || window->IsDesktop()) return {};
  return HandleOf(window->IsTopLevel() ? window->owner : window->parent);
}

HWND GetOwner(HWND window) {
  return HandleOf(Ask(window, &GuiWindow::owner));
}

void SetOwner(HWND handle, HWND owner) {
  GuiWindow* window = WindowOf(handle);
  GuiWindow* above = WindowOf(owner);
  if (!window || !window->IsTopLevel()) return;
  if (above) above = above->TopLevel();
  for (const GuiWindow* one = above; one; one = one->owner)
    if (one == window) return;
  window->owner = above;
  if (window->surface) UpdateSurface(*window);
}

HWND SetParent(HWND handle, HWND parentHandle) {
  GuiWindow* window = WindowOf(handle);
  GuiWindow* parent = parentHandle ? WindowOf(parentHandle) : &DesktopWindow();
  if (!window || !parent || parent->IsInside(window)) return {};
  const HWND former = GetParent(handle);
  if (parent == window->parent) return former;
  const MessageScope scope;
  const bool visible = ShowWindow(handle, SW_HIDE);
  if (window->IsDying() || parent->IsDying() || parent->IsInside(window)) return former;
  window->Detach();
  ReleaseSurface(*window);
  window->owner = nullptr;
  window->Attach(*parent);
  StackAfter(*window, HWND_TOP);
  if (visible) ShowWindow(handle, SW_SHOWNA);
  return former;
}

HWND GetDesktopWindow() {
  return DesktopWindow().handle;
}

HWND GetTopLevelWindow(HWND handle) {
  GuiWindow* window = WindowOf(handle);
  return HandleOf(window ? window->TopLevel() : nullptr);
}

bool IsChild(HWND parentHandle, HWND handle) {
  const GuiWindow* parent = WindowOf(parentHandle);
  const GuiWindow* window = WindowOf(handle);
  return parent && window && window != parent && window->IsInside(parent);
}

HWND GetTopWindow(HWND parentHandle) {
  const GuiWindow* parent = parentHandle ? WindowOf(parentHandle) : &DesktopWindow();
  return parent && !parent->children.empty() ? parent->children.back()->handle : HWND();
}

HWND GetNextWindow(HWND handle) {
  const GuiWindow* window = WindowOf(handle);
  if (!window || window->IsDesktop()) return {};
  const auto& order = window->parent->children;
  const auto place = std::ranges::find(order, window);
  return place == order.begin() ? HWND() : (*std::prev(place))->handle;
}

bool IsWindowVisible(HWND handle) {
  const GuiWindow* window = WindowOf(handle);
  if (!window) return false;
  for (; !window->IsDesktop(); window = window->parent)
    if (!window->Has(WS_VISIBLE)) return false;
  return true;
}

bool IsWindowEnabled(HWND window) {
  return IsWindow(window) && !(GetWindowStyle(window) & WS_DISABLED);
}

bool IsIconic(HWND window) {
  return GetWindowStyle(window) & WS_MINIMIZE;
}

bool IsZoomed(HWND window) {
  return GetWindowStyle(window) & WS_MAXIMIZE;
}

TRect GetClientRect(HWND window) {
  const TRect client = Ask(window, &GuiWindow::client);
  return {0, 0, client.Width(), client.Height()};
}

TRect GetWindowRect(HWND handle) {
  const GuiWindow* window = WindowOf(handle);
  return window ? window->ScreenRect() : TRect();
}

bool ClientToScreen(HWND window, TPoint& point) {
  MapWindowPoints(window, {}, point);
  return IsWindow(window);
}

bool ScreenToClient(HWND window, TPoint& point) {
  MapWindowPoints({}, window, point);
  return IsWindow(window);
}

void MapWindowPoints(HWND from, HWND to, TPoint& point) {
  const GuiWindow* source = WindowOf(from);
  const GuiWindow* target = WindowOf(to);
  if (source) point = point + source->ClientScreenOrigin();
  if (target) point = point - target->ClientScreenOrigin();
}

void MapWindowPoints(HWND from, HWND to, TRect& rect) {
  TPoint shift;
  MapWindowPoints(from, to, shift);
  OffsetRect(rect, shift);
}

void AdjustWindowRectEx(TRect& rect, std::uint32_t style, std::uint32_t exStyle) {
  rect = RectOutsideMargins(rect, DefaultFrame(style, exStyle, !(style & WS_CHILD)));
}

HWND ChildWindowFromPointEx(HWND handle, TPoint point, int flags) {
  const GuiWindow* window = WindowOf(handle);
  if (!window || !PtInRect(GetClientRect(handle), point)) return {};
  for (const GuiWindow* child : std::views::reverse(window->children)) {
    if (!PtInRect(child->rect, point)) continue;
    if (flags & CWP_SKIPINVISIBLE && !child->Has(WS_VISIBLE)) continue;
    if (flags & CWP_SKIPDISABLED && child->Has(WS_DISABLED)) continue;
    if (flags & CWP_SKIPTRANSPARENT && child->exStyle & WS_EX_TRANSPARENT) continue;
    return child->handle;
  }
  return handle;
}
