#include <algorithm>
#include <unordered_set>

#include "Guards.h"
#include "Numbers.h"
#include "Store.h"
#include "TdxBarItem.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "TdxBarPopupMenu.h"
#include "TdxBarSubMenuControl.h"

// Menus that first show only what is used.

namespace {

using LinkSet = std::unordered_set<const TdxBarItemLink*>;

LinkSet SetOf(const std::vector<TdxBarItemLink*>& links) {
  return {links.begin(), links.end()};
}

}  // namespace

// --- One link ---

void TdxBarItemLink::SetMostRecentlyUsed(bool value) {
  if (!Store(mostRecentlyUsed_, value)) return;
  ResetRecentData();
  if (control_) control_->RecalcBarControl();
  Changed(false);
}

int TdxBarItemLink::RecentIndex() const {
  return Owner()->RecentIndexOf(this);
}
void TdxBarItemLink::SetRecentIndex(int value) {
  Owner()->MoveRecentLink(this, value);
}

void TdxBarItemLink::RegisterUse(bool count) {
  if (!CanBeVisible()) return;
  const bool wasVisible = VisibleIndex() >= 0;
  if (Owner()->AllowsRecentItems()) {
    Owner()->MoveRecentLink(this, 0);
    if (count) ++useCount_;
  }
  if (CanVisibleIndex() < 0) return;
  if (!wasVisible && BarControl()) BarControl()->PostRecalc();
  if (TdxBarItemLink* opener = OpenerLink()) opener->OriginalLink()->RegisterUse(count);
}

// Of the item whose menu this link is in, while it is open.
TdxBarItemLink* TdxBarItemLink::OpenerLink() const {
  TObject* owner = Owner()->OwnerObject();
  if (auto* subItem = Cast<TCustomdxBarSubItem>(owner)) return subItem->GetActiveLink();
  const auto* menu =
      Is<TdxBarCustomPopupMenu>(owner) ? Cast<TdxBarSubMenuControl>(BarControl()) : nullptr;
  const TdxBarItemControl* opener = menu ? menu->OwnerItemControl() : nullptr;
  return opener && opener->Item() ? opener->Item()->GetActiveLink() : nullptr;
}

void TdxBarItemLink::ResetRecentData() {
  if (!BarManager()) return;
  useCount_ = mostRecentlyUsed_ ? BarManager()->RecentUseCount() : 0;
  if (mostRecentlyUsed_) return RegisterUse(false);
  const bool wasVisible = VisibleIndex() >= 0;
  Owner()->MoveRecentLink(this, Owner()->Count() - 1);
  if (wasVisible && BarControl()) BarControl()->PostRecalc();
}

// --- All links of a menu ---

bool TdxBarItemLinks::AllowsRecentItems() const {
  if (!manager_ || !useRecentItems_ || !manager_->IsRecentItemsStyle()) return false;
  const TCustomdxBarControl* parent = barControl_ ? barControl_->ParentBar() : nullptr;
  return !parent || !parent->ItemLinks() || parent->ItemLinks()->AllowsRecentItems();
}

void TdxBarItemLinks::MoveRecentLink(TdxBarItemLink* link, int index) {
  const int from = RecentIndexOf(link);
  const int to = std::clamp(index, 0, static_cast<int>(recent_.size()) - 1);
  if (from < 0 || from == to) return;
  recent_.erase(recent_.begin() + from);
  recent_.insert(recent_.begin() + to, link);
  if (recentItemCount_ >= 0) RebuildLists();
}

void TdxBarItemLinks::CompactRecentList() {
  std::ranges::stable_partition(
      recent_, [shown = SetOf(canBeVisible_)](const auto* link) { return shown.contains(link); });
  RebuildLists();
}

int TdxBarItemLinks::CalcRecentItemCount() const {
  if (!AllowsRecentItems() || canBeVisible_.empty()) return -1;
  const auto [least, most] =
      std::ranges::minmax(canBeVisible_, {}, [](const auto* link) { return link->UseCount(); });
  const int threshold = least->UseCount() + MulDiv(most->UseCount() - least->UseCount(),
                                                   100 - manager_->MostRecentItemsPercents(), 100);
  // Hidden links don't count, else a menu could open empty.
  int count = 0;
  int place = 0;
  const LinkSet shown = SetOf(canBeVisible_);
  for (const TdxBarItemLink* link : recent_) {
    if (!shown.contains(link)) continue;
    ++place;
    if (link->UseCount() >= threshold) count = place;
  }
  return count == CanVisibleItemCount() ? -1 : count;
}

std::vector<TdxBarItemLink*> TdxBarItemLinks::GetRecentLinks(int count) const {
  std::vector<TdxBarItemLink*> links;
  const LinkSet shown = SetOf(canBeVisible_);
  for (TdxBarItemLink* link : recent_) {
    if (std::ssize(links) == count) break;
    if (shown.contains(link)) links.push_back(link);
  }
  return links;
}

void TdxBarItemLinks::ShowRecentOnly() {
  const LinkSet shown = SetOf(GetRecentLinks(recentItemCount_));
  std::erase_if(visible_, [&](const TdxBarItemLink* link) { return !shown.contains(link); });
}

void TdxBarItemLinks::SetRecentItemCount(int value) {
  formerRecentItemCount_ = recentItemCount_;
  if (Store(recentItemCount_, AllowsRecentItems() ? value : -1)) RebuildLists();
}
void TdxBarItemLinks::RestoreRecentItemCount() {
  if (Store(recentItemCount_, formerRecentItemCount_)) RebuildLists();
}
void TdxBarItemLinks::SetUseRecentItems(bool value) {
  if (Store(useRecentItems_, value) && barControl_) barControl_->RecalcAll();
}

void TdxBarItemLinks::ApplyLoadedRecentData(bool withVisibility) {
  {
    const ScopedValue showingAll(recentItemCount_, -1);  // else each link makes the lists anew
    for (int i = Count() - 1; i >= 0; --i) {
      if (Item(i)->Item()) Item(i)->ResetRecentData();
      if (withVisibility) Item(i)->visible_ = Item(i)->loadedVisible_;
    }
    std::vector<TdxBarItemLink*> stored = recent_;
    std::erase_if(stored, [](const TdxBarItemLink* link) { return link->loadedRecentIndex_ < 0; });
    std::ranges::stable_sort(stored, {}, &TdxBarItemLink::loadedRecentIndex_);
    for (TdxBarItemLink* link : stored) {
      link->useCount_ = link->loadedUseCount_;
      MoveRecentLink(link, std::exchange(link->loadedRecentIndex_, -1));
    }
  }
  RebuildLists();
  if (barControl_) barControl_->RecalcAll();
}
