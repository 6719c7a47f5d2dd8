#include <benchmark/benchmark.h>

#include <optional>
#include <vector>

#include "Clipping.h"
#include "ControlUnits.h"
#include "Desktop.h"
#include "DrawText.h"
#include "Fills.h"
#include "Messages.h"
#include "OffscreenDisplay.h"
#include "ScrollBars.h"
#include "SolidBrush.h"
#include "TApplication.h"
#include "TButton.h"
#include "TCustomTreeView.h"
#include "TMemo.h"
#include "TPanel.h"
#include "TScrollBox.h"
#include "TStrings.h"
#include "TcxBitmap32.h"
#include "TextLayout.h"
#include "TextMeasuring.h"
#include "WindowPainting.h"

// What an amount takes, and twice the amount: about twice the time, never four times.

namespace {

class Program {
 public:
  Program() {
    OpenDisplay(std::make_unique<OffscreenDisplay>());
    units_.emplace(ControlUnits());
    form = New<TForm>(Application());
    form->SetBorderStyle(bsNone);
    form->SetBounds(0, 0, 1000, 700);
  }
  ~Program() {
    units_.reset();
    CloseDisplay();
  }
  Program(const Program&) = delete;
  Program& operator=(const Program&) = delete;

  TForm* form;

 private:
  std::optional<UnitRun> units_;
};

// Cells are drawn one by one and left out of what follows; at last the ground is filled.
void ExcludingCells(benchmark::State& state) {
  const auto count = static_cast<int>(state.range(0));
  const auto screen = MakeOwned<TcxBitmap32>(1000, 1000);
  const HDC dc = screen->CxCanvas()->CanvasHandle();
  for (auto _ : state) {
    SelectClipRgn(dc, nullptr);
    for (int i = 0; i < count; ++i) {
      const TRect cell = Bounds(i % 100 * 10, i / 100 * 10, 9, 9);
      FillRect(dc, cell, SolidBrush(RGB(1, 2, 3)));
      ExcludeClipRect(dc, cell);
    }
    FillRect(dc, {0, 0, 1000, 1000}, SolidBrush(RGB(9, 9, 9)));
  }
}
BENCHMARK(ExcludingCells)->Arg(4000)->Arg(8000);

void AddButtons(TWinControl* parent, int count) {
  parent->DisableAlign();
  for (int i = 0; i < count; ++i) {
    auto* button = New<TButton>(parent);
    button->SetBounds(i % 80 * 12, i / 80 * 12, 10, 10);
    button->SetParent(parent);
  }
  parent->EnableAlign();
}

void PaintingControls(benchmark::State& state) {
  Program program;
  AddButtons(program.form, static_cast<int>(state.range(0)));
  program.form->Show();
  Application()->ProcessMessages();
  for (auto _ : state) {
    RedrawWindow(program.form->Handle(), nullptr, {}, RDW_INVALIDATE | RDW_ERASE | RDW_ALLCHILDREN);
    Application()->ProcessMessages();
  }
}
BENCHMARK(PaintingControls)->Arg(3500)->Arg(7000)->Unit(benchmark::kMillisecond);

void ScrollingControls(benchmark::State& state) {
  Program program;
  auto* box = New<TScrollBox>(program.form);
  box->SetAlign(alClient);
  box->SetParent(program.form);
  AddButtons(box, static_cast<int>(state.range(0)));
  program.form->Show();
  Application()->ProcessMessages();
  ScrollCode step = SB_LINEDOWN;
  for (auto _ : state) {
    SendMessage(box->Handle(), WM_VSCROLL, ScrollParam(step));
    Application()->ProcessMessages();
    step = step == SB_LINEDOWN ? SB_LINEUP : SB_LINEDOWN;
  }
}
BENCHMARK(ScrollingControls)->Arg(6400)->Arg(12800)->Unit(benchmark::kMillisecond);

void MakingAndFreeingControls(benchmark::State& state) {
  Program program;
  program.form->Show();
  for (auto _ : state) {
    auto* parent = New<TPanel>(program.form);
    parent->SetParent(program.form);
    std::vector<TButton*> buttons;
    for (int i = 0; i < state.range(0); ++i) {
      buttons.push_back(New<TButton>(program.form));
      buttons.back()->SetBounds(i % 80 * 12, i / 80 * 12, 10, 10);
      buttons.back()->SetParent(parent);
    }
    for (TButton* button : buttons) Free(static_cast<TObject*>(button));
    Free(parent);
  }
}
BENCHMARK(MakingAndFreeingControls)->Arg(5000)->Arg(10000)->Unit(benchmark::kMillisecond);

void MakingPanelsAtTheTop(benchmark::State& state) {
  for (auto _ : state) {
    Program program;
    program.form->Show();
    for (int i = 0; i < state.range(0); ++i) {
      auto* panel = New<TPanel>(program.form);
      panel->SetHeight(25);
      panel->SetAlign(alTop);
      panel->SetParent(program.form);
    }
    Application()->ProcessMessages();
  }
}
BENCHMARK(MakingPanelsAtTheTop)->Arg(500)->Arg(1000)->Unit(benchmark::kMillisecond);

// In the window, and as a stored form fills it before it is shown.
void AddingLines(benchmark::State& state) {
  for (auto _ : state) {
    Program program;
    auto* memo = New<TMemo>(program.form);
    memo->SetParent(program.form);
    if (state.range(1)) program.form->Show();
    for (int i = 0; i < state.range(0); ++i) memo->Lines()->Add("some words in a line");
  }
}
BENCHMARK(AddingLines)->ArgsProduct({{4000, 8000}, {0, 1}})->Unit(benchmark::kMillisecond);

void SelectingNewNodes(benchmark::State& state) {
  for (auto _ : state) {
    Program program;
    auto* tree = New<TTreeView>(program.form);
    tree->SetAlign(alClient);
    tree->SetParent(program.form);
    program.form->Show();
    for (int i = 0; i < state.range(0); ++i)
      tree->Items()->Add(nullptr, "a node")->SetSelected(true);
    Application()->ProcessMessages();
  }
}
BENCHMARK(SelectingNewNodes)->Arg(15000)->Arg(30000)->Unit(benchmark::kMillisecond);

void WrappingOneWord(benchmark::State& state) {
  const HDC dc = MeasuringDC();
  const auto settings = MakeTextLayoutSettings(dc, txWordBreak | txBreakWords | txCalcRect, 1);
  const std::u16string text(static_cast<std::size_t>(state.range(0)), u'w');
  for (auto _ : state) {
    TcxTextRows rows;
    LayoutTextRows(dc, text, 0, rows, settings, {0, 0, 300, 100});
  }
}
BENCHMARK(WrappingOneWord)->Arg(150000)->Arg(300000)->Unit(benchmark::kMillisecond);

void DrawingOneWord(benchmark::State& state) {
  const HDC dc = MeasuringDC();
  const std::string text(static_cast<std::size_t>(state.range(0)), 'w');
  for (auto _ : state) {
    TRect rect{0, 0, 300, 100};
    DrawText(dc, text, rect, DT_WORDBREAK | DT_EDITCONTROL | DT_CALCRECT);
  }
}
BENCHMARK(DrawingOneWord)->Arg(150000)->Arg(300000)->Unit(benchmark::kMillisecond);

void SplittingALongLine(benchmark::State& state) {
  const HDC dc = MeasuringDC();
  std::string text;
  while (std::ssize(text) < state.range(0)) text += "some words ";
  for (auto _ : state) benchmark::DoNotOptimize(SplitTextToLines(dc, text, 300));
}
BENCHMARK(SplittingALongLine)->Arg(50000)->Arg(100000)->Unit(benchmark::kMillisecond);

}  // namespace
