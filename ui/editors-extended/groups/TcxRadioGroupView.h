#pragma once

#include "TcxButtonGroupView.h"

class TcxCustomRadioGroupProperties;

// The buttons of a group in a cell. On a form there are real ones.
class TcxCustomRadioGroupViewInfo : public TcxButtonGroupViewInfo {
  CLASS(TcxCustomRadioGroupViewInfo, TcxButtonGroupViewInfo)
 public:
  int ItemIndex = -1;
  TcxPainterClass ButtonPainter;

  void AssignFrom(const TcxContainerViewInfo* source) override;
  TcxRegion UpdateRegionFor(const TcxContainerViewInfo* other) override;
  void DrawButton(TcxCanvas* canvas, int index) override;
};

class TcxCustomRadioGroupViewData : public TcxButtonGroupViewData {
  CLASS(TcxCustomRadioGroupViewData, TcxButtonGroupViewData)
 public:
  TcxCustomRadioGroupProperties* Properties() const;
  void EditValueToDrawValue(TcxCanvas* canvas, const Variant& value,
                            TcxCustomEditViewInfo* viewInfo) override;

 protected:
  void CalculateButtonsViewInfo(TcxCanvas* canvas, const TRect& bounds, TPoint point,
                                TcxCustomEditViewInfo* viewInfo, TcxMouseButton button,
                                TShiftState shift, bool isMouseEvent) override;
  ButtonMetrics GetButtonMetrics() override;

 private:
  TcxPainterClass ButtonPainter() const;
};
