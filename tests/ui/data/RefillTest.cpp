// A table that is emptied and filled anew in one update.

#include "ControllerFixture.h"

namespace {

class RefillTest : public ControllerTest {
 protected:
  std::string Focused() {
    const int record = data->GetFocusedRecordIndex();
    if (record < 0) return "none";
    return data->GetValue(record, 0).ToText() + data->GetValue(record, 1).ToText();
  }
};

TEST_F(RefillTest, TheFocusedRecordIsFoundByItsValues) {
  const struct {
    const char* words;
    const char* focused;
  } cases[] = {
      {"a1 b2 c3", "b2"},     {"x9 a1 b2 c3", "b2"}, {"b2 a1", "b2"},
      {"a1 b7 c3", "b7"},     // the first value is its name
      {"x9 a1 b7 c3", "b7"},  {"a1 c3", "none"},     {"x1 y2 z3", "none"},
      {"a1 b2 b2", "b2"},     {"b2 a1 b2", "none"},  // nobody knows which
      {"b5 b6", "none"},      {"", "none"},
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

// The first column has the rows' numbers.
TEST_F(RefillTest, ARowsNumberIsNoName) {
  const std::pair<const char*, const char*> cases[] = {
      {"16 27 38 49", "38"},  // one has come above
      {"18 29", "18"},
      {"17 29", "none"},
      {"15 26 37", "26"},  // all have new values
  };
  for (const auto& [words, focused] : cases) {
    SCOPED_TRACE(words);
    Fill("17 28 39");
    data->SetFocusedRecordIndex(1);
    Fill(words);
    EXPECT_EQ(Focused(), focused);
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

}  // namespace
