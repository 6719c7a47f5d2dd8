#include "TestWindow.h"

#include <map>

#include "Fills.h"
#include "Messages.h"
#include "WindowPainting.h"

namespace {

std::string written;

// Messages that say something about order; the others are not written.
const char* NameOf(std::uint32_t message) {
  static const std::map<std::uint32_t, const char*> names{
      {WM_CREATE, "CREATE"},
      {WM_DESTROY, "DESTROY"},
      {WM_NCDESTROY, "NCDESTROY"},
      {WM_MOVE, "MOVE"},
      {WM_SIZE, "SIZE"},
      {WM_SHOWWINDOW, "SHOWWINDOW"},
      {WM_WINDOWPOSCHANGING, "POSCHANGING"},
      {WM_WINDOWPOSCHANGED, "POSCHANGED"},
      {WM_ACTIVATEAPP, "ACTIVATEAPP"},
      {WM_NCACTIVATE, "NCACTIVATE"},
      {WM_ACTIVATE, "ACTIVATE"},
      {WM_SETFOCUS, "SETFOCUS"},
      {WM_KILLFOCUS, "KILLFOCUS"},
      {WM_CAPTURECHANGED, "CAPTURECHANGED"},
      {WM_CANCELMODE, "CANCELMODE"},
      {WM_CLOSE, "CLOSE"},
      {WM_PAINT, "PAINT"},
      {WM_ERASEBKGND, "ERASE"},
      {WM_NCPAINT, "NCPAINT"},
      {WM_TIMER, "TIMER"},
      {WM_LBUTTONDOWN, "LDOWN"},
      {WM_LBUTTONUP, "LUP"},
      {WM_LBUTTONDBLCLK, "LDOUBLE"},
      {WM_NCLBUTTONDOWN, "NCLDOWN"},
      {WM_RBUTTONDOWN, "RDOWN"},
      {WM_RBUTTONUP, "RUP"},
      {WM_MOUSEMOVE, "MOVED"},
      {WM_MOUSELEAVE, "LEAVE"},
      {WM_MOUSEWHEEL, "WHEEL"},
      {WM_CONTEXTMENU, "CONTEXTMENU"},
      {WM_KEYDOWN, "KEYDOWN"},
      {WM_KEYUP, "KEYUP"},
      {WM_CHAR, "CHAR"},
      {WM_SYSKEYDOWN, "SYSKEYDOWN"},
      {WM_SYSCOMMAND, "SYSCOMMAND"},
      {WM_USER, "USER"},
      {WM_USER + 1, "USER1"},
      {WM_USER + 2, "USER2"},
  };
  const auto found = names.find(message);
  return found == names.end() ? nullptr : found->second;
}

}  // namespace

std::string TakeLog() {
  std::string log = std::exchange(written, {});
  if (!log.empty()) log.pop_back();
  return log;
}

void TestWindow::Create(const TRect& rect, COLORREF fill, TestWindow* parent) {
  TCreateParams params;
  params.Style = (parent ? WS_CHILD | WS_CLIPSIBLINGS : WS_POPUP) | WS_CLIPCHILDREN | WS_VISIBLE;
  params.X = rect.Left;
  params.Y = rect.Top;
  params.Width = rect.Width();
  params.Height = rect.Height();
  if (parent) params.WndParent = parent->window;
  CreateFrom(params, fill);
}

void TestWindow::CreateFrom(TCreateParams params, COLORREF fill) {
  colour = fill;
  params.WindowClass.Procedure = WindowProcedure::Of<&TestWindow::Handle>(this);
  window = CreateWindowEx(params);
}

void TestWindow::Destroy() {
  onMessage = nullptr;  // it names variables of the test, which may be gone
  DestroyWindow(window);
}

void TestWindow::Handle(HWND handle, TMessage& message) {
  if (const char* text = name.empty() ? nullptr : NameOf(message.Msg))
    written += name + "." + text + " ";
  if (const auto handler = onMessage; handler && handler(message)) return;
  if (message.Msg != WM_PAINT) {
    DefaultWindowProc(handle, message);
    return;
  }
  TPaintStruct paint;
  BeginPaint(handle, paint);
  const HBRUSH brush = CreateSolidBrush(colour);
  FillRect(paint.Dc, paint.Rect, brush);
  DeleteObject(brush);
  EndPaint(handle, paint);
}
