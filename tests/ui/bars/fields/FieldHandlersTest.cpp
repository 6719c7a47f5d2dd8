#include "FieldsTest.h"
#include "Input.h"
#include "MessageBox.h"
#include "TButton.h"

namespace {

// What a handler may free, and the members of the combo that can do it.
enum Victim { Item, Bar, Form };
using Arm = void (*)(TdxBarCombo*, std::function<void()>);

struct TFreer : TObject {
  void Notify(TObject*) { Run(); }
  void Key(TObject*, std::uint16_t&, TShiftState) { Run(); }
  void Character(TObject*, char&) { Run(); }
  void Run() {
    if (const auto once = std::exchange(action, nullptr)) once();
  }
  std::function<void()> action;
};

class FieldHandlersTest : public FieldsTest, public testing::WithParamInterface<Victim> {};

TEST_P(FieldHandlersTest, MayFreeWhatTheyComeFrom) {
  const struct {
    const char* name;
    void (*arm)(TdxBarCombo*, TFreer*);
  } events[] = {
      {"OnEnter", [](auto* c, auto* f) { c->OnEnter = TNotifyEvent::Of<&TFreer::Notify>(f); }},
      {"OnExit", [](auto* c, auto* f) { c->OnExit = TNotifyEvent::Of<&TFreer::Notify>(f); }},
      {"OnChange", [](auto* c, auto* f) { c->OnChange = TNotifyEvent::Of<&TFreer::Notify>(f); }},
      {"OnCurChange",
       [](auto* c, auto* f) { c->OnCurChange = TNotifyEvent::Of<&TFreer::Notify>(f); }},
      {"OnDropDown",
       [](auto* c, auto* f) { c->OnDropDown = TNotifyEvent::Of<&TFreer::Notify>(f); }},
      {"OnCloseUp", [](auto* c, auto* f) { c->OnCloseUp = TNotifyEvent::Of<&TFreer::Notify>(f); }},
      {"OnKeyDown", [](auto* c, auto* f) { c->OnKeyDown = TKeyEvent::Of<&TFreer::Key>(f); }},
      {"OnKeyUp", [](auto* c, auto* f) { c->OnKeyUp = TKeyEvent::Of<&TFreer::Key>(f); }},
      {"OnKeyPress",
       [](auto* c, auto* f) { c->OnKeyPress = TKeyPressEvent::Of<&TFreer::Character>(f); }},
  };
  for (const bool byMouse : {false, true})
    for (const auto& event : events) {
      SCOPED_TRACE(event.name);
      const auto freer = MakeOwned<TFreer>();
      bool isFreed = false;
      freer->action = [&] {
        isFreed = true;
        switch (GetParam()) {
          case Item:
            return ObjectLife::End(combo);
          case Bar:
            return ObjectLife::End(bar);
          case Form:
            return ObjectLife::End(form);
        }
      };
      event.arm(combo, freer.get());
      const TRect rect = ScreenRect(ControlOf(combo));
      ClickButton(combo);
      if (!isFreed) Press("x");
      if (!isFreed && byMouse) ClickAt({rect.Left + 10, rect.Bottom + 10});
      if (!isFreed) Press("<enter>");
      EXPECT_TRUE(isFreed);
      TearDown();
      SetUp();
    }
}

// What the program does to the bar ends the typing, and the text is stored.
TEST_P(FieldHandlersTest, MayFreeWhileTheBarChanges) {
  const struct {
    TdxBarDockingStyle place;
    void (*change)(TdxBar*);
  } cases[] = {
      {dsTop, [](TdxBar* bar) { bar->SetVisible(false); }},
      {dsTop, [](TdxBar* bar) { bar->BarManager()->SetStyle(bmsFlat); }},
      {dsTop, [](TdxBar* bar) { bar->SetDockingStyle(dsNone); }},
      {dsNone, [](TdxBar* bar) { bar->SetDockingStyle(dsTop); }},
  };
  for (const auto& [place, change] : cases) {
    bar->SetDockingStyle(place);
    const auto freer = MakeOwned<TFreer>();
    TObject* const victims[] = {edit, bar, form};
    const ObjectLink victim(victims[GetParam()]);
    freer->action = [&] { ObjectLife::End(victim.Get()); };
    Click(edit);
    Press("x");
    edit->OnExit = edit->OnChange = TNotifyEvent::Of<&TFreer::Notify>(freer.get());
    change(bar);
    Application()->ProcessMessages();
    freer->action = nullptr;
    TearDown();
    SetUp();
  }
}

// "This is wrong": the bar is to stay.
TEST_F(FieldsTest, ABarThatIsShownAgainAsItsFieldIsLeftHasItsItems) {
  bar->SetDockingStyle(dsNone);
  edit->OnExit = Do([&](TObject*) { bar->SetVisible(true); });
  for (const bool isLocked : {false, true}) {
    Click(edit);
    if (isLocked) manager->BeginUpdate();
    bar->SetVisible(false);
    MoveTo(Middle(bar->Control()));
    if (isLocked) manager->EndUpdate();
    Click(combo);
    Press("x");
    EXPECT_EQ(combo->CurText(), "x") << isLocked;
  }
}

TEST_F(FieldsTest, OneThatIsSwitchedOffAndOnAsItIsEnteredIsTypedInto) {
  int count = 0;
  edit->OnEnter = Do([&](TObject*) {
    if (++count > 3) return;
    edit->SetEnabled(false);
    edit->SetEnabled(true);
  });
  Click(edit);
  Press("Hot");
  EXPECT_EQ(edit->CurText(), "Hot");
  EXPECT_EQ(count, 1);
}

// "Not found", for instance.
TEST_F(FieldsTest, AHandlerThatLeadsBackToItsFieldIsHeard) {
  const auto hearer = MakeOwned<TFreer>();
  edit->OnKeyDown = TKeyEvent::Of<&TFreer::Key>(hearer.get());
  edit->OnChange = Do([&](TObject*) { edit->FocusControl(); });
  edit->FocusControl();
  for (const auto& [text, leave] : {std::pair("bad", "<enter>"), std::pair("worse", "<tab>")}) {
    Press(text);
    Press(leave);
    EXPECT_EQ(edit->CurText(), text) << leave;
  }
  Press("x");
  EXPECT_EQ(edit->CurText() + "," + other->Text(), "x,");
}

// Its window is another one than that of the form, which becomes active again.
TEST_F(FieldsTest, LettersStayInOrderWhereAHandlerTakesItsTime) {
  const auto slow = MakeOwned<TFreer>();
  edit->OnKeyPress = TKeyPressEvent::Of<&TFreer::Character>(slow.get());
  edit->OnKeyDown = TKeyEvent::Of<&TFreer::Key>(slow.get());
  edit->FocusControl();
  for (const char* keys : {"Rome", "<enter>Ann"}) {
    slow->action = [] { Application()->ProcessMessages(); };
    Press(keys);
  }
  EXPECT_EQ(edit->Text() + " " + other->Text(), "Rome Ann");
}

TEST_F(FieldsTest, ABoxHasTheKeyboardThatOpensAsAFieldOnAFloatingBarIsLeft) {
  bar->SetDockingStyle(dsNone);
  for (const char* key : {"<enter>", "<esc>", "<tab>"}) {
    SCOPED_TRACE(key);
    int boxes = 0;
    edit->OnExit = Do([&](TObject*) {
      ++boxes;
      display().WhenIdle([this] { Press("<esc>"); });
      ShowMessage("Really?");
    });
    Click(edit);
    Press(key);
    EXPECT_EQ(boxes, 1);
    EXPECT_TRUE(std::string_view(key) == "<tab>" ? Field(combo)->Focused() : other->Focused());
  }
}

// Such as "Not found", for a search that the click ends.
TEST_F(FieldsTest, AClickLeadsOnBehindTheMessageThatTheTextSetsOff) {
  auto* button = New<TButton>(form);
  button->SetBounds(150, 250, 60, 25);
  button->SetParent(form);
  edit->OnChange = Do([&](TObject*) {
    display().WhenIdle([this] { Press("<esc>"); });
    ShowMessage("Not found");
  });
  const std::pair<TPoint, std::function<bool()>> places[] = {
      {Middle(other), [&] { return other->Focused(); }},
      {Middle(button), [&] { return button->Focused(); }},
      {Middle(combo), [&] { return Field(combo)->Focused(); }}};
  for (const auto& [place, isThere] : places) {
    Click(edit);
    Press("x");
    ClickAt(place);
    EXPECT_TRUE(isThere());
    EXPECT_FALSE(GetCapture());
  }
}

struct TAskingEdit : TEdit {
  CLASS(TAskingEdit, TEdit)
 public:
  void FinishTyping() override {
    if (const auto once = std::exchange(ask, nullptr)) once();
  }
  std::function<void()> ask;
};

TEST_F(FieldsTest, AClickLeadsHereBehindTheMessageOfAnotherField) {
  auto* asking = New<TAskingEdit>(form);
  asking->SetBounds(150, 250, 60, 21);
  asking->SetParent(form);
  const auto typeThere = [&] {
    Click(asking);
    asking->ask = [this] {
      display().WhenIdle([this] { Press("<esc>"); });
      ShowMessage("No such place");
    };
  };
  typeThere();
  Click(edit);
  EXPECT_FALSE(asking->ask);
  MoveTo(Middle(combo));  // the button is up
  Press("x");
  EXPECT_EQ(edit->CurText(), "x");
  typeThere();
  ClickButton(combo);
  ClickEntry(combo, 1);
  EXPECT_EQ(combo->Text(), "Hotbird");
}

INSTANTIATE_TEST_SUITE_P(All, FieldHandlersTest, testing::Values(Item, Bar, Form));

}  // namespace
