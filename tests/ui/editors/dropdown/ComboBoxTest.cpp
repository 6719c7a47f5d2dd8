#include <functional>

#include "Clipboard.h"
#include "EditorsTest.h"
#include "InOneUpdate.h"
#include "SystemInfo.h"
#include "TButton.h"
#include "TComboBox.h"
#include "TListBox.h"
#include "TScrollBox.h"
#include "TStrings.h"
#include "TcxComboBox.h"
#include "TcxCustomEditListBox.h"
#include "TcxCustomEditPopupWindow.h"
#include "TcxInplaceEditList.h"
#include "TcxSpinEdit.h"
#include "Text.h"

namespace {

// Writes down each event, and does in it what a test wants.
class TComboDiary : public TObject {
  CLASS(TComboDiary, TObject)
 public:
  std::string events;
  std::function<void(const std::string&)> then;
  std::string refused;

  void Note(const std::string& event) {
    events += event + " ";
    if (then) then(event);
  }
  template <const char* Name>
  void Hear(TObject*) {
    Note(Name);
  }
  void Closed(TObject*, TcxEditCloseUpReason reason) { Note("closed" + std::to_string(reason)); }
  void Validate(TObject*, Variant& value, std::string& text, bool& error) {
    error = !refused.empty() && value.ToText() == refused;
    if (error) text = "Not " + refused;
    Note("validate");
  }
  void Editing(TObject*, bool&) { Note("editing"); }

  void Follow(TcxCustomComboBox* edit) {
    auto* properties = static_cast<TcxCustomComboBoxProperties*>(edit->OwnProperties());
    static constexpr char kClick[] = "click", kChange[] = "change", kValue[] = "value",
                          kInit[] = "init", kOpen[] = "open", kFinal[] = "final", kUp[] = "up",
                          kPost[] = "post";
    edit->OnClick = TNotifyEvent::Of<&TComboDiary::Hear<kClick>>(this);
    edit->OnEditing = TcxEditEditingEvent::Of<&TComboDiary::Editing>(this);
    edit->OnPostEditValue = TNotifyEvent::Of<&TComboDiary::Hear<kPost>>(this);
    properties->OnChange = TNotifyEvent::Of<&TComboDiary::Hear<kChange>>(this);
    properties->OnEditValueChanged = TNotifyEvent::Of<&TComboDiary::Hear<kValue>>(this);
    properties->OnValidate = TcxEditValidateEvent::Of<&TComboDiary::Validate>(this);
    properties->OnInitPopup = TNotifyEvent::Of<&TComboDiary::Hear<kInit>>(this);
    properties->OnPopup = TNotifyEvent::Of<&TComboDiary::Hear<kOpen>>(this);
    properties->OnFinalizePopup = TNotifyEvent::Of<&TComboDiary::Hear<kFinal>>(this);
    properties->OnCloseUp = TNotifyEvent::Of<&TComboDiary::Hear<kUp>>(this);
    properties->OnClosePopup = TcxEditClosePopupEvent::Of<&TComboDiary::Closed>(this);
  }
};

// Its list has Home and End, which else move the caret.
class TListKeysProperties : public TcxComboBoxProperties {
  CLASS(TListKeysProperties, TcxComboBoxProperties)
 public:
  bool IsPopupKey(std::uint16_t key, TShiftState) override {
    return key == VK_HOME || key == VK_END;
  }
};
class TListKeysCombo : public TcxComboBox {
  CLASS(TListKeysCombo, TcxComboBox)
 public:
  ClassRef<TcxCustomEditProperties> GetPropertiesClass() override {
    return TListKeysProperties::Class();
  }
};

class ComboBoxTest : public EditorsTest {
 protected:
  void SetUp() override {
    EditorsTest::SetUp();
    form = MakeForm(400, 300);
    combo = Add(20);
  }
  template <class T = TcxComboBox>
  TcxComboBox* Add(int top) {
    TcxComboBox* result = New<T>(form);
    result->SetBounds(20, top, 120, 21);
    result->SetParent(form);
    result->Properties()->SetDropDownListStyle(lsFixedList);
    for (const char* item : {"V", "H", "L", "R"}) result->Properties()->Items()->Add(item);
    return result;
  }
  TcxCustomEditListBox* List() { return combo->LookupData()->List(); }
  void ClickItem(int index) {
    const TRect row = List()->ItemRect(index);
    ClickAt(List(), row.Left + 5, (row.Top + row.Bottom) / 2);
  }
  void ClickArrow() { ClickAt(combo, combo->Width() - 8, combo->Height() / 2); }
  std::string Taken() { return std::exchange(diary.events, {}); }

  const Owned<TComboDiary> diaryOwner = MakeOwned<TComboDiary>();
  TComboDiary& diary = *diaryOwner;
  TForm* form = nullptr;
  TcxComboBox* combo = nullptr;
};

TEST_F(ComboBoxTest, OpensOnAPressAndClosesOnAChoice) {
  ClickArrow();
  ASSERT_TRUE(combo->DroppedDown());
  EXPECT_TRUE(combo->Focused());
  ClickItem(2);
  EXPECT_FALSE(combo->DroppedDown());
  EXPECT_EQ(combo->ItemIndex(), 2);
  EXPECT_EQ(combo->Text(), "L");
}

// A timer reads the entries again while the button is down.
TEST_F(ComboBoxTest, AClickGetsToItsItemWhereAnotherComesBefore) {
  ClickArrow();
  display().Advance(1000);
  const TRect row = List()->ItemRect(2);
  display().MoveMouse(List()->ClientToScreen({row.Left + 5, row.Top + 5}));
  Application()->ProcessMessages();
  display().PressButton();
  Application()->ProcessMessages();
  TStrings* const items = combo->Properties()->Items();
  InOneUpdate(items, [&] {
    items->Clear();
    for (const char* item : {"C", "V", "H", "L", "R"}) items->Add(item);
  });
  display().ReleaseButton();
  Application()->ProcessMessages();
  EXPECT_EQ(combo->Text(), "L");
  EXPECT_FALSE(combo->DroppedDown());
}

// Who does what, what is told in which order, and what then stands there.
TEST_F(ComboBoxTest, TellsOfEachStepInOrder) {
  diary.Follow(combo);
  combo->SetFocus();
  Taken();
  const auto wheel = [&](int delta) {
    display().MoveMouse(Middle(combo));
    display().Wheel(delta);
    Application()->ProcessMessages();
  };
  const struct {
    const char* what;
    std::function<void()> act;
    const char* events;
    int item;
    bool isOpen;
  } steps[] = {
      {"arrow", [&] { ClickArrow(); }, "init open ", -1, true},
      {"item", [&] { ClickItem(1); }, "editing click change value final closed4 up ", 1, false},
      {"F4", [&] { Press("<f4>"); }, "init open ", 1, true},
      {"down in the list", [&] { Press("<down>"); }, "", 1, true},
      {"enter", [&] { Press("<enter>"); }, "click change value final closed4 up ", 2, false},
      {"alt+down", [&] { Press("<%down>"); }, "init open ", 2, true},
      {"down and esc", [&] { Press("<down><esc>"); }, "final closed3 up ", 2, false},
      {"down, closed", [&] { Press("<down>"); }, "click change value ", 3, false},
      {"wheel up", [&] { wheel(120); }, "click change value ", 2, false},
      {"a letter", [&] { Press("v"); }, "init change open ", 0, true},
      {"the arrow again", [&] { ClickArrow(); }, "final closed0 up ", 0, false},
  };
  for (const auto& step : steps) {
    display().Advance(1000);
    step.act();
    EXPECT_EQ(Taken(), step.events) << step.what;
    EXPECT_EQ(combo->ItemIndex(), step.item) << step.what;
    EXPECT_EQ(combo->DroppedDown(), step.isOpen) << step.what;
  }
}

TEST_F(ComboBoxTest, KnowsItsItemBeforeItsWindow) {
  auto* later = New<TForm>(Application());
  for (const auto style : {lsEditList, lsFixedList}) {
    auto* early = New<TcxComboBox>(later);
    early->SetParent(later);
    early->Properties()->SetDropDownListStyle(style);
    for (const char* text : {"one", "two", "three"}) early->Properties()->Items()->Add(text);
    diary.Follow(early);
    Taken();
    early->SetEditValue(Variant("two"));
    EXPECT_EQ(early->ItemIndex(), 1);
    EXPECT_EQ(Taken(), "change value ");
    later->Show();
    early->SetFocus();
    Press("<down>");
    EXPECT_EQ(early->Text(), "three");
  }
}

TEST_F(ComboBoxTest, TheWheelChangesNothingByAccident) {
  combo->SetItemIndex(1);
  TcxComboBox* other = Add(60);
  other->SetFocus();
  display().MoveMouse(Middle(combo));
  display().Wheel(-120);
  Application()->ProcessMessages();
  EXPECT_EQ(combo->ItemIndex(), 1);
  // Over an open list it scrolls that, and over its editor too.
  for (int i = 0; i < 30; ++i) other->Properties()->Items()->Add(std::to_string(i));
  Press("<f4>");
  display().MoveMouse(Middle(other));
  display().Wheel(-120);
  Application()->ProcessMessages();
  EXPECT_EQ(other->LookupData()->List()->TopIndex(), 3);
  EXPECT_EQ(other->ItemIndex(), -1);
}

TEST_F(ComboBoxTest, KeysMoveInTheListOfAFieldThatIsHalfInView) {
  auto* box = New<TScrollBox>(form);
  box->SetParent(form);
  box->SetBounds(0, 0, 200, 100);
  auto* plain = New<TComboBox>(form);
  auto* rich = New<TcxComboBox>(form);
  for (const char* text : {"one", "two", "three"}) {
    plain->Items()->Add(text);
    rich->Properties()->Items()->Add(text);
  }
  for (TWinControl* field : std::initializer_list<TWinControl*>{plain, rich}) {
    field->SetParent(box);
    field->SetBounds(0, field == plain ? 85 : 185, 100, 25);
    box->ScrollTo({0, field == plain ? 0 : 100});
    ClickAt(field, 92, 5);
    Press("<down><down>");
    EXPECT_TRUE(field == plain ? plain->DroppedDown() : rich->DroppedDown());
    Press("<enter>");
  }
  EXPECT_EQ(plain->Text() + " " + rich->Text(), "two two");
}

// A list that comes there scrolls, and a key begins anew.
TEST_F(ComboBoxTest, AFormThatScrollsLeavesTheValuesThatItBringsToTheMouse) {
  auto* box = New<TScrollBox>(form);
  box->SetParent(form);
  box->SetBounds(0, 0, 200, 100);
  const auto add = [&](auto* control, int top, int height) {
    control->SetParent(box);
    control->SetBounds(10, top, 100, height);
    return control;
  };
  auto* plain = add(New<TComboBox>(form), 60, 25);
  auto* rich = add(New<TcxComboBox>(form), 60, 25);
  auto* number = add(New<TcxSpinEdit>(form), 60, 25);
  auto* list = add(New<TListBox>(form), 60, 35);
  add(New<TButton>(form), 900, 100);
  for (int i = 0; i < 30; ++i) {
    plain->Items()->Add(std::to_string(i));
    rich->Properties()->Items()->Add(std::to_string(i));
    list->Items()->Add(std::to_string(i));
  }
  plain->SetItemIndex(7);
  rich->SetItemIndex(7);
  number->SetValue(Variant(7));
  const auto turn = [&] {
    display().Wheel(-120);
    Application()->ProcessMessages();
  };
  const auto values = [&] {
    return std::to_string(plain->ItemIndex() + rich->ItemIndex()) + " " + number->Value().ToText();
  };
  const std::initializer_list<TWinControl*> all = {plain, rich, number, list};
  for (TWinControl* field : all) {
    for (TWinControl* other : all) other->SetVisible(other == field);
    field->SetFocus();
    box->ScrollTo({});
    display().MoveMouse({0, 0});
    display().MoveMouse(box->ClientToScreen({50, 22}));
    const std::string before = values();
    turn();
    turn();
    EXPECT_EQ(values(), before);
    EXPECT_EQ(box->Scrolled().Y, field == list ? 48 : 96);
    EXPECT_EQ(list->TopIndex(), field == list ? 3 : 0);
    box->ScrollTo({0, 48});
    Press("<home>");
    const std::string typed = values();
    turn();
    EXPECT_EQ(values() == typed, field == list);
  }
}

TEST_F(ComboBoxTest, AMouseAtRestPointsAtNothing) {
  combo->SetFocus();
  Press("<f4>");
  const TRect row = List()->ItemRect(3);
  const TPoint place = List()->ClientToScreen({row.Left + 5, row.Top + 5});
  Press("<esc>");
  display().MoveMouse(place);
  Press("h");  // opens the list
  display().MoveMouse(place);
  Press("<enter>");
  EXPECT_EQ(combo->ItemIndex(), 1);
}

TEST_F(ComboBoxTest, TypingFindsItems) {
  combo->Properties()->Items()->Clear();
  for (const char* item : {"10", "11", "20"}) combo->Properties()->Items()->Add(item);
  combo->SetFocus();
  const struct {
    int pause;
    const char* keys;
    const char* text;
    int item;
  } steps[] = {{0, "1", "10", 0},           {500, "1", "11", 1},         {1500, "2", "20", 2},
               {1500, "x", "20", 2},        {0, "<enter>", "20", 2},     {0, "11x2", "11", 1},
               {1500, "1", "10", 0},        {1500, "1", "11", 1},        {1500, "x10", "11", 1},
               {1500, "20<^a>10", "10", 0}, {1500, "10<enter>", "10", 0}};
  for (const auto& step : steps) {
    display().Advance(step.pause);
    Press(step.keys);
    EXPECT_EQ(combo->Text(), step.text) << step.keys;
    EXPECT_EQ(combo->ItemIndex(), step.item) << step.keys;
  }
  // What is no item is nobody's.
  combo->Properties()->SetDropDownListStyle(lsEditList);
  Press("<^a>7");
  EXPECT_EQ(combo->Text(), "7");
  EXPECT_EQ(combo->ItemIndex(), -1);
}

TEST_F(ComboBoxTest, BackspaceTakesAwayWhatIsProposed) {
  combo->Properties()->SetDropDownListStyle(lsEditList);
  combo->Properties()->Items()->Add("Anna");
  combo->SetFocus();
  for (const auto& [keys, text] :
       {std::pair{"Ann", "Anna"}, {"<back>", "Ann"}, {"<back>", "An"}, {"n", "Anna"}}) {
    Press(keys);
    EXPECT_EQ(combo->GetDisplayText(), text) << keys;
  }
  Press("<back><tab>");
  EXPECT_EQ(combo->Text(), "Ann");
  combo->SetFocus();
  Press("<^a>Ann<back><enter>");
  EXPECT_EQ(combo->Text(), "Ann");
  Press("<^a>Ann<back><down><enter>");
  EXPECT_EQ(combo->Text(), "Anna");
}

TEST_F(ComboBoxTest, EnterTakesTheLitItemAlsoWhereAHandlerHearsIt) {
  combo->Properties()->SetDropDownListStyle(lsEditList);
  for (const char* item : {"Tempo", "Terra"}) combo->Properties()->Items()->Add(item);
  combo->OnKeyDown = {form, [](TObject*, TObject*, std::uint16_t&, TShiftState) {}};
  combo->SetFocus();
  Press("te<down><enter>");
  EXPECT_EQ(combo->Text(), "Terra");
  // The next entry replaces one that Enter has completed.
  combo->Properties()->ImmediateDropDown = false;
  Press("te<enter>L");
  EXPECT_EQ(combo->Text(), "L");
}

TEST_F(ComboBoxTest, ASlipIsPutRightAtOnce) {
  combo->SetFocus();
  for (const auto& [keys, text] : {std::pair{"hlv", "H"}, {"h<back>l", "L"}, {"xyr", "L"}}) {
    Press(keys);
    EXPECT_EQ(combo->Text(), text) << keys;
    display().Advance(1500);
  }
}

TEST_F(ComboBoxTest, SomeTimeAfterACommandALetterBeginsAnew) {
  combo->Properties()->Items()->SetText("Apple\nBanana");
  auto* save = New<TButton>(form);
  save->SetCaption("&Save");
  save->SetParent(form);
  combo->SetFocus();
  for (const int item : {0, 1}) {
    combo->SetItemIndex(item);
    Press("b<%s>");
    display().Advance(1500);
    Press("a");
    EXPECT_EQ(combo->Text(), "Apple") << item;
  }
}

// Where the form leads to the next record with PgDn, which has the same item.
TEST_F(ComboBoxTest, AKeyThatTheFormUsesEndsTheWord) {
  auto* plain = New<TComboBox>(form);
  plain->SetParent(form);
  form->SetKeyPreview(true);
  form->OnKeyDown = {form, [](TObject*, TObject*, std::uint16_t& key, TShiftState) {
                       if (key == VK_NEXT) key = 0;
                     }};
  for (TStrings* items : {combo->Properties()->Items(), plain->Items()})
    items->SetText("Worker\nManager\nGuest");
  combo->SetFocus();
  Press("m<pgdn>g<tab>m<pgdn>g");
  EXPECT_EQ(combo->ItemIndex(), 2);
  EXPECT_EQ(plain->ItemIndex(), 2);
}

// The next record, behind a command, has the same item.
TEST_F(ComboBoxTest, ALetterReplacesWhatTheProgramSelects) {
  combo->Properties()->Items()->SetText("Worker\nManager\nGuest");
  combo->SetFocus();
  Press("m");
  combo->SetEditValue("Manager");
  combo->SelectAllText();
  Press("g");
  EXPECT_EQ(combo->ItemIndex(), 2);

  combo->Properties()->Items()->SetText("Rome\nRiga");
  combo->Properties()->OnChange = {
      combo, [](TObject* object, TObject*) { static_cast<TcxComboBox*>(object)->SelectAllText(); }};
  Press("<^a>ri");
  EXPECT_EQ(combo->Text(), "Riga");
}

TEST_F(ComboBoxTest, AValueWaitsForItsItem) {
  TStrings* items = combo->Properties()->Items();
  for (const auto& [isFocused, isText] :
       {std::pair{false, false}, {false, true}, {true, false}, {true, true}}) {
    if (isFocused) combo->SetFocus();
    items->Clear();
    isText ? combo->SetText("Banana") : combo->SetEditValue("Banana");
    EXPECT_EQ(combo->Text(), "Banana") << isFocused;
    for (const char* item : {"Apple", "Banana cake", "Cherry", "Banana"}) items->Add(item);
    EXPECT_EQ(combo->Text(), "Banana") << isFocused;
    EXPECT_EQ(combo->ItemIndex(), 3) << isFocused;
    items->Delete(3);
    EXPECT_EQ(combo->Text(), "") << isFocused;
  }
  // Nor is it the one for "none".
  items->SetText("\nApple");
  combo->SetItemIndex(1);
  combo->SetEditValue("Banana");
  EXPECT_EQ(combo->Text(), "Banana") << "as where nobody is in it";
  Press("<f4><enter>");
  EXPECT_EQ(combo->EditValue().ToText(), "Banana");
}

TEST_F(ComboBoxTest, AClickOnItTellsOnceWhatIsWrongElsewhere) {
  combo->Properties()->OnValidate = TcxEditValidateEvent::Of<&TComboDiary::Validate>(&diary);
  combo->Properties()->SetDropDownListStyle(lsEditList);
  combo->Properties()->ImmediateDropDown = false;
  diary.refused = "X";
  combo->SetFocus();
  Press("X");
  expectErrors = true;
  ClickAt(Add(60), 30, 10);
  EXPECT_EQ(errors, std::vector<std::string>{"Not X"});
}

// Whoever sends the item to a device sends what shows.
TEST_F(ComboBoxTest, TextAndItemAreToldTogether) {
  combo->Properties()->Items()->Clear();
  for (const char* item : {"AUTO", "13V", "18V", "18V - 22K"})
    combo->Properties()->Items()->Add(item);
  diary.Follow(combo);
  combo->SetFocus();
  std::string told;
  diary.then = [&](const std::string& event) {
    if (event == "change") told = combo->Text() + " " + std::to_string(combo->ItemIndex());
  };
  for (const auto& [keys, state] :
       {std::pair{"a", "AUTO 0"}, {"18v-22k", "18V 2"}, {"18v -", "18V - 22K 3"}}) {
    Press(keys);
    EXPECT_EQ(told, state) << keys;
    display().Advance(1500);
  }
  // Also what the program sets as it hears of a letter.
  diary.then = [&](const std::string& event) {
    if (event != "change" || combo->Text() != "18V") return;
    combo->SetText("AUTO");
    EXPECT_EQ(combo->ItemIndex(), 0);
  };
  Press("18v");
  EXPECT_EQ(combo->ItemIndex(), 0);
}

TEST_F(ComboBoxTest, SettingsCanLeaveKeysToTheList) {
  combo = Add<TListKeysCombo>(60);
  combo->Properties()->SetDropDownListStyle(lsEditList);
  combo->SetFocus();
  Press("<f4><end>");
  EXPECT_EQ(List()->ItemIndex(), 3);
  Press("<enter>");
  EXPECT_EQ(combo->Text(), "R");
  Press("<home>");
  EXPECT_EQ(combo->SelStart(), 0);
  EXPECT_EQ(combo->Text(), "R");
}

TEST_F(ComboBoxTest, TurkishLettersFindTheirItems) {
  const ScopedSystem turkish("tr_TR");
  TcxComboBoxProperties* properties = combo->Properties();
  properties->Items()->Clear();
  for (const char* item : {"Sivas", "İzmir", "Şırnak", "Iğdır"}) properties->Items()->Add(Tr(item));
  properties->SetSorted(true);
  EXPECT_EQ(properties->Items()->Text(), Tr("Iğdır\r\nİzmir\r\nSivas\r\nŞırnak\r\n"));
  properties->SetDropDownListStyle(lsEditList);
  properties->SetCharCase(ecUpperCase);
  combo->SetFocus();
  const std::pair<std::u16string_view, const char*> found[] = {
      {u"i", "İZMİR"}, {u"ı", "IĞDIR"}, {u"ş", "ŞIRNAK"}, {u"s", "SİVAS"}};
  for (const auto& [typed, text] : found) {
    combo->SelectAllText();
    Type(typed);
    EXPECT_EQ(combo->Text(), Tr(text));
  }
}

// Names are written with any i.
TEST_F(ComboBoxTest, AnyIFindsAnItemWhereNoneHasThatOne) {
  const ScopedSystem turkish("tr_TR");
  TcxComboBoxProperties* properties = combo->Properties();
  properties->Items()->SetText(
      Tr("Hellas\r\nIntelsat\r\nSINGLE 9750\r\nSINGLE 10600\r\nİstanbul\r\n"));
  combo->SetFocus();
  for (const TcxEditDropDownListStyle style : {lsFixedList, lsEditList, lsEditFixedList}) {
    properties->SetDropDownListStyle(style);
    for (const auto& [typed, text] : {std::pair{u"intel", "Intelsat"},
                                      {u"single 1", "SINGLE 10600"},
                                      {u"is", "İstanbul"},
                                      {u"I", "Intelsat"}}) {
      combo->SetItemIndex(0);
      combo->SelectAllText();
      Type(typed);
      Press("<enter>");
      EXPECT_EQ(combo->Text(), Tr(text)) << style;
    }
  }
}

TEST_F(ComboBoxTest, EscReturnsToWhatCodeHasSetMeanwhile) {
  combo->SetItemIndex(0);
  combo->SetFocus();
  const struct {
    const char* what;
    std::function<void()> set;
    const char* text;
  } cases[] = {
      {"another item", [&] { combo->SetItemIndex(2); }, "L"},
      {"another value", [&] { combo->SetEditValue(Variant("H")); }, "H"},
      {"the item just chosen", [&] { combo->SetItemIndex((Press("<down>"), 2)); }, "L"},
  };
  for (const auto& c : cases) {
    c.set();
    Press("<down><esc>");
    EXPECT_EQ(combo->Text(), c.text) << c.what;
  }
}

// A press on the arrow that goes on into the list chooses where it is released.
TEST_F(ComboBoxTest, ADragIntoTheListChooses) {
  display().MoveMouse(combo->ClientToScreen({combo->Width() - 8, 10}));
  display().PressButton();
  Application()->ProcessMessages();
  ASSERT_TRUE(combo->DroppedDown());
  for (const int index : {0, 3}) {
    const TRect row = List()->ItemRect(index);
    display().MoveMouse(List()->ClientToScreen({8, (row.Top + row.Bottom) / 2}));
    Application()->ProcessMessages();
  }
  EXPECT_TRUE(combo->DroppedDown());
  display().ReleaseButton();
  Application()->ProcessMessages();
  EXPECT_FALSE(combo->DroppedDown());
  EXPECT_EQ(combo->ItemIndex(), 3);
}

// A click on the arrow by a hand that trembles ends over the list.
TEST_F(ComboBoxTest, ASlipIntoTheListOnlyOpensIt) {
  combo->SetItemIndex(2);
  const TPoint press = combo->ClientToScreen({combo->Width() - 8, combo->Height() - 4});
  display().MoveMouse(press);
  display().PressButton();
  Application()->ProcessMessages();
  ASSERT_TRUE(combo->DroppedDown());
  const TPoint slip{press.X + 1, press.Y + 6};
  ASSERT_TRUE(PtInRect(List()->ClientRect(), List()->ScreenToClient(slip)));
  display().MoveMouse(slip);
  Application()->ProcessMessages();
  display().ReleaseButton();
  Application()->ProcessMessages();
  EXPECT_TRUE(combo->DroppedDown());
  EXPECT_EQ(combo->ItemIndex(), 2);
}

// The list stays open with the choice that was refused, and can still be left.
TEST_F(ComboBoxTest, ARefusedChoiceSaysWhyAndStays) {
  expectErrors = true;
  combo->SetItemIndex(0);
  combo->Properties()->ImmediatePost = true;
  diary.Follow(combo);
  diary.refused = "H";
  combo->SetFocus();
  Press("<f4><down>");
  Taken();
  Press("<enter>");
  EXPECT_EQ(errors, std::vector<std::string>{"Not H"});
  EXPECT_TRUE(combo->DroppedDown());
  EXPECT_EQ(combo->Text(), "H");
  Taken();
  Press("<esc>");
  EXPECT_EQ(Taken(), "final closed3 up ");
  EXPECT_EQ(combo->Text(), "H");
  Press("<f4><down><enter>");
  EXPECT_EQ(combo->Text(), "L");
  EXPECT_FALSE(combo->DroppedDown());
}

// Each event that a whole choice tells of frees the editor, or raises.
TEST_F(ComboBoxTest, SurvivesWhatItsHandlersDo) {
  const auto choose = [&] {
    display().Advance(1000);
    ClickArrow();
    if (combo && combo->DroppedDown()) ClickItem(1);
    if (combo) Press("<f4>");
    if (combo) Press("<enter>");
    if (combo) Press("<f4><esc>");
  };
  for (const char* event : {"init", "open", "editing", "click", "change", "value", "validate",
                            "final", "closed4", "closed3", "up"}) {
    SCOPED_TRACE(event);
    bool heard = false;
    combo->SetItemIndex(0);
    combo->Properties()->ImmediatePost = true;
    diary.Follow(combo);
    diary.then = [&](const std::string& each) {
      if (each == event && !std::exchange(heard, true)) Free(combo);
    };
    choose();
    EXPECT_TRUE(heard);
    EXPECT_EQ(combo, nullptr);

    combo = Add(20);
    combo->SetItemIndex(0);
    combo->Properties()->ImmediatePost = true;
    diary.Follow(combo);
    expectErrors = true;
    errors.clear();
    heard = false;
    diary.then = [&](const std::string& each) {
      if (each == event && !std::exchange(heard, true)) throw Exception("No");
    };
    choose();
    diary.then = {};
    EXPECT_EQ(errors, std::vector<std::string>{"No"});
    expectErrors = false;
    // It still works.
    if (combo->DroppedDown()) Press("<esc>");
    combo->SetItemIndex(0);
    Press("<f4><down><enter>");
    EXPECT_EQ(combo->ItemIndex(), 1);
    EXPECT_FALSE(combo->DroppedDown());
  }
}

TEST_F(ComboBoxTest, MayEndWhileTypingGoesOnToAnotherItem) {
  combo->Properties()->Items()->Add("Half");
  combo->SetFocus();
  Press("h");
  EXPECT_EQ(combo->Text(), "H");
  diary.Follow(combo);
  diary.then = [&](const std::string& each) {
    if (each == "change") Free(combo);
  };
  Press("a");
  EXPECT_EQ(combo, nullptr);
}

// Milliwatts and megawatts.
TEST_F(ComboBoxTest, CapitalsTellItemsApart) {
  TcxComboBox* other = Add(60);
  for (const auto style : {lsFixedList, lsEditFixedList, lsEditList}) {
    SCOPED_TRACE(int{style});
    combo->Properties()->SetDropDownListStyle(style);
    combo->Properties()->Items()->SetText("mW\nW\nMW");
    combo->SetItemIndex(1);
    combo->SetFocus();
    Press("<%down><down><enter>");
    EXPECT_EQ(combo->Text(), "MW");
    other->SetFocus();
    EXPECT_EQ(combo->EditValue().ToText(), "MW");
    combo->SetItemIndex(0);
    combo->SetEditValue("MW");
    EXPECT_EQ(combo->ItemIndex(), 2);
    for (const auto& [keys, stored] : {std::pair{"M", "MW"}, {"m", "mW"}, {"MW", "MW"}}) {
      combo->SetItemIndex(1);
      combo->SetFocus();
      Press(keys);
      EXPECT_EQ(combo->Text(), stored);
      other->SetFocus();
      EXPECT_EQ(combo->EditValue().ToText(), stored);
    }
  }
}

TEST_F(ComboBoxTest, WithNothingChosenTheListOpensAtItsBeginning) {
  for (int i = 0; i < 30; ++i) combo->Properties()->Items()->Add(std::to_string(i));
  combo->SetFocus();
  combo->SetItemIndex(25);
  Press("<f4><esc>");
  combo->SetItemIndex(-1);
  Press("<f4>");
  EXPECT_EQ(List()->TopIndex(), 0);
}

// A letter opens the list, and chooses at once.
TEST_F(ComboBoxTest, ItsHandlerMayLeadToTheNextField) {
  TcxComboBox* next = Add(60);
  combo->SetFocus();
  diary.Follow(combo);
  diary.then = [&](const std::string& each) {
    if (each == "change") next->SetFocus();
  };
  Press("v");
  EXPECT_TRUE(next->Focused());
  EXPECT_FALSE(combo->DroppedDown());
  EXPECT_EQ(combo->Text(), "V");
}

TEST_F(ComboBoxTest, LeavingAnOpenListTakesItsChoiceOnlyWhenTold) {
  TcxComboBox* next = Add(60);
  for (const bool takes : {false, true}) {
    combo->SetItemIndex(0);
    combo->Properties()->PostPopupValueOnTab = takes;
    combo->SetFocus();
    Press("<f4><down><tab>");
    EXPECT_TRUE(next->Focused());
    EXPECT_FALSE(combo->DroppedDown());
    EXPECT_EQ(combo->ItemIndex(), takes ? 1 : 0);
  }
  // A press elsewhere, and a form that closes.
  combo->SetFocus();
  Press("<f4><down>");
  ClickAt(form, 300, 200);
  EXPECT_FALSE(combo->DroppedDown());
  EXPECT_EQ(combo->ItemIndex(), 1);
  Press("<f4>");
  form->Close();
  EXPECT_FALSE(combo->DroppedDown());
}

TEST_F(ComboBoxTest, PastedTextOpensTheListAtItsItem) {
  SetClipboardText("l");
  combo->SetFocus();
  Press("<^v>");
  EXPECT_TRUE(combo->DroppedDown());
  EXPECT_EQ(combo->ItemIndex(), 2);
  EXPECT_EQ(combo->Text(), "L");
}

// As typed text does. The highlight may be there already.
TEST_F(ComboBoxTest, TextThatIsPastedIntoAnOpenListTakesItsItem) {
  Add(60);
  for (const char* keys : {"<f4><^v>", "<f4><down><^v>", "<f4><down><down><^v>", "<f4><down>l"}) {
    combo->SetItemIndex(1);
    combo->SetFocus();
    SetClipboardText("l");
    Press(keys);
    EXPECT_EQ(combo->Text(), "L") << keys;
    EXPECT_EQ(combo->ItemIndex(), 2) << keys;
    ClickArrow();
    EXPECT_FALSE(combo->DroppedDown()) << keys;
    EXPECT_EQ(combo->Text(), "L") << keys;
    EXPECT_EQ(combo->ItemIndex(), 2) << keys;
    Press("<tab>");
    EXPECT_EQ(combo->EditValue().ToText(), "L") << keys;
  }
}

TEST_F(ComboBoxTest, ATextBelongsToTheItemThatReadsSo) {
  combo->Properties()->Items()->Clear();
  for (const char* item : {"beta 2", "beta", ""}) combo->Properties()->Items()->Add(item);
  for (const auto style : {lsEditList, lsEditFixedList, lsFixedList}) {
    combo->Properties()->SetDropDownListStyle(style);
    combo->SetItemIndex(-1);
    for (const auto& [text, index] : {std::pair{"beta", 1}, {"", 2}}) {
      combo->SetEditValue(Variant(text));
      EXPECT_EQ(combo->Text(), text) << style;
      EXPECT_EQ(combo->ItemIndex(), index) << style;
    }
  }
}

TEST_F(ComboBoxTest, AnEmptyLineThatIsPastedLeavesTheItem) {
  combo->SetItemIndex(1);
  combo->SetFocus();
  for (const char* text : {"", "\r\n"}) {
    SetClipboardText(text);
    Press("<^v>");
    EXPECT_EQ(combo->ItemIndex(), 1);
    EXPECT_EQ(combo->Text(), "H");
  }
}

TEST_F(ComboBoxTest, ADoubleClickTakesTheNextItem) {
  combo->Properties()->Revertable = true;
  combo->SetItemIndex(3);
  display().DoubleClick(combo->ClientToScreen({20, 10}));
  Application()->ProcessMessages();
  EXPECT_EQ(combo->ItemIndex(), 0);
  EXPECT_FALSE(combo->DroppedDown());
}

TEST_F(ComboBoxTest, WhatCannotBeChangedIsNot) {
  combo->SetItemIndex(0);
  combo->Properties()->SetReadOnly(true);
  combo->SetFocus();
  ClickArrow();
  if (combo->DroppedDown()) ClickItem(2);
  Press("<down>l<f4><down><enter>");
  display().MoveMouse(Middle(combo));
  display().Wheel(-120);
  Application()->ProcessMessages();
  EXPECT_EQ(combo->Text(), "V");
  EXPECT_EQ(combo->ItemIndex(), 0);
}

TEST_F(ComboBoxTest, WhoTypesKeepsHisTextWhileTheListIsFilledAnew) {
  TStrings* const items = combo->Properties()->Items();
  combo->Properties()->SetDropDownListStyle(lsEditFixedList);
  const std::string texts = items->Text();
  combo->SetFocus();
  Press("<^a>h");
  items->Clear();
  items->SetText(texts);
  Press("<tab>");
  EXPECT_EQ(combo->Text(), "H");
}

TEST_F(ComboBoxTest, WhoOnlyLooksIntoAListThatIsFilledForHimKeepsHisChoice) {
  const TNotifyEvent fill = {combo, [](TObject* field, TObject*) {
                               auto* properties = static_cast<TcxComboBox*>(field)->Properties();
                               properties->Items()->Clear();
                               for (const char* item : {"new", "V", "H"})
                                 properties->Items()->Add(item);
                             }};
  TcxComboBoxProperties* const properties = combo->Properties();
  combo->SetItemIndex(1);
  combo->SetFocus();
  for (TNotifyEvent* event : {&properties->OnInitPopup, &properties->OnPopup}) {
    *event = fill;
    Press("<f4><esc>");
    EXPECT_EQ(combo->EditValue().ToText(), "H");
    EXPECT_EQ(combo->ItemIndex(), 2);
    *event = {};
  }
}

// The towns of another country, say.
TEST_F(ComboBoxTest, AListThatIsFilledAsItOpensStaysOpenWithoutTheFormerValue) {
  TcxComboBoxProperties* const properties = combo->Properties();
  properties->SetDropDownListStyle(lsFixedList);
  combo->SetItemIndex(1);
  properties->OnPopup = {combo, [](TObject* field, TObject*) {
                           static_cast<TcxComboBox*>(field)->Properties()->Items()->SetText("Oslo");
                         }};
  combo->SetFocus();
  Press("<f4>");
  EXPECT_TRUE(combo->DroppedDown());
  Press("<down><enter>");
  EXPECT_EQ(combo->Text(), "Oslo");
}

// Towns and their numbers: each list chooses in the other.
TEST_F(ComboBoxTest, ANewTextStaysWhereAnotherListAnswersIt) {
  TcxComboBox* other = Add(60);
  const auto choosesIn = [](TcxComboBox* target) {
    return TNotifyEvent(target, [](TObject* to, TObject* from) {
      static_cast<TcxComboBox*>(to)->SetItemIndex(static_cast<TcxComboBox*>(from)->ItemIndex());
    });
  };
  combo->Properties()->OnChange = choosesIn(other);
  other->Properties()->OnChange = choosesIn(combo);
  combo->Properties()->SetDropDownListStyle(lsEditList);
  combo->SetItemIndex(1);
  combo->SetFocus();
  Press("<^a>new");
  EXPECT_EQ(combo->Text(), "new");
  EXPECT_EQ(other->ItemIndex(), -1);
}

TEST_F(ComboBoxTest, WhoTypesGoesOnWhereTheProgramSetsTheItemAgain) {
  combo->Properties()->SetDropDownListStyle(lsEditList);
  combo->Properties()->Items()->SetText("Alabama\nAlberta");
  combo->OnKeyDown = {combo, [](TObject* to, TObject*, std::uint16_t&, TShiftState) {
                        auto* const combo = static_cast<TcxComboBox*>(to);
                        combo->SetItemIndex(combo->ItemIndex());
                      }};
  combo->SetFocus();
  Press("alb<tab>");
  EXPECT_EQ(combo->Text(), "Alberta");
  // A part that was deleted comes back with the item: he begins anew.
  combo->OnKeyDown = {};
  combo->Properties()->SetDropDownListStyle(lsEditFixedList);
  combo->SetItemIndex(0);
  combo->SetFocus();
  Press("alb<del>");
  combo->SetItemIndex(combo->ItemIndex());
  Press("ala<tab>");
  EXPECT_EQ(combo->Text(), "Alabama");
}

// By a timer that shows how things are.
TEST_F(ComboBoxTest, WhatIsLitInAnOpenListStaysWhereTheProgramSetsTheItemAgain) {
  combo->Properties()->Items()->SetText("Alabama\nAlberta");
  combo->SetItemIndex(0);
  combo->SetFocus();
  Press("<f4><down>");
  combo->SetItemIndex(0);
  Press("<enter>");
  EXPECT_EQ(combo->Text(), "Alberta");
}

// A part of a name has been typed, and a timer reads the list again.
TEST_F(ComboBoxTest, WhatIsLitForATextThatIsNoItemStaysWhereTheListIsReadAgain) {
  TStrings* const items = combo->Properties()->Items();
  combo->Properties()->SetDropDownListStyle(lsEditList);
  items->SetText("Alabama\nNorth Carolina\nSouth Carolina");
  combo->SetFocus();
  Press("caro<down><down>");
  items->SetText("South Carolina\nAlabama\nNorth Carolina");
  Press("<enter>");
  EXPECT_EQ(combo->Text(), "North Carolina");
  // Who types on wants something else.
  Press("<^a>caro<down>l<enter>");
  EXPECT_EQ(combo->Text(), "carol");
}

TEST_F(ComboBoxTest, ARefusedTextLeavesTheItemWhenItBecomesReadOnly) {
  expectErrors = true;
  combo->Properties()->SetDropDownListStyle(lsEditFixedList);
  combo->SetItemIndex(0);
  combo->SetFocus();
  Press("x");
  combo->Properties()->SetReadOnly(true);
  EXPECT_EQ(combo->Text(), "V");
  EXPECT_EQ(combo->ItemIndex(), 0);
  EXPECT_EQ(errors.size(), 1u);
}

TEST_F(ComboBoxTest, ARenamedItemStaysChosen) {
  combo->SetItemIndex(1);
  diary.Follow(combo);
  for (const char* name : {"Horizontal", "H"}) {
    combo->Properties()->Items()->Put(1, name);
    EXPECT_EQ(combo->EditValue(), Variant(name));
    EXPECT_EQ(combo->ItemIndex(), 1);
    EXPECT_EQ(Taken(), "click change value ");
  }
  // Translated in one go.
  TStrings* items = combo->Properties()->Items();
  InOneUpdate(items, [&] {
    for (int i = 0; i < 3; ++i) items->Put(i, "item " + std::to_string(i));
  });
  EXPECT_EQ(combo->Text(), "item 1");
  items->Put(1, "Item 1");
  EXPECT_EQ(combo->Text(), "Item 1");
  InOneUpdate(items, [&] {
    items->Clear();
    for (const char* other : {"a", "b"}) items->Add(other);
    items->Put(1, "c");
  });
  EXPECT_EQ(combo->Text(), "");
}

// A name is corrected, and the list put in order again.
TEST_F(ComboBoxTest, AnItemThatIsRenamedAndMovedInOneUpdateStaysChosen) {
  auto* const items = static_cast<TStringList*>(combo->Properties()->Items());
  const std::function<void()> changes[] = {
      [&] { items->Sort(); },     [&] { items->Exchange(1, 2); },
      [&] { items->Move(1, 0); }, [&] { items->Insert(0, "first"); },
      [&] { items->Delete(0); },  [&] { items->Delete(2); }};
  for (const auto& change : changes)
    for (const bool isMovedFirst : {false, true}) {
      items->SetText("A\nB\nC\n");
      combo->SetItemIndex(1);
      InOneUpdate(items, [&] {
        if (isMovedFirst) change();
        items->Put(items->IndexOf("B"), "new");
        if (!isMovedFirst) change();
        EXPECT_EQ(combo->ItemIndex(), items->IndexOf("new"));
      });
      EXPECT_EQ(combo->Text(), "new") << &change - changes;
      EXPECT_EQ(combo->ItemIndex(), items->IndexOf("new"));
    }
}

// Two customers may have the same name: only the place tells them apart.
TEST_F(ComboBoxTest, TheCurrentItemIsNotTakenForItsNamesake) {
  TStrings* items = combo->Properties()->Items();
  for (const bool isSorted : {false, true}) {
    combo->Properties()->SetSorted(isSorted);
    items->SetText("Bert\nMiller\nMiller\nZoe");
    combo->SetItemIndex(2);
    items->Add("Zora");
    EXPECT_EQ(combo->ItemIndex(), 2);
    isSorted ? items->Add("Anna") : (items->Insert(0, "Anna"), 0);
    EXPECT_EQ(combo->ItemIndex(), 3);
    items->Delete(0);
    items->Delete(0);
    EXPECT_EQ(combo->ItemIndex(), 1);
    // Nor by who asks in an update.
    items->SetText("Bert\nMiller\nMiller\nZoe");
    combo->SetItemIndex(2);
    InOneUpdate(items, [&] {
      items->Delete(0);
      EXPECT_EQ(combo->ItemIndex(), 1);
    });
    EXPECT_EQ(combo->ItemIndex(), 1);
  }
}

TEST_F(ComboBoxTest, TheCurrentItemStaysWhenOthersComeBeforeIt) {
  TStrings* items = combo->Properties()->Items();
  combo->Properties()->SetSorted(true);
  combo->SetItemIndex(1);
  for (const char* item : {"A", "B", "C"}) items->Add(item);
  EXPECT_EQ(combo->ItemIndex(), 4);
  items->Delete(0);
  EXPECT_EQ(combo->ItemIndex(), 3);
  EXPECT_EQ(combo->Text(), "L");
  combo->Properties()->SetSorted(false);
  combo->SetItemIndex(items->Add(""));
  items->Delete(0);
  EXPECT_EQ(combo->ItemIndex(), items->Count() - 1);
}

TEST_F(ComboBoxTest, AMaskedOneHasItsList) {
  Add(60);
  combo->Properties()->SetDropDownListStyle(lsEditList);
  combo->Properties()->Items()->Clear();
  for (const char* item : {"12:30", "23:15"}) combo->Properties()->Items()->Add(item);
  combo->Properties()->SetEditMask("00:00;1;_");
  ClickArrow();
  ASSERT_TRUE(combo->DroppedDown());
  ASSERT_EQ(List()->Items()->Count(), 2);
  ClickItem(1);
  EXPECT_EQ(combo->Text(), "23:15");
  Press("<home>0");
  EXPECT_EQ(combo->Text(), "03:15");
  Press("<tab>");
  EXPECT_EQ(combo->EditValue().ToText(), "03:15");
  EXPECT_EQ(combo->ItemIndex(), -1);
}

TEST_F(ComboBoxTest, AListThatIsFilledWhileItIsOpenStaysWhereItIs) {
  TStrings* items = combo->Properties()->Items();
  for (int i = 0; i < 40; ++i) items->Add("item " + std::to_string(i));
  combo->SetItemIndex(1);
  combo->SetFocus();
  Press("<f4><pgdn><pgdn><pgdn>");
  const int highlight = List()->ItemIndex();
  const int top = List()->TopIndex();
  const std::string text = items->Get(highlight);
  items->Add("at its end");
  EXPECT_EQ(List()->ItemIndex(), highlight);
  EXPECT_EQ(List()->TopIndex(), top);
  items->Delete(3);
  items->Delete(0);
  EXPECT_EQ(List()->ItemIndex(), highlight - 2);
  EXPECT_EQ(combo->ItemIndex(), 0);
  Press("<enter>");
  EXPECT_EQ(combo->Text(), text);
}

TEST_F(ComboBoxTest, ItsListReadsAsItDoes) {
  combo->SetBiDiMode(bdRightToLeft);
  combo->SetFocus();
  Press("<f4>");
  EXPECT_TRUE(List()->UseRightToLeftAlignment());
  combo->SetBiDiMode(bdLeftToRight);
  EXPECT_FALSE(List()->UseRightToLeftAlignment());
}

// --- Items that the program draws ---

class TPainter : public TObject {
  CLASS(TPainter, TObject)
 public:
  std::string drawn;
  void Draw(TcxCustomComboBox*, TcxCanvas* canvas, int index, const TRect& rect,
            TOwnerDrawState state) {
    canvas->FillRectWithColor(rect, clRed);
    drawn += std::to_string(index) + (state.Has(odComboBoxEdit) ? "e " : " ");
  }
  void Measure(TcxCustomComboBox*, int index, TcxCanvas*, int& height) { height = 10 + 5 * index; }
};

TEST_F(ComboBoxTest, TheProgramMayDrawItems) {
  const auto painter = MakeOwned<TPainter>();
  combo->SetItemIndex(2);
  combo->Properties()->OnDrawItem = TcxEditDrawItemEvent::Of<&TPainter::Draw>(painter.get());
  combo->Properties()->OnMeasureItem =
      TcxEditMeasureItemEvent::Of<&TPainter::Measure>(painter.get());
  combo->SetFocus();
  combo->Invalidate();
  Application()->ProcessMessages();
  EXPECT_EQ(std::exchange(painter->drawn, {}), "2e ");
  Press("<f4>");
  EXPECT_NE(painter->drawn.find("0 1 2 3 "), std::string::npos) << painter->drawn;
  EXPECT_EQ(List()->Height(), 10 + 15 + 20 + 25);
  Press("<esc>");
}

// --- Sizes ---

TEST_F(ComboBoxTest, ShowsAsManyRowsAsItHas) {
  TStrings* items = combo->Properties()->Items();
  const auto open = [&] {
    combo->SetDroppedDown(false);
    combo->SetDroppedDown(true);
    Application()->ProcessMessages();
    return combo->PopupWindow()->BoundsRect();
  };
  combo->SetFocus();
  const int row = [&] {
    open();
    return List()->GetItemHeight(-1);
  }();
  const int width = combo->Width();
  EXPECT_EQ(open().Height(), 4 * row + 2);
  EXPECT_EQ(open().Width(), width);
  for (int i = 0; i < 20; ++i) items->Add("A longer name than fits " + std::to_string(i));
  EXPECT_EQ(open().Height(), 8 * row + 2);
  EXPECT_GT(open().Width(), width);
  combo->Properties()->SetDropDownAutoWidth(false);
  EXPECT_EQ(open().Width(), width);
  combo->Properties()->SetDropDownWidth(200);
  EXPECT_EQ(open().Width(), 200);
  // Near the lower edge it opens above, and beyond it where there is room.
  form->SetTop(800);
  EXPECT_EQ(open().Bottom, combo->ClientToScreen({0, 0}).Y);
  form->SetTop(930);
  EXPECT_EQ(open().Bottom, 920);
  EXPECT_EQ(open().Height(), 8 * row + 2);
  items->Clear();
  combo->SetDroppedDown(false);
  combo->SetDroppedDown(true);
  Application()->ProcessMessages();
  EXPECT_FALSE(combo->DroppedDown());
}

TEST_F(ComboBoxTest, IsResizedByItsGripToWholeRows) {
  for (int i = 0; i < 20; ++i) combo->Properties()->Items()->Add(std::to_string(i));
  combo->Properties()->SetDropDownSizeable(true);
  combo->SetFocus();
  Press("<f4>");
  auto* window = combo->PopupWindow();
  const int row = List()->GetItemHeight(-1);
  const TRect before = window->BoundsRect();
  const TRect grip = window->ViewInfo()->GripArea;
  const TPoint from =
      window->ClientToScreen({(grip.Left + grip.Right) / 2, (grip.Top + grip.Bottom) / 2});
  Drag(from, {from.X + 40, from.Y + 2 * row + 3});
  EXPECT_TRUE(combo->DroppedDown());
  EXPECT_EQ(window->Width(), before.Width() + 40);
  EXPECT_EQ(window->Height(), before.Height() + 2 * row);
  EXPECT_EQ(List()->Height(), 10 * row);
  // The next time it is as large.
  Press("<esc><f4>");
  EXPECT_EQ(window->Height(), before.Height() + 2 * row);
  // Pulled up by all of its height it still has a row.
  Drag(window->ClientToScreen({window->Width() - 5, window->Height() - 5}),
       window->ClientToScreen({window->Width() - 5, 0}));
  EXPECT_EQ(List()->Height(), row);
  // And its close button closes it, if it may.
  const TRect close = window->ViewInfo()->CloseButtonRect;
  ClickAt(window, close.Left + 4, close.Top + 4);
  EXPECT_FALSE(combo->DroppedDown());
}

// --- In a cell ---

class PolarityCellTest : public ComboBoxTest {
 protected:
  void SetUp() override {
    ComboBoxTest::SetUp();
    column->SetDropDownListStyle(lsFixedList);
    column->ImmediatePost = true;
    for (const char* item : {"V", "H", "L", "R"}) column->Items()->Add(item);
  }
  void TearDown() override {
    Free(data);
    edits.reset();
    column.reset();
    ComboBoxTest::TearDown();
  }
  // As a grid does it.
  void Prepare(const char* value) {
    edit = static_cast<TcxComboBox*>(edits->GetEditFor(column.get()));
    edit->SetParent(form);
    edit->SetBounds(200, 40, 60, 18);
    edit->SetEditValue(value);
    diary.Follow(edit);
    edit->OnAfterKeyDown = TKeyEvent::Of<&PolarityCellTest::TRecorder::Hear>(recorder.get());
    Taken();
  }
  class TRecorder : public TObject {
    CLASS(TRecorder, TObject)
   public:
    std::vector<int> keys;
    void Hear(TObject*, std::uint16_t& key, TShiftState) { keys.push_back(key); }
    std::function<void(TShiftState, int, int)> press;
    void Press(TObject*, TMouseButton, TShiftState shift, int x, int y) { press(shift, x, y); }
  };
  Owned<TRecorder> recorder = MakeOwned<TRecorder>();
  Owned<TcxComboBoxProperties> column = MakeOwned<TcxComboBoxProperties>();
  Owned<TcxInplaceEditList> edits = MakeOwned<TcxInplaceEditList>(nullptr);
  TcxCustomEditData* data = nullptr;
  TcxComboBox* edit = nullptr;
};

TEST_F(PolarityCellTest, IsChosenByMouseKeysAndTyping) {
  Prepare("V");
  // The press that begins the editing opens the list at once when it meets the arrow.
  edit->SetVisible(false);
  form->OnMouseDown = TMouseEvent::Of<&TRecorder::Press>(recorder.get());
  recorder->press = [&](TShiftState shift, int x, int y) {
    edit->ActivateByMouse(shift, x, y, data);
  };
  ClickAt(form, 252, 48);
  ASSERT_TRUE(edit->DroppedDown());
  const TRect row = edit->LookupData()->List()->ItemRect(1);
  ClickAt(edit->LookupData()->List(), 6, (row.Top + row.Bottom) / 2);
  EXPECT_EQ(edit->EditValue(), Variant("H"));
  EXPECT_EQ(Taken(), "init open editing click validate post change value final closed4 up ");
  // The grid gets the arrows while the list is closed.
  Press("<down>");
  EXPECT_EQ(recorder->keys, std::vector<int>{VK_DOWN});
  EXPECT_EQ(edit->EditValue(), Variant("H"));
  EXPECT_TRUE(edit->Deactivate());
  edit->SetVisible(false);

  Prepare("H");
  edit->ActivateByKey('l', data);
  Application()->ProcessMessages();
  EXPECT_TRUE(edit->DroppedDown());
  Press("<enter>");
  EXPECT_EQ(edit->EditValue(), Variant("L"));
  EXPECT_TRUE(edit->Deactivate());
}

TEST_F(PolarityCellTest, ItsListKeepsTheSizeThatTheUserGaveIt) {
  column->SetDropDownSizeable(true);
  const auto open = [&] {
    Prepare("V");
    edit->Activate(data);
    Press("<f4>");
    return edit->PopupWindow()->BoundsRect();
  };
  const TRect before = open();
  const TRect grip = edit->PopupWindow()->ViewInfo()->GripArea;
  const TPoint from = edit->PopupWindow()->ClientToScreen({grip.Right - 4, grip.Bottom - 4});
  Drag(from, {from.X + 50, from.Y});
  EXPECT_TRUE(edit->Deactivate());
  const TRect after = open();
  EXPECT_EQ(after.Width(), before.Width() + 50);
  EXPECT_EQ(after.Height(), before.Height());
  EXPECT_EQ(column->DropDownWidth(), 0);
  EXPECT_TRUE(edit->Deactivate());
}

// Also where the list had proposed another one.
TEST_F(ComboBoxTest, TextAndItemAreOne) {
  combo->Properties()->SetDropDownListStyle(lsEditList);
  combo->Properties()->Items()->SetText("Anna\nBen\nBenno");
  combo->SetFocus();
  const std::pair<const char*, int> cases[] = {
      {"Ann", 0},
      {"Ann<back>", -1},
      {"ben", 1},
      {"benn", 2},
      {"benn<back>", -1},
      {"benn<del><back>", 1},
      {"Anna<home><del>", -1},
  };
  const auto check = [&](const char* keys, int index) {
    EXPECT_EQ(combo->ItemIndex(), index) << keys << ": " << combo->Text();
  };
  int heard = -2;
  diary.Follow(combo);
  diary.then = [&](const std::string& event) {
    if (event == "change") heard = combo->ItemIndex();
  };
  for (const auto& [keys, index] : cases) {
    combo->SetFocus();
    Press("<^a>");
    Press(keys);
    check(keys, index);
    EXPECT_EQ(heard, index) << keys;
    Press("<tab>");
    check(keys, index);
  }
}

}  // namespace
