#include "BarHints.h"
#include "BarLookups.h"
#include "BarSelection.h"
#include "TApplication.h"
#include "TCustomdxBarControl.h"
#include "TdxBarAccessibilityHelper.h"
#include "TdxBarItem.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "TdxBarNavigationController.h"
#include "WindowRoutines.h"

// What is selected in a bar window, and which window has the input.

TdxBarItemLink* TCustomdxBarControl::SelectedLink() const {
  return selection_->selected.Get();
}

TdxBarItemControl* TCustomdxBarControl::GetSelectedControl() const {
  return SelectedLink() ? SelectedLink()->Control() : nullptr;
}

bool TCustomdxBarControl::IsActive() const {
  return selection_->isActive;
}
bool TCustomdxBarControl::IsDowned() const {
  return selection_->isDowned;
}
void TCustomdxBarControl::SetDowned(bool value) {
  selection_->isDowned = value;
}

// Leaves the old item for the new one; false when one of them or the window did not outlive it.
bool TCustomdxBarControl::LeaveSelected(TdxBarItemControl* next, bool immediately) {
  TdxBarItemControl* old = GetSelectedControl();
  if (!old || !old->IsActive()) return true;
  const Alive alive(this);
  const ObjectLink target(next);
  old->ControlInactivate(immediately);
  return alive && (!next || target);
}

void TCustomdxBarControl::SetSelectedControl(TdxBarItemControl* control) {
  if (!HandleAllocated() || IsDying() || control == GetSelectedControl()) return;
  const ObjectLink next(control);
  if (!LeaveSelected(control, true)) return;
  if (control) control->SetSelectedByMouse(false);
  SetSelectedLink(control);
  if (next) ItemControlSelected(control);
}

void TCustomdxBarControl::HotSelectControl(TdxBarItemControl* control) {
  if (!HandleAllocated() || IsDying() || control == GetSelectedControl()) return;
  if (IsBarFieldFocused(this) || IsBarFieldFocused(ChildBar())) return;
  if (HasOption(boSelectionReleases) && GetBarNavigationController()->IsKeyboardNavigatedBar(this))
    return;
  const ObjectLink next(control);
  if (!LeaveSelected(control, false)) return;
  if (control) control->SetSelectedByMouse(true);
  SetSelectedLink(control);
  if (next) next->ControlActivate(false, true);
}

void TCustomdxBarControl::SetSelectedLink(TdxBarItemControl* control) {
  const ObjectLink old(GetSelectedControl());
  if (old == control) return;
  selection_->selected = control ? control->ItemLink() : nullptr;
  if (HasOption(boSelectionReleases)) SetDowned(false);
  BarManager()->SetSelectedItem(control);
  if (old) old->Repaint();
  if (control) control->Repaint();
  if (!control) SetCursor(crDefault);
  // The mouse may have come to another toolbar already, which has its own.
  BarHints* hints = GetBarHints();
  if (control || (old && hints && hints->IsOf(old.Get())))
    BarManager()->ShowItemHint(control, {}, control);
  // The long part is for a status bar. It is asked for once more when the mouse has come here.
  const bool isTold = control && (control->IsEnabled() || BarManager()->ShowHintForDisabledItems);
  const std::string hint = isTold ? control->Item()->Hint() : std::string();
  const std::string text = hint.substr(hint.find('|') + 1);
  const bool isShown = Hint() == '|' + Application()->Hint();
  SetHint(text.empty() ? text : '|' + text);
  if (control || isShown) Application()->SetHint(text);
}

namespace {

// Without the number that a list gives it: others may come before it.
std::string EntryText(const TdxBarItemLink* link) {
  const std::string text = link->Caption();
  const bool isNumbered = text.size() > 2 && text[0] == '&' && text[2] == ' ';
  return (isNumbered ? text.substr(3) : text) + '|' + link->Item()->Hint();
}

}  // namespace

// Who goes through a menu by keys stays on his entry though its container makes it anew.
void TCustomdxBarControl::RememberRemade() {
  const TdxBarItemControl* control = GetSelectedControl();
  if (!control || control->IsSelectedByMouse()) return;
  TdxBarItemLink* const container = SelectedLink()->OriginalLink();
  if (container == SelectedLink()) return;
  selection_->remadeBy = container;
  selection_->remadeText = EntryText(SelectedLink());
}

void TCustomdxBarControl::SelectRemade() {
  const ObjectLink container(std::exchange(selection_->remadeBy, {}));
  if (!container || SelectedLink()) return;
  TdxBarItemLink* found = nullptr;
  for (TdxBarItemLink* link : itemLinks_->CanVisibleLinks()) {
    if (link->OriginalLink() != container.Get() || EntryText(link) != selection_->remadeText)
      continue;
    if (found) return;  // of two namesakes it may be the other one
    found = link;
  }
  selection_->selected = found;
}

void TCustomdxBarControl::SelectItemControl(TdxBarItemControl* control) {
  const Alive alive(this);
  SetSelectedControl(control);
  if (alive) SetActive(true);
}

void TCustomdxBarControl::DeselectAll() {
  const Alive alive(this);
  SetSelectedControl(nullptr);
  if (alive) SetActive(false);
}

void TCustomdxBarControl::SelectAndExecute(TdxBarItemControl* control, bool noExecute) {
  const ObjectLink next(control);
  SetSelectedControl(control);
  if (next && !noExecute) next->Click(false);
}

void TCustomdxBarControl::SelectOrClose(TdxBarItemControl* control) {
  HasOption(boSelectsOnEscape) ? SetSelectedLink(control) : CloseByEscape();
}

void TCustomdxBarControl::SetActive(bool value) {
  BarManager()->HideHint();
  if (value != IsActive() && CanActivate()) SetIsActive(value);
}

namespace {

// The last one has the input. Any of them may close or end, and the others go on.
std::vector<ObjectLink<TCustomdxBarControl>> activeBars;

}  // namespace

void TCustomdxBarControl::SetIsActive(bool value) {
  selection_->isActive = value;
  if (value) {
    activeBars.emplace_back(this);
    SetActiveBarControl(this);
    if (itemLinks_ && !IsCustomizing()) itemLinks_->UpdateActions();
    return;
  }
  SetSelectedControl(nullptr);
  // One that dies is forgotten already.
  if (GetActiveBarControl() && GetActiveBarControl() != this) return;
  while (!activeBars.empty() && !(activeBars.back() && activeBars.back()->IsActive()))
    activeBars.pop_back();
  SetActiveBarControl(activeBars.empty() ? nullptr : activeBars.back().Get());
}

bool TCustomdxBarControl::CanActivate() {
  return IsBarApplicationActive() || IsWindowChainEnabled(WindowHandle()) || IsCustomizing();
}

bool TCustomdxBarControl::IsInActiveChain() {
  TCustomdxBarControl* active = GetActiveBarControl();
  for (TCustomdxBarControl* bar = active; bar; bar = bar->ParentBar())
    if (bar == this) return true;
  return !active;
}

TdxBarAccessibilityHelper* TCustomdxBarControl::AccessibilityHelper() {
  if (!helper_) helper_ = AccessibilityHelperClass().New(static_cast<TObject*>(this));
  return helper_;
}
