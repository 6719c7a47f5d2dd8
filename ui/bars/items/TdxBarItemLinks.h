#pragma once

#include <deque>
#include <optional>
#include <unordered_set>
#include <vector>

#include "Event.h"
#include "IdxBarLinksOwner.h"
#include "TCollection.h"
#include "TdxBarContainerLinkData.h"
#include "TdxBarItemLink.h"
#include "TdxBarItemOptions.h"

struct BarIniPlace;

// The links of one bar or menu, and what of them is available, could be seen and is seen.
class TdxBarItemLinks : public TCollection {
  CLASS(TdxBarItemLinks, TCollection)
 public:
  using TCollection::Create;
  virtual void Create(TdxBarManager* manager, IdxBarLinksOwner* owner);
  TPersistent* GetOwner() override;

  TdxBarManager* BarManager() const { return manager_; }
  void SetBarManager(TdxBarManager* value) { manager_ = value; }
  IdxBarLinksOwner* LinksOwner() const { return owner_; }
  TObject* OwnerObject() const { return owner_ ? owner_->GetLinksOwnerObject() : nullptr; }
  // Links of a menu have no place of their own on a bar.
  virtual bool IsMenuLinks() const;

  // --- Links ---
  TdxBarItemLink* Item(int index) const {
    return static_cast<TdxBarItemLink*>(TCollection::Item(index));
  }
  TdxBarItemLink* AddLink() { return static_cast<TdxBarItemLink*>(Add()); }
  TdxBarItemLink* AddItem(TdxBarItem* item);
  // A new item of the manager, in the category "Default".
  TdxBarItemLink* AddItemOfClass(ClassRef<TdxBarItem> itemClass);
  TdxBarItemLink* InsertLink(int index) { return static_cast<TdxBarItemLink*>(Insert(index)); }
  void MoveLink(int from, int to);
  int IndexOfItemName(const std::string& name) const;
  bool ContainsControl(const TdxBarItemControl* control) const;
  // Any of the menus inside; one that contains its opener would never end.
  bool ContainsOwner(TObject* owner) const;
  bool ContainsItem(const TdxBarItem* item) const;
  virtual bool CanContainItem(TdxBarItem* item, std::string& errorText);
  // Its owner does not hear of its changes.
  bool IsInternal() const { return isInternal_; }
  void SetInternal(bool value) { isInternal_ = value; }
  // For as long as they are seen, container items have links of their own making in their place.
  void ExpandContainers();
  // With their controls made anew, those that somebody works in wait for their place.
  void CollapseContainers(bool keepsBusyLinks = false);
  // One that a container had here before, because somebody works in it.
  TdxBarItemLink* TakeBusyLink(const TdxBarContainerLinkData& data, const TdxBarItem* item);

  // --- What shows ---
  void RebuildLists();
  int AvailableItemCount() const { return static_cast<int>(available_.size()); }
  TdxBarItemLink* AvailableItem(int index) const { return available_.at(index); }
  int CanVisibleItemCount() const { return static_cast<int>(canBeVisible_.size()); }
  TdxBarItemLink* CanVisibleItem(int index) const { return canBeVisible_.at(index); }
  int VisibleItemCount() const { return static_cast<int>(visible_.size()); }
  TdxBarItemLink* VisibleItem(int index) const { return visible_.at(index); }
  const std::vector<TdxBarItemLink*>& CanVisibleLinks() const { return canBeVisible_; }
  const std::vector<TdxBarItemLink*>& VisibleLinks() const { return visible_; }
  int CanVisibleIndexOf(const TdxBarItemLink* link) const;
  int VisibleIndexOf(const TdxBarItemLink* link) const;
  int RecentIndexOf(const TdxBarItemLink* link) const;
  // The leading ones that lie inside the bar's window.
  int GetFittingVisibleCount() const;
  TdxBarItemLink* FirstSelectableLink() const { return NextLink(nullptr); }
  TdxBarItemLink* LastSelectableLink() const { return PrevLink(nullptr); }
  // Round and round; with anyLink also those that cannot be selected.
  TdxBarItemLink* NextLink(TdxBarItemLink* start, bool anyLink = false) const;
  TdxBarItemLink* PrevLink(TdxBarItemLink* start, bool anyLink = false) const;

  // --- The window that shows them ---
  TCustomdxBarControl* BarControl() const { return barControl_; }
  void SetBarControl(TCustomdxBarControl* value) { barControl_ = value; }
  TCustomdxBarControl* CreateBarControl();
  void FreeBarControl();

  // --- Recently used; -1 shows all ---
  bool AllowsRecentItems() const;
  int CalcRecentItemCount() const;
  // Of those that can be visible, the ones that were used last.
  std::vector<TdxBarItemLink*> GetRecentLinks(int count) const;
  int RecentItemCount() const { return recentItemCount_; }
  void SetRecentItemCount(int value);
  void RestoreRecentItemCount();
  void MoveRecentLink(TdxBarItemLink* link, int index);
  // Those that can be seen come first.
  void CompactRecentList();
  bool UseRecentItems() const { return useRecentItems_; }
  void SetUseRecentItems(bool value);

  // --- Options ---
  TdxBarItemOptions* ItemOptions() const { return options_; }
  void OptionsChanged();
  void SetItemOptions(TdxBarItemOptions* value) { options_->Assign(value); }
  virtual int GetDefaultOptionValue(TdxBarItemOptionValue option) const;
  virtual int GetOptionValue(TdxBarItemOptionValue option) const;
  bool ShowDescriptions() const { return GetOptionValue(ioShowDescriptions) != 0; }
  bool ShowShortCuts() const { return GetOptionValue(ioShowShortCuts) != 0; }
  TdxBarMenuItemSize GetSizeOption() const {
    return static_cast<TdxBarMenuItemSize>(GetOptionValue(ioSize));
  }

  // --- Keys ---
  // The next one after `start` with this accelerator.
  virtual TdxBarItemLink* FindLinkForKey(int key, TShiftState shift, TdxBarItemLink* start);
  bool HandleShortCut(TShortCut shortCut);
  // Actions say anew what is enabled.
  void UpdateActions();

  // --- Merging, storing ---
  void Merge(TdxBarItemLinks* source);
  void Unmerge(TdxBar* bar);
  // `loaded` has these links as they are in the loaded form.
  void LoadFromIni(const BarIniPlace& place, const std::optional<BarIniPlace>& loaded);
  void SaveToIni(const BarIniPlace& place, const std::optional<BarIniPlace>& loaded);
  void LoadMostRecentlyUsed(const BarIniPlace& place);
  // Menus inside go back to the loaded form, too.
  void ResetItemLayouts(const BarIniPlace& base);
  // After the form has been read.
  void ResolveLoadedItems();

  TNotifyEvent OnChange;

 protected:
  friend class TdxBarItemLink;
  void Destroy() override;
  void FreeParts() override;
  void Update(TCollectionItem* item) override;
  void Notify(TCollectionItem* item, CollectionNotification action) override;
  // Among the first `count`, the next one after `start`.
  TdxBarItemLink* FindLinkForKeyIn(const std::vector<TdxBarItemLink*>& links, int count, int key,
                                   TShiftState shift, TdxBarItemLink* start) const;

 private:
  void RemoveRedundantSeparators();
  void ShowRecentOnly();
  // What was read with the links counts once all of them are there.
  void ApplyLoadedRecentData(bool withVisibility);
  using ItemNames = std::unordered_set<std::string>;
  void ReadLinks(const BarIniPlace& place, const ItemNames& newLinks);
  void ReadUseCounts(const BarIniPlace& place);
  void PlaceNewLinks(const std::vector<std::pair<ObjectLink<TdxBarItemLink>, std::string>>& links);
  TdxBarItemLink* Step(TdxBarItemLink* start, int direction, bool anyLink) const;

  TdxBarManager* manager_ = nullptr;
  IdxBarLinksOwner* owner_ = nullptr;
  TCustomdxBarControl* barControl_ = nullptr;
  TdxBarItemOptions* options_ = nullptr;
  std::vector<TdxBarItemLink*> available_;
  std::vector<TdxBarItemLink*> canBeVisible_;
  std::vector<TdxBarItemLink*> visible_;
  std::vector<TdxBarItemLink*> recent_;  // all, the most recently used first
  std::deque<TdxBarContainerLinkData> expanded_;
  std::vector<ObjectLink<TdxBarItemLink>> busyLinks_;  // of containers that are made anew
  int recentItemCount_ = -1;
  int formerRecentItemCount_ = -1;
  bool useRecentItems_ = true;
  bool isInternal_ = false;
  bool isExpanding_ = false;
};

// Of a toolbar.
class TdxBarControlItemLinks : public TdxBarItemLinks {
  CLASS(TdxBarControlItemLinks, TdxBarItemLinks)
 public:
  TdxBarItemLink* FindLinkForKey(int key, TShiftState shift, TdxBarItemLink* start) override;
};

// Of a menu.
class TdxBarSubMenuControlItemLinks : public TdxBarItemLinks {
  CLASS(TdxBarSubMenuControlItemLinks, TdxBarItemLinks)
 public:
  bool IsMenuLinks() const override { return true; }
  TdxBarItemLink* FindLinkForKey(int key, TShiftState shift, TdxBarItemLink* start) override;
};
