#pragma once

#include "TcxTextEditView.h"

// How an editor with a drop-down window looks while that is open.
class TcxCustomDropDownEditViewData : public TcxCustomTextEditViewData {
  CLASS(TcxCustomDropDownEditViewData, TcxCustomTextEditViewData)
 public:
  bool HasPopupWindow = false;
  bool HotAndOpen = false;  // under the mouse, too

  void Calculate(TcxCanvas* canvas, const TRect& bounds, TPoint point, TcxMouseButton button,
                 TShiftState shift, TcxCustomEditViewInfo* viewInfo, bool isMouseEvent) override;
  bool IsButtonShownPressed(TcxCustomEditViewInfo* viewInfo, int index) override;
  bool CanPressButton(TcxCustomEditViewInfo* viewInfo, int index) override;

 protected:
  int GetEditNativeState(TcxCustomEditViewInfo* viewInfo) override;

 private:
  bool IsDropDownButton(int index);
};
