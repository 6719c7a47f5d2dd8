#include "GridFixture.h"
#include "ReferencePicture.h"

namespace {

class GridLookTest : public GridTest {};

TEST_F(GridLookTest, BothListsLookRight) {
  EXPECT_TRUE(MatchesPicture(Picture(form), "ui/grid/lists.png"));
}

}  // namespace
