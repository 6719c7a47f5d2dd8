#pragma once

#include "TcxUltraFlatLookAndFeelPainter.h"

// The ultra-flat look in the colours of the Office11 scheme, with soft gradients. Where there is a
// theme it lends scroll bars, group boxes and navigator buttons.
class TcxOffice11LookAndFeelPainter : public TcxUltraFlatLookAndFeelPainter {
  CLASS(TcxOffice11LookAndFeelPainter, TcxUltraFlatLookAndFeelPainter)
 public:
  int StyleIndex() override { return 4; }
  bool UsesSystemColorScheme() override { return true; }

  // A header runs from its middle colour to the end of its gradient.
  virtual TColor HeaderMiddleColor();
  virtual TColor HeaderGradientEndColor() { return Office11Colors()[ocToolbar2]; }
  virtual TColor DarkEdgeColor() { return Office11Colors()[ocSeparatorDark]; }
  virtual TColor LightEdgeColor() { return Office11Colors()[ocSeparatorLight]; }
  TColor StateBorderColor(TcxButtonState state) override {
    return state == cxbsNormal ? DarkEdgeColor() : HighlightBorderColor();
  }
  TColor ShadowBorderColor() override { return DarkEdgeColor(); }
  TColor HighlightBorderColor() override { return Office11Colors()[ocSelectedFrame]; }

  TColor DefaultHeaderColor() override { return HeaderMiddleColor(); }
  TColor DefaultFilterBoxColor() override { return Office11Colors()[ocFloatingBorder1]; }
  TColor DefaultFilterBoxTextColor() override { return BoxTextColor(ocCaptionText); }
  TColor DefaultFooterColor() override { return Office11Colors()[ocDock1]; }
  TColor DefaultFooterTextColor() override { return DefaultHeaderTextColor(); }
  TColor DefaultFooterSeparatorColor() override { return DarkEdgeColor(); }
  TColor DefaultGroupByBoxColor() override { return Office11Colors()[ocGroupByBox]; }
  TColor DefaultGroupByBoxTextColor() override { return BoxTextColor(ocToolbar1); }
  TColor DefaultGroupColor() override { return Office11Colors()[ocGroup]; }
  TColor DefaultTabColor() override { return Office11Colors()[ocDock2]; }
  TColor DefaultCalendarHeaderColor() override { return Office11Colors()[ocDock1]; }
  TColor DefaultCalendarSelectedDayColor() override { return Office11Colors()[ocSelectedDay]; }
  TColor DefaultCalendarSelectedDayTextColor() override { return clWindowText; }
  TColor DefaultPanelBorderColor() override { return Office11Colors()[ocPanelBorder]; }
  TColor NumberedColor(int number) override;

  void PaintControlBorder(TcxCanvas* canvas, const TRect& bounds) override;
  void PaintPanelBorder(TcxCanvas* canvas, const TRect& bounds) override;
  void PaintSeparator(TcxCanvas* canvas, const TRect& bounds, bool vertical) override;
  void PaintGradientPanel(TcxCanvas* canvas, const TRect& bounds) override;

  TColor ButtonFaceColor(TcxButtonState state) override;
  TColor ButtonGlyphColor(TcxButtonState state, TColor color) override;
  void PaintButtonFrame(TcxCanvas* canvas, const TRect& bounds, TcxButtonState state) override;
  void PaintNavigatorButton(TcxCanvas* canvas, const TRect& bounds, TcxButtonState state) override;
  void PaintNavigationButton(TcxCanvas* canvas, TRect bounds, TcxButtonState state, bool next,
                             const TRect& arrowBounds) override;
  void PaintExpandButton(TcxCanvas* canvas, const TRect& bounds, bool expanded,
                         TColor color) override;
  bool ExpandButtonPaintedFirst() override { return false; }
  void PaintSmallExpandButton(TcxCanvas* canvas, const TRect& bounds, bool expanded, TColor color,
                              TColor borderColor) override {
    PaintExpandButton(canvas, bounds, expanded, color);
  }
  int SmallExpandButtonSide() override { return ExpandButtonSide(); }
  TColor CheckBoxColor(TcxButtonState state) override;

  void PaintHeader(TcxCanvas* canvas, const CellArgs& header) override;
  void PaintHeaderFrame(TcxCanvas* canvas, const TRect& bounds, TcxBorders neighbors,
                        TcxBorders sides) override;
  void PaintHeaderSimple(TcxCanvas* canvas, const CellArgs& header) override {
    PaintHeader(canvas, header);
  }
  TcxBorders HeaderBorderSides(TcxBorders neighbors) override { return cxBordersAll; }
  bool IsHeaderHotTracked() override { return true; }
  void PaintHeaderSection(TcxCanvas* canvas, const CellArgs& section) override;
  void PaintSortArrow(TcxCanvas* canvas, const TRect& bounds, bool ascending) override;
  void PaintGroupItemHeader(TcxCanvas* canvas, const TRect& bounds, TcxButtonState state,
                            bool vertical) override;

  void PaintScrollBarPart(TcxCanvas* canvas, const TRect& bounds, bool horizontal,
                          TcxButtonState state, TcxScrollBarPart part) override;
  void PaintSizeGripGlyph(TcxCanvas* canvas, const TRect& bounds) override;
  void PaintCalendarHeader(TcxCanvas* canvas, const CellArgs& header,
                           const CalendarArrows& arrows) override;
  void PaintCalendarPanel(TcxCanvas* canvas, TRect& bounds) override;
  void PaintGroupBoxFrame(TcxCanvas* canvas, const TRect& bounds, TcxBorders sides,
                          bool active) override;
  TColor GroupBoxCaptionTextColor(bool enabled) override;
  void PaintGroupBoxContentBackground(TcxCanvas* canvas, TWinControl* control, const TRect& bounds,
                                      TColor color1, TColor color2) override;
  TColor TrackBarLineColor() override { return clBtnText; }
  TColor SplitterHighlightColor() override { return LightEdgeColor(); }
  TColor SplitterEdgeColor(bool highlighted) override {
    return highlighted ? HighlightBorderColor() : DarkEdgeColor();
  }
  TSize SplitterGripSize(bool horizontal) override {
    return TcxCustomLookAndFeelPainter::SplitterGripSize(horizontal);
  }

 protected:
  RadioButtonColors ColorsOfRadioButton(TcxButtonState state, bool focused,
                                        bool highlighted) override;

 private:
  void PaintHeaderContent(TcxCanvas* canvas, const CellArgs& cell, bool isFlat = false);
  // The schemes have dark boxes; the system's colours give light ones.
  static TColor BoxTextColor(Office11Color ofScheme) {
    return Office11SchemeActive() ? Office11Colors()[ofScheme] : TColor{clBtnText};
  }
};
