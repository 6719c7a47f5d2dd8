#include "ButtonFixture.h"
#include "Input.h"
#include "PopupMenus.h"
#include "TAction.h"
#include "TBitmap.h"
#include "TCustomEdit.h"
#include "TImageList.h"
#include "TMenuItem.h"

namespace {

class ButtonTest : public ButtonFixture {
 protected:
  TcxButton* MakeGrouped(const char* caption, int left, int group, bool allowAllUp) {
    TcxButton* button = Make(caption, left);
    button->SetAllowAllUp(allowAllUp);
    button->SetGroupIndex(group);
    return button;
  }
};

TEST_F(ButtonTest, AGroupHasOneButtonDownAtMost) {
  int group = 0;
  for (const bool canBeFocused : {true, false})
    for (const bool allowAllUp : {false, true}) {
      TcxButton* a = MakeGrouped("A", 10, ++group, allowAllUp);
      TcxButton* b = MakeGrouped("B", 100, group, allowAllUp);
      a->SetCanBeFocused(canBeFocused);
      EXPECT_EQ(b->CanBeFocused(), canBeFocused) << "shared";
      Click(a);
      EXPECT_TRUE(a->Down());
      Click(b);
      EXPECT_FALSE(a->Down());
      EXPECT_TRUE(b->Down());
      display().Advance(1000);
      Click(b);
      EXPECT_EQ(b->Down(), !allowAllUp);
      a->SetDown(true);
      EXPECT_FALSE(b->Down()) << "also from code";
      EXPECT_EQ(std::exchange(handlers->Calls, 0), 3);
      a->Hide();
      b->Hide();
    }
}

TEST_F(ButtonTest, OnlyGroupedButtonsStayDownAndNotByTheirLetter) {
  TcxButton* single = Make("Single");
  Click(single);
  EXPECT_FALSE(single->Down());
  TcxButton* pen = MakeGrouped("&Pen", 100, 3, true);
  pen->SetCanBeFocused(false);
  Press("<%P>");
  EXPECT_FALSE(pen->Down());
  EXPECT_EQ(handlers->Calls, 2) << "the letter works without the focus";
  pen->SetDefault(true);
  pen->SetCancel(true);
  Press("<enter><esc>");
  EXPECT_EQ(handlers->Calls, 4) << "and so do Enter and Esc";
}

// There is no time between what is typed and the letter.
TEST_F(ButtonTest, ItsLetterAsksTheActionFirst) {
  struct Gate : TObject {
    TEdit* field = nullptr;
    void Update(TObject* action) {
      static_cast<TAction*>(action)->SetEnabled(!field->Text().empty());
    }
  };
  const auto gate = MakeOwned<Gate>();
  gate->field = New<TEdit>(form);
  gate->field->SetBounds(10, 50, 100, 25);
  gate->field->SetParent(form);
  auto* action = New<TAction>(form);
  action->SetCaption("&Pen");
  action->OnUpdate = TNotifyEvent::Of<&Gate::Update>(gate.get());
  TcxButton* pen = MakeGrouped("", 100, 3, true);
  pen->SetAction(action);
  pen->OnClick = TNotifyEvent::Of<&THandlers::Notify>(handlers);
  const auto clicksBy = [&](const char* keys) {
    gate->field->SetFocus();
    Application()->ProcessMessages();
    Press(keys);
    return std::exchange(handlers->Calls, 0);
  };
  EXPECT_EQ(clicksBy("4<%p>"), 1);
  EXPECT_FALSE(pen->Down());
  EXPECT_EQ(clicksBy("<back><%p>"), 0);
}

// Who has clicked on a button scans on: the code was meant for a field.
TEST_F(ButtonTest, AScannedCodePressesNoButtonThatHasTheKeyboard) {
  auto* field = New<TEdit>(form);
  field->SetBounds(10, 50, 100, 25);
  field->SetParent(form);
  auto* plain = New<TButton>(form);
  plain->SetBounds(100, 10, 80, 25);
  plain->SetParent(form);
  plain->OnClick = TNotifyEvent::Of<&THandlers::Notify>(handlers);
  for (TButton* button : {plain, static_cast<TButton*>(Make("OK"))}) {
    const auto clicksBy = [&](TWinControl* focused, const char16_t* code) {
      focused->SetFocus();
      display().Scan(code);
      Application()->ProcessMessages();
      return std::exchange(handlers->Calls, 0);
    };
    EXPECT_EQ(clicksBy(button, u"40 17"), 0) << button->ClassName();
    Press("<enter> ");
    EXPECT_EQ(std::exchange(handlers->Calls, 0), 2) << "hands do";
    button->SetDefault(true);
    EXPECT_EQ(clicksBy(button, u"4017"), 0);
    EXPECT_EQ(clicksBy(field, u"4017"), 1) << "it waits for what fields get";
    button->SetDefault(false);
    button->SetTabOrder(1);
    EXPECT_EQ(clicksBy(field, u"4017\t"), 1) << "the scanner leads there";
  }
}

TEST_F(ButtonTest, ASpeedButtonClicksWhereItWasPressedAndLeavesTheFocus) {
  TcxButton* field = Make("Field", 200);
  field->SetFocus();
  TcxButton* button = Make("Speed");
  button->SetCanBeFocused(false);
  const auto press = [&](TPoint release) {
    display().MoveMouse(Middle(button));
    display().PressButton();
    Application()->ProcessMessages();
    display().MoveMouse(release);
    display().ReleaseButton();
    Application()->ProcessMessages();
    return std::exchange(handlers->Calls, 0);
  };
  EXPECT_EQ(press(Middle(button)), 1);
  EXPECT_EQ(press({5, 5}), 0);
  display().MoveMouse(Middle(button));
  Application()->ProcessMessages();
  button->SetEnabled(false);
  button->SetEnabled(true);
  display().PressButton();
  display().ReleaseButton();
  Application()->ProcessMessages();
  EXPECT_EQ(handlers->Calls, 1) << "it was enabled below the mouse";
  EXPECT_TRUE(field->Focused());
  EXPECT_FALSE(button->MouseCapture());
}

// A window that opens meanwhile, or a handler that disables the button, ends the press.
TEST_F(ButtonTest, APressThatIsCutOffLeavesNothingPressed) {
  for (const bool canBeFocused : {true, false})
    for (const bool disable : {true, false}) {
      TcxButton* button = Make("Press");
      button->SetCanBeFocused(canBeFocused);
      const PixelImage calm = Picture(form);
      display().MoveMouse(Middle(button));
      display().PressButton();
      Application()->ProcessMessages();
      if (disable)
        button->SetEnabled(false);
      else
        ReleaseCapture();
      display().ReleaseButton();
      Application()->ProcessMessages();
      EXPECT_EQ(std::exchange(handlers->Calls, 0), 0);
      button->SetEnabled(true);
      display().MoveMouse({5, 5});
      display().Advance(50);
      Application()->ProcessMessages();
      EXPECT_TRUE(canBeFocused || Picture(form).pixels == calm.pixels);
      EXPECT_FALSE(button->IsPressed());
      EXPECT_FALSE(button->MouseCapture());
      Free(button);
    }
}

TEST_F(ButtonTest, HasItsActionsPictureAndCheck) {
  auto* images = New<TImageList>(form);
  const auto bitmap = MakeOwned<TBitmap>();
  bitmap->SetSize(16, 16);
  bitmap->Canvas()->SetPixels(8, 8, clRed);
  images->Add(bitmap.get(), nullptr);
  auto* list = New<TActionList>(form);
  list->SetImages(images);
  auto* action = New<TAction>(form);
  action->SetActionList(list);
  TcxButton* button = MakeGrouped("Act", 10, 1, true);
  TcxButton* other = MakeGrouped("Other", 100, 1, true);
  const PixelImage bare = Picture(form);
  button->SetAction(action);
  button->SetCaption("Act");
  EXPECT_EQ(Picture(form).pixels, bare.pixels);
  action->SetImageIndex(0);
  EXPECT_NE(Picture(form).pixels, bare.pixels);
  Free(images);
  EXPECT_EQ(Picture(form).pixels, bare.pixels);

  action->SetChecked(true);
  EXPECT_TRUE(button->Down());
  other->SetDown(true);
  EXPECT_FALSE(button->Down());
  EXPECT_FALSE(action->Checked());
}

// --- Menus ---

class DropDownTest : public ButtonTest {
 protected:
  void SetUp() override {
    ButtonTest::SetUp();
    button = Make("Save");
    button->SetKind(cxbkDropDownButton);
    button->SetDropDownMenu(MakeMenu());
    button->OnDropDownMenuPopup =
        TcxButtonDropDownMenuPopupEvent::Of<&THandlers::DropDown>(handlers);
    button->OnClick = {};
  }
  // The menu has opened, and this closes it.
  void WhenOpen(std::function<void()> close) {
    display().WhenIdle([this, close] {
      ++opened;
      close();
    });
  }
  void Escape() { display().TypeKey(VK_ESCAPE); }

  TcxButton* button = nullptr;
  int opened = 0;
};

TEST_F(DropDownTest, TheClickThatClosesTheMenuDoesNotOpenItAgain) {
  for (const TcxButtonKind kind : {cxbkDropDownButton, cxbkDropDown})
    for (const bool canBeFocused : {true, false}) {
      button->SetKind(kind);
      button->SetCanBeFocused(canBeFocused);
      const TPoint arrow = button->ClientToScreen({74, 12});
      opened = 0;
      WhenOpen([&] { display().Click(arrow); });
      display().Click(arrow);
      Application()->ProcessMessages();
      EXPECT_EQ(opened, 1);
      EXPECT_EQ(std::exchange(handlers->Calls, 0), 1) << kind << canBeFocused;

      display().Advance(1000);
      WhenOpen([&] { Escape(); });
      display().Click(arrow);
      Application()->ProcessMessages();
      EXPECT_EQ(opened, 2) << "but the next one does";
      handlers->Calls = 0;
      display().Advance(1000);
    }
}

TEST_F(DropDownTest, OnlyTheMainPartClicks) {
  button->OnClick = TNotifyEvent::Of<&THandlers::Notify>(handlers);
  button->OnDropDownMenuPopup = {};
  WhenOpen([&] { Escape(); });
  ClickAt(button, 74, 12);
  EXPECT_EQ(handlers->Calls, 0);
  ClickAt(button, 20, 12);
  EXPECT_EQ(handlers->Calls, 1);
  EXPECT_EQ(opened, 1);
}

TEST_F(DropDownTest, OpensByKeys) {
  button->SetFocus();
  for (const char* keys : {"<+down>", "<%up>"}) {
    WhenOpen([&] { Escape(); });
    Press(keys);
  }
  EXPECT_EQ(opened, 2);
  EXPECT_TRUE(button->Focused());
}

TEST_F(DropDownTest, AMenuWithoutRoomBelowOpensAbove) {
  button->SetTop(150);
  const auto opensAt = [&](int y) {
    bool opens = false;
    WhenOpen([&] {
      opens = !Is<TForm>(FindControl(WindowFromPoint(button->ClientToScreen({4, y}))));
      Escape();
    });
    ClickAt(button, 74, 12);
    display().Advance(1000);
    return opens;
  };
  EXPECT_TRUE(opensAt(button->Height() + 2));
  form->SetTop(920 - 185 - (form->Height() - form->ClientHeight()));
  EXPECT_TRUE(opensAt(-4));
}

TEST_F(DropDownTest, TheHandlerMayReplaceTheMenuOrShowSomethingItself) {
  handlers->Replace = [](TPopupMenu*&, bool& handled) { handled = true; };
  ClickAt(button, 74, 12);
  TPopupMenu* other = MakeMenu();
  button->SetDropDownMenu(nullptr);
  display().Advance(1000);
  handlers->Replace = [&](TPopupMenu*& menu, bool&) { menu = other; };
  WhenOpen([&] {
    EXPECT_EQ(other->PopupComponent(), button);
    Escape();
  });
  ClickAt(button, 74, 12);
  EXPECT_EQ(opened, 1);
}

TEST_F(DropDownTest, AMenuThatFailsToOpenCanBeTriedAgain) {
  expectErrors = true;
  TPopupMenu* menu = button->DropDownMenu();
  menu->OnPopup = TNotifyEvent::Of<&THandlers::Notify>(handlers);
  button->OnDropDownMenuPopup = {};
  button->SetPopupAlignment(paRight);
  handlers->Act = [] { throw Exception("No menu today"); };
  ClickAt(button, 74, 12);
  EXPECT_EQ(errors.size(), 1u);
  EXPECT_EQ(menu->Alignment(), paLeft);
  handlers->Act = [] {};
  display().Advance(1000);
  WhenOpen([&] { Escape(); });
  ClickAt(button, 74, 12);
  EXPECT_EQ(opened, 1);
}

TEST_F(DropDownTest, EverythingMayGoWhileTheMenuIsOpen) {
  WhenOpen([&] {
    TPopupMenu* menu = button->DropDownMenu();
    Free(menu);
  });
  ClickAt(button, 74, 12);
  EXPECT_EQ(button->DropDownMenu(), nullptr);
  button->SetDropDownMenu(MakeMenu());
  display().Advance(1000);
  WhenOpen([&] {
    button->SetKind(cxbkStandard);
    button->SetKind(cxbkDropDownButton);
    Escape();
  });
  ClickAt(button, 74, 12);
  display().Advance(1000);
  WhenOpen([&] { Free(form); });
  ClickAt(button, 74, 12);
  EXPECT_EQ(opened, 3);
}

class TOtherMenu : public TComponent, public virtual IcxPopupMenuComponent {
  CLASS(TOtherMenu, TComponent)
 public:
  bool IsShortCutKey(TMessage& message) override { return message.WParam == VK_F5; }
  void PopupAt(int x, int y) override { place = {x, y}; }
  TPoint place;
};

TEST_F(ButtonTest, TheContextMenuMayBeOfAnotherKind) {
  TcxButton* button = Make("Menu");
  button->SetPopupMenu(button);
  EXPECT_EQ(button->PopupMenu(), nullptr);
  auto* menu = New<TOtherMenu>(form);
  button->SetPopupMenu(menu);
  Click(button, 2);
  EXPECT_EQ(menu->place, Middle(button));
  Free(menu);
  EXPECT_EQ(button->PopupMenu(), nullptr);
}

TEST_F(ButtonTest, APressThatIsBrokenOffLetsTheMouseGo) {
  TcxButton* button = Make("A");
  Make("B", 100);
  button->SetFocus();
  const auto press = [&] {
    display().MoveMouse(button->ClientToScreen({20, 10}));
    display().PressButton();
    Application()->ProcessMessages();
    EXPECT_TRUE(button->MouseCapture());
  };
  press();
  Press("<tab>");
  EXPECT_FALSE(button->MouseCapture()) << "the focus has gone";
  display().ReleaseButton();
  Application()->ProcessMessages();
  display().Advance(1000);

  button->SetCanBeFocused(false);
  press();
  button->SetCanBeFocused(true);
  display().ReleaseButton();
  Application()->ProcessMessages();
  EXPECT_FALSE(button->MouseCapture()) << "it is another kind now";
}

TEST_F(ButtonTest, AHandlerMayEnableItAgainWhileItIsDisabled) {
  TcxButton* button = Make("A");
  button->SetCanBeFocused(false);
  button->OnMouseUp = TMouseEvent::Of<&THandlers::Mouse>(handlers);
  handlers->Act = [&] { button->SetEnabled(true); };
  display().MoveMouse(button->ClientToScreen({20, 10}));
  display().PressButton();
  Application()->ProcessMessages();
  button->SetEnabled(false);
  display().ReleaseButton();
  Application()->ProcessMessages();
  ASSERT_TRUE(button->Enabled());
  button->OnMouseUp = {};
  display().Advance(1000);
  handlers->Calls = 0;
  Click(button);
  EXPECT_EQ(handlers->Calls, 1);
}

}  // namespace
