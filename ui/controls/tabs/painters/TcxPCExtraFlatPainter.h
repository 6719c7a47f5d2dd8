#pragma once

#include "TcxPCStandardPainter.h"

// Flat cells on a strip beside the page. From its outer edge a strip has 3 pixels, the tabs, a line
// that the open tab breaks, and, next to the page, a band that joins the two.
class TcxPCExtraFlatPainter : public TcxPCStandardPainter {
  CLASS(TcxPCExtraFlatPainter, TcxPCStandardPainter)
 public:
  TcxPCStyleID GetStyleID() override { return pcsExtraFlat; }
  std::string GetStyleName() override { return "ExtraFlat"; }

  int CalculateRowHeight() override;
  int CalculateTabLength(TcxTab* tab, int textWidth) override;
  int GetTabMinWidth(const TcxTab* tab) override { return GetTabImageAreaWidth(tab); }
  Spacing GetTabsSpacing() override { return {1, GetRowExtent() + 3}; }
  TcxPCTabsAreaInfo CalculateTabsArea(TcxPCNavigatorButtons buttons) override;
  TRect GetTabAdjustment(int i) override;
  void RepaintTab(int i) override;

 protected:
  static constexpr int kStripEdge = 3;
  static constexpr int kBand = 2;

  // --- Sizes ---
  TabPadding GetTabPadding(int i) override;
  int GetTabMinHeight() override { return 17; }
  int GetTabImageAreaWidth(const TcxTab* tab) override;
  TRect GetDisplayRectInsets() override;
  int GetFrameWidth() override { return 1; }
  // From the tabs to the next row.
  virtual int GetRowExtent() { return 1 + kBand; }

  // --- Colours ---
  TColor GetPlainTabColor(int i) override;
  TColor GetBackgroundColor() override { return clBtnFace; }
  virtual TColor GetTabAreaColor();
  virtual TColor GetBandColor();

  // --- Drawing; views are those of a strip or a tab ---
  void PaintTabs() override;
  void DrawTab(int i) override;
  void DrawTabFocus(int i) override;
  void DrawClientFrame(TcxCanvas* canvas, const TRect& rect) override;
  virtual void FillStrip(const SideView& view);
  virtual void DrawStripLine(const SideView& view, bool isBesidePage);
  virtual void FillTab(const SideView& view, int i);
  virtual void DrawMainTabOutline(const SideView& view);
  virtual void DrawSeparator(const SideView& view, int x);
  void DrawFrameSides(TcxCanvas* canvas, const TRect& rect, Ring colors);

  // --- Navigator ---
  int GetNavigatorButtonThickness() override { return 13; }
  int GetNavigatorButtonLength(TcxPCNavigatorButton button) override { return 13; }
  int GetNavigatorButtonsDistance(TcxPCNavigatorButton button, TcxPCNavigatorButton next) override {
    return button == nbClose || next == nbClose || (button != nbGoDialog && next != nbGoDialog) ? 3
                                                                                                : 0;
  }
  int GetNavigatorEdgeOffset() override { return 6; }
  int GetNavigatorEndOffset() override { return 1; }
  TColor GetNavigatorButtonColor(TcxPCNavigatorButton button) override;
  Glyph GetNavigatorGlyph(TcxPCNavigatorButton button) override;
  TRect DrawNavigatorButtonFrame(TcxPCNavigatorButton button, const TRect& rect) override;

 private:
  SideView ViewOfStrip(int row) const;
};

// The same with dark lines.
class TcxPCUltraFlatPainter : public TcxPCExtraFlatPainter {
  CLASS(TcxPCUltraFlatPainter, TcxPCExtraFlatPainter)
 public:
  TcxPCStyleID GetStyleID() override { return pcsUltraFlat; }
  std::string GetStyleName() override { return "UltraFlat"; }
  bool IsLookAndFeelStyle(const TcxLookAndFeel* lookAndFeel) override;

 protected:
  void DrawClientFrame(TcxCanvas* canvas, const TRect& rect) override;
  void DrawStripLine(const SideView& view, bool isBesidePage) override;
  void DrawMainTabOutline(const SideView& view) override;

  int GetNavigatorButtonThickness() override { return 15; }
  int GetNavigatorButtonLength(TcxPCNavigatorButton button) override;
  int GetNavigatorButtonsDistance(TcxPCNavigatorButton button, TcxPCNavigatorButton next) override {
    return button == nbClose || next == nbClose ? 3 : 1;
  }
  int GetNavigatorEdgeOffset() override { return 3; }
  TColor GetNavigatorButtonColor(TcxPCNavigatorButton button) override;
  Glyph GetNavigatorGlyph(TcxPCNavigatorButton button) override;
  TRect DrawNavigatorButtonFrame(TcxPCNavigatorButton button, const TRect& rect) override;
};
