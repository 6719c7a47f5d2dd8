#include "ControlsTest.h"
#include "FoundationTest.h"
#include "Guards.h"
#include "Input.h"
#include "Published.h"
#include "ReferencePicture.h"
#include "TBitmap.h"
#include "THintWindow.h"
#include "TImageList.h"
#include "TRecordsControl.h"
#include "UiControlUnits.h"

namespace {

class THandler : public TObject {
  CLASS(THandler, TObject)
 public:
  std::function<void()> act;
  int calls = 0;
  void Click(TObject*) {
    ++calls;
    if (act) act();
  }
  void ButtonClick(TObject*, int, bool& done) {
    done = true;
    Click(nullptr);
  }
};

class NavigatorTest : public FoundationTest<ControlsTest> {
 protected:
  void SetUp() override {
    FoundationTest::SetUp();
    controls_.emplace(UiControlUnits());
    form = MakeForm(460, 220);
    form->Font()->SetName("Calibri");
    form->Font()->SetHeight(-13);
    host = New<TRecordsControl>(form);
    host->LookAndFeel()->SetNativeStyle(true);
    host->SetBounds(10, 10, 440, 200);
    host->SetParent(form);
    Application()->ProcessMessages();
  }
  void TearDown() override {
    Application()->DestroyComponents();
    controls_.reset();
    FoundationTest::TearDown();
  }

  void ClickButton(TcxNavigatorButtonIndex button) {
    ClickAt(host->ButtonPoint(button));
    display().Advance(1000);
  }
  void Wait(int milliseconds) {
    for (int passed = 0; passed < milliseconds; passed += 10) {
      display().Advance(10);
      Application()->ProcessMessages();
    }
  }
  std::string EnabledOnes() {
    std::string result;
    for (int i = 0; i < kNavigatorButtonCount; ++i)
      result += host->buttons->Button(i)->IsEffectivelyEnabled() ? '1' : '0';
    return result;
  }
  std::optional<UnitRun> controls_;
  TForm* form = nullptr;
  TRecordsControl* host = nullptr;
};

TEST_F(NavigatorTest, MovesThroughTheRecords) {
  ClickButton(nbNext);
  ClickButton(nbNextPage);
  EXPECT_EQ(host->current, 5);
  ClickButton(nbLast);
  EXPECT_EQ(host->current, 7);
  host->actions.clear();
  ClickButton(nbNext);
  EXPECT_TRUE(host->actions.empty()) << "there is none";
  ClickButton(nbSaveBookmark);
  ClickButton(nbFirst);
  ClickButton(nbGotoBookmark);
  EXPECT_EQ(host->current, 7);
  ClickButton(nbEdit);
  EXPECT_TRUE(host->isEditing);
  ClickButton(nbPost);
  EXPECT_EQ(host->records.back(), "Turksat 42E *");
}

TEST_F(NavigatorTest, WhatIsPossibleIsEnabled) {
  EXPECT_EQ(EnabledOnes(), "0001111111001101");
  host->current = 7;
  host->isEditing = true;
  host->bookmark = 1;
  EXPECT_EQ(EnabledOnes(), "1110001110111111");
  host->buttons->Button(nbFirst)->SetEnabled(false);
  EXPECT_EQ(EnabledOnes(), "0110001110111111");
  host->isActive = false;
  EXPECT_EQ(EnabledOnes(), "0000000000000001");
  host->SetEnabled(false);
  EXPECT_EQ(EnabledOnes(), "0000000000000000");
  host->SetEnabled(true);
  host->buttons->OnGetNavigatorTarget = {};
  EXPECT_EQ(EnabledOnes(), "0000000000000000");
}

TEST_F(NavigatorTest, AHeldButtonGoesOnWhileTheMouseIsOnIt) {
  display().MoveMouse(host->ButtonPoint(nbNext));
  display().PressButton();
  Application()->ProcessMessages();
  Wait(390);
  EXPECT_EQ(host->current, 0);
  Wait(220);
  EXPECT_EQ(host->current, 3);
  display().MoveMouse(host->ButtonPoint(nbFilter));
  Wait(300);
  EXPECT_EQ(host->current, 3);
  display().MoveMouse(host->ButtonPoint(nbNext));
  Wait(100);
  EXPECT_EQ(host->current, 4);
  display().ReleaseButton();
  Application()->ProcessMessages();
  EXPECT_EQ(host->current, 5);
  Wait(500);
  EXPECT_EQ(host->current, 5);

  display().MoveMouse(host->ButtonPoint(nbFirst));
  display().PressButton();
  Wait(1000);
  EXPECT_EQ(host->actions.size(), 5u) << "only two repeat";
  display().ReleaseButton();
  Application()->ProcessMessages();
  EXPECT_EQ(host->current, 0);
}

TEST_F(NavigatorTest, AHeldButtonWaitsForItsClickToEnd) {
  const auto handler = MakeOwned<THandler>();
  host->buttons->Button(nbNext)->SetOnClick(TNotifyEvent::Of<&THandler::Click>(handler.get()));
  int running = 0;
  handler->act = [&] {
    const ScopedCount inside(running);
    EXPECT_EQ(running, 1);
    if (running > 1) return;
    display().Advance(500);
    Application()->ProcessMessages();
  };
  display().MoveMouse(host->ButtonPoint(nbNext));
  display().PressButton();
  Wait(1000);
  EXPECT_GT(handler->calls, 1);
  display().ReleaseButton();
  Application()->ProcessMessages();
}

TEST_F(NavigatorTest, DeletingAsksFirst) {
  const auto answer = [&](int key) {
    display().WhenIdle([&, key] { display().TypeKey(key); });
    ClickButton(nbDelete);
    return host->records.size();
  };
  EXPECT_EQ(answer(VK_ESCAPE), 8u);
  EXPECT_EQ(answer(VK_RETURN), 7u);
  host->buttons->SetConfirmDelete(false);
  ClickButton(nbDelete);
  EXPECT_EQ(host->records.size(), 6u);
  // The records or the control may go while the question is open.
  host->buttons->SetConfirmDelete(true);
  host->actions.clear();
  display().WhenIdle([&] {
    host->records.clear();
    display().TypeKey(VK_RETURN);
  });
  ClickButton(nbDelete);
  EXPECT_TRUE(host->actions.empty());
  host->records.resize(3);
  host->MoveTo(0);
  Application()->ProcessMessages();
  display().WhenIdle([&] {
    Free(host);
    display().TypeKey(VK_RETURN);
  });
  ClickButton(nbDelete);
  EXPECT_EQ(host, nullptr);
}

// Knows what the hint says that shows.
class TNotedHint : public THintWindow {
  CLASS(TNotedHint, THintWindow)
 public:
  static inline std::string shown;
  void ActivateHint(const TRect& rect, const std::string& hint) override {
    shown = hint;
    Inherited::ActivateHint(rect, hint);
  }

 protected:
  void Destroy() override {
    shown.clear();
  }
};

TEST_F(NavigatorTest, HintsComeAfterAWhileAndThenFollowTheMouse) {
  const ScopedValue noted(HintWindowClass, TNotedHint::Class());
  const std::string& hint = TNotedHint::shown;
  host->buttons->Button(nbNext)->SetHint("One on|and more");
  display().MoveMouse(host->ButtonPoint(nbFirst));
  Wait(490);
  EXPECT_EQ(hint, "");
  Wait(20);
  EXPECT_EQ(hint, "First record");
  display().MoveMouse(host->ButtonPoint(nbNext));
  Wait(10);
  EXPECT_EQ(hint, "One on");
  display().PressButton();
  Application()->ProcessMessages();
  EXPECT_EQ(hint, "");
  display().ReleaseButton();
  Wait(600);
  EXPECT_EQ(hint, "One on");
  display().MoveMouse(form->ClientToScreen({2, 2}));
  Wait(10);
  EXPECT_EQ(hint, "");

  // One over whose button the mouse rests, while somebody types, goes by itself.
  display().MoveMouse(host->ButtonPoint(nbFirst));
  Wait(600);
  EXPECT_EQ(hint, "First record");
  Wait(Application()->HintHidePause());
  EXPECT_EQ(hint, "");
  Wait(10000);
  EXPECT_EQ(hint, "");
}

TEST_F(NavigatorTest, TheRoomIsShared) {
  host->showsPanel = false;
  for (int i = 0; i < kNavigatorButtonCount; ++i) host->buttons->Button(i)->SetVisible(i < 3);
  int width = 0, height = 0;
  host->navigator->Calculate(width, height, true);
  const int needed = width;
  EXPECT_GT(height, 11);
  width += 10;
  host->navigator->Calculate(width, height, true);
  EXPECT_EQ(width, needed + 9);
  for (int i = 0; i < 3; ++i) host->buttons->Button(i)->SetVisible(false);
  width = 100;
  host->navigator->Calculate(width, height, false);
  EXPECT_EQ(width, 0);
  Picture(form);
}

TEST_F(NavigatorTest, ThePanelBetweenTheButtonsCanBeClicked) {
  TPoint place = host->ButtonPoint(nbNext);
  ClickAt({place.X - 20, place.Y});
  EXPECT_EQ(host->panelClicks, 1);
  EXPECT_TRUE(host->actions.empty());
}

TEST_F(NavigatorTest, HandlersReplaceWhatAButtonDoes) {
  const auto handler = MakeOwned<THandler>();
  host->buttons->SetOnButtonClick(
      TcxNavigatorButtonClickEvent::Of<&THandler::ButtonClick>(handler.get()));
  ClickButton(nbNext);
  host->buttons->Button(nbNext)->SetOnClick(TNotifyEvent::Of<&THandler::Click>(handler.get()));
  ClickButton(nbNext);
  EXPECT_EQ(handler->calls, 2);
  EXPECT_EQ(host->current, 0);

  // One that fails ends the repeated press.
  expectErrors = true;
  handler->act = [] { throw Exception("No"); };
  display().MoveMouse(host->ButtonPoint(nbNext));
  display().PressButton();
  Wait(1000);
  EXPECT_EQ(errors.size(), 1u);
  display().ReleaseButton();
  handler->act = [&] { Free(host); };
  ClickButton(nbNext);
  EXPECT_EQ(host, nullptr);
}

TEST_F(NavigatorTest, FormsStoreWhatWasSet) {
  host->SetName("Host");
  const auto stored = [&](TcxNavigatorButtonIndex index) {
    const Published* visible = FindProperty(TcxNavigatorButton::Class(), "Visible");
    return visible->storedTest(*host->buttons->Button(index));
  };
  host->buttons->Button(nbFirst)->SetVisible(true);
  EXPECT_TRUE(stored(nbFirst));
  EXPECT_FALSE(stored(nbAppend));
  const auto copy = MakeOwned<TcxNavigatorControlButtons>(static_cast<IcxNavigatorOwner*>(host));
  host->buttons->Button(nbAppend)->SetVisible(true);
  copy->Assign(host->buttons);
  EXPECT_TRUE(copy->Button(nbAppend)->Visible());
}

TEST_F(NavigatorTest, PicturesThatAreFreedAreSeenNoMore) {
  host->buttons->Button(nbNext)->SetImageIndex(0);
  Application()->ProcessMessages();
  const PixelImage before = display().Screen();
  const auto picture = MakeOwned<TBitmap>();
  picture->SetSize(12, 11);
  auto* images = New<TImageList>(&TImageList::CreateSize, 12, 11);
  images->Add(picture.get(), nullptr);
  host->buttons->SetImages(images);
  Application()->ProcessMessages();
  EXPECT_NE(display().Screen().pixels, before.pixels);
  Free(images);
  Application()->ProcessMessages();
  EXPECT_EQ(display().Screen().pixels, before.pixels);
}

TEST_F(NavigatorTest, LooksAtHomeInEveryLook) {
  form->SetClientHeight(5 * 40 + 10);
  TRecordsControl* last = nullptr;
  for (int look = 0; look < 5; ++look) {
    auto* control = last = look == 0 ? host : New<TRecordsControl>(form);
    control->SetBounds(10, 10 + 40 * look, 440, 30);
    control->SetParent(form);
    control->LookAndFeel()->SetNativeStyle(look == 4);
    if (look < 4) control->LookAndFeel()->SetKind(static_cast<TcxLookAndFeelKind>(look));
    control->MoveTo(3);
    control->records.clear();
    control->records.resize(8);
  }
  Application()->ProcessMessages();
  display().MoveMouse(last->ButtonPoint(nbNext));
  EXPECT_TRUE(MatchesPicture(Picture(form), "ui/controls/navigator/looks.png"));
}

}  // namespace
