#pragma once

#include "LargeCaption.h"
#include "SkinStates.h"
#include "TdxBarOffice11Painter.h"

class IdxSkin;

// Draws bars, menus and items by a skin. It asks the object that has the skin for it each time, as
// that may change.
class TdxBarSkinnedPainter : public TdxBarOffice11Painter, public virtual IdxBarFadingPainter {
  CLASS(TdxBarSkinnedPainter, TdxBarOffice11Painter)
 public:
  using TdxBarOffice11Painter::Create;
  void Create(TObject* skinned) override;

  bool SupportsFading() override { return true; }
  bool AllowsLargeIcons() override { return false; }
  int GetReferenceTextSize() override { return 22; }
  void AssignLookAndFeel(TdxBarManager* manager, TcxLookAndFeel* target) override;

  // --- Bars ---
  bool DrawsWholeBarFrame() override { return true; }
  void DrawBarNonClientArea(TdxBarControl* control, HDC dc) override;
  void DrawBarControlBackground(TdxBarControl* control, HDC dc) override;
  void DrawBarBackground(TdxBarControl* control, const BarFill& fill) override;
  void FillDockedBarBackground(TdxBarControl* control, const BarFill& fill) override;
  virtual void DrawBarCaption(TdxBarControl* control, HDC dc);
  TRect GetFloatingBarCaptionRect(TdxBarControl* control) override;
  TRect CalcBarNonClientOffsets(TdxBar* bar, TdxBarDockingStyle style, bool withSizeGrip) override;
  int GetBarRowOffset() override;
  int GetPopupOffsetY() override { return 2; }
  void SetBarWindowRegion(TCustomdxBarControl* control) override;
  void DrawToolbarSeparator(TCustomdxBarControl* control, HDC dc, const TRect& rect,
                            bool isHorizontal, HBRUSH brush) override;
  void DrawMarkBackground(TdxBarControl* control, HDC dc, const TRect& rect, HBRUSH brush) override;
  void DrawMarkGlyphs(TdxBarControl* control, HDC dc, const TRect& rect) override;

  // --- Items ---
  int GetTextItemHeight(TcxCanvas* canvas) override;
  int GetLoweredBorderWidth() override { return 0; }
  int GetDropDownArrowWidth(TdxBarManager* manager) override { return 13; }
  TSize GetSmallGlyphMargins() override { return {5, 4}; }
  TRect GetArrowPartOffsets() override { return {3, 0, 2, 0}; }
  int GetImageMarginX() override;
  int GetImageMarginY() override;
  int GetItemWidthForImage(int width) override;
  int GetItemHeightForImage(int height) override;
  TColor GetItemTextColor(Params params, bool selected, bool flat) override;
  BarTextColors GetDisabledItemTextColors(Params params, bool selected, bool flat) override;
  TRect GetItemCaptionRect(Params params) override;
  void DrawItemCaptionText(Params params, const TRect& rect, unsigned format,
                           TAlignment alignment) override;
  void DrawItemGlyphAt(Params params, const BarGlyphState& state, const TcxImageSource& image,
                       const TRect& glyph, const TRect& area) override;
  TRect CalcLargeGlyphRect(Params params, TSize image, const TRect& area) override;

  void DrawButtonControl(ButtonParams params, const TRect& rect) override;
  void CalcButtonControlLayout(ButtonParams params, TRect& face, TRect& arrow) override;
  TRect CalcButtonCaptionRect(ButtonParams params, const TRect& face, const TRect& glyph,
                              TAlignment& alignment) override;
  int AddArrowPartWidth(ButtonParams params, int width) override;
  void DrawButtonArrow(ButtonParams params, const TRect& rect) override;
  void DrawSplitArrowPart(ButtonParams params, const TRect& rect) override;
  void DrawSubItemArrow(ButtonParams params, const TRect& rect) override;

  // --- Menus ---
  int GetSubMenuTextItemHeight(TcxCanvas* canvas) override { return GetTextItemHeight(canvas) + 6; }
  int AdjustMenuItemHeight(int height) override { return height; }
  int GetSubMenuBorderWidth() override { return 2; }
  int GetSubMenuItemsMargin() override { return 0; }
  int GetSubMenuSeparatorSize() override { return 3; }
  int GetSubMenuExtraHeight() override { return 2; }
  int GetSubMenuArrowWidth(int textSize) override { return textSize; }
  int GetSubMenuItemCaptionIndent(TCustomdxBarControl* control) override {
    return GetSubMenuIconAreaSize(control) + 7;
  }
  TRect GetSubMenuItemGlyphRect(Params params, const TRect& rect) override {
    return TdxBarPainter::GetSubMenuItemGlyphRect(params, rect);
  }
  int GetIconColumnWidth(TCustomdxBarControl* control) override;
  void FillSubMenuBackground(TdxBarSubMenuControl* menu, const BarFill& fill) override;
  void DrawSubMenuBorder(TdxBarSubMenuControl* menu, HDC dc, const TRect& rect) override;
  void DrawSubMenuClientFrame(TdxBarSubMenuControl* menu, HDC dc, const TRect& rect,
                              HBRUSH brush) override {}
  void DrawSubMenuItemBackground(Params params, const TRect& rect) override;
  void DrawSubMenuSeparator(TdxBarSubMenuControl* menu, TdxBarItemControl* control,
                            TcxCanvas* canvas, const TRect& rect) override;
  void DrawSubMenuSeparatorLine(TcxCanvas* canvas, const TRect& rect) override;
  int GetDetachCaptionHeight(TdxBarSubMenuControl* menu) override;
  void DrawDetachCaption(TdxBarSubMenuControl* menu, HDC dc, const TRect& rect) override;
  bool SubMenuScrollButtonsInItemsArea() override { return true; }
  int GetSubMenuScrollButtonHeight(TdxBarSubMenuControl* menu) override;
  int GetSubMenuScrollArrowSize(int textSize) override { return textSize / 7; }
  void DrawSubMenuScrollButtonFrame(TdxBarSubMenuControl* menu, TcxCanvas* canvas,
                                    const TRect& rect, bool bottom) override;
  void DrawSubMenuScrollArrow(TdxBarSubMenuControl* menu, TcxCanvas* canvas, const TRect& rect,
                              bool bottom, TColor color) override;
  void DrawSubMenuMarkSelection(TdxBarSubMenuControl* menu, HDC dc, const TRect& rect) override;
  void DrawSubMenuMarkGlyph(TdxBarSubMenuControl* menu, HDC dc, const TRect& rect,
                            bool hot) override;

  TRect GetApplicationMenuContentOffsets() override { return {4, 16, 4, 27}; }
  void DrawApplicationMenuBorder(TdxBarSubMenuControl* menu, HDC dc, const TRect& rect) override;
  void FillApplicationMenuRect(TdxBarSubMenuControl* menu, TcxCanvas* canvas, const TRect& excluded,
                               const TRect& area) override;
  void DrawApplicationMenuButton(ButtonParams params, const TRect& rect) override;
  void FillExtraPaneBackground(TCustomdxBarControl* control, const BarFill& fill) override;
  void DrawExtraPaneSeparator(TcxCanvas* canvas, const TRect& rect, bool isHorizontal) override;

  // --- Hints ---
  TdxBarCustomHintViewInfo* CreateHintViewInfo(TdxBarManager* manager, const std::string& text,
                                               const std::string& shortCut,
                                               TdxBarScreenTip* screenTip) override;
  TColor GetScreenTipTitleTextColor() override;
  TColor GetScreenTipDescriptionTextColor() override;
  void DrawScreenTipBackground(TcxCanvas* canvas, const TRect& rect) override;
  void DrawScreenTipFooterSeparator(TcxCanvas* canvas, const TRect& rect) override;

  // --- Fields ---
  bool UsesEditFrame() override { return false; }
  bool FillsEditLikeCaption(Params params) override { return false; }
  bool FillsEditLikeGap(Params params) override { return false; }
  bool IsEditLikeSelected(Params params) override { return true; }
  bool UsesOwnEditLikeFrame() override { return !HasLookAndFeelSkin(); }
  bool UsesOwnComboButtonFrame() override { return !HasLookAndFeelSkin(); }
  int GetComboButtonGap() override { return 0; }
  int AdjustEditLikeHeight(int height) override { return height - 1; }
  TRect GetEditLayoutOffsets() override { return {}; }
  int CalcComboBoxArrowWidth(int digitWidth) override;
  TColor GetEditControlBackgroundColor(Params params) override;
  TColor GetEditTextColor() override;
  TColor GetDisabledEditTextColor() override;
  void DrawEditLikeSelection(EditParams params, const TRect& rect) override;
  TRect DrawEditItemFrame(EditParams params, const TRect& rect) override;
  void FillEditLikeBackground(Params params, const TRect& rect, int state) override;
  TRect DrawEditLikeButtonArea(Params params, const TRect& rect, int state) override;
  void DrawComboButton(EditParams params, const TRect& rect) override;

  bool JoinsCustomButton() override { return true; }
  TRect GetCustomButtonOffsets() override { return {}; }
  int GetCustomButtonWidth(const TRect& rect) override;
  // At the foot of the texts.
  int GetEllipsisDotsLift(int dot) override { return 2 * dot; }
  void DrawCustomButton(EditParams params, const TRect& rect, const BarGlyphState& state) override;
  void FillCustomButtonBackground(EditParams params, const TRect& rect) override {}

  TRect GetSpinButtonOffsets() override { return {}; }
  TRect CalcSpinEditRect(SpinParams params, const TRect& rect) override { return rect; }
  int GetSpinButtonsWidth(const TRect& rect) override;
  TSize CalcSpinArrowSize(int height) override { return {5, 3}; }
  void DrawSpinButton(SpinParams params, const TRect& rect, TdxBarEditPart button) override;

  // --- Other items ---
  bool AllowsPartialProgressRepaint() override { return false; }
  bool IsStaticItemFilled(StaticParams params) override { return false; }
  void FillProgressBarBackground(const TdxBarProgressControlDrawParams& params,
                                 TRect& rect) override;
  void FillItemRect(Params params, const TRect& rect, HBRUSH brush) override;
  void DrawProgressBlock(Params params, const TRect& rect, HBRUSH brush) override;
  void DrawStaticItemBorder(StaticParams params, TRect& rect) override;
  void DrawSeparatorCaption(const TdxBarSeparatorControlDrawParams& params,
                            const TRect& rect) override;
  int GetInPlaceSubItemArrowSize(SubItemParams params) override { return params.ArrowSize.cx; }
  void DrawInPlaceSubItemBackground(SubItemParams params, const TRect& rect) override;
  void DrawInPlaceSubItemArrow(SubItemParams params, const TRect& rect) override;
  TColor GetDateNavigatorHeaderColor() override;

  // --- IdxBarFadingPainter ---
  bool IsFadeOpaque() override { return false; }
  void DrawMarkForFading(TdxBarControl* control, HDC dc, const TRect& rect,
                         TdxBarMarkState state) override;
  void DrawButtonForFading(ButtonParams params, const TRect& rect) override;

 protected:
  // Both halves of a button at once, and nothing in menus: see DrawButtonForFading.
  void DrawButtonFace(ButtonParams params, const BarGlyphState& state, const TRect& rect) override {
  }
  IdxSkin* Skin() const;
  bool HasLookAndFeelSkin() const;
  void Draw(HDC dc, const TRect& rect, int part, int state = ssNormal) const;

 private:
  LargeCaption LargeCaptionOf(Params params);

  TObject* skinned_ = nullptr;
};
