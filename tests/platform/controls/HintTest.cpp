#include "ControlsTest.h"
#include "TButton.h"
#include "THintWindow.h"
#include "TPanel.h"

namespace {

// A control whose left and right half have hints of their own.
class THalves : public TPanel {
  CLASS(THalves, TPanel)
 protected:
  void Dispatch(TMessage& message) override {
    if (message.Msg != CM_HINTSHOW) return Inherited::Dispatch(message);
    auto& info = *reinterpret_cast<THintInfo*>(message.LParam);
    const bool left = info.CursorPos.X < 50;
    info.HintStr = left ? "left" : "right";
    info.CursorRect = left ? TRect{0, 0, 50, 40} : TRect{50, 0, 100, 40};
  }
};

class HintTest : public ControlsTest {
 protected:
  void SetUp() override {
    ControlsTest::SetUp();
    form = MakeForm(300, 200);
  }
  template <class T>
  T* Make(const TRect& bounds, const std::string& hint, TWinControl* parent = nullptr) {
    auto* control = New<T>(form);
    control->SetBoundsRect(bounds);
    control->SetHint(hint);
    control->SetParent(parent ? parent : form);
    return control;
  }
  // What the hint window says after the mouse has been here for a while; "" for none.
  std::string HintAt(TControl* control, TPoint point, int milliseconds) {
    display().MoveMouse(control->ClientToScreen(point));
    return HintAfter(milliseconds);
  }
  std::string HintAfter(int milliseconds) {
    Application()->ProcessMessages();
    display().Advance(milliseconds);
    Application()->ProcessMessages();
    for (int i = 0; i < Application()->ComponentCount(); ++i)
      if (auto* hint = Cast<THintWindow>(Application()->Components(i))) return hint->Caption();
    return "";
  }
  TForm* form = nullptr;
};

TEST_F(HintTest, AHintComesWhenTheMouseRestsAndGoes) {
  form->SetShowHint(true);
  auto* a = Make<TButton>({10, 10, 80, 35}, "first|The first of two");
  auto* b = Make<TButton>({100, 10, 170, 35}, "second");
  EXPECT_EQ(HintAt(a, {5, 5}, 400), "");
  EXPECT_EQ(HintAt(a, {9, 5}, 400), "");
  EXPECT_EQ(Application()->Hint(), "The first of two");
  EXPECT_EQ(HintAfter(200), "first");
  // The next one does not wait so long.
  EXPECT_EQ(HintAt(b, {5, 5}, 60), "second");
  EXPECT_EQ(HintAfter(2600), "");
  EXPECT_EQ(HintAfter(2600), "");
  // A press sends it away until the mouse comes anew.
  EXPECT_EQ(HintAt(a, {5, 5}, 600), "first");
  Click(a);
  EXPECT_EQ(HintAfter(2600), "");
}

TEST_F(HintTest, AHintFitsOnTheScreen) {
  auto* button = Make<TButton>({10, 10, 80, 35}, std::string(100'000, 'x'));
  button->SetShowHint(true);
  EXPECT_LT(HintAt(button, {5, 5}, 600).size(), 50'000u);
  for (int i = 0; i < Application()->ComponentCount(); ++i)
    if (auto* hint = Cast<THintWindow>(Application()->Components(i))) {
      EXPECT_LE(hint->Height(), 920);
    }
}

// A list tells about the entry below the mouse.
TEST_F(HintTest, AControlMayChangeItsHintAsTheMouseMoves) {
  struct Follower : TObject {
    void Move(TObject* sender, TShiftState, int x, int) {
      static_cast<TControl*>(sender)->SetHint("at " + std::to_string(x / 50));
    }
  };
  const auto follower = MakeOwned<Follower>();
  auto* panel = Make<TPanel>({10, 10, 210, 50}, "");
  panel->SetShowHint(true);
  panel->OnMouseMove = TMouseMoveEvent::Of<&Follower::Move>(follower.get());
  for (const auto& [x, hint] : {std::pair(10, "at 0"), {60, "at 1"}, {160, "at 3"}}) {
    EXPECT_EQ(HintAt(panel, {x, 10}, 600), hint);
    EXPECT_EQ(Application()->Hint(), hint);
  }
}

TEST_F(HintTest, TheHintThatIsShownIsTheControls) {
  auto* panel = Make<TPanel>({10, 10, 210, 50}, "connecting");
  panel->SetShowHint(true);
  EXPECT_EQ(HintAt(panel, {10, 10}, 600), "connecting");
  const auto change = [&](const std::string& hint) {
    panel->SetHint(hint);
    display().WhenIdle([] {});
    Application()->HandleMessage();
    EXPECT_EQ(Application()->Hint(), hint);
    return HintAfter(0);
  };
  EXPECT_EQ(change("connected"), "connected");
  EXPECT_EQ(change(""), "");
  EXPECT_EQ(change("lost"), "") << "the mouse rests";
}

TEST_F(HintTest, AreasOfAControlHaveTheirOwn) {
  auto* halves = Make<THalves>({10, 10, 110, 50}, "");
  halves->SetShowHint(true);
  EXPECT_EQ(HintAt(halves, {10, 10}, 600), "left");
  EXPECT_EQ(HintAt(halves, {40, 10}, 100), "left");
  EXPECT_EQ(HintAt(halves, {60, 10}, 100), "right");
}

}  // namespace
