#include <set>

#include "Clipboard.h"
#include "ExtendedEditorsTest.h"
#include "PolarityImages.h"
#include "RandomEditsTest.h"
#include "Seeds.h"
#include "TStrings.h"
#include "TcxCheckListBox.h"
#include "TcxCustomEditListBox.h"
#include "TcxImageComboBox.h"
#include "TcxImageComboBoxView.h"
#include "TcxMRUEdit.h"
#include "Text.h"

namespace {

constexpr int kRounds = 60;

// Anything that hands can do, in any order.
class RandomListsTest : public RandomEditsTest<ExtendedEditorsTest> {
 protected:
  void Act(TcxCustomComboBox* edit, std::string& log) {
    const std::string act =
        AnyOf({"v",    "h",      "l",       "e",     "x",    "<back>",  "<del>", "<down>",
               "<up>", "<pgdn>", "<home>",  "<end>", "<f4>", "<enter>", "<esc>", "<left>",
               "<^a>", "<^v>",   "<%down>", "wheel", "item", "arrow",   "double"});
    log += act;
    if (act == "<^v>") SetClipboardText(random(2) ? "horizontal" : "other");
    display().Advance(1000);
    if (act == "wheel") {
      display().MoveMouse(Middle(edit));
      display().Wheel(random(2) ? 120 : -120);
      Application()->ProcessMessages();
    } else if (act == "item") {
      if (edit->DroppedDown()) ClickAt(edit->LookupData()->List(), 5, 5 + random(5) * 18);
    } else if (act == "arrow") {
      ClickAt(edit, 112, 10);
    } else if (act == "double") {
      display().DoubleClick(edit->ClientToScreen({30, 10}));
      Application()->ProcessMessages();
    } else {
      Press(act);
    }
  }
};

TEST_P(RandomListsTest, APicturedValueIsItsItems) {
  auto* edit = Add<TcxImageComboBox>();
  TcxImageComboBoxProperties* properties = edit->Properties();
  properties->SetImages(MakePolarityImages(form, 16));
  properties->SetDefaultDescription("None");
  // Two look the same but for their pictures, and one has no value.
  for (const char* text : {"Vertical", "Horizontal", "Left", "Left", "Void"}) {
    TcxImageComboBoxItem* item = properties->Items()->Add();
    item->SetDescription(text);
    if (item->Index() < 4) item->SetValue(item->Index() + 1);
  }
  const auto& info = *static_cast<TcxImageComboBoxViewInfo*>(edit->ViewInfo());
  for (int round = 0; round < kRounds; ++round) {
    properties->ImmediateDropDown = random(2);
    properties->ImmediatePost = random(2);
    properties->ImmediateUpdateText = random(2);
    properties->Revertable = random(2);
    properties->SetShowDescriptions(random(3) != 0);
    properties->SetMultiLineText(random(2));
    properties->PostPopupValueOnTab = random(2);
    if (random(3) == 0) edit->SetEditValue(random(2) ? 77 : 1 + random(4));
    const Variant before = edit->EditValue();
    std::string log = "from " + before.ToText() + " ";
    edit->SetFocus();
    for (int step = random(14); step >= 0; --step) {
      Act(edit, log);
      const int index = edit->ItemIndex();
      const auto shown = properties->GetItemDisplayInfo(index, false);
      ASSERT_EQ(info.Text, shown.text) << log;
      ASSERT_EQ(info.ImageIndex, shown.imageIndex) << log;
    }
    Press("<tab>");
    ASSERT_TRUE(other->Focused()) << log;
    const int index = edit->ItemIndex();
    const Variant value = edit->EditValue();
    ASSERT_TRUE(index < 0 ? Variant::Same(value, before)
                          : Variant::Same(value, properties->Items()->Items(index)->Value()))
        << log << " gives " << value.ToText() << " with item " << index;
  }
}

TEST_P(RandomListsTest, WhatWasEnteredLastIsRememberedFirst) {
  auto* edit = Add<TcxMRUEdit>();
  TcxMRUEditProperties* properties = edit->Properties();
  for (int round = 0; round < kRounds; ++round) {
    properties->ImmediateDropDown = random(2);
    properties->ImmediatePost = random(2);
    properties->ImmediateUpdateText = random(2);
    properties->Revertable = random(2);
    properties->SetMaxItemCount(random(5));
    std::string log = "from '" + edit->Text() + "' ";
    edit->SetFocus();
    diary->Taken();
    for (int step = random(14); step >= 0; --step) Act(edit, log);
    const bool wasEntered = edit->ModifiedAfterEnter() && !edit->Text().empty();
    Press("<tab>");
    ASSERT_TRUE(other->Focused()) << log;
    ASSERT_EQ(edit->EditValue().ToText(), edit->Text()) << log;
    const TStrings* items = properties->LookupItems();
    if (properties->MaxItemCount() > 0) {
      ASSERT_LE(items->Count(), properties->MaxItemCount()) << log;
    }
    if (wasEntered) {
      ASSERT_TRUE(AnsiSameText(items->Get(0), edit->Text())) << log;
    }
    for (int i = 0; i < items->Count(); ++i) {
      ASSERT_FALSE(items->Get(i).empty()) << log;
      ASSERT_EQ(items->IndexOf(items->Get(i)), i) << log;
    }
  }
}

TEST_P(RandomListsTest, WhatIsShownFollowsEveryChangeOfTheItems) {
  auto* combo = Add<TcxImageComboBox>();
  combo->SetEditValue(3);
  TcxImageComboBoxItems* const values = combo->Properties()->Items();
  auto* checks = New<TcxCheckListBox>(form);
  checks->SetParent(form);
  checks->SetEditValueFormat(cvfCaptions);
  checks->SetEditValue(";1:31:5");  // items "3" and "5"
  TcxCheckListBoxItems* const texts = checks->Items();
  for (int step = 0; step < 40 * kRounds; ++step) {
    const int act = random(9);
    const int at = random(std::max(values->Count(), 1));
    const int to = random(std::max(values->Count(), 1));
    const int number = random(8);
    const bool together = random(4) == 0;
    for (TcxCaptionItems* items :
         {static_cast<TcxCaptionItems*>(values), static_cast<TcxCaptionItems*>(texts)}) {
      if (together) items->BeginUpdate();
      if (act < 3 || items->Count() == 0) items->Add();
      if (act == 3) items->Insert(at);
      if (act == 4 || items->Count() > 12) items->Delete(at);
      if (act == 5) items->Item(at)->SetIndex(to);
      if (act == 6 && at > 5) items->Clear();
    }
    if (const int last = values->Count() - 1; last >= 0) {
      const int changed = act < 3 || at > last ? last : at;
      values->Items(changed)->SetValue(number);
      values->Items(changed)->SetDescription("#" + std::to_string(number));
      texts->Items(changed)->SetText(std::to_string(number));
    }
    int first = 0;
    while (first < values->Count() && !(values->Items(first)->Value() == Variant(3))) ++first;
    ASSERT_EQ(combo->Properties()->IndexOfValue(3), first < values->Count() ? first : -1) << step;
    if (together) values->EndUpdate(), texts->EndUpdate();
    ASSERT_EQ(combo->Text(), first < values->Count() ? "#3" : "") << step;
    TcxCheckStates states;
    DecodeCheckStates(checks->EditValue(), *texts, cvfCaptions, states);
    ASSERT_EQ(checks->InnerListBox()->Items()->Count(), texts->Count());
    std::multiset<std::string> ticked, meant;  // of two with one name the value can't say which
    for (int i = 0; i < texts->Count(); ++i) {
      const std::string& text = texts->Items(i)->Text();
      ASSERT_EQ(checks->InnerListBox()->Items()->Get(i), text) << step;
      if (texts->Items(i)->Checked()) ticked.insert(text);
      if (states[static_cast<std::size_t>(i)] == cbsChecked) meant.insert(text);
    }
    ASSERT_EQ(ticked, meant) << step;
  }
}

INSTANTIATE_TEST_SUITE_P(Seeds, RandomListsTest, Seeds(1));

}  // namespace
