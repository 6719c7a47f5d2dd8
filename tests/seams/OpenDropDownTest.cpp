#include "MessageBox.h"
#include "TComboBox.h"
#include "TMainMenu.h"
#include "TStrings.h"
#include "TcxCalcEdit.h"
#include "TcxComboBox.h"
#include "TcxDateEdit.h"
#include "TdxBarColorCombo.h"
#include "TdxBarCombo.h"
#include "TdxBarDateCombo.h"
#include "TdxBarImageCombo.h"
#include "TdxBarSpinEdit.h"
#include "VariantTexts.h"
#include "WrittenFormTest.h"

namespace {

constexpr std::string_view kDropDownForm = R"(
Form: TForm {
  ClientWidth = 500  ClientHeight = 300
  Bars: TdxBarManager {
    Tools: TdxBar { Caption = "Tools"  DockingStyle = dsTop  Visible = True  ItemLinks = < { ItemName = "Next" } { ItemName = "Save" } { ItemName = "Send" } > }
    Next: TdxBarButton { Category = 0  Caption = "&Next"  ShortCut = 119 }
    Save: TdxBarButton { Category = 0  Caption = "&Save"  ShortCut = 16467 }
    Send: TdxBarButton { Category = 0  Caption = "Sen&d"  ShortCut = 16397 }
  }
  Actions: TActionList { Last: TAction { ShortCut = 16460 }  Post: TAction { ShortCut = 24589 } }
  Name: TcxComboBox { Left = 10  Top = 60  Width = 120 }
  Plain: TComboBox { Left = 10  Top = 90  Width = 120 }
  Day: TcxDateEdit { Left = 150  Top = 60  Width = 120 }
  Sum: TcxCalcEdit { Left = 300  Top = 60  Width = 120 }
  Other: TEdit { Left = 10  Top = 250  Width = 120 }
}
)";

// A list, calendar or calculator is open when something else happens.
class OpenDropDownTest : public WrittenFormTest {
 protected:
  void SetUp() override {
    WrittenFormTest::SetUp();
    MakeWindow(kDropDownForm);
    name = Part<TcxComboBox>("Name");
    plain = Part<TComboBox>("Plain");
    day = Part<TcxDateEdit>("Day");
    sum = Part<TcxCalcEdit>("Sum");
    other = Part<TEdit>("Other");
    for (const char* item : {"Anna", "Anton", "Berta", "Caesar"}) {
      name->Properties()->Items()->Add(item);
      plain->Items()->Add(item);
    }
    const TNotifyEvent run = Command();
    for (const char* item : {"Next", "Save", "Send"}) Part<TdxBarItem>(item)->OnClick = run;
    for (const char* action : {"Last", "Post"}) Part<TAction>(action)->OnExecute = run;
    window->Show();
    Application()->ProcessMessages();
  }
  void ClickArrow(TWinControl* field) { ClickAt(field, field->Width() - 8, field->Height() / 2); }
  PixelImage Screen(TWinControl* field, const TRect& part) {
    const TPoint corner = field->ClientToScreen({part.Left, part.Top});
    return display().Screen(::Bounds(corner.X, corner.Y, part.Width(), part.Height()));
  }

  TcxComboBox* name = nullptr;
  TComboBox* plain = nullptr;
  TcxDateEdit* day = nullptr;
  TcxCalcEdit* sum = nullptr;
  TEdit* other = nullptr;
};

// Who clicks and types on while the program is busy has seen no list yet.
TEST_F(OpenDropDownTest, AListOpensOverAFieldThatWasClicked) {
  plain->SetVisible(false);
  other->SetTop(name->Top() + name->Height() + 10);
  name->SetFocus();
  display().TypeText(u"b");
  display().Click(Middle(other));
  display().TypeText(u"note");
  Application()->ProcessMessages();
  EXPECT_EQ(other->Text(), "note");
  EXPECT_EQ(name->Text(), "Berta");
}

// The mouse rests where an entry comes to be, after a press on the field close by. The list is
// opened by keys then: the first click takes the entry.
TEST_F(OpenDropDownTest, AListThatKeysOpenTakesTheFirstClick) {
  TdxBar* const bar = Part<TdxBarManager>("Bars")->Bars()->All().front();
  auto* const find = Add<TdxBarCombo>(bar, "Find");
  for (const char* item : {"Anna", "Anton"}) find->Items()->Add(item);
  auto* const menu = Add<TdxBarSubItem>(bar, "&Tools");
  std::string chosen;
  Add<TdxBarButton>(menu->ItemLinks(), "Anna")->OnClick = Do([&](TObject*) { chosen = "Anna"; });
  auto* const mainMenu = New<TMainMenu>(window);
  auto* const file = New<TMenuItem>(mainMenu);
  file->SetCaption("&File");
  mainMenu->Items()->Add(file);
  auto* const entry = New<TMenuItem>(mainMenu);
  entry->SetCaption("Anna");
  entry->OnClick = Do([&](TObject*) { chosen = "Anna"; });
  file->Add(entry);
  window->SetMenu(mainMenu);
  Application()->ProcessMessages();
  const auto area = [](TWinControl* field) { return GetWindowRect(field->Handle()); };
  const TPoint client = window->ClientOrigin();
  const struct {
    const char* kind;
    TRect opener;
    const char* keys;
    std::function<std::string()> found;
  } cases[] = {
      {"combo", area(name), "<f4>", [&] { return name->Text(); }},
      {"plain combo", area(plain), "<f4>", [&] { return plain->Text(); }},
      {"toolbar's combo", ScreenRect(ControlOf(find)), "<%down>", [&] { return find->Text(); }},
      {"toolbar's menu", ScreenRect(ControlOf(menu)), "<%t>", [&] { return chosen; }},
      {"menu", ::Bounds(client.X, client.Y - 20, 30, 20), "<%f>", [&] { return chosen; }},
  };
  for (const auto& [kind, opener, keys, found] : cases) {
    SCOPED_TRACE(kind);
    chosen.clear();
    name->SetText("");
    plain->SetItemIndex(-1);
    find->SetItemIndex(-1);
    const TPoint press{opener.Right - 8, opener.Bottom - 3};
    const bool isModal = std::string(kind) == "menu";
    if (isModal) display().WhenIdle([&] { display().TypeKey(VK_ESCAPE); });
    ClickAt(press);
    Press("<esc>");
    display().Advance(2000);
    MoveTo({press.X, press.Y + 8});
    const auto click = [&] { display().Click({press.X, press.Y + 8}); };
    if (isModal) display().WhenIdle(click);
    Press(keys);
    if (!isModal) click();
    Application()->ProcessMessages();
    EXPECT_EQ(found(), "Anna");
    EXPECT_TRUE(ShownPopups().empty());
    Press("<esc><esc>");
    Click(other);
  }
}

// A timer's, say. It stands where it does else, and what was open shows when it is opened again.
TEST_F(OpenDropDownTest, AQuestionComes) {
  window->SetBounds(300, 300, 450, 250);
  for (TWinControl* field : {static_cast<TWinControl*>(name), static_cast<TWinControl*>(plain),
                             static_cast<TWinControl*>(day), static_cast<TWinControl*>(sum)}) {
    SCOPED_TRACE(field->Name());
    const TRect below = ::Bounds(0, field->Height() + 2, 100, 40);
    const PixelImage closed = Screen(field, below);
    ClickArrow(field);
    const PixelImage open = Screen(field, below);
    EXPECT_FALSE(open.pixels == closed.pixels);
    TRect box;
    display().WhenIdle([&] {
      box = ::Screen()->ActiveForm()->BoundsRect();
      display().Advance(500);  // he reads it first
      Press("<enter>");
    });
    MessageDlg("The sensor gives no answer any more. Go on without it?", mtConfirmation,
               {mbYes, mbNo}, 0);
    const TRect whole = window->BoundsRect();
    EXPECT_NEAR(box.Left + box.Right, whole.Left + whole.Right, 2);
    EXPECT_NEAR(box.Top + box.Bottom, whole.Top + whole.Bottom, 2);
    Press("<esc>");
    Click(other);
    ClickArrow(field);
    EXPECT_TRUE(Screen(field, below).pixels == open.pixels);
    Press("<esc>");
    Click(other);
  }
}

// A timer shows it and gives the keyboard back: nobody has left the field.
TEST_F(OpenDropDownTest, AReminderOpens) {
  auto* const find = Add<TdxBarCombo>(Part<TdxBarManager>("Bars")->Bars()->All().front(), "Find");
  for (const char* item : {"Astra", "Hotbird"}) find->Items()->Add(item);
  Application()->ProcessMessages();
  day->SetDate(EncodeDate(2026, 5, 1));
  const auto enter = [](TWinControl* field) { return [field] { field->SetFocus(); }; };
  const auto text = [](auto* field) { return [field] { return field->Text(); }; };
  const struct {
    std::function<void()> enter;
    const char* keys;
    const char* more;
    std::function<std::string()> found;
    const char* chosen;
  } cases[] = {
      {enter(name), "<f4><down>", "<down><enter>", text(name), "Anton"},
      {enter(plain), "<f4><down>", "<down><enter>", text(plain), "Anton"},
      {enter(day), "<f4><right>", "<right><enter>", text(day), "5/3/2026"},
      {enter(sum), "<f4>7", "+1<enter>", text(sum), "8"},
      {[&] { Click(find); }, "<%down><down>", "<down><enter>", text(find), "Hotbird"},
  };
  const auto show = [this] {
    auto* const reminder = New<TForm>(window);
    reminder->SetLeft(700);
    reminder->Show();
    return reminder;
  };
  for (const auto& [enter, keys, more, found, chosen] : cases) {
    SCOPED_TRACE(chosen);
    enter();
    Press(keys);
    show();
    window->SetFocus();
    Press(more);
    EXPECT_EQ(found(), chosen);
    // Otherwise it has the keyboard.
    enter();
    Press(keys);
    TForm* const dialog = show();
    Application()->ProcessMessages();
    EXPECT_TRUE(dialog->Active());
    EXPECT_TRUE(ShownPopups().empty());
    Free(dialog);
  }
}

// Some desktops activate what is raised.
TEST_F(OpenDropDownTest, AReminderComesUpAgain) {
  auto* const reminder = New<TForm>(window);
  auto* const tools = New<TForm>(window);
  display().SetActivatesRaised(true);
  day->SetDate(EncodeDate(2026, 5, 1));
  for (const auto& [field, keys, more, chosen] :
       {std::tuple{static_cast<TWinControl*>(name), "<f4><down>", "<down><enter>", "Anton"},
        std::tuple{static_cast<TWinControl*>(day), "<f4><right>", "<right><enter>", "5/3/2026"},
        std::tuple{static_cast<TWinControl*>(sum), "<f4>7", "+1<enter>", "8"}}) {
    reminder->Show();
    tools->Show();
    field->SetFocus();
    Application()->ProcessMessages();
    display().Advance(2000);
    Press(keys);
    TCustomForm* const present = ::Screen()->ActiveForm();
    reminder->Show();
    present->SetFocus();
    Press(more);
    EXPECT_EQ(field->Text(), chosen);
  }
}

// The window that a dialog has disabled.
TEST_F(OpenDropDownTest, TheProgramCallsTheWindowBehindADialog) {
  auto* const dialog = New<TForm>(window);
  dialog->SetBounds(700, 100, 300, 100);
  day->SetParent(dialog);
  display().WhenIdle([&] {
    day->SetFocus();
    Press("<f4>");
    window->SetFocus();
    other->SetFocus();
    EXPECT_TRUE(day->DroppedDown());
    Click(other);  // refused
    EXPECT_FALSE(day->DroppedDown());
    EXPECT_TRUE(dialog->Active());
    dialog->SetModalResult(mrOk);
  });
  dialog->ShowModal();
}

// What is typed counts; what is only looked at does not.
TEST_F(OpenDropDownTest, CommandsRun) {
  const struct {
    TcxCustomDropDownEdit* field;
    const char* keys;
    const char* found;
  } cases[] = {{name, "B", "Berta"}, {day, "<f4><right>", ""}, {sum, "<f4>3+1", "4"}};
  for (const auto& [field, keys, expected] : cases)
    for (const char* key : {"<f8>", "<^s>", "<^enter>", "<^l>", "<%s>"}) {
      SCOPED_TRACE(field->Name() + key);
      std::string found = "nothing ran";
      onCommand = [&] { found = VariantToAnsiString(field->EditValue()); };
      field->Clear();
      field->SetFocus();
      Press(keys);
      EXPECT_TRUE(field->DroppedDown());
      Press(key);
      EXPECT_EQ(found, expected);
      EXPECT_FALSE(field->DroppedDown());
      EXPECT_TRUE(field->Focused());
    }
}

// The letters went into the field.
TEST_F(OpenDropDownTest, AltAloneLeadsToTheMenu) {
  auto* const mainMenu = New<TMainMenu>(window);
  for (TMenuItem* above = mainMenu->Items(); const char* caption : {"&File", "&New"}) {
    auto* const item = New<TMenuItem>(window);
    item->SetCaption(caption);
    above->Add(item);
    above = item;
  }
  mainMenu->Items()->Items(0)->Items(0)->OnClick = Command();
  window->SetMenu(mainMenu);
  std::string heard;
  onCommand = [&] { heard += name->Text() + day->Text() + "; "; };
  name->SetFocus();
  Press("b<alt>fn");
  EXPECT_FALSE(name->DroppedDown());
  day->SetFocus();
  Press("<%down><alt>fn");
  EXPECT_FALSE(day->DroppedDown());
  EXPECT_EQ(heard, "Berta; Berta; ");
}

TEST_F(OpenDropDownTest, EnterChoosesThoughItIsACommandsKey) {
  Part<TdxBarButton>("Next")->SetShortCut(VK_RETURN);
  int runs = 0;
  onCommand = [&] { ++runs; };
  day->SetDate(45000);
  ClickArrow(day);
  Press("<right><enter>");
  EXPECT_EQ(static_cast<int>(day->Date()), 45001);
  ClickArrow(plain);
  Press("<down><enter>");
  EXPECT_EQ(plain->Text(), "Anna");
  EXPECT_EQ(runs, 0);
  // In one that stands on the form Enter has nothing to choose.
  auto* calendar = New<TcxCustomCalendar>(window);
  calendar->SetParent(window);
  calendar->SetFocus();
  Press("<enter>");
  EXPECT_EQ(runs, 1);
}

TEST_F(OpenDropDownTest, CommandsRunBesideTheListOfAToolbarsField) {
  auto* const find = Add<TdxBarCombo>(Part<TdxBarManager>("Bars")->Bars()->All().front(), "Find");
  for (const char* item : {"Astra", "Hotbird"}) find->Items()->Add(item);
  Application()->ProcessMessages();
  for (const char* key : {"<f8>", "<^s>", "<^enter>", "<^l>", "<%s>"}) {
    SCOPED_TRACE(key);
    std::string found = "nothing ran";
    onCommand = [&] { found = find->Text(); };
    find->SetText("");
    Click(find);
    Press("<%down>Ast");
    EXPECT_TRUE(IsWindowVisible(find->GetDropDownWindow()));
    Press(key);
    EXPECT_EQ(found, "Ast");
    EXPECT_FALSE(IsWindowVisible(find->GetDropDownWindow()));
    Press("<esc><esc>");
    Click(other);
  }
}

TEST_F(OpenDropDownTest, CommandsRunFromEveryFieldOfBars) {
  auto* const manager = Part<TdxBarManager>("Bars");
  TdxBar* const docked = manager->Bars()->All().front();
  TdxBar* const floating = manager->Bars()->Add();
  floating->SetVisible(true);
  auto* const menu = Add<TdxBarSubItem>(docked, "Menu");
  const std::function<TdxBarItem*(TdxBarItemLinks*)> fields[] = {
      [&](auto* place) { return Add<TdxBarEdit>(place, "Edit"); },
      [&](auto* place) { return Add<TdxBarCombo>(place, "Combo"); },
      [&](auto* place) { return Add<TdxBarSpinEdit>(place, "Spin"); },
      [&](auto* place) { return Add<TdxBarDateCombo>(place, "Date"); },
      [&](auto* place) { return Add<TdxBarColorCombo>(place, "Color"); },
      [&](auto* place) { return Add<TdxBarImageCombo>(place, "Image"); }};
  for (TdxBarItemLinks* place : {docked->ItemLinks(), floating->ItemLinks(), menu->ItemLinks()})
    for (const auto& add : fields) {
      const Owned<TdxBarItem> field(add(place));
      for (const char* open : {"", "<%down>"})
        for (const char* key : {"<f8>", "<^s>", "<^enter>", "<^+enter>", "<^l>", "<%s>"}) {
          SCOPED_TRACE(field->Caption() + open + key);
          int runs = 0;
          onCommand = [&] { ++runs; };
          if (place == menu->ItemLinks()) Click(menu);
          Click(field.get());
          Press(open);
          Press(key);
          EXPECT_EQ(runs, 1);
          Press("<esc><esc><esc>");
          Click(other);
        }
    }
}

TEST_F(OpenDropDownTest, TheProgramShowsAnotherRecord) {
  name->SetFocus();
  Press("Ant");
  EXPECT_TRUE(name->DroppedDown());
  name->SetText("Emil");
  EXPECT_FALSE(name->DroppedDown());
  EXPECT_EQ(name->Text(), "Emil");

  plain->SetFocus();
  Press("<f4>a");
  plain->SetItemIndex(2);
  EXPECT_FALSE(plain->DroppedDown());
  EXPECT_EQ(plain->Text(), "Berta");
  // There a letter begins anew.
  Press("c");
  EXPECT_EQ(plain->Text(), "Caesar");

  day->SetFocus();
  Press("<f4><right>");
  day->SetDate(EncodeDate(2024, 2, 29));
  EXPECT_FALSE(day->DroppedDown());
  EXPECT_EQ(day->Date(), EncodeDate(2024, 2, 29));
  EXPECT_TRUE(day->Focused());

  sum->SetFocus();
  Press("<f4>3+1");
  sum->SetValue(12);
  EXPECT_FALSE(sum->DroppedDown());
  Press("<tab>");
  EXPECT_EQ(sum->Value(), 12);
}

TEST_F(OpenDropDownTest, TheArrowGoesOutWhenTheMouseLeaves) {
  onCommand = [] {};
  for (TcxCustomDropDownEdit* field :
       {static_cast<TcxCustomDropDownEdit*>(name), static_cast<TcxCustomDropDownEdit*>(day),
        static_cast<TcxCustomDropDownEdit*>(sum)})
    for (const char* key : {"<esc>", "<enter>", "<f8>"}) {
      SCOPED_TRACE(field->Name() + key);
      field->Style()->LookAndFeel()->SetNativeStyle(true);
      const TRect arrow{field->Width() - 14, 5, field->Width() - 5, field->Height() - 5};
      Click(other);
      const PixelImage before = Screen(field, arrow);
      ClickArrow(field);
      Press(key);
      MoveTo(Middle(other));
      EXPECT_TRUE(Screen(field, arrow).pixels == before.pixels);
      ClickArrow(field);
      EXPECT_TRUE(field->DroppedDown());
      Press("<esc>");
    }
}

}  // namespace
