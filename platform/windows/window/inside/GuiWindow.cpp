#include "GuiWindow.h"

#include "Surface.h"

namespace {

HandleTable<GuiWindow>& Windows() {
  static auto* const table = new HandleTable<GuiWindow>;
  return *table;
}

}  // namespace

void GuiWindow::Create() {
  handle = HWND(Windows().Add(this));
}

void GuiWindow::Destroy() {
  Windows().Remove(handle.Value());
  surface.reset();
  object.reset();
  Inherited::Destroy();
}

GuiWindow* WindowOf(HWND window) {
  return Windows().Find(window.Value());
}

GuiWindow& DesktopWindow() {
  static GuiWindow* const desktop = [] {
    GuiWindow* window = New<GuiWindow>();
    window->style = WS_VISIBLE | WS_CLIPCHILDREN;
    return window;
  }();
  return *desktop;
}

bool GuiWindow::IsShown() const {
  for (const GuiWindow* window = this; !window->IsDesktop(); window = window->parent)
    if (!window->Has(WS_VISIBLE) || window->redrawOff) return false;
  return true;
}

bool GuiWindow::IsInside(const GuiWindow* ancestor) const {
  const GuiWindow* window = this;
  while (window && window != ancestor) window = window->parent;
  return window != nullptr;
}

GuiWindow* GuiWindow::TopLevel() {
  GuiWindow* window = this;
  while (!window->IsDesktop() && !window->IsTopLevel()) window = window->parent;
  return window;
}

TPoint GuiWindow::ScreenOrigin() const {
  if (IsDesktop()) return {};
  const TPoint parentOrigin = parent->ClientScreenOrigin();
  return {parentOrigin.X + rect.Left, parentOrigin.Y + rect.Top};
}

TPoint GuiWindow::ClientScreenOrigin() const {
  const TPoint origin = ScreenOrigin();
  return {origin.X + client.Left, origin.Y + client.Top};
}

TRect GuiWindow::ScreenRect() const {
  const TPoint origin = ScreenOrigin();
  return Bounds(origin.X, origin.Y, rect.Width(), rect.Height());
}
