#include <algorithm>

#include "Input.h"
#include "Keys.h"
#include "TcxCustomDropDownEdit.h"
#include "TcxCustomEditPopupWindow.h"
#include "TcxSizeFrame.h"
#include "WindowPainting.h"
#include "WindowRoutines.h"

// The mouse on the window's own parts: the close button, and the grip. While it is resized a frame
// shows the size that it will get.

void TcxCustomEditPopupWindow::Destroy() {
  Free(sizeFrame_);
}

bool TcxCustomEditPopupWindow::CanResize(int& width, int& height) {
  if (!Inherited::CanResize(width, height)) return false;
  if (isArranging_ || !Settings.Sizeable || (width == Width() && height == Height())) return true;
  const TSize least = CalculateMinSize();
  width = std::max({width, least.cx, Settings.MinWidth});
  height = std::max({height, least.cy, Settings.MinHeight});
  if (!Edit()->UsesPopupList()) return true;
  // A list shows whole rows.
  const TRect border = ViewInfo()->GetBorderExtent();
  const TSize room = GetMaxClientSize();
  TSize client{width - border.Left - border.Right, height - border.Top - border.Bottom};
  if (!Edit()->LookupData()->FitListSize(client, room.cx, room.cy)) return false;
  width = std::max(client.cx + border.Left + border.Right, least.cx);
  height = std::max(client.cy + border.Top + border.Bottom, least.cy);
  return true;
}

void TcxCustomEditPopupWindow::FollowMouse(TShiftState shift, TPoint point) {
  TcxCustomEditPopupWindowViewInfo& info = *ViewInfo();
  const TcxButtonState state = !PtInRect(info.CloseButtonRect, point) ? cxbsNormal
                               : shift.Has(ssLeft)                    ? cxbsPressed
                                                                      : cxbsHot;
  if (std::exchange(info.CloseButtonState, state) != state && HandleAllocated())
    InvalidateRect(Handle(), &info.CloseButtonRect, false);
  const bool isFalling = info.GripCorner == coTopLeft || info.GripCorner == coBottomRight;
  SetCursor(!PtInRect(info.GripArea, point) ? crDefault : isFalling ? crSizeNWSE : crSizeNESW);
}

void TcxCustomEditPopupWindow::MouseDown(TMouseButton button, TShiftState shift, int x, int y) {
  Inherited::MouseDown(button, shift, x, y);
  if (IsDying() || isResizing_) return;
  FollowMouse(shift, {x, y});
  if (button == mbLeft && MouseCapture() && PtInRect(ViewInfo()->GripArea, {x, y}))
    BeginResize({x, y});
}

void TcxCustomEditPopupWindow::MouseMove(TShiftState shift, int x, int y) {
  Inherited::MouseMove(shift, x, y);
  if (!isResizing_) return FollowMouse(shift, {x, y});
  resizedBounds_ = ResizedBounds({x, y});
  sizeFrame_->SetFrameRect(resizedBounds_);
}

void TcxCustomEditPopupWindow::MouseUp(TMouseButton button, TShiftState shift, int x, int y) {
  Inherited::MouseUp(button, shift, x, y);
  if (button != mbLeft) return;
  if (isResizing_) return EndResize(true);
  const bool closes =
      ViewInfo()->CloseButtonState == cxbsPressed && PtInRect(ViewInfo()->CloseButtonRect, {x, y});
  FollowMouse(shift, {x, y});
  if (closes && CloseQuery() && !IsDying()) Edit()->CloseUp(curClose);
}

void TcxCustomEditPopupWindow::MouseLeave(TControl* control) {
  Inherited::MouseLeave(control);
  if (!isResizing_) FollowMouse({}, {-1, -1});
}

void TcxCustomEditPopupWindow::KeyDown(std::uint16_t& key, TShiftState shift) {
  if (key == VK_ESCAPE && isResizing_) {
    key = 0;
    return EndResize(false);
  }
  Inherited::KeyDown(key, shift);
}

void TcxCustomEditPopupWindow::DoClosing() {
  EndResize(false);
  Inherited::DoClosing();
}

// --- Resizing ---

void TcxCustomEditPopupWindow::BeginResize(TPoint point) {
  isResizing_ = true;
  resizeStart_ = point;
  resizedBounds_ = BoundsRect();
  if (!sizeFrame_)
    sizeFrame_ = New<TcxSizeFrame>(&TcxSizeFrame::CreateWithFrameWidth,
                                   std::max(ViewInfo()->GetPopupBorderWidth(), 2));
  sizeFrame_->SetFrameRect(resizedBounds_);
  sizeFrame_->SetVisible(true);
}

TRect TcxCustomEditPopupWindow::ResizedBounds(TPoint point) {
  const bool left = ViewInfo()->GrowsLeft();
  const bool up = ViewInfo()->GrowsUp();
  const int dx = point.X - resizeStart_.X;
  const int dy = point.Y - resizeStart_.Y;
  int width = Width() + (left ? -dx : dx);
  int height = Height() + (up ? -dy : dy);
  if (!CanResize(width, height)) {
    width = Width();
    height = Height();
  }
  TRect rect = BoundsRect();
  (left ? rect.Left : rect.Right) = left ? rect.Right - width : rect.Left + width;
  (up ? rect.Top : rect.Bottom) = up ? rect.Bottom - height : rect.Top + height;
  // It stays beside its editor, on the work area.
  const TRect owner = GetOwnerScreenBounds();
  rect.Left = std::min(rect.Left, owner.Right - 1);
  rect.Right = std::max(rect.Right, owner.Left + 1);
  IntersectRect(rect, rect, GetDesktopWorkArea({owner.Left, owner.Top}));
  return rect;
}

void TcxCustomEditPopupWindow::EndResize(bool apply) {
  if (!std::exchange(isResizing_, false)) return;
  SetMouseCapture(false);
  sizeFrame_->SetVisible(false);
  if (!apply || resizedBounds_ == BoundsRect()) return;
  {
    const ScopedValue arranging(isArranging_, true);
    SetBoundsRect(resizedBounds_);
  }
  ArrangeContent();
  if (!IsDying()) Edit()->PopupResizedByUser();
}
