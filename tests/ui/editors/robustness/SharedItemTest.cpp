
#include "EditorsTest.h"
#include "Seeds.h"
#include "TEditDiary.h"
#include "TStrings.h"
#include "TcxComboBox.h"
#include "TcxCustomEditListBox.h"
#include "TcxEditRepository.h"
#include "TcxInplaceEditList.h"

namespace {

class TSharedList : public TcxEditRepositoryItem {
  CLASS(TSharedList, TcxEditRepositoryItem)
 public:
  ClassRef<TcxCustomEditProperties> GetPropertiesClass() override {
    return TcxComboBoxProperties::Class();
  }
  TcxComboBoxProperties* List() const { return static_cast<TcxComboBoxProperties*>(Properties()); }
};

// Several editors that follow the same settings, while people use them and the program changes and
// frees both, at any time and in any event.
class SharedItemTest : public EditorsTest, public testing::WithParamInterface<unsigned> {
 protected:
  void MakeItem(ObjectLink<TSharedList>& item) {
    item = New<TSharedList>(owner.get());
    for (const char* text : {"alfa", "beta", "bravo", "c"}) item->List()->Items()->Add(text);
    item->List()->OnChange = TNotifyEvent::Of<&TEditDiary::Change>(diary.get());
    item->List()->OnEditValueChanged = TNotifyEvent::Of<&TEditDiary::ValueChanged>(diary.get());
    item->List()->OnValidate = TcxEditValidateEvent::Of<&TEditDiary::Validate>(diary.get());
    item->List()->OnInitPopup = TNotifyEvent::Of<&TEditDiary::Init>(diary.get());
    item->List()->OnPopup = TNotifyEvent::Of<&TEditDiary::Popup>(diary.get());
    item->List()->OnCloseUp = TNotifyEvent::Of<&TEditDiary::CloseUp>(diary.get());
  }
  void MakeEdit(int index) {
    edits[index] = New<TcxComboBox>(form);
    edits[index]->SetBounds(20, 20 + 30 * index, 120, 21);
    edits[index]->SetParent(form);
    diary->Follow(edits[index].Get());
  }
  void DoAsProgram();
  void DoAsUser();

  Dice random{GetParam()};
  std::string log;
  TForm* form = nullptr;
  const Owned<TEditDiary> diary = MakeOwned<TEditDiary>();
  const Owned<TComponent> owner = MakeOwned<TComponent>(nullptr);
  ObjectLink<TSharedList> items[2];
  ObjectLink<TcxComboBox> edits[3];
};

void SharedItemTest::DoAsProgram() {
  ObjectLink<TSharedList>& item = items[random(2)];
  const int index = random(3);
  const int deed = random(16);
  log += "p" + std::to_string(deed) + " ";
  if (!item) MakeItem(item);
  if (!edits[index]) MakeEdit(index);
  TcxComboBox* edit = edits[index].Get();
  TSharedList* shared = item.Get();
  TcxComboBoxProperties* list = shared->List();
  switch (deed) {
    case 0:
      return list->Items()->Clear();
    case 1:
      list->Items()->Add("beta" + std::to_string(random(9)));
      return;
    case 2:
      if (list->Items()->Count() > 0) list->Items()->Delete(random(list->Items()->Count()));
      return;
    case 3:
      return list->SetSorted(!list->Sorted());
    case 4:
      return list->SetDropDownListStyle(static_cast<TcxEditDropDownListStyle>(random(3)));
    case 5:
      return edit->SetRepositoryItem(nullptr);
    case 6:
      return Free(shared);
    case 7:
      return Free(edit);
    case 8:
      return edit->SetDroppedDown(random(2));
    case 9:
      return edit->SetItemIndex(random(6) - 1);
    case 10:
      return edit->SetEditValue(random(2) ? Variant("beta") : Variant());
    case 11:
      list->SetDropDownSizeable(random(2));
      return list->SetDropDownRows(random(5));
    case 12:
      list->ImmediatePost = random(2);
      list->ImmediateUpdateText = random(2);
      return;
    default:
      return edit->SetRepositoryItem(shared);
  }
}

void SharedItemTest::DoAsUser() {
  TcxComboBox* edit = edits[random(3)].Get();
  if (!edit) return;
  const int where = random(9);
  display().Advance(1000);
  if (where < 3) {
    log += "click ";
    return ClickAt(edit, where > 0 ? 112 : 20, 10);
  }
  if (where < 5 && edit->DroppedDown()) {
    log += "item ";
    return ClickAt(edit->LookupData()->List(), 5, random(80));
  }
  const char* const keys[] = {"b",    "a",     "x",      "<down>", "<up>",   "<pgdn>",
                              "<f4>", "<esc>", "<back>", "<tab>",  "<enter>"};
  const char* const key = keys[random(std::size(keys))];
  log += key;
  Press(key);
}

TEST_P(SharedItemTest, ChangesWhileItIsInUse) {
  expectErrors = true;  // what is no item is refused
  form = MakeForm(400, 300);
  bool isInside = false;
  diary->then = [&](const std::string& event) {
    if (isInside || random(12)) return;
    const ScopedValue inside(isInside, true);
    log += "(" + event + ": ";
    DoAsProgram();
    log += ")";
  };
  for (int round = 0; round < 60; ++round) {
    log.clear();
    for (int step = 0; step < 60; ++step) {
      random(2) ? DoAsProgram() : DoAsUser();
      if (random(2)) Application()->ProcessMessages();
      for (const auto& edit : edits) {
        if (!edit) continue;
        const int count = edit->ActiveProperties()->LookupItems()->Count();
        ASSERT_LT(edit->ItemIndex(), count) << log;
        ASSERT_TRUE(!edit->DroppedDown() || edit->LookupData()->List()->Count() == count) << log;
      }
    }
  }
}

INSTANTIATE_TEST_SUITE_P(Seeds, SharedItemTest, Seeds(1));

}  // namespace
