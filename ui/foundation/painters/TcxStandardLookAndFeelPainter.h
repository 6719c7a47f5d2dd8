#pragma once

#include "BevelledPainter.h"

// Raised and sunken controls with edges of two lines.
class TcxStandardLookAndFeelPainter : public BevelledPainter {
  CLASS(TcxStandardLookAndFeelPainter, TcxCustomLookAndFeelPainter)
 public:
  int StyleIndex() override { return 1; }
  TColor NumberedColor(int number) override {
    return number == 65 ? TColor{clWindow} : Inherited::NumberedColor(number);
  }

  int ControlBorderWidth() override { return 2; }
  void PaintControlBorder(TcxCanvas* canvas, const TRect& bounds) override;

  int ButtonBorderWidth(TcxButtonState state) override { return state == cxbsDefault ? 3 : 2; }
  void PaintButtonFrame(TcxCanvas* canvas, const TRect& bounds, TcxButtonState state) override;
  void PaintExpandButton(TcxCanvas* canvas, const TRect& bounds, bool expanded,
                         TColor color) override;
  int ExpandButtonSide() override { return 12; }
  void PaintGroupExpandButton(TcxCanvas* canvas, const TRect& bounds, TcxButtonState state,
                              bool expanded) override;
  void PaintCheckBorder(TcxCanvas* canvas, const TRect& bounds, TcxButtonState state) override;

  void PaintHeaderSectionFrame(TcxCanvas* canvas, const TRect& bounds, TcxBorders sides,
                               TcxButtonState state) override;
  int HeaderSectionBorderWidth(TcxButtonState state) override {
    return state == cxbsPressed ? 1 : 2;
  }

  void PaintScrollBarPart(TcxCanvas* canvas, const TRect& bounds, bool horizontal,
                          TcxButtonState state, TcxScrollBarPart part) override;
  void PaintCalendarHeader(TcxCanvas* canvas, const CellArgs& header,
                           const CalendarArrows& arrows) override;
  void PaintSplitterFrame(TcxCanvas* canvas, const TRect& bounds, const TcxViewParameters& params,
                          bool horizontal) override;
  void PaintGroupBoxFrame(TcxCanvas* canvas, const TRect& bounds, TcxBorders sides,
                          bool active) override;
  void PaintTrackBarTrackFrame(TcxCanvas* canvas, const TRect& bounds) override;
  void PaintTrackBarThumbEdges(TcxCanvas* canvas, const ThumbEdges& edges) override;
  void PaintTrackBarThumbFrame(TcxCanvas* canvas, const TRect& bounds) override;
};
