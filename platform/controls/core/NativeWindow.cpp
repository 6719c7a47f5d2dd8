#include "NativeWindow.h"

#include "FieldFrame.h"
#include "Fills.h"
#include "Fonts.h"
#include "Guards.h"
#include "SavedDC.h"
#include "ScrollBars.h"
#include "SystemColors.h"
#include "SystemMetrics.h"
#include "TScreen.h"
#include "ThemeParts.h"
#include "WindowPainting.h"

bool NativeWindow::LookMessage(TMessage& message) {
  switch (message.Msg) {
    case WM_SETFOCUS:
    case WM_KILLFOCUS:
      focused_ = message.Msg == WM_SETFOCUS;
      InvalidateRect(window_, nullptr, false);
      PaintFrame();
      return false;
    case WM_ENABLE:
      InvalidateRect(window_, nullptr, false);
      PaintFrame();
      return true;
    case WM_MOUSEMOVE:
    case WM_MOUSELEAVE: {
      const bool hot = message.Msg == WM_MOUSEMOVE;
      if (std::exchange(hot_, hot) != hot && !focused_) PaintFrame();
      return false;
    }
    case WM_ERASEBKGND:
      message.Result = 1;
      return true;
    case WM_PAINT:
    case WM_PRINTCLIENT:
      Paint(message);
      return true;
    case WM_NCCALCSIZE:
      Default(message);
      CalcFieldFrame(window_, *reinterpret_cast<TNcCalcSize*>(message.LParam));
      return true;
    case WM_NCPAINT:
      // The field's frame covers all of the default one but its bars.
      if (!HasFieldFrame(window_) || GetWindowStyle(window_) & (WS_HSCROLL | WS_VSCROLL))
        Default(message);
      PaintFrame({}, message.LParam);
      return true;
    case WM_PRINT:
      Default(message);
      if (message.LParam & PRF_NONCLIENT) PaintFrame(HDC(message.WParam));
      return true;
    default:
      return false;
  }
}

HBRUSH NativeWindow::AskColors(HDC dc) const {
  SetTextColor(dc, GetSysColor(COLOR_WINDOWTEXT));
  SetBkColor(dc, GetSysColor(COLOR_WINDOW));
  const LRESULT answer = SendMessage(GetParent(window_), ColorMessage(), HandleToParam(dc),
                                     static_cast<LPARAM>(HandleToParam(window_)));
  const HBRUSH brush{static_cast<std::uintptr_t>(answer)};
  if (IsEnabled()) return brush ? brush : GetSysColorBrush(COLOR_WINDOW);
  // Colours that were chosen on purpose stay.
  if (GetTextColor(dc) == GetSysColor(COLOR_WINDOWTEXT))
    SetTextColor(dc, GetSysColor(COLOR_GRAYTEXT));
  if (HasFieldFrame(window_) && GetBkColor(dc) == GetSysColor(COLOR_WINDOW)) {
    SetBkColor(dc, GetSysColor(COLOR_BTNFACE));
    return GetSysColorBrush(COLOR_BTNFACE);
  }
  return brush ? brush : GetSysColorBrush(COLOR_WINDOW);
}

void NativeWindow::Paint(TMessage& message) {
  PaintOn(message, window_, [this](HDC dc, const TRect& update) {
    const SavedDC saved(dc);
    SelectObject(dc, font_ ? font_ : SystemFont());
    FillRect(dc, update, AskColors(dc));
    SetBkMode(dc, TRANSPARENT);
    PaintClient(dc, update);
  });
}

// As all that stands in a disabled group.
bool NativeWindow::IsEnabled() const {
  if (!IsWindowEnabled(window_)) return false;
  for (HWND at = GetParent(window_); GetWindowStyle(at) & WS_CHILD; at = GetParent(at))
    if (!IsWindowEnabled(at)) return false;
  return true;
}

int NativeWindow::FrameState() const {
  return !IsEnabled() ? ETS_DISABLED : focused_ ? ETS_FOCUSED : hot_ ? ETS_HOT : ETS_NORMAL;
}

void NativeWindow::PaintFrame(HDC dc, bool clientIsNext) {
  if (!HasFieldFrame(window_) || (!dc && !IsWindowVisible(window_))) return;
  const HDC asking = GetDC(window_);
  AskColors(asking);
  const COLORREF inside = GetBkColor(asking);
  ReleaseDC(window_, asking);
  PaintFieldFrame(window_, dc, FrameState(), inside, clientIsNext);
}

// --- Scrolling ---

int ScrolledPlace(const TMessage& message, int place, const ScrollSteps& steps) {
  switch (ScrollParamCode(message.WParam)) {
    case SB_LINEUP:
      return place - steps.line;
    case SB_LINEDOWN:
      return place + steps.line;
    case SB_PAGEUP:
      return place - steps.page;
    case SB_PAGEDOWN:
      return place + steps.page;
    case SB_THUMBPOSITION:
    case SB_THUMBTRACK:
      return ScrollParamPos(message.WParam) * steps.unit;
    case SB_TOP:
      return 0;
    case SB_BOTTOM:
      return steps.end;
    default:
      return place;
  }
}

int WheelLines::Take(const TMessage& message) {
  constexpr int kNotch = 120;
  rest_ += static_cast<std::int16_t>(HiWord(message.WParam)) * Mouse.WheelScrollLines();
  const int whole = rest_ / kNotch;
  rest_ -= whole * kNotch;
  return whole;
}
