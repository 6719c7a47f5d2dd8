#include "ChoiceFilterHelpers.h"
#include "ExtendedEditorsTest.h"
#include "FormText.h"
#include "InOneUpdate.h"
#include "ReferencePicture.h"
#include "TCustomEdit.h"
#include "TEditDiary.h"
#include "TcxCheckBox.h"
#include "TcxComboBox.h"
#include "TcxInplaceEditList.h"
#include "TcxRadioGroup.h"
#include "WindowPainting.h"

namespace {

// Paints a group's ground.
class TGround : public TObject {
  CLASS(TGround, TObject)
 public:
  void Paint(TObject*, TcxCanvas* canvas, const TRect& bounds, TcxPainterClass, bool& done) {
    canvas->FillRectWithColor(bounds, clBlue);
    done = true;
    if (then) then();
  }
  std::function<void()> then;
};

class TEar : public TObject {
  CLASS(TEar, TObject)
 public:
  void Hear(TObject*) { then(); }
  std::function<void()> then;
};

class RadioGroupTest : public ExtendedEditorsTest {
 protected:
  void SetUp() override {
    ExtendedEditorsTest::SetUp();
    form = MakeForm(400, 260);
    before = AddBox(10);
    group = Add(40);
    after = AddBox(200);
    before->SetFocus();
  }
  TcxCheckBox* AddBox(int top) {
    auto* box = New<TcxCheckBox>(form);
    box->SetBounds(20, top, 100, 20);
    box->SetParent(form);
    return box;
  }
  TcxRadioGroup* Add(int top) {
    auto* result = New<TcxRadioGroup>(form);
    result->SetBounds(20, top, 200, 110);
    result->SetCaption("&Polarity");
    for (const char* caption : {"Vertical", "Horizontal", "Left", "Right", "None"})
      result->Properties()->Items()->Add()->SetCaption(caption);
    result->Properties()->SetColumns(2);
    result->SetParent(form);
    return result;
  }
  void Follow() {
    diary->Follow(group);
    group->OnClick = TNotifyEvent::Of<&TEditDiary::Click>(diary.get());
  }

  const Owned<TEditDiary> diary = MakeOwned<TEditDiary>();
  TForm* form = nullptr;
  TcxRadioGroup* group = nullptr;
  TcxCheckBox* before = nullptr;
  TcxCheckBox* after = nullptr;
};

TEST_F(RadioGroupTest, AFieldOnItShowsTheNewGroundAtItsCorners) {
  auto* field = New<TEdit>(form);
  field->SetBounds(100, 80, 80, 21);
  field->SetParent(group);
  Picture(form);
  form->SetColor(clRed);
  const PixelImage changed = Picture(form);
  RedrawWindow(form->Handle(), nullptr, {},
               RDW_INVALIDATE | RDW_ERASE | RDW_FRAME | RDW_ALLCHILDREN);
  EXPECT_EQ(Picture(form).pixels, changed.pixels);
}

TEST_F(RadioGroupTest, TheMouseChooses) {
  Follow();
  Click(group->Buttons(1));
  EXPECT_EQ(group->ItemIndex(), 1);
  EXPECT_EQ(group->EditValue().ToText(), "Horizontal");
  EXPECT_EQ(diary->Taken(), "editing click change value ");
  Click(group->Buttons(1));
  EXPECT_EQ(diary->Taken(), "");
  Click(group->Buttons(2));
  EXPECT_EQ(group->ItemIndex(), 2);
  EXPECT_FALSE(group->Buttons(1)->Checked());
  group->Properties()->Items()->Items(3)->SetEnabled(false);
  Click(group->Buttons(3));
  EXPECT_EQ(group->ItemIndex(), 2);
  Press("<esc>");
  EXPECT_EQ(group->ItemIndex(), -1);
}

// Three rows: 0 1 2 and 3 4.
TEST_F(RadioGroupTest, ArrowsMoveAndDoNotGoRound) {
  Press("<%P>");
  EXPECT_EQ(group->ItemIndex(), -1);
  Press("<space>");
  EXPECT_EQ(group->ItemIndex(), 0);
  const struct {
    const char* keys;
    int index;
  } steps[] = {{"<up>", 0},    {"<left>", 0}, {"<down><down>", 2}, {"<down>", 2},
               {"<right>", 2}, {"<up>", 1},   {"<right>", 4},      {"<down>", 4},
               {"<right>", 4}, {"<up>", 3},   {"<left>", 0}};
  for (const auto& step : steps) {
    Press(step.keys);
    EXPECT_EQ(group->ItemIndex(), step.index) << step.keys;
  }
}

TEST_F(RadioGroupTest, ArrowsPassDisabledItems) {
  const struct {
    int columns;
    std::vector<int> disabled;
    int from;
    const char* keys;
    int index;
  } cases[] = {{1, {1, 2}, 0, "<down>", 3},
               {1, {1, 2}, 3, "<up>", 0},
               {1, {0}, 1, "<up>", 1},
               {1, {4}, 3, "<down>", 3},
               {2, {1}, 0, "<down>", 2},
               {2, {2}, 1, "<down>", 1},
               {5, {1, 2}, 0, "<right>", 3},
               {5, {1}, 2, "<left>", 0},
               {1, {0, 1, 3, 4}, 2, "<up><down>", 2}};
  for (const auto& each : cases) {
    SCOPED_TRACE(testing::Message() << each.columns << " columns, " << each.from << each.keys);
    group->Properties()->SetColumns(each.columns);
    for (int i = 0; i < 5; ++i)
      group->Properties()->Items()->Items(i)->SetEnabled(!std::ranges::count(each.disabled, i));
    group->SetItemIndex(each.from);
    group->SetFocus();
    Press(each.keys);
    EXPECT_EQ(group->ItemIndex(), each.index);
    EXPECT_TRUE(group->Buttons(each.index)->Focused());
  }
}

TEST_F(RadioGroupTest, IsFilledAndSetInOneUpdate) {
  TcxRadioGroupItems* items = group->Properties()->Items();
  const std::function<void()> ways[] = {[&] { group->SetItemIndex(4); },
                                        [&] { group->SetEditValue("e"); }};
  for (const auto& choose : ways) {
    items->Clear();
    InOneUpdate(items, [&] {
      for (const char* caption : {"a", "b", "c", "d", "e"}) items->Add()->SetCaption(caption);
      choose();
    });
    EXPECT_EQ(group->ItemIndex(), 4);
    EXPECT_EQ(group->EditValue(), Variant("e"));
  }
}

// A field beside the group chooses there as it is left.
TEST_F(RadioGroupTest, WhoChoosesIsRightAlsoWhereTheFieldThatIsLeftHasChosen) {
  const auto ear = MakeOwned<TEar>();
  ear->then = [this] { group->SetItemIndex(1); };
  before->OnExit = TNotifyEvent::Of<&TEar::Hear>(ear.get());
  Click(group->Buttons(0));
  EXPECT_EQ(group->ItemIndex(), 0);
  EXPECT_TRUE(group->Buttons(0)->Focused());
  group->Properties()->Items()->Items(0)->SetCaption("&Vertical");
  before->SetFocus();
  Press("<%v>");
  EXPECT_EQ(group->ItemIndex(), 0);
  EXPECT_TRUE(group->Buttons(0)->Focused());
  // Tab and the group's own letter lead to the chosen one.
  for (const char* key : {"<tab>", "<%p>"}) {
    group->SetItemIndex(0);
    before->SetFocus();
    Press(key);
    EXPECT_EQ(group->ItemIndex(), 1) << key;
    EXPECT_TRUE(group->Buttons(1)->Focused()) << key;
  }
}

TEST_F(RadioGroupTest, TheKeyboardFollowsAProgramThatChoosesAnotherOne) {
  const auto ear = MakeOwned<TEar>();
  ear->then = [this] { group->SetItemIndex(0); };
  group->Properties()->Items()->Items(1)->SetCaption("&Horizontal");
  group->Properties()->OnEditValueChanged = TNotifyEvent::Of<&TEar::Hear>(ear.get());
  for (const char* key : {"<%h>", "<down>"}) {
    group->SetFocus();
    Press(key);
    EXPECT_EQ(group->ItemIndex(), 0) << key;
    EXPECT_TRUE(group->Buttons(0)->Focused()) << key;
  }
}

TEST_F(RadioGroupTest, TabPassesItAsOne) {
  group->SetItemIndex(1);
  Press("<tab>");
  EXPECT_TRUE(group->Buttons(1)->Focused());
  Press("<tab>");
  EXPECT_TRUE(after->Focused());
  Press("<+tab><+tab>");
  EXPECT_TRUE(before->Focused());
  EXPECT_EQ(group->ItemIndex(), 1);
  // Also by way of another item than the chosen one.
  group->Properties()->Items()->Items(1)->SetEnabled(false);
  Press("<tab>");
  EXPECT_TRUE(group->Buttons(0)->Focused());
  EXPECT_EQ(group->ItemIndex(), 1);
}

TEST_F(RadioGroupTest, WhatIsPassedStaysAsItIs) {
  Press("<tab>");
  EXPECT_TRUE(group->Buttons(0)->Focused());
  Press("<tab>");
  EXPECT_TRUE(after->Focused());
  Press("<+tab>");
  EXPECT_TRUE(group->Focused());
  EXPECT_EQ(group->ItemIndex(), -1);
  Press("<down>");
  EXPECT_EQ(group->ItemIndex(), 1);
}

TEST_F(RadioGroupTest, WhoMayNotChangeItOnlyLooks) {
  group->Properties()->SetReadOnly(true);
  Press("<tab>");
  EXPECT_TRUE(group->Focused());
  Press("<down><space>");
  Click(group->Buttons(3));
  EXPECT_EQ(group->ItemIndex(), -1);
  EXPECT_TRUE(group->EditValue().IsNull());

  group->Properties()->SetReadOnly(false);
  before->SetFocus();
  Follow();
  diary->allowed = false;
  Click(group->Buttons(3));
  EXPECT_EQ(group->ItemIndex(), -1);
}

TEST_F(RadioGroupTest, AButtonGoesWithItsItem) {
  TcxRadioGroupItems* items = group->Properties()->Items();
  const auto left =
      std::vector<TWinControl*>{group->Buttons(0), group->Buttons(3), group->Buttons(4)};
  group->Buttons(3)->SetFocus();
  items->Delete(1);
  EXPECT_TRUE(group->Buttons(2)->Focused());
  items->Delete(1);
  for (int i = 0; i < 3; ++i) EXPECT_EQ(group->Buttons(i), left[i]);
  EXPECT_EQ(group->Buttons(1)->Caption(), "Right");
}

TEST_F(RadioGroupTest, ValuesStandForItems) {
  TcxRadioGroupItems* items = group->Properties()->Items();
  items->Items(0)->SetValue(1);
  items->Items(1)->SetValue("1");
  group->SetEditValue("1");
  EXPECT_EQ(group->ItemIndex(), 0);
  group->SetItemIndex(99);
  EXPECT_EQ(group->EditValue().ToText(), "None");
  group->SetEditValue("horizontal");
  EXPECT_EQ(group->ItemIndex(), -1);
  EXPECT_FALSE(group->EditModified());
  group->SetItemIndex(2);
  items->Delete(0);
  EXPECT_EQ(group->ButtonCount(), 4);
  EXPECT_EQ(group->ItemIndex(), 1);  // the same item
  group->SetItemIndex(-5);
  EXPECT_TRUE(group->EditValue().IsNull());
}

TEST_F(RadioGroupTest, AChosenItemStaysChosenUnderAnotherNameOrValue) {
  TcxRadioGroupItems* items = group->Properties()->Items();
  group->SetItemIndex(1);
  items->Items(1)->SetCaption("Horizontal (3)");
  EXPECT_EQ(group->ItemIndex(), 1);
  EXPECT_EQ(group->EditValue().ToText(), "Horizontal (3)");
  items->Items(1)->SetCaption("Vertical");  // as another one's
  EXPECT_EQ(group->ItemIndex(), 1);
  for (int i = 0; i < 5; ++i) items->Items(i)->SetValue(i);
  EXPECT_EQ(group->EditValue().ToText(), "1");
  // Filled anew, it is the value that counts, not what is "1" for a moment.
  items->Clear();
  for (int i = 0; i < 3; ++i) {
    items->Add()->SetCaption(std::to_string(i + 1));
    items->Items(i)->SetValue(i);
  }
  EXPECT_EQ(group->ItemIndex(), 1);
}

// The button that has gone had the keyboard.
TEST_F(RadioGroupTest, StaysWithTheKeyboardWhenItemsGo) {
  group->SetItemIndex(4);
  group->SetFocus();
  group->Properties()->Items()->Delete(0);
  EXPECT_TRUE(group->Buttons(3)->Focused());
  Press("<up>");
  EXPECT_EQ(group->EditValue().ToText(), "Right");
  group->Properties()->Items()->Clear();
  EXPECT_TRUE(group->Focused());
  EXPECT_EQ(group->EditValue().ToText(), "Right");
  group->Properties()->Items()->Add()->SetCaption("Anew");
  EXPECT_TRUE(group->Buttons(0)->Focused());
  // Also while a dialog is open.
  MakeForm(100, 100)->SetFocus();
  group->Properties()->Items()->Clear();
  group->Properties()->Items()->Add()->SetCaption("Again");
  form->SetFocus();
  EXPECT_TRUE(group->Buttons(0)->Focused());
}

TEST_F(RadioGroupTest, AButtonHasTheKeyboardWhoeverLeadsToTheGroup) {
  group->SetItemIndex(1);
  const std::function<void()> ways[] = {
      [&] { form->SetActiveControl(group); },
      [&] { form->FocusControl(group); },
      [&] {
        form->Hide();
        form->SetActiveControl(group);
        form->Show();
      },
  };
  for (const auto& lead : ways) {
    before->SetFocus();
    lead();
    EXPECT_EQ(form->ActiveControl(), group->Buttons(1));
    Press("<down>");
    EXPECT_EQ(group->ItemIndex(), 2);
    Press("<up>");
  }
}

TEST_F(RadioGroupTest, ItsButtonsStandOnWhatTheProgramPaints) {
  const auto ground = MakeOwned<TGround>();
  group->OnCustomPaintBackground = TcxCustomPaintPartEvent::Of<&TGround::Paint>(ground.get());
  for (const bool isNative : {true, false}) {
    group->Style()->LookAndFeel()->SetNativeStyle(isNative);
    Picture(form);
    EXPECT_EQ(display().PixelAt(group->Buttons(0)->ClientToScreen({1, 1})), 0x0000FFu) << isNative;
  }
  ground->then = [&] {
    ground->then = nullptr;
    Free(group);
  };
  group->Buttons(0)->Repaint();
  Application()->ProcessMessages();
}

TEST_F(RadioGroupTest, EditsCells) {
  const auto list = MakeOwned<TcxInplaceEditList>(form);
  const auto column = MakeOwned<TcxRadioGroupProperties>();
  for (const char* caption : {"A", "B", "C"}) column->Items()->Add()->SetCaption(caption);
  column->SetColumns(3);
  auto* cell = static_cast<TcxRadioGroup*>(list->GetEditFor(column.get()));
  cell->SetParent(form);
  cell->SetBounds(230, 20, 150, 20);
  cell->SetEditValue("B");
  TcxCustomEditData* data = nullptr;
  cell->Activate(data);
  EXPECT_TRUE(cell->Buttons(1)->Focused());
  Press("<right>");  // moves, and chooses by Space
  EXPECT_EQ(cell->EditValue().ToText(), "B");
  Press("<space>");
  EXPECT_EQ(cell->EditValue().ToText(), "C");
  cell->Properties()->Items()->Items(1)->SetEnabled(false);
  Press("<left><space>");
  EXPECT_EQ(cell->EditValue().ToText(), "A");

  cell->SetEditValue("C");
  cell->SetVisible(false);
  const TPoint first = form->ScreenToClient(Middle(cell->Buttons(0)));
  display().MoveMouse(form->ClientToScreen(first));
  display().PressButton();
  Application()->ProcessMessages();
  cell->ActivateByMouse({ssLeft}, first.X, first.Y, data);
  display().ReleaseButton();
  Application()->ProcessMessages();
  EXPECT_EQ(cell->EditValue().ToText(), "A");
}

TEST_F(RadioGroupTest, HandlersMayDoAnything) {
  expectErrors = true;
  for (const std::string name : {"editing", "click", "change", "value"})
    for (const std::string act : {"free", "raise", "set", "items", "form"})
      for (const bool byMouse : {false, true}) {
        SCOPED_TRACE(name + " " + act);
        form = MakeForm(300, 200);
        before = AddBox(0);
        group = Add(30);
        group->SetItemIndex(0);
        group->SetFocus();
        Follow();
        const auto change = [&] {
          if (act == "set") group->SetEditValue("Left");
          if (act == "items") group->Properties()->Items()->Clear();
        };
        diary->TryHandler(name, act, group, change,
                          [&] { byMouse ? Click(group->Buttons(1)) : Press("<down>"); });
        if (!group || act == "items") continue;
        Click(group->Buttons(4));
        EXPECT_EQ(group->ItemIndex(), 4);
      }
}

// A program that shows all its settings anew after each choice.
TEST_F(RadioGroupTest, ItsChoiceMayBeSetAgainInItsEvents) {
  group->SetItemIndex(0);
  Follow();
  diary->then = [&](const std::string& event) {
    if (event != "editing" && diary->events.size() < 100) group->SetItemIndex(group->ItemIndex());
  };
  Click(group->Buttons(1));
  EXPECT_EQ(diary->Taken(), "editing click change value ");
}

TEST_F(RadioGroupTest, StoredFormsKeepIt) {
  auto* page = New<TForm>(nullptr);
  ReadForm(R"(Page: TForm {
  Group: TcxRadioGroup {
    Caption = "Polarity"
    ItemIndex = 1
    Alignment = alTopCenter
    Properties.Columns = 2
    Properties.Items = < { Caption = "V"  Value = 0 } { Caption = "H"  Value = 1 } >
  }
})",
           page);
  auto* copy = New<TForm>(nullptr);
  ReadForm(DescribeForm(page), copy);
  for (TForm* each : {page, copy}) {
    group = static_cast<TcxRadioGroup*>(each->FindComponent("Group"));
    EXPECT_EQ(group->ItemIndex(), 1);
    EXPECT_TRUE(Variant::Same(group->EditValue(), 1));
    EXPECT_EQ(group->Alignment(), alTopCenter);
  }
}

TEST_F(RadioGroupTest, FiltersChooseItsValues) {
  const auto helper = FilterEditsController()->GetHelperClass(TcxRadioGroupProperties::Class());
  const auto combo =
      Owned<TcxCustomEdit>(CreateFilterValueEdit(helper, group->Properties(), nullptr));
  helper->ApplyFilterValue(combo.get(), group->Properties(), "Left");
  EXPECT_EQ(helper->GetValueAndText(combo.get(), group->Properties()).value.ToText(), "Left");
  helper->ApplyFilterValue(combo.get(), group->Properties(), "Up");
  EXPECT_TRUE(helper->GetValueAndText(combo.get(), group->Properties()).value.IsNull());
}

TEST_F(RadioGroupTest, ButtonsWorkAlone) {
  TcxRadioButton* buttons[2];
  for (TcxRadioButton*& button : buttons) {
    button = New<TcxRadioButton>(form);
    button->SetBounds(20, &button == buttons ? 160 : 180, 100, 18);
    button->SetParent(form);
  }
  Click(buttons[0]);
  EXPECT_TRUE(buttons[0]->Checked());
  Click(buttons[1]);
  EXPECT_FALSE(buttons[0]->Checked());
  Press("<up>");
  EXPECT_TRUE(buttons[0]->Checked());
  buttons[0]->SetPopupMenu(form);  // which is no menu
  EXPECT_EQ(buttons[0]->PopupMenu(), nullptr);
}

TEST_F(RadioGroupTest, AButtonLeftWithTheMouseHeldIsLitNoLonger) {
  auto* button = New<TcxRadioButton>(form);
  button->SetBounds(10, 10, 100, 20);
  button->SetParent(form);
  const TPoint outside = form->ClientToScreen({form->ClientWidth() - 2, form->ClientHeight() - 2});
  ClickAt(Middle(button));
  display().MoveMouse(outside);
  const auto before = Picture(button).pixels;
  display().MoveMouse(Middle(button));
  display().PressButton();
  Application()->ProcessMessages();
  display().MoveMouse(outside);
  Application()->ProcessMessages();
  display().ReleaseButton();
  EXPECT_EQ(Picture(button).pixels, before);
}

// All places of a caption, then the looks.
TEST_F(RadioGroupTest, IsPhotographed) {
  form = MakeForm(760, 420);
  for (int i = 0; i < 20; ++i) {
    group = New<TcxRadioGroup>(form);
    group->SetBounds(8 + 150 * (i % 5), 8 + 103 * (i / 5), 142, 95);
    group->SetCaption(i < 13 ? "Caption" : i == 18 ? "" : "&Look");
    if (i < 13) group->SetAlignment(static_cast<TcxCaptionAlignment>(i));
    for (const char* caption : {"One", "Two"})
      group->Properties()->Items()->Add()->SetCaption(caption);
    TcxLookAndFeel* look = group->Style()->LookAndFeel();
    if (i >= 13 && i < 17) {
      look->SetNativeStyle(false);
      look->SetKind(static_cast<TcxLookAndFeelKind>(i - 13));
    } else {
      look->SetNativeStyle(true);
    }
    group->PanelStyle()->SetActive(i == 17);
    group->SetParent(form);
    group->SetItemIndex(0);
    group->SetEnabled(i != 19);
  }
  EXPECT_TRUE(MatchesPicture(Picture(form), "ui/editors-extended/groups/groups.png"));
}

}  // namespace
