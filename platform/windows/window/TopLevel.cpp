#include <algorithm>

#include "Activation.h"
#include "Desktop.h"
#include "MessageLoop.h"
#include "Messages.h"
#include "Mouse.h"
#include "Placement.h"
#include "Rearrangement.h"
#include "Surface.h"
#include "Text.h"
#include "VisibleArea.h"
#include "WindowDC.h"
#include "WindowPainting.h"

namespace {

bool IsOnDisplay(const GuiWindow* window) {
  return window && window->surface;
}

DeviceWindowKind KindOf(const GuiWindow& window) {
  DeviceWindowKind kind;
  kind.topmost = window.exStyle & WS_EX_TOPMOST;
  kind.modal = window.exStyle & WS_EX_MODAL;
  kind.takesFocus = !(window.exStyle & WS_EX_NOACTIVATE);
  kind.blended = window.exStyle & WS_EX_LAYERED && window.blended;
  if (IsOnDisplay(window.owner)) kind.owner = window.owner->surface->Id();
  if (IsDesktopWindow(window)) {
    kind.ownFrame = window.exStyle & WS_EX_OWNFRAME;
    kind.frame = DesktopFrameOf(window.style, window.exStyle);
    return kind;
  }
  kind.frame = DeviceWindowKind::NoFrame;
  // A frameless window that stands alone (a splash) or is a dialog is the window manager's to place
  // and stack, and gets the keyboard from it.
  const bool drops = window.classStyle & (CS_SAVEBITS | CS_DROPSHADOW);
  const bool isDialog = window.exStyle & WS_EX_DLGMODALFRAME;
  kind.popup = (kind.owner && !isDialog) ||
               window.exStyle & (WS_EX_TOOLWINDOW | WS_EX_NOACTIVATE) || (kind.topmost && drops);
  const bool hint = window.exStyle & WS_EX_TRANSPARENT;
  kind.hearsOutside = kind.popup && !hint && drops;
  return kind;
}

TRect Without(const TRect& rect, const TRect& frame) {
  const int left = rect.Left + frame.Left;
  const int top = rect.Top + frame.Top;
  return {left, top, std::max(left, rect.Right - frame.Right),
          std::max(top, rect.Bottom - frame.Bottom)};
}

void PaintAnew(GuiWindow& window) {
  RedrawWindow(window.handle, nullptr, {}, RDW_INVALIDATE | RDW_ERASE | RDW_ALLCHILDREN);
}

}  // namespace

bool IsDesktopWindow(const GuiWindow& window) {
  return window.IsTopLevel() && window.Has(WS_CAPTION) && !window.Has(WS_CHILD);
}

bool HasDesktopFrame(const GuiWindow& window) {
  return IsDesktopWindow(window) && !(window.exStyle & WS_EX_OWNFRAME);
}

DeviceWindowKind::Frame DesktopFrameOf(std::uint32_t style, std::uint32_t exStyle) {
  const bool isTool = exStyle & WS_EX_TOOLWINDOW;
  if (style & WS_THICKFRAME)
    return isTool ? DeviceWindowKind::SizeableTool : DeviceWindowKind::Sizeable;
  if (isTool) return DeviceWindowKind::FixedTool;
  return exStyle & WS_EX_DLGMODALFRAME ? DeviceWindowKind::Dialog : DeviceWindowKind::Fixed;
}

void UpdateSurface(GuiWindow& window) {
  DisplayDevice* const display = GetDisplay();
  if (!display || !window.IsTopLevel()) return;
  const DeviceWindowKind kind = KindOf(window);
  // Pixels that let others shine through are of another sort; they need a new surface.
  const bool isRemade = window.surface && window.surface->Kind().blended != kind.blended;
  if (isRemade) ReleaseSurface(window);
  const bool isNew = !window.surface;
  if (isNew) {
    window.surface = std::make_unique<Surface>(*display, kind, window.rect);
    display->SetTitle(window.surface->Id(), ToWide(window.text));
    ShowCursorOn(*window.surface);
    if (window.alpha != 255) display->SetOpacity(window.surface->Id(), window.alpha);
    if (isRemade && window.Has(WS_VISIBLE)) display->Show(window.surface->Id(), false);
  } else if (kind != window.surface->Kind()) {
    window.surface->SetKind(kind);
  }
  const TRect frame =
      HasDesktopFrame(window) ? display->FrameWidths(window.surface->Id()) : TRect();
  window.surface->SetArea(Without(window.rect, frame));
  ArrangementChanged();
  if (isNew && window.shape) TellShape(window);
}

bool SetWindowIcon(HWND handle, std::span<const PixelBuffer> sizes) {
  GuiWindow* const window = WindowOf(handle);
  if (!window || !window->surface) return false;
  GetDisplay()->SetIcon(window->surface->Id(), sizes);
  return true;
}

void TellShape(GuiWindow& window) {
  // The desktop's frame counts in the window's coordinates, but is not ours to shape.
  const TRect& area = window.surface->Area();
  const bool isWhole = !window.shape && window.surface->Covered().IsEmpty();
  PixelRegion shape(TRect{0, 0, area.Width(), area.Height()});
  if (window.shape) {
    shape = *window.shape;
    shape.Offset(TPoint{window.rect.Left, window.rect.Top} - window.surface->Corner());
  }
  shape.Subtract(window.surface->Covered());
  std::vector<TRect> rects;
  for (int i = 0; !isWhole && i < shape.Count(); ++i) rects.push_back(shape.Rect(i));
  GetDisplay()->SetShape(window.surface->Id(), rects, isWhole);
}

void ReleaseSurface(GuiWindow& window) {
  if (!window.surface) return;
  CloseWindowDCs(*window.surface);
  window.surface.reset();
  ArrangementChanged();
}

void DeviceHasMoved(GuiWindow& window, const TRect& client) {
  if (!window.surface) return;
  const MessageScope scope;
  // It may have been sized again since that was reported. What a smaller one cut off is lost.
  const PixelBuffer pixels = window.surface->Pixels();
  if (pixels.width != client.Width() || pixels.height != client.Height()) {
    const TRect& area = window.surface->Area();
    if (client.Width() < area.Width() || client.Height() < area.Height()) PaintAnew(window);
    return;
  }
  const TRect frame =
      HasDesktopFrame(window) ? GetDisplay()->FrameWidths(window.surface->Id()) : TRect();
  const TRect rect = RectOutsideMargins(client, frame);
  if (rect == window.rect && client == window.surface->Area()) return;
  // The display's pixels have their new size already.
  Rearrangement change(window);
  window.surface->AreaChanged(client);
  ArrangementChanged();
  const TRect old = window.rect;
  window.MoveTo(rect);
  if (!window.Has(WS_MAXIMIZE)) window.normal = rect;
  UpdateClient(window);
  if (window.IsDying()) return;
  change.End();
  TWindowPos pos{.Window = window.handle,
                 .X = rect.Left,
                 .Y = rect.Top,
                 .Width = rect.Width(),
                 .Height = rect.Height(),
                 .Flags = SWP_NOZORDER | SWP_NOACTIVATE};
  if (old.Left == rect.Left && old.Top == rect.Top) pos.Flags |= SWP_NOMOVE;
  if (old.Width() == rect.Width() && old.Height() == rect.Height()) pos.Flags |= SWP_NOSIZE;
  SendMessage(window.handle, WM_WINDOWPOSCHANGED, 0, reinterpret_cast<LPARAM>(&pos));
}

void AskState(GuiWindow& window, bool minimized, bool maximized) {
  UpdateSurface(window);
  if (!window.surface) return;
  GetDisplay()->SetState(window.surface->Id(), minimized, maximized);
  if (window.Has(WS_VISIBLE)) return;
  PutStyle(window, WS_MINIMIZE, minimized);
  PutStyle(window, WS_MAXIMIZE, maximized);
}

void TellSize(const GuiWindow& window) {
  const int kind = window.Has(WS_MINIMIZE)   ? SIZE_MINIMIZED
                   : window.Has(WS_MAXIMIZE) ? SIZE_MAXIMIZED
                                             : SIZE_RESTORED;
  SendMessage(window.handle, WM_SIZE, static_cast<WPARAM>(kind),
              PointToParam({window.client.Width(), window.client.Height()}));
}

void DeviceHasChangedState(GuiWindow& window, bool minimized, bool maximized) {
  if (window.Has(WS_MINIMIZE) == minimized && window.Has(WS_MAXIMIZE) == maximized) return;
  const MessageScope scope;
  const bool comesBack = window.Has(WS_MINIMIZE) && !minimized;
  // What was not seen may have stopped moving: painting starts it again.
  if (comesBack) PaintAnew(window);
  PutStyle(window, WS_MINIMIZE, minimized);
  PutStyle(window, WS_MAXIMIZE, maximized);
  // A frame of its own may look different now.
  if (window.exStyle & WS_EX_OWNFRAME) RefreshFrame(window.handle);
  TellSize(window);
  // It may have been activated too early to have the keyboard.
  if (comesBack) FindFocusInside(window);
}
