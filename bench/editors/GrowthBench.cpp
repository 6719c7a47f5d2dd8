// What must not grow with the square of its amount, on a form that is shown.

#include <benchmark/benchmark.h>

#include "Desk.h"
#include "EditRegistry.h"
#include "GridUnits.h"
#include "TApplication.h"
#include "TStrings.h"
#include "TcxCheckListBox.h"
#include "TcxComboBox.h"
#include "TcxImageComboBox.h"
#include "TcxListBox.h"
#include "TcxMemo.h"
#include "TcxRadioGroup.h"
#include "Units.h"

namespace {

class Program {
 public:
  Program() {
    form = New<TForm>(Application());
    form->SetBounds(0, 0, 1000, 700);
    form->Show();
    Application()->ProcessMessages();
  }
  ~Program() { Application()->DestroyComponents(); }

 private:
  const Desk desk_;
  const UnitRun units_{GridUnits()};

 public:
  TForm* form;
};

template <class T>
T* Add(TForm* form, int i = 0) {
  auto* edit = New<T>(form);
  edit->SetBounds(i % 10 * 98, i / 10 % 30 * 23, 96, 21);
  edit->SetParent(form);
  return edit;
}

template <class T>
void Filling(benchmark::State& state) {
  for (auto _ : state) {
    const Program program;
    T* edit = Add<T>(program.form);
    if constexpr (std::is_same_v<T, TcxCheckListBox>) edit->SetEditValueFormat(cvfIndices);
    for (int i = 0; i < state.range(0); ++i) {
      const std::string text = "Satellite " + std::to_string(i);
      if constexpr (std::is_same_v<T, TcxCheckListBox>) {
        edit->Items()->Add()->SetText(text);
      } else if constexpr (std::is_same_v<T, TcxListBox>) {
        edit->Items()->Add(text);
      } else if constexpr (std::is_same_v<T, TcxMemo>) {
        edit->Lines()->Add(text);
      } else if constexpr (std::is_same_v<T, TcxComboBox>) {
        edit->Properties()->Items()->Add(text);
      } else {
        auto* item = edit->Properties()->Items()->Add();
        if constexpr (std::is_same_v<T, TcxImageComboBox>)
          item->SetDescription(text);
        else
          item->SetCaption(text);
        item->SetValue(i);
      }
    }
    Application()->ProcessMessages();
  }
}
#define LISTS(T, n) BENCHMARK(Filling<T>)->Arg(n)->Arg(2 * n)->Unit(benchmark::kMillisecond)
LISTS(TcxComboBox, 2000);
LISTS(TcxImageComboBox, 2000);
LISTS(TcxCheckListBox, 2000);
LISTS(TcxListBox, 2000);
LISTS(TcxMemo, 2000);
LISTS(TcxRadioGroup, 100);

// Those of every kind, one after the other.
void MakingAndFreeingEditors(benchmark::State& state) {
  const Program program;
  TcxRegisteredClasses* const classes = EditPropertiesClassRegistry();
  for (auto _ : state) {
    std::vector<TcxCustomEdit*> edits;
    for (int i = 0; i < state.range(0); ++i) {
      const auto kind = classes->ClassAt(i % classes->ClassCount()).As<TcxCustomEditProperties>();
      auto* edit = static_cast<TcxCustomEdit*>(kind->GetContainerClass().New(program.form));
      edit->SetBounds(i % 10 * 98, i / 10 % 30 * 23, 96, 21);
      edit->SetParent(program.form);
      edits.push_back(edit);
    }
    Application()->ProcessMessages();
    for (TcxCustomEdit* edit : edits) Free(edit);
  }
}
BENCHMARK(MakingAndFreeingEditors)->Arg(2000)->Arg(4000)->Unit(benchmark::kMillisecond);

}  // namespace
