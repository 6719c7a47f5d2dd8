#include "GridFixture.h"
#include "ReferencePicture.h"
#include "TBitmap.h"
#include "TcxStyle.h"

namespace {

class GridLookTest : public GridTest {};

TEST_F(GridLookTest, BothListsLookRight) {
  EXPECT_TRUE(MatchesPicture(Picture(form), "ui/grid/lists.png"));
}

TEST_F(GridLookTest, APatternLiesBehindTheRowsAndScrollsWithThem) {
  auto* style = New<TcxStyle>(form);
  const auto pattern = MakeOwned<TBitmap>();
  pattern->SetSize(12, 9);
  pattern->Canvas()->Brush()->SetColor(0xF0E8D8);
  pattern->Canvas()->FillRect({0, 0, 12, 9});
  pattern->Canvas()->Pen()->SetColor(0xC0B090);
  pattern->Canvas()->MoveTo(0, 8);
  pattern->Canvas()->LineTo(12, -1);
  style->SetBitmap(pattern.get());
  form->Satellites->Styles()->SetPart<gsContentEven>(style);
  Application()->ProcessMessages();
  form->Satellites->ViewInfo().SetTopRow(1);
  Application()->ProcessMessages();
  const PixelImage scrolled = Picture(form);
  EXPECT_TRUE(MatchesPicture(scrolled, "ui/grid/pattern.png"));
  form->Satellites->Grid()->Invalidate();
  Application()->ProcessMessages();
  EXPECT_TRUE(Picture(form).pixels == scrolled.pixels);
}

TEST_F(GridLookTest, TheFocusedCellIsSeenInTheUsualSelection) {
  form->Satellites->Styles()->SetPart<gsSelection>(nullptr);
  ClickAt(CellPoint(form->Satellites, 1, 0));
  EXPECT_TRUE(MatchesPicture(Picture(form), "ui/grid/focus.png"));
}

}  // namespace
