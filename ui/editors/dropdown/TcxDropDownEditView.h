#pragma once

#include "TcxTextEditView.h"

// How an editor with a drop-down window looks while that is open.
class TcxCustomDropDownEditViewData : public TcxCustomTextEditViewData {
  CLASS(TcxCustomDropDownEditViewData, TcxCustomTextEditViewData)
 public:
  bool HasPopupWindow = false;
  bool HotAndOpen = false;  // under the mouse, too

  bool IsButtonShownPressed(TcxCustomEditViewInfo* viewInfo, int index) override;
  bool CanPressButton(TcxCustomEditViewInfo* viewInfo, int index) override;

 protected:
  void CalculateContent(TcxCanvas* canvas, TcxCustomEditViewInfo* viewInfo) override;
  int GetEditNativeState(TcxCustomEditViewInfo* viewInfo) override;

 private:
  bool IsDropDownButton(int index);
};
