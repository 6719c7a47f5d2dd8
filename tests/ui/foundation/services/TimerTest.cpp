#include "DesktopTest.h"
#include "FoundationUnits.h"
#include "Messages.h"
#include "TcxMessageWindow.h"
#include "TcxTimer.h"
#include "WindowApi.h"

namespace {

class TWindow : public TcxMessageWindow {
  CLASS(TWindow, TcxMessageWindow)
 public:
  int colorChanges = 0;

 protected:
  void HandleMessage(TMessage& message) override {
    if (message.Msg == WM_SYSCOLORCHANGE) ++colorChanges;
    Inherited::HandleMessage(message);
  }
};

using MessageWindowTest = DesktopTest;

TEST_F(MessageWindowTest, GetsBroadcastsUntilItEnds) {
  auto window = MakeOwned<TWindow>();
  const HWND handle = window->HiddenWindow();
  BroadcastMessage(WM_SYSCOLORCHANGE);
  EXPECT_EQ(window->colorChanges, 1);
  EXPECT_FALSE(IsWindowVisible(handle));
  window = nullptr;
  EXPECT_FALSE(IsWindow(handle));
}

TEST_F(MessageWindowTest, TheSharedOneLivesAsLongAsItsUnit) {
  for (int run = 0; run < 2; ++run) {
    const UnitRun units(FoundationUnits());
    EXPECT_TRUE(IsWindow(MessageWindow()->HiddenWindow()));
  }
  EXPECT_EQ(MessageWindow(), nullptr);
}

struct TTicks : TObject {
  int count = 0;
  TcxTimer* toFree = nullptr;
  void Tick(TObject*) {
    ++count;
    if (toFree) Free(toFree);
  }
};

class LibraryTimerTest : public DesktopTest {
 protected:
  void Pass(int milliseconds) {
    display().Advance(milliseconds);
    ProcessMessages();
  }
  void Start() { timer->SetOnTimer(TNotifyEvent::Of<&TTicks::Tick>(ticks.get())); }

  Owned<TTicks> ticks = MakeOwned<TTicks>();
  Owned<TcxTimer> timer = MakeOwned<TcxTimer>();
};

TEST_F(LibraryTimerTest, RunsOnlyWithAHandler) {
  EXPECT_FALSE(timer->Running());
  Start();
  Pass(999);
  EXPECT_EQ(ticks->count, 0);
  Pass(1);
  EXPECT_EQ(ticks->count, 1);
  timer->SetOnTimer(nullptr);
  EXPECT_FALSE(timer->Running());
}

TEST_F(LibraryTimerTest, EveryChangeStartsAFullInterval) {
  timer->SetInterval(100);
  timer->SetInterval(0);
  Start();
  Pass(60);
  timer->SetInterval(50);
  Pass(49);
  EXPECT_EQ(ticks->count, 0);
  Start();
  Pass(49);
  EXPECT_EQ(ticks->count, 0);
  Pass(1);
  EXPECT_EQ(ticks->count, 1);
}

TEST_F(LibraryTimerTest, NeverFiresOnceItIsStopped) {
  Start();
  display().Advance(5000);
  timer->SetEnabled(false);
  ProcessMessages();
  EXPECT_EQ(ticks->count, 0);
}

TEST_F(LibraryTimerTest, MayBeFreedInItsTick) {
  Start();
  ticks->toFree = timer.release();
  Pass(1000);
  Pass(1000);
  EXPECT_EQ(ticks->count, 1);
}

}  // namespace
