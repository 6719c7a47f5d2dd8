#pragma once

#include <optional>

#include "ObjectLink.h"
#include "Store.h"
#include "TcxOwnedInterfacedCollection.h"
#include "TdxBarItemControl.h"

class TBitmap;
class TdxBar;
class TdxBarItem;
class TdxBarItemLinks;
struct BarIniPlace;

// Puts an item on a bar or into a menu, with what the user has changed there. While it is shown it
// has a control.
class TdxBarItemLink : public TcxInterfacedCollectionItem, public virtual IdxBarSelectableItem {
  PUBLISHED_CLASS(TdxBarItemLink, TcxInterfacedCollectionItem)
 public:
  void Create(TCollection* collection) override;
  void Assign(TPersistent* source) override;
  void DefineProperties(TFiler* filer) override;
  void SetCollection(TCollection* value) override;

  TdxBarItem* Item() const { return item_; }
  // Nil frees the link; an item that the owner refuses does, too, and raises.
  void SetItem(TdxBarItem* value);
  // The link is about to go.
  void ForgetItem();
  TdxBarItemLinks* Owner() const;
  TdxBarManager* BarManager() const;
  TCustomdxBarControl* BarControl() const;

  // --- Its control ---
  TdxBarItemControl* Control() const { return control_; }
  void CreateControl();
  void FreeControl();
  // A menu that is open there goes, too, and with it who opened it: the bar would swallow his keys.
  void TakeControlAway();
  void RecreateControl();
  // The window of its field waits here for its next control: who types in it goes on there.
  HWND WaitingField;
  // Half of a text stands there, while the item had this one.
  std::optional<std::string> TextBehindTyped;
  const TRect& ItemRect() const { return itemRect_; }
  // Where a toolbar has no room for it, the mark opens and shows a copy. Else it is itself.
  TdxBarItemLink* ShowBehindMark();
  void SetItemRect(const TRect& value);
  // Of the row that it stands in.
  int RowHeight() const { return rowHeight_; }
  void SetRowHeight(int value) { rowHeight_ = value; }

  // --- What shows: the user's own, else the item's ---
  std::string Caption() const;
  TBitmap* Glyph() const;
  TdxBarPaintStyle PaintStyle() const;
  int Width() const;
  TdxBarUserDefines UserDefine() const { return userDefine_; }
  void SetUserDefine(TdxBarUserDefines value);
  const std::string& UserCaption() const { return userCaption_; }
  void SetUserCaption(const std::string& value);
  TBitmap* UserGlyph() const { return userGlyph_; }
  void SetUserGlyph(TBitmap* value);
  TdxBarPaintStyle UserPaintStyle() const { return userPaintStyle_; }
  void SetUserPaintStyle(TdxBarPaintStyle value);
  int UserWidth() const { return userWidth_; }
  void SetUserWidth(int value);

  // --- Place ---
  // As it shows: a hidden link passes its group mark on, the first one has none.
  bool BeginGroup() const;
  void SetBeginGroup(bool value);
  TdxBarButtonGroupPosition ButtonGroup() const { return buttonGroup_; }
  void SetButtonGroup(TdxBarButtonGroupPosition value) { Put(buttonGroup_, value); }
  TdxBarItemPosition Position() const { return position_; }
  void SetPosition(TdxBarItemPosition value) { Put(position_, value); }
  TdxBarItemViewLevels ViewLevels() const { return viewLevels_; }
  void SetViewLevels(TdxBarItemViewLevels value) { Put(viewLevels_, value); }
  bool Distributed() const { return distributed_; }
  void SetDistributed(bool value);
  // It was set for this link; a layout that changes it takes that back.
  bool IsDistributedAssigned() const { return isDistributedAssigned_; }
  void TakeDistributed(bool value);
  bool Visible() const { return visible_; }
  void SetVisible(bool value);
  bool CanBeVisible() const;
  void UpdateVisibility();
  // Gives its group mark to the next link when it goes.
  void TransferGroupToNext();
  int CanVisibleIndex() const;
  int VisibleIndex() const;

  // A container item has put its links in the place of this one.
  bool IsExpanded() const { return isExpanded_; }
  void SetExpanded(bool value) { isExpanded_ = value; }
  // Made by a container item for as long as it is seen.
  bool IsGenerated() const { return isGenerated_; }
  void BecomeGenerated(TdxBarItemLink* container);

  // --- Recently used ---
  bool MostRecentlyUsed() const { return mostRecentlyUsed_; }
  void SetMostRecentlyUsed(bool value);
  int UseCount() const { return useCount_; }
  int RecentIndex() const;
  void SetRecentIndex(int value);
  // Comes first among the recent ones, and the link that opened its menu with it.
  void RegisterUse(bool count);
  void ResetRecentData();

  // --- Keys ---
  bool MatchesAccelerator(int key, TShiftState shift) const;
  void UpdateAction();

  // --- Copies of links ---
  // The one that this was made from, for the mark's popup and merged bars; else itself.
  TdxBarItemLink* OriginalLink();
  void SetOriginalLink(TdxBarItemLink* value) { originalLink_ = value; }
  bool IsMerged() const { return isMerged_; }
  TdxBar* MergedFrom() const;
  void SetMergedFrom(TdxBar* value);
  TObject* UserData = nullptr;

  // --- IdxBarSelectableItem ---
  bool CanDeleteObject(bool force) override { return true; }
  void DeleteObject(bool force) override;
  void DoDesignAction(TdxBarDesignAction action) override;
  TdxBarManager* GetBarManager() override { return BarManager(); }
  TObject* GetObject() override { return this; }
  void AddDesignOwners(std::vector<TObject*>& list) override;
  IdxBarSelectableItem* GetNextSelectable() override;
  TObject* GetDesignParent() override;
  TdxBarDesignActions GetAllowedActions() override;
  void RepaintSelection() override;
  bool HasSeveralParts() override { return false; }
  bool SelectDesignParent() override;

 protected:
  friend class TdxBarItemLinks;
  void Destroy() override;
  void FreeParts() override;

 private:
  template <class T>
  void Put(T& field, T value) {
    if (Store(field, value)) Changed(true);
  }
  bool StandsApart() const;
  void UserGlyphChanged(TObject* sender);
  void Define(TdxBarUserDefine value);
  TdxBarItemLink* OpenerLink() const;
  void ReadFrom(const BarIniPlace& place);
  void WriteTo(const BarIniPlace& place) const;
  void ReadUseCount(const BarIniPlace& place);
  void WriteUseCount(const BarIniPlace& place) const;

  TdxBarItem* item_ = nullptr;
  TdxBarItemControl* control_ = nullptr;
  TBitmap* userGlyph_ = nullptr;
  ObjectLink<TdxBarItemLink> originalLink_;
  ObjectLink<TObject> mergedFrom_;
  TRect itemRect_;
  std::string userCaption_;
  std::string loadedItemName_;
  int rowHeight_ = 0;
  int userWidth_ = 0;
  int useCount_ = 0;
  int loadedUseCount_ = 0;
  int loadedRecentIndex_ = -1;
  TdxBarItemViewLevels viewLevels_ = kRealViewLevels;
  TdxBarUserDefines userDefine_;
  TdxBarPaintStyle userPaintStyle_ = psStandard;
  TdxBarButtonGroupPosition buttonGroup_ = bgpNone;
  TdxBarItemPosition position_ = ipBeginsNewRow;
  bool beginGroup_ = false;
  bool distributed_ = true;
  bool isDistributedAssigned_ = false;
  bool visible_ = true;
  bool loadedVisible_ = true;
  bool mostRecentlyUsed_ = true;
  bool isExpanded_ = false;
  bool isGenerated_ = false;
  bool isMerged_ = false;
};
