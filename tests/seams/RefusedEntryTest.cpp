#include "MessageBox.h"
#include "TButton.h"
#include "TCheckBox.h"
#include "TComboBox.h"
#include "TCustomTreeView.h"
#include "TListBox.h"
#include "TPanel.h"
#include "TRadioButton.h"
#include "TcxCheckBox.h"
#include "TcxCheckListBox.h"
#include "TcxDateEdit.h"
#include "TcxGrid.h"
#include "TcxGridTableView.h"
#include "TcxRadioGroup.h"
#include "VariantTexts.h"
#include "WrittenFormTest.h"

namespace {

constexpr std::string_view kRefusingForm = R"(
Form: TForm {
  ClientWidth = 600  ClientHeight = 400
  Day: TcxDateEdit { Left = 10  Top = 10  Width = 120 }
  Tree: TTreeView { Left = 10  Top = 50  Width = 120  Height = 80 }
  List: TListBox { Left = 140  Top = 50  Width = 120  Height = 80  Items.Strings = ( "a" "b" "c" "d" "e" ) }
  Combo: TComboBox { Left = 270  Top = 80  Width = 120  Items.Strings = ( "a" "b" ) }
  Check: TCheckBox { Left = 400  Top = 80  Width = 120  Caption = "Check" }
  Tick: TcxCheckBox { Left = 400  Top = 130  Width = 120  Caption = "Tick" }
  Radio: TRadioButton { Left = 400  Top = 100  Width = 120  Caption = "Radio" }
  People: TcxCheckListBox { Left = 10  Top = 150  Width = 120  Height = 80  Items = < { Text = "a" } { Text = "b" } { Text = "c" } { Text = "d" } { Text = "e" } > }
  Group: TcxRadioGroup { Left = 140  Top = 150  Width = 120  Height = 80  Properties.Items = < { Caption = "a" } { Caption = "b" } { Caption = "c" } > }
  Grid: TcxGrid {
    Left = 270  Top = 150  Width = 300  Height = 120
    View: TcxGridTableView {
      Names: TcxGridColumn { PropertiesClassName = "TcxTextEditProperties" }
      Days: TcxGridColumn { DataBinding.ValueType = "DateTime"  PropertiesClassName = "TcxDateEditProperties" }
    }
    Level: TcxGridLevel { GridView = View }
  }
}
)";

// Somebody has typed what is no date, and goes on to something else before that is put right.
class RefusedEntryTest : public WrittenFormTest {
 protected:
  void SetUp() override {
    WrittenFormTest::SetUp();
    expectErrors = true;
    MakeWindow(kRefusingForm);
    for (const char* name : {"a", "b", "c"}) Part<TTreeView>("Tree")->Items()->Add(nullptr, name);
    window->Show();
    Application()->ProcessMessages();
  }
  TButton* AddCancel() {
    auto* const cancel = New<TButton>(window);
    cancel->SetParent(window);
    cancel->SetTop(300);
    cancel->SetCancel(true);
    cancel->OnClick = Do([this](TObject*) { window->Close(); });
    return cancel;
  }
};

TEST_F(RefusedEntryTest, NothingElseIsChosenByAClick) {
  struct Case {
    const char* name;
    TPoint place;
    std::function<int()> chosen;
  };
  const Case cases[] = {
      {"Tree", {30, 30}, [&] { return int{Part<TTreeView>("Tree")->Selected() != nullptr}; }},
      {"List", {30, 30}, [&] { return Part<TListBox>("List")->ItemIndex() + 1; }},
      {"Combo", {30, 10}, [&] { return int{Part<TComboBox>("Combo")->DroppedDown()}; }},
      {"Check", {5, 8}, [&] { return int{Part<TCheckBox>("Check")->Checked()}; }},
      {"Tick", {8, 10}, [&] { return int{Part<TcxCheckBox>("Tick")->Checked()}; }},
      {"Radio", {5, 8}, [&] { return int{Part<TRadioButton>("Radio")->Checked()}; }},
      {"People",
       {10, 30},
       [&] { return Part<TcxCheckListBox>("People")->EditValue().ToInteger(); }},
      {"Group", {20, 40}, [&] { return Part<TcxRadioGroup>("Group")->ItemIndex() + 1; }},
  };
  auto* const day = Part<TcxDateEdit>("Day");
  for (const auto& [name, place, chosen] : cases) {
    SCOPED_TRACE(name);
    day->SetFocus();
    Press("<^a>31.31.");
    errors.clear();
    ClickAt(Part<TControl>(name), place.X, place.Y);
    EXPECT_EQ(errors.size(), 1u) << "it is told once";
    EXPECT_EQ(chosen(), 0);
    EXPECT_EQ(day->GetDisplayText(), "31.31.");
    // It was the entry that held it back.
    Press("<esc>");
    display().Advance(1000);
    ClickAt(Part<TControl>(name), place.X, place.Y);
    EXPECT_NE(chosen(), 0);
    Press("<esc>");
  }
}

// In a window that is no dialog, either. It is given up then, and its × asks.
TEST_F(RefusedEntryTest, WhoCancelsIsNotHeldBack) {
  struct Closing : TObject {
    TForm* form = nullptr;
    void KeyDown(TObject*, std::uint16_t& key, TShiftState) {
      if (key == VK_ESCAPE) form->Close();
    }
  };
  const auto closing = MakeOwned<Closing>();
  closing->form = window;
  auto* const day = Part<TcxDateEdit>("Day");
  day->SetDate(45351);
  TButton* const cancel = AddCancel();
  const std::function<void()> ways[] = {[&] { Click(cancel); }, [&] { Press("<esc>"); },
                                        [&] {
                                          window->SetKeyPreview(true);
                                          window->OnKeyDown =
                                              TKeyEvent::Of<&Closing::KeyDown>(closing.get());
                                          Press("<esc>");
                                        },
                                        [&] {
                                          cancel->OnClick = Do([&](TObject*) { window->Hide(); });
                                          Click(cancel);
                                        }};
  for (const auto& way : ways) {
    SCOPED_TRACE(&way - ways);
    day->SetFocus();
    Press("<^a>31.31.");
    display().Advance(1000);
    way();
    EXPECT_FALSE(window->Visible());
    EXPECT_TRUE(errors.empty());
    window->Show();
    Application()->ProcessMessages();
    EXPECT_EQ(day->Text(), "2/29/2024");
  }
  Press("<^a>31.31.");
  PostMessage(window->Handle(), WM_CLOSE);
  Application()->ProcessMessages();
  EXPECT_TRUE(window->Visible());
  EXPECT_EQ(errors.size(), 1u);

  // Nor where the program says by itself what is wrong.
  day->OwnProperties()->OnValidate = {
      window, [](TObject*, TObject*, Variant&, std::string& text, bool& error) {
        text.clear();
        error = true;
      }};
  cancel->OnClick = Do([&](TObject*) { window->Close(); });
  Click(cancel);
  EXPECT_FALSE(window->Visible());
}

// What the program can't do with a right entry is told, though.
TEST_F(RefusedEntryTest, WhoCancelsIsHeldBackByNoHandler) {
  TButton* const cancel = AddCancel();
  auto* const day = Part<TcxDateEdit>("Day");
  const TNotifyEvent fail = Do([](TObject*) { throw Exception("The disk is full."); });
  const struct {
    TNotifyEvent changed, left;
    std::vector<std::string> told;
  } cases[] = {{fail, {}, {"The disk is full."}},
               {{}, fail, {"The disk is full."}},
               {{}, Do([&](TObject*) { day->SetFocus(); }), {}}};
  for (const auto& each : cases) {
    SCOPED_TRACE(&each - cases);
    window->Show();
    day->SetDate(45351);
    day->SetFocus();
    day->OwnProperties()->OnEditValueChanged = each.changed;
    day->OnExit = each.left;
    Press("<^a>1/2/2020");
    display().Advance(1000);
    Click(cancel);
    EXPECT_FALSE(window->Visible());
    EXPECT_EQ(std::exchange(errors, {}), each.told);
    day->OwnProperties()->OnEditValueChanged = {};
    day->OnExit = {};
  }
}

TEST_F(RefusedEntryTest, WhoCancelsKeepsTheRestOfARow) {
  auto* const rows = Part<TcxGridTableView>("View")->DataController();
  rows->SetRecordCount(1);
  TButton* const close = AddCancel();
  Part<TcxGrid>("Grid")->SetFocus();
  Press("Anna<tab>31.31.");
  Click(close);
  EXPECT_FALSE(window->Visible());
  EXPECT_FALSE(rows->IsEditing());
  EXPECT_EQ(VariantToAnsiString(rows->GetValue(0, 0)), "Anna");
  EXPECT_TRUE(VariantToAnsiString(rows->GetValue(0, 1)).empty());

  // It is not dropped without a word where it can't do without that.
  rows->OnBeforePost = {
      window, [](TObject*, TcxCustomDataController*) { throw Exception("A day is missing."); }};
  window->Show();
  Part<TcxGrid>("Grid")->SetFocus();
  Press("<home>Berta<tab>31.31.");
  Click(close);
  EXPECT_TRUE(window->Visible());
  EXPECT_EQ(errors, std::vector<std::string>{"A day is missing."});
  EXPECT_EQ(VariantToAnsiString(rows->GetValue(0, 0)), "Berta");
  rows->OnBeforePost = {};
}

// The list had the keyboard when the message closed, and lost it again.
TEST_F(RefusedEntryTest, AfterAMessageThatRefusesTheListTakesTheNextClick) {
  auto* const day = Part<TcxDateEdit>("Day");
  auto* const list = Part<TListBox>("List");
  day->OwnProperties()->OnValidate = {
      window, [](TObject*, TObject*, Variant& value, std::string&, bool&) {
        if (value.ToText() != "1/1/2020") return;
        ShowMessage("That is a holiday.");
        Abort();
      }};
  day->SetFocus();
  Press("<^a>1/1/2020");
  display().WhenIdle([&] {
    display().Advance(700);
    display().TypeKey(VK_RETURN);
  });
  ClickAt(list, 30, 30);
  EXPECT_TRUE(day->Focused());
  Press("1/2/2020");
  display().Advance(1000);
  ClickAt(list, 30, 30);
  EXPECT_TRUE(list->Focused());
  EXPECT_EQ(VariantToAnsiString(day->EditValue()), "1/2/2020");
}

// Who drops something hears of the field first, whether what was dragged takes the keyboard or not.
TEST_F(RefusedEntryTest, WhatIsDroppedComesAfterWhatWasTyped) {
  struct Target : TObject {
    std::vector<TDateTime> days;
    TcxDateEdit* day = nullptr;
    void Over(TObject*, TObject*, int, int, TDragState, bool& accept) { accept = true; }
    void Drop(TObject*, TObject*, int, int) { days.push_back(day->Date()); }
  };
  const auto target = MakeOwned<Target>();
  target->day = Part<TcxDateEdit>("Day");
  auto* const list = Part<TListBox>("List");
  list->OnDragOver = TDragOverEvent::Of<&Target::Over>(target.get());
  list->OnDragDrop = TDragDropEvent::Of<&Target::Drop>(target.get());
  auto* const card = New<TPanel>(window);
  card->SetBoundsRect({400, 200, 500, 240});
  card->SetParent(window);
  for (TControl* const dragged :
       std::initializer_list<TControl*>{card, Part<TControl>("People"), list}) {
    SCOPED_TRACE(dragged->ClassName());
    dragged->SetDragMode(dmAutomatic);
    target->day->SetFocus();
    const auto drag = [&] {
      Drag(dragged->ClientToScreen({40, 20}), list->ClientToScreen({40, 50}));
      display().Advance(1000);
    };
    Press("<^a>31.31.");
    drag();
    EXPECT_TRUE(target->days.empty());
    Press("<^a>2/29/2024");
    drag();
    EXPECT_EQ(std::exchange(target->days, {}), std::vector<TDateTime>{45351});
  }
}

// The message takes the release: that was a click, and the mouse holds nothing.
TEST_F(RefusedEntryTest, AMessageEndsThePress) {
  auto* const day = Part<TcxDateEdit>("Day");
  auto* const tick = Part<TcxCheckBox>("Tick");
  day->OnExit = Do([](TObject*) { ShowMessage("Left"); });
  day->SetFocus();
  display().WhenIdle([&] {
    display().ReleaseButton();
    display().TypeKey(VK_RETURN);
  });
  display().MoveMouse(tick->ClientToScreen({8, 10}));
  display().PressButton();
  Application()->ProcessMessages();
  EXPECT_FALSE(tick->MouseCapture());
  display().MoveMouse(tick->ClientToScreen({10, 10}));
  Application()->ProcessMessages();
  EXPECT_TRUE(tick->Checked());
}

}  // namespace
