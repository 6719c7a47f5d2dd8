#pragma once

#include "TdxBarPainter.h"

// The native look: everything is drawn by the theme, and menus are those of the system.
class TdxBarXPPainter : public TdxBarPainter {
  CLASS(TdxBarXPPainter, TdxBarPainter)
 public:
  bool HasFlatMenus() override { return true; }
  bool RepaintsOnHotChange() override { return true; }
  bool UsesNativeBackground() override { return true; }
  bool IsDisabledImageFaded(TdxBarManager* manager) override { return true; }
  int GetReferenceTextSize() override { return 24; }

  // --- Bars ---
  void FillDockBackground(TdxDockControl* dock, const BarFill& fill) override;
  void FillFloatingBarBackground(TdxBarControl* control, const BarFill& fill) override;
  HBRUSH GetToolbarBackgroundBrush(TCustomdxBarControl* control) override;
  int GetGripBandSize() override;
  void DrawGrip(TdxBarControl* control, HDC dc, const TRect& rect, HBRUSH brush) override;
  void DrawToolbarSeparator(TCustomdxBarControl* control, HDC dc, const TRect& rect,
                            bool isHorizontal, HBRUSH brush) override;
  int GetBarMarkSize() override { return 13; }
  void DrawMarkBackground(TdxBarControl* control, HDC dc, const TRect& rect, HBRUSH brush) override;
  void DrawMarkGlyphs(TdxBarControl* control, HDC dc, const TRect& rect) override;
  bool IsQuickCustomizingPopupAttached() override { return true; }
  void DrawMDIButton(TdxBarControl* control, HDC dc, const TRect& rect, BarMdiButton button,
                     BarButtonState state) override;

  int GetFloatingBarBorderWidth() override { return 4; }
  int GetFloatingBarBorderHeight() override { return 4; }
  bool FillsFloatingBarCaption() override { return true; }
  TColor GetFloatingBarCaptionTextColor(TdxBarControl* control) override;
  TColor GetCaptionButtonGlyphColor(TdxBarControl* control, TdxBarMarkState state) override {
    return clBtnText;
  }
  TSize GetCaptionButtonSize() override;
  void DrawCustomizeButton(TdxBarControl* control, HDC dc, const TRect& rect) override;
  void DrawFloatingBarBorder(TdxBarControl* control, HDC dc, const TRect& window,
                             const TRect& inner, HBRUSH brush) override;
  void DrawCaptionButtonBackground(TdxBarControl* control, HDC dc, const TRect& rect,
                                   BarButtonState state) override;
  void DrawCloseButton(TdxBarControl* control, HDC dc, const TRect& rect) override;

  // --- Items ---
  int GetTextItemHeight(TcxCanvas* canvas) override;
  void OffsetPressedGlyph(bool down, bool pressed, TRect& rect) override {}
  TRect GetArrowPartOffsets() override { return {7, 0, 0, 0}; }
  TColor GetItemTextColor(Params params, bool selected, bool flat) override { return clBtnText; }
  BarTextColors GetDisabledItemTextColors(Params params, bool selected, bool flat) override {
    return {clGrayText, clGrayText};
  }
  int GetDropDownArrowWidth(TdxBarManager* manager) override;
  int GetLargeButtonArrowWidth(TdxBarManager* manager) override;
  void DrawArrowPartBackground(ButtonParams params, const TRect& rect, HBRUSH brush) override;
  void DrawButtonArrow(ButtonParams params, const TRect& rect) override;
  void DrawSubItemArrow(ButtonParams params, const TRect& rect) override;
  void DrawArrow(const BarArrowArgs& args) override;
  void DrawCornerCheck(Params params, const BarGlyphState& state, const TRect& area) override;

  // --- Menus ---
  int GetSubMenuBorderWidth() override { return 3; }
  int GetSubMenuSeparatorSize() override { return 7; }
  int GetIconColumnWidth(TCustomdxBarControl* control) override;
  int GetSubMenuItemCaptionIndent(TCustomdxBarControl* control) override;
  void FillSubMenuBackground(TdxBarSubMenuControl* menu, const BarFill& fill) override;
  void DrawSubMenuBorder(TdxBarSubMenuControl* menu, HDC dc, const TRect& rect) override;
  void DrawSubMenuClientFrame(TdxBarSubMenuControl* menu, HDC dc, const TRect& rect,
                              HBRUSH brush) override {}
  // A menu has painted its ground before its items.
  void FillBarBackground(Params params, const TRect& rect) override {
    if (!params.IsInMenu()) Inherited::FillBarBackground(params, rect);
  }
  void DrawSubMenuItemBackground(Params params, const TRect& rect) override;
  TRect CalcSubMenuSeparatorRect(TdxBarSubMenuControl* menu, TdxBarItemControl* control,
                                 const TRect& item) override;
  void DrawSubMenuSeparator(TdxBarSubMenuControl* menu, TdxBarItemControl* control,
                            TcxCanvas* canvas, const TRect& rect) override;
  void DrawSubMenuSeparatorLine(TcxCanvas* canvas, const TRect& rect) override;
  void DrawDetachCaption(TdxBarSubMenuControl* menu, HDC dc, const TRect& rect) override;
  void DrawSubMenuScrollArrow(TdxBarSubMenuControl* menu, TcxCanvas* canvas, const TRect& rect,
                              bool bottom, TColor color) override;
  void DrawSubMenuMarkSelection(TdxBarSubMenuControl* menu, HDC dc, const TRect& rect) override;
  void DrawSubMenuMarkGlyph(TdxBarSubMenuControl* menu, HDC dc, const TRect& rect,
                            bool hot) override;

  // --- Fields ---
  TRect GetMenuEditGlyphOffsets() override { return {5, 0, 0, 0}; }
  // Their frames are always seen.
  TRect GetFieldMargins(Params params) override {
    return params.IsInMenu() ? TRect{0, 1, 0, 1} : TRect{0, 0, 2, 0};
  }
  bool AlignsFieldsInMenus() override { return true; }
  int GetEditCaptionIndentWithoutIcon() override { return 6; }
  int GetEditCaptionRightOffset() override { return 5; }
  int GetComboButtonGap() override { return 0; }
  int CalcComboBoxArrowWidth(int digitWidth) override { return 17; }
  void DrawDropDownListBorder(HDC dc, const TRect& rect, TColor color) override;
  TRect GetCustomButtonOffsets() override { return {1, 1, 1, 1}; }
  TRect GetSpinButtonOffsets() override { return {1, 2, 2, 2}; }
  int GetEllipsisDotsLift(int dot) override { return 2 * dot; }
  TColor GetEditBackgroundColor() override;
  TColor GetDisabledEditBackgroundColor(TCustomdxBarControl* control) override;
  TColor GetEditTextColor() override;
  TColor GetDisabledEditTextColor() override;
  void DrawEditLikeSelection(EditParams params, const TRect& rect) override;
  bool FillsEditLikeCaption(Params params) override { return false; }
  bool FillsEditLikeGap(Params params) override { return false; }
  TRect DrawEditItemFrame(EditParams params, const TRect& rect) override;
  void DrawComboButton(EditParams params, const TRect& rect) override;
  void DrawEditButtonFrame(Params params, TRect& rect, const BarGlyphState& state) override;
  // The buttons stand inside the field's frame.
  TRect CalcSpinEditRect(SpinParams params, const TRect& rect) override { return rect; }
  void FillSpinEditBackground(SpinParams params, const TRect& rect) override;
  void DrawSpinButton(SpinParams params, const TRect& rect, TdxBarEditPart button) override;

  // --- Other items ---
  int GetProgressBarHeight() override { return 10; }
  TColor GetHighlightColor() override;
  void FillProgressBarBackground(const TdxBarProgressControlDrawParams& params,
                                 TRect& rect) override;
  void DrawProgressBlocks(const TdxBarProgressControlDrawParams& params, const TRect& rect,
                          HBRUSH brush) override;
  void FillItemRect(Params params, const TRect& rect, HBRUSH brush) override;
  void DrawStaticItemBorder(StaticParams params, TRect& rect) override;
  void DrawInPlaceSubItemBackground(SubItemParams params, const TRect& rect) override;
  bool DrawsDateNavigatorFlat() override { return true; }
  void DrawDateNavigatorButton(HDC dc, const TRect& rect, const std::string& caption,
                               bool pressed) override;

 protected:
  int GetMenuShortCutMargin(Params params) override { return 20; }
  void DrawButtonFace(ButtonParams params, const BarGlyphState& state, const TRect& rect) override;
};
