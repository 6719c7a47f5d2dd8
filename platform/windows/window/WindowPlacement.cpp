#include <algorithm>
#include <memory>

#include "Activation.h"
#include "Desktop.h"
#include "Frame.h"
#include "MessageLoop.h"
#include "Messages.h"
#include "Mouse.h"
#include "Placement.h"
#include "Rearrangement.h"
#include "Regions.h"
#include "Stacking.h"
#include "Surface.h"
#include "VisibleArea.h"

namespace {

constexpr std::uint32_t kNothingChanged = SWP_NOMOVE | SWP_NOSIZE | SWP_NOZORDER;

// What the request asks for beyond what is so already.
TWindowPos Reduced(const GuiWindow& window, TWindowPos pos) {
  if (pos.Flags & SWP_NOMOVE) {
    pos.X = window.rect.Left;
    pos.Y = window.rect.Top;
  }
  if (pos.Flags & SWP_NOSIZE) {
    pos.Width = window.rect.Width();
    pos.Height = window.rect.Height();
  }
  pos.Width = std::max(pos.Width, 0);
  pos.Height = std::max(pos.Height, 0);
  if (pos.X == window.rect.Left && pos.Y == window.rect.Top) pos.Flags |= SWP_NOMOVE;
  if (pos.Width == window.rect.Width() && pos.Height == window.rect.Height())
    pos.Flags |= SWP_NOSIZE;
  const bool visible = window.Has(WS_VISIBLE);
  if (visible) pos.Flags &= ~SWP_SHOWWINDOW;
  if (!visible) pos.Flags &= ~SWP_HIDEWINDOW;
  return pos;
}

// The window manager lets the user size the window no further than it wants.
void TellSizeLimits(GuiWindow& window) {
  if (!window.surface || !IsDesktopWindow(window)) return;
  const TMinMaxInfo limits = AskSizeLimits(window);
  if (window.IsDying()) return;
  const TRect frame = GetDisplay()->FrameWidths(window.surface->Id());
  const int width = frame.Left + frame.Right;
  const int height = frame.Top + frame.Bottom;
  GetDisplay()->SetSizeLimits(window.surface->Id(),
                              {limits.MinTrackSize.X - width, limits.MinTrackSize.Y - height},
                              {limits.MaxTrackSize.X - width, limits.MaxTrackSize.Y - height});
}

void PutOnDisplay(GuiWindow& window, bool activate) {
  UpdateSurface(window);
  TellSizeLimits(window);
  DisplayDevice* const display = GetDisplay();
  if (window.surface) display->Show(window.surface->Id(), activate);
}

// Tool windows and popups are nothing without their owner. Other windows are: a log-in may have led
// there.
bool GoesWithOwner(const GuiWindow& window) {
  return window.Has(WS_VISIBLE) && window.surface && !(window.exStyle & WS_EX_MODAL) &&
         (window.exStyle & WS_EX_TOOLWINDOW || !IsDesktopWindow(window));
}

// From the screen, and back.
void TakeToolsAlong(const GuiWindow& window) {
  for (const GuiWindow* tool : DesktopWindow().children) {
    if (!GoesWithOwner(*tool) || !IsOwnedBy(*tool, window)) continue;
    if (window.Has(WS_VISIBLE))
      GetDisplay()->Show(tool->surface->Id(), false);
    else
      GetDisplay()->Hide(tool->surface->Id());
  }
}

// Changes the window and keeps the pixels right.
void Apply(GuiWindow& window, TWindowPos& pos) {
  Rearrangement change(window);
  const TRect oldClient = window.client;
  const TRect oldRect = window.rect;
  window.MoveTo(Bounds(pos.X, pos.Y, pos.Width, pos.Height));
  if (window.rect != oldRect && !window.Has(WS_MAXIMIZE | WS_VISIBLE)) window.normal = window.rect;
  if (!(pos.Flags & SWP_NOZORDER)) StackAfter(window, pos.InsertAfter);
  if (pos.Flags & SWP_SHOWWINDOW) window.style |= WS_VISIBLE;
  if (pos.Flags & SWP_HIDEWINDOW) window.style &= ~WS_VISIBLE;
  ArrangementChanged();
  if (window.IsTopLevel()) {
    const bool show = pos.Flags & SWP_SHOWWINDOW;
    if (show)
      PutOnDisplay(window, !(pos.Flags & SWP_NOACTIVATE));
    else if (window.surface)
      UpdateSurface(window);
    if (!show && pos.Flags & SWP_FRAMECHANGED) TellSizeLimits(window);
    if (pos.Flags & SWP_HIDEWINDOW && window.surface) {
      AskForNext(window);
      GetDisplay()->Hide(window.surface->Id());
    }
    if (window.surface && pos.Flags & (SWP_SHOWWINDOW | SWP_HIDEWINDOW)) TakeToolsAlong(window);
  }
  if (!(pos.Flags & SWP_NOSIZE) || pos.Flags & SWP_FRAMECHANGED) UpdateClient(window);
  if (window.IsDying()) return;
  if (window.client.Left == oldClient.Left && window.client.Top == oldClient.Top)
    pos.Flags |= SWP_NOCLIENTMOVE;
  if (window.client.Width() == oldClient.Width() && window.client.Height() == oldClient.Height())
    pos.Flags |= SWP_NOCLIENTSIZE;
  if (!(pos.Flags & SWP_NOREDRAW)) change.End(!(pos.Flags & SWP_NOCOPYBITS));
}

bool Place(GuiWindow& window, TWindowPos pos) {
  const MessageScope scope;
  if (!(pos.Flags & SWP_NOSENDCHANGING)) {
    SendMessage(window.handle, WM_WINDOWPOSCHANGING, 0, reinterpret_cast<LPARAM>(&pos));
    if (window.IsDying()) return false;
  }
  if (!(pos.Flags & (SWP_NOACTIVATE | SWP_HIDEWINDOW)) && EntersLater(window))
    pos.Flags |= SWP_NOACTIVATE;
  pos = Reduced(window, pos);
  constexpr std::uint32_t kEffects = SWP_FRAMECHANGED | SWP_SHOWWINDOW | SWP_HIDEWINDOW;
  const bool changes = (pos.Flags & kNothingChanged) != kNothingChanged || pos.Flags & kEffects;
  if (changes) {
    Apply(window, pos);
    if (pos.Flags & SWP_HIDEWINDOW) LeaveWindow(window);
    SendMessage(window.handle, WM_WINDOWPOSCHANGED, 0, reinterpret_cast<LPARAM>(&pos));
    if (pos.Flags & SWP_SHOWWINDOW) FindFocusInside(window);
  }
  if (!(pos.Flags & (SWP_NOACTIVATE | SWP_HIDEWINDOW)) && !window.IsDying() && CanActivate(window))
    Activate(&window, false);
  return true;
}

}  // namespace

void UpdateClient(GuiWindow& window) {
  TNcCalcSize size{window.rect};
  SendMessage(window.handle, WM_NCCALCSIZE, 1, reinterpret_cast<LPARAM>(&size));
  TRect client = size.Rect;
  OffsetRect(client, -window.rect.Left, -window.rect.Top);
  client.Right = std::max(client.Left, client.Right);
  client.Bottom = std::max(client.Top, client.Bottom);
  // What is still to be painted lies where it did in the client area.
  if (window.update)
    window.update->Offset({client.Left - window.client.Left, client.Top - window.client.Top});
  window.client = client;
  ArrangementChanged();
}

bool SetWindowPos(HWND handle, HWND insertAfter, int x, int y, int width, int height,
                  std::uint32_t flags) {
  GuiWindow* window = WindowOf(handle);
  return window && !window->IsDesktop() &&
         Place(*window, {handle, insertAfter, x, y, width, height, flags});
}

bool MoveWindow(HWND window, int x, int y, int width, int height, bool repaint) {
  return SetWindowPos(window, {}, x, y, width, height,
                      SWP_NOZORDER | SWP_NOACTIVATE | (repaint ? 0u : SWP_NOREDRAW));
}

bool StackWindow(HWND window, HWND after, std::uint32_t flags) {
  return SetWindowPos(window, after, 0, 0, 0, 0, SWP_NOMOVE | SWP_NOSIZE | SWP_NOACTIVATE | flags);
}

bool RefreshFrame(HWND window) {
  return StackWindow(window, {}, SWP_NOZORDER | SWP_FRAMECHANGED);
}

bool ShowWindow(HWND handle, ShowCommand command) {
  GuiWindow* window = WindowOf(handle);
  if (!window || window->IsDesktop()) return false;
  const MessageScope scope;
  const bool wasVisible = window->Has(WS_VISIBLE);
  const bool visible = command != SW_HIDE;
  const bool wasMaximized = window->Has(WS_MAXIMIZE);
  if (window->IsTopLevel() && visible) {
    const bool minimized = command == SW_MINIMIZE || command == SW_SHOWMINIMIZED;
    // From the taskbar it comes back as it was.
    const bool maximized = command == SW_SHOWMAXIMIZED || (minimized && wasMaximized);
    const bool keeps = command == SW_SHOW || command == SW_SHOWNA;
    if (!keeps && (window->Has(WS_MINIMIZE) != minimized || window->Has(WS_MAXIMIZE) != maximized))
      AskState(*window, minimized, maximized);
  }
  if (visible == wasVisible) {
    if (command == SW_SHOW || command == SW_SHOWNORMAL || command == SW_RESTORE)
      if (CanActivate(*window)) Activate(window, false);
    return wasVisible;
  }
  SendMessage(handle, WM_SHOWWINDOW, visible);
  std::uint32_t flags = SWP_NOMOVE | SWP_NOSIZE | (visible ? SWP_SHOWWINDOW : SWP_HIDEWINDOW);
  const bool quiet = !visible || command == SW_SHOWNOACTIVATE || command == SW_SHOWNA ||
                     !window->IsTopLevel() || window->exStyle & WS_EX_NOACTIVATE;
  if (quiet) flags |= SWP_NOACTIVATE | SWP_NOZORDER;
  // The desktop has forgotten where a hidden window stood before it was maximized.
  if (visible && (wasMaximized || window->Has(WS_MAXIMIZE)))
    flags = (flags & ~(SWP_NOMOVE | SWP_NOSIZE)) | SWP_FRAMECHANGED;
  const TRect place = window->normal;
  SetWindowPos(handle, HWND_TOP, place.Left, place.Top, place.Width(), place.Height(), flags);
  return wasVisible;
}

bool EnableWindow(HWND handle, bool enable) {
  GuiWindow* window = WindowOf(handle);
  if (!window) return false;
  const bool wasDisabled = window->Has(WS_DISABLED);
  if (wasDisabled == !enable) return wasDisabled;
  const MessageScope scope;
  if (!enable) {
    LoseCaptureInside(*window);
    SendMessage(handle, WM_CANCELMODE);
  }
  PutStyle(*window, WS_DISABLED, !enable);
  StackByEnabled(*window);
  if (!enable) LoseFocusInside(*window);
  SendMessage(handle, WM_ENABLE, enable);
  if (enable) FindFocusInside(*window);
  return wasDisabled;
}

bool SetWindowRgn(HWND handle, HRGN region, bool redraw) {
  GuiWindow* window = WindowOf(handle);
  const PixelRegion* pixels = RegionPixels(region);
  if (!window || (region && !pixels)) return false;
  const MessageScope scope;
  Rearrangement change(*window);
  if (pixels)
    window->shape = std::make_unique<PixelRegion>(*pixels);
  else
    window->shape.reset();
  ArrangementChanged();
  DeleteObject(region);
  if (window->surface) TellShape(*window);
  if (redraw) change.End();
  return true;
}

int GetWindowRgn(HWND handle, HRGN region) {
  const GuiWindow* window = WindowOf(handle);
  PixelRegion* pixels = RegionPixels(region);
  if (!window || !window->shape || !pixels) return REGION_ERROR;
  *pixels = *window->shape;
  return CombineRgn(region, region, {}, RGN_COPY);
}
