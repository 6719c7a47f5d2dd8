#include <algorithm>

#include "BarUnits.h"
#include "Desktop.h"
#include "Input.h"
#include "TCustomForm.h"
#include "TdxBar.h"
#include "TdxBarButton.h"
#include "TdxBarControl.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "TTimer.h"
#include "TestOnX11.h"
#include "WindowApi.h"

namespace {

// A toolbar on a real X server with a window manager, dragged by real input.
class FloatingBarOnX11Test : public TestOnX11 {
 protected:
  FloatingBarOnX11Test() : TestOnX11(BarUnits()) {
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

  TRect Place() { return GetWindowRect(bar->Control()->WindowHandle()); }
  bool IsShown() { return IsWindowVisible(bar->Control()->WindowHandle()); }

  // Shows what lies where on the screen: the dialog's picture wherever it is.
  static bool IsAllSeen(TForm* dialog) {
    const TPoint origin = dialog->ClientOrigin();
    const TRect area = Bounds(origin.X, origin.Y, dialog->ClientWidth(), dialog->ClientHeight());
    return WaitFor([&] {
      const auto seen = TestDesktop::Current().Screenshot(area);
      return std::ranges::all_of(seen, [&](std::uint32_t pixel) { return pixel == seen[0]; });
    });
  }

  TForm* form = nullptr;
  TdxBarManager* manager = nullptr;
  TdxBar* bar = nullptr;
};

TEST_F(FloatingBarOnX11Test, IsDraggedOutOfItsDockAndBack) {
  const TPoint grip{Place().Left + 5, Place().Top + 10};
  DragThrough(grip, {300, 480});
  ASSERT_FALSE(bar->IsDocked());
  EXPECT_TRUE(PtInRect(Place(), {300, 480}));
  EXPECT_TRUE(IsShown());
  EXPECT_TRUE(form->Active());
  DragThrough({Place().Left + 40, Place().Top + 12}, {grip.X + 60, grip.Y});
  EXPECT_EQ(bar->DockingStyle(), dsTop);
}

// The window manager doesn't know the bar, and would let it lie above all.
TEST_F(FloatingBarOnX11Test, TheDialogsOfItsFormLieAboveIt) {
  bar->SetFloatLeft(150);
  bar->SetFloatTop(200);
  bar->SetDockingStyle(dsNone);
  auto* dialog = New<TForm>(Application());
  dialog->SetBounds(180, 150, 200, 150);
  bool isSeen = false;
  bool isSeenElsewhere = false;
  auto* timer = New<TTimer>(dialog);
  static std::function<void()> look;
  look = [&] {
    timer->SetEnabled(false);
    EXPECT_TRUE(IsShown());
    isSeen = IsAllSeen(dialog);
    dialog->SetLeft(230);
    isSeenElsewhere = IsAllSeen(dialog);
    dialog->SetModalResult(mrOk);
  };
  timer->SetInterval(100);
  timer->OnTimer = TNotifyEvent(nullptr, [](TObject*, TObject*) { look(); });
  dialog->ShowModal();
  EXPECT_TRUE(isSeen);
  EXPECT_TRUE(isSeenElsewhere);
}

}  // namespace
