#pragma once

#include "TdxCustomRibbonDockControl.h"
#include "TdxRibbonCustomBarControl.h"
#include "TdxStatusBarPanelStyle.h"

class TdxBar;
class TdxBarManager;
class TdxRibbonStatusBar;
class TdxRibbonStatusBarDockControl;

// A panel with a toolbar; only ribbons' status bars have them. A fixed one is as wide as its
// toolbar.
class TdxStatusBarToolbarPanelStyle : public TdxStatusBarPanelStyle {
  PUBLISHED_CLASS(TdxStatusBarToolbarPanelStyle, TdxStatusBarPanelStyle)
 public:
  void Create(TdxStatusBarPanel* panel) override;
  void DefineProperties(TFiler* filer) override;
  void Loaded() override;

  // Of the form. Raises when it has none.
  TdxBarManager* GetBarManager() const;
  TdxBar* Toolbar() const { return toolbar_; }
  void SetToolbar(TdxBar* value);
  virtual void UpdateToolbar();
  // With its frame.
  int GetToolbarHeight() const;

  bool IsSizable() override { return !Panel()->IsToldFixed(); }
  int GetContentMinWidth() override;
  bool NeedsRibbonStatusBar() override { return true; }
  void DrawContent(TcxCanvas* canvas, TRect rect, ClassRef<TdxStatusBarPainter> painter) override {}
  void BoundsChanged(const TRect& bounds) override;
  void UpdateSubControls() override;

 protected:
  void Destroy() override;
  void AssignFrom(TdxStatusBarPanelStyle* source) override;

 private:
  TdxRibbonStatusBar* RibbonStatusBar() const;
  void ReleaseToolbar();

  TdxRibbonStatusBarDockControl* dock_ = nullptr;
  TdxBar* toolbar_ = nullptr;
  std::string loadedToolbarName_;
};

// Fills the panel. Its toolbar fills it, in turn.
class TdxRibbonStatusBarDockControl : public TdxCustomRibbonDockControl {
  CLASS(TdxRibbonStatusBarDockControl, TdxCustomRibbonDockControl)
 public:
  using TdxCustomRibbonDockControl::Create;
  virtual void CreateForPanel(TdxRibbonStatusBar* bar, TdxStatusBarPanel* panel);
  TdxRibbonStatusBar* StatusBar() const { return bar_; }
  ClassRef<TdxBarControl> BarControlClass() override;
  TdxBarPainter* GetPainter() override;
  void FillBackground(HDC dc, const TRect& rect, const TRect& origin, HBRUSH brush,
                      TColor color) override;
  void UpdateRowSizes() override;
  void PlaceToolbar();

 protected:
  void FreeParts() override;

 private:
  TdxRibbonStatusBar* bar_ = nullptr;
  TdxStatusBarPanel* panel_ = nullptr;
  TdxBarPainter* painter_ = nullptr;
  ObjectLink<TObject> paintedRibbon_;  // by this painter
};

class TdxRibbonStatusBarBarControl : public TdxRibbonCustomBarControl {
  CLASS(TdxRibbonStatusBarBarControl, TdxRibbonCustomBarControl)
 public:
  TdxCustomRibbon* GetRibbon() override;
  void DrawBarParentBackground(HDC dc) override;
  // Where the program has chosen how a command may look, it is as small as that allows.
  TdxBarItemViewLevel GetItemControlViewLevel(TdxBarItemControl* control) override;
  void PlaceItems() override;
  // People choose what it shows, if the program allows it.
  bool CanShowCustomizingPopup(bool rightButton) override;
  void ShowCustomizingPopupFor(TdxBarItemControl* control) override;
  TdxBarDesignActions ForbiddenDesignActions() override {
    return {daPaintStyle, daPosition, daDistributed, daMostRecentlyUsed};
  }

 private:
  TdxRibbonStatusBarDockControl* Dock() const;
};
