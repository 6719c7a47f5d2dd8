#include "DropDownFrame.h"

#include "ControlsTest.h"
#include "FoundationTest.h"
#include "TCustomControl.h"

namespace {

TEST(DropDownCornerTest, LiesAwayFromTheOwner) {
  const TRect owner{100, 100, 200, 120};
  EXPECT_EQ(GetSizeGripCorner(owner, {100, 120, 300, 300}), dcBottomRight);
  EXPECT_EQ(GetSizeGripCorner(owner, {100, 10, 300, 100}), dcTopRight);
  EXPECT_EQ(GetSizeGripCorner(owner, {0, 120, 90, 300}), dcBottomLeft);
  EXPECT_EQ(GetSizeGripCorner(owner, {0, 10, 90, 100}), dcTopLeft);
}

// A window that has dropped down.
class TDropped : public TCustomControl {
  CLASS(TDropped, TCustomControl)
 public:
  void Create(TComponent* owner) override {
    frame = New<DropDownFrame>(this);
    Inherited::Create(owner);
  }
  void Close(TObject*) { ShowWindow(WindowHandle(), SW_HIDE); }
  DropDownFrame* frame = nullptr;

 protected:
  void FreeParts() override { Free(frame); }
  void CreateParams(TCreateParams& params) override {
    Inherited::CreateParams(params);
    params.Style = WS_POPUP;
    params.ExStyle = WS_EX_TOPMOST | WS_EX_TOOLWINDOW | WS_EX_NOACTIVATE;
  }
  void Dispatch(TMessage& message) override {
    if (frame->TakesMessage(message)) return;
    const Alive alive(this);
    Inherited::Dispatch(message);
    if (alive) frame->AfterMessage(message);
  }
};

class DropDownFrameTest : public FoundationTest<ControlsTest> {
 protected:
  void Show(const TRect& owner, const TRect& place) {
    window_ = MakeOwned<TDropped>(nullptr);
    window_->frame->SetPainter(painter_.get());
    window_->frame->SetOwnerRect(owner);
    window_->frame->SetResizable(true);
    window_->frame->OnClose = TNotifyEvent::Of<&TDropped::Close>(window_.get());
    window_->SetBoundsRect(place);
    ShowWindow(window_->Handle(), SW_SHOWNA);
    Application()->ProcessMessages();
  }
  TPoint OnScreen(const TRect& rect) const {
    return {window_->Left() + (rect.Left + rect.Right) / 2,
            window_->Top() + (rect.Top + rect.Bottom) / 2};
  }
  void MoveTo(TPoint screen) {
    display().MoveMouse(screen);
    Application()->ProcessMessages();
  }
  void TearDown() override {
    window_.reset();
    FoundationTest::TearDown();
  }

  Owned<TdxBarPainter> painter_ = MakeOwned<TdxBarPainter>();
  Owned<TDropped> window_;
};

TEST_F(DropDownFrameTest, IsSizedByItsGripAndClosedByItsButton) {
  for (const bool isBelow : {true, false}) {
    Show({100, 200, 200, 220}, isBelow ? TRect{100, 220, 250, 320} : TRect{100, 100, 250, 200});
    const TPoint grip = OnScreen(window_->frame->GripRect());
    display().MoveMouse(grip);
    display().PressButton();
    display().WhenIdle([&] { display().MoveMouse({grip.X + 30, grip.Y + (isBelow ? 20 : -20)}); });
    display().WhenIdle([&] { display().ReleaseButton(); });
    Application()->ProcessMessages();
    EXPECT_EQ(window_->Width(), 180);
    EXPECT_EQ(window_->Height(), 120);
    EXPECT_EQ(window_->Top(), isBelow ? 220 : 80);
    ClickAt(OnScreen(window_->frame->CloseButtonRect()));
    EXPECT_FALSE(IsWindowVisible(window_->WindowHandle()));
  }
}

// Until the release the press can be taken back.
TEST_F(DropDownFrameTest, ItsButtonIsLeftByDraggingAway) {
  Show({100, 200, 200, 220}, {100, 220, 250, 320});
  const TPoint button = OnScreen(window_->frame->CloseButtonRect());
  MoveTo(button);
  const PixelImage hot = display().Screen();
  display().PressButton();
  Application()->ProcessMessages();
  EXPECT_NE(display().Screen().pixels, hot.pixels);
  MoveTo({button.X, button.Y - 60});
  const PixelImage away = display().Screen();
  EXPECT_NE(away.pixels, hot.pixels);
  display().ReleaseButton();
  Application()->ProcessMessages();
  EXPECT_TRUE(IsWindowVisible(window_->WindowHandle()));
  EXPECT_EQ(display().Screen().pixels, away.pixels);
}

}  // namespace
