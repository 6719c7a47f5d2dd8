#include "BitmapDC.h"
#include "Bitmaps.h"
#include "ControlsTest.h"
#include "Input.h"
#include "TBitmap.h"
#include "TButton.h"
#include "TCanvas.h"
#include "TCheckBox.h"
#include "TGroupBox.h"
#include "TImage.h"
#include "TLabel.h"
#include "TListBox.h"
#include "TMemo.h"
#include "TPanel.h"
#include "TScrollBox.h"
#include "TStrings.h"

namespace {

class EventLog : public TObject {
  CLASS(EventLog, TObject)
 public:
  std::string text;
  void Add(const std::string& what, TObject* sender) {
    if (!text.empty()) text += ' ';
    text += what + static_cast<TComponent*>(sender)->Name();
  }
  void Enter(TObject* sender) { Add("+", sender); }
  void Exit(TObject* sender) { Add("-", sender); }
  void Click(TObject* sender) { Add("!", sender); }
  void Down(TObject* sender, std::uint16_t& key, TShiftState) {
    Add("key", sender);
    if (key == VK_F2) key = 0;
  }
  // A toolbar that gives way to a smaller one when there is little room.
  TControl* wide = nullptr;
  TControl* narrow = nullptr;
  int resized = 0;
  void SwapBars(TObject* sender) {
    const bool hasRoom = static_cast<TControl*>(sender)->Width() > 300;
    wide->SetVisible(hasRoom);
    narrow->SetVisible(!hasRoom);
    ++resized;
  }
  void Over(TObject* sender, TObject*, int, int, TDragState state, bool& accept) {
    constexpr const char* names[] = {"enter", "leave", "move"};
    if (state != dsDragMove) Add(names[state], sender);
    accept = Is<TPanel>(sender);
  }
  void Drop(TObject* sender, TObject*, int, int) { Add("drop", sender); }
  void End(TObject* sender, TObject* target, int, int) { Add(target ? "end" : "cancel", sender); }
  bool zooms = false;
  void Wheel(TObject* sender, TShiftState, int, TPoint, bool& handled) {
    Add("wheel", sender);
    handled = zooms;
  }
  std::string Take() { return std::exchange(text, {}); }
};

class CoreTest : public ControlsTest {
 protected:
  void SetUp() override {
    ControlsTest::SetUp();
    form = MakeForm(400, 300);
    form->SetName("F");
    log = MakeOwned<EventLog>();
  }
  template <class T>
  T* Make(const std::string& name, const TRect& bounds, TWinControl* parent = nullptr) {
    auto* control = New<T>(form);
    control->SetName(name);
    control->SetBoundsRect(bounds);
    control->SetParent(parent ? parent : form);
    if constexpr (std::is_base_of_v<TWinControl, T>) {
      control->OnEnter = TNotifyEvent::Of<&EventLog::Enter>(log.get());
      control->OnExit = TNotifyEvent::Of<&EventLog::Exit>(log.get());
      control->OnKeyDown = TKeyEvent::Of<&EventLog::Down>(log.get());
    }
    return control;
  }
  TForm* form = nullptr;
  Owned<EventLog> log;
};

TEST_F(CoreTest, TheFocusLeavesAndEntersBelowTheCommonParent) {
  auto* outer = Make<TPanel>("O", {0, 0, 400, 200});
  auto* left = Make<TPanel>("L", {0, 0, 200, 200}, outer);
  auto* right = Make<TPanel>("R", {200, 0, 400, 200}, outer);
  auto* a = Make<TButton>("A", {10, 10, 80, 35}, left);
  auto* b = Make<TButton>("B", {10, 10, 80, 35}, right);
  a->SetFocus();
  log->Take();
  b->SetFocus();
  EXPECT_EQ(log->Take(), "-A -L +R +B");
  // One that can no longer have the focus loses it.
  right->SetEnabled(false);
  EXPECT_FALSE(b->Focused());
  EXPECT_NE(form->ActiveControl(), b);
  expectErrors = true;
  EXPECT_THROW(b->SetFocus(), EInvalidOperation);
}

TEST_F(CoreTest, TheFormSeesKeysFirstIfItWants) {
  auto* button = Make<TButton>("B", {10, 10, 80, 35});
  form->OnKeyDown = TKeyEvent::Of<&EventLog::Down>(log.get());
  button->SetFocus();
  log->Take();
  display().TypeKey(VK_F3);
  Application()->ProcessMessages();
  EXPECT_EQ(log->Take(), "keyB");
  form->SetKeyPreview(true);
  display().TypeKey(VK_F3);
  display().TypeKey(VK_F2);
  Application()->ProcessMessages();
  EXPECT_EQ(log->Take(), "keyF keyB keyF");
}

TEST_F(CoreTest, DraggingTellsEveryControlOnItsWay) {
  auto* source = Make<TLabel>("S", {10, 10, 80, 35});
  auto* panel = Make<TPanel>("P", {100, 10, 200, 60});
  auto* other = Make<TButton>("B", {100, 100, 200, 130});
  source->SetDragMode(dmAutomatic);
  source->OnEndDrag = TEndDragEvent::Of<&EventLog::End>(log.get());
  for (TControl* target : std::initializer_list<TControl*>{panel, other}) {
    target->OnDragOver = TDragOverEvent::Of<&EventLog::Over>(log.get());
    target->OnDragDrop = TDragDropEvent::Of<&EventLog::Drop>(log.get());
  }
  const auto drag = [&](TControl* target) {
    display().MoveMouse(Middle(source));
    display().PressButton();
    Application()->ProcessMessages();
    display().MoveMouse(Middle(panel));
    Application()->ProcessMessages();
    display().MoveMouse(Middle(target));
    Application()->ProcessMessages();
    display().ReleaseButton();
    Application()->ProcessMessages();
  };
  drag(panel);
  EXPECT_EQ(log->Take(), "enterP leaveP dropP endS");
  display().Advance(1000);
  drag(other);
  EXPECT_EQ(log->Take(), "enterP leaveP enterB leaveB cancelS");
  // The end comes in any case.
  display().Advance(1000);
  expectErrors = true;
  panel->OnDragDrop = {log.get(),
                       [](TObject*, TObject*, TObject*, int, int) { throw EConvertError("no"); }};
  drag(panel);
  EXPECT_EQ(log->Take(), "enterP leaveP endS");
  EXPECT_EQ(errors.size(), 1u);
}

TEST_F(CoreTest, WhatIsShownDuringTheLayoutFindsItsPlace) {
  log->wide = Make<TPanel>("Wide", {0, 0, 400, 50});
  log->narrow = Make<TPanel>("Narrow", {0, 0, 400, 20});
  auto* rest = Make<TPanel>("Rest", {0, 50, 400, 300});
  log->narrow->SetVisible(false);
  log->wide->SetAlign(alTop);
  log->narrow->SetAlign(alTop);
  rest->SetAlign(alClient);
  rest->OnResize = TNotifyEvent::Of<&EventLog::SwapBars>(log.get());
  form->SetClientWidth(200);
  EXPECT_EQ(log->narrow->BoundsRect(), (TRect{0, 0, 200, 20}));
  EXPECT_EQ(rest->BoundsRect(), (TRect{0, 20, 200, 300}));
  EXPECT_EQ(log->resized, 2);
  form->SetClientWidth(400);
  EXPECT_EQ(log->wide->BoundsRect(), (TRect{0, 0, 400, 50}));
  EXPECT_EQ(rest->BoundsRect(), (TRect{0, 50, 400, 300}));
}

// A picture may be made larger by it.
TEST_F(CoreTest, TheWheelIsHeardBeforeItScrolls) {
  auto* box = Make<TScrollBox>("Box", {0, 0, 200, 100});
  auto* picture = Make<TImage>("Picture", {0, 0, 300, 400}, box);
  for (TControl* control : std::initializer_list<TControl*>{box, picture})
    control->OnMouseWheel = TMouseWheelEvent::Of<&EventLog::Wheel>(log.get());
  for (const bool zooms : {true, false}) {
    log->zooms = zooms;
    display().MoveMouse(box->ClientToScreen({50, 50}));
    display().Wheel(-120);
    Application()->ProcessMessages();
    EXPECT_EQ(log->Take(), zooms ? "wheelPicture" : "wheelPicture wheelBox");
    EXPECT_EQ(box->Scrolled().Y > 0, !zooms);
  }
  log->zooms = true;
  box->OnMouseWheel = {};
  box->ScrollTo({});
  display().MoveMouse(box->ClientToScreen({box->ClientWidth() + 5, 50}));
  display().Wheel(-120);
  Application()->ProcessMessages();
  EXPECT_GT(box->Scrolled().Y, 0) << "on the scroll bar";
}

TEST_F(CoreTest, TheBorderHasTheColourToo) {
  auto* lamp = Make<TPanel>("Lamp", {10, 10, 110, 60});
  lamp->SetBorderWidth(5);
  Picture(form);
  lamp->SetColor(clRed);
  const PixelImage screen = Picture(form);
  EXPECT_EQ(screen.Row(12)[12], screen.Row(20)[20]);
}

// A control painted into a foreign context looks as on the screen, with frame and children, also
// before anybody has seen it.
TEST_F(CoreTest, ControlsArePrintedAsTheyLook) {
  auto* group = Make<TGroupBox>("G", {10, 10, 390, 290});
  group->SetCaption("Group");
  group->Hide();
  Make<TButton>("B", {20, 20, 120, 45}, group)->SetCaption("Button");
  Make<TLabel>("L", {20, 60, 120, 80}, group)->SetCaption("Label");
  Make<TCheckBox>("C", {20, 90, 120, 110}, group)->SetChecked(true);
  Make<TEdit>("E", {20, 120, 120, 141}, group)->SetText("Edit");
  auto* list = Make<TListBox>("I", {140, 20, 240, 120}, group);
  for (int i = 0; i < 20; ++i) list->Items()->Add("Item");
  auto* memo = Make<TMemo>("M", {140, 130, 340, 250}, group);
  memo->SetScrollBars(ssVertical);
  memo->SetText("A memo\r\nof\r\nlines");
  const auto print = [](TWinControl* control, int width, int height) {
    auto bitmap = MakeOwned<TBitmap>();
    bitmap->SetSize(width, height);
    control->PaintTo(bitmap->Canvas()->Handle(), 0, 0);
    return bitmap;
  };
  const auto unseen = print(group, group->Width(), group->Height());
  group->Show();
  const PixelImage screen = Picture(form);
  const auto expectSeen = [&](TBitmap* bitmap, int offset) {
    int wrong = 0;
    for (int y = 0; y < bitmap->Height(); ++y)
      for (int x = 0; x < bitmap->Width(); ++x)
        wrong += (bitmap->ScanLine(y)[x] ^ screen.Row(y + offset)[x + offset]) << 8 != 0;
    EXPECT_EQ(wrong, 0);
  };
  expectSeen(unseen.get(), 10);
  expectSeen(print(group, group->Width(), group->Height()).get(), 10);
  // Without the desktop's frame.
  expectSeen(print(form, form->ClientWidth(), form->ClientHeight()).get(), 0);
}

}  // namespace
