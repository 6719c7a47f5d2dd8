#pragma once

#include "TdxRibbonBarPainter.h"

// Draws the quick-access toolbar. Its mark is the button beside the band on which the commands
// stand.
class TdxRibbonQuickAccessPainter : public TdxRibbonBarPainter {
  CLASS(TdxRibbonQuickAccessPainter, TdxRibbonBarPainter)
 public:
  virtual void DrawGroupButton(ButtonParams params, const TRect& rect);
  virtual int GetMarkWidth();
  // Between the last command and the mark.
  virtual int GetMarkOffset();
  int GetBarMarkSize() override { return GetMarkWidth() + GetMarkOffset(); }
  TRect GetBarMarkRect(TdxBarControl* control) override;
  void DrawMarkGlyphs(TdxBarControl* control, HDC dc, const TRect& rect) override;
};

// Draws what opens from the mark.
class TdxRibbonQuickAccessPopupPainter : public TdxRibbonQuickAccessPainter {
  CLASS(TdxRibbonQuickAccessPopupPainter, TdxRibbonQuickAccessPainter)
 public:
  void DrawBarNonClientArea(TdxBarControl* control, HDC dc) override;
  void DrawBarControlBackground(TdxBarControl* control, HDC dc) override;
  TRect CalcBarNonClientOffsets(TdxBar* bar, TdxBarDockingStyle style, bool withSizeGrip) override {
    return {3, 3, 3, 3};
  }
  // The button that has the customizing menu.
  virtual void DrawPopupItem(HDC dc, const TRect& rect, int state);
};
