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
  if (const TCustomForm* form = manager_->GetMainForm()) params.WndParent = form->WindowHandle();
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
  if (!isRefreshPending_ && HandleAllocated())
    isRefreshPending_ = PostMessage(WindowHandle(), DXM_LIST_LATER);
}

void TdxBarCustomCustomizationForm::Dispatch(TMessage& message) {
  if (message.Msg != DXM_LIST_LATER) return Inherited::Dispatch(message);
  isRefreshPending_ = false;
  RefreshLists();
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
