#include "QuickCustomizing.h"

#include "BarItemRegistry.h"
#include "BarStrings.h"
#include "TdxBar.h"
#include "TdxBarControl.h"
#include "TdxBarDesignController.h"
#include "TdxBarInternalEntry.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "TdxBarSubItem.h"
#include "ToolbarEntries.h"

namespace {

class TdxBarQuickAccessItem : public TdxBarSubItem {
  CLASS(TdxBarQuickAccessItem, TdxBarSubItem)
 public:
  void Create(TComponent* owner) override {
    Inherited::Create(owner);
    ItemLinks()->SetInternal(true);
    ItemLinks()->SetUseRecentItems(false);
  }
  TdxBarItemControlClass GetItemControlClass(bool) override {
    return BarItemControlClassOf(TdxBarSubItem::Class());
  }
};

}  // namespace

void AddQuickCustomizeEntry(TdxBarControl* toolbar, TdxBarItemLinks* links) {
  auto* entry = New<TdxBarQuickAccessItem>(static_cast<TComponent*>(links->BarManager()));
  GetBarDesignController()->AddInternalItem(entry);
  entry->SetCaption(ResourceStringText(dxSBAR_ADDREMOVEBUTTONS));
  toolbar->FillQuickCustomizeLinks(entry->ItemLinks());
  links->AddItem(entry)->SetBeginGroup(true);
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
}
