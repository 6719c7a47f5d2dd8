// The data controller beside a plain vector of structs, with a million records of four fields.

#include <malloc.h>

#include <algorithm>
#include <numeric>
#include <random>

#include "Compare.h"
#include "TcxCustomDataController.h"
#include "TcxCustomDataSource.h"
#include "TcxDataFilterCriteria.h"
#include "TcxDataSummary.h"
#include "Text.h"
#include "ValueTypes.h"

namespace {

constexpr int kCount = 1000000;

struct Row {
  std::string name;
  int group;
  double amount;
  double date;
};

// What both are filled from.
const std::vector<Row>& Source() {
  static const std::vector<Row> rows = [] {
    std::vector<int> numbers(kCount);
    std::iota(numbers.begin(), numbers.end(), 0);
    std::shuffle(numbers.begin(), numbers.end(), std::mt19937(1));
    std::vector<Row> result;
    for (const int n : numbers)
      result.push_back({"Sat " + std::to_string(n), n % 1000, n * 0.5, 40000.0 + n % 5000});
    return result;
  }();
  return rows;
}

std::vector<Row> PlainRows() {
  std::vector<Row> rows;
  for (const Row& row : Source()) rows.push_back(row);
  return rows;
}

class TItem : public TObject {
  CLASS(TItem, TObject)
};

class TBenchController : public TcxCustomDataController {
  CLASS(TBenchController, TcxCustomDataController)
 public:
  void Create(TComponent* owner) override {
    Inherited::Create(owner);
    const TcxValueTypeClass types[] = {TcxStringValueType::Class(), TcxIntegerValueType::Class(),
                                       TcxFloatValueType::Class(), TcxDateTimeValueType::Class()};
    for (const TcxValueTypeClass type : types) {
      AddItem(&items_[GetItemCount()]);
      ChangeValueTypeClass(GetItemCount() - 1, type);
    }
  }
  TObject* GetItem(int index) override { return &items_[index]; }
  void Fill() {
    Updating([&] {
      SetRecordCount(kCount);
      for (int i = 0; i < kCount; ++i) {
        const Row& row = Source()[static_cast<std::size_t>(i)];
        SetValue(i, 0, row.name);
        SetValue(i, 1, row.group);
        SetValue(i, 2, row.amount);
        SetValue(i, 3, Variant::Date(row.date));
      }
    });
  }

 private:
  TItem items_[4];
};

std::size_t UsedMemory() {
  const auto info = mallinfo2();
  return info.uordblks + info.hblkhd;
}

void Fill(benchmark::State& state) {
  Source();
  std::size_t ours = 0;
  std::size_t plain = 0;
  Compare(
      state,
      [&] {
        const std::size_t before = UsedMemory();
        const auto data = MakeOwned<TBenchController>(nullptr);
        data->Fill();
        ours = UsedMemory() - before;
      },
      [&] {
        const std::size_t before = UsedMemory();
        const std::vector<Row> rows = PlainRows();
        benchmark::DoNotOptimize(rows.data());
        plain = UsedMemory() - before;
      });
  state.counters["MB"] = static_cast<double>(ours) / 1e6;
  state.counters["plain_MB"] = static_cast<double>(plain) / 1e6;
}

struct Data {
  Owned<TBenchController> ours = MakeOwned<TBenchController>(nullptr);
  std::vector<Row> plain = PlainRows();
  std::vector<int> order;
  Data() { ours->Fill(); }
  void ResetOrder() {
    order.resize(plain.size());
    std::iota(order.begin(), order.end(), 0);
  }
};

Data& Shared() {
  static Data data;
  return data;
}

void SortByText(benchmark::State& state) {
  Data& data = Shared();
  Compare(
      state, [&] { data.ours->ChangeSorting(0, soAscending); },
      [&] {
        data.ResetOrder();
        std::stable_sort(data.order.begin(), data.order.end(),
                         [&](int a, int b) { return data.plain[a].name < data.plain[b].name; });
      });
  data.ours->ClearSorting(false);
}

// The records stay in the plain vector.
class TBenchSource : public TcxCustomDataSource {
  CLASS(TBenchSource, TcxCustomDataSource)
 public:
  Records GetRecords() override {
    Records records(static_cast<std::size_t>(kCount));
    std::iota(records.begin(), records.end(), 0);
    return records;
  }
  Variant GetValue(TcxDataRecordHandle record, int item) override {
    const Row& row = Source()[static_cast<std::size_t>(record)];
    return item == 0 ? Variant(row.name) : item == 1 ? Variant(row.group) : Variant(row.amount);
  }
};

void SortSourceByText(benchmark::State& state) {
  const auto source = MakeOwned<TBenchSource>();
  const auto ours = MakeOwned<TBenchController>(nullptr);
  ours->SetCustomDataSource(source.get());
  std::vector<int> order(static_cast<std::size_t>(kCount));
  Compare(
      state, [&] { ours->ChangeSorting(0, soAscending); },
      [&] {
        std::iota(order.begin(), order.end(), 0);
        std::stable_sort(order.begin(), order.end(),
                         [&](int a, int b) { return Source()[a].name < Source()[b].name; });
      });
}

void SortByTextAndLocale(benchmark::State& state) {
  Data& data = Shared();
  data.ours->SetOptions({dcoAnsiSort, dcoCaseInsensitive});
  Compare(
      state, [&] { data.ours->ChangeSorting(0, soAscending); },
      [&] {
        data.ResetOrder();
        std::stable_sort(data.order.begin(), data.order.end(), [&](int a, int b) {
          return AnsiCompareText(data.plain[a].name, data.plain[b].name) < 0;
        });
      });
  data.ours->ClearSorting(false);
  data.ours->SetOptions({});
}

void FilterByTwoConditions(benchmark::State& state) {
  Data& data = Shared();
  TcxDataFilterCriteria& filter = data.ours->Filter();
  filter.AddItem(nullptr, data.ours->GetItem(1), ckLess, "500", 500);
  filter.AddItem(nullptr, data.ours->GetItem(0), ckGreaterEqual, "Sat 5", "Sat 5");
  Compare(
      state,
      [&] {
        filter.SetActive(true);
        benchmark::DoNotOptimize(data.ours->GetRowCount());
      },
      [&] {
        data.order.clear();
        for (int i = 0; i < kCount; ++i)
          if (data.plain[i].group < 500 && data.plain[i].name >= "Sat 5") data.order.push_back(i);
        benchmark::DoNotOptimize(data.order.data());
      });
  if (data.ours->GetRowCount() != std::ssize(data.order)) state.SkipWithError("results differ");
  filter.SetActive(false);
  filter.RemoveAllItems();
}

void GroupWithSum(benchmark::State& state) {
  Data& data = Shared();
  data.ours->Summary().DefaultGroupSummaryItems()->AddSummaryItem(data.ours->GetItem(2), spGroup,
                                                                  "", skSum);
  std::vector<std::pair<int, double>> groups;
  Compare(
      state, [&] { data.ours->Groups().ChangeItemGroupIndex(1, 0); },
      [&] {
        data.ResetOrder();
        std::stable_sort(data.order.begin(), data.order.end(),
                         [&](int a, int b) { return data.plain[a].group < data.plain[b].group; });
        groups.clear();
        for (const int i : data.order) {
          const Row& row = data.plain[i];
          if (groups.empty() || groups.back().first != row.group) groups.push_back({row.group, 0});
          groups.back().second += row.amount;
        }
      });
  if (data.ours->GetRowCount() != std::ssize(groups)) state.SkipWithError("results differ");
  data.ours->Groups().ClearGrouping();
}

BENCHMARK(Fill)->UseManualTime()->Iterations(3)->Unit(benchmark::kMillisecond);
BENCHMARK(SortByText)->UseManualTime()->Iterations(1)->Unit(benchmark::kMillisecond);
BENCHMARK(SortSourceByText)->UseManualTime()->Iterations(1)->Unit(benchmark::kMillisecond);
BENCHMARK(SortByTextAndLocale)->UseManualTime()->Iterations(1)->Unit(benchmark::kMillisecond);
BENCHMARK(FilterByTwoConditions)->UseManualTime()->Iterations(1)->Unit(benchmark::kMillisecond);
BENCHMARK(GroupWithSum)->UseManualTime()->Iterations(1)->Unit(benchmark::kMillisecond);

}  // namespace
