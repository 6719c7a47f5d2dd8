#include <algorithm>
#include <cstring>

#include "Activation.h"
#include "Desktop.h"
#include "Frame.h"
#include "Input.h"
#include "Keyboard.h"
#include "MessageLoop.h"
#include "Messages.h"
#include "Placement.h"
#include "ScrollBars.h"
#include "Surface.h"
#include "Text.h"
#include "VisibleArea.h"
#include "WindowPainting.h"

namespace {

int HitTestFrame(const GuiWindow& window, TPoint screen) {
  const TPoint point = screen - window.ScreenOrigin();
  if (PtInRect(window.client, point)) return HTCLIENT;
  const int part = HitTestScrollBars(window, point);
  return part != HTNOWHERE ? part : HTBORDER;
}

void SetText(GuiWindow& window, LPARAM text) {
  window.text = text ? reinterpret_cast<const char*>(text) : "";
  if (window.surface) GetDisplay()->SetTitle(window.surface->Id(), ToWide(window.text));
}

// WM_MOVE and WM_SIZE follow from the change of place.
void PositionChanged(GuiWindow& window, const TWindowPos& pos) {
  const MessageScope scope;
  if (!(pos.Flags & SWP_NOMOVE) || !(pos.Flags & SWP_NOCLIENTMOVE))
    SendMessage(
        window.handle, WM_MOVE, 0,
        PointToParam({window.rect.Left + window.client.Left, window.rect.Top + window.client.Top}));
  if (!(pos.Flags & SWP_NOSIZE) || !(pos.Flags & SWP_NOCLIENTSIZE)) TellSize(window);
}

void KeepToLimits(GuiWindow& window, TWindowPos& pos) {
  if (pos.Flags & SWP_NOSIZE) return;
  const TMinMaxInfo limits = AskSizeLimits(window);
  pos.Width = std::clamp(pos.Width, limits.MinTrackSize.X, limits.MaxTrackSize.X);
  pos.Height = std::clamp(pos.Height, limits.MinTrackSize.Y, limits.MaxTrackSize.Y);
  pos.Height = std::min(pos.Height, GreatestHeight(pos.Width));
}

// Who has a bar for it moves as by its arrows.
LRESULT ScrollAcross(const GuiWindow& window, const TMessage& message) {
  constexpr int kNotch = 120;
  const int turn = static_cast<std::int16_t>(HiWord(message.WParam));
  for (int left = std::max(std::abs(turn) * 3 / kNotch, 1); left > 0; --left)
    SendMessage(window.handle, WM_HSCROLL, ScrollParam(turn < 0 ? SB_LINEUP : SB_LINEDOWN));
  return 1;
}

LRESULT ToParent(const GuiWindow& window, const TMessage& message) {
  if (window.IsTopLevel()) return 0;
  return SendMessage(window.parent->handle, message.Msg, message.WParam, message.LParam);
}

HCURSOR CursorOf(int part) {
  switch (part) {
    case HTLEFT:
    case HTRIGHT:
      return LoadCursor(IDC_SIZEWE);
    case HTTOP:
    case HTBOTTOM:
      return LoadCursor(IDC_SIZENS);
    case HTTOPLEFT:
    case HTBOTTOMRIGHT:
      return LoadCursor(IDC_SIZENWSE);
    case HTTOPRIGHT:
    case HTBOTTOMLEFT:
      return LoadCursor(IDC_SIZENESW);
    default:
      return LoadCursor(IDC_ARROW);
  }
}

// The parent may choose the cursor first.
LRESULT ChooseCursor(const GuiWindow& window, const TMessage& message) {
  if (ToParent(window, message)) return 1;
  if (!window.IsTopLevel() && window.handle != HWND(message.WParam)) return 0;
  if (window.handle == HWND(message.WParam))
    SetCursor(
        CursorOf(static_cast<std::int16_t>(LoWord(static_cast<std::uintptr_t>(message.LParam)))));
  return 0;
}

void SystemCommand(GuiWindow& window, WPARAM command) {
  switch (command & 0xFFF0) {
    case SC_CLOSE:
      SendMessage(window.handle, WM_CLOSE);
      break;
    case SC_MINIMIZE:
      ShowWindow(window.handle, SW_MINIMIZE);
      break;
    case SC_MAXIMIZE:
      ShowWindow(window.handle, SW_SHOWMAXIMIZED);
      break;
    case SC_RESTORE:
      ShowWindow(window.handle, SW_RESTORE);
      break;
    default:
      break;
  }
}

void AskContextMenu(const GuiWindow& window, LPARAM place) {
  SendMessage(window.handle, WM_CONTEXTMENU, HandleToParam(window.handle), place);
}

// Keys that mean the same in every window.
void SystemKey(GuiWindow& window, const TMessage& message) {
  // Alt or F10 pressed and released alone opens the menu.
  static int lonely = 0;
  const int key = static_cast<int>(message.WParam);
  const HWND top = window.TopLevel()->handle;
  if (message.Msg == WM_SYSKEYDOWN) {
    lonely = (key == VK_MENU || key == VK_F10) ? key : 0;
    if (key == VK_F10 && GetKeyState(VK_SHIFT) < 0) AskContextMenu(window, -1);
    if (key == VK_F4 && GetKeyState(VK_MENU) < 0) PostMessage(top, WM_SYSCOMMAND, SC_CLOSE);
  } else if (std::exchange(lonely, 0) == key && IsPressedAlone(key)) {
    SendMessage(top, WM_SYSCOMMAND, SC_KEYMENU);
  }
}

void AskHelp(GuiWindow& window) {
  THelpInfo info{.Control = window.handle, .MousePos = GetCursorPos()};
  SendMessage(window.handle, WM_HELP, 0, reinterpret_cast<LPARAM>(&info));
}

LRESULT DefaultResult(GuiWindow& window, TMessage& message) {
  const auto lParam = message.LParam;
  switch (message.Msg) {
    case WM_NCCREATE:
    case WM_NCACTIVATE:
      return 1;
    case WM_NCCALCSIZE: {
      TRect& rect = reinterpret_cast<TNcCalcSize*>(lParam)->Rect;
      rect = RectInsideMargins(rect, DefaultFrame(window));
      return 0;
    }
    case WM_NCPAINT: {
      const HDC dc = GetWindowDC(window.handle);
      DrawDefaultFrame(window, dc);
      ReleaseDC(window.handle, dc);
      return 0;
    }
    case WM_NCHITTEST:
      return HitTestFrame(window, ParamToPoint(lParam));
    case WM_NCMOUSEMOVE:
      SetHotScrollPart(window, ParamToPoint(lParam));
      return 0;
    case WM_MOUSEMOVE:
    case WM_MOUSELEAVE:
      SetHotScrollPart(window, std::nullopt);
      return 0;
    case WM_NCLBUTTONDBLCLK:
      if (message.WParam == HTCAPTION && window.IsTopLevel() && window.Has(WS_MAXIMIZEBOX)) {
        SendMessage(window.handle, WM_SYSCOMMAND,
                    window.Has(WS_MAXIMIZE) ? SC_RESTORE : SC_MAXIMIZE);
        return 0;
      }
      [[fallthrough]];
    case WM_NCLBUTTONDOWN:
      FramePressed(window, static_cast<int>(message.WParam), ParamToPoint(lParam));
      return 0;
    case WM_NCMBUTTONDOWN:
      JumpOnFrame(window, static_cast<int>(message.WParam), ParamToPoint(lParam));
      return 0;
    case WM_PAINT: {
      if (message.WParam) return 0;  // somebody else's context
      TPaintStruct paint;
      BeginPaint(window.handle, paint);
      EndPaint(window.handle, paint);
      return 0;
    }
    case WM_PRINT:
      PrintWindow(window, HDC(message.WParam), static_cast<int>(lParam));
      return 0;
    case WM_PRINTCLIENT:
      SendMessage(window.handle, WM_PAINT, message.WParam);
      return 0;
    case WM_SETREDRAW:
      window.redrawOff = message.WParam == 0;
      ArrangementChanged();
      RepaintScrollBars(window.handle);  // they may have changed meanwhile
      return 0;
    case WM_WINDOWPOSCHANGING:
      if (window.Has(WS_THICKFRAME) && lParam)
        KeepToLimits(window, *reinterpret_cast<TWindowPos*>(lParam));
      return 0;
    case WM_WINDOWPOSCHANGED:
      if (lParam) PositionChanged(window, *reinterpret_cast<TWindowPos*>(lParam));
      return 0;
    case WM_GETTEXTLENGTH:
    case WM_GETTEXT:
      AnswerText(message, window.text);
      return message.Result;
    case WM_SETTEXT:
      SetText(window, lParam);
      return 1;
    case WM_ACTIVATE:
      if (LoWord(message.WParam) != WA_INACTIVE && !window.Has(WS_MINIMIZE)) RestoreFocus(window);
      return 0;
    case WM_MOUSEACTIVATE: {
      const LRESULT answer = ToParent(window, message);
      return answer ? answer : LRESULT{MA_ACTIVATE};
    }
    case WM_SETCURSOR:
      return ChooseCursor(window, message);
    case WM_MOUSEHWHEEL:
      return window.Has(WS_HSCROLL) ? ScrollAcross(window, message) : ToParent(window, message);
    case WM_MOUSEWHEEL:
    case WM_CONTEXTMENU:
    case WM_HELP:
      return ToParent(window, message);
    case WM_RBUTTONUP: {
      TPoint point = ParamToPoint(lParam);
      ClientToScreen(window.handle, point);
      AskContextMenu(window, PointToParam(point));
      return 0;
    }
    case WM_KEYDOWN:
      if (message.WParam == VK_F1) AskHelp(window);
      return 0;
    case WM_KEYUP:
      if (message.WParam == VK_APPS) AskContextMenu(window, -1);
      return 0;
    case WM_SYSKEYDOWN:
    case WM_SYSKEYUP:
      SystemKey(window, message);
      return 0;
    case WM_SYSCOMMAND:
      SystemCommand(window, message.WParam);
      return 0;
    case WM_CLOSE:
      DestroyWindow(window.handle);
      return 0;
    default:
      return 0;
  }
}

}  // namespace

void DefaultWindowProc(HWND handle, TMessage& message) {
  if (GuiWindow* window = WindowOf(handle)) message.Result = DefaultResult(*window, message);
}
