#include <set>

#include "PublishedParts.h"
#include "Seeds.h"
#include "SweepTest.h"
#include "TAreaSeries.h"
#include "TBitmap.h"
#include "TChart.h"
#include "TCustomTreeView.h"
#include "TcxButton.h"
#include "TcxCustomDropDownEdit.h"
#include "TcxPageControl.h"
#include "TdxBar.h"
#include "TdxBarCombo.h"
#include "TdxBarPopupMenu.h"
#include "TdxCustomRibbon.h"
#include "TdxRibbonTab.h"
#include "cxGrid.h"

namespace {

// Outside of all messages nobody else keeps the memory of what a handler frees.
class AnyCallTest : public SweepTest {
 protected:
  void OpenWindow() override {
    window = New<TSeamsForm>(&TSeamsForm::CreateNew, Application());
    window->SetBounds(40, 40, 560, 420);
    window->Fill(kind, content);
    if (kind == TSeamsForm::WithMenu) {
      window->AddAllClasses();
      window->Follow();
    }
    window->Show();
    Application()->ProcessMessages();
  }

  struct Setting {
    ObjectLink<TObject> object;
    const Published* property;
  };
  // One of each property of each class.
  std::vector<Setting> Settings() {
    std::vector<Setting> all;
    std::set<std::pair<std::string_view, const Published*>> seen;
    const auto add = [&](TObject* object, const Published& item) {
      if (item.kind != PropertyKind::Event && item.name != "Name" &&
          seen.emplace(object->ClassName(), &item).second)
        all.push_back({ObjectLink(object), &item});
    };
    ForPublished(window.Get(), add);
    for (int i = 0; i < window->ComponentCount(); ++i) ForPublished(window->Components(i), add);
    return all;
  }
  static void Change(TObject* object, const Published& item) {
    const PropertyValue old = item.get(*object);
    const auto* number = std::get_if<std::int64_t>(&old);
    switch (item.kind) {
      case PropertyKind::Enumeration:
        return item.set(*object, (*number + 1) % std::ssize(item.enumNames()));
      case PropertyKind::Set:
        return item.set(*object, *number ^ 1);
      case PropertyKind::Integer:
        return item.set(*object, *number + (*number < item.high ? 1 : -1));
      case PropertyKind::Float:
        return item.set(*object, std::get<long double>(old) + 1);
      case PropertyKind::String:
        return item.set(*object, std::get<std::string>(old) + "7");
      case PropertyKind::Variant:
        return item.set(*object, Variant("12"));
      case PropertyKind::Component:
        return item.set(*object, static_cast<TObject*>(nullptr));
      default:
        return;
    }
  }
  void ChangeProperties() {
    ObjectLink<TSeamsForm> known;
    std::vector<Setting> all;
    for (std::size_t i = 0; i == 0 || i < all.size(); ++i) {
      if (!known) all = Settings();
      known = window;
      Do([&] {
        if (i < all.size() && all[i].object) Change(all[i].object.Get(), *all[i].property);
      });
    }
  }

  // A function of one component of each class.
  template <class T, class F>
  void Call(F call) {
    std::set<std::string_view> called;
    for (int i = 0; i < window->ComponentCount(); ++i) {
      auto* part = Cast<T>(window->Components(i));
      if (part && called.insert(part->ClassName()).second) Do([&] { call(part); });
    }
  }
  void CallFunctions() {
    CallControls();
    CallEditors();
    CallBars();
    CallGridAndChart();
    Call<TComponent>([](auto* part) { Free(part); });
    Do([&] { window->Close(); });
  }
  void CallControls();
  void CallEditors();
  void CallBars();
  void CallGridAndChart();

  TSeamsForm::Kind kind = TSeamsForm::WithMenu;
  TSeamsForm::Content content = TSeamsForm::Little;
};

void AnyCallTest::CallControls() {
  Call<TWinControl>([](auto* control) { control->SetFocus(); });
  Call<TWinControl>([](auto* control) { control->RecreateWnd(); });
  Call<TWinControl>([](auto* control) { control->Repaint(); });
  Call<TWinControl>([](auto* control) {
    const auto picture = MakeOwned<TBitmap>();
    picture->SetSize(90, 90);
    control->PaintTo(picture->Canvas()->Handle(), 0, 0);
  });
  Call<TControl>([](auto* control) { control->BringToFront(); });
  Call<TControl>([](auto* control) { control->SetParent(nullptr); });
  Call<TcxButton>([](auto* button) { button->PerformClick(); });
  Call<TcxPageControl>([](auto* pages) { pages->SelectNextPage(true); });
  Call<TCustomTreeView>([](auto* tree) {
    TTreeNode* node = tree->Items()->Add(nullptr, "b");
    tree->Items()->AddChild(node, "a");
  });
  Call<TCustomTreeView>([](auto* tree) { tree->FullExpand(); });
  Call<TCustomTreeView>([](auto* tree) { tree->AlphaSort(); });
  Call<TCustomTreeView>([](auto* tree) { tree->SetSelected(tree->Items()->GetFirstNode()); });
  Call<TCustomTreeView>([](auto* tree) { tree->Items()->Clear(); });
}

void AnyCallTest::CallEditors() {
  Call<TcxCustomEdit>([](auto* edit) { edit->SetEditValue(Variant("12")); });
  Call<TcxCustomEdit>([](auto* edit) { edit->InsertTextAsUserInput("7", true); });
  Call<TcxCustomEdit>([](auto* edit) { edit->ValidateEdit(true); });
  Call<TcxCustomEdit>([](auto* edit) { edit->PostEditValue(true); });
  Call<TcxCustomEdit>([](auto* edit) { edit->ResetValue(); });
  Call<TcxCustomEdit>([](auto* edit) { edit->ClickDefaultButton(); });
  Call<TcxCustomEdit>([](auto* edit) { edit->SelectAllText(); });
  Call<TcxCustomEdit>([](auto* edit) { edit->CutToClipboard(); });
  Call<TcxCustomEdit>([](auto* edit) { edit->PasteFromClipboard(); });
  Call<TcxCustomDropDownEdit>([](auto* edit) { edit->SetDroppedDown(true); });
  Call<TcxCustomDropDownEdit>([](auto* edit) { edit->SetDroppedDown(false); });
}

void AnyCallTest::CallBars() {
  Call<TdxBarItem>([](auto* item) { item->Click(); });
  Call<TdxBarItem>([](auto* item) { item->RemoveAllLinks(); });
  Call<TdxBarPopupMenu>([](auto* menu) { menu->Popup(300, 300); });
  for (const bool value : {true, false})
    Call<TdxBarManager>([value](auto* manager) { manager->Customizing(value); });
  for (const TdxBarDockingStyle place : {dsNone, dsBottom})
    Call<TdxBarManager>([place](auto* manager) {
      if (manager->Bars()->ItemCount() > 0) manager->Bars()->Item(0)->SetDockingStyle(place);
    });
  for (const int tab : {1, 0})
    Call<TdxCustomRibbon>([tab](auto* ribbon) { ribbon->SetActiveTab(ribbon->VisibleTab(tab)); });
  Call<TdxCustomRibbon>([](auto* ribbon) { ribbon->ShowApplicationMenu(); });
}

void AnyCallTest::CallGridAndChart() {
  using View = TcxGridTableView;
  Call<View>([](auto* view) { view->DataController()->SetFocusedRecordIndex(5); });
  Call<View>([](auto* view) { view->Controller().FocusCell(2, 1); });
  for (int column = 0; column < 8; ++column) {
    Call<View>([column](auto* view) { view->Controller().FocusColumn(column); });
    Call<View>([](auto* view) { view->Controller().Editing().Open(); });
    Call<View>([](auto* view) { view->Controller().Editing().OpenDropDown(); });
    Call<View>([](auto* view) { view->FinishEditing(); });
  }
  Call<View>([](auto* view) { view->DataController()->Append(); });
  Call<View>([](auto* view) {
    view->DataController()->SetEditValue(0, Variant("7"), TcxEditValueSource::Text);
  });
  Call<View>([](auto* view) { view->DataController()->Post(true); });
  Call<View>([](auto* view) { view->DataController()->DeleteFocused(); });
  Call<TChartSeries>([](auto* series) { series->AddPoint(7); });
  Call<TChartSeries>([](auto* series) { series->DeletePoint(0); });
  Call<TChartSeries>([](auto* series) { series->Clear(); });
  Call<TChart>([](auto* chart) { chart->ZoomToRect({50, 50, 90, 90}); });
  Call<TChart>([](auto* chart) { chart->UndoZoom(); });
  Call<TChart>([](auto* chart) { (void)chart->CreateBitmap(); });
}

constexpr std::pair<TSeamsForm::Kind, TSeamsForm::Content> kCalledWindows[] = {
    {TSeamsForm::WithMenu, TSeamsForm::Little},
    {TSeamsForm::WithRibbon, TSeamsForm::Little},
    {TSeamsForm::Plain, TSeamsForm::Grid},
    {TSeamsForm::Plain, TSeamsForm::Chart},
    {TSeamsForm::Plain, TSeamsForm::Editors}};

TEST_P(AnyCallTest, HarmNothing) {
  std::tie(kind, content) = kCalledWindows[GetParam() / 2 % std::size(kCalledWindows)];
  Sweep([&] { GetParam() % 2 ? CallFunctions() : ChangeProperties(); });
}

INSTANTIATE_TEST_SUITE_P(Steps, AnyCallTest, Seeds(10));

}  // namespace
