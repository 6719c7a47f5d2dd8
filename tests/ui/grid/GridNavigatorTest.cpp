// The buttons below a grid's rows.

#include "GridFixture.h"
#include "TLabel.h"
#include "TScreen.h"
#include "TcxControlScrollBar.h"
#include "TcxGridLevel.h"

namespace {

class GridNavigatorTest : public GridTest {
 protected:
  void SetUp() override {
    GridTest::SetUp();
    view = form->Satellites;
    data = view->DataController();
    form->Grid->SetWidth(286);
    view->OptionsView()->SetNavigator(true);
    view->NavigatorButtons()->Button(nbAppend)->SetVisible(true);
    Application()->ProcessMessages();
  }
  // All are equally wide.
  void Press(TcxNavigatorButtonIndex button) {
    const TRect bounds = view->Navigator().GetNavigatorBounds();
    const int width = bounds.Width() / kNavigatorButtonCount;
    display().Advance(1000);
    ClickAt(view->Grid(), bounds.Left + width * button + width / 2, bounds.Top + 5);
  }
  using GridTest::Press;
  bool Can(TcxNavigatorButtonIndex button) {
    return view->NavigatorButtons()->IsButtonActionEnabled(button);
  }
  std::string State() { return StateOf(view); }

  TcxGridTableView* view = nullptr;
  TcxGridDataController* data = nullptr;
};

TEST_F(GridNavigatorTest, MovesInTheRecords) {
  EXPECT_FALSE(Can(nbFirst) || Can(nbPost) || Can(nbGotoBookmark));
  const struct {
    TcxNavigatorButtonIndex button;
    const char* state;
  } steps[] = {{nbNext, "2.1"},      {nbLast, "32.1"},        {nbPrior, "31.1"},
               {nbFirst, "1.1"},     {nbNextPage, "16.1"},    {nbSaveBookmark, "16.1"},
               {nbPriorPage, "1.1"}, {nbGotoBookmark, "16.1"}};
  for (const auto& step : steps) {
    Press(step.button);
    EXPECT_EQ(State(), step.state) << step.button;
  }
}

// They take no focus: what is typed is posted or dropped by them.
TEST_F(GridNavigatorTest, PostsAndCancelsWhatIsTyped) {
  data->SetOptions({});
  Press("New");
  EXPECT_TRUE(Can(nbCancel));
  Press(nbCancel);
  EXPECT_EQ(State(), "1.1");
  EXPECT_EQ(Value(0, 1), "Satellite 1");
  Press("New");
  Press(nbPost);
  EXPECT_EQ(Value(0, 1), "New");
  EXPECT_FALSE(data->IsEditing());
  Press(nbEdit);
  EXPECT_EQ(State(), "1.1 [New]");
}

TEST_F(GridNavigatorTest, AddsAndDeletes) {
  Press(nbAppend);
  EXPECT_EQ(State(), "33.1");
  Press("Last<enter>");
  EXPECT_EQ(Value(32, 1), "Last");
  display().WhenIdle([&] { Press("<enter>"); });
  Press(nbDelete);
  EXPECT_EQ(data->GetRecordCount(), 32);
  view->OptionsData()->SetDeleting(false);
  view->OptionsData()->SetInserting(false);
  EXPECT_FALSE(Can(nbDelete) || Can(nbInsert) || Can(nbAppend));
}

TEST_F(GridNavigatorTest, ItsFirstPressDeletesNothingThatNobodyHasChosen) {
  view->OptionsData()->SetDeletingConfirmation(false);
  form->OtherGrid->SetFocus();
  data->SetFocusedRowIndex(-1);
  ASSERT_FALSE(Can(nbDelete));
  Press(nbDelete);
  EXPECT_EQ(data->GetRecordCount(), 32);
}

// At once, not when the mouse comes by.
TEST_F(GridNavigatorTest, ItsButtonsShowWhatIsPossible) {
  data->SetOptions({});
  const auto shown = [&] {
    Application()->ProcessMessages();
    return Picture(form).pixels;
  };
  const std::pair<const char*, std::function<void()>> steps[] = {
      {"insert", [&] { Press("<ins>"); }},
      {"take back", [&] { Press("<esc>"); }},
      {"one record", [&] { data->SetRecordCount(1); }},
      {"two records", [&] { data->SetRecordCount(2); }},
      {"groups", [&] { data->Groups().ChangeItemGroupIndex(1, 0); }},
      {"no deleting", [&] { view->OptionsData()->SetDeleting(false); }},
      {"no inserting", [&] { view->OptionsData()->SetInserting(false); }},
  };
  for (const auto& [name, step] : steps) {
    const auto before = shown();
    step();
    const auto after = shown();
    EXPECT_NE(before, after) << name;
    form->Grid->Invalidate();
    EXPECT_EQ(shown(), after) << name;
  }
}

TEST_F(GridNavigatorTest, AsksForAllThatItDeletes) {
  view->NavigatorButtons()->SetConfirmDelete(true);
  data->SetMultiSelect(true);
  data->SelectRows(0, 7);
  std::string question;
  display().WhenIdle([&] {
    TCustomForm* box = Screen()->ActiveForm();
    for (int i = 0; i < box->ControlCount(); ++i)
      if (auto* label = Cast<TLabel>(box->Controls(i))) question = label->Caption();
    Press("<enter>");
  });
  Press(nbDelete);
  EXPECT_EQ(question, "Delete 8 records?");
  EXPECT_EQ(data->GetRecordCount(), 24);
}

TEST_F(GridNavigatorTest, TakesItsRoomFromTheRows) {
  const int bottom = view->ViewInfo().RowsArea().Bottom;
  const TRect buttons = view->Navigator().GetNavigatorBounds();
  EXPECT_EQ(buttons.Top, bottom + 1);
  view->OptionsView()->SetColumnAutoWidth(false);  // brings a scroll bar between them
  EXPECT_EQ(view->Navigator().GetNavigatorBounds(), buttons);
  EXPECT_LE(form->Grid->HScrollBar()->BoundsRect().Bottom, buttons.Top);
  view->OptionsView()->SetColumnAutoWidth(true);
  view->OptionsView()->SetNavigator(false);
  EXPECT_EQ(view->ViewInfo().RowsArea().Bottom, buttons.Bottom);
}

// A navigator of the program's own acts on the grid's active view.
TEST_F(GridNavigatorTest, TheGridAnswersForItsView) {
  IcxNavigator* grid = form->Grid;
  EXPECT_TRUE(grid->IsDataActive() && grid->IsAtFirstRecord() && !grid->IsAtLastRecord());
  grid->RunNavigatorAction(nbLast);
  EXPECT_TRUE(grid->IsAtLastRecord());
  static_cast<TcxGridLevel*>(form->FindComponent("Level"))->SetGridView(nullptr);
  EXPECT_FALSE(grid->IsDataActive() || grid->IsAtLastRecord());
}

}  // namespace
