#include "BarLookups.h"
#include "BarsTest.h"
#include "TCustomEdit.h"
#include "TScreen.h"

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

TEST_F(BarManagerTest, F1AsksForTheTopicOfTheSelectedItem) {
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
}

}  // namespace
