#include "TImage.h"
#include "TLabel.h"
#include "TPageControl.h"
#include "TPanel.h"
#include "TSplitter.h"
#include "TcxBlobEdit.h"
#include "TcxCustomTabControl.h"
#include "TcxDateEdit.h"
#include "TcxMemo.h"
#include "TcxScrollBar.h"
#include "TdxBarCombo.h"
#include "TdxBarDateCombo.h"
#include "TdxBarEdit.h"
#include "TdxStatusBarPanel.h"
#include "VariantTexts.h"
#include "WrittenFormTest.h"
#include "dxStatusBar.h"

namespace {

constexpr std::string_view kToldFirstForm = R"(
Form: TForm {
  ClientWidth = 700  ClientHeight = 400
  Bars: TdxBarManager {
    Tools: TdxBar { Caption = "Tools"  DockingStyle = dsTop  Visible = True  ItemLinks = < { ItemName = "Search" } { ItemName = "List" } > }
    Search: TdxBarEdit { Category = 0  Caption = "Search" }
    List: TdxBarCombo { Category = 0  Caption = "List"  Items.Strings = ( "Astra" "Hotbird" ) }
  }
  Day: TcxDateEdit { Left = 10  Top = 40  Width = 120 }
  Notes: TcxMemo { Left = 10  Top = 70  Width = 120  Height = 60 }
  Tabs: TcxTabControl { Left = 150  Top = 40  Width = 200  Height = 60  Tabs.Strings = ( "&One" "&Two" ) }
  Pages: TPageControl { Left = 150  Top = 110  Width = 200  Height = 60
    First: TTabSheet { Caption = "First" }
    Second: TTabSheet { Caption = "&Second" }
  }
  Image: TImage { Left = 400  Top = 40  Width = 50  Height = 20 }
  Label: TLabel { Left = 400  Top = 70  Width = 50  Height = 20  Caption = "Label" }
  Panel: TPanel { Left = 400  Top = 100  Width = 50  Height = 20 }
  Still: TLabel { Left = 500  Top = 40  Width = 50  Height = 20  Caption = "Still" }
  StatusBar: TdxRibbonStatusBar { Panels = < { PanelStyleClassName = "TdxStatusBarTextPanelStyle" } > }
}
)";

// Whatever people press, choose or type outside of a field, the program hears of its text first.
class ToldFirstTest : public WrittenFormTest {
 protected:
  struct Deed {
    const char* name;
    std::function<void()> act;
  };

  void SetUp() override {
    WrittenFormTest::SetUp();
    MakeWindow(kToldFirstForm);
    day = Part<TcxDateEdit>("Day");
    notes = Part<TcxMemo>("Notes");
    onCommand = [] {};
    const TNotifyEvent heard = Command();
    Part<TcxTabControl>("Tabs")->OnChange = heard;
    Part<TPageControl>("Pages")->OnChange = heard;
    Part<TdxBarEdit>("Search")->OnCurChange = heard;
    Part<TdxBarCombo>("List")->OnCurChange = heard;
    bar = New<TcxScrollBar>(window);
    bar->SetBounds(400, 130, 100, 18);
    bar->SetParent(window);
    bar->OnChange = heard;
    Part<TdxRibbonStatusBar>("StatusBar")->Panels()->Panel(0)->OnClick = heard;
    for (const char* name : {"Image", "Label", "Panel"}) Part<TControl>(name)->OnClick = heard;
    window->Show();
    Application()->ProcessMessages();
  }
  const std::vector<Deed> deeds{
      {"a tab",
       [this] {
         auto* tabs = Part<TcxTabControl>("Tabs");
         const TRect other = tabs->TabBounds(1 - tabs->TabIndex());
         ClickAt(tabs, other.Left + 8, other.Top + 8);
       }},
      {"a tab, by its letter",
       [this] { Press(Part<TcxTabControl>("Tabs")->TabIndex() == 0 ? "<%t>" : "<%o>"); }},
      {"a page",
       [this] {
         auto* pages = Part<TPageControl>("Pages");
         ClickAt(pages, pages->ActivePage()->PageIndex() == 0 ? 70 : 10, 8);
       }},
      {"an image", [this] { Click(Part<TControl>("Image")); }},
      {"a label", [this] { Click(Part<TControl>("Label")); }},
      {"a panel", [this] { Click(Part<TControl>("Panel")); }},
      {"a scroll bar", [this] { ClickAt(bar, bar->Position() > 50 ? 5 : 95, 9); }},
      {"a status panel", [this] { ClickAt(Part<TControl>("StatusBar"), 10, 10); }},
      {"a letter in the search field",
       [this] {
         Click(Part<TdxBarEdit>("Search"));
         Press("a");
       }},
      {"a choice in a toolbar's list",
       [this] {
         Click(Part<TdxBarCombo>("List"));
         Press("<%down><down><enter>");
       }},
  };
  TcxDateEdit* day = nullptr;
  TcxMemo* notes = nullptr;
  TcxScrollBar* bar = nullptr;
};

TEST_F(ToldFirstTest, WhatIsTyped) {
  for (const Deed& deed : deeds) {
    SCOPED_TRACE(deed.name);
    notes->Clear();
    notes->SetFocus();
    Press("half");
    std::string found = "nothing was done";
    onCommand = [&] {
      if (found == "nothing was done") found = VariantToAnsiString(notes->EditValue());
    };
    deed.act();
    EXPECT_EQ(found, "half");
    Press("<esc>");
  }
}

TEST_F(ToldFirstTest, ARefusedEntryStopsIt) {
  expectErrors = true;
  for (const Deed& deed : deeds) {
    SCOPED_TRACE(deed.name);
    day->SetFocus();
    Press("<^a>31.31.");
    int done = 0;
    onCommand = [&] { ++done; };
    errors.clear();
    deed.act();
    EXPECT_EQ(done, 0);
    EXPECT_FALSE(errors.empty());
    EXPECT_TRUE(day->Focused());
    // It was the entry that held it back.
    day->SetFocus();
    Press("<esc>");
    display().Advance(1000);
    deed.act();
    EXPECT_GT(done, 0);
    Press("<esc>");
  }
}

TEST_F(ToldFirstTest, WhoOnlyLooksIsNotStopped) {
  const Deed looks[] = {
      {"a label", [this] { Click(Part<TControl>("Still")); }},
      {"the ground", [this] { ClickAt(window, 600, 300); }},
      {"the open tab's page", [this] { ClickAt(Part<TControl>("Tabs"), 100, 40); }},
      {"a right click", [this] { Click(Part<TControl>("Image"), 2); }},
      {"its own list",
       [this] {
         Press("<%down>");
         Press("<esc>");
       }},
  };
  day->SetFocus();
  Press("<^a>31.3");
  for (const Deed& look : looks) {
    SCOPED_TRACE(look.name);
    look.act();
    EXPECT_EQ(day->GetDisplayText(), "31.3");
  }
  Press("<^a>3/1/2021");
}

// What belongs to the field helps with an entry that is not done.
TEST_F(ToldFirstTest, ItsOwnPartsAreNotOutside) {
  day->SetTabStop(false);
  day->OnClick = {window, [](TObject*, TObject*) {}};
  day->SetFocus();
  Press("<^a>5/");
  ClickAt(day, 112, 10);
  EXPECT_TRUE(day->DroppedDown());
  Press("<esc><esc>");

  auto* date = Add<TdxBarDateCombo>(Part<TdxBar>("Tools"), "Date");
  date->SetDateOnStart(bdsNullDate);
  Application()->ProcessMessages();
  Click(date);
  Press("5/<%down>");
  const TRect field = ScreenRect(ControlOf(date));
  ClickAt({field.Left + 80, field.Bottom + 90});
  EXPECT_NE(date->Date(), NullDate);
}

// Its text stands in a window of its own.
TEST_F(ToldFirstTest, WhatIsTypedInAWindowBelow) {
  auto* story = New<TcxBlobEdit>(window);
  story->SetBounds(10, 200, 120, 21);
  story->SetParent(window);
  story->SetEditValue("");
  story->SetFocus();
  std::string found;
  window->OnCloseQuery = {window, [](TObject*, TObject*, bool& canClose) {
                            onCommand();
                            canClose = false;
                          }};
  onCommand = [&] { found = VariantToAnsiString(story->EditValue()); };
  display().WhenIdle([&] {
    Press("abc");
    PostMessage(window->WindowHandle(), WM_SYSCOMMAND, SC_CLOSE);
    Application()->ProcessMessages();
    Press("d<esc>");
  });
  Press("<%down>");
  EXPECT_EQ(found, "abc");
}

// What was typed in the search field can still be taken back.
TEST_F(ToldFirstTest, EscTakesBackASearch) {
  auto* search = Part<TdxBarEdit>("Search");
  search->SetText("old");
  notes->SetFocus();
  Press("half");
  Click(search);
  Press("<^a>new");
  ClickAt(Middle(search));
  Press("<esc>");
  EXPECT_EQ(search->Text(), "old");
}

}  // namespace
