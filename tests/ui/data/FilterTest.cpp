#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "DateText.h"
#include "Dates.h"
#include "SystemInfo.h"
#include "TcxFilterCriteria.h"
#include "cxVariants.h"

namespace {

// What conditions are about: something with a name, a number and a value for each record.
struct TItem : TObject {
  std::string name;
  int id = 0;
  std::vector<Variant> values;
};

class TItemCondition : public TcxFilterCriteriaItem {
  CLASS(TItemCondition, TcxFilterCriteriaItem)
 public:
  TItem* Item() { return static_cast<TItem*>(GetItemLinkObject()); }
  Variant GetDataValue(int record) override { return Item()->values.at(record); }
  std::string GetFieldCaption() override { return Item()->name; }
  std::string GetFieldName() override { return Item()->name; }
};

class TItemCriteria : public TcxFilterCriteria {
  CLASS(TItemCriteria, TcxFilterCriteria)
 public:
  void CreateFor(std::vector<TItem*> value) {
    Create();
    items = std::move(value);
    SetStreamVersion(3);
  }
  ClassRef<TcxFilterCriteriaItem> GetItemClass() override { return TItemCondition::Class(); }
  int GetIDByItemLink(TObject* link) override { return static_cast<TItem*>(link)->id; }
  std::string GetNameByItemLink(TObject* link) override { return static_cast<TItem*>(link)->name; }
  TObject* GetItemLinkByID(int id) override {
    for (TItem* item : items)
      if (item->id == id) return item;
    return nullptr;
  }
  TObject* GetItemLinkByName(const std::string& name) override {
    for (TItem* item : items)
      if (item->name == name) return item;
    return nullptr;
  }
  using TcxFilterCriteria::SetStreamVersion;
  std::vector<TItem*> items;
  int changes = 0;
  void Changed(TObject*) { ++changes; }

 protected:
  void DoChanged() override {
    Inherited::DoChanged();
    ++changes;
  }
};

class FilterTest : public testing::Test {
 protected:
  FilterTest() {
    name->name = "Name";
    name->id = 1;
    count->name = "Count";
    count->id = 2;
  }
  TcxFilterCriteriaItem* Add(TItem* item, TcxFilterConditionKind kind, const Variant& value,
                             const std::string& shown = {},
                             TcxFilterCriteriaItemList* list = nullptr) {
    return filter->AddItem(list, item, kind, shown, value);
  }
  std::string Accepted(std::vector<Variant> values) {
    count->values = std::move(values);
    std::string result;
    for (std::size_t i = 0; i < count->values.size(); ++i)
      result += filter->EvaluateRecord(static_cast<int>(i)) ? '1' : '0';
    return result;
  }
  std::string Saved(int version = 0) {
    const auto stream = MakeOwned<TMemoryStream>();
    filter->WriteBinaryDataVersion(stream.get(), version);
    return stream->Bytes();
  }
  void Load(std::string_view bytes) {
    filter->ReadBinaryData(MakeOwned<TStringStream>(bytes).get());
  }

  Owned<TItem> name = MakeOwned<TItem>();
  Owned<TItem> count = MakeOwned<TItem>();
  Owned<TItemCriteria> filter{
      New<TItemCriteria>(&TItemCriteria::CreateFor, std::vector<TItem*>{name.get(), count.get()})};
};

TEST_F(FilterTest, EveryConditionPicksItsValues) {
  const Variant null = Variant::Null();
  const Variant list = [] {
    Variant v = VarRangeCreate(1, 2);
    VarListAppend(v, 3);
    return v;
  }();
  const struct {
    TcxFilterConditionKind kind;
    Variant value;
    std::vector<Variant> records;
    const char* accepted;
  } cases[] = {
      {ckEqual, 5, {5, 5.0, 6, null, "5"}, "11001"},
      {ckNotEqual, 5, {5, 6, null}, "011"},
      {ckLess, 5, {4, 5, null}, "101"},
      {ckLessEqual, 5, {5, 6}, "10"},
      {ckGreater, 5, {6, 5, null}, "100"},
      {ckGreaterEqual, 5, {5, 4}, "10"},
      {ckLike, "a%", {"abc", "b", "A"}, "100"},
      {ckNotLike, "a%", {"abc", "b"}, "01"},
      {ckBetween, VarRangeCreate(10, 20), {9, 10, 20, 21, null}, "01100"},
      {ckBetween, VarRangeCreate(20, 10), {10, 15, 20}, "000"},
      {ckNotBetween, VarRangeCreate(10, 20), {9, 10, null}, "101"},
      {ckBetween, 7, {7}, "0"},
      {ckNotBetween, 7, {7}, "0"},
      {ckInList, list, {2, 4}, "10"},
      {ckNotInList, list, {2, 4}, "01"},
      {ckInList, 2, {2}, "0"},
      {ckEqual, null, {null, "", 0}, "100"},
      {ckNotEqual, null, {null, "", 0}, "011"},
      {ckIsNull, null, {null, 1}, "10"},
      {ckIsNotNull, null, {null, 1}, "01"},
  };
  for (const auto& c : cases) {
    filter->RemoveAllItems();
    Add(count.get(), c.kind, c.value);
    EXPECT_EQ(Accepted(c.records), c.accepted) << &c - cases;
  }
}

TEST_F(FilterTest, DatesFollowTheCalendar) {
  const ScopedSystem turkish("tr_TR");  // weeks begin on Monday
  const TDateTime today = Date();
  const TDateTime week = today - (DayOfWeek(today) + 5) % 7;
  const DateParts now = DecodeDate(today);
  const TDateTime month = EncodeDate(now.year, now.month, 1);
  const TDateTime nextMonth = month + DaysInMonth(now.year, now.month);
  const TDateTime year = EncodeDate(now.year, 1, 1);
  const TDateTime nextYear = EncodeDate(now.year + 1, 1, 1);
  const DateParts last = DecodeDate(month - 1);
  const DateParts next = DecodeDate(nextMonth);
  const struct {
    TcxFilterConditionKind kind;
    TDateTime start, end;
  } cases[] = {
      {ckYesterday, today - 1, today},
      {ckToday, today, today + 1},
      {ckTomorrow, today + 1, today + 2},
      {ckLast7Days, today - 6, today + 1},
      {ckLastWeek, week - 7, week},
      {ckLast14Days, today - 13, today + 1},
      {ckLastTwoWeeks, week - 14, week},
      {ckLast30Days, today - 29, today + 1},
      {ckLastMonth, EncodeDate(last.year, last.month, 1), month},
      {ckLastYear, EncodeDate(now.year - 1, 1, 1), year},
      {ckThisWeek, week, week + 7},
      {ckThisMonth, month, nextMonth},
      {ckThisYear, year, nextYear},
      {ckNext7Days, today, today + 7},
      {ckNextWeek, week + 7, week + 14},
      {ckNext14Days, today, today + 14},
      {ckNextTwoWeeks, week + 7, week + 21},
      {ckNext30Days, today, today + 30},
      {ckNextMonth, nextMonth, nextMonth + DaysInMonth(next.year, next.month)},
      {ckNextYear, nextYear, EncodeDate(now.year + 2, 1, 1)},
  };
  const auto accepted = [&](TcxFilterConditionKind kind, std::vector<TDateTime> dates) {
    filter->RemoveAllItems();
    Add(count.get(), kind, Variant::Null());
    std::vector<Variant> values{Variant::Null()};
    for (const TDateTime date : dates) values.push_back(Variant::Date(date));
    return Accepted(values);
  };
  for (const auto& c : cases)
    EXPECT_EQ(accepted(c.kind, {c.start - 0.001, c.start, c.end - 0.001, c.end}), "00110")
        << c.kind;
  EXPECT_EQ(accepted(ckInPast, {-50000, today - 0.001, today}), "0110");
  EXPECT_EQ(accepted(ckInFuture, {today + 0.9, today + 1, 100000}), "0011");
}

TEST_F(FilterTest, OptionsDecideOnCaseNullAndWhatCannotBeCompared) {
  Add(count.get(), ckEqual, "ABC");
  EXPECT_EQ(Accepted({"abc", "ABC"}), "01");
  filter->SetOptions({fcoCaseInsensitive});
  EXPECT_EQ(Accepted({"abc", "ABC"}), "11");
  {
    // Names are written with any i.
    const ScopedSystem turkish("tr_TR");
    for (const char* typed : {"intel%", "INTEL%"}) {
      filter->RemoveAllItems();
      Add(count.get(), ckLike, typed);
      EXPECT_EQ(Accepted({"Intelsat", "intelsat", "\xDDNTELSAT", "Hotbird"}), "1110") << typed;
    }
  }

  filter->RemoveAllItems();
  Add(count.get(), ckIsNull, Variant::Null());
  EXPECT_EQ(Accepted({"", Variant::Null()}), "01");
  filter->SetOptions({fcoSoftNull});
  EXPECT_EQ(Accepted({"", Variant::Null()}), "11");

  filter->RemoveAllItems();
  Add(count.get(), ckNotEqual, 5);
  filter->SetOptions({fcoIgnoreNull});
  EXPECT_EQ(Accepted({Variant::Null(), 6}), "01");

  filter->RemoveAllItems();
  Add(count.get(), ckInList, VarListCreate(5));
  EXPECT_THROW(Accepted({"x"}), EVariantError);
  filter->SetOptions({fcoSoftCompare});
  EXPECT_EQ(Accepted({"x", 5}), "01");
}

TEST_F(FilterTest, GroupsJoinWhatTheirNodesSay) {
  const struct {
    TcxFilterJoinKind join;
    const char* accepted;  // of records that satisfy none, the first, both conditions
  } cases[] = {{jkAnd, "001"}, {jkOr, "011"}, {jkNotAnd, "110"}, {jkNotOr, "100"}};
  EXPECT_EQ(Accepted({1}), "1");
  TcxFilterCriteriaItemList* group = filter->Root()->AddSubList(jkNotOr);
  EXPECT_EQ(Accepted({1}), "1");
  Add(count.get(), ckGreater, 10, {}, group);
  Add(count.get(), ckGreater, 20, {}, group);
  for (const auto& c : cases) {
    group->SetBoolOperator(c.join);
    EXPECT_EQ(Accepted({5, 15, 25}), c.accepted) << c.join;
  }
}

TEST_F(FilterTest, ReportsABatchOnceAndOnlyWhatChanges) {
  filter->BeginUpdate();
  for (int i = 0; i < 10; ++i) Add(count.get(), ckEqual, i);
  filter->EndUpdate();
  EXPECT_EQ(filter->changes, 1);
  filter->SetOptions({});
  filter->RemoveItemsByItemLink(name.get());
  EXPECT_EQ(filter->changes, 1);
  filter->RemoveItemsByItemLink(count.get());
  EXPECT_EQ(filter->changes, 2);
  EXPECT_TRUE(filter->HasNoItems());
}

TEST_F(FilterTest, RemovingAnItemTidiesItsGroups) {
  TcxFilterCriteriaItemList* outer = filter->Root()->AddSubList(jkOr);
  TcxFilterCriteriaItemList* inner = outer->AddSubList(jkAnd);
  Add(name.get(), ckEqual, "a", "a", inner);
  Add(count.get(), ckEqual, 1, "1", outer);
  Add(count.get(), ckEqual, 2, "2");
  filter->RemoveItemsByItemLink(name.get());
  EXPECT_EQ(filter->GetFilterText(), "(Count = 2) AND (Count = 1)");

  filter->RemoveAllItems();
  TcxFilterCriteriaItemList* negated = filter->Root()->AddSubList(jkNotAnd);
  Add(name.get(), ckEqual, "a", "a", negated);
  Add(count.get(), ckEqual, 1, "1", negated);
  filter->RemoveItemsByItemLink(name.get());
  EXPECT_EQ(filter->GetFilterText(), "(NOT ((Count = 1)))");
}

TEST_F(FilterTest, ReadsAsPeopleAndAsSourcesWantIt) {
  const Variant three = [] {
    Variant v = VarRangeCreate("a", "b");
    VarListAppend(v, "c");
    return v;
  }();
  const struct {
    TcxFilterConditionKind kind;
    Variant value;
    const char* shown;
    const char* caption;
    const char* words;  // with fcoShowOperatorDescription
    const char* text;
  } cases[] = {
      {ckEqual, "O'Hara", "O'Hara", "Name = O'Hara", "Name equals O'Hara", "Name = 'O''Hara'"},
      {ckBetween, VarRangeCreate(1, 2), "1; 2", "Name between 1 and 2", "Name between 1 and 2",
       "Name BETWEEN 1 AND 2"},
      {ckInList, three, "a;b;c", "Name in (a, b, c)", "Name in (a, b, c)",
       "Name IN ('a', 'b', 'c')"},
      {ckLike, "abc%", "abc%", "Name LIKE abc%", "Name begins with abc", "Name LIKE 'abc%'"},
      {ckNotLike, "%b%", "%b%", "Name NOT LIKE %b%", "Name does not contain b",
       "Name NOT LIKE '%b%'"},
      {ckIsNull, Variant::Null(), "", "Name = blank", "Name is blank", "Name = NULL"},
      {ckEqual, true, "True", "Name = True", "Name equals True", "Name = True"},
  };
  for (const auto& c : cases) {
    filter->RestoreDefaults();
    filter->RemoveAllItems();
    Add(name.get(), c.kind, c.value, c.shown);
    EXPECT_EQ(filter->GetFilterCaption(), "(" + std::string(c.caption) + ")");
    EXPECT_EQ(filter->GetFilterText(), "(" + std::string(c.text) + ")");
    filter->SetOptions({fcoShowOperatorDescription});
    EXPECT_EQ(filter->GetFilterCaption(), "(" + std::string(c.words) + ")");
  }

  filter->RemoveAllItems();
  filter->ExpandLike = filter->ExpandBetween = filter->ExpandIn = true;
  Add(name.get(), ckNotLike, "a%", "a%");
  Add(name.get(), ckNotBetween, VarRangeCreate(1, 2), "1;2");
  Add(name.get(), ckInList, VarRangeCreate(1, 2), "1;2");
  EXPECT_EQ(filter->GetFilterText(),
            "( NOT (Name LIKE 'a%')) AND (NOT ((Name >= 1) AND (Name <= 2))) AND "
            "((Name = 1) OR (Name = 2))");

  filter->RemoveAllItems();
  filter->SetDateFormatText("yyyy-mm-dd");
  Add(name.get(), ckToday, Variant::Null());
  const auto day = [](int offset) { return FormatDateTime("yyyy-mm-dd", Date() + offset); };
  EXPECT_EQ(filter->GetFilterText(), "((Name >= '" + day(0) + "') AND (Name < '" + day(1) + "'))");
}

TEST_F(FilterTest, StreamsInAllVersions) {
  using namespace std::string_literals;
  EXPECT_EQ(Saved(2), "\xFF\xFF\xFF\xFF\0\0\0\0\0"s);
  Add(count.get(), ckEqual, 5, "x");
  const std::string version2 = "\xFF\xFF\xFF\xFF\0\1\0\0\0\0DXAFMT\0\1\0\0\0x\2\0\0\0\2\5"s;
  EXPECT_EQ(Saved(2), version2);
  TcxFilterCriteriaItemList* group = filter->Root()->AddSubList(jkNotOr);
  Add(name.get(), ckLike, "a%", "a%", group);
  Add(name.get(), ckInList, VarRangeCreate("a", Variant::Null()), "a", group);
  const std::string text = filter->GetFilterText();
  const std::string version3 = Saved();

  for (const int version : {2, 3}) {
    const std::string bytes = Saved(version);
    filter->RemoveAllItems();
    Load(bytes);
    EXPECT_EQ(filter->GetFilterText(), text) << version;
  }
  // Version 1: the number of conditions, then they.
  Load("\1\0\0\0"s + version2.substr(9));
  EXPECT_EQ(filter->GetFilterText(), "(Count = 5)");
  Load("\xFD\xFF\xFF\xFF"s);
  EXPECT_TRUE(filter->HasNoItems());

  // An item that is gone takes its conditions and empty groups with it.
  filter->items = {count.get()};
  Load(version3);
  EXPECT_EQ(filter->GetFilterText(), "(Count = 5)");
}

TEST_F(FilterTest, ABadStreamChangesNothing) {
  Add(count.get(), ckEqual, 5, "x");
  TcxFilterCriteriaItemList* group = filter->Root()->AddSubList(jkOr);
  Add(name.get(), ckInList, VarRangeCreate("a", 2.5), "a", group);
  const std::string bytes = Saved();
  const std::string text = filter->GetFilterText();
  filter->changes = 0;
  for (std::size_t size = 0; size < bytes.size(); ++size)
    EXPECT_THROW(Load(bytes.substr(0, size)), EReadError) << size;
  std::string nested = "\xFE\xFF\xFF\xFF";
  for (int i = 0; i < 100000; ++i) nested += std::string("\0\1\0\0\0\1", 6);
  EXPECT_THROW(Load(nested), EReadError);
  EXPECT_EQ(filter->changes, 0);
  EXPECT_EQ(filter->GetFilterText(), text);
  for (std::size_t i = 0; i < bytes.size(); ++i) {
    std::string broken = bytes;
    broken[i] = static_cast<char>(broken[i] ^ 0x95);
    try {
      Load(broken);  // some changes still make a valid filter
      filter->GetFilterText();
    } catch (const Exception&) {
    }
  }
}

TEST_F(FilterTest, KeepsItsSettingsInAComponentStream) {
  filter->SetOptions({fcoSoftNull, fcoIgnoreNull});
  filter->SetPercentWildcard('*');
  filter->MaxValueListCount = 7;
  const auto stream = MakeOwned<TMemoryStream>();
  filter->SaveToStream(stream.get());
  filter->RestoreDefaults();
  filter->MaxValueListCount = 0;
  stream->SetPosition(0);
  filter->LoadFromStream(stream.get());
  EXPECT_EQ(filter->Options(), (TcxFilterCriteriaOptions{fcoSoftNull, fcoIgnoreNull}));
  EXPECT_EQ(filter->PercentWildcard(), '*');
  EXPECT_EQ(filter->MaxValueListCount, 7);
}

TEST_F(FilterTest, CopiesConditionsBetweenCriteria) {
  Add(count.get(), ckBetween, VarRangeCreate(1, 9), "1;9");
  const Owned<TItemCriteria> copy(
      New<TItemCriteria>(&TItemCriteria::CreateFor, std::vector<TItem*>{name.get(), count.get()}));
  copy->Assign(filter.get());
  EXPECT_EQ(copy->GetFilterText(), filter->GetFilterText());
  EXPECT_TRUE(copy->IsSameAs(filter.get(), false));
  EXPECT_EQ(copy->changes, 1);
  copy->AssignItems(filter.get(), false);
  EXPECT_EQ(copy->changes, 1);
}

}  // namespace
