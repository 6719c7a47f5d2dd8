#include "Cause.h"
#include "Clipboard.h"
#include "GridFixture.h"
#include "MessageBox.h"
#include "TStrings.h"
#include "TcxComboBox.h"
#include "TcxCustomEditListBox.h"
#include "TcxCustomEditPopupWindow.h"
#include "TcxGridLevel.h"
#include "TcxTextEdit.h"

namespace {

class GridEditingTest : public GridTest {
 protected:
  // The letters of a cell as a picture of marks, without its frame.
  std::string Ink(TcxGridTableView* view, int row, int column) {
    display().Advance(600);  // the caret blinks
    const PixelImage picture = Picture(form);
    TRect cell = view->ViewInfo().CellBounds(row, column);
    const TPoint origin = form->ScreenToClient(view->Grid()->ClientToScreen({0, 0}));
    OffsetRect(cell, origin.X, origin.Y);
    const bool hasButtons = view->Columns(column)->GetProperties()->Buttons()->VisibleCount() > 0;
    const auto green = [&](int x, int y) { return picture.Row(y)[x] >> 8 & 0xFF; };
    std::string ink;
    for (int y = cell.Top + 3; y < cell.Bottom - 3; ++y, ink += '\n')
      for (int x = cell.Left + 3; x < cell.Right - (hasButtons ? 20 : 3); ++x)
        ink += " .:+#@"[(255 - green(x, y)) / 45];
    return ink;
  }
};

TEST_F(GridEditingTest, TheTextStaysWhereItIs) {
  TcxGridTableView* const views[] = {form->Satellites, form->Transponders};
  // On one ground the pictures are the same.
  static_cast<TcxStyle*>(form->FindComponent("Chosen"))->SetColor(clWindow);
  for (TcxGridTableView* view : views)
    for (int column = 1; column < view->ColumnCount(); ++column) {
      view->Grid()->SetFocus();
      view->Controller().FocusCell(2, column);
      const std::string painted = Ink(view, 2, column);
      Press("<f2><end>");
      ASSERT_TRUE(view->Controller().Editing().IsOpen());
      EXPECT_EQ(painted, Ink(view, 2, column)) << view->Columns(column)->Caption();
      Press("<esc>");
    }
}

// Though another control has the keyboard by then.
TEST_F(GridEditingTest, AClosingFormPostsTheRecordThatIsEdited) {
  TcxGridTableView* view = form->Transponders;
  TcxGridDataController* data = view->DataController();
  data->SetOptions({});
  view->Grid()->SetFocus();
  view->Controller().FocusCell(2, 1);
  Press("11045<enter>");
  form->Grid->SetFocus();
  ASSERT_TRUE(data->IsEditing());
  form->Close();
  EXPECT_FALSE(data->IsEditing());
  EXPECT_EQ(data->GetValue(2, 1).ToText(), "11045");
}

TEST_F(GridEditingTest, AComboBoxInACell) {
  TcxGridTableView* view = form->Transponders;
  form->OtherGrid->SetFocus();
  const TRect cell = view->ViewInfo().CellBounds(1, 2);
  const TPoint arrow = view->Grid()->ClientToScreen({cell.Right - 8, cell.Top + 8});
  ClickAt(arrow);
  EXPECT_EQ(view->Controller().FocusedColumn(), 2);
  display().Advance(1000);
  ClickAt(arrow);
  auto* edit = Cast<TcxComboBox>(view->Controller().Editing().Edit());
  ASSERT_TRUE(edit);
  ASSERT_TRUE(edit->DroppedDown());
  TcxCustomEditListBox* list = edit->LookupData()->List();
  const TRect row = list->ItemRect(2);
  ClickAt(list, row.Left + 5, row.Top + 5);
  EXPECT_EQ(view->DataController()->GetValue(1, 2).ToText(), "L");
  EXPECT_FALSE(view->DataController()->IsEditing());
  EXPECT_EQ(view->Controller().Editing().Edit(), edit);
}

TEST_F(GridEditingTest, AnOpenListStaysWhenOtherRecordsGoAndCome) {
  TcxGridTableView* view = form->Transponders;
  TcxGridDataController* data = view->DataController();
  view->Grid()->SetFocus();
  view->Controller().FocusCell(3, 2);
  Press("<%down><home><down>");
  data->DeleteRecord(0);
  Application()->ProcessMessages();
  data->InsertRecord(1);
  Application()->ProcessMessages();
  Press("<down><enter>");
  EXPECT_EQ(data->GetValue(3, 2).ToText(), "L");
}

// Or he would choose another entry.
TEST_F(GridEditingTest, AnOpenListStaysWhereItIsWhenItsRowMoves) {
  TcxGridTableView* view = form->Transponders;
  TcxGridDataController* data = view->DataController();
  view->Grid()->SetFocus();
  data->ChangeSorting(1, soAscending);
  const int record = data->GetRowInfo(3).RecordIndex;
  for (const int frequency : {0, 99999}) {
    view->Controller().FocusCell(data->GetRowIndexByRecordIndex(record, false), 2);
    data->SetValue(record, 2, "H");
    Press("<%down>");
    auto* edit = As<TcxComboBox>(view->Controller().Editing().Edit());
    TcxCustomEditListBox* list = edit->LookupData()->List();
    const TRect row = list->ItemRect(2);
    const TPoint entry = list->ClientToScreen({row.Left + 5, row.Top + 5});
    data->SetValue(record, 1, frequency);
    Application()->ProcessMessages();
    ClickAt(entry);
    EXPECT_EQ(data->GetValue(record, 2).ToText(), "L") << frequency;
  }
}

TEST_F(GridEditingTest, KeysOpenTheListOfACell) {
  TcxGridTableView* view = form->Transponders;
  view->Grid()->SetFocus();
  view->Controller().FocusCell(1, 2);
  for (const char* keys : {"<%down>", "<f4>"}) {
    Press(keys);
    auto* edit = Cast<TcxComboBox>(view->Controller().Editing().Edit());
    ASSERT_TRUE(edit) << keys;
    EXPECT_TRUE(edit->DroppedDown()) << keys;
    Press("<esc><esc>");
    EXPECT_FALSE(view->Controller().Editing().IsOpen()) << keys;
  }
  // Where there is none, the keys mean what they always do.
  view->Controller().FocusCell(1, 1);
  Press("<%down>");
  EXPECT_EQ(view->DataController()->GetFocusedRowIndex(), 2);
}

TEST_F(GridEditingTest, AListClosesWhenItsCellMoves) {
  TcxGridTableView* view = form->Transponders;
  const std::function<void()> moves[] = {
      [&] { form->SetClientWidth(600); },
      [&] {
        display().MoveMouse(CellPoint(view, 2, 1));
        display().Wheel(-120);
      },
  };
  form->OtherGrid->SetFocus();
  form->OtherGrid->SetHeight(120);
  for (const auto& move : moves) {
    view->Controller().FocusCell(1, 2);
    Press("<f2><%down>");
    auto* edit = static_cast<TcxComboBox*>(view->Controller().Editing().Edit());
    ASSERT_TRUE(edit->DroppedDown());
    move();
    Application()->ProcessMessages();
    EXPECT_FALSE(edit->DroppedDown());
  }
}

TEST_F(GridEditingTest, TheArrowLightsUpUnderTheMouse) {
  TcxGridTableView* view = form->Transponders;
  form->OtherGrid->SetFocus();
  view->Controller().FocusCell(1, 2);
  const TRect cell = view->ViewInfo().CellBounds(1, 2);
  const auto pictureWithMouseAt = [&](int x) {
    display().MoveMouse(view->Grid()->ClientToScreen({x, cell.Top + 8}));
    return Picture(form).pixels;
  };
  const auto cold = pictureWithMouseAt(cell.Left + 8);
  EXPECT_NE(pictureWithMouseAt(cell.Right - 8), cold);
  EXPECT_EQ(pictureWithMouseAt(cell.Left + 8), cold);
  // It goes with the focus, though the mouse is still there.
  const auto elsewhere = [&] {
    form->Grid->SetFocus();
    return Picture(form).pixels;
  };
  const auto left = elsewhere();
  view->ViewInfo().InvalidateAll();
  EXPECT_EQ(elsewhere(), left);
}

TEST_F(GridEditingTest, AValueThatTheColumnCannotTakeIsRefused) {
  expectErrors = true;
  TcxGridTableView* view = form->Transponders;
  form->OtherGrid->SetFocus();
  Press("99999999999<enter>");
  EXPECT_EQ(errors,
            std::vector{std::string("Invalid input value. Use escape key to abandon changes")});
  EXPECT_EQ(StateOf(view), "1.1 [99999999999]");
  Press("<esc>");
  EXPECT_EQ(view->DataController()->GetValue(0, 1).ToText(), "10700");
}

TEST_F(GridEditingTest, AValueThatTheEditorCannotShowOpensNone) {
  expectErrors = true;
  TcxGridTableView* view = form->Transponders;
  view->Columns(1)->SetPropertiesClassName("TcxSpinEditProperties");
  view->Columns(1)->DataBinding()->SetValueType("DateTime");
  view->DataController()->SetValue(0, 1, Variant::Date(2));
  form->OtherGrid->SetFocus();
  Press("1");
  EXPECT_EQ(errors.size(), 1u);
  EXPECT_EQ(StateOf(view), "1.1");
}

TEST_F(GridEditingTest, AColumnOfAnotherTypeTakesOtherValues) {
  TcxGridTableView* view = form->Transponders;
  form->OtherGrid->SetFocus();
  Press("12<enter><left><f2>");
  view->Columns(1)->DataBinding()->SetValueType("String");
  Application()->ProcessMessages();
  Press("<esc>abc<enter>");
  EXPECT_EQ(view->DataController()->GetValue(0, 1).ToText(), "abc");
}

TEST_F(GridEditingTest, TheOthersKeepTheirValuesWhenAColumnGoes) {
  TcxGridTableView* view = form->Transponders;
  TcxGridColumn* frequency = view->Columns(1);
  Free(frequency);
  EXPECT_EQ(view->DataController()->GetItemCount(), 3);
  EXPECT_EQ(view->DataController()->GetValue(0, 1).ToText(), "V");
  EXPECT_EQ(view->DataController()->GetValue(0, 2).ToText(), "27500");
}

TEST_F(GridEditingTest, TheEditorGoesWithTheLastRecord) {
  Press("<down>");
  Taken();
  Press("abc");
  form->Satellites->DataController()->SetRecordCount(0);
  EXPECT_EQ(StateOf(form->Satellites), "0.1");
}

TEST_F(GridEditingTest, AnEditedCellStaysInView) {
  TcxGridTableView* view = form->Transponders;
  form->OtherGrid->SetFocus();
  view->OptionsView()->SetColumnAutoWidth(false);
  view->Controller().FocusCell(12, 3);
  Press("<f2>");
  form->OtherGrid->SetWidth(150);
  form->OtherGrid->SetHeight(100);
  const TRect list = view->ViewInfo().RowsArea();
  const TRect editor = view->Controller().Editing().Edit()->BoundsRect();
  TRect inView;
  IntersectRect(inView, list, editor);
  EXPECT_EQ(inView, editor);
}

TEST_F(GridEditingTest, AViewTakesItsEditorAlong) {
  Press("abc");
  auto* level = static_cast<TcxGridLevel*>(form->FindComponent("Level"));
  level->SetGridView(nullptr);
  EXPECT_EQ(StateOf(form->Satellites), "1.1");
  EXPECT_EQ(Value(0, 1), "abc");
  // Who has the keyboard goes on in the one that takes its place.
  auto* other = New<TcxGridTableView>(form);
  form->Grid->AddChildComponent(other);
  other->CreateColumn();
  other->DataController()->AppendRecord();
  level->SetGridView(other);
  Press("def<enter>");
  EXPECT_EQ(other->DataController()->GetValue(0, 0).ToText(), "def");
}

TEST_F(GridEditingTest, AnotherTypeOfValuesBringsAnotherEditor) {
  TcxGridTableView* view = form->Transponders;
  form->OtherGrid->SetFocus();
  Press("<right><right>12");
  view->Columns(3)->DataBinding()->SetValueType("Boolean");
  Application()->ProcessMessages();
  EXPECT_EQ(StateOf(view), "1.3");
}

TEST_F(GridEditingTest, DeletingNothingEditsNothing) {
  TcxGridDataController* data = form->Satellites->DataController();
  data->SetValue(0, 1, Variant::Null());
  for (const char* keys : {"<f2><del>", "<back>"}) {
    Press(keys);
    EXPECT_EQ(StateOf(form->Satellites), "1.1 []");
    EXPECT_FALSE(data->IsEditing()) << keys;
  }
}

TEST_F(GridEditingTest, TheEditorGoesWithANewRecord) {
  Press("<down><ins><f2>");
  form->Satellites->DataController()->SetFocusedRecordIndex(-1);
  EXPECT_EQ(StateOf(form->Satellites), "0.1");
}

TEST_F(GridEditingTest, TheListIsThereWhileAHandlerAsksSomething) {
  TcxGridTableView* view = form->Satellites;
  const std::string before = Ink(view, 4, 1);
  std::string during;
  form->whilePosting = [&] {
    form->Grid->Invalidate();
    during = Ink(view, 4, 1);
  };
  Press("abc<enter>");
  EXPECT_EQ(during, before);
}

class TRefuser : public TObject {
  CLASS(TRefuser, TObject)
 public:
  void Validate(TObject*, Variant&, std::string& text, bool& error) {
    text = "No";
    error = true;
  }
};

TEST_F(GridEditingTest, TheRowShowsWhetherARefusedCellHasTheFocus) {
  expectErrors = true;
  const Owned<TRefuser> refuser = MakeOwned<TRefuser>();
  form->Satellites->Columns(1)->Properties()->OnValidate =
      TcxEditValidateEvent::Of<&TRefuser::Validate>(refuser.get());
  static_cast<TcxStyle*>(form->FindComponent("Chosen"))->SetAssignedValues({});
  Press("abc");
  const std::string focused = Ink(form->Satellites, 0, 0);
  ClickAt(form->OtherGrid, 50, 50);
  EXPECT_EQ(StateOf(form->Satellites), "1.1 [abc]");
  EXPECT_EQ(Ink(form->Satellites, 0, 0), focused);
  display().LeaveProgram();
  EXPECT_NE(Ink(form->Satellites, 0, 0), focused);
}

// An import that lets people go on working.
TEST_F(GridEditingTest, WhatIsTypedDuringAnUpdateStays) {
  TcxGridDataController* data = form->Satellites->DataController();
  form->Satellites->Controller().FocusCell(3, 1);
  data->FullUpdating([&] {
    data->SetRecordCount(data->GetRecordCount() + 1);
    Press("<down>one<enter>two");
  });
  EXPECT_EQ(StateOf(form->Satellites), "6.1 two[]");
  Press("<enter>");
  EXPECT_EQ(Value(4, 1), "one");
  EXPECT_EQ(Value(5, 1), "two");
}

TEST_F(GridEditingTest, WhatIsTypedWhileATableIsFilledAnewStays) {
  TcxGridDataController* data = form->Satellites->DataController();
  form->Satellites->Controller().FocusCell(3, 1);
  Press("<f2>");
  data->Updating([&] {
    data->SetRecordCount(0);
    Press("ab");
    FillLists(form);
  });
  Press("c<enter>");
  EXPECT_EQ(Value(3, 1), "abc");
  // Nor does what is typed begin an edit that the program has ended.
  form->Satellites->Controller().FocusCell(3, 1);
  Press("d");
  data->Cancel();
  EXPECT_FALSE(data->IsEditing());
}

// Files that are read again have an empty text for nothing.
TEST_F(GridEditingTest, WhatIsTypedInAnEmptyCellStays) {
  TcxGridDataController* data = form->Satellites->DataController();
  for (const Variant& empty : {Variant::Null(), Variant("")}) {
    data->SetValue(3, 1, empty);
    form->Satellites->Controller().FocusCell(3, 1);
    Press("sh");
    data->SetValue(3, 1, empty.IsNull() ? Variant("") : Variant::Null());
    Press("elf<enter>");
    EXPECT_EQ(Value(3, 1), "shelf");
  }
}

TEST_F(GridEditingTest, ATableThatRefusesToBeLeftKeepsTheKeyboard) {
  expectErrors = true;
  auto* next = New<TcxTextEdit>(form);
  next->SetParent(form);
  form->Grid->OnExit = {form->Grid, [](TObject* grid, TObject*) {
                          static_cast<TcxGrid*>(grid)->FinishEditing();
                          throw Exception("No name");
                        }};
  ClickAt(CellPoint(form->Satellites, 2, 1));
  Press("abc");
  next->SetFocus();
  EXPECT_TRUE(form->Grid->Focused());
}

TEST_F(GridEditingTest, AWindowThatOpensAsAFieldIsLeftForTheTableStaysInFront) {
  auto* name = New<TcxTextEdit>(form);
  name->SetParent(form);
  name->OnExit = {form, [](TObject*, TObject*) { New<TForm>(Application())->Show(); }};
  name->SetFocus();
  form->Grid->SetFocus();
  EXPECT_FALSE(form->Active());
  form->SetFocus();
  EXPECT_TRUE(form->Grid->Focused());
}

// The record stayed half edited, and a table that was filled anew showed a value of the former one.
TEST_F(GridEditingTest, CtrlZBringsNothingBackThatWasRefused) {
  expectErrors = true;
  TcxGridDataController* const data = form->Satellites->DataController();
  data->SetOptions({dcoImmediatePost});
  form->whilePosting = [&] {
    if (data->GetValue(2, 1).ToText().empty()) throw Exception("No name");
  };
  form->Satellites->Controller().FocusCell(2, 1);
  Press("<^a><^x><enter>New<enter><^z>");
  EXPECT_FALSE(data->IsEditing());
  EXPECT_EQ(Value(2, 1), "New");
  form->whilePosting = {};
}

TEST_F(GridEditingTest, EscTakesBackWhatWasTypedBeforeAKeyThatNobodyHears) {
  form->Satellites->Controller().FocusCell(3, 1);
  Press("abc<f1><^s><esc>");
  EXPECT_EQ(Value(3, 1), "Satellite 4");
}

TEST_F(GridEditingTest, EscLeavesARowInWhichNothingElseWasEntered) {
  TcxGridDataController* const data = form->Satellites->DataController();
  data->SetOptions({});
  form->Satellites->OptionsBehavior()->SetGoToNextCellOnEnter(false);
  form->Satellites->Controller().FocusCell(3, 1);
  Press("abc<esc>");
  EXPECT_FALSE(data->IsEditing());
  Press("New<enter>abc<esc>");
  EXPECT_TRUE(data->IsEditing());
  EXPECT_EQ(Value(3, 1), "New");
}

TEST_F(GridEditingTest, WhatIsTypedAfterAClickReplacesTheValue) {
  const struct {
    const char* type;
    const char* properties;
    const char* before;
    const char* typed;
    const char* after;
  } cases[] = {
      {"String", "TcxTextEditProperties", "Satellite 4", "New", "New"},
      {"String", "TcxComboBoxProperties", "V", "H", "H"},
      {"DateTime", "TcxDateEditProperties", "1/1/1999", "7/4/2001", "7/4/2001"},
      {"DateTime", "TcxTimeEditProperties", "12:00:00 PM", "5:30", "05:30:00"},
      {"Currency", "TcxCurrencyEditProperties", "12.5", "3.25", "$3.25"},
      {"Integer", "TcxSpinEditProperties", "125", "31", "31"},
  };
  TcxGridTableView* view = form->Transponders;
  for (const auto& kind : cases)
    for (const bool wasFocused : {false, true})
      for (const bool immediate : {false, true}) {
        SCOPED_TRACE(testing::Message() << kind.properties << wasFocused << immediate);
        view->OptionsBehavior()->SetImmediateEditor(immediate);
        TcxGridColumn* column = view->Columns(3);
        column->DataBinding()->SetValueType(kind.type);
        column->SetPropertiesClassName(kind.properties);
        view->DataController()->SetValue(4, 3, Variant(kind.before));
        form->OtherGrid->SetFocus();
        view->Controller().FocusCell(wasFocused ? 4 : 0, wasFocused ? 3 : 1);
        display().Advance(1000);
        ClickAt(CellPoint(view, 4, 3));
        Press(std::string(kind.typed) + "<enter>");
        EXPECT_EQ(view->DataController()->GetDisplayText(4, 3), kind.after);
      }
}

// The buttons of a cell come into view with its editor.
TEST_F(GridEditingTest, APressActsOnWhatWasSeen) {
  TcxGridTableView* view = form->Transponders;
  TcxGridColumn* column = view->Columns(3);
  view->OptionsBehavior()->SetImmediateEditor(true);
  column->SetPropertiesClassName("TcxSpinEditProperties");
  form->OtherGrid->SetFocus();
  const TRect cell = view->ViewInfo().CellBounds(4, 3);
  const TPoint spin = view->Grid()->ClientToScreen({cell.Right - 5, cell.Top + 4});
  ClickAt(spin);
  EXPECT_EQ(StateOf(view), "5.3 [27500]");
  display().Advance(1000);
  ClickAt(spin);
  EXPECT_EQ(StateOf(view), "5.3 27501[]");

  // Back on a cell that is chosen, it is there to be seen.
  Press("<esc>");
  ClickAt(spin);
  EXPECT_EQ(StateOf(view), "5.3 27501[]");

  // A number stands where the buttons will be: a double click on it steps nothing.
  Press("<esc>");
  form->OtherGrid->SetFocus();
  view->Controller().FocusCell(2, 3);
  display().MoveMouse(spin);
  for (int press = 0; press < 2; ++press) {
    display().PressButton();
    display().ReleaseButton();
    display().Advance(100);
    Application()->ProcessMessages();
  }
  EXPECT_EQ(StateOf(view), "5.3 [27500]");
  Press("55<enter>");
  EXPECT_EQ(view->DataController()->GetValue(4, 3).ToText(), "55");
}

TEST_F(GridEditingTest, NumbersAreTypedDownAColumnAfterAClick) {
  TcxGridTableView* view = form->Transponders;
  const auto value = [&](int record) {
    return view->DataController()->GetValue(record, 3).ToText();
  };
  view->OptionsBehavior()->SetImmediateEditor(true);
  view->Columns(3)->SetPropertiesClassName("TcxSpinEditProperties");
  ClickAt(CellPoint(view, 2, 3));
  Press("10<down>20<down>");
  EXPECT_EQ(value(2) + " " + value(3), "10 20");
  EXPECT_EQ(StateOf(view), "5.3");

  // The value that stands there is counted.
  ClickAt(CellPoint(view, 2, 3));
  Press("<up><up><enter>");
  EXPECT_EQ(value(2), "12");
  ClickAt(CellPoint(view, 2, 3));
  Press("<^c><up><enter>");
  EXPECT_EQ(value(2), "13") << "copying it is no typing";

  // Pasting is.
  SetClipboardText("40");
  ClickAt(CellPoint(view, 2, 3));
  Press("<^v><down><^v><down>");
  EXPECT_EQ(value(2) + " " + value(3), "40 40");
}

TEST_F(GridEditingTest, QuickClicksOnTwoRowsAreTwoClicks) {
  form->Satellites->OptionsBehavior()->SetImmediateEditor(true);
  for (const int row : {4, 5, 6}) ClickAt(CellPoint(form->Satellites, row, 1));
  EXPECT_EQ(StateOf(form->Satellites), "7.1 [Satellite 7]");
  Press("New<enter>");
  EXPECT_EQ(Value(6, 1), "New");
}

TEST_F(GridEditingTest, ASecondQuickClickLeavesTheCellThatWasOpenedSince) {
  TcxGridTableView* view = form->Transponders;
  const auto click = [&] {
    display().MoveMouse(CellPoint(view, 3, 0));
    display().PressButton();
    display().ReleaseButton();
    Application()->ProcessMessages();
  };
  click();
  Press("27");
  EXPECT_EQ(StateOf(view), "4.1 27[]");
  click();
  EXPECT_EQ(StateOf(view), "4.1");
  EXPECT_EQ(view->DataController()->GetValue(3, 1).ToText(), "27");
}

// The first opens the cell, and the field sees the second alone. Together they replace the value.
TEST_F(GridEditingTest, TwoQuickClicksAreADoubleClickOnlyAtOnePlace) {
  TcxGridTableView* view = form->Satellites;
  const TRect cell = view->ViewInfo().CellBounds(4, 1);
  const TPoint first = view->Grid()->ClientToScreen({cell.Left + 10, cell.Top + 8});
  const struct {
    int away;
    const char* after;
  } cases[] = {{0, "5.1 [Satellite 5]"}, {2, "5.1 [Satellite 5]"}, {40, "5.1 Satellite []5"}};
  const auto click = [&](int away) {
    display().MoveMouse({first.X + away, first.Y});
    display().PressButton();
    display().ReleaseButton();
    display().Advance(250);
    Application()->ProcessMessages();
  };
  view->OptionsBehavior()->SetImmediateEditor(true);
  for (const auto& [away, after] : cases) {
    SCOPED_TRACE(away);
    Press("<esc>");
    form->OtherGrid->SetFocus();
    display().Advance(1000);
    click(0);
    EXPECT_EQ(StateOf(view), "5.1 [Satellite 5]");
    click(away);
    EXPECT_EQ(StateOf(view), after);
    if (away > 2) continue;
    click(away);
    EXPECT_EQ(StateOf(view), "5.1 [Satellite 5]") << "the third one";
  }
}

// An open window takes Enter first; the next digits belong to the next cell.
TEST_F(GridEditingTest, EnterInAWindowOfACellGoesOn) {
  TcxGridTableView* view = form->Transponders;
  TcxGridDataController* data = view->DataController();
  const struct {
    const char* type;
    const char* properties;
    const char* keys;
    const char* shown;
  } cases[] = {{"String", "TcxComboBoxProperties", "<%down><down><enter>", "V"},
               {"DateTime", "TcxDateEditProperties", "<%down><right><enter>", "7/5/2001"},
               {"Float", "TcxCalcEditProperties", "<%down>8*4<enter>", "32"}};
  for (const auto& kind : cases) {
    SCOPED_TRACE(kind.properties);
    TcxGridColumn* column = view->Columns(2);
    column->DataBinding()->SetValueType(kind.type);
    column->SetPropertiesClassName(kind.properties);
    if (auto* combo = Cast<TcxComboBoxProperties>(column->Properties()))
      for (const char* item : {"V", "H"}) combo->Items()->Add(item);
    data->SetValue(3, 2,
                   kind.type == std::string("DateTime") ? Variant::Date(37076) : Variant::Null());
    form->OtherGrid->SetFocus();
    view->Controller().FocusCell(3, 2);
    Press(kind.keys);
    EXPECT_EQ(StateOf(view), "4.3");
    EXPECT_EQ(data->GetDisplayText(3, 2), kind.shown);
    Press("12<enter>");
    EXPECT_EQ(data->GetValue(3, 3).ToText(), "12");
  }
}

TEST_F(GridEditingTest, RowsStayToBeSeenDuringALongUpdate) {
  TcxGridTableView* view = form->Satellites;
  const std::string before = Ink(view, 3, 1);
  view->DataController()->Updating([&] {
    view->ViewInfo().InvalidateAll();
    EXPECT_EQ(Ink(view, 3, 1), before);
  });
}

TEST_F(GridEditingTest, ACheckBoxOverNumbers) {
  TcxGridTableView* view = form->Satellites;
  TcxGridColumn* column = view->CreateColumn();
  column->SetPropertiesClassName("TcxCheckBoxProperties");
  for (const char* type : {"Integer", "Float", "Currency", "Boolean"}) {
    column->DataBinding()->SetValueType(type);
    view->Controller().FocusCell(2, column->Index());
    std::string states;
    for (int press = 0; press < 3; ++press) {
      Press("< >");
      view->FinishEditing();
      states += Value(2, column->Index()) + " ";
    }
    EXPECT_EQ(states, type == std::string("Boolean") ? "True False True " : "1 0 1 ") << type;
  }
}

TEST_F(GridEditingTest, AnotherProgramEndsNoEdit) {
  Press("abc");
  display().LeaveProgram();
  Application()->ProcessMessages();
  EXPECT_EQ(StateOf(form->Satellites), "1.1 abc[]");
  EXPECT_EQ(Taken(), "");
}

TEST_F(GridEditingTest, ATableFilledAnewKeepsANewRowAlsoBehindAnotherProgram) {
  TcxGridDataController* data = form->Satellites->DataController();
  data->Append();
  Press("abc");
  display().LeaveProgram();
  Application()->ProcessMessages();
  data->Updating([&] {
    data->SetRecordCount(0);
    FillLists(form);
  });
  EXPECT_EQ(StateOf(form->Satellites), "33.1 abc[]");
}

// The program's own list has it since it was begun.
TEST_F(GridEditingTest, ANewRowIsTakenBackAfterTheTableWasFilledAnew) {
  TcxGridDataController* data = form->Satellites->DataController();
  data->Append();
  data->Updating([&] {
    data->SetRecordCount(0);
    FillLists(form);
    data->AppendRecord();
  });
  EXPECT_EQ(data->GetRecordCount(), 33);
  Press("<esc>");
  EXPECT_EQ(data->GetRecordCount(), 32);
}

// Where nothing was entered yet, that list has 0 and "".
TEST_F(GridEditingTest, ANewRowIsKnownAgainInAListOfNumbers) {
  TcxGridDataController* data = form->Transponders->DataController();
  form->OtherGrid->SetFocus();
  data->Append();
  form->Transponders->Controller().FocusCell(16, 1);
  Press("12");
  data->Updating([&] {
    data->SetRecordCount(0);
    FillLists(form);
    data->AppendRecord();
    for (int item : {0, 1, 3}) data->SetValue(16, item, 0);
    data->SetValue(16, 2, "");
  });
  EXPECT_EQ(data->GetRecordCount(), 17);
  Press("3<enter>");
  EXPECT_EQ(data->GetValue(16, 1).ToText(), "123");
}

// The list lacks the new row still, and has its namesake, or one that is alike but for the number.
TEST_F(GridEditingTest, ANewRowIsNotTakenForAnotherInATableFilledAnew) {
  TcxGridDataController* data = form->Satellites->DataController();
  const struct {
    int number;
    int namesake;
  } cases[] = {{5, 4}, {99, 31}};
  for (const auto& [number, namesake] : cases) {
    SCOPED_TRACE(number);
    const std::string name = Value(namesake, 1);
    data->Append();
    data->SetValue(32, 0, number);
    data->SetValue(32, 1, name);
    data->Updating([&] {
      data->SetRecordCount(0);
      FillLists(form);
    });
    EXPECT_EQ(data->GetRecordCount(), 33);
    EXPECT_EQ(data->GetFocusedRecordIndex(), 32);
    Press("<esc>");
    EXPECT_EQ(data->GetRecordCount(), 32);
    EXPECT_EQ(Value(namesake, 1), name);
  }
}

// The program keeps texts: one that was never entered is empty there.
TEST_F(GridEditingTest, WhatIsEnteredInAnEmptyCellStaysInATableFilledAnew) {
  TcxGridDataController* data = form->Satellites->DataController();
  data->SetOptions({});
  data->SetValue(3, 1, Variant::Null());
  form->Satellites->OptionsBehavior()->SetGoToNextCellOnEnter(false);
  form->Satellites->Controller().FocusCell(3, 1);
  Press("abc<enter>");
  data->Updating([&] {
    data->SetRecordCount(0);
    FillLists(form);
    data->SetValue(3, 1, "");
  });
  EXPECT_EQ(Value(3, 1), "abc");
}

// A list that is read each second, and still empty.
TEST_F(GridEditingTest, TheFirstRowIsWrittenWhileTheTableIsReadAgain) {
  TcxGridDataController* data = form->Satellites->DataController();
  const auto writeFirst = [&] {
    data->SetRecordCount(0);
    data->Append();
    form->Satellites->Controller().FocusCell(0, 1);
    Press("ab");
  };
  writeFirst();
  data->Updating([&] { data->SetRecordCount(0); });
  Press("c<enter>");
  EXPECT_EQ(Value(0, 1), "abc");
  // But who deletes it has deleted it.
  for (const bool byCode : {true, false}) {
    writeFirst();
    byCode ? data->SetRecordCount(0) : data->DeleteFocused();
    EXPECT_EQ(data->GetRecordCount(), 0) << byCode;
  }
  // Nor has a new document a row.
  data->Append();
  const auto command = CausedBy(Cause::Press);
  data->Updating([&] { data->SetRecordCount(0); });
  EXPECT_EQ(data->GetRecordCount(), 0);
}

// A timer reads the table while he reads a message.
TEST_F(GridEditingTest, BelowAMessageWhatOneWritesStaysAndNoOtherRowIsChosen) {
  TcxGridDataController* data = form->Satellites->DataController();
  const auto readAgain = [&](int gone) {
    data->Updating([&] {
      data->SetRecordCount(0);
      FillLists(form);
      if (gone >= 0) data->DeleteRecord(gone);
    });
  };
  const auto answer = [&](const std::function<void()>& meanwhile) {
    display().WhenIdle([&, meanwhile] {
      meanwhile();
      display().Advance(3000);
      display().WhenIdle([&] { Press("<enter>"); });
    });
  };
  data->Append();
  Press("abc");
  answer([&] { readAgain(-1); });
  MessageDlg("The backup is done.", mtInformation, {mbOK}, 0);
  Application()->ProcessMessages();
  Press("d");
  EXPECT_EQ(StateOf(form->Satellites), "33.1 abcd[]");
  Press("<esc><esc>");

  // Nor is another one deleted than that of the question.
  const int count = data->GetRecordCount();
  for (const bool isReadAgain : {true, false}) {
    data->SetFocusedRecordIndex(5);
    answer([&] { isReadAgain ? readAgain(5) : data->DeleteRecord(5); });
    Press("<^del>");
    EXPECT_EQ(data->GetRecordCount(), count - (isReadAgain ? 1 : 2));
  }
}

// A list of jobs: the state or the time in front, and the name.
TEST_F(GridEditingTest, OnlyTheRowOfTheQuestionIsDeleted) {
  TcxGridDataController* data = form->Satellites->DataController();
  const auto write = [&](const std::vector<const char*>& names, const char* state) {
    data->SetRecordCount(static_cast<int>(names.size()));
    for (int i = 0; i < data->GetRecordCount(); ++i) {
      data->SetValue(i, 0, state);
      data->SetValue(i, 1, names[i]);
    }
  };
  const struct {
    std::function<void()> meanwhile;
    const char* left;
  } cases[] = {
      {[&] { write({"copy", "print", "scan"}, "2"); }, "copy scan "},
      {[&] { write({"copy", "scan"}, "1"); }, "copy scan "},
      {[&] { data->DeleteRecord(1); }, "copy scan "},
      {[&] { data->DeleteRecord(0); }, "scan "},
  };
  for (const auto& [meanwhile, left] : cases) {
    write({"copy", "print", "scan"}, "1");
    data->SetFocusedRecordIndex(1);
    display().WhenIdle([&] {
      meanwhile();
      Application()->ProcessMessages();
      Press("<enter>");
    });
    Press("<^del>");
    std::string names;
    for (int i = 0; i < data->GetRecordCount(); ++i) names += Value(i, 1) + " ";
    EXPECT_EQ(names, left);
  }
}

// A timer reads the list again, where states change, jobs end and others come.
TEST_F(GridEditingTest, AllRowsOfTheQuestionAreDeletedAndNoOthers) {
  TcxGridDataController* data = form->Satellites->DataController();
  data->SetMultiSelect(true);
  int seconds = 0;
  const auto read = [&](const std::string& jobs) {
    seconds += 10;
    data->Updating([&] {
      data->SetRecordCount(0);
      for (const char job : jobs) {
        const int record = data->AppendRecord();
        data->SetValue(record, 0, seconds + record);
        data->SetValue(record, 1, std::string(3, job));
      }
    });
  };
  const std::pair<const char*, const char*> cases[] = {
      {"abcde", "bd"}, {"xabcde", "xbd"}, {"bcde", "bd"}, {"edcba", "db"}, {"abcdx", "bdx"}};
  for (const auto& [meanwhile, left] : cases) {
    SCOPED_TRACE(meanwhile);
    read("abcde");
    data->SetFocusedRecordIndex(0);
    data->SelectFocusedRowOnly();
    for (const int row : {2, 4}) data->ChangeRowSelection(row, true);
    display().WhenIdle([&] {
      read(meanwhile);
      Press("<enter>");
    });
    Press("<^del>");
    std::string jobs;
    for (int i = 0; i < data->GetRecordCount(); ++i) jobs += Value(i, 1)[0];
    EXPECT_EQ(jobs, left);
  }
}

// The state stands before the name.
TEST_F(GridEditingTest, JobsThatGoOnDuringTheQuestionAreDeletedAndNoneInTheirPlaces) {
  TcxGridDataController* data = form->Satellites->DataController();
  data->SetMultiSelect(true);
  for (const bool isAnother : {false, true}) {
    data->SetRecordCount(6);
    for (int i = 0; i < 6; ++i) {
      data->SetValue(i, 0, 1 + i / 4);
      data->SetValue(i, 1, std::string(3, "abcdef"[i]));
    }
    data->SetFocusedRecordIndex(0);
    data->SelectFocusedRowOnly();
    data->ChangeRowSelection(2, true);
    display().WhenIdle([&] {
      isAnother ? data->SetValue(2, 1, "xxx") : data->SetValue(2, 0, 2);
      Press("<enter>");
    });
    Press("<^del>");
    EXPECT_EQ(data->GetRecordCount(), isAnother ? 5 : 4);
  }
}

// They have little more than a number and a state.
TEST_F(GridEditingTest, JobsThatAllGoOnDuringTheQuestionAreDeletedAndNoneThatHasMovedUp) {
  TcxGridDataController* data = form->Satellites->DataController();
  data->SetMultiSelect(true);
  const auto read = [&](int first, const std::vector<std::string>& states) {
    data->SetRecordCount(3);
    for (int i = 0; i < 3; ++i) {
      data->SetValue(i, 0, first + i);
      data->SetValue(i, 1, states[i]);
    }
  };
  const std::pair<int, int> cases[] = {{7, 1}, {8, 2}};
  for (const auto& [first, left] : cases) {
    read(7, {"waiting", "waiting", "waiting"});
    data->SetFocusedRecordIndex(0);
    data->SelectFocusedRowOnly();
    data->ChangeRowSelection(1, true);
    display().WhenIdle([&] {
      read(first, {"done", "copying", "copying"});
      Press("<enter>");
    });
    Press("<^del>");
    EXPECT_EQ(data->GetRecordCount(), left);
    EXPECT_EQ(Value(0, 0), "9");
  }
}

// The ranks are there again, but others have them.
TEST_F(GridEditingTest, PlayersWhoChangeRanksDuringTheQuestionAreDeletedByTheirNames) {
  TcxGridDataController* data = form->Satellites->DataController();
  data->SetMultiSelect(true);
  const auto read = [&](const std::vector<std::pair<int, std::string>>& players) {
    data->SetRecordCount(static_cast<int>(players.size()));
    for (int i = 0; i < std::ssize(players); ++i) {
      data->SetValue(i, 0, players[i].first);
      data->SetValue(i, 1, players[i].second);
    }
  };
  read({{2, "Ann"}, {1, "Bob"}, {3, "Cid"}, {4, "Dan"}});
  data->SetFocusedRecordIndex(1);
  data->SelectFocusedRowOnly();
  data->ChangeRowSelection(2, true);
  display().WhenIdle([&] {
    read({{2, "Bob"}, {1, "Cid"}, {3, "Dan"}, {4, "Eve"}});
    Press("<enter>");
  });
  Press("<^del>");
  ASSERT_EQ(data->GetRecordCount(), 2);
  EXPECT_EQ(Value(0, 1) + Value(1, 1), "DanEve");
}

// Ctrl and a click take another row out again, which is the focused one then.
TEST_F(GridEditingTest, TheSelectedRowIsDeletedThoughTheTableIsReadAgainDuringTheQuestion) {
  TcxGridDataController* data = form->Satellites->DataController();
  data->SetMultiSelect(true);
  const auto read = [&] {
    data->SetRecordCount(0);
    for (const char* name : {"Ann", "Bob", "Cid"}) data->SetValue(data->AppendRecord(), 1, name);
  };
  read();
  data->SetFocusedRecordIndex(2);
  data->ClearSelection();
  data->ChangeRowSelection(0, true);
  display().WhenIdle([&] {
    read();
    Press("<enter>");
  });
  Press("<^del>");
  ASSERT_EQ(data->GetRecordCount(), 2);
  EXPECT_EQ(Value(0, 1) + Value(1, 1), "BobCid");
}

TEST_F(GridEditingTest, AJobThatGoesOnDuringTheQuestionIsDeleted) {
  TcxGridDataController* data = form->Satellites->DataController();
  for (const char* next : {"", "printing"}) {
    data->SetRecordCount(1);
    data->SetValue(0, 0, 7);
    data->SetValue(0, 1, "waiting");
    data->SetFocusedRecordIndex(0);
    display().WhenIdle([&] {
      data->SetValue(0, 1, "copying");
      if (*next) data->SetValue(data->AppendRecord(), 1, next);
      Press("<enter>");
    });
    Press("<^del>");
    EXPECT_EQ(data->GetRecordCount(), *next ? 1 : 0);
  }
}

// A command that asks for it after a dialog would write what was entered into that.
TEST_F(GridEditingTest, BehindAnotherWindowNoRowTakesThePlaceOfOneThatHasGone) {
  TcxGridDataController* data = form->Satellites->DataController();
  for (const char* key : {"<down>", "<f2>"}) {
    data->SetFocusedRecordIndex(4);
    Press(key);
    const int chosen = data->GetFocusedRecordIndex();
    TForm* const card = New<TForm>(&TForm::CreateNew, form);
    display().WhenIdle([&] {
      data->Updating([&] {
        data->SetRecordCount(0);
        FillLists(form);
        data->DeleteRecord(chosen);
      });
      card->SetModalResult(mrOk);
    });
    card->ShowModal();
    Application()->ProcessMessages();
    EXPECT_TRUE(form->Grid->Focused());
    EXPECT_EQ(data->GetFocusedRecordIndex(), -1) << key;
    form->Satellites->ViewInfo().SetTopRow(8);
    display().Advance(1000);
    Press(key[1] == 'd' ? "<down>" : "<right>");
    EXPECT_EQ(data->GetFocusedRowIndex(), 8) << "the first that he sees";
  }
}

}  // namespace
