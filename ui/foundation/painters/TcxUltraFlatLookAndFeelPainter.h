#pragma once

#include "TcxCustomLookAndFeelPainter.h"

// Frames of one line in one colour; what the mouse is on is tinted. The look of everything that
// sets none.
class TcxUltraFlatLookAndFeelPainter : public TcxCustomLookAndFeelPainter {
  CLASS(TcxUltraFlatLookAndFeelPainter, TcxCustomLookAndFeelPainter)
 public:
  int StyleIndex() override { return 2; }

  // The lines' colours.
  virtual TColor StateBorderColor(TcxButtonState state) {
    return state == cxbsNormal ? clBtnShadow : clHighlight;
  }
  virtual TColor ShadowBorderColor() { return clBtnShadow; }
  virtual TColor DarkBorderColor() { return clBtnText; }
  virtual TColor HighlightBorderColor() { return clHighlight; }
  TColor DefaultPanelBorderColor() override { return clBtnShadow; }

  int ControlBorderWidth() override { return 1; }
  void PaintControlBorder(TcxCanvas* canvas, const TRect& bounds) override;
  void PaintSeparator(TcxCanvas* canvas, const TRect& bounds, bool vertical) override;

  int ButtonBorderWidth(TcxButtonState state) override { return state == cxbsDefault ? 2 : 1; }
  TColor ButtonFaceColor(TcxButtonState state) override;
  TcxButtonState ButtonGlyphState(TcxButtonState state) override { return cxbsNormal; }
  TRect ButtonFocusBounds(TcxCanvas* canvas, const TRect& bounds) override;
  int ButtonTextMargin() override { return 2; }
  bool IsButtonHotTracked() override { return true; }
  void PaintButtonFrame(TcxCanvas* canvas, const TRect& bounds, TcxButtonState state) override;
  TRect ButtonGroupBorderWidths(int count, int index) override;
  void PaintGroupButton(TcxCanvas* canvas, TRect bounds, TcxButtonState state, int count, int index,
                        TColor frameColor) override;
  void PaintButtonGroupFrame(TcxCanvas* canvas, const TRect& bounds, bool inPlace,
                             bool selected) override;
  void PaintNavigatorButton(TcxCanvas* canvas, const TRect& bounds, TcxButtonState state) override;
  void PaintNavigationButton(TcxCanvas* canvas, TRect bounds, TcxButtonState state, bool next,
                             const TRect& arrowBounds) override;
  void PaintExpandButton(TcxCanvas* canvas, const TRect& bounds, bool expanded,
                         TColor color) override;
  int ExpandButtonSide() override { return 11; }
  void PaintCheckBorder(TcxCanvas* canvas, const TRect& bounds, TcxButtonState state) override;

  void PaintHeaderSimple(TcxCanvas* canvas, const CellArgs& header) override;
  void PaintHeaderFrame(TcxCanvas* canvas, const TRect& bounds, TcxBorders neighbors,
                        TcxBorders sides) override;
  TcxBorders HeaderBorderSides(TcxBorders neighbors) override {
    return cxBordersAll - neighbors * TcxBorders{bLeft, bTop};
  }
  int HeaderBorderWidth() override { return 1; }
  void PaintHeaderSectionFrame(TcxCanvas* canvas, const TRect& bounds, TcxBorders sides,
                               TcxButtonState state) override;
  void PaintHeaderSectionContent(TcxCanvas* canvas, const CellArgs& section) override;
  void PaintSortArrow(TcxCanvas* canvas, const TRect& bounds, bool ascending) override;
  TSize SortArrowSize() override { return {7, 8}; }

  void PaintFooterPanel(TcxCanvas* canvas, const TRect& bounds, TcxBorders sides) override;
  void PaintFooterFrame(TcxCanvas* canvas, const TRect& bounds) override;
  void PaintFooterCellFrame(TcxCanvas* canvas, const TRect& bounds) override;
  TcxBorders FooterBorderSides() override { return {bRight, bBottom}; }
  int FooterBorderWidth() override { return 1; }
  int FooterCellBorderWidth() override { return 1; }
  int FooterCellSpacing() override { return 2; }

  void PaintFilterDropDownButton(TcxCanvas* canvas, const TRect& bounds, TcxButtonState state,
                                 bool active) override;
  TSize FilterCloseButtonExtent() override { return {16, 15}; }

  void PaintTabItemFrame(TcxCanvas* canvas, TRect edgeBounds, bool vertical, TcxBorders sides,
                         TcxBorder edge) override;
  void PaintTabsPane(TcxCanvas* canvas, const TRect& bounds, TcxBorders sides,
                     bool vertical) override;
  int TabBorderWidth(bool vertical) override { return 1; }

  void PaintScrollBarPart(TcxCanvas* canvas, const TRect& bounds, bool horizontal,
                          TcxButtonState state, TcxScrollBarPart part) override;
  void PaintSplitterFrame(TcxCanvas* canvas, const TRect& bounds, const TcxViewParameters& params,
                          bool horizontal) override;
  TColor SplitterEdgeColor(bool highlighted) override {
    return highlighted ? clHighlight : clBtnShadow;
  }
  TSize SplitterGripSize(bool horizontal) override {
    return horizontal ? TSize{17, 1} : TSize{1, 17};
  }
  void PaintGroupBoxFrame(TcxCanvas* canvas, const TRect& bounds, TcxBorders sides,
                          bool active) override;
  virtual TColor TrackBarLineColor() { return clWindowText; }
  void PaintTrackBarTrackFrame(TcxCanvas* canvas, const TRect& bounds) override {
    canvas->FillBorderStrips(bounds, TrackBarLineColor());
  }
  void PaintTrackBarThumbEdges(TcxCanvas* canvas, const ThumbEdges& edges) override;
  void PaintTrackBarThumbFrame(TcxCanvas* canvas, const TRect& bounds) override {
    canvas->FillBorderStrips(bounds, TrackBarLineColor());
  }
  void PaintPageAreaBackground(TcxCanvas* canvas, const TRect& bounds) override;

 protected:
  RadioButtonColors ColorsOfRadioButton(TcxButtonState state, bool focused,
                                        bool highlighted) override;
};
