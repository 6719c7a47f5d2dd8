#include "DesktopTest.h"
#include "RibbonUnits.h"
#include "TCaptionRibbon.h"
#include "TestOnX11.h"

namespace {

// The window manager treats the form as it does all others.
class RibbonFormOnX11Test : public TestOnX11 {
 protected:
  RibbonFormOnX11Test() : TestOnX11(RibbonUnits()) { Open(); }
  void Open() {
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
  std::string At(int x, int y) { return To({Place().Left + x, Place().Top + y}); }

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

TEST_F(RibbonFormOnX11Test, ComesBackFromTheTaskbarMaximized) {
  form->SetCaption("Maximized");
  form->SetWindowState(wsMaximized);
  EXPECT_TRUE(WaitFor([&] { return form->ClientWidth() == 800; }));
  const TRect& button = ribbon->Helper->ButtonBounds(cbkMinimize);
  Do(At(button.Left + 10, button.Top + 6) + " click 1");
  EXPECT_TRUE(WaitFor([&] { return form->WindowState() == wsMinimized; }));
  Do("search --name '^Maximized$' windowactivate");
  EXPECT_TRUE(WaitFor([&] { return form->WindowState() != wsMinimized; }));
  EXPECT_EQ(form->WindowState(), wsMaximized);
}

// A maximized form that was hidden knows where it stood.
TEST_F(RibbonFormOnX11Test, IsHiddenWhileMaximized) {
  const TSize client{form->ClientWidth(), form->ClientHeight()};
  for (const TWindowState next : {wsMaximized, wsNormal}) {
    SCOPED_TRACE(static_cast<int>(next));
    form->SetWindowState(wsMaximized);
    EXPECT_TRUE(WaitFor([&] { return form->ClientWidth() == 800; }));
    form->Hide();
    form->SetWindowState(next);
    Wait();
    form->Show();
    Wait();
    EXPECT_EQ(form->WindowState(), next);
    if (next == wsMaximized) EXPECT_EQ(Place(), Bounds(0, 0, 800, 600));
    form->SetWindowState(wsNormal);
    Wait();
    EXPECT_EQ(Place(), place);
    EXPECT_EQ((TSize{form->ClientWidth(), form->ClientHeight()}), client);
  }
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

// Where each of the program's pixels is shown as four.
class FineRibbonFormTest : public RibbonFormOnX11Test {
 protected:
  FineRibbonFormTest() {
    Free(form);
    CloseDisplay();
    ::Display* const display = desktop.Connection().Get();
    const std::string settings = "Xft.dpi:\t192\n";
    XChangeProperty(display, desktop.Connection().Root(), XA_RESOURCE_MANAGER, XA_STRING, 8,
                    PropModeReplace, reinterpret_cast<const unsigned char*>(settings.data()),
                    static_cast<int>(settings.size()));
    XSync(display, 0);
    std::string error;
    OpenDisplay(MakeX11Display(error));
    Open();
  }
  std::string Fine(int x, int y) { return To({2 * (Place().Left + x), 2 * (Place().Top + y)}); }
};

TEST_F(FineRibbonFormTest, IsMovedSizedMaximizedAndClosed) {
  form->Constraints()->SetMinWidth(0);
  form->SetBounds(20, 20, 300, 200);
  Wait();
  ASSERT_EQ(GetDisplay()->Monitors()[0].bounds, Bounds(0, 0, 400, 300));
  place = Place();
  Do(Fine(120, 15) + " mousedown 1 " + Fine(125, 20));
  Do(Fine(150, 45));
  Do("mouseup 1");
  OffsetRect(place, 30, 30);
  EXPECT_EQ(Place(), place);
  Do(Fine(297, 197) + " mousedown 1 " + Fine(303, 203));
  Do("mousemove " + std::to_string(2 * (place.Right + 17)) + " " +
     std::to_string(2 * (place.Bottom + 7)));
  Do("mouseup 1");
  place.Right += 20;
  place.Bottom += 10;
  EXPECT_EQ(Place(), place);
  const auto press = [&](TdxCaptionButtonKind kind) {
    const TRect& button = ribbon->Helper->ButtonBounds(kind);
    Do(Fine(button.Left + 10, button.Top + 6) + " click 1");
  };
  press(cbkMaximize);
  EXPECT_TRUE(WaitFor([&] { return form->WindowState() == wsMaximized; }));
  Wait();
  EXPECT_EQ(form->ClientWidth(), 400);
  press(cbkMaximize);
  EXPECT_TRUE(WaitFor([&] { return form->WindowState() == wsNormal; }));
  Wait();
  EXPECT_EQ(Place(), place);
  press(cbkClose);
  EXPECT_TRUE(WaitFor([&] { return !form->Visible(); }));
}

// A program's full screen, and back.
TEST_F(RibbonFormOnX11Test, FillsTheScreenWithoutABorder) {
  form->SetBorderStyle(bsNone);
  form->SetWindowState(wsMaximized);
  EXPECT_TRUE(WaitFor([&] {
    Wait();
    return form->ClientWidth() == 800 && form->ClientHeight() == 600;
  }));
  form->SetWindowState(wsNormal);
  form->SetBorderStyle(bsSizeable);
  Wait();
  EXPECT_EQ(Place(), place);
  EXPECT_EQ(form->ClientOrigin().Y, Place().Top);
}

}  // namespace
