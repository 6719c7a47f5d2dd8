#include "CustomizingTest.h"
#include "FormText.h"
#include "TCustomEdit.h"

namespace {

constexpr char kForm[] = R"(Main: TForm {
  Left = 100 Top = 60 ClientWidth = 400 ClientHeight = 250
  Note: TEdit { Left = 20 Top = 150 Width = 100 Height = 25 Text = "note" }
  Manager: TdxBarManager {
    Categories.Strings = ( "File" "Edit" )
    Categories.ItemsVisibles = ( 2 2 )
    Categories.Visibles = ( True True )
    Style = bmsXP
    StoreInIniFile = True IniFileName = "%s"
    Tools: TdxBar {
      Caption = "Tools" DockingStyle = dsTop Row = 0 Visible = True
      ItemLinks = < { ItemName = "New" Visible = True } { ItemName = "Copy" Visible = True } >
    }
    New: TdxBarButton { Caption = "New" Category = 0 Visible = ivAlways }
    Open: TdxBarButton { Caption = "Open" Category = 0 Visible = ivAlways }
    Copy: TdxBarButton { Caption = "Copy" Category = 1 Visible = ivAlways }
  }
})";

// A program that keeps its bars.
class CustomizingStoryTest : public CustomizingHands {
 protected:
  void SetUp() override {
    BarsTest::SetUp();
    Restart();
  }
  void Restart() {
    Free(form);
    form = New<TForm>(Application());
    ReadForm(WithLayoutFile(kForm), form);
    form->Show();
    Application()->ProcessMessages();
    manager = static_cast<TdxBarManager*>(form->FindComponent("Manager"));
  }
  TdxBarItem* Item(const char* name) { return manager->ItemByName(name); }
  std::string Bars() {
    std::string text;
    for (int i = 0; i < manager->Bars()->ItemCount(); ++i) {
      TdxBar* bar = manager->Bars()->Item(i);
      text += (i ? "; " : "") + bar->Caption() + ": " + Links(bar);
    }
    return text;
  }
};

TEST_F(CustomizingStoryTest, AUserMakesABarFillsItAndResetsItAll) {
  OpenWindow(Item("New"));
  display().WhenIdle([&] { Press("Mine<enter>"); });
  ClickButton("&New...");
  TdxBar* mine = manager->BarByCaption("Mine");
  ASSERT_TRUE(mine);

  ClickTab(1);
  DragTo(Row("Open"), mine->Control()->ClientToScreen({4, 4}));
  DragTo(Middle(Item("Copy")), Behind(Item("Open")));
  ClickAt(Middle(Item("Copy")), 2);
  ClickAt(Middle(GetActiveBarControl()->ItemLinks()->Item(2)->Item()));
  Press("<^a>Duplicate<enter>");
  EXPECT_EQ(Bars(), "Tools: New; Mine: Open Duplicate");
  Press("<esc>");
  ASSERT_FALSE(ActiveCustomizationForm());

  Restart();
  EXPECT_EQ(Bars(), "Tools: New; Mine: Open Duplicate");
  OpenWindow(Item("New"));
  ClickAt(Row("Tools"));
  display().WhenIdle([&] { Press("<enter>"); });
  ClickButton("&Reset...");
  EXPECT_EQ(Bars(), "Tools: New Copy; Mine: Open Duplicate");
  ClickAt(Row("Mine"));
  display().WhenIdle([&] { Press("<enter>"); });
  ClickButton("&Delete");
  EXPECT_EQ(Bars(), "Tools: New Copy");

  Restart();  // with the window open
  EXPECT_EQ(Bars(), "Tools: New Copy");
}

TEST_F(CustomizingStoryTest, TheFormRestsMeanwhileAndHasItsKeysAfterwards) {
  auto* note = static_cast<TEdit*>(form->FindComponent("Note"));
  for (const char* name : {"New", "Copy"}) Item(name)->OnClick = NoteClick();
  OpenWindow(Item("New"));
  ClickAt(ControlsTest::Middle(note));
  EXPECT_FALSE(note->Focused());
  ClickAt(Middle(Item("New")));
  EXPECT_EQ(clicked, "");
  Press("<del>");
  EXPECT_EQ(Bars(), "Tools: Copy");
  ClickButton("Close");
  ClickAt(Middle(Item("Copy")));
  EXPECT_EQ(clicked, "Copy");
  ClickAt(ControlsTest::Middle(note));
  Press("<home><del>");
  EXPECT_EQ(note->Text(), "ote");
  EXPECT_EQ(Bars(), "Tools: Copy");
}

}  // namespace
