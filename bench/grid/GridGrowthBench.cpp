// A grid's records filled, sorted, filtered and edited while it is on the screen: none takes more
// than twice the time for twice as many.

#include <benchmark/benchmark.h>

#include "Desk.h"
#include "GridUnits.h"
#include "TApplication.h"
#include "TCustomForm.h"
#include "TcxDataFilterCriteria.h"
#include "Units.h"
#include "cxGrid.h"

namespace {

class SortedGrid {
 public:
  SortedGrid() {
    auto* form = New<TForm>(Application());
    form->SetBounds(0, 0, 640, 480);
    auto* grid = New<TcxGrid>(form);
    grid->SetBounds(0, 0, 600, 400);
    grid->SetParent(form);
    view_ = New<TcxGridTableView>(form);
    grid->AddChildComponent(view_);
    auto* level = New<TcxGridLevel>(form);
    grid->AddChildComponent(level);
    level->SetGridView(view_);
    for (const char* type : {"String", "Integer", "Float"})
      view_->CreateColumn()->DataBinding()->SetValueType(type);
    form->Show();
    Data()->ChangeSorting(0, soAscending);
    Data()->ChangeSorting(1, soDescending);
  }
  ~SortedGrid() { Application()->DestroyComponents(); }

  TcxGridDataController* Data() const { return view_->DataController(); }
  void Append(int i) const {
    const int record = Data()->AppendRecord();
    Data()->SetValue(record, 0, "Satellite " + std::to_string(i * 7919 % 10'007));
    Data()->SetValue(record, 1, i * 31 % 1000);
    Data()->SetValue(record, 2, i / 8.0);
  }
  void Fill(std::int64_t count) const {
    Data()->Updating([&] {
      for (int i = 0; i < count; ++i) Append(i);
    });
    Application()->ProcessMessages();
  }

 private:
  const Desk desk_;
  const UnitRun units_{GridUnits()};
  TcxGridTableView* view_ = nullptr;
};

void Fill(benchmark::State& state) {
  const SortedGrid grid;
  for (auto _ : state) {
    state.PauseTiming();
    grid.Data()->SetRecordCount(0);
    state.ResumeTiming();
    grid.Fill(state.range(0));
  }
}

void Sort(benchmark::State& state) {
  const SortedGrid grid;
  grid.Fill(state.range(0));
  for (auto _ : state) {
    const bool isUp = grid.Data()->GetItemSortOrder(0) == soAscending;
    grid.Data()->ChangeSorting(0, isUp ? soDescending : soAscending);
    Application()->ProcessMessages();
  }
}

void Filter(benchmark::State& state) {
  const SortedGrid grid;
  grid.Fill(state.range(0));
  TcxDataFilterCriteria& filter = grid.Data()->Filter();
  filter.AddItem(nullptr, grid.Data()->GetItem(1), ckLess, "", 500);
  for (auto _ : state) {
    filter.SetActive(!filter.Active());
    Application()->ProcessMessages();
  }
}

// A value by which the rows are sorted.
void Change(benchmark::State& state) {
  const SortedGrid grid;
  grid.Fill(state.range(0));
  int value = 0;
  for (auto _ : state) {
    grid.Data()->SetValue(static_cast<int>(state.range(0) / 2), 0, std::to_string(++value % 100));
    Application()->ProcessMessages();
  }
}

// Without an update around it all.
void AppendOneByOne(benchmark::State& state) {
  const SortedGrid grid;
  grid.Fill(state.range(0));
  int i = 0;
  for (auto _ : state) grid.Append(++i);
}

constexpr int kFew = 100'000;
constexpr int kMany = 2 * kFew;
BENCHMARK(Fill)->Arg(kFew)->Arg(kMany)->Unit(benchmark::kMillisecond);
BENCHMARK(Sort)->Arg(kFew)->Arg(kMany)->Unit(benchmark::kMillisecond);
BENCHMARK(Filter)->Arg(kFew)->Arg(kMany)->Unit(benchmark::kMillisecond);
BENCHMARK(Change)->Arg(kFew)->Arg(kMany)->Unit(benchmark::kMicrosecond);
BENCHMARK(AppendOneByOne)->Arg(kFew)->Arg(kMany)->Unit(benchmark::kMicrosecond);

}  // namespace
