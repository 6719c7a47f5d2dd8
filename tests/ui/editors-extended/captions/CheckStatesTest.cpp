#include "CheckStates.h"

#include <gmock/gmock.h>

#include "TcxCaptionItems.h"

namespace {

using testing::ElementsAre;

class Captions : public IcxCaptionList {
 public:
  Captions(std::initializer_list<std::string> captions) : captions_(captions) {}
  explicit Captions(std::size_t count) : captions_(count) {}
  std::string GetCaption(int index) override {
    return captions_.at(static_cast<std::size_t>(index));
  }
  int GetCount() override { return static_cast<int>(captions_.size()); }

 private:
  std::vector<std::string> captions_;
};

// "-" unchecked, "x" checked, "?" grayed.
TcxCheckStates States(std::string_view marks) {
  TcxCheckStates states;
  for (char c : marks)
    states.push_back(c == 'x' ? cbsChecked : c == '?' ? cbsGrayed : cbsUnchecked);
  return states;
}
std::string Marks(const TcxCheckStates& states) {
  std::string marks;
  for (TcxCheckBoxState state : states) marks += "-x?"[state];
  return marks;
}

TEST(CheckStates, GoRoundInEachFormat) {
  Captions captions{"A", "b;2:c", "", "D"};
  struct Case {
    TcxCheckStatesValueFormat format;
    const char* marks;
    Variant value;
  };
  const Case cases[] = {
      {cvfCaptions, "x?--", "5:b;2:c;1:A"},
      {cvfCaptions, "--x-", ";0:"},
      {cvfCaptions, "----", ""},
      {cvfIndices, "?x-?", "0,3;1"},
      {cvfIndices, "--x-", ";2"},
      {cvfIndices, "?---", "0"},
      {cvfInteger, "x-x-", std::int64_t{5}},
      {cvfStatesString, "-x?-", "0120"},
  };
  for (const Case& c : cases) {
    const Variant value = EncodeCheckStates(States(c.marks), captions, c.format);
    EXPECT_TRUE(Variant::Same(value, c.value)) << c.marks << " gives " << value.ToText();
    TcxCheckStates states;
    EXPECT_TRUE(DecodeCheckStates(value, captions, c.format, states));
    EXPECT_EQ(Marks(states), c.marks);
  }
}

TEST(CheckStates, ReadsWhatOthersWroteAndRefusesTheRest) {
  Captions captions{"a", "Red", "c"};
  struct Case {
    TcxCheckStatesValueFormat format;
    Variant value;
    const char* marks;  // null: malformed
  };
  const Case cases[] = {
      {cvfCaptions, "3:RED;1:A", "x?-"},
      {cvfCaptions, Variant::Null(), "---"},
      {cvfCaptions, "1:X", nullptr},
      {cvfCaptions, "3:Re", nullptr},
      {cvfCaptions, "3Red", nullptr},
      {cvfCaptions, "2147483647:Red", nullptr},
      {cvfCaptions, "99999999999999999999:Red", nullptr},
      {cvfCaptions, 5, nullptr},
      {cvfIndices, "1,2,", "-??"},
      {cvfIndices, "1;1", "-x-"},
      {cvfIndices, "1,,2", nullptr},
      {cvfIndices, "0,3", nullptr},
      {cvfIndices, "99999999999999999999", nullptr},
      {cvfInteger, "5", "x-x"},
      {cvfInteger, 2.0, "-x-"},
      {cvfInteger, "99999999999999999999", nullptr},
      {cvfInteger, "many", nullptr},
      {cvfInteger, 1e300, nullptr},
      {cvfStatesString, "21", "?x-"},
      {cvfStatesString, "21012", "?x-"},
      {cvfStatesString, "3", nullptr},
  };
  TcxCheckStates alike;
  Captions polish{"Polish", "polish"};
  EXPECT_TRUE(DecodeCheckStates(";6:polish", polish, cvfCaptions, alike));
  EXPECT_EQ(Marks(alike), "-x");
  for (const Case& c : cases) {
    TcxCheckStates states = States("xxxxx");
    EXPECT_EQ(DecodeCheckStates(c.value, captions, c.format, states), c.marks != nullptr)
        << c.value.ToText();
    EXPECT_EQ(Marks(states), c.marks ? c.marks : "---") << c.value.ToText();
  }
}

TEST(CheckStates, ANameThatHasGoneTakesNoOthersAlong) {
  Captions captions{"Anna", "Ben"};
  TcxCheckStates states;
  EXPECT_FALSE(DecodeCheckStates(";4:Anna4:Carl", captions, cvfCaptions, states));
  EXPECT_EQ(Marks(states), "x-");
}

TEST(CheckStates, AnIntegerHoldsTheFirst64) {
  Captions captions(70);
  TcxCheckStates states(70, cbsUnchecked);
  for (std::size_t i : {0, 63, 64, 69}) states[i] = cbsChecked;
  const Variant value = EncodeCheckStates(states, captions, cvfInteger);
  EXPECT_EQ(value.ToInt64(), std::numeric_limits<std::int64_t>::min() + 1);
  EXPECT_TRUE(DecodeCheckStates(value, captions, cvfInteger, states));
  EXPECT_EQ(std::ranges::count(states, cbsChecked), 2);
}

TEST(CaptionItems, StandInTheOrderOfTheirCaptions) {
  const auto items = MakeOwned<TcxCaptionItems>(nullptr, TcxCaptionItem::Class());
  const auto add = [&](const char* caption) {
    auto* item = static_cast<TcxCaptionItem*>(items->Add());
    item->SetCaption(caption);
    return item;
  };
  add("b");
  TcxCaptionItem* last = add("C");
  add("a");
  items->SetSorted(true);
  const auto captions = [&] {
    std::vector<std::string> list;
    for (int i = 0; i < items->GetCount(); ++i) list.push_back(items->GetCaption(i));
    return list;
  };
  EXPECT_THAT(captions(), ElementsAre("a", "b", "C"));
  last->SetCaption("Aa");
  EXPECT_THAT(captions(), ElementsAre("a", "Aa", "b"));
}

}  // namespace
