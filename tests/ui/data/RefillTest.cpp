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

TEST_F(RefillTest, AnEditGoesOn) {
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
