#include "InOneUpdate.h"
#include "TComboBox.h"
#include "TListBox.h"
#include "TcxComboBox.h"
#include "TcxImageComboBox.h"
#include "TcxRadioGroup.h"
#include "TdxBarCombo.h"
#include "TdxBarListItem.h"
#include "WrittenFormTest.h"

class ListsFilledAnewTest : public WrittenFormTest {
 protected:
  void MakeLists() {
    MakeWindow(R"(
Form: TForm { ClientWidth = 600  ClientHeight = 400
  Bars: TdxBarManager {
    Tools: TdxBar { DockingStyle = dsTop  Visible = True  ItemLinks = < { ItemName = "BarFixed" } { ItemName = "BarFree" } { ItemName = "BarList" } > }
    BarFixed: TdxBarCombo { Category = 0  ShowEditor = False }
    BarFree: TdxBarCombo { Category = 0 }
    BarList: TdxBarListItem { Category = 0 }
  }
  Combo: TComboBox { Left = 10  Top = 60 }
  Fixed: TcxComboBox { Left = 10  Top = 90  Properties.DropDownListStyle = lsFixedList }
  Free: TcxComboBox { Left = 10  Top = 120 }
  Image: TcxImageComboBox { Left = 10  Top = 150 }
  List: TListBox { Left = 200  Top = 60 }
  Group: TcxRadioGroup { Left = 350  Top = 60  Width = 100  Height = 100 }
})");
  }
  template <class T>
  static TStrings* ItemsOf(T* list) {
    if constexpr (requires { list->Properties(); })
      return list->Properties()->Items();
    else
      return list->Items();
  }
  // A program that fills a list in one update chooses the first entry where none is chosen now.
  template <class T, class Items, class Add>
  void Fill(T* list, Items* items, Add add) {
    const auto fill = [&](const std::string& letters) {
      InOneUpdate(items, [&] {
        items->Clear();
        EXPECT_EQ(list->ItemIndex(), -1) << list->Name();
        for (const char letter : letters) add(std::string(1, letter));
        if (list->ItemIndex() < 0) list->SetItemIndex(0);
      });
    };
    fill("abc");
    EXPECT_EQ(list->ItemIndex(), 0) << list->Name();
    list->SetItemIndex(1);
    fill("pqr");
    EXPECT_EQ(list->ItemIndex(), 0) << list->Name();
  }
  template <class T>
  void FillTexts(const char* name) {
    T* const list = Part<T>(name);
    TStrings* const items = ItemsOf(list);
    Fill(list, items, [&](const std::string& text) { items->Add(text); });
  }
  // Customers with their numbers: two have the same name.
  template <class T>
  void ReadCustomersAgain(const char* name) {
    T* const list = Part<T>(name);
    TStrings* const items = ItemsOf(list);
    const auto read = [](TStrings* into, const std::string& numbers) {
      into->Clear();
      for (const char number : numbers)
        into->AddObject(number == '2' || number == '3' ? "Smith" : "Customer " + std::string(1, number),
                        NumberAsObject(number - '0'));
    };
    using Change = std::function<void()>;
    const std::pair<const char*, Change> changes[] = {
        {"read again", [&] {
           const auto customers = MakeOwned<TStringList>();
           read(customers.get(), "91235");
           items->Assign(customers.get());
         }},
        {"in another order", [&] {
           const auto customers = MakeOwned<TStringList>();
           read(customers.get(), "1325");
           items->Assign(customers.get());
         }},
        {"a third one comes", [&] {
           InOneUpdate(items, [&] { items->InsertObject(0, "Smith", NumberAsObject(4)); });
         }},
        {"moved", [&] { items->Move(1, 2); }},
        {"exchanged", [&] { InOneUpdate(items, [&] { items->Exchange(1, 2); }); }}};
    for (const auto& [change, run] : changes)
      for (const int chosen : {1, 2}) {
        read(items, "1235");
        list->SetItemIndex(chosen);
        run();
        ASSERT_GE(list->ItemIndex(), 0) << name << ", " << change;
        EXPECT_EQ(ObjectAsNumber(items->GetObject(list->ItemIndex())), chosen + 1)
            << name << ", " << change;
      }
  }
};

TEST_F(ListsFilledAnewTest, ChosenCustomersAreNotTakenForTheirNamesakes) {
  MakeLists();
  for (const bool shown : {false, true}) {
    if (shown) window->Show();
    ReadCustomersAgain<TdxBarCombo>("BarFixed");
    ReadCustomersAgain<TdxBarCombo>("BarFree");
    ReadCustomersAgain<TdxBarListItem>("BarList");
    ReadCustomersAgain<TComboBox>("Combo");
    ReadCustomersAgain<TcxComboBox>("Fixed");
    ReadCustomersAgain<TcxComboBox>("Free");
    ReadCustomersAgain<TListBox>("List");
  }
}

TEST_F(ListsFilledAnewTest, ChooseTheFirstWhereNoneIsChosen) {
  MakeLists();
  for (const bool shown : {false, true}) {
    if (shown) window->Show();
    FillTexts<TdxBarCombo>("BarFixed");
    FillTexts<TdxBarCombo>("BarFree");
    FillTexts<TdxBarListItem>("BarList");
    FillTexts<TComboBox>("Combo");
    FillTexts<TcxComboBox>("Fixed");
    FillTexts<TcxComboBox>("Free");
    FillTexts<TListBox>("List");
    auto* const image = Part<TcxImageComboBox>("Image");
    Fill(image, image->Properties()->Items(), [&](const std::string& text) {
      auto* item = static_cast<TcxImageComboBoxItem*>(image->Properties()->Items()->Add());
      item->SetDescription(text);
      item->SetValue(text);
    });
    auto* const group = Part<TcxRadioGroup>("Group");
    Fill(group, group->Properties()->Items(),
         [&](const std::string& text) { group->Properties()->Items()->Add()->SetCaption(text); });
  }
}
