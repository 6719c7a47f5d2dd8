#include "ControlFixture.h"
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

TEST_F(OwnDragTest, TheControlMayGoMeanwhile) {
  MoveBy(20);
  Free(control);
  display().ReleaseButton();
  Application()->ProcessMessages();
  EXPECT_EQ(Screen()->Cursor(), crDefault);
}

// --- From one control to another ---

class TDropTarget : public TcxControl {
  CLASS(TDropTarget, TcxControl)
 public:
  TObject* dropped = nullptr;
  void DragOver(TObject* source, int x, int y, TDragState state, bool& accept) override {
    Inherited::DragOver(source, x, y, state, accept);
    accept = true;
  }
  void DragDrop(TObject* source, int, int) override { dropped = source; }
};

TEST_F(ControlFixture, AControlIsDraggedOntoAnother) {
  auto* target = Show<TDropTarget>();
  auto* source = New<TDropTarget>(form);
  source->SetBounds(20, 20, 50, 50);
  source->SetParent(form);
  source->BringToFront();
  source->SetDragMode(dmAutomatic);
  display().HoldKeys({.control = true});
  const TPoint start = Middle(source);
  display().MoveMouse(start);
  display().PressButton();
  display().MoveMouse({start.X + 20, start.Y});
  display().MoveMouse({start.X + 100, start.Y});
  Application()->ProcessMessages();
  EXPECT_TRUE(source->Dragging());
  EXPECT_NE(CurrentDragObject(), nullptr);
  display().ReleaseButton();
  Application()->ProcessMessages();
  EXPECT_EQ(target->dropped, source);
  EXPECT_EQ(CurrentDragObject(), nullptr);
}

}  // namespace
