#include "TdxBarCustomCustomizationForm.h"

#include "BarHooks.h"
#include "BarStrings.h"
#include "BarTypes.h"
#include "EventLoop.h"
#include "Input.h"
#include "MessageLoop.h"
#include "TFont.h"
#include "TdxBarManager.h"

void TdxBarCustomCustomizationForm::CreateForManager(TdxBarManager* manager) {
  manager_ = manager;
  CreateNew(manager);
  SetDesigning(false);  // only the bars are designed
  SetCaption(ResourceStringText(dxSBAR_CAPTION));
  SetBorderIcons({biSystemMenu});
  SetPosition(poScreenCenter);
}

void TdxBarCustomCustomizationForm::BeforeDestruction() {
  if (!manager_->IsDestroying()) manager_->Customizing(false);
  Inherited::BeforeDestruction();
}

void TdxBarCustomCustomizationForm::CreateParams(TCreateParams& params) {
  Inherited::CreateParams(params);
  params.WndParent = manager_->MainWindow();
}

void TdxBarCustomCustomizationForm::DoClose(TCloseAction& action) {
  action = caFree;
  Inherited::DoClose(action);
}

void TdxBarCustomCustomizationForm::ApplyManagerStyle() {
  Font()->Assign(manager_->Font());
  RefreshListsLater();
}

void TdxBarCustomCustomizationForm::RefreshListsLater() {
  EventLoop::Instance().PostOnce(
      EventLoop::Callback::Of<&TdxBarCustomCustomizationForm::RefreshLists>(this));
}

// Another window is being activated right now.
void TdxBarCustomCustomizationForm::TakeKeyboardLater() {
  EventLoop::Instance().Post(
      EventLoop::Callback::Of<&TdxBarCustomCustomizationForm::TakeKeyboard>(this));
}

void TdxBarCustomCustomizationForm::TakeKeyboard() {
  // A modal form keeps it.
  if (IsInFormWithBars(GetActiveWindow()) && IsWindowEnabled(WindowHandle()) &&
      IsWindowVisible(WindowHandle()))
    SetActiveWindow(WindowHandle());
}
