#pragma once

#include "BevelledPainter.h"

// The standard look with edges of one line.
class TcxFlatLookAndFeelPainter : public BevelledPainter {
  CLASS(TcxFlatLookAndFeelPainter, TcxCustomLookAndFeelPainter)
 public:
  int StyleIndex() override { return 0; }

  int ControlBorderWidth() override { return 1; }
  void PaintControlBorder(TcxCanvas* canvas, const TRect& bounds) override;

  int ButtonBorderWidth(TcxButtonState state) override { return state == cxbsDefault ? 2 : 1; }
  void PaintButtonFrame(TcxCanvas* canvas, const TRect& bounds, TcxButtonState state) override;
  void PaintExpandButton(TcxCanvas* canvas, const TRect& bounds, bool expanded,
                         TColor color) override;
  int ExpandButtonSide() override { return 11; }
  void PaintCheckBorder(TcxCanvas* canvas, const TRect& bounds, TcxButtonState state) override;

  void PaintHeaderSectionFrame(TcxCanvas* canvas, const TRect& bounds, TcxBorders sides,
                               TcxButtonState state) override;
  void PaintScrollBarPart(TcxCanvas* canvas, const TRect& bounds, bool horizontal,
                          TcxButtonState state, TcxScrollBarPart part) override;
  void PaintSplitterFrame(TcxCanvas* canvas, const TRect& bounds, const TcxViewParameters& params,
                          bool horizontal) override;
  TColor SplitterEdgeColor(bool highlighted) override {
    return highlighted ? cl3DDkShadow : clBtnShadow;
  }
  void PaintCalendarPanel(TcxCanvas* canvas, TRect& bounds) override;
  void PaintGroupBoxFrame(TcxCanvas* canvas, const TRect& bounds, TcxBorders sides,
                          bool active) override;
  void PaintTrackBarTrackFrame(TcxCanvas* canvas, const TRect& bounds) override;
  void PaintTrackBarThumbEdges(TcxCanvas* canvas, const ThumbEdges& edges) override;
  void PaintTrackBarThumbFrame(TcxCanvas* canvas, const TRect& bounds) override;

 protected:
  RadioButtonColors ColorsOfRadioButton(TcxButtonState state, bool focused,
                                        bool highlighted) override;
};
