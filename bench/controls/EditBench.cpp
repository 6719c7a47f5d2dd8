#include "Compare.h"
#include "ControlUnits.h"
#include "Desktop.h"
#include "EditMessages.h"
#include "OffscreenDisplay.h"
#include "TApplication.h"
#include "TCustomForm.h"
#include "TMemo.h"
#include "WindowPainting.h"

namespace {

std::string MakeText(int megabytes) {
  std::string text;
  while (std::ssize(text) < megabytes * 1'000'000)
    text += "Satellite " + std::to_string(text.size()) + " stands over the equator.\r\n";
  return text;
}

// A letter typed into the middle of a large text and painted, beside the insertion into a string.
// It goes after each turn: its paragraph must not grow with the number of turns.
void TypingIntoAMemo(benchmark::State& state) {
  OpenDisplay(std::make_unique<OffscreenDisplay>());
  {
    const UnitRun units(ControlUnits());
    auto* form = New<TForm>(Application());
    form->SetBounds(0, 0, 640, 480);  // the line with the caret is in view
    auto* memo = New<TMemo>(form);
    memo->SetBounds(0, 0, 600, 400);
    memo->SetScrollBars(ssVertical);
    memo->SetWordWrap(state.range(1) != 0);
    memo->SetParent(form);
    form->Show();
    std::string text = MakeText(static_cast<int>(state.range(0)));
    const int middle = static_cast<int>(text.size() / 2);
    memo->SetText(text);
    memo->SetSelStart(middle);
    const auto type = [&](char c) {
      memo->Perform(WM_CHAR, c);
      Application()->ProcessMessages();
    };
    // The first letter makes room for many.
    type('x');
    type('\b');
    Compare(
        state, [&] { type('x'); },
        [&] {
          text.insert(text.begin() + middle, 'x');
          benchmark::ClobberMemory();
        },
        [&] {
          type('\b');
          text.erase(text.begin() + middle);
        });
  }
  CloseDisplay();
}
BENCHMARK(TypingIntoAMemo)
    ->UseManualTime()
    ->Unit(benchmark::kMicrosecond)
    ->Iterations(2000)
    ->Args({1, 1})
    ->Args({20, 0})
    ->Args({20, 1});

}  // namespace
