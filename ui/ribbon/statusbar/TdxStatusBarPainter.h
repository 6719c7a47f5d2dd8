#pragma once

#include "TdxStatusBarPanel.h"

class TdxStatusBarContainerPanelStyle;

// How a status bar looks. Classes of it are never instantiated; all that they draw and measure
// comes from the bar and the panel. Sizes of borders are those of the four sides.
class TdxStatusBarPainter : public TObject {
  CLASS(TdxStatusBarPainter, TObject)
 public:
  using Bar = TdxCustomStatusBar;

  // --- Sizes ---
  virtual TRect GetBorderSizes(Bar* bar);
  virtual int GetTopBorderSize() { return 2; }
  virtual TRect GetPanelBorderSizes(TdxStatusBarPanelBevel bevel) { return {}; }
  virtual TRect GetPanelContentExtents(TdxStatusBarPanel* panel, bool hasBorder);
  virtual int GetSeparatorBaseSize() { return 2; }
  virtual int GetSeparatorSize(Bar* bar) { return GetSeparatorBaseSize(); }
  virtual TSize GetSizeGripSize() { return {16, 16}; }
  virtual TSize GetSizeGripEdgeSize() { return {12, 12}; }
  // Whether a panel's content may lie under the grip, which is clipped out.
  virtual bool IsSizeGripClipped(Bar* bar) { return true; }
  virtual bool SizeGripPaintedFirst() { return true; }

  // --- What a panel looks like ---
  virtual TdxStatusBarPanelBevel GetPanelBevel(TdxStatusBarPanel* panel);
  virtual TColor GetPanelColor(Bar* bar, TdxStatusBarPanel* panel);
  virtual void AdjustTextColor(Bar* bar, TColor& color, bool active) {}
  virtual TRect AdjustPanelTextRect(Bar* bar, TdxStatusBarPanel* panel, const TRect& rect) {
    return rect;
  }

  // --- Drawing ---
  // Moves the rectangle to what lies inside.
  virtual void DrawBorder(Bar* bar, TcxCanvas* canvas, TRect& rect);
  virtual void DrawEmptyPanel(Bar* bar, TcxCanvas* canvas, TRect rect);
  virtual void DrawPanel(Bar* bar, TdxStatusBarPanel* panel, TRect rect, TcxCanvas* canvas);
  // Moves the rectangle to what lies inside.
  virtual void DrawPanelBorder(Bar* bar, TdxStatusBarPanelBevel bevel, TRect& rect,
                               TcxCanvas* canvas) {}
  virtual void DrawPanelBackground(Bar* bar, TdxStatusBarPanel* panel, const TRect& rect,
                                   TcxCanvas* canvas) {}
  virtual void DrawPanelSeparator(Bar* bar, TcxCanvas* canvas, const TRect& rect) {}
  // The grip leaves the clip region.
  virtual void DrawSizeGrip(Bar* bar, TcxCanvas* canvas, bool overlapped, TRect rect);
  virtual void DrawContainerControl(TdxStatusBarContainerPanelStyle* style);
  virtual void FillBackground(Bar* bar, TcxCanvas* canvas, const TRect& rect);

 protected:
  TRect SizeGripBounds(const TRect& rect);
  // For looks without borders: texts keep off the edge of the window and the lines beside them.
  static TRect IndentedText(const TRect& rect) {
    constexpr int kIndent = 3;
    return {rect.Left + kIndent, rect.Top, rect.Right - kIndent, rect.Bottom};
  }
};

class TdxStatusBarStandardPainter : public TdxStatusBarPainter {
  CLASS(TdxStatusBarStandardPainter, TdxStatusBarPainter)
 public:
  TRect GetPanelBorderSizes(TdxStatusBarPanelBevel bevel) override;
  void DrawPanelBorder(Bar* bar, TdxStatusBarPanelBevel bevel, TRect& rect,
                       TcxCanvas* canvas) override;
  void DrawPanelBackground(Bar* bar, TdxStatusBarPanel* panel, const TRect& rect,
                           TcxCanvas* canvas) override;
  void DrawPanelSeparator(Bar* bar, TcxCanvas* canvas, const TRect& rect) override;
};

class TdxStatusBarFlatPainter : public TdxStatusBarStandardPainter {
  CLASS(TdxStatusBarFlatPainter, TdxStatusBarStandardPainter)
 public:
  TRect GetPanelBorderSizes(TdxStatusBarPanelBevel bevel) override;
  void DrawPanelBorder(Bar* bar, TdxStatusBarPanelBevel bevel, TRect& rect,
                       TcxCanvas* canvas) override;
};

class TdxStatusBarOffice11Painter : public TdxStatusBarPainter {
  CLASS(TdxStatusBarOffice11Painter, TdxStatusBarPainter)
 public:
  TRect GetBorderSizes(Bar* bar) override { return {1, 1, 1, 1}; }
  TRect GetPanelBorderSizes(TdxStatusBarPanelBevel bevel) override;
  void DrawBorder(Bar* bar, TcxCanvas* canvas, TRect& rect) override;
  void DrawPanelBorder(Bar* bar, TdxStatusBarPanelBevel bevel, TRect& rect,
                       TcxCanvas* canvas) override;
  void DrawSizeGrip(Bar* bar, TcxCanvas* canvas, bool overlapped, TRect rect) override;
};

// With the theme's parts; only while there is a theme.
class TdxStatusBarXPPainter : public TdxStatusBarPainter {
  CLASS(TdxStatusBarXPPainter, TdxStatusBarPainter)
 public:
  TRect GetBorderSizes(Bar* bar) override { return {0, GetTopBorderSize(), 0, 0}; }
  int GetSeparatorBaseSize() override;
  TRect AdjustPanelTextRect(Bar*, TdxStatusBarPanel*, const TRect& rect) override {
    return IndentedText(rect);
  }
  TSize GetSizeGripSize() override;
  void DrawBorder(Bar* bar, TcxCanvas* canvas, TRect& rect) override;
  void DrawPanelSeparator(Bar* bar, TcxCanvas* canvas, const TRect& rect) override;
  void DrawSizeGrip(Bar* bar, TcxCanvas* canvas, bool overlapped, TRect rect) override;
};
