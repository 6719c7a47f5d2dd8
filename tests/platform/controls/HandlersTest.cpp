// What handlers may do to controls while a call goes on.

#include "ControlsTest.h"
#include "Input.h"
#include "MessageBox.h"
#include "ObjectLink.h"
#include "TAction.h"
#include "TButton.h"
#include "TCustomEdit.h"
#include "TLabel.h"
#include "TMemo.h"
#include "TPageControl.h"
#include "TPanel.h"

namespace {

class Action : public TObject {
  CLASS(Action, TObject)
 public:
  std::function<void()> act;
  void Notify(TObject*) { act(); }
  void Character(TObject*, char&) { act(); }
  void Drop(TObject*, TObject*, int, int) { act(); }
  void Over(TObject*, TObject*, int, int, TDragState, bool& accept) {
    accept = true;
    act();
  }
};

class HandlersTest : public ControlsTest {
 protected:
  void SetUp() override {
    ControlsTest::SetUp();
    form = MakeForm(400, 300);
  }
  Action* Do(std::function<void()> act) {
    actions.push_back(MakeOwned<Action>());
    actions.back()->act = std::move(act);
    return actions.back().get();
  }
  TNotifyEvent When(std::function<void()> act) {
    return TNotifyEvent::Of<&Action::Notify>(Do(std::move(act)));
  }
  template <class T>
  T* Add(TWinControl* parent, const TRect& place = Bounds(0, 0, 50, 50)) {
    auto* control = New<T>(form);
    control->SetBoundsRect(place);
    control->SetParent(parent);
    return control;
  }
  std::vector<Owned<Action>> actions;
  TForm* form = nullptr;
};

TEST_F(HandlersTest, WhatIsHiddenIsNotActiveThoughItsHandlerEnablesItAnew) {
  auto* edit = Add<TEdit>(form);
  edit->SetFocus();
  edit->OnExit = When([edit] {
    edit->OnExit = {};
    edit->SetEnabled(false);
    edit->SetEnabled(true);
  });
  edit->SetVisible(false);
  EXPECT_FALSE(edit->Focused());
  EXPECT_NE(form->ActiveControl(), edit);
}

TEST_F(HandlersTest, TheKeyThatStartsAMeasurementStopsIt) {
  Add<TButton>(form)->SetFocus();
  form->SetKeyPreview(true);
  bool isMeasuring = false;
  int steps = 0;
  form->OnKeyPress = TKeyPressEvent::Of<&Action::Character>(Do([&] {
    isMeasuring = !isMeasuring;
    if (isMeasuring) display().TypeText(u"m");
    while (isMeasuring && ++steps < 100) Application()->ProcessMessages();
  }));
  Press("m");
  EXPECT_LT(steps, 100);
}

TEST_F(HandlersTest, AWindowIsClosedWhileAFieldIsBusyAndALetterWaits) {
  auto* edit = Add<TEdit>(form);
  edit->SetFocus();
  bool isClosed = false;
  form->OnHide = When([&] { isClosed = true; });
  edit->OnKeyPress = TKeyPressEvent::Of<&Action::Character>(Do([&] {
    edit->OnKeyPress = {};
    display().TypeText(u"b");
    display().CloseWindow(display().FocusWindow());
    Application()->ProcessMessages();
    EXPECT_TRUE(isClosed);
  }));
  Press("a");
  EXPECT_TRUE(isClosed);
}

TEST_F(HandlersTest, AControlGoesThoughItsNeighboursHandlerRaises) {
  auto* top = Add<TLabel>(form);
  top->SetAlign(alTop);
  auto* rest = Add<TLabel>(form);
  rest->SetAlign(alClient);
  rest->OnResize = When([] { throw EConvertError("no"); });
  expectErrors = true;
  Free(top);
  EXPECT_EQ(errors, std::vector<std::string>{"no"});
  EXPECT_EQ(form->ComponentCount(), 1);
  EXPECT_EQ(form->ControlCount(), 1);
}

class Raiser : public TComponent {
  CLASS(Raiser, TComponent)
 public:
  void BeforeDestruction() override {
    Inherited::BeforeDestruction();
    throw EConvertError("no");
  }
};

TEST_F(HandlersTest, AFormLeavesNothingBehindThoughOneOfItsPartsRaises) {
  const ObjectLink other(New<TComponent>(form));
  (void)New<Raiser>(form);
  expectErrors = true;
  Free(form);
  EXPECT_EQ(errors, std::vector<std::string>{"no"});
  EXPECT_FALSE(other);
}

TEST_F(HandlersTest, WhatAnActionDidEndsWithIt) {
  int calls = 0;
  TForm* owner = MakeForm(100, 100);
  auto* action = New<TAction>(owner);
  action->OnExecute = When([&] { ++calls; });
  auto* button = Add<TButton>(form);
  button->SetAction(action);
  auto* own = Add<TButton>(form);
  own->SetAction(action);
  own->OnClick = When([&] { calls += 10; });
  Free(owner);
  button->Click();
  own->Click();
  EXPECT_EQ(calls, 10);
}

TEST_F(HandlersTest, TheNewParentMayGoOnTheWay) {
  auto* next = Add<TPanel>(form);
  auto* edit = Add<TEdit>(Add<TPanel>(form));
  edit->SetFocus();
  edit->OnExit = When([&] { Free(next); });
  edit->SetParent(next);
  EXPECT_EQ(edit->Parent(), nullptr);
}

TEST_F(HandlersTest, AControlCannotHoldItsParent) {
  auto* outer = Add<TPanel>(form);
  auto* inner = Add<TPanel>(Add<TPanel>(outer));
  EXPECT_THROW(outer->SetParent(inner), EInvalidOperation);
  EXPECT_EQ(outer->Parent(), form);
}

TEST_F(HandlersTest, ControlsThatMoveIntoEachOtherMakeNoRing) {
  auto* first = Add<TPanel>(form);
  auto* second = Add<TPanel>(form);
  auto* edit = Add<TEdit>(first);
  edit->SetFocus();
  edit->OnExit = When([&] { second->SetParent(first); });
  EXPECT_THROW(first->SetParent(second), EInvalidOperation);
  EXPECT_EQ(second->Parent(), first);
  EXPECT_EQ(first->Parent(), nullptr);
}

TEST_F(HandlersTest, PagesMayFreeTheirControlWhenTheyShowOrHide) {
  for (const bool frees : {true, false}) {
    auto* pages = Add<TPageControl>(form);
    TTabSheet* sheets[2];
    for (TTabSheet*& sheet : sheets) {
      sheet = New<TTabSheet>(form);
      sheet->SetPageControl(pages);
    }
    const MessageScope scope;
    (frees ? sheets[1]->OnShow : sheets[0]->OnHide) = When([&] {
      if (pages) Free(pages);
    });
    if (frees)
      Free(sheets[0]);
    else
      sheets[0]->SetTabVisible(false);
    EXPECT_EQ(pages, nullptr);
    EXPECT_EQ(form->ControlCount(), 0);
  }
}

TEST_F(HandlersTest, ADragEndsThoughItsTargetLeavesTheForm) {
  for (const bool leavesOver : {true, false}) {
    auto* source = Add<TPanel>(form);
    auto* target = Add<TPanel>(form, Bounds(100, 0, 50, 50));
    std::string log;
    source->SetDragMode(dmAutomatic);
    target->OnDragOver = TDragOverEvent::Of<&Action::Over>(Do([&] {
      if (leavesOver) target->SetParent(nullptr);
    }));
    target->OnDragDrop = TDragDropEvent::Of<&Action::Drop>(Do([&] {
      log += "drop ";
      target->SetParent(nullptr);
    }));
    source->OnEndDrag = TEndDragEvent::Of<&Action::Drop>(Do([&] { log += "end"; }));
    Drag(Middle(source), Middle(target));
    EXPECT_EQ(log, leavesOver ? "end" : "drop end");
    Free(source);
  }
}

TEST_F(HandlersTest, ADragEndsWithItsControl) {
  for (const bool moves : {false, true}) {
    auto* source = Add<TPanel>(form);
    source->SetDragMode(dmAutomatic);
    display().MoveMouse(Middle(source));
    display().PressButton();
    if (moves) display().MoveMouse(Middle(form));
    Application()->ProcessMessages();
    EXPECT_TRUE(GetCapture());
    Free(source);
    EXPECT_FALSE(GetCapture());
    display().MoveMouse({5, 5});
    display().ReleaseButton();
    Application()->ProcessMessages();
  }
}

TEST_F(HandlersTest, AControlMayGoWhileItIsDocked) {
  auto* site = Add<TPanel>(form);
  auto* edit = Add<TEdit>(form);
  edit->SetFocus();
  edit->OnExit = When([&] { Free(edit); });
  edit->ManualDock(site);
  EXPECT_EQ(edit, nullptr);
  EXPECT_EQ(site->ControlCount(), 0);
  EXPECT_EQ(site->DockClientCount(), 0);
}

TEST_F(HandlersTest, APageShowsThoughItsHandlerRaises) {
  auto* pages = Add<TPageControl>(form);
  auto* sheet = New<TTabSheet>(form);
  auto* edit = Add<TEdit>(sheet);
  sheet->OnShow = When([] { throw EConvertError("no"); });
  sheet->OnHide = sheet->OnShow;
  expectErrors = true;
  sheet->SetPageControl(pages);
  EXPECT_TRUE(IsWindowVisible(edit->Handle()));
  Free(sheet);
  EXPECT_EQ(pages->ControlCount(), 0);
  EXPECT_EQ(errors, std::vector<std::string>{"no"});
}

TEST_F(HandlersTest, AControlMayHideItselfAsItsWindowIsMade) {
  auto* panel = New<TPanel>(form);
  panel->SetAlign(alClient);
  panel->OnResize = When([&] { panel->Hide(); });
  panel->SetParent(form);
  EXPECT_FALSE(panel->Showing());
  EXPECT_FALSE(IsWindowVisible(panel->Handle()));
  panel->OnResize = {};
  // What comes into it meanwhile lies where it should.
  auto* inner = Add<TPanel>(panel);
  inner->SetAlign(alBottom);
  panel->Show();
  TRect place = GetWindowRect(inner->Handle());
  MapWindowPoints({}, panel->Handle(), place);
  EXPECT_EQ(place, inner->BoundsRect());
  panel->OnResize = When([&] { panel->Hide(); });
  panel->RecreateWnd();
  EXPECT_FALSE(IsWindowVisible(panel->Handle()));
}

// A page that goes to another control for a moment, for instance.
TEST_F(HandlersTest, AControlMayLeaveAndComeBackWhileItIsPlaced) {
  auto* other = Add<TPanel>(form);
  auto* home = Add<TPanel>(form);
  auto* rest = Add<TPanel>(home);
  rest->SetAlign(alClient);
  Application()->ProcessMessages();
  rest->OnResize = When([&] {
    rest->OnResize = {};
    rest->SetParent(other);
    rest->SetParent(home);
  });
  home->SetWidth(200);
  EXPECT_EQ(rest->BoundsRect(), Bounds(1, 1, 198, 48));
}

TEST_F(HandlersTest, ANewWindowThatAHiddenParentWaitsForShowsWithIt) {
  auto* panel = Add<TPanel>(form);
  auto* edit = Add<TEdit>(panel);
  panel->Hide();
  edit->RecreateWnd();
  edit->HandleNeeded();
  EXPECT_FALSE(IsWindowVisible(edit->Handle()));
  panel->Show();
  EXPECT_TRUE(IsWindowVisible(edit->Handle()));
}

TEST_F(HandlersTest, NoHintIsShownForWhatHasLeftTheForm) {
  auto* panel = Add<TPanel>(form);
  panel->SetHint("hint");
  panel->SetShowHint(true);
  display().MoveMouse(Middle(panel));
  Application()->ProcessMessages();
  panel->SetParent(nullptr);
  display().Advance(2000);
  Application()->ProcessMessages();
  // The same when it leaves as the mouse comes.
  panel->SetParent(form);
  panel->OnMouseEnter = When([&] { panel->SetParent(nullptr); });
  display().MoveMouse(Middle(form));
  Application()->ProcessMessages();
  display().MoveMouse(Middle(panel));
  Application()->ProcessMessages();
  display().Advance(2000);
  Application()->ProcessMessages();
}

TEST_F(HandlersTest, AFormThatGetsAnotherFrameWhileItIsSizedKeepsItsPlace) {
  const auto client = [](TForm* form) { return TSize{form->ClientWidth(), form->ClientHeight()}; };
  for (const TWindowState state : {wsNormal, wsMaximized}) {
    SCOPED_TRACE(int{state});
    auto* other = New<TForm>(Application());
    other->SetBounds(50, 60, 300, 200);
    other->SetWindowState(state);
    const TSize before = client(other);
    other->OnResize = When([&] { other->SetBorderStyle(bsDialog); });
    other->Show();
    Application()->ProcessMessages();
    EXPECT_EQ(other->WindowState(), state);
    other->SetWindowState(wsNormal);
    Application()->ProcessMessages();
    EXPECT_EQ(client(other), before);
    EXPECT_EQ(other->Left(), 50);

    other->OnResize = When([&] { other->SetBorderStyle(bsSizeable); });
    other->SetBounds(70, 80, 350, 250);
    const TSize larger = client(other);
    Application()->ProcessMessages();
    EXPECT_GT(larger.cx, before.cx);
    EXPECT_EQ(other->Left(), 70);
    EXPECT_EQ(client(other), larger);
    Free(other);
  }
}

// Each check sends him back to its own field.
TEST_F(HandlersTest, AFieldThatNobodyHasReachedIsNotLeft) {
  std::string told;
  TEdit* edits[] = {Add<TEdit>(form), Add<TEdit>(form)};
  for (int i = 0; i < 2; ++i)
    edits[i]->OnExit = When([&, i] {
      told += std::to_string(i) + (told.size() > 20 ? "…" : "");
      if (told.size() > 20) return;
      display().WhenIdle([this] { Press("<enter>"); });
      ShowMessage("Please check");
      edits[i]->SetFocus();
    });
  edits[0]->SetFocus();
  Press("<tab>");
  EXPECT_EQ(told, "0");
  EXPECT_TRUE(edits[0]->Focused());
  for (TEdit* edit : edits) edit->OnExit = {};
}

TEST_F(HandlersTest, AFieldOnTheWayToAnotherIsEnteredAndLeft) {
  std::string told;
  TEdit* edits[] = {Add<TEdit>(form), Add<TEdit>(form), Add<TEdit>(form)};
  edits[0]->SetFocus();
  edits[0]->OnExit = When([&] {
    edits[1]->SetFocus();
    edits[2]->SetFocus();
  });
  edits[1]->OnEnter = When([&] { told += "+1"; });
  edits[1]->OnExit = When([&] { told += "-1"; });
  edits[2]->OnEnter = When([&] { told += "+2"; });
  edits[2]->SetFocus();
  EXPECT_EQ(told, "+1-1+2");
}

TEST_F(HandlersTest, ABarLetsGoOfTheMouseThoughAHandlerHasTakenItsRelease) {
  auto* memo = Add<TMemo>(form, Bounds(0, 0, 200, 200));
  memo->SetScrollBars(ssVertical);
  memo->SetText(std::string(100, '\n'));
  display().MoveMouse(memo->ClientToScreen({memo->ClientWidth() + 8, 22}));
  display().PressButton();
  display().WhenIdle([&] {
    display().ReleaseButton();
    Application()->ProcessMessages();
  });
  bool waits = false;
  display().WhenIdle([&] {
    waits = true;
    display().PressButton();
    display().ReleaseButton();
  });
  Application()->ProcessMessages();
  EXPECT_FALSE(waits);
}

}  // namespace
