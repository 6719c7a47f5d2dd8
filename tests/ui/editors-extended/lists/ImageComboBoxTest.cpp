#include "Clipboard.h"
#include "ExtendedEditorsTest.h"
#include "FormText.h"
#include "InOneUpdate.h"
#include "PolarityImages.h"
#include "ReferencePicture.h"
#include "TEditDiary.h"
#include "TcxCustomEditListBox.h"
#include "TcxEditRepository.h"
#include "TcxEditRepositoryItems.h"
#include "TcxImageComboBoxView.h"
#include "TcxInplaceEditList.h"

namespace {

class ImageComboBoxTest : public ExtendedEditorsTest {
 protected:
  void SetUp() override {
    ExtendedEditorsTest::SetUp();
    form = MakeForm(400, 300);
    images = MakePolarityImages(form, 16);
    Add(20, 60);  // to leave the first one
    combo = Add(20, 20);
  }
  TcxImageComboBox* Add(int x, int y) {
    auto* result = New<TcxImageComboBox>(form);
    result->SetBounds(x, y, 130, 21);
    result->SetParent(form);
    result->Properties()->SetImages(images);
    Fill(result->Properties());
    return result;
  }
  static void Fill(TcxCustomImageComboBoxProperties* properties) {
    int value = 0;
    for (const char* text : {"Vertical", "Horizontal", "Left", "Right"}) {
      TcxImageComboBoxItem* item = properties->Items()->Add();
      item->SetDescription(text);
      item->SetValue(++value);
    }
  }
  int ShownImage() { return static_cast<TcxImageComboBoxViewInfo*>(combo->ViewInfo())->ImageIndex; }
  std::string Shown() {
    return combo->ViewInfo()->Text + "/" + std::to_string(ShownImage()) + "/" +
           std::to_string(combo->ItemIndex());
  }

  const Owned<TEditDiary> diary = MakeOwned<TEditDiary>();
  TForm* form = nullptr;
  TImageList* images = nullptr;
  TcxImageComboBox* combo = nullptr;
};

TEST_F(ImageComboBoxTest, ShowsTheItemOfItsValue) {
  combo->Properties()->SetDefaultDescription("Unknown");
  EXPECT_EQ(Shown(), "Unknown/-1/-1");
  combo->SetEditValue(2);
  EXPECT_EQ(Shown(), "Horizontal/1/1");
  combo->SetEditValue("3");  // as a database may have it
  EXPECT_EQ(Shown(), "Left/2/2");
  combo->SetEditValue(99);
  EXPECT_EQ(Shown(), "Unknown/-1/-1");
  // It stays through changes and the user's visits, and is known once an item has it.
  combo->SetFocus();
  Press("<f4><down><esc><tab>");
  combo->Properties()->SetDropDownRows(3);
  EXPECT_TRUE(Variant::Same(combo->EditValue(), 99));
  combo->Properties()->Items()->Items(3)->SetValue(99);
  EXPECT_EQ(Shown(), "Right/3/3");

  combo->SetItemIndex(0);
  EXPECT_TRUE(Variant::Same(combo->EditValue(), 1));
  combo->SetItemIndex(-1);
  EXPECT_TRUE(combo->EditValue().IsNull());
}

TEST_F(ImageComboBoxTest, OfItemsWithoutValuesTheChosenOneIsShown) {
  TcxImageComboBoxItems* const items = combo->Properties()->Items();
  for (int i = 0; i < items->Count(); ++i) items->Items(i)->SetValue(Variant::Null());
  combo->SetFocus();
  Press("<f4><down><down><enter><tab>");
  EXPECT_EQ(Shown(), "Left/2/2");
  combo->SetItemIndex(1);
  EXPECT_EQ(Shown(), "Horizontal/1/1");
}

// Also where nothing has been chosen yet.
TEST_F(ImageComboBoxTest, WhatIsLitStaysSoInAListThatIsFilledAgain) {
  combo->SetFocus();
  Press("<f4><down><down><down>");
  InOneUpdate(combo->Properties()->Items(), [&] {
    combo->Properties()->Items()->Clear();
    Fill(combo->Properties());
  });
  Press("<enter>");
  EXPECT_EQ(Shown(), "Left/2/2");
}

// An order went to the customer of another country.
TEST_F(ImageComboBoxTest, AValueWhoseItemHasGoneIsNone) {
  diary->Follow(combo);
  TcxImageComboBoxItems* const items = combo->Properties()->Items();
  combo->SetEditValue(2);
  InOneUpdate(items, [&] {
    items->Clear();
    Fill(combo->Properties());
  });
  EXPECT_EQ(combo->EditValue(), Variant(2));
  diary->events.clear();
  items->Delete(1);
  EXPECT_TRUE(combo->EditValue().IsNull());
  EXPECT_EQ(diary->events, "change value ");
  // In a list that is filled item by item its own is still to come.
  for (const bool isCleared : {true, false}) {
    combo->SetEditValue(3);
    if (isCleared) items->Clear();
    while (items->Count() > 0) items->Delete(items->Count() - 1);
    EXPECT_TRUE(combo->EditValue().IsNull());
    diary->events.clear();
    Fill(combo->Properties());
    EXPECT_EQ(combo->EditValue(), Variant(3));
    EXPECT_EQ(Shown(), "Left/2/2");
    EXPECT_EQ(diary->events, isCleared ? "change " : "change value ");
  }
  // Esc doesn't bring back what isn't there.
  items->Delete(2);
  combo->SetFocus();
  Press("<down><esc>");
  EXPECT_TRUE(combo->EditValue().IsNull());
  // Nor does leaving the field where it has just been chosen.
  combo->SetEditValue(2);
  Press("<up>");
  items->Delete(0);
  Press("<tab>");
  EXPECT_EQ(Shown(), "/-1/-1");
  EXPECT_TRUE(combo->EditValue().IsNull());
  combo->SetEditValue(2);
  // What the program empties stays so.
  items->Clear();
  combo->SetItemIndex(-1);
  Fill(combo->Properties());
  EXPECT_TRUE(combo->EditValue().IsNull());
}

TEST_F(ImageComboBoxTest, AnEmptyTextEmptiesIt) {
  for (const bool isThere : {false, true}) {
    if (isThere) combo->SetFocus();
    combo->SetEditValue(2);
    combo->SetText("");
    EXPECT_TRUE(combo->EditValue().IsNull()) << isThere;
    EXPECT_EQ(Shown(), "/-1/-1") << isThere;
  }
  // Also of a value that no item has: a new record got it once the list was read again.
  combo->SetEditValue(99);
  combo->SetText("");
  EXPECT_TRUE(combo->EditValue().IsNull());
  // So does what it shows for none.
  combo->Properties()->SetDefaultDescription("Please choose");
  combo->SetEditValue(2);
  combo->SetText("Please choose");
  EXPECT_TRUE(combo->EditValue().IsNull());
  // Unless an item has none.
  combo->SetEditValue(2);
  combo->Properties()->Items()->Add()->SetValue(9);
  combo->SetText("");
  EXPECT_EQ(combo->EditValue(), Variant(9));
}

// Who goes from record to record by keys stays in it.
TEST_F(ImageComboBoxTest, ATextThatCodeSetsHasItsValue) {
  combo->SetFocus();
  combo->SetEditValue(2);
  combo->Properties()->Items()->Items(0)->SetDescription("LEFT");
  for (const auto& [text, value] :
       {std::pair{"Left", 3}, {"LEFT", 1}, {"Left", 3}, {"Horizontal", 2}, {"left", 1}}) {
    combo->SetText(text);
    EXPECT_EQ(combo->EditValue(), Variant(value));
  }
  // Items without values are told apart, too.
  for (int i = 0; i < 4; ++i) combo->Properties()->Items()->Items(i)->SetValue(Variant::Null());
  combo->SetText("Right");
  EXPECT_EQ(combo->ItemIndex(), 3);
}

TEST_F(ImageComboBoxTest, IsChosenByLettersKeysAndMouse) {
  diary->Follow(combo);
  combo->SetFocus();
  Press("h");
  EXPECT_TRUE(combo->DroppedDown());
  EXPECT_EQ(Shown(), "Horizontal/1/1");
  Press("<enter>");
  EXPECT_TRUE(Variant::Same(combo->EditValue(), 2));
  Press("<down>");
  EXPECT_TRUE(Variant::Same(combo->EditValue(), 3));
  Press("<f4>");
  const TRect row = combo->LookupData()->List()->ItemRect(3);
  ClickAt(combo->LookupData()->List(), 20, row.Top + 5);
  EXPECT_TRUE(Variant::Same(combo->EditValue(), 4));
  Press("<esc>");
  EXPECT_TRUE(combo->EditValue().IsNull());
  Press("x");  // no item begins so
  Press("<esc>");
  EXPECT_EQ(Shown(), "/-1/-1");
  Press("l<tab>");
  EXPECT_TRUE(Variant::Same(combo->EditValue(), 3));
  combo->SetFocus();
  Press("v<esc>");
  SetClipboardText("right");
  combo->PasteFromClipboard();
  EXPECT_EQ(Shown(), "Right/3/3");
  Press("<tab>");
  EXPECT_TRUE(Variant::Same(combo->EditValue(), 4));
}

// As a list of languages that is translated into the chosen one.
TEST_F(ImageComboBoxTest, AChoiceStaysWhenItsItemIsRenamed) {
  auto* items = combo->Properties()->Items();
  const auto rename = [&](const std::string& mark) {
    for (int i = 0; i < items->Count(); ++i)
      items->Items(i)->SetDescription(items->Items(i)->Description() + mark);
  };
  diary->Follow(combo);
  diary->then = [&](const std::string& event) {
    if (event.starts_with("value")) rename("*");
  };
  combo->SetFocus();
  Press("<f4><down><down><enter>");
  EXPECT_EQ(Shown(), "Horizontal*/1/1");
  EXPECT_TRUE(Variant::Same(combo->EditValue(), 2));
  diary->then = {};
  // By a timer, also amid a word: that goes on.
  rename("*");
  EXPECT_EQ(Shown(), "Horizontal**/1/1");
  Press("x");
  rename("*");
  EXPECT_EQ(Shown(), "Horizontal**/1/1");
  Press("<tab>");
  EXPECT_EQ(Shown(), "Horizontal***/1/1");
  EXPECT_TRUE(Variant::Same(combo->EditValue(), 2));
  // Found by a letter, and not taken yet.
  combo->SetFocus();
  Press("l");
  rename("*");
  Press("<tab>");
  EXPECT_EQ(Shown(), "Left****/2/2");
  EXPECT_TRUE(Variant::Same(combo->EditValue(), 3));
  // Lit in an open list.
  combo->SetFocus();
  Press("<f4><down>");
  items->Items(3)->SetDescription("Right (busy)");
  Press("<enter>");
  EXPECT_EQ(Shown(), "Right (busy)/3/3");
}

TEST_F(ImageComboBoxTest, PicturesAloneAreChosen) {
  combo->Properties()->SetShowDescriptions(false);
  for (int i = 0; i < 4; ++i) combo->Properties()->Items()->Items(i)->SetDescription("");
  diary->Follow(combo);
  combo->SetFocus();
  Press("v<esc>");
  EXPECT_EQ(Shown(), "/-1/-1");
  diary->Taken();
  Press("<down><down>");
  EXPECT_EQ(Shown(), "/1/1");
  EXPECT_NE(diary->Taken().find("change"), std::string::npos);
  Press("<tab>");
  EXPECT_TRUE(Variant::Same(combo->EditValue(), 2));
  const auto& info = *static_cast<TcxImageComboBoxViewInfo*>(combo->ViewInfo());
  EXPECT_NEAR(info.ImageRect.Left - info.ClientRect.Left,
              info.ClientRect.Right - info.ImageRect.Right, 1);
  // They tell values of one text apart.
  EXPECT_FALSE(combo->Properties()->CompareDisplayValues(1, 2));
  combo->Properties()->SetImages(nullptr);
  EXPECT_TRUE(combo->Properties()->CompareDisplayValues(1, 2));
}

TEST_F(ImageComboBoxTest, ItsImageListsMayGo) {
  combo->Properties()->SetLargeImages(images);
  const auto repository = MakeOwned<TcxEditRepository>(nullptr);
  auto* item = static_cast<TcxEditRepositoryImageComboBoxItem*>(
      repository->CreateItem(TcxEditRepositoryImageComboBoxItem::Class()));
  item->Properties()->SetImages(images);
  item->Properties()->SetLargeImages(images);
  item->Properties()->SetLargeImages(nullptr);
  Free(images);
  EXPECT_EQ(combo->Properties()->Images(), nullptr);
  EXPECT_EQ(combo->Properties()->LargeImages(), nullptr);
  EXPECT_EQ(item->Properties()->Images(), nullptr);
  Application()->ProcessMessages();
}

// Through a stored form, a shared definition, a cell and Null.
TEST_F(ImageComboBoxTest, AValueGoesRound) {
  constexpr std::string_view kForm = R"(Page: TForm {
  Pictures: TImageList {}
  Beam: TcxImageComboBox {
    EditValue = "H"
    Properties.Images = Pictures
    Properties.Items = < { Description = "Vertical"  ImageIndex = 0  Value = "V" } { Description = "Horizontal"  ImageIndex = 5  Value = "H" } >
  }
})";
  auto* page = New<TForm>(nullptr);
  ReadForm(kForm, page);
  auto* copy = New<TForm>(nullptr);
  ReadForm(DescribeForm(page), copy);
  auto* beam = static_cast<TcxImageComboBox*>(copy->FindComponent("Beam"));
  EXPECT_EQ(beam->ItemIndex(), 1);
  EXPECT_EQ(beam->Text(), "Horizontal");
  EXPECT_EQ(beam->Properties()->Items()->Items(1)->ImageIndex(), 5);
  EXPECT_EQ(beam->Properties()->Images(), copy->FindComponent("Pictures"));

  const auto repository = MakeOwned<TcxEditRepository>(nullptr);
  auto* item = static_cast<TcxEditRepositoryImageComboBoxItem*>(
      repository->CreateItem(TcxEditRepositoryImageComboBoxItem::Class()));
  item->SetProperties(beam->Properties());
  combo->SetEditValue("H");
  combo->SetRepositoryItem(item);
  EXPECT_EQ(combo->Text(), "Horizontal");
  combo->SetEditValue(Variant::Null());
  EXPECT_EQ(combo->Text(), "");
  combo->SetRepositoryItem(nullptr);

  const auto cells = MakeOwned<TcxInplaceEditList>(form);
  TcxCustomEdit* cell = cells->GetEditFor(item->Properties());
  cell->SetParent(form);
  cell->SetBounds(20, 100, 100, 20);
  cell->SetEditValue("V");
  TcxCustomEditData* data = nullptr;
  cell->ActivateByKey('h', data);
  Press("<enter>");
  EXPECT_TRUE(cell->Deactivate());
  Free(data);
  EXPECT_EQ(cell->EditValue().ToText(), "H");
  EXPECT_EQ(item->Properties()->GetDisplayText("H", false, true), "Horizontal");
  EXPECT_EQ(item->Properties()->GetDisplayText(Variant::Null(), false, true), "");
}

TEST_F(ImageComboBoxTest, AFormsTextChoosesByNameWhereItHasNoValue) {
  for (const char* chosen : {"Text = \"Horizontal\"", "EditValue = 2  Text = \"Formerly\""}) {
    auto* page = New<TForm>(nullptr);
    ReadForm(std::string("Page: TForm { Beam: TcxImageComboBox { ") + chosen + R"(
  Properties.Items = < { Description = "Vertical"  Value = 1 } { Description = "Horizontal"  Value = 2 } > } })",
             page);
    EXPECT_EQ(static_cast<TcxImageComboBox*>(page->FindComponent("Beam"))->EditValue(), Variant(2));
  }
}

TEST_F(ImageComboBoxTest, FiltersChooseItsValues) {
  const auto helper = FilterEditsController()->GetHelperClass(TcxImageComboBoxProperties::Class());
  const auto edit =
      Owned<TcxCustomEdit>(CreateFilterValueEdit(helper, combo->Properties(), nullptr));
  helper->ApplyFilterValue(edit.get(), combo->Properties(), 2);
  const auto chosen = helper->GetValueAndText(edit.get(), combo->Properties());
  EXPECT_TRUE(Variant::Same(chosen.value, 2));
  EXPECT_EQ(chosen.text, "Horizontal");
}

TEST_F(ImageComboBoxTest, MayGoWhenItsItemsGo) {
  combo->SetEditValue(2);
  diary->Follow(combo);
  diary->then = [&](const std::string&) { Free(combo); };
  combo->Properties()->Items()->Clear();
  EXPECT_FALSE(combo);

  // Those of a shared definition, too.
  combo = Add(20, 20);
  auto* item = New<TcxEditRepositoryImageComboBoxItem>(form);
  Fill(item->Properties());
  combo->SetRepositoryItem(item);
  combo->Properties()->Items()->Clear();
  combo->SetEditValue(2);
  diary->Follow(combo);
  Free(item);
  EXPECT_FALSE(combo);
}

TEST_F(ImageComboBoxTest, HandlersMayDoAnything) {
  expectErrors = true;
  for (const std::string name : {"editing", "click", "change", "value", "validate"}) {
    for (const std::string act : {"free", "form", "raise", "items"}) {
      for (const char* keys : {"<down><tab>", "h<enter><tab>", "<f4><down><enter><tab>"}) {
        if (name == "click" && *keys == 'h') continue;  // the item was found before Enter
        SCOPED_TRACE(name + " " + act + " " + keys);
        form = MakeForm(300, 100);
        images = MakePolarityImages(form, 16);
        Add(20, 60);
        combo = Add(20, 20);
        diary->Follow(combo);
        combo->OnClick = TNotifyEvent::Of<&TEditDiary::Click>(diary.get());
        combo->SetFocus();
        diary->TryHandler(
            name, act, combo, [&] { combo->Properties()->Items()->Clear(); }, [&] { Press(keys); });
        if (!combo) continue;
        combo->Properties()->Items()->Clear();
        Fill(combo->Properties());
        combo->SetEditValue(3);
        EXPECT_EQ(combo->Text(), "Left");
      }
    }
  }
}

// Closed ones above, an open list below: plain, with wrapping texts, with large images.
TEST_F(ImageComboBoxTest, IsPhotographed) {
  for (const bool isNative : {true, false}) {
    RootLookAndFeelInstance()->SetNativeStyle(isNative);
    RootLookAndFeelInstance()->SetKind(lfOffice11);
    display().MoveMouse({1, 1});
    form = MakeForm(490, 250);
    images = MakePolarityImages(form, 16);
    TImageList* large = MakePolarityImages(form, 32);
    PixelImage picture = Picture(form);
    for (int column = 0; column < 3; ++column) {
      const int x = 10 + 160 * column;
      for (int row = 0; row < 3; ++row) {
        combo = Add(x, 10 + 28 * row);
        combo->SetWidth(150);
        TcxImageComboBoxProperties* properties = combo->Properties();
        combo->SetEnabled(row != 1);
        if (column == 1) {
          properties->SetMultiLineText(true);
          properties->Items()->Items(1)->SetDescription(
              "Horizontal, as most of the beams to the east");
        }
        if (column == 2) {
          properties->SetImageAlign(iaRight);
          properties->SetLargeImages(large);
          properties->SetShowDescriptions(row != 0);
        }
        combo->SetEditValue(column + 1);
      }
      combo->SetFocus();
      Press("<f4>");
      const PixelImage open = Picture(form);
      for (int y = 0; y < picture.height; ++y)
        std::copy(open.Row(y) + x, open.Row(y) + picture.width, picture.Row(y) + x);
    }
    EXPECT_TRUE(MatchesPicture(picture, std::string("ui/editors-extended/lists/pictured-") +
                                            (isNative ? "native" : "office") + ".png"));
  }
}

}  // namespace
