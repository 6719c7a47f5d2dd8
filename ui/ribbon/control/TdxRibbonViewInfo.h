#pragma once

#include <array>

#include "Rect.h"
#include "RibbonTypes.h"
#include "TObject.h"

class TcxCanvas;
class TdxCustomRibbon;
class TdxRibbonContextsViewInfo;
class TdxRibbonTabsViewInfo;

// Where everything of a ribbon lies: from top to bottom the form's caption or the quick-access
// toolbar, the row of tabs, the groups, and the toolbar when it is below.
class TdxRibbonViewInfo : public TObject {
  CLASS(TdxRibbonViewInfo, TObject)
 public:
  void Create() override {}
  virtual void Create(TdxCustomRibbon* ribbon);

  // Also places the windows of the groups and of the toolbar, and sets the ribbon's height.
  virtual void Calculate();
  void Paint(TcxCanvas* canvas);
  RibbonHit HitTest(TPoint point) const;
  TdxRibbonTab* GetTabAtPos(TPoint point) const;
  TdxRibbonTabsViewInfo& Tabs() const { return *tabs_; }
  TdxRibbonContextsViewInfo& Contexts() const { return *contexts_; }

  // --- What is shown. `always` leaves aside that a small form hides the ribbon. ---
  bool ShouldHideRibbon() const;
  bool IsRibbonVisible(bool always = false) const;
  bool AreTabsVisible(bool always = false) const;
  bool AreGroupsVisible(bool always = false) const;
  bool IsQuickAccessToolbarVisible(bool always = false) const;
  bool IsApplicationButtonVisible(bool always = false) const;
  bool IsQuickAccessToolbarBelow() const;
  bool IsQuickAccessToolbarInCaption() const;
  bool IsHelpButtonVisible() const;
  bool AreMDIButtonsVisible() const;
  // The ribbon paints the form's caption.
  bool PaintsCaption() const;

  // --- Sizes ---
  virtual int GetRibbonHeight();
  virtual int GetCaptionHeight() const;
  virtual int GetTabsHeight() const;
  // With the frame around them; forced: as if they were shown.
  virtual int GetGroupsHeight(bool force = false) const;
  virtual TRect GetGroupsDockControlOffsets() const;
  virtual int GetScrollButtonWidth() const;
  // By which the groups reach into the row of tabs, so that the active one is open below.
  int GetTabsOverlap() const;
  // Above the tabs.
  int GetTopOffset() const;

  // --- Places ---
  const TRect& Bounds() const { return bounds_; }
  virtual TRect GetTabsRowBounds() const;
  virtual TRect GetTabsBounds() const;
  const TRect& ApplicationButtonBounds() const { return applicationButton_; }
  const TRect& ApplicationButtonImageBounds() const { return applicationButtonImage_; }
  TRect GetApplicationButtonGlyphBounds() const;
  // Of the form's text, between toolbar, contexts and buttons.
  const TRect& FormCaptionBounds() const { return formCaption_; }
  const TRect& QuickAccessToolbarBounds() const { return toolbar_; }
  const TRect& GroupsDockControlSiteBounds() const { return groupsSite_; }
  // Within the site.
  virtual TRect GetGroupsDockControlBounds() const;
  // A button of the ribbon; empty when it is not shown.
  TRect GetButtonBounds(RibbonPart part) const;
  RibbonButtonState GetButtonState(RibbonPart part) const;
  void InvalidateButton(RibbonPart part);

 protected:
  void Destroy() override;
  virtual TRect GetRibbonBounds() const;
  virtual void CalculateApplicationButton();
  virtual void CalculateGroupsDockControlSite();
  virtual void CalculateButtons();
  virtual void CalculateTabs();
  virtual void CalculateContexts();
  virtual void CalculateFormCaption();
  virtual void CalculateQuickAccessToolbar();
  // The room beside the items.
  virtual TRect GetQuickAccessToolbarOffsets(TSize content) const;
  virtual int GetQuickAccessToolbarAvailableWidth() const;

 private:
  int GetFormCaptionWidth() const;
  TRect GetFormCaptionRoom() const;
  TSize MeasureToolbar();
  TRect PlaceToolbar(TSize content) const;
  int GetQuickAccessToolbarLeft() const;
  bool HasGroupsBelowTabs() const;

  static constexpr int kPlaceholderHeight = 24;

  TdxCustomRibbon* ribbon_ = nullptr;
  TdxRibbonTabsViewInfo* tabs_ = nullptr;
  TdxRibbonContextsViewInfo* contexts_ = nullptr;
  TRect bounds_;
  TRect applicationButton_;
  TRect applicationButtonImage_;
  TRect toolbar_;
  TRect formCaption_;
  TRect groupsSite_;
  TRect helpButton_;
  std::array<TRect, 3> mdiButtons_{};
  bool paintsCaption_ = false;
  bool isPlaceholder_ = false;  // in a form designer, with nothing to show
};
