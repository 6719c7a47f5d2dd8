#include "BarLookups.h"
#include "BarsTest.h"
#include "ReferencePicture.h"
#include "TdxBarPainter.h"
#include "TdxBars.h"
#include "TdxDockControl.h"

namespace {

// Beside its form a bar of six buttons floats.
class FloatingBarTest : public BarsTest {
 protected:
  void SetUp() override {
    BarsTest::SetUp();
    bar = manager->Bars()->Add();
    bar->SetCaption("Standard");
    for (int i = 0; i < 6; ++i) Add(bar, "Button " + std::to_string(i));
    bar->ItemLinks()->Item(2)->SetBeginGroup(true);
    bar->SetFloatLeft(kLeft);
    bar->SetFloatTop(kTop);
    bar->SetVisible(true);
  }
  HWND Window() { return bar->Control()->WindowHandle(); }
  TRect Place() { return GetWindowRect(Window()); }
  bool IsShown() { return IsWindowVisible(Window()); }
  TPoint CloseButton() {
    const TRect button = bar->Control()->GetPainter()->GetCloseButtonRect(bar->Control());
    return {Place().Left + (button.Left + button.Right) / 2,
            Place().Top + (button.Top + button.Bottom) / 2};
  }
  TPoint Caption() { return {Place().Left + 30, Place().Top + 10}; }

  // On a frame it has a loop of its own: all that the hand does waits for it.
  void DragFrame(TPoint from, int dx, int dy) {
    display().Advance(1000);
    display().MoveMouse(from);
    display().PressButton();
    display().MoveMouse({from.X + dx, from.Y + dy});
    display().ReleaseButton();
    Application()->ProcessMessages();
  }

  static constexpr int kLeft = 110;
  static constexpr int kTop = 200;
  TdxBar* bar = nullptr;
};

TEST_F(FloatingBarTest, IsSizedFromOneArrangementToTheNext) {
  const TRect start = Place();
  DragFrame({start.Right - 1, start.Top + 30}, -10, 0);
  const TRect two = Place();
  EXPECT_LT(two.Right, start.Right - 10);
  EXPECT_GT(two.Bottom, start.Bottom);
  DragFrame({two.Left + 30, two.Bottom - 1}, 0, 5);
  const TRect three = Place();
  EXPECT_LT(three.Width(), two.Width());
  EXPECT_GT(three.Height(), two.Height() + 5);
  DragFrame({three.Right - 1, three.Top + 30}, 180, 0);
  EXPECT_EQ(Place(), start);
  EXPECT_EQ(bar->FloatClientWidth(), bar->Control()->ClientWidth());
  // As narrow as its widest item, or its caption.
  DragFrame({start.Left, start.Top + 30}, 330, 0);
  EXPECT_EQ(bar->Control()->ClientWidth(), bar->Control()->GetMinWidth(dsNone));
  EXPECT_EQ(Place().Right, start.Right);
}

TEST_F(FloatingBarTest, ClosesOnItsButton) {
  std::string closed;
  struct Closed : TObject {
    void Add(TdxBarManager*, TdxBar* bar) { *names += bar->Caption(); }
    std::string* names = nullptr;
  };
  const Owned<Closed> listener(New<Closed>());
  listener->names = &closed;
  manager->OnBarClose = TdxBarEvent::Of<&Closed::Add>(listener.get());
  AddBar("Other");  // the last one that is seen would stay
  MoveTo(CloseButton());
  EXPECT_EQ(bar->Control()->CloseButtonState(), bbHot);
  // Released elsewhere, it does nothing.
  DragFrame(CloseButton(), -40, 0);
  EXPECT_TRUE(bar->Visible());
  MoveTo(TPoint{5, 5});
  display().Advance(1000);
  Application()->ProcessMessages();
  EXPECT_EQ(bar->Control()->CloseButtonState(), bbNormal);
  ClickAt(CloseButton());
  EXPECT_FALSE(bar->Visible());
  EXPECT_EQ(closed, "Standard");
}

TEST_F(FloatingBarTest, ADoubleClickDocksItAndBack) {
  const TRect place = Place();
  display().DoubleClick(Caption());
  Application()->ProcessMessages();
  EXPECT_EQ(bar->DockingStyle(), dsTop);
  EXPECT_EQ(bar->Control()->Parent(), manager->Bars()->EdgeDock(dsTop));
  display().Advance(1000);
  display().DoubleClick({Place().Left + 4, Place().Top + 8});
  Application()->ProcessMessages();
  EXPECT_FALSE(bar->IsDocked());
  EXPECT_EQ(Place(), place);
  EXPECT_TRUE(IsShown());
}

TEST_F(FloatingBarTest, FirstFloatsBelowTheMouse) {
  TdxBar* other = AddBar("Other");
  Add(other, "Other");
  const TRect docked = GetWindowRect(other->Control()->WindowHandle());
  const TPoint grip{docked.Left + 4, docked.Top + 8};
  display().DoubleClick(grip);
  Application()->ProcessMessages();
  EXPECT_FALSE(other->IsDocked());
  display().Advance(1000);
  display().DoubleClick(grip);
  Application()->ProcessMessages();
  EXPECT_TRUE(other->IsDocked()) << "and goes back at the same place";
}

TEST_F(FloatingBarTest, ItsCaptionHasTheMenuOfToolbars) {
  const auto opens = [&](TPoint point) {
    display().Advance(1000);
    display().Click(point, 2);
    Application()->ProcessMessages();
    TCustomdxBarControl* menu = GetActiveBarControl();
    const bool isOpen = menu && menu->GetKind() == bkSubMenu;
    Press("<esc>");
    return isOpen;
  };
  EXPECT_TRUE(opens(Caption()));
  bar->SetDockingStyle(dsTop);
  EXPECT_TRUE(opens({Place().Left + 4, Place().Top + 8})) << "on its grip";
  EXPECT_FALSE(GetActiveBarControl());
}

TEST_F(FloatingBarTest, ComesIntoARowOfItsOwnAtFirst) {
  TdxBar* other = AddBar("Other");
  Add(other, "Other");
  display().DoubleClick(Caption());
  Application()->ProcessMessages();
  EXPECT_EQ(bar->DockingStyle(), dsTop);
  EXPECT_EQ(bar->Row(), other->Row() + 1);
}

TEST_F(FloatingBarTest, HasItsMarkInTheCaption) {
  const auto clickMark = [this] {
    const TRect mark = bar->Control()->GetMarkRectOnScreen();
    display().Advance(1000);
    ClickAt({(mark.Left + mark.Right) / 2, (mark.Top + mark.Bottom) / 2});
  };
  clickMark();
  ASSERT_TRUE(bar->Control()->ChildBar());
  EXPECT_EQ(bar->Control()->ChildBar()->ItemLinks()->VisibleItemCount(), 1);
  EXPECT_LT(bar->Control()->ChildBar()->Height(), bar->Control()->Height()) << "no caption";
  clickMark();
  EXPECT_FALSE(bar->Control()->ChildBar());
  EXPECT_FALSE(bar->IsDocked());
  bar->SetAllowQuickCustomizing(false);
  EXPECT_FALSE(bar->Control()->HasMark());
}

TEST_F(FloatingBarTest, ShowsAtOnceWhatItsManagerSays) {
  display().LeaveProgram();
  Application()->ProcessMessages();
  EXPECT_FALSE(IsShown());
  manager->SetHideFloatingBarsWhenInactive(false);
  EXPECT_TRUE(IsShown());
  manager->SetHideFloatingBarsWhenInactive(true);
  EXPECT_FALSE(IsShown());
}

TEST_F(FloatingBarTest, HidesWithItsProgramAndStaysOnTheScreen) {
  EXPECT_TRUE(IsShown());
  display().LeaveProgram();
  Application()->ProcessMessages();
  EXPECT_FALSE(IsShown());
  Click(form);
  EXPECT_TRUE(IsShown());
  form->Hide();
  EXPECT_FALSE(IsShown());
  form->Show();
  EXPECT_TRUE(IsShown());
  bar->SetFloatLeft(-5000);
  EXPECT_EQ(Place().Left, 0);
  EXPECT_EQ(Place().Top, kTop);
}

TEST_F(FloatingBarTest, ANewNameIsPaintedAtOnce) {
  const auto caption = [this] {
    Application()->ProcessMessages();
    const PixelImage screen = display().Screen();
    return std::vector(screen.Row(Caption().Y) + Place().Left,
                       screen.Row(Caption().Y) + Place().Right);
  };
  const auto before = caption();
  bar->SetCaption("WWWW");
  EXPECT_NE(caption(), before);
}

TEST_F(FloatingBarTest, ShowsItsFrameInEachLook) {
  AddBar("Other");  // else it has no cross
  bar->SetFloatClientWidth(150);
  std::vector<PixelImage> pictures;
  for (const TdxBarManagerStyle style : {bmsXP, bmsStandard, bmsEnhanced, bmsFlat, bmsOffice11}) {
    manager->SetStyle(style);
    MoveTo(CloseButton());
    Application()->ProcessMessages();
    const TRect place = Place();
    const PixelImage screen = display().Screen();
    PixelImage picture(220, 140);
    for (int y = 0; y < picture.height; ++y)
      std::copy_n(screen.Row(place.Top - 10 + y) + place.Left - 10, picture.width, picture.Row(y));
    pictures.push_back(std::move(picture));
  }
  PixelImage sheet(660, 280);
  for (std::size_t i = 0; i < pictures.size(); ++i)
    for (int y = 0; y < 140; ++y)
      std::copy_n(pictures[i].Row(y), 220,
                  sheet.Row(static_cast<int>(i / 3) * 140 + y) + i % 3 * 220);
  for (std::uint32_t& pixel : sheet.pixels) pixel |= 0xFF000000;
  EXPECT_TRUE(MatchesPicture(sheet, "ui/bars/toolbars/floating.png"));
}

}  // namespace
