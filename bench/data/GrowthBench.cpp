// What must not grow with the square of the records: twice as many take about twice the time.

#include <benchmark/benchmark.h>

#include "TcxCustomDataController.h"
#include "TcxCustomDataRelation.h"
#include "TcxDataSummary.h"
#include "ValueTypes.h"

namespace {

class TItem : public TObject {
  CLASS(TItem, TObject)
};

class TDetailsController : public TcxCustomDataController {
  CLASS(TDetailsController, TcxCustomDataController)
 public:
  void Create(TComponent* owner) override {
    Inherited::Create(owner);
    AddItem(&item_);
    ChangeValueTypeClass(0, TcxIntegerValueType::Class());
    SetMultiSelect(true);
  }
  TObject* GetItem(int) override { return &item_; }
  void Fill(int count) {
    Updating([&] {
      for (int i = 0; i < count; ++i) SetValue(AppendRecord(), 0, i);
    });
  }

 private:
  TItem item_;
};

using Data = Owned<TDetailsController>;

Data Filled(const benchmark::State& state) {
  Data data = MakeOwned<TDetailsController>(nullptr);
  data->Fill(static_cast<int>(state.range(0)));
  return data;
}

void Append(benchmark::State& state) {
  for (auto _ : state) Filled(state);
}

void SelectAll(benchmark::State& state) {
  const Data data = Filled(state);
  for (auto _ : state) {
    data->SelectAll();
    data->ClearSelection();
  }
}

// All, or every other one.
void DeleteSelection(benchmark::State& state) {
  for (auto _ : state) {
    state.PauseTiming();
    const Data data = Filled(state);
    data->Updating([&] {
      for (int row = 0; row < data->GetRowCount(); row += static_cast<int>(state.range(1)))
        data->ChangeRowSelection(row, true);
    });
    state.ResumeTiming();
    data->DeleteSelection();
  }
}

void SumOfSelected(benchmark::State& state) {
  const Data data = Filled(state);
  data->SelectAll();
  data->Summary().SetOptions({soSelectedRecords});
  data->Summary().FooterSummaryItems()->AddSummaryItem(data->GetItem(0), spFooter, "", skSum);
  int row = 0;
  for (auto _ : state) data->ChangeRowSelection(row, !data->IsRowSelected(row));
}

void FocusWithRelation(benchmark::State& state) {
  const Data data = Filled(state);
  TItem relation;
  data->Details().Relations().AddRelation(&relation);
  int row = 0;
  for (auto _ : state) data->SetFocusedRowIndex(row = 1 - row);
}

void AppendWithRelation(benchmark::State& state) {
  const Data data = Filled(state);
  TItem relation;
  data->Details().Relations().AddRelation(&relation);
  data->BeginUpdate();
  for (auto _ : state) data->AppendRecord();
  data->EndUpdate();
}

constexpr int kFew = 80'000;
constexpr int kMany = 2 * kFew;
BENCHMARK(Append)->Arg(kFew)->Arg(kMany)->Unit(benchmark::kMillisecond);
BENCHMARK(SelectAll)->Arg(kFew)->Arg(kMany)->Unit(benchmark::kMillisecond);
BENCHMARK(DeleteSelection)
    ->ArgsProduct({{kFew, kMany}, {1, 2}})
    ->Unit(benchmark::kMillisecond)
    ->Iterations(3);
BENCHMARK(SumOfSelected)->Arg(kFew)->Arg(kMany)->Unit(benchmark::kMillisecond);
BENCHMARK(FocusWithRelation)->Arg(kFew)->Arg(kMany)->Unit(benchmark::kMicrosecond);
BENCHMARK(AppendWithRelation)->Arg(kFew)->Arg(kMany)->Unit(benchmark::kMicrosecond);

}  // namespace
