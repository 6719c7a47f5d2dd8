
#include "BarLayoutStorage.h"
#include "Guards.h"
#include "QuickAccessTest.h"
#include "Seeds.h"
#include "TdxBarSkinManager.h"
#include "TestFolder.h"

namespace {

// Hears of every link that comes, goes or changes, and of every menu.
struct TMeddler : TObject {
  void Link(TdxBarManager*, TdxBarItemLink*) { act(); }
  void Menu(TdxBarManager*, TdxBarItemLinks*) { act(); }
  std::function<void()> act = [] {};
};

// The user adds and removes commands and groups, hides them, moves the toolbar and starts the
// program again, in any order. A plain list knows what is to be there.
class QuickAccessHandsTest : public QuickAccessTest, public testing::WithParamInterface<unsigned> {
 protected:
  void SetUp() override {
    RibbonTest::SetUp();
    if (GetParam() % 2 == 0) UseCaptionForm();
    Fill();
    AddGroup(home, "Font", {"Bold", "Italic", "Underline", "Colour"});
    AddGroup(AddTab("Insert"), "Pictures", {"Chart", "Table", "Colour"});
    for (int i = 0; i < manager->ItemCount(); ++i)
      manager->Item(i)->OnClick = Do([this](TObject*) {
        ++clicks;
        meddler->act();
      });
  }

  TdxBarItemLinks* Links() { return quick->ItemLinks(); }
  std::vector<std::string> OnToolbar() {
    std::vector<std::string> captions;
    for (int i = 0; i < Links()->Count(); ++i) captions.push_back(Links()->Item(i)->Caption());
    return captions;
  }
  bool IsSeen(const TdxBarItemLink* link) {
    return link && link->Control() && !link->ItemRect().IsEmpty() &&
           IsWindowVisible(link->Control()->Parent()->WindowHandle());
  }
  // False when the menu has no such entry, or none that can be chosen.
  bool ChooseWhatBegins(const std::string& text) {
    TCustomdxBarControl* menu = GetActiveBarControl();
    for (int i = 0; menu && i < menu->ItemLinks()->VisibleItemCount(); ++i) {
      TdxBarItemLink* entry = menu->ItemLinks()->VisibleItem(i);
      if (!entry->Caption().starts_with(text) || !entry->Item()->Enabled()) continue;
      ClickAt(MiddleOf(entry));
      return true;
    }
    Press("<esc><esc>");
    return false;
  }
  TdxBar* AnyGroup() {
    const TdxRibbonTab* tab = ribbon->ActiveTab();
    if (!tab || tab->Groups()->Count() == 0 || !ribbon->ShowTabGroups()) return nullptr;
    return tab->Groups()->Item(random(tab->Groups()->Count()))->ToolBar();
  }
  void DoSomething(int what);
  // Each event takes something away or changes it.
  void Meddle();

  const TestFolder folder;
  const std::string store = folder.File("ribbon.ini");
  Dice random{GetParam()};
  std::vector<std::string> expected{"Save"};
  Owned<TMeddler> meddler = MakeOwned<TMeddler>();
  int clicks = 0;
  bool isMeddling = false;
};

void QuickAccessHandsTest::DoSomething(int what) {
  switch (what) {
    case 0:
    case 1: {
      TdxBar* group = AnyGroup();
      if (!group || group->ItemLinks()->Count() == 0) return;
      TdxBarItemLink* link = group->ItemLinks()->Item(random(group->ItemLinks()->Count()));
      if (!IsSeen(link)) return;
      const std::string caption = link->Caption();
      RightClickAt(MiddleOf(link));
      if (ChooseWhatBegins("&Add ")) expected.push_back(caption);
      return;
    }
    case 2: {
      TdxBar* group = AnyGroup();
      if (!group || !group->Control()) return;
      const std::string caption = group->Caption();
      RightClickAt(CaptionOf(group));
      if (ChooseWhatBegins("&Add ")) expected.push_back(caption);
      return;
    }
    case 3: {
      if (Links()->Count() == 0) return;
      const int index = random(Links()->Count());
      if (!IsSeen(Links()->Item(index))) return;
      RightClickAt(MiddleOf(Links()->Item(index)));
      if (ChooseWhatBegins("&Remove ") && index < std::ssize(expected))
        expected.erase(expected.begin() + index);
      return;
    }
    case 4:
      if (!Bar()) return;
      ClickMark();
      ChooseWhatBegins("&Show Quick");
      return;
    case 5:
      if (!Bar() || Links()->Count() == 0) return;
      ClickMark();
      ChooseWhatBegins(Links()->Item(random(Links()->Count()))->Caption());
      // What has no room stands there itself, and a group opens its commands.
      return Press("<esc><esc><esc>");
    case 6:
      return form->SetWidth(300 + random(500));
    case 7:
      manager->Storage().SaveToIniFile(store);
      while (quick && Links()->Count() > 0) ObjectLife::End(Links()->Item(0));
      return manager->Storage().LoadFromIniFile(store);
    case 8:
      return ribbon->SetShowTabGroups(!ribbon->ShowTabGroups());
    case 9:
      return Press("<alt>" + std::to_string(1 + random(4)) + "<esc><esc><esc>");
    case 10:
      return ribbon->SetActiveTab(ribbon->Tabs()->Item(random(ribbon->TabCount())));
    case 11:
      return ribbon->SetRibbonSkinName(
          BarSkinManager()->Skin(random(BarSkinManager()->SkinCount()))->Name());
    case 12:
      return Press("<^f1>");
    case 13:
      if (!Bar()) return;
      ClickMark();
      ChooseWhatBegins("Mi&nimize");
      return;
    case 14: {
      // A group opens its commands; one of them closes it.
      if (Links()->Count() == 0) return;
      TdxBarItemLink* link = Links()->Item(random(Links()->Count()));
      if (!IsSeen(link)) return;
      ClickAt(MiddleOf(link));
      TCustomdxBarControl* open = GetActiveBarControl();
      if (open && open != Bar() && open->ItemLinks()->VisibleItemCount() > 0 && random(3))
        ClickAt(MiddleOf(open->ItemLinks()->VisibleItem(0)));
      return Press("<esc><esc><esc>");
    }
    case 15:
      if (TdxBar* group = AnyGroup(); group && group->ItemLinks()->Count() > 0)
        group->ItemLinks()->Item(0)->Item()->SetVisible(random(2) ? ivAlways : ivInCustomizing);
      return;
    case 16:
      MoveTo(ribbon->ClientToScreen({random(ribbon->Width()), random(160)}));
      return display().Wheel(random(2) ? 120 : -120);
    default:
      if (Bar() && Links()->Count() > 0 && IsSeen(Links()->Item(0)))
        ClickAt(MiddleOf(Links()->Item(0)));
      Press("<esc><esc>");
  }
}

TEST_P(QuickAccessHandsTest, FindTheToolbarAsTheyLeftIt) {
  DoSomething(17);  // a click on the first command: later there may be none
  for (int i = 0; i < 200 && !HasFailure(); ++i) {
    const int what = random(18);
    SCOPED_TRACE("step " + std::to_string(i) + ": " + std::to_string(what));
    DoSomething(what);
    Application()->ProcessMessages();
    EXPECT_EQ(OnToolbar(), expected);
    EXPECT_FALSE(GetActiveBarControl());
    ASSERT_TRUE(Bar());
    EXPECT_TRUE(IsWindowVisible(Bar()->WindowHandle()));
    for (int j = 0; j < Links()->Count(); ++j)
      EXPECT_EQ(IsSeen(Links()->Item(j)) || Bar()->IsTruncated(),
                Links()->Item(j)->CanBeVisible() || Bar()->IsTruncated());
  }
  EXPECT_GT(clicks, 0);
}

void QuickAccessHandsTest::Meddle() {
  expectErrors = true;  // what was chosen may have become impossible
  // An event may tell of the end of the very object.
  const auto end = [](TObject* object) {
    if (!object->IsDying()) ObjectLife::End(object);
  };
  meddler->act = [this, end] {
    if (isMeddling || random(4)) return;
    const ScopedValue meddling(isMeddling, true);
    TdxBar* group = manager->Bars()->Item(random(manager->Bars()->ItemCount()));
    switch (random(8)) {
      case 0:
        if (manager->ItemCount() > 4) end(manager->Item(random(manager->ItemCount())));
        return;
      case 1:
        if (group != quick && manager->Bars()->ItemCount() > 2) end(group);
        return;
      case 2:
        if (ribbon->TabCount() > 1) end(ribbon->Tabs()->Item(0));
        return;
      case 3:
        return Toolbar().SetPosition(random(2) ? qtpAboveRibbon : qtpBelowRibbon);
      case 4:
        if (Links()->Count() > 0) end(Links()->Item(random(Links()->Count())));
        return;
      case 5:
        AddGroup(AddTab("New"), "Group", {"One", "Two"});
        return;
      case 6:
        return ribbon->SetShowTabGroups(!ribbon->ShowTabGroups());
      default:
        Toolbar().SetToolbar(nullptr);
        return Toolbar().SetToolbar(quick);
    }
  };
  manager->OnItemLinkAdd = manager->OnItemLinkDelete = manager->OnItemLinkChange =
      TdxBarItemLinkEvent::Of<&TMeddler::Link>(meddler.get());
  manager->OnShowCustomizingPopup = TdxBarShowPopupEvent::Of<&TMeddler::Menu>(meddler.get());
}

TEST_P(QuickAccessHandsTest, BearWhatHandlersDo) {
  Meddle();
  for (int i = 0; i < 200 && !HasFailure(); ++i) {
    const int what = random(18);
    SCOPED_TRACE("step " + std::to_string(i) + ": " + std::to_string(what));
    if (ribbon->TabCount() == 0) AddTab("Tab");
    try {
      DoSomething(what);
    } catch (const EdxException&) {  // a direct call that has become impossible
    }
    Application()->ProcessMessages();
    Press("<esc><esc><esc>");
    EXPECT_FALSE(GetActiveBarControl());
  }
}

INSTANTIATE_TEST_SUITE_P(Seeds, QuickAccessHandsTest, Seeds(8));

}  // namespace
