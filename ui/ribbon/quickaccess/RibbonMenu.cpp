#include "RibbonMenu.h"

#include "AccelChars.h"
#include "BarStrings.h"
#include "Format.h"
#include "TdxBarCustomizingPopup.h"
#include "TdxBarDesignController.h"
#include "TdxBarInternalEntry.h"
#include "TdxBarItemLinks.h"
#include "TdxRibbonBarPainter.h"
#include "TdxRibbonGroupBarControl.h"
#include "TdxRibbonQuickAccessToolbar.h"

namespace {

// It looks like the ribbon, wherever it opens.
class TdxRibbonContextMenuControl : public TdxBarCustomizingPopup {
  CLASS(TdxRibbonContextMenuControl, TdxBarCustomizingPopup)
 public:
  void SetRibbon(TdxCustomRibbon* value) { ribbon_ = value; }
  TdxBarPainter* GetPainter() override {
    return ribbon_ ? ribbon_->GroupsPainter() : Inherited::GetPainter();
  }

 private:
  ObjectLink<TdxCustomRibbon> ribbon_;
};

class RibbonEntries {
 public:
  RibbonEntries(TdxCustomRibbon* ribbon, TdxBarItemLinks* links, const RibbonMenuSubject& subject)
      : ribbon_(ribbon), links_(links), subject_(subject) {}

  void AddToolbarEntry();
  void AddMoreCommands();
  void AddPosition();
  void AddMinimize();

 private:
  TdxBarInternalEntry* Add(const std::string& caption, std::function<void(TdxCustomRibbon*)> action,
                           bool beginsGroup = false);
  TdxBar* Group() const;

  TdxCustomRibbon* ribbon_;
  TdxBarItemLinks* links_;
  const RibbonMenuSubject& subject_;
  bool isFirst_ = true;
};

TdxBarInternalEntry* RibbonEntries::Add(const std::string& caption,
                                        std::function<void(TdxCustomRibbon*)> action,
                                        bool beginsGroup) {
  const bool isBelowOthers = std::exchange(isFirst_, false) && links_->Count() > 0;
  const auto run = [ribbon = ObjectLink(ribbon_), bar = ObjectLink(subject_.bar),
                    action = std::move(action)] {
    // First: a toolbar that gets another command makes its controls anew.
    if (bar) bar->CloseAll();
    if (ribbon) action(ribbon.Get());
  };
  return TdxBarInternalEntry::AddTo(links_, caption, run, beginsGroup || isBelowOthers);
}

// The one that was clicked beside its commands.
TdxBar* RibbonEntries::Group() const {
  auto* group = subject_.link ? nullptr : Cast<TdxRibbonGroupBarControl>(subject_.bar);
  return group ? group->Bar() : nullptr;
}

void RibbonEntries::AddToolbarEntry() {
  TdxRibbonQuickAccessToolbar* toolbar = ribbon_->QuickAccessToolbar();
  const ObjectLink link(subject_.link ? subject_.link->OriginalLink() : nullptr);
  if (toolbar->Contains(link.Get())) {
    Add(ResourceStringText(dxSBAR_REMOVEFROMQAT), [link](TdxCustomRibbon* ribbon) {
      if (link) ribbon->QuickAccessToolbar()->Remove(link.Get());
    });
    return;
  }
  if (!link) {
    const ObjectLink group(Group());
    Add(ResourceStringText(dxSBAR_ADDTOQAT), [group](TdxCustomRibbon* ribbon) {
      if (group) ribbon->QuickAccessToolbar()->AddGroupButton(group.Get());
    })->SetEnabled(toolbar->CanAddGroupButton(group.Get()));
    return;
  }
  const std::string name = RemoveAccelChars(link->Caption());
  const std::string caption =
      name.empty() ? ResourceStringText(dxSBAR_ADDTOQAT)
                   : Format(ResourceStringText(dxSBAR_ADDTOQATITEMNAME), DoubleAmpersands(name));
  Add(caption, [item = ObjectLink(link->Item())](TdxCustomRibbon* ribbon) {
    if (item) ribbon->QuickAccessToolbar()->AddCommand(item.Get());
  })->SetEnabled(toolbar->CanAddCommand(link->Item()));
}

void RibbonEntries::AddMoreCommands() {
  Add(ResourceStringText(dxSBAR_MORECOMMANDS), [](TdxCustomRibbon* ribbon) {
    if (ribbon->OnMoreCommands) return ribbon->OnMoreCommands(ribbon);
    if (ribbon->HasUsableBarManager()) ribbon->BarManager()->Customizing(true);
  });
}

void RibbonEntries::AddPosition() {
  const bool isBelow = ribbon_->QuickAccessToolbar()->Position() == qtpBelowRibbon;
  Add(ResourceStringText(isBelow ? dxSBAR_SHOWABOVERIBBON : dxSBAR_SHOWBELOWRIBBON),
      [isBelow](TdxCustomRibbon* ribbon) {
        ribbon->QuickAccessToolbar()->SetPosition(isBelow ? qtpAboveRibbon : qtpBelowRibbon);
      });
}

void RibbonEntries::AddMinimize() {
  auto* entry = Add(
      ResourceStringText(dxSBAR_MINIMIZERIBBON),
      [](TdxCustomRibbon* ribbon) { ribbon->SetShowTabGroups(!ribbon->ShowTabGroups()); }, true);
  entry->SetChecked(!ribbon_->ShowTabGroups());
  entry->SetEnabled(ribbon_->FindVisibleTab(0));
}

}  // namespace

void PopulatePopupMenu(TdxCustomRibbon* ribbon, TdxBarItemLinks* links,
                       TdxRibbonPopupMenuItems items, const RibbonMenuSubject& subject) {
  if (!items.Has(rpmiItems)) links->Clear();
  RibbonEntries entries(ribbon, links, subject);
  if (items.Has(rpmiQATAddRemoveItem)) entries.AddToolbarEntry();
  if (items.Has(rpmiMoreCommands)) entries.AddMoreCommands();
  if (items.Has(rpmiQATPosition)) entries.AddPosition();
  if (items.Has(rpmiMinimizeRibbon)) entries.AddMinimize();
}

void AddLinkSwitches(TdxBarItemLinks* menu, const TdxBarItemLinks* links) {
  for (int i = 0; i < links->Count(); ++i) {
    TdxBarItemLink* link = links->Item(i);
    if (!link->Item() || link->IsGenerated()) continue;
    TdxBarInternalEntry::AddTo(menu, link->Caption(), [link = ObjectLink(link)] {
      if (link) link->SetVisible(!link->Visible());
    })->SetChecked(link->Visible());
  }
}

void OpenRibbonMenu(TdxCustomRibbon* ribbon, const std::function<void(TdxBarItemLinks*)>& fill) {
  if (!ribbon->HasUsableBarManager()) return;
  GetBarDesignController()->ClearInternalItems();
  TdxBarManager* manager = ribbon->BarManager();
  auto* menu = New<TdxRibbonContextMenuControl>(static_cast<TComponent*>(manager));
  menu->SetRibbon(ribbon);
  menu->Open([&](TdxBarItemLinks* links) {
    fill(links);
    manager->OnShowCustomizingPopup(manager, links);
  });
}

void ShowRibbonMenu(TdxCustomRibbon* ribbon, TdxRibbonPopupMenuItems items,
                    const RibbonMenuSubject& subject) {
  items.Exclude(rpmiItems);
  OpenRibbonMenu(ribbon,
                 [&](TdxBarItemLinks* links) { PopulatePopupMenu(ribbon, links, items, subject); });
}

// Beside the tabs there is no command to add.
void TdxCustomRibbon::ShowRibbonPopupMenu() {
  TdxRibbonPopupMenuItems items = GetPopupMenuItems();
  items.Exclude(rpmiQATAddRemoveItem);
  ShowRibbonMenu(this, items);
}
