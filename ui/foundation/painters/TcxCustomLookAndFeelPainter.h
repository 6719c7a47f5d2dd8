#pragma once

#include "Dates.h"
#include "PainterColors.h"

class TWinControl;

// Draws every standard element of the library. Painters are classes used as values, never objects:
// a control asks its look-and-feel for one and calls its operations, which touch no field
// (painter->PaintButton(canvas, bounds, {.state = cxbsHot})). This class composes the elements; the
// looks give them frames, metrics and colours. What is empty here, a look may draw. What stands
// at the end is on no control of the library and waits for a program's own.
class TcxCustomLookAndFeelPainter : public PainterColors {
  CLASS(TcxCustomLookAndFeelPainter, TObject)
 public:
  // 0 flat, 1 standard, 2 ultra-flat, 3 native, 4 Office11.
  virtual int StyleIndex() { return 1; }

  // Backgrounds.
  virtual void PaintBackground(TcxCanvas* canvas, const TRect& bounds, TBitmap* bitmap,
                               TColor color, bool transparent);
  virtual void PaintContent(TcxCanvas* canvas, const CellArgs& cell);
  virtual void FillWindowFace(TcxCanvas* canvas, const TRect& bounds);

  // Arrows.
  // Without a size the arrow is as large as fits; a proportional one keeps to a square in the
  // middle.
  static std::array<TPoint, 3> ArrowTrianglePoints(TRect bounds, int size, bool proportional,
                                                   TcxArrowDirection direction);
  virtual void FillArrow(TcxCanvas* canvas, const TRect& bounds, TColor color,
                         TcxArrowDirection direction);
  virtual void PaintDropDownArrow(TcxCanvas* canvas, const TRect& bounds, TColor color);
  virtual void PaintStateArrowGlyph(TcxCanvas* canvas, TRect bounds, TcxArrowDirection direction,
                                    TcxButtonState state);
  virtual void PaintArrowButton(TcxCanvas* canvas, const TRect& bounds, bool framed,
                                TcxArrowDirection direction, TcxButtonState state);
  virtual void PaintArrowButtonFrame(TcxCanvas* canvas, const TRect& bounds, TcxButtonState state);

  // Borders and lines.
  virtual int ControlBorderWidth() { return 0; }
  virtual void PaintControlBorder(TcxCanvas* canvas, const TRect& bounds) {}
  virtual int EtchedLineWidth() { return 2; }
  virtual void PaintEtchedLine(TcxCanvas* canvas, const TRect& bounds, bool vertical,
                               TColor dark = clDefault, TColor light = clDefault);

  // Buttons.
  virtual void PaintButton(TcxCanvas* canvas, TRect bounds, const ButtonArgs& button);
  virtual void PaintButtonFrame(TcxCanvas* canvas, const TRect& bounds, TcxButtonState state) {}
  virtual int ButtonBorderWidth(TcxButtonState state) { return 0; }
  virtual TColor ButtonFaceColor(TcxButtonState state) { return clBtnFace; }
  virtual TColor ButtonGlyphColor(TcxButtonState state, TColor color = clDefault);
  virtual TcxButtonState ButtonGlyphState(TcxButtonState state) { return state; }
  virtual TRect ButtonFocusBounds(TcxCanvas* canvas, const TRect& bounds);
  // Over a button that has the focus. Callers need no ButtonFocusBounds for it.
  virtual void PaintButtonFocus(TcxCanvas* canvas, const TRect& bounds, TcxButtonState state);
  virtual int ButtonPressedTextShift() { return 0; }
  virtual bool IsButtonHotTracked() { return false; }
  virtual void PaintButtonImage(TcxCanvas* canvas, TCustomImageList* images, int index,
                                bool enabled, const TRect& bounds);
  virtual TSize ButtonImageMinSize() { return {}; }

  // Buttons that stand in a row and share their borders.
  virtual TRect GroupButtonDisplayBounds(const TRect& bounds, int count, int index) {
    return bounds;
  }
  virtual TRect ButtonGroupBorderWidths(int count, int index);
  virtual void PaintGroupButton(TcxCanvas* canvas, TRect bounds, TcxButtonState state, int count,
                                int index, TColor frameColor);
  virtual void PaintButtonGroupFrame(TcxCanvas* canvas, const TRect& bounds, bool inPlace,
                                     bool selected) {}
  virtual void PaintNavigatorButton(TcxCanvas* canvas, const TRect& bounds, TcxButtonState state);

  // Buttons that expand a row, a group or a node.
  virtual void PaintExpandButton(TcxCanvas* canvas, const TRect& bounds, bool expanded,
                                 TColor color = clDefault) {}
  virtual int ExpandButtonSide() { return 0; }

  // Check boxes and radio buttons.
  virtual void PaintCheckBox(TcxCanvas* canvas, const TRect& bounds, TcxButtonState state,
                             TcxCheckBoxState checkState);
  virtual void PaintCheckBorder(TcxCanvas* canvas, const TRect& bounds, TcxButtonState state) {}
  virtual void PaintCheckMark(TcxCanvas* canvas, const TRect& bounds, TColor color, bool checked,
                              TcxButtonState state);
  virtual TColor CheckBoxColor(TcxButtonState state);
  virtual int CheckBorderWidth() { return 2; }
  virtual TSize CheckBoxGlyphSize();
  virtual void PaintRadioButton(TcxCanvas* canvas, int x, int y, TcxButtonState state, bool checked,
                                bool focused, bool highlighted, TColor color);
  virtual TSize RadioButtonGlyphSize();

  // Headers of columns.
  virtual void PaintHeader(TcxCanvas* canvas, const CellArgs& header);
  virtual void PaintHeaderFrame(TcxCanvas* canvas, const TRect& bounds, TcxBorders neighbors,
                                TcxBorders sides) {}
  virtual TcxBorders HeaderBorderSides(TcxBorders neighbors) { return cxBordersAll; }
  virtual int HeaderBorderWidth() { return 0; }
  virtual TRect HeaderContentBounds(const TRect& bounds, TcxBorders sides);
  virtual int HeaderHeightForText(int textHeight);

  // Headers of lists.
  virtual TRect HeaderSectionTextBounds(const TRect& bounds, TcxButtonState state);

  // The filter bar and the filter buttons of headers.
  virtual void PaintFilterCloseButton(TcxCanvas* canvas, TRect bounds, TcxButtonState state);
  virtual TSize FilterCloseButtonExtent() { return {16, 14}; }

  // The row indicator.
  virtual void PaintIndicatorGlyph(TcxCanvas* canvas, const TRect& bounds, TcxIndicatorKind kind);
  virtual void PaintIndicatorCell(TcxCanvas* canvas, const TRect& bounds, TcxIndicatorKind kind,
                                  TColor color, const TcxDrawBackgroundEvent& drawBackground = {});

  // Scroll bars and size grips.
  virtual void PaintScrollBarPart(TcxCanvas* canvas, const TRect& bounds, bool horizontal,
                                  TcxButtonState state, TcxScrollBarPart part) {}
  virtual void PaintScrollBarTrack(TcxCanvas* canvas, const TRect& bounds, bool horizontal) {
    PaintScrollBarPart(canvas, bounds, horizontal, cxbsNormal, spPageBefore);
  }
  virtual int ScrollBarMinThumbSize(bool vertical) { return 8; }
  // clNone keeps what lies below.
  virtual void PaintSizeGrip(TcxCanvas* canvas, const TRect& bounds,
                             TcxCorner corner = coBottomRight, TColor color = clNone);
  // For the bottom right corner.
  virtual void PaintSizeGripGlyph(TcxCanvas* canvas, const TRect& bounds);

  // Popup windows.
  virtual void PaintSmallCloseButton(TcxCanvas* canvas, const TRect& bounds, TcxButtonState state) {
    PaintFilterCloseButton(canvas, bounds, state);
  }
  virtual TSize SmallCloseButtonSize() { return {14, 15}; }

  // Calendars and clocks.
  // Leaves the inside in `bounds`.
  virtual void PaintCalendarPanel(TcxCanvas* canvas, TRect& bounds);
  virtual void PaintClockFace(TcxCanvas* canvas, const TRect& bounds, TColor color, TDateTime time);

  // Progress.
  virtual void PaintProgressBarBackground(TcxCanvas* canvas, const TRect& bounds, bool vertical) {}
  virtual void PaintProgressBarChunk(TcxCanvas* canvas, const TRect& bounds, bool vertical);
  virtual void PaintProgressBarText(TcxCanvas* canvas, const ProgressTextArgs& args);
  virtual TColor ProgressBarTextColor() { return ProgressBarTextColorByPart(false); }
  // Over the bar clDefault inverts what lies below the text.
  virtual TColor ProgressBarTextColorByPart(bool overBar) {
    return overBar ? clDefault : clWindowText;
  }

  // Editors. A button of kind 0 has three dots, one of kind 1 an arrow; others get a picture or a
  // text over it. It stands to the left of the editor's text or to its right: 0 or 1.
  virtual void PaintEditorButton(TcxCanvas* canvas, const TRect& bounds, int kind,
                                 TcxButtonState state, int position);
  virtual TColor EditorButtonTextColor() { return clDefault; }
  virtual TColor EditorBorderColor(bool highlighted) { return clDefault; }

  // Group boxes. A caption stands at the top, bottom, left or right, or in the middle: 0 to 4.
  virtual void PaintGroupBoxFrame(TcxCanvas* canvas, const TRect& bounds, TcxBorders sides,
                                  bool active = true) {}
  virtual TColor GroupBoxCaptionTextColor(bool enabled) {
    return enabled ? clWindowText : clBtnShadow;
  }
  virtual void PaintGroupBoxBackground(TcxCanvas* canvas, const TRect& bounds, const TRect& part) {}
  // Without a second colour there is no gradient; without any the parent shows.
  virtual void PaintGroupBoxContentBackground(TcxCanvas* canvas, TWinControl* control,
                                              const TRect& bounds, TColor color1, TColor color2);

  // Track bars.
  virtual void PaintTrackBarThumbFrame(TcxCanvas* canvas, const TRect& bounds) {}

  // Panels and pages.
  // 0 to 27; the keys of a calculator have these colours.
  virtual TColor PageColorByIndex(int index);

  // --- For a program's own controls ---
  // Nothing in the library asks for what follows: it has no grid with footers, a filter bar or a
  // box to group by, no lists with headers, groups that collapse, track bars, splitters or
  // previews.

  // More of colours, borders, buttons, rows and popups.
  virtual bool UsesSystemColorScheme() { return false; }
  virtual void PaintPanelBorder(TcxCanvas* canvas, const TRect& bounds) {
    PaintControlBorder(canvas, bounds);
  }
  virtual void PaintSeparator(TcxCanvas* canvas, const TRect& bounds, bool vertical) {}
  virtual int DefaultFrameWidth() { return 1; }
  virtual int ButtonTextMargin() { return 0; }
  virtual void PaintCheckButton(TcxCanvas* canvas, const TRect& bounds, TcxButtonState state,
                                bool checked) {
    PaintCheckBox(canvas, bounds, state, checked ? cbsChecked : cbsUnchecked);
  }
  virtual void PaintIndicatorHeaderGlyph(TcxCanvas* canvas, const TRect& bounds, TColor color);
  virtual void PaintIndicatorCellSimple(TcxCanvas* canvas, const TRect& bounds,
                                        TcxIndicatorKind kind, TColor color,
                                        const TcxDrawBackgroundEvent& drawBackground = {});
  virtual bool IndicatorItemsPaintedFirst() { return true; }
  virtual TSize ScrollBarButtonSize();
  virtual TcxEditPopupBorderStyle DefaultPopupBorderStyle() { return epbsSingle; }
  virtual void PaintCalendarHeader(TcxCanvas* canvas, const CellArgs& header,
                                   const CalendarArrows& arrows);
  virtual void PaintProgressIndicator(TcxCanvas* canvas, const TRect& bounds, bool transparent,
                                      const TcxViewParameters& params, const TRect& done);
  virtual TRect ProgressIndicatorInsets() { return {2, 2, 2, 2}; }
  virtual TRect ProgressBarContentOffsets() { return {}; }
  virtual int EditorButtonTextMargin() { return 0; }
  virtual TSize EditorButtonMinSize() { return {}; }

  // Buttons that expand a group or a node.
  virtual bool ExpandButtonPaintedFirst() { return true; }
  virtual void PaintSmallExpandButton(TcxCanvas* canvas, const TRect& bounds, bool expanded,
                                      TColor color, TColor borderColor);
  virtual int SmallExpandButtonSide() { return 9; }
  virtual void PaintGroupExpandButton(TcxCanvas* canvas, const TRect& bounds, TcxButtonState state,
                                      bool expanded);
  virtual void PaintRotatedGroupExpandButton(TcxCanvas* canvas, const TRect& bounds,
                                             TcxRotation rotation, bool expanded,
                                             TcxButtonState state);
  virtual int GroupExpandButtonSide() { return 15; }
  virtual bool IsPointInGroupExpandButton(const TRect& bounds, TPoint point);

  // More of the headers of columns, and the box to group by.
  virtual void PaintHeaderSimple(TcxCanvas* canvas, const CellArgs& header);
  virtual void InvertPressedHeader(TcxCanvas* canvas, const TRect& bounds);
  // With the borders that the neighbours draw in this header's place.
  virtual TRect HeaderBoundsForHiddenSides(const TRect& bounds, TcxBorders neighbors,
                                           TcxBorders sides);
  virtual int HeaderWidthForText(TcxCanvas* canvas, TcxBorders sides, TFont* font,
                                 std::string_view text);
  virtual bool IsHeaderHotTracked() { return false; }
  virtual bool HeaderItemsPaintedFirst() { return GroupByBoxItemsPaintedFirst(); }
  virtual void PaintSortArrow(TcxCanvas* canvas, const TRect& bounds, bool ascending) {}
  virtual TSize SortArrowSize() { return {}; }
  virtual TSize SortArrowAreaSize() { return {16, SortArrowSize().cy}; }
  virtual void PaintGroupByBoxBackground(TcxCanvas* canvas, const TRect& bounds, TBitmap* bitmap,
                                         TColor color, bool transparent) {
    PaintBackground(canvas, bounds, bitmap, color, transparent);
  }
  virtual bool GroupByBoxItemsPaintedFirst() { return true; }

  // Headers of lists.
  virtual void PaintHeaderSection(TcxCanvas* canvas, const CellArgs& section);
  virtual void PaintHeaderSectionFrame(TcxCanvas* canvas, const TRect& bounds, TcxBorders sides,
                                       TcxButtonState state) {}
  virtual void PaintHeaderSectionContent(TcxCanvas* canvas, const CellArgs& section);
  virtual void PaintHeaderSectionText(TcxCanvas* canvas, const CellArgs& section);
  virtual int HeaderSectionBorderWidth(TcxButtonState state) { return 1; }
  virtual TRect HeaderSectionContentBounds(const TRect& bounds, TcxButtonState state);
  virtual void PaintHeaderSeparatorLine(TcxCanvas* canvas, const TRect& bounds,
                                        const TcxViewParameters& params, TColor color, int indent);

  // Headers of groups.
  virtual void FillGroupItemByState(TcxCanvas* canvas, const TRect& bounds, TcxButtonState state);
  virtual void PaintGroupItemHeader(TcxCanvas* canvas, const TRect& bounds, TcxButtonState state,
                                    bool vertical);
  virtual void PaintGroupItemFrame(TcxCanvas* canvas, const TRect& bounds, TcxBorders sides,
                                   TcxButtonState state);
  virtual void PaintGroupItemBody(TcxCanvas* canvas, const TRect& bounds, TcxBorders sides,
                                  TcxButtonState state);
  virtual void PaintGroupItemExpandButton(TcxCanvas* canvas, const TRect& bounds,
                                          TcxButtonState state, bool expanded) {
    PaintGroupExpandButton(canvas, bounds, state, expanded);
  }
  virtual TRect GroupItemHeaderOffsets() { return {}; }
  virtual TRect GroupItemBodyOffsets() { return {}; }

  // Footers.
  virtual void PaintFooterPanel(TcxCanvas* canvas, const TRect& bounds, TcxBorders sides);
  virtual void PaintFooterFrame(TcxCanvas* canvas, const TRect& bounds) {}
  virtual void PaintFooterBackground(TcxCanvas* canvas, const TRect& bounds,
                                     const TcxViewParameters& params);
  virtual void PaintFooterSeparator(TcxCanvas* canvas, const TRect& bounds);
  virtual int FooterSeparatorWidth() { return 1; }
  virtual TcxBorders FooterBorderSides() { return cxBordersAll; }
  virtual int FooterBorderWidth() { return 0; }
  virtual void PaintFooterCell(TcxCanvas* canvas, const CellArgs& cell);
  virtual void PaintFooterCellContent(TcxCanvas* canvas, const CellArgs& cell);
  virtual void PaintFooterCellFrame(TcxCanvas* canvas, const TRect& bounds) {}
  virtual int FooterCellBorderWidth() { return 0; }
  virtual int FooterCellSpacing() { return 0; }
  virtual TRect FooterCellContentBounds(const TRect& bounds);
  virtual TRect FooterCellTextBounds(const TRect& bounds);
  virtual bool FooterCellsPaintedFirst() { return true; }

  // The filter bar, and the filter buttons of headers.
  virtual void PaintFilterBoxBackground(TcxCanvas* canvas, const TRect& bounds, TBitmap* bitmap,
                                        TColor color, bool transparent) {
    PaintBackground(canvas, bounds, bitmap, color, transparent);
  }
  virtual void PaintFilterActivateButton(TcxCanvas* canvas, const TRect& bounds,
                                         TcxButtonState state, bool checked) {
    PaintCheckButton(canvas, bounds, state, checked);
  }
  virtual TSize FilterActivateButtonExtent() { return {13, 13}; }
  virtual void PaintFilterDropDownButton(TcxCanvas* canvas, const TRect& bounds,
                                         TcxButtonState state, bool active) {}
  virtual TSize FilterDropDownButtonExtent() { return {15, 0}; }  // as high as the header

  // Tabs.
  virtual bool CanPaintTabs(bool vertical) { return false; }
  virtual bool IsTabHotTracked(bool vertical) { return false; }
  virtual int TabBorderWidth(bool vertical) { return 0; }
  virtual void PaintTabItem(TcxCanvas* canvas, const TabArgs& tab) {}
  // One edge of a tab that has the given sides.
  virtual void PaintTabItemFrame(TcxCanvas* canvas, TRect edgeBounds, bool vertical,
                                 TcxBorders sides, TcxBorder edge) {}
  virtual void PaintTabsPane(TcxCanvas* canvas, const TRect& bounds, TcxBorders sides,
                             bool vertical) {}

  // Buttons that lead to the previous or next page.
  virtual NavigationSizes NavigationButtonMetrics(bool next);
  // How a button of these bounds is laid out; with another text, both of a pair get equally long.
  virtual NavigationLayout NavigationButtonsLayout(bool next, bool arrowOnly, const TRect& bounds,
                                                   int textExtent, int otherTextExtent);
  virtual void PaintNavigationButton(TcxCanvas* canvas, TRect bounds, TcxButtonState state,
                                     bool next, const TRect& arrowBounds);
  virtual void PaintNavigationButtonWithText(TcxCanvas* canvas, const NavigationLayout& layout,
                                             std::string_view text, TcxButtonState state,
                                             bool next);
  virtual void PaintNavigationArrow(TcxCanvas* canvas, const TRect& bounds, TColor color,
                                    bool next);
  virtual TColor NavigationButtonTextColor(TcxButtonState state, TColor color = clDefault) {
    return ButtonGlyphColor(state, color);
  }

  // Group boxes that collapse, and panels.
  virtual TColor GroupBoxEnabledCaptionTextColor() { return GroupBoxCaptionTextColor(true); }
  virtual void PaintGroupBoxCaptionBackground(TcxCanvas* canvas, const TRect& bounds,
                                              int captionSide) {}
  virtual void PaintGroupBoxCaptionBackgroundEx(TcxCanvas* canvas, const TRect& bounds,
                                                int captionSide) {
    PaintGroupBoxCaptionBackground(canvas, bounds, captionSide);
  }
  virtual void PaintGroupBoxBorders(TcxCanvas* canvas, const TRect& bounds, int captionSide,
                                    TcxBorders sides) {}
  virtual void PaintGroupBoxExpandButton(TcxCanvas* canvas, const TRect& bounds,
                                         TcxRotation rotation, bool expanded,
                                         TcxButtonState state) {
    PaintRotatedGroupExpandButton(canvas, bounds, rotation, expanded, state);
  }
  virtual TRect GroupBoxBorderWidths(int captionSide, TcxBorders sides) { return {}; }
  virtual int GroupBoxCaptionTailLength(int captionSide) { return 0; }
  virtual void PaintGroupBoxPanelBackground(TcxCanvas* canvas, const TRect& bounds);
  virtual TRect GroupBoxPanelOffsets() { return {}; }

  // Track bars.
  virtual TRect TrackBarThumbBounds(const TRect& bounds, TcxTrackBarThumbShape shape,
                                    bool horizontal);
  virtual void PaintTrackBarTrack(TcxCanvas* canvas, const TRect& bounds, TColor color,
                                  bool horizontal);
  virtual void PaintTrackBarTrackFrame(TcxCanvas* canvas, const TRect& bounds) {}
  virtual void PaintTrackBarThumb(TcxCanvas* canvas, const TRect& bounds, TColor color,
                                  TcxTrackBarThumbShape shape, bool horizontal,
                                  TcxButtonState state);
  virtual void PaintTrackBarThumbEdges(TcxCanvas* canvas, const ThumbEdges& edges) {}

  // Splitters.
  virtual void PaintSplitterFrame(TcxCanvas* canvas, const TRect& bounds,
                                  const TcxViewParameters& params, bool horizontal) {}
  virtual void PaintSplitterGrip(TcxCanvas* canvas, const TRect& bounds, bool horizontal,
                                 bool highlighted);
  virtual TSize SplitterGripSize(bool horizontal);
  virtual TColor SplitterEdgeColor(bool highlighted) { return clBtnShadow; }
  virtual TColor SplitterHighlightColor() { return clWhite; }

  // Pages in a preview.
  virtual void PaintGradientPanel(TcxCanvas* canvas, const TRect& bounds);
  virtual TRect PageMargins() { return {2, 2, 4, 4}; }
  virtual void PaintPageAreaBackground(TcxCanvas* canvas, const TRect& bounds);
  virtual void PaintPageWithShadow(TcxCanvas* canvas, const TRect& bounds, bool hasWindowArea,
                                   int colorIndex, const TRect& windowArea);

  // For looks that other programs add.
  virtual TSize Metric256() { return {}; }
  virtual int Metric258() { return 0; }

 protected:
  virtual RadioButtonColors ColorsOfRadioButton(TcxButtonState state, bool focused,
                                                bool highlighted);
  // A strip of this thickness through the middle.
  static TRect CenteredStripBounds(const TRect& bounds, int thickness, bool vertical);
};
