#include "BarLookups.h"
#include "RibbonAccessibility.h"
#include "RibbonTest.h"
#include "TCustomEdit.h"
#include "TdxBarNavigationController.h"
#include "TdxRibbonApplicationButton.h"
#include "TdxRibbonKeyTipWindows.h"
#include "TdxRibbonQuickAccessToolbar.h"

namespace {

class RibbonKeyTipsTest : public RibbonTest {
 protected:
  void SetUp() override {
    RibbonTest::SetUp();
    home = AddTab("Home");
    home->SetKeyTip("h");
    clipboard = AddGroup(home, "Clipboard", {"&Cut", "C&opy", "&Paste"});
    insert = AddTab("Insert");
    pictures = AddGroup(insert, "Pictures", {"&Chart"});
    quick = manager->Bars()->Add();
    for (const char* caption : {"Save", "Undo"}) Add(quick, caption);
    ribbon->QuickAccessToolbar()->SetToolbar(quick);
    quick->SetVisible(true);
    for (TdxBar* bar : {clipboard, pictures, quick})
      for (int i = 0; i < bar->ItemLinks()->Count(); ++i)
        Button(bar, i)->OnClick = Do([this](TObject* sender) {
          clicked += static_cast<TdxBarItem*>(sender)->Caption() + " ";
        });
    edit = New<TEdit>(form);
    edit->SetParent(form);
    edit->SetTop(250);
    form->Show();
    edit->SetFocus();
  }

  // In the order of the ribbon's elements.
  std::string Tips() {
    std::string tips;
    const auto* windows = dynamic_cast<TdxRibbonKeyTipWindows*>(
        ribbon->AccessibilityHelper()->QueryKeyTipWindowsManager());
    for (const auto& window : windows->Windows()) tips += window->Caption() + " ";
    return tips;
  }
  std::string TipsAfter(std::string_view keys) {
    Press(keys);
    return Tips();
  }

  TdxRibbonTab* home = nullptr;
  TdxRibbonTab* insert = nullptr;
  TdxBar* clipboard = nullptr;
  TdxBar* pictures = nullptr;
  TdxBar* quick = nullptr;
  TEdit* edit = nullptr;
  std::string clicked;
};

TEST_F(RibbonKeyTipsTest, LeadToAnyCommandAndBack) {
  EXPECT_EQ(TipsAfter("<alt>"), "H Y F 1 2 ");
  EXPECT_EQ(TipsAfter("y"), "C ");
  EXPECT_EQ(ribbon->ActiveTab(), insert);
  EXPECT_EQ(TipsAfter("<esc>"), "H Y F 1 2 ");
  EXPECT_EQ(TipsAfter("h"), "C O P ");
  EXPECT_EQ(TipsAfter("o"), "");
  EXPECT_EQ(clicked, "C&opy ");
  EXPECT_EQ(TipsAfter("<alt>2"), "");
  EXPECT_EQ(clicked, "C&opy Undo ");
  EXPECT_EQ(TipsAfter("<alt><esc>"), "");
  Press("x");
  EXPECT_EQ(edit->Text(), "x") << "the focus is where it was";
}

}  // namespace
