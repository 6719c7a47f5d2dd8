#include "BarLookups.h"
#include "BarsTest.h"
#include "Input.h"
#include "ReferencePicture.h"
#include "TBitmap.h"
#include "TCanvas.h"
#include "TTimer.h"
#include "TdxBarBackgrounds.h"
#include "TdxBars.h"
#include "TdxDockControl.h"

namespace {

struct Remover : TObject {
  void Remove(TdxBarManager*, TdxBar* bar) { form ? Free(form) : Free(bar); }
  TForm* form = nullptr;
};

// Two bars in two rows at the top.
class BarDragTest : public BarsTest {
 protected:
  void SetUp() override {
    BarsTest::SetUp();
    for (const char* caption : {"One", "Two"}) {
      TdxBar* bar = AddBar(caption);
      Add(bar, caption);
      (one ? two : one) = bar;
    }
  }
  TRect Place(TdxBar* bar) { return GetWindowRect(bar->Control()->WindowHandle()); }
  TPoint Grip(TdxBar* bar) {
    const TRect rect = Place(bar);
    return {rect.Left + 5, rect.Top + 5};
  }
  // The drag has a loop of its own: all that the hand does waits for it.
  void DragBy(TdxBar* bar, int dx, int dy) {
    const TPoint from = Grip(bar);
    DragTo(bar, {from.X + dx, from.Y + dy});
  }
  void DragTo(TdxBar* bar, TPoint to) {
    display().Advance(1000);
    display().MoveMouse(Grip(bar));
    display().PressButton();
    display().MoveMouse(to);
    display().ReleaseButton();
    Application()->ProcessMessages();
  }
  void DragAndEscape(TdxBar* bar, int dx, int dy) {
    const TPoint from = Grip(bar);
    display().MoveMouse(from);
    display().PressButton();
    display().MoveMouse({from.X + dx, from.Y + dy});
    display().WhenIdle([this] {
      display().Advance(1000);
      display().TypeKey(VK_ESCAPE);
    });
    Application()->ProcessMessages();
    display().ReleaseButton();
    Application()->ProcessMessages();
  }
  // Rests at each of the places.
  void DragThrough(TdxBar* bar, const std::vector<TPoint>& places) {
    const Owned<TTimer> hand(New<TTimer>(nullptr));
    hand->SetInterval(100);
    hand->OnTimer = Do([&, next = std::size_t{0}](TObject*) mutable {
      next < places.size() ? display().MoveMouse(places[next++]) : display().ReleaseButton();
    });
    display().Advance(1000);
    display().MoveMouse(Grip(bar));
    display().PressButton();
    Application()->ProcessMessages();
  }
  // In small steps, as a hand does it; answers where the bar was on its way.
  std::vector<int> TopsOnTheWay(TdxBar* bar, int distance) {
    const TPoint from = Grip(bar);
    const int origin = form->ClientOrigin().Y;
    std::vector<int> tops{Place(bar).Top - origin};
    int moved = 0;
    const Owned<TTimer> hand(New<TTimer>(nullptr));
    hand->SetInterval(1);
    hand->OnTimer = Do([&](TObject*) {
      if (const int top = Place(bar).Top - origin; top != tops.back()) tops.push_back(top);
      if (moved == distance) {
        display().ReleaseButton();
        return hand->SetEnabled(false);
      }
      moved += distance > 0 ? 1 : -1;
      display().MoveMouse({from.X, from.Y + moved});
    });
    display().Advance(1000);
    display().MoveMouse(from);
    display().PressButton();
    Application()->ProcessMessages();
    return tops;
  }
  TdxBar* one = nullptr;
  TdxBar* two = nullptr;
};

TEST_F(BarDragTest, WhileCustomizedABarHangsByItsEmptyGround) {
  one->SetUseRestSpace(true);
  manager->Customizing(true);
  const TRect place = Place(one);
  display().Advance(1000);
  display().MoveMouse({place.Right - 60, (place.Top + place.Bottom) / 2});
  display().PressButton();
  display().MoveMouse({place.Right - 60, place.Bottom + 150});
  display().ReleaseButton();
  Application()->ProcessMessages();
  EXPECT_EQ(one->DockingStyle(), dsNone);
  manager->Customizing(false);
}

TEST_F(BarDragTest, EscTakesItBack) {
  for (const TdxBarDockingStyle start : {dsTop, dsNone}) {
    one->SetDockingStyle(start);
    Application()->ProcessMessages();
    const TRect places[] = {Place(one), Place(two)};
    for (const TPoint way : {TPoint{100, 0}, TPoint{20, places[0].Height()}, TPoint{100, 200}}) {
      SCOPED_TRACE(std::to_string(start) + " by " + std::to_string(way.X));
      DragAndEscape(one, way.X, way.Y);
      EXPECT_EQ(one->DockingStyle(), start);
      EXPECT_EQ(Place(one), places[0]);
      EXPECT_EQ(Place(two), places[1]);
    }
  }
}

// What is stored of it puts it there again at the next start.
TEST_F(BarDragTest, EscLeavesTheNeighbourInTheirRow) {
  two->SetRow(0);
  ASSERT_EQ(Place(one).Top, Place(two).Top);
  DragAndEscape(one, 0, Place(one).Height());
  EXPECT_EQ(Place(one).Top, Place(two).Top);
  EXPECT_FALSE(two->OneOnRow());
}

TEST_F(BarDragTest, GoesAlongItsRowAndToOthers) {
  const int height = Place(one).Height();
  ASSERT_EQ(Place(two).Top, Place(one).Top + height);
  MoveTo(Grip(two));
  EXPECT_EQ(GetCursor(), LoadCursor(IDC_SIZEALL));
  DragBy(two, 100, 0);
  EXPECT_EQ(Place(two).Left, Place(one).Left + 100);
  DragBy(two, 20, -height);
  EXPECT_EQ(Place(two).Top, Place(one).Top);
  EXPECT_EQ(Place(two).Left, Place(one).Left + 120);
  EXPECT_EQ(manager->Bars()->EdgeDock(dsTop)->Height(), height);
  DragBy(one, 0, height);
  EXPECT_EQ(Place(one).Top, Place(two).Top + height);
  EXPECT_EQ(one->Row(), 1);
  EXPECT_TRUE(one->OneOnRow());
}

TEST_F(BarDragTest, GoesToOtherEdges) {
  const TPoint corner = form->ClientToScreen({0, 0});
  DragTo(one, {corner.X + 5, corner.Y + 200});
  EXPECT_EQ(one->DockingStyle(), dsLeft);
  EXPECT_GT(Place(one).Top, corner.Y + 150);
  DragTo(one, {corner.X + 200, corner.Y + 295});
  EXPECT_EQ(one->DockingStyle(), dsBottom);
  EXPECT_EQ(Place(one).Bottom, corner.Y + 300);
  one->SetNotDocking({dsRight});
  DragTo(one, {corner.X + 395, corner.Y + 150});
  EXPECT_EQ(one->DockingStyle(), dsNone);
}

TEST_F(BarDragTest, LeavesItsDockAndComesBackInOneDrag) {
  const TPoint from = Grip(one);
  const TPoint away{from.X + 150, from.Y + 150};
  std::vector<std::function<void()>> steps = {
      [&] { display().MoveMouse(away); },
      [&] {
        EXPECT_FALSE(one->IsDocked());
        EXPECT_TRUE(PtInRect(Place(one), away));
        EXPECT_TRUE(IsWindowVisible(one->Control()->WindowHandle()));
        display().MoveMouse({away.X + 20, away.Y + 30});
      },
      [&] {
        EXPECT_TRUE(PtInRect(Place(one), {away.X + 20, away.Y + 30}));
        // No dock takes it while Ctrl is held.
        display().PressKey(VK_CONTROL);
        display().MoveMouse(from);
      },
      [&] { EXPECT_FALSE(one->IsDocked()); },
      [&] { display().ReleaseKey(VK_CONTROL); },
      [&] { EXPECT_EQ(one->DockingStyle(), dsTop); },
      [&] { display().ReleaseButton(); }};
  const Owned<TTimer> hand(New<TTimer>(nullptr));
  hand->SetInterval(100);
  hand->OnTimer = Do([&, next = std::size_t{0}](TObject*) mutable {
    if (next < steps.size()) steps[next++]();
  });
  display().Advance(1000);
  display().MoveMouse(from);
  display().PressButton();
  Application()->ProcessMessages();
  EXPECT_FALSE(GetCapture());
  EXPECT_EQ(one->DockingStyle(), dsTop);
}

// A double click on the caption brings it back to where it was docked last.
TEST_F(BarDragTest, ADockThatADragOnlyPassesIsNoHome) {
  const TPoint corner = form->ClientToScreen({0, 0});
  const TRect home = Place(two);
  DragThrough(two, {{corner.X + 5, corner.Y + 150}, {corner.X + 200, corner.Y + 150}});
  ASSERT_FALSE(two->IsDocked());
  two->Control()->ToggleDocking();
  EXPECT_EQ(two->DockingStyle(), dsTop);
  EXPECT_EQ(Place(two), home);
  DragThrough(two, {{corner.X + 200, corner.Y + 150}, {corner.X + 5, corner.Y + 150}});
  EXPECT_EQ(two->DockedDockingStyle(), dsLeft);
}

TEST_F(BarDragTest, ADoubleClickBringsItBackToARowOfItsOwn) {
  const TPoint beside = form->ClientToScreen({150, 150});
  for (TdxBar* bar : {one, two}) {
    const TRect home = Place(bar);
    bar->Control()->ToggleDocking();
    ASSERT_FALSE(bar->IsDocked());
    bar->Control()->ToggleDocking();
    EXPECT_EQ(Place(bar), home);
    DragTo(bar, beside);
    ASSERT_FALSE(bar->IsDocked());
    bar->Control()->ToggleDocking();
    EXPECT_EQ(Place(bar), home);
  }
}

TEST_F(BarDragTest, AHiddenBarKeepsItsRow) {
  TdxBar* three = AddBar("Three");
  Add(three, "Three");
  const auto places = [&] { return std::array{Place(one), Place(two), Place(three)}; };
  const int height = Place(one).Height();
  const auto before = places();
  const std::vector<std::vector<TdxBar*>> kCases = {{one},      {two},      {three},
                                                    {one, two}, {two, one}, {three, two, one}};
  for (const auto& hidden : kCases) {
    for (TdxBar* bar : hidden) bar->SetVisible(false);
    EXPECT_EQ(manager->Bars()->EdgeDock(dsTop)->Height(),
              height * (3 - static_cast<int>(hidden.size())))
        << "meanwhile it takes no room";
    for (TdxBar* bar : hidden) bar->SetVisible(true);
    EXPECT_EQ(places(), before);
  }
  // Others move as if it were not there.
  two->SetVisible(false);
  DragBy(one, 0, height + 11);
  EXPECT_EQ(Place(three).Top + height, Place(one).Top);
  two->SetVisible(true);
  EXPECT_EQ(Place(two).Top + height, Place(three).Top);
}

TEST_F(BarDragTest, OnlyADockThatIsSeenTakesBars) {
  auto* dock = New<TdxBarDockControl>(form);
  dock->SetDockAlign(dalNone);
  dock->SetParent(form);
  dock->SetBarManager(manager);
  dock->SetBounds(100, 150, 100, 25);
  dock->SetVisible(false);
  DragTo(one, dock->Parent()->ClientToScreen({150, 160}));
  EXPECT_FALSE(one->IsDocked());
  dock->SetVisible(true);
  one->SetDockControl(dock);
  EXPECT_TRUE(one->Control());
  Free(dock);
  EXPECT_FALSE(one->Visible()) << "nor is it seen without its dock";
  one->SetVisible(true);
  EXPECT_EQ(one->DockingStyle(), dsTop);
  EXPECT_TRUE(IsWindowVisible(one->Control()->WindowHandle()));
}

TEST_F(BarDragTest, TheGroundOfAFormsDockIsClicked) {
  auto* dock = New<TdxBarDockControl>(form);
  dock->SetDockAlign(dalBottom);
  dock->SetParent(form);
  dock->SetBarManager(manager);
  one->SetDockControl(dock);
  Application()->ProcessMessages();
  std::string heard;
  dock->OnClick = Do([&](TObject*) { heard += "click "; });
  dock->OnDblClick = Do([&](TObject*) { heard += "twice "; });
  manager->CanCustomize = false;
  const TPoint ground = dock->ClientToScreen({dock->Width() - 5, dock->Height() / 2});
  display().DoubleClick(ground);
  Application()->ProcessMessages();
  EXPECT_EQ(heard, "click twice click ");
}

TEST_F(BarDragTest, EndsWithItsBarOrItsForm) {
  const TPoint corner = form->ClientToScreen({0, 0});
  const Owned<Remover> remover(New<Remover>());
  manager->OnBarDockingStyleChange = TdxBarEvent::Of<&Remover::Remove>(remover.get());
  DragTo(one, {corner.X + 5, corner.Y + 200});
  EXPECT_EQ(manager->Bars()->ItemCount(), 1);
  EXPECT_FALSE(GetCapture());
  remover->form = form;
  DragTo(two, {corner.X + 5, corner.Y + 200});
  EXPECT_FALSE(remover->form);
  EXPECT_FALSE(GetCapture());
}

TEST_F(BarDragTest, ChangesItsRowOnceOnTheWayPastAnother) {
  const int height = Place(one).Height();
  EXPECT_EQ(TopsOnTheWay(one, 45), (std::vector{0, height}));
  EXPECT_EQ(two->Row(), 0);
  EXPECT_EQ(TopsOnTheWay(one, -45), (std::vector{height, 0}));
  EXPECT_EQ(two->Row(), 1);
}

TEST_F(BarDragTest, APictureLiesBelowAllBarsOfADock) {
  const auto red = MakeOwned<TBitmap>();
  red->SetWidth(8);
  red->SetHeight(8);
  red->Canvas()->Brush()->SetColor(clRed);
  red->Canvas()->FillRect({0, 0, 8, 8});
  TdxDockControl* dock = manager->Bars()->EdgeDock(dsTop);
  const auto isRedAt = [&](TPoint point) {
    Application()->ProcessMessages();
    const TPoint at = dock->ClientToScreen(point);
    return (display().Screen().Row(at.Y)[at.X] & 0xFFFFFF) == 0xFF0000;
  };
  const TPoint onBar{one->Control()->Width() - 1, 2};
  const TPoint beside{one->Control()->Width() + 20, 2};
  EXPECT_FALSE(isRedAt(beside));
  dock->SetBackgroundBitmap(red.get());
  EXPECT_TRUE(isRedAt(beside));
  EXPECT_TRUE(isRedAt(onBar));
  dock->SetBackgroundBitmap(nullptr);
  manager->Backgrounds()->SetBar(red.get());
  EXPECT_TRUE(isRedAt(beside));
  EXPECT_TRUE(isRedAt(onBar));
}

TEST_F(BarDragTest, MenusCloseWhenTheDockOfTheirBarGrows) {
  auto* file = Add<TdxBarSubItem>(two, "&File");
  Add(file, "&New");
  TdxBar* other = AddBar("Three");
  Add(other, "Three");
  other->SetVisible(false);
  Click(file);
  ASSERT_TRUE(IsOpen(file));
  other->SetVisible(true);
  Application()->ProcessMessages();
  EXPECT_FALSE(IsOpen(file)) << "it would hang beside its bar";
}

TEST_F(BarDragTest, ABarForgetsADockThatHasNoManagerYet) {
  TdxBar* waiting = AddBar("Waiting");
  auto* dock = New<TdxDockControl>(form);
  waiting->SetDockedDockControl(dock);
  Free(dock);
  EXPECT_EQ(waiting->DockedDockControl(), nullptr);
}

TEST_F(BarDragTest, ADesignerGetsHoldOfAnEmptyDock) {
  struct TDock : TdxBarDockControl {
    using TdxBarDockControl::SetDesigning;
  };
  auto* dock = New<TDock>(form);
  dock->SetParent(form);
  dock->SetBarManager(manager);
  dock->UpdateDock();
  EXPECT_EQ(dock->Height(), 0);
  dock->SetDesigning(true);
  dock->UpdateDock();
  EXPECT_EQ(dock->Height(), 3);
  dock->SetAllowZeroSizeInDesignTime(true);
  EXPECT_EQ(dock->Height(), 0);
}

TEST_F(BarDragTest, BarsShareARowThatIsTooShort) {
  for (int i = 0; i < 5; ++i) {
    Add(one, "Command " + std::to_string(i));
    Add(two, "Action " + std::to_string(i));
  }
  DragBy(two, 150, -Place(one).Height());
  // What the user sees in the end is what he has chosen.
  EXPECT_EQ(two->DockedLeft(), two->Control()->Left());
  TdxBar* side = AddBar("Side", dsLeft);
  Add(side, "Up");
  Add(side, "Down");
  const TRect mark = one->Control()->GetMarkRectOnScreen();
  ClickAt({(mark.Left + mark.Right) / 2, (mark.Top + mark.Bottom) / 2});
  EXPECT_TRUE(MatchesPicture(Picture(form), "ui/bars/docks/row.png"));
}

TEST_F(BarDragTest, ItsPlaceIsWhereItLies) {
  two->SetRow(0);
  Application()->ProcessMessages();
  EXPECT_GT(two->DockedLeft(), 0);
  EXPECT_EQ(two->DockedLeft(), two->Control()->Left());
}

TEST_F(BarDragTest, TheStyleThatItHasLeavesItInItsDock) {
  auto* dock = New<TdxBarDockControl>(form);
  dock->SetParent(form);
  dock->SetBarManager(manager);
  two->SetDockControl(dock);
  two->SetDockingStyle(dsTop);
  EXPECT_EQ(two->DockControl(), dock);
  DragTo(two, {Place(one).Left + 5, Place(one).Top + 1});
  EXPECT_EQ(two->DockControl(), nullptr);
}

// Else nobody could bring any back, nor run what stands there.
TEST_F(BarDragTest, TheLastBarThatIsSeenStays) {
  const auto choose = [&](TdxBar* bar) {
    display().Click(Grip(bar), 2);
    Application()->ProcessMessages();
    TdxBarItemLinks* entries = GetActiveBarControl()->ItemLinks();
    int entry = 0;
    while (entries->Item(entry)->Caption() != bar->Caption()) ++entry;
    ClickAt(Middle(entries->Item(entry)->Item()));
    Press("<esc>");
  };
  two->SetDockingStyle(dsNone);
  EXPECT_TRUE(two->Control()->HasCloseButton());
  choose(one);
  EXPECT_FALSE(one->Visible());
  EXPECT_FALSE(two->Control()->HasCloseButton());
  choose(two);
  EXPECT_TRUE(two->Visible());
  one->SetVisible(true);
  EXPECT_TRUE(two->Control()->HasCloseButton());
  choose(two);
  EXPECT_FALSE(two->Visible());
}

// --- A row that has become too short for its bars ---

TEST_F(BarDragTest, APressOnAGripMovesNothing) {
  Add(one, "A long caption");
  Add(one, "and another one");
  DragBy(two, 200, -Place(one).Height());
  ASSERT_EQ(Place(two).Top, Place(one).Top);
  for (const auto& change : std::initializer_list<std::function<void()>>{
           [&] { Add(one, "It has grown, by very much"); }, [&] { form->SetClientWidth(250); }}) {
    change();
    Application()->ProcessMessages();
    const TRect places[] = {Place(one), Place(two)};
    for (TdxBar* bar : {one, two})
      for (const int moved : {0, 1}) {
        DragBy(bar, moved, 0);
        EXPECT_LT(Place(one).Left, Place(two).Left) << bar->Caption() << moved;
        if (moved == 0) EXPECT_EQ(Place(two), places[1]);
      }
  }
}

TEST_F(BarDragTest, ABarComesBeforeTheFirstOfItsRow) {
  DragBy(two, 200, -Place(one).Height());
  DragBy(two, Place(one).Left - Place(two).Left - 3, 0);
  EXPECT_LT(Place(two).Left, Place(one).Left);
}

TEST_F(BarDragTest, BarsThatCodePutsSideBySideKeepTheirOrder) {
  TdxBar* three = AddBar("Three");
  Add(three, "Three");
  for (TdxBar* bar : {two, three}) bar->SetRow(0);
  Application()->ProcessMessages();
  const auto order = [&] {
    std::vector<TdxBar*> bars{one, two, three};
    std::ranges::sort(bars, {}, [&](TdxBar* bar) { return Place(bar).Left; });
    std::string text;
    for (const TdxBar* bar : bars) text += bar->Caption() + " ";
    return text;
  };
  ASSERT_EQ(Place(three).Top, Place(one).Top);
  EXPECT_EQ(order(), "One Two Three ");
  for (TdxBar* bar : {one, two, three}) {
    bar->SetVisible(false);
    bar->SetVisible(true);
    Application()->ProcessMessages();
    EXPECT_EQ(order(), "One Two Three ") << bar->Caption();
  }
  // Also one that has had a row to itself by hand.
  DragBy(one, 0, Place(one).Height());
  ASSERT_TRUE(one->OneOnRow());
  one->SetRow(0);
  EXPECT_EQ(Place(one).Top, Place(two).Top);
}

TEST_F(BarDragTest, ABarStaysAtTheEdgeOfADockThatItLeaves) {
  auto* dock = New<TdxBarDockControl>(form);
  dock->SetDockAlign(dalBottom);
  dock->SetParent(form);
  dock->SetBarManager(manager);
  one->SetDockControl(dock);
  EXPECT_EQ(one->DockedDockingStyle(), dsBottom);
  dock->SetDockAlign(dalLeft);
  EXPECT_EQ(one->DockedDockingStyle(), dsLeft);
  one->SetDockControl(nullptr);
  EXPECT_EQ(one->DockingStyle(), dsLeft);
}

}  // namespace
