// The controller beside a simple model of it, through long random sequences of what users and
// programs do. With an external source the same must come out, and others change that too.

#include <algorithm>

#include "ControllerFixture.h"
#include "MemorySource.h"
#include "Seeds.h"
#include "TcxDataSummary.h"

namespace {

struct Record {
  int id;
  int name;
  int count;
};

class ModelTest : public ControllerTest, public testing::WithParamInterface<unsigned> {
 protected:
  void SetUp() override {
    ControllerTest::SetUp();
    AddItem("Id", TcxIntegerValueType::Class());
    data->SetMultiSelect(true);
    if (IsExternal()) data->SetCustomDataSource(source_.get());
    source_->reports = GetParam() / 2 % 2;
    data->Summary().DefaultGroupSummaryItems()->AddSummaryItem(data->GetItem(1), spGroup, "",
                                                               skSum);
    data->Summary().FooterSummaryItems()->AddSummaryItem(data->GetItem(1), spFooter, "", skSum);
    ListenToEvents();
  }

  bool IsExternal() const { return GetParam() % 2; }
  int IdOf(int record) { return data->GetValue(record, 2).ToInteger(); }

  // What is written while a record is edited goes when that is cancelled.
  bool IsEdited(int i) { return edited_ != 0 && model_[i].id == edited_; }
  void SetName(int i, int name) {
    if (IsEdited(i)) return;
    model_[i].name = name;
    data->SetValue(i, 0, std::string(1, static_cast<char>('a' + name)));
  }
  void SetCount(int i, int count) {
    if (IsEdited(i)) return;
    model_[i].count = count;
    data->SetValue(i, 1, count);
  }
  void Insert(int i) {
    data->Updating([&] {
      data->InsertRecord(i);
      model_.insert(model_.begin() + i, {++lastId_, 0, 0});
      data->SetValue(i, 2, lastId_);
      SetName(i, random_(5));
      SetCount(i, random_(4));
    });
  }
  void Delete(int i) {
    data->Updating([&] {
      data->DeleteRecord(i);
      model_.erase(model_.begin() + i);
    });
  }

  // An edit that stays open until something ends it.
  void Edit() {
    if (data->GetFocusedRecordIndex() < 0 || data->IsEditing()) return;
    edited_ = IdOf(data->GetFocusedRecordIndex());
    data->SetEditValue(0, "e", TcxEditValueSource::Text);
  }
  void FollowEdit() {
    const std::string log = view->Take();
    if (edited_ == 0 || data->IsEditing()) return;
    if (log.find("AfterPost") != log.npos)
      for (Record& record : model_)
        if (record.id == edited_) record.name = 4;
    edited_ = 0;
  }

  // What a handler does about it now and then.
  void React() {
    if (isReacting_ || model_.empty() || random_(6) > 0) return;
    const ScopedValue reacting(isReacting_, true);
    const int any = random_(static_cast<int>(model_.size()));
    switch (random_(4)) {
      case 0:
        return Insert(any);
      case 1:
        return Delete(any);
      case 2:
        return SetCount(any, random_(4));
      default:
        throw EConvertError("as it happens");
    }
  }

  // Alone, or several in one update, with handlers that change things or raise.
  void Act() {
    try {
      if (random_(4) > 0) return Step();
      data->Updating([&] {
        for (int i = random_(6); i >= 0; --i) {
          Step();
          FollowEdit();
        }
      });
    } catch (const EConvertError&) {
    } catch (const EcxInvalidDataControllerOperation&) {
      // A row that was seen before the update began may have lost its record.
      ASSERT_EQ(data->UpdateCount(), 0);
    }
  }

  // Somebody else moves a record.
  void MoveInSource(int from, int to) {
    if (!IsExternal()) return;
    const auto move = [&](auto& list) {
      const auto record = list[from];
      list.erase(list.begin() + from);
      list.insert(list.begin() + to, record);
    };
    move(model_);
    move(source_->records);
    source_->DataChanged();
  }

  void Step() {
    const int count = static_cast<int>(model_.size());
    const int any = count == 0 ? 0 : random_(count);
    const int rows = data->GetRowCount();
    const auto order = static_cast<TcxDataSortOrder>(random_(3));
    switch (random_(count == 0 ? 1 : 16)) {
      case 0:
      case 1:
        return Insert(random_(count + 1));
      case 2:
        return Delete(any);
      case 3:
        return SetName(any, random_(5));
      case 4:
        return SetCount(any, random_(4));
      case 5:
        data->ChangeSorting(random_(2), order);
        break;
      case 6:
        data->Groups().ChangeItemGroupIndex(random_(2), random_(3) - 1);
        break;
      case 7:
        limit_ = random_(4);
        data->Filter().BeginUpdate();
        data->Filter().RemoveAllItems();
        data->Filter().AddItem(nullptr, data->GetItem(1), ckLessEqual, "", limit_);
        data->Filter().SetActive(true);
        data->Filter().EndUpdate();
        break;
      case 8:
        if (rows > 0) data->Groups().ChangeExpanding(random_(rows), random_(2), random_(2));
        break;
      case 9:
        if (rows > 0) data->SetFocusedRowIndex(random_(rows));
        break;
      case 10:
        if (rows > 0) data->SelectRows(random_(rows), random_(rows));
        break;
      case 11:
        data->SetFocusedRecordIndex(any);
        break;
      case 12:
        if (data->IsEditing()) break;
        Edit();
        if (data->UpdateCount() == 0) CheckRows();
        data->Cancel();
        break;
      case 13:
        return Edit();
      case 14:
        return random_(2) ? data->Post() : data->Cancel();
      default:
        MoveInSource(any, random_(count));
    }
  }

  // Whatever happened, the rows make sense and hold what the model says.
  void CheckRows() {
    const int levels = data->Groups().GetLevelCount();
    int listIndex = 0;
    for (int row = 0; row < data->GetRowCount(); ++row) {
      const TcxRowInfo info = data->GetRowInfo(row);
      ASSERT_GE(info.RecordListIndex, 0);
      ASSERT_LT(info.RecordListIndex, data->GetDataRowCount());
      if (info.Level < levels) continue;
      ASSERT_GE(info.RecordListIndex, listIndex) << "row " << row;
      listIndex = info.RecordListIndex + 1;
      ASSERT_EQ(data->GetRowIndexByRecordIndex(info.RecordIndex, false), row);
    }
    ASSERT_LT(data->GetFocusedRowIndex(), data->GetRowCount());
    const int focused = data->GetFocusedRowIndex();
    ASSERT_EQ(data->GetFocusedRecordIndex(),
              focused < 0 ? -1 : data->GetRowInfo(focused).RecordIndex);
    int previous = -1;
    data->ForEachRow(true, [&](int row, const TcxRowInfo&) {
      EXPECT_GT(row, previous);
      previous = row;
      return true;
    });
  }

  void CheckOrder() {
    std::vector<int> fields;  // 1 and up ascending, -1 and down descending
    const auto add = [&](const TcxSortingFieldList& list) {
      for (const auto& [field, order] : list.Entries()) {
        const int key = field->Index() + 1;
        const auto same = [&](int other) { return std::abs(other) == key; };
        if (std::none_of(fields.begin(), fields.end(), same))
          fields.push_back(order == soDescending ? -key : key);
      }
    };
    add(data->Info().GroupingFields());
    add(data->Info().SortingFields());
    // The filter leaves the one that was chosen, though it is none of its own, until one goes on to
    // another: its group is none.
    const int row = data->GetFocusedRowIndex();
    const bool isOnRecord =
        row >= 0 && data->GetRowInfo(row).Level == data->Groups().GetLevelCount();
    const auto isKept = [&](int i) {
      return (!isOnRecord || i == data->GetFocusedRecordIndex()) &&
             data->Provider().StaysInSight(i);
    };
    std::vector<Record> expected;
    for (int i = 0; i < std::ssize(model_); ++i)
      if (limit_ < 0 || model_[i].count <= limit_ || isKept(i)) expected.push_back(model_[i]);
    std::stable_sort(expected.begin(), expected.end(), [&](const Record& a, const Record& b) {
      for (const int field : fields) {
        const int difference = std::abs(field) == 1 ? a.name - b.name : a.count - b.count;
        if (difference != 0) return (difference < 0) == (field > 0);
      }
      return false;
    });
    ASSERT_EQ(data->GetDataRowCount(), std::ssize(expected));
    for (std::size_t i = 0; i < expected.size(); ++i)
      ASSERT_EQ(IdOf(data->GetDataRecordIndex(static_cast<int>(i))), expected[i].id) << i;
    CheckSums(expected);
  }

  void CheckSums(const std::vector<Record>& shown) {
    const auto sum = [&](auto&& belongs) {
      int result = 0;
      for (const Record& record : shown)
        if (belongs(record)) result += record.count;
      return result;
    };
    const int total = sum([](const Record&) { return true; });
    const Variant footer = data->Summary().GetFooterSummaryValue(0);
    ASSERT_EQ(footer.IsNull() ? 0 : footer.ToInteger(), total);
    const TcxGroupingFieldList& fields = data->Info().GroupingFields();
    for (int row = 0; row < data->GetRowCount(); ++row) {
      const TcxRowInfo info = data->GetRowInfo(row);
      if (info.Level >= fields.Count()) continue;
      const int id = IdOf(info.RecordIndex);
      const Record first = *std::ranges::find(shown, id, &Record::id);
      TcxDataGroupSummaryItems* items;
      std::vector<Variant> values;
      ASSERT_TRUE(data->Summary().GetGroupSummaryInfo(row, items, values));
      ASSERT_EQ(values.at(0).ToInteger(), sum([&](const Record& record) {
                  for (int level = 0; level <= info.Level; ++level)
                    if (fields.At(level).field->Index() == 0 ? record.name != first.name
                                                             : record.count != first.count)
                      return false;
                  return true;
                }))
          << row;
    }
  }

  Owned<TMemorySource> source_ = MakeOwned<TMemorySource>();
  Dice random_{GetParam()};
  std::vector<Record> model_;
  int lastId_ = 0;
  int limit_ = -1;
  int edited_ = 0;  // its id
  bool isReacting_ = false;
};

INSTANTIATE_TEST_SUITE_P(Seeds, ModelTest, Seeds(60));

TEST_P(ModelTest, EveryStepKeepsTheRowsTrue) {
  for (int step = 0; step < 150; ++step) {
    SCOPED_TRACE("step " + std::to_string(step));
    Step();
    FollowEdit();
    CheckRows();
    if (!data->IsEditing()) CheckOrder();
    if (HasFailure()) return;
  }
}

TEST_P(ModelTest, UpdatesAndHandlersKeepTheRowsTrue) {
  view->On(GetParam() / 4 % 2 ? "OnData" : "BeforePost", [this] { React(); });
  for (int step = 0; step < 100; ++step) {
    SCOPED_TRACE("step " + std::to_string(step));
    Act();
    {
      // What a handler has interrupted is done at the next occasion.
      const ScopedValue reacting(isReacting_, true);
      data->Refresh();
    }
    FollowEdit();
    CheckRows();
    if (!data->IsEditing()) CheckOrder();
    if (HasFailure()) return;
  }
}

// A record keeps the focus as long as it is there and shown.
TEST_P(ModelTest, TheFocusStaysWithItsRecordThroughChangesOfOthers) {
  for (int i = 0; i < 20; ++i) Insert(i);
  data->Groups().ChangeItemGroupIndex(0, 0);
  data->Groups().ExpandAllGroups();
  data->SetFocusedRecordIndex(10);
  const int id = IdOf(10);
  for (int step = 0; step < 500; ++step) {
    const int any = random_(static_cast<int>(model_.size()));
    const int action = random_(5);
    if (action == 0) Insert(any);
    if (action == 1 && model_[any].id != id) Delete(any);
    if (action == 2) SetName(any, random_(5));
    if (action == 3) data->ChangeSorting(1, static_cast<TcxDataSortOrder>(random_(3)));
    if (action == 4) MoveInSource(any, random_(static_cast<int>(model_.size())));
    ASSERT_EQ(IdOf(data->GetFocusedRecordIndex()), id) << step << " " << action;
    ASSERT_EQ(data->GetRowInfo(data->GetFocusedRowIndex()).Level, 1) << step;
  }
}

// A record stays selected as long as it is there and shown, and no other becomes it.
TEST_P(ModelTest, TheSelectionStaysWithItsRecords) {
  for (int i = 0; i < 20; ++i) Insert(i);
  data->SetFocusedRowIndex(0);
  data->ClearSelection();
  std::vector<int> selected;
  const auto take = [&] {
    std::vector<int> ids;
    for (int i = 0; i < data->GetSelectedCount(); ++i)
      ids.push_back(IdOf(data->GetRowInfo(data->GetSelectedRowIndex(i)).RecordIndex));
    std::ranges::sort(ids);
    return ids;
  };
  for (int step = 0; step < 100; ++step) {
    const int count = static_cast<int>(model_.size());
    const int any = random_(count);
    const int action = random_(6);
    const auto change = [&] {
      if (action == 0) Insert(any);
      if (action == 1 && count > 3) {
        std::erase(selected, model_[any].id);
        Delete(any);
      }
      if (action == 2) SetName(any, random_(5));
      if (action == 3) data->ChangeSorting(random_(2), static_cast<TcxDataSortOrder>(random_(3)));
      if (action == 4) MoveInSource(any, random_(count));
    };
    if (random_(3) == 0)
      data->Updating(change);
    else
      change();
    if (action == 5) {
      data->ChangeRowSelection(any, random_(2));
      selected = take();
    }
    std::ranges::sort(selected);
    ASSERT_EQ(take(), selected) << step << " " << action;
  }
}

}  // namespace
