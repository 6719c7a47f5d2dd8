#include "InOneUpdate.h"
#include "Living.h"
#include "PutItem.h"
#include "TdxBar.h"
#include "TdxBarItem.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "TdxBarMergeData.h"

// The links of one bar within those of another.

namespace {

struct MergePlace {
  TdxBarItemMergeKind kind = mkNone;
  int index = -1;
};

bool AreSameKind(TdxBarItem* a, TdxBarItem* b) {
  return a && b && a->IsSameKind(b) && b->IsSameKind(a) && a->GetItemLinks() && b->GetItemLinks();
}

// The last menu with the same caption, else behind what is to come right before it.
MergePlace FindPlace(const TdxBarItemLinks* links, const TdxBarItemLink* source) {
  TdxBarItem* item = source->Item();
  if (item->MergeKind() == mkNone) return {};
  for (int i = links->Count() - 1; item->MergeKind() == mkMergeByCaption && i >= 0; --i) {
    TdxBarItem* other = links->Item(i)->Item();
    if (other && other->MergeKind() == mkMergeByCaption &&
        links->Item(i)->Caption() == source->Caption() && AreSameKind(other, item))
      return {mkMergeByCaption, i};
  }
  MergePlace place{mkAdd, 0};
  int order = 0;
  for (int i = 0; i < links->Count(); ++i) {
    const TdxBarItem* other = links->Item(i)->Item();
    if (!other || other->MergeOrder() < order || other->MergeOrder() > item->MergeOrder()) continue;
    order = other->MergeOrder();
    place.index = i + 1;
  }
  return place;
}

}  // namespace

void TdxBarItemLinks::Merge(TdxBarItemLinks* source) {
  for (TdxBarItemLink* link : Living(source)) {
    if (IsDying()) return;
    if (!link->Item() || link->IsGenerated()) continue;
    auto [kind, index] = FindPlace(this, link);
    manager_->OnMergeItemLink(manager_, this, source, link, kind, index);
    if (IsDying() || !link->Item() || index < 0) continue;
    if (kind == mkMergeByCaption && index < Count() &&
        AreSameKind(Item(index)->Item(), link->Item())) {
      Item(index)->Item()->GetItemLinks()->Merge(link->Item()->GetItemLinks());
    } else if (std::string refusal;
               kind == mkAdd && index <= Count() && CanContainItem(link->Item(), refusal)) {
      InOneUpdate(this, [&, at = index] {
        const ObjectLink item(link->Item());
        const ObjectLink copy(InsertLink(at));
        PutItem(copy, item);
        if (copy && link->Item()) copy->Assign(link);
        if (!copy) return;
        copy->SetOriginalLink(link);
        copy->SetMergedFrom(TdxBarMergeData::BarBeingMerged());
      });
    }
  }
}

void TdxBarItemLinks::Unmerge(TdxBar* bar) {
  for (TdxBarItemLink* link : Living(this)) {
    TdxBarItemLinks* below = link->Item() ? link->Item()->GetItemLinks() : nullptr;
    const bool isOrphan = link->IsMerged() && !link->MergedFrom();  // its bar is dying
    if (link->IsMerged() && (!bar || isOrphan || link->MergedFrom() == bar))
      ObjectLife::End(link);
    else if (below)
      below->Unmerge(bar);
  }
}
