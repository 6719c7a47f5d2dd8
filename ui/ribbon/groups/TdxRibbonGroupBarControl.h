#pragma once

#include "IdxFadingObject.h"
#include "TdxBarCaptionButtons.h"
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
  // Whether that has changed since it was last noted.
  bool IsCollapsedNews() const { return wasCollapsed_ != IsCollapsed(); }
  bool NoteCollapsed();

  void DrawBarParentBackground(HDC dc) override;
  // The dock lays out all its groups; only the caption's buttons follow the size.
  void RecalcViewInfo() override { PlaceCaptionButtons(); }
  TdxBarItemViewLevel GetItemControlViewLevel(TdxBarItemControl* control) override;
  TdxBarDesignActions ForbiddenDesignActions() override {
    return {daPaintStyle, daMostRecentlyUsed};
  }
  bool HasViewLevels() override { return true; }
  bool HasShortCuts() override;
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
  ClassRef<TdxBarAccessibilityHelper> AccessibilityHelperClass() override;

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

  // --- Buttons in the caption (GroupCaptionButtons.cpp) ---
  bool HasCaptionButtons() override;
  void CalcCaptionButtons() override;
  void CaptionButtonClick(int index) override;
  void DrawCaptionButtons(HDC dc);

  // --- In a form that is being designed (GroupDesigning.cpp) ---
  TRect DesignSelectorRect();  // in the window; else empty
  void DrawDesignSelector(HDC dc);

  TPoint CalcHintPosition(TPoint cursor, int hintHeight) override;
  void MakeControlVisible(TdxBarItemControl* control) override;

 protected:
  void Destroy() override;
  void Paint() override;
  void MouseDown(TMouseButton button, TShiftState shift, int x, int y) override;
  void MouseMove(TShiftState shift, int x, int y) override;
  void MouseUp(TMouseButton button, TShiftState shift, int x, int y) override;
  void PlaceCaptionButtons();
  ClassRef<TCustomdxBarControlViewInfo> ViewInfoClass() override;

 private:
  void HotChanged();
  bool PressDesignSelector(TMouseButton button, TShiftState shift, TPoint point);
  TPoint InWindow(int x, int y);
  TdxBarCaptionButton* CaptionButtonAt(TPoint point);  // in the window; nil beside them

  TdxCustomRibbon* ribbon_ = nullptr;
  IdxFadingElementData* fading_ = nullptr;
  ObjectLink<TdxBarCaptionButton> pressedCaptionButton_;
  int captionButtonCount_ = 0;  // that the layout knows
  bool wasCollapsed_ = false;
};
