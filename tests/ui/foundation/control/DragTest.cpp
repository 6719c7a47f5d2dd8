#include "ControlFixture.h"
#include "MessageBox.h"
#include "TCustomEdit.h"
#include "TDragManager.h"
#include "TRowsControl.h"
#include "TScreen.h"
#include "TcxDragAndDropObject.h"
#include "TcxDragControlObject.h"

namespace {

std::vector<std::string> steps;

class TStripeDrag : public TcxDragAndDropObject {
  CLASS(TStripeDrag, TcxDragAndDropObject)
 public:
  static inline bool startsAtOnce = false;
  bool GetImmediateStart() override { return startsAtOnce; }

 protected:
  void BeginDragAndDrop() override {
    steps.push_back("begin");
    Inherited::BeginDragAndDrop();
  }
  void DragAndDrop(TPoint point, bool& accepted) override {
    accepted = point.X < 200;
    Inherited::DragAndDrop(point, accepted);
  }
  void EndDragAndDrop(bool accepted) override {
    steps.push_back(accepted ? "accepted" : "refused");
    Inherited::EndDragAndDrop(accepted);
  }
};

class TDraggingControl : public TcxControl {
  CLASS(TDraggingControl, TcxControl)
 public:
  void Create(TComponent* owner) override {
    Inherited::Create(owner);
    SetDragAndDropObjectClass(TStripeDrag::Class());
  }

 protected:
  bool StartDragAndDrop(TPoint) override { return true; }
};

class OwnDragTest : public ControlFixture {
 protected:
  void SetUp() override {
    ControlFixture::SetUp();
    steps.clear();
    TStripeDrag::startsAtOnce = false;
    control = Show<TDraggingControl>();
    start = control->ClientToScreen({50, 50});
    display().MoveMouse(start);
    display().PressButton();
    Application()->ProcessMessages();
  }
  void MoveBy(int dx) {
    display().MoveMouse({start.X + dx, start.Y});
    Application()->ProcessMessages();
  }
  TDraggingControl* control = nullptr;
  TPoint start;
};

TEST_F(OwnDragTest, ShowsWhetherItIsAccepted) {
  MoveBy(2);
  EXPECT_EQ(control->DragAndDropState(), dadsStarting);
  MoveBy(20);
  MoveBy(21);
  EXPECT_EQ(control->DragAndDropState(), dadsInProcess);
  EXPECT_EQ(Screen()->Cursor(), crDrag);
  MoveBy(200);
  EXPECT_EQ(Screen()->Cursor(), crNoDrop);
  display().ReleaseButton();
  Application()->ProcessMessages();
  EXPECT_EQ(steps, (std::vector<std::string>{"begin", "accepted"}));
  EXPECT_EQ(Screen()->Cursor(), crDefault);
  EXPECT_FALSE(control->MouseCapture());
}

TEST_F(OwnDragTest, AnyKeyCancelsIt) {
  MoveBy(20);
  display().TypeKey('A');
  Application()->ProcessMessages();
  EXPECT_EQ(steps, (std::vector<std::string>{"begin", "refused"}));
  EXPECT_EQ(control->DragAndDropState(), dadsNone);
  EXPECT_EQ(Screen()->Cursor(), crDefault);
  EXPECT_FALSE(control->MouseCapture());
}

TEST_F(OwnDragTest, MayBeginWithThePress) {
  display().ReleaseButton();
  TStripeDrag::startsAtOnce = true;
  display().Advance(1000);  // no double click
  display().PressButton();
  Application()->ProcessMessages();
  EXPECT_EQ(control->DragAndDropState(), dadsInProcess);
}

// The message got the release.
TEST_F(OwnDragTest, DoesNotBeginAfterAMessageOnLeavingAField) {
  struct Speaker : TObject {
    void Say(TObject*) { ShowMessage("Noted."); }
  };
  const auto speaker = MakeOwned<Speaker>();
  display().ReleaseButton();
  auto* edit = New<TEdit>(form);
  edit->SetParent(form);
  edit->OnExit = TNotifyEvent::Of<&Speaker::Say>(speaker.get());
  edit->SetFocus();
  display().Advance(1000);
  display().WhenIdle([this] {
    display().ReleaseButton();
    display().TypeKey(VK_RETURN);
  });
  display().PressButton();
  Application()->ProcessMessages();
  MoveBy(40);
  EXPECT_EQ(control->DragAndDropState(), dadsNone);
  EXPECT_FALSE(GetCapture());
}

TEST_F(OwnDragTest, TheControlMayGoMeanwhile) {
  MoveBy(20);
  MoveBy(21);
  EXPECT_EQ(Screen()->Cursor(), crDrag);
  Free(control);
  display().ReleaseButton();
  Application()->ProcessMessages();
  EXPECT_EQ(Screen()->Cursor(), crDefault);
  EXPECT_EQ(steps.back(), "refused");
}

// --- From one control to another ---

class TDropTarget : public TcxControl {
  CLASS(TDropTarget, TcxControl)
 public:
  TObject* dropped = nullptr;
  void DragOver(TObject*, int, int, TDragState, bool& accept) override { accept = true; }
  void DragDrop(TObject* source, int, int) override { dropped = source; }
};

class TDragSource : public TcxControl {
  CLASS(TDragSource, TcxControl)
 public:
  bool refuses = false;

 protected:
  bool AcceptStartDrag(TDragObject*) override { return !refuses; }
  // Of interest to a form designer only.
  bool AllowAutoDragAt(int, int, TShiftState) override { return false; }
  bool HasDragImages() override { return true; }
  TSize GetDragImagesSize() override { return {40, 20}; }
  void DrawDragImage(TcxCanvas* canvas, const TRect& rect) override {
    canvas->FillRectWithColor(rect, clWhite);
    canvas->FillRectWithColor({10, 5, 30, 15}, clRed);
  }
};

class DragTest : public ControlFixture {
 protected:
  void SetUp() override {
    ControlFixture::SetUp();
    target = Show<TDropTarget>();
    source = New<TDragSource>(form);
    source->SetBounds(20, 20, 50, 50);
    source->SetParent(form);
    source->BringToFront();
    source->SetDragMode(dmAutomatic);
  }
  void DragBy(int distance) {
    const TPoint start = Middle(source);
    display().MoveMouse(start);
    display().PressButton();
    display().MoveMouse({start.X + 20, start.Y});
    display().MoveMouse({start.X + distance, start.Y});
    Application()->ProcessMessages();
  }
  TDropTarget* target = nullptr;
  TDragSource* source = nullptr;
};

TEST_F(DragTest, AControlIsDraggedOntoAnother) {
  DragBy(150);
  EXPECT_TRUE(source->Dragging());
  const TPoint mouse = Mouse.CursorPos();
  // Its picture follows the mouse and shows what lies below.
  const std::uint32_t red = display().PixelAt({mouse.X + 20, mouse.Y + 10});
  EXPECT_GT(red >> 16 & 255, (red >> 8 & 255) + 100);
  const DeviceCursor usual = display().CursorAt(mouse);
  display().HoldKeys({.control = true});
  display().PressKey(VK_CONTROL);
  Application()->ProcessMessages();
  EXPECT_NE(display().CursorAt(mouse), usual);
  display().ReleaseButton();
  Application()->ProcessMessages();
  EXPECT_EQ(target->dropped, source);
  EXPECT_NE(display().PixelAt({mouse.X + 20, mouse.Y + 10}), red);
}

TEST_F(DragTest, EscEndsIt) {
  target->SetFocus();
  DragBy(150);
  display().TypeKey(VK_ESCAPE);
  Application()->ProcessMessages();
  EXPECT_FALSE(source->Dragging());
  display().ReleaseButton();
  Application()->ProcessMessages();
  EXPECT_EQ(target->dropped, nullptr);
}

TEST_F(DragTest, TheControlMayRefuse) {
  source->refuses = true;
  DragBy(150);
  EXPECT_FALSE(source->Dragging());
  EXPECT_EQ(GetCapture(), HWND());
}

}  // namespace
