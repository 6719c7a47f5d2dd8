#include "BarUnits.h"
#include "Compare.h"
#include "Desktop.h"
#include "Input.h"
#include "OffscreenDisplay.h"
#include "TApplication.h"
#include "TCustomEdit.h"
#include "TCustomForm.h"
#include "TMenuItem.h"
#include "TdxBarButton.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "TdxBarSubItem.h"

namespace {

class Program {
 public:
  Program() { OpenDisplay(std::make_unique<OffscreenDisplay>()); }
  ~Program() {
    Application()->DestroyComponents();
    units_.reset();
    CloseDisplay();
  }
  static OffscreenDisplay& Display() { return static_cast<OffscreenDisplay&>(*GetDisplay()); }

 private:
  std::unique_ptr<UnitRun> units_ = std::make_unique<UnitRun>(BarUnits());
};

// A form with a field.
TForm* MakeForm(int left) {
  auto* form = New<TForm>(Application());
  form->SetBounds(left, 0, 400, 300);
  auto* field = New<TEdit>(form);
  field->SetBounds(10, 150, 300, 24);
  field->SetParent(form);
  form->Show();
  field->SetFocus();
  Application()->ProcessMessages();
  return form;
}

// Five menus of 20 commands, each with a shortcut, and a toolbar of 20.
void AddBars(TForm* form) {
  auto* manager = New<TdxBarManager>(form);
  manager->SetStyle(bmsXP);
  manager->BeginUpdate();
  const auto addCommands = [&](TdxBarItemLinks* links) {
    for (int i = 0; i < 20; ++i) {
      auto* button = New<TdxBarButton>(form);
      button->SetCaption("Command " + std::to_string(i));
      button->SetShortCut(ShortCut(static_cast<std::uint16_t>('A' + i), {ssCtrl, ssShift}));
      links->AddItem(button);
    }
  };
  TdxBar* menu = manager->AddToolBar(true);
  for (int i = 0; i < 5; ++i) {
    auto* item = New<TdxBarSubItem>(form);
    item->SetCaption("Menu " + std::to_string(i));
    menu->ItemLinks()->AddItem(item);
    addCommands(item->ItemLinks());
  }
  addCommands(manager->AddToolBar()->ItemLinks());
  manager->EndUpdate();
  Application()->ProcessMessages();
}

// A letter and the key that takes it back, each seen before the next comes. The hooks see the keys
// of all forms, so the plain program has its turn before there is a manager.
void TypingWithBars(benchmark::State& state) {
  const Program program;
  TForm* form = MakeForm(0);
  const auto type = [] {
    Program::Display().TypeText(u"a");
    Application()->ProcessMessages();
    Program::Display().TypeKey(VK_BACK);
    Application()->ProcessMessages();
  };
  using Clock = std::chrono::steady_clock;
  constexpr int kTurns = 2000;
  const auto measure = [&] {
    type();
    const auto start = Clock::now();
    for (int i = 0; i < kTurns; ++i) type();
    return std::chrono::duration<double>(Clock::now() - start).count() / kTurns;
  };
  double plain = 1e9;
  for (int i = 0; i < 5; ++i) plain = std::min(plain, measure());
  AddBars(form);
  double measured = 1e9;
  for (auto _ : state) {
    const double seconds = measure();
    state.SetIterationTime(seconds);
    measured = std::min(measured, seconds);
  }
  state.counters["plain_us"] = plain * 1e6;
  state.counters["ratio"] = measured / plain;
}
BENCHMARK(TypingWithBars)->UseManualTime()->Iterations(5)->Unit(benchmark::kMicrosecond);

}  // namespace
