#include "BarRows.h"
#include "BarsTest.h"
#include "ReferencePicture.h"
#include "TdxBars.h"
#include "TdxDockControl.h"

namespace {

// Items as a text: a letter each, all ten long; "|" begins a group, "!" ends the row.
std::string RowsOf(const std::string& items, int available, bool keepsGroups = true) {
  std::vector<BarRowItem> list;
  std::string letters;
  bool begins = false;
  for (const char c : items) {
    if (c == '!') list.back().endsRow = true;
    if (c == '|') begins = true;
    if (c == '!' || c == '|') continue;
    list.push_back({.length = 10, .thickness = 5, .beginsGroup = std::exchange(begins, false)});
    letters += c;
  }
  std::string text;
  for (const BarRow& row :
       BreakIntoRows(list, {.available = available, .groupGap = 4, .keepsGroups = keepsGroups}))
    text += letters.substr(static_cast<std::size_t>(row.first),
                           static_cast<std::size_t>(row.end - row.first)) +
            std::to_string(row.length) + (row.gap ? "- " : " ");
  return text;
}

TEST(BarRowsTest, GroupsStayTogether) {
  EXPECT_EQ(RowsOf("abcd", 40), "abcd40 ");
  EXPECT_EQ(RowsOf("abcd", 39), "abc30 d10 ");
  EXPECT_EQ(RowsOf("abcd", 3), "a10 b10 c10 d10 ");
  EXPECT_EQ(RowsOf("ab|cd", 44), "abcd44 ");
  EXPECT_EQ(RowsOf("ab|cd", 43), "ab20 cd20- ");
  EXPECT_EQ(RowsOf("ab|cd", 43, false), "abc34 d10 ");
  // What is left of a group that fills a row shares its last one with no other.
  EXPECT_EQ(RowsOf("a|bcde|fg", 30), "a10 bcd30- e10 fg20- ");
  EXPECT_EQ(RowsOf("ab!cd", 100), "ab20 cd20 ");
  EXPECT_EQ(RowsOf("", 100), "");
}

TEST(BarRowsTest, TheFirstItemIsCutOnlyWhereThatIsAllowed) {
  const BarRowItem item{.length = 10};
  for (const auto& [available, cutsFirst, end] :
       {std::tuple(10, true, 1), {9, true, 0}, {9, false, 1}})
    EXPECT_EQ(BreakIntoRows({&item, 1}, {.available = available, .cutsFirst = cutsFirst})[0].end,
              end);
}

class RowsTest : public BarsTest {
 protected:
  void SetUp() override {
    BarsTest::SetUp();
    bar = AddBar("Standard");
    bar->SetAllowQuickCustomizing(false);  // the mark stands only for what has no room
    for (int i = 0; i < 9; ++i) buttons.push_back(Add(bar, "Button " + std::to_string(i)));
    bar->ItemLinks()->Item(4)->SetBeginGroup(true);
  }
  TRect Place(int button) {
    return buttons[static_cast<std::size_t>(button)]->GetLink(0)->ItemRect();
  }
  TdxBar* bar = nullptr;
  std::vector<TdxBarButton*> buttons;
};

TEST_F(RowsTest, AMultiLineBarWrapsAndItsDockGrows) {
  const int height = bar->Control()->Height();
  EXPECT_TRUE(Place(8).IsEmpty());
  bar->SetMultiLine(true);
  EXPECT_FALSE(Place(8).IsEmpty());
  EXPECT_FALSE(bar->Control()->HasMark());
  EXPECT_EQ(Place(4).Left, 0);
  EXPECT_EQ(Place(4).Top, Place(0).Bottom + bar->Control()->GetBorderWidth());
  EXPECT_GT(bar->Control()->Height(), height);
  EXPECT_EQ(manager->Bars()->EdgeDock(dsTop)->Height(), bar->Control()->Height());
  EXPECT_TRUE(MatchesPicture(Picture(form), "ui/bars/toolbars/rows.png"));
  form->SetWidth(1200);
  EXPECT_EQ(bar->Control()->Height(), height);
}

TEST_F(RowsTest, AtTheSideItsRowsAreColumns) {
  bar->SetMultiLine(true);
  bar->SetRotateWhenVertical(false);
  bar->SetDockingStyle(dsLeft);
  form->SetHeight(180);
  EXPECT_GT(Place(0).Left, Place(8).Right - 1);
  EXPECT_EQ(Place(4).Top, 0);
  EXPECT_LE(Place(8).Bottom, bar->Control()->ClientHeight());
}

TEST_F(RowsTest, AlignedItemsTakeTheRestOfTheBar) {
  while (buttons.size() > 3) {
    Free(buttons.back());
    buttons.pop_back();
  }
  bar->SetWholeRow(true);
  const int width = bar->Control()->ClientWidth();
  const int natural = Place(2).Width();
  buttons[2]->SetAlign(TdxBarItemAlign::iaRight);
  EXPECT_EQ(Place(2).Right, width);
  EXPECT_EQ(Place(2).Width(), natural);
  buttons[2]->SetAlign(TdxBarItemAlign::iaCenter);
  EXPECT_NEAR(Place(2).Left - Place(1).Right, width - Place(2).Right, 1);
  buttons[2]->SetAlign(TdxBarItemAlign::iaClient);
  EXPECT_EQ(Place(2).Left, Place(1).Right);
  EXPECT_EQ(Place(2).Right, width);
  // What stands behind it has no room.
  buttons[1]->SetAlign(TdxBarItemAlign::iaRight);
  EXPECT_TRUE(Place(2).IsEmpty());
  EXPECT_TRUE(bar->Control()->HasMark());
}

TEST_F(RowsTest, BarsUseTheRestOfTheirRow) {
  while (buttons.size() > 2) {
    Free(buttons.back());
    buttons.pop_back();
  }
  TdxBar* other = manager->Bars()->Add();
  Add(other, "Other");
  other->SetDockedLeft(250);
  other->SetDockingStyle(dsTop);
  other->SetVisible(true);
  ASSERT_EQ(other->Control()->Left(), 250);
  bar->SetUseRestSpace(true);
  EXPECT_EQ(bar->Control()->Width(), 250);
  bar->SetUseRestSpace(false);
  manager->SetAutoAlignBars(true);
  EXPECT_EQ(other->Control()->Left(), bar->Control()->Width());
  other->SetUseRestSpace(true);
  EXPECT_EQ(other->Control()->BoundsRect().Right, form->ClientWidth());
}

}  // namespace
