#include <functional>

#include "ExtendedEditorsTest.h"
#include "TStrings.h"
#include "TcxCalcEdit.h"
#include "TcxCheckBox.h"
#include "TcxCurrencyEdit.h"
#include "TcxDateEdit.h"
#include "TcxImageComboBox.h"
#include "TcxMaskEdit.h"
#include "TcxMemo.h"
#include "TcxRadioGroup.h"
#include "TcxSpinEdit.h"
#include "TcxTimeEdit.h"

namespace {

class EscTest : public ExtendedEditorsTest {
 protected:
  template <class T>
  T* Make(TForm* form) {
    T* edit = New<T>(form);
    edit->SetBounds(20, 20, 200, 100);
    edit->SetParent(form);
    return edit;
  }
};

// What the program sets while somebody edits is what Esc returns to.
TEST_F(EscTest, ReturnsToWhatTheProgramHasSet) {
  struct Case {
    const char* what;
    std::function<TcxCustomEdit*(TForm*)> make;
    std::function<void(TcxCustomEdit*)> set;
    const char* keys;
  };
  const auto making = [this]<class T>(T*) {
    return [this](TForm* form) -> TcxCustomEdit* { return Make<T>(form); };
  };
  const auto makeGroup = [this](TForm* form) -> TcxCustomEdit* {
    auto* group = Make<TcxRadioGroup>(form);
    for (const char* caption : {"a", "b", "c"})
      group->Properties()->Items()->Add()->SetCaption(caption);
    return group;
  };
  const Case cases[] = {
      {"text", making((TcxTextEdit*){}), [](auto* edit) { edit->SetText("set"); }, "<end>x"},
      {"masked text", making((TcxMaskEdit*){}), [](auto* edit) { edit->SetText("set"); }, "x"},
      {"lines", making((TcxMemo*){}),
       [](auto* edit) { static_cast<TcxMemo*>(edit)->Lines()->Add("set"); }, "x"},
      {"steps", making((TcxSpinEdit*){}),
       [](auto* edit) { static_cast<TcxSpinEdit*>(edit)->SetValue(5); }, "<up>"},
      {"an amount", making((TcxCurrencyEdit*){}),
       [](auto* edit) { static_cast<TcxCurrencyEdit*>(edit)->SetValue(5); }, "<end>1"},
      {"a number", making((TcxCalcEdit*){}),
       [](auto* edit) { static_cast<TcxCalcEdit*>(edit)->SetValue(5); }, "<end>1"},
      {"a date", making((TcxDateEdit*){}),
       [](auto* edit) { static_cast<TcxDateEdit*>(edit)->SetDate(45000); }, "<f4><right><enter>"},
      {"a time", making((TcxTimeEdit*){}),
       [](auto* edit) { static_cast<TcxTimeEdit*>(edit)->SetTime(0.25); }, "<up>"},
      {"a check", making((TcxCheckBox*){}),
       [](auto* edit) { static_cast<TcxCheckBox*>(edit)->SetChecked(true); }, " "},
      {"a choice", makeGroup,
       [](auto* edit) { static_cast<TcxRadioGroup*>(edit)->SetItemIndex(1); }, "<down>"},
  };
  for (const Case& c : cases) {
    SCOPED_TRACE(c.what);
    TForm* form = MakeForm(300, 200);
    TcxCustomEdit* edit = c.make(form);
    edit->SetFocus();
    for (const char* before : {"", c.keys}) {
      Press(before);
      edit->Clear();  // else it is the value that is there, and the typing stands
      c.set(edit);
      const Variant value = edit->EditValue();
      const std::string text = edit->GetDisplayText();
      ASSERT_FALSE(value.IsNull());
      Press(c.keys);
      EXPECT_TRUE(edit->ModifiedAfterEnter());
      EXPECT_NE(edit->GetDisplayText(), text);
      Press("<esc>");
      EXPECT_EQ(edit->GetDisplayText(), text);
      EXPECT_TRUE(Variant::Same(edit->EditValue(), value));
    }
    Free(form);
  }
}

}  // namespace
