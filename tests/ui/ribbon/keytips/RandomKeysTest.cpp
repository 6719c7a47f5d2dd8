
#include "BarLookups.h"
#include "RibbonTest.h"
#include "Seeds.h"
#include "TCustomEdit.h"
#include "TdxBarAccessibilityHelper.h"
#include "TdxBarNavigationController.h"
#include "TdxRibbonKeyTipWindows.h"
#include "TdxRibbonQuickAccessToolbar.h"

namespace {

// Any keys in any order, while the ribbon changes: nothing is left behind, and the focus comes
// back.
class RandomKeysTest : public RibbonTest, public testing::WithParamInterface<unsigned> {
 protected:
  void SetUp() override {
    RibbonTest::SetUp();
    for (const char* name : {"Home", "Insert", "View"}) {
      TdxRibbonTab* tab = AddTab(name);
      tab->SetKeyTip(std::string(name, 1));
      Fill(AddGroup(tab, "First group", {"&Cut", "C&opy", "&Paste"}));
      Fill(AddGroup(tab, "A group with a very long caption", {"&Alpha", "&Beta"}));
    }
    quick = manager->Bars()->Add();
    for (int i = 0; i < 12; ++i) Add(quick, "Quick " + std::to_string(i));
    Fill(quick);
    ribbon->QuickAccessToolbar()->SetToolbar(quick);
    quick->SetVisible(true);
    edit = New<TEdit>(form);
    edit->SetParent(form);
    edit->SetTop(300);
    form->Show();
    edit->SetFocus();
  }

  void Fill(TdxBar* bar) {
    Add(Add<TdxBarSubItem>(bar, "&More"), "&Deep");
    for (int i = 0; i < bar->ItemLinks()->Count(); ++i)
      bar->ItemLinks()->Item(i)->Item()->OnClick = Do([this](TObject*) { Change(); });
  }
  // What a command may do.
  void Change() {
    TdxRibbonTab* tab =
        ribbon->TabCount() ? ribbon->Tabs()->Item(random(ribbon->TabCount())) : nullptr;
    switch (random(12)) {
      case 0:
        if (ribbon->TabCount() > 2) Free(tab);
        return;
      case 1:
        if (manager->Bars()->ItemCount() > 4) {
          TdxBar* bar = manager->Bars()->Item(random(manager->Bars()->ItemCount()));
          Free(bar);
        }
        return;
      case 2:
        Fill(AddGroup(AddTab("New"), "Group", {"&One", "&Two"}));
        return;
      case 3:
        return ribbon->SetShowTabGroups(!ribbon->ShowTabGroups());
      case 4:
        return form->SetWidth(310 + random(500));
      case 5:
        if (tab) tab->SetVisible(!tab->Visible());
        return;
      case 6:
        return ribbon->QuickAccessToolbar()->SetPosition(random(2) ? qtpAboveRibbon
                                                                   : qtpBelowRibbon);
      default:
        return;
    }
  }

  Dice random{GetParam()};
  TdxBar* quick = nullptr;
  TEdit* edit = nullptr;
};

TEST_P(RandomKeysTest, LeaveNothingBehind) {
  constexpr const char* keys[] = {"<esc>",  "<left>", "<right>", "<up>",    "<down>",  "<tab>",
                                  "<+tab>", "<down>", "<^f1>",   "<enter>", "<space>", "h",
                                  "i",      "v",      "a",       "b",       "c",       "o",
                                  "p",      "m",      "d",       "z",       "0",       "1",
                                  "2",      "<f10>",  "<home>",  "<end>"};
  for (int i = 0; i < 400 && !HasFailure(); ++i) {
    const char* key = keys[random(std::size(keys))];
    SCOPED_TRACE("step " + std::to_string(i) + ": " + key);
    if (random(20) == 0)
      ClickAt(form->ClientToScreen({random(form->ClientWidth()), random(200)}));
    else
      Press(key);
    if (!GetBarNavigationController()->SelectedObject()) Press("<alt>");
    if (i % 20 != 19) continue;
    Press("<esc><esc><esc><esc><esc>");
    edit->SetText("");
    Press("x");
    EXPECT_EQ(edit->Text(), "x");
    EXPECT_FALSE(GetActiveBarControl());
    const auto* windows = dynamic_cast<TdxRibbonKeyTipWindows*>(
        ribbon->AccessibilityHelper()->QueryKeyTipWindowsManager());
    EXPECT_TRUE(windows->Windows().empty());
  }
}

INSTANTIATE_TEST_SUITE_P(Seeds, RandomKeysTest, Seeds(8));

}  // namespace
