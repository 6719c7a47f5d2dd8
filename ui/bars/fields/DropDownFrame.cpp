#include "DropDownFrame.h"

#include <algorithm>

#include "BarDrawing.h"
#include "Input.h"
#include "MessageLoop.h"
#include "SystemMetrics.h"
#include "ThemeParts.h"
#include "WindowPainting.h"

DropDownCorner GetSizeGripCorner(const TRect& owner, const TRect& dropDown) {
  const bool isRight = owner.Left < dropDown.Right;
  const bool isBottom = owner.Bottom < dropDown.Bottom;
  return static_cast<DropDownCorner>((isBottom ? 2 : 0) + (isRight ? 1 : 0));
}

int SizeGripHitTest(DropDownCorner corner) {
  constexpr int kCodes[] = {HTTOPLEFT, HTTOPRIGHT, HTBOTTOMLEFT, HTBOTTOMRIGHT};
  return kCodes[corner];
}

// --- Parts ---

TRect DropDownFrame::BandRect() const {
  if (!isResizable_ || !painter_) return {};
  TRect band = Inside(WindowRect());
  const int height = painter_->GetDropDownNonClientHeight();
  IsBottomCorner(corner_) ? band.Top = band.Bottom - height : band.Bottom = band.Top + height;
  return band;
}

TRect DropDownFrame::GripRect() const {
  TRect rect = BandRect();
  if (rect.IsEmpty()) return rect;
  const int width = GetSystemMetrics(SM_CXVSCROLL);
  const int height = GetSystemMetrics(SM_CYHSCROLL);
  (IsRightCorner(corner_) ? rect.Left : rect.Right) =
      IsRightCorner(corner_) ? rect.Right - width : rect.Left + width;
  (IsBottomCorner(corner_) ? rect.Top : rect.Bottom) =
      IsBottomCorner(corner_) ? rect.Bottom - height : rect.Top + height;
  return rect;
}

TRect DropDownFrame::CloseButtonRect() const {
  const TRect band = BandRect();
  if (band.IsEmpty()) return band;
  // Odd, so that the cross has a middle.
  const int side = (std::min(GetSystemMetrics(SM_CXSIZE), band.Height() - 4) - 1) | 1;
  const int left = IsRightCorner(corner_) ? band.Left + 2 : band.Right - 2 - side;
  return Bounds(left, band.Top + (band.Height() - side + (IsBottomCorner(corner_) ? 1 : 0)) / 2,
                side, side);
}

TPoint DropDownFrame::ToWindow(TPoint screen) const {
  const TRect rect = GetWindowRect(window_->WindowHandle());
  return {screen.X - rect.Left, screen.Y - rect.Top};
}

bool DropDownFrame::IsMouseOnClose() const {
  return PtInRect(CloseButtonRect(), ToWindow(GetCursorPos()));
}

// --- Messages ---

bool DropDownFrame::TakesMessage(TMessage& message) {
  switch (message.Msg) {
    case WM_NCLBUTTONDOWN:
      if (!isCloseHot_) return false;
      SetCloseState(true, true);
      SetCapture(window_->WindowHandle());
      return true;
    case WM_LBUTTONUP: {
      if (!isClosePressed_) return false;
      const bool closes = IsMouseOnClose();
      SetCloseState(false, false);
      ReleaseCapture();
      if (closes) OnClose(window_);
      return true;
    }
    default:
      return false;
  }
}

void DropDownFrame::AfterMessage(TMessage& message) {
  switch (message.Msg) {
    case WM_NCCALCSIZE: {
      auto& rect = *reinterpret_cast<TRect*>(message.LParam);
      corner_ = GetSizeGripCorner(ownerRect_, rect);
      if (painter_) rect = painter_->CalcDropDownWindowRect(*this, rect);
      return;
    }
    case WM_NCPAINT:
      return Paint();
    case WM_NCHITTEST: {
      const TPoint point = ToWindow(ParamToPoint(message.LParam));
      const bool isOnClose = PtInRect(CloseButtonRect(), point);
      if (!GetCapture() || isClosePressed_) SetCloseState(isOnClose, isClosePressed_);
      if (PtInRect(GripRect(), point))
        message.Result = SizeGripHitTest(corner_);
      else if (PtInRect(BandRect(), point))
        message.Result = HTBORDER;
      return;
    }
    case WM_MOUSEMOVE:
      return SetCloseState(isClosePressed_ && IsMouseOnClose(), isClosePressed_);
    case WM_CAPTURECHANGED:
      return SetCloseState(false, false);
    case WM_MOUSELEAVE:
      if (!isClosePressed_) SetCloseState(false, false);
      return;
    default:
      return;
  }
}

void DropDownFrame::SetCloseState(bool isHot, bool isPressed) {
  if (isHot == isCloseHot_ && isPressed == isClosePressed_) return;
  isCloseHot_ = isHot;
  isClosePressed_ = isPressed;
  Paint();
}

// --- Look ---

int DropDownFrame::CloseButtonState() const {
  if (!isCloseHot_) return TS_NORMAL;
  return isClosePressed_ ? TS_PRESSED : TS_HOT;
}

void DropDownFrame::Paint() const {
  if (!painter_) return;
  const HDC dc = GetWindowDC(window_->WindowHandle());
  painter_->DrawDropDownWindowFrame(*this, dc);
  ReleaseDC(window_->WindowHandle(), dc);
}
