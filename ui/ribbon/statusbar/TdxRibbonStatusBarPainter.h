#pragma once

#include "TdxStatusBarPainter.h"

// A status bar as the ribbon's skin has it, or a flat one.
class TdxRibbonStatusBarPainter : public TdxStatusBarPainter {
  CLASS(TdxRibbonStatusBarPainter, TdxStatusBarPainter)
 public:
  TRect GetBorderSizes(Bar* bar) override { return {}; }
  int GetTopBorderSize() override { return 0; }
  int GetSeparatorSize(Bar* bar) override;
  TSize GetSizeGripSize() override { return {19, 19}; }
  TdxStatusBarPanelBevel GetPanelBevel(TdxStatusBarPanel* panel) override;
  void AdjustTextColor(Bar* bar, TColor& color, bool active) override;
  TRect AdjustPanelTextRect(Bar*, TdxStatusBarPanel*, const TRect& rect) override {
    return IndentedText(rect);
  }

  void DrawBorder(Bar* bar, TcxCanvas* canvas, TRect& rect) override;
  void DrawPanelBorder(Bar* bar, TdxStatusBarPanelBevel bevel, TRect& rect,
                       TcxCanvas* canvas) override;
  void DrawPanelSeparator(Bar* bar, TcxCanvas* canvas, const TRect& rect) override;
  void DrawSizeGrip(Bar* bar, TcxCanvas* canvas, bool overlapped, TRect rect) override;
};
