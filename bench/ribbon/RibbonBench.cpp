#include "Compare.h"
#include "Desktop.h"
#include "OffscreenDisplay.h"
#include "RibbonUnits.h"
#include "TApplication.h"
#include "TCustomForm.h"
#include "TdxBar.h"
#include "TdxBarButton.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "TdxCustomRibbon.h"
#include "TdxRibbonGroupsDockControlSite.h"
#include "TdxRibbonTab.h"
#include "WindowPainting.h"

// A ribbon of two tabs with 40 buttons each, from the call to pixels on the screen.

namespace {

constexpr int kGroups = 5;
constexpr int kButtons = 8;

class Desk {
 public:
  Desk() { OpenDisplay(std::make_unique<OffscreenDisplay>()); }
  ~Desk() { CloseDisplay(); }
};

class Window {
 public:
  Window() {
    form = New<TForm>(Application());
    form->SetBounds(0, 0, 1200, 400);
    manager = New<TdxBarManager>(form);
    manager->SetStyle(bmsXP);
  }
  ~Window() { Free(form); }

  TdxBar* AddBar(int buttons = kButtons) {
    TdxBar* bar = manager->Bars()->Add();
    bar->SetCaption("Group " + std::to_string(manager->Bars()->ItemCount()));
    for (int i = 0; i < buttons; ++i) {
      auto* button = New<TdxBarButton>(form);
      button->SetCaption("Button " + std::to_string(i));
      bar->ItemLinks()->AddItem(button);
    }
    return bar;
  }
  void Show() {
    form->Show();
    Application()->ProcessMessages();
  }

  TForm* form = nullptr;
  TdxBarManager* manager = nullptr;
};

class RibbonWindow : public Window {
 public:
  RibbonWindow() {
    ribbon = New<TdxCustomRibbon>(form);
    ribbon->SetBarManager(manager);
    ribbon->SetParent(form);
    ribbon->SetFading(false);
    for (const char* caption : {"Home", "Insert"}) {
      TdxRibbonTab* tab = ribbon->Tabs()->Add();
      tab->SetCaption(caption);
      for (int i = 0; i < kGroups; ++i) {
        TdxBar* bar = AddBar();
        tab->Groups()->AddGroup()->SetToolBar(bar);
        bar->SetVisible(true);
      }
    }
    Show();
  }
  TdxCustomRibbon* ribbon = nullptr;
};

// Against sizing an empty window and painting the same ribbon.
void SizedByAPixel(benchmark::State& state) {
  const Desk desk;
  const UnitRun units(RibbonUnits());
  {
    RibbonWindow window;
    Window empty;
    empty.Show();
    int width = 620;
    Compare(
        state,
        [&] {
          width = width == 620 ? 621 : 620;
          window.form->SetWidth(width);
          Application()->ProcessMessages();
        },
        [&] {
          empty.form->SetWidth(width);
          RedrawWindow(window.ribbon->WindowHandle(), nullptr, {},
                       RDW_INVALIDATE | RDW_ALLCHILDREN | RDW_FRAME);
          Application()->ProcessMessages();
        });
  }
}
BENCHMARK(SizedByAPixel)->UseManualTime();

// Against toolbars with the same buttons that are painted.
void AnotherTab(benchmark::State& state) {
  const Desk desk;
  const UnitRun units(RibbonUnits());
  {
    RibbonWindow window;
    Window plain;
    for (int i = 0; i < kGroups; ++i) {
      TdxBar* bar = plain.AddBar();
      bar->SetRow(i);
      bar->SetDockingStyle(dsTop);
      bar->SetVisible(true);
    }
    plain.Show();
    int tab = 0;
    Compare(
        state,
        [&] {
          tab = 1 - tab;
          window.ribbon->Tabs()->Item(tab)->SetActive(true);
          Application()->ProcessMessages();
        },
        [&] {
          plain.manager->RecalcAllBars();
          Application()->ProcessMessages();
        });
  }
}
BENCHMARK(AnotherTab)->UseManualTime();

// Twice as many groups take about twice the time.
void ATabOfManyGroups(benchmark::State& state) {
  const Desk desk;
  const UnitRun units(RibbonUnits());
  for (auto _ : state) {
    RibbonWindow window;
    TdxRibbonTab* tab = window.ribbon->Tabs()->Add();
    for (int i = 0; i < state.range(0); ++i) {
      TdxBar* bar = window.AddBar(1);
      tab->Groups()->AddGroup()->SetToolBar(bar);
      bar->SetVisible(true);
    }
    tab->SetActive(true);
    Application()->ProcessMessages();
  }
}
BENCHMARK(ATabOfManyGroups)->Arg(250)->Arg(500)->Unit(benchmark::kMillisecond);

}  // namespace
