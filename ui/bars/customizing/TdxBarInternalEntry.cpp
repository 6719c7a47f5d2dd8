#include "TdxBarInternalEntry.h"

#include "BarItemRegistry.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "TdxBarQuickCustItemControl.h"

TdxBarInternalEntry* TdxBarInternalEntry::AddTo(TdxBarItemLinks* links, const std::string& caption,
                                                std::function<void()> action, bool beginsGroup) {
  auto* entry = AddInternalItem<TdxBarInternalEntry>(links, caption, beginsGroup);
  entry->action_ = std::move(action);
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
  auto* entry = AddInternalItem<TdxBarInternalSubItem>(links, caption, beginsGroup);
  entry->ItemLinks()->SetInternal(true);
  entry->ItemLinks()->SetUseRecentItems(false);
  return entry;
}

TdxBarItemControlClass TdxBarInternalSubItem::GetItemControlClass(bool) {
  return BarItemControlClassOf(TdxBarSubItem::Class());
}
