#include "PaintUnderControl.h"

#include "Clipping.h"
#include "Guards.h"
#include "Living.h"
#include "ParentGround.h"
#include "Theme.h"
#include "ThemeManager.h"
#include "cxGeometry.h"

namespace {

// Erases and paints a control on a foreign context. It may die on the way.
void PaintCopy(TWinControl* control, HDC dc) {
  const ObjectLink alive(control);
  const TControlState state = control->ControlState();
  control->SetControlState(state + TControlState{csPaintCopy});
  const auto send = [&](std::uint32_t message, LPARAM parameter) {
    if (alive) control->Perform(message, HandleToParam(dc), parameter);
  };
  Finally(
      [&] {
        send(WM_ERASEBKGND, static_cast<LPARAM>(HandleToParam(dc)));
        send(WM_PAINT, 0);
      },
      [&] {
        if (alive && !state.Has(csPaintCopy))
          control->SetControlState(control->ControlState() - TControlState{csPaintCopy});
      });
}

void PaintSiblingsBelow(TWinControl* control, HDC dc) {
  for (TControl* sibling : Living(control->Parent())) {
    if (sibling == control) return;
    auto* window = Cast<TWinControl>(sibling);
    if (window && window->Visible() && RectVisible(dc, window->BoundsRect()))
      window->PaintTo(dc, window->Left(), window->Top());
  }
}

}  // namespace

void PaintParentUnderControl(TWinControl* control, TcxCanvas* canvas, const TRect& rect,
                             bool siblings, TPoint offset) {
  TWinControl* parent = control->Parent();
  if (!parent || parent->IsDying()) return;
  if (control->HandleAllocated()) FollowParentBackground(control->WindowHandle());
  const ScopedDC saved(canvas);
  const TPoint origin = canvas->DCWindowOrigin();
  canvas->SetDCWindowOrigin(
      {origin.X + control->Left() - offset.X, origin.Y + control->Top() - offset.Y});
  const TRect area = RectOffsetBy(rect, control->Left(), control->Top());
  canvas->IntersectClipWithRect(area);
  if (!canvas->IsRectVisible(area)) return;
  const ObjectLink alive(control);
  const HDC dc = canvas->CanvasHandle();
  PaintCopy(parent, dc);
  if (siblings && alive) PaintSiblingsBelow(control, dc);
  if (!alive) Abort();
}

void cxDrawThemeParentBackground(TWinControl* control, TcxCanvas* canvas, const TRect& rect) {
  const TWinControl* parent = control->Parent();
  if (!ThemeLibraryLoaded() || (parent && parent->DoubleBuffered()))
    return PaintParentUnderControl(control, canvas, rect);
  const ScopedDC saved(canvas);
  PaintParentGround(control, canvas->CanvasHandle(), rect);
}
