#include "InOneUpdate.h"
#include "TComboBox.h"
#include "TCustomTreeView.h"
#include "TListBox.h"
#include "TPageControl.h"
#include "TStrings.h"
#include "TcxCheckListBox.h"
#include "TcxComboBox.h"
#include "TcxImageComboBox.h"
#include "TcxListBox.h"
#include "WrittenFormTest.h"

namespace {

// A list as programs see it.
struct List {
  std::function<void(int, const char*)> insert;
  std::function<void(int)> remove;
  std::function<void()> clear;
  std::function<void(int, const char*)> rename;
  std::function<void(int)> choose;
  std::function<std::string()> chosen;  // "-": none
  std::function<int()> count;
  std::function<void(const std::function<void()>&)> inOneUpdate;  // where it has such

  void Fill(std::initializer_list<const char*> texts) const {
    for (const char* text : texts) insert(count(), text);
  }
};

template <class T>
List WithStrings(T* list, TStrings* items) {
  return {[=](int index, const char* text) { items->Insert(index, text); },
          [=](int index) { items->Delete(index); },
          [=] { items->Clear(); },
          [=](int index, const char* text) { items->Put(index, text); },
          [=](int index) { list->SetItemIndex(index); },
          [=]() -> std::string {
            const int index = list->ItemIndex();
            return index < 0 ? "-" : items->Get(index);
          },
          [=] { return items->Count(); },
          [=](const auto& change) { InOneUpdate(items, change); }};
}

template <class T, class Items, class SetText, class Text>
List WithItems(T* list, Items* items, SetText setText, Text text) {
  return {[=](int index, const char* name) {
            setText(static_cast<decltype(items->Items(0))>(items->Insert(index)), name);
          },
          [=](int index) { items->Delete(index); },
          [=] { items->Clear(); },
          [=](int index, const char* name) { setText(items->Items(index), name); },
          [=](int index) { list->SetItemIndex(index); },
          [=]() -> std::string {
            const int index = list->ItemIndex();
            return index < 0 ? "-" : text(items->Items(index));
          },
          [=] { return items->Count(); },
          [=](const auto& change) { InOneUpdate(items, change); }};
}

List MakeList(TWinControl* control) {
  if (auto* list = Cast<TListBox>(control)) return WithStrings(list, list->Items());
  if (auto* list = Cast<TcxListBox>(control)) return WithStrings(list, list->Items());
  if (auto* combo = Cast<TComboBox>(control)) return WithStrings(combo, combo->Items());
  if (auto* image = Cast<TcxImageComboBox>(control))
    return WithItems(
        image, image->Properties()->Items(),
        [](TcxImageComboBoxItem* item, const char* name) {
          item->SetDescription(name);
          item->SetValue(name);
        },
        [](TcxImageComboBoxItem* item) { return item->Description(); });
  if (auto* combo = Cast<TcxComboBox>(control))
    return WithStrings(combo, combo->Properties()->Items());
  if (auto* checks = Cast<TcxCheckListBox>(control))
    return WithItems(
        checks, checks->Items(),
        [](TcxCheckListBoxItem* item, const char* name) { item->SetText(name); },
        [](TcxCheckListBoxItem* item) { return item->Text(); });
  auto* const tree = As<TTreeView>(control);
  TTreeNodes* const nodes = tree->Items();
  return {[=](int index, const char* text) {
            if (index < nodes->Count())
              nodes->Insert(nodes->Item(index), text);
            else
              nodes->Add(nullptr, text);
          },
          [=](int index) { nodes->Delete(nodes->Item(index)); },
          [=] { nodes->Clear(); },
          [=](int index, const char* text) { nodes->Item(index)->SetText(text); },
          [=](int index) { tree->SetSelected(nodes->Item(index)); },
          [=] { return tree->Selected() ? tree->Selected()->Text() : std::string("-"); },
          [=] { return nodes->Count(); },
          [](const auto& change) { change(); }};
}

class ListsByCodeTest : public WrittenFormTest, public testing::WithParamInterface<std::string> {
 protected:
  enum Place { NotYetShown, OnAPageNeverOpened, Shown, WithTheKeyboard };

  List Make(Place place) {
    Free(window);
    const std::string list = "List: " + GetParam() + " ";
    const bool isOnPage = place == OnAPageNeverOpened;
    MakeWindow("Form: TForm { Other: TListBox { Left = 200 } " + (isOnPage ? "" : list) +
               "Pages: TPageControl { Top = 100 First: TTabSheet { } Later: TTabSheet { " +
               (isOnPage ? list : "") + "} } }");
    if (place != NotYetShown) window->Show();
    if (place == WithTheKeyboard) Part<TWinControl>("List")->SetFocus();
    return MakeList(Part<TWinControl>("List"));
  }
};

TEST_P(ListsByCodeTest, TheChosenItemIsTheSameWhereverTheListIs) {
  // Its value is what was chosen or written.
  const bool hasValue = GetParam() == "TcxComboBox { }" || GetParam() == "TcxImageComboBox { }";
  const bool isTree = GetParam().starts_with("TTree");
  const std::tuple<const char*, std::function<void(const List&)>, const char*> pieces[] = {
      {"one in front", [](const List& list) { list.insert(0, "new"); }, "c"},
      {"one behind", [](const List& list) { list.insert(4, "new"); }, "c"},
      {"one before it goes", [](const List& list) { list.remove(0); }, "c"},
      {"one behind it goes", [](const List& list) { list.remove(3); }, "c"},
      {"renamed", [](const List& list) { list.rename(2, "z"); }, hasValue ? "-" : "z"},
      {"another renamed", [](const List& list) { list.rename(0, "z"); }, "c"},
      {"it goes", [](const List& list) { list.remove(2); }, isTree ? "d" : "-"},
      {"none chosen", [](const List& list) { list.choose(-1); }, "-"},
      {"cleared", [](const List& list) { list.clear(); }, "-"},
      {"filled anew, and chosen",
       [](const List& list) {
         list.clear();
         list.Fill({"x", "c", "y"});
         list.choose(1);
       },
       "c"}};
  for (const auto& [name, piece, expected] : pieces)
    for (const Place place : {NotYetShown, OnAPageNeverOpened, Shown, WithTheKeyboard})
      for (const bool inOneUpdate : {false, true}) {
        SCOPED_TRACE(testing::Message() << name << ", " << place << ", " << inOneUpdate);
        const List list = Make(place);
        list.Fill({"a", "b", "c", "d"});
        list.choose(2);
        EXPECT_EQ(list.chosen(), "c");
        const auto change = [&] {
          piece(list);
          EXPECT_EQ(list.chosen(), expected);
        };
        inOneUpdate ? list.inOneUpdate(change) : change();
        if (place == NotYetShown) window->Show();
        if (place == OnAPageNeverOpened)
          Part<TPageControl>("Pages")->SetActivePage(Part<TTabSheet>("Later"));
        Application()->ProcessMessages();
        EXPECT_EQ(list.chosen(), expected) << "then seen";
      }
}

INSTANTIATE_TEST_SUITE_P(
    Kinds, ListsByCodeTest,
    testing::Values("TListBox { }", "TcxListBox { }", "TComboBox { }", "TcxComboBox { }",
                    "TcxComboBox { Properties.DropDownListStyle = lsFixedList }",
                    "TcxImageComboBox { }", "TcxCheckListBox { }", "TTreeView { }"));

}  // namespace
