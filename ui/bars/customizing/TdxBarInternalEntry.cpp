#include "TdxBarInternalEntry.h"

#include "BarItemRegistry.h"
#include "TdxBarDesignController.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "TdxBarQuickCustItemControl.h"

TdxBarInternalEntry* TdxBarInternalEntry::AddTo(TdxBarItemLinks* links, const std::string& caption,
                                                std::function<void()> action, bool beginsGroup) {
  auto* entry = New<TdxBarInternalEntry>(static_cast<TComponent*>(links->BarManager()));
  GetBarDesignController()->AddInternalItem(entry);
  entry->SetCaption(caption);
  entry->action_ = std::move(action);
  links->AddItem(entry)->SetBeginGroup(beginsGroup);
  return entry;
}

void TdxBarInternalEntry::SetChecked(bool value) {
  SetButtonStyle(bsChecked);
  SetDown(value);
}

void TdxBarInternalEntry::ExecuteClick() {
  // It may free the entry.
  const auto action = action_;
  action();
}

TdxBarItemControlClass TdxBarInternalEntry::GetItemControlClass(bool) {
  if (isMarkedBeside_) return TdxBarQuickCustItemControl::Class();
  return BarItemControlClassOf(TdxBarButton::Class());
}

TdxBarInternalSubItem* TdxBarInternalSubItem::AddTo(TdxBarItemLinks* links,
                                                    const std::string& caption, bool beginsGroup) {
  auto* entry = New<TdxBarInternalSubItem>(static_cast<TComponent*>(links->BarManager()));
  GetBarDesignController()->AddInternalItem(entry);
  entry->SetCaption(caption);
  entry->ItemLinks()->SetInternal(true);
  entry->ItemLinks()->SetUseRecentItems(false);
  links->AddItem(entry)->SetBeginGroup(beginsGroup);
  return entry;
}

TdxBarItemControlClass TdxBarInternalSubItem::GetItemControlClass(bool) {
  return BarItemControlClassOf(TdxBarSubItem::Class());
}
