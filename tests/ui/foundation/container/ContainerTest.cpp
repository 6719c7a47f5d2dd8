#include "ControlFixture.h"
#include "EditMessages.h"
#include "Input.h"
#include "Keys.h"
#include "TBoxedEdit.h"
#include "TFont.h"
#include "TMemo.h"
#include "TOtherMenu.h"
#include "TcxStyleController.h"

namespace {

class ContainerTest : public ControlFixture {
 protected:
  void SetUp() override {
    ControlFixture::SetUp();
    form = MakeForm(400, 300);
  }
  template <class T = TBoxedEdit>
  T* Add(int top) {
    T* container = New<T>(form);
    container->SetBounds(20, top, 130, 23);
    container->SetParent(form);
    Application()->ProcessMessages();
    return container;
  }
  static TcxContainerState State(const TcxContainer* container) {
    return container->ViewInfo()->ContainerState;
  }
};

TEST_F(ContainerTest, FollowsMouseFocusAndEnabling) {
  TBoxedEdit* first = Add(20);
  TBoxedEdit* second = Add(60);
  second->SetFocus();
  EXPECT_TRUE(second->edit->Focused());
  EXPECT_EQ(State(second), TcxContainerState{cxcsActive});
  EXPECT_EQ(State(first), TcxContainerState{cxcsNormal});

  display().MoveMouse(Middle(first));
  Application()->ProcessMessages();
  EXPECT_EQ(State(first), (TcxContainerState{cxcsNormal, cxcsHot}));
  display().MoveMouse(Middle(second));
  Application()->ProcessMessages();
  EXPECT_EQ(State(first), TcxContainerState{cxcsNormal});
  EXPECT_EQ(State(second), (TcxContainerState{cxcsActive, cxcsHot}));

  second->SetEnabled(false);
  EXPECT_EQ(State(second), TcxContainerState{cxcsDisabled});
  EXPECT_EQ(second->GetActiveStyle(), second->StyleDisabled());
}

TEST_F(ContainerTest, TabWalksFromContainerToContainer) {
  TBoxedEdit* boxes[] = {Add(20), Add(60), Add(100)};
  boxes[0]->SetFocus();
  for (const int next : {1, 2, 0}) {
    display().TypeKey(VK_TAB);
    Application()->ProcessMessages();
    EXPECT_TRUE(boxes[next]->edit->Focused()) << next;
  }
  display().PressKey(VK_SHIFT);
  display().TypeKey(VK_TAB);
  display().ReleaseKey(VK_SHIFT);
  Application()->ProcessMessages();
  EXPECT_TRUE(boxes[2]->Focused());
}

class TFocusLog : public TObject {
  CLASS(TFocusLog, TObject)
 public:
  std::string heard;
  void Enter(TObject*) { heard += "enter "; }
  void Change(TObject*) { heard += "change "; }
  void Exit(TObject*) { heard += "exit "; }
};

TEST_F(ContainerTest, IsOneWithItsInnerControlForTheFocus) {
  const auto log = MakeOwned<TFocusLog>();
  TBoxedEdit* box = Add(20);
  TBoxedEdit* other = Add(60);
  other->SetFocus();
  box->OnEnter = TNotifyEvent::Of<&TFocusLog::Enter>(log.get());
  box->OnFocusChanged = TNotifyEvent::Of<&TFocusLog::Change>(log.get());
  box->OnExit = TNotifyEvent::Of<&TFocusLog::Exit>(log.get());
  for (const bool byMouse : {false, true}) {
    byMouse ? Click(box) : box->SetFocus();
    ::SetFocus(box->Handle());
    EXPECT_TRUE(box->Focused());
    box->edit->SetFocus();
    other->SetFocus();
    EXPECT_EQ(std::exchange(log->heard, {}), "enter change change exit ") << byMouse;
  }
}

TEST_F(ContainerTest, IsNotHotWhileAKeyOrButtonIsHeld) {
  TBoxedEdit* box = Add(20);
  display().MoveMouse(Middle(box));
  Application()->ProcessMessages();
  EXPECT_TRUE(State(box).Has(cxcsHot));
  display().PressButton();
  Application()->ProcessMessages();
  EXPECT_EQ(State(box), TcxContainerState{cxcsActive});
  display().ReleaseButton();
  Application()->ProcessMessages();
  EXPECT_TRUE(State(box).Has(cxcsHot));
}

// Frees the container in the middle of whatever is told.
class TEnder : public TObject {
  CLASS(TEnder, TObject)
 public:
  ObjectLink<TBoxedEdit> box;
  void End(TObject*) { Free(box.Get()); }
  void EndByKey(TObject*, std::uint16_t&, TShiftState) { Free(box.Get()); }
  void EndByButton(TObject*, TMouseButton, TShiftState, int, int) { Free(box.Get()); }
  void EndByMove(TObject*, TShiftState, int, int) { Free(box.Get()); }
};

TEST_F(ContainerTest, MayDieInItsOwnHandlers) {
  const auto ender = MakeOwned<TEnder>();
  TEnder* end = ender.get();
  const std::function<void(TBoxedEdit*)> ways[] = {
      [&](TBoxedEdit* box) { box->OnMouseEnter = TNotifyEvent::Of<&TEnder::End>(end); },
      [&](TBoxedEdit* box) { box->OnMouseMove = TMouseMoveEvent::Of<&TEnder::EndByMove>(end); },
      [&](TBoxedEdit* box) { box->OnMouseDown = TMouseEvent::Of<&TEnder::EndByButton>(end); },
      [&](TBoxedEdit* box) { box->OnMouseUp = TMouseEvent::Of<&TEnder::EndByButton>(end); },
      [&](TBoxedEdit* box) { box->OnEnter = TNotifyEvent::Of<&TEnder::End>(end); },
      [&](TBoxedEdit* box) { box->OnExit = TNotifyEvent::Of<&TEnder::End>(end); },
      [&](TBoxedEdit* box) { box->OnFocusChanged = TNotifyEvent::Of<&TEnder::End>(end); },
      [&](TBoxedEdit* box) { box->OnKeyDown = TKeyEvent::Of<&TEnder::EndByKey>(end); },
      [&](TBoxedEdit* box) { box->OnMouseLeave = TNotifyEvent::Of<&TEnder::End>(end); },
  };
  TBoxedEdit* other = Add(60);
  int number = 0;
  for (const auto& way : ways) {
    other->SetFocus();
    display().MoveMouse({1, 1});
    Application()->ProcessMessages();
    TBoxedEdit* box = Add(20);
    end->box = box;
    way(box);
    Click(box);
    display().TypeKey('A');
    display().TypeKey(VK_TAB);
    display().MoveMouse({1, 1});
    Application()->ProcessMessages();
    display().Advance(50);  // nobody tells that the mouse has left the program's windows
    Application()->ProcessMessages();
    EXPECT_FALSE(end->box) << number;
    ++number;
  }
}

TEST_F(ContainerTest, FollowsTheColourAndFontOfItsParentUntilItHasItsOwn) {
  TBoxedEdit* box = Add(20);
  form->Font()->SetSize(14);
  EXPECT_EQ(box->edit->Font()->Size(), 14);
  box->SetParentColor(true);
  form->SetColor(clLime);
  EXPECT_EQ(box->edit->Color(), clLime);
  EXPECT_TRUE(box->Style()->AssignedValues().IsEmpty());

  box->Style()->SetColor(clYellow);
  box->Style()->Font()->SetSize(9);
  form->SetColor(clRed);
  form->Font()->SetSize(16);
  EXPECT_EQ(box->edit->Color(), clYellow);
  EXPECT_EQ(box->edit->Font()->Size(), 9);
  EXPECT_FALSE(box->ParentFont());
}

TEST_F(ContainerTest, ItsBordersLeaveRoomAndCastAShadow) {
  TBoxedEdit* box = Add(20);
  TcxContainerStyle* style = box->Style();
  style->SetTransparentBorder(false);
  style->SetBorderStyle(cbsSingle);
  style->SetEdges({bLeft, bTop});
  EXPECT_EQ(box->edit->BoundsRect(), (TRect{1, 1, 130, 23}));
  style->SetShadow(true);
  EXPECT_EQ(box->edit->BoundsRect(), (TRect{1, 1, 127, 20}));
  const PixelImage picture = Picture(form);
  const std::uint32_t ground = *picture.Row(0);
  EXPECT_NE(picture.Row(20 + 21)[20 + 60], ground);
  EXPECT_EQ(picture.Row(20 + 21)[20 + 1], ground) << "the shadow begins later";

  style->LookAndFeel()->SetNativeStyle(true);
  EXPECT_EQ(box->edit->BoundsRect(), (TRect{2, 2, 128, 21})) << "the theme casts none";
}

TEST_F(ContainerTest, HandsDragSettingsToItsInnerControl) {
  TBoxedEdit* box = Add(20);
  TControl* const control = box;
  control->SetDragMode(dmAutomatic);
  control->SetDragKind(dkDock);
  EXPECT_EQ(box->edit->DragMode(), dmAutomatic);
  EXPECT_EQ(box->edit->DragKind(), dkDock);
}

class TReadOnlyEdit : public TBoxedEdit {
  CLASS(TReadOnlyEdit, TBoxedEdit)
 public:
  bool IsReadOnly() const override { return true; }
};

TEST_F(ContainerTest, TheFocusIsSeenInTheNativeLook) {
  RootLookAndFeelInstance()->SetNativeStyle(true);
  TBoxedEdit* boxes[] = {Add(20), Add<TReadOnlyEdit>(60)};
  const auto border = [&](int box) { return Picture(form).Row(20 + 40 * box)[20 + 60]; };
  boxes[0]->SetFocus();
  const std::uint32_t accent = border(0);
  EXPECT_NE(border(1), accent);
  boxes[1]->SetFocus();
  EXPECT_EQ(border(1), accent);
  EXPECT_NE(border(0), accent);
}

class TBoxedMemo : public TcxContainer {
  CLASS(TBoxedMemo, TcxContainer)
 public:
  void Create(TComponent* owner) override {
    Inherited::Create(owner);
    memo = New<TcxInnerControl<TMemo>>(this);
    memo->SetWordWrap(false);
    memo->SetScrollBars(ssBoth);
    SetInnerControl(memo);
    memo->SetParent(this);
  }
  TcxInnerControl<TMemo>* memo = nullptr;
};

TEST_F(ContainerTest, TheLibrarysScrollBarsLieOverNativeOnes) {
  auto* box = Add<TBoxedMemo>(20);
  box->SetHeight(100);
  std::string text;
  for (int i = 0; i < 30; ++i) text += "A line that is wider than the memo itself\r\n";
  box->memo->SetText(text);
  TcxScrollBar* bar = box->memo->VScrollBar();
  ASSERT_TRUE(bar && bar->Visible() && box->memo->HScrollBar()->Visible());
  Application()->ProcessMessages();
  EXPECT_EQ(WindowFromPoint(Middle(bar)), bar->Handle());
  EXPECT_LT(bar->Left() + bar->Width(), box->Width());
  display().Click(bar->ClientToScreen({bar->Width() / 2, bar->Height() - 5}));
  Application()->ProcessMessages();
  EXPECT_EQ(bar->Position(), 1);
  EXPECT_EQ(SendMessage(box->memo->Handle(), EM_GETFIRSTVISIBLELINE), 1);
  box->SetEnabled(false);
  EXPECT_FALSE(bar->Enabled());
}

// The mouse wheel over a field or a list that has nothing to scroll.
TEST_F(ContainerTest, HearsOnceOfAWheelNotch) {
  struct Listener : TObject {
    int notches = 0;
    void Wheel(TObject*, TShiftState, int, TPoint, bool&) { ++notches; }
  };
  const auto inside = MakeOwned<Listener>(), outside = MakeOwned<Listener>();
  TBoxedEdit* box = Add(20);
  box->OnMouseWheel = TMouseWheelEvent::Of<&Listener::Wheel>(inside.get());
  form->OnMouseWheel = TMouseWheelEvent::Of<&Listener::Wheel>(outside.get());
  box->SetFocus();
  display().MoveMouse(Middle(box));
  display().Wheel(-120);
  Application()->ProcessMessages();
  EXPECT_EQ(inside->notches, 1);
  EXPECT_EQ(outside->notches, 1);
}

class TMenuLog : public TObject {
  CLASS(TMenuLog, TObject)
 public:
  TPoint at;
  bool handles = false;
  void Popup(TObject*, TPoint point, bool& handled) {
    at = point;
    handled = handles;
  }
};

TEST_F(ContainerTest, AMenuOfEitherKindOpensOverItsInnerControl) {
  TBoxedEdit* box = Add(20);
  const auto log = MakeOwned<TMenuLog>();
  box->OnContextPopup = TContextPopupEvent::Of<&TMenuLog::Popup>(log.get());
  const auto menu = MakeOwned<TOtherMenu>(nullptr);
  box->SetPopupMenu(menu.get());
  const TPoint point = Middle(box->edit);
  Click(box->edit, 2);
  EXPECT_EQ(menu->at, point);
  EXPECT_EQ(log->at, box->ScreenToClient(point));
  SendMessage(box->edit->Handle(), WM_CONTEXTMENU, 0, PointToParam({-1, -1}));
  EXPECT_EQ(menu->at, box->ClientToScreen({0, 0}));

  log->handles = true;
  menu->at = {};
  Click(box->edit, 2);
  EXPECT_EQ(menu->at, TPoint());
}

TEST_F(ContainerTest, WhatSticksOutOfItIsCutOff) {
  TBoxedEdit* box = Add(20);
  auto* child = New<TInnerEdit>(form);
  child->SetContainer(box);
  child->SetBounds(100, -5, 60, 20);
  child->SetParent(box);
  Application()->ProcessMessages();
  const PixelImage picture = Picture(form);
  const std::uint32_t ground = *picture.Row(0);
  EXPECT_EQ(picture.Row(20)[20 + 110], ground);
  child->SetBounds(20, 5, 10, 10);
  EXPECT_FALSE(IsWindowRegionDifferent(child->Handle(), {}));
}

TEST_F(ContainerTest, ItsInsideIsThereAgainWhenThereIsRoom) {
  TBoxedEdit* box = Add(20);
  for (const TSize none : {TSize{0, 23}, TSize{130, 0}, TSize{2, 2}}) {
    box->SetBounds(20, 20, none.cx, none.cy);
    Application()->ProcessMessages();
    box->SetBounds(20, 20, 130, 23);
    EXPECT_EQ(WindowFromPoint(Middle(box)), box->edit->Handle()) << none.cx;
  }
}

TEST_F(ContainerTest, KeepsItsFontWhenTheFormsOrTheControllersLookChanges) {
  TBoxedEdit* box = Add(20);
  const auto controller = MakeOwned<TcxStyleController>(nullptr);
  box->Style()->SetStyleController(controller.get());
  box->Font()->SetSize(15);
  form->Font()->SetSize(11);
  EXPECT_EQ(box->edit->Font()->Size(), 15);
  controller->NormalStyle()->SetColor(clYellow);
  EXPECT_EQ(box->edit->Font()->Size(), 15);
  box->Style()->SetStyleController(nullptr);
  EXPECT_EQ(box->edit->Font()->Size(), 15);
}

}  // namespace
