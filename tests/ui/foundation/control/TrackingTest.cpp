#include "ControlFixture.h"
#include "MouseTracking.h"
#include "TcxWindowProcController.h"
#include "WindowApi.h"

namespace {

class TCaller : public TObject, public virtual IcxMouseTrackingCaller {
  CLASS(TCaller, TObject)
 public:
  int left = 0;
  void TrackedMouseLeave() override { ++left; }
};

class MouseTrackingTest : public ControlFixture {
 protected:
  void SetUp() override {
    ControlFixture::SetUp();
    control = Show<TPanelLike>();
    display().MoveMouse(control->ClientToScreen({10, 10}));
    Application()->ProcessMessages();
    StartMouseTracking(control, {0, 0, 50, 50}, caller.get());
    Pass();
  }
  void TearDown() override {
    StopMouseTracking(caller.get());
    ControlFixture::TearDown();
  }
  void Pass() {
    Application()->ProcessMessages();
    display().Advance(10);
    Application()->ProcessMessages();
  }

  class TPanelLike : public TCustomControl {
    CLASS(TPanelLike, TCustomControl)
   public:
    int left = 0;
    bool fails = false;

   protected:
    void MouseLeave(TControl*) override {
      ++left;
      if (fails) throw EConvertError("no");
    }
  };
  TPanelLike* control = nullptr;
  Owned<TCaller> caller = MakeOwned<TCaller>();
};

TEST_F(MouseTrackingTest, TellsTheCallerThatTheMouseHasLeftItsArea) {
  EXPECT_TRUE(IsMouseTracked(caller.get()));
  display().MoveMouse(control->ClientToScreen({60, 10}));
  Pass();
  EXPECT_EQ(caller->left, 1);
  EXPECT_EQ(control->left, 0);
  EXPECT_FALSE(IsMouseTracked(caller.get()));
}

TEST_F(MouseTrackingTest, TellsTheControlThatItIsDisabled) {
  form->SetEnabled(false);
  Pass();
  EXPECT_EQ(caller->left, 1);
  EXPECT_GE(control->left, 1);
}

TEST_F(MouseTrackingTest, AHandlerThatRaisesHearsOfEachLeavingOnce) {
  expectErrors = true;
  control->fails = true;
  form->SetEnabled(false);
  for (int i = 0; i < 5; ++i) Pass();
  EXPECT_EQ(caller->left, 1);
  EXPECT_EQ(std::ssize(errors), control->left);
  EXPECT_LE(control->left, 2);  // by the tracker and by the application
}

class TCountingArea : public TCaller, public virtual IcxMouseTrackingArea {
  CLASS(TCountingArea, TCaller)
 public:
  int asked = 0;
  bool ContainsPoint(TPoint client) override { return ++asked, client.X < 50; }
};

TEST_F(MouseTrackingTest, NobodyLooksForAMouseThatRests) {
  const auto area = MakeOwned<TCountingArea>();
  StartMouseTracking(control, {}, area.get());
  for (int i = 0; i < 100; ++i) {
    Pass();
    WindowFromPoint(control->ClientToScreen({10, 10}));  // as the application when it is idle
  }
  EXPECT_LE(area->asked, 2);
  display().MoveMouse(control->ClientToScreen({60, 10}));
  Pass();
  EXPECT_EQ(area->left, 1);
}

TEST_F(MouseTrackingTest, AFreedControlCountsAsLeft) {
  Free(control);
  Pass();
  EXPECT_EQ(caller->left, 1);
}

// --- Hooks ---

class THook : public TObject {
  CLASS(THook, TObject)
 public:
  std::string* order = nullptr;
  char name = 0;
  TcxWindowProcLinkedObject* link = nullptr;
  bool goes = false;

  void Handle(TMessage& message) {
    if (message.Msg == WM_USER) *order += name;
    TcxWindowProcLinkedObject* const self = link;
    if (goes) GetWindowProcController()->RemoveWindowProc(link);
    CallPreviousWindowProc(self, message);
  }
};

class TLastHook : public TObject {
  CLASS(TLastHook, TObject)
 public:
  TcxWindowProcLinkedObject* link = nullptr;
  void Handle(TMessage& message) {
    TcxWindowProcLinkedObject* const self = link;
    if (message.Msg == WM_DESTROY) GetWindowProcController()->RemoveWindowProc(link);
    if (self) CallPreviousWindowProc(self, message);
  }
};

// The messages after that still find their way.
TEST_F(ControlFixture, AHookMayGoWhileItsControlDoes) {
  auto* control = Show<TCustomControl>();
  const auto hook = MakeOwned<TLastHook>();
  hook->link = GetWindowProcController()->AddWindowProcForControl(
      control, TWndMethod::Of<&TLastHook::Handle>(hook.get()));
  Free(control);
  EXPECT_FALSE(hook->link);
}

TEST_F(ControlFixture, HooksSeeAWindowsMessagesTheNewestFirst) {
  form = MakeForm(100, 100);
  TcxWindowProcController* controller = GetWindowProcController();
  const TWndMethod own = form->WindowProc();
  const WindowProcedure ownRaw = GetWindowProc(form->Handle());
  for (const bool byHandle : {false, true}) {
    std::string order;
    Owned<THook> hooks[3];
    for (int i = 0; i < 3; ++i) {
      hooks[i] = MakeOwned<THook>();
      hooks[i]->order = &order;
      hooks[i]->name = static_cast<char>('a' + i);
      const auto handler = TWndMethod::Of<&THook::Handle>(hooks[i].get());
      hooks[i]->link = byHandle ? controller->AddWindowProcForHandle(form->Handle(), handler)
                                : controller->AddWindowProcForControl(form, handler);
    }
    SendMessage(form->Handle(), WM_USER);
    EXPECT_EQ(order, "cba");
    hooks[1]->goes = hooks[2]->goes = true;  // in their own call
    SendMessage(form->Handle(), WM_USER);
    SendMessage(form->Handle(), WM_USER);
    EXPECT_EQ(order, "cbacbaa");
    hooks[0]->goes = true;
    SendMessage(form->Handle(), WM_USER);
    form->SetCaption("Still answered");
    EXPECT_EQ(form->Caption(), "Still answered");
    EXPECT_EQ(form->WindowProc(), own);
    EXPECT_EQ(GetWindowProc(form->Handle()), ownRaw);
  }
  EXPECT_EQ(controller->AddWindowProcForControl(nullptr, {}), nullptr);
  EXPECT_EQ(controller->AddWindowProcForHandle({}, {}), nullptr);
}

}  // namespace
