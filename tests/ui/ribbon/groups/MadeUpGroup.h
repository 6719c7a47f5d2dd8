#pragma once

#include <array>
#include <string>
#include <vector>

#include "TdxRibbonGroupLayoutCalculator.h"

// An item that is only its widths at each level.
class MadeUpItem : public virtual IdxBarItemControlViewInfo {
 public:
  virtual ~MadeUpItem() = default;

  std::array<int, 4> widths{};  // 0: this level is not allowed
  TdxBarItemPosition position = ipBeginsNewRow;
  TdxBarItemAlign align = TdxBarItemAlign::iaLeft;
  TdxBarButtonGroupPosition inGroup = bgpNone;
  bool beginsGroup = false;
  bool distributed = false;
  bool isDistributedAssigned = false;

  TdxBarItemViewLevel level = ivlDefault;
  TdxButtonGroupPlace place = bgplNone;
  TRect bounds;
  int row = 0;
  int rowCount = 0;

  void UpdateViewState() override {}
  TdxBarItemAlign GetAlign() override { return align; }
  TdxBarItemViewLevels GetAllowedViewLevels() override {
    TdxBarItemViewLevels levels;
    for (int i = 0; i < 4; ++i)
      if (widths[static_cast<std::size_t>(i)] > 0)
        levels.Include(static_cast<TdxBarItemViewLevel>(i));
    return levels;
  }
  TRect GetBounds() override { return bounds; }
  int GetColumnRowCount() override { return rowCount; }
  bool GetDistributed() override { return distributed; }
  TdxBarItemPosition GetPosition() override { return position; }
  TdxBarButtonGroupPosition GetPositionInButtonGroup() override { return inGroup; }
  TdxButtonGroupPlace GetButtonGroupPlace() override { return place; }
  int GetRow() override { return row; }
  TdxBarItemViewLevel GetViewLevel() override { return level; }
  TdxBarItemViewLevel GetViewLevelForButtonGroup() override { return ivlSmallIcon; }
  int GetWidthForViewLevel(TdxBarItemViewLevel value) override {
    return widths.at(static_cast<std::size_t>(value));
  }
  bool GetBeginGroup() override { return beginsGroup; }
  bool IsDistributedAssigned() override { return isDistributedAssigned; }
  void SetBounds(const TRect& value) override { bounds = value; }
  void SetColumnRowCount(int value) override { rowCount = value; }
  void SetDistributed(bool value) override {
    distributed = value;
    isDistributedAssigned = false;
  }
  void SetButtonGroupPlace(TdxButtonGroupPlace value) override { place = value; }
  void SetRow(int value) override { row = value; }
  void SetViewLevel(TdxBarItemViewLevel value) override { level = value; }
};

// Takes 20 pixels for each column.
class MadeUpGallery : public MadeUpItem, public virtual IdxBarMultiColumnItemControlViewInfo {
 public:
  int columns = 0;
  bool collapsed = false;

  bool CanCollapse() override { return true; }
  bool GetCollapsed() override { return collapsed; }
  int GetColumnCount() override { return columns; }
  int GetMaxColumnCount() override { return 5; }
  int GetMinColumnCount() override { return 3; }
  int GetWidthForViewLevel(TdxBarItemViewLevel value) override {
    return collapsed ? MadeUpItem::GetWidthForViewLevel(value) : 20 * columns;
  }
  void SetCollapsed(bool value) override { collapsed = value; }
  void SetColumnCount(int value) override { columns = value; }
};

// Rows of 20 pixels, three of them; 3 pixels beside framed buttons, 2 at the sides.
class MadeUpGroup : public IdxRibbonGroupLayoutHost {
 public:
  std::vector<MadeUpItem*> items;
  std::vector<TRect> separators;
  int minWidth = 0;
  TSize size;
  TdxRibbonGroupLayoutCalculator calculator{*this, 20, 3};

  void Arrange() {
    calculator.PrepareLayout();
    calculator.ArrangeItems();
  }

  int GetItemControlCount() override { return static_cast<int>(items.size()); }
  IdxBarItemControlViewInfo* GetItemViewInfo(int index) override {
    return items[static_cast<std::size_t>(index)];
  }
  int GetMinContentWidth() override { return minWidth; }
  SpacingInfo GetSpacingInfo() override { return {3, 2, 2}; }
  void DeleteSeparators() override { separators.clear(); }
  void AddSeparator(int, const TRect& rect) override { separators.push_back(rect); }
  void SetContentSize(TSize value) override { size = value; }
};
