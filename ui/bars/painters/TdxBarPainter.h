#pragma once

#include "BarPaintTypes.h"
#include "IdxFadingObject.h"
#include "TcxInterfacedPersistent.h"
#include "WindowTypes.h"

class DropDownFrame;
class TCustomdxBarControl;
class TcxLookAndFeel;
class TdxBar;
class TdxBarControl;
class TdxBarCustomHintViewInfo;
class TdxBarItem;
class TdxBarManager;
class TdxBarScreenTip;
class TdxBarSubMenuControl;
class TdxDockControl;

// Draws all bars and items of one manager, and says how large they are. What stands here is the
// base look; the others override it. Bodies are in files by element. Offsets are the room at the
// four sides. Brushes belong to whoever made them, never to the caller.
class TdxBarPainter : public TcxIUnknownObject {
  CLASS(TdxBarPainter, TcxIUnknownObject)
 public:
  using Params = const TdxBarItemControlDrawParams&;
  using ButtonParams = const TdxBarButtonLikeControlDrawParams&;
  using EditParams = const TdxBarEditLikeControlDrawParams&;
  using SpinParams = const TdxBarSpinEditControlDrawParams&;
  using StaticParams = const TdxBarStaticLikeControlDrawParams&;
  using SubItemParams = const TdxBarInPlaceSubItemControlDrawParams&;

  void Create() override { Create(nullptr); }
  // The object that has the skin, for painters that draw with one.
  virtual void Create(TObject* skinned) {}

  // --- The look as a whole ---
  virtual bool IsFlat() { return false; }
  virtual bool HasFlatMenus() { return IsFlat(); }
  virtual bool UsesFlatSelection();
  virtual bool UsesNativeBackground() { return false; }
  virtual bool SupportsFading() { return false; }
  virtual bool IsBarControlFlat(TCustomdxBarControl* control) { return false; }
  virtual void AssignLookAndFeel(TdxBarManager* manager, TcxLookAndFeel* target);
  virtual int GetReferenceTextSize() { return 19; }

  // --- Bar windows (BarWindowPainting.cpp) ---
  virtual TRect CalcBarNonClientOffsets(TdxBar* bar, TdxBarDockingStyle style, bool withSizeGrip);
  virtual bool DrawsWholeBarFrame() { return false; }
  virtual void DrawBarNonClientArea(TdxBarControl* control, HDC dc) {}
  virtual void DrawBarControlBackground(TdxBarControl* control, HDC dc);
  virtual void DrawBarBackground(TdxBarControl* control, const BarFill& fill);
  virtual void FillDockedBarBackground(TdxBarControl* control, const BarFill& fill);
  virtual void FillFloatingBarBackground(TdxBarControl* control, const BarFill& fill);
  virtual void FillDockBackground(TdxDockControl* dock, const BarFill& fill);
  virtual void SetBarWindowRegion(TCustomdxBarControl* control) {}
  virtual TRect GetDockedBarNonClientOffsets() { return {2, 2, 2, 2}; }
  virtual int GetBarRowOffset() { return 0; }
  virtual HBRUSH GetToolbarBackgroundBrush(TCustomdxBarControl* control);
  virtual HBRUSH GetBarBackgroundBrush(TCustomdxBarControl* control) {
    return GetToolbarBackgroundBrush(control);
  }
  virtual HBRUSH GetDownItemBrush(TCustomdxBarControl* control);
  virtual HBRUSH GetNormalItemBrush(TCustomdxBarControl* control);
  virtual HBRUSH GetSelectedItemBrush(TCustomdxBarControl* control);

  // Lines between groups.
  virtual int GetToolbarSeparatorSize() { return 6; }
  virtual int GetToolbarSeparatorMargin() { return (GetToolbarSeparatorSize() - 2) / 2; }
  virtual void DrawToolbarSeparator(TCustomdxBarControl* control, HDC dc, const TRect& rect,
                                    bool isHorizontal, HBRUSH brush);

  // The grip by which a docked bar is dragged.
  virtual int GetGripOffset() { return 0; }
  virtual int GetGripBandSize() { return 0; }
  virtual int GetNoGripBandSize() { return 0; }
  virtual int GetGripLineWidth() { return 3; }
  virtual void DrawGrip(TdxBarControl* control, HDC dc, const TRect& rect, HBRUSH brush) {}

  // The mark at a bar's end: what did not fit, and customizing.
  virtual bool AllowsQuickCustomizing() { return true; }
  virtual int GetBarMarkSize() { return 11; }
  virtual TRect GetBarMarkRect(TdxBarControl* control);
  virtual TRect CalcBarMarkRect(TdxBarControl* control) { return GetBarMarkRect(control); }
  virtual void InvalidateBarMark(TdxBarControl* control);
  virtual void DrawMarkWithFading(TdxBarControl* control, TcxCanvas* canvas, const TRect& rect,
                                  HBRUSH brush);
  virtual void DrawMarkBackground(TdxBarControl* control, HDC dc, const TRect& rect, HBRUSH brush) {
  }
  virtual void DrawMarkGlyphs(TdxBarControl* control, HDC dc, const TRect& rect);
  virtual void DrawChevron(TdxBarControl* control, HDC dc, const TRect& rect, int position);
  virtual TColor GetMarkGlyphColor(TdxBarControl* control) { return clBtnText; }
  virtual bool IsMarkRectSmall(const TRect& rect) { return rect.Height() < 17; }

  // The frame and caption of a floating bar.
  virtual int GetFloatingBarBorderWidth();
  virtual int GetFloatingBarBorderHeight();
  virtual int GetFloatingBarCaptionHeight();
  virtual int GetFloatingBarCaptionBandHeight() { return GetFloatingBarCaptionHeight() + 1; }
  virtual int GetFloatingBarSideExtra() { return 0; }
  virtual int GetFloatingBarTopExtra() { return 0; }
  virtual int GetFloatingBarBottomExtra() { return 0; }
  virtual TRect GetFloatingBarCaptionRect(TdxBarControl* control);
  // In the window, as the caption.
  TRect GetCloseButtonRect(TdxBarControl* control);
  virtual int GetFloatingBarCaptionTextLeft(TdxBarControl* control, TRect& caption);
  virtual TSize GetCaptionButtonSize();
  virtual TColor GetFloatingBarCaptionColor(TdxBarControl* control);
  // Dark on a light caption.
  virtual TColor GetFloatingBarCaptionTextColor(TdxBarControl* control);
  virtual TColor GetCaptionButtonGlyphColor(TdxBarControl* control, TdxBarMarkState state) {
    return GetFloatingBarCaptionTextColor(control);
  }
  virtual bool FillsFloatingBarCaption() { return false; }
  virtual void FillFloatingBarCaption(TdxBarControl* control, HDC dc, const TRect& rect);
  virtual void DrawFloatingBarBorder(TdxBarControl* control, HDC dc, const TRect& window,
                                     const TRect& inner, HBRUSH brush) {}
  virtual void DrawFloatingBarCaption(TdxBarControl* control, HDC dc, const TRect& caption,
                                      const TRect& band, HBRUSH brush);
  virtual void DrawCaptionButtonBackground(TdxBarControl* control, HDC dc, const TRect& rect,
                                           BarButtonState state);
  virtual void DrawCloseButton(TdxBarControl* control, HDC dc, const TRect& rect) {}
  virtual void DrawCustomizeButton(TdxBarControl* control, HDC dc, const TRect& rect);
  virtual void DrawDropDownTriangle(TdxBarControl* control, HDC dc, const TRect& rect);
  virtual void DrawMDIButton(TdxBarControl* control, HDC dc, const TRect& rect, BarMdiButton button,
                             BarButtonState state) {}

  // A bar that acts as a status bar.
  virtual int GetStatusBarTopBandHeight() { return 2; }
  virtual TRect GetStatusBarBorderOffsets() { return {}; }
  virtual TSize GetSizeGripSize();
  virtual void FillStatusBarBackground(TdxBarControl* control, const BarFill& fill);
  virtual void FillStatusBarTopBand(TdxBarControl* control, HDC dc, const TRect& rect,
                                    HBRUSH brush);
  virtual void DrawStatusBarSizeGrip(TdxBarControl* control, HDC dc, const TRect& rect,
                                     HBRUSH brush);
  virtual void DrawSizeGrip(HDC dc, const TRect& rect);

  // Caption, description and shortcut of a line of a menu.
  virtual void DrawMenuItemText(ButtonParams params, const TRect& rect);
  // The popup that lists a bar's items with check marks.
  virtual HBRUSH GetQuickCustomizingBackgroundBrush(TCustomdxBarControl* control) {
    return GetBarBackgroundBrush(control);
  }
  virtual bool IsQuickCustomizingPopupAttached() { return false; }
  // Cuts the box from the row.
  virtual TRect CalcQuickCustItemCheckRect(Params params, bool isChecked, TRect& row);
  virtual void DrawQuickCustItemCheckFrame(Params params, const TRect& row, const TRect& check,
                                           bool isChecked) {}

  // --- Items: size (ItemPainting.cpp) ---
  virtual bool AllowsLargeIcons() { return true; }
  virtual int GetTextItemHeight(TcxCanvas* canvas);
  virtual int GetTextOffset(TCustomdxBarControl* control);
  virtual int GetImageMarginX() { return 7; }
  virtual int GetImageMarginY() { return 6; }
  virtual int GetItemWidthForImage(int width) { return width + GetImageMarginX(); }
  virtual int GetItemHeightForImage(int height) { return height + GetImageMarginY(); }
  virtual TSize GetItemSizeForImage(TSize image) {
    return {GetItemWidthForImage(image.cx), GetItemHeightForImage(image.cy)};
  }
  virtual TSize GetSmallGlyphMargins() { return {5, 3}; }
  virtual int GetLoweredBorderWidth() { return 0; }
  virtual int GetDropDownArrowWidth(TdxBarManager* manager);
  virtual int GetLargeButtonArrowWidth(TdxBarManager* manager);
  virtual TRect GetArrowPartOffsets() { return {4, 0, 0, 0}; }
  virtual TRect GetButtonPartOffsets(Params params) { return {3, 0, 3, 0}; }
  virtual TRect GetItemCaptionRect(Params params);
  virtual int AddArrowPartWidth(ButtonParams params, int width);

  // --- Items: ground, picture, text ---
  virtual HBRUSH GetItemBrush(Params params, const BarGlyphState& state);
  virtual void FillItemBackground(Params params, const TRect& rect, HBRUSH brush, bool withBrush);
  virtual void FrameItemRect(Params params, const TRect& rect, HBRUSH brush, bool withBrush);
  virtual void FillBarBackground(Params params, const TRect& rect);
  virtual void FillItemRect(Params params, const TRect& rect, HBRUSH brush);
  virtual void FrameSelectedRect(HDC dc, const TRect& rect) {}
  virtual void DrawSunkenFrame(HDC dc, TRect& rect);
  // Answers where the picture lies.
  virtual TRect DrawItemGlyph(Params params, const BarGlyphState& state, const TRect& area,
                              const TRect& clip = {});
  virtual void DrawItemGlyphAt(Params params, const BarGlyphState& state,
                               const TcxImageSource& image, const TRect& glyph, const TRect& area);
  virtual TRect CalcLargeGlyphRect(Params params, TSize image, const TRect& area);
  virtual bool NeedsGlyphFrame(Params params, const BarGlyphState& state);
  virtual bool FillsGlyphBackground(Params params);
  virtual bool DrawsSelectedGlyphFlat() { return false; }
  virtual void DrawGlyphFrame(Params params, const BarGlyphState& state, const TRect& area,
                              HBRUSH brush) {}
  virtual void DrawGlyphCheck(HDC dc, TPoint corner, int scale, TColor color) {}
  virtual void DrawCornerCheck(Params params, const BarGlyphState& state, const TRect& area);
  virtual void FillDisabledShadow(HDC dc, const TRect& rect);
  virtual int GetDownGlyphShift() { return 0; }
  virtual int GetPressedGlyphShift(bool isDown) { return 0; }
  virtual void OffsetPressedGlyph(bool down, bool pressed, TRect& rect);
  virtual void OffsetPressedCaption(bool pressed, TRect& rect);
  virtual bool IsDisabledImageFaded(TdxBarManager* manager);
  virtual void DrawItemText(Params params, const BarTextArgs& args);
  virtual void DrawItemCaptionText(Params params, const TRect& rect, unsigned format,
                                   TAlignment alignment);
  virtual BarTextColors GetItemTextColors(Params params, bool enabled, bool selected, bool flat);
  virtual TColor GetItemTextColor(Params params, bool selected, bool flat);
  virtual TColor GetDefaultItemTextColor(Params params, bool selected, bool flat) {
    return GetItemTextColor(params, selected, flat);
  }
  virtual BarTextColors GetDisabledItemTextColors(Params params, bool selected, bool flat);

  // --- Buttons, also as lines of a menu ---
  virtual void DrawButtonControl(ButtonParams params, const TRect& rect);
  virtual void CalcButtonControlLayout(ButtonParams params, TRect& face, TRect& arrow);
  virtual TRect CalcButtonCaptionRect(ButtonParams params, const TRect& face, const TRect& glyph,
                                      TAlignment& alignment);
  virtual void DrawButtonCaption(ButtonParams params, const TRect& rect, TAlignment alignment);
  virtual bool TreatsAsMainMenuItem(TdxBarItemControl* control) { return false; }
  virtual bool HasSplitDropDown(TdxBarItemControl* control) { return false; }
  virtual bool SplitsDownDropDownButton() { return true; }
  virtual void DrawSplitArrowPart(ButtonParams params, const TRect& rect);
  virtual void DrawArrowPartBackground(ButtonParams params, const TRect& rect, HBRUSH brush);
  virtual HBRUSH GetArrowPartBrush(Params params);
  virtual bool FillsArrowPart(ButtonParams params);
  virtual void DrawButtonArrow(ButtonParams params, const TRect& rect);
  virtual void DrawSubItemArrow(ButtonParams params, const TRect& rect);
  virtual bool IsArrowHighlighted(ButtonParams params);
  virtual bool UsesItemColorForArrow() { return false; }
  virtual TColor GetItemArrowColor(ButtonParams params);
  virtual void DrawArrow(const BarArrowArgs& args);

  // --- Menus (MenuPainting.cpp) ---
  virtual int GetSubMenuBorderWidth() { return 1; }
  virtual int GetSubMenuItemsMargin() { return 1; }
  virtual TRect GetSubMenuItemsOffsets();
  virtual int GetSubMenuPopupOffsetY() { return GetSubMenuBorderWidth() + GetSubMenuItemsMargin(); }
  virtual int GetSubMenuSeparatorSize() { return 10; }
  virtual int GetSeparatorIndent(TdxBarSubMenuControl* menu) { return 0; }
  virtual int GetMenuTextIndent(TdxBarItemControl* control);
  virtual int GetSubMenuTextItemHeight(TcxCanvas* canvas) { return GetTextItemHeight(canvas); }
  virtual int GetSubMenuExtraHeight() { return 0; }
  virtual int AdjustMenuItemHeight(int height) { return height; }
  virtual int AdjustMenuItemWidth(int width) { return width; }
  virtual int GetIconColumnWidth(TCustomdxBarControl* control);
  virtual int GetItemIconAreaSize(Params params);
  virtual int GetSubMenuIconAreaSize(TCustomdxBarControl* control);
  virtual TRect GetSubMenuItemGlyphRect(Params params, const TRect& rect);
  virtual TRect GetSubMenuItemCaptionRect(Params params, const TRect& rect);
  virtual int GetSubMenuItemCaptionIndent(TCustomdxBarControl* control) {
    return GetSubMenuIconAreaSize(control) + 3;
  }
  virtual int GetSubMenuArrowWidth(int textSize) { return textSize / 4 * 3 + 1; }
  virtual int CalcSubMenuArrowHeight(int size) { return (size - 6) / 2; }
  virtual bool HasSubMenuBand() { return false; }
  virtual HBRUSH GetSubMenuBackgroundBrush(TCustomdxBarControl* control);
  virtual bool HasSubMenuBackgroundBrush() { return true; }
  virtual HBRUSH GetSubMenuItemBackgroundBrush(TCustomdxBarControl* control);
  virtual void FillSubMenuBackground(TdxBarSubMenuControl* menu, const BarFill& fill);
  virtual void DrawSubMenuBorder(TdxBarSubMenuControl* menu, HDC dc, const TRect& rect);
  virtual void DrawSubMenuClientFrame(TdxBarSubMenuControl* menu, HDC dc, const TRect& rect,
                                      HBRUSH brush);
  virtual void DrawSubMenuItemBackground(Params params, const TRect& rect) {}
  virtual void DrawSubMenuItemFrame(TdxBarSubMenuControl* menu, TdxBarItemControl* control, HDC dc,
                                    const TRect& rect) {}
  virtual TRect CalcSubMenuSeparatorRect(TdxBarSubMenuControl* menu, TdxBarItemControl* control,
                                         const TRect& item);
  virtual void DrawSubMenuSeparator(TdxBarSubMenuControl* menu, TdxBarItemControl* control,
                                    TcxCanvas* canvas, const TRect& rect);
  virtual void DrawSubMenuSeparatorLine(TcxCanvas* canvas, const TRect& rect);

  // The caption by which a menu is torn off.
  virtual int GetDetachCaptionHeight(TdxBarSubMenuControl* menu);
  virtual void DeflateDetachCaptionRect(TRect& rect);
  virtual void DrawDetachCaption(TdxBarSubMenuControl* menu, HDC dc, const TRect& rect);

  // The arrows of a menu that is higher than the screen.
  virtual bool SubMenuScrollButtonsInItemsArea() { return false; }
  virtual int GetSubMenuScrollButtonHeight(TdxBarSubMenuControl* menu);
  virtual int GetSubMenuScrollArrowSize(int textSize) { return textSize / 3 - 1; }
  virtual TRect GetSubMenuScrollButtonRect(TdxBarSubMenuControl* menu, bool bottom);
  virtual void DrawSubMenuScrollButton(TdxBarSubMenuControl* menu, TcxCanvas* canvas, bool bottom);
  virtual void DrawSubMenuScrollArrow(TdxBarSubMenuControl* menu, TcxCanvas* canvas,
                                      const TRect& rect, bool bottom, TColor color);
  virtual void FillSubMenuScrollButtonItem(TdxBarSubMenuControl* menu, TcxCanvas* canvas,
                                           const TRect& rect, bool bottom);
  virtual void DrawSubMenuScrollButtonEdge(TdxBarSubMenuControl* menu, TcxCanvas* canvas,
                                           const TRect& rect, bool bottom);
  virtual void DrawSubMenuScrollButtonFrame(TdxBarSubMenuControl* menu, TcxCanvas* canvas,
                                            const TRect& rect, bool bottom) {}

  // The button that shows all of a menu, and what it had hidden.
  virtual void DrawSubMenuMark(TdxBarSubMenuControl* menu, const TRect& rect, bool hot);
  virtual void DrawSubMenuMarkSelection(TdxBarSubMenuControl* menu, HDC dc, const TRect& rect);
  virtual void DrawSubMenuMarkGlyph(TdxBarSubMenuControl* menu, HDC dc, const TRect& rect,
                                    bool hot);
  virtual bool SeparatesRecentGroup() { return false; }
  virtual bool HasOwnNonRecentBackground() { return false; }

  // The application menu.
  virtual TRect GetApplicationMenuContentOffsets() { return {0, 0, 0, 30}; }
  virtual void DrawApplicationMenuBorder(TdxBarSubMenuControl* menu, HDC dc, const TRect& rect) {
    DrawSubMenuBorder(menu, dc, rect);
  }
  virtual void FillApplicationMenuRect(TdxBarSubMenuControl* menu, TcxCanvas* canvas,
                                       const TRect& excluded, const TRect& area);
  virtual void DrawApplicationMenuButton(ButtonParams params, const TRect& rect) {
    DrawButtonControl(params, rect);
  }
  virtual void FillExtraPaneBackground(TCustomdxBarControl* control, const BarFill& fill);
  virtual void DrawExtraPaneSeparator(TcxCanvas* canvas, const TRect& rect, bool isHorizontal) {
    DrawSubMenuSeparatorLine(canvas, rect);
  }

  // --- Hints and screen tips ---
  virtual TdxBarCustomHintViewInfo* CreateHintViewInfo(TdxBarManager* manager,
                                                       const std::string& text,
                                                       const std::string& shortCut,
                                                       TdxBarScreenTip* screenTip);
  virtual TPoint CalcHintPosition(TCustomdxBarControl* control, const TRect& item, TPoint cursor,
                                  int hintHeight);
  virtual TColor GetScreenTipTitleTextColor() { return clDefault; }
  virtual TColor GetScreenTipDescriptionTextColor() { return clDefault; }
  virtual int GetScreenTipFooterSeparatorHeight() { return 3; }
  virtual void DrawScreenTipBackground(TcxCanvas* canvas, const TRect& rect) {}
  virtual void DrawScreenTipFooterSeparator(TcxCanvas* canvas, const TRect& rect) {}

  // --- Edits and combos (FieldPainting.cpp) ---
  virtual TRect GetEditBorderOffsets() { return {2, 2, 2, 2}; }
  virtual TRect GetEditLayoutOffsets() { return GetEditBorderOffsets(); }
  virtual TRect GetEditContentOffsets() { return {2, 2, 2, 3}; }
  virtual TSize GetEditVerticalInsets() { return {2, 2}; }  // top and bottom
  virtual int CalcEditTextSize(int textHeight);
  virtual int AdjustEditLikeHeight(int height) { return height; }
  virtual int CalcComboBoxArrowWidth(int digitWidth) { return 2 * digitWidth - 1; }
  virtual int GetComboButtonGap() { return 1; }
  virtual int GetMenuEditCaptionIndent() { return 2; }
  virtual int GetEditCaptionIndentWithoutIcon() { return 2; }
  virtual int GetEditCaptionRightOffset() { return 4; }
  virtual TRect GetMenuEditGlyphOffsets() { return {4, 0, 0, 0}; }
  virtual int GetEditLikeCaptionIndent(Params params);
  virtual TRect GetEditLikePartOffsets(Params params, TdxBarEditPart part);
  // What picture and caption leave of an edit or combo.
  TRect GetFieldRect(Params params);
  // Room around it.
  virtual TRect GetFieldMargins(Params params) { return {}; }
  // Picture and caption stand below those of the other entries of a menu.
  virtual bool AlignsFieldsInMenus() { return ShowsEditItemGlyph(); }
  virtual void CalcEditControlLayout(EditParams params);
  virtual void CalcComboControlLayout(EditParams params);
  virtual TRect GetEditTextRect(const TRect& field);
  virtual TColor GetEditBackgroundColor() { return clWindow; }
  virtual TColor GetDisabledEditBackgroundColor(TCustomdxBarControl* control);
  virtual TColor GetEditTextColor() { return clWindowText; }
  virtual TColor GetDisabledEditTextColor() { return clGrayText; }
  virtual TColor GetEditControlBackgroundColor(Params params);
  virtual TColor GetEditControlTextColor(Params params);
  virtual bool IsEditLikeSelected(Params params) { return params.DrawSelected; }
  virtual bool IsEditLikeGlyphSelected(Params params) { return false; }
  virtual bool IsEditLikeCaptionCentered() { return false; }
  virtual bool ShowsEditItemGlyph() { return false; }
  virtual bool FillsEditLikeCaption(Params params);
  virtual bool FillsEditLikeGap(Params params);
  virtual HBRUSH GetEditLikeGapBrush(Params params);
  virtual void FillEditLikeBackground(Params params, const TRect& rect, int state) {}
  // Answers what is left inside.
  virtual TRect DrawEditLikeButtonArea(Params params, const TRect& rect, int state) { return rect; }
  // All but the field itself, which the control draws after it by DrawEditItemFrame and
  // DrawEditContent.
  virtual void DrawButtonLikeItem(EditParams params, const TRect& rect);
  virtual void DrawEditLikeBackground(EditParams params, const TRect& rect);
  virtual void DrawEditLikeSelection(EditParams params, const TRect& rect);
  virtual void DrawEditLikeCaption(EditParams params, const TRect& rect);
  virtual void DrawEditLikeGlyph(EditParams params, const TRect& rect);
  virtual TRect DrawEditItemFrame(EditParams params, const TRect& rect);
  virtual void DrawEditContent(EditParams params, const TRect& rect);
  virtual void DrawEditButtonFrame(Params params, TRect& rect, const BarGlyphState& state) {}
  virtual TColor GetComboButtonArrowColor(EditParams params) { return clBtnText; }
  virtual HBRUSH GetComboButtonBrush(EditParams params) { return GetArrowPartBrush(params); }
  virtual void DrawComboButton(EditParams params, const TRect& rect);
  virtual void DrawComboButtonFrame(EditParams params, TRect& rect, HBRUSH brush) {}
  virtual void DrawComboArrow(EditParams params, const TRect& rect, TColor color, int size);
  // A line of a list, or the text that shows in the field.
  virtual void DrawComboListItem(TcxCanvas* canvas, const TRect& rect, const std::string& text,
                                 bool isInField);
  virtual int GetDropDownListBorderSize() { return 2; }
  virtual void DrawDropDownListBorder(HDC dc, const TRect& rect, TColor color);
  // The frame of a window that drops down: what it leaves inside, and its band with the grip.
  virtual TRect CalcDropDownWindowRect(const DropDownFrame& frame, const TRect& window);
  virtual int GetDropDownNonClientHeight();
  virtual void DrawDropDownWindowFrame(const DropDownFrame& frame, HDC dc);
  // Inside the field, in the list of commands.
  virtual void DrawCustomizingItemEntry(TdxBarItem* item, TcxCanvas* canvas, const TRect& rect);

  // The button beside a colour combo.
  virtual void CalcColorComboControlLayout(EditParams params);
  virtual TRect CalcCustomButtonRect(EditParams params, const TRect& rect);
  virtual TRect CalcColorComboEditRect(EditParams params, const TRect& rect);
  virtual int GetCustomButtonWidth(const TRect& rect);
  virtual TRect GetCustomButtonOffsets() { return {1, 2, 1, 2}; }
  virtual bool HasCustomButton(EditParams params);
  virtual bool JoinsCustomButton() { return false; }
  virtual void DrawCustomButton(EditParams params, const TRect& rect, const BarGlyphState& state);
  virtual void FillCustomButtonBackground(EditParams params, const TRect& rect);
  virtual int GetEllipsisDotsLift(int dot) { return dot; }
  virtual void DrawEllipsisGlyph(EditParams params, TRect rect, const BarGlyphState& state);
  virtual void DrawEllipsisDot(EditParams params, const TRect& rect, const BarGlyphState& state);

  // --- Spin edits ---
  virtual TRect GetSpinButtonOffsets() { return {1, 0, 1, 0}; }
  virtual int GetSpinButtonsWidth(const TRect& rect);
  virtual TSize CalcSpinArrowSize(int height);
  virtual void CalcSpinEditControlLayout(SpinParams params);
  virtual TRect CalcSpinButtonRect(SpinParams params, const TRect& rect, TdxBarEditPart button);
  virtual TRect CalcSpinEditRect(SpinParams params, const TRect& rect);
  virtual TPoint CalcSpinArrowPosition(SpinParams params, const TRect& rect, TdxBarEditPart button);
  virtual BarButtonState GetSpinButtonState(SpinParams params, TdxBarEditPart button);
  virtual void DrawSpinButton(SpinParams params, const TRect& rect, TdxBarEditPart button);
  virtual void DrawSpinArrow(SpinParams params, TPoint position, TdxBarEditPart button);
  virtual void FillSpinEditBackground(SpinParams params, const TRect& rect);

  // --- Texts, separators, progress, controls and sub-items in place ---
  virtual void DrawStaticItem(StaticParams params, TRect rect);
  virtual void DrawStaticItemBackground(StaticParams params, const TRect& rect);
  virtual void DrawStaticItemBorder(StaticParams params, TRect& rect);
  virtual void DrawStaticItemContent(StaticParams params, const TRect& rect);
  virtual bool IsStaticItemFilled(StaticParams params);
  virtual TRect GetStaticItemBorderWidths(TdxBarStaticBorderStyle style);
  virtual TRect GetSeparatorCaptionOffsets() { return {6, 0, 0, 0}; }
  virtual int GetSeparatorLineSize() { return 2; }
  virtual int GetSeparatorLineHeight() { return GetSeparatorLineSize(); }
  virtual void DrawSeparatorItem(const TdxBarSeparatorControlDrawParams& params, const TRect& rect);
  virtual void DrawSeparatorCaption(const TdxBarSeparatorControlDrawParams& params,
                                    const TRect& rect) {
    DrawStaticItemContent(params, rect);
  }
  virtual void DrawSeparatorItemLine(const TdxBarSeparatorControlDrawParams& params,
                                     const TRect& rect) {
    DrawSubMenuSeparatorLine(params.Canvas, rect);
  }
  virtual int GetProgressBarHeight() { return 12; }
  // What stays free before the caption.
  virtual int GetProgressBarIndent(Params params) { return 0; }
  virtual TColor GetHighlightColor() { return clHighlight; }
  virtual bool AllowsPartialProgressRepaint() { return false; }
  virtual void DrawProgressBar(const TdxBarProgressControlDrawParams& params, TRect rect,
                               TColor color);
  virtual void FillProgressBarBackground(const TdxBarProgressControlDrawParams& params,
                                         TRect& rect);
  virtual void DrawProgressBlocks(const TdxBarProgressControlDrawParams& params, const TRect& rect,
                                  HBRUSH brush);
  virtual void DrawProgressBlock(Params params, const TRect& rect, HBRUSH brush) {
    FillItemRect(params, rect, brush);
  }
  virtual int GetContainerItemIndent() { return 0; }
  virtual HBRUSH GetInPlaceSubItemLineBrush(SubItemParams params);
  virtual int GetInPlaceSubItemArrowSize(SubItemParams params);
  virtual int GetInPlaceSubItemCaptionIndent() { return 5; }
  virtual bool IsInPlaceSubItemHot(SubItemParams params) { return params.DrawSelected; }
  virtual bool IsInPlaceSubItemArrowEnabled() { return true; }
  virtual void DrawInPlaceSubItem(SubItemParams params, const TRect& rect);
  virtual void DrawInPlaceSubItemBackground(SubItemParams params, const TRect& rect);
  virtual void DrawInPlaceSubItemArrow(SubItemParams params, const TRect& rect);

  // --- Date navigators ---
  virtual bool DrawsDateNavigatorFlat() { return false; }
  virtual TColor GetDateNavigatorHeaderColor() { return clBtnFace; }
  virtual void DrawDateNavigatorButton(HDC dc, const TRect& rect, const std::string& caption,
                                       bool pressed);
  virtual void DrawCenteredText(HDC dc, const TRect& rect, const std::string& text, bool opaque,
                                TPoint offset = {});

  // --- What a look says of itself, for bars that paint or measure in another way than ours ---
  virtual bool RepaintsOnHotChange() { return IsFlat(); }
  virtual bool UsesDoubleBuffering() { return false; }
  virtual int GetDockedBarBorderSize() { return 1; }
  virtual TRect GetDockedBarBorderOffsets();
  virtual HBRUSH GetManagerToolbarsBrush(TdxBarManager* manager);
  virtual int GetPopupOffsetY() { return 0; }
  virtual bool UsesSystemCloseHitTest() { return false; }
  virtual bool DrawsGlyphFrameFlat() { return false; }
  virtual int GetSubMenuIconColumnWidth(TdxBarSubMenuControl* menu);
  virtual TSize CalcSubMenuArrowSize(TdxBarSubMenuControl* menu);
  virtual bool UsesEditFrame() { return true; }
  virtual bool UsesOwnEditLikeFrame() { return false; }
  virtual bool UsesOwnComboButtonFrame() { return false; }
  virtual int GetComboButtonStyle() { return 0; }

 protected:
  void PlaceComboButton(EditParams params, const TRect& room);
  HBRUSH GetFieldStateBrush(Params params);
  // What lies under picture and caption of a button on a bar.
  virtual void DrawButtonFace(ButtonParams params, const BarGlyphState& state, const TRect& rect);
  void DrawArrowOf(ButtonParams params, const BarGlyphState& state, const TRect& rect);
  // Takes the lower part of the text's room.
  void DrawMenuDescription(Params params, TRect& text);
  // Room for the arrow of a sub-menu, also where there is none.
  virtual int GetMenuShortCutMargin(Params params);
};

// Painters that can draw an element's two looks, for a fade between them.
class IdxBarFadingPainter {
 public:
  virtual bool IsFadeOpaque() = 0;
  virtual void DrawMarkForFading(TdxBarControl* control, HDC dc, const TRect& rect,
                                 TdxBarMarkState state) = 0;
  virtual void DrawButtonForFading(const TdxBarButtonLikeControlDrawParams& params,
                                   const TRect& rect) = 0;

 protected:
  ~IdxBarFadingPainter() = default;
};
