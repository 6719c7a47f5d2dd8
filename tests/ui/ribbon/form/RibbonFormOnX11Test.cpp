#include "DesktopTest.h"
#include "RibbonUnits.h"
#include "TCaptionRibbon.h"
#include "TestOnX11.h"

namespace {

// The window manager treats the form as it does all others.
class RibbonFormOnX11Test : public TestOnX11 {
 protected:
  RibbonFormOnX11Test() : TestOnX11(RibbonUnits()) {
    form = New<TdxRibbonHostForm>(&TdxRibbonHostForm::CreateNew, Application());
    form->SetBounds(100, 100, 400, 250);
    form->Constraints()->SetMinWidth(300);
    ribbon = New<TCaptionRibbon>(form);
    form->Show();
    Wait();
    place = Place();
  }

  // The window manager takes the mouse over before it moves.
  void Drag(TPoint from, TPoint to) {
    Do(To(from) + " mousedown 1 " + To({from.X + 6, from.Y + 6}));
    Do(To(to));
    Do("mouseup 1");
  }
  TRect Place() { return GetWindowRect(form->WindowHandle()); }
  std::string At(int x, int y) {
    return To({Place().Left + x, Place().Top + y});
  }

  TdxRibbonHostForm* form = nullptr;
  TCaptionRibbon* ribbon = nullptr;
  TRect place;
};

TEST_F(RibbonFormOnX11Test, IsMovedAndSized) {
  Drag({place.Left + 150, place.Top + 15}, {place.Left + 250, place.Top + 75});
  OffsetRect(place, 100, 60);
  EXPECT_EQ(Place(), place);
  // The last pixels of a round corner are not the form's.
  Drag({place.Right - 3, place.Bottom - 3}, {place.Right + 47, place.Bottom + 27});
  place.Right += 50;
  place.Bottom += 30;
  EXPECT_EQ(Place(), place);
  Drag({place.Left + 1, place.Top + 100}, {place.Right, place.Top + 100});
  EXPECT_EQ(Place(), (TRect{place.Right - 300, place.Top, place.Right, place.Bottom}));
}

TEST_F(RibbonFormOnX11Test, IsMaximizedMinimizedAndClosed) {
  Do(At(150, 15) + " click --repeat 2 --delay 60 1");
  EXPECT_TRUE(WaitFor([&] { return form->WindowState() == wsMaximized; }));
  Wait();
  EXPECT_EQ(form->ClientWidth(), 800);
  EXPECT_EQ(form->ClientHeight(), 600);
  Do(At(150, 15) + " sleep 0.6 click --repeat 2 --delay 60 1");
  EXPECT_TRUE(WaitFor([&] { return form->WindowState() == wsNormal; }));
  Wait();
  EXPECT_EQ(Place(), place);
  const auto press = [&](TdxCaptionButtonKind kind) {
    const TRect& button = ribbon->Helper->ButtonBounds(kind);
    Do(At(button.Left + 10, button.Top + 6) + " click 1");
  };
  press(cbkMinimize);
  EXPECT_TRUE(WaitFor([&] { return form->WindowState() == wsMinimized; }));
  form->SetWindowState(wsNormal);
  Wait();
  EXPECT_EQ(Place(), place);
  press(cbkClose);
  EXPECT_TRUE(WaitFor([&] { return !form->Visible(); }));
}

// Taking the frame over, or giving it back, leaves the window where it is.
TEST_F(RibbonFormOnX11Test, TheFrameChangesHands) {
  ribbon->SetSupportNonClientDrawing(false);
  Wait();
  const TPoint origin = form->ClientOrigin();
  EXPECT_GT(origin.Y, Place().Top + 10);
  ribbon->SetSupportNonClientDrawing(true);
  Wait();
  EXPECT_EQ(form->ClientOrigin().Y, Place().Top);
  EXPECT_TRUE(form->Active());
}

}  // namespace
