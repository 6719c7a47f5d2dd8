#include "CustomizationForm.h"

#include "BarLookups.h"
#include "Living.h"
#include "TdxBarControl.h"
#include "TdxBarCustomizationForm.h"
#include "TdxBarManager.h"
#include "WindowApi.h"

namespace {

ObjectLink<TdxBarCustomCustomizationForm> activeForm;

// They look as if they were far away, or near again.
void RepaintOtherBars(const TdxBarManager* customized) {
  for (const TdxBarManager* manager : Living(BarManagers()))
    for (const TdxBar* bar : Living(manager->Bars()))
      if (bar->Control() && manager != customized) bar->Control()->RepaintNonClient();
}

TdxBarCustomCustomizationForm* FormOf(const TdxBarManager* manager) {
  const bool isOpen = activeForm && activeForm->BarManager() == manager;
  return isOpen && !manager->IsDestroying() ? activeForm.Get() : nullptr;
}

}  // namespace

ClassRef<TdxBarCustomCustomizationForm>& CustomizationFormClass() {
  static ClassRef<TdxBarCustomCustomizationForm> formClass = TdxBarCustomizationForm::Class();
  return formClass;
}

TdxBarCustomCustomizationForm* ActiveCustomizationForm() {
  return activeForm.Get();
}

void ShowCustomizationForm(TdxBarManager* manager) {
  if (activeForm) return;
  const Alive alive(manager);
  manager->SuspendMerging();
  if (alive) manager->OnShowCustomizingForm(manager);
  if (!alive || !manager->IsCustomizing()) return;
  activeForm =
      CustomizationFormClass().New(&TdxBarCustomCustomizationForm::CreateForManager, manager);
  activeForm->Show();
  if (alive) RepaintOtherBars(manager);
}

void HideCustomizationForm(TdxBarManager* manager) {
  const Alive alive(manager);
  RepaintOtherBars(manager);
  // One that closes goes by itself.
  if (auto* form = FormOf(manager)) ObjectLife::End(form);
  if (alive) manager->OnHideCustomizingForm(manager);
  if (alive) manager->ResumeMerging();
}

void CustomizedBarsChanged(const TdxBarManager* manager) {
  if (auto* form = FormOf(manager)) form->RefreshListsLater();
}
void CustomizedStyleChanged(const TdxBarManager* manager) {
  if (auto* form = FormOf(manager)) form->ApplyManagerStyle();
}
void FormWithBarsActivated() {
  if (activeForm) activeForm->TakeKeyboardLater();
}
void CustomizedFormShown(const TdxBarManager* manager, bool isShown) {
  if (auto* form = FormOf(manager)) ShowWindow(form->WindowHandle(), isShown ? SW_SHOWNA : SW_HIDE);
}
void CustomizedSelectionChanged() {
  if (activeForm) activeForm->SelectionChanged();
}
