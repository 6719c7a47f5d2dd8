#include "BarLayoutStorage.h"
#include "CustomizingTest.h"
#include "Input.h"
#include "Keys.h"
#include "TCustomEdit.h"
#include "TMenuItem.h"
#include "TdxBarDesignController.h"

namespace {

// What the program or another hand does in between.
class CustomizingMishapsTest : public CustomizingTest {
 protected:
  void Choose(TdxBarItem* item, const char* caption) {
    ClickAt(Middle(item), 2);
    TdxBarItemLinks* entries = GetActiveBarControl()->ItemLinks();
    for (int i = 0; i < entries->Count(); ++i)
      if (entries->Item(i)->Caption() == caption) return ClickAt(Middle(entries->Item(i)->Item()));
    FAIL() << caption;
  }
};

TEST_F(CustomizingMishapsTest, ADragEndsWithTheCustomizing) {
  OpenWindow();
  display().Advance(1000);
  MoveTo(Middle(open));
  display().PressButton();
  display().WhenIdle([&] { display().MoveMouse(form->ClientToScreen({200, 200})); });
  display().WhenIdle([&] { manager->Customizing(false); });
  display().WhenIdle([&] { display().MoveMouse(form->ClientToScreen({200, 220})); });
  display().WhenIdle([&] { display().ReleaseButton(); });
  Application()->ProcessMessages();
  EXPECT_EQ(Links(tools), "More Open Save");
}

// A timer's, for instance.
TEST_F(CustomizingMishapsTest, AMenuThatOpensDuringADragTakesTheKeys) {
  auto* popup = New<TdxBarPopupMenu>(form);
  AddCommand(popup, "Answer");
  OpenWindow();
  display().Advance(1000);
  MoveTo(Middle(open));
  display().PressButton();
  display().WhenIdle([&] { display().MoveMouse(form->ClientToScreen({200, 200})); });
  display().WhenIdle([&] {
    display().WhenIdle([&] {
      display().ReleaseButton();
      display().TypeKey(VK_DOWN);
      display().TypeKey(VK_RETURN);
    });
    display().WhenIdle([&] { Free(popup); });
    popup->Popup(300, 300);
  });
  Application()->ProcessMessages();
  EXPECT_EQ(clicked, "Answer");
  EXPECT_EQ(Links(tools), "More Open Save");
}

TEST_F(CustomizingMishapsTest, APressOnTheFormClosesTheMenuOfACommand) {
  OpenWindow();
  ClickAt(Middle(open), 2);
  EXPECT_TRUE(GetActiveBarControl()->IsPopupControl());
  ClickAt(form->ClientToScreen({50, 200}));
  EXPECT_FALSE(GetActiveBarControl() && GetActiveBarControl()->IsPopupControl());
}

TEST_F(CustomizingMishapsTest, DeleteInTheListsSparesTheBars) {
  OpenWindow();
  ClickTab(1);
  ClickAt(Middle(open));
  ClickAt(Row("Help"));
  Press("<del>");
  EXPECT_EQ(Links(tools), "More Open Save");
}

TEST_F(CustomizingMishapsTest, DeleteInADialogIsItsOwn) {
  OpenWindow();
  ClickAt(Middle(open));
  display().WhenIdle([&] { Press("<home><del>M<enter>"); });
  ClickButton("&New...");
  EXPECT_EQ(Links(tools), "More Open Save");
  EXPECT_TRUE(manager->BarByCaption("Mustom 1")) << manager->Bars()->Item(1)->Caption();
}

TEST_F(CustomizingMishapsTest, AGroupBehindAHiddenCommandCanEnd) {
  tools->ItemLinks()->Item(1)->SetBeginGroup(true);
  tools->ItemLinks()->Item(1)->SetVisible(false);
  Application()->ProcessMessages();
  CustomizingHands::OpenWindow(save);
  EXPECT_EQ(Links(tools), "More | Open | Save");
  Choose(save, "Begin a &Group");
  EXPECT_FALSE(save->GetLink(0)->BeginGroup());
}

TEST_F(CustomizingMishapsTest, AGroupStaysWhenItsFirstCommandGoes) {
  const auto put = [&] {
    tools->ItemLinks()->Clear();
    for (TdxBarItem* item : std::initializer_list<TdxBarItem*>{menu, open, save})
      tools->ItemLinks()->AddItem(item);
    open->GetLink(0)->SetBeginGroup(true);
    Application()->ProcessMessages();
  };
  put();
  OpenWindow();
  Choose(open, "&Delete");
  EXPECT_EQ(Links(tools), "More | Save");
  put();
  ClickAt(Middle(open));
  Press("<del>");
  EXPECT_EQ(Links(tools), "More | Save");
  put();
  DragTo(Middle(open), form->ClientToScreen({200, 200}));
  EXPECT_EQ(Links(tools), "More | Save");
  put();
  DragTo(Middle(open), Before(menu));
  EXPECT_EQ(Links(tools), "Open More | Save");
}

TEST_F(CustomizingMishapsTest, TheFormMayGoWhileAQuestionIsOpen) {
  struct {
    int page;
    const char* button;
    const char* answer;
  } const questions[] = {{0, "&New...", "x<enter>"},
                         {0, "R&ename...", "x<enter>"},
                         {0, "&Delete", "<enter>"},
                         {2, "&Reset my usage data", "<left><enter>"}};
  for (const auto& question : questions) {
    for (const bool all : {true, false}) {
      SCOPED_TRACE(question.button);
      TdxBar* const mine = manager->AddToolBar(false, false);
      mine->SetUsersOwn(true);
      OpenWindow();
      ClickAt(Row(mine->Caption()));
      ClickTab(question.page);
      display().WhenIdle([&] {
        all ? Free(form) : manager->Customizing(false);
        Press(question.answer);
      });
      ClickButton(question.button);
      Application()->ProcessMessages();
      EXPECT_FALSE(ActiveCustomizationForm());
      Free(form);
      TearDown();
      SetUp();
    }
  }
}

TEST_F(CustomizingMishapsTest, ARightClickOpensTheMenuOfTheBarsAlone) {
  struct Menu : TObject {
    void Ask(TObject*, TPoint, bool& handled) {
      handled = true;
      ++asked;
    }
    int asked = 0;
  };
  const Owned<Menu> ofForm(New<Menu>());
  form->OnContextPopup = TContextPopupEvent::Of<&Menu::Ask>(ofForm.get());
  OpenWindow();
  ClickAt(Middle(open), 2);
  EXPECT_TRUE(GetActiveBarControl());
  EXPECT_EQ(ofForm->asked, 0);
  Press("<esc>");
  ClickAt(form->ClientToScreen({200, 200}), 2);
  EXPECT_EQ(ofForm->asked, 0);
  manager->Customizing(false);
  ClickAt(form->ClientToScreen({200, 200}), 2);
  EXPECT_EQ(ofForm->asked, 1);
}

TEST_F(CustomizingMishapsTest, KeysInTheWindowAreItsOwn) {
  for (TdxBarButton* item : {open, save, print}) item->OnClick = NoteClick();
  open->SetCaption("&Open");
  save->SetCaption("&New");
  save->SetShortCut(ShortCut('N', {ssCtrl}));
  Application()->ProcessMessages();
  OpenWindow();
  display().WhenIdle([&] { Press("Mine<enter>"); });
  Press("<%n>");
  EXPECT_TRUE(manager->BarByCaption("Mine"));
  Press("<^n>");
  Press("<%o>");
  Press("<f10>");
  EXPECT_EQ(clicked, "");
  EXPECT_EQ(ActiveCustomizationForm(), window);
  Press("<esc>");
  EXPECT_FALSE(ActiveCustomizationForm());
  Press("<^n>");
  EXPECT_EQ(clicked, "&New");
}

TEST_F(CustomizingMishapsTest, ABlankNameIsRefused) {
  OpenWindow();
  Choose(open, "&Name:");
  display().WhenIdle([&] { Press("<enter>"); });
  Press("<^a><del><enter>");
  EXPECT_EQ(Links(tools), "More Open Save");
  EXPECT_TRUE(open->GetLink(0)->UserDefine().IsEmpty());
  Choose(open, "&Name:");
  Press("<enter>");
  EXPECT_TRUE(open->GetLink(0)->UserDefine().IsEmpty());
}

TEST_F(CustomizingMishapsTest, TwoFormsWithBars) {
  auto* second = New<TForm>(Application());
  second->SetBounds(100, 480, 400, 200);
  auto* others = New<TdxBarManager>(second);
  TdxBar* bar = others->AddToolBar(false, false);
  auto* button = New<TdxBarButton>(second);
  button->SetCaption("Other");
  bar->ItemLinks()->AddItem(button);
  bool isClicked = false;
  button->OnClick = Do([&](TObject*) { isClicked = true; });
  second->Show();
  Application()->ProcessMessages();
  OpenWindow();
  ClickAt(Middle(button));
  EXPECT_FALSE(isClicked);
  ClickAt(Middle(button), 2);
  EXPECT_FALSE(GetActiveBarControl());
  others->Customizing(true);
  EXPECT_FALSE(others->IsCustomizing());
  DragTo(Middle(open), Before(button));
  EXPECT_EQ(Links(bar), "Other");
  DragTo(Middle(button), Before(save));
  EXPECT_EQ(Links(bar), "Other");
  ClickAt(Middle(save));
  Free(second);
  Application()->ProcessMessages();
  Press("<del>");
  EXPECT_EQ(Links(tools), "More");
}

TEST_F(CustomizingMishapsTest, AnotherFormWithBarsRestsToo) {
  auto* second = New<TForm>(Application());
  second->SetBounds(100, 480, 400, 200);
  auto* others = New<TdxBarManager>(second);
  others->AddToolBar(false, false);
  auto* note = New<TEdit>(second);
  note->SetParent(second);
  note->SetBounds(10, 80, 100, 25);
  auto* third = New<TForm>(Application());  // without bars it is as always
  third->SetBounds(540, 480, 400, 200);
  auto* free = New<TEdit>(third);
  free->SetParent(third);
  for (TForm* each : {second, third}) each->Show();
  Application()->ProcessMessages();
  const PixelImage before = Picture(second);
  OpenWindow();
  EXPECT_FALSE(Picture(second).pixels == before.pixels);
  // By its title bar, for instance.
  second->SetActiveControl(note);
  SetActiveWindow(second->Handle());
  Application()->ProcessMessages();
  Type(u"x");
  EXPECT_EQ(note->Text(), "");
  EXPECT_EQ(GetActiveWindow(), window->Handle());
  third->SetActiveControl(free);
  SetActiveWindow(third->Handle());
  Application()->ProcessMessages();
  Type(u"x");
  EXPECT_EQ(free->Text(), "x");
  manager->Customizing(false);
  Application()->ProcessMessages();
  EXPECT_TRUE(Picture(second).pixels == before.pixels);
}

// With bars of its own.
TEST_F(CustomizingMishapsTest, AModalFormComesFirst) {
  OpenWindow();
  const Owned<TForm> question(New<TForm>(Application()));
  New<TdxBarManager>(question.get())->SetStyle(bmsXP);
  question->SetBounds(100, 480, 300, 150);
  auto* ok = New<TButton>(question.get());
  ok->SetParent(question.get());
  ok->SetModalResult(mrOk);
  display().WhenIdle([&] { display().Click(ok->ClientToScreen({5, 5})); });
  display().WhenIdle([&] { question->SetModalResult(mrCancel); });
  EXPECT_EQ(question->ShowModal(), mrOk);
  EXPECT_EQ(ActiveCustomizationForm(), window);
}

// Asked by the program, without the window.
TEST_F(CustomizingMishapsTest, TheManagerMayGoWhileAQuestionIsOpen) {
  const std::pair<std::function<void()>, const char*> questions[] = {
      {[&] { manager->AddToolBar(false, true); }, "x<enter>"},
      {[&] { manager->EditToolBarName(tools); }, "x<enter>"},
      {[&] { tools->ResetWithConfirmation(); }, "<enter>"},
      {[&] { manager->Storage().ResetUsageDataWithConfirmation(); }, "<left><enter>"}};
  for (const auto& [ask, answer] : questions) {
    display().WhenIdle([&] {
      Free(manager);
      display().Advance(500);  // he reads it first
      Press(answer);
    });
    ask();
    EXPECT_FALSE(manager);
    TearDown();
    SetUp();
  }
}

}  // namespace
