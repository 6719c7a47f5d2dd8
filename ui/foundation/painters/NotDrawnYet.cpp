#include "TcxCustomLookAndFeelPainter.h"

// Not drawn yet; each goes to the file of its element.
void TcxCustomLookAndFeelPainter::PaintBackground(TcxCanvas* canvas, const TRect& bounds,
                                                  TBitmap* bitmap, TColor color, bool transparent) {
}
void TcxCustomLookAndFeelPainter::PaintContent(TcxCanvas* canvas, const CellArgs& cell) {}
void TcxCustomLookAndFeelPainter::FillWindowFace(TcxCanvas* canvas, const TRect& bounds) {}
std::array<TPoint, 3> TcxCustomLookAndFeelPainter::ArrowTrianglePoints(
    TRect bounds, int size, bool proportional, TcxArrowDirection direction) {
  return {};
}
void TcxCustomLookAndFeelPainter::FillArrow(TcxCanvas* canvas, const TRect& bounds, TColor color,
                                            TcxArrowDirection direction) {}
void TcxCustomLookAndFeelPainter::PaintDropDownArrow(TcxCanvas* canvas, const TRect& bounds,
                                                     TColor color) {}
void TcxCustomLookAndFeelPainter::PaintStateArrowGlyph(TcxCanvas* canvas, TRect bounds,
                                                       TcxArrowDirection direction,
                                                       TcxButtonState state) {}
void TcxCustomLookAndFeelPainter::PaintArrowButton(TcxCanvas* canvas, const TRect& bounds,
                                                   bool framed, TcxArrowDirection direction,
                                                   TcxButtonState state) {}
void TcxCustomLookAndFeelPainter::PaintArrowButtonFrame(TcxCanvas* canvas, const TRect& bounds,
                                                        TcxButtonState state) {}
void TcxCustomLookAndFeelPainter::PaintPanelBorder(TcxCanvas* canvas, const TRect& bounds) {}
void TcxCustomLookAndFeelPainter::PaintEtchedLine(TcxCanvas* canvas, const TRect& bounds,
                                                  bool vertical, TColor dark, TColor light) {}
void TcxCustomLookAndFeelPainter::PaintButton(TcxCanvas* canvas, TRect bounds,
                                              const ButtonArgs& button) {}
TColor TcxCustomLookAndFeelPainter::ButtonGlyphColor(TcxButtonState state, TColor color) {
  return {};
}
TRect TcxCustomLookAndFeelPainter::ButtonFocusBounds(TcxCanvas* canvas, const TRect& bounds) {
  return {};
}
void TcxCustomLookAndFeelPainter::PaintButtonImage(TcxCanvas* canvas, TCustomImageList* images,
                                                   int index, bool enabled, const TRect& bounds) {}
TRect TcxCustomLookAndFeelPainter::ButtonGroupBorderWidths(int count, int index) {
  return {};
}
void TcxCustomLookAndFeelPainter::PaintGroupButton(TcxCanvas* canvas, TRect bounds,
                                                   TcxButtonState state, int count, int index,
                                                   TColor frameColor) {}
void TcxCustomLookAndFeelPainter::PaintNavigatorButton(TcxCanvas* canvas, const TRect& bounds,
                                                       TcxButtonState state) {}
void TcxCustomLookAndFeelPainter::PaintSmallExpandButton(TcxCanvas* canvas, const TRect& bounds,
                                                         bool expanded, TColor color,
                                                         TColor borderColor) {}
void TcxCustomLookAndFeelPainter::PaintGroupExpandButton(TcxCanvas* canvas, const TRect& bounds,
                                                         TcxButtonState state, bool expanded) {}
void TcxCustomLookAndFeelPainter::PaintRotatedGroupExpandButton(TcxCanvas* canvas,
                                                                const TRect& bounds,
                                                                TcxRotation rotation, bool expanded,
                                                                TcxButtonState state) {}
bool TcxCustomLookAndFeelPainter::IsPointInGroupExpandButton(const TRect& bounds, TPoint point) {
  return {};
}
void TcxCustomLookAndFeelPainter::PaintCheckBox(TcxCanvas* canvas, const TRect& bounds,
                                                TcxButtonState state, TcxCheckBoxState checkState) {
}
void TcxCustomLookAndFeelPainter::PaintCheckButton(TcxCanvas* canvas, const TRect& bounds,
                                                   TcxButtonState state, bool checked) {}
void TcxCustomLookAndFeelPainter::PaintCheckMark(TcxCanvas* canvas, const TRect& bounds,
                                                 TColor color, bool checked, TcxButtonState state) {
}
TColor TcxCustomLookAndFeelPainter::CheckBoxColor(TcxButtonState state) {
  return {};
}
TSize TcxCustomLookAndFeelPainter::CheckBoxGlyphSize() {
  return {};
}
void TcxCustomLookAndFeelPainter::PaintRadioButton(TcxCanvas* canvas, int x, int y,
                                                   TcxButtonState state, bool checked, bool focused,
                                                   bool highlighted, TColor color) {}
TSize TcxCustomLookAndFeelPainter::RadioButtonGlyphSize() {
  return {};
}
void TcxCustomLookAndFeelPainter::PaintHeader(TcxCanvas* canvas, const CellArgs& header) {}
void TcxCustomLookAndFeelPainter::PaintHeaderSimple(TcxCanvas* canvas, const CellArgs& header) {}
void TcxCustomLookAndFeelPainter::InvertPressedHeader(TcxCanvas* canvas, const TRect& bounds) {}
TRect TcxCustomLookAndFeelPainter::HeaderBoundsForHiddenSides(const TRect& bounds,
                                                              TcxBorders neighbors,
                                                              TcxBorders sides) {
  return {};
}
TRect TcxCustomLookAndFeelPainter::HeaderContentBounds(const TRect& bounds, TcxBorders sides) {
  return {};
}
int TcxCustomLookAndFeelPainter::HeaderHeightForText(int textHeight) {
  return {};
}
int TcxCustomLookAndFeelPainter::HeaderWidthForText(TcxCanvas* canvas, TcxBorders sides,
                                                    TFont* font, std::string_view text) {
  return {};
}
void TcxCustomLookAndFeelPainter::PaintGroupByBoxBackground(TcxCanvas* canvas, const TRect& bounds,
                                                            TBitmap* bitmap, TColor color,
                                                            bool transparent) {}
void TcxCustomLookAndFeelPainter::PaintHeaderSection(TcxCanvas* canvas, const CellArgs& section) {}
void TcxCustomLookAndFeelPainter::PaintHeaderSectionContent(TcxCanvas* canvas,
                                                            const CellArgs& section) {}
void TcxCustomLookAndFeelPainter::PaintHeaderSectionText(TcxCanvas* canvas,
                                                         const CellArgs& section) {}
TRect TcxCustomLookAndFeelPainter::HeaderSectionContentBounds(const TRect& bounds,
                                                              TcxButtonState state) {
  return {};
}
TRect TcxCustomLookAndFeelPainter::HeaderSectionTextBounds(const TRect& bounds,
                                                           TcxButtonState state) {
  return {};
}
void TcxCustomLookAndFeelPainter::PaintHeaderSeparatorLine(TcxCanvas* canvas, const TRect& bounds,
                                                           const TcxViewParameters& params,
                                                           TColor color, int indent) {}
void TcxCustomLookAndFeelPainter::FillGroupItemByState(TcxCanvas* canvas, const TRect& bounds,
                                                       TcxButtonState state) {}
void TcxCustomLookAndFeelPainter::PaintGroupItemHeader(TcxCanvas* canvas, const TRect& bounds,
                                                       TcxButtonState state, bool vertical) {}
void TcxCustomLookAndFeelPainter::PaintGroupItemFrame(TcxCanvas* canvas, const TRect& bounds,
                                                      TcxBorders sides, TcxButtonState state) {}
void TcxCustomLookAndFeelPainter::PaintGroupItemBody(TcxCanvas* canvas, const TRect& bounds,
                                                     TcxBorders sides, TcxButtonState state) {}
void TcxCustomLookAndFeelPainter::PaintGroupItemExpandButton(TcxCanvas* canvas, const TRect& bounds,
                                                             TcxButtonState state, bool expanded) {}
void TcxCustomLookAndFeelPainter::PaintFooterPanel(TcxCanvas* canvas, const TRect& bounds,
                                                   TcxBorders sides) {}
void TcxCustomLookAndFeelPainter::PaintFooterBackground(TcxCanvas* canvas, const TRect& bounds,
                                                        const TcxViewParameters& params) {}
void TcxCustomLookAndFeelPainter::PaintFooterSeparator(TcxCanvas* canvas, const TRect& bounds) {}
void TcxCustomLookAndFeelPainter::PaintFooterCell(TcxCanvas* canvas, const CellArgs& cell) {}
void TcxCustomLookAndFeelPainter::PaintFooterCellContent(TcxCanvas* canvas, const CellArgs& cell) {}
TRect TcxCustomLookAndFeelPainter::FooterCellContentBounds(const TRect& bounds) {
  return {};
}
TRect TcxCustomLookAndFeelPainter::FooterCellTextBounds(const TRect& bounds) {
  return {};
}
void TcxCustomLookAndFeelPainter::PaintFilterBoxBackground(TcxCanvas* canvas, const TRect& bounds,
                                                           TBitmap* bitmap, TColor color,
                                                           bool transparent) {}
void TcxCustomLookAndFeelPainter::PaintFilterActivateButton(TcxCanvas* canvas, const TRect& bounds,
                                                            TcxButtonState state, bool checked) {}
void TcxCustomLookAndFeelPainter::PaintFilterCloseButton(TcxCanvas* canvas, TRect bounds,
                                                         TcxButtonState state) {}
void TcxCustomLookAndFeelPainter::PaintIndicatorHeaderGlyph(TcxCanvas* canvas, const TRect& bounds,
                                                            TColor color) {}
void TcxCustomLookAndFeelPainter::PaintIndicatorGlyph(TcxCanvas* canvas, const TRect& bounds,
                                                      TcxIndicatorKind kind) {}
void TcxCustomLookAndFeelPainter::PaintScrollBarTrack(TcxCanvas* canvas, const TRect& bounds,
                                                      bool horizontal) {}
TSize TcxCustomLookAndFeelPainter::ScrollBarButtonSize() {
  return {};
}
void TcxCustomLookAndFeelPainter::PaintSizeGrip(TcxCanvas* canvas, const TRect& bounds,
                                                TcxCorner corner, TColor color) {}
void TcxCustomLookAndFeelPainter::PaintSizeGripGlyph(TcxCanvas* canvas, const TRect& bounds) {}
void TcxCustomLookAndFeelPainter::PaintSmallCloseButton(TcxCanvas* canvas, const TRect& bounds,
                                                        TcxButtonState state) {}
NavigationSizes TcxCustomLookAndFeelPainter::NavigationButtonMetrics(bool next) {
  return {};
}
NavigationLayout TcxCustomLookAndFeelPainter::NavigationButtonsLayout(bool next, bool arrowOnly,
                                                                      const TRect& bounds,
                                                                      int textExtent,
                                                                      int otherTextExtent) {
  return {};
}
void TcxCustomLookAndFeelPainter::PaintNavigationButton(TcxCanvas* canvas, TRect bounds,
                                                        TcxButtonState state, bool next,
                                                        const TRect& arrowBounds) {}
void TcxCustomLookAndFeelPainter::PaintNavigationButtonWithText(TcxCanvas* canvas,
                                                                const NavigationLayout& layout,
                                                                std::string_view text,
                                                                TcxButtonState state, bool next) {}
void TcxCustomLookAndFeelPainter::PaintNavigationArrow(TcxCanvas* canvas, const TRect& bounds,
                                                       TColor color, bool next) {}
TColor TcxCustomLookAndFeelPainter::NavigationButtonTextColor(TcxButtonState state, TColor color) {
  return {};
}
void TcxCustomLookAndFeelPainter::PaintCalendarHeader(TcxCanvas* canvas, const CellArgs& header,
                                                      const CalendarArrows& arrows) {}
void TcxCustomLookAndFeelPainter::PaintCalendarPanel(TcxCanvas* canvas, TRect& bounds) {}
void TcxCustomLookAndFeelPainter::PaintClockFace(TcxCanvas* canvas, const TRect& bounds,
                                                 TColor color, TDateTime time) {}
void TcxCustomLookAndFeelPainter::PaintProgressIndicator(TcxCanvas* canvas, const TRect& bounds,
                                                         bool transparent,
                                                         const TcxViewParameters& params,
                                                         const TRect& done) {}
void TcxCustomLookAndFeelPainter::PaintProgressBarText(TcxCanvas* canvas,
                                                       const ProgressTextArgs& args) {}
void TcxCustomLookAndFeelPainter::PaintGroupBoxCaptionBackgroundEx(TcxCanvas* canvas,
                                                                   const TRect& bounds,
                                                                   int captionSide) {}
void TcxCustomLookAndFeelPainter::PaintGroupBoxExpandButton(TcxCanvas* canvas, const TRect& bounds,
                                                            TcxRotation rotation, bool expanded,
                                                            TcxButtonState state) {}
void TcxCustomLookAndFeelPainter::PaintGroupBoxContentBackground(TcxCanvas* canvas,
                                                                 TWinControl* control,
                                                                 const TRect& bounds, TColor color1,
                                                                 TColor color2) {}
void TcxCustomLookAndFeelPainter::PaintGroupBoxPanelBackground(TcxCanvas* canvas,
                                                               const TRect& bounds) {}
TRect TcxCustomLookAndFeelPainter::TrackBarThumbBounds(const TRect& bounds,
                                                       TcxTrackBarThumbShape shape,
                                                       bool horizontal) {
  return {};
}
void TcxCustomLookAndFeelPainter::PaintTrackBarTrack(TcxCanvas* canvas, const TRect& bounds,
                                                     TColor color, bool horizontal) {}
void TcxCustomLookAndFeelPainter::PaintTrackBarThumb(TcxCanvas* canvas, const TRect& bounds,
                                                     TColor color, TcxTrackBarThumbShape shape,
                                                     bool horizontal, TcxButtonState state) {}
void TcxCustomLookAndFeelPainter::PaintSplitterGrip(TcxCanvas* canvas, const TRect& bounds,
                                                    bool horizontal, bool highlighted) {}
TSize TcxCustomLookAndFeelPainter::SplitterGripSize(bool horizontal) {
  return {};
}
void TcxCustomLookAndFeelPainter::PaintGradientPanel(TcxCanvas* canvas, const TRect& bounds) {}
void TcxCustomLookAndFeelPainter::PaintPageAreaBackground(TcxCanvas* canvas, const TRect& bounds) {}
void TcxCustomLookAndFeelPainter::PaintPageWithShadow(TcxCanvas* canvas, const TRect& bounds,
                                                      bool hasWindowArea, int colorIndex,
                                                      const TRect& windowArea) {}
TColor TcxCustomLookAndFeelPainter::PageColorByIndex(int index) {
  return {};
}
TRect TcxCustomLookAndFeelPainter::CenteredStripBounds(const TRect& bounds, int thickness,
                                                       bool vertical) {
  return {};
}
