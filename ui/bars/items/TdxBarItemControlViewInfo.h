#pragma once

#include <array>

#include "BarTypes.h"
#include "Rect.h"
#include "TcxInterfacedPersistent.h"

class TdxBarItemControl;

// What layouts of bars ask and say about an item.
class IdxBarItemControlViewInfo {
 public:
  virtual void UpdateViewState() = 0;
  virtual TdxBarItemAlign GetAlign() = 0;
  virtual TdxBarItemViewLevels GetAllowedViewLevels() = 0;
  virtual TRect GetBounds() = 0;
  virtual int GetColumnRowCount() = 0;
  virtual bool GetDistributed() = 0;
  virtual TdxBarItemPosition GetPosition() = 0;
  virtual TdxBarButtonGroupPosition GetPositionInButtonGroup() = 0;
  virtual TdxButtonGroupPlace GetButtonGroupPlace() = 0;
  virtual int GetRow() = 0;
  virtual TdxBarItemViewLevel GetViewLevel() = 0;
  virtual TdxBarItemViewLevel GetViewLevelForButtonGroup() = 0;
  virtual int GetWidthForViewLevel(TdxBarItemViewLevel level) = 0;
  virtual bool GetBeginGroup() = 0;
  virtual bool IsDistributedAssigned() = 0;
  virtual void SetBounds(const TRect& value) = 0;
  virtual void SetColumnRowCount(int value) = 0;
  virtual void SetDistributed(bool value) = 0;
  virtual void SetButtonGroupPlace(TdxButtonGroupPlace value) = 0;
  virtual void SetRow(int value) = 0;
  virtual void SetViewLevel(TdxBarItemViewLevel value) = 0;

 protected:
  ~IdxBarItemControlViewInfo() = default;
};

// An item that can take several columns, and so measures itself.
class IdxBarMultiColumnItemControlViewInfo {
 public:
  virtual bool CanCollapse() = 0;
  virtual bool GetCollapsed() = 0;
  virtual int GetColumnCount() = 0;
  virtual int GetMaxColumnCount() = 0;
  virtual int GetMinColumnCount() = 0;
  virtual int GetWidthForViewLevel(TdxBarItemViewLevel level) = 0;
  virtual void SetCollapsed(bool value) = 0;
  virtual void SetColumnCount(int value) = 0;

 protected:
  ~IdxBarMultiColumnItemControlViewInfo() = default;
};

// Where an item's control lies and how large it appears. Widths are measured once for each level.
class TdxBarItemControlViewInfo : public TcxInterfacedPersistent,
                                  public virtual IdxBarItemControlViewInfo {
  CLASS(TdxBarItemControlViewInfo, TcxInterfacedPersistent)
 public:
  using TcxInterfacedPersistent::Create;
  virtual void Create(TdxBarItemControl* control);
  TdxBarItemControl* Control() const { return control_; }
  // Nothing measured holds any longer.
  virtual void ResetFlags() { widths_ = {}; }
  const TRect& ImageBounds() const { return imageBounds_; }
  void SetImageBounds(const TRect& value) { imageBounds_ = value; }

  void UpdateViewState() override {}
  TdxBarItemAlign GetAlign() override;
  TdxBarItemViewLevels GetAllowedViewLevels() override { return allowedLevels_; }
  TRect GetBounds() override { return bounds_; }
  int GetColumnRowCount() override { return columnRowCount_; }
  bool GetDistributed() override;
  TdxBarItemPosition GetPosition() override;
  TdxBarButtonGroupPosition GetPositionInButtonGroup() override;
  TdxButtonGroupPlace GetButtonGroupPlace() override { return buttonGroupPlace_; }
  int GetRow() override { return row_; }
  TdxBarItemViewLevel GetViewLevel() override { return viewLevel_; }
  TdxBarItemViewLevel GetViewLevelForButtonGroup() override { return groupViewLevel_; }
  int GetWidthForViewLevel(TdxBarItemViewLevel level) override;
  bool GetBeginGroup() override;
  bool IsDistributedAssigned() override;
  void SetBounds(const TRect& value) override { bounds_ = value; }
  void SetColumnRowCount(int value) override { columnRowCount_ = value; }
  void SetDistributed(bool value) override;
  void SetButtonGroupPlace(TdxButtonGroupPlace value) override { buttonGroupPlace_ = value; }
  void SetRow(int value) override { row_ = value; }
  void SetViewLevel(TdxBarItemViewLevel value) override { viewLevel_ = value; }

 protected:
  void Destroy() override;

 private:
  struct Width {
    bool isKnown = false;
    int value = 0;
  };
  TdxBarItemControl* control_ = nullptr;
  std::array<Width, 4> widths_{};
  TRect bounds_;
  TRect imageBounds_;
  int row_ = 0;             // in its column of a ribbon's group
  int columnRowCount_ = 0;  // when they share the height evenly
  TdxBarItemViewLevels allowedLevels_;
  TdxBarItemViewLevel viewLevel_ = ivlDefault;
  TdxBarItemViewLevel groupViewLevel_ = ivlDefault;
  TdxButtonGroupPlace buttonGroupPlace_ = bgplNone;
};
