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
void TypingIntoAMemo(benchmark::State& state) {
  OpenDisplay(std::make_unique<OffscreenDisplay>());
  {
    const UnitRun units(ControlUnits());
    auto* form = New<TForm>(Application());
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
    Application()->ProcessMessages();
    Compare(
        state,
        [&] {
          memo->Perform(WM_CHAR, 'x');
          Application()->ProcessMessages();
        },
        [&] {
          text.insert(text.begin() + middle, 'x');
          benchmark::ClobberMemory();
        });
  }
  CloseDisplay();
}
BENCHMARK(TypingIntoAMemo)
    ->UseManualTime()
    ->Unit(benchmark::kMicrosecond)
    ->Args({1, 1})
    ->Args({20, 0})
    ->Args({20, 1});

}  // namespace
