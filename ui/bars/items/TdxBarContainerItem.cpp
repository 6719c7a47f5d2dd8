#include "TdxBarContainerItem.h"

#include <algorithm>

#include "BarSelection.h"
#include "Guards.h"
#include "InOneUpdate.h"
#include "Living.h"
#include "Published.h"
#include "PutItem.h"
#include "TCustomdxBarControl.h"
#include "TdxBarContainerLinkData.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"

std::span<const Published> TCustomdxBarContainerItem::PublishedItems() {
  static constexpr Published items[] = {MEMBER(OnGetData)};
  return items;
}

std::span<const Published> TdxBarContainerItem::PublishedItems() {
  static constexpr Published items[] = {PROPERTY(ItemLinks)};
  return items;
}

void TCustomdxBarContainerItem::Populate(TdxBarItemLinks* target, TdxBarContainerLinkData& data,
                                         int index) {
  const ScopedValue populating(isPopulating_, true);
  PopulateTargetLinks(target, data, index);
}

void TCustomdxBarContainerItem::PopulateTargetLinks(TdxBarItemLinks*, TdxBarContainerLinkData&,
                                                    int) {
  if (populationCount_++ == 0) OnGetData(this);
  if (!IsDying() && isListOutdated_ && ClearItemList()) isListOutdated_ = false;
}

void TCustomdxBarContainerItem::EndPopulation(TdxBarContainerLinkData& data) {
  if (populationCount_ > 0) --populationCount_;
  data.generated.clear();
}

TdxBarItemLink* TCustomdxBarContainerItem::AddGeneratedLink(TdxBarItemLinks* target,
                                                            TdxBarContainerLinkData& data,
                                                            TdxBarItem* item, int index) {
  std::string refusal;
  if (target->IsDying() || !target->CanContainItem(item, refusal)) return nullptr;
  const MessageScope memory;
  if (TdxBarItemLink* busy = target->TakeBusyLink(data, item)) {
    busy->SetIndex(std::min(index, target->Count() - 1));
    data.generated.emplace_back(busy);
    return busy;
  }
  const ObjectLink shown(item);
  const ObjectLink link(target->InsertLink(std::min(index, target->Count())));
  if (link && data.link) link->BecomeGenerated(data.link.Get());
  PutItem(link, shown);
  if (link) data.generated.emplace_back(link);
  return link.Get();
}

void TCustomdxBarContainerItem::ContentChanged() {
  isListOutdated_ = true;
  if (isPopulating_ || IsLoading() || IsDying() || !BarManager() || BarManager()->IsDestroying())
    return;
  if (BarManager()->IsUpdateLocked()) return BarManager()->AddChangedContainer(this);
  // All of them let go before the first is built again: its items are made anew only then.
  std::vector<TCustomdxBarControl*> bars;
  for (const TdxBarItemLink* link : Links())
    if (link->BarControl()) bars.push_back(link->BarControl());
  InOneUpdate(BarManager(), [&] {
    for (TCustomdxBarControl* bar : Living(bars)) {
      const ScopedValue keeps(bar->Selection().keepsItemInUse, true);
      bar->DestroyControls();
    }
    for (TCustomdxBarControl* bar : Living(bars)) bar->CreateControls();
    VisibleChanged();
  });
}

// --- Own links ---

void TdxBarContainerItem::Create(TComponent* owner) {
  Inherited::Create(owner);
  ItemLinks()->OnChange = TNotifyEvent::Of<&TdxBarContainerItem::LinksChanged>(this);
}

bool TdxBarContainerItem::HasVisibleLinks() {
  const TdxBarItemLinks* links = ItemLinks();
  for (int i = 0; i < links->Count(); ++i)
    if (links->Item(i)->CanBeVisible()) return true;
  return false;
}

void TdxBarContainerItem::PopulateTargetLinks(TdxBarItemLinks* target,
                                              TdxBarContainerLinkData& data, int index) {
  Inherited::PopulateTargetLinks(target, data, index);
  if (target == ItemLinks()) return;
  bool beginsGroup = FirstLinkBeginsGroup();
  for (TdxBarItemLink* own : Living(ItemLinks())) {
    const ObjectLink link(own->Item() ? AddGeneratedLink(target, data, own->Item(), index)
                                      : nullptr);
    if (!link) {
      beginsGroup |= Is<TdxBarSeparator>(own->Item());  // as a toolbar has it
      continue;
    }
    ++index;
    if (!own->IsDying()) link->Assign(own);
    if (link && std::exchange(beginsGroup, false)) link->SetBeginGroup(true);
  }
}
