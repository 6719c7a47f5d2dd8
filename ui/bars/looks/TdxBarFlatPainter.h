#pragma once

#include "TdxBarPainter.h"

// One-pixel frames in the selection's colour; menus are white with a coloured column for pictures,
// and joined to the button that opened them.
class TdxBarFlatPainter : public TdxBarPainter {
  CLASS(TdxBarFlatPainter, TdxBarPainter)
 public:
  bool IsFlat() override { return true; }
  bool IsBarControlFlat(TCustomdxBarControl* control) override { return true; }
  int GetReferenceTextSize() override { return 20; }

  // --- Bars ---
  HBRUSH GetToolbarBackgroundBrush(TCustomdxBarControl* control) override;
  HBRUSH GetBarBackgroundBrush(TCustomdxBarControl* control) override;
  HBRUSH GetQuickCustomizingBackgroundBrush(TCustomdxBarControl* control) override;
  HBRUSH GetDownItemBrush(TCustomdxBarControl* control) override;
  HBRUSH GetNormalItemBrush(TCustomdxBarControl* control) override;
  HBRUSH GetSelectedItemBrush(TCustomdxBarControl* control) override;
  int GetPopupOffsetY() override { return 1; }
  int GetGripOffset() override { return 1; }
  int GetGripBandSize() override { return GetGripLineWidth() + GetGripOffset() + 2; }
  void DrawGrip(TdxBarControl* control, HDC dc, const TRect& rect, HBRUSH brush) override;
  int GetToolbarSeparatorSize() override { return 5; }
  int GetToolbarSeparatorMargin() override { return (GetToolbarSeparatorSize() - 1) / 2; }
  void DrawToolbarSeparator(TCustomdxBarControl* control, HDC dc, const TRect& rect,
                            bool isHorizontal, HBRUSH brush) override;
  void DrawMarkBackground(TdxBarControl* control, HDC dc, const TRect& rect, HBRUSH brush) override;
  TColor GetMarkGlyphColor(TdxBarControl* control) override;
  bool IsQuickCustomizingPopupAttached() override { return true; }
  TRect CalcQuickCustItemCheckRect(Params params, bool isChecked, TRect& row) override;
  void DrawQuickCustItemCheckFrame(Params params, const TRect& row, const TRect& check,
                                   bool isChecked) override;
  void DrawMDIButton(TdxBarControl* control, HDC dc, const TRect& rect, BarMdiButton button,
                     BarButtonState state) override;

  TColor GetFloatingBarCaptionColor(TdxBarControl* control) override { return clInactiveCaption; }
  TColor GetCaptionButtonGlyphColor(TdxBarControl* control, TdxBarMarkState state) override {
    return state == msNormal ? GetFloatingBarCaptionTextColor(control) : clBtnText;
  }
  void DrawFloatingBarBorder(TdxBarControl* control, HDC dc, const TRect& window,
                             const TRect& inner, HBRUSH brush) override;
  void DrawCloseButton(TdxBarControl* control, HDC dc, const TRect& rect) override;
  void DrawCustomizeButton(TdxBarControl* control, HDC dc, const TRect& rect) override;

  // --- Items ---
  int GetTextOffset(TCustomdxBarControl* control) override;
  int GetLoweredBorderWidth() override { return 1; }
  int GetDropDownArrowWidth(TdxBarManager* manager) override;
  int GetLargeButtonArrowWidth(TdxBarManager* manager) override;
  HBRUSH GetItemBrush(Params params, const BarGlyphState& state) override;
  bool NeedsGlyphFrame(Params params, const BarGlyphState& state) override;
  bool DrawsGlyphFrameFlat() override { return true; }
  bool DrawsSelectedGlyphFlat() override { return true; }
  void FrameSelectedRect(HDC dc, const TRect& rect) override;
  void DrawSunkenFrame(HDC dc, TRect& rect) override;
  void DrawGlyphFrame(Params params, const BarGlyphState& state, const TRect& area,
                      HBRUSH brush) override;
  void DrawGlyphCheck(HDC dc, TPoint corner, int scale, TColor color) override;
  HBRUSH GetArrowPartBrush(Params params) override;
  void DrawArrowPartBackground(ButtonParams params, const TRect& rect, HBRUSH brush) override;

  // --- Menus ---
  int GetMenuTextIndent(TdxBarItemControl* control) override;
  int AdjustMenuItemHeight(int height) override { return height + 2; }
  int AdjustMenuItemWidth(int width) override { return width + 9; }
  int GetSubMenuTextItemHeight(TcxCanvas* canvas) override {
    return Inherited::GetSubMenuTextItemHeight(canvas) + 1;
  }
  int GetSubMenuSeparatorSize() override { return 5; }
  int GetSeparatorIndent(TdxBarSubMenuControl* menu) override { return 8; }
  int CalcSubMenuArrowHeight(int size) override;
  TSize CalcSubMenuArrowSize(TdxBarSubMenuControl* menu) override;
  TRect GetSubMenuItemGlyphRect(Params params, const TRect& rect) override;
  TRect GetSubMenuItemCaptionRect(Params params, const TRect& rect) override;
  int GetSubMenuItemCaptionIndent(TCustomdxBarControl* control) override {
    return Inherited::GetSubMenuItemCaptionIndent(control) + 6;
  }
  HBRUSH GetSubMenuBackgroundBrush(TCustomdxBarControl* control) override;
  void FillSubMenuBackground(TdxBarSubMenuControl* menu, const BarFill& fill) override;
  void DrawSubMenuBorder(TdxBarSubMenuControl* menu, HDC dc, const TRect& rect) override;
  void DrawSubMenuClientFrame(TdxBarSubMenuControl* menu, HDC dc, const TRect& rect,
                              HBRUSH brush) override;
  void DrawSubMenuItemBackground(Params params, const TRect& rect) override;
  TRect CalcSubMenuSeparatorRect(TdxBarSubMenuControl* menu, TdxBarItemControl* control,
                                 const TRect& item) override;
  void DrawSubMenuSeparator(TdxBarSubMenuControl* menu, TdxBarItemControl* control,
                            TcxCanvas* canvas, const TRect& rect) override;
  void DrawSubMenuSeparatorLine(TcxCanvas* canvas, const TRect& rect) override;
  int GetDetachCaptionHeight(TdxBarSubMenuControl* menu) override {
    return Inherited::GetDetachCaptionHeight(menu) - 2;
  }
  void DeflateDetachCaptionRect(TRect& rect) override { InflateRect(rect, -2, -2); }
  void DrawDetachCaption(TdxBarSubMenuControl* menu, HDC dc, const TRect& rect) override;
  void DrawSubMenuMarkSelection(TdxBarSubMenuControl* menu, HDC dc, const TRect& rect) override;
  void DrawSubMenuScrollButtonEdge(TdxBarSubMenuControl* menu, TcxCanvas* canvas, const TRect& rect,
                                   bool bottom) override {}

  // --- Fields ---
  bool AlignsFieldsInMenus() override { return true; }
  // Between the frames of neighbours, and beside that of the menu.
  TRect GetFieldMargins(Params params) override {
    return params.IsInMenu() ? TRect{0, 1, 2, 1} : TRect();
  }
  TRect GetEditBorderOffsets() override { return {1, 1, 1, 1}; }
  int GetMenuEditCaptionIndent() override { return 9; }
  int GetEditCaptionIndentWithoutIcon() override { return 6; }
  int GetEditCaptionRightOffset() override { return 5; }
  TRect GetMenuEditGlyphOffsets() override { return {7, 0, 0, 0}; }
  HBRUSH GetEditLikeGapBrush(Params params) override { return GetFieldStateBrush(params); }
  bool FillsEditLikeGap(Params params) override { return FillsEditLikeCaption(params); }
  bool IsEditLikeGlyphSelected(Params params) override {
    return params.DrawSelected && params.IsInMenu();
  }
  TRect DrawEditItemFrame(EditParams params, const TRect& rect) override;
  void DrawEditButtonFrame(Params params, TRect& rect, const BarGlyphState& state) override;
  TColor GetComboButtonArrowColor(EditParams params) override;
  HBRUSH GetComboButtonBrush(EditParams params) override;
  void DrawComboButtonFrame(EditParams params, TRect& rect, HBRUSH brush) override;
  void CalcSpinEditControlLayout(SpinParams params) override;

  // --- Other items ---
  void DrawStaticItemBorder(StaticParams params, TRect& rect) override;
  bool AllowsPartialProgressRepaint() override { return true; }
  int GetContainerItemIndent() override { return 9; }
  bool IsInPlaceSubItemHot(SubItemParams params) override {
    return params.DrawSelected && UsesFlatSelection();
  }
  bool DrawsDateNavigatorFlat() override { return true; }
  void DrawDateNavigatorButton(HDC dc, const TRect& rect, const std::string& caption,
                               bool pressed) override;

  // --- What later looks change ---
  // The frame of an open button; it has no line where the menu begins.
  virtual void DrawFrameExcludingOwner(Params params, HDC dc, const TRect& rect);
  virtual void DrawOwnerFrame(TdxBarManager* manager, HDC dc, const TRect& rect);
  virtual HBRUSH GetToolbarsBrush(Params params);
  virtual TColor GetShadowColor() { return clBtnShadow; }

 protected:
  // Where the grip of a band lies.
  TRect GripStripe(const TRect& rect, bool isVertical);
};
