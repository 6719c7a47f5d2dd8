#include "ControlUnits.h"
#include "InputBox.h"
#include "TButton.h"
#include "TCustomForm.h"
#include "TMemo.h"
#include "TTimer.h"
#include "TestOnX11.h"

namespace {

// Reminds of something, but leaves the keyboard to who is typing.
class TRemindingForm : public TForm {
  CLASS(TRemindingForm, TForm)
 public:
  void Remind(TObject*) {
    if (reminders == 10) return;
    ++reminders;
    auto* window = New<TForm>(this);
    window->SetBounds(450, 100 + 30 * reminders, 150, 60);
    auto* button = New<TButton>(window);
    button->OnClick = TNotifyEvent::Of<&TRemindingForm::Press>(this);
    button->SetParent(window);
    window->Show();
    memo->SetFocus();
  }
  void Press(TObject*) { ++presses; }

  TMemo* memo = nullptr;
  int reminders = 0;
  int presses = 0;
};

class TypingOnX11Test : public TestOnX11 {
 protected:
  TypingOnX11Test() : TestOnX11(ControlUnits()) {
    for (int i = 0; i < 40; ++i) text += "tell me ";
    form->SetBounds(50, 100, 300, 200);
    form->memo = New<TMemo>(form);
    form->memo->SetParent(form);
    form->Show();
    EXPECT_TRUE(WaitFor([&] { return form->Active(); }));
    form->memo->SetFocus();
    auto* timer = New<TTimer>(form);
    timer->SetInterval(150);
    timer->OnTimer = TNotifyEvent::Of<&TRemindingForm::Remind>(form);
  }

  TRemindingForm* const form = New<TRemindingForm>(&TForm::CreateNew, Application());
  std::string text;
};

TEST_F(TypingOnX11Test, WhoTypesGoesOnWhileWindowsOpen) {
  std::thread hand([&] { Hand("type --delay 6 '" + text + "'"); });
  EXPECT_TRUE(WaitFor([&] {
    return form->reminders == 10 && form->memo->Text().size() >= text.size();
  }));
  hand.join();
  EXPECT_EQ(form->memo->Text(), text);
  EXPECT_EQ(form->presses, 0);
}

// The form that asks for the keyboard waits for the question itself.
TEST_F(TypingOnX11Test, WhoAnswersAQuestionGoesOnWhileWindowsOpen) {
  text.resize(30);
  std::thread hand([&] {
    // A window that is just going breaks a search off.
    const char* search = "xdotool search --onlyvisible --name '^Question$' 2>/dev/null || true";
    while (Shell(search).empty());
    Hand("type --delay 100 '" + text + "'");  // by hand: timers wait for the end of a scanned code
    Hand("key Return");
  });
  std::string answer;
  EXPECT_TRUE(InputQuery("Question", "What is it?", answer));
  hand.join();
  EXPECT_EQ(answer, text);
  EXPECT_GT(form->reminders, 2);
  EXPECT_EQ(form->presses, 0);
}

}  // namespace
