#include "FollowMouse.h"

#include "Guards.h"
#include "Input.h"
#include "MessageLoop.h"
#include "Messages.h"
#include "TdxBarDesignController.h"

bool FollowMouseUntilReleased(HWND holder, const std::function<bool(TPoint)>& follow) {
  const ScopedValue dragging(GetBarDesignController()->DragHolder(), holder);
  SetCapture(holder);
  const ScopeExit released([holder] {
    if (GetCapture() == holder) ReleaseCapture();
  });
  TPoint mouse = GetCursorPos();
  if (!follow(mouse)) return false;
  while (GetCapture() == holder) {
    TMsg message;
    const int got = GetMessage(message);
    if (got == 0) PostQuitMessage(static_cast<int>(message.WParam));
    if (got <= 0) return false;
    if (message.Message == WM_LBUTTONUP) return follow(message.Point);
    const bool isKey = message.Message >= WM_KEYFIRST && message.Message <= WM_KEYLAST;
    if (message.Message == WM_KEYDOWN && message.WParam == VK_ESCAPE) return false;
    // Ctrl changes what the same place means.
    if (message.Message == WM_MOUSEMOVE || (isKey && message.WParam == VK_CONTROL)) {
      if (isKey)
        mouse = GetCursorPos();
      else
        mouse = message.Point;
      if (!follow(mouse)) return false;
    } else if (!isKey) {
      TranslateMessage(message);
      DispatchMessage(message);
    }
  }
  return false;
}
