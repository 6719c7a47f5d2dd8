#include "TdxBarDesignController.h"

#include <algorithm>

#include "BarDialog.h"
#include "BarLookups.h"
#include "BarStrings.h"
#include "CustomizationForm.h"
#include "InOneUpdate.h"
#include "Input.h"
#include "LinkEntries.h"
#include "Living.h"
#include "SharedObject.h"
#include "TdxBarControl.h"
#include "TdxBarCustomCustomizationForm.h"
#include "TdxBarCustomizingPopup.h"
#include "TdxBarItem.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "TdxBarSubMenuEditor.h"
#include "ToolbarEntries.h"
#include "WindowRoutines.h"

namespace {

SharedObject<TdxBarDesignController> controller;

}  // namespace

TdxBarDesignController* GetBarDesignController() {
  return controller.Get();
}
void StartBarDesignController() {
  controller.Start();
}
void StopBarDesignController() {
  controller.Stop();
}

void TdxBarDesignController::Destroy() {
  ClearInternalItems();
}

// Not while a handler has opened a menu or dialog above it, which has taken the mouse away.
bool TdxBarDesignController::IsDragging() const {
  return dragHolder_ && GetCapture() == dragHolder_;
}

// --- Selection ---

TdxBarItemLink* TdxBarDesignController::CustomizingLink() const {
  return customizingLink_.Get();
}

std::vector<TObject*> TdxBarDesignController::Selection() const {
  std::vector<TObject*> living;
  for (const ObjectLink<TObject>& object : selection_)
    if (object) living.push_back(object.Get());
  return living;
}

bool TdxBarDesignController::IsSelected(const TObject* object) const {
  return object &&
         std::ranges::find(selection_, object, &ObjectLink<TObject>::Get) != selection_.end();
}

TObject* TdxBarDesignController::LastSelectedObject() const {
  const std::vector<TObject*> selected = Selection();
  return selected.empty() ? nullptr : selected.back();
}

TdxBarItemLink* TdxBarDesignController::SelectedItemLink(TdxBarManager* manager) const {
  auto* link = Cast<TdxBarItemLink>(LastSelectedObject());
  return link && link->BarManager() == manager ? link : nullptr;
}

void TdxBarDesignController::SetSelection(const std::vector<TObject*>& objects) {
  std::vector<TObject*> changed = Selection();
  if (changed == objects) return;
  selection_.assign(objects.begin(), objects.end());
  // One that stays may look otherwise beside others.
  changed.insert(changed.end(), objects.begin(), objects.end());
  for (TObject* object : Living(changed))
    if (auto* item = Supports<IdxBarSelectableItem>(object)) item->RepaintSelection();
  CustomizedSelectionChanged();
}

namespace {

TdxBarManager* ManagerOf(TObject* selected) {
  auto* item = Supports<IdxBarSelectableItem>(selected);
  return item ? item->GetBarManager() : nullptr;
}

}  // namespace

void TdxBarDesignController::SelectObject(TObject* object, TdxBarSelectionOperation operation) {
  std::vector<TObject*> selected;
  if (operation != soExclusive && ManagerOf(LastSelectedObject()) == ManagerOf(object))
    selected = Selection();
  std::erase(selected, object);
  if (object && operation != soRemove) selected.push_back(object);
  SetSelection(selected);
}

// Designers select several objects with Shift. The right button opens a menu for all of them.
void TdxBarDesignController::SelectByMouse(TObject* object, TMouseButton button,
                                           TShiftState shift) {
  TdxBarManager* manager = ManagerOf(object);
  const bool isSeveral =
      button == mbRight ? IsSelected(object) : shift.Has(ssShift) && !shift.Has(ssCtrl);
  if (!isSeveral || !manager || !manager->IsDesigning()) return SelectObject(object);
  SelectObject(object, button == mbLeft && IsSelected(object) ? soRemove : soAdd);
}

void TdxBarDesignController::RepeatForSelection(TdxBarDesignAction action) {
  for (TObject* object : Living(Selection()))
    if (auto* item = Supports<IdxBarSelectableItem>(object); item && object != CustomizingLink())
      item->DoDesignAction(action);
}

namespace {

TdxBarItemLink* CustomizedLink(TObject* selected) {
  auto* link = Cast<TdxBarItemLink>(selected);
  return link && link->BarManager() && link->BarManager()->IsCustomizing() ? link : nullptr;
}

bool HasKeyboard(const TCustomForm* form) {
  return form && form->HandleAllocated() && IsFocusOnWindowOrAncestor(form->WindowHandle());
}

// The "Customize" window has it as a rule. What is selected in its lists, they delete themselves.
bool HasKeyboardToDelete(TdxBarManager* manager, const TdxBarItemLink* link) {
  if (HasKeyboard(manager->GetMainForm())) return true;
  const TCustomForm* window = ActiveCustomizationForm();
  return link && (HasKeyboard(SubMenuEditorInstance()) ||
                  (window && IsSameOrChildWindow(window->WindowHandle(), GetFocus())));
}

// Links stand for their commands, which designers take off all bars, or delete.
std::vector<TObject*> WhatToDelete(const std::vector<TObject*>& selected, bool force) {
  std::vector<TObject*> deleted;
  for (TObject* object : selected) {
    auto* link = Cast<TdxBarItemLink>(object);
    TObject* target = link && link->Item() ? link->Item() : object;
    const bool isNew = std::ranges::find(deleted, target) == deleted.end();
    if (isNew && Supports<IdxBarSelectableItem>(target)->CanDeleteObject(force))
      deleted.push_back(target);
  }
  return deleted;
}

bool ConfirmLosingLinks(TdxBarManager* manager, const std::vector<TObject*>& deleted) {
  const bool losesSeveral = std::ranges::any_of(deleted, [](TObject* object) {
    return Supports<IdxBarSelectableItem>(object)->HasSeveralParts();
  });
  return !losesSeveral || IsConfirmed(manager, ResourceStringText(dxSBAR_WANTTODELETECOMPLEXITEM));
}

// What is selected afterwards.
TObject* NeighbourOf(TObject* last, const std::vector<TObject*>& deleted) {
  const auto goes = [&](IdxBarSelectableItem* item) {
    std::vector<TObject*> parts{item->GetObject()};
    item->AddDesignOwners(parts);
    return std::ranges::find_first_of(parts, deleted) != parts.end();
  };
  auto* start = Supports<IdxBarSelectableItem>(last);
  IdxBarSelectableItem* next = start->GetNextSelectable();
  for (std::size_t i = 0; next && goes(next); ++i)
    next = i < deleted.size() ? next->GetNextSelectable() : nullptr;
  return next ? next->GetObject() : start->GetDesignParent();
}

}  // namespace

bool TdxBarDesignController::DeleteSelectedObjects(bool force, bool checkFocus) {
  TObject* last = LastSelectedObject();
  TdxBarManager* manager = ManagerOf(last);
  const bool isDesigning = manager && manager->IsDesigning();
  auto* link = Cast<TdxBarItemLink>(last);
  if (!isDesigning && !CustomizedLink(link)) return false;
  if (checkFocus && !HasKeyboardToDelete(manager, link)) return false;
  if (!isDesigning) {
    link->DeleteObject(true);
    return true;
  }
  const std::vector<TObject*> deleted = WhatToDelete(Selection(), force);
  const ObjectLink next(NeighbourOf(last, deleted));
  const auto living = Living(deleted);
  if (!force && !ConfirmLosingLinks(manager, deleted)) return true;
  InOneUpdate(manager, [&] {
    for (TObject* object : living) Supports<IdxBarSelectableItem>(object)->DeleteObject(force);
  });
  if (!LastSelectedObject() && next) SelectObject(next.Get());
  return true;
}

bool TdxBarDesignController::SelectParentOnEscape() {
  TdxBarItemLink* link = CustomizedLink(LastSelectedObject());
  return link && HasKeyboard(link->BarManager()->GetMainForm()) && link->SelectDesignParent();
}

// --- Menus ---

void TdxBarDesignController::ShowLinkPopup(TCustomdxBarControl* control, TdxBarItemLink* link) {
  ClearInternalItems();
  customizingLink_ = link;
  TdxBarManager* manager = control->BarManager();
  TdxBarCustomizingPopup::ShowFor(manager, [manager, link](TdxBarItemLinks* links) {
    FillWithLinkActions(links, link);
    manager->OnShowCustomizingPopup(manager, links);
  });
}

void TdxBarDesignController::ShowToolbarsPopup(TdxBarManager* manager, TdxBarPainter*) {
  const ObjectLink alive(manager);
  CloseActiveBarControl();
  if (!alive) return;
  TdxBarCustomizingPopup::ShowFor(manager, [manager](TdxBarItemLinks* links) {
    FillWithToolbars(links);
    manager->OnShowToolbarsPopup(manager, links);
  });
}

void TdxBarDesignController::ShowQuickControl(TdxBarControl* toolbar, const TRect& mark) {
  ClearInternalItems();
  const ObjectLink opener(toolbar);
  const ObjectLink popup(toolbar->QuickControlClass().New(
      &TdxBarControl::CreateForPopup, static_cast<TCustomdxBarControl*>(toolbar), toolbar->Bar()));
  quickControl_ = popup.Get();
  toolbar->SetChildBar(popup.Get());
  toolbar->FillMarkLinks(popup->ItemLinks());
  if (opener && popup) popup->HandleNeeded();
  if (opener && popup) popup->PlaceAsPopup(mark);
  if (opener && popup) popup->SetActive(true);
}

TdxBarControl* TdxBarDesignController::QuickControl() const {
  return static_cast<TdxBarControl*>(quickControl_.Get());
}

TdxBarItemLink* TdxBarDesignController::AddItemLink(TdxBarItemLinks* links,
                                                    ClassRef<TdxBarItem> itemClass,
                                                    const std::string& caption,
                                                    TNotifyEvent onClick, bool beginGroup,
                                                    int tag) {
  TdxBarItem* item = itemClass.New(static_cast<TComponent*>(links->BarManager()));
  AddInternalItem(item);
  item->SetCaption(caption);
  item->OnClick = onClick;
  item->SetTag(tag);
  TdxBarItemLink* link = links->AddItem(item);
  link->SetBeginGroup(beginGroup);
  return link;
}

void TdxBarDesignController::AddInternalItem(TdxBarItem* item) {
  internalItems_.emplace_back(item);
  item->BarManager()->UnregisterItem(item);
}

void TdxBarDesignController::ClearInternalItems() {
  for (TdxBarItem* item : Living(std::exchange(internalItems_, {}))) ObjectLife::End(item);
}
