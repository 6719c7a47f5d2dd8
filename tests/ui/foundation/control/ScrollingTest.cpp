#include "ControlFixture.h"
#include "ReferencePicture.h"
#include "SystemMetrics.h"
#include "TRowsControl.h"
#include "WindowRoutines.h"

namespace {

class ScrollingTest : public ControlFixture {
 protected:
  TRowsControl* ShowRows() {
    auto* rows = Show<TRowsControl>();
    rows->SetFocus();
    Application()->ProcessMessages();
    return rows;
  }
};

TEST_F(ScrollingTest, TheWheelScrollsByLines) {
  auto* rows = ShowRows();
  display().MoveMouse(Middle(rows));
  display().Wheel(-120);
  Application()->ProcessMessages();
  EXPECT_EQ(rows->topRow, 3);
  EXPECT_EQ(rows->VScrollBar()->Position(), 3);
  SendMessage(rows->Handle(), WM_MOUSEHWHEEL, MakeLong(0, 120));  // a wheel that tilts
  EXPECT_EQ(rows->leftPixel, 24);
}

TEST_F(ScrollingTest, ALineScrollsThePixelsAndPaintsOneRow) {
  auto* rows = ShowRows();
  rows->paintedRows = 0;
  rows->SetTopRow(1);
  Application()->ProcessMessages();
  EXPECT_LE(rows->paintedRows, 3);
}

TEST_F(ScrollingTest, BarsComeWhenTheyAreNeeded) {
  const struct {
    const char* what;
    int rows, width;
    TScrollStyle allowed;
    bool horizontal, vertical;
  } cases[] = {{"both", 1000, 600, ssBoth, true, true},
               {"neither", 3, 100, ssBoth, false, false},
               {"only the vertical one", 1000, 100, ssBoth, false, true},
               {"not allowed", 1000, 600, ssNone, false, false},
               {"the vertical one takes the room", 1000, 375, ssBoth, true, true}};
  auto* rows = ShowRows();
  for (const auto& c : cases) {
    rows->rowCount = c.rows;
    rows->rowWidth = c.width;
    rows->SetScrollBars(c.allowed);
    rows->UpdateScrollBars();
    EXPECT_EQ(rows->IsHScrollBarVisible(), c.horizontal) << c.what;
    EXPECT_EQ(rows->IsVScrollBarVisible(), c.vertical) << c.what;
    EXPECT_EQ(rows->SizeGrip()->Visible(), c.horizontal && c.vertical) << c.what;
  }
}

TEST_F(ScrollingTest, BarsStayAtTheEdges) {
  auto* rows = ShowRows();
  rows->SetBounds(10, 10, 200, 150);
  const TRect client = rows->GetClientBounds();
  EXPECT_EQ(rows->VScrollBar()->BoundsRect(),
            (TRect{client.Right, client.Top, client.Right + 17, client.Bottom}));
  EXPECT_EQ(rows->HScrollBar()->BoundsRect(),
            (TRect{client.Left, client.Bottom, client.Right, client.Bottom + 17}));
  EXPECT_EQ(rows->SizeGrip()->BoundsRect(),
            (TRect{client.Right, client.Bottom, client.Right + 17, client.Bottom + 17}));
}

TEST_F(ScrollingTest, ChangesBetweenBeginAndEndAreOneUpdate) {
  auto* rows = ShowRows();
  rows->EndScrollBarsUpdate();  // without a beginning
  rows->BeginScrollBarsUpdate();
  rows->BeginScrollBarsUpdate();
  rows->rowCount = 3;
  rows->UpdateScrollBars();
  rows->EndScrollBarsUpdate();
  EXPECT_TRUE(rows->IsVScrollBarVisible());
  rows->EndScrollBarsUpdate();
  EXPECT_FALSE(rows->IsVScrollBarVisible());
}

// Whose content grows by a bar's thickness as soon as the other bar shows, and shrinks again.
class TFlippingControl : public TcxControl {
  CLASS(TFlippingControl, TcxControl)
 public:
  int plans = 0;

 protected:
  void InitScrollBarsParameters() override {
    ++plans;
    SetScrollBarInfo(sbVertical, {.Max = 100, .Page = 10, .CanShow = !IsVScrollBarVisible()});
  }
};

TEST_F(ScrollingTest, BarsThatFlipForeverAreStopped) {
  auto* control = Show<TFlippingControl>();
  control->plans = 0;
  control->UpdateScrollBars();
  EXPECT_LT(control->plans, 50);
}

TEST_F(ScrollingTest, BarsFollowTheSystemsSize) {
  auto* rows = ShowRows();
  const TRect client = rows->GetClientBounds();
  rows->VScrollBar()->SetWidth(30);  // as if the system had changed
  BroadcastMessage(WM_SETTINGCHANGE, SPI_SETNONCLIENTMETRICS);
  EXPECT_EQ(rows->VScrollBar()->Width(), GetSystemScrollBarSize().cx);
  EXPECT_EQ(rows->GetClientBounds(), client);
}

class AnchorScrollingTest : public ScrollingTest {
 protected:
  void SetUp() override {
    ScrollingTest::SetUp();
    rows = ShowRows();
    anchor = Middle(rows);
  }
  // Presses the middle button and does the steps inside the loop.
  void Scroll(std::initializer_list<std::function<void()>> steps) {
    for (const auto& step : steps) display().WhenIdle(step);
    display().MoveMouse(anchor);
    display().PressButton(3);
    Application()->ProcessMessages();
  }
  TRowsControl* rows = nullptr;
  TPoint anchor;
};

TEST_F(AnchorScrollingTest, GoesOnAfterAClickUntilTheNext) {
  DeviceCursor cursor{};
  Scroll({[&] { display().ReleaseButton(3); },
          [&] {
            display().MoveMouse({anchor.X, anchor.Y + 100});
          },
          [&] { display().Advance(200); },
          [&] {
            cursor = display().CursorAt({anchor.X, anchor.Y + 100});
          },
          [&] { display().PressButton(1); }});
  const int reached = rows->topRow;
  EXPECT_GT(reached, 0);
  EXPECT_EQ(GetCapture(), HWND());
  display().Advance(1000);
  Application()->ProcessMessages();
  EXPECT_EQ(rows->topRow, reached);
}

TEST_F(AnchorScrollingTest, EndsWithEscOrWithTheReleaseAfterAMove) {
  Scroll({[&] { display().TypeKey(VK_ESCAPE); }});
  EXPECT_EQ(GetCapture(), HWND());
  display().ReleaseButton(3);
  display().Advance(1000);
  Application()->ProcessMessages();
  Scroll({[&] {
            display().MoveMouse({anchor.X + 100, anchor.Y});
          },
          [&] { display().Advance(500); }, [&] { display().ReleaseButton(3); }});
  EXPECT_GT(rows->leftPixel, 0);
  EXPECT_EQ(rows->topRow, 0);
}

TEST_F(AnchorScrollingTest, TheControlMayGoMeanwhile) {
  Scroll({[&] { Free(rows); }});
  EXPECT_EQ(GetCapture(), HWND());
}

// A list with the focus, one whose thumb is held, and one with nothing to scroll.
TEST_F(ScrollingTest, LooksAsItShould) {
  form = MakeForm(640, 200);
  TRowsControl* lists[3];
  for (int i = 0; i < 3; ++i) {
    lists[i] = New<TRowsControl>(form);
    lists[i]->LookAndFeel()->SetNativeStyle(true);
    lists[i]->SetBounds(10 + i * 210, 10, 200, 180);
    lists[i]->rowCount = 500;
    lists[i]->SetParent(form);
  }
  lists[2]->rowCount = 4;
  lists[2]->keepsBars = true;
  lists[2]->UpdateScrollBars();
  lists[0]->SetFocus();
  const TRect thumb = lists[1]->VScrollBar()->ViewInfo()->PartBounds(spThumb);
  const TPoint held = lists[1]->VScrollBar()->ClientToScreen({thumb.Left + 8, thumb.Top + 5});
  display().MoveMouse(held);
  display().PressButton();
  display().MoveMouse({held.X, held.Y + 40});
  EXPECT_TRUE(MatchesPicture(Picture(form), "ui/foundation/control/scrolling.png"));
}

}  // namespace
