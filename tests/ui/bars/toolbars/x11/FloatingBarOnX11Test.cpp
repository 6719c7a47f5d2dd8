#include "BarUnits.h"
#include "Desktop.h"
#include "Input.h"
#include "TCustomForm.h"
#include "TdxBar.h"
#include "TdxBarButton.h"
#include "TdxBarControl.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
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

}  // namespace
