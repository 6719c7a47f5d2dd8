#pragma once

#include <vector>

#include "BarControlAccessibility.h"
#include "ItemControlAccessibility.h"

class TdxRibbonGroupBarControl;
class TdxRibbonGroupsDockControl;

// The keyboard's view of the bars in a ribbon.

class TdxRibbonGroupsDockControlAccessibilityHelper : public TdxDockControlAccessibilityHelper {
  CLASS(TdxRibbonGroupsDockControlAccessibilityHelper, TdxDockControlAccessibilityHelper)
 public:
  TdxRibbonGroupsDockControl* Groups() const;
  // In the order in which they lie.
  int CountChildren() override;
  TcxAccessibilityHelper* GetChildHelper(int index) override;
  // Its tab. None while a minimized ribbon shows the groups in a window of their own: the keyboard
  // stays in there.
  TcxAccessibilityHelper* GetParentHelper() override;
  TdxBarAccessibilityHelper* KeyTipParent() override;
  TdxBarAccessibilityHelper* DefaultNavigationObject() override { return FindFirstSelectable(); }
  bool IsVisible() override;
};

// Tab goes on from the last item to the next bar.
class TdxRibbonBarControlAccessibilityHelper : public TdxBarControlAccessibilityHelper {
  CLASS(TdxRibbonBarControlAccessibilityHelper, TdxBarControlAccessibilityHelper)
 public:
  TdxBarAccessibilityHelper* NextSelectableFrom(int index, TShiftState shift) override;
  // Only what opens from another bar has key tips of its own.
  bool ActsAsKeyTipContainer() override;
  TdxBarAccessibilityHelper* KeyTipParent() override;
  // A popup closes, and what has opened it is selected.
  void EscapeToParentKeyTips() override;

 protected:
  bool IsPopup() const;
  virtual TdxBarAccessibilityHelper* Opener() { return KeyTipParent(); }
};

class TdxRibbonGroupBarControlAccessibilityHelper : public TdxRibbonBarControlAccessibilityHelper {
  CLASS(TdxRibbonGroupBarControlAccessibilityHelper, TdxRibbonBarControlAccessibilityHelper)
 public:
  TdxRibbonGroupBarControl* Group() const;
  // As one button, while it is collapsed.
  bool IsSelectableNow() override;
  bool IsKeyTipsOwner() override;
  TCustomdxBarControlAccessibilityHelper* ShowItems() override;

  TdxBarAccessibilityHelper* FindNeighbourObject(TdxBarDirection direction) override;
  TdxBarAccessibilityHelper* FindItemNeighbour(TdxBarItemControl* control,
                                               TdxBarDirection direction) override;
  bool IsKeyForNavigation(int key) override;
  bool ProcessNavigationKey(int key) override;
  void SelectObject(bool byTab) override;
  void UnselectObject(TdxBarAccessibilityHelper* next) override;

  std::string GetUserKeyTip() override;
  std::string GetAutoKeyTip() override;
  void GetKeyTipInfo(TdxBarKeyTipInfo& info) override;
  void CollectKeyTipsData(std::vector<Owned<TdxBarKeyTipData>>& list) override;
  // Those of its items work, too, though they are not seen.
  void AddKeyTipData(std::vector<Owned<TdxBarKeyTipData>>& list) override;
  void PlaceKeyTip(TdxBarItemControl* control, TdxBarKeyTipInfo& info) override;
  void PlaceCaptionKeyTip(TdxBarKeyTipInfo& info) override;
  void ExecuteKeyTip() override;

 protected:
  TdxBarAccessibilityHelper* Opener() override;

 private:
  TdxBarAccessibilityHelper* FindFrom(TdxBarAccessibilityHelper* element,
                                      TdxBarDirection direction);
  // What is scrolled away shows no key tip.
  void HideIfScrolledAway(TdxBarKeyTipInfo& info) const;
  std::vector<TdxBarAccessibilityHelper*> Candidates(TdxBarDirection direction);
  // Beside the groups, when there is nothing more in them.
  TdxBarAccessibilityHelper* FindOutside(TdxBarAccessibilityHelper* element,
                                         TdxBarDirection direction);
};

// The quick-access toolbar. Its key tips are numbers: 1 to 9, 09 to 01, 0A to 0Z.
class TdxRibbonQuickAccessBarControlAccessibilityHelper
    : public TdxRibbonBarControlAccessibilityHelper {
  CLASS(TdxRibbonQuickAccessBarControlAccessibilityHelper, TdxRibbonBarControlAccessibilityHelper)
 public:
  TcxAccessibilityHelper* GetParentHelper() override;
  // The mark, too.
  int CountChildren() override;
  TcxAccessibilityHelper* GetChildHelper(int index) override;
  TCustomdxBarControlAccessibilityHelper* ShowItems() override;
  TdxBarAccessibilityHelper* FindItemNeighbour(TdxBarItemControl* control,
                                               TdxBarDirection direction) override;
  void CollectKeyTipsData(std::vector<Owned<TdxBarKeyTipData>>& list) override;
  void PlaceKeyTip(TdxBarItemControl* control, TdxBarKeyTipInfo& info) override;
};

// What the toolbar had no room for; it keeps its numbers.
class TdxRibbonQuickAccessPopupAccessibilityHelper : public TdxRibbonBarControlAccessibilityHelper {
  CLASS(TdxRibbonQuickAccessPopupAccessibilityHelper, TdxRibbonBarControlAccessibilityHelper)
 public:
  void CollectKeyTipsData(std::vector<Owned<TdxBarKeyTipData>>& list) override;
  void PlaceKeyTip(TdxBarItemControl* control, TdxBarKeyTipInfo& info) override;

 protected:
  TdxBarAccessibilityHelper* Opener() override;
};

class TdxRibbonQuickAccessBarControlMarkAccessibilityHelper
    : public TdxBarControlMarkAccessibilityHelper {
  CLASS(TdxRibbonQuickAccessBarControlMarkAccessibilityHelper, TdxBarControlMarkAccessibilityHelper)
 public:
  bool ActsAsKeyTipContainer() override { return false; }
  bool ProcessNavigationKey(int key) override;
  // While the toolbar shows all, there is nothing behind it to type for.
  std::string GetAutoKeyTip() override;
  void GetKeyTipInfo(TdxBarKeyTipInfo& info) override;
  void ExecuteKeyTip() override;
};

// The button for a whole group.
class TdxRibbonQuickAccessGroupButtonControlAccessibilityHelper
    : public TdxBarButtonLikeControlAccessibilityHelper {
  CLASS(TdxRibbonQuickAccessGroupButtonControlAccessibilityHelper,
        TdxBarButtonLikeControlAccessibilityHelper)
 protected:
  bool IsDropDownPart() override { return true; }
};
