#pragma once

#include "IdxFadingObject.h"
#include "TdxRibbonCustomBarControl.h"

class TdxRibbonGroupBarControlViewInfo;
class TdxRibbonTabGroup;

// A group: the items in up to three rows above the caption; or, when there is no room for them, one
// button that shows the group below itself.
class TdxRibbonGroupBarControl : public TdxRibbonCustomBarControl, public virtual IdxFadingObject {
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
  void UpdateCaption() override;
  bool IsMouseOverCaptionArea() override;
  // The button of a collapsed group.
  bool HasMark() override { return IsCollapsed(); }
  TRect GetMarkRect() override { return ClientRect(); }
  void SetMarkState(TdxBarMarkState value) override;
  std::string GetMarkHint() override { return GetCaption(); }
  ClassRef<TdxBarControl> QuickControlClass() override;
  void CloseUp() override;

  // --- Below the mouse it looks different, and changes softly ---
  bool IsHot() const;
  void BeginHotTracking(TShiftState shift, TPoint point, TdxBarItemControl* control) override;
  void DoMouseLeave() override;
  bool CanFade() override;
  void FadingInvalidate() override;
  void SetFadingElementData(IdxFadingElementData* data) override { fading_ = data; }
  void ClearFadingElementData() override { fading_ = nullptr; }
  void GetFadingImages(FadingImages& images) override;
  IdxFadingElementData* FadingElementData() const { return fading_; }

  TPoint CalcHintPosition(TPoint cursor, int hintHeight) override;
  void MakeControlVisible(TdxBarItemControl* control) override;

 protected:
  void Destroy() override;
  void Paint() override;
  ClassRef<TCustomdxBarControlViewInfo> ViewInfoClass() override;

 private:
  void HotChanged();

  TdxCustomRibbon* ribbon_ = nullptr;
  IdxFadingElementData* fading_ = nullptr;
  bool wasCollapsed_ = false;
};
