#include <gtest/gtest.h>

#include <random>

#include "Seeds.h"
#include "StoredText.h"
#include "TcxDataStorage.h"
#include "ValueTypes.h"
#include "cxVariants.h"

namespace {

using Definitions = std::vector<TcxValueDef*>;

struct TypedValues {
  TcxValueTypeClass type;
  Variant low, high;
};

std::vector<TypedValues> AllTypes() {
  return {
      {TcxStringValueType::Class(), "Astra", "Türksat 4A, far too long to stand inside"},
      {TcxWideStringValueType::Class(), std::u16string(u"A"), std::u16string(u"Ω")},
      {TcxSmallintValueType::Class(), -32768, 32767},
      {TcxIntegerValueType::Class(), -2147483647 - 1, 2147483647},
      {TcxWordValueType::Class(), 1, 65535},
      {TcxBooleanValueType::Class(), false, true},
      {TcxFloatValueType::Class(), -0.1, 1e300},
      {TcxCurrencyValueType::Class(), Variant::Currency(-1), Variant::Currency(123456789)},
      {TcxDateTimeValueType::Class(), Variant::Date(1.5), Variant::Date(46000.25)},
      {TcxLargeIntValueType::Class(), std::int64_t{-1} << 40, std::int64_t{1} << 40},
      {TcxFMTBcdValueType::Class(), 1.25, 12},
      {TcxSQLTimeStampValueType::Class(), Variant::Date(46000), Variant::Date(46000.5)},
      {TcxVariantValueType::Class(), 5, 7.5},
  };
}

class StorageTest : public testing::Test {
 protected:
  void SetUp() override {
    for (const TypedValues& values : AllTypes())
      definitions.push_back(storage->AddDefinition(values.type, false));
    storage->SetRecordCount(3);
  }
  void Fill() {
    const auto types = AllTypes();
    for (std::size_t i = 0; i < types.size(); ++i) {
      storage->StoreValue(0, definitions[i], types[i].high);
      storage->StoreValue(1, definitions[i], types[i].low);
    }
  }

  Owned<TcxDataStorage> storage = MakeOwned<TcxDataStorage>();
  Definitions definitions;
};

class GapListTest : public testing::TestWithParam<unsigned> {};

TEST_P(GapListTest, HoldsWhatAVectorHolds) {
  std::mt19937 random(GetParam());
  GapList<int> list;
  std::vector<int> plain;
  for (int step = 0; step < 5000; ++step) {
    const std::size_t at = random() % (plain.size() + 1);
    const std::size_t count = random() % 4;
    if (random() % 2) {
      list.Insert(at, count, step);
      plain.insert(plain.begin() + static_cast<int>(at), count, step);
    } else if (at + count <= plain.size()) {
      list.Erase(at, count);
      plain.erase(plain.begin() + static_cast<int>(at),
                  plain.begin() + static_cast<int>(at + count));
    }
    ASSERT_EQ(list.Size(), plain.size());
    for (std::size_t i = 0; i < plain.size(); ++i) ASSERT_EQ(list[i], plain[i]) << step;
    if (step % 10 > 0) continue;
    ASSERT_TRUE(std::ranges::equal(list.All(), plain)) << step;
  }
}

INSTANTIATE_TEST_SUITE_P(Seeds, GapListTest, Seeds(1));

TEST_F(StorageTest, KeepsAndComparesEveryType) {
  Fill();
  const auto types = AllTypes();
  for (std::size_t i = 0; i < types.size(); ++i) {
    const auto name = types[i].type.Name();
    EXPECT_TRUE(VariantsEqual(storage->GetValue(0, definitions[i]), types[i].high)) << name;
    EXPECT_TRUE(VariantsEqual(storage->GetValue(1, definitions[i]), types[i].low)) << name;
    EXPECT_TRUE(storage->GetValue(2, definitions[i]).IsNull()) << name;
    EXPECT_GT(storage->CompareRecords(0, 1, definitions[i]), 0) << name;
    EXPECT_LT(storage->CompareRecords(2, 1, definitions[i]), 0) << name;
    EXPECT_EQ(storage->CompareRecords(2, 2, definitions[i]), 0) << name;
    storage->StoreValue(0, definitions[i], Variant::Null());
    EXPECT_TRUE(storage->GetValue(0, definitions[i]).IsNull()) << name;
  }
}

TEST_F(StorageTest, AValueThatDoesNotConvertLeavesTheOldOne) {
  TcxValueDef* integer = definitions[3];
  EXPECT_THROW(storage->StoreValue(0, integer, "abc"), EVariantError);
  EXPECT_TRUE(storage->GetValue(0, integer).IsNull());
  storage->StoreValue(0, integer, 5);
  EXPECT_THROW(storage->StoreValue(0, integer, "abc"), EVariantError);
  EXPECT_EQ(storage->GetValue(0, integer), 5);
  for (const auto& [small, value] : {std::pair{definitions[2], 70000}, {definitions[4], -1}}) {
    EXPECT_THROW(storage->StoreValue(0, small, value), EVariantError);
    EXPECT_TRUE(storage->GetValue(0, small).IsNull());
  }
}

TEST_F(StorageTest, RecordsKeepTheirValuesWhenOthersComeAndGo) {
  TcxValueDef* text = definitions[0];
  for (int i = 0; i < 3; ++i) storage->StoreValue(i, text, std::to_string(i));
  storage->InsertEmptyRecord(1);
  const int internal = storage->AddInternalRecord();
  storage->StoreValue(internal, text, "internal");
  storage->DeleteRecord(0);
  EXPECT_TRUE(storage->GetValue(0, text).IsNull());
  EXPECT_EQ(storage->GetValue(1, text), "1");
  EXPECT_EQ(storage->GetValue(2, text), "2");
  EXPECT_EQ(storage->GetValue(internal, text), "internal");
  EXPECT_THROW(storage->GetValue(3, text), EListError);
  storage->AppendRecord();
  storage->StoreValue(3, text, "3");
  EXPECT_EQ(storage->GetValue(3, definitions[1]), Variant::Null());
  storage->DeleteRecord(internal);
  EXPECT_EQ(storage->AddInternalRecord(), internal);
  EXPECT_TRUE(storage->GetValue(internal, text).IsNull());
}

TEST_F(StorageTest, DisplayTextsStandBesideTheValues) {
  TcxValueDef* kept = storage->AddDefinition(TcxIntegerValueType::Class(), true);
  storage->StoreValue(0, kept, 5);
  EXPECT_EQ(storage->GetDisplayText(0, kept), "");
  storage->StoreDisplayText(0, kept, "five");
  EXPECT_EQ(storage->GetDisplayText(0, kept), "five");
  storage->StoreValue(0, definitions[3], 7);
  storage->StoreDisplayText(0, definitions[3], "seven");
  EXPECT_EQ(storage->GetDisplayText(0, definitions[3]), "7");
  EXPECT_EQ(storage->GetDisplayText(2, definitions[3]), "");
}

TEST_F(StorageTest, RecordIdsGrowAndStartAgain) {
  const auto ids = MakeOwned<TcxDataStorage>();
  ids->SetKeepsRecordIds(true);
  ids->SetRecordCount(3);
  EXPECT_EQ(ids->GetRecordId(2), 3);
  ids->DeleteRecord(0);
  EXPECT_EQ(ids->GetRecordId(ids->AppendRecord()), 4);
  ids->SetRecordCount(0);
  EXPECT_EQ(ids->GetRecordId(ids->AppendRecord()), 1);
}

TEST_F(StorageTest, StreamsEveryTypeAndSurvivesBadStreams) {
  Fill();
  definitions.push_back(storage->AddDefinition(TcxIntegerValueType::Class(), true));
  storage->StoreDisplayText(0, definitions.back(), "shown");
  const auto stream = MakeOwned<TMemoryStream>();
  for (int i = 0; i < 3; ++i) storage->WriteRecord(i, stream.get(), definitions);
  const std::string bytes = stream->Bytes();
  EXPECT_EQ(bytes.substr(bytes.size() - 7), std::string("DXAFMT\x01"));

  const auto read = [&](std::string_view text) {
    storage->ReadRecords(3, MakeOwned<TStringStream>(text).get(), definitions);
  };
  const auto types = AllTypes();
  const auto check = [&] {
    ASSERT_EQ(storage->RecordCount(), 3);
    for (std::size_t i = 0; i < types.size(); ++i) {
      ASSERT_TRUE(VariantsEqual(storage->GetValue(0, definitions[i]), types[i].high));
      ASSERT_TRUE(VariantsEqual(storage->GetValue(1, definitions[i]), types[i].low));
    }
    ASSERT_EQ(storage->GetDisplayText(0, definitions.back()), "shown");
  };
  storage->SetRecordCount(0);
  read(bytes);
  check();
  for (std::size_t size = 0; size < bytes.size(); ++size)
    ASSERT_THROW(read(bytes.substr(0, size)), EReadError) << size;
  EXPECT_THROW(storage->ReadRecords(2000000000, MakeOwned<TStringStream>(bytes).get(), definitions),
               EReadError);
  check();
}

TEST(StoredText, TakesAnyLengthAndPartsOfItself) {
  StoredText text{};
  EXPECT_EQ(text.View(), "");
  for (const int length : {12, 13, 100, 3, 50, 0}) {
    text.Assign(std::string(static_cast<std::size_t>(length), 'x'));
    EXPECT_EQ(text.View(), std::string(static_cast<std::size_t>(length), 'x'));
  }
  text.Assign("0123456789ABCDEF");
  text.Assign(text.View().substr(4));
  EXPECT_EQ(text.View(), "456789ABCDEF");
  text.Assign(text.View().substr(2));
  EXPECT_EQ(text.View(), "6789ABCDEF");
  text.Clear();
}

}  // namespace
