#pragma once

#include "TdxBarFlatPainter.h"

// Gradients in the colours of the Office11 scheme: bars are bands with rounded ends on a dock that
// changes its colour from side to side.
class TdxBarOffice11Painter : public TdxBarFlatPainter {
  CLASS(TdxBarOffice11Painter, TdxBarFlatPainter)
 public:
  using TdxBarFlatPainter::Create;
  void Create(TObject* skinned) override;

  bool IsDisabledImageFaded(TdxBarManager* manager) override { return true; }
  bool DrawsGlyphFrameFlat() override { return false; }
  bool DrawsSelectedGlyphFlat() override { return false; }
  bool HasOwnNonRecentBackground() override { return true; }
  bool HasSubMenuBand() override { return true; }

  // --- Bars ---
  HBRUSH GetToolbarBackgroundBrush(TCustomdxBarControl* control) override;
  HBRUSH GetQuickCustomizingBackgroundBrush(TCustomdxBarControl* control) override;
  HBRUSH GetDownItemBrush(TCustomdxBarControl* control) override;
  HBRUSH GetNormalItemBrush(TCustomdxBarControl* control) override;
  HBRUSH GetSelectedItemBrush(TCustomdxBarControl* control) override;
  HBRUSH GetManagerToolbarsBrush(TdxBarManager* manager) override;
  void FillDockBackground(TdxDockControl* dock, const BarFill& fill) override;
  void FillDockedBarBackground(TdxBarControl* control, const BarFill& fill) override;
  void FillFloatingBarBackground(TdxBarControl* control, const BarFill& fill) override;
  TRect GetDockedBarNonClientOffsets() override { return {2, 2, 2, 2}; }
  int GetNoGripBandSize() override { return 2; }
  int GetGripOffset() override { return Inherited::GetGripOffset() + 2; }
  void DrawGrip(TdxBarControl* control, HDC dc, const TRect& rect, HBRUSH brush) override;
  void DrawToolbarSeparator(TCustomdxBarControl* control, HDC dc, const TRect& rect,
                            bool isHorizontal, HBRUSH brush) override;
  void DrawMarkBackground(TdxBarControl* control, HDC dc, const TRect& rect, HBRUSH brush) override;
  void DrawMarkGlyphs(TdxBarControl* control, HDC dc, const TRect& rect) override;

  int GetFloatingBarBorderWidth() override { return 3; }
  int GetFloatingBarBorderHeight() override { return 3; }
  TColor GetFloatingBarCaptionColor(TdxBarControl* control) override;
  TColor GetCaptionButtonGlyphColor(TdxBarControl* control, TdxBarMarkState state) override;
  void DrawFloatingBarBorder(TdxBarControl* control, HDC dc, const TRect& window,
                             const TRect& inner, HBRUSH brush) override;
  void DrawCaptionButtonBackground(TdxBarControl* control, HDC dc, const TRect& rect,
                                   BarButtonState state) override;

  // --- Items ---
  TColor GetItemTextColor(Params params, bool selected, bool flat) override;
  BarTextColors GetDisabledItemTextColors(Params params, bool selected, bool flat) override;
  void FrameSelectedRect(HDC dc, const TRect& rect) override;
  void DrawOwnerFrame(TdxBarManager* manager, HDC dc, const TRect& rect) override;
  void DrawFrameExcludingOwner(Params params, HDC dc, const TRect& rect) override;
  HBRUSH GetToolbarsBrush(Params params) override;
  TColor GetShadowColor() override;
  void DrawArrowPartBackground(ButtonParams params, const TRect& rect, HBRUSH brush) override;

  // --- Menus ---
  HBRUSH GetSubMenuBackgroundBrush(TCustomdxBarControl* control) override;
  void FillSubMenuBackground(TdxBarSubMenuControl* menu, const BarFill& fill) override;
  void DrawSubMenuClientFrame(TdxBarSubMenuControl* menu, HDC dc, const TRect& rect,
                              HBRUSH brush) override;
  void DrawSubMenuItemBackground(Params params, const TRect& rect) override;
  void DrawSubMenuSeparator(TdxBarSubMenuControl* menu, TdxBarItemControl* control,
                            TcxCanvas* canvas, const TRect& rect) override;
  int GetDetachCaptionHeight(TdxBarSubMenuControl* menu) override {
    return Inherited::GetDetachCaptionHeight(menu) + 4;
  }
  void DeflateDetachCaptionRect(TRect& rect) override { InflateRect(rect, -2, -4); }
  void DrawDetachCaption(TdxBarSubMenuControl* menu, HDC dc, const TRect& rect) override;
  void DrawSubMenuMarkGlyph(TdxBarSubMenuControl* menu, HDC dc, const TRect& rect,
                            bool hot) override;

  // --- Fields ---
  int CalcComboBoxArrowWidth(int digitWidth) override { return 13; }
  bool ShowsEditItemGlyph() override { return true; }
  TColor GetDisabledEditBackgroundColor(TCustomdxBarControl* control) override { return clBtnFace; }
  TColor GetDisabledEditTextColor() override;
  TRect DrawEditItemFrame(EditParams params, const TRect& rect) override;
  int GetComboButtonStyle() override { return 1; }
  TColor GetComboButtonArrowColor(EditParams params) override;
  void DrawComboButtonFrame(EditParams params, TRect& rect, HBRUSH brush) override;
  void DrawDropDownListBorder(HDC dc, const TRect& rect, TColor color) override;

  // The column of pictures stays whole.
  int GetProgressBarIndent(Params params) override {
    return params.IsInMenu() && !params.HasIcon() ? GetItemIconAreaSize(params) : 0;
  }
  HBRUSH GetInPlaceSubItemLineBrush(SubItemParams params) override;
  TColor GetDateNavigatorHeaderColor() override;

 protected:
  void Destroy() override;
  void DrawButtonFace(ButtonParams params, const BarGlyphState& state, const TRect& rect) override;

 private:
  bool holdsScheme_ = false;
};
