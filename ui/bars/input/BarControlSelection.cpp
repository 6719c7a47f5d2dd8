#include "BarLookups.h"
#include "BarSelection.h"
#include "Guards.h"
#include "Input.h"
#include "TCustomdxBarControl.h"
#include "TdxBarAccessibilityHelper.h"
#include "TdxBarItem.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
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
void TCustomdxBarControl::IgnoreNextClick() {
  selection_->ignoresNextClick = true;
}

void TCustomdxBarControl::SetSelectedControl(TdxBarItemControl* control) {
  TdxBarItemControl* old = GetSelectedControl();
  if (!HandleAllocated() || control == old) return;
  const Alive alive(this);
  const ObjectLink next(control);
  if (old && old->IsActive()) old->ControlInactivate(true);
  if (!alive || (control && !next)) return;
  if (control) control->SetSelectedByMouse(false);
  SetSelectedLink(control);
  if (alive && next) MakeControlVisible(control);
}

void TCustomdxBarControl::HotSelectControl(TdxBarItemControl* control) {
  TdxBarItemControl* old = GetSelectedControl();
  if (!HandleAllocated() || control == old) return;
  const Alive alive(this);
  const ObjectLink next(control);
  if (old && old->IsActive()) old->ControlInactivate(false);
  if (!alive || (control && !next)) return;
  if (control) control->SetSelectedByMouse(true);
  SetSelectedLink(control);
  if (alive && next) next->ControlActivate(false, true);
}

void TCustomdxBarControl::SetSelectedLink(TdxBarItemControl* control) {
  const ObjectLink old(GetSelectedControl());
  if (old == control) return;
  selection_->selected = control ? control->ItemLink() : nullptr;
  if (HasOption(boSelectionReleases)) SetDowned(false);
  BarManager()->SetSelectedItem(control);
  if (old) old->Repaint();
  if (control) control->Repaint();
  if (control || GetKind() == bkSubMenu || MarkState() == msNormal)
    BarManager()->ShowItemHint(control, {}, control);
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

void TCustomdxBarControl::SetIsActive(bool value) {
  selection_->isActive = value;
  if (value) {
    selection_->previousActive = GetActiveBarControl();
    SetActiveBarControl(this);
    return;
  }
  const ObjectLink previous = selection_->previousActive;
  SetSelectedControl(nullptr);
  // One that dies is forgotten already.
  if (GetActiveBarControl() && GetActiveBarControl() != this) return;
  SetActiveBarControl(previous && previous->IsActive() ? previous.Get() : nullptr);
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

void TCustomdxBarControl::RestoreFocus() {
  if (TWinControl* owner = BarManager()->OwnerControl(); IsControlWindowVisible(owner))
    ::SetFocus(owner->WindowHandle());
}

TdxBarAccessibilityHelper* TCustomdxBarControl::AccessibilityHelper() {
  if (!helper_) helper_ = AccessibilityHelperClass().New(static_cast<TObject*>(this));
  return helper_;
}

ClassRef<TdxBarAccessibilityHelper> TCustomdxBarControl::AccessibilityHelperClass() {
  return TCustomdxBarControlAccessibilityHelper::Class();
}
