#include "DesktopTest.h"
#include "FoundationUnits.h"
#include "Input.h"
#include "TPicker.h"
#include "TestOnX11.h"

namespace {

// The list of a picker on a real X server with a window manager, worked by real input.
class PopupOnX11Test : public TestOnX11 {
 protected:
  PopupOnX11Test() : TestOnX11(FoundationUnits()) {
    form = New<TForm>(Application());
    form->SetBounds(100, 100, 300, 200);
    picker = New<TPicker>(form);
    picker->SetParent(form);
    popup = picker->popup;
    popup->ModalLoop = false;
    form->Show();
    EXPECT_TRUE(WaitFor([&] { return form->Active(); }));
  }

  static void Click(TPoint point) {
    Hand(To(point) + "click 1");
  }
  void Open() {
    Click(picker->ClientToScreen({20, 10}));
    ASSERT_TRUE(WaitFor([&] { return popup->IsOpen() && popup->list->Focused(); }));
  }
  bool HasClosed() {
    return WaitFor([&] { return !popup->IsOpen(); }) && !popup->Visible();
  }

  TForm* form = nullptr;
  TPicker* picker = nullptr;
  TListPopup* popup = nullptr;
};

TEST_F(PopupOnX11Test, IsSearchedAndScrolled) {
  Open();
  Hand("type hot");
  EXPECT_TRUE(WaitFor([&] { return popup->list->ItemIndex() == 6; }));
  const TPoint row = popup->list->ClientToScreen({20, 30});
  Hand(To(row) + "click 5");
  EXPECT_TRUE(WaitFor([&] { return popup->list->TopIndex() > 0; }));
  EXPECT_TRUE(popup->IsOpen());
  Hand("key Escape");
  EXPECT_TRUE(HasClosed());
  EXPECT_TRUE(picker->Focused());
}

TEST_F(PopupOnX11Test, ClosesWhenTheUserTurnsToSomethingElse) {
  Open();
  Click(form->ClientToScreen({280, 180}));
  EXPECT_TRUE(HasClosed()) << "a press beside it";

  Open();
  Hand("getactivewindow windowmove 150 130");
  EXPECT_TRUE(HasClosed()) << "a move of the form";

  Open();
  Click({700, 550});
  EXPECT_TRUE(HasClosed()) << "a press on the desktop";

  Open();
  const ::Window window = desktop.ShowOtherProgram();
  EXPECT_TRUE(HasClosed()) << "another program";
  // Which keeps the keyboard.
  X11Connection& other = desktop.Connection();
  const auto active = [&] {
    return other.Numbers(other.Root(), "_NET_ACTIVE_WINDOW", XA_WINDOW) ==
           std::vector<long>{static_cast<long>(window)};
  };
  EXPECT_TRUE(WaitFor(active));
  Wait();
  EXPECT_TRUE(active());
  EXPECT_FALSE(GetForegroundWindow());
  EXPECT_EQ(picker->opened, 4);
  EXPECT_EQ(picker->closed, 4);
}

}  // namespace
