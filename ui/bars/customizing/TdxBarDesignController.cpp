#include "TdxBarDesignController.h"

#include "BarLookups.h"
#include "BarStrings.h"
#include "CustomizationForm.h"
#include "Input.h"
#include "LinkEntries.h"
#include "Living.h"
#include "MessageBox.h"
#include "SharedObject.h"
#include "TApplication.h"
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

// --- Selection ---

TdxBarItemLink* TdxBarDesignController::CustomizingLink() const {
  return customizingLink_.Get();
}

IdxBarSelectableItem* TdxBarDesignController::LastSelectedItem() const {
  return Supports<IdxBarSelectableItem>(lastSelected_.Get());
}

TdxBarItemLink* TdxBarDesignController::SelectedItemLink(TdxBarManager* manager) const {
  auto* link = Cast<TdxBarItemLink>(lastSelected_.Get());
  return link && link->BarManager() == manager ? link : nullptr;
}

void TdxBarDesignController::SelectObject(TObject* object, TdxBarSelectionOperation) {
  if (lastSelected_ == object) return;
  IdxBarSelectableItem* former = LastSelectedItem();
  lastSelected_ = object;
  if (former) former->RepaintSelection();
  if (LastSelectedItem()) LastSelectedItem()->RepaintSelection();
  CustomizedSelectionChanged();
}

void TdxBarDesignController::ClearDesignSelection() {
  SelectObject(nullptr);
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

// Designers take a command off all its bars, or delete it.
void DeleteCommand(TdxBarItem* command, bool force) {
  const ObjectLink item(command);
  const bool asks = !force && item->HasSeveralParts();
  if (asks && Application()->MessageBox(ResourceStringText(dxSBAR_WANTTODELETECOMPLEXITEM),
                                        Application()->Title(), MB_YESNO | MB_ICONWARNING) != mrYes)
    return;
  if (item) item->DeleteObject(force);
}

}  // namespace

bool TdxBarDesignController::DeleteSelectedObjects(bool force, bool checkFocus) {
  IdxBarSelectableItem* selected = LastSelectedItem();
  TdxBarManager* manager = selected ? selected->GetBarManager() : nullptr;
  const bool isDesigning = manager && manager->IsDesigning();
  const ObjectLink link(Cast<TdxBarItemLink>(lastSelected_.Get()));
  if (!isDesigning && !CustomizedLink(link.Get())) return false;
  if (checkFocus && !HasKeyboardToDelete(manager, link.Get())) return false;
  if (!isDesigning) {
    link->DeleteObject(true);
    return true;
  }
  IdxBarSelectableItem* neighbour = selected->GetNextSelectable();
  const ObjectLink next(neighbour ? neighbour->GetObject() : selected->GetDesignParent());
  const ObjectLink deleted(lastSelected_);
  if (auto* command = link ? link->Item() : Cast<TdxBarItem>(deleted.Get()))
    DeleteCommand(command, force);
  else if (selected->CanDeleteObject(force))
    selected->DeleteObject(force);
  if (!deleted && next) SelectObject(next.Get());
  return true;
}

bool TdxBarDesignController::SelectParentOnEscape() {
  TdxBarItemLink* link = CustomizedLink(lastSelected_.Get());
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

void TdxBarDesignController::ShowQuickControl(TdxBarControl*, const TRect&) {}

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
