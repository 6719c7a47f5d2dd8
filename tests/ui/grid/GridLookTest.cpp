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

// As people write it who make all by code.
TEST_F(GridLookTest, AGridMadeByCodeShowsItsView) {
  auto* grid = New<TcxGrid>(form);
  grid->SetBounds(296, 220, 300, 120);
  grid->SetParent(form);
  auto* view = New<TcxGridTableView>(&TcxGridTableView::CreateForControl, grid, true);
  auto* level = New<TcxGridLevel>(form);
  level->SetControl(grid);
  level->SetGridView(view);
  EXPECT_EQ(grid->ActiveView(), view);
  view->SetControl(form->Grid);
  EXPECT_EQ(grid->ActiveView(), nullptr);
  level->SetControl(form->Grid);
  EXPECT_EQ(form->Grid->ActiveView(), view);
}

TEST_F(GridLookTest, AButtonThatDoesNothingCoversNoText) {
  TcxGridTableView* view = form->Transponders;
  form->OtherGrid->SetFocus();
  const auto pictureOf = [&] {
    view->Controller().FocusCell(3, 2);
    return Picture(form).pixels;
  };
  const auto withButton = pictureOf();
  for (int i = 1; i < 4; ++i) view->Columns(i)->Options()->SetEditing(false);
  const auto without = pictureOf();
  EXPECT_NE(withButton, without);
  view->Columns(2)->SetPropertiesClassName("TcxTextEditProperties");
  EXPECT_EQ(pictureOf(), without);
}

TEST_F(GridLookTest, HeadersShowWhatTheRowsAreSortedBy) {
  const auto headers = [&] {
    Application()->ProcessMessages();
    return Picture(form);
  };
  TcxGridDataController* data = form->Transponders->DataController();
  const PixelImage before = headers();
  data->ChangeSorting(1, soAscending);
  form->Satellites->DataController()->ChangeSorting(1, soDescending);
  EXPECT_TRUE(MatchesPicture(headers(), "ui/grid/sorted.png"));
  data->ClearSorting(false);
  form->Satellites->DataController()->ClearSorting(false);
  EXPECT_TRUE(headers().pixels == before.pixels);
}

TEST_F(GridLookTest, AHeaderShowsItsPattern) {
  const auto pattern = MakeOwned<TBitmap>();
  pattern->SetWidth(4);
  pattern->SetHeight(4);
  pattern->Canvas()->Brush()->SetColor(clRed);
  pattern->Canvas()->FillRect({0, 0, 4, 4});
  for (const bool native : {true, false}) {
    form->Grid->LookAndFeel()->SetNativeStyle(native);
    auto* style = static_cast<TcxStyle*>(form->FindComponent("Header"));
    style->SetBitmap(pattern.get());
    const TRect bounds = form->Satellites->ViewInfo().ColumnBounds(1);
    Picture(form);
    EXPECT_EQ(display().PixelAt(form->Grid->ClientToScreen({bounds.Right - 20, bounds.Top + 8})),
              0xFF0000u)
        << native;
    style->SetBitmap(nullptr);
  }
}

}  // namespace
