#include <vector>

#include "Compare.h"
#include "Desk.h"
#include "EditorUnits.h"
#include "TApplication.h"
#include "TComboBox.h"
#include "TCustomForm.h"
#include "TStrings.h"
#include "TcxComboBox.h"
#include "TcxSpinEdit.h"
#include "TcxTextEditView.h"
#include "Units.h"

namespace {

class Program {
 public:
  ~Program() { Application()->DestroyComponents(); }

 private:
  const Desk desk_;
  const UnitRun units_{EditorUnits()};
};

TForm* ShownForm() {
  auto* form = New<TForm>(Application());
  form->SetBounds(0, 0, 1040, 760);
  form->Show();
  Application()->ProcessMessages();
  return form;
}

// --- Cells ---

constexpr int kCells = 1000;

TRect CellOf(int i) {
  return Bounds(i % 10 * 100, i / 10 * 7, 99, 17);
}
TRect RightLine(int i) {
  const TRect cell = CellOf(i);
  return {cell.Right, cell.Top, cell.Right + 1, cell.Bottom + 1};
}
TRect BottomLine(int i) {
  const TRect cell = CellOf(i);
  return {cell.Left, cell.Bottom, cell.Right, cell.Bottom + 1};
}
std::string TextOf(int i) {
  return "Satellite " + std::to_string(i);
}

// A thousand cells with different values, of texts, numbers and lists, as a table paints them:
// laid out, given their value and painted. Beside them the same texts and frames by plain calls.
void AThousandCells(benchmark::State& state) {
  const Program program;
  TForm* form = ShownForm();
  const Owned<TcxCanvas> canvasOwner(New<TcxCanvas>(form->Canvas()));
  TcxCanvas* canvas = canvasOwner.get();
  const auto texts = MakeOwned<TcxTextEditProperties>();
  const auto numbers = MakeOwned<TcxSpinEditProperties>();
  const auto lists = MakeOwned<TcxComboBoxProperties>();
  TcxCustomEditProperties* const kinds[] = {texts.get(), numbers.get(), lists.get()};
  const Owned<TcxEditStyle> style(
      New<TcxEditStyle>(&TcxEditStyle::CreateStyle, nullptr, true, nullptr, ssiNormal));
  style->SetColor(clWindow);
  style->SetButtonTransparency(ebtHideInactive);
  TFont* font = form->Font();
  style->SetFont(font);
  std::vector<Owned<TcxCustomEditViewData>> viewData;
  std::vector<Owned<TcxCustomEditViewInfo>> infos;
  for (TcxCustomEditProperties* kind : kinds) {
    viewData.emplace_back(kind->CreateViewData(style.get(), true));
    infos.emplace_back(kind->GetViewInfoClass().New());
  }
  Compare(
      state,
      [&] {
        for (int i = 0; i < kCells; ++i) {
          const int kind = i % 3;
          viewData[kind]->Calculate(canvas, CellOf(i), {-1, -1}, cmbNone, {}, infos[kind].get(),
                                    false);
          viewData[kind]->EditValueToDrawValue(canvas, kind == 1 ? Variant(i) : Variant(TextOf(i)),
                                               infos[kind].get());
          infos[kind]->PaintOn(canvas);
          canvas->FillRectWithColor(RightLine(i), cl3DLight);
          canvas->FillRectWithColor(BottomLine(i), cl3DLight);
        }
      },
      [&] {
        TCanvas* plain = form->Canvas();
        plain->Font()->Assign(font);
        for (int i = 0; i < kCells; ++i) {
          const TRect cell = CellOf(i);
          plain->Brush()->SetColor(clWindow);
          plain->FillRect(cell);
          plain->Brush()->SetStyle(bsClear);
          plain->TextRect(cell, cell.Left + 2, cell.Top + 2,
                          i % 3 == 1 ? std::to_string(i) : TextOf(i));
          plain->Brush()->SetColor(cl3DLight);
          plain->FillRect(RightLine(i));
          plain->FillRect(BottomLine(i));
        }
      });
}
BENCHMARK(AThousandCells)->UseManualTime()->Unit(benchmark::kMicrosecond);

// --- Forms ---

template <class T>
void ShowCombos() {
  auto* form = New<TForm>(Application());
  form->SetBounds(0, 0, 1040, 760);
  for (int i = 0; i < 200; ++i) {
    auto* combo = New<T>(form);
    combo->SetBounds(i % 10 * 100, i / 10 * 35, 96, 21);
    combo->SetParent(form);
    TStrings* items;
    if constexpr (requires { combo->Properties(); })
      items = combo->Properties()->Items();
    else
      items = combo->Items();
    for (const char* item : {"V", "H", "L", "R"}) items->Add(item);
    combo->SetItemIndex(i % 4);
  }
  form->Show();
  Application()->ProcessMessages();
}

// A form with 200 drop-down lists made and shown, beside one with the standard ones.
void AFormOfLists(benchmark::State& state) {
  const Program program;
  Compare(
      state, [] { ShowCombos<TcxComboBox>(); }, [] { ShowCombos<TComboBox>(); },
      [] { Application()->DestroyComponents(); });
}
BENCHMARK(AFormOfLists)->UseManualTime()->Unit(benchmark::kMicrosecond);

}  // namespace
