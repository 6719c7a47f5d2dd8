#include <functional>

#include "DesktopTest.h"
#include "Input.h"
#include "Messages.h"
#include "TestWindow.h"
#include "Text.h"

namespace {

class KeyboardTest : public DesktopTest {
 protected:
  void SetUp() override {
    DesktopTest::SetUp();
    form = MakeOwned<TestWindow>(TRect{0, 0, 200, 200}, RGB(0, 0, 0));
    ProcessMessages();
    form->onMessage = [this](TMessage& message) {
      if (message.Msg == WM_CHAR) typed += static_cast<char>(message.WParam);
      return false;
    };
  }
  void TearDown() override {
    form.reset();
    DesktopTest::TearDown();
  }
  std::string Typed() {
    ProcessMessages();
    return std::exchange(typed, {});
  }

  Owned<TestWindow> form;
  std::string typed;
};

TEST_F(KeyboardTest, KeysGiveTheirCharacters) {
  for (const int key : std::initializer_list<int>{'A', VK_RETURN, VK_TAB, VK_BACK, VK_ESCAPE,
                                                  VK_SPACE, VK_LEFT, VK_F2})
    display().TypeKey(key);
  EXPECT_EQ(Typed(), "a\r\t\b\x1B ");
  display().HoldKeys({.control = true});
  for (const int key : std::initializer_list<int>{'A', 'C', VK_RETURN, VK_LEFT, '1'})
    display().TypeKey(key);
  EXPECT_EQ(Typed(), "\x01\x03\n");
  display().HoldKeys({});
  display().TypeText(u"ğİ€ж");
  EXPECT_EQ(Typed(), Tr("ğİ€"));  // the code page lacks the last one
  EXPECT_EQ(display().Beeps(), 1);
}

// Its key is still down when a dialog has gone.
TEST_F(KeyboardTest, AHiddenWindowIsNotActivatedByItsKeys) {
  const auto dialog = MakeOwned<TestWindow>(TRect{50, 50, 100, 100}, RGB(0, 0, 0));
  ProcessMessages();
  ASSERT_EQ(GetActiveWindow(), dialog->window);
  display().TypeKey(VK_ESCAPE);
  dialog->onMessage = [&](TMessage& message) {
    if (message.Msg == WM_KEYDOWN) ShowWindow(*dialog, SW_HIDE);
    return false;
  };
  ProcessMessages();
  EXPECT_EQ(GetActiveWindow(), form->window);
  EXPECT_EQ(GetFocus(), form->window);
}

TEST_F(KeyboardTest, AProgramsOwnKeysAreTranslatedToo) {
  PostMessage(*form, WM_KEYDOWN, 'Q');
  PostMessage(*form, WM_KEYDOWN, VK_RETURN);
  EXPECT_EQ(Typed(), "q\r");
}

TEST_F(KeyboardTest, KeysWithAltAreSystemKeys) {
  form->name = "form";
  TakeLog();
  display().HoldKeys({.alt = true});
  display().TypeKey('X');
  display().HoldKeys({});
  ProcessMessages();
  EXPECT_EQ(TakeLog(), "form.SYSKEYDOWN");
  display().TypeKey(VK_F10);
  ProcessMessages();
  EXPECT_EQ(TakeLog(), "form.SYSKEYDOWN form.SYSCOMMAND");
}

// Shift and Alt together choose another layout.
TEST_F(KeyboardTest, OnlyAltAloneOpensTheMenu) {
  const struct {
    const char* what;
    std::function<void()> act;
    int menus;
  } cases[] = {
      {"alone", [&] { display().TypeKey(VK_MENU); }, 1},
      {"after Shift",
       [&] {
         display().PressKey(VK_SHIFT);
         display().TypeKey(VK_MENU);
         display().ReleaseKey(VK_SHIFT);
       },
       0},
      {"before Shift",
       [&] {
         display().PressKey(VK_MENU);
         display().TypeKey(VK_SHIFT);
         display().ReleaseKey(VK_MENU);
       },
       0},
      {"with a click",
       [&] {
         display().PressKey(VK_MENU);
         display().Click({100, 100});
         display().ReleaseKey(VK_MENU);
       },
       0},
      {"once more", [&] { display().TypeKey(VK_MENU); }, 1},
  };
  int menus = 0;
  form->onMessage = [&](TMessage& message) {
    menus += message.Msg == WM_SYSCOMMAND && message.WParam == SC_KEYMENU;
    return false;
  };
  for (const auto& one : cases) {
    one.act();
    ProcessMessages();
    EXPECT_EQ(std::exchange(menus, 0), one.menus) << one.what;
  }
}

TEST_F(KeyboardTest, TheStateIsThatOfTheMessageBeingHandled) {
  bool shiftInMessage = false;
  form->onMessage = [&](TMessage& message) {
    if (message.Msg == WM_KEYDOWN && message.WParam == 'A')
      shiftInMessage = GetKeyState(VK_SHIFT) < 0;
    return false;
  };
  display().HoldKeys({.shift = true});
  display().PressKey('A');
  display().HoldKeys({});  // released before the program looks
  ProcessMessages();
  EXPECT_TRUE(shiftInMessage);
  EXPECT_GE(GetAsyncKeyState(VK_SHIFT), 0);
  // Right without any message having come.
  display().ToggleKey(VK_CAPITAL);
  EXPECT_EQ(GetKeyState(VK_CAPITAL) & 1, 1);
}

TEST_F(KeyboardTest, HooksSeeKeysFirstAndMayKeepThem) {
  struct Hook : TObject {
    int key = 0;
    void Ask(HookCall& call) {
      key = static_cast<int>(call.WParam);
      call.Result = call.WParam == 'A';
    }
  } hook;
  const HHOOK handle = SetWindowsHookEx(WH_KEYBOARD, HookProcedure::Of<&Hook::Ask>(&hook));
  display().TypeKey('A');
  display().TypeKey('B');
  EXPECT_EQ(Typed(), "b");
  EXPECT_EQ(hook.key, 'B');
  UnhookWindowsHookEx(handle);
  display().TypeKey('A');
  EXPECT_EQ(Typed(), "a");
}

}  // namespace
