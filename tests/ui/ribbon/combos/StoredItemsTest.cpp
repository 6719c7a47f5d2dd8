#include "BarsTest.h"
#include "FormText.h"
#include "FormatSettings.h"
#include "Guards.h"
#include "RibbonUnits.h"
#include "TCustomEdit.h"
#include "TPanel.h"
#include "TdxBarColorCombo.h"
#include "TdxBarControlContainerItem.h"
#include "TdxBarDateCombo.h"
#include "TdxBarImageCombo.h"
#include "TdxBarInPlaceSubItem.h"
#include "TdxBarSpinEdit.h"
#include "TdxBarStatic.h"
#include "TdxBarTreeViewCombo.h"

namespace {

class StoredItemsTest : public BarsTest {
 protected:
  void SetUp() override {
    BarsTest::SetUp();
    form->SetName("Form");
    manager->SetName("Manager");
  }
  const UnitList& Units() override { return RibbonUnits(); }

  template <class Item>
  Item* Make(const char* name) {
    auto* item = New<Item>(form);
    item->SetName(name);
    item->SetCategory(manager->DefaultCategory());
    return item;
  }
  template <class Item>
  Item* Read(const char* name) {
    Item* item = Cast<Item>(form->FindComponent(name));
    EXPECT_TRUE(item) << name;
    return item;
  }
  // The form as it comes back from its description.
  void ReadAnew() {
    const std::string stored = DescribeForm(form);
    Free(form);
    form = MakeForm(400, 300);
    ReadForm(stored, form);
    Application()->ProcessMessages();
  }
};

TEST_F(StoredItemsTest, ComeBackWithTheirValues) {
  auto* progress = Make<TdxBarProgressItem>("Progress");
  progress->SetMax(250);
  progress->SetMin(200);
  progress->SetPosition(220);
  auto* spin = Make<TdxBarSpinEdit>("Spin");
  spin->SetValueType(svtFloat);
  spin->SetPrefix(" MHz");
  spin->SetMinValue(-5);
  spin->SetMaxValue(-1);
  spin->SetValue(-2.5);
  auto* color = Make<TdxBarColorCombo>("Color");
  color->SetShowAutoColor(true);
  color->SetColor(0x123456);
  auto* automatic = Make<TdxBarColorCombo>("Automatic");
  automatic->SetShowAutoColor(true);
  automatic->SetColor(automatic->AutoColor());
  auto* date = Make<TdxBarDateCombo>("Date");
  date->SetMinDate(EncodeDate(2020, 1, 1));
  date->SetDate(EncodeDate(2025, 3, 5));
  Make<TdxBarDateCombo>("Empty")->SetDateOnStart(bdsNullDate);
  auto* tree = Make<TdxBarTreeViewCombo>("Tree");
  tree->TreeView()->SetIndent(30);
  tree->TreeView()->Items()->AddChild(tree->TreeView()->Items()->Add(nullptr, "Astra"), "High");
  tree->SetText("High");
  auto* images = Make<TdxBarImageCombo>("Images");
  for (const char* entry : {"b", "a"}) images->Items()->Add(entry);
  images->SetImageIndexes(0, 4);
  images->SetItemIndex(0);
  auto* edit = New<TEdit>(form);
  edit->SetName("Edit");
  Make<TdxBarControlContainerItem>("Container")->SetControl(edit);
  Make<TdxBarInPlaceSubItem>("More")->SetExpanded(true);

  ReadAnew();

  EXPECT_EQ(Read<TdxBarProgressItem>("Progress")->Position(), 220);
  EXPECT_EQ(Read<TdxBarSpinEdit>("Spin")->Value(), -2.5);
  EXPECT_EQ(Read<TdxBarColorCombo>("Color")->Color(), 0x123456);
  EXPECT_EQ(Read<TdxBarColorCombo>("Color")->ItemIndex(), -1);
  EXPECT_EQ(Read<TdxBarColorCombo>("Automatic")->ItemIndex(), 0);
  EXPECT_EQ(Read<TdxBarColorCombo>("Automatic")->DropDownCount, 17);
  EXPECT_EQ(Read<TdxBarDateCombo>("Date")->Date(), EncodeDate(2025, 3, 5));
  EXPECT_EQ(Read<TdxBarDateCombo>("Date")->MinDate(), EncodeDate(2020, 1, 1));
  EXPECT_EQ(Read<TdxBarDateCombo>("Empty")->Text(), "");
  auto* readTree = Read<TdxBarTreeViewCombo>("Tree");
  EXPECT_EQ(readTree->TreeView()->Indent(), 30);
  readTree->TreeView()->Items()->Item(1)->SetText("Higher");
  EXPECT_EQ(readTree->Text(), "Higher") << "it follows its node";
  EXPECT_EQ(readTree->SelectedNode(), readTree->TreeView()->Items()->Item(1));
  EXPECT_EQ(Read<TdxBarImageCombo>("Images")->ImageIndexes(0), 4);
  EXPECT_EQ(Read<TdxBarImageCombo>("Images")->Text(), "b");
  EXPECT_EQ(Read<TdxBarControlContainerItem>("Container")->Control(), form->FindComponent("Edit"));
  EXPECT_TRUE(Read<TdxBarInPlaceSubItem>("More")->Expanded());
}

TEST_F(StoredItemsTest, ADateIsReadInEveryLocale) {
  Make<TdxBarDateCombo>("Date")->SetDate(EncodeDate(2025, 3, 5));
  const std::string stored = DescribeForm(form);
  Free(form);
  form = MakeForm(400, 300);
  const ScopedValue format(FormatSettings().ShortDateFormat, std::string("dd/MM/yyyy"));
  const ScopedValue days(FormatSettings().ShortDayNames[3], std::string("Car"));
  ReadForm(stored, form);
  EXPECT_EQ(Read<TdxBarDateCombo>("Date")->Date(), EncodeDate(2025, 3, 5)) << stored;
}

TEST_F(StoredItemsTest, AControlOnABarIsStoredWithItsItem) {
  auto* panel = New<TPanel>(form);
  panel->SetName("Panel");
  panel->SetBounds(0, 0, 90, 25);
  auto* edit = New<TEdit>(form);
  edit->SetName("Edit");
  edit->SetParent(panel);
  edit->SetText("Astra");
  auto* item = Make<TdxBarControlContainerItem>("Container");
  item->SetControl(panel);
  AddBar("Tools")->ItemLinks()->AddItem(item);
  Application()->ProcessMessages();
  ASSERT_TRUE(IsWindowVisible(edit->Handle()));

  ReadAnew();

  edit = Read<TEdit>("Edit");
  ASSERT_TRUE(edit);
  EXPECT_EQ(edit->Text(), "Astra");
  EXPECT_EQ(edit->Parent(), Read<TPanel>("Panel"));
  EXPECT_EQ(Read<TdxBarControlContainerItem>("Container")->Control(), edit->Parent());
  EXPECT_TRUE(IsWindowVisible(edit->Handle()));
}

// A list of pictures that is longer than the entries does not put the reader out of step.
TEST_F(StoredItemsTest, MorePicturesThanEntriesAreLeftOut) {
  auto* images = Make<TdxBarImageCombo>("Images");
  for (const char* entry : {"b", "a"}) images->Items()->Add(entry);
  Make<TdxBarStatic>("Next")->SetCaption("Next");
  std::string stored = DescribeForm(form);
  const auto at = stored.find("ImageIndexes");
  ASSERT_NE(at, std::string::npos) << stored;
  stored.insert(stored.find("-1", at), "3 7 5 6 ");
  Free(form);
  form = MakeForm(400, 300);
  ReadForm(stored, form);
  EXPECT_EQ(Read<TdxBarImageCombo>("Images")->ImageIndexes(1), 7);
  EXPECT_EQ(Read<TdxBarStatic>("Next")->Caption(), "Next");
}

}  // namespace
