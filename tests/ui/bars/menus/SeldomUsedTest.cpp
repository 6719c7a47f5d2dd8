#include "BarLookups.h"
#include "MenusTest.h"
#include "ReferencePicture.h"

namespace {

// File has two commands that are used all the time, and four that are not.
class SeldomUsedTest : public MenusTest {
 protected:
  void SetUp() override {
    MenusTest::SetUp();
    for (const char* caption : {"&Print", "Pre&view", "&Export"})
      seldom.push_back(AddCommand(file->ItemLinks(), caption));
    for (int i = 0; i < 400; ++i) {
      create->GetLink(0)->RegisterUse(true);
      recent->GetLink(0)->RegisterUse(true);
    }
  }
  TdxBarSubMenuControl* Menu() {
    return static_cast<TdxBarSubMenuControl*>(file->ItemLinks()->BarControl());
  }
  int Shown() { return file->ItemLinks()->VisibleItemCount(); }
  TPoint Mark() {
    const TRect rect = Menu()->GetMarkRect();
    return Menu()->ClientToScreen({(rect.Left + rect.Right) / 2, (rect.Top + rect.Bottom) / 2});
  }
  void Rest(int milliseconds) {
    display().Advance(milliseconds);
    Application()->ProcessMessages();
  }

  std::vector<TdxBarButton*> seldom;
};

TEST_F(SeldomUsedTest, IsHiddenUntilTheUserWantsIt) {
  bar->SetIsMainMenu(true);
  Click(file);
  ASSERT_EQ(Shown(), 2);
  const TPoint place{Menu()->Left(), Menu()->Top()};
  EXPECT_TRUE(MatchesPicture(Picture(Menu()), "ui/bars/menus/collapsed.png"));
  ClickAt(Mark());
  ASSERT_EQ(Shown(), 6);
  EXPECT_EQ(place, (TPoint{Menu()->Left(), Menu()->Top()}));
  EXPECT_TRUE(MatchesPicture(Picture(Menu()), "ui/bars/menus/expanded.png"));
  Press("<esc>");
  Rest(1000);
  // Until the bar is left, too.
  Press("<alt><down><^down><esc><down>");
  EXPECT_EQ(Shown(), 6);
  Press("<esc><esc>");
  Rest(1000);
  Click(file);
  EXPECT_EQ(Shown(), 2);
}

TEST_F(SeldomUsedTest, ComesByKeysByLettersAndByWaiting) {
  const auto reopen = [this] {
    CloseActiveBarControl();
    Rest(1000);
    Click(file);
    ASSERT_EQ(Shown(), 2);
  };
  reopen();
  Press("<^down>");
  EXPECT_EQ(Shown(), 6);
  reopen();
  Press("<down><down><down>");
  EXPECT_EQ(Shown(), 6) << "past the last entry";
  reopen();
  Rest(3900);
  EXPECT_EQ(Shown(), 2);
  Rest(200);
  EXPECT_EQ(Shown(), 6);
  manager->SetShowFullMenusAfterDelay(false);
  reopen();
  Rest(10'000);
  EXPECT_EQ(Shown(), 2);
  Press("v");
  EXPECT_EQ(clicked, "Pre&view");
}

// --- A menu that becomes a toolbar ---

TEST_F(MenusTest, IsDraggedOffAndBack) {
  TdxBar* torn = manager->Bars()->Add();
  torn->SetCaption("Torn off");
  AddCommand(torn->ItemLinks(), "&New");
  file->SetDetachable(true);
  file->SetDetachingBar(torn->PositionInCollection());
  const auto grab = [&] {
    auto* menu = static_cast<TdxBarSubMenuControl*>(file->ItemLinks()->BarControl());
    const TRect caption = menu->DetachCaptionRect();
    const TPoint point = menu->ClientToScreen(
        {(caption.Left + caption.Right) / 2, (caption.Top + caption.Bottom) / 2});
    MoveTo(point - TPoint{5, 0});  // a menu that opens under a mouse at rest waits for it
    MoveTo(point);
    EXPECT_TRUE(menu->IsDetachCaptionSelected());
    return point;
  };
  const auto move = [&](TPoint point) {
    display().WhenIdle([this, point] { display().MoveMouse(point); });
  };
  Click(file);
  EXPECT_TRUE(
      MatchesPicture(Picture(file->ItemLinks()->BarControl()), "ui/bars/menus/detachable.png"));
  const TPoint home = grab();
  move({600, 400});
  move({620, 420});
  move(home);
  display().PressButton();
  Application()->ProcessMessages();
  EXPECT_FALSE(torn->Visible());
  EXPECT_TRUE(IsOpen(file));
  Release();
  display().Advance(1000);  // the next press makes no double click

  grab();
  move({600, 400});
  move({620, 420});
  display().WhenIdle([this] { display().ReleaseButton(); });
  display().PressButton();
  Application()->ProcessMessages();
  ASSERT_TRUE(torn->Visible());
  EXPECT_FALSE(IsOpen(file));
  EXPECT_FALSE(torn->IsDocked());
  EXPECT_TRUE(PtInRect(GetWindowRect(torn->Control()->WindowHandle()), {620, 420}));
}

}  // namespace
