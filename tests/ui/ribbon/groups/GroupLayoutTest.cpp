#include <gtest/gtest.h>

#include <memory>
#include <random>

#include "MadeUpGroup.h"
#include "Seeds.h"

namespace {

// Large, small with its text, small.
MadeUpItem* Button(std::array<int, 4> widths) {
  auto* item = new MadeUpItem;
  item->widths = widths;
  return item;
}
MadeUpItem* Small(int width = 50) {
  return Button({0, width, 20, 0});
}
MadeUpItem* Large() {
  return Button({40, 50, 20, 0});
}

class GroupLayoutTest : public testing::Test, public MadeUpGroup {
 protected:
  MadeUpItem& Add(MadeUpItem* item) {
    owned_.emplace_back(item);
    items.push_back(item);
    return *item;
  }
  MadeUpItem& AddFramed(TdxBarButtonGroupPosition position) {
    MadeUpItem& item = Add(Small());
    item.inGroup = position;
    return item;
  }
  std::vector<TdxBarItemViewLevel> Levels() const {
    std::vector<TdxBarItemViewLevel> levels;
    for (const MadeUpItem* item : items) levels.push_back(item->level);
    return levels;
  }
  void PrepareReduction() {
    Arrange();
    calculator.PrepareReduction();
  }

 private:
  std::vector<std::unique_ptr<MadeUpItem>> owned_;
};

using Levels = std::vector<TdxBarItemViewLevel>;

TEST_F(GroupLayoutTest, RowsFillColumns) {
  for (int i = 0; i < 4; ++i) Add(Small(50 - i));
  Add(Large());
  Arrange();
  EXPECT_EQ(items[0]->bounds, (TRect{2, 0, 52, 20}));
  EXPECT_EQ(items[2]->bounds, (TRect{2, 40, 50, 60}));
  EXPECT_EQ(items[3]->bounds, (TRect{52, 0, 99, 20})) << "the fourth begins another column";
  EXPECT_EQ(items[4]->bounds, (TRect{99, 0, 139, 60}));
  EXPECT_EQ(size, (TSize{141, 60}));
}

TEST_F(GroupLayoutTest, NarrowContentIsCentred) {
  Arrange();
  EXPECT_EQ(size.cx, 30) << "an empty group";
  Add(Small(20));
  minWidth = 64;
  Arrange();
  EXPECT_EQ(items[0]->bounds.Left, 22);
  EXPECT_EQ(size.cx, 64);
}

TEST_F(GroupLayoutTest, ItemsAreAlignedInTheirColumn) {
  Add(Small(60));
  Add(Small(20)).align = TdxBarItemAlign::iaRight;
  Add(Small(20)).align = TdxBarItemAlign::iaClient;
  Arrange();
  EXPECT_EQ(items[1]->bounds, (TRect{42, 20, 62, 40}));
  EXPECT_EQ(items[2]->bounds, (TRect{2, 40, 62, 60}));
}

TEST_F(GroupLayoutTest, FramedButtonsStayInOneRowAndKeepTheirDistance) {
  Add(Small());
  AddFramed(bgpStart).position = ipContinuesRow;
  AddFramed(bgpMember);
  AddFramed(bgpMember);
  Add(Small()).position = ipContinuesRow;
  AddFramed(bgpMember);  // there is no frame that it could join
  AddFramed(bgpStart);
  Arrange();
  const TdxButtonGroupPlace places[] = {bgplNone, bgplFirst, bgplMiddle, bgplLast,
                                        bgplNone, bgplNone,  bgplSingle};
  for (std::size_t i = 0; i < std::size(places); ++i) EXPECT_EQ(items[i]->place, places[i]) << i;
  const int lefts[] = {2, 55, 75, 95, 118};
  for (std::size_t i = 0; i < std::size(lefts); ++i) {
    EXPECT_EQ(items[i]->bounds.Left, lefts[i]) << i;
    EXPECT_EQ(items[i]->row, 0) << i;
  }
  EXPECT_EQ(items[5]->row, 1);
}

TEST_F(GroupLayoutTest, FramedButtonsKeepTheirDistanceFromTheNextColumn) {
  AddFramed(bgpStart);
  Add(Small()).position = ipBeginsNewColumn;
  Arrange();
  EXPECT_EQ(items[1]->bounds.Left, items[0]->bounds.Right + 3);
  EXPECT_EQ(size.cx, 2 + 20 + 3 + 50 + 2);
}

TEST_F(GroupLayoutTest, SeparatorsMoveWithTheirGroup) {
  Add(Small());
  Add(Small()).beginsGroup = true;
  minWidth = 140;
  Arrange();
  ASSERT_EQ(separators.size(), 1u);
  EXPECT_EQ(separators[0], (TRect{66, 5, 74, 54}));
  EXPECT_EQ(items[1]->bounds.Left, 74);
}

TEST_F(GroupLayoutTest, DistributedRowsShareTheHeight) {
  Add(Small());
  Add(Small()).isDistributedAssigned = true;
  items[1]->distributed = true;
  Arrange();
  EXPECT_EQ(items[0]->bounds.Top, 60 - 2 * 26);
  EXPECT_EQ(items[1]->bounds.Top, 60 - 26);
  EXPECT_EQ(items[0]->rowCount, 2);
  EXPECT_TRUE(items[0]->distributed) << "the whole run follows";
  Add(Small());
  Arrange();
  EXPECT_EQ(items[0]->bounds.Top, 0);
}

// --- Giving way ---

TEST_F(GroupLayoutTest, LargeItemsStackTogether) {
  for (int i = 0; i < 3; ++i) Add(Large());
  PrepareReduction();
  EXPECT_TRUE(calculator.ReduceToLevel(ivlSmallIconWithText));
  EXPECT_EQ(Levels(), (::Levels{ivlSmallIconWithText, ivlSmallIconWithText, ivlSmallIconWithText}));
  EXPECT_EQ(size.cx, 54);
  EXPECT_FALSE(calculator.ReduceToLevel(ivlSmallIconWithText));
  EXPECT_TRUE(calculator.ReduceToLevel(ivlSmallIcon));
  EXPECT_EQ(size.cx, 30);
  EXPECT_FALSE(calculator.ReduceToLevel(ivlSmallIcon));
}

TEST_F(GroupLayoutTest, ItemsWithoutASmallerLookStayLarge) {
  Add(Large());
  Add(Button({40, 0, 0, 0}));
  Add(Large());
  PrepareReduction();
  EXPECT_FALSE(calculator.ReduceToLevel(ivlSmallIconWithText)) << "it would save no column";
  EXPECT_FALSE(calculator.ReduceToLevel(ivlSmallIcon));
  EXPECT_EQ(Levels(), (::Levels(3, ivlLargeIconWithText)));
}

TEST_F(GroupLayoutTest, OnlyTheWidestTextsOfAColumnGo) {
  Add(Small(80));
  Add(Button({0, 40, 0, 0}));
  Add(Small(30));
  Add(Button({0, 35, 0, 0}));
  PrepareReduction();
  EXPECT_TRUE(calculator.ReduceToLevel(ivlSmallIcon)) << "past the last column, which has no icon";
  EXPECT_EQ(Levels(), (::Levels{ivlSmallIcon, ivlSmallIconWithText, ivlSmallIconWithText,
                                ivlSmallIconWithText}));
  EXPECT_EQ(size.cx, 40 + 35 + 4);
}

TEST_F(GroupLayoutTest, ColumnsGoFirst) {
  auto* gallery = new MadeUpGallery;
  gallery->widths = {40, 60, 0, 0};
  Add(gallery);
  PrepareReduction();
  EXPECT_EQ(size.cx, 104);
  EXPECT_TRUE(calculator.NarrowMultiColumnItem());
  EXPECT_TRUE(calculator.NarrowMultiColumnItem());
  EXPECT_FALSE(calculator.NarrowMultiColumnItem()) << "three are left";
  EXPECT_EQ(size.cx, 64);
  EXPECT_TRUE(calculator.CollapseMultiColumnItem());
  EXPECT_FALSE(calculator.CollapseMultiColumnItem());
  EXPECT_EQ(size.cx, 44);
  Arrange();
  EXPECT_EQ(size.cx, 104) << "as wide as can be again";
}

class RandomGroupTest : public GroupLayoutTest, public testing::WithParamInterface<unsigned> {};

// Any group, with texts that need more room beside their icon than below it.
TEST_P(RandomGroupTest, NoStepMakesAGroupWider) {
  std::mt19937 random(GetParam());
  const auto oneIn = [&](unsigned count) { return random() % count == 0; };
  for (int round = 0; round < 500; ++round) {
    items.clear();
    for (unsigned count = 1 + random() % 8; count > 0; --count) {
      const int text = 10 + static_cast<int>(random() % 70);
      MadeUpItem& item = Add(Small(24 + text));
      if (oneIn(2)) item.widths[0] = std::max(40, text * 6 / 10 + 10);
      if (oneIn(3)) item.widths[2] = 0;
      if (oneIn(10)) item.position = ipBeginsNewColumn;
      if (oneIn(10)) item.position = ipContinuesRow;
      item.beginsGroup = oneIn(12);
    }
    PrepareReduction();
    int width = size.cx;
    for (const auto level : {ivlSmallIconWithText, ivlSmallIcon, ivlControlOnly}) {
      while (calculator.ReduceToLevel(level)) {
        ASSERT_LE(size.cx, width) << "round " << round;
        width = size.cx;
      }
      ASSERT_EQ(size.cx, width) << "a step that was taken back left something";
    }
  }
}

INSTANTIATE_TEST_SUITE_P(Seeds, RandomGroupTest, Seeds(1));

TEST_F(GroupLayoutTest, TextsStayWhereTheGroupGetsNoNarrower) {
  Add(Small(60));
  minWidth = 70;
  PrepareReduction();
  EXPECT_FALSE(calculator.ReduceToLevel(ivlSmallIcon));
  EXPECT_EQ(Levels(), (::Levels{ivlSmallIconWithText}));
}

}  // namespace
