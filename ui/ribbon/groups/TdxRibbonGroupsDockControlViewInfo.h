#pragma once

#include <vector>

#include "TdxRibbonGroupBarControlViewInfo.h"

class TdxRibbonGroupBarControl;
class TdxRibbonGroupsDockControl;

// Makes the groups of a tab fit: step by step they give way, the last one first; then they scroll.
//
// The steps don't depend on the width. They are found out once, when some are needed, and kept with
// the width that each leads to, until the groups change.
class TdxRibbonGroupsDockControlViewInfo : public TObject {
  CLASS(TdxRibbonGroupsDockControlViewInfo, TObject)
 public:
  void Create() override {}
  virtual void Create(TdxRibbonGroupsDockControl* dock) { dock_ = dock; }

  virtual void Calculate(int width);
  // The groups have changed.
  void Reset() { groups_.clear(); }
  // Those that can be seen, in the order of the tab's groups.
  std::vector<TdxRibbonGroupBarControl*> Groups() const;
  int GetSpacing() const;
  int GetTotalWidth() const;

  // --- Scrolling ---
  int ScrollPosition() const { return scrollPosition_; }  // 0 or less
  bool HasLeftScrollButton() const { return scrollPosition_ < 0; }
  bool HasRightScrollButton() const { return hasRightButton_; }
  virtual void ScrollBy(int delta, int width);
  virtual void ResetScrolling();

 private:
  using Arrangement = TdxRibbonGroupBarControlViewInfo::Arrangement;
  // One group has given way.
  struct Step {
    std::size_t group;
    Arrangement arrangement;
    int totalWidth;
  };

  bool IsPrepared() const;
  void Prepare();
  void FindSteps();
  TdxRibbonGroupBarControlViewInfo& Info(std::size_t group) const;
  void TakeSteps(std::size_t count);
  void ClampScrollPosition(int width);

  TdxRibbonGroupsDockControl* dock_ = nullptr;
  std::vector<TdxRibbonGroupBarControl*> groups_;
  std::vector<Arrangement> first_;  // with everything as large as it may be
  std::vector<Step> steps_;
  std::vector<std::size_t> shown_;  // the step that each group shows, from 1; 0 for the first
  int fullWidth_ = 0;
  int scrollPosition_ = 0;
  bool hasRightButton_ = false;
};
