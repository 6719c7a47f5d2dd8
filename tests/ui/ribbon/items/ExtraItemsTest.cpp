#include "BarsTest.h"
#include "FormText.h"
#include "Input.h"
#include "Numbers.h"
#include "ReferencePicture.h"
#include "RibbonUnits.h"
#include "TCustomEdit.h"
#include "TLabel.h"
#include "TMemo.h"
#include "TMenuItem.h"
#include "TPanel.h"
#include "TStrings.h"
#include "TcxComboBox.h"
#include "TcxDateEdit.h"
#include "TcxMemo.h"
#include "TcxTextEdit.h"
#include "TdxBarCombo.h"
#include "TdxBarControlContainerItem.h"
#include "TdxBarEdit.h"
#include "TdxBarInPlaceSubItem.h"
#include "TdxBarMRUListItem.h"
#include "TdxBarPopupMenuLinks.h"
#include "TdxBarStatic.h"
#include "TdxBarStaticControl.h"
#include "TdxBarToolbarsListItem.h"

namespace {

class ExtraItemsTest : public BarsTest {
 protected:
  void SetUp() override {
    BarsTest::SetUp();
    bar = AddBar("Tools");
    file = Add<TdxBarSubItem>(bar, "&File");
  }
  const UnitList& Units() override { return RibbonUnits(); }

  // The entries of its menu, "|" before a group.
  std::string Entries(TCustomdxBarSubItem* item) {
    std::string text;
    const TdxBarItemLinks* links = item->ItemLinks();
    for (int i = 0; i < links->VisibleItemCount(); ++i) {
      if (!text.empty()) text += links->VisibleItem(i)->BeginGroup() ? "|" : " ";
      text += links->VisibleItem(i)->Caption();
    }
    return text;
  }
  TdxBarButton* Entry(TCustomdxBarSubItem* item, int index) {
    return static_cast<TdxBarButton*>(item->ItemLinks()->VisibleItem(index)->Item());
  }

  TdxBar* bar = nullptr;
  TdxBarSubItem* file = nullptr;
};

// A list is open in a menu when the program puts the keyboard elsewhere in it.
// The text of an editor is a window of its own, with a menu of its own.
TEST_F(ExtraItemsTest, ABarsMenuOpensOverTheTextOfAnEditor) {
  auto* editor = New<TcxTextEdit>(form);
  editor->SetBounds(20, 150, 150, 24);
  editor->SetParent(form);
  auto* menu = New<TdxBarPopupMenu>(form);
  AddCommand(menu, "Mine");
  auto* link = static_cast<TdxBarPopupMenuLink*>(manager->PopupMenuLinks()->Add());
  link->SetControl(editor);
  link->SetPopupMenu(menu);
  Application()->ProcessMessages();
  bool isOpen = false;
  display().WhenIdle([&] {
    isOpen = menu->ItemLinks()->BarControl();
    Press("<esc>");
  });
  display().Click(Middle(editor), 2);
  Application()->ProcessMessages();
  EXPECT_TRUE(isOpen);
  Free(editor);
  EXPECT_FALSE(link->Control());
}

TEST_F(ExtraItemsTest, EscClosesAMenuWhoseFieldHasLostTheKeyboard) {
  auto* combo = Add<TdxBarCombo>(file, "Co&mbo");
  combo->Items()->Add("One");
  auto* container = Add<TdxBarControlContainerItem>(file, "Control");
  auto* edit = New<TEdit>(form);
  container->SetControl(edit);
  Click(file);
  Click(combo);
  Press("<f4>");
  ASSERT_TRUE(ControlOf(combo)->IsDroppedDown());
  ::SetFocus(edit->WindowHandle());
  EXPECT_FALSE(ControlOf(combo)->IsDroppedDown());
  Press("<esc><esc>");
  EXPECT_FALSE(IsOpen(file));
}

// --- Texts ---

TEST_F(ExtraItemsTest, ATextTakesClicksOnlyWhenItMay) {
  auto* text = Add<TdxBarStatic>(bar, "Ready");
  int clicks = 0;
  text->OnClick = Do([&](TObject*) { ++clicks; });
  Click(text);
  EXPECT_EQ(clicks, 0);
  text->AllowClick = true;
  Click(text);
  EXPECT_EQ(clicks, 1);
}

TEST_F(ExtraItemsTest, ATextHasItsSizeAlongTheBar) {
  auto* text = Add<TdxBarStatic>(bar, "Ready");
  const int content = ControlOf(text)->Bounds().Width();
  text->SetLeftIndent(7);
  EXPECT_EQ(ControlOf(text)->Bounds().Width(), content + 7);
  text->SetLeftIndent(-7);
  text->SetBorderStyle(sbsBump);
  EXPECT_EQ(ControlOf(text)->Bounds().Width(), content + 4);
  text->SetWidth(80);
  EXPECT_EQ(ControlOf(text)->Bounds().Width(), 80);
  bar->SetDockingStyle(dsLeft);
  EXPECT_EQ(ControlOf(text)->Bounds().Height(), 80) << "it lies turned";
}

// --- Progress ---

TEST_F(ExtraItemsTest, ProgressStaysInItsRange) {
  auto* progress = Add<TdxBarProgressItem>(bar, "Reading");
  const auto range = [&] {
    return std::array{progress->Min(), progress->Position(), progress->Max()};
  };
  progress->SetPosition(500);
  EXPECT_EQ(range(), (std::array{0, 100, 100}));
  progress->SetMin(200);
  EXPECT_EQ(range(), (std::array{200, 200, 200}));
  progress->SetMax(5);
  EXPECT_EQ(range(), (std::array{5, 5, 5}));
  Application()->ProcessMessages();  // draws an empty range
}

TEST_F(ExtraItemsTest, ProgressBarLiesBesideItsText) {
  auto* progress = Add<TdxBarProgressItem>(bar, "Reading");
  const auto barRect = [&] {
    return static_cast<TdxBarProgressControl*>(ControlOf(progress))->GetProgressRect();
  };
  EXPECT_EQ(barRect().Width(), 150);
  progress->SetWidth(120);
  const TRect all = ControlOf(progress)->Bounds();
  const TRect part = barRect();
  EXPECT_EQ(part.Right, all.Right - 3);
  EXPECT_GT(part.Left, all.Left + 40);
  EXPECT_GT(part.Width(), 20);
  EXPECT_EQ(part.Top - all.Top, all.Bottom - part.Bottom);
}

// --- Controls of the form ---

class HostedControlTest : public ExtraItemsTest {
 protected:
  void SetUp() override {
    ExtraItemsTest::SetUp();
    edit = New<TEdit>(form);
    edit->SetBounds(0, 0, 90, 22);
    item = Add<TdxBarControlContainerItem>(bar, "Name");
    item->SetControl(edit);
    Application()->ProcessMessages();
  }
  TRect PlaceOf(TControl* control) {
    const TPoint origin = control->Parent()->ClientToScreen({control->Left(), control->Top()});
    return Bounds(origin.X, origin.Y, control->Width(), control->Height());
  }
  TEdit* edit = nullptr;
  TdxBarControlContainerItem* item = nullptr;
};

TEST_F(HostedControlTest, CanBeTypedInto) {
  EXPECT_EQ(PlaceOf(edit), ScreenRect(ControlOf(item)));
  Click(edit);
  Press("Astra");
  EXPECT_EQ(edit->Text(), "Astra");
}

TEST_F(HostedControlTest, TakesWhatIsTypedAfterTab) {
  auto* next = Add<TdxBarEdit>(bar, "Ne&xt");
  next->SetShowCaption(true);
  Application()->ProcessMessages();
  Press("<%x>Anna<+tab>Ulm<enter>");
  EXPECT_EQ(next->Text(), "Anna");
  EXPECT_EQ(edit->Text(), "Ulm");
}

TEST_F(HostedControlTest, IsLeftByAPressBesideTheBars) {
  auto* field = New<TEdit>(form);
  field->SetParent(form);
  field->SetBounds(10, 200, 100, 24);
  for (const TdxBarDockingStyle place : {dsTop, dsNone}) {
    bar->SetDockingStyle(place);
    Application()->ProcessMessages();
    field->SetFocus();
    Click(edit);
    Press("1");
    ClickAt(form->ClientToScreen({390, 290}));
    Press("2");
  }
  EXPECT_EQ(field->Text(), "22");
}

// In the menu behind the toolbar's mark, where people choose what it shows.
TEST_F(HostedControlTest, IsHiddenByItsLetter) {
  item->SetCaption("&Name");
  Application()->ProcessMessages();
  const TRect mark = bar->Control()->GetMarkRectOnScreen();
  ClickAt({(mark.Left + mark.Right) / 2, (mark.Top + mark.Bottom) / 2});
  TCustomdxBarControl* popup = bar->Control()->ChildBar();
  ASSERT_TRUE(popup);
  ClickAt(Middle(popup->ItemLinks()->Item(0)->Item()));
  Press("n");
  EXPECT_FALSE(item->GetLink(0)->Visible());
  Press("n");
  EXPECT_TRUE(item->GetLink(0)->Visible());
}

TEST_F(HostedControlTest, GetsTheRoomThatItWants) {
  auto* next = Add(bar, "Next");
  const int left = ControlOf(next)->Bounds().Left;
  edit->SetWidth(120);
  EXPECT_EQ(ControlOf(next)->Bounds().Left, left + 30);
  auto* label = New<TLabel>(form);
  label->SetBounds(0, 0, 40, 17);
  label->SetAutoSize(false);
  item->SetControl(label);
  EXPECT_EQ(edit->Parent(), nullptr);
  EXPECT_EQ(ControlOf(next)->Bounds().Left, left - 50);
  label->SetWidth(50);
  EXPECT_EQ(ControlOf(next)->Bounds().Left, left - 40) << "without a window of its own, too";
}

TEST_F(HostedControlTest, HasOneItem) {
  auto* other = Add<TdxBarControlContainerItem>(bar, "Other");
  EXPECT_THROW(other->SetControl(edit), Exception);
  EXPECT_EQ(other->Control(), nullptr);
  EXPECT_EQ(item->Control(), edit);
  TForm* otherForm = MakeForm(200, 100);
  (void)New<TdxBarManager>(otherForm);
  auto* foreign = New<TdxBarControlContainerItem>(otherForm);
  EXPECT_THROW(foreign->SetControl(edit), Exception) << "of another window's bars";
  Free(edit);
  EXPECT_EQ(item->Control(), nullptr);
  Application()->ProcessMessages();
  edit = New<TEdit>(form);
  item->SetControl(edit);
  Free(item);
  edit->SetText("lives on");
}

TEST_F(HostedControlTest, GoesToAnOpenMenuAndBack) {
  const TRect onBar = PlaceOf(edit);
  auto* other = New<TEdit>(form);
  other->SetBounds(10, 250, 80, 22);
  other->SetParent(form);
  other->SetFocus();
  file->ItemLinks()->AddItem(item);
  Click(file);
  EXPECT_EQ(PlaceOf(edit), ScreenRect(ControlOf(item, 1)));
  Click(edit);
  Press("x");
  EXPECT_EQ(edit->Text(), "x");
  Press("<esc>");
  EXPECT_EQ(PlaceOf(edit), onBar);
  EXPECT_TRUE(other->Focused());
}

// As on the tab of a ribbon or in a menu that nobody has opened yet.
TEST_F(HostedControlTest, WaitsUnseenForItsPlace) {
  auto* list = New<TMemo>(form);
  list->SetBounds(10, 200, 80, 40);
  list->SetParent(form);
  auto* waiting = Add<TdxBarControlContainerItem>(file, "List");
  waiting->SetControl(list);
  Application()->ProcessMessages();
  EXPECT_FALSE(IsWindowVisible(list->WindowHandle()));
  list->Lines()->Add("can be filled");
  for (int i = 0; i < 2; ++i) {
    Click(file);
    EXPECT_EQ(PlaceOf(list), ScreenRect(ControlOf(waiting)));
    EXPECT_TRUE(IsWindowVisible(list->WindowHandle()));
    Press("<esc>");
    EXPECT_FALSE(IsWindowVisible(list->WindowHandle()));
    list->Lines()->Add("also when the menu is closed");
  }
  EXPECT_EQ(list->Lines()->Count(), 3);
}

TEST_F(HostedControlTest, StandsOnAFloatingBar) {
  bar->SetDockingStyle(dsNone);
  Application()->ProcessMessages();
  EXPECT_TRUE(IsWindowVisible(edit->WindowHandle()));
  Click(edit);
  Press("x");
  EXPECT_EQ(edit->Text(), "x");
  bar->SetDockingStyle(dsTop);
  Application()->ProcessMessages();
  EXPECT_EQ(PlaceOf(edit), ScreenRect(ControlOf(item)));
  EXPECT_TRUE(IsWindowVisible(edit->WindowHandle()));
}

// No form tells it there that it is left.
TEST_F(HostedControlTest, TakesWhatIsTypedOnAFloatingBarAndInAMenu) {
  expectErrors = true;
  auto* day = New<TcxDateEdit>(form);
  item->SetControl(day);
  TdxBar* other = AddBar("Other");
  auto* menu = Add<TdxBarSubItem>(other, "Menu");
  menu->ItemLinks()->AddItem(item);
  TdxBarButton* go = AddCommand(other, "Go");
  go->OnClick = Do([&](TObject*) { clicked += IntToStr(static_cast<int>(day->Date())) + " "; });
  auto* below = New<TEdit>(form);
  below->SetParent(form);
  below->SetBounds(10, 250, 80, 21);
  const auto type = [&](const char* text) {
    ClickAt(Middle(day));
    Press("<^a>");
    Press(text);
  };
  const auto float_ = [&](bool floats) {
    bar->SetDockingStyle(floats ? dsNone : dsTop);
    bar->SetFloatLeft(100);
    bar->SetFloatTop(450);
    Application()->ProcessMessages();
  };
  float_(true);
  type("3/4/2024");
  Click(go);
  EXPECT_EQ(clicked, "45355 ");
  type("3/5/2024");
  ClickAt(Middle(below));
  EXPECT_EQ(day->Date(), 45356);
  day->SetFocus();
  EXPECT_TRUE(errors.empty());
  type("3/x");
  Click(go);
  EXPECT_EQ(clicked, "45355 ");
  EXPECT_EQ(errors.size(), 1u);
  Press("<esc>");
  float_(false);
  Click(menu);
  type("3/6/2024");
  ClickAt(Middle(below));
  EXPECT_EQ(day->Date(), 45357);
}

TEST_F(HostedControlTest, IsUsedInAMenuAsOnAForm) {
  expectErrors = true;
  auto* day = New<TcxDateEdit>(form);
  auto* city = New<TcxComboBox>(form);
  for (const char* name : {"Ulm", "Bonn", "Kiel"}) city->Properties()->Items()->Add(name);
  day->SetDate(45355);
  TdxBar* other = AddBar("Other");
  auto* menu = Add<TdxBarSubItem>(other, "Menu");
  for (TWinControl* control : std::initializer_list<TWinControl*>{day, city})
    Add<TdxBarControlContainerItem>(menu, "Own")->SetControl(control);
  TdxBarButton* inside = AddCommand(menu, "Inside");
  TdxBarButton* beside = AddCommand(other, "Beside");
  Application()->ProcessMessages();
  Click(menu);
  ClickAt(city, city->Width() - 8, 10);
  ClickAt(city, 20, city->Height() + 10);
  EXPECT_EQ(city->Text(), "Ulm");
  ClickAt(day, 5, 5);
  Press("<^a>3/x");
  for (TdxBarButton* command : {inside, beside}) {
    Click(command);
    EXPECT_EQ(clicked, "");
    EXPECT_EQ(errors, std::vector<std::string>{"Invalid Date"});
    errors.clear();
    Press("x");
    EXPECT_TRUE(day->Text().ends_with("x")) << "he is still there";
  }
  Press("<esc>");
  EXPECT_EQ(day->Date(), 45355);
  EXPECT_TRUE(IsOpen(menu));
  Press("<esc>");
  EXPECT_FALSE(IsOpen(menu));
}

TEST_F(HostedControlTest, CanBeChosenFromWhereTheBarHasNoRoom) {
  auto* day = New<TcxDateEdit>(form);
  auto* city = New<TcxComboBox>(form);
  city->Properties()->Items()->Add("Ulm");
  for (int i = 0; i < 6; ++i) Add(bar, "A long caption");
  for (TWinControl* control : std::initializer_list<TWinControl*>{day, city})
    Add<TdxBarControlContainerItem>(bar, "Own")->SetControl(control);
  Application()->ProcessMessages();
  const TRect mark = bar->Control()->GetMarkRectOnScreen();
  ClickAt({mark.Left + mark.Width() / 2, mark.Top + mark.Height() / 2});
  ClickAt(city, city->Width() - 8, 10);
  ClickAt(city, 20, city->Height() + 10);
  EXPECT_EQ(city->Text(), "Ulm");
  ClickAt(day, day->Width() - 8, 10);
  Press("<right><enter>");
  EXPECT_NE(day->Text(), "");
}

// A command's OnClick, say, leads from a field in a menu to the text.
TEST_F(HostedControlTest, WhoIsLedOutOfAMenuTypesOnThere) {
  auto* find = Add<TdxBarEdit>(file, "Find");
  file->ItemLinks()->AddItem(item);
  auto* text = New<TEdit>(form);
  text->SetParent(form);
  text->SetBounds(10, 250, 80, 21);
  TdxBarButton* go = Add(bar, "Go");
  go->SetShortCut(ShortCut('N', {ssCtrl}));
  go->OnClick = Do([&](TObject*) { text->SetFocus(); });
  Application()->ProcessMessages();
  Click(file);
  Click(find);
  Press("Ulm<^n>a");
  EXPECT_EQ(find->Text(), "Ulm");
  EXPECT_FALSE(IsOpen(file));
  Click(file);
  Click(edit);
  Press("Bonn<^n>b");
  EXPECT_EQ(edit->Text(), "Bonn");
  EXPECT_FALSE(IsOpen(file));
  EXPECT_EQ(text->Text(), "ab");
}

TEST_F(HostedControlTest, HasWhatIsTypedBesideTheFieldsOfAMenu) {
  auto* find = Add<TdxBarEdit>(file, "Find");
  file->ItemLinks()->AddItem(item);
  auto* street = New<TcxTextEdit>(form);
  Add<TdxBarControlContainerItem>(file, "Street")->SetControl(street);
  AddCommand(file, "Go");
  Application()->ProcessMessages();
  Click(file);
  Click(find);
  Press("a");
  Click(edit);
  Press("b<tab>c<+tab><+tab>d<tab>e<tab>f<tab>");
  EXPECT_EQ(find->Text() + " " + edit->Text() + " " + street->EditValue().ToText(), "d e f");
}

TEST_F(HostedControlTest, TabGoesRoundTheFieldsOfAMenu) {
  auto* find = Add<TdxBarEdit>(file, "Find");
  file->ItemLinks()->AddItem(item);
  Application()->ProcessMessages();
  Click(file);
  Click(find);
  Press("a<+tab>b<tab>c<+tab>d<tab>");
  EXPECT_EQ(find->Text() + " " + edit->Text(), "c d");
  Press("<esc><esc>");
  AddCommand(file, "Seldom used");
  file->ItemLinks()->Item(2)->SetMostRecentlyUsed(false);
  manager->SetMenusShowRecentItemsFirst(true);
  Click(file);
  Click(find);
  Press("e<+tab>f");
  EXPECT_EQ(find->Text() + " " + edit->Text(), "e f");
}

TEST_F(HostedControlTest, TabGoesThroughThePanelsOfAMenu) {
  auto* panel = New<TPanel>(form);
  panel->SetBounds(0, 0, 120, 60);
  TWinControl* const fields[] = {New<TEdit>(form), New<TcxTextEdit>(form)};
  for (TWinControl* field : fields) {
    field->SetBounds(5, field == fields[0] ? 5 : 30, 100, 21);
    field->SetParent(panel);
  }
  Add<TdxBarControlContainerItem>(file, "Sign in")->SetControl(panel);
  Application()->ProcessMessages();
  Click(file);
  Click(fields[0]);
  Press("a<tab>b<tab>c<+tab>d");
  EXPECT_EQ(fields[0]->Text() + " " + fields[1]->Text(), "c d");
  Press("<esc><esc>");
  file->ItemLinks()->AddItem(item);
  Application()->ProcessMessages();
  Click(file);
  Click(edit);
  Press("e<tab>f<tab>g<tab>h");
  EXPECT_EQ(fields[0]->Text() + " " + fields[1]->Text() + " " + edit->Text(), "f g h");
  Press("<esc><esc>");
  fields[0]->SetEnabled(false);
  fields[1]->SetVisible(false);
  Click(file);
  Click(edit);
  Press("i<tab>");
  EXPECT_FALSE(panel->Focused()) << "nobody can type there";
  EXPECT_FALSE(IsOpen(file));
}

TEST_F(HostedControlTest, TabWritesInTheMemosOfAMenu) {
  auto* plain = New<TMemo>(form);
  auto* own = New<TcxMemo>(form);
  plain->SetWantTabs(true);
  own->Properties()->SetWantTabs(true);
  for (TWinControl* memo : std::initializer_list<TWinControl*>{plain, own})
    Add<TdxBarControlContainerItem>(file, "Text")->SetControl(memo);
  Application()->ProcessMessages();
  Click(file);
  for (TWinControl* memo : std::initializer_list<TWinControl*>{plain, own}) {
    Click(memo);
    Press("<^a>a<tab>b");
  }
  EXPECT_EQ(plain->Text() + " " + own->Text(), "a\tb a\tb");
}

TEST_F(HostedControlTest, CanHaveTheKeyboardWhereTheBarHasNoRoom) {
  auto* last = New<TEdit>(form);
  for (int i = 0; i < 6; ++i) Add(bar, "A long caption");
  Add<TdxBarControlContainerItem>(bar, "Last")->SetControl(last);
  Application()->ProcessMessages();
  last->SetFocus();
  Press("Astra");
  EXPECT_EQ(last->Text(), "Astra");
}

TEST_F(HostedControlTest, KeepsItsRoomWhileSomebodyTypesThere) {
  std::vector<TdxBarButton*> commands;
  for (int i = 0; i < 12; ++i) commands.push_back(Add(bar, "Command"));
  Application()->ProcessMessages();
  Click(edit);
  Press("Ast");
  for (TdxBarButton* command : commands) {
    if (!command->GetLink(0)->ItemRect().IsEmpty()) continue;
    const TRect mark = bar->Control()->GetMarkRectOnScreen();
    ClickAt({(mark.Left + mark.Right) / 2, (mark.Top + mark.Bottom) / 2});
    ClickAt(Middle(command, 1));
    Application()->ProcessMessages();
  }
  Press("ra");
  EXPECT_EQ(edit->Text(), "Astra");
}

// In a narrow window the program hung: each took the room from the other.
TEST_F(HostedControlTest, LeavesTheRoomToAFieldWhereSomebodyTypes) {
  auto* town = Add<TdxBarEdit>(bar, "Town");
  edit->SetWidth(120);
  town->SetWidth(120);
  Application()->ProcessMessages();
  Click(edit);
  Press("Ann");
  Click(town);
  Press("Ul");
  form->SetWidth(230);
  Application()->ProcessMessages();
  EXPECT_TRUE(item->GetLink(0)->ItemRect().IsEmpty());
  Press("m<enter>");
  EXPECT_EQ(edit->Text() + " " + town->Text(), "Ann Ulm");
}

TEST_F(HostedControlTest, StaysInOneOfTwoPlaces) {
  const TRect place = PlaceOf(edit);
  AddBar("Other")->ItemLinks()->AddItem(item);
  Application()->ProcessMessages();  // ends
  EXPECT_EQ(PlaceOf(edit), place);
  bar->SetVisible(false);
  Application()->ProcessMessages();
  EXPECT_EQ(PlaceOf(edit), ScreenRect(ControlOf(item, 1)));
}

// What is typed may change the bar; the keyboard stays where it is.
TEST_F(HostedControlTest, KeepsTheKeyboardWhileItsBarChanges) {
  auto* next = Add(bar, "Next");
  edit->OnChange = Do([&](TObject*) {
    next->SetCaption(edit->Text());
    next->SetVisible(next->Visible() == ivAlways ? ivNever : ivAlways);
    edit->SetWidth(edit->Width() + 5);
  });
  Click(edit);
  Press("Astra");
  EXPECT_EQ(edit->Text(), "Astra");
  EXPECT_TRUE(edit->Focused());
}

TEST_F(HostedControlTest, TabKeepsItsOrderWhileTheBarChanges) {
  auto* second = New<TEdit>(form);
  auto* third = New<TEdit>(form);
  for (TEdit* field : {second, third}) {
    field->SetWidth(50);
    Add<TdxBarControlContainerItem>(bar, "Field")->SetControl(field);
  }
  auto* save = Add(bar, "Save");
  second->OnChange = Do([&](TObject*) { save->SetCaption("Save " + second->Text()); });
  Application()->ProcessMessages();
  Click(second);
  Press("Ulm<tab>");
  EXPECT_TRUE(third->Focused());
  item->SetVisible(ivNever);
  item->SetVisible(ivAlways);
  edit->SetFocus();
  Press("<tab>");
  EXPECT_TRUE(second->Focused());
}

// What is entered may decide which fields stand beside it.
TEST_F(HostedControlTest, TabFindsTheFieldsOfAFloatingBarAsTheyAreByThen) {
  auto* kind = New<TcxTextEdit>(form);
  auto* length = New<TEdit>(form);
  auto* name = New<TEdit>(form);
  for (TWinControl* field : std::initializer_list<TWinControl*>{kind, length, name})
    Add<TdxBarControlContainerItem>(bar, "Field")->SetControl(field);
  kind->Properties()->OnEditValueChanged =
      Do([&](TObject*) { bar->ItemLinks()->Item(3)->Item()->SetVisible(ivNever); });
  bar->SetDockingStyle(dsNone);
  Application()->ProcessMessages();
  kind->SetFocus();
  Press("Text<tab>");
  EXPECT_TRUE(name->Focused());
  for (const bool isHidden : {false, true}) {
    kind->Properties()->OnEditValueChanged = Do([&](TObject*) {
      TdxBarItem* own = bar->ItemLinks()->Item(2)->Item();
      isHidden ? own->SetVisible(ivNever) : own->SetEnabled(false);
    });
    kind->SetFocus();
    Press("x<tab>");
    EXPECT_TRUE(name->Focused());
    bar->ItemLinks()->Item(2)->Item()->SetEnabled(true);
  }
}

// As a search does that Ctrl+F brings.
TEST_F(HostedControlTest, CanHaveTheKeyboardAsSoonAsItsBarIsSeen) {
  for (const TdxBarDockingStyle place : {dsTop, dsNone}) {
    bar->SetDockingStyle(place);
    bar->SetVisible(false);
    Application()->ProcessMessages();
    bar->SetVisible(true);
    edit->SetFocus();
    edit->Clear();
    Press("Astra");
    EXPECT_EQ(edit->Text(), "Astra");
  }
}

TEST_F(HostedControlTest, HasTheKeyboardFirstWhereTheFormSaysSo) {
  TForm* opened = New<TForm>(Application());
  ReadForm(R"(Main: TForm {
    ActiveControl = Search
    Bars: TdxBarManager {
      Tools: TdxBar { DockingStyle = dsTop Visible = True ItemLinks = < { ItemName = "Place" } > }
      Place: TdxBarControlContainerItem { Category = 0 Control = Search }
    }
    Name: TEdit { Top = 100 }
    Search: TEdit {}
  })",
           opened);
  opened->Show();
  Application()->ProcessMessages();
  Press("Astra");
  EXPECT_EQ(static_cast<TEdit*>(opened->FindComponent("Search"))->Text(), "Astra");
}

// Behind a button it had no place yet: the bar had been measured without its font.
TEST_F(HostedControlTest, HasTheKeyboardFirstWhereOnShowPutsIt) {
  TForm* opened = New<TForm>(Application());
  ReadForm(R"(Main: TForm {
    Bars: TdxBarManager {
      Tools: TdxBar {
        DockingStyle = dsTop Visible = True ItemLinks = < { ItemName = "Find" } { ItemName = "Place" } >
      }
      Find: TdxBarButton { Category = 0 Caption = "Find" }
      Place: TdxBarControlContainerItem { Category = 0 Control = Search }
    }
    Name: TEdit { Top = 100 }
    Search: TEdit {}
  })",
           opened);
  auto* search = static_cast<TEdit*>(opened->FindComponent("Search"));
  opened->OnShow = Do([&](TObject*) { search->SetFocus(); });
  opened->Show();
  Application()->ProcessMessages();
  Press("Astra");
  EXPECT_EQ(search->Text(), "Astra");
}

// A field learns its height when the form's font is known, after the toolbar has asked for it.
TEST_F(HostedControlTest, ShowsItsWholeFrame) {
  TForm* opened = New<TForm>(Application());
  ReadForm(R"(Main: TForm {
    Font.Name = "Calibri"  Font.Height = -13
    Bars: TdxBarManager {
      Tools: TdxBar { DockingStyle = dsTop Visible = True ItemLinks = < { ItemName = "Place" } > }
      Place: TdxBarControlContainerItem { Category = 0 Control = Search }
    }
    Search: TcxTextEdit {}
  })",
           opened);
  opened->Show();
  Application()->ProcessMessages();
  const auto* search = static_cast<TWinControl*>(opened->FindComponent("Search"));
  EXPECT_GT(search->Height(), 20);
  EXPECT_EQ(search->Parent()->Height(), search->Height());
}

TEST_F(HostedControlTest, LeavesTheFirstLettersToTheFormsOwnFields) {
  auto* name = New<TEdit>(form);
  name->SetBounds(10, 250, 80, 22);
  name->SetParent(form);
  form->Hide();
  form->Show();
  Press("Astra");
  EXPECT_EQ(name->Text(), "Astra");
}

TEST_F(HostedControlTest, IsSwitchedOffWithItsItem) {
  item->SetEnabled(false);
  Click(edit);
  Press("x");
  EXPECT_EQ(edit->Text(), "");
  item->SetEnabled(true);
  Click(edit);
  Press("Astra");
  EXPECT_EQ(edit->Text(), "Astra");
  item->SetEnabled(false);
  auto* next = New<TEdit>(form);
  item->SetControl(next);
  EXPECT_FALSE(next->Enabled());
}

// A control without a window shows what lies behind it.
TEST_F(HostedControlTest, LiesOnTheGroundOfItsBar) {
  auto* label = New<TLabel>(form);
  label->SetAutoSize(false);
  label->SetBounds(0, 0, 40, 30);
  label->SetTransparent(true);
  item->SetControl(label);
  manager->SetStyle(bmsOffice11);
  for (const TdxBarDockingStyle place : {dsTop, dsNone}) {
    bar->SetDockingStyle(place);
    Application()->ProcessMessages();
    const TRect rect = PlaceOf(label);
    const int y = rect.Bottom - 3;
    EXPECT_EQ(display().PixelAt({rect.Left + 1, y}), display().PixelAt({rect.Left - 1, y}))
        << place;
    EXPECT_NE(display().PixelAt({rect.Left + 1, y}), 0xF0F0F0U) << place;
  }
}

// --- Lists ---

class RecentDocumentsTest : public ExtraItemsTest {
 protected:
  void SetUp() override {
    ExtraItemsTest::SetUp();
    recent = Add<TdxBarMRUListItem>(file, "Recent");
    for (const char* name : {"a", "b", "c", "d", "e"}) recent->Items()->Add(name);
  }
  void Choose(int index) {
    Click(file);
    Click(Entry(file, index));
  }
  std::string Names() {
    std::string names;
    for (int i = 0; i < recent->Items()->Count(); ++i) names += recent->Items()->Get(i);
    return names;
  }
  TdxBarMRUListItem* recent = nullptr;
};

TEST_F(RecentDocumentsTest, ANewLimitShortensTheList) {
  recent->SetMaxItemCount(3);
  EXPECT_EQ(Names(), "abc");
  recent->Items()->Add("f");
  recent->SetMaxItemCount(-2);
  EXPECT_EQ(recent->MaxItemCount(), 0);
  EXPECT_EQ(Names(), "abcf");
}

TEST_F(RecentDocumentsTest, AClickedOneGoes) {
  recent->RemoveItemOnClick = true;
  int clicked = -1;
  recent->OnClick = Do([&](TObject*) { clicked = recent->ItemIndex(); });
  Choose(1);
  EXPECT_EQ(clicked, 1);
  EXPECT_EQ(Names(), "acde");
  EXPECT_EQ(recent->ItemIndex(), -1);
  recent->OnClick = Do([&](TObject*) { recent->Items()->Move(2, 0); });
  Choose(2);
  EXPECT_EQ(Names(), "dace") << "its handler has put it to the top";
}

TEST_F(RecentDocumentsTest, LongPathsAreShortened) {
  recent->SetShowNumbers(false);
  const std::string path = "/home/user/" + std::string(80, 'x') + "/list.azd";
  recent->Items()->SetText(path);
  Click(file);
  const std::string shown = Entry(file, 0)->Caption();
  EXPECT_NE(shown.find("..."), std::string::npos);
  EXPECT_TRUE(shown.ends_with("list.azd"));
  EXPECT_EQ(recent->Items()->Get(0), path);
}

TEST_F(ExtraItemsTest, ToolbarsAreShownAndHidden) {
  TdxBar* other = AddBar("Other");
  AddBar("Hidden")->SetHidden(true);
  auto* list = Add<TdxBarToolbarsListItem>(file, "&Toolbars");
  Click(file);
  Click(list);
  EXPECT_EQ(Entries(list), "Tools Other|&Customize...");
  EXPECT_TRUE(Entry(list, 1)->Down());
  Click(Entry(list, 1));
  EXPECT_FALSE(other->Visible());
  Click(file);
  Click(list);
  EXPECT_FALSE(Entry(list, 1)->Down());
  Free(other);
  Click(Entry(list, 1));  // it is gone
}

// --- Sub-items in place ---

class InPlaceSubItemTest : public ExtraItemsTest {
 protected:
  void SetUp() override {
    ExtraItemsTest::SetUp();
    more = Add<TdxBarInPlaceSubItem>(file, "More");
    Add(more, "One");
    Add(more, "Two");
    Add(file, "Close");
  }
  TdxBarInPlaceSubItem* more = nullptr;
};

TEST_F(InPlaceSubItemTest, ShowsItsLinksBelowItself) {
  Click(file);
  EXPECT_EQ(Entries(file), "More Close");
  Click(more);
  EXPECT_EQ(Entries(file), "More One Two Close");
  display().Advance(1000);
  Click(more);
  EXPECT_EQ(Entries(file), "More Close");
  Press("<right>");
  EXPECT_TRUE(more->Expanded());
  Press("<left>");
  EXPECT_FALSE(more->Expanded());
  EXPECT_EQ(Entries(file), "More Close") << "the menu is still open";
  Press("<enter>");
  EXPECT_TRUE(more->Expanded());
}

TEST_F(InPlaceSubItemTest, WhatFollowsStandsApart) {
  more->KeepBeginGroupWhileExpanded = true;
  Click(file);
  Click(more);
  EXPECT_EQ(Entries(file), "More One Two|Close");
  more->SetExpanded(false);
  EXPECT_EQ(Entries(file), "More Close");
  Press("<esc>");
  more->SetExpanded(true);
  Click(file);
  EXPECT_EQ(Entries(file), "More One Two|Close") << "also when it opens like that";
  Press("<esc>");
  Free(more);
  Click(file);
  EXPECT_FALSE(file->ItemLinks()->VisibleItem(0)->BeginGroup());
  Add(file->ItemLinks(), "Last");
  EXPECT_EQ(Entries(file), "Close Last") << "nothing of it stays with the links";
}

TEST_F(InPlaceSubItemTest, IsAMenuOnABar) {
  bar->ItemLinks()->AddItem(more);
  more->SetExpanded(true);
  EXPECT_EQ(bar->ItemLinks()->VisibleItemCount(), 2);
  ClickAt(Middle(more, 1));
  EXPECT_TRUE(more->ItemLinks()->BarControl());
  EXPECT_EQ(Entries(more), "One Two");
}

TEST_F(InPlaceSubItemTest, MayGoWhileItOpensAndCloses) {
  TdxBarInPlaceSubItem* const item = more;
  item->OnClick = Do([&](TObject*) { Free(more); });
  Click(file);
  Click(item);
  EXPECT_EQ(more, nullptr);
}

}  // namespace
