#pragma once

#include "TdxRibbonCustomBarControl.h"

class TdxRibbonGroupBarControlViewInfo;
class TdxRibbonTabGroup;

// A group: the items in up to three rows above the caption; or, when there is no room for them, one
// button that shows the group below itself.
class TdxRibbonGroupBarControl : public TdxRibbonCustomBarControl {
  CLASS(TdxRibbonGroupBarControl, TdxRibbonCustomBarControl)
 public:
  void CreateForBar(TComponent* manager, TdxBar* bar) override;

  TdxCustomRibbon* GetRibbon() override { return ribbon_; }
  // Nil once the group has let the toolbar go.
  TdxRibbonTabGroup* FindTabGroup() const;
  TdxRibbonGroupBarControlViewInfo& GroupViewInfo() const;
  bool IsCollapsed() const;
  // Whether that has changed since it was last asked.
  bool NoteCollapsed();

  void DrawBarParentBackground(HDC dc) override;
  void RecalcViewInfo() override {}  // the dock does, for all its groups
  TdxBarItemViewLevel GetItemControlViewLevel(TdxBarItemControl* control) override;
  TRect NonClientOffsets(TdxBarDockingStyle style) override;
  bool IsMouseOverCaptionArea() override;
  // The button of a collapsed group.
  bool HasMark() override { return IsCollapsed(); }
  TRect GetMarkRect() override { return ClientRect(); }
  void SetMarkState(TdxBarMarkState value) override;
  std::string GetMarkHint() override { return GetCaption(); }
  ClassRef<TdxBarControl> QuickControlClass() override;
  void CloseUp() override;

 protected:
  void Paint() override;
  ClassRef<TCustomdxBarControlViewInfo> ViewInfoClass() override;

 private:
  TdxCustomRibbon* ribbon_ = nullptr;
  bool wasCollapsed_ = false;
};
