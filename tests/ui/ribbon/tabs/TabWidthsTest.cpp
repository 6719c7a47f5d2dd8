#include <gtest/gtest.h>

#include <numeric>
#include <random>
#include <vector>

#include "Seeds.h"
#include "TabWidths.h"

namespace {

// A caption of so many pixels; a context may make its tab wider than that.
TabWidth Tab(int text, int optimal = 0) {
  return {.text = text, .optimal = std::max(optimal, text + 27), .limit = 28};
}

std::vector<int> Widths(std::vector<TabWidth> tabs, int room) {
  FitTabWidths(tabs, room);
  std::vector<int> widths;
  for (const TabWidth& tab : tabs) widths.push_back(tab.width);
  return widths;
}

TEST(TabWidthsTest, NarrowerByTheSameThenTheWidestFirst) {
  const std::vector<TabWidth> tabs{Tab(30), Tab(60), Tab(40)};  // 211 pixels
  EXPECT_EQ(Widths(tabs, 211), (std::vector{57, 87, 67}));
  EXPECT_EQ(Widths(tabs, 210), (std::vector{57, 87, 66})) << "the last one gives way first";
  EXPECT_EQ(Widths(tabs, 160), (std::vector{40, 70, 50})) << "no caption is cut yet";
  EXPECT_EQ(Widths(tabs, 150), (std::vector{40, 60, 50}));
  EXPECT_EQ(Widths(tabs, 84), (std::vector{28, 28, 28}));
  std::vector<TabWidth> tooMany = tabs;
  EXPECT_FALSE(FitTabWidths(tooMany, 83).fits) << "it scrolls as soon as the limits do not fit";
}

class RandomTabsTest : public testing::TestWithParam<unsigned> {};

// The row is exactly as wide as its room, and nothing jumps while the room shrinks.
TEST_P(RandomTabsTest, EveryPixelLessIsOnePixelOfOneTab) {
  std::mt19937 random(GetParam());
  for (int row = 0; row < 200; ++row) {
    std::vector<TabWidth> tabs;
    for (int i = 0; i < 6; ++i) {
      const int text = static_cast<int>(random() % 90);
      tabs.push_back(Tab(text, random() % 5 == 0 ? text + 120 : 0));
    }
    int room = 0;
    for (const TabWidth& tab : tabs) room += tab.optimal;
    std::vector<int> former = Widths(tabs, room);
    for (--room; room >= 6 * 28; --room) {
      const std::vector<int> now = Widths(tabs, room);
      ASSERT_EQ(std::accumulate(now.begin(), now.end(), 0), room) << "row " << row;
      int changed = 0;
      for (std::size_t i = 0; i < now.size(); ++i) changed += now[i] != former[i];
      ASSERT_EQ(changed, 1) << "row " << row << ", " << room << " pixels";
      former = now;
    }
  }
}

INSTANTIATE_TEST_SUITE_P(Seeds, RandomTabsTest, Seeds(1));

}  // namespace
