#include "BarLayoutStorage.h"
#include "FormText.h"
#include "QuickAccessTest.h"
#include "TMemIniFile.h"
#include "TdxRibbonQuickAccessGroupButton.h"
#include "TestFolder.h"

namespace {

class StoredRibbonTest : public QuickAccessTest {
 protected:
  void SetUp() override {
    QuickAccessTest::SetUp();
    form->SetName("Form");
    manager->SetName("Manager");
    ribbon->SetName("Ribbon");
    pictures = AddGroup(AddTab("Insert"), "Pictures", {"Chart"});
    for (int i = 0; i < manager->ItemCount(); ++i) {
      manager->Item(i)->SetName("Item" + std::to_string(i));
      manager->Item(i)->SetCategory(manager->DefaultCategory());
    }
    manager->StoreInIniFile = true;
    manager->IniFileName = store;
    form_ = DescribeForm(form);
  }

  // The same program again.
  void Restart() {
    Free(form);
    form = MakeForm(640, 400);
    ReadForm(form_, form);
    form->Show();
    Application()->ProcessMessages();
    manager = static_cast<TdxBarManager*>(form->FindComponent("Manager"));
    ribbon = static_cast<TdxCustomRibbon*>(form->FindComponent("Ribbon"));
    clipboard = manager->BarByCaption("Clipboard");
    pictures = manager->BarByCaption("Pictures");
    quick = manager->BarByCaption("Quick");
  }
  // As programmers write it.
  void PutManagerFirst() {
    const std::size_t start = form_.find("  Ribbon:");
    const std::string text = form_.substr(start, form_.find("  Manager:") - start);
    form_.erase(start, text.size());
    form_.insert(form_.rfind('}'), text);
  }
  // Damages the store before the program reads it.
  void Change(const std::string& section, const std::string& key, const std::string& value) {
    Free(form);
    const auto file = MakeOwned<TMemIniFile>(TFileName(store));
    ASSERT_TRUE(file->SectionExists(section)) << section;
    file->WriteString(section, key, value);
    file->UpdateFile();
  }
  std::string OnToolbar() {
    std::string text;
    for (int i = 0; i < quick->ItemLinks()->Count(); ++i)
      text += (i ? " " : "") + quick->ItemLinks()->Item(i)->Caption();
    return text;
  }

  const TestFolder folder;
  const std::string store = folder.File("ribbon.ini");
  TdxBar* pictures = nullptr;
  std::string form_;
};

TEST_F(StoredRibbonTest, AllIsBackAfterARestart) {
  Restart();
  EXPECT_EQ(OnToolbar(), "Save");
  RightClickAt(CaptionOf(clipboard));
  Choose("&Add to Quick Access Toolbar");
  RightClickAt(Middle(Button(clipboard, 1)));
  Choose("&Add Copy to Quick Access Toolbar");
  Toolbar().AddGroupButton(pictures);
  quick->ItemLinks()->MoveLink(1, 0);
  Toolbar().SetPosition(qtpBelowRibbon);
  ribbon->SetShowTabGroups(false);
  for (int i = 0; i < 2; ++i) {
    Restart();
    EXPECT_EQ(OnToolbar(), "Clipboard Save Copy Pictures");
    EXPECT_EQ(Toolbar().Position(), qtpBelowRibbon);
    EXPECT_FALSE(ribbon->ShowTabGroups());
    EXPECT_TRUE(Bar() && IsWindowVisible(Bar()->WindowHandle()));
  }
  ribbon->SetShowTabGroups(true);
  EXPECT_EQ(clipboard->DockControl(),
            ribbon->ActiveTab()->Groups()->Item(0)->ToolBar()->DockControl());
  ClickAt(MiddleOf(quick->ItemLinks()->Item(0)));
  EXPECT_TRUE(quick->ItemLinks()->Item(0)->Control()->IsDroppedDown());
}

TEST_F(StoredRibbonTest, TheWayBackIsStoredToo) {
  PutManagerFirst();
  Restart();
  ribbon->SetShowTabGroups(false);
  Toolbar().SetPosition(qtpBelowRibbon);
  Restart();
  ribbon->SetShowTabGroups(true);
  Toolbar().SetPosition(qtpAboveRibbon);
  Restart();
  EXPECT_TRUE(ribbon->ShowTabGroups());
  EXPECT_EQ(Toolbar().Position(), qtpAboveRibbon);
}

TEST_F(StoredRibbonTest, AProgramInWhichNothingHasChangedLeavesWhatItsSecondCopyHasStored) {
  PutManagerFirst();
  Restart();
  ribbon->SetShowTabGroups(false);
  Toolbar().AddGroupButton(pictures);
  Restart();
  TForm* const first = std::exchange(form, nullptr);
  first->SetName("First");  // there both have the same
  Restart();
  ribbon->SetShowTabGroups(true);
  Toolbar().AddGroupButton(clipboard);
  Free(form);
  first->SetName("Form");
  Free(first);
  Restart();
  EXPECT_TRUE(ribbon->ShowTabGroups());
  EXPECT_EQ(OnToolbar(), "Save Pictures Clipboard");
}

// It comes before the others.
TEST_F(StoredRibbonTest, ANewToolbarLeavesThemWhereTheyWere) {
  Restart();
  Toolbar().AddGroupButton(clipboard);
  Free(form);
  const std::size_t first = form_.rfind('\n', form_.find(": TdxBar {"));
  form_.insert(first, "\nFresh: TdxBar { Caption = \"Fresh\" }");
  Restart();
  ASSERT_TRUE(manager->BarByCaption("Fresh"));
  EXPECT_EQ(OnToolbar(), "Save Clipboard");
}

TEST_F(StoredRibbonTest, AFormCanHaveGroupButtonsOfItsOwn) {
  auto* button = Add<TdxRibbonQuickAccessGroupButton>(quick, {});
  button->SetName("Group");
  button->SetCategory(manager->DefaultCategory());
  button->SetToolbar(clipboard);
  form_ = DescribeForm(form);
  Free(form);
  std::filesystem::remove(store);
  Restart();
  EXPECT_EQ(OnToolbar(), "Save Clipboard");
  ClickAt(MiddleOf(quick->ItemLinks()->Item(1)));
  EXPECT_TRUE(quick->ItemLinks()->Item(1)->Control()->IsDroppedDown());
}

TEST_F(StoredRibbonTest, ReadingItAgainLeavesNothingDead) {
  Restart();
  Toolbar().AddGroupButton(clipboard);
  manager->Storage().SaveToIniFile(store);
  const int items = manager->ItemCount();
  Toolbar().AddGroupButton(pictures);
  Free(quick->ItemLinks()->Item(1));
  for (int i = 0; i < 2; ++i) {
    manager->Storage().LoadFromIniFile(store);
    EXPECT_EQ(OnToolbar(), "Save Clipboard");
    EXPECT_EQ(manager->ItemCount(), items);
  }
  EXPECT_EQ(clipboard->Control()->ClassType(), TdxRibbonGroupBarControl::Class());
  EXPECT_TRUE(Bar()) << "no layout takes bars out of the ribbon";
}

TEST_F(StoredRibbonTest, DamagedStoresDoNoHarm) {
  const struct {
    const char* section;
    const char* key;
    const char* value;
    const char* toolbar;
  } cases[] = {
      {"Form.Manager.Form_Ribbon", "QuickAccessToolbarPosition", "77", "Save Clipboard Pictures"},
      {"Form.Manager.Bar1", "ItemLinkCount", "2000000000", "Save Clipboard Pictures"},
      {"Form.Manager.Bar1", "ItemLinkCount", "-3", "Save"},
      {"Form.Manager.Bar1.ItemLink1", "ToolbarName", "Nobody", "Save Pictures"},
      {"Form.Manager.Bar0", "DockingStyle", "3", "Save Clipboard Pictures"},
  };
  for (const auto& each : cases) {
    SCOPED_TRACE(std::string(each.key) + " = " + each.value);
    Free(form);
    std::filesystem::remove(store);
    Restart();
    Toolbar().AddGroupButton(clipboard);
    Toolbar().AddGroupButton(pictures);
    Change(each.section, each.key, each.value);
    Restart();
    EXPECT_EQ(OnToolbar(), each.toolbar);
    EXPECT_EQ(Toolbar().Position(), qtpAboveRibbon);
    EXPECT_EQ(clipboard->Control()->ClassType(), TdxRibbonGroupBarControl::Class());
  }
}

// Those that a program makes by code.
class CommandsWithoutNamesTest : public QuickAccessTest {
 protected:
  const TestFolder folder;
  const std::string store = folder.File("ribbon.ini");
};

TEST_F(CommandsWithoutNamesTest, AreBackToo) {
  Add(clipboard, "Colour...");
  Add(clipboard, "Colour...")->OnClick = NoteClick();
  for (const int command : {1, 4}) {
    RightClickAt(Middle(Button(clipboard, command)));
    Choose(command == 1 ? "&Add Copy to Quick Access Toolbar"
                        : "&Add Colour... to Quick Access Toolbar");
  }
  const auto onBar = [](const TdxBar* bar) {
    std::string text;
    for (int i = 0; i < bar->ItemLinks()->Count(); ++i)
      text += bar->ItemLinks()->Item(i)->Caption() + " ";
    return text;
  };
  manager->Storage().SaveToIniFile(store);
  while (quick->ItemLinks()->Count() > 0) Free(quick->ItemLinks()->Item(0));
  Add(clipboard, "News");  // the program is a newer one
  manager->Storage().LoadFromIniFile(store);
  EXPECT_EQ(onBar(quick), "Save Copy Colour... ");
  EXPECT_EQ(onBar(clipboard), "&Cut Copy Paste Colour... Colour... News ");
  ClickAt(MiddleOf(quick->ItemLinks()->Item(2)));
  EXPECT_EQ(clicked, "Colour...") << "the second of the two";
}

TEST_F(CommandsWithoutNamesTest, MayChangeTheirCaptionsWhileTheProgramRuns) {
  TdxBarButton* undo = Add(clipboard, "Undo");
  quick->ItemLinks()->AddItem(undo);
  undo->SetCaption("Undo typing");
  manager->Storage().SaveToIniFile(store);
  Free(undo);
  Add(clipboard, "Undo");
  manager->Storage().LoadFromIniFile(store);
  ASSERT_EQ(quick->ItemLinks()->Count(), 2);
  EXPECT_EQ(quick->ItemLinks()->Item(1)->Caption(), "Undo");
}

}  // namespace
