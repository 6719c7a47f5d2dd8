#pragma once

#include "RibbonFormTypes.h"
#include "TdxCustomStatusBar.h"

class TdxBar;
class TdxBarPainter;
class TdxCustomRibbon;
class TdxCustomRibbonSkin;
class TdxStatusBarToolbarPanelStyle;

// The status bar of a form with a ribbon. It looks like the ribbon, can have toolbars in its panels
// and is a part of the form's frame. Without a ribbon it is flat.
class TdxRibbonStatusBar : public TdxCustomStatusBar, public virtual IdxRibbonFormBorderPart {
  PUBLISHED_CLASS(TdxRibbonStatusBar, TdxCustomStatusBar)
 public:
  // For a form that has none yet; nil stands for the main form.
  void Create(TComponent* owner) override;

  TdxCustomRibbon* Ribbon() const { return ribbon_; }
  void SetRibbon(TdxCustomRibbon* value);
  // Nil without a ribbon.
  TdxCustomRibbonSkin* RibbonSkin() const;
  // clDefault: what the ribbon's skin says.
  TColor Color() const { return ownColor_; }
  void SetColor(TColor value);
  // So that the toolbars fit.
  virtual int GetMinHeight();
  void MakeRoomForToolbars();
  // For toolbars while there is no ribbon.
  TdxBarPainter* DefaultBarPainter() const { return barPainter_; }

  // Nil when none has it.
  TdxStatusBarToolbarPanelStyle* FindPanelOf(const TdxBar* toolbar) const;

  void AdjustTextColor(TColor& color, bool active) override;
  void PainterChanged() override;
  void Recalculate() override;
  bool CanAcceptPanelStyle(ClassRef<TdxStatusBarPanelStyle> styleClass) override { return true; }
  void Notification(TComponent* component, TOperation operation) override;
  // Always to the form, below everything else.
  void SetParent(TWinControl* value) override;
  void SetBounds(int left, int top, int width, int height) override;

  // --- IdxRibbonFormBorderPart ---
  bool IsFormStatusBar(const TCustomForm* form) const override;
  int GetFormBorderHeight() const override { return Height(); }
  bool IsFirstPanelRaised() const override;
  bool IsSizeGripShown() const override;
  // Then the size grip has an edge.
  bool IsLastPanelRaised() const;

 protected:
  void Destroy() override;
  void FreeParts() override;
  ClassRef<TdxStatusBarPainter> GetPainterClass() override;
  TdxStatusBarPainterKind GetPainterKind() override { return spkOffice11; }
  void Dispatch(TMessage& message) override;
  void VisibleChanged() override;

 private:
  void RibbonChanged(TObject* sender, const void* args) { PainterChanged(); }
  void RefreshFormFrame();
  std::vector<TdxStatusBarToolbarPanelStyle*> Toolbars() const;
  void UpdateToolbars();

  TdxCustomRibbon* ribbon_ = nullptr;
  TdxBarPainter* barPainter_ = nullptr;
  TColor ownColor_ = clDefault;
  std::pair<bool, bool> ends_;
  bool isReady_ = false;
};
