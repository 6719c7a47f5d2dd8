#include "ChoiceFilterHelpers.h"
#include "ExtendedEditorsTest.h"
#include "FormText.h"
#include "ReferencePicture.h"
#include "TAction.h"
#include "TBitmap.h"
#include "TEditDiary.h"
#include "TStrings.h"
#include "TcxCheckBox.h"
#include "TcxComboBox.h"
#include "TcxInplaceEditList.h"

namespace {

class CheckBoxTest : public ExtendedEditorsTest {
 protected:
  void SetUp() override {
    ExtendedEditorsTest::SetUp();
    form = MakeForm(300, 200);
    Add(60);
    box = Add(20);
    box->SetCaption("&Sound");
  }
  TcxCheckBox* Add(int top) {
    auto* result = New<TcxCheckBox>(form);
    result->SetBounds(20, top, 120, 21);
    result->SetParent(form);
    return result;
  }
  void Follow() {
    diary->Follow(box);
    box->OnClick = TNotifyEvent::Of<&TEditDiary::Click>(diary.get());
  }

  const Owned<TEditDiary> diary = MakeOwned<TEditDiary>();
  TForm* form = nullptr;
  TcxCheckBox* box = nullptr;
};

TEST_F(CheckBoxTest, MouseSpaceAndLetterToggle) {
  Follow();
  Click(box);
  EXPECT_TRUE(box->Checked());
  EXPECT_EQ(diary->Taken(), "editing click change value ");
  Click(box);  // two quick clicks are two
  EXPECT_FALSE(box->Checked());
  Drag(Middle(box), {5, 5});
  EXPECT_FALSE(box->Checked());

  display().PressKey(VK_SPACE);
  Application()->ProcessMessages();
  EXPECT_EQ(box->ViewInfo()->Check.look, cglPressed);
  EXPECT_FALSE(box->Checked());
  display().ReleaseKey(VK_SPACE);
  Application()->ProcessMessages();
  EXPECT_TRUE(box->Checked());

  box->Properties()->SetAllowGrayed(true);
  Press("<tab>");
  for (TcxCheckBoxState state : {cbsUnchecked, cbsGrayed, cbsChecked}) {
    Press("<%S>");
    EXPECT_EQ(box->State(), state);
    EXPECT_TRUE(box->Focused());
  }
  box->Properties()->SetReadOnly(true);
  Click(box);
  EXPECT_TRUE(box->Checked());

  box = Add(100);
  Follow();
  diary->allowed = false;
  Click(box);
  EXPECT_FALSE(box->Checked());
}

// A line of help appears above it.
TEST_F(CheckBoxTest, OneThatMovesAsAFieldIsLeftIsTicked) {
  struct Help : TObject {
    void Show(TObject*) { box->SetTop(box->Top() + 40); }
    TcxCheckBox* box = nullptr;
  };
  const auto help = MakeOwned<Help>();
  help->box = box;
  auto* field = Add(90);
  field->OnExit = TNotifyEvent::Of<&Help::Show>(help.get());
  field->SetFocus();
  const TPoint press = Middle(box);
  display().MoveMouse(press);
  display().PressButton();
  Application()->ProcessMessages();
  display().MoveMouse({press.X + 1, press.Y});
  Application()->ProcessMessages();
  display().ReleaseButton();
  Application()->ProcessMessages();
  EXPECT_EQ(box->Top(), 60);
  EXPECT_TRUE(box->Checked());
}

TEST_F(CheckBoxTest, ValuesStandForStates) {
  TcxCheckBoxProperties* properties = box->Properties();
  box->SetEditValue(Variant::Null());
  EXPECT_EQ(box->State(), cbsGrayed);
  properties->SetValueChecked("1");
  properties->SetValueUnchecked("1");              // would be the same
  properties->SetValueUnchecked(Variant::Null());  // is for the grayed box
  EXPECT_TRUE(Variant::Same(properties->ValueUnchecked(), false));
  Variant one = 1;
  box->SetEditValue(one);
  EXPECT_TRUE(box->Checked());
  EXPECT_FALSE(properties->IsEditValueValid(one, false));  // of another type
  EXPECT_EQ(box->GetDisplayText(), "True");
  // Another meaning of the value is another state.
  Follow();
  properties->SetValueChecked("yes");
  EXPECT_EQ(box->State(), cbsGrayed);
  EXPECT_EQ(diary->Taken(), "click change ");

  // Its own state stays, and is stored by its new value.
  box = Add(60);
  for (const char* unchecked : {"N", "no"}) {
    box->Properties()->SetValueChecked("Y");
    box->Properties()->SetValueUnchecked(unchecked);
    EXPECT_EQ(box->State(), cbsUnchecked);
    EXPECT_EQ(box->EditValue().ToText(), unchecked);
  }
}

TEST_F(CheckBoxTest, EscTakesItBack) {
  box->SetFocus();
  Press("<space>");
  EXPECT_TRUE(box->Checked());
  box->Properties()->SetAllowGrayed(true);  // no other value
  Press("<esc>");
  EXPECT_FALSE(box->Checked());
  box->Properties()->SetAllowGrayed(false);

  // The value has changed since he came.
  box->Properties()->SetValueUnchecked("N");
  Press("<space><esc>");
  EXPECT_EQ(box->State(), cbsUnchecked);
}

TEST_F(CheckBoxTest, EditsCells) {
  const auto list = MakeOwned<TcxInplaceEditList>(form);
  const auto column = MakeOwned<TcxCheckBoxProperties>();
  auto* cell = static_cast<TcxCheckBox*>(list->GetEditFor(column.get()));
  cell->SetParent(form);
  cell->SetBounds(200, 20, 80, 18);
  diary->Follow(cell);
  TcxCustomEditData* data = nullptr;
  cell->ActivateByKey(' ', data);
  EXPECT_TRUE(cell->Checked());
  EXPECT_TRUE(cell->Deactivate());
  cell->PostEditValue(false);
  EXPECT_EQ(diary->Taken(), "editing change value validate post ");

  cell->SetEditValue(false);
  cell->SetVisible(false);
  display().MoveMouse(Middle(cell));
  display().PressButton();
  Application()->ProcessMessages();
  const TPoint at = form->ScreenToClient(Middle(cell));
  cell->ActivateByMouse({ssLeft}, at.X, at.Y, data);
  display().ReleaseButton();
  Application()->ProcessMessages();
  EXPECT_TRUE(cell->Checked());
}

TEST_F(CheckBoxTest, HandlersMayDoAnything) {
  expectErrors = true;
  for (const std::string name : {"editing", "click", "change", "value", "validate"}) {
    for (const std::string act : {"free", "raise", "set", "form"}) {
      for (const bool byMouse : {false, true}) {
        SCOPED_TRACE(name + " " + act);
        form = MakeForm(300, 100);
        Add(60);
        box = Add(20);
        Follow();
        box->SetFocus();
        const auto hands = [&] {
          byMouse ? Click(box) : Press("<space>");
          if (box) Press("<tab>");
        };
        diary->TryHandler(
            name, act, box, [&] { box->SetEditValue(Variant::Null()); }, hands);
        if (!box) continue;
        box->SetEditValue(false);
        Click(box);
        EXPECT_TRUE(box->Checked());
      }
    }
  }
}

TEST_F(CheckBoxTest, FollowsItsAction) {
  auto* action = New<TAction>(form);
  action->SetCaption("Beep");
  action->SetChecked(true);
  Follow();
  box->SetAction(action);
  EXPECT_TRUE(box->Checked());
  action->SetChecked(false);
  EXPECT_FALSE(box->Checked());
  EXPECT_EQ(box->Caption(), "Beep");
  EXPECT_EQ(diary->Taken(), "");
}

// Without a tick the first click would leave the setting as it is, or switch it off.
TEST_F(CheckBoxTest, AFormShowsWhatItsActionSays) {
  ReadForm(R"(Page: TForm {
      Sound: TcxCheckBox { Action = Beep }
      Lamp: TcxCheckBox { Action = Blink }
      Beep: TAction { Checked = True }
      Blink: TAction { }
    })",
           form);
  EXPECT_TRUE(static_cast<TcxCheckBox*>(form->FindComponent("Sound"))->Checked());
  EXPECT_FALSE(static_cast<TcxCheckBox*>(form->FindComponent("Lamp"))->Checked());
}

TEST_F(CheckBoxTest, StoredFormsKeepIt) {
  constexpr std::string_view kForm = R"(Page: TForm {
  Sound: TcxCheckBox {
    Caption = "Sound"
    Properties.Alignment = taRightJustify
    Properties.ValueChecked = 1
    Properties.ValueUnchecked = 0
    State = cbsChecked
  }
  Old: TcxCheckBox { Properties.Caption = "Old" }
})";
  auto* page = New<TForm>(nullptr);
  ReadForm(kForm, page);
  const std::string written = DescribeForm(page);
  auto* copy = New<TForm>(nullptr);
  ReadForm(written, copy);
  for (TForm* each : {page, copy}) {
    auto* sound = static_cast<TcxCheckBox*>(each->FindComponent("Sound"));
    EXPECT_TRUE(Variant::Same(sound->EditValue(), 1));
    EXPECT_EQ(sound->Properties()->HorzAlignment(), taRightJustify);
    EXPECT_EQ(static_cast<TcxCheckBox*>(each->FindComponent("Old"))->Caption(), "Old");
  }
}

TEST_F(CheckBoxTest, FiltersChooseItsValues) {
  const auto helper = FilterEditsController()->GetHelperClass(TcxCheckBoxProperties::Class());
  const auto combo =
      Owned<TcxCustomEdit>(CreateFilterValueEdit(helper, box->Properties(), nullptr));
  for (const Variant& value : {Variant(true), Variant(false), Variant::Null()}) {
    helper->ApplyFilterValue(combo.get(), box->Properties(), value);
    const auto chosen = helper->GetValueAndText(combo.get(), box->Properties());
    EXPECT_TRUE(Variant::Same(chosen.value, value));
    EXPECT_EQ(chosen.text, value.IsNull() ? "" : value.ToText());
  }
}

// Columns: native, flat, standard, ultra-flat, office.
TEST_F(CheckBoxTest, IsPhotographed) {
  form = MakeForm(560, 220);
  const char* const captions[] = {
      "Unchecked", "Checked", "Grayed", "&Focused", "Disabled", "Right", "A caption of\ntwo lines"};
  for (int look = 0; look < 5; ++look)
    for (int row = 0; row < 7; ++row) {
      box = New<TcxCheckBox>(form);
      box->SetBounds(8 + 110 * look, 8 + 26 * row, 104, 21);
      TcxLookAndFeel* lookAndFeel = box->Style()->LookAndFeel();
      lookAndFeel->SetNativeStyle(look == 0);
      if (look > 0) lookAndFeel->SetKind(static_cast<TcxLookAndFeelKind>(look - 1));
      box->SetCaption(captions[row]);
      box->SetState(row == 0 ? cbsUnchecked : row == 2 ? cbsGrayed : cbsChecked);
      if (row == 5) box->Properties()->SetHorzAlignment(taRightJustify);
      box->Properties()->SetMultiLine(row == 6);
      box->SetParent(form);
      if (row == 3 && look == 2) box->SetFocus();
      box->SetEnabled(row != 4);
    }
  EXPECT_TRUE(MatchesPicture(Picture(form), "ui/editors-extended/checks/check-boxes.png"));
}

TEST(CheckGlyphStripTest, NeverLooksBeyondItsPictures) {
  const struct {
    int count;
    int checked;
    int grayed;
    int pressedGrayed;
  } cases[] = {{1, 0, 0, 0}, {2, 1, 1, 1}, {3, 1, 2, 2}, {4, 1, 2, 2}, {6, 1, 2, 5}};
  for (const auto& c : cases) {
    const CheckGlyphStrip strip{nullptr, c.count};
    EXPECT_EQ(strip.IndexOf(cbsChecked, false), c.checked);
    EXPECT_EQ(strip.IndexOf(cbsGrayed, false), c.grayed);
    EXPECT_EQ(strip.IndexOf(cbsGrayed, true), c.pressedGrayed);
  }
}

}  // namespace
