#include "Keys.h"
#include "MessageBox.h"
#include "QuickAccessTest.h"
#include "ShownPopups.h"
#include "TCustomEdit.h"
#include "TPanel.h"
#include "TdxBarControlContainerItem.h"
#include "TdxBarTreeViewCombo.h"

namespace {

// A control on the ribbon hears of its new size, or that it loses the keyboard, while something
// else is under way, and ends whatever it likes.
class RibbonHandlersTest : public QuickAccessTest {
 protected:
  void Open() {
    other = AddTab("Other");
    options = AddGroup(other, "Options", {"Chart"});
    field = Host(clipboard);
    quickField = Host(quick);
    Host(options)->OnResize = Do([this](TObject*) { Hear(); });
    ribbon->SetActiveTab(home);
    Application()->ProcessMessages();
    display().WhenIdle([this] { AnswerBox(); });
  }
  void Reopen() {
    end = nullptr;
    TearDown();
    SetUp();
    Open();
  }
  void AnswerBox() {
    display().WhenIdle([this] { AnswerBox(); });
    ++answers;
    display().Advance(500);  // he reads it first
    display().TypeKey(VK_ESCAPE);
  }
  TEdit* Host(TdxBar* bar) {
    auto* edit = New<TEdit>(form);
    edit->SetParent(form);
    edit->SetWidth(60);
    Add<TdxBarControlContainerItem>(bar, "Field")->SetControl(edit);
    return edit;
  }
  void Hear() {
    if (const auto once = std::exchange(end, nullptr)) once();
  }

  TdxRibbonTab* other = nullptr;
  TdxBar* options = nullptr;
  TEdit* field = nullptr;
  TEdit* quickField = nullptr;
  std::function<void()> end;
  int answers = 0;
};

TEST_F(RibbonHandlersTest, MayEndAnythingThatIsUnderWay) {
  const std::pair<const char*, std::function<void()>> steps[] = {
      {"minimizing", [&] { ribbon->SetShowTabGroups(false); }},
      {"hiding an item", [&] { clipboard->ItemLinks()->Item(3)->Item()->SetVisible(ivNever); }},
      {"hiding a toolbar", [&] { clipboard->SetVisible(false); }},
      {"hiding the quick-access toolbar", [&] { quick->SetVisible(false); }},
      {"controls made anew", [&] { manager->SetStyle(bmsFlat); }},
      {"a new item", [&] { Add(clipboard, "New"); }},
      {"a tab that opens for the first time", [&] { ClickTab(other); }},
      {"a narrow form", [&] { form->SetWidth(150); }},
      {"hiding the ribbon", [&] { ribbon->SetVisible(false); }},
      {"a tab that goes", [&] { Free(home); }},
      {"a ribbon that goes", [&] { Free(ribbon); }},
      {"a form that goes", [&] { Free(form); }},
  };
  const std::pair<const char*, std::function<void()>> ends[] = {
      {"the tab", [&] { Free(home); }},
      {"the other tab", [&] { Free(other); }},
      {"the toolbar", [&] { Free(clipboard); }},
      {"the quick-access toolbar", [&] { Free(quick); }},
      {"the item", [&] { ObjectLife::End(clipboard->ItemLinks()->Item(3)->Item()); }},
      {"the ribbon", [&] { Free(ribbon); }},
      {"the manager", [&] { Free(manager); }},
      {"the form", [&] { Free(form); }},
      {"nothing, but opens a box", [&] { ShowMessage("Really?"); }},
      {"nothing, but fails", [&] { throw Exception("No"); }},
  };
  Open();
  int turn = 0;  // each step meets each end, but not from both fields
  for (const auto& [step, act] : steps)
    for (const auto& [victim, finish] : ends)
      for (const bool isQuick : {false, true}) {
        if (++turn % 7) continue;
        SCOPED_TRACE(std::string(step) + " ends " + victim + (isQuick ? ", typed above" : ""));
        TEdit* typed = isQuick ? quickField : field;
        ClickAt(typed, 5, 5);
        Press("x");
        ASSERT_TRUE(typed->Focused());
        expectErrors = true;
        typed->OnExit = typed->OnResize = Do([this](TObject*) { Hear(); });
        end = finish;
        try {
          act();
        } catch (const Exception&) {
        }
        Application()->ProcessMessages();
        Reopen();
      }
}

TEST_F(RibbonHandlersTest, TheToolbarMayGoWhoseGroupButtonShowsIt) {
  Open();
  TdxBarItemLink* button = Toolbar().AddGroupButton(clipboard);
  Application()->ProcessMessages();
  ClickAt(MiddleOf(button));
  ClickAt(field, 5, 5);
  Press("x");
  Free(clipboard);
  Application()->ProcessMessages();
  EXPECT_TRUE(ShownPopups().empty());
}

TEST_F(RibbonHandlersTest, ItsPanelMayLeaveTheForm) {
  const auto panel = MakeOwned<TPanel>(nullptr);
  panel->SetParent(form);
  panel->SetBounds(0, 0, 400, 300);
  panel->SetBevelOuter(bvNone);
  ribbon->SetParent(panel.get());
  panel->SetParent(nullptr);
  for (const int width : {300, 900, 60}) panel->SetWidth(width);
  ribbon->SetShowTabGroups(false);
  panel->SetParent(form);
  Application()->ProcessMessages();
  EXPECT_EQ(ribbon->Width(), 60);
}

TEST_F(RibbonHandlersTest, WhoHearsOfATabMayEndItsContexts) {
  struct TEnder : TObject {
    void Changed(TdxCustomRibbon*) {
      if (const auto once = std::exchange(end, nullptr)) once();
    }
    std::function<void()> end;
  };
  const auto ender = MakeOwned<TEnder>();
  const std::function<void()> ends[] = {[&] { ribbon->Contexts()->Clear(); }, [&] { Free(home); },
                                        [&] { Free(ribbon); }, [&] { Free(form); }};
  for (const auto& end : ends) {
    Reopen();
    for (int i = 0; i < 2; ++i) {
      TdxRibbonContext* context = ribbon->Contexts()->AddContext();
      context->SetVisible(false);
      AddTab("Picture")->SetContext(context);
    }
    // The tab that shows with the end of its context is the only one.
    home->SetVisible(false);
    Free(other);
    ribbon->OnTabChanged = TdxRibbonEvent::Of<&TEnder::Changed>(ender.get());
    ender->end = end;
    ObjectLife::End(ribbon->Contexts()->Item(1));
    Application()->ProcessMessages();
    EXPECT_FALSE(ender->end);
  }
}

TEST_F(RibbonHandlersTest, ABoxHasTheKeyboardThatOpensAsTabsAreWalked) {
  struct TAsker : TObject {
    void Changed(TdxCustomRibbon*) {
      ++boxes;
      ShowMessage("Really?");
    }
    int boxes = 0;
  };
  Open();
  const auto asker = MakeOwned<TAsker>();
  ribbon->OnTabChanged = TdxRibbonEvent::Of<&TAsker::Changed>(asker.get());
  Press("<alt><right>");
  EXPECT_EQ(asker->boxes, 1);
  EXPECT_EQ(answers, 1);
  EXPECT_EQ(ribbon->ActiveTab(), other);
}

TEST_F(RibbonHandlersTest, TheTreeThatAComboOpensMayEndIt) {
  struct TEnder : TObject {
    void Expanded(TObject*, TTreeNode*) { end(); }
    std::function<void()> end;
  };
  for (const bool isForm : {false, true}) {
    Reopen();
    auto* combo = Add<TdxBarTreeViewCombo>(clipboard, "Tree");
    TTreeNodes* nodes = combo->TreeView()->Items();
    nodes->AddChild(nodes->Add(nullptr, "Astra"), "Astra 1");
    const auto ender = MakeOwned<TEnder>();
    ender->end = [&] { isForm ? Free(form) : Free(combo); };
    combo->FullExpand = true;
    combo->TreeView()->OnExpanded = TTVExpandedEvent::Of<&TEnder::Expanded>(ender.get());
    Application()->ProcessMessages();
    Click(combo);
    Press("<f4>");
    EXPECT_TRUE(isForm ? !form : !combo);
  }
}

}  // namespace
