
#include "ClassRegistry.h"
#include "EditorsTest.h"
#include "FormText.h"
#include "Published.h"
#include "Seeds.h"
#include "TReader.h"
#include "TStream.h"
#include "TStrings.h"
#include "TcxButtonEdit.h"
#include "TcxComboBox.h"
#include "TcxListBox.h"
#include "TcxMaskEdit.h"
#include "TcxPopupEdit.h"
#include "TcxSpinEdit.h"

namespace {

// Forms with editors of every kind, with any settings that a designer can give them.
class StoredFormsTest : public EditorsTest {
 protected:
  void SetUp() override {
    EditorsTest::SetUp();
    RegisterClass(TForm::Class());
  }
  void TearDown() override {
    UnRegisterClass(TForm::Class());
    EditorsTest::TearDown();
  }
};

class RandomFormsTest : public StoredFormsTest, public testing::WithParamInterface<unsigned> {
 protected:
  std::string AnyText() {
    static const char* const texts[] = {"", "a", "\"x\"\\", "12", "\r\n\t\x01", "\xfe\xdd", "2.5"};
    return texts[random(std::size(texts))];
  }
  PropertyValue AnyValue(const Published& property) {
    switch (property.kind) {
      case PropertyKind::Enumeration:
        return std::int64_t{random(static_cast<int>(property.enumNames().size()))};
      case PropertyKind::Set:
        return std::int64_t{random(1 << property.enumNames().size())};
      case PropertyKind::Char:
        return std::int64_t{random(256)};
      case PropertyKind::Integer:
        return std::int64_t{random(60)};
      case PropertyKind::Float:
        return static_cast<long double>(random(100) - 50) / 4;
      default:
        return AnyText();
    }
  }
  void Change(TObject* object) {
    for (const Published* property : PublishedProperties(object->ClassType())) {
      if (property->kind == PropertyKind::Object) {
        auto* part = std::get<TObject*>(property->get(*object));
        if (auto* strings = Cast<TStrings>(part))
          for (int i = random(4); i > 0; --i) strings->Add(AnyText());
        else if (part && random(3))
          Change(part);
        continue;
      }
      // Names and masks are checked.
      if (!property->set || property->kind > PropertyKind::String || property->name == "Name" ||
          property->name == "EditMask" || random(3))
        continue;
      property->set(*object, AnyValue(*property));
    }
  }
  std::string AnyForm(int kind) {
    const ClassRef<TControl> kinds[] = {
        TcxTextEdit::Class(), TcxMaskEdit::Class(),  TcxButtonEdit::Class(), TcxSpinEdit::Class(),
        TcxComboBox::Class(), TcxPopupEdit::Class(), TcxListBox::Class()};
    const auto form = MakeOwned<TForm>(nullptr);
    form->SetName("Form");
    TControl* control = kinds[kind % std::size(kinds)].New(form.get());
    control->SetParent(form.get());
    control->SetName("Edit");
    Change(control);
    return DescribeForm(form.get());
  }

  Dice random{GetParam()};
};

TEST_P(RandomFormsTest, AreReadAsTheyWereWritten) {
  for (int i = 0; i < 350; ++i) {
    const std::string text = AnyForm(i);
    const Owned<TComponent> read(ReadForm(text, nullptr));
    ASSERT_EQ(DescribeForm(read.get()), text);
  }
}

// Forms that others have written.
TEST_F(StoredFormsTest, SettingsHaveTheNamesOfForms) {
  const char* const settings = R"(
    Style.BorderStyle = ebsUltraFlat
    StyleFocused.BorderStyle = ebsNone
    BiDiMode = bdRightToLeft
    ParentBiDiMode = False
    ImeMode = imDisable
    ImeName = "Keys" })";
  const Owned<TComponent> form(ReadForm("Form: TForm { Edit: TcxComboBox {" +
                                            std::string(settings) +
                                            " List: TcxListBox { ImeMode = imDisable } }",
                                        nullptr));
  const auto* edit = static_cast<TcxComboBox*>(form->FindComponent("Edit"));
  EXPECT_EQ(edit->Style()->BorderStyle(), ebsUltraFlat);
  EXPECT_EQ(edit->StyleFocused()->BorderStyle(), ebsNone);
  EXPECT_EQ(edit->Properties()->ImeMode(), imDisable);
  EXPECT_EQ(edit->Properties()->ImeName(), "Keys");
  EXPECT_EQ(edit->BiDiMode(), bdRightToLeft);
  const std::string written = DescribeForm(form.get());
  EXPECT_NE(written.find("ebsUltraFlat"), written.npos) << written;
}

TEST_P(RandomFormsTest, DamagedOnesAreErrorsOrForms) {
  for (int i = 0; i < 70; ++i) {
    const std::string stored = ParseFormText(AnyForm(i));
    for (int j = 0; j < 30; ++j) {
      std::string broken = stored;
      const int at = random(static_cast<int>(stored.size()));
      if (j % 3 == 0)
        broken.resize(at);
      else
        broken[at] = static_cast<char>(random(256));
      const auto stream = MakeOwned<TStringStream>(std::string_view(broken));
      const auto reader = MakeOwned<TReader>(stream.get());
      try {
        const Owned<TComponent> read(reader->ReadRootComponent(nullptr));
      } catch (const Exception&) {
      }
    }
  }
}

INSTANTIATE_TEST_SUITE_P(Seeds, RandomFormsTest, Seeds(1));

}  // namespace
