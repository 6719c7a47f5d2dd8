#pragma once

#include "EnumNames.h"
#include "TPersistent.h"
#include "TdxCustomRibbonDockControl.h"

class TdxBar;
class TdxBarItem;
class TdxBarItemLink;
class TdxCustomRibbon;
class TdxRibbonQuickAccessBarControl;
class TdxRibbonQuickAccessGroupButton;
class TdxRibbonQuickAccessPainter;

NAMED_ENUM(TdxQuickAccessToolbarPosition, qtpAboveRibbon, qtpBelowRibbon)

// The dock of the quick-access toolbar. The ribbon gives it its place.
class TdxRibbonQuickAccessDockControl : public TdxCustomRibbonDockControl {
  CLASS(TdxRibbonQuickAccessDockControl, TdxCustomRibbonDockControl)
 public:
  using TdxCustomRibbonDockControl::Create;
  virtual void CreateForRibbon(TdxCustomRibbon* ribbon);
  TdxCustomRibbon* Ribbon() const { return ribbon_; }
  ClassRef<TdxBarControl> BarControlClass() override;
  TdxBarPainter* GetPainter() override;
  void FillBackground(HDC dc, const TRect& rect, const TRect& origin, HBRUSH brush,
                      TColor color) override;
  void UpdateRowSizes() override;

 protected:
  void FreeParts() override;

 private:
  TdxCustomRibbon* ribbon_ = nullptr;
  TdxRibbonQuickAccessPainter* painter_ = nullptr;
};

// Which toolbar is the quick-access toolbar, and where it is.
class TdxRibbonQuickAccessToolbar : public TPersistent {
  PUBLISHED_CLASS(TdxRibbonQuickAccessToolbar, TPersistent)
 public:
  void Create() override {}
  virtual void Create(TdxCustomRibbon* ribbon);
  void Assign(TPersistent* source) override;

  TdxRibbonQuickAccessDockControl* DockControl() const { return dockControl_; }
  TdxQuickAccessToolbarPosition Position() const { return position_; }
  void SetPosition(TdxQuickAccessToolbarPosition value);
  TdxBar* Toolbar() const { return toolbar_; }
  // Groups that show the toolbar go.
  void SetToolbar(TdxBar* value);
  // The toolbar dies.
  void ForgetToolbar();
  bool Visible() const { return visible_; }
  void SetVisible(bool value);
  // Its window while it is shown.
  TdxRibbonQuickAccessBarControl* BarControl() const;

  // --- What stands on it ---
  // The link, or the one that it is a copy of.
  bool Contains(TdxBarItemLink* link) const;
  // Not twice, and only what a toolbar can have.
  bool CanAddCommand(TdxBarItem* item) const;
  void AddCommand(TdxBarItem* item);
  // A button that shows a whole group.
  TdxRibbonQuickAccessGroupButton* FindGroupButton(const TdxBar* group) const;
  bool HasGroupButton(const TdxBar* group) const { return FindGroupButton(group); }
  bool CanAddGroupButton(TdxBar* group) const;
  // Nil when it cannot.
  TdxBarItemLink* AddGroupButton(TdxBar* group);
  void Remove(TdxBarItemLink* link);
  // The group looks different, or it is none any longer.
  void RefreshGroupButton(const TdxBar* group, bool remove = false);

 protected:
  void Destroy() override;

 private:
  void FreeGroupButtons();

  TdxCustomRibbon* ribbon_ = nullptr;
  TdxRibbonQuickAccessDockControl* dockControl_ = nullptr;
  TdxBar* toolbar_ = nullptr;
  TdxQuickAccessToolbarPosition position_ = qtpAboveRibbon;
  bool visible_ = true;
};
