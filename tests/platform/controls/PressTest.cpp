#include "ClassRegistry.h"
#include "ControlItems.h"
#include "ControlsTest.h"
#include "FormText.h"
#include "Input.h"
#include "MessageBox.h"
#include "TButton.h"
#include "TCheckBox.h"
#include "TComboBox.h"
#include "TCustomEdit.h"
#include "TCustomTreeView.h"
#include "TListBox.h"
#include "TMainMenu.h"
#include "TMemo.h"
#include "TPanel.h"
#include "TPopupMenu.h"
#include "TStrings.h"
#include "TTimer.h"

namespace {

// Presses that something comes between.
class PressTest : public ControlsTest {
 protected:
  void SetUp() override {
    ControlsTest::SetUp();
    form = MakeForm(400, 300);
    field = Add<TEdit>({10, 10, 110, 34});
    field->SetFocus();
  }
  template <class T>
  T* Add(const TRect& bounds) {
    T* control = New<T>(form);
    control->SetBoundsRect(bounds);
    control->SetParent(form);
    return control;
  }

  TForm* form = nullptr;
  TEdit* field = nullptr;
};

struct Counter : TObject {
  int clicks = 0;
  void Click(TObject*) { ++clicks; }
};

class Speaker : public TObject {
  CLASS(Speaker, TObject)
 public:
  void Say(TObject*) { ShowMessage("Noted."); }
};

TEST_F(PressTest, AMessageOnLeavingAFieldLetsTheMouseGo) {
  const auto speaker = MakeOwned<Speaker>();
  auto* list = Add<TListBox>({10, 50, 110, 150});
  auto* memo = Add<TMemo>({120, 50, 220, 150});
  auto* tree = Add<TTreeView>({230, 50, 330, 150});
  auto* button = Add<TButton>({10, 160, 110, 190});
  for (const char* text : {"one", "two", "three", "four"}) {
    list->Items()->Add(text);
    memo->Lines()->Add(text);
    tree->Items()->Add(nullptr, text);
  }
  field->OnExit = TNotifyEvent::Of<&Speaker::Say>(speaker.get());
  for (TWinControl* control : std::initializer_list<TWinControl*>{list, memo, tree, button}) {
    SCOPED_TRACE(control->ClassName());
    field->SetFocus();
    Application()->ProcessMessages();
    display().Advance(1000);
    display().WhenIdle([this] {
      display().ReleaseButton();
      display().TypeKey(VK_RETURN);
    });
    display().MoveMouse(control->ClientToScreen({40, 8}));
    display().PressButton();
    Application()->ProcessMessages();
    EXPECT_TRUE(control->Focused());
    EXPECT_FALSE(GetCapture());
    display().MoveMouse(control->ClientToScreen({60, 55}));
    Application()->ProcessMessages();
  }
  EXPECT_EQ(list->ItemIndex(), 0);
  EXPECT_EQ(memo->SelLength(), 0);
  EXPECT_EQ(tree->Selected(), tree->Items()->GetFirstNode());
}

// A form scrolls what is entered into view, or a line of help appears above it.
TEST_F(PressTest, WhatMovesBelowAPressIsNotDragged) {
  auto* list = Add<TListBox>({10, 50, 110, 150});
  auto* memo = Add<TMemo>({120, 50, 220, 150});
  for (const char* text : {"one", "two", "three", "four"}) {
    list->Items()->Add(text);
    memo->Lines()->Add(text);
  }
  struct Mover : TObject {
    void Move(TObject* sender) {
      auto* control = static_cast<TControl*>(sender);
      control->SetTop(control->Top() - 40);
    }
  };
  const auto mover = MakeOwned<Mover>();
  for (TWinControl* control : std::initializer_list<TWinControl*>{list, memo}) {
    control->OnEnter = TNotifyEvent::Of<&Mover::Move>(mover.get());
    display().Advance(1000);
    const TPoint press = control->ClientToScreen({90, 20});
    display().MoveMouse(press);
    display().PressButton();
    Application()->ProcessMessages();
    display().MoveMouse({press.X + 1, press.Y + 2});
    Application()->ProcessMessages();
    display().ReleaseButton();
    Application()->ProcessMessages();
  }
  EXPECT_EQ(list->ItemIndex(), 1);
  Press("!");
  EXPECT_EQ(memo->Text(), "one\r\ntwo!\r\nthree\r\nfour\r\n");
}

// It says below the field what is wrong there.
TEST_F(PressTest, AButtonThatMovesAsTheFieldIsLeftIsClicked) {
  auto* field = Add<TEdit>({10, 10, 110, 30});
  auto* button = Add<TButton>({10, 50, 110, 75});
  struct Hands : TObject {
    TButton* button = nullptr;
    int clicks = 0;
    void Leave(TObject*) { button->SetTop(button->Top() + 20); }
    void Click(TObject*) { ++clicks; }
  };
  const auto hands = MakeOwned<Hands>();
  hands->button = button;
  field->OnExit = TNotifyEvent::Of<&Hands::Leave>(hands.get());
  button->OnClick = TNotifyEvent::Of<&Hands::Click>(hands.get());
  field->SetFocus();
  const TPoint press = button->ClientToScreen({50, 5});
  display().MoveMouse(press);
  display().PressButton();
  Application()->ProcessMessages();
  EXPECT_EQ(button->Top(), 70);
  display().MoveMouse({press.X + 1, press.Y});
  Application()->ProcessMessages();
  display().ReleaseButton();
  Application()->ProcessMessages();
  EXPECT_EQ(hands->clicks, 1);
}

TEST_F(PressTest, ADoubleClickInAnOpenListPressesNothingBelow) {
  auto* list = Add<TComboBox>({10, 50, 110, 74});
  auto* below = Add<TCheckBox>({10, 80, 110, 200});
  for (const char* text : {"one", "two", "three"}) list->Items()->Add(text);
  ClickAt(list, 90, 10);
  display().DoubleClick(below->ClientToScreen({30, 30}));
  Application()->ProcessMessages();
  EXPECT_EQ(list->Text(), "two");
  EXPECT_FALSE(below->Checked());
  Click(below);
  EXPECT_TRUE(below->Checked());
}

// The window is made anew for it.
TEST_F(PressTest, TwoQuickClicksTickStayOnTopAndBack) {
  struct Option : TObject {
    void Change(TObject* sender) {
      auto* box = static_cast<TCheckBox*>(sender);
      GetParentForm(box)->SetFormStyle(box->Checked() ? fsStayOnTop : fsNormal);
    }
  };
  const auto option = MakeOwned<Option>();
  auto* box = Add<TCheckBox>({10, 50, 110, 74});
  box->OnClick = TNotifyEvent::Of<&Option::Change>(option.get());
  display().DoubleClick(Middle(box));
  Application()->ProcessMessages();
  EXPECT_FALSE(box->Checked());
  EXPECT_EQ(form->FormStyle(), fsNormal);
}

class TScreenKey : public TCustomControl {
  PUBLISHED_CLASS(TScreenKey, TCustomControl)
 protected:
  void MouseDown(TMouseButton button, TShiftState shift, int x, int y) override {
    Inherited::MouseDown(button, shift, x, y);
    PostMessage(GetFocus(), WM_CHAR, '1');
  }
};
std::span<const Published> TScreenKey::PublishedItems() {
  static constexpr auto items = WithWindowItems<TScreenKey>({});
  return items;
}

TEST_F(PressTest, AControlWithoutItemsOfItsOwnStandsInAFormsTextAndTypes) {
  RegisterClass(TScreenKey::Class());
  ReadForm("Form: TForm { One: TScreenKey { Top = 50  Width = 30  Height = 30 } }", form);
  ClickAt(form, 15, 65);
  ClickAt(form, 15, 65);
  EXPECT_EQ(field->Text(), "11");
}

// The press that closes it is the other control's, and so is its release.
TEST_F(PressTest, AClickBesideAnOpenMenuCounts) {
  const auto counter = MakeOwned<Counter>();
  auto* button = Add<TButton>({10, 160, 110, 190});
  button->OnClick = TNotifyEvent::Of<&Counter::Click>(counter.get());
  auto* menu = New<TPopupMenu>(form);
  auto* item = New<TMenuItem>(menu);
  item->SetCaption("Delete");
  menu->Items()->Add(item);
  form->SetPopupMenu(menu);
  display().WhenIdle([&] { display().Click(Middle(button)); });
  display().Click(form->ClientToScreen({300, 50}), 2);
  Application()->ProcessMessages();
  EXPECT_EQ(counter->clicks, 1);
}

// A drawing tool moves a part from the press to the release, which a menu would swallow.
TEST_F(PressTest, AMenuEndsWhatTheMouseWasDoing) {
  struct Hand : TObject {
    bool holds = false;
    void Down(TObject*, TMouseButton button, TShiftState, int, int) { holds |= button == mbLeft; }
    void Up(TObject*, TMouseButton button, TShiftState, int, int) { holds &= button != mbLeft; }
  };
  const auto hand = MakeOwned<Hand>();
  auto* sheet = Add<TPanel>({120, 50, 320, 250});
  sheet->OnMouseDown = TMouseEvent::Of<&Hand::Down>(hand.get());
  sheet->OnMouseUp = TMouseEvent::Of<&Hand::Up>(hand.get());
  auto* menu = New<TPopupMenu>(form);
  auto* item = New<TMenuItem>(menu);
  item->SetCaption("Delete");
  menu->Items()->Add(item);
  sheet->SetPopupMenu(menu);
  display().MoveMouse(Middle(sheet));
  display().PressButton();
  Application()->ProcessMessages();
  EXPECT_TRUE(hand->holds);
  display().WhenIdle([&] { display().ReleaseButton(); });
  display().WhenIdle([&] { display().TypeKey(VK_ESCAPE); });
  display().PressButton(2);
  display().ReleaseButton(2);
  Application()->ProcessMessages();
  EXPECT_FALSE(hand->holds);
  EXPECT_FALSE(GetCapture());
}

class Plan : public TObject {
  CLASS(Plan, TObject)
 public:
  std::string log;
  void Over(TObject*, TObject*, int, int, TDragState, bool& accept) { accept = true; }
  void Drop(TObject* target, TObject* source, int, int) {
    log += static_cast<TComponent*>(source)->Name() + ">" +
           static_cast<TComponent*>(target)->Name() + " ";
  }
  void Click(TObject* sender) { log += static_cast<TComponent*>(sender)->Name() + " "; }
};

// A press is the control's; a drag begins with the way, and ends where the button went up.
TEST_F(PressTest, WhatMayBeDraggedCanBeClicked) {
  const auto plan = MakeOwned<Plan>();
  auto* list = Add<TListBox>({10, 50, 110, 150});
  auto* tree = Add<TTreeView>({120, 50, 220, 150});
  auto* button = Add<TButton>({230, 50, 330, 80});
  auto* check = Add<TCheckBox>({230, 90, 330, 110});
  for (const char* text : {"one", "two", "three", "four"}) {
    list->Items()->Add(text);
    tree->Items()->Add(nullptr, text);
  }
  list->SetName("List");
  tree->SetName("Tree");
  button->SetName("Button");
  field->SetName("Field");
  for (TWinControl* control :
       std::initializer_list<TWinControl*>{list, tree, button, check, field}) {
    control->SetDragMode(dmAutomatic);
    control->OnDragOver = TDragOverEvent::Of<&Plan::Over>(plan.get());
    control->OnDragDrop = TDragDropEvent::Of<&Plan::Drop>(plan.get());
  }
  list->OnClick = button->OnClick = TNotifyEvent::Of<&Plan::Click>(plan.get());
  ClickAt(list, 40, list->ItemRect(2).Top + 3);
  EXPECT_EQ(list->ItemIndex(), 2);
  ClickAt(tree, 50, 30);
  EXPECT_EQ(tree->Selected()->Text(), "two");
  Click(button);
  Click(check);
  EXPECT_TRUE(check->Checked());
  field->SetText("abcdef");
  ClickAt(field, 90, 10);
  Press("g");
  EXPECT_EQ(field->Text(), "abcdefg");
  EXPECT_EQ(std::exchange(plan->log, {}), "List Button ");
  Drag(Middle(tree), Middle(list));
  EXPECT_EQ(std::exchange(plan->log, {}), "Tree>List ");
  Drag(Middle(button), Middle(tree));
  EXPECT_EQ(std::exchange(plan->log, {}), "Button>Tree ");
  // Soon after a click.
  display().Advance(1000);
  display().MoveMouse(Middle(tree));
  for (int i = 0; i < 2; ++i) {
    display().ReleaseButton();
    display().PressButton();
    Application()->ProcessMessages();
  }
  display().MoveMouse(Middle(list));
  display().ReleaseButton();
  Application()->ProcessMessages();
  EXPECT_EQ(std::exchange(plan->log, {}), "Tree>List ");
  // The program was busy meanwhile, and the hand went on.
  display().Advance(1000);
  display().MoveMouse(Middle(tree));
  display().PressButton();
  display().MoveMouse(Middle(list));
  display().ReleaseButton();
  display().MoveMouse(Middle(button));
  Application()->ProcessMessages();
  EXPECT_EQ(std::exchange(plan->log, {}), "Tree>List ");
  EXPECT_FALSE(GetCapture());
  // What is chosen stays where it is when the press lay beside it.
  Drag(tree->ClientToScreen({40, 92}), Middle(list));
  Drag(list->ClientToScreen({40, 92}), Middle(tree));
  EXPECT_EQ(plan->log, "");
}

TEST_F(PressTest, ATreeShowsWhereADragWouldLand) {
  const auto plan = MakeOwned<Plan>();
  auto* tree = Add<TTreeView>({120, 50, 220, 150});
  for (const char* text : {"one", "two"}) tree->Items()->Add(nullptr, text);
  tree->OnDragOver = TDragOverEvent::Of<&Plan::Over>(plan.get());
  tree->OnDragDrop = TDragDropEvent::Of<&Plan::Drop>(plan.get());
  field->SetDragMode(dmAutomatic);
  const auto shown = [&] { return Picture(tree).pixels; };
  const auto plain = shown();
  display().MoveMouse(Middle(field));
  display().PressButton();
  display().MoveMouse(tree->ClientToScreen({40, 8}));
  Application()->ProcessMessages();
  const auto first = shown();
  EXPECT_NE(first, plain);
  display().MoveMouse(tree->ClientToScreen({40, 27}));
  Application()->ProcessMessages();
  EXPECT_NE(shown(), first);
  display().ReleaseButton();
  Application()->ProcessMessages();
  EXPECT_EQ(shown(), plain);
}

// Who moves it there would delete the one that holds the copy.
TEST_F(PressTest, ANodeIsNotDroppedOnItselfOrBelow) {
  const auto plan = MakeOwned<Plan>();
  auto* tree = Add<TTreeView>({120, 50, 220, 150});
  tree->SetName("Tree");
  TTreeNode* const asia = tree->Items()->Add(nullptr, "Asia");
  TTreeNode* const japan = tree->Items()->AddChild(asia, "Japan");
  TTreeNode* const europe = tree->Items()->Add(nullptr, "Europe");
  tree->FullExpand();
  tree->SetDragMode(dmAutomatic);
  tree->OnDragOver = TDragOverEvent::Of<&Plan::Over>(plan.get());
  tree->OnDragDrop = TDragDropEvent::Of<&Plan::Drop>(plan.get());
  const auto drop = [&](TTreeNode* node, TTreeNode* on) {
    const auto place = [&](TTreeNode* at, int x) {
      return tree->ClientToScreen({x, tree->NodeRect(at, true).Top + 6});
    };
    Drag(place(node, 50), place(on, 60));
    display().Advance(1000);
    return std::exchange(plan->log, {});
  };
  EXPECT_EQ(drop(asia, asia), "");
  EXPECT_EQ(drop(asia, japan), "");
  EXPECT_EQ(drop(asia, europe), "Tree>Tree ");
  EXPECT_EQ(drop(japan, asia), "Tree>Tree ");
}

TEST_F(PressTest, SeveralItemsAreDraggedTogetherAndTheListScrolls) {
  const auto plan = MakeOwned<Plan>();
  auto* list = Add<TListBox>({10, 50, 110, 150});
  auto* target = Add<TListBox>({120, 50, 220, 150});
  for (int i = 0; i < 30; ++i) {
    list->Items()->Add("item " + std::to_string(i));
    target->Items()->Add("item " + std::to_string(i));
  }
  list->SetName("List");
  target->SetName("Target");
  list->SetMultiSelect(true);
  list->SetDragMode(dmAutomatic);
  target->OnDragOver = TDragOverEvent::Of<&Plan::Over>(plan.get());
  target->OnDragDrop = TDragDropEvent::Of<&Plan::Drop>(plan.get());
  for (const int i : {0, 2}) list->SetSelected(i, true);
  const TPoint item = list->ClientToScreen({20, list->ItemRect(2).Top + 3});
  Drag(item, Middle(target));
  EXPECT_EQ(std::exchange(plan->log, {}), "List>Target ");
  EXPECT_EQ(list->SelCount(), 2);
  // So they are at once after they were chosen, which makes it a double click.
  ClickAt(list->ClientToScreen({20, 3}));
  EXPECT_EQ(list->SelCount(), 1);
  display().HoldKeys({.control = true});
  display().MoveMouse(item);
  for (int i = 0; i < 2; ++i) {
    display().PressButton();
    if (i == 0) display().ReleaseButton();
    display().HoldKeys({});
    Application()->ProcessMessages();
  }
  EXPECT_EQ(list->SelCount(), 2);
  display().MoveMouse(Middle(target));
  display().ReleaseButton();
  Application()->ProcessMessages();
  EXPECT_EQ(std::exchange(plan->log, {}), "List>Target ");
  EXPECT_EQ(list->SelCount(), 2);
  // A click means the one, however long it takes.
  display().Advance(1000);
  display().MoveMouse(item);
  display().PressButton();
  Application()->ProcessMessages();
  EXPECT_EQ(list->SelCount(), 2);
  display().ReleaseButton();
  Application()->ProcessMessages();
  EXPECT_EQ(list->SelCount(), 1);
  EXPECT_TRUE(list->Selected(2));
  EXPECT_FALSE(GetCapture());
  // Held at the lower edge.
  display().PressButton();
  Application()->ProcessMessages();
  display().MoveMouse(target->ClientToScreen({20, target->ClientHeight() - 5}));
  for (int i = 0; i < 12; ++i) {
    Application()->ProcessMessages();
    display().Advance(100);
  }
  EXPECT_GE(target->TopIndex(), 10);
  display().ReleaseButton();
  Application()->ProcessMessages();
  EXPECT_EQ(plan->log, "List>Target ");
}

// "Delete" in its menu means the entry below the mouse.
TEST_F(PressTest, ARightClickChoosesWhatItLiesOn) {
  auto* list = Add<TListBox>({10, 50, 110, 150});
  auto* tree = Add<TTreeView>({120, 50, 320, 150});
  for (const char* text : {"one", "two", "three", "four"}) {
    list->Items()->Add(text);
    tree->Items()->Add(nullptr, text);
  }
  const auto rightClick = [&](TControl* control, int x, int y) {
    display().Click(control->ClientToScreen({x, y}), 2);
    Application()->ProcessMessages();
  };
  rightClick(list, 40, list->ItemRect(2).Top + 3);
  EXPECT_EQ(list->ItemIndex(), 2);
  rightClick(tree, 180, 30);
  EXPECT_EQ(tree->Selected()->Text(), "two");
  ClickAt(tree, 180, 10);
  EXPECT_EQ(tree->Selected()->Text(), "one");
  // By the keyboard it opens there, too, or at the caret.
  auto* memo = Add<TMemo>({10, 160, 200, 260});
  memo->SetText("one\r\ntwo\r\nthree");
  auto* menu = New<TPopupMenu>(form);
  auto* item = New<TMenuItem>(menu);
  item->SetCaption("Delete");
  menu->Items()->Add(item);
  for (TWinControl* control : std::initializer_list<TWinControl*>{list, tree, memo}) {
    control->SetPopupMenu(menu);
    control->SetFocus();
    Press("<down>");
    bool isBelow = false;
    display().WhenIdle([&] {
      const int bottom = control == list ? list->ItemRect(list->ItemIndex()).Bottom : 36;
      isBelow =
          display().WindowAt(control->ClientToScreen({40, bottom})) != display().FocusWindow() &&
          display().WindowAt(control->ClientToScreen({40, 5})) == display().FocusWindow();
      display().TypeKey(VK_ESCAPE);
    });
    display().TypeKey(VK_APPS);
    Application()->ProcessMessages();
    EXPECT_TRUE(isBelow);
    control->SetPopupMenu(nullptr);
  }
  rightClick(list, 40, list->ItemRect(2).Top + 3);
  // Several stay together.
  list->SetMultiSelect(true);
  for (const int i : {0, 2}) list->SetSelected(i, true);
  rightClick(list, 40, list->ItemRect(2).Top + 3);
  EXPECT_EQ(list->SelCount(), 2);
  rightClick(list, 40, list->ItemRect(1).Top + 3);
  EXPECT_EQ(list->SelCount(), 1);
  EXPECT_TRUE(list->Selected(1));
}

TEST_F(PressTest, ADialogThatATimerOpensAboveAMenuHasMenusItself) {
  const auto counter = MakeOwned<Counter>();
  const auto fill = [&](TMenuItem* items) {
    auto* item = New<TMenuItem>(form);
    item->SetCaption("&Cut");
    items->Add(item);
    return item;
  };
  auto* below = New<TPopupMenu>(form);
  fill(below->Items());
  auto* above = New<TPopupMenu>(form);
  fill(above->Items())->OnClick = TNotifyEvent::Of<&Counter::Click>(counter.get());
  auto* bar = New<TMainMenu>(form);
  fill(fill(bar->Items()));
  form->SetMenu(bar);
  const auto openDialogAbove = [&](const std::function<void()>& openMenu) {
    auto* dialog = New<TForm>(form);
    display().WhenIdle([=] { dialog->ShowModal(); });
    display().WhenIdle([=, this] {
      EXPECT_FALSE(display().WindowAt({705, 505})) << "the menu lies above it";
      above->Popup(50, 50);
    });
    display().WhenIdle([this] { display().TypeKey(VK_DOWN); });
    display().WhenIdle([this] { display().TypeKey(VK_RETURN); });
    display().WhenIdle([=] { dialog->Close(); });
    openMenu();
  };
  openDialogAbove([&] { below->Popup(700, 500); });
  EXPECT_EQ(counter->clicks, 1);
  openDialogAbove([&] {
    display().WhenIdle([this] { display().TypeKey(VK_ESCAPE); });
    display().TypeKey(VK_MENU);
    Application()->ProcessMessages();
  });
  EXPECT_EQ(counter->clicks, 2);
}

// The program only notes it, and a menu beside its window leaves nothing to paint.
TEST_F(PressTest, AMenuThatAnErrorHasHiddenTakesNoKeys) {
  const auto counter = MakeOwned<Counter>();
  auto* menu = New<TPopupMenu>(form);
  auto* item = New<TMenuItem>(menu);
  item->SetCaption("&Cut");
  item->OnClick = TNotifyEvent::Of<&Counter::Click>(counter.get());
  menu->Items()->Add(item);
  expectErrors = true;
  auto* timer = New<TTimer>(form);
  timer->SetInterval(1);
  timer->OnTimer = TNotifyEvent(nullptr, [](TObject*, TObject* sender) {
    static_cast<TTimer*>(sender)->SetEnabled(false);
    throw Exception("Failed");
  });
  display().WhenIdle([this] { display().TypeKey(VK_DOWN); });
  display().WhenIdle([this] { display().Advance(10); });
  display().WhenIdle([&] {
    ASSERT_FALSE(errors.empty());
    display().TypeKey(VK_RETURN);
  });
  menu->Popup(700, 500);
  Application()->ProcessMessages();
  EXPECT_EQ(counter->clicks, 0);
}

TEST_F(PressTest, ALetterWhoseMenuFailsToOpenIsNotTyped) {
  expectErrors = true;
  auto* menu = New<TPopupMenu>(form);
  auto* more = New<TMenuItem>(menu);
  more->SetCaption("&More");
  more->Add(New<TMenuItem>(menu));
  more->OnClick = TNotifyEvent(nullptr, [](TObject*, TObject*) { throw Exception("Failed"); });
  menu->Items()->Add(more);
  display().WhenIdle([this] { display().TypeKey('M'); });
  menu->Popup(700, 500);
  Application()->ProcessMessages();
  EXPECT_EQ(errors, std::vector<std::string>{"Failed"});
  EXPECT_EQ(field->Text(), "");
}

// They come while its handler runs.
struct Typist : TObject {
  void Type(TObject*) {
    if (!keys.empty()) type(std::exchange(keys, keys.substr(1))[0]);
    Application()->ProcessMessages();
  }
  std::string keys;
  std::function<void(int)> type;
};

TEST_F(PressTest, AnOpenMenuHasTheKeysWhileATimerHandlesWhatWaits) {
  const auto counter = MakeOwned<Counter>();
  const auto add = [&](TMenuItem* items, const char* caption) {
    auto* item = New<TMenuItem>(form);
    item->SetCaption(caption);
    items->Add(item);
    return item;
  };
  auto* menu = New<TPopupMenu>(form);
  auto* bar = New<TMainMenu>(form);
  for (TMenuItem* items : {menu->Items(), add(bar->Items(), "&File")})
    add(items, "&Cut")->OnClick = TNotifyEvent::Of<&Counter::Click>(counter.get());
  form->SetMenu(bar);
  const auto typist = MakeOwned<Typist>();
  typist->type = [this](int key) { display().TypeKey(key); };
  auto* timer = New<TTimer>(form);
  timer->SetInterval(10);
  timer->OnTimer = TNotifyEvent::Of<&Typist::Type>(typist.get());
  const struct {
    bool isOnBar;
    std::string keys;
  } cases[] = {
      {false, {VK_DOWN, VK_RETURN}}, {false, "C"}, {true, {VK_DOWN, VK_RETURN}}, {true, "FC"}};
  int chosen = 0;
  for (const auto& [isOnBar, keys] : cases) {
    typist->keys = keys;
    for (std::size_t i = 0; i < keys.size(); ++i)
      display().WhenIdle([this] { display().Advance(20); });
    isOnBar ? Press("<alt>") : menu->Popup(700, 500);
    Application()->ProcessMessages();
    EXPECT_EQ(counter->clicks, ++chosen) << keys;
    EXPECT_EQ(field->Text(), "");
  }
}

TEST_F(PressTest, APressBesideAMenuClosesItWhileATimerHandlesWhatWaits) {
  auto* menu = New<TPopupMenu>(form);
  auto* bar = New<TMainMenu>(form);
  for (TMenu* one : std::initializer_list<TMenu*>{menu, bar})
    one->Items()->Add(New<TMenuItem>(form));
  form->SetMenu(bar);
  const auto typist = MakeOwned<Typist>();
  typist->type = [this](int) { display().Click(form->ClientToScreen({300, 200})); };
  auto* timer = New<TTimer>(form);
  timer->SetInterval(10);
  timer->OnTimer = TNotifyEvent::Of<&Typist::Type>(typist.get());
  for (const bool isOnBar : {false, true}) {
    typist->keys = "1";
    display().WhenIdle([this] { display().Advance(200); });
    bool isTyped = false;
    display().WhenIdle([&] {
      isTyped = true;
      Press("x<esc>");
    });
    isOnBar ? Press("<alt>") : menu->Popup(700, 500);
    while (!isTyped) Application()->HandleMessage();
  }
  EXPECT_EQ(field->Text(), "xx");
}

}  // namespace
