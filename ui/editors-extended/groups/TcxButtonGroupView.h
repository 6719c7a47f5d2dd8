#pragma once

#include "TcxGroupBoxView.h"

class TcxCustomButtonGroupProperties;

class TcxButtonGroupViewInfo : public TcxGroupBoxViewInfo {
  CLASS(TcxButtonGroupViewInfo, TcxGroupBoxViewInfo)
 public:
  TSize GlyphSize;
  bool HasWrappedCaptions = false;
};

// Where the buttons of a group stand, and how much room they need.
class TcxButtonGroupViewData : public TcxGroupBoxViewData {
  CLASS(TcxButtonGroupViewData, TcxGroupBoxViewData)
 public:
  TcxCustomButtonGroupProperties* Properties() const;

 protected:
  struct ButtonMetrics {
    TSize glyph;
    int leftMargin = 0;   // of each button
    int rightMargin = 0;  // of the last column
    int columnGap = 0;
    int captionGap = 0;  // around a caption, where the width is free
    int glyphRoom = 0;   // between a glyph and a caption that wraps
    int extraWidth = 0;  // beside all columns
  };
  virtual ButtonMetrics GetButtonMetrics() { return {}; }

  void CalculateButtonsViewInfo(TcxCanvas* canvas, const TRect& bounds, TPoint point,
                                TcxCustomEditViewInfo* viewInfo, TcxMouseButton button,
                                TShiftState shift, bool isMouseEvent) override;
  TSize MeasureContentSize(TcxCanvas* canvas, const Variant& value,
                           const TcxEditSizeProperties& sizeProperties) override;

 private:
  std::vector<TRect> PlaceButtons(const TRect& bounds);
};
