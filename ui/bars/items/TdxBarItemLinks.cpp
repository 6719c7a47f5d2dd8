#include "TdxBarItemLinks.h"

#include <algorithm>

#include "BarLookups.h"
#include "Guards.h"
#include "IdxBarChoosyItem.h"
#include "InOneUpdate.h"
#include "Input.h"
#include "Living.h"
#include "PutItem.h"
#include "StoredItemNames.h"
#include "TCustomdxBarControl.h"
#include "TdxBarItem.h"
#include "TdxBarManager.h"
#include "TdxBarPopupMenu.h"
#include "TdxBarSubItem.h"

namespace {

int PlaceOf(const std::vector<TdxBarItemLink*>& links, const TdxBarItemLink* link) {
  const auto found = std::ranges::find(links, link);
  return found == links.end() ? -1 : static_cast<int>(found - links.begin());
}

}  // namespace

void TdxBarItemLinks::Create(TdxBarManager* manager, IdxBarLinksOwner* owner) {
  manager_ = manager;
  owner_ = owner;
  options_ = New<TdxBarItemOptions>(this);
  Create(TdxBarItemLink::Class());
}

void TdxBarItemLinks::Destroy() {
  FreeBarControl();
}

void TdxBarItemLinks::FreeParts() {
  Free(options_);
}

TPersistent* TdxBarItemLinks::GetOwner() {
  return Cast<TPersistent>(OwnerObject());
}

bool TdxBarItemLinks::IsMenuLinks() const {
  return !Is<TdxBar>(OwnerObject());
}

// --- Links ---

TdxBarItemLink* TdxBarItemLinks::AddItem(TdxBarItem* item) {
  const MessageScope memory;
  ObjectLink<TdxBarItemLink> link;
  const ObjectLink added(item);
  InOneUpdate(this, [&] {
    link = AddLink();
    PutItem(link, added);
  });
  return link.Get();  // nil if a handler has taken it away again
}

TdxBarItemLink* TdxBarItemLinks::AddItemOfClass(ClassRef<TdxBarItem> itemClass) {
  return AddItem(manager_->AddItem(itemClass));
}

void TdxBarItemLinks::MoveLink(int from, int to) {
  const auto isPlace = [this](int index) { return index >= 0 && index < Count(); };
  if (from != to && isPlace(from) && isPlace(to)) Item(from)->SetIndex(to);
}

int TdxBarItemLinks::IndexOfItemName(const std::string& name) const {
  for (int i = 0; i < Count(); ++i)
    if (Item(i)->Item() && StoredItemName(Item(i)->Item()) == name) return i;
  return -1;
}

bool TdxBarItemLinks::ContainsControl(const TdxBarItemControl* control) const {
  for (int i = 0; i < Count(); ++i)
    if (Item(i)->Control() == control) return true;
  return false;
}

bool TdxBarItemLinks::ContainsOwner(TObject* owner) const {
  if (OwnerObject() == owner) return true;
  for (int i = 0; i < Count(); ++i) {
    TdxBarItem* item = Item(i)->Item();
    const TdxBarItemLinks* below = item ? item->GetItemLinks() : nullptr;
    if (below && below->ContainsOwner(owner)) return true;
  }
  return false;
}

bool TdxBarItemLinks::ContainsItem(const TdxBarItem* item) const {
  for (int i = 0; i < Count(); ++i) {
    TdxBarItem* own = Item(i)->Item();
    const TdxBarItemLinks* below = own ? own->GetItemLinks() : nullptr;
    if (own == item || (below && below->ContainsItem(item))) return true;
  }
  return false;
}

bool TdxBarItemLinks::CanContainItem(TdxBarItem* item, std::string& errorText) {
  auto* choosy = Supports<IdxBarChoosyItem>(item);
  if (choosy && !isInternal_ && !choosy->CanStandAmong(this, errorText)) return false;
  return !owner_ || owner_->CanContainItem(item, errorText);
}

// --- What shows ---

void TdxBarItemLinks::RebuildLists() {
  available_.clear();
  canBeVisible_.clear();
  const bool isDesigning = manager_ && manager_->IsDesigning();
  for (int i = 0; i < Count(); ++i) {
    TdxBarItemLink* link = Item(i);
    if (!link->Item() || link->IsExpanded()) continue;
    if (!isDesigning && !link->Item()->IsShowable()) continue;
    available_.push_back(link);
    if (isDesigning || link->Visible()) canBeVisible_.push_back(link);
  }
  visible_ = canBeVisible_;
  if (!isDesigning && recentItemCount_ >= 0) ShowRecentOnly();
  if (manager_ && !manager_->IsCustomizingOrDesigning() && UpdateCount() == 0)
    RemoveRedundantSeparators();
}

void TdxBarItemLinks::RemoveRedundantSeparators() {
  const TdxBarItemLink* next = nullptr;
  for (std::size_t i = visible_.size(); i-- > 0;) {
    TdxBarItemLink* link = visible_[i];
    const bool isSeparator = Is<TdxBarSeparator>(link->Item());
    if (isSeparator && (!next || Is<TdxBarSeparator>(next->Item()))) {
      std::erase(visible_, link);
      std::erase(canBeVisible_, link);
    }
    next = link;
  }
}

int TdxBarItemLinks::RecentIndexOf(const TdxBarItemLink* link) const {
  return PlaceOf(recent_, link);
}
int TdxBarItemLinks::CanVisibleIndexOf(const TdxBarItemLink* link) const {
  return PlaceOf(canBeVisible_, link);
}
int TdxBarItemLinks::VisibleIndexOf(const TdxBarItemLink* link) const {
  return PlaceOf(visible_, link);
}

int TdxBarItemLinks::GetFittingVisibleCount() const {
  if (IsMenuLinks() || !barControl_) return VisibleItemCount();
  const TRect client = barControl_->ClientRect();
  int count = 0;
  for (const TdxBarItemLink* link : visible_) {
    const TRect& rect = link->ItemRect();
    if (rect.IsEmpty() || rect.Right > client.Right || rect.Bottom > client.Bottom) break;
    ++count;
  }
  return count;
}

// From `start`, or from the far end, once round.
TdxBarItemLink* TdxBarItemLinks::Step(TdxBarItemLink* start, int direction, bool anyLink) const {
  const int count = GetFittingVisibleCount();
  int index = start ? VisibleIndexOf(start) : -1;
  if (index < 0) index = direction > 0 ? count - 1 : 0;
  for (int i = 0; i < count; ++i) {
    index = (index + direction + count) % count;
    TdxBarItemLink* link = VisibleItem(index);
    if (anyLink || (link->Control() && link->Control()->CanSelect())) return link;
  }
  return nullptr;
}
TdxBarItemLink* TdxBarItemLinks::NextLink(TdxBarItemLink* start, bool anyLink) const {
  return Step(start, +1, anyLink);
}
TdxBarItemLink* TdxBarItemLinks::PrevLink(TdxBarItemLink* start, bool anyLink) const {
  return Step(start, -1, anyLink);
}

// --- The window that shows them ---

TCustomdxBarControl* TdxBarItemLinks::CreateBarControl() {
  if (!barControl_ && owner_)
    if (TCustomdxBarControl* control = owner_->CreateBarControl()) control->SetItemLinks(this);
  return barControl_;
}

void TdxBarItemLinks::FreeBarControl() {
  if (!barControl_ || barControl_->IsDying()) return;
  const Alive alive(this);
  Free(barControl_);
  if (!alive || !barControl_) return;
  // A field that was left there has shown it again: its controls went with the former window.
  barControl_->ViewInfo()->Clear();
  barControl_->RecalcAll();
}

// --- Options ---

int TdxBarItemLinks::GetDefaultOptionValue(TdxBarItemOptionValue option) const {
  return option == ioShowShortCuts;
}

int TdxBarItemLinks::GetOptionValue(TdxBarItemOptionValue option) const {
  // A menu is as the one that it belongs to, unless it says otherwise.
  const TdxBarItemLinks* links = this;
  while (!links->options_->AssignedValues().Has(option)) {
    const TCustomdxBarControl* above =
        links->barControl_ ? links->barControl_->ParentBar() : nullptr;
    if (!above || !above->ItemLinks()) break;
    links = above->ItemLinks();
  }
  switch (option) {
    case ioShowDescriptions:
      return links->options_->ShowDescriptions();
    case ioShowShortCuts:
      return links->options_->ShowShortCuts();
    default:
      return links->options_->Size();
  }
}

void TdxBarItemLinks::OptionsChanged() {
  if (barControl_) barControl_->RecalcAll();
}

// --- Keys ---

TdxBarItemLink* TdxBarItemLinks::FindLinkForKey(int, TShiftState, TdxBarItemLink*) {
  return nullptr;
}

bool TdxBarItemLinks::HandleShortCut(TShortCut shortCut) {
  if (shortCut == 0) return false;
  const Alive alive(this);
  const auto isMeant = [=](TdxBarItemLink* link) {
    return link->Item() && link->Item()->ShortCut() == shortCut;
  };
  if (std::ranges::any_of(available_, isMeant)) {
    // What somebody has typed may be what enables it; Esc takes that back where it is grey.
    if (shortCut != VK_ESCAPE && !IsTypingHeard(shortCut)) return true;
    if (!alive) return true;
    // Its menu says what can be done now, as when it opens; it may be filled anew.
    if (auto* menu = Cast<TCustomdxBarSubItem>(OwnerObject())) menu->DoPopup();
    if (auto* menu = Cast<TdxBarCustomPopupMenu>(OwnerObject())) menu->OnPopup(menu);
  }
  if (!alive) return true;
  for (TdxBarItemLink* link : Living(this)) {
    if (!link->Item() || link->IsExpanded()) continue;
    // Every key comes here: only what it may mean is asked whether it is there and enabled.
    if (!isMeant(link) && !link->Item()->GetItemLinks()) continue;
    const ObjectLink asked(link->Item());
    link->UpdateAction();
    if (asked && asked->IsShowable() && asked->HandleShortCut(shortCut)) return true;
  }
  return !alive;
}

void TdxBarItemLinks::UpdateActions() {
  for (TdxBarItemLink* link : Living(this)) link->UpdateAction();
}

TdxBarItemLink* TdxBarItemLinks::FindLinkForKeyIn(const std::vector<TdxBarItemLink*>& links,
                                                  int count, int key, TShiftState shift,
                                                  TdxBarItemLink* start) const {
  const int first = PlaceOf(links, start);
  for (int i = 1; i <= count; ++i) {
    TdxBarItemLink* link = links[static_cast<std::size_t>((first + i) % count)];
    if (link->Control() && link->Control()->CanSelect() && link->Item()->IsLinkEnabled(link) &&
        link->MatchesAccelerator(key, shift))
      return link;
  }
  return nullptr;
}

TdxBarItemLink* TdxBarControlItemLinks::FindLinkForKey(int key, TShiftState shift,
                                                       TdxBarItemLink* start) {
  return FindLinkForKeyIn(VisibleLinks(), GetFittingVisibleCount(), key, shift, start);
}
TdxBarItemLink* TdxBarSubMenuControlItemLinks::FindLinkForKey(int key, TShiftState shift,
                                                              TdxBarItemLink* start) {
  return FindLinkForKeyIn(CanVisibleLinks(), CanVisibleItemCount(), key, shift, start);
}

// --- Changes ---

void TdxBarItemLinks::Notify(TCollectionItem* item, CollectionNotification action) {
  Inherited::Notify(item, action);
  auto* link = static_cast<TdxBarItemLink*>(item);
  if (action == CollectionNotification::Added) {
    recent_.push_back(link);
    return;
  }
  for (auto* list : {&available_, &canBeVisible_, &visible_, &recent_}) std::erase(*list, link);
}

void TdxBarItemLinks::Update(TCollectionItem* item) {
  if (IsDying()) return;
  RebuildLists();
  Inherited::Update(item);
  const Alive alive(this);
  auto* link = static_cast<TdxBarItemLink*>(item);
  if (isExpanding_) return;
  if (owner_ && !isInternal_) owner_->ItemLinksChanged(link);
  if (!alive) return;
  if (link && manager_ && !manager_->IsLoading() && !isInternal_)
    manager_->OnItemLinkChange(manager_, link);
  if (alive && !link && barControl_) barControl_->RecalcAll();
  if (alive) OnChange(this);
}
