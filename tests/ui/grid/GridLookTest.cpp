#include "GridFixture.h"
#include "ReferencePicture.h"

namespace {

class GridLookTest : public GridTest {};

TEST_F(GridLookTest, BothListsLookRight) {
  EXPECT_TRUE(MatchesPicture(Picture(form), "ui/grid/lists.png"));
}

TEST_F(GridLookTest, TheFocusedCellIsSeenInTheUsualSelection) {
  form->Satellites->Styles()->SetPart<gsSelection>(nullptr);
  ClickAt(CellPoint(form->Satellites, 1, 0));
  EXPECT_TRUE(MatchesPicture(Picture(form), "ui/grid/focus.png"));
}

}  // namespace
