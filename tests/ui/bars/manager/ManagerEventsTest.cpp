#include <set>

#include "BarLayoutStorage.h"
#include "BarsTest.h"
#include "CustomizationForm.h"
#include "FormText.h"
#include "TdxBarCustomCustomizationForm.h"
#include "TdxBarManagerCategories.h"

namespace {

constexpr char kHeardForm[] = R"(Main: TForm {
  Left = 100 Top = 60 ClientWidth = 420 ClientHeight = 300
  Manager: TdxBarManager {
    Categories.Strings = ( "File" )
    Categories.ItemsVisibles = ( 2 )
    Categories.Visibles = ( True )
    Style = bmsXP
    AutoHideEmptyBars = True
    Tools: TdxBar {
      Caption = "Tools" DockingStyle = dsTop Row = 0 Visible = True
      ItemLinks = < { ItemName = "New" Visible = True } { ItemName = "More" Visible = True } >
    }
    Edit: TdxBar {
      Caption = "Edit" DockingStyle = dsTop Row = 1 Visible = True
      ItemLinks = < { ItemName = "Copy" Visible = True } { ItemName = "New" Visible = True } >
    }
    New: TdxBarButton { Caption = "New" Category = 0 Visible = ivAlways }
    Copy: TdxBarButton { Caption = "Copy" Category = 0 Visible = ivAlways }
    More: TdxBarSubItem {
      Caption = "More" Category = 0 Visible = ivAlways
      ItemLinks = < { ItemName = "Copy" Visible = True } >
    }
  }
})";

// A program that ends something as soon as it hears of anything.
class ManagerEventsTest : public BarsTest {
 protected:
  struct TEnder : TObject {
    std::function<void()> end;
    int calls = 0;
    void End() {
      ++calls;
      if (auto once = std::exchange(end, {})) once();
    }
    void Bar(TdxBarManager*, TdxBar*) { End(); }
    void Link(TdxBarManager*, TdxBarItemLink*) { End(); }
    void Item(TdxBarManager*, TdxBarItem*) { End(); }
    void Docking(TdxBar*, TdxBarDockingStyle, TdxDockControl*, bool&) { End(); }
    void Merging(TdxBarManager*, TdxBarItemLinks*, TdxBarItemLinks*, TdxBarItemLink*,
                 TdxBarItemMergeKind&, int&) {
      End();
    }
    void Notify(TObject*) { End(); }
  };

  void Open() {
    Close();
    form = New<TForm>(Application());
    ReadForm(kHeardForm, form);
    form->Show();
    Application()->ProcessMessages();
    manager = Find<TdxBarManager>("Manager");
  }
  void Close() {
    manager = nullptr;
    Free(form);
  }
  template <class T>
  T* Find(const char* name) {
    return form ? Cast<T>(form->FindComponent(name)) : nullptr;
  }
  TdxBar* Bar(const char* name) { return Find<TdxBar>(name); }
  TdxBarItem* Item(const char* name) { return Find<TdxBarItem>(name); }
};

TEST_F(ManagerEventsTest, EachMayEndAnything) {
  const auto ender = MakeOwned<TEnder>();
  const auto bar = TdxBarEvent::Of<&TEnder::Bar>(ender.get());
  const auto link = TdxBarItemLinkEvent::Of<&TEnder::Link>(ender.get());
  const auto notify = TNotifyEvent::Of<&TEnder::Notify>(ender.get());
  const std::pair<const char*, std::function<void()>> events[] = {
      {"OnBarAdd", [&] { manager->OnBarAdd = bar; }},
      {"OnBarDelete", [&] { manager->OnBarDelete = bar; }},
      {"OnBarVisibleChange", [&] { manager->OnBarVisibleChange = bar; }},
      {"OnBarDockingStyleChange", [&] { manager->OnBarDockingStyleChange = bar; }},
      {"OnBarBeforeReset", [&] { manager->OnBarBeforeReset = bar; }},
      {"OnBarAfterReset", [&] { manager->OnBarAfterReset = bar; }},
      {"OnItemLinkAdd", [&] { manager->OnItemLinkAdd = link; }},
      {"OnItemLinkChange", [&] { manager->OnItemLinkChange = link; }},
      {"OnItemLinkDelete", [&] { manager->OnItemLinkDelete = link; }},
      {"OnMergeItemLink",
       [&] {
         manager->OnMergeItemLink = TdxBarMergeItemLinkEvent::Of<&TEnder::Merging>(ender.get());
       }},
      {"OnShowCustomizingForm", [&] { manager->OnShowCustomizingForm = notify; }},
      {"OnHideCustomizingForm", [&] { manager->OnHideCustomizingForm = notify; }},
      {"OnClickItem",
       [&] { manager->OnClickItem = TdxBarClickItemEvent::Of<&TEnder::Item>(ender.get()); }},
      {"OnClick", [&] { Item("New")->OnClick = notify; }},
      {"OnDestroy of a bar", [&] { Bar("Tools")->OnDestroy = notify; }},
      {"OnDestroy of an item", [&] { Item("New")->OnDestroy = notify; }},
  };
  const std::pair<const char*, std::function<void()>> ends[] = {
      {"the manager", [&] { Free(manager); }},
      {"the form", [&] { Close(); }},
      {"a bar",
       [&] {
         if (TdxBar* tools = Bar("Tools"); tools && !tools->IsDying()) Free(tools);
       }},
      {"an item",
       [&] {
         if (TdxBarItem* item = Item("New"); item && !item->IsDying()) Free(item);
       }},
      {"links",
       [&] {
         if (TdxBar* tools = Bar("Tools"); tools && !tools->IsDying()) tools->ItemLinks()->Clear();
       }},
      {"customizing",
       [&] {
         if (manager) manager->Customizing(!manager->IsCustomizing());
       }},
  };
  const std::pair<const char*, std::function<void()>> deeds[] = {
      {"a new toolbar", [&] { manager->AddToolBar(); }},
      {"a new bar", [&] { manager->Bars()->Add(); }},
      {"a new link", [&] { Bar("Tools")->ItemLinks()->AddItem(Item("Copy")); }},
      {"a link goes", [&] { ObjectLife::End(Bar("Tools")->ItemLinks()->Item(0)); }},
      {"a link moves", [&] { Bar("Tools")->ItemLinks()->MoveLink(0, 1); }},
      {"a link is hidden", [&] { Bar("Tools")->ItemLinks()->Item(0)->SetVisible(false); }},
      {"an item is hidden", [&] { Item("New")->SetVisible(ivNever); }},
      {"an item goes", [&] { ObjectLife::End(Item("New")); }},
      {"a bar goes", [&] { ObjectLife::End(Bar("Tools")); }},
      {"a bar is hidden", [&] { Bar("Tools")->SetVisible(false); }},
      {"a bar floats", [&] { Bar("Tools")->SetDockingStyle(dsNone); }},
      {"a bar changes its row", [&] { Bar("Tools")->SetRow(2); }},
      {"a main menu", [&] { Bar("Tools")->SetIsMainMenu(true); }},
      {"merging", [&] { Bar("Edit")->Merge(Bar("Tools")); }},
      {"parting",
       [&] {
         Bar("Edit")->Merge(Bar("Tools"));
         if (Bar("Edit")) Bar("Edit")->Unmerge();
       }},
      {"a reset", [&] { Bar("Tools")->Reset(); }},
      {"a full reset",
       [&] {
         manager->UseFullReset = true;
         Bar("Tools")->Reset();
       }},
      {"a stored layout",
       [&] {
         manager->Storage().SaveToIniFile(LayoutFile());
         manager->Storage().LoadFromIniFile(LayoutFile());
       }},
      {"usage", [&] { manager->Storage().ResetUsageData(); }},
      {"a category is hidden", [&] { manager->SetCategoryItemsVisible(0, ivNever); }},
      {"a category is shown",
       [&] {
         manager->SetCategoryItemsVisible(0, ivNever);
         if (manager) manager->SetCategoryItemsVisible(0, ivAlways);
       }},
      {"a category goes", [&] { manager->Categories()->Delete(0); }},
      {"a look", [&] { manager->SetStyle(bmsFlat); }},
      {"customizing", [&] { manager->Customizing(true); }},
      {"no more customizing",
       [&] {
         manager->Customizing(true);
         if (manager) manager->Customizing(false);
       }},
      {"a click", [&] { Click(Item("New")); }},
      {"a click in a menu",
       [&] {
         Click(Item("More"));
         if (Item("Copy")) Press("<down><enter>");
       }},
      {"the manager goes", [&] { Free(manager); }},
      {"the form goes", [&] { Close(); }},
  };
  std::set<std::string> heard;
  int turn = 0;  // each event meets each end, but not in every deed
  for (const auto& [event, listen] : events)
    for (const auto& [deed, act] : deeds)
      for (const auto& [end, finish] : ends) {
        if (++turn % 5) continue;
        SCOPED_TRACE(std::string(deed) + " tells by " + event + ", which ends " + end);
        Open();
        listen();
        ender->end = finish;
        ender->calls = 0;
        act();
        Application()->ProcessMessages();
        const bool isHeard = !ender->end;
        ender->end = {};
        if (!isHeard) continue;
        heard.insert(event);
        EXPECT_FALSE(manager && manager->IsUpdateLocked());
        if (manager && manager->IsCustomizing()) manager->Customizing(false);
        Close();
        Application()->ProcessMessages();
        EXPECT_FALSE(ActiveCustomizationForm());
        ASSERT_FALSE(HasFailure());
      }
  EXPECT_EQ(heard.size(), std::size(events));
}

}  // namespace
