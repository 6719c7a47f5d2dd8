#include "ToolbarEntries.h"

#include "BarStrings.h"
#include "TdxBar.h"
#include "TdxBarDesignController.h"
#include "TdxBarInternalEntry.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "TdxBarMergeData.h"

void FillWithToolbars(TdxBarItemLinks* links) {
  links->Clear();
  TdxBarManager* manager = links->BarManager();
  if (!GetBarDesignController() || manager->IsCustomizingOrDesigning()) return;
  GetBarDesignController()->ClearInternalItems();
  for (TdxBar* bar : manager->Bars()->All()) {
    if (!bar->IsClosable() || bar->Hidden() || bar->MergeData().MergedWith) continue;
    auto* entry = TdxBarInternalEntry::AddTo(links, bar->Caption(), [shown = ObjectLink(bar)] {
      if (shown) shown->SetVisible(!shown->Visible());
    });
    entry->SetChecked(bar->Visible());
    entry->SetEnabled(bar->CanClose());
  }
  AddCustomizeEntry(links, true);
}

void AddCustomizeEntry(TdxBarItemLinks* links, bool beginsGroup) {
  TdxBarManager* manager = links->BarManager();
  if (!manager->CanCustomize) return;
  TdxBarInternalEntry::AddTo(
      links, ResourceStringText(dxSBAR_CUSTOMIZE), [manager] { manager->Customizing(true); },
      beginsGroup);
}
