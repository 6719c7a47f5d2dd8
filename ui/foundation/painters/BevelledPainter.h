#pragma once

#include "TcxCustomLookAndFeelPainter.h"

// What the standard and the flat look have in common: light from the top left.
class BevelledPainter : public TcxCustomLookAndFeelPainter {
 public:
  void PaintSeparator(TcxCanvas* canvas, const TRect& bounds, bool vertical) override;

  int ButtonTextMargin() override { return 1; }
  int ButtonPressedTextShift() override { return 1; }

  void PaintHeaderFrame(TcxCanvas* canvas, const TRect& bounds, TcxBorders neighbors,
                        TcxBorders sides) override;
  int HeaderBorderWidth() override { return 1; }
  void PaintSortArrow(TcxCanvas* canvas, const TRect& bounds, bool ascending) override;
  TSize SortArrowSize() override { return {8, 7}; }

  void PaintFooterFrame(TcxCanvas* canvas, const TRect& bounds) override;
  void PaintFooterCellFrame(TcxCanvas* canvas, const TRect& bounds) override;
  int FooterBorderWidth() override { return 1; }
  int FooterCellBorderWidth() override { return 1; }
  int FooterCellSpacing() override { return 1; }

  void PaintFilterDropDownButton(TcxCanvas* canvas, const TRect& bounds, TcxButtonState state,
                                 bool active) override;

  void PaintTabItemFrame(TcxCanvas* canvas, TRect edgeBounds, bool vertical, TcxBorders sides,
                         TcxBorder edge) override;
  void PaintTabsPane(TcxCanvas* canvas, const TRect& bounds, TcxBorders sides,
                     bool vertical) override;
  int TabBorderWidth(bool vertical) override { return 1; }
};
