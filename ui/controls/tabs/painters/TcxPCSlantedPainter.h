#pragma once

#include "TcxPCStandardPainter.h"

// Tabs with slanted or cut corners, as the control's TabSlants say. Neighbours may overlap: the
// first ones are above, the open tab above all.
class TcxPCSlantedPainter : public TcxPCStandardPainter {
  CLASS(TcxPCSlantedPainter, TcxPCStandardPainter)
 public:
  TcxPCStyleID GetStyleID() override { return pcsSlanted; }
  std::string GetStyleName() override { return "Slanted"; }

  int CalculateTabLength(TcxTab* tab, int textWidth) override;
  int GetTabMinWidth(const TcxTab* tab) override { return GetTabImageAreaWidth(tab); }
  Spacing GetTabsSpacing() override;
  TcxPCTabsAreaInfo CalculateTabsArea(TcxPCNavigatorButtons buttons) override;
  TRect GetTabAdjustment(int i) override;
  bool IsPointInTab(int i, TPoint point) override;

 protected:
  using Points = std::vector<TPoint>;

  // --- Sizes ---
  TabPadding GetTabPadding(int i) override;
  void KeepAboveNextRow(TabPadding& padding);
  int GetTabMinHeight() override { return 0; }
  int GetTabContentHeight() override;
  int GetTabImageAreaWidth(const TcxTab* tab) override;
  TRect GetTabsAreaInsets() override;
  TRect GetEmbeddedInsets() override;
  int GetFrameWidth() override { return 1; }
  bool IsTabPressed(int) override { return false; }
  // How far a slanted end reaches into the tab.
  virtual int GetSlantSize();
  virtual TcxTabSlantPositions GetEffectiveSlantPositions();
  virtual int GetTabMinContentWidth();
  // At the row's ends, for tabs that reach beyond their place.
  virtual int GetTabsAreaExtension(TcxTabSlantPosition end);

  // --- Shapes, as on top of the page; `height` is without the edge towards it ---
  virtual Points GetTabOutline(int length, int height);

  // --- Drawing ---
  bool UsesPageColorForTab() override { return true; }
  TColor GetPlainTabColor(int i) override;
  TColor GetClientColor() override;
  virtual TColor GetOutlineColor() { return clBtnShadow; }
  void PaintTabs() override;
  void DrawTab(int i) override;
  void DrawTabFocus(int i) override;
  virtual void DrawTabLines(const SideView& view, int i, const Points& outline);
  virtual void DrawHighlightBand(const SideView& view, int i);
  virtual bool HasGradient(int i);
  void DrawClientFrame(TcxCanvas* canvas, const TRect& rect) override;
  void DrawPolyline(const SideView& view, Points points, TColor color);

  // --- Navigator ---
  int GetNavigatorButtonThickness() override { return 17; }
  int GetNavigatorButtonLength(TcxPCNavigatorButton button) override;
  int GetNavigatorButtonsDistance(TcxPCNavigatorButton button, TcxPCNavigatorButton next) override {
    return button == nbClose || next == nbClose ? 3 : 1;
  }
  int GetNavigatorToTabsGap() override { return 1; }
  int GetNavigatorEdgeOffset() override { return Info().IsEmbedded() ? 2 : 1; }
  int GetNavigatorEndOffset() override { return Info().IsEmbedded() ? 2 : 0; }
  TColor GetNavigatorButtonColor(TcxPCNavigatorButton button) override;
  Glyph GetNavigatorGlyph(TcxPCNavigatorButton button) override;
  TRect DrawNavigatorButtonFrame(TcxPCNavigatorButton button, const TRect& rect) override;

 private:
  // Slants are at the end where the row begins, or at the other one.
  SideView ViewAlongRow(int i) const {
    return {Info().TabBounds(i), Info().SideOfTab(i), Info().IsReversed()};
  }
  bool StartsAtOuterEdge(int i) const;
  int HeightOf(const SideView& view, int i) const;
  TcxRegion RegionOf(int i);
  void FillTab(const SideView& view, int i);
  void DrawRowEdge(int row);
};

// Tabs of a notebook: one long slanted side, and colours of their own.
class TcxPCOneNotePainter : public TcxPCSlantedPainter {
  CLASS(TcxPCOneNotePainter, TcxPCSlantedPainter)
 public:
  TcxPCStyleID GetStyleID() override { return pcsNotebook; }
  std::string GetStyleName() override { return "Notebook"; }
  bool AllowRotate() override { return false; }
  Spacing GetTabsSpacing() override { return {5 - GetSlantSize(), -3}; }

 protected:
  TabPadding GetTabPadding(int i) override;
  int GetSlantSize() override { return Info().RowHeight() + 2; }
  TcxTabSlantPositions GetEffectiveSlantPositions() override { return {spLeft}; }
  int GetTabMinContentWidth() override { return GetSlantSize() + 4; }
  int GetTabsAreaExtension(TcxTabSlantPosition) override { return 4; }
  Points GetTabOutline(int length, int height) override;
  TColor GetOutlineColor() override;
  void DrawTabLines(const SideView& view, int i, const Points& outline) override;
  void DrawHighlightBand(const SideView&, int) override {}
  bool HasGradient(int i) override;
  int GetNavigatorEdgeOffset() override { return Info().IsEmbedded() ? 2 : 0; }
};
