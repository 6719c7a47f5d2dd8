
#include "ExtendedEditorsTest.h"
#include "Seeds.h"
#include "TcxRadioGroup.h"
#include "TcxTextEdit.h"

namespace {

// Hands and a program change a group in any order; a list of items and a value say what it shows.
class RandomGroups : public ExtendedEditorsTest, public testing::WithParamInterface<unsigned> {
 protected:
  struct Item {
    int value;
    bool isEnabled = true;
  };
  int IndexOf(const std::optional<int>& value) const {
    for (std::size_t i = 0; value && i < items.size(); ++i)
      if (items[i].value == *value) return static_cast<int>(i);
    return -1;
  }
  std::vector<Item> items;
  Dice random_{GetParam()};
};

TEST_P(RandomGroups, ShowTheirValue) {
  for (int round = 0; round < 20; ++round) {
    auto* form = MakeForm(400, 300);
    auto* group = New<TcxRadioGroup>(form);
    group->SetBounds(10, 10, 300, 150);
    group->SetParent(form);
    auto* next = New<TcxTextEdit>(form);
    next->SetBounds(10, 200, 100, 21);
    next->SetParent(form);
    items.clear();
    std::optional<int> value;
    int made = 0;
    std::string log;
    for (int step = 0; step < 120; ++step) {
      TcxRadioGroupItems* list = group->Properties()->Items();
      const int count = static_cast<int>(items.size());
      const int at = count > 0 ? random_(items.size()) : -1;
      switch (random_(9)) {
        case 0:
        case 1: {
          const int place = random_(items.size() + 1);
          log += "add" + std::to_string(place);
          auto* item = list->Add();
          item->SetCaption("Item " + std::to_string(made));
          item->SetValue(made);
          item->SetIndex(place);
          items.insert(items.begin() + place, Item{made++});
          break;
        }
        case 2:
          if (at < 0) break;
          log += "delete" + std::to_string(at);
          list->Delete(at);
          items.erase(items.begin() + at);
          break;
        case 3:
          if (at < 0) break;
          log += "enable" + std::to_string(at);
          items[at].isEnabled = !items[at].isEnabled;
          list->Items(at)->SetEnabled(items[at].isEnabled);
          break;
        case 4:
          log += "columns";
          group->Properties()->SetColumns(1 + random_(4));
          break;
        case 5:
          if (at < 0) break;
          log += "value" + std::to_string(at);
          value = items[at].value;
          group->SetEditValue(*value);
          break;
        case 6:
          if (at < 0) break;
          log += "click" + std::to_string(at);
          Click(group->Buttons(at));
          if (items[at].isEnabled) value = items[at].value;
          break;
        case 7: {
          const char* keys[] = {"<up>", "<down>", "<left>", "<right>"};
          if (!group->Focused() || IndexOf(value) < 0) break;
          log += keys[random_(4)];
          Press(keys[random_(4)]);
          const int index = group->ItemIndex();
          ASSERT_GE(index, 0) << log;
          ASSERT_TRUE(items[index].isEnabled || items[index].value == *value) << log;
          value = items[index].value;
          break;
        }
        default:
          log += "next";
          next->SetFocus();
      }
      log += " ";
      ASSERT_EQ(group->ButtonCount(), static_cast<int>(items.size())) << log;
      ASSERT_EQ(group->ItemIndex(), IndexOf(value)) << log;
      ASSERT_EQ(group->EditValue().IsNull(), !value) << log;
      if (value) ASSERT_EQ(group->EditValue().ToInteger(), *value) << log;
      for (std::size_t i = 0; i < items.size(); ++i) {
        TcxCustomRadioGroupButton* button = group->Buttons(static_cast<int>(i));
        ASSERT_EQ(button->Caption(), "Item " + std::to_string(items[i].value)) << log;
        ASSERT_EQ(button->Enabled(), items[i].isEnabled) << log;
      }
    }
    Free(form);
  }
}

INSTANTIATE_TEST_SUITE_P(Seeds, RandomGroups, Seeds(1));

}  // namespace
