#include "BarHints.h"
#include "BarLookups.h"
#include "BarsTest.h"
#include "TCustomEdit.h"
#include "TFont.h"
#include "TMenuItem.h"

namespace {

class BarManagerTest : public BarsTest {};

TEST_F(BarManagerTest, ANewToolbarIsNamedByItsUser) {
  AddBar("Taken");
  display().WhenIdle([&] {
    Press("<^a>Taken<enter>");  // a box says that it is
    Press("<enter>");
    Press("<^a>Mine<enter>");
  });
  TdxBar* bar = manager->AddToolBar(false, true);
  ASSERT_TRUE(bar);
  EXPECT_EQ(bar->Caption(), "Mine");
  display().WhenIdle([&] { Press("<esc>"); });
  EXPECT_FALSE(manager->AddToolBar(false, true));
  display().WhenIdle([&] { Press("<enter>"); });
  manager->EditToolBarName(bar);
  EXPECT_EQ(bar->Caption(), "Mine") << "its own name is no other's";
}

TEST_F(BarManagerTest, F1AsksForTheTopicOfTheSelectedItemOrOfTheFieldAndItsForm) {
  TdxBar* menu = manager->AddToolBar(true);
  auto* file = Add<TdxBarSubItem>(menu, "&File");
  file->SetHelpContext(7);
  Add(file, "&New")->SetHelpContext(8);
  Add(file, "&Open");
  static std::vector<int> topics;
  topics.clear();
  Application()->OnHelp = THelpEvent(
      nullptr, [](TObject*, const THelpRequest& request) { topics.push_back(request.Context); });
  Press("<%f><f1><%f><down><f1>");
  EXPECT_EQ(topics, (std::vector{8, 7}));
  EXPECT_FALSE(GetActiveBarControl());
  auto* field = New<TEdit>(form);
  field->SetParent(form);
  field->SetFocus();
  form->SetHelpContext(1);
  Press("<f1>");
  field->SetHelpContext(2);
  Press("<f1>");
  EXPECT_EQ(topics, (std::vector{8, 7, 1, 2}));
}

// Its floating bars stay; its commands are out of reach, also for a dialog with bars of its own.
TEST_F(BarManagerTest, AFormBehindADialogKeepsItsBarsAndDoesNothing) {
  TdxBar* bar = manager->AddToolBar();
  int clicks = 0;
  auto* save = Add(bar, "&Save");
  save->SetShortCut(ShortCut('S', {ssCtrl}));
  save->OnClick = Do([&](TObject*) { ++clicks; });
  bar->SetDockingStyle(dsNone);
  EXPECT_TRUE(bar->Control()->IsShowing());
  auto* dialog = New<TForm>(Application());
  auto* others = New<TdxBarManager>(dialog);
  Add(others->AddToolBar(), "&Other");
  display().WhenIdle([&] {
    EXPECT_TRUE(bar->Control()->IsShowing());
    Press("<^s><%s>");
    display().LeaveProgram();
    Application()->ProcessMessages();
    EXPECT_FALSE(bar->Control()->IsShowing());
    dialog->SetModalResult(mrOk);
  });
  dialog->ShowModal();
  EXPECT_EQ(clicks, 0);
  form->SetFocus();
  Application()->ProcessMessages();
  EXPECT_TRUE(bar->Control()->IsShowing());
  Press("<^s><%s>");
  EXPECT_EQ(clicks, 2);
}

TEST_F(BarManagerTest, AnotherFontIsAsLargeAsThatOfMenus) {
  const int height = manager->Font()->Height();
  manager->Font()->SetName("Calibri");
  manager->Font()->SetHeight(-40);
  EXPECT_FALSE(manager->UseSystemFont());
  EXPECT_EQ(manager->Font()->Height(), height);
  manager->SetScaled(false);
  manager->Font()->SetHeight(-20);
  EXPECT_EQ(manager->Font()->Height(), -20);
}

// It has its own font, which may be that of the form at first.
TEST_F(BarManagerTest, AToolbarKeepsItsFontWhenTheFormGetsAnother) {
  form->SetFont(manager->Font());
  TdxBar* bar = AddBar("Tools");
  Add(bar, "Open");
  Application()->ProcessMessages();
  const int height = bar->Control()->Font()->Height();
  form->Font()->SetHeight(2 * height);
  EXPECT_EQ(bar->Control()->Font()->Height(), height);
}

TEST_F(BarManagerTest, AHintMayBeATextAlone) {
  manager->ShowItemHint(true, "Saved", nullptr);
  display().Advance(2000);
  Application()->ProcessMessages();
  EXPECT_TRUE(GetBarHints()->IsShown());
  manager->HideHint();
  EXPECT_FALSE(GetBarHints()->IsShown());
}

}  // namespace
