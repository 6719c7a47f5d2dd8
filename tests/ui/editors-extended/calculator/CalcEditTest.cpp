#include "Clipboard.h"
#include "EditorPairTest.h"
#include "FormText.h"
#include "FormatSettings.h"
#include "TcxCalcEdit.h"
#include "TcxEditRepository.h"
#include "TcxEditRepositoryItems.h"
#include "TcxInplaceEditList.h"
#include "TcxPopupCalculator.h"

namespace {

class CalcEditTest : public EditorPairTest<TcxCalcEdit> {
 protected:
  void ClickButton(TcxCalcButton button) {
    const TRect rect = edit->Calculator()->GetButtonRect(button);
    ClickAt(edit->Calculator(), (rect.Left + rect.Right) / 2, (rect.Top + rect.Bottom) / 2);
  }
  static TcxCalcButton Digit(int digit) {
    return static_cast<TcxCalcButton>(static_cast<int>(TcxCalcButton::Digit0) + digit);
  }
};

TEST_F(CalcEditTest, ReckonsByMouseAndByKeys) {
  Press("<f4>");
  ASSERT_TRUE(edit->DroppedDown());
  for (const TcxCalcButton button :
       {Digit(1), Digit(2), TcxCalcButton::Multiply, Digit(3), TcxCalcButton::Equals})
    ClickButton(button);
  EXPECT_EQ(edit->GetDisplayText(), "36");
  EXPECT_EQ(After("+4<enter>"), "40");
  EXPECT_FALSE(edit->DroppedDown());
  EXPECT_TRUE(edit->Focused());
  EXPECT_EQ(After("<tab>"), "40");
  EXPECT_TRUE(next->Focused());
  EXPECT_EQ(edit->Value(), 40);
}

TEST_F(CalcEditTest, WhatIsReckonedCountsAlsoWhereAProgramHasOpenedIt) {
  next->SetFocus();
  edit->SetDroppedDown(true);
  Press("12*3=<enter><tab>");
  EXPECT_EQ(edit->Value(), 36);
}

TEST_F(CalcEditTest, AHandlerOfItsClosingLeadsOn) {
  edit->Properties()->OnCloseUp = {
      next, [](TObject* to, TObject*) { static_cast<TcxCalcEdit*>(to)->SetFocus(); }};
  for (const char* keys : {"<f4>7<enter>", "<f4>7<tab>", "<f4>7<+tab>"}) {
    edit->SetValue(1);
    edit->SetFocus();
    Press(keys);
    EXPECT_TRUE(next->Focused()) << keys;
    EXPECT_EQ(edit->Value(), 7) << keys;
  }
}

TEST_F(CalcEditTest, NobodyReckonsForAFieldThatIsSwitchedOff) {
  Press("<f4>7");
  edit->SetEnabled(false);
  EXPECT_FALSE(edit->DroppedDown());
}

TEST_F(CalcEditTest, EscLeavesTheValueAlone) {
  next->SetFocus();
  edit->SetValue(12.5);
  edit->SetFocus();
  EXPECT_EQ(After("<f4>7*8=<esc>"), "12.5");
  EXPECT_FALSE(edit->DroppedDown());
  EXPECT_FALSE(edit->EditModified());
  // What was typed before stays.
  EXPECT_EQ(After("<end>5<f4>99<esc>"), "12.55");
  EXPECT_TRUE(edit->ModifiedAfterEnter());
  // So does the value when there is no result.
  EXPECT_EQ(After("<f4>1/0="), "Error");
  EXPECT_EQ(After("<f4>"), "12.55");
  next->SetFocus();
  EXPECT_EQ(edit->Value(), 12.55);
}

TEST_F(CalcEditTest, TabAndAPressBesideItKeepWhatWasTyped) {
  EXPECT_EQ(After("<f4>15<tab>"), "15");
  EXPECT_FALSE(edit->DroppedDown());
  EXPECT_TRUE(next->Focused());
  EXPECT_EQ(edit->Value(), 15);
  edit->SetFocus();
  Press("<f4>16");
  ClickAt(form, 350, 10);
  EXPECT_FALSE(edit->DroppedDown());
  next->SetFocus();
  EXPECT_EQ(edit->Value(), 16);
  // A sum that was begun, too.
  edit->SetFocus();
  const auto diary = MakeOwned<TEditDiary>();
  diary->Follow(edit);
  diary->check = [](Variant& text, std::string&, bool&) { EXPECT_EQ(text, Variant("15")); };
  Press("<f4>12+3<tab>");
  EXPECT_EQ(edit->Value(), 15);
  edit->Properties()->OnValidate = {};
  edit->SetFocus();
  Press("<f4>20-");
  ClickAt(form, 350, 10);
  next->SetFocus();
  EXPECT_EQ(edit->Value(), 20);
  // Also for who closes the window.
  edit->SetFocus();
  Press("<f4>5*6");
  form->Close();
  EXPECT_EQ(edit->Value(), 30);
}

TEST_F(CalcEditTest, UndoTakesBackASum) {
  edit->SetValue(7);
  EXPECT_EQ(After("<f4>12+3<enter>"), "15");
  EXPECT_EQ(After("<^z>"), "7");
  next->SetFocus();
  EXPECT_EQ(edit->Value(), 7);
}

TEST_F(CalcEditTest, EachOpeningBeginsAnew) {
  Press("<f4>5+3<f4>");
  EXPECT_EQ(After("<f4>2<enter>"), "2");
  edit->Properties()->QuickClose = true;
  EXPECT_EQ(After("<f4>5+3="), "8");
  EXPECT_FALSE(edit->DroppedDown());
  edit->Properties()->SetReadOnly(true);
  Press("<f4>");
  EXPECT_FALSE(edit->DroppedDown());
}

TEST_F(CalcEditTest, HoldingAKeyTypesOnce) {
  Press("<f4>11345");
  display().PressKey('7');
  display().PressKey('7');
  display().ReleaseKey('7');
  display().PressKey(VK_BACK);
  display().PressKey(VK_BACK);
  display().ReleaseKey(VK_BACK);
  Application()->ProcessMessages();
  EXPECT_EQ(edit->GetDisplayText(), "1134");
  Press("<esc>");
}

TEST_F(CalcEditTest, NumbersAreTyped) {
  expectErrors = true;
  EXPECT_EQ(After("1,5x2e3<tab>"), "1,5x2e3");
  EXPECT_EQ(std::exchange(errors, {}).size(), 1u);
  EXPECT_EQ(After("<^a>1,52e3"), "1,52e3");
  EXPECT_FALSE(edit->DroppedDown());
  next->SetFocus();
  EXPECT_EQ(edit->Value(), 1520);
  EXPECT_EQ(edit->GetDisplayText(), "1520");
  edit->SetFocus();
  edit->SelectAllText();
  Press("-<tab>");
  EXPECT_EQ(errors.size(), 1u);
  EXPECT_EQ(After("<esc>"), "1520");
  SetClipboardText("$1,250.50");
  edit->PasteFromClipboard();
  EXPECT_EQ(edit->GetDisplayText(), "$1,250.50");
  next->SetFocus();
  EXPECT_EQ(edit->Value(), 1250.5);
  edit->SetFocus();
  edit->SelectAllText();
  Press("<del><tab>");
  EXPECT_TRUE(edit->EditValue().IsNull());
}

// As copied from a page.
TEST_F(CalcEditTest, EmptyLinesBeforeAPastedNumberDontCount) {
  SetClipboardText("\n\n12\n");
  EXPECT_EQ(After("<f4><^v>"), "12");
  next->PasteFromClipboard();
  EXPECT_EQ(next->Value(), 12);
}

TEST_F(CalcEditTest, ATextThatIsNoNumberDoesNoHarm) {
  next->SetEditValue("none");
  EXPECT_EQ(next->GetDisplayText(), "none");
  EXPECT_EQ(next->Value(), 0);
  next->SetFocus();
  Press("<f4>+5=<esc>");
  EXPECT_EQ(next->EditValue(), Variant("none"));
}

TEST_F(CalcEditTest, StaysEmptyWhereThatIsSetBeforeItHasAPlace) {
  auto* made = New<TcxCalcEdit>(form);
  made->SetText("");
  made->SetParent(form);
  EXPECT_EQ(made->Text(), "");
}

TEST_F(CalcEditTest, WhatItShowsCanBeTyped) {
  edit->Properties()->SetUseThousandSeparator(true);
  EXPECT_EQ(After("<^a>2,553.91"), "2,553.91");
  next->SetFocus();
  EXPECT_EQ(edit->Value(), 2553.91);
  edit->Properties()->SetUseThousandSeparator(false);
  edit->SetFocus();
  EXPECT_EQ(After("<^a>2,5"), "2,5");
}

TEST_F(CalcEditTest, ShowsNumbersInEachForm) {
  TcxCalcEditProperties* properties = edit->Properties();
  TcxCustomEditProperties* cell = properties;
  const auto shown = [cell](double value) { return cell->GetDisplayText(value); };
  properties->SetUseThousandSeparator(true);
  EXPECT_EQ(shown(1234567.25), "1,234,567.25");
  properties->SetScientificFormat(true);
  EXPECT_EQ(shown(1.5), "1.5E0");
  EXPECT_EQ(shown(-2000000), "-2E6");
  EXPECT_EQ(shown(0), "0E0");
  properties->SetScientificFormat(false);
  properties->SetPrecision(3);
  EXPECT_EQ(shown(2.0 / 3), "0.667");
  properties->SetDisplayFormat("0.00 dB");
  EXPECT_EQ(shown(2.0 / 3), "0.67 dB");
  EXPECT_EQ(cell->GetDisplayText(Variant::Null()), "");
}

TEST_F(CalcEditTest, AValueGoesRoundThroughFormItemAndCell) {
  auto* page = New<TForm>(nullptr);
  ReadForm(R"(Page: TForm {
  Power: TcxCalcEdit { Properties.Precision = 4  Properties.QuickClose = True  EditValue = 12.5 }
  Zero: TcxCalcEdit { }
  Empty: TcxCalcEdit { EditValue = null }
})",
           page);
  auto* copy = New<TForm>(nullptr);
  ReadForm(DescribeForm(page), copy);
  const auto find = [copy](const char* name) {
    return static_cast<TcxCalcEdit*>(copy->FindComponent(name));
  };
  EXPECT_EQ(find("Power")->Value(), 12.5);
  EXPECT_EQ(find("Power")->Properties()->Precision(), 4);
  EXPECT_EQ(find("Zero")->EditValue(), Variant(0.0));
  EXPECT_TRUE(find("Empty")->EditValue().IsNull());

  auto* repository = New<TcxEditRepository>(form);
  auto* item = static_cast<TcxEditRepositoryCalcItem*>(
      repository->CreateItem(TcxEditRepositoryCalcItem::Class()));
  item->SetProperties(find("Power")->Properties());
  item->Properties()->ImmediatePost = true;
  edit->SetRepositoryItem(item);
  next->SetRepositoryItem(item);
  EXPECT_EQ(After("<f4>2/3="), "0.6667");

  const auto diary = MakeOwned<TEditDiary>();
  const auto list = MakeOwned<TcxInplaceEditList>(form);
  auto* cell = static_cast<TcxCalcEdit*>(list->GetEditFor(item->Properties()));
  cell->SetParent(form);
  cell->SetBounds(200, 20, 80, 18);
  cell->SetEditValue(Variant::Null());
  diary->Follow(cell);
  TcxCustomEditData* data = nullptr;
  cell->Activate(data);
  Press("<f4>5<esc>");
  EXPECT_EQ(diary->Taken().find("post"), std::string::npos);
  EXPECT_TRUE(cell->Deactivate());
  EXPECT_TRUE(cell->EditValue().IsNull());
  cell->ActivateByKey('4', data);
  Press("2<f4>+1<enter>");
  EXPECT_NE(diary->Taken().find("post"), std::string::npos);
  EXPECT_EQ(cell->EditValue(), Variant(43.0));
  EXPECT_TRUE(cell->Deactivate());
  Free(data);
}

class TKiller : public TObject {
  CLASS(TKiller, TObject)
 public:
  TcxCalcEdit** edit = nullptr;
  void Kill(TObject*) { Free(*edit); }
  void KillAtButton(TObject*, TcxCalcButton&) { Free(*edit); }
};

TEST_F(CalcEditTest, HandlersOfItsWindowMayFreeIt) {
  const auto killer = MakeOwned<TKiller>();
  killer->edit = &edit;
  const auto kill = TNotifyEvent::Of<&TKiller::Kill>(killer.get());
  for (int event = 0; event < 6; ++event) {
    SCOPED_TRACE(event);
    edit = Add(100);
    edit->SetFocus();
    TcxCalcEditProperties* properties = edit->Properties();
    properties->QuickClose = true;
    TNotifyEvent* const events[] = {&properties->OnInitPopup, &properties->OnPopup,
                                    &properties->OnCloseUp, &edit->Calculator()->OnResult,
                                    &edit->Calculator()->OnDisplayChange};
    if (event < 5)
      *events[event] = kill;
    else
      edit->Calculator()->OnButtonClick =
          TcxCalcButtonClickEvent::Of<&TKiller::KillAtButton>(killer.get());
    Press("<f4>1+2=");
    EXPECT_EQ(edit, nullptr);
  }
}

TEST_F(CalcEditTest, HandlersMayDoAnything) {
  TryHandlers({"12<tab>", "<f4>1+2<enter><tab>", "<f4>12<esc>3<tab>"}, 3.0);
}

}  // namespace
