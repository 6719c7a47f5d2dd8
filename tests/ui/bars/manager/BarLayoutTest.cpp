#include <cstdio>
#include <random>

#include "BarLayoutStorage.h"
#include "BarsTest.h"
#include "FormText.h"
#include "TBitmap.h"
#include "TMemIniFile.h"
#include "TPanel.h"
#include "TRegistryIniFile.h"
#include "TdxBarManagerCategories.h"
#include "TdxBarMergeData.h"
#include "TdxDockControl.h"
#include "TdxStream.h"

namespace {

constexpr char kForm[] = R"(Main: TForm {
  ClientWidth = 500
  ClientHeight = 300
  Manager: TdxBarManager {
    Categories.Strings = ( "File" "Edit" )
    Categories.ItemsVisibles = ( 2 2 )
    Categories.Visibles = ( True False )
    Style = bmsXP
    %s
    Tools: TdxBar {
      Caption = "Tools" DockingStyle = dsTop Row = 1 Visible = True
      ItemLinks = < { ItemName = "Copy" Visible = True } { ItemName = "Paste" Visible = True } >
    }
    Standard: TdxBar {
      Caption = "Standard" DockingStyle = dsTop Row = 0 Visible = True
      ItemLinks = < { ItemName = "New" Visible = True } { ItemName = "More" Visible = True } >
    }
    %s
    New: TdxBarButton { Caption = "New" Category = 0 Visible = ivAlways }
    Copy: TdxBarButton { Caption = "Copy" Category = 1 Visible = ivAlways }
    Paste: TdxBarButton { Caption = "Paste" Category = 1 Visible = ivAlways }
    More: TdxBarSubItem {
      Caption = "More" Category = 0 Visible = ivAlways
      ItemLinks = < { ItemName = "Copy" Visible = True } >
    }
  }
})";

class BarLayoutTest : public BarsTest {
 protected:
  void SetUp() override {
    BarsTest::SetUp();
    Free(form);
    MakeOwned<TRegistryIniFile>("")->EraseSection("Bars");
  }
  void Open(const std::string& store, const std::string& more = {}) {
    std::string text = kForm;
    text.replace(text.find("%s"), 2, WithLayoutFile(store));
    text.replace(text.find("%s"), 2, more);
    Show(text);
  }
  void Show(const std::string& text) {
    form = New<TForm>(Application());
    ReadForm(text, form);
    form->Show();
    Application()->ProcessMessages();
    manager = static_cast<TdxBarManager*>(form->FindComponent("Manager"));
  }
  // As people do it in the "Customize" window.
  TdxBar* AddUsersBar() {
    TdxBar* bar = manager->AddToolBar();
    bar->SetUsersOwn(true);
    return bar;
  }
  TdxBar* Bar(const char* caption) { return manager->BarByCaption(caption); }
  TdxBarItem* Item(const char* name) { return manager->ItemByName(name); }
  static std::string Links(TdxBarItemLinks* links) {
    std::string text;
    for (int i = 0; i < links->Count(); ++i) text += (i ? " " : "") + links->Item(i)->Caption();
    return text;
  }
  // Each bar with its edge, row and links; hidden ones in brackets.
  std::string Layout() {
    std::string text;
    for (int i = 0; i < manager->Bars()->ItemCount(); ++i) {
      TdxBar* bar = manager->Bars()->Item(i);
      const std::string place = std::to_string(bar->DockingStyle()) + std::to_string(bar->Row());
      const std::string one = bar->Caption() + " " + place + ": " + Links(bar->ItemLinks());
      text += (i ? "; " : "") + (bar->Visible() ? one : "(" + one + ")");
    }
    return text;
  }
  // As the user does it.
  void Customize() {
    Bar("Tools")->SetDockingStyle(dsBottom);
    Bar("Tools")->SetCaption("Mine");
    Bar("Mine")->ItemLinks()->AddItem(Item("New"));
    Bar("Mine")->ItemLinks()->MoveLink(2, 0);
    Bar("Mine")->ItemLinks()->Item(1)->SetUserCaption("Duplicate");
    static_cast<TdxBarSubItem*>(Item("More"))->ItemLinks()->AddItem(Item("Paste"));
    Bar("Standard")->SetVisible(false);
    TdxBar* own = AddUsersBar();
    own->ItemLinks()->AddItem(Item("Paste"));
    manager->SetShowHint(false);
  }
  static constexpr char kCustomized[] =
      "Mine 40: New Duplicate Paste; (Standard 20: New More); Custom 1 21: Paste";
  static constexpr char kDesigned[] = "Tools 21: Copy Paste; Standard 20: New More";
};

TEST_F(BarLayoutTest, OlderFormsHaveThePicturesWithTheManager) {
  Open("LargeIcons = True ImageListBkColor = clRed");
  EXPECT_TRUE(manager->ImageOptions()->LargeIcons());
  EXPECT_EQ(manager->ImageOptions()->ImageListBkColor(), clRed);
}

TEST_F(BarLayoutTest, OlderFormsHaveTheirBarsInAList) {
  Show(R"(Main: TForm {
    ClientWidth = 500 ClientHeight = 300
    Manager: TdxBarManager {
      Categories.Strings = ( "File" )
      Style = bmsXP
      Bars = <
        { Name = "New" Caption = "Tools" DockingStyle = dsTop Row = 1 Visible = True
          ItemLinks = < { ItemName = "New" Visible = True } > }
        { Caption = "Standard" DockingStyle = dsLeft Visible = True } >
      New: TdxBarButton { Caption = "New" Category = 0 Visible = ivAlways }
    }
  })");
  EXPECT_EQ(Layout(), "Tools 20: New; Standard 10: ");
  EXPECT_EQ(Bar("Tools")->OldName(), "New");
  EXPECT_EQ(Bar("Tools")->Name(), "ManagerBar1");
}

// Lists, open menus and the Customize window make items for as long as they are seen.
TEST_F(BarLayoutTest, ARunningFormIsStoredWithoutWhatTheBarsHaveMade) {
  Open("",
       "Recent: TdxBarListItem { Caption = \"Recent\" Category = 0 Visible = ivAlways "
       "Items.Strings = ( \"a\" \"b\" ) }");
  const std::string before = DescribeForm(form);
  Bar("Tools")->ItemLinks()->AddItem(Item("Recent"));
  Application()->ProcessMessages();
  manager->Customizing(true);
  Application()->ProcessMessages();
  manager->Customizing(false);
  Application()->ProcessMessages();
  EXPECT_EQ(Bar("Tools")->ItemLinks()->VisibleItemCount(), 4);
  ObjectLife::End(Bar("Tools")->ItemLinks()->Item(2));
  Application()->ProcessMessages();
  EXPECT_EQ(DescribeForm(form), before);
}

TEST_F(BarLayoutTest, AListOnABarIsStoredOnceAndShowsAllEntries) {
  Open("",
       "Recent: TdxBarListItem { Caption = \"Recent\" Category = 0 Visible = ivAlways "
       "Items.Strings = ( \"a\" \"b\" ) }");
  Bar("Tools")->ItemLinks()->AddItem(Item("Recent"));
  Application()->ProcessMessages();
  const std::string text = DescribeForm(form);
  for (int i = 0; i < 2; ++i) {
    Free(form);
    Show(text);
    const TdxBarItemLinks* links = Bar("Tools")->ItemLinks();
    EXPECT_EQ(links->Count(), 5);
    EXPECT_EQ(links->GetFittingVisibleCount(), 4);
    EXPECT_EQ(DescribeForm(form), text);
  }
}

// Its OnCreate may scroll a list to its end.
TEST_F(BarLayoutTest, AFormHasItsLayoutBeforeItIsShown) {
  form = New<TForm>(Application());
  ReadForm(R"(Main: TForm {
    ClientWidth = 400  ClientHeight = 300
    Manager: TdxBarManager {
      Style = bmsXP
      Menu: TdxBar { IsMainMenu = True  DockingStyle = dsTop  Visible = True  ItemLinks = < { ItemName = "Copy" } > }
      Tools: TdxBar { DockingStyle = dsTop  Row = 1  Visible = True  ItemLinks = < { ItemName = "Copy" } > }
      Copy: TdxBarButton { Caption = "Copy" }
    }
    Rest: TPanel { Align = alClient }
  })",
           form);
  const auto* const rest = As<TPanel>(form->FindComponent("Rest"));
  const int height = rest->Height();
  form->Show();
  Application()->ProcessMessages();
  EXPECT_EQ(rest->Height(), height);
}

TEST_F(BarLayoutTest, ABarMovesOnceAtTheEndOfItsUpdate) {
  Open("");
  TdxBar* bar = Bar("Tools");
  bar->SetDockingStyle(dsNone);
  const int left = bar->Control()->Left();
  bar->Updating();
  bar->SetFloatLeft(left + 40);
  bar->SetFloatTop(200);
  EXPECT_EQ(bar->Control()->Left(), left);
  bar->Updated();
  EXPECT_EQ(bar->Control()->Left(), left + 40);
  EXPECT_EQ(bar->Control()->Top(), 200);
}

TEST_F(BarLayoutTest, AFormKeepsItsBars) {
  Open("");
  EXPECT_EQ(Layout(), kDesigned);
  EXPECT_FALSE(manager->CategoryVisible(1));
  EXPECT_EQ(Item("Copy")->Category(), 1);
  const std::string text = DescribeForm(form);
  Free(form);
  Show(text);
  EXPECT_EQ(Layout(), kDesigned) << text;
  EXPECT_EQ(Links(Item("More")->GetItemLinks()), "Copy");
  const auto ofManager = [](const std::string& all) { return all.substr(all.find("Manager:")); };
  EXPECT_EQ(ofManager(DescribeForm(form)), ofManager(text));
}

TEST_F(BarLayoutTest, AFormKeepsCommandsWithoutACategory) {
  Open("");
  auto* button = New<TdxBarButton>(form);
  button->SetName("Loose");
  ASSERT_EQ(button->Category(), -1);
  Bar("Tools")->ItemLinks()->AddItem(button);
  const std::string text = DescribeForm(form);
  Free(form);
  Show(text);
  ASSERT_TRUE(Item("Loose"));
  EXPECT_EQ(Bar("Tools")->ItemLinks()->Count(), 3);
}

TEST_F(BarLayoutTest, AFormKeepsCommandsThatCodeHasMade) {
  Open("");
  for (const char* caption : {"Print", "Send"}) {
    TdxBarItem* item = manager->AddItem(TdxBarButton::Class());
    item->SetCaption(caption);
    Bar("Tools")->ItemLinks()->AddItem(item);
  }
  manager->Item(manager->ItemCount() - 1)->SetName("SendNow");
  const std::string text = DescribeForm(form);
  Free(form);
  Show(text);
  EXPECT_EQ(Links(Bar("Tools")->ItemLinks()), "Copy Paste Print Send") << text;
}

TEST_F(BarLayoutTest, ALinkToNothingIsAnError) {
  try {
    ReadForm(R"(Main: TForm {
      Manager: TdxBarManager {
        Tools: TdxBar { ItemLinks = < { ItemName = "Copi" } > }
        Copy: TdxBarButton { Caption = "Copy" }
      }
    })",
             New<TForm>(Application()));
    ADD_FAILURE();
  } catch (const EReadError& error) {
    EXPECT_EQ(error.Message(), "Error reading Tools.ItemLinks: Component Copi not found");
  }
}

// Programs have commands for it. A bar may have no name, too.
TEST_F(BarLayoutTest, ALayoutThatIsLoadedLaterAndAResetBringTheNamesBack) {
  Open("", "Fresh: TdxBar { DockingStyle = dsTop Row = 2 Visible = True }");
  BarLayoutStorage& storage = manager->Storage();
  storage.SaveToIniFile(LayoutFile());
  TdxBar* bar = Bar("Tools");
  bar->SetCaption("Mine");
  storage.LoadFromIniFile(LayoutFile());
  EXPECT_EQ(bar->Caption(), "Tools");
  manager->UseFullReset = true;
  TdxBar* fresh = Bar("");
  fresh->SetCaption("Mine");
  fresh->Reset();
  EXPECT_EQ(fresh->Caption(), "");
}

class StoredBarsTest : public BarLayoutTest, public testing::WithParamInterface<const char*> {};

TEST_P(StoredBarsTest, BarsAreBackAfterARestart) {
  Open(GetParam());
  Customize();
  EXPECT_EQ(Layout(), kCustomized);
  Free(form);
  Open(GetParam());
  EXPECT_EQ(Layout(), kCustomized);
  EXPECT_EQ(Links(Item("More")->GetItemLinks()), "Copy Paste");
  EXPECT_FALSE(manager->ShowHint());
  // And they stay so without a change.
  Free(form);
  Open(GetParam());
  EXPECT_EQ(Layout(), kCustomized);
}

TEST_P(StoredBarsTest, ANewVersionBringsItsBarsCommandsAndNames) {
  Open(GetParam());
  Bar("Standard")->SetDockingStyle(dsBottom);
  Free(form);
  std::string text = kForm;
  text.replace(text.find("%s"), 2, WithLayoutFile(GetParam()));
  text.replace(text.find("%s"), 2, R"(Fresh: TdxBar {
      Caption = "Fresh" DockingStyle = dsTop Row = 2 Visible = True
      ItemLinks = < { ItemName = "Open" Visible = True } > }
    Open: TdxBarButton { Caption = "Open" Category = 0 Visible = ivAlways })");
  text.replace(text.find("{ ItemName = \"More\""), 0, "{ ItemName = \"Open\" Visible = True } ");
  text.replace(text.find("\"Tools\""), 7, "\"Edit\"");
  Show(text);
  EXPECT_EQ(Layout(), "Edit 20: Copy Paste; Standard 40: New Open More; Fresh 21: Open");
}

// The form's author sees what he has written, too.
TEST_P(StoredBarsTest, WhatPeopleHaveLeftFollowsANewVersion) {
  const auto start = [&](const std::string& options, const std::string& bars) {
    Show("Main: TForm { ClientWidth = 500 ClientHeight = 300 Manager: TdxBarManager { " +
         WithLayoutFile(GetParam()) + options + bars + R"(
      Copy: TdxBarButton { Caption = "Copy" Category = 0 }
      Paste: TdxBarButton { Caption = "Paste" Category = 0 }
      Print: TdxBarButton { Caption = "Print" Category = 0 }
    } })");
  };
  const char* const former = R"(
      Tools: TdxBar { Caption = "Tools" DockingStyle = dsTop Visible = True
        ItemLinks = < { ItemName = "Copy" } { ItemName = "More" } > }
      Extra: TdxBar { Caption = "Extra" DockingStyle = dsLeft Visible = True
        ItemLinks = < { ItemName = "Print" } > }
      Mine: TdxBar { Caption = "Mine" DockingStyle = dsTop Row = 7 Visible = True
        ItemLinks = < { ItemName = "Copy" } > }
      More: TdxBarSubItem { Caption = "More" Category = 0 ItemLinks = < { ItemName = "Paste" } > })";
  const char* const present = R"(
      Tools: TdxBar { Caption = "Tools" DockingStyle = dsBottom Visible = True
        ItemLinks = < { ItemName = "More" } { ItemName = "Print" BeginGroup = True } > }
      Mine: TdxBar { Caption = "Mine" DockingStyle = dsTop Visible = True
        ItemLinks = < { ItemName = "Copy" } { ItemName = "Print" } > }
      More: TdxBarSubItem { Caption = "More" Category = 0
        ItemLinks = < { ItemName = "Copy" } { ItemName = "Paste" } > })";
  start("", former);
  Bar("Mine")->SetDockingStyle(dsRight);
  Bar("Mine")->ItemLinks()->AddItem(Item("Paste"));
  Free(form);
  start("", former);
  Item("More")->GetItemLinks()->Item(0)->SetMostRecentlyUsed(false);
  const int used = Item("More")->GetItemLinks()->Item(0)->UseCount();
  Free(form);
  for (int i = 0; i < 2; ++i) {
    start(" ShowHint = False", present);
    EXPECT_EQ(Layout(), "Tools 40: More Print; Mine 30: Copy Print Paste");
    EXPECT_TRUE(Bar("Tools")->ItemLinks()->Item(1)->BeginGroup());
    EXPECT_EQ(Links(Item("More")->GetItemLinks()), "Copy Paste");
    EXPECT_EQ(Item("More")->GetItemLinks()->Item(1)->UseCount(), used);
    EXPECT_FALSE(manager->ShowHint());
    Free(form);
  }
}

// A new version makes it by code, and then calls for the layout.
TEST_F(BarLayoutTest, ACommandThatCodeHasAddedStays) {
  Open("");
  manager->Storage().SaveToIniFile(LayoutFile());
  Free(form);
  Open("");
  auto* plugin = New<TdxBarButton>(form);
  plugin->SetName("Plugin");
  plugin->SetCaption("Plugin");
  Bar("Tools")->ItemLinks()->AddItem(plugin);
  manager->Storage().LoadFromIniFile(LayoutFile());
  EXPECT_EQ(Layout(), "Tools 21: Copy Paste Plugin; Standard 20: New More");
}

// The user has a toolbar of his own, which stands where the new one would be counted.
TEST_P(StoredBarsTest, ANewBarIsNotTakenForTheUsersOwn) {
  constexpr char kFresh[] = R"(Fresh: TdxBar {
      Caption = "Fresh" DockingStyle = dsTop Row = 2 Visible = True
      ItemLinks = < { ItemName = "Copy" Visible = True } > })";
  Open(GetParam());
  AddUsersBar()->ItemLinks()->AddItem(Item("Paste"));
  Free(form);
  const std::string designed = kDesigned;
  for (int start = 0; start < 2; ++start) {
    Open(GetParam(), kFresh);
    EXPECT_EQ(Layout(), designed + "; Fresh 22: Copy; Custom 1 22: Paste");
    Free(form);
  }
  // One that the program no longer has goes, and no other takes what was on it.
  Open(GetParam());
  EXPECT_EQ(Layout(), designed + "; Custom 1 22: Paste");
}

// Then the order counts.
TEST_P(StoredBarsTest, OlderLayoutsHaveNoNames) {
  Open(GetParam());
  Customize();
  const std::string layout = Layout();
  Free(form);
  Owned<TCustomIniFile> file;
  const bool isIni = std::string(GetParam()).find("Ini") != std::string::npos;
  if (isIni)
    file = MakeOwned<TMemIniFile>(TFileName(LayoutFile()));
  else
    file = MakeOwned<TRegistryIniFile>("\\Bars\\Test\\");
  for (const char* bar : {"Bar0", "Bar1", "Bar2"})
    file->WriteString((isIni ? "Main.Manager." : "\\Bars\\Test\\") + std::string(bar), "Name", "");
  file->UpdateFile();
  Open(GetParam());
  EXPECT_EQ(Layout(), layout);
}

// It is not stored, and the bars behind it are.
TEST_P(StoredBarsTest, ABarThatMergingHasMadeLeavesNoGap) {
  Open(GetParam());
  TdxBar* made = manager->Bars()->Add();
  made->SetCaption("Made");
  made->MergeData().CreatedByMerging = true;
  AddUsersBar()->ItemLinks()->AddItem(Item("Paste"));
  Free(form);
  Open(GetParam());
  EXPECT_EQ(Layout(), std::string(kDesigned) + "; Custom 1 22: Paste");
}

// Whatever stands in the store: the program starts, and a reset brings all back.
TEST_P(StoredBarsTest, AnythingMayStandInTheStore) {
  Open(GetParam());
  Customize();
  Free(form);
  const bool isIni = std::string(GetParam()).find("Ini") != std::string::npos;
  std::mt19937 random(7);
  const auto any = [&](const auto& list) { return list[random() % std::size(list)]; };
  constexpr const char* kNames[] = {
      "Name",       "BarCount",       "ItemLinkCount",     "DockingStyle",   "DockedDockingStyle",
      "Row",        "DockedLeft",     "DockedTop",         "FloatLeft",      "FloatClientWidth",
      "Visible",    "ItemName",       "UserDefine",        "UserGlyph",      "UserWidth",
      "ViewLevels", "Position",       "ButtonGroup",       "UserPaintStyle", "RecentIndex",
      "UseCount",   "MenuAnimations", "FloatClientHeight", "DockControl",    "Caption",
      "OneOnRow"};
  constexpr const char* kValues[] = {"",     "-1",   "0",     "3",    "2147483647", "-2147483648",
                                     "9999", "More", "Tools", "Copy", "FFFF",       "\xFF\x01 x"};
  for (int round = 0; round < 60 && !HasFailure(); ++round) {
    Owned<TCustomIniFile> file;
    if (isIni)
      file = MakeOwned<TMemIniFile>(TFileName(LayoutFile()));
    else
      file = MakeOwned<TRegistryIniFile>("\\Bars\\Test\\");
    const auto sections = MakeOwned<TStringList>();
    file->ReadSections(sections.get());
    ASSERT_GT(sections->Count(), 0);
    for (int i = 0; i < 12; ++i) {
      std::string section = sections->Get(static_cast<int>(random() % sections->Count()));
      if (!isIni) section = "\\Bars\\Test\\" + section;
      if (!isIni && random() % 2) section += "\\ItemLink" + std::to_string(random() % 3);
      random() % 20 ? file->WriteString(section, any(kNames), any(kValues))
                    : file->EraseSection(section);
    }
    file->UpdateFile();
    file.reset();
    Open(GetParam());
    EXPECT_GE(manager->Bars()->ItemCount(), 2);
    for (int i = 0; i < manager->Bars()->ItemCount(); ++i)
      if (TdxBar* bar = manager->Bars()->Item(i); bar->IsPredefined()) bar->Reset();
    Application()->ProcessMessages();
    Free(form);
    if (round % 6 < 5) continue;
    std::remove(LayoutFile().c_str());
    MakeOwned<TRegistryIniFile>("")->EraseSection("Bars");
    Open(GetParam());
    Customize();
    Free(form);
  }
}

INSTANTIATE_TEST_SUITE_P(Stores, StoredBarsTest,
                         testing::Values("StoreInIniFile = True IniFileName = \"%s\"",
                                         "StoreInRegistry = True RegistryPath = \"Bars\\\\Test\""));

// A program that makes its bars by code loads their layout when they are there.
TEST_F(BarLayoutTest, BarsMadeByCodeAreKeptToo) {
  const auto start = [this] {
    form = MakeForm(400, 300);
    manager = New<TdxBarManager>(form);
    manager->StoreInIniFile = true;
    manager->IniFileName = LayoutFile();
    AddCommand(AddBar("Tools"), "Copy");
    AddCommand(AddBar("Standard"), "New");
    manager->Storage().LoadFromIniFile(manager->IniFileName);
  };
  start();
  EXPECT_EQ(Layout(), "Tools 20: Copy; Standard 21: New");
  EXPECT_TRUE(manager->CanReset());
  EXPECT_FALSE(Bar("Tools")->CanDelete());
  Bar("Tools")->SetDockingStyle(dsBottom);
  AddUsersBar()->ItemLinks()->AddItem(Bar("Tools")->ItemLinks()->Item(0)->Item());
  const std::string changed = Layout();
  Free(form);
  start();
  EXPECT_EQ(Layout(), changed);
}

// The page with the dock may be closed before the program is.
TEST_F(BarLayoutTest, ABarComesBackToADockThatWentBeforeTheEnd) {
  TdxBarDockControl* dock = nullptr;
  const auto start = [&] {
    form = MakeForm(400, 300);
    manager = New<TdxBarManager>(form);
    manager->StoreInIniFile = true;
    manager->IniFileName = LayoutFile();
    dock = New<TdxBarDockControl>(form);
    dock->SetName("Dock");
    dock->SetDockAlign(dalBottom);
    dock->SetParent(form);
    dock->SetBarManager(manager);
    AddCommand(AddBar("Tools"), "Copy");
    manager->Storage().LoadFromIniFile(manager->IniFileName);
  };
  start();
  Bar("Tools")->SetDockControl(dock);
  Free(dock);
  Free(form);
  start();
  EXPECT_EQ(Bar("Tools")->DockControl(), dock);
  EXPECT_TRUE(Bar("Tools")->Visible());
}

TEST_F(BarLayoutTest, ABarThatWasTakenOutOfItsDockStaysOutside) {
  Open("");
  manager->Storage().SaveToIniFile(LayoutFile());
  auto* dock = New<TdxBarDockControl>(form);
  dock->SetParent(form);
  dock->SetBarManager(manager);
  Bar("Tools")->SetDockControl(dock);
  manager->Storage().LoadFromIniFile(LayoutFile());
  EXPECT_EQ(Bar("Tools")->DockControl(), nullptr);
}

// Its bars show as soon as they have something to show.
TEST_F(BarLayoutTest, BarsThatCodeAddsToAFormComeOnce) {
  for (const bool isFirst : {true, false, false}) {
    Open("StoreInRegistry = True RegistryPath = \"Bars\\\\Test\"");
    TdxBar* named = AddBar("Named");
    named->SetName("Named");
    AddBar("Nameless");
    manager->AddToolBar();
    manager->Storage().LoadFromRegistry(manager->RegistryPath());
    if (isFirst) {
      named->SetDockingStyle(dsBottom);
      AddUsersBar();
    }
    EXPECT_EQ(named->DockingStyle(), dsBottom);
    EXPECT_EQ(manager->Bars()->ItemCount(), 6) << "with the user's own";
    Free(form);
  }
}

// A second copy of the program, say, or one that ends at its log-in, before code has made its bars.
TEST_F(BarLayoutTest, AWindowInWhichNothingHasChangedLeavesWhatAnotherHasStored) {
  const std::string store = "StoreInRegistry = True RegistryPath = \"Bars\\\\Test\"";
  Open(store);
  Free(form);
  Open(store);
  TForm* const first = form;
  Open(store);
  Bar("Tools")->SetDockingStyle(dsBottom);
  Free(form);
  Free(first);
  Open(store);
  EXPECT_EQ(Bar("Tools")->DockingStyle(), dsBottom);
}

// What a program stores meanwhile, or loads for the one who logs in, is no longer what it opened.
TEST_F(BarLayoutTest, TheWayBackToTheFirstLayoutIsStoredToo) {
  const auto open = [this] { Open("StoreInRegistry = True RegistryPath = \"Bars\\\\Test\""); };
  const auto storeChanged = [&](const std::string& path) {
    Bar("Tools")->SetDockingStyle(dsBottom);
    manager->Storage().SaveToRegistry(path);
    Bar("Tools")->SetDockingStyle(dsTop);
  };
  open();
  Free(form);
  open();
  storeChanged(manager->RegistryPath());
  Free(form);
  open();
  EXPECT_EQ(Bar("Tools")->DockingStyle(), dsTop);
  storeChanged("Bars\\Ann");
  Free(form);
  for (const TdxBarDockingStyle expected : {dsBottom, dsTop}) {
    open();
    manager->SetRegistryPath("Bars\\Ann");
    manager->Storage().LoadFromRegistry(manager->RegistryPath());
    EXPECT_EQ(Bar("Tools")->DockingStyle(), expected);
    Bar("Tools")->SetDockingStyle(dsTop);
    Free(form);
  }
}

TEST_F(BarLayoutTest, BarsWithoutCommandsAreHiddenFromTheStart) {
  const std::string store = "StoreInIniFile = True IniFileName = \"%s\" AutoHideEmptyBars = True";
  for (int start = 0; start < 3; ++start) {
    std::string text = kForm;
    text.replace(text.find("%s"), 2, WithLayoutFile(store));
    text.replace(text.find("%s"), 2, "");
    text.replace(text.find("( 2 2 )"), 7, "( 2 0 )");
    Show(text);
    EXPECT_FALSE(Bar("Tools")->Visible()) << start;
    EXPECT_TRUE(Bar("Standard")->Visible());
    if (start == 1) manager->SetCategoryItemsVisible(1, ivAlways);
    EXPECT_EQ(Bar("Tools")->Visible(), start == 1);
    Free(form);
  }
}

// Nobody else could do it.
TEST_F(BarLayoutTest, AMainMenuIsBackAfterARestart) {
  for (int start = 0; start < 2; ++start) {
    Open("StoreInIniFile = True IniFileName = \"%s\"",
         "Menu: TdxBar { Caption = \"Menu\" DockingStyle = dsTop IsMainMenu = True Visible = True "
         "}");
    EXPECT_TRUE(Bar("Menu")->Visible());
    Bar("Menu")->SetVisible(false);
    Free(form);
  }
}

TEST_F(BarLayoutTest, TheSettingsOfOthersStay) {
  const auto settings = MakeOwned<TRegistryIniFile>("Shared");
  settings->WriteString("Window", "Left", "5");
  settings->WriteString("Barometer", "Unit", "hPa");
  Open("StoreInRegistry = True RegistryPath = \"Shared\"");
  EXPECT_EQ(manager->RegistryPath(), "\\Shared\\");
  Free(form);
  EXPECT_TRUE(settings->SectionExists("Bar0\\ItemLink1"));
  EXPECT_EQ(settings->ReadString("Window", "Left", ""), "5");
  EXPECT_EQ(settings->ReadString("Barometer", "Unit", ""), "hPa");
  Open("StoreInRegistry = True RegistryPath = \"\\\\\"");
  EXPECT_EQ(manager->RegistryPath(), "");
}

TEST_F(BarLayoutTest, AUsersPictureIsStored) {
  Open("");
  TdxBarItemLink* link = Bar("Tools")->ItemLinks()->Item(0);
  const auto picture = MakeOwned<TBitmap>();
  picture->SetSize(5, 7);
  link->SetUserGlyph(picture.get());
  manager->Storage().SaveToIniFile(LayoutFile());
  link->SetUserDefine({});
  manager->Storage().LoadFromIniFile(LayoutFile());
  link = Bar("Tools")->ItemLinks()->Item(0);
  ASSERT_TRUE(link->UserDefine().Has(udGlyph));
  EXPECT_EQ(link->Glyph()->Height(), 7);
}

TEST_F(BarLayoutTest, BarsThatComeBackDidNotChangeTheirDock) {
  Open("");
  int changes = 0;
  struct TCounter : TObject {
    void Count(TdxBarManager*, TdxBar*) { ++*count; }
    int* count = nullptr;
  };
  const auto counter = MakeOwned<TCounter>();
  counter->count = &changes;
  manager->OnBarDockingStyleChange = TdxBarEvent::Of<&TCounter::Count>(counter.get());
  Bar("Tools")->SetDockingStyle(dsBottom);
  EXPECT_EQ(changes, 1);
  manager->Storage().SaveToIniFile(LayoutFile());
  Bar("Tools")->SetDockingStyle(dsLeft);
  EXPECT_EQ(changes, 2);
  manager->Storage().LoadFromIniFile(LayoutFile());
  EXPECT_EQ(Bar("Tools")->DockingStyle(), dsBottom);
  EXPECT_EQ(changes, 2);
}

TEST_F(BarLayoutTest, ADamagedLayoutHarmsNothing) {
  Open("");
  manager->Storage().SaveToIniFile(LayoutFile());
  const char* const names[] = {
      "BarCount",   "ItemLinkCount", "DockingStyle",     "MenuAnimations", "Row",
      "DockedLeft", "FloatLeft",     "FloatClientWidth", "UserDefine",     "ItemName",
      "Position",   "ViewLevels",    "RecentIndex",      "UseCount",       "DockedDockingStyle"};
  for (const char* name : names)
    for (const char* value : {"-1", "77", "2147483647", "x", "", "FF"}) {
      const auto file = MakeOwned<TMemIniFile>(TFileName(LayoutFile()));
      const auto sections = MakeOwned<TStringList>();
      file->ReadSections(sections.get());
      for (int i = 0; i < sections->Count(); ++i)
        if (file->ReadString(sections->Get(i), name, "none") != "none")
          file->WriteString(sections->Get(i), name, value);
      manager->Storage().Load({file.get(), "Main.Manager.", skIniFile});
      Application()->ProcessMessages();
      ASSERT_EQ(manager->Bars()->ItemCount(), 2) << name << "=" << value;
      ASSERT_TRUE(Bar("Tools")->Visible()) << name << "=" << value;
      Picture(form);
    }
}

TEST_F(BarLayoutTest, WhatABarRefusesIsLeftOut) {
  Open("");
  New<TdxBarSeparator>(form)->SetName("Line");
  Bar("Tools")->ItemLinks()->AddItem(Item("New"));
  manager->Storage().SaveToIniFile(LayoutFile());
  const auto file = MakeOwned<TMemIniFile>(TFileName(LayoutFile()));
  file->WriteString("Main.Manager.Bar0.ItemLink0", "ItemName", "Line");
  manager->Storage().Load({file.get(), "Main.Manager.", skIniFile});
  EXPECT_EQ(Layout(), "Tools 21: Paste New; Standard 20: New More");
}

TEST_F(BarLayoutTest, AStoreThatCannotBeUsedIsReported) {
  expectErrors = true;
  Open("StoreInIniFile = True IniFileName = \"missing/folder/a.ini\"");
  EXPECT_EQ(Layout(), kDesigned);
  Free(form);
  EXPECT_EQ(errors.size(), 1u);
}

TEST_F(BarLayoutTest, ABarGoesBackToTheLoadedForm) {
  Open("");
  TdxBar* bar = Bar("Standard");
  bar->ItemLinks()->AddItem(Item("Paste"));
  bar->ItemLinks()->MoveLink(0, 1);
  static_cast<TdxBarSubItem*>(Item("More"))->ItemLinks()->Clear();
  bar->SetDockingStyle(dsBottom);
  bar->SetCaption("In another language");
  bar->Reset();
  EXPECT_EQ(Links(bar->ItemLinks()), "New More");
  EXPECT_EQ(Links(Item("More")->GetItemLinks()), "Copy");
  EXPECT_EQ(bar->DockingStyle(), dsBottom);
  EXPECT_TRUE(bar->ItemLinks()->Item(0)->Control());
  manager->UseFullReset = true;
  bar->Reset();
  EXPECT_EQ(bar->DockingStyle(), dsTop);
  EXPECT_TRUE(bar->Control());
}

TEST_F(BarLayoutTest, ABarWithinAnother) {
  Open("");
  TdxBar* target = Bar("Tools");
  TdxBar* source = Bar("Standard");
  EXPECT_THROW(target->Merge(target), EdxException);
  target->Merge(source);
  EXPECT_THROW(target->Merge(source), EdxException);
  EXPECT_THROW(source->Merge(target), EdxException);
  EXPECT_EQ(Layout(), "Tools 21: Copy Paste New More; (Standard 20: New More)");
  manager->Storage().SaveToIniFile(LayoutFile());
  EXPECT_EQ(MakeOwned<TMemIniFile>(TFileName(LayoutFile()))
                ->ReadInteger("Main.Manager.Bar0", "ItemLinkCount", 0),
            2);
  manager->Storage().LoadFromIniFile(LayoutFile());
  EXPECT_EQ(Layout(), "Tools 21: Copy Paste New More; (Standard 20: New More)");
  target->Unmerge(source);
  EXPECT_TRUE(source->Visible());
  EXPECT_EQ(Links(target->ItemLinks()), "Copy Paste");
  target->Merge(source);
  Free(source);
  EXPECT_EQ(Links(target->ItemLinks()), "Copy Paste");
}

TEST_F(BarLayoutTest, MergedBarsPartAlsoWhenAHandlerRaisesThen) {
  expectErrors = true;
  Open("");
  TdxBar* target = Bar("Tools");
  TdxBar* source = Bar("Standard");
  target->Merge(source);
  manager->OnBarVisibleChange = {
      manager, [](TObject*, TdxBarManager*, TdxBar*) { throw std::runtime_error("no"); }};
  Free(target);
  EXPECT_GE(errors.size(), 1u);
  EXPECT_TRUE(source->Visible());
  manager->OnBarVisibleChange = {};
  Free(source);
}

TEST_F(BarLayoutTest, BarsThatTheProgramHasHiddenStayHidden) {
  const std::string store = "StoreInIniFile = True IniFileName = \"%s\"";
  Open(store);
  for (const char* caption : {"Tools", "Standard"}) {
    Bar(caption)->SetVisible(false);
    Free(form);
    Open(store);
    EXPECT_FALSE(Bar(caption)->Visible());
  }
}

TEST_F(BarLayoutTest, AResetLeavesTheLastBarThatIsSeen) {
  Open("UseFullReset = True",
       "Rare: TdxBar { Caption = \"Rare\" DockingStyle = dsTop Row = 2 Visible = False }");
  for (const char* caption : {"Tools", "Standard", "Rare"})
    Bar(caption)->SetVisible(caption == std::string("Rare"));
  Bar("Rare")->Reset();
  EXPECT_TRUE(Bar("Rare")->Visible());
}

}  // namespace
