#include "DesktopTest.h"
#include "Input.h"
#include "Messages.h"
#include "TestWindow.h"
#include "WindowPainting.h"

// Windows and their objects are freed inside their own handlers; the sanitizers watch.

namespace {

struct Case {
  const char* name;
  std::uint32_t message;
};
void PrintTo(const Case& one, std::ostream* out) {
  *out << one.name;
}

class DeathTest : public DesktopTest, public testing::WithParamInterface<Case> {};

TEST_P(DeathTest, AWindowMayDieInAnyOfItsHandlers) {
  for (const bool wholeForm : {false, true}) {
    TestWindow* form = New<TestWindow>(TRect{0, 0, 200, 200}, RGB(0, 0, 0));
    const auto other = MakeOwned<TestWindow>(TRect{300, 0, 400, 100}, RGB(0, 0, 0));
    TestWindow* victim = New<TestWindow>(TRect{0, 0, 100, 100}, RGB(0, 0, 0), form);
    ProcessMessages();
    victim->onMessage = [&](TMessage& message) {
      if (message.Msg != GetParam().message || !victim) return false;
      Free(victim);
      if (wholeForm) Free(form);
      return false;  // the default handling still comes
    };
    // Everything that windows go through; a handle whose window is gone does no harm.
    const HWND top = form->window;
    const HWND window = victim->window;
    SetActiveWindow(top);
    SetFocus(window);
    SetCapture(window);
    InvalidateRect(window, nullptr, true);
    SetTimer(window, 1, 10);
    PostMessage(window, WM_USER);
    display().Click({10, 10});
    display().Click({10, 10}, 2);
    display().TypeKey('A');
    display().Wheel(120);
    display().Advance(20);
    ProcessMessages();
    ReleaseCapture();
    display().Click({10, 10});
    ProcessMessages();
    display().MoveMouse({50, 150});
    ProcessMessages();
    MoveWindow(window, 10, 10, 50, 50);
    SetWindowText(window, "text");
    EnableWindow(window, false);
    EnableWindow(window, true);
    SetFocus(window);
    SetFocus(top);
    SetFocus(window);
    ShowWindow(window, SW_HIDE);
    ShowWindow(window, SW_SHOW);
    SetActiveWindow(*other);
    ProcessMessages();
    DestroyWindow(window);
    EXPECT_EQ(victim, nullptr) << "never got the message";
    Free(victim);
    Free(form);
    ProcessMessages();
  }
}

INSTANTIATE_TEST_SUITE_P(
    Messages, DeathTest,
    testing::Values(Case{"Paint", WM_PAINT}, Case{"Erase", WM_ERASEBKGND},
                    Case{"SetFocus", WM_SETFOCUS}, Case{"KillFocus", WM_KILLFOCUS},
                    Case{"LeftDown", WM_LBUTTONDOWN}, Case{"LeftUp", WM_LBUTTONUP},
                    Case{"RightUp", WM_RBUTTONUP}, Case{"ContextMenu", WM_CONTEXTMENU},
                    Case{"Move", WM_MOUSEMOVE}, Case{"Leave", WM_MOUSELEAVE},
                    Case{"Cursor", WM_SETCURSOR}, Case{"HitTest", WM_NCHITTEST},
                    Case{"MouseActivate", WM_MOUSEACTIVATE}, Case{"Wheel", WM_MOUSEWHEEL},
                    Case{"CaptureChanged", WM_CAPTURECHANGED}, Case{"CancelMode", WM_CANCELMODE},
                    Case{"KeyDown", WM_KEYDOWN}, Case{"Char", WM_CHAR}, Case{"KeyUp", WM_KEYUP},
                    Case{"Timer", WM_TIMER}, Case{"Posted", WM_USER}, Case{"Text", WM_SETTEXT},
                    Case{"Changing", WM_WINDOWPOSCHANGING}, Case{"Changed", WM_WINDOWPOSCHANGED},
                    Case{"ClientArea", WM_NCCALCSIZE}, Case{"Size", WM_SIZE},
                    Case{"Place", WM_MOVE}, Case{"Show", WM_SHOWWINDOW}, Case{"Enable", WM_ENABLE},
                    Case{"Destroy", WM_DESTROY}, Case{"NcDestroy", WM_NCDESTROY}),
    testing::PrintToStringParamName());

}  // namespace
