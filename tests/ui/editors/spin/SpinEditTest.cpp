#include "ClassRegistry.h"
#include "Clipboard.h"
#include "EditorsTest.h"
#include "FormText.h"
#include "FormatSettings.h"
#include "ReferencePicture.h"
#include "TCustomEdit.h"
#include "TScreen.h"
#include "TcxButtonEdit.h"
#include "TcxEditButtons.h"
#include "TcxMaskEdit.h"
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
  EXPECT_EQ(
      Step(*Step(*Step(0.3, -0.1, -1, 1, slbStop), -0.1, -1, 1, slbStop), -0.1, -1, 1, slbStop), 0);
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

TEST_F(SpinEditTest, TypingGoesOnBehindAStepThatIsPostedAtOnce) {
  edit->Properties()->ImmediatePost = true;
  edit->Properties()->SetDisplayFormat("0 km");
  EXPECT_EQ(After("<up>5"), "15");
}

// Else the number of the record before would stay, and be saved.
TEST_F(SpinEditTest, CodeSetsEachNumberAndNone) {
  for (const bool isFocused : {true, false}) {
    if (!isFocused) Add<TcxSpinEdit>(60)->SetFocus();
    const auto shows = [&](const char* text) {
      EXPECT_EQ(edit->Text(), text);
      edit->SetValue(7);
    };
    edit->SetValue(12.5);
    EXPECT_EQ(edit->Value(), Variant(12));
    shows("12");
    edit->SetValue("8");
    shows("8");
    edit->SetValue(Variant::Null());
    EXPECT_TRUE(edit->EditValue().IsNull());
    shows("0");
    edit->SetText("");
    EXPECT_TRUE(edit->EditValue().IsNull());
    edit->SetText("0");  // which it shows already
    EXPECT_FALSE(edit->EditValue().IsNull());
    shows("0");
  }
  edit->Properties()->SetMinValue(1);
  edit->Clear();
  EXPECT_EQ(edit->Text(), "1");
  EXPECT_EQ(edit->Value(), Variant(1));
}

TEST_F(SpinEditTest, WhoSetsTheTextAgainInOnChangeLeavesItEmpty) {
  struct TAgain : TObject {
    void Change(TObject* sender) {
      auto* edit = static_cast<TcxSpinEdit*>(sender);
      edit->SetText(Trim(edit->Text()));
    }
  } again;
  edit->SetValue(7);
  edit->Properties()->OnChange = TNotifyEvent::Of<&TAgain::Change>(&again);
  edit->Clear();
  EXPECT_TRUE(edit->EditValue().IsNull());
  edit->Properties()->OnChange = {};
}

// A program's own buttons: the rests of such sums would add up.
TEST_F(SpinEditTest, StepsByCodeShowRoundNumbers) {
  edit->Properties()->SetValueType(vtFloat);
  for (const double step : {0.1, -0.1}) {
    for (int i = 0; i < 100; ++i) edit->SetValue(edit->Value().ToDouble() + step);
    EXPECT_EQ(edit->GetDisplayText(), step > 0 ? "10" : "0");
  }
}

// The other price: each field works out its partner.
class TPrices : public TObject {
  CLASS(TPrices, TObject)
 public:
  TcxSpinEdit* net = nullptr;
  TcxSpinEdit* gross = nullptr;
  void NetChanged(TObject*) { gross->SetValue(net->Value().ToDouble() * 1.19); }
  void GrossChanged(TObject*) { net->SetValue(gross->Value().ToDouble() / 1.19); }
};

TEST_F(SpinEditTest, TwoFieldsMayWorkOutEachOther) {
  const auto prices = MakeOwned<TPrices>();
  prices->net = edit;
  prices->gross = Add<TcxSpinEdit>(60);
  for (TcxSpinEdit* field : {prices->net, prices->gross})
    field->Properties()->SetValueType(vtFloat);
  edit->SetValue(1.0 / 3);
  EXPECT_EQ(edit->Value(), Variant(1.0 / 3));
  edit->Properties()->OnChange = TNotifyEvent::Of<&TPrices::NetChanged>(prices.get());
  prices->gross->Properties()->OnChange = TNotifyEvent::Of<&TPrices::GrossChanged>(prices.get());
  Press("<tab>3.22");
  EXPECT_EQ(prices->gross->GetDisplayText(), "3.22");
}

// A keypad on the screen, or a menu.
TEST_F(SpinEditTest, WhatIsWrittenForTheUserIsTyped) {
  auto* next = Add<TcxSpinEdit>(60);
  const auto enter = [&](const std::function<void()>& write) {
    edit->SetValue(42);
    edit->SetFocus();
    edit->SelectAllText();
    write();
    next->SetFocus();
    return edit->EditValue().ToInteger();
  };
  EXPECT_EQ(enter([&] { As<TCustomEdit>(Screen()->ActiveControl())->SetSelText("7"); }), 7);
  EXPECT_EQ(enter([&] { edit->InsertTextAsUserInput("9", false); }), 9);
  EXPECT_EQ(enter([&] { edit->ClearByUserCommand(); }), 0);
}

TEST_F(SpinEditTest, KeysAndWheelStep) {
  EXPECT_EQ(After("<up><up>"), "2");
  EXPECT_EQ(After("<pgup>"), "12");
  EXPECT_EQ(After("<down>"), "11");
  EXPECT_TRUE(edit->EditModified());
  display().MoveMouse(edit->ClientToScreen({20, 10}));
  display().Wheel(120);
  Application()->ProcessMessages();
  EXPECT_EQ(edit->GetDisplayText(), "12");
  // It must not change what the page below the mouse only scrolls by.
  form->SetActiveControl(nullptr);
  display().Wheel(120);
  Application()->ProcessMessages();
  EXPECT_EQ(edit->GetDisplayText(), "12");
  edit->SetFocus();
  edit->Properties()->UseCtrlIncrement = true;
  EXPECT_EQ(After("<up>"), "12");
  EXPECT_EQ(After("<^up>"), "13");
  EXPECT_EQ(After("<end><back>5<^up>"), "16");
}

TEST_F(SpinEditTest, UndoTakesAStepBack) {
  edit->SetEditValue(9);
  EXPECT_EQ(After("<up>"), "10");
  EXPECT_EQ(After("<^z>"), "9");
  Press("<tab>");
  edit->SetFocus();
  EXPECT_EQ(edit->Value(), 9);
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

// A command stores it while he is still there.
TEST_F(SpinEditTest, ANumberBeyondItsBoundsIsToldAsItIsTaken) {
  static Variant told;
  edit->Properties()->OnEditValueChanged = {
      form, [](TObject*, TObject* sender) { told = static_cast<TcxSpinEdit*>(sender)->Value(); }};
  SetBounds(10, 25);
  for (const auto& [typed, taken, shown, rest, whole] :
       {std::tuple{"59", 25, "25", "<back><back>12", 12}, {"2", 10, "10", "12", 12}}) {
    SCOPED_TRACE(typed);
    edit->SetValue(15);
    Press("<^a>");
    Press(typed);
    form->FinishActiveEditor();
    EXPECT_EQ(told, Variant(taken));
    EXPECT_EQ(edit->GetDisplayText(), shown);
    Press(rest);
    form->FinishActiveEditor();
    EXPECT_EQ(told, Variant(whole));
  }
}

TEST_F(SpinEditTest, ANewBoundLeavesWhoTypesAlone) {
  edit->SetFocus();
  Press("<^a>1");
  SetBounds(10, 500);
  Press("50");
  EXPECT_EQ(edit->Text(), "150");
  Press("<^a>1<tab>");
  EXPECT_EQ(edit->Text(), "10");
}

TEST_F(SpinEditTest, TakesNumbersOnly) {
  const ScopedValue separator(FormatSettings().DecimalSeparator, ',');
  const ScopedValue thousands(FormatSettings().ThousandSeparator, '.');
  expectErrors = true;
  Add<TcxSpinEdit>(60);
  edit->Properties()->SetValueType(vtFloat);
  EXPECT_EQ(After("<home><+end>1x.5<up><tab>"), "1x.5");
  EXPECT_EQ(errors, std::vector<std::string>{"Invalid numeric value"});
  EXPECT_EQ(After("<home><+end>1.57<back><enter>"), "1,5");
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

TEST_F(SpinEditTest, StoredFormsKeepItsSettings) {
  constexpr std::string_view kForm = R"(Page: TForm {
  Price: TcxSpinEdit {
    Properties.MaxValue = 59.0
    Properties.SpinButtons.ShowFastButtons = True
    Properties.ValueType = vtInt
    Properties.ZeroLargeIncrement = True
    Value = 12
  }
  Time: TcxMaskEdit {
    Properties.MaskKind = emkRegExprEx
    Properties.EditMask = "\\d\\d:\\d\\d"
    Text = "12:3"
  }
  Path: TcxButtonEdit {
    Properties.Buttons = < { Default = True Kind = bkGlyph } { Caption = "Go" Kind = bkText } >
    Properties.ViewStyle = vsHideCursor
  }
})";
  const auto check = [](TComponent* page) {
    const auto* price = static_cast<TcxSpinEdit*>(page->FindComponent("Price"));
    EXPECT_EQ(price->Properties()->Buttons()->Count(), 4);
    EXPECT_EQ(price->Properties()->LargeIncrement, 0);
    EXPECT_EQ(price->Properties()->Increment, 1);
    EXPECT_EQ(price->Properties()->ValueType(), vtInt);
    EXPECT_EQ(const_cast<TcxSpinEdit*>(price)->Value(), Variant(12));
    auto* time = static_cast<TcxMaskEdit*>(page->FindComponent("Time"));
    EXPECT_EQ(time->Properties()->EditMask(), R"(\d\d:\d\d)");
    EXPECT_EQ(time->GetDisplayText(), "12:3");
    const auto* path = static_cast<TcxButtonEdit*>(page->FindComponent("Path"));
    ASSERT_EQ(path->Properties()->Buttons()->Count(), 2);
    EXPECT_EQ(path->Properties()->Buttons()->Items(1)->Caption(), "Go");
    EXPECT_EQ(path->Properties()->ViewStyle(), vsHideCursor);
  };
  RegisterClass(TForm::Class());
  const ScopeExit unregister([] { UnRegisterClass(TForm::Class()); });
  const Owned<TComponent> page(ReadForm(kForm, nullptr));
  check(page.get());
  const Owned<TComponent> again(ReadForm(DescribeForm(page.get()), nullptr));
  check(again.get());
}

// Whoever hears of a change may end the editor.
class TEnder : public TObject {
  CLASS(TEnder, TObject)
 public:
  ObjectLink<TcxCustomEdit> edit;
  void End(TObject*) { Free(edit.Get()); }
  void Editing(TObject* sender, bool&) { End(sender); }
  void Validate(TObject* sender, Variant&, std::string&, bool&) { End(sender); }
  void AfterKey(TObject* sender, std::uint16_t&, TShiftState) { End(sender); }

  // One event after the other; False when there is no further one.
  bool Follow(TcxCustomEdit* newEdit, int event) {
    edit = newEdit;
    TcxCustomEditProperties* properties = newEdit->OwnProperties();
    const TNotifyEvent end = TNotifyEvent::Of<&TEnder::End>(this);
    switch (event) {
      case 0:
        properties->OnChange = end;
        break;
      case 1:
        properties->OnEditValueChanged = end;
        break;
      case 2:
        newEdit->OnEditing = TcxEditEditingEvent::Of<&TEnder::Editing>(this);
        break;
      case 3:
        properties->OnValidate = TcxEditValidateEvent::Of<&TEnder::Validate>(this);
        break;
      case 4:
        newEdit->OnAfterKeyDown = TKeyEvent::Of<&TEnder::AfterKey>(this);
        break;
      case 5:
        newEdit->OnExit = end;
        break;
      default:
        return false;
    }
    return true;
  }
};

TEST_F(SpinEditTest, MayDieInAnyEvent) {
  expectErrors = true;  // unfinished texts
  const auto ender = MakeOwned<TEnder>();
  const auto tryAll = [&](auto make, std::initializer_list<std::string_view> inputs) {
    for (const std::string_view input : inputs) {
      for (int event = 0;; ++event) {
        TcxCustomEdit* victim = make();
        if (!ender->Follow(victim, event)) break;
        victim->SetFocus();
        Press(input);
        if (ender->edit) ClickAt(victim, 114, 7);
        if (ender->edit) edit->SetFocus();
        Free(ender->edit.Get());
        Application()->ProcessMessages();
      }
    }
  };
  const auto makeMask = [this](TcxEditMaskKind kind, const char* mask) {
    auto* made = Add<TcxMaskEdit>(60);
    made->Properties()->SetMaskKind(kind);
    made->Properties()->SetEditMask(mask);
    return made;
  };
  tryAll([&] { return Add<TcxSpinEdit>(60); }, {"<up>", "5<tab>", "<back>", "<^v>"});
  const std::initializer_list<std::string_view> typed = {"1<left><del>2<back><esc>", "<^a><^x><^v>",
                                                         "<down>", "1234<enter>"};
  tryAll([&] { return makeMask(emkStandard, "00:00"); }, typed);
  tryAll([&] { return makeMask(emkRegExpr, R"(\d+)"); }, typed);
  tryAll([&] { return makeMask(emkRegExprEx, R"(\d\d:\d\d)"); }, typed);
}

TEST_F(SpinEditTest, MayDieWhileCodePastes) {
  SetClipboardText("7");
  const auto ender = MakeOwned<TEnder>();
  for (int event = 0; ender->Follow(edit, event); ++event) {
    edit->PasteFromClipboard();
    if (ender->edit) Free(ender->edit.Get());
    edit = Add<TcxSpinEdit>(20);
    edit->SetFocus();
  }
}

TEST_F(SpinEditTest, OnValidateComparesWithTheFormerValue) {
  edit->Properties()->OnValidate = {
      edit, [](TObject* field, TObject*, Variant& value, std::string&, bool&) {
        value = static_cast<TcxSpinEdit*>(field)->EditValue().ToText() + value.ToText();
      }};
  for (const char* key : {"<enter>", "<tab>"}) {
    edit->SetValue(5);
    edit->SetFocus();
    EXPECT_EQ(After("<^a>7" + std::string(key)), "57") << key;
  }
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
