#include "TdxBarNavigationController.h"

#include "BarKeyTips.h"
#include "BarKeys.h"
#include "BarLookups.h"
#include "Input.h"
#include "SharedObject.h"
#include "TCustomdxBarControl.h"
#include "TcxTimer.h"
#include "TdxBarAccessibilityHelper.h"
#include "TdxBarControl.h"
#include "TdxBarDesignController.h"
#include "TdxBarItemControl.h"
#include "TdxBarManager.h"
#include "TdxStream.h"

namespace {

constexpr int kKeyTipsDelay = 500;

SharedObject<TdxBarNavigationController> controller;

bool IsArrowOrTab(int key, TShiftState shift) {
  return (key >= VK_LEFT && key <= VK_DOWN) || (key == VK_TAB && !shift.Has(ssCtrl));
}

}  // namespace

TdxBarNavigationController* GetBarNavigationController() {
  return controller.Get();
}
void StartBarNavigation() {
  controller.Start();
}
void StopBarNavigation() {
  controller.Stop();
}

void TdxBarNavigationController::Create() {
  keyTips_ = New<BarKeyTips>();
}

void TdxBarNavigationController::Destroy() {
  StopWaiting();
  Free(keyTips_);
}

// --- Walking ---

TCustomdxBarControl* TdxBarNavigationController::NavigatedBar() const {
  TCustomdxBarControl* bar = GetActiveBarControl();
  if (!bar && GetBarDesignController()) bar = GetBarDesignController()->QuickControl();
  return bar && !bar->IsCustomizing() ? bar : nullptr;
}

TdxBarAccessibilityHelper* TdxBarNavigationController::SelectedObject() const {
  TCustomdxBarControl* bar = NavigatedBar();
  TdxBarItemControl* selected = bar ? bar->GetSelectedControl() : nullptr;
  return selected ? selected->AccessibilityHelper() : selectedObject_.Get();
}

void TdxBarNavigationController::PutSelectedObject(TdxBarAccessibilityHelper* object) {
  selectedObject_ = object;
}

TdxBarAccessibilityHelper* TdxBarNavigationController::SelectedObjectParent() const {
  if (TCustomdxBarControl* bar = NavigatedBar()) return bar->AccessibilityHelper();
  return selectedObject_ ? selectedObject_->Parent() : nullptr;
}

bool TdxBarNavigationController::IsKeyboardNavigatedBar(const TCustomdxBarControl* bar) const {
  return isNavigating_ && bar == NavigatedBar();
}

void TdxBarNavigationController::StartNavigationAt(TdxBarAccessibilityHelper* root) {
  TdxBarAccessibilityHelper* first = root->DefaultNavigationObject();
  if (!first) return;
  isNavigating_ = true;
  first->SelectObject(false);
}

void TdxBarNavigationController::ChangeSelectedObject(bool byTab, TdxBarAccessibilityHelper* next,
                                                      TdxBarAccessibilityHelper* old) {
  if (!old) old = SelectedObject();
  if (!next || old == next) return;
  const ObjectLink target(next);
  if (old) old->UnselectObject(next);
  if (target) target->SelectObject(byTab);
}

void TdxBarNavigationController::UnselectSelectedObject() {
  if (TdxBarAccessibilityHelper* selected = SelectedObject()) selected->UnselectObject(nullptr);
}

void TdxBarNavigationController::StopNavigation() {
  TdxBarAccessibilityHelper* selected = SelectedObject();
  // A ribbon can outlive its manager.
  if (TdxBarManager* manager = selected ? selected->OwnerBarManager() : nullptr)
    manager->HideHint();
  if (selectedObject_) selectedObject_->UnselectObject(nullptr);
  UnselectSelectedObject();
  EndKeyTips();
}

void TdxBarNavigationController::ForgetObject(TdxBarAccessibilityHelper*) {
  // The links to it are nil already; the windows of its key tips are still there.
  if (!keyTips_->Container()) keyTips_->Show(nullptr, {});
}

bool TdxBarNavigationController::IsNavigationKey(int key, TShiftState shift) const {
  const bool hasBar = GetActiveBarControl() || GetBarDesignController()->QuickControl();
  TdxBarAccessibilityHelper* parent = SelectedObjectParent();
  TdxBarManager* manager = parent ? parent->OwnerBarManager() : nullptr;
  const bool isMenuKey = key == VK_MENU || (key == VK_F10 && manager && manager->UseF10ForMenu);
  if (IsArrowOrTab(key, shift) || (!hasBar && isMenuKey)) return true;
  TdxBarAccessibilityHelper* asked = SelectedObject() ? SelectedObject() : parent;
  return asked && asked->IsKeyForNavigation(key);
}

bool TdxBarNavigationController::WantsKey(int key, TShiftState shift) {
  TdxBarAccessibilityHelper* parent = SelectedObjectParent();
  if (parent && IsNavigationKey(key, shift) && parent->AllowsChildNavigation(key)) return true;
  return (IsWaitingForKeyTips() || AreKeyTipsShown()) && AskKeyTips(key, shift).isForKeyTips;
}

void TdxBarNavigationController::HandleKey(int key, TShiftState shift,
                                           TdxBarAccessibilityHelper* parent,
                                           TdxBarAccessibilityHelper* selected) {
  if (HandleKeyTipKey(key, shift)) return;
  if (!parent) parent = SelectedObjectParent();
  if (!selected) selected = SelectedObject();
  TdxBarAccessibilityHelper* current = selected ? selected : parent;
  if (!current) return;
  const ObjectLink asked(current);
  const bool ends = key == VK_MENU || key == VK_ESCAPE || key == VK_F10;
  if ((!ends || key == VK_ESCAPE) && current->ProcessNavigationKey(key)) return;
  if (!asked) return;
  if (ends) return asked->UnselectObject(nullptr);
  if (!IsArrowOrTab(key, shift)) return;
  const bool byTab = key == VK_TAB;
  TdxBarAccessibilityHelper* next =
      !selected ? parent->FindFirstSelectable()
      : byTab   ? selected->FindSiblingInDirection(shift)
                : selected->FindNeighbourObject(static_cast<TdxBarDirection>(key - VK_LEFT));
  ChangeSelectedObject(byTab, next, selected);
}

// --- Key tips ---

void TdxBarNavigationController::BeginKeyTipsWaiting(TdxBarAccessibilityHelper* root) {
  if (!root) throw EdxException();
  if (AreKeyTipsShown() || waitingRoot_ == root) return;
  // A second window may ask while the first one still waits.
  StopWaiting();
  waitingRoot_ = root;
  timer_ = New<TcxTimer>(nullptr);
  timer_->SetInterval(kKeyTipsDelay);
  timer_->SetOnTimer(TNotifyEvent::Of<&TdxBarNavigationController::WaitingEnds>(this));
}

void TdxBarNavigationController::StopWaiting() {
  Free(timer_);
  waitingRoot_ = nullptr;
}

void TdxBarNavigationController::EndKeyTipsWaiting(bool show) {
  isMenuKeyPending_ = false;
  const ObjectLink root = waitingRoot_;
  StopWaiting();
  if (root && show) SetKeyTipsContainer(root.Get());
}

bool TdxBarNavigationController::AreKeyTipsShown() const {
  return keyTips_->Container();
}

void TdxBarNavigationController::SetKeyTipsContainer(TdxBarAccessibilityHelper* container,
                                                     const std::string& typed) {
  keyTips_->Show(container, typed);
}

void TdxBarNavigationController::EndKeyTips() {
  EndKeyTipsWaiting(false);
  SetKeyTipsContainer(nullptr);
}

void TdxBarNavigationController::RefreshKeyTips() {
  keyTips_->Refresh();
}

TdxBarNavigationController::KeyTipAnswer TdxBarNavigationController::AskKeyTips(
    int key, TShiftState shift) const {
  if (AreKeyTipsShown() && key == VK_ESCAPE) return {true, true, nullptr};
  if (!IsCharacterKey(key)) return {};
  const std::string typed = keyTips_->Typed() + KeyCharacter(key);
  const BarKeyTips::Match match = AreKeyTipsShown()
                                      ? keyTips_->Find(typed)
                                      : BarKeyTips::Find(CollectKeyTips(waitingRoot_.Get()), typed);
  // Alt with another letter is for the menus.
  return {match.isBeginning || !shift.Has(ssAlt), match.isBeginning, match.element};
}

void TdxBarNavigationController::TypeKeyTip(int key, const KeyTipAnswer& answer) {
  if (!answer.isBeginning) return Beep();
  const ObjectLink container(AreKeyTipsShown() ? keyTips_->Container() : waitingRoot_.Get());
  const std::string typed = keyTips_->Typed() + KeyCharacter(key);
  StopWaiting();
  if (answer.element) {
    if (TdxBarAccessibilityHelper* target = answer.element->KeyTipTarget()) target->ExecuteKeyTip();
    return;
  }
  SetKeyTipsContainer(container.Get(), typed);
}

// True when it was one.
bool TdxBarNavigationController::HandleKeyTipKey(int key, TShiftState shift) {
  // Bars may have made their items anew since.
  RefreshKeyTips();
  if (!IsWaitingForKeyTips() && !AreKeyTipsShown()) return false;
  isMenuKeyPending_ = false;
  if (AreKeyTipsShown() && key == VK_ESCAPE) {
    keyTips_->Container()->EscapeToParentKeyTips();
    return true;
  }
  const KeyTipAnswer answer = AskKeyTips(key, shift);
  if (!answer.isForKeyTips) {
    EndKeyTips();
    return false;
  }
  TypeKeyTip(key, answer);
  return true;
}
