#include "ControlUnits.h"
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

}  // namespace
