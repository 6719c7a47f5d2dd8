#include "Blits.h"
#include "Clipping.h"
#include "Fills.h"
#include "Guards.h"
#include "ObjectLink.h"
#include "PaintUnderControl.h"
#include "SavedDC.h"
#include "SharedCanvases.h"
#include "SystemVersion.h"
#include "TBrush.h"
#include "TcxBitmap.h"
#include "TcxControl.h"
#include "TcxCustomLookAndFeelPainter.h"
#include "WindowPainting.h"
#include "cxGeometry.h"

// How a control is invalidated, erased and painted.

void TcxControl::InvalidateControlRect(const TRect& rect, bool erase) {
  if (HandleAllocated()) InvalidateRect(WindowHandle(), &rect, erase);
}

void TcxControl::InvalidateRegion(const TcxRegion& region, bool erase) {
  if (HandleAllocated() && !region.IsEmpty()) InvalidateRgn(WindowHandle(), region.Handle(), erase);
}

void TcxControl::InvalidateWithChildren() {
  if (HandleAllocated())
    RedrawWindow(WindowHandle(), nullptr, {}, RDW_INVALIDATE | RDW_NOERASE | RDW_ALLCHILDREN);
}

void TcxControl::InvalidateMessage(const TMessage& message) {
  if (!HandleAllocated() || IsDestroying()) return;
  if (Parent()) Parent()->Perform(CM_INVALIDATE, 1);
  if (message.WParam != 0) return;
  InvalidateRect(WindowHandle(), nullptr, !ControlStyle().Has(csOpaque));
  if (!NeedsRedrawOnResize()) return;
  for (int i = 0; i < ControlCount(); ++i) {
    TControl* child = Controls(i);
    if (!child->Visible()) continue;
    const TControlStyle style = child->ControlStyle();
    auto* transparent = Supports<IcxTransparentChild>(child);
    if (transparent
            ? transparent->IsTransparentChild()
            : Is<TWinControl>(child) && (!style.Has(csOpaque) || style.Has(csParentBackground)))
      child->Invalidate();
  }
}

void TcxControl::ScrollWindowArea(int dx, int dy, const TRect& rect) {
  ScrollWindowEx(Handle(), dx, dy, &rect, &rect, SW_INVALIDATE | SW_ERASE);
}

void TcxControl::EraseMessage(TMessage& message) {
  const HDC dc{message.WParam};
  // Who paints into a context of its own says so.
  const bool isCopy = static_cast<WPARAM>(message.LParam) == message.WParam;
  message.Result = isCopy || HandlesEraseBackground();
  if (message.Result == 0 || (DoubleBuffered() && !isCopy)) return;
  const SavedDC saved(dc);
  EraseBackground(dc);
}

void TcxControl::EraseBackground(HDC dc) {
  if (!ThemesAvailableFor() || !Parent() || !ControlStyle().Has(csParentBackground)) {
    FillRect(dc, ClientRect(), Brush()->Handle());
    return;
  }
  DrawOn(dc, [&](TcxCanvas* canvas) { cxDrawThemeParentBackground(this, canvas, ClientRect()); });
}

void TcxControl::PaintHandler(TMessage& message) {
  if (IsWin7() && message.WParam == 0 && !DoubleBuffered()) return PaintThroughBitmap();
  Inherited::PaintHandler(message);
}

void TcxControl::PaintThroughBitmap() {
  TPaintStruct paint;
  const HWND window = WindowHandle();
  const HDC dc = BeginPaint(window, paint);
  Finally(
      [&] {
        if (IsDying() || paint.Rect.IsEmpty()) return;
        const auto bitmap = MakeOwned<TcxBitmap>(paint.Rect.Width(), paint.Rect.Height());
        const HDC memory = bitmap->Canvas()->Handle();
        SetWindowOrgEx(memory, {paint.Rect.Left, paint.Rect.Top});
        Perform(WM_ERASEBKGND, HandleToParam(memory), static_cast<LPARAM>(HandleToParam(memory)));
        Perform(WM_PAINT, HandleToParam(memory));
        SetWindowOrgEx(memory, {});
        BitBlt(dc, paint.Rect.Left, paint.Rect.Top, paint.Rect.Width(), paint.Rect.Height(), memory,
               0, 0, SRCCOPY);
      },
      [&] { EndPaint(window, paint); });
}

void TcxControl::PaintWindow(HDC dc) {
  // Paint narrows the clip; what follows it paints everywhere.
  const SavedDC saved(dc);
  Inherited::PaintWindow(dc);
}

void TcxControl::PaintBorder() {
  TRect asked;
  GetClipBox(Canvas()->CanvasHandle(), asked);
  const TRect client = GetClientBounds();
  if (RectContainsRect(client, asked)) return;
  GetPainter()->PaintControlBorder(Canvas(), GetBounds());
  Canvas()->IntersectClipWithRect(client);
}

void TcxControl::Paint() {
  if (borderStyle_ == cxcbsDefault) PaintBorder();
  Inherited::Paint();
}
