#include "EditorsTest.h"
#include "FormatSettings.h"
#include "ReferencePicture.h"
#include "TcxEditButtons.h"
#include "TcxSpinEdit.h"

namespace {

std::optional<long double> Step(long double value, long double increment, long double least,
                                long double most, TcxSpinLimitBehaviour behaviour) {
  return SpinStep{value, increment, least, most, increment > 0}.Take(behaviour);
}

TEST(SpinStepTest, KeepsToItsBounds) {
  const std::optional<long double> none;
  EXPECT_EQ(Step(58, 10, 0, 59, slbClamp), 59);
  EXPECT_EQ(Step(58, 10, 0, 59, slbStop), none);
  EXPECT_EQ(Step(59, 1, 0, 59, slbWrap), 0);
  EXPECT_EQ(Step(1, -3, 0, 59, slbWrap), 58);
  EXPECT_EQ(Step(100, -1, 0, 50, slbClamp), 50);
  EXPECT_EQ(Step(100, 1, 0, 50, slbClamp), none);
  EXPECT_EQ(Step(100, 1, 0, 50, slbWrap), 0);
  EXPECT_EQ(Step(-5, 1, 0, 50, slbClamp), 0);
  EXPECT_EQ(Step(-5, -1, 0, 50, slbClamp), none);
  EXPECT_EQ(Step(-5, -1, 0, 50, slbWrap), 50);
  // A circle that is shorter than a step.
  EXPECT_EQ(Step(1, 0.1L, 0, 1, slbWrap), 0);
  EXPECT_EQ(Step(0, -0.1L, 0, 1, slbWrap), 1);
}

class SpinEditTest : public EditorsTest {
 protected:
  void SetUp() override {
    EditorsTest::SetUp();
    form = MakeForm(300, 200);
    edit = Add<TcxSpinEdit>(20);
    edit->SetFocus();
  }
  template <class T>
  T* Add(int top) {
    T* control = New<T>(form);
    control->SetBounds(20, top, 120, 24);
    control->SetParent(form);
    return control;
  }
  void SetBounds(double least, double most) {
    edit->Properties()->SetMinValue(least);
    edit->Properties()->SetMaxValue(most);
  }
  std::string After(std::string_view keys) {
    Press(keys);
    return edit->GetDisplayText();
  }
  TPoint UpButton() { return edit->ClientToScreen({edit->Width() - 8, 7}); }

  TForm* form = nullptr;
  TcxSpinEdit* edit = nullptr;
};

TEST_F(SpinEditTest, KeysAndWheelStep) {
  EXPECT_EQ(After("<up><up>"), "2");
  EXPECT_EQ(After("<pgup>"), "12");
  EXPECT_EQ(After("<down>"), "11");
  EXPECT_TRUE(edit->EditModified());
  display().MoveMouse(edit->ClientToScreen({20, 10}));
  display().Wheel(120);
  Application()->ProcessMessages();
  EXPECT_EQ(edit->GetDisplayText(), "12");
  edit->Properties()->UseCtrlIncrement = true;
  EXPECT_EQ(After("<up>"), "12");
  EXPECT_EQ(After("<^up>"), "13");
  EXPECT_EQ(After("<end><back>5<^up>"), "16");
}

TEST_F(SpinEditTest, WholeNumbersRoundTheirSteps) {
  edit->Properties()->SetValueType(vtInt);
  edit->Properties()->Increment = 2.5;
  EXPECT_EQ(After("<up>"), "2");
  edit->Properties()->Increment = 3.5;
  EXPECT_EQ(After("<up>"), "6");
  edit->Properties()->Increment = 1e30;
  Press("<up>");
  EXPECT_EQ(edit->Value().ToInt64(), std::numeric_limits<std::int64_t>::max());
  Press("<up>");
  EXPECT_EQ(edit->Value().ToInt64(), std::numeric_limits<std::int64_t>::max());
}

TEST_F(SpinEditTest, TakesWhatWasTyped) {
  SetBounds(0, 50);
  EXPECT_EQ(After("<home><+end>100<down>"), "50");
  auto* next = Add<TcxSpinEdit>(60);
  edit->SetFocus();
  Press("<home><+end>100");
  next->SetFocus();
  EXPECT_EQ(edit->Value(), Variant(50.0));
  edit->SetFocus();
  Press("<home><+end><del>");
  next->SetFocus();
  EXPECT_EQ(edit->Value(), Variant(0.0));

  edit->Properties()->ExceptionOnInvalidInput = true;
  edit->SetFocus();
  expectErrors = true;
  Press("<home><+end>60<tab>");
  Press("<home><+end>-");
  Press("<tab>");
  EXPECT_EQ(errors, (std::vector<std::string>{"Value out of bounds", "Invalid numeric value"}));
}

TEST_F(SpinEditTest, TypesNumbersOnly) {
  const ScopedValue separator(FormatSettings().DecimalSeparator, ',');
  edit->Properties()->SetValueType(vtFloat);
  EXPECT_EQ(After("<home><+end>1x.5"), "1,5");
  edit->Properties()->CanEdit = false;
  EXPECT_EQ(After("7<back><del>"), "1,5");
  EXPECT_EQ(After("<up>"), "2,5");
}

class TInterrupter : public TObject {
  CLASS(TInterrupter, TObject)
 public:
  int left = 0;
  void Change(TObject* sender) {
    if (--left == 0) static_cast<TcxSpinEdit*>(sender)->SetMouseCapture(false);
  }
  void Fail(TObject*) {
    if (--left == 0) throw Exception("Enough");
  }
};

TEST_F(SpinEditTest, AHeldButtonGoesOn) {
  const auto wait = [this](int milliseconds) {
    display().Advance(milliseconds);
    Application()->ProcessMessages();
    return edit->GetDisplayText();
  };
  const auto press = [&] {
    display().MoveMouse(UpButton());
    display().PressButton();
    Application()->ProcessMessages();
    return edit->GetDisplayText();
  };
  EXPECT_EQ(press(), "1");
  EXPECT_EQ(wait(390), "1");
  EXPECT_EQ(wait(20), "2");
  EXPECT_EQ(wait(100), "3");
  display().ReleaseButton();
  Application()->ProcessMessages();
  EXPECT_EQ(wait(1000), "3");

  // A step that shows a message box, and one that fails.
  const auto interrupter = MakeOwned<TInterrupter>();
  interrupter->left = 1;
  edit->Properties()->OnChange = TNotifyEvent::Of<&TInterrupter::Change>(interrupter.get());
  EXPECT_EQ(press(), "4");
  EXPECT_EQ(wait(1000), "4");
  display().ReleaseButton();
  Application()->ProcessMessages();

  interrupter->left = 2;
  edit->Properties()->OnChange = TNotifyEvent::Of<&TInterrupter::Fail>(interrupter.get());
  expectErrors = true;
  press();
  wait(410);
  EXPECT_EQ(errors.size(), 1u);
  const std::string text = edit->GetDisplayText();
  EXPECT_EQ(wait(1000), text);
  display().ReleaseButton();
  Application()->ProcessMessages();
}

TEST_F(SpinEditTest, LooksAtHome) {
  edit->SetVisible(false);
  int top = 10;
  for (const bool native : {true, false}) {
    for (const auto position : {sbpVert, sbpHorzRight, sbpHorzLeftRight}) {
      for (const bool fast : {false, true}) {
        auto* spin = Add<TcxSpinEdit>(0);
        spin->SetBounds(native ? 10 : 150, top, 130, 24);
        spin->Style()->LookAndFeel()->SetNativeStyle(native);
        spin->Properties()->SpinButtons()->SetPosition(position);
        spin->Properties()->SpinButtons()->SetShowFastButtons(fast);
        spin->SetEnabled(top != 10);
        top += 30;
      }
    }
    top = 10;
  }
  Application()->ProcessMessages();
  EXPECT_TRUE(MatchesPicture(Picture(form), "ui/editors/spin/spin.png"));
}

}  // namespace
