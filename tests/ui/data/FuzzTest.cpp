// Streams from outside, broken in every way that chance finds within a second or two: each is read
// or refused, and a refused one has changed nothing. A good one gives the same after any of them.

#include <chrono>
#include <functional>
#include <random>

#include "ControllerFixture.h"
#include "Seeds.h"
#include "cxVariants.h"

namespace {

class FuzzTest : public ControllerTest, public testing::WithParamInterface<unsigned> {
 protected:
  std::string Break(std::string bytes) {
    const auto random = [&](std::size_t n) { return random_() % n; };
    for (std::size_t changes = 1 + random(3); changes > 0 && !bytes.empty(); --changes) {
      const std::size_t at = random(bytes.size());
      switch (random(5)) {
        case 0:
          bytes[at] = static_cast<char>(random(256));
          break;
        case 1:
          bytes[at] = static_cast<char>(bytes[at] ^ (1 << random(8)));
          break;
        case 2:
          bytes.erase(at, 1 + random(8));
          break;
        case 3:
          bytes.insert(at, bytes.substr(random(bytes.size()), random(40)));
          break;
        default: {  // a length or count
          static const std::string numbers[] = {{"\xFF\xFF\xFF\xFF", 4},
                                                {"\xFF\xFF\xFF\x7F", 4},
                                                {"\x00\x00\x00\x80", 4},
                                                {"\x00\x00\x01\x00", 4}};
          bytes.replace(at, 4, numbers[random(4)]);
        }
      }
    }
    return bytes;
  }

  void Run(const std::string& good, const std::function<void(TStream*)>& read,
           const std::function<std::string()>& state) {
    std::string first;
    for (int i = 0; i < 1500; ++i) {
      read(MakeOwned<TStringStream>(std::string_view(good)).get());
      const std::string before = state();
      if (first.empty()) first = before;
      ASSERT_EQ(before, first);
      const std::string bad = Break(good);
      try {
        read(MakeOwned<TStringStream>(std::string_view(bad)).get());
        state();
      } catch (const Exception&) {
        ASSERT_EQ(state(), before);
      }
    }
  }
  std::mt19937 random_{GetParam()};
};

TEST_P(FuzzTest, Filters) {
  TcxFilterCriteria& filter = data->Filter();
  TcxFilterCriteriaItemList* group = filter.Root()->AddSubList(jkNotOr);
  filter.AddItem(group, data->GetItem(0), ckInList, "a;b", VarRangeCreate("a", 2.5));
  filter.AddItem(group, data->GetItem(1), ckBetween, "1;2", VarRangeCreate(1, 70000));
  filter.AddItem(nullptr, data->GetItem(1), ckLast7Days, "", Variant::Null());
  const auto stream = MakeOwned<TMemoryStream>();
  filter.WriteBinaryData(stream.get());
  Fill("a1 b2");
  Run(
      stream->Bytes(), [&](TStream* bytes) { filter.ReadBinaryData(bytes); },
      [&] {
        filter.SetOptions({fcoSoftCompare});
        filter.EvaluateRecord(0);
        const auto written = MakeOwned<TMemoryStream>();
        filter.WriteBinaryData(written.get());
        return written->Bytes();
      });
}

TEST_P(FuzzTest, FiltersWithTheirSettings) {
  TcxFilterCriteria& filter = data->Filter();
  filter.AddItem(nullptr, data->GetItem(0), ckInList, "a;b", VarRangeCreate("a", 2.5));
  filter.SetPercentWildcard('*');
  const auto write = [&] {
    const auto written = MakeOwned<TMemoryStream>();
    filter.SaveToStream(written.get());
    return written->Bytes();
  };
  const std::string good = write();
  data->Filter().SetActive(true);
  filter.SetOptions({fcoSoftNull});
  filter.MaxValueListCount = 3;
  Run(
      good, [&](TStream* bytes) { filter.LoadFromStream(bytes); }, write);
}

TEST_P(FuzzTest, Records) {
  AddItem("Any", TcxVariantValueType::Class());
  AddItem("Real", TcxFloatValueType::Class());
  AddItem("Wide", TcxWideStringValueType::Class());
  AddItem("Stamp", TcxSQLTimeStampValueType::Class());
  Fill("a1 b2 c");
  data->SetValue(0, 2, VarRangeCreate("x", 1.5));
  data->SetValue(0, 3, 0.5);
  data->SetValue(1, 4, "wide");
  data->SetValue(2, 5, Variant::Date(46000));
  const auto stream = MakeOwned<TMemoryStream>();
  data->SaveDataToStream(stream.get());
  Run(
      stream->Bytes(), [&](TStream* bytes) { data->LoadDataFromStream(bytes); },
      [&] {
        const auto written = MakeOwned<TMemoryStream>();
        data->SaveDataToStream(written.get());
        return written->Bytes();
      });
}

INSTANTIATE_TEST_SUITE_P(Seeds, FuzzTest, Seeds(1));

}  // namespace
