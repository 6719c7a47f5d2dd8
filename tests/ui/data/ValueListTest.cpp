#include "ControllerFixture.h"
#include "TcxDataFilterValueList.h"

namespace {

class ValueListTest : public ControllerTest {
 protected:
  std::string Shown(const TcxFilterValueList& list) {
    std::string text;
    for (int i = 0; i < list.Count(); ++i) text += list.Item(i).ItemText + "|";
    return text;
  }
};

TEST_F(ValueListTest, OffersEachValueOnceInOrder) {
  Fill("b5 a2 b9 c2 d5");
  TcxDataFilterValueList list(data->Filter());
  list.Load(1);
  EXPECT_EQ(Shown(list), "(All)|(Custom...)|2|5|9|");
  data->SetValue(0, 1, Variant::Null());
  list.Load(1);
  EXPECT_EQ(Shown(list), "(All)|(Custom...)|(Blanks)|(NonBlanks)|2|5|9|");
  data->Filter().MaxValueListCount = 4;  // 9 comes before 5; what is not a value takes no room
  list.Load(1);
  EXPECT_EQ(Shown(list), "(All)|(Custom...)|(Blanks)|(NonBlanks)|2|9|");

  TcxFilterCriteriaItem* condition =
      data->Filter().AddItem(nullptr, data->GetItem(1), ckNotEqual, "", Variant::Null());
  data->Filter().SetActive(true);
  data->Filter().MaxValueListCount = 0;
  list.Load(1, true, true);
  EXPECT_EQ(Shown(list), "(All)|(Custom...)|(NonBlanks)|2|5|9|");
  EXPECT_EQ(list.GetIndexByCriteriaItem(condition), 2);
  condition->SetValue(3);
  EXPECT_EQ(list.GetIndexByCriteriaItem(condition), 1);
  condition->SetOperatorKind(ckEqual);
  condition->SetValue(5);
  condition->SetDisplayValue("5");
  EXPECT_EQ(list.GetIndexByCriteriaItem(condition), 4);
  EXPECT_EQ(list.GetIndexByCriteriaItem(nullptr), 0);
}

TEST_F(ValueListTest, RecentValuesStandAbove) {
  TcxFilterValueList list(data->Filter());
  list.Add(vkAll, Variant::Null(), "all");
  for (const int value : {9, 2, 5, 2}) list.Add(vkValue, value, std::to_string(value));
  list.Add(vkRecent, 7, "r7");
  list.Add(vkRecent, 8, "r8");
  EXPECT_EQ(Shown(list), "r7|r8||all|2|5|9|");
  list.Add(vkValue, 1, "1", true);
  EXPECT_EQ(list.FindValueIndex(1), 7);
  EXPECT_EQ(list.FindValueIndex(8), 1);
  EXPECT_EQ(list.FindValueIndex(3), -1);
}

}  // namespace
