#pragma once

#include "TdxBarPainter.h"

// The classic look: raised and sunken edges.
class TdxBarStandardPainter : public TdxBarPainter {
  CLASS(TdxBarStandardPainter, TdxBarPainter)
 public:
  // --- Bars ---
  int GetPopupOffsetY() override { return 2; }
  int GetGripOffset() override { return 2; }
  int GetGripBandSize() override { return 2 * GetGripLineWidth() + GetGripOffset() + 1; }
  void DrawGrip(TdxBarControl* control, HDC dc, const TRect& rect, HBRUSH brush) override;
  bool AllowsQuickCustomizing() override { return false; }
  bool IsMarkRectSmall(const TRect& rect) override { return false; }
  TRect GetBarMarkRect(TdxBarControl* control) override;
  void DrawMarkBackground(TdxBarControl* control, HDC dc, const TRect& rect, HBRUSH brush) override;
  void DrawChevron(TdxBarControl* control, HDC dc, const TRect& rect, int position) override;
  int GetFloatingBarSideExtra() override { return 4; }
  int GetFloatingBarTopExtra() override { return 2; }
  int GetFloatingBarBottomExtra() override { return 1; }
  bool UsesSystemCloseHitTest() override { return true; }
  void DrawFloatingBarBorder(TdxBarControl* control, HDC dc, const TRect& window,
                             const TRect& inner, HBRUSH brush) override;
  void DrawCloseButton(TdxBarControl* control, HDC dc, const TRect& rect) override;
  void DrawMDIButton(TdxBarControl* control, HDC dc, const TRect& rect, BarMdiButton button,
                     BarButtonState state) override;

  // --- Items ---
  int GetDownGlyphShift() override { return 1; }
  int GetPressedGlyphShift(bool isDown) override { return 1; }
  int GetLoweredBorderWidth() override { return 1; }
  HBRUSH GetItemBrush(Params params, const BarGlyphState& state) override;
  void DrawGlyphFrame(Params params, const BarGlyphState& state, const TRect& area,
                      HBRUSH brush) override;
  void DrawGlyphCheck(HDC dc, TPoint corner, int scale, TColor color) override;
  void FillDisabledShadow(HDC dc, const TRect& rect) override;
  void DrawArrowPartBackground(ButtonParams params, const TRect& rect, HBRUSH brush) override;

  // --- Menus ---
  int GetSeparatorIndent(TdxBarSubMenuControl* menu) override { return 2; }
  bool HasSubMenuBackgroundBrush() override { return false; }
  bool SeparatesRecentGroup() override { return true; }
  int GetSubMenuItemsMargin() override { return 2; }
  void DrawSubMenuItemBackground(Params params, const TRect& rect) override;
  void DrawSubMenuItemFrame(TdxBarSubMenuControl* menu, TdxBarItemControl* control, HDC dc,
                            const TRect& rect) override;

  // --- Fields ---
  TRect GetEditContentOffsets() override { return {2, 1, 2, 1}; }
  TSize GetEditVerticalInsets() override { return {0, 2}; }
  void DrawEditButtonFrame(Params params, TRect& rect, const BarGlyphState& state) override;
  void DrawComboButtonFrame(EditParams params, TRect& rect, HBRUSH brush) override;
  void DrawDropDownListBorder(HDC dc, const TRect& rect, TColor color) override;
  bool AllowsPartialProgressRepaint() override { return true; }
};

// The same with a single grip and a mark that opens the list of a bar's items.
class TdxBarEnhancedPainter : public TdxBarStandardPainter {
  CLASS(TdxBarEnhancedPainter, TdxBarStandardPainter)
 public:
  int GetGripOffset() override { return 1; }
  int GetGripBandSize() override { return GetGripLineWidth() + GetGripOffset() + 2; }
  void DrawGrip(TdxBarControl* control, HDC dc, const TRect& rect, HBRUSH brush) override;
  int GetSeparatorIndent(TdxBarSubMenuControl* menu) override { return 12; }
  bool AllowsQuickCustomizing() override { return true; }
  void DrawMarkBackground(TdxBarControl* control, HDC dc, const TRect& rect, HBRUSH brush) override;
  void DrawChevron(TdxBarControl* control, HDC dc, const TRect& rect, int position) override {
    TdxBarPainter::DrawChevron(control, dc, rect, position);
  }
};
