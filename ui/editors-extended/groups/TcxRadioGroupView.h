#pragma once

#include "TcxGroupBoxView.h"

class TcxCustomRadioGroupProperties;

// The buttons of a group in a cell. On a form there are real ones.
class TcxCustomRadioGroupViewInfo : public TcxGroupBoxViewInfo {
  CLASS(TcxCustomRadioGroupViewInfo, TcxGroupBoxViewInfo)
 public:
  int ItemIndex = -1;
  TSize GlyphSize;
  TcxPainterClass ButtonPainter;
  bool HasWrappedCaptions = false;

  void AssignFrom(const TcxContainerViewInfo* source) override;
  TcxRegion UpdateRegionFor(const TcxContainerViewInfo* other) override;
  void DrawButton(TcxCanvas* canvas, int index) override;
};

class TcxCustomRadioGroupViewData : public TcxGroupBoxViewData {
  CLASS(TcxCustomRadioGroupViewData, TcxGroupBoxViewData)
 public:
  TcxCustomRadioGroupProperties* Properties() const;
  void EditValueToDrawValue(TcxCanvas* canvas, const Variant& value,
                            TcxCustomEditViewInfo* viewInfo) override;

 protected:
  void CalculateButtonsViewInfo(TcxCanvas* canvas, const TRect& bounds, TPoint point,
                                TcxCustomEditViewInfo* viewInfo, TcxMouseButton button,
                                TShiftState shift, bool isMouseEvent) override;
  TSize MeasureContentSize(TcxCanvas* canvas, const Variant& value,
                           const TcxEditSizeProperties& sizeProperties) override;

 private:
  bool HasNativeButtons() const;
  TcxPainterClass ButtonPainter() const;
  std::vector<TRect> PlaceButtons(const TRect& bounds);
};
