#include <optional>

#include "BarIniPlace.h"
#include "BarItemsLayout.h"
#include "BarLayoutStorage.h"
#include "BarUnits.h"
#include "Compare.h"
#include "Desktop.h"
#include "InOneUpdate.h"
#include "MessageLoop.h"
#include "Messages.h"
#include "OffscreenDisplay.h"
#include "TApplication.h"
#include "TBitmap.h"
#include "TCanvas.h"
#include "TCustomForm.h"
#include "TMemIniFile.h"
#include "TdxBar.h"
#include "TdxBarButton.h"
#include "TdxBarControl.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "Units.h"

// What toolbars cost, beside the least that has to be done for it.

namespace {

class Program {
 public:
  Program() {
    OpenDisplay(std::make_unique<OffscreenDisplay>());
    units_.emplace(BarUnits());
  }
  ~Program() {
    units_.reset();
    CloseDisplay();
  }
  Program(const Program&) = delete;
  Program& operator=(const Program&) = delete;

 private:
  std::optional<UnitRun> units_;
};

constexpr int kLinksOnBar = 20;

TdxBar* AddBar(TdxBarManager* manager, TdxBarDockingStyle place, int row) {
  TdxBar* bar = manager->Bars()->Add();
  bar->SetCaption("Bar " + std::to_string(row));
  for (int i = 0; i < kLinksOnBar; ++i) {
    auto* button = New<TdxBarButton>(manager->Owner());
    button->SetName("Button" + std::to_string(row) + "_" + std::to_string(i));
    button->SetCaption("Command " + std::to_string(i));
    bar->ItemLinks()->AddItem(button);
  }
  bar->SetDockingStyle(place);
  bar->SetRow(row);
  bar->SetVisible(true);
  return bar;
}

class Bars {
 public:
  explicit Bars(int count, TdxBarDockingStyle place = dsTop) {
    form_ = New<TForm>(Application());
    form_->SetBounds(0, 0, 1000, 700);
    form_->Show();
    manager = New<TdxBarManager>(form_);
    InOneUpdate(manager, [&] {
      for (int i = 0; i < count; ++i) AddBar(manager, place, i);
    });
    Application()->ProcessMessages();
  }
  ~Bars() { Free(form_); }
  Bars(const Bars&) = delete;
  Bars& operator=(const Bars&) = delete;

  TdxBarManager* manager = nullptr;

 private:
  TForm* form_ = nullptr;
};

class PlainWindow : public TCustomControl {
  CLASS(PlainWindow, TCustomControl)
 protected:
  void CreateParams(TCreateParams& params) override {
    Inherited::CreateParams(params);
    params.Style = WS_POPUP;
  }
};

// The user drags the lower edge, for which many widths are tried. Beside it all items are measured
// once, and a plain window gets the same size.
void SizingAFloatingBar(benchmark::State& state) {
  const Program program;
  const Bars bars(1, dsNone);
  TdxBarControl* bar = bars.manager->Bars()->Item(0)->Control();
  const auto plain = MakeOwned<PlainWindow>(nullptr);
  ShowWindow(plain->Handle(), SW_SHOWNA);
  int step = 0;
  Compare(
      state,
      [&] {
        TRect rect = bar->BoundsRect();
        rect.Bottom = rect.Top + 60 + ++step % 10 * 30;
        SendMessage(bar->WindowHandle(), WM_SIZING, WMSZ_BOTTOM, reinterpret_cast<LPARAM>(&rect));
        bar->SetBoundsRect(rect);
      },
      [&] {
        bar->Layout().ForgetItemSizes();
        bar->Layout().ItemSizes();
        plain->SetBoundsRect(bar->BoundsRect());
      });
}
BENCHMARK(SizingAFloatingBar)->UseManualTime();

// Twenty pictures beside twenty captions.
void PaintingPictures(benchmark::State& state) {
  const Program program;
  const Bars bars(2);
  const auto glyph = MakeOwned<TBitmap>();
  glyph->SetSize(16, 16);
  glyph->Canvas()->Brush()->SetColor(clFuchsia);
  glyph->Canvas()->FillRect({0, 0, 16, 16});
  glyph->Canvas()->Brush()->SetColor(clNavy);
  glyph->Canvas()->FillRect({2, 2, 14, 14});
  TdxBar* pictured = bars.manager->Bars()->Item(0);
  for (int i = 0; i < kLinksOnBar; ++i)
    pictured->ItemLinks()->Item(i)->Item()->SetGlyph(glyph.get());
  const auto paint = [&](int bar) {
    bars.manager->Bars()->Item(bar)->Control()->Invalidate();
    Application()->ProcessMessages();
  };
  paint(0);
  Compare(
      state, [&] { paint(0); }, [&] { paint(1); });
}
BENCHMARK(PaintingPictures)->UseManualTime();

constexpr int kFew = 10;

void BuildingTwiceTheBars(benchmark::State& state) {
  const Program program;
  Compare(
      state, [] { const Bars bars(2 * kFew); }, [] { const Bars bars(kFew); });
}
BENCHMARK(BuildingTwiceTheBars)->UseManualTime();

class StoredBars {
 public:
  explicit StoredBars(int count) : bars_(count), file_(New<TMemIniFile>("")) { Save(); }
  void Save() { bars_.manager->Storage().Save({.file = file_.get(), .section = "Bars"}); }
  void Load() { bars_.manager->Storage().Load({.file = file_.get(), .section = "Bars"}); }

 private:
  Bars bars_;
  Owned<TMemIniFile> file_;
};

void SavingTwiceTheBars(benchmark::State& state) {
  const Program program;
  StoredBars many(2 * kFew);
  StoredBars few(kFew);
  Compare(
      state, [&] { many.Save(); }, [&] { few.Save(); });
}
BENCHMARK(SavingTwiceTheBars)->UseManualTime();

void LoadingTwiceTheBars(benchmark::State& state) {
  const Program program;
  StoredBars many(2 * kFew);
  StoredBars few(kFew);
  Compare(
      state, [&] { many.Load(); }, [&] { few.Load(); });
}
BENCHMARK(LoadingTwiceTheBars)->UseManualTime();

// --- Programs that make their commands while they run, without names ---

class MadeBars {
 public:
  MadeBars() {
    form_->SetBounds(0, 0, 1000, 700);
    form_->Show();
  }
  ~MadeBars() { Free(form_); }
  MadeBars(const MadeBars&) = delete;
  MadeBars& operator=(const MadeBars&) = delete;

  void AddBars(int count) {
    for (int i = 0; i < count; ++i) {
      TdxBar* bar = manager->AddToolBar(false, false);
      bar->ItemLinks()->AddItemOfClass(TdxBarButton::Class());
    }
  }
  void AddCommands(int count) {
    InOneUpdate(manager, [&] {
      TdxBar* bar = manager->AddToolBar(false, false);
      for (int i = 0; i < count; ++i)
        bar->ItemLinks()->AddItemOfClass(TdxBarButton::Class())->Item()->SetCaption("Command");
    });
  }

 private:
  TForm* form_ = New<TForm>(Application());

 public:
  TdxBarManager* const manager = New<TdxBarManager>(form_);
};

void AddingBars(benchmark::State& state) {
  const Program program;
  for (auto _ : state) MadeBars().AddBars(static_cast<int>(state.range(0)));
}
BENCHMARK(AddingBars)->Arg(50)->Arg(100)->Arg(200)->Unit(benchmark::kMillisecond);

void AddingCommands(benchmark::State& state) {
  const Program program;
  for (auto _ : state) MadeBars().AddCommands(static_cast<int>(state.range(0)));
}
BENCHMARK(AddingCommands)->Arg(250)->Arg(500)->Arg(1000)->Unit(benchmark::kMillisecond);

void StoringCommands(benchmark::State& state) {
  const Program program;
  MadeBars bars;
  bars.AddCommands(static_cast<int>(state.range(0)));
  for (auto _ : state) {
    const auto file = MakeOwned<TMemIniFile>("");
    bars.manager->Storage().Save({.file = file.get(), .section = "Bars"});
    bars.manager->Storage().Load({.file = file.get(), .section = "Bars"});
  }
}
BENCHMARK(StoringCommands)->Arg(250)->Arg(500)->Arg(1000)->Unit(benchmark::kMillisecond);

}  // namespace
