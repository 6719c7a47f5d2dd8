// A table that is filled anew: emptied before, or over the former values.

#include <ctime>
#include <sstream>

#include "ControllerFixture.h"

namespace {

class RefillTest : public ControllerTest {
 protected:
  std::string Focused() {
    const int record = data->GetFocusedRecordIndex();
    if (record < 0) return "none";
    return data->GetValue(record, 0).ToText() + data->GetValue(record, 1).ToText();
  }
  // As programs do it that don't empty the table.
  void FillOver(const std::string& words) {
    std::istringstream stream(words);
    data->SetRecordCount(static_cast<int>(std::ranges::count(words, ' ')) + 1);
    int record = 0;
    for (std::string word; stream >> word; ++record) {
      data->SetValue(record, 0, word.substr(0, 1));
      data->SetValue(record, 1, word.substr(1));
    }
  }
};

TEST_F(RefillTest, TheFocusedRecordIsFoundByItsValues) {
  const struct {
    const char* words;
    const char* focused;
  } cases[] = {
      {"a1 b2 c3", "b2"},    {"x9 a1 b2 c3", "b2"}, {"b2 a1", "b2"},
      {"a1 b7 c3", "b7"},  // the first value is its name
      {"x9 a1 b7 c3", "b7"}, {"a1 c3", "none"},     {"x7 y8 z9", "none"},
      {"a1 b2 b2", "b2"},    {"b2 a1 b2", "b2"},  // one of them
      {"b5 b6", "none"},     {"", "none"},
  };
  for (const bool isGrouped : {false, true})
    for (const auto& [words, focused] : cases) {
      SCOPED_TRACE(words);
      Fill("a1 b2 c3");
      data->Groups().ChangeItemGroupIndex(1, isGrouped ? 0 : -1);
      data->SetFocusedRecordIndex(1);
      Fill(words);
      EXPECT_EQ(Focused(), focused);
      EXPECT_EQ(data->GetFocusedRowIndex() < 0, focused == std::string("none"));
    }
}

// The program reads its list again when it hears of a deletion, and may choose.
TEST_F(RefillTest, AfterADeletionTheNextOneIsChosen) {
  ListenToEvents();
  const auto deleteSecond = [&](const std::function<void()>& choose) {
    Fill("a1 b2 c3 d4");
    data->SetFocusedRecordIndex(1);
    view->On("AfterDelete", [&] { Fill("a1 c3 d4"), choose(); });
    data->DeleteFocused();
    return Focused();
  };
  EXPECT_EQ(deleteSecond([] {}), "c3");
  EXPECT_EQ(deleteSecond([&] { data->SetFocusedRecordIndex(2); }), "d4");
}

// It takes each out of its own list when it hears of it, and reads that again.
TEST_F(RefillTest, AllSelectedOnesAreDeletedThoughTheTableIsReadAgain) {
  ListenToEvents();
  data->SetMultiSelect(true);
  const std::pair<const char*, const char*> handlers[] = {{"BeforeDelete3", "BeforeDelete1"},
                                                          {"AfterDelete", "AfterDelete"}};
  for (const auto& [first, second] : handlers)
    for (const std::string all : {"a1 b2 c3 d4 e5", "a5 b5 c5 d5 e5", "a1 a1 c3 d4 d4"})
      for (const bool isEmptied : {true, false}) {
        SCOPED_TRACE(testing::Message() << first << " " << all << isEmptied);
        std::string list = all;
        Fill(list);
        data->SetFocusedRecordIndex(3);
        for (const int row : {1, 3}) data->ChangeRowSelection(row, true);
        int record = 3;
        view->On(first, [&] {
          list.erase(3 * std::exchange(record, 1), 3);
          view->trap = second;
          isEmptied ? Fill(list) : data->Updating([&] { FillOver(list); });
        });
        data->DeleteSelection();
        EXPECT_EQ(list, all.substr(0, 3) + all.substr(6, 3) + all.substr(12));
        EXPECT_EQ(data->GetRecordCount(), 3);
        EXPECT_EQ(Focused(), all.substr(12));
      }
}

// The newest stands above and has the highest number.
TEST_F(RefillTest, AllSelectedOnesAreDeletedThoughTheOthersGetNewNumbers) {
  ListenToEvents();
  data->SetMultiSelect(true);
  Fill("61 52 43 34 25 16");
  for (const int row : {0, 2, 5}) data->ChangeRowSelection(row, true);
  view->On("AfterDelete", [&] {
    const int count = data->GetRecordCount();
    for (int i = 0; i < count; ++i) data->SetValue(i, 0, std::to_string(count - i));
  });
  data->DeleteSelection();
  EXPECT_EQ(Rows(), "321");
  EXPECT_EQ(data->GetValue(0, 1), 2);
}

TEST_F(RefillTest, WhoDeletesARecordHimselfAndNumbersTheRestLosesNoOther) {
  ListenToEvents();
  data->SetMultiSelect(true);
  Fill("17 27 37 47 57 67");
  for (const int row : {0, 1, 4}) data->ChangeRowSelection(row, true);
  int record = 4;
  view->On("BeforeDelete4", [&] {
    data->DeleteRecord(record--);
    if (record == 3) record = 1;
    for (int i = 0; i < data->GetRecordCount(); ++i) data->SetValue(i, 0, std::to_string(i + 1));
    view->trap = "BeforeDelete" + std::to_string(record);
  });
  data->DeleteSelection();
  EXPECT_EQ(data->GetRecordCount(), 3);
}

// The list is sorted, and the next one deleted would be the original.
TEST_F(RefillTest, ACopyThatGetsItsOwnNameIsNotTheOriginal) {
  Fill("a1 b7 b7 c3");
  data->SetFocusedRecordIndex(2);
  Fill("A7 a1 b7 c3");
  EXPECT_NE(Focused(), "b7");
}

// Values change where they are, unless rows have come or gone, too, and the same one is elsewhere.
TEST_F(RefillTest, WhereTheFormerValuesAreOverwrittenTheSameOneIsFound) {
  const struct {
    const char* words;
    int chosen;
    const char* focused;
  } cases[] = {
      {"x9 a1 b2 c3", 1, "b2"}, {"b2 c3", 1, "b2"},    {"b2 c3", 2, "c3"},
      {"x9 a1 b7 c3", 1, "a1"}, {"c3 b2 a1", 0, "c3"}, {"a1 b7 c8", 1, "b7"},
      {"A1 B2 C3", 1, "B2"},    {"a1 b2", 2, "b2"},    {"b2 a1 b2 c3", 1, "b2"},
  };
  for (const bool isSorted : {false, true})
    for (const auto& [words, chosen, focused] : cases) {
      SCOPED_TRACE(testing::Message() << words << isSorted);
      data->SetMultiSelect(false);
      Fill("a1 b2 c3");
      data->ChangeSorting(1, isSorted ? soAscending : soNone);
      data->SetMultiSelect(true);
      data->SetFocusedRecordIndex(chosen);
      data->SelectFocusedRowOnly();
      data->Updating([&] { FillOver(words); });
      EXPECT_EQ(Focused(), focused);
      if (data->GetSelectedCount() > 0) {
        EXPECT_EQ(data->SelectedRecords(), std::vector{data->GetFocusedRecordIndex()});
      }
    }
}

// Other changes by code have nothing to do with it.
TEST_F(RefillTest, TheChoiceStaysWhereTheProgramChangesRows) {
  const std::function<void()> deeds[] = {
      [&] { data->SetValue(1, 0, "x"); },
      [&] { data->SetValue(1, 0, "x"), data->SetValue(data->AppendRecord(), 0, "b"); },
      [&] { data->SetValue(2, 0, "b"), data->SetValue(1, 0, "c"), data->SetValue(2, 1, 2); },
      [&] { data->SetFocusedRecordIndex(0), FillOver("x9 a1 b2"), data->SetFocusedRecordIndex(1); },
      [&] { FillOver("x9 a1 b2"), data->SetFocusedRecordIndex(1); },
      [&] {
        Fill("- - -");
        for (int i = 0; i < 3; ++i) data->SetValue(i, 0, Variant::Null());
        data->SetFocusedRecordIndex(1);
        FillOver("a1 b2 c3");
      },
  };
  for (const auto& deed : deeds)
    for (const bool isOneUpdate : {true, false}) {
      Fill("a1 b2 b2");
      data->SetFocusedRecordIndex(1);
      isOneUpdate ? data->Updating(deed) : deed();
      EXPECT_EQ(data->GetFocusedRecordIndex(), 1);
    }
}

// The first column has numbers: of the records, or of the rows.
TEST_F(RefillTest, ANumberMayBeTheRows) {
  const std::pair<const char*, const char*> cases[] = {
      {"17 28 39 40", "28"}, {"15 26 37", "26"},  // all have new values
      {"28 39", "28"},       {"18 29", "18"},     // the first one has gone
      {"17 27 38", "27"},    {"16 27 38 49", "38"}, {"17 29", "none"},
  };
  for (const auto& [words, focused] : cases) {
    SCOPED_TRACE(words);
    Fill("17 28 39");
    data->SetFocusedRecordIndex(1);
    Fill(words);
    EXPECT_EQ(Focused(), focused);
  }
  // One that is alike was there before, under its own number.
  Fill("17 28 37");
  data->SetFocusedRecordIndex(0);
  Fill("28 37");
  EXPECT_EQ(Focused(), "none");
  // Or the rows have kept their places.
  Fill("17 28 39");
  data->SetFocusedRecordIndex(1);
  data->Updating([&] { FillOver("17 27 38"); });
  EXPECT_EQ(Focused(), "27");
  data->Updating([&] { FillOver("16 27 37 48"); });
  EXPECT_EQ(Focused(), "37");
}

// Of another satellite there are other channels. It must not take long to see that.
TEST_F(RefillTest, ANumberBelongsToTheName) {
  const auto fill = [&](int first, int count) {
    data->Updating([&] {
      data->SetRecordCount(0);
      data->SetRecordCount(count);
      for (int i = 0; i < count; ++i) {
        data->SetValue(i, 0, "Channel " + std::to_string(first + i));
        data->SetValue(i, 1, 27500);
      }
    });
  };
  for (const int count : {1, 2, 5000}) {
    fill(1, count);
    data->SetFocusedRecordIndex(count / 2);
    const std::clock_t before = std::clock();
    fill(count + 1, count);
    EXPECT_EQ(Focused(), "none");
    EXPECT_LT(std::clock() - before, 5 * CLOCKS_PER_SEC);
  }
}

// Who shows it beside the table, or has turned the wheel, isn't told of another one.
TEST_F(RefillTest, TheSameRecordHasOnlyMoved) {
  data->SetMultiSelect(true);
  Fill("a1 b2 c3");
  data->SetFocusedRecordIndex(1);
  data->SelectFocusedRowOnly();
  const std::pair<const char*, const char*> cases[] = {{"a1 b2 c3", "record1>1"},
                                                       {"x9 a1 b2 c3", "record2>2"}};
  for (const auto& [words, told] : cases) {
    SCOPED_TRACE(words);
    view->On(told, [&] { view->trap = "heard"; });
    Fill(words);
    EXPECT_EQ(view->trap, "heard");
    EXPECT_EQ(data->SelectedRecords(), std::vector{data->GetFocusedRecordIndex()});
  }
}

TEST_F(RefillTest, TheProgramMayChooseAnotherOne) {
  Fill("a1 b2 c3");
  data->SetFocusedRecordIndex(1);
  data->Updating([&] {
    Fill("a1 b2 c3");
    data->SetFocusedRecordIndex(2);
  });
  EXPECT_EQ(Focused(), "c3");
  // Of some that are deleted, the next one takes the place.
  data->SetFocusedRecordIndex(1);
  data->Updating([&] { data->DeleteRecord(1); });
  EXPECT_EQ(Focused(), "c3");
}

// Who has gone to another customer leaves his row behind.
TEST_F(RefillTest, NothingIsEnteredInANextTable) {
  const std::function<void()> ways[] = {[&] { data->SetFocusedRecordIndex(1); },
                                        [&] { data->Append(); }};
  for (const auto& begin : ways) {
    Fill("a1 b2 c3");
    begin();
    data->SetEditValue(1, 7, TcxEditValueSource::Value);
    Fill("a1 b2 c4");
    EXPECT_FALSE(data->IsEditing());
    EXPECT_EQ(Rows(), "abc");
    EXPECT_EQ(data->GetValue(1, 1), 2);
  }
}

TEST_F(RefillTest, AnEditGoesOn) {
  data->isWorkedIn = true;
  const std::pair<const char*, const char*> cases[] = {
      {"a1 b2 c3", "abc"}, {"x9 a1 b2 c3", "xabc"}, {"a1 y2 c3", "ayc"}};
  for (const auto& [words, rows] : cases) {
    SCOPED_TRACE(words);
    Fill("a1 b2 c3");
    data->SetFocusedRecordIndex(1);
    data->SetEditValue(0, "y", TcxEditValueSource::Value);
    Fill(words);
    EXPECT_EQ(Focused(), "y2");
    ASSERT_TRUE(data->IsEditing());
    data->Cancel();
    EXPECT_EQ(Rows(), rows);
  }
  // Also of a new record, whether the program knows it or not.
  for (const char* words : {"a1 b2", "a1 b2 n"}) {
    SCOPED_TRACE(words);
    Fill("a1 b2");
    data->Append();
    data->SetEditValue(0, "n", TcxEditValueSource::Value);
    Fill(words);
    data->SetEditValue(1, 7, TcxEditValueSource::Value);
    data->Post();
    EXPECT_EQ(Rows(), "abn");
    EXPECT_EQ(Focused(), "n7");
  }
}

// A program makes its columns anew, too.
TEST_F(RefillTest, ATableWithoutColumnsIsFilled) {
  Fill("a1 b2");
  data->SetFocusedRecordIndex(1);
  data->RemoveItem(data->GetItem(1));
  data->RemoveItem(data->GetItem(0));
  data->Updating([&] {
    data->SetRecordCount(0);
    data->SetRecordCount(1);
  });
  EXPECT_EQ(data->GetRecordCount(), 1);
}

}  // namespace
