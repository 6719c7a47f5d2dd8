#include "QuickCustomizing.h"

#include "BarStrings.h"
#include "TdxBar.h"
#include "TdxBarControl.h"
#include "TdxBarInternalEntry.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "ToolbarEntries.h"

void AddQuickCustomizeEntry(TdxBarControl* toolbar, TdxBarItemLinks* links) {
  toolbar->FillQuickCustomizeLinks(
      TdxBarInternalSubItem::AddTo(links, ResourceStringText(dxSBAR_ADDREMOVEBUTTONS), true)
          ->ItemLinks());
}

void TdxBarControl::FillQuickCustomizeLinks(TdxBarItemLinks* links) {
  for (int i = 0; i < ItemLinks()->AvailableItemCount(); ++i) {
    TdxBarItemLink* link = ItemLinks()->AvailableItem(i);
    auto* entry =
        TdxBarInternalEntry::AddTo(links, link->Caption(), [shown = ObjectLink(link)] {
          if (shown) shown->SetVisible(!shown->Visible());
        });
    entry->SetGlyph(link->Glyph());
    entry->SetImageIndex(link->Item()->ImageIndex());
    entry->SetShortCut(link->Item()->ShortCut());
    entry->SetChecked(link->Visible());
    entry->SetCloseSubMenuOnClick(false);
  }
  const bool canReset = BarManager()->CanReset() && bar_->CanReset();
  if (canReset)
    TdxBarInternalEntry::AddTo(
        links, ResourceStringText(dxSBAR_RESETTOOLBAR),
        [bar = ObjectLink(bar_)] {
          if (bar) bar->ResetWithConfirmation();
        },
        true);
  AddCustomizeEntry(links, !canReset);
  for (int i = 0; i < links->Count(); ++i)
    static_cast<TdxBarInternalEntry*>(links->Item(i)->Item())->SetMarkedBeside(true);
}
