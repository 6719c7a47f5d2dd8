#include "DefaultEditors.h"

#include <gtest/gtest.h>

#include "ClassRegistry.h"
#include "ExtendedEditorsTest.h"
#include "FormText.h"
#include "TcxCheckBox.h"
#include "TcxDateEdit.h"
#include "TcxEditRepository.h"
#include "TcxEditRepositoryItems.h"
#include "ValueTypes.h"

namespace {

class RegisteredItems : public testing::Test {
 protected:
  TcxEditRepositoryItem* NewItem() {
    return repository_->CreateItem(TcxEditRepositoryTextItem::Class());
  }
  Owned<TcxEditRepository> repository_ = MakeOwned<TcxEditRepository>(nullptr);
  Owned<TcxEditRegisteredRepositoryItems> table_ = MakeOwned<TcxEditRegisteredRepositoryItems>();
};

TEST_F(RegisteredItems, TheNewestThatIsStillThereAnswers) {
  TcxEditRepositoryItem* old = NewItem();
  TcxEditRepositoryItem* recent = NewItem();
  TcxEditRepositoryItem* fallback = NewItem();
  EXPECT_EQ(table_->ItemForDataType(7), nullptr);
  table_->AddFallbackItem(0, fallback);
  table_->AddTypedItem(7, 5, recent);
  table_->AddTypedItem(7, 1, old);
  table_->AddTypedItem(7, 5, old);  // taken already
  EXPECT_EQ(table_->TypedEntryCount(), 2);
  EXPECT_EQ(table_->ItemForDataType(7), recent);
  EXPECT_EQ(table_->ItemForDataType(6), fallback);
  table_->RemoveTypedItem(7, 2);
  Free(recent);
  EXPECT_EQ(table_->ItemForDataType(7), old);
  Free(old);
  EXPECT_EQ(table_->ItemForDataType(7), fallback);
}

TEST_F(RegisteredItems, AnItemUnderSeveralTypesLeavesThemAll) {
  TcxEditRepositoryItem* item = NewItem();
  table_->AddTypedItem(1, 0, item);
  table_->AddTypedItem(2, 0, item);
  table_->AddFallbackItem(0, item);
  table_->RemoveTypedItem(1, 0);  // the table still listens
  Free(item);
  EXPECT_EQ(table_->TypedEntryCount(), 0);
  EXPECT_EQ(table_->FallbackEntryCount(), 0);
}

class TRefusingObserver : public TObject, public virtual IcxRepositoryItemObserver {
  CLASS(TRefusingObserver, TObject)
 public:
  int told = 0;
  void PropertiesChanged(TcxEditRepositoryItem*) override {}
  void ItemRemoved(TcxEditRepositoryItem*) override {
    ++told;
    throw Exception("No");
  }
};

TEST_F(RegisteredItems, AllHearThatAnItemGoes) {
  TcxEditRepositoryItem* item = NewItem();
  const Owned<TRefusingObserver> observers[] = {MakeOwned<TRefusingObserver>(),
                                                MakeOwned<TRefusingObserver>()};
  for (const auto& observer : observers) item->AddListener(observer.get());
  const ExpectedExceptions shown;
  Free(item);
  for (const auto& observer : observers) EXPECT_EQ(observer->told, 1);
  EXPECT_EQ(repository_->Count(), 0);

  // And all items go with their repository.
  TcxEditRepository* other = New<TcxEditRepository>(nullptr);
  for (const auto& observer : observers)
    other->CreateItem(TcxEditRepositoryTextItem::Class())->AddListener(observer.get());
  Free(other);
  for (const auto& observer : observers) EXPECT_EQ(observer->told, 2);
}

using DefaultEditors = ExtendedEditorsTest;

TEST_F(DefaultEditors, EachTypeOfValueHasOne) {
  auto* items = EditDataRegisteredRepositoryItemsInstance();
  for (TcxValueTypeClass type :
       {TcxValueTypeClass(TcxStringValueType::Class()),
        TcxValueTypeClass(TcxIntegerValueType::Class()), TcxValueTypeClass()})
    EXPECT_TRUE(Is<TcxEditRepositoryTextItem>(items->ItemForValueType(type)));
  EXPECT_TRUE(
      Is<TcxEditRepositoryCheckBoxItem>(items->ItemForValueType(TcxBooleanValueType::Class())));
  EXPECT_TRUE(
      Is<TcxEditRepositoryDateItem>(items->ItemForValueType(TcxDateTimeValueType::Class())));
  TcxEditRepositoryItem* money = items->ItemForValueType(TcxCurrencyValueType::Class());
  TcxEditRepositoryItem* exact = items->ItemForValueType(TcxFMTBcdValueType::Class());
  EXPECT_TRUE(Is<TcxEditRepositoryCurrencyItem>(money) && Is<TcxEditRepositoryCurrencyItem>(exact));
  EXPECT_NE(money, exact);
}

// Items of every kind, and an editor that follows one, which comes later in the form.
TEST_F(DefaultEditors, RepositoriesAreStoredWithTheirForm) {
  TForm* form = MakeForm(200, 100);
  form->SetName("Page");
  auto* repository = New<TcxEditRepository>(form);
  repository->SetName("Shared");
  const char* const kinds[] = {"Text",  "Button",    "Image",     "ComboBox",      "Mask",
                               "Popup", "Calc",      "Date",      "Currency",      "Spin",
                               "Memo",  "Blob",      "CheckBox",  "ImageComboBox", "Time",
                               "MRU",   "HyperLink", "RadioGroup"};
  for (const std::string kind : kinds) {
    const auto itemClass =
        GetClass("TcxEditRepository" + kind + "Item").As<TcxEditRepositoryItem>();
    repository->CreateItemOwned(itemClass, form)->SetName(kind);
  }
  auto* date = static_cast<TcxEditRepositoryDateItem*>(form->FindComponent("Date"));
  date->Properties()->SetWeekNumbers(true);
  auto* edit = New<TcxDateEdit>(form);
  edit->SetName("Start");
  edit->SetParent(form);
  edit->SetRepositoryItem(date);

  auto* copy = New<TForm>(nullptr);
  ReadForm(DescribeForm(form), copy);
  auto* stored = static_cast<TcxEditRepository*>(copy->FindComponent("Shared"));
  ASSERT_EQ(stored->Count(), static_cast<int>(std::size(kinds)));
  edit = static_cast<TcxDateEdit*>(copy->FindComponent("Start"));
  EXPECT_EQ(edit->RepositoryItem(), copy->FindComponent("Date"));
  EXPECT_TRUE(edit->ActiveProperties()->WeekNumbers());
  Free(stored);
  EXPECT_FALSE(edit->ActiveProperties()->WeekNumbers());
}

TEST_F(DefaultEditors, AValueInAFormCountsByTheItemThatItFollows) {
  const Owned<TForm> form = MakeOwned<TForm>(nullptr);
  ReadForm(R"(Page: TForm {
      Unit: TcxComboBox { RepositoryItem = Units  ItemIndex = 1 }
      Level: TcxImageComboBox { RepositoryItem = Levels  ItemIndex = 1 }
      Length: TcxSpinEdit { RepositoryItem = Lengths  Value = 2.5 }
      Shared: TcxEditRepository {
        Units: TcxEditRepositoryComboBoxItem { Properties.Items.Strings = ("m" "km") }
        Levels: TcxEditRepositoryImageComboBoxItem {
          Properties.Items = <{ Description = "low"  Value = 1 } { Description = "high"  Value = 2 }>
        }
        Lengths: TcxEditRepositorySpinItem { Properties.ValueType = vtFloat }
      }
    })",
           form.get());
  const auto value = [&](const char* name) {
    return static_cast<TcxCustomEdit*>(form->FindComponent(name))->EditValue();
  };
  EXPECT_EQ(value("Unit"), Variant("km"));
  EXPECT_EQ(value("Level"), Variant(2));
  EXPECT_EQ(value("Length"), Variant(2.5));
}

// Its last settings take the place of what the form begins with.
class TSettingsForm : public TForm {
  CLASS(TSettingsForm, TForm)
 public:
  void Loaded() override {
    Inherited::Loaded();
    auto* unit = static_cast<TcxComboBox*>(FindComponent("Unit"));
    auto* length = static_cast<TcxSpinEdit*>(FindComponent("Length"));
    EXPECT_EQ(unit->ItemIndex(), 1);
    EXPECT_EQ(length->Value(), Variant(5));
    EXPECT_TRUE(static_cast<TcxCheckBox*>(FindComponent("Metric"))->Checked());
    unit->SetText("mile");
    length->SetEditValue(7);
  }
};

TEST_F(DefaultEditors, AFormMayChangeItsValuesInLoaded) {
  const Owned<TForm> form = MakeOwned<TSettingsForm>(nullptr);
  ReadForm(R"(Page: TForm {
      Unit: TcxComboBox { Properties.Items.Strings = ("m" "km")  ItemIndex = 1 }
      Length: TcxSpinEdit { Value = 5 }
      Metric: TcxCheckBox { State = cbsChecked }
    })",
           form.get());
  EXPECT_EQ(static_cast<TcxComboBox*>(form->FindComponent("Unit"))->Text(), "mile");
  EXPECT_EQ(static_cast<TcxSpinEdit*>(form->FindComponent("Length"))->Value(), Variant(7));
}

}  // namespace
