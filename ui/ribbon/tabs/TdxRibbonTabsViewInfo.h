#pragma once

#include <array>
#include <vector>

#include "ObjectLink.h"
#include "Rect.h"
#include "RibbonTypes.h"
#include "TabWidths.h"
#include "TdxCustomRibbonSkin.h"

class TcxCanvas;
class TdxCustomRibbon;
class TdxRibbonTabPainter;

// The header of one tab.
class TdxRibbonTabViewInfo : public TObject {
  CLASS(TdxRibbonTabViewInfo, TObject)
 public:
  void Create() override {}
  virtual void Create(TdxRibbonTab* tab) { tab_ = tab; }

  // Nil once the tab has gone; the row is laid out anew soon.
  TdxRibbonTab* Tab() const { return tab_.Get(); }
  const TRect& Bounds() const { return bounds_; }
  virtual TRect GetTextBounds() const;
  virtual TRect GetSeparatorBounds() const;
  virtual SkinTabState GetState() const;

  virtual void CalculateWidths(TdxCustomRibbon* ribbon);
  virtual void Calculate(const TRect& bounds, int separatorAlpha);
  void Paint(TcxCanvas* canvas, TdxRibbonTabPainter* painter);
  // Without its caption.
  void DrawBackground(TcxCanvas* canvas, TdxRibbonTabPainter* painter, const TRect& rect,
                      SkinTabState state);

  TabWidth width;
  bool canHaveSeparator = false;
  bool beginsContext = false;
  bool endsContext = false;

 private:
  ObjectLink<TdxRibbonTab> tab_;
  TRect bounds_;
  int separatorAlpha_ = 0;
};

// The row of tabs. It shrinks, then scrolls.
class TdxRibbonTabsViewInfo : public TObject {
  CLASS(TdxRibbonTabsViewInfo, TObject)
 public:
  void Create() override {}
  virtual void Create(TdxCustomRibbon* ribbon);

  // Those that are shown: first the ones without a context, then context by context.
  void RebuildTabs();
  virtual void Calculate(const TRect& bounds);
  int Count() const { return static_cast<int>(tabs_.size()); }
  TdxRibbonTabViewInfo* Item(int index) const {
    return tabs_.at(static_cast<std::size_t>(index)).get();
  }
  TdxRibbonTabViewInfo* Find(const TdxRibbonTab* tab) const;  // nil when it has no header
  int IndexOf(const TdxRibbonTab* tab) const;
  virtual ClassRef<TdxRibbonTabViewInfo> GetTabViewInfoClass() {
    return TdxRibbonTabViewInfo::Class();
  }

  const TRect& Bounds() const { return bounds_; }
  // Without the scroll buttons; empty ones are not shown.
  TRect GetClientBounds() const;
  const TRect& LeftScrollButton() const { return scrollButtons_[0]; }
  const TRect& RightScrollButton() const { return scrollButtons_[1]; }
  bool HasScrollButtons() const;
  int ScrollPosition() const { return scrollPosition_; }
  void SetScrollPosition(int value);
  void MakeTabVisible(const TdxRibbonTab* tab);
  // Some caption is cut.
  bool NeedsHints() const { return needsHints_; }

  void Paint(TcxCanvas* canvas);
  void PaintTab(TcxCanvas* canvas, const TdxRibbonTab* tab);
  void DrawTabBackground(TcxCanvas* canvas, const TdxRibbonTab* tab, const TRect& rect,
                         SkinTabState state);
  bool HitTest(TPoint point, RibbonHit& hit) const;

 protected:
  void Destroy() override;

 private:
  void PlaceTabs(int left, int separatorAlpha);
  void PlaceScrollButtons();

  TdxCustomRibbon* ribbon_ = nullptr;
  TdxRibbonTabPainter* painter_ = nullptr;
  std::vector<Owned<TdxRibbonTabViewInfo>> tabs_;
  std::array<TRect, 2> scrollButtons_{};
  TRect bounds_;
  int scrollPosition_ = 0;
  int scrollWidth_ = 0;
  bool needsHints_ = false;
};
