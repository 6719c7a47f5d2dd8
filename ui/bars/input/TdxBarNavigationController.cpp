#include "TdxBarNavigationController.h"

#include "SharedObject.h"
#include "TdxBarAccessibilityHelper.h"

namespace {

SharedObject<TdxBarNavigationController> controller;

}  // namespace

TdxBarAccessibilityHelper* TdxBarNavigationController::SelectedObject() const {
  return selectedObject_.Get();
}

TdxBarNavigationController* GetBarNavigationController() {
  return controller.Get();
}
void StartBarNavigation() {
  controller.Start();
}
void StopBarNavigation() {
  controller.Stop();
}
