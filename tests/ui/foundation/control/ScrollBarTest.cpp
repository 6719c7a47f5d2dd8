#include <gmock/gmock.h>

#include "ClassRegistry.h"
#include "ControlFixture.h"
#include "FormText.h"
#include "TcxScrollBar.h"

namespace {

using testing::ElementsAre;

class TScrollLog : public TObject {
  CLASS(TScrollLog, TObject)
 public:
  std::vector<std::pair<TScrollCode, int>> calls;
  Event<void()> during;
  void Hear(TObject*, TScrollCode code, int& position) {
    calls.push_back({code, position});
    during();
  }
};

class ScrollBarTest : public ControlFixture {
 protected:
  void SetUp() override {
    ControlFixture::SetUp();
    form = MakeForm(200, 400);
    bar = New<TcxScrollBar>(form);
    bar->SetKind(sbVertical);
    bar->SetBounds(90, 50, 17, 300);
    bar->SetParent(form);
    bar->OnScroll = TScrollEvent::Of<&TScrollLog::Hear>(log.get());
    Application()->ProcessMessages();
  }

  TPoint MiddleOf(TcxScrollBarPart part) {
    const TRect& rect = bar->ViewInfo()->PartBounds(part);
    return bar->ClientToScreen({(rect.Left + rect.Right) / 2, (rect.Top + rect.Bottom) / 2});
  }
  void Press(TPoint screen) {
    display().MoveMouse(screen);
    display().PressButton();
    Application()->ProcessMessages();
  }
  void Move(TPoint screen) {
    display().MoveMouse(screen);
    Application()->ProcessMessages();
  }
  void Release() {
    display().ReleaseButton();
    Application()->ProcessMessages();
  }
  void Pass(int milliseconds) {
    display().Advance(milliseconds);
    Application()->ProcessMessages();
  }
  void DisableBar() { bar->SetEnabled(false); }

  TcxScrollBar* bar = nullptr;
  Owned<TScrollLog> log = MakeOwned<TScrollLog>();
};

TEST_F(ScrollBarTest, RefusesARangeThatIsNone) {
  bar->SetScrollParameters(10, 60, 20, 50);  // a page may be as long as the way
  EXPECT_THROW(bar->SetMax(9), EInvalidOperation);
  EXPECT_THROW(bar->SetPageSize(51), EInvalidOperation);
  EXPECT_EQ(bar->Max(), 60);
  EXPECT_EQ(bar->PageSize(), 50);
  bar->SetPosition(1000);
  EXPECT_EQ(bar->Position(), 60);
}

TEST_F(ScrollBarTest, ShowsAThumbWhenThereIsSomethingToScroll) {
  EXPECT_TRUE(bar->ViewInfo()->HasThumb());
  bar->SetMax(0);
  EXPECT_FALSE(bar->ViewInfo()->HasThumb());
  bar->SetMax(100);
  bar->SetEnabled(false);
  EXPECT_FALSE(bar->ViewInfo()->HasThumb());
  bar->SetPosition(5);  // a new position enables it
  EXPECT_TRUE(bar->ViewInfo()->HasThumb());
  bar->SetHeight(20);
  EXPECT_FALSE(bar->ViewInfo()->HasThumb());
  EXPECT_EQ(bar->ViewInfo()->PartBounds(spArrowAfter), (TRect{0, 10, 17, 20}));
  bar->SetHeight(300);
  bar->SetScrollParameters(-2'000'000'000, 2'000'000'000, 2'000'000'000, 1000);
  EXPECT_EQ(bar->ViewInfo()->PartBounds(spPageAfter).Height(), 0);
}

TEST_F(ScrollBarTest, AnArrowRepeatsWhileItIsHeld) {
  Press(MiddleOf(spArrowAfter));
  EXPECT_EQ(bar->Position(), 1);
  Pass(390);
  EXPECT_EQ(bar->Position(), 1);
  Pass(10);
  EXPECT_EQ(bar->Position(), 2);
  Pass(60);
  EXPECT_EQ(bar->Position(), 3);
  Move(MiddleOf(spThumb));  // not over the arrow
  Pass(200);
  EXPECT_EQ(bar->Position(), 3);
  Release();
  Pass(500);
  EXPECT_EQ(bar->Position(), 3);
  EXPECT_EQ(log->calls.back().first, scEndScroll);
}

TEST_F(ScrollBarTest, PagesStopWhereTheMouseIs) {
  bar->SetScrollParameters(0, 99, 0, 10);
  bar->SetLargeChange(10);
  Press(bar->ClientToScreen({8, 150}));
  for (int i = 0; i < 20; ++i) Pass(400);
  EXPECT_EQ(bar->GetPartAt({8, 150}), spThumb);
  EXPECT_NEAR(bar->Position(), 50, 10);
  Release();
}

TEST_F(ScrollBarTest, TheThumbFollowsTheMouse) {
  bar->SetScrollParameters(0, 999, 0, 100);
  const TPoint start = MiddleOf(spThumb);
  Press(start);
  Move({start.X + 100, start.Y + 100});  // beside the bar is fine
  const int reached = bar->Position();
  EXPECT_NEAR(reached, 376, 10);
  log->calls.clear();
  Release();
  EXPECT_THAT(log->calls,
              ElementsAre(std::pair{scPosition, reached}, std::pair{scEndScroll, reached}));
}

TEST_F(ScrollBarTest, AThumbThatIsDraggedTooFarAwayGoesBack) {
  bar->SetScrollParameters(0, 999, 7, 100);
  const TPoint start = MiddleOf(spThumb);
  Press(start);
  Move({start.X, start.Y + 50});
  EXPECT_GT(bar->Position(), 100);
  Move({start.X + 150, start.Y + 50});
  EXPECT_EQ(bar->Position(), 7);
  EXPECT_EQ(log->calls.back(), (std::pair{scTrack, 7}));
  bar->SetUnlimitedTracking(true);
  Move({start.X + 151, start.Y + 50});
  EXPECT_GT(bar->Position(), 100);
  Release();
}

TEST_F(ScrollBarTest, AClickOnTheThumbMovesNothing) {
  const struct {
    const char* what;
    int height, max, position;
  } cases[] = {{"many rows to a pixel", 300, 1'000'000, 123'457},
               {"a thumb without room", 42, 100, 30}};
  for (const auto& c : cases) {
    bar->SetHeight(c.height);
    bar->SetScrollParameters(0, c.max, c.position, 10);
    Press(MiddleOf(spThumb));
    EXPECT_EQ(bar->PressedPart(), spThumb) << c.what;
    Release();
    EXPECT_EQ(bar->Position(), c.position) << c.what;
  }
}

TEST_F(ScrollBarTest, AThumbThatIsHeldStaysWhenTheBarShrinks) {
  bar->SetScrollParameters(0, 999, 500, 100);
  Press(MiddleOf(spThumb));
  bar->SetHeight(200);
  Release();
  EXPECT_EQ(bar->Position(), 500);
}

TEST_F(ScrollBarTest, DisablingItEndsTheDrag) {
  bar->SetScrollParameters(0, 999, 0, 100);
  const TPoint start = MiddleOf(spThumb);
  Press(start);
  Move({start.X, start.Y + 80});
  const int reached = bar->Position();
  bar->SetEnabled(false);
  EXPECT_FALSE(bar->Enabled());
  EXPECT_EQ(bar->Position(), reached);
  EXPECT_EQ(bar->PressedPart(), spNone);
  Release();
  EXPECT_FALSE(bar->Enabled());
}

TEST_F(ScrollBarTest, MayBeFreedInAnyOfItsEvents) {
  struct TKiller : TObject {
    TcxScrollBar* bar = nullptr;
    void Kill() { Free(bar); }
    void KillBy(TObject*) { Free(bar); }
  };
  const auto killer = MakeOwned<TKiller>();
  killer->bar = bar;
  log->during = Event<void()>::Of<&TKiller::Kill>(killer.get());
  Press(MiddleOf(spArrowAfter));
  EXPECT_EQ(killer->bar, nullptr);
  Release();

  killer->bar = New<TcxScrollBar>(form);
  killer->bar->SetBounds(10, 10, 100, 17);
  killer->bar->OnMouseEnter = TNotifyEvent::Of<&TKiller::KillBy>(killer.get());
  killer->bar->SetParent(form);
  Move(form->ClientToScreen({50, 18}));
  EXPECT_EQ(killer->bar, nullptr);
}

TEST_F(ScrollBarTest, AHeldThumbGoesAlongWithWhatScrollsMeanwhile) {
  bar->SetScrollParameters(0, 999, 100, 100);
  Press(MiddleOf(spThumb));
  bar->SetPosition(400);
  Release();
  EXPECT_EQ(bar->Position(), 400);
  Press(MiddleOf(spThumb));
  bar->SetMax(9'999);
  Release();
  EXPECT_EQ(bar->Position(), 400);
}

TEST_F(ScrollBarTest, ADragTellsItsChangeOnceAtTheEnd) {
  struct TCounter : TObject {
    int changes = 0;
    void Count(TObject*) { ++changes; }
  };
  const auto counter = MakeOwned<TCounter>();
  bar->SetScrollParameters(0, 999, 0, 100);
  bar->OnChange = TNotifyEvent::Of<&TCounter::Count>(counter.get());
  const TPoint start = MiddleOf(spThumb);
  for (const int end : {60, 0}) {
    Press(start);
    Move({start.X, start.Y + 30});
    Move({start.X, start.Y + end});
    EXPECT_EQ(counter->changes, 0);
    Release();
    EXPECT_EQ(std::exchange(counter->changes, 0), end ? 1 : 0);
    bar->SetPosition(0);
    counter->changes = 0;
  }
}

TEST_F(ScrollBarTest, IsReadFromAFormAsItWasStored) {
  RegisterClass(TcxScrollBar::Class());
  const Owned<TComponent> read(
      ReadForm("Bar: TcxScrollBar {\n"
               "  Enabled = False\n"
               "  Max = -50\n"
               "  Min = -100\n"
               "  PageSize = 5\n"
               "  Position = -60\n"
               "}",
               nullptr));
  UnRegisterClass(TcxScrollBar::Class());
  auto* stored = As<TcxScrollBar>(read.get());
  EXPECT_FALSE(stored->Enabled());
  EXPECT_EQ(stored->Position(), -60);
  EXPECT_EQ(stored->Min(), -100);
}

}  // namespace
