#include "Compare.h"
#include "ControlUnits.h"
#include "Desk.h"
#include "ScrollBars.h"
#include "TApplication.h"
#include "TCustomForm.h"
#include "TCustomTreeView.h"
#include "TListBox.h"
#include "TStrings.h"
#include "Units.h"

// A tree of 100,000 nodes is filled, opened and scrolled, beside a plain list with as many lines.

namespace {

constexpr int kBranches = 100;
constexpr int kLeaves = 999;

class Window {
 public:
  Window() {
    auto* form = New<TForm>(Application());
    form->SetBounds(0, 0, 840, 740);
    tree = New<TTreeView>(form);
    tree->SetBounds(0, 0, 400, 700);
    tree->SetParent(form);
    list = New<TListBox>(form);
    list->SetBounds(410, 0, 400, 700);
    list->SetParent(form);
    form->Show();
    Application()->ProcessMessages();
  }
  ~Window() { Application()->DestroyComponents(); }

  void FillTree() {
    for (int branch = 0; branch < kBranches; ++branch) {
      TTreeNode* node = tree->Items()->Add(nullptr, "Branch " + std::to_string(branch));
      for (int leaf = 0; leaf < kLeaves; ++leaf)
        tree->Items()->AddChild(node, "Leaf " + std::to_string(leaf));
    }
    Application()->ProcessMessages();
  }
  void FillList() {
    list->Items()->BeginUpdate();
    for (int line = 0; line < kBranches * (kLeaves + 1); ++line)
      list->Items()->Add("Leaf " + std::to_string(line));
    list->Items()->EndUpdate();
    Application()->ProcessMessages();
  }

 private:
  const Desk desk_;
  const UnitRun units_{ControlUnits()};

 public:
  TTreeView* tree = nullptr;
  TListBox* list = nullptr;
};

void FillATree(benchmark::State& state) {
  Window window;
  Compare(
      state, [&] { window.FillTree(); }, [&] { window.FillList(); },
      [&] {
        window.tree->Items()->Clear();
        window.list->Clear();
      });
}
BENCHMARK(FillATree)->UseManualTime()->Unit(benchmark::kMillisecond);

// All branches at once, beside painting the list.
void OpenAllBranches(benchmark::State& state) {
  Window window;
  window.FillTree();
  window.FillList();
  Compare(
      state,
      [&] {
        window.tree->FullExpand();
        Application()->ProcessMessages();
      },
      [&] {
        window.list->Invalidate();
        Application()->ProcessMessages();
      },
      [&] {
        window.tree->FullCollapse();
        Application()->ProcessMessages();
      });
}
BENCHMARK(OpenAllBranches)->UseManualTime()->Unit(benchmark::kMillisecond);

void ScrollByAPage(benchmark::State& state) {
  Window window;
  window.FillTree();
  window.FillList();
  window.tree->FullExpand();
  Application()->ProcessMessages();
  const auto scroll = [](TWinControl* control) {
    control->Perform(WM_VSCROLL, ScrollParam(SB_PAGEDOWN));
    Application()->ProcessMessages();
  };
  Compare(
      state, [&] { scroll(window.tree); }, [&] { scroll(window.list); });
}
BENCHMARK(ScrollByAPage)->UseManualTime()->Unit(benchmark::kMicrosecond);

}  // namespace
