#include "ControlFixture.h"
#include "TRowsControl.h"
#include "TScreen.h"

namespace {

class ScrollingTest : public ControlFixture {};

TEST_F(ScrollingTest, TheWheelScrollsByLines) {
  auto* rows = Show<TRowsControl>();
  rows->SetFocus();
  display().MoveMouse(Middle(rows));
  display().Wheel(-120);
  Application()->ProcessMessages();
  EXPECT_EQ(rows->topRow, 3);
  EXPECT_EQ(rows->VScrollBar()->Position(), 3);
}

}  // namespace
