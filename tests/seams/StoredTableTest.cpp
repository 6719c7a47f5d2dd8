// A program that stores a table and reads it again, while people go on in it.

#include "TcxComboBox.h"
#include "TcxDataFilterCriteria.h"
#include "TcxTextEdit.h"
#include "WrittenFormTest.h"
#include "cxGrid.h"

namespace {

class StoredTableTest : public WrittenFormTest {
 protected:
  using Row = std::array<std::string, 3>;  // number, name, town

  void SetUp() override {
    WrittenFormTest::SetUp();
    MakeWindow(
        "Form: TForm { ClientWidth = 400 ClientHeight = 300 Grid: TcxGrid { Width = 400 Height = "
        "200 View: TcxGridTableView { Id: TcxGridColumn { Width = 0 } Name: TcxGridColumn { Width "
        "= 100 } Town: TcxGridColumn { Width = 100 } } Level: TcxGridLevel { GridView = View } } "
        "Town2: TcxTextEdit { Top = 220 } Sizes: TcxComboBox { Top = 250 Properties.Items.Strings "
        "= ( \"100\" \"10\" ) } }");
    view = Part<TcxGridTableView>("View");
    data = view->DataController();
    stored = {{"1", "Anna", "Ulm"}, {"2", "Ben", "Bonn"}, {"3", "Carl", "Rom"}};
    Read();
    window->Show();
    Application()->ProcessMessages();
  }
  void Read() {
    data->Updating([&] {
      data->SetRecordCount(0);
      for (const Row& row : stored) {
        const int record = data->AppendRecord();
        for (int i = 0; i < 3; ++i) data->SetValue(record, i, row[i]);
      }
    });
  }
  // In the order of their names; new ones get a number.
  void Store() {
    stored.clear();
    for (int i = 0; i < data->GetRecordCount(); ++i) {
      const auto text = [&](int item) { return data->GetDisplayText(i, item); };
      stored.push_back({text(0).empty() ? "9" : text(0), text(1), text(2)});
    }
    std::ranges::sort(stored, {}, [](const Row& row) { return row[1]; });
  }
  std::string Rows() {
    std::string all;
    for (const auto& [number, name, town] : stored) all += number + name + town + " ";
    return all;
  }
  void ClickCell(int row, int column) {
    const TRect cell = view->ViewInfo().CellBounds(row, column);
    display().Advance(1000);
    ClickAt(view->Grid(), cell.Left + 9, cell.Top + 9);
  }
  // A timer may come between its presses.
  void DoubleClickRow(
      int row, const std::function<void()>& timer = [] {}) {
    const TRect cell = view->ViewInfo().CellBounds(row, 1);
    display().Advance(1000);
    display().MoveMouse(view->Grid()->ClientToScreen({cell.Left + 9, cell.Top + 9}));
    for (const bool isSecond : {false, true}) {
      if (isSecond) timer();
      display().PressButton();
      display().ReleaseButton();
      Application()->ProcessMessages();
    }
  }

  TcxGridTableView* view = nullptr;
  TcxGridDataController* data = nullptr;
  std::vector<Row> stored;
};

TEST_F(StoredTableTest, ANewRecordIsGoneOnWithWhenItHasItsNumber) {
  ClickCell(1, 1);
  data->Append();
  for (const char* typed : {"Bo", "b<tab>Wi", "en"}) {
    Press(typed);
    view->FinishEditing();
    Store();
    Read();
  }
  EXPECT_EQ(Rows(), "1AnnaUlm 2BenBonn 9BobWien 3CarlRom ");
}

// A timer reads the table while somebody enters a second Anna.
TEST_F(StoredTableTest, ANewRecordIsNoneOfThoseThatWereThere) {
  ClickCell(1, 1);
  data->Append();
  Press("Anna<tab>");
  Read();
  Press("Wien");
  view->FinishEditing();
  Store();
  EXPECT_EQ(Rows(), "1AnnaUlm 9AnnaWien 2BenBonn 3CarlRom ");
}

// Its values have changed, and another one has those that it had.
TEST_F(StoredTableTest, AnotherOneLikeItIsNotChosen) {
  stored = {{"1", "ok", "0"}, {"2", "ok", "0"}};
  Read();
  data->SetFocusedRecordIndex(1);
  stored[1] = {"2", "error", "5"};
  Read();
  EXPECT_NE(data->GetFocusedRecordIndex(), 0);
}

// Among several like it the number tells which it is.
TEST_F(StoredTableTest, OneOfManyStaysChosenWhenItsValuesChange) {
  for (const int count : {2, 3})
    for (const char* errors : {"0", "5"}) {
      stored = {{"1", "ok", "0"}, {"2", "ok", "0"}, {"3", "ok", "0"}};
      stored.resize(count);
      Read();
      data->SetFocusedRecordIndex(1);
      stored[1] = {"2", "error", errors};
      Read();
      EXPECT_EQ(data->GetFocusedRecordIndex(), 1) << count << errors;
    }
}

// Or "Delete" would take Bob for Carl.
TEST_F(StoredTableTest, NoOtherOneIsChosenForTheNumberOfItsRow) {
  stored = {{"1", "Carl", "Rom"}, {"2", "Anna", "Rom"}, {"3", "Bob", "Rom"}};
  Read();
  data->SetFocusedRecordIndex(0);
  stored = {{"1", "Bob", "Rom"}, {"2", "Anna", "Rom"}, {"3", "Carl", "Rom"}};
  Read();
  EXPECT_NE(data->GetFocusedRecordIndex(), 0);
}

// Not the one that was open in the record that the store has put elsewhere.
TEST_F(StoredTableTest, TheClickedCellIsOpened) {
  data->OnAfterPost = {window, [](TObject*, TcxCustomDataController*) { onCommand(); }};
  onCommand = [&] {
    Store();
    Read();
  };
  ClickCell(1, 1);
  Press("<^a>Aaron");
  ClickCell(0, 2);
  Press("<^a>Kiel");
  view->FinishEditing();
  EXPECT_EQ(Rows(), "2AaronBonn 1AnnaKiel 3CarlRom ");
}

// The entry stands, and he who hears that goes on.
TEST_F(StoredTableTest, WhereSavingFailsNobodyIsHeldInACell) {
  expectErrors = true;
  data->SetOptions(data->Options() + TcxDataControllerOptions{dcoImmediatePost});
  data->OnAfterPost = {window, [](TObject*, auto*) { throw Exception("The disk is full."); }};
  ClickCell(0, 1);
  Press("Ev");
  EXPECT_THROW(data->Post(), Exception);  // by a timer
  Press("e");
  Click(Part<TcxTextEdit>("Town2"));
  Press("Kiel");
  EXPECT_EQ(data->GetDisplayText(0, 1) + Part<TcxTextEdit>("Town2")->Text(), "EveKiel");
  EXPECT_EQ(errors, std::vector<std::string>{"The disk is full."});
}

TEST_F(StoredTableTest, WhoWasRenamedStaysInSight) {
  data->Filter().AddItem(nullptr, view->Columns(1), ckLike, "nn", "%nn%");
  data->Filter().SetActive(true);
  ClickCell(0, 1);
  const int record = data->GetFocusedRecordIndex();
  data->Updating([&] {
    data->SetValue(record, 1, "Eve");
    data->SetFocusedRecordIndex(record);
  });
  Store();
  Read();
  EXPECT_EQ(data->GetDisplayText(data->GetFocusedRecordIndex(), 1), "Eve");
}

// The search begins as its field is left.
TEST_F(StoredTableTest, ADoubleClickOpensNoOtherThanThePressedOne) {
  view->OptionsData()->SetEditing(false);
  data->Filter().AddItem(nullptr, view->Columns(1), ckEqual, "Ben", "Ben");
  Part<TcxTextEdit>("Town2")->OnExit = Command();
  onCommand = [&] { data->Filter().SetActive(true); };
  std::string opened;
  view->Grid()->OnDblClick =
      Do([&](TObject*) { opened += data->GetDisplayText(data->GetFocusedRecordIndex(), 1); });
  for (const int row : {0, 1, 2}) {
    data->Filter().SetActive(false);
    Part<TcxTextEdit>("Town2")->SetFocus();
    DoubleClickRow(row);
  }
  EXPECT_EQ(opened, "Ben");
}

// As one that is done, in a list of what is to be done.
TEST_F(StoredTableTest, ArrowsGoOnWhereADoubleClickHasHiddenItsRow) {
  view->OptionsData()->SetEditing(false);
  data->Filter().AddItem(nullptr, view->Columns(2), ckNotEqual, "done", "done");
  data->Filter().SetActive(true);
  view->Grid()->OnDblClick =
      Do([&](TObject*) { data->SetValue(data->GetFocusedRecordIndex(), 2, "done"); });
  DoubleClickRow(1);
  Press("<down>");
  EXPECT_EQ(data->GetFocusedRecordIndex(), 0);
}

TEST_F(StoredTableTest, WhatIsTypedAfterADoubleClickIsForNoOtherRow) {
  DoubleClickRow(0, [&] { data->SetFocusedRecordIndex(2); });
  Press("Eve<enter>");
  DoubleClickRow(1, [&] { data->DeleteRecord(1); });
  Press("Bob<enter>");
  Store();
  EXPECT_EQ(Rows(), "3CarlRom 1EveUlm ");
}

// As one of measurements, which are read again each second.
TEST_F(StoredTableTest, ADoubleClickOpensALineWhoseValuesHaveJustChanged) {
  view->OptionsData()->SetEditing(false);
  std::string opened;
  view->Grid()->OnDblClick =
      Do([&](TObject*) { opened += data->GetDisplayText(data->GetFocusedRecordIndex(), 0); });
  const auto measure = [&](const char* time) {
    stored.clear();
    for (const char* line : {"1", "2", "3", "4", "5"})
      stored.push_back({line, std::string(time) + line, time});
    Read();
  };
  measure("7");
  DoubleClickRow(1, [&] { measure("8"); });
  EXPECT_EQ(opened, "2");
}

TEST_F(StoredTableTest, AnEntryIsFoundByItsWholeName) {
  auto* sizes = Part<TcxComboBox>("Sizes");
  sizes->SetFocus();
  Press("10<tab>");
  EXPECT_EQ(sizes->Text(), "10");
}

}  // namespace
