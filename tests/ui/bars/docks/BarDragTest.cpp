#include "BarsTest.h"
#include "Input.h"
#include "TdxBars.h"
#include "TdxDockControl.h"

namespace {

struct Remover : TObject {
  void Remove(TdxBarManager*, TdxBar* bar) { Free(bar); }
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
  TdxBar* one = nullptr;
  TdxBar* two = nullptr;
};

TEST_F(BarDragTest, GoesAlongItsRowAndToOthers) {
  const int height = Place(one).Height();
  ASSERT_EQ(Place(two).Top, Place(one).Top + height);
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
  EXPECT_EQ(one->DockingStyle(), dsBottom);
}

TEST_F(BarDragTest, EndsWithItsBar) {
  const TPoint corner = form->ClientToScreen({0, 0});
  const Owned<Remover> remover(New<Remover>());
  manager->OnBarDockingStyleChange = TdxBarEvent::Of<&Remover::Remove>(remover.get());
  DragTo(one, {corner.X + 5, corner.Y + 200});
  EXPECT_EQ(manager->Bars()->ItemCount(), 1);
  EXPECT_FALSE(GetCapture());
}

}  // namespace
