#include "DropDownFrame.h"

#include <algorithm>

#include "BarDrawing.h"
#include "Clipping.h"
#include "Input.h"
#include "MessageLoop.h"
#include "SystemMetrics.h"
#include "Theme.h"
#include "ThemeParts.h"
#include "WindowPainting.h"

namespace {

constexpr int kBorder = 1;

int BandHeight() {
  return std::max(GetSystemMetrics(SM_CYHSCROLL) + 2, GetSystemMetrics(SM_CYSIZE)) + 1;
}

// Dots that fill the half of the square next to the corner.
void DrawGrip(HDC dc, const TRect& rect, DropDownCorner corner) {
  constexpr int kDots = 3;
  constexpr int kDot = 2;
  constexpr int kStep = 4;
  for (int row = 0; row < kDots; ++row)
    for (int column = 0; row + column < kDots; ++column) {
      const int x = kStep * column + 2;
      const int y = kStep * row + 2;
      FillRectInColor(
          dc,
          Bounds(IsRightCorner(corner) ? rect.Right - x - kDot : rect.Left + x,
                 IsBottomCorner(corner) ? rect.Bottom - y - kDot : rect.Top + y, kDot, kDot),
          clBtnShadow);
    }
}

}  // namespace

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
  if (!isResizable_) return {};
  const TRect frame{kBorder, kBorder, window_->Width() - kBorder, window_->Height() - kBorder};
  return IsBottomCorner(corner_)
             ? TRect{frame.Left, frame.Bottom - BandHeight(), frame.Right, frame.Bottom}
             : TRect{frame.Left, frame.Top, frame.Right, frame.Top + BandHeight()};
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
  TPoint mouse;
  GetCursorPos(mouse);
  return PtInRect(CloseButtonRect(), ToWindow(mouse));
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
      InflateRect(rect, -kBorder, -kBorder);
      if (isResizable_)
        (IsBottomCorner(corner_) ? rect.Bottom : rect.Top) +=
            IsBottomCorner(corner_) ? -BandHeight() : BandHeight();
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

void DropDownFrame::Paint() const {
  const HDC dc = GetWindowDC(window_->WindowHandle());
  FrameRectInColor(dc, {0, 0, window_->Width(), window_->Height()}, clActiveBorder);
  if (isResizable_) {
    const TRect band = BandRect();
    FillRectInColor(dc, band, clBtnFace);
    const int line = IsBottomCorner(corner_) ? band.Top : band.Bottom - kBorder;
    FillRectInColor(dc, {band.Left, line, band.Right, line + kBorder}, clActiveBorder);
    DrawGrip(dc, GripRect(), corner_);
    DrawThemeBackground(OpenThemeData("Window"), dc, WP_SMALLCLOSEBUTTON,
                        isClosePressed_ && isCloseHot_ ? TS_PRESSED
                        : isCloseHot_                  ? TS_HOT
                                                       : TS_NORMAL,
                        CloseButtonRect());
  }
  ReleaseDC(window_->WindowHandle(), dc);
}
