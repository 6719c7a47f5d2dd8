#pragma once

#include "TdxBarPainter.h"

// The native look: everything is drawn by the theme.
class TdxBarXPPainter : public TdxBarPainter {
  CLASS(TdxBarXPPainter, TdxBarPainter)
 public:
  bool HasFlatMenus() override { return true; }
  bool UsesNativeBackground() override { return true; }
  TRect GetDockedBarNonClientOffsets() override { return {2, 2, 2, 2}; }
  int GetGripBandSize() override;
  void DrawGrip(TdxBarControl* control, HDC dc, const TRect& rect, HBRUSH brush) override;
  void FillDockBackground(TdxDockControl* dock, const BarFill& fill) override;
  void DrawToolbarSeparator(TCustomdxBarControl* control, HDC dc, const TRect& rect,
                            bool isHorizontal, HBRUSH brush) override;

  int GetTextItemHeight(TcxCanvas* canvas) override;
  TColor GetItemTextColor(Params params, bool selected, bool flat) override { return clBtnText; }
  BarTextColors GetDisabledItemTextColors(Params params, bool selected, bool flat) override {
    return {clGrayText, clGrayText};
  }

  int GetSubMenuBorderWidth() override { return 3; }
  int GetSubMenuSeparatorSize() override { return 7; }
  void FillSubMenuBackground(TdxBarSubMenuControl* menu, const BarFill& fill) override;
  void DrawSubMenuClientFrame(TdxBarSubMenuControl* menu, HDC dc, const TRect& rect,
                              HBRUSH brush) override {}
  void DrawSubMenuItemBackground(Params params, const TRect& rect) override;
  void DrawSubMenuSeparator(TdxBarSubMenuControl* menu, TdxBarItemControl* control,
                            TcxCanvas* canvas, const TRect& rect) override;
  void DrawSubItemArrow(ButtonParams params, const TRect& rect) override;
  void DrawCornerCheck(Params params, const BarGlyphState& state, const TRect& area) override;

 protected:
  void DrawButtonFace(ButtonParams params, const BarGlyphState& state, const TRect& rect) override;
};
