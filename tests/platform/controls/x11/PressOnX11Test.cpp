#include "ControlUnits.h"
#include "MessageBox.h"
#include "TButton.h"
#include "TCustomForm.h"
#include "TMemo.h"
#include "TestOnX11.h"

namespace {

// Opens a window for notes when it is pressed.
class TNotedForm : public TForm {
  CLASS(TNotedForm, TForm)
 public:
  void Press(TObject*, TMouseButton, TShiftState, int, int) {
    notes = New<TForm>(this);
    notes->SetBounds(450, 300, 200, 100);
    New<TMemo>(notes)->SetParent(notes);
    notes->OnDeactivate = TNotifyEvent::Of<&TNotedForm::Leave>(this);
    notes->Show();
  }
  void Leave(TObject*) { isLeft = true; }
  TForm* notes = nullptr;
  bool isLeft = false;
};

class TAskingForm : public TForm {
  CLASS(TAskingForm, TForm)
 public:
  void Ask(TObject*) { answers.push_back(MessageDlg("Sure?", mtConfirmation, mbYesNo, 0)); }
  std::vector<int> answers;
};

class PressOnX11Test : public TestOnX11 {
 protected:
  PressOnX11Test() : TestOnX11(ControlUnits()) {}
};

// The window manager has given the pressed one the keyboard meanwhile.
TEST_F(PressOnX11Test, AWindowThatAPressOpensHasTheKeyboard) {
  auto* first = New<TForm>(Application());
  auto* second = New<TNotedForm>(&TForm::CreateNew, Application());
  first->SetBounds(50, 100, 200, 100);
  second->SetBounds(50, 300, 200, 100);
  second->OnMouseDown = TMouseEvent::Of<&TNotedForm::Press>(second);
  for (TForm* form : {static_cast<TForm*>(second), first}) {
    form->Show();
    Wait();
  }
  Do(To(second->ClientToScreen({50, 50})) + "click 1");
  Do("type note");
  EXPECT_TRUE(second->notes->Active() && !second->isLeft);
  EXPECT_EQ(static_cast<TMemo*>(second->notes->Controls(0))->Text(), "note");
}

// The server repeats it for whoever has the keyboard.
TEST_F(PressOnX11Test, AHeldKeyAnswersNoQuestionThatItOpens) {
  auto* form = New<TAskingForm>(&TForm::CreateNew, Application());
  auto* button = New<TButton>(form);
  button->SetParent(form);
  button->OnClick = TNotifyEvent::Of<&TAskingForm::Ask>(form);
  form->Show();
  Wait();
  ::Display* const display = desktop.Connection().Get();
  XAutoRepeatOn(display);
  XkbSetAutoRepeatRate(display, XkbUseCoreKbd, 30, 10);
  XSync(display, 0);
  std::thread hand([] { Hand("keydown Return sleep 0.4 keyup Return sleep 0.1 key Escape"); });
  EXPECT_TRUE(WaitFor([&] { return !form->answers.empty(); }));
  hand.join();
  Wait();
  EXPECT_EQ(form->answers, std::vector<int>{mrNo});
}

}  // namespace
