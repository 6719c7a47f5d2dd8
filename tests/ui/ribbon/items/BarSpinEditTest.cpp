#include <functional>

#include "BarsTest.h"
#include "FormText.h"
#include "FormatSettings.h"
#include "Guards.h"
#include "ResourceStrings.h"
#include "RibbonUnits.h"
#include "TButton.h"
#include "TCustomEdit.h"
#include "TMenuItem.h"
#include "TStrings.h"
#include "TdxBarCombo.h"
#include "TdxBarSpinEdit.h"

namespace {

class BarSpinEditTest : public BarsTest {
 protected:
  void SetUp() override {
    BarsTest::SetUp();
    spin = Add<TdxBarSpinEdit>(AddBar("Fields"), "Frequency");
    Application()->ProcessMessages();
  }
  const UnitList& Units() override { return RibbonUnits(); }

  TPoint Button(TdxBarEditPart part) {
    const TRect rect = ControlOf(spin)->Part(part);
    return ControlOf(spin)->Parent()->ClientToScreen(
        {(rect.Left + rect.Right) / 2, (rect.Top + rect.Bottom) / 2});
  }
  void PassSecond() {
    for (int i = 0; i < 20; ++i) {
      display().Advance(50);
      Application()->ProcessMessages();
    }
  }
  TdxBarSpinEdit* spin = nullptr;
};

TEST_F(BarSpinEditTest, KeepsANumberInItsRange) {
  spin->SetText("seven");
  spin->SetText("12.7");
  EXPECT_EQ(spin->Text(), "0") << "neither is a whole number";
  spin->SetValue(12.7);
  EXPECT_EQ(spin->Text(), "13");
  spin->SetMaxValue(-10);
  EXPECT_EQ(spin->Text(), "-10");
  spin->SetMinValue(5);
  EXPECT_EQ(spin->Text(), "5");
  spin->SetText("7");
  EXPECT_EQ(spin->Text(), "5") << "the only value";
  spin->SetMinValue(0);
  spin->SetMaxValue(0);
  spin->SetMinValue(1);
  spin->SetValue(15);
  EXPECT_EQ(spin->Value(), 15) << "at least 1";
  spin->SetMinValue(0);
  spin->SetValue(1e12);
  EXPECT_EQ(spin->Value(), 2147483647);
}

// As when a timer tells the number of pages.
TEST_F(BarSpinEditTest, ANewBoundLeavesAloneWhatIsTyped) {
  Click(spin);
  Press("<^a>1");
  spin->SetMinValue(10);
  Press("50<enter>");
  EXPECT_EQ(spin->Value(), 150);
}

TEST_F(BarSpinEditTest, TwoFieldsMayWorkOutEachOther) {
  auto* gross = Add<TdxBarSpinEdit>(AddBar("Prices"), "Gross");
  Application()->ProcessMessages();
  spin->SetValueType(svtFloat);
  gross->SetValueType(svtFloat);
  gross->SetMinValue(10);
  gross->SetMaxValue(900);
  spin->OnCurChange = Do([&](TObject*) { gross->SetCurValue(spin->CurValue() * 1.19); });
  gross->OnCurChange = Do([&](TObject*) { spin->SetCurValue(gross->CurValue() / 1.19); });
  Click(gross);
  Press("<^a>33.22");
  EXPECT_EQ(gross->CurText(), "33.22");
}

// A label that follows what stands there, beside a program's own buttons.
TEST_F(BarSpinEditTest, WhoFollowsItHearsOfStepsByCode) {
  std::string followed;
  spin->SetValueType(svtFloat);
  spin->SetIncrement(0.1);
  spin->OnCurChange = Do([&](TObject*) { followed += spin->CurText() + " "; });
  for (int i = 0; i < 3; ++i) spin->SetCurValue(spin->CurValue() + 0.1);
  for (int i = 0; i < 3; ++i) spin->ButtonClick(sbDown);
  EXPECT_EQ(followed, "0.1 0.2 0.3 0.2 0.1 0 ");
}

TEST_F(BarSpinEditTest, StepsByCodeShowRoundNumbers) {
  spin->SetValueType(svtFloat);
  for (const double step : {0.1, -0.1}) {
    for (int i = 0; i < 100; ++i) spin->SetValue(spin->Value() + step);
    EXPECT_EQ(spin->Text(), step > 0 ? "10" : "0");
  }
  spin->SetValue(1.0 / 3);
  EXPECT_EQ(spin->Value(), 1.0 / 3);
}

// An export writes numbers in its own way, with the text standing as it was.
TEST_F(BarSpinEditTest, AnotherDecimalSeparatorChangesNoNumber) {
  const ScopedValue settings(FormatSettings(), LocaleFormatSettings());
  spin->SetValueType(svtFloat);
  spin->SetValue(2.125);
  FormatSettings().DecimalSeparator = ',';
  FormatSettings().ThousandSeparator = '.';
  EXPECT_EQ(spin->Value(), 2.125);
  EXPECT_EQ(spin->CurValue(), 2.125);
  ResourceStringsRepositoryInstance()->TellTranslationChanged();
  EXPECT_EQ(spin->Text(), "2,125");
  for (const char* half : {"7.", "-"}) {
    Click(spin);
    Press("<^a>");
    Press(half);
    ResourceStringsRepositoryInstance()->TellTranslationChanged();
    EXPECT_EQ(spin->CurText(), half);
    Press("<esc>");
  }
}

TEST_F(BarSpinEditTest, ItsBoundsAreReadInAnyOrder) {
  for (const char* settings :
       {"Text = \"13\"  MinValue = 8  MaxValue = 60", "Text = \"13\"  MaxValue = 60  MinValue = 8",
        "MinValue = 8  Text = \"13\"  MaxValue = 60"}) {
    const Owned<TComponent> read(
        ReadForm("S: TdxBarSpinEdit { " + std::string(settings) + " }", nullptr));
    EXPECT_EQ(As<TdxBarSpinEdit>(read.get())->Value(), 13) << settings;
  }
}

TEST_F(BarSpinEditTest, ItsTextIsReadAsAllSettingsHaveIt) {
  for (const auto& [settings, text] : std::initializer_list<std::pair<const char*, const char*>>{
           {"Text = \"2.5\"  ValueType = svtFloat", "2.5"},
           {"Text = \"50 %\"  Prefix = \" %\"", "50 %"},
           {"Text = \"none\"", "0"}}) {
    const Owned<TComponent> read(
        ReadForm("S: TdxBarSpinEdit { " + std::string(settings) + " }", nullptr));
    EXPECT_EQ(As<TdxBarSpinEdit>(read.get())->Text(), text);
  }
}

// Its handler may need what the form makes only then.
TEST_F(BarSpinEditTest, SaysNothingWhileItIsRead) {
  int changes = 0;
  spin->OnChange = Do([&](TObject*) { ++changes; });
  ReadForm("S: TdxBarSpinEdit { MinValue = 3 }", spin);
  EXPECT_EQ(spin->Text(), "3");
  EXPECT_EQ(changes, 0);
}

TEST_F(BarSpinEditTest, ACommandThatCodeRunsLeavesAloneWhatIsTyped) {
  TdxBarButton* refresh = AddCommand(AddBar("Tools"), "Refresh");
  Click(spin);
  Press("<^a>12x");
  refresh->Click();
  EXPECT_EQ(clicked, "Refresh");
  EXPECT_EQ(spin->CurText(), "12x");
}

// The number counts meanwhile, but who types in it goes on.
TEST_F(BarSpinEditTest, IsInterruptedInTheMiddleOfANumber) {
  spin->SetValueType(svtFloat);
  const auto leave = [&] {
    display().LeaveProgram();
    Application()->ProcessMessages();
    EXPECT_EQ(spin->Value(), 75);
    display().ClickFrame(1);
    Application()->ProcessMessages();
  };
  const auto runCommand = [&] {
    form->FinishActiveEditor();
    EXPECT_EQ(spin->Value(), 75);
  };
  for (const auto& interrupt : std::initializer_list<std::function<void()>>{leave, runCommand}) {
    spin->SetValue(8);
    Click(spin);
    Press("<^a>75.");
    interrupt();
    Press("5<enter>");
    EXPECT_EQ(spin->Value(), 75.5);
    Click(spin);
    Press("<^a>4.<enter>");
    Click(spin);
    EXPECT_EQ(spin->CurText(), "4") << "it was left";
    Press("<esc>");
  }
}

TEST_F(BarSpinEditTest, ItsPrefixIsNoPartOfTheNumber) {
  spin->SetValue(5);
  spin->SetPrefix("px");
  EXPECT_EQ(spin->Text(), "5px");
  spin->SetPrefixPlace(ppStart);
  EXPECT_EQ(spin->Text(), "px5");
  spin->SetText("8");
  EXPECT_EQ(spin->Text(), "px8");
  EXPECT_EQ(spin->Value(), 8);
  spin->SetValueType(svtFloat);
  spin->SetText("px2.5");
  EXPECT_EQ(spin->Value(), 2.5);
  spin->SetValueType(svtInteger);
  EXPECT_EQ(spin->Text(), "px2");
}

TEST_F(BarSpinEditTest, StepsAreOfItsType) {
  const struct {
    TdxBarSpinEditValueType type;
    double step, stored;
  } cases[] = {{svtInteger, 2.7, 3}, {svtInteger, 0.5, 1}, {svtFloat, 0.5, 0.5}, {svtFloat, -1, 1}};
  for (const auto& each : cases) {
    spin->SetValueType(each.type);
    spin->SetIncrement(each.step);
    EXPECT_EQ(spin->Increment(), each.stored) << each.step;
  }
}

TEST_F(BarSpinEditTest, TakesOnlyWhatMakesANumber) {
  std::string refused;
  const auto typed = [&](const char* keys) {
    Click(spin);
    Press(keys);
    Press("<enter>");
    // The field is open again, to put it right.
    refused = spin->GetFocusedLink() ? spin->CurText() : std::string();
    if (!refused.empty()) Press("<esc>");
    EXPECT_FALSE(spin->GetFocusedLink());
    return spin->Text();
  };
  EXPECT_EQ(typed("-125"), "-125");
  EXPECT_EQ(typed("a1-25"), "-125");
  EXPECT_EQ(refused, "a1-25");
  EXPECT_EQ(typed("2.5"), "-125") << "no whole number, and not 25";
  EXPECT_EQ(refused, "2.5");
  EXPECT_EQ(typed("2.0"), "2");
  EXPECT_EQ(typed("1,250"), "1250");
  spin->SetMinValue(-1000);
  spin->SetMaxValue(1000);
  EXPECT_EQ(typed("-12"), "-12");
  spin->SetValueType(svtFloat);
  EXPECT_EQ(typed("2.5"), "2.5");
  EXPECT_EQ(typed("3,5"), "3.5");
  EXPECT_EQ(typed("123<back>4"), "124");
  EXPECT_EQ(typed("77<^a>8"), "8") << "Ctrl and a letter is no letter";
}

TEST_F(BarSpinEditTest, ArrowsAndButtonsStepIt) {
  Click(spin);
  Press("<up><up><down><up><enter>");
  EXPECT_EQ(spin->Value(), 2);
  ClickAt(Button(epButton));
  ClickAt(Button(epSecondButton));
  ClickAt(Button(epSecondButton));
  Press("<enter>");
  EXPECT_EQ(spin->Value(), 1);
}

TEST_F(BarSpinEditTest, AHeldButtonGoesOn) {
  MoveTo(Button(epButton));
  display().PressButton();
  Application()->ProcessMessages();
  EXPECT_EQ(spin->CurValue(), 1);
  PassSecond();
  const double value = spin->CurValue();
  EXPECT_GT(value, 4);
  EXPECT_LT(value, 10);
  MoveTo(TPoint{5, 5});
  PassSecond();
  EXPECT_EQ(spin->CurValue(), value) << "not while the mouse is elsewhere";
  MoveTo(Button(epButton));
  Release();
  PassSecond();
  EXPECT_LE(spin->CurValue(), value + 1);
}

TEST_F(BarSpinEditTest, MayGoWhileItSteps) {
  struct TOwner : TObject {
    void Stepped(TdxBarSpinEdit* sender, TdxBarSpinEditButton) { Free(sender); }
  };
  const auto owner = MakeOwned<TOwner>();
  spin->OnButtonClick = TdxBarSpinEditButtonClickEvent::Of<&TOwner::Stepped>(owner.get());
  const ObjectLink alive(spin);
  ClickAt(Button(epButton));
  EXPECT_FALSE(alive);
}

// As beside a field of the form: else it would run with the old number.
TEST_F(BarSpinEditTest, NoCommandRunsBesideARefusedEntry) {
  expectErrors = true;
  TdxBarButton* save = Add(manager->Bars()->Item(0), "Save");
  save->SetShortCut(ShortCut('S', {ssCtrl}));
  save->SetButtonStyle(bsChecked);
  save->OnClick = NoteClick();
  auto* button = New<TButton>(form);
  button->SetParent(form);
  button->SetBounds(10, 200, 80, 25);
  button->OnClick = Do([&](TObject*) { clicked += "Button"; });
  auto* other = New<TEdit>(form);
  other->SetParent(form);
  other->SetBounds(10, 250, 80, 25);
  other->SetFocus();
  Application()->ProcessMessages();
  spin->SetValue(5);
  const std::function<void()> ways[] = {[&] { Press("<^s>"); }, [&] { Click(save); },
                                        [&] {
                                          // A hand is slower than the refusal.
                                          MoveTo(Middle(button));
                                          display().PressButton();
                                          Application()->ProcessMessages();
                                          Release();
                                        },
                                        [&] { form->Close(); }};
  int number = 0;
  for (const auto& run : ways) {
    SCOPED_TRACE(++number);
    errors.clear();
    Click(spin);
    Press("<^a>12x<left>");
    // Left for another control a second time, it is given up.
    for (int count = number == 3 ? 1 : 2; count > 0; --count) {
      try {
        run();
      } catch (const Exception& error) {
        errors.push_back(error.Message());
      }
      Application()->ProcessMessages();
      EXPECT_EQ(clicked, "");
      EXPECT_FALSE(save->Down());
      EXPECT_TRUE(form->Visible());
      EXPECT_EQ(spin->CurText(), "12x");
    }
    if (number != 3) {
      EXPECT_EQ(errors, (std::vector<std::string>{2, "Invalid numeric value"}));
      Press("3");
      EXPECT_EQ(spin->CurText(), "3") << "who was refused types it anew";
    }
    Press("<esc>");
    EXPECT_EQ(spin->Value(), 5);
  }
  Click(save);
  EXPECT_EQ(clicked, "Save");
}

TEST_F(BarSpinEditTest, WhoLeavesARefusedEntryForAnotherFieldWritesItAnew) {
  expectErrors = true;
  auto* other = New<TEdit>(form);
  other->SetParent(form);
  other->SetTop(200);
  for (const bool byMouse : {true, false}) {
    Click(spin);
    Press("<^a>12x");
    byMouse ? ClickAt(Middle(other)) : Press("<tab>");
    Press("34<enter>");
    EXPECT_EQ(spin->Value(), 34);
    spin->SetValue(5);
  }
}

TEST_F(BarSpinEditTest, ARefusedEntryIsPutRightWhereverItsFieldShows) {
  auto* menu = Add<TdxBarSubItem>(AddBar("Menu"), "More");
  auto* inMenu = Add<TdxBarSpinEdit>(menu, "Width");
  for (const TdxBarDockingStyle place : {dsTop, dsNone}) {
    manager->Bars()->Item(0)->SetDockingStyle(place);
    Application()->ProcessMessages();
    for (TdxBarSpinEdit* field : {spin, inMenu}) {
      if (field == inMenu) Click(menu);
      Click(field);
      Press("<^a>12x<enter>");
      EXPECT_EQ(field->CurText(), "12x");
      Press("<end><back><enter>");
      EXPECT_EQ(field->Value(), 12);
      field->SetValue(5);
    }
  }
}

TEST_F(BarSpinEditTest, ARefusedEntryIsComeBackToFromAnotherWindow) {
  auto* const find = Add<TdxBarEdit>(AddBar("Floating", dsNone), "&Find");
  find->SetShowCaption(true);
  Application()->ProcessMessages();
  Click(spin);
  Press("<^a>12x<%f>Astra<enter>");
  EXPECT_EQ(find->Text(), "Astra");
  EXPECT_EQ(spin->CurText(), "12x");
  Press("<end><back><enter>");
  EXPECT_EQ(spin->Value(), 12);
}

TEST_F(BarSpinEditTest, AStepIsTakenBack) {
  spin->SetValue(5);
  Click(spin);
  Press("<^a>7");
  ClickAt(Button(epButton));
  EXPECT_EQ(spin->CurText(), "8");
  Press("<^z>");
  EXPECT_EQ(spin->CurText(), "7");
  Press("<up><up><^z>");
  EXPECT_EQ(spin->CurText(), "8");
}

// At a till the count is 1 again after each Enter, and the article the first.
TEST_F(BarSpinEditTest, EnterLeadsToTheNextEntryAlsoWhereItIsTheSame) {
  auto* const list = Add<TdxBarCombo>(AddBar("More"), "Article");
  list->Items()->SetText("Apple\nPear\n");
  Application()->ProcessMessages();
  const auto stored = [&](TdxBarEdit* item, const std::function<void()>& set, const char* keys) {
    static std::string all;
    static std::function<void()> begin;
    all.clear();
    begin = set;
    begin();
    item->OnKeyDown = {item, [](TObject*, TObject* sender, std::uint16_t& key, TShiftState) {
                         if (std::exchange(key, key == VK_RETURN ? 0 : key) != VK_RETURN) return;
                         all += static_cast<TdxBarEdit*>(sender)->Text() + " ";
                         begin();
                       }};
    item->FocusControl();
    Press(keys);
    return all;
  };
  EXPECT_EQ(stored(
                spin, [&] { spin->SetValue(1); }, "1<enter>2<enter>"),
            "1 2 ");
  EXPECT_EQ(stored(
                list, [&] { list->SetItemIndex(0); }, "Apple<enter>Pear<enter>"),
            "Apple Pear ");
}

// It is asked about when the field is left.
TEST_F(BarSpinEditTest, ARefusedEntryWaitsWhileAnotherWindowIsThere) {
  TForm* other = MakeForm(200, 100);
  form->BringToFront();
  Application()->ProcessMessages();
  Click(spin);
  Press("<^a>12x");
  other->BringToFront();
  other->SetFocus();
  Application()->ProcessMessages();
  EXPECT_EQ(spin->Value(), 0) << "and no message";
}

}  // namespace
