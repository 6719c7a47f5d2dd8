#include "ControlFixture.h"
#include "SharedCanvases.h"
#include "SystemInfo.h"
#include "TOtherMenu.h"
#include "TPopupMenu.h"
#include "TRowsControl.h"
#include "TcxControlChildComponent.h"

namespace {

// What may happen to a control in any of its handlers.
class TKiller : public TObject {
  CLASS(TKiller, TObject)
 public:
  TcxControl* control = nullptr;
  void Kill(TObject*) { Free(control); }
  void KillOnPress(TObject*, TMouseButton, TShiftState, int, int) { Free(control); }
};

class TPlainControl : public TcxControl {
  CLASS(TPlainControl, TcxControl)
 public:
  int looksChanged = 0;
  int painted = 0;
  std::vector<int> presses;
  bool takesFocus = true;

  using TcxControl::Dispatch;

 protected:
  bool CanFocusOnClick() override { return takesFocus; }
  void LookAndFeelChanged(TcxLookAndFeel* sender, TcxLookAndFeelValues changed) override {
    Inherited::LookAndFeelChanged(sender, changed);
    ++looksChanged;
    Invalidate();
  }
  void BeforeMouseDown(TMouseButton, TShiftState, int x, int) override { presses.push_back(x); }
  void Paint() override {
    Inherited::Paint();
    ++painted;
    Canvas()->FillRectWithColor(ClientRect(), clWindow);
  }
};

class ControlTest : public ControlFixture {};

TEST_F(ControlTest, MeasuresBeforeItHasAWindow) {
  const auto control = MakeOwned<TPlainControl>(nullptr);
  TcxCanvas* canvas = control->GetActiveCanvas();
  EXPECT_TRUE(Is<TcxScreenCanvas>(canvas));
  EXPECT_GT(canvas->WidthOfText("A text"), 0);
  form = MakeForm(100, 100);
  control->SetParent(form);
  EXPECT_EQ(control->GetActiveCanvas(), control->Canvas());
}

TEST_F(ControlTest, AClickFocusesIt) {
  auto* control = Show<TPlainControl>();
  Click(control);
  EXPECT_TRUE(control->Focused());
  auto* other = New<TPlainControl>(form);
  other->takesFocus = false;
  other->SetParent(form);
  other->SetBounds(0, 0, 5, 5);
  Click(other);
  EXPECT_TRUE(control->Focused());
  EXPECT_EQ(other->presses.size(), 1u);
}

TEST_F(ControlTest, MayBeFreedInsideItsOwnClick) {
  for (int event = 0; event < 5; ++event) {
    auto* control = Show<TPlainControl>();
    const auto killer = MakeOwned<TKiller>();
    killer->control = control;
    const auto kill = TNotifyEvent::Of<&TKiller::Kill>(killer.get());
    switch (event) {
      case 0:
        control->OnClick = kill;
        break;
      case 1:
        control->OnMouseDown = TMouseEvent::Of<&TKiller::KillOnPress>(killer.get());
        break;
      case 2:
        control->OnMouseUp = TMouseEvent::Of<&TKiller::KillOnPress>(killer.get());
        break;
      case 3:
        control->OnEnter = kill;
        break;
      case 4:
        control->OnFocusChanged = kill;
        break;
    }
    Click(control);
    EXPECT_EQ(killer->control, nullptr) << event;
  }
}

TEST_F(ControlTest, KeepsTheKeysThatItWants) {
  auto* control = Show<TPlainControl>();
  control->SetKeys({wkAllKeys, wkArrows, wkChars, wkTab});
  EXPECT_EQ(control->Perform(WM_GETDLGCODE), 135);
  display().HoldKeys({.control = true});
  display().MoveMouse(Middle(control));
  Application()->ProcessMessages();  // the keys of what is handled count
  EXPECT_EQ(control->Perform(WM_GETDLGCODE), 133);
}

TEST_F(ControlTest, OneObjectInsideItHoldsTheMouse) {
  struct THolder : TObject, virtual IcxMouseCaptureHolder {
    int lost = 0;
    void CaptureLost() override { ++lost; }
  };
  auto* control = Show<TPlainControl>();
  auto first = MakeOwned<THolder>();
  const auto second = MakeOwned<THolder>();
  control->SetMouseCaptureObject(first.get());
  EXPECT_TRUE(control->MouseCapture());
  control->SetMouseCaptureObject(second.get());
  EXPECT_EQ(first->lost, 1);
  SendMessage(control->Handle(), WM_CANCELMODE);
  EXPECT_EQ(second->lost, 1);
  EXPECT_FALSE(control->MouseCapture());
  control->SetMouseCaptureObject(first.get());
  first = nullptr;
  control->SetMouseCaptureObject(nullptr);
}

// As one that ends its drag when another object takes the mouse.
TEST_F(ControlTest, TheHolderOfTheMouseMayLetItGoOnceMore) {
  struct THolder : TObject, virtual IcxMouseCaptureHolder {
    TPlainControl* control = nullptr;
    int lost = 0;
    void CaptureLost() override {
      if (++lost < 5) control->SetMouseCaptureObject(nullptr);
    }
  };
  const auto holder = MakeOwned<THolder>();
  holder->control = Show<TPlainControl>();
  holder->control->SetMouseCaptureObject(holder.get());
  holder->control->SetMouseCaptureObject(nullptr);
  EXPECT_EQ(holder->lost, 1);
  EXPECT_FALSE(holder->control->MouseCapture());
}

TEST_F(ControlTest, AMenuOfEitherKindOpensAtTheMouse) {
  auto* control = Show<TPlainControl>();
  control->SetPopupMenu(form);
  EXPECT_EQ(control->PopupMenu(), nullptr);
  auto* menu = New<TOtherMenu>(nullptr);
  control->SetPopupMenu(menu);
  const TPoint point = Middle(control);
  Click(control, 2);
  EXPECT_EQ(menu->at, point);
  SendMessage(control->Handle(), WM_CONTEXTMENU, 0, PointToParam({-1, -1}));
  EXPECT_EQ(menu->at, control->ClientToScreen({0, 0}));
  EXPECT_EQ(control->Perform(CN_KEYDOWN, VK_F5), 1);
  Free(menu);
  EXPECT_EQ(control->PopupMenu(), nullptr);
}

// Two tables have one menu, which asks in which of them it is.
TEST_F(ControlTest, AKeyTellsItsMenuForWhomItIs) {
  struct TAsker : TObject {
    std::vector<TComponent*> asked;
    void Popup(TObject* menu) { asked.push_back(static_cast<TPopupMenu*>(menu)->PopupComponent()); }
  };
  TcxControl* const controls[] = {Show<TPlainControl>(), Show<TPlainControl>()};
  const auto asker = MakeOwned<TAsker>();
  auto* menu = New<TPopupMenu>(form);
  auto* item = New<TMenuItem>(menu);
  item->SetShortCut(VK_F5);
  menu->Items()->Add(item);
  menu->OnPopup = TNotifyEvent::Of<&TAsker::Popup>(asker.get());
  for (TcxControl* control : controls) {
    control->SetPopupMenu(menu);
    EXPECT_EQ(control->Perform(CN_KEYDOWN, VK_F5), 1);
  }
  EXPECT_EQ(asker->asked, (std::vector<TComponent*>{controls[0], controls[1]}));
}

TEST_F(ControlTest, AChangeOfTheRootLookRepaintsItOnce) {
  auto* follower = Show<TPlainControl>();
  auto* own = New<TPlainControl>(form);
  own->LookAndFeel()->SetKind(lfFlat);
  own->SetParent(form);
  Application()->ProcessMessages();
  follower->looksChanged = follower->painted = own->looksChanged = own->painted = 0;
  RootLookAndFeelInstance()->SetKind(lfStandard);
  Application()->ProcessMessages();
  EXPECT_EQ(follower->looksChanged, 1);
  EXPECT_EQ(follower->painted, 1);
  EXPECT_EQ(own->looksChanged, 0);
  EXPECT_EQ(own->painted, 0);
}

TEST_F(ControlTest, PaintsTheSameThroughABitmap) {
  const auto picture = [&] {
    auto* rows = Show<TRowsControl>(200, 150);
    const PixelImage result = Picture(form);
    Free(rows);
    return result.pixels;
  };
  const auto usual = picture();
  SystemInfo older = System();
  older.minorVersion = 1;
  const ScopedSystem scope(older);
  EXPECT_EQ(picture(), usual);
}

TEST_F(ControlTest, ChildComponentsFollowIt) {
  auto* control = Show<TPlainControl>();
  const Owned<TcxControlChildComponent> child(
      New<TcxControlChildComponent>(&TcxControlChildComponent::CreateForControl, control, false));
  EXPECT_EQ(child->Owner(), nullptr);
  EXPECT_EQ(child->GetParentComponent(), control);
  Free(control);
  EXPECT_EQ(child->Control(), nullptr);
}

TEST_F(ControlTest, AnotherBorderIsSeenAtOnce) {
  auto* rows = Show<TRowsControl>();
  const std::function<void()> changes[] = {[&] { rows->SetBorderStyle(cxcbsNone); },
                                           [&] { rows->SetBorderStyle(cxcbsDefault); },
                                           [&] { rows->LookAndFeel()->SetKind(lfStandard); },
                                           [&] { rows->LookAndFeel()->SetKind(lfUltraFlat); }};
  for (const auto& change : changes) {
    change();
    Application()->ProcessMessages();
    EXPECT_EQ(rows->VScrollBar()->BoundsRect().Right, rows->Width() - rows->GetBorderSize());
    const PixelImage seen = Picture(form);
    rows->InvalidateWithChildren();
    Application()->ProcessMessages();
    EXPECT_EQ(seen.pixels, Picture(form).pixels);
  }
}

TEST_F(ControlTest, TheMouseIsFreeWhenTheObjectThatHeldItDies) {
  auto* control = Show<TPlainControl>();
  auto* object = New<TObject>();
  display().MoveMouse(Middle(control));
  control->SetMouseCaptureObject(object);
  EXPECT_EQ(GetCapture(), control->Handle());
  Free(object);
  display().MoveMouse({1, 1});
  Application()->ProcessMessages();
  EXPECT_EQ(GetCapture(), HWND());
}

}  // namespace
