#pragma once

#include "TcxStandardLookAndFeelPainter.h"

// Draws with the theme. What the theme lacks looks as in the standard look.
class TcxWinXPLookAndFeelPainter : public TcxStandardLookAndFeelPainter {
  CLASS(TcxWinXPLookAndFeelPainter, TcxStandardLookAndFeelPainter)
 public:
  int StyleIndex() override { return 3; }
  bool UsesSystemColorScheme() override;
  TColor DefaultPanelBorderColor() override;
  TColor DefaultInactiveColor() override { return clInactiveCaption; }
  TColor DefaultCalendarDarkLineColor() override { return DefaultPanelBorderColor(); }
  TColor NumberedColor(int number) override {
    return number == 65 ? TColor{0xD5FFFF} : Inherited::NumberedColor(number);
  }

  // Buttons and arrows.
  void PaintButton(TcxCanvas* canvas, TRect bounds, const ButtonArgs& button) override;
  void PaintButtonFocus(TcxCanvas* canvas, const TRect& bounds, TcxButtonState state) override;
  int ButtonBorderWidth(TcxButtonState state) override;
  TColor ButtonFaceColor(TcxButtonState state) override;
  TColor ButtonGlyphColor(TcxButtonState state, TColor color) override;
  TRect ButtonFocusBounds(TcxCanvas* canvas, const TRect& bounds) override;
  int ButtonTextMargin() override { return 2; }
  int ButtonPressedTextShift() override { return 0; }
  bool IsButtonHotTracked() override { return true; }
  TRect GroupButtonDisplayBounds(const TRect& bounds, int count, int index) override;
  TRect ButtonGroupBorderWidths(int count, int index) override;
  void PaintGroupButton(TcxCanvas* canvas, TRect bounds, TcxButtonState state, int count, int index,
                        TColor frameColor) override;
  void PaintNavigatorButton(TcxCanvas* canvas, const TRect& bounds, TcxButtonState state) override;
  void PaintNavigationButton(TcxCanvas* canvas, TRect bounds, TcxButtonState state, bool next,
                             const TRect& arrowBounds) override;
  void PaintArrowButton(TcxCanvas* canvas, const TRect& bounds, bool framed,
                        TcxArrowDirection direction, TcxButtonState state) override;
  void PaintStateArrowGlyph(TcxCanvas* canvas, TRect bounds, TcxArrowDirection direction,
                            TcxButtonState state) override;
  void PaintArrowButtonFrame(TcxCanvas* canvas, const TRect& bounds, TcxButtonState state) override;

  void PaintExpandButton(TcxCanvas* canvas, const TRect& bounds, bool expanded,
                         TColor color) override;
  int ExpandButtonSide() override;
  bool ExpandButtonPaintedFirst() override { return false; }
  void PaintSmallExpandButton(TcxCanvas* canvas, const TRect& bounds, bool expanded, TColor color,
                              TColor borderColor) override;
  int SmallExpandButtonSide() override;
  void PaintGroupExpandButton(TcxCanvas* canvas, const TRect& bounds, TcxButtonState state,
                              bool expanded) override;
  void PaintRotatedGroupExpandButton(TcxCanvas* canvas, const TRect& bounds, TcxRotation rotation,
                                     bool expanded, TcxButtonState state) override;
  int GroupExpandButtonSide() override;

  void PaintCheckBox(TcxCanvas* canvas, const TRect& bounds, TcxButtonState state,
                     TcxCheckBoxState checkState) override;
  void PaintCheckMark(TcxCanvas* canvas, const TRect& bounds, TColor color, bool checked,
                      TcxButtonState state) override;
  void PaintCheckBorder(TcxCanvas* canvas, const TRect& bounds, TcxButtonState state) override;
  int CheckBorderWidth() override;
  TSize CheckBoxGlyphSize() override;
  void PaintRadioButton(TcxCanvas* canvas, int x, int y, TcxButtonState state, bool checked,
                        bool focused, bool highlighted, TColor color) override;
  TSize RadioButtonGlyphSize() override;

  // Borders and lines.
  int ControlBorderWidth() override;
  void PaintControlBorder(TcxCanvas* canvas, const TRect& bounds) override;
  void PaintSeparator(TcxCanvas* canvas, const TRect& bounds, bool vertical) override;
  void PaintSplitterFrame(TcxCanvas* canvas, const TRect& bounds, const TcxViewParameters& params,
                          bool horizontal) override;
  void PaintSplitterGrip(TcxCanvas* canvas, const TRect& bounds, bool horizontal,
                         bool highlighted) override {}
  void PaintGroupBoxFrame(TcxCanvas* canvas, const TRect& bounds, TcxBorders sides,
                          bool active) override;
  TColor GroupBoxCaptionTextColor(bool enabled) override;
  void PaintGroupBoxContentBackground(TcxCanvas* canvas, TWinControl* control, const TRect& bounds,
                                      TColor color1, TColor color2) override;

  // Headers, footers and the filter's buttons.
  void PaintHeader(TcxCanvas* canvas, const CellArgs& header) override;
  void InvertPressedHeader(TcxCanvas* canvas, const TRect& bounds) override {}
  int HeaderBorderWidth() override;
  bool IsHeaderHotTracked() override { return true; }
  void PaintSortArrow(TcxCanvas* canvas, const TRect& bounds, bool ascending) override;
  TSize SortArrowSize() override { return {7, 8}; }
  void PaintHeaderSection(TcxCanvas* canvas, const CellArgs& section) override;
  int HeaderSectionBorderWidth(TcxButtonState state) override { return HeaderBorderWidth(); }
  TRect HeaderSectionContentBounds(const TRect& bounds, TcxButtonState state) override;
  void PaintGroupItemHeader(TcxCanvas* canvas, const TRect& bounds, TcxButtonState state,
                            bool vertical) override;
  void PaintIndicatorCell(TcxCanvas* canvas, const TRect& bounds, TcxIndicatorKind kind,
                          TColor color, const TcxDrawBackgroundEvent& drawBackground) override;
  void PaintFooterFrame(TcxCanvas* canvas, const TRect& bounds) override;
  void PaintFooterCell(TcxCanvas* canvas, const CellArgs& cell) override;
  int FooterCellBorderWidth() override;
  bool FooterCellsPaintedFirst() override { return false; }
  void PaintFilterCloseButton(TcxCanvas* canvas, TRect bounds, TcxButtonState state) override;
  TSize FilterCloseButtonExtent() override;
  TSize FilterActivateButtonExtent() override { return CheckBoxGlyphSize(); }
  void PaintFilterDropDownButton(TcxCanvas* canvas, const TRect& bounds, TcxButtonState state,
                                 bool active) override;
  TSize SmallCloseButtonSize() override;

  // Tabs.
  bool CanPaintTabs(bool vertical) override;
  bool IsTabHotTracked(bool vertical) override;
  void PaintTabItem(TcxCanvas* canvas, const TabArgs& tab) override;
  void PaintTabItemFrame(TcxCanvas* canvas, TRect edgeBounds, bool vertical, TcxBorders sides,
                         TcxBorder edge) override;
  void PaintTabsPane(TcxCanvas* canvas, const TRect& bounds, TcxBorders sides,
                     bool vertical) override;

  // Scroll bars, track bars, progress and calendars.
  void PaintScrollBarPart(TcxCanvas* canvas, const TRect& bounds, bool horizontal,
                          TcxButtonState state, TcxScrollBarPart part) override;
  TSize ScrollBarButtonSize() override;
  int ScrollBarMinThumbSize(bool vertical) override;
  void PaintSizeGripGlyph(TcxCanvas* canvas, const TRect& bounds) override;
  TRect TrackBarThumbBounds(const TRect& bounds, TcxTrackBarThumbShape shape,
                            bool horizontal) override;
  void PaintTrackBarTrack(TcxCanvas* canvas, const TRect& bounds, TColor color,
                          bool horizontal) override;
  void PaintTrackBarThumb(TcxCanvas* canvas, const TRect& bounds, TColor color,
                          TcxTrackBarThumbShape shape, bool horizontal,
                          TcxButtonState state) override;
  void PaintProgressIndicator(TcxCanvas* canvas, const TRect& bounds, bool transparent,
                              const TcxViewParameters& params, const TRect& done) override;
  TRect ProgressIndicatorInsets() override { return {3, 3, 3, 3}; }
  TColor ProgressBarTextColorByPart(bool overBar) override;
  void PaintCalendarHeader(TcxCanvas* canvas, const CellArgs& header,
                           const CalendarArrows& arrows) override;
  void PaintCalendarPanel(TcxCanvas* canvas, TRect& bounds) override;
  void PaintClockFace(TcxCanvas* canvas, const TRect& bounds, TColor color,
                      TDateTime time) override;
};
