#include "ControlFixture.h"
#include "Hints.h"
#include "Regions.h"
#include "SystemInfo.h"
#include "TCustomEdit.h"
#include "TLabel.h"
#include "TPicker.h"
#include "TcxBaseHintWindow.h"

namespace {

// --- Placement ---

class PlacementTest : public ControlFixture {
 protected:
  class TPlainPopup : public TcxPopupWindow {
    CLASS(TPlainPopup, TcxPopupWindow)
   public:
    using TcxPopupWindow::CalculatePosition;
    using TcxPopupWindow::CalculateSize;
    using TcxPopupWindow::RemoveBorderOffsets;
  };
  void SetUp() override {
    ControlFixture::SetUp();
    popup = New<TPlainPopup>(&TPlainPopup::CreatePopup);
  }
  void TearDown() override {
    Free(popup);
    ControlFixture::TearDown();
  }
  TPlainPopup* popup = nullptr;
};

TEST_F(PlacementTest, OpensWhereThereIsRoom) {
  display().SetMonitors({{{0, 0, 1000, 800}, {0, 0, 1000, 760}, true},
                         {{1000, 0, 2000, 800}, {1000, 0, 2000, 800}, false}});
  struct Case {
    const char* what;
    TRect anchor;
    TSize size;
    TcxPopupDirection direction;
    TcxPopupHorzAlignment horz;
    TcxPopupVertAlignment vert;
    TPoint place;
  };
  constexpr auto kDown = popdVertical, kSide = popdHorizontal;
  const Case cases[] = {
      {"below", {100, 100, 200, 120}, {150, 200}, kDown, phaLeft, pvaBottom, {100, 120}},
      {"above", {100, 400, 200, 420}, {150, 200}, kDown, phaLeft, pvaTop, {100, 200}},
      {"right edges", {100, 100, 200, 120}, {150, 200}, kDown, phaRight, pvaBottom, {50, 120}},
      {"centred", {100, 100, 200, 120}, {150, 200}, kDown, phaCenter, pvaBottom, {75, 120}},
      {"beside, right", {100, 100, 200, 120}, {150, 200}, kSide, phaRight, pvaTop, {200, 100}},
      {"beside, left", {400, 300, 500, 320}, {150, 200}, kSide, phaLeft, pvaBottom, {250, 120}},
      {"no room below", {100, 700, 200, 720}, {150, 200}, kDown, phaLeft, pvaBottom, {100, 500}},
      {"no room above", {100, 50, 200, 70}, {150, 200}, kDown, phaLeft, pvaTop, {100, 70}},
      {"more room below, though too little",
       {100, 300, 200, 320},
       {150, 600},
       kDown,
       phaLeft,
       pvaBottom,
       {100, 320}},
      {"no room to the right",
       {800, 100, 900, 120},
       {150, 50},
       kSide,
       phaRight,
       pvaTop,
       {650, 100}},
      {"too far right", {900, 100, 950, 120}, {150, 50}, kDown, phaLeft, pvaBottom, {850, 120}},
      {"wider than the screen",
       {900, 100, 950, 120},
       {1200, 50},
       kDown,
       phaLeft,
       pvaBottom,
       {0, 120}},
      {"second monitor", {1900, 100, 1950, 120}, {150, 50}, kDown, phaLeft, pvaBottom, {1850, 120}},
      {"second monitor, to the left",
       {1050, 100, 1100, 120},
       {150, 50},
       kSide,
       phaLeft,
       pvaTop,
       {1100, 100}},
      {"an anchor that ends where the next monitor begins",
       {900, 100, 1000, 120},
       {150, 50},
       kDown,
       phaRight,
       pvaBottom,
       {850, 120}},
  };
  for (const Case& one : cases) {
    SCOPED_TRACE(one.what);
    popup->AnchorBounds = one.anchor;
    popup->PopupDirection = one.direction;
    popup->HorzAlignment = one.horz;
    popup->VertAlignment = one.vert;
    popup->SetBounds(0, 0, one.size.cx, one.size.cy);
    EXPECT_EQ(popup->CalculatePosition(), one.place);
  }
}

TEST_F(PlacementTest, TakesTheSizeOfItsControlsAndAFrame) {
  auto* control = New<TCustomControl>(popup);
  control->SetBounds(5, 5, 100, 50);
  control->SetParent(popup);
  popup->SetFrameStyle(pfsSingle);
  popup->CalculateSize();
  EXPECT_EQ(popup->BoundsRect(), Bounds(0, 0, 107, 57));
  EXPECT_EQ(control->Left(), 6);
  popup->RemoveBorderOffsets();
  popup->CalculateSize();
  EXPECT_EQ(control->BoundsRect(), Bounds(6, 6, 100, 50));
}

TEST_F(PlacementTest, ClosesWhenItIsLeft) {
  form = MakeForm(300, 200);
  popup->SetBounds(0, 0, 80, 60);
  popup->AnchorControl = form;
  popup->AnchorBounds = {10, 10, 60, 30};
  const std::function<void()> ways[] = {
      [&] {
        display().Click(form->ClientToScreen({250, 150}));
      },
      [&] { display().LeaveProgram(); },
      [&] {
        display().Click({1200, 800});
      },
  };
  for (const auto& leave : ways) {
    popup->Popup();
    Application()->ProcessMessages();
    EXPECT_TRUE(popup->Active());
    EXPECT_EQ(popup->BoundsRect(),
              Bounds(form->ClientOrigin().X + 10, form->ClientOrigin().Y + 30, 80, 60));
    leave();
    Application()->ProcessMessages();
    EXPECT_FALSE(popup->Visible());
  }
}

TEST_F(PlacementTest, TheProgramHasItsSayOnAHint) {
  struct Listener : TObject {
    bool allows = true;
    void Show(std::string& text, bool& canShow, THintInfo&) {
      text += "\nand more";
      canShow = allows;
    }
  };
  const auto listener = MakeOwned<Listener>();
  form = MakeForm(300, 200);
  auto* control = New<TCustomControl>(form);
  control->SetBounds(20, 30, 100, 40);
  control->SetParent(form);
  Application()->OnShowHint = TShowHintEvent::Of<&Listener::Show>(listener.get());
  THintWindow* window = nullptr;
  THintInfo info;
  TRect rect{200, 100, 210, 110};
  EXPECT_TRUE(CalculateHintInfo(info, window, control, nullptr, rect, "One line"));
  EXPECT_EQ(info.HintStr, "One line\nand more");
  EXPECT_EQ(info.CursorRect, (TRect{0, 0, 100, 40}));
  ASSERT_TRUE(window);
  EXPECT_EQ(rect.Left, 200);
  EXPECT_GT(rect.Height(), 25);  // two lines
  THintWindow* const same = window;
  EXPECT_TRUE(CalculateHintInfo(info, window, control, nullptr, rect, "Another"));
  EXPECT_EQ(window, same);
  listener->allows = false;
  EXPECT_FALSE(CalculateHintInfo(info, window, control, nullptr, rect, "None"));
  Application()->OnShowHint = {};
}

TEST_F(PlacementTest, AHintStaysOnTheWorkArea) {
  auto* hint = New<TcxBaseHintWindow>(Application());
  hint->ActivateHint({10, 10, 60, 30}, "Short");
  hint->ActivateHint({1250, 900, 1350, 1000}, "A taller one");
  EXPECT_EQ(hint->BoundsRect(), Bounds(1180, 820, 100, 100));
  EXPECT_TRUE(IsWindowVisible(hint->Handle()));
}

TEST_F(PlacementTest, AShortHintFadesInWhereTheDesktopAllowsIt) {
  auto* hint = New<TcxBaseHintWindow>(Application());
  const TPoint inside{20, 20};
  const auto pixelAfter = [&](const std::string& text, int time) {
    ShowWindow(hint->Handle(), SW_HIDE);
    Application()->ProcessMessages();
    hint->ActivateHint({10, 10, 60, 30}, text);
    Application()->ProcessMessages();
    for (int past = 0; past < time; past += 10) {
      display().Advance(10);
      Application()->ProcessMessages();
    }
    return display().Screen().Row(inside.Y)[inside.X];
  };
  const std::uint32_t shown = pixelAfter("Short", 0);
  SystemInfo animated = System();
  animated.hasWindowAnimation = true;
  const ScopedSystem scope(animated);
  EXPECT_NE(pixelAfter("Short", 30), shown);
  EXPECT_EQ(pixelAfter("Short", 200), shown);
  EXPECT_EQ(pixelAfter(std::string(100, '.'), 0), shown);
  hint->AnimationKind = hanFromLeft;
  EXPECT_EQ(pixelAfter("Short", 60), shown);
  EXPECT_NE(display().WindowAt({55, 20}), display().WindowAt(inside)) << "not there yet";
}

class TCutHint : public TcxBaseHintWindow {
  CLASS(TCutHint, TcxBaseHintWindow)
 protected:
  void EnableRegion() override { SetWindowRgn(WindowHandle(), CreateRectRgn(0, 0, 30, 20), true); }
};

TEST_F(PlacementTest, AHintThatMovesOnWhileItSlidesInKeepsItsShape) {
  SystemInfo animated = System();
  animated.hasWindowAnimation = true;
  const ScopedSystem scope(animated);
  auto* hint = New<TCutHint>(Application());
  hint->AnimationKind = hanFromLeft;
  for (const int left : {10, 110}) {
    hint->ActivateHint(Bounds(left, 10, 50, 20), "Short");
    Application()->ProcessMessages();
  }
  EXPECT_NE(display().WindowAt({135, 20}), display().WindowAt({300, 20}));
  EXPECT_EQ(display().WindowAt({145, 20}), display().WindowAt({300, 20}));
}

// --- Opening and closing ---

class PopupTest : public ControlFixture {
 protected:
  void SetUp() override {
    ControlFixture::SetUp();
    form = MakeForm(400, 300);
    picker = New<TPicker>(form);
    picker->SetParent(form);
    popup = picker->popup;
    Application()->ProcessMessages();
  }
  // Opens it by a press, does the steps while it waits, and answers when its loop has ended.
  void PickWith(std::vector<std::function<void()>> steps) {
    for (auto& step : steps) display().WhenIdle(std::move(step));
    Click(picker);
  }
  void Type(int key) { display().TypeKey(key); }
  DeviceWindow Frame() { return display().WindowAt(form->ClientToScreen({390, 290})); }

  TPicker* picker = nullptr;
  TListPopup* popup = nullptr;
};

TEST_F(PopupTest, AListIsSearchedScrolledAndChosenFrom) {
  PickWith({
      [&] {
        EXPECT_TRUE(popup->list->Focused());
        EXPECT_TRUE(popup->Focused());
        EXPECT_EQ(popup->Top(), picker->ClientToScreen({0, 24}).Y);
        display().TypeText(u"hot");
      },
      [&] {
        EXPECT_EQ(popup->list->ItemIndex(), 6);
        display().MoveMouse(Middle(popup->list));
        display().Wheel(-120);
      },
      [&] {
        EXPECT_GT(popup->list->TopIndex(), 0);
        Type(VK_RETURN);
      },
  });
  EXPECT_EQ(popup->ModalResult(), mrOk);
  EXPECT_FALSE(popup->IsOpen());
  EXPECT_TRUE(picker->Focused());
  EXPECT_EQ(picker->opened, 1);
  EXPECT_EQ(picker->closed, 1);
}

TEST_F(PopupTest, ClosesOnceWhenTheUserTurnsToSomethingElse) {
  TForm* other = MakeForm(100, 100);
  other->SetBounds(700, 100, 100, 100);
  form->Show();
  struct Case {
    const char* what;
    std::function<void()> action;
    bool leavesKeyboardAlone = true;  // closes also a popup without the focus
  };
  const Case cases[] = {
      {"a press beside it",
       [&] {
         display().Click(form->ClientToScreen({300, 250}));
       }},
      {"a press on its owner", [&] { display().Click(Middle(picker)); }},
      {"a move of the form",
       [&] {
         TRect area = form->ClientRect();
         const TPoint origin = form->ClientOrigin();
         OffsetRect(area, origin.X + 20, origin.Y + 10);
         display().DragWindow(Frame(), area);
       }},
      {"a page that scrolls", [&] { picker->SetTop(picker->Top() + 4); }},
      {"another program", [&] { display().LeaveProgram(); }},
      {"a press on another program's window",
       [&] {
         display().Click({1200, 800});
       }},
      {"another form", [&] { display().Click(Middle(other)); }, false},
      {"Esc", [&] { Type(VK_ESCAPE); }, false},
      {"a hidden owner", [&] { picker->Hide(); }},
      {"a hidden form", [&] { form->Hide(); }},
  };
  for (const bool captureFocus : {true, false}) {
    popup->SetCaptureFocus(captureFocus);
    for (const Case& one : cases) {
      if (!captureFocus && !one.leavesKeyboardAlone) continue;
      SCOPED_TRACE(std::string(one.what) + (captureFocus ? ", with the focus" : ""));
      form->Show();
      SetActiveWindow(form->Handle());
      picker->Show();
      Application()->ProcessMessages();
      picker->opened = picker->closed = 0;
      if (captureFocus) {
        PickWith({one.action});
      } else {
        Click(picker);
        EXPECT_TRUE(popup->IsOpen());
        EXPECT_TRUE(picker->Focused());
        one.action();
        Application()->ProcessMessages();
      }
      EXPECT_FALSE(popup->IsOpen());
      EXPECT_FALSE(popup->Visible());
      EXPECT_EQ(picker->opened, 1);
      EXPECT_EQ(picker->closed, 1);
    }
  }
}

TEST_F(PopupTest, AnotherProgramKeepsTheKeyboard) {
  PickWith({[&] { display().LeaveProgram(); }});
  EXPECT_FALSE(GetActiveWindow());
  EXPECT_EQ(display().FocusWindow(), 0u);
}

// A form that closes or saves when it is left, and reads anew when people come back.
TEST_F(PopupTest, ItsFormIsLeftWithItNotForIt) {
  struct Ear : TObject {
    std::string log;
    void Comes(TObject*) { log += "comes "; }
    void Goes(TObject*) { log += "goes "; }
  };
  const auto ear = MakeOwned<Ear>();
  form->OnActivate = TNotifyEvent::Of<&Ear::Comes>(ear.get());
  form->OnDeactivate = TNotifyEvent::Of<&Ear::Goes>(ear.get());
  TForm* other = MakeForm(100, 100);
  other->SetBounds(700, 100, 100, 100);
  form->Show();
  const std::pair<std::function<void()>, std::string> cases[] = {
      {[&] { Type(VK_ESCAPE); }, ""},
      {[&] { picker->SetFocus(); }, ""},  // as Tab leaves a calendar
      {[&] { display().Click(form->ClientToScreen({300, 250})); }, ""},
      {[&] { display().Click(Middle(other)); }, "goes comes "},
      {[&] { display().LeaveProgram(); }, "goes comes "},
  };
  for (const auto& [leave, told] : cases) {
    ear->log.clear();
    PickWith({leave});
    SetActiveWindow(form->Handle());
    EXPECT_EQ(ear->log, told);
  }
  form->OnActivate = form->OnDeactivate = {};
}

// Whoever frees a popup or its owner while one of them is at work.
TEST_F(PopupTest, MayBeFreedByItsHandlers) {
  struct Killer : TObject {
    TPicker* picker = nullptr;
    bool onlyPopup = false;
    void Kill(TObject*) {
      if (onlyPopup)
        Free(picker->popup);
      else
        Free(picker);
    }
  };
  TNotifyEvent TcxCustomPopupWindow::*const events[] = {
      &TcxCustomPopupWindow::OnShowing, &TcxCustomPopupWindow::OnShowed,
      &TcxCustomPopupWindow::OnClosing, &TcxCustomPopupWindow::OnClosed};
  for (const bool onlyPopup : {true, false})
    for (const auto event : events) {
      TPicker* victim = New<TPicker>(form);
      victim->SetTop(100);
      victim->SetParent(form);
      Application()->ProcessMessages();
      const auto killer = MakeOwned<Killer>();
      killer->picker = victim;
      killer->onlyPopup = onlyPopup;
      victim->popup->*event = TNotifyEvent::Of<&Killer::Kill>(killer.get());
      const ObjectLink<TObject> dead(onlyPopup ? static_cast<TObject*>(victim->popup) : victim);
      display().WhenIdle([&] { display().Click(form->ClientToScreen({300, 250})); });
      Click(victim);
      EXPECT_FALSE(dead);
      if (onlyPopup) Free(victim);
    }
}

TEST_F(PopupTest, StaysOpenBehindItsDialog) {
  PickWith({
      [&] {
        TForm* dialog = New<TForm>(Application());
        dialog->SetBounds(500, 400, 100, 100);
        display().WhenIdle([dialog, this] {
          EXPECT_TRUE(popup->IsOpen());
          dialog->SetModalResult(mrOk);
          display().MoveMouse({510, 410});
        });
        dialog->ShowModal();
        EXPECT_TRUE(popup->IsOpen());
        popup->CloseUp();
      },
  });
  EXPECT_EQ(picker->closed, 1);
}

TEST_F(PopupTest, APopupOfAPopupClosesAlone) {
  popup->ModalLoop = false;
  popup->list->SetAlign(alTop);
  popup->list->SetHeight(60);
  TPicker* inner = New<TPicker>(popup);
  inner->SetBounds(5, 80, 100, 24);
  inner->SetParent(popup);
  inner->popup->ModalLoop = false;
  const auto open = [&] {
    if (!popup->IsOpen()) Click(picker);
    Click(inner);
    EXPECT_TRUE(popup->IsOpen());
    EXPECT_TRUE(inner->popup->IsOpen());
  };
  // Nobody has left it, nor comes back.
  form->OnActivate = {form, [](TObject*, TObject*) { ADD_FAILURE() << "The form is activated."; }};
  open();
  Click(popup->list);
  EXPECT_TRUE(popup->IsOpen());
  EXPECT_FALSE(inner->popup->IsOpen());
  open();
  display().Click(form->ClientToScreen({300, 250}));
  Application()->ProcessMessages();
  EXPECT_FALSE(popup->IsOpen());
  EXPECT_FALSE(inner->popup->IsOpen());
  open();
  form->Hide();
  EXPECT_FALSE(popup->IsOpen());
  EXPECT_FALSE(inner->popup->IsOpen());
  EXPECT_EQ(picker->closed, 2);
  EXPECT_EQ(inner->closed, 3);
}

TEST_F(PopupTest, AltF4InAPopupClosesTheFormBehindIt) {
  PickWith({[&] {
    display().HoldKeys({.alt = true});
    Type(VK_F4);
  }});
  display().HoldKeys({});
  EXPECT_EQ(picker->closed, 1);
  EXPECT_FALSE(form->Visible());
}

// One that does not free its popup.
TEST_F(PopupTest, ClosesWithItsOwner) {
  auto* owner = New<TCustomControl>(form);
  owner->SetParent(form);
  Application()->ProcessMessages();
  const auto list = MakeOwned<TListPopup>(&TListPopup::CreateForOwner, owner);
  display().WhenIdle([&] { Free(owner); });
  list->PopupFocused(nullptr);
  EXPECT_FALSE(list->IsOpen());
  EXPECT_FALSE(list->Visible());
  EXPECT_TRUE(form->Active());
  list->PopupFocused(nullptr);
  EXPECT_FALSE(list->IsOpen());
}

TEST_F(PopupTest, MayChangeItsWindowWhileOpen) {
  popup->ModalLoop = false;
  Click(picker);
  popup->SetCaptureFocus(false);
  EXPECT_TRUE(popup->IsOpen());
  EXPECT_TRUE(IsWindowVisible(popup->Handle()));
  EXPECT_EQ(GetWindowRect(popup->Handle()), popup->BoundsRect());
  popup->SetCaptureFocus(true);
  EXPECT_TRUE(popup->Active());
  EXPECT_EQ(picker->opened, picker->closed + 1);
}

TEST_F(PopupTest, OpensByAMessageOnceThisOneIsHandled) {
  popup->ModalLoop = false;
  popup->AnchorBounds = {0, 0, picker->Width(), picker->Height()};
  PostPopupShowMessage(popup, popup->list);
  EXPECT_FALSE(popup->IsOpen());
  Application()->ProcessMessages();
  EXPECT_TRUE(popup->IsOpen());
  EXPECT_TRUE(popup->list->Focused());
}

// Alt alone would move to the form's menu; a letter with it means something else than the list.
TEST_F(PopupTest, ClosesForAltAndALetter) {
  struct Listener : TObject {
    int keys = 0;
    void Key(TObject*, std::uint16_t&, TShiftState) { ++keys; }
  };
  const auto listener = MakeOwned<Listener>();
  picker->OnKeyDown = TKeyEvent::Of<&Listener::Key>(listener.get());
  popup->SetCaptureFocus(false);
  Click(picker);
  display().HoldKeys({.alt = true});
  Type(VK_DOWN);
  Application()->ProcessMessages();
  EXPECT_EQ(listener->keys, 1);
  EXPECT_TRUE(popup->IsOpen());
  Type('X');
  Application()->ProcessMessages();
  EXPECT_EQ(listener->keys, 2);
  EXPECT_FALSE(popup->IsOpen());
}

// As in a calendar: what is typed next belongs to the control that has the letter.
TEST_F(PopupTest, PassesAltAndALetterOnToTheFormBelow) {
  auto* next = New<TEdit>(form);
  next->SetParent(form);
  auto* label = New<TLabel>(form);
  label->SetParent(form);
  label->SetCaption("&Next");
  label->SetFocusControl(next);
  popup->ModalLoop = false;
  Click(picker);
  ASSERT_TRUE(popup->list->Focused());
  display().HoldKeys({.alt = true});
  Type('N');
  display().HoldKeys({});
  Application()->ProcessMessages();
  EXPECT_FALSE(popup->IsOpen());
  EXPECT_TRUE(next->Focused());
}

// An owner that closes it on losing the focus would close it before the release chooses.
TEST_F(PopupTest, APressInItsListLeavesTheKeyboardWithTheOwner) {
  popup->SetCaptureFocus(false);
  Click(picker);
  EXPECT_TRUE(IsWindowChainEnabled(popup->list->Handle()));
  Click(popup->list);
  EXPECT_TRUE(picker->Focused());
  EXPECT_TRUE(popup->IsOpen());
  EXPECT_GT(popup->list->ItemIndex(), 0);
}

TEST_F(PopupTest, ClosesThoughAHandlerFails) {
  struct Refuser : TObject {
    void Refuse(TObject*) { throw EInvalidOperation("No"); }
  };
  const auto refuser = MakeOwned<Refuser>();
  popup->OnClosing = TNotifyEvent::Of<&Refuser::Refuse>(refuser.get());
  popup->ModalLoop = false;
  for (int i = 0; i < 2; ++i) {
    picker->Open();
    EXPECT_THROW(popup->CloseUp(), EInvalidOperation);
    EXPECT_FALSE(popup->IsOpen());
    EXPECT_FALSE(popup->Visible());
    EXPECT_TRUE(form->Active());
  }
  EXPECT_EQ(picker->closed, 2);
}

}  // namespace
