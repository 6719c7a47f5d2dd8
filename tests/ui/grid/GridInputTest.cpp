#include "GridFixture.h"

namespace {

// "row.column", and the text of an open editor with its selection in brackets.
class GridInputTest : public GridTest {
 protected:
  TcxGridTableView* view = nullptr;
  void SetUp() override {
    GridTest::SetUp();
    view = form->Satellites;
  }
  std::string State() {
    std::string state = std::to_string(view->DataController()->GetFocusedRowIndex() + 1) + "." +
                        std::to_string(view->Controller().FocusedColumn());
    if (auto* edit = static_cast<TcxTextEdit*>(view->Controller().Editing().Edit())) {
      std::string text = edit->Text();
      text.insert(edit->SelStart() + edit->SelLength(), "]");
      text.insert(edit->SelStart(), "[");
      state += " " + text;
    }
    return state;
  }
};

TEST_F(GridInputTest, Keys) {
  const struct {
    const char* keys;
    const char* state;
  } cases[] = {
      {"<down><down><up>", "2.1"},
      {"<pgdn>", "17.1"},
      {"<^end>", "32.1"},
      {"<^home>", "1.1"},
      {"<f2>", "1.1 [Satellite 1]"},
      {"<end>!", "1.1 Satellite 1![]"},
      {"<esc>", "1.1"},
      {"X", "1.1 X[]"},
      {"Y<enter>", "2.1"},  // across the end of the row
      {"Z<down>", "3.1"},
      {"<+enter>", "2.1"},
      {"Q<tab>", "3.1"},
      {"<left><home>", "3.1"},  // numbers take no focus
  };
  for (const auto& step : cases) {
    Press(step.keys);
    EXPECT_EQ(State(), step.state) << step.keys;
  }
  EXPECT_EQ(Value(0, 1), "XY");
  EXPECT_EQ(Value(1, 1), "Q");
  EXPECT_EQ(Value(2, 1), "Satellite 3");
  // Tab leaves the list.
  Press("<tab>");
  EXPECT_TRUE(form->OtherGrid->IsFocused());
}

TEST_F(GridInputTest, Mouse) {
  const auto click = [&](int row, int column) { ClickAt(CellPoint(view, row, column)); };
  click(3, 1);
  EXPECT_EQ(State(), "4.1");  // the first press chooses
  click(3, 1);
  EXPECT_TRUE(view->Controller().Editing().IsOpen());  // the second opens
  Press("<^a>New");
  click(5, 1);
  EXPECT_EQ(State(), "6.1");
  EXPECT_EQ(Value(3, 1), "New");
  click(7, 0);
  EXPECT_EQ(State(), "8.1");  // the row alone
  // A press opens no editor in a list that did not have the focus.
  form->OtherGrid->SetFocus();
  click(7, 1);
  EXPECT_EQ(State(), "8.1");
}

TEST_F(GridInputTest, NumbersAreNumbers) {
  view = form->Transponders;
  TcxGridDataController* data = view->DataController();
  form->OtherGrid->SetFocus();
  Press("<^home>1x2<enter>");
  EXPECT_EQ(data->GetValue(0, 1).ToText(), "12");
  EXPECT_EQ(State(), "1.2");
  Press("<left><f2><^a><del><enter>");
  EXPECT_TRUE(data->GetValue(0, 1).IsNull());
}

TEST_F(GridInputTest, ARefusedRecordStaysOpen) {
  expectErrors = true;
  form->refuses = true;
  Press("No<enter>");
  EXPECT_EQ(State(), "1.1 [No]");
  EXPECT_EQ(errors.size(), 1u);
  // Nobody gets away from it, and the value is asked for again.
  ClickAt(CellPoint(view, 4, 1));
  EXPECT_EQ(State(), "1.1 [No]");
  Press("<esc>");
  EXPECT_EQ(State(), "1.1");
  EXPECT_EQ(Value(0, 1), "Satellite 1");
  form->refuses = false;
  Press("Yes<enter>");
  EXPECT_EQ(Value(0, 1), "Yes");
}

TEST_F(GridInputTest, CodeFinishesAndCancels) {
  Press("abc");
  view->FinishEditing();
  EXPECT_EQ(Value(0, 1), "abc");
  EXPECT_FALSE(view->DataController()->IsEditing());
  Press("def");
  view->CancelEditing();
  EXPECT_EQ(Value(0, 1), "abc");
  EXPECT_EQ(State(), "1.1");
}

TEST_F(GridInputTest, ColumnsAreResized) {
  const auto border = [&] {
    return form->Grid->ClientToScreen({view->ViewInfo().ColumnBounds(0).Right, 10});
  };
  const int before = view->Columns(0)->ShownWidth;
  const int all = view->ViewInfo().ContentWidth();
  const TPoint from = border();
  Drag(from, {from.X + 40, from.Y});
  EXPECT_EQ(view->Columns(0)->Width(), before + 40);
  EXPECT_EQ(view->ViewInfo().ContentWidth(), all);
  EXPECT_EQ(border().X, from.X + 40);
}

TEST_F(GridInputTest, EventsComeInOrder) {
  Press("<down>A<enter>");
  EXPECT_EQ(Taken(), "focus 1 post focus 2 ");
}

}  // namespace
