#include "InOneUpdate.h"
#include "Living.h"
#include "Published.h"
#include "Store.h"
#include "TdxCustomRibbon.h"
#include "TdxRibbonTab.h"

std::span<const Published> TdxRibbonContext::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Caption),
      PROPERTY(Color).Default(clWhite).Names(kColorNames),
      PROPERTY(Visible).Default(false),
  };
  return items;
}

std::string TdxRibbonContext::GetDisplayName() {
  return caption_.empty() ? Inherited::GetDisplayName() : caption_;
}

TdxCustomRibbon* TdxRibbonContext::Ribbon() const {
  return Collection() ? static_cast<TdxRibbonContexts*>(Collection())->Ribbon() : nullptr;
}

void TdxRibbonContext::SetCaption(const std::string& value) {
  if (Store(caption_, value)) Changed(false);
}
void TdxRibbonContext::SetColor(TColor value) {
  if (Store(color_, value)) Changed(false);
}

void TdxRibbonContext::SetVisible(bool value) {
  if (!Store(visible_, value)) return;
  const MessageScope memory;
  const TdxRibbonTab* active = Ribbon() ? Ribbon()->ActiveTab() : nullptr;
  if (!value && active && active->Context() == this) Ribbon()->LeaveActiveTab(0);
  if (Ribbon()) Ribbon()->TabShown();
  Changed(false);
}

int TdxRibbonContext::TabCount() const {
  int count = 0;
  for (int i = 0; i < Ribbon()->TabCount(); ++i)
    count += Ribbon()->Tabs()->Item(i)->Context() == this;
  return count;
}

TdxRibbonTab* TdxRibbonContext::Tab(int index) const {
  for (int i = 0; index >= 0 && i < Ribbon()->TabCount(); ++i) {
    TdxRibbonTab* tab = Ribbon()->Tabs()->Item(i);
    if (tab->Context() == this && index-- == 0) return tab;
  }
  return nullptr;
}

void TdxRibbonContext::Activate(bool selectsFirstTab) {
  if (TabCount() == 0 || (visible_ && !selectsFirstTab)) return;
  InOneUpdate(Ribbon(), [&] {
    SetVisible(true);
    if (IsDying()) return;
    if (TdxRibbonTab* first = Tab(0)) first->SetActive(true);
  });
}

// --- All contexts ---

void TdxRibbonContexts::Create(TdxCustomRibbon* ribbon) {
  ribbon_ = ribbon;
  Create(TdxRibbonContext::Class());
}
TPersistent* TdxRibbonContexts::GetOwner() {
  return ribbon_;
}
TdxRibbonContext* TdxRibbonContexts::Item(int index) const {
  return index >= 0 && index < Count() ? static_cast<TdxRibbonContext*>(TCollection::Item(index))
                                       : nullptr;
}

void TdxRibbonContexts::Update(TCollectionItem*) {
  ribbon_->Changed();
}

void TdxRibbonContexts::Notify(TCollectionItem* item, CollectionNotification action) {
  Inherited::Notify(item, action);
  if (action == CollectionNotification::Added || ribbon_->IsDestroying()) return;
  const MessageScope memory;
  for (TdxRibbonTab* tab : Living(ribbon_->Tabs()))
    if (tab->Context() == item) tab->SetContext(nullptr);
  // Of one that dies the tabs have heard already. They are shown now.
  ribbon_->TabShown();
  ribbon_->Changed();
}
