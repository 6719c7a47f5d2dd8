#include "TcxPopupWindow.h"

#include <algorithm>

#include "Living.h"
#include "MessageLoop.h"
#include "TFont.h"
#include "WindowRoutines.h"

namespace {

// One direction of the screen, for a popup of some size. Sides are numbered as in the alignments.
struct Axis {
  enum Side { Before, Centre, After };
  int anchorStart, anchorEnd;
  int workStart, workEnd;
  int size;

  int Centred() const { return (anchorStart + anchorEnd - size) / 2; }
  int Clamped(int place) const { return std::max(std::min(place, workEnd - size), workStart); }
  // Where it opens: outside the anchor, on the other side if it does not fit and has more room
  // there.
  int Beside(int side) const {
    if (side == Centre) return Clamped(Centred());
    const int roomBefore = anchorStart - workStart;
    const int roomAfter = workEnd - anchorEnd;
    if (side == After && size > roomAfter && roomBefore > roomAfter)
      side = Before;
    else if (side == Before && size > roomBefore && roomBefore <= roomAfter)
      side = After;
    return side == Before ? anchorStart - size : anchorEnd;
  }
  // Where it lies meanwhile: level with one of the anchor's edges.
  int Along(int side) const {
    return Clamped(side == Centre ? Centred() : side == Before ? anchorStart : anchorEnd - size);
  }
  // A pixel of the chosen edge. The last one counts: the end may be on the next monitor already.
  int Reference(int side) const {
    return side == Centre ? Centred() : side == Before ? anchorStart : anchorEnd - 1;
  }
};

}  // namespace

void TcxPopupWindow::CreateNew(TComponent* owner) {
  Inherited::CreateNew(owner);
  SetBorderStyle(bsNone);
  SetDefaultMonitor(dmDesktop);
  SetFormStyle(fsStayOnTop);
  paintCanvas_ = New<TcxCanvas>(Canvas());
}

void TcxPopupWindow::Destroy() {
  Free(paintCanvas_);
}

void TcxPopupWindow::CreateParams(TCreateParams& params) {
  Inherited::CreateParams(params);
  params.WindowClass.Style |= CS_DROPSHADOW;  // it also hears presses outside the program
  if (const TCustomForm* form = GetParentForm(AnchorControl.Get()))
    params.WndParent = form->WindowHandle();
}

void TcxPopupWindow::Popup() {
  InitPopup();
  CalculateSize();
  const TPoint place = CalculatePosition();
  SetBounds(place.X, place.Y, Width(), Height());
  Show();
}

void TcxPopupWindow::InitPopup() {
  if (AnchorControl) SetFont(AnchorControl->Font());
}

TRect TcxPopupWindow::GetOwnerScreenBounds() {
  TRect rect = AnchorBounds;
  if (!AnchorControl) return rect;
  const TPoint origin = AnchorControl->ClientToScreen({0, 0});
  OffsetRect(rect, origin);
  return rect;
}

TPoint TcxPopupWindow::CalculatePosition() {
  const TRect anchor = GetOwnerScreenBounds();
  Axis x{anchor.Left, anchor.Right, 0, 0, Width()};
  Axis y{anchor.Top, anchor.Bottom, 0, 0, Height()};
  const TRect work = GetDesktopWorkArea({x.Reference(HorzAlignment), y.Reference(VertAlignment)});
  x.workStart = work.Left;
  x.workEnd = work.Right;
  y.workStart = work.Top;
  y.workEnd = work.Bottom;
  if (PopupDirection == popdVertical) return {x.Along(HorzAlignment), y.Beside(VertAlignment)};
  return {x.Beside(HorzAlignment), y.Along(VertAlignment)};
}

void TcxPopupWindow::CalculateSize() {
  if (!AdjustToControls || ControlCount() == 0) return;
  int right = 0;
  int bottom = 0;
  for (int i = 0; i < ControlCount(); ++i) {
    right = std::max(right, Controls(i)->BoundsRect().Right);
    bottom = std::max(bottom, Controls(i)->BoundsRect().Bottom);
  }
  SetBounds(Left(), Top(), right + GetHorzBorderWidth(), bottom + GetVertBorderWidth());
  MoveControls(GetBorderWidth(bLeft), GetBorderWidth(bTop));
}

void TcxPopupWindow::MoveControls(int dx, int dy) {
  for (TControl* control : Living(this))
    control->SetBounds(control->Left() + dx, control->Top() + dy, control->Width(),
                       control->Height());
}

// --- Frame ---

void TcxPopupWindow::SetFrameStyle(TcxPopupFrameStyle value) {
  if (frameStyle_ == value) return;
  RemoveBorderOffsets();
  frameStyle_ = value;
}

int TcxPopupWindow::GetFrameWidth(TcxBorder) {
  constexpr int widths[] = {0, 1, 1, 2};
  return widths[frameStyle_];
}

TRect TcxPopupWindow::GetClientBounds() {
  const TRect client = ClientRect();
  return {client.Left + GetBorderWidth(bLeft), client.Top + GetBorderWidth(bTop),
          client.Right - GetBorderWidth(bRight), client.Bottom - GetBorderWidth(bBottom)};
}

void TcxPopupWindow::DrawFrame() {
  TRect rect{0, 0, Width(), Height()};
  switch (frameStyle_) {
    case pfsNone:
      return;
    case pfsSingle:
      return paintCanvas_->FillBorderStrips(rect, FrameLineColor);
    case pfsFlat:
      return paintCanvas_->Draw3DEdge(rect, false, false);
    case pfs3D:
      paintCanvas_->Draw3DEdge(rect, false, true);
      InflateRect(rect, -1, -1);
      return paintCanvas_->Draw3DEdge(rect, false, false);
  }
}

void TcxPopupWindow::Paint() {
  Inherited::Paint();
  DrawFrame();
}

// --- Closing ---

void TcxPopupWindow::Deactivate() {
  Inherited::Deactivate();
  if (!IsDying()) CloseUp();
}

void TcxPopupWindow::Dispatch(TMessage& message) {
  Inherited::Dispatch(message);
  if (IsDying()) return;
  switch (message.Msg) {
    case WM_ACTIVATE:
      if (LoWord(message.WParam) == WA_INACTIVE) return;
      // The window that it belongs to still looks active.
      deactivatedWindow_ = ParamToWindow(message.LParam);
      SendMessage(deactivatedWindow_, WM_NCACTIVATE, 1);
      return;
    case WM_ACTIVATEAPP:
      if (message.WParam != 0) return;
      SendMessage(deactivatedWindow_, WM_NCACTIVATE, 0);
      if (!IsDying()) CloseUp();
      return;
  }
}
