#pragma once

#include <memory>

#include "TdxBarControl.h"
#include "TdxRibbonGroupLayoutCalculator.h"

class TdxRibbonGroupBarControl;

// How the items of a group lie, and how large that makes it. The dock's view info calls it, as it
// fits all groups into their area.
class TdxRibbonGroupBarControlViewInfo : public TCustomdxBarControlViewInfo,
                                         private IdxRibbonGroupLayoutHost {
  CLASS(TdxRibbonGroupBarControlViewInfo, TCustomdxBarControlViewInfo)
 public:
  bool IsCollapsed() const { return isCollapsed_; }
  // With the frame.
  TSize GetGroupSize();
  virtual TSize GetNonContentSize();

  // --- Where key tips stand, on the screen: at three rows, and below the caption. Raises while the
  // group cannot be seen. ---
  int GetRowKeyTipBaseLine(int row);
  int GetBottomKeyTipBaseLine();

  // --- Layout, step by step ---
  // Everything as large as it may be.
  void Calculate() override;
  bool IsCalculated() const { return static_cast<bool>(calculator_); }
  // The steps by which it can become narrower, after PrepareReduction.
  TdxRibbonGroupLayoutCalculator& Calculator() { return *calculator_; }
  void Collapse();
  // Moves the items to where they are now.
  virtual void FinishCalculation();

  // A layout that it has had. It can be taken up again as long as the items are the same.
  struct Arrangement {
    struct Item {
      TRect bounds;
      TdxBarItemViewLevel level;
    };
    std::vector<Item> items;
    std::vector<Separator> separators;
    TSize contentSize;
    bool isCollapsed = false;
  };
  Arrangement GetArrangement() const;
  void SetArrangement(const Arrangement& value);

 private:
  TdxRibbonGroupBarControl* Group() const;
  TRect ShownWindowRect() const;

  // --- IdxRibbonGroupLayoutHost ---
  int GetItemControlCount() override { return static_cast<int>(ItemControls().size()); }
  IdxBarItemControlViewInfo* GetItemViewInfo(int index) override;
  int GetMinContentWidth() override;
  SpacingInfo GetSpacingInfo() override;
  void DeleteSeparators() override { ClearSeparators(); }
  void AddSeparator(int index, const TRect& rect) override;
  void SetContentSize(TSize value) override { contentSize_ = value; }

  std::unique_ptr<TdxRibbonGroupLayoutCalculator> calculator_;
  TSize contentSize_;
  bool isCollapsed_ = false;
};
