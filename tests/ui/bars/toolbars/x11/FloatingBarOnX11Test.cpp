#include <atomic>
#include <thread>

#include "BarUnits.h"
#include "Desktop.h"
#include "Input.h"
#include "TApplication.h"
#include "TCustomForm.h"
#include "TdxBar.h"
#include "TdxBarButton.h"
#include "TdxBarControl.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "TestDesktop.h"
#include "WaitFor.h"
#include "WindowApi.h"

namespace {

// A toolbar on a real X server with a window manager, dragged by real input.
class FloatingBarOnX11Test : public testing::Test {
 protected:
  FloatingBarOnX11Test() {
    std::string error;
    OpenDisplay(MakeX11Display(error));
    units_ = std::make_unique<UnitRun>(BarUnits());
    form = New<TForm>(Application());
    form->SetBounds(100, 100, 400, 300);
    form->Show();
    EXPECT_TRUE(WaitFor([&] { return form->Active(); }));
    manager = New<TdxBarManager>(form);
    bar = manager->Bars()->Add();
    bar->SetCaption("Standard");
    for (int i = 0; i < 4; ++i) {
      auto* button = New<TdxBarButton>(form);
      button->SetCaption("Button " + std::to_string(i));
      bar->ItemLinks()->AddItem(button);
    }
    bar->SetDockingStyle(dsTop);
    bar->SetVisible(true);
  }
  ~FloatingBarOnX11Test() override {
    Free(form);
    units_.reset();
    CloseDisplay();
  }

  static void Do(const std::string& steps) { Shell("xdotool " + steps); }
  static std::string MoveTo(TPoint point) {
    return "mousemove " + std::to_string(point.X) + " " + std::to_string(point.Y) + " ";
  }
  TRect Place() { return GetWindowRect(bar->Control()->WindowHandle()); }
  bool IsShown() { return IsWindowVisible(bar->Control()->WindowHandle()); }
  // In steps with time between them: the program follows each.
  void Drag(TPoint from, TPoint to) {
    const TPoint middle{(from.X + to.X) / 2, (from.Y + to.Y) / 2};
    std::thread hand([&] {
      Do(MoveTo(from) + "mousedown 1 sleep 0.1 " + MoveTo(middle) + "sleep 0.1 " + MoveTo(to) +
         "sleep 0.3 mouseup 1");
      isReleased = true;
    });
    EXPECT_TRUE(WaitFor([&] { return isReleased.load() && !GetCapture(); }));
    hand.join();
    isReleased = false;
  }

  TestDesktop desktop;
  TForm* form = nullptr;
  TdxBarManager* manager = nullptr;
  TdxBar* bar = nullptr;
  std::atomic<bool> isReleased = false;

 private:
  std::unique_ptr<UnitRun> units_;
};

TEST_F(FloatingBarOnX11Test, IsDraggedOutOfItsDockAndBack) {
  const TPoint grip{Place().Left + 5, Place().Top + 10};
  Drag(grip, {300, 480});
  ASSERT_FALSE(bar->IsDocked());
  EXPECT_TRUE(PtInRect(Place(), {300, 480}));
  EXPECT_TRUE(IsShown());
  EXPECT_TRUE(form->Active());
  Drag({Place().Left + 40, Place().Top + 12}, {grip.X + 60, grip.Y});
  EXPECT_EQ(bar->DockingStyle(), dsTop);
}

}  // namespace
