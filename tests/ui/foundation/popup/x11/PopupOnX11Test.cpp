#include "DesktopTest.h"
#include "FoundationUnits.h"
#include "Input.h"
#include "TApplication.h"
#include "TPicker.h"
#include "TestDesktop.h"
#include "WaitFor.h"

namespace {

// The list of a picker on a real X server with a window manager, worked by real input.
class PopupOnX11Test : public testing::Test {
 protected:
  PopupOnX11Test() {
    std::string error;
    OpenDisplay(MakeX11Display(error));
    units_ = std::make_unique<UnitRun>(FoundationUnits());
    form = New<TForm>(Application());
    form->SetBounds(100, 100, 300, 200);
    picker = New<TPicker>(form);
    picker->SetParent(form);
    popup = picker->popup;
    popup->ModalLoop = false;
    form->Show();
    EXPECT_TRUE(WaitFor([&] { return form->Active(); }));
  }
  ~PopupOnX11Test() override {
    Free(form);
    units_.reset();
    CloseDisplay();
  }

  static void Click(TPoint point) {
    Shell("xdotool mousemove " + std::to_string(point.X) + " " + std::to_string(point.Y) +
          " click 1");
  }
  void Open() {
    Click(picker->ClientToScreen({20, 10}));
    ASSERT_TRUE(WaitFor([&] { return popup->IsOpen() && popup->list->Focused(); }));
  }
  bool HasClosed() {
    return WaitFor([&] { return !popup->IsOpen(); }) && !popup->Visible();
  }

  TestDesktop desktop;
  TForm* form = nullptr;
  TPicker* picker = nullptr;
  TListPopup* popup = nullptr;

 private:
  std::unique_ptr<UnitRun> units_;
};

TEST_F(PopupOnX11Test, IsSearchedAndScrolled) {
  Open();
  Shell("xdotool type hot");
  EXPECT_TRUE(WaitFor([&] { return popup->list->ItemIndex() == 6; }));
  const TPoint row = popup->list->ClientToScreen({20, 30});
  Shell("xdotool mousemove " + std::to_string(row.X) + " " + std::to_string(row.Y) + " click 5");
  EXPECT_TRUE(WaitFor([&] { return popup->list->TopIndex() > 0; }));
  EXPECT_TRUE(popup->IsOpen());
  Shell("xdotool key Escape");
  EXPECT_TRUE(HasClosed());
  EXPECT_TRUE(picker->Focused());
}

TEST_F(PopupOnX11Test, ClosesWhenTheUserTurnsToSomethingElse) {
  Open();
  Click(form->ClientToScreen({280, 180}));
  EXPECT_TRUE(HasClosed()) << "a press beside it";

  Open();
  Shell("xdotool getactivewindow windowmove 150 130");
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
  desktop.Settle(*GetDisplay(), &HandleWaitingMessages);
  EXPECT_TRUE(active());
  EXPECT_FALSE(GetForegroundWindow());
  EXPECT_EQ(picker->opened, 4);
  EXPECT_EQ(picker->closed, 4);
}

}  // namespace
