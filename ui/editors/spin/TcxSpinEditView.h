#pragma once

#include "TcxCustomSpinEditProperties.h"
#include "TcxTextEditView.h"

class TcxSpinEditViewInfo : public TcxCustomTextEditViewInfo {
  CLASS(TcxSpinEditViewInfo, TcxCustomTextEditViewInfo)
 public:
  TcxSpinEditButtonsPosition ButtonsPosition = sbpVert;
  int ArrowHeight = 0;
  TRect GetPartRect(int part) const override;

 protected:
  void DrawButtonBackground(TcxCanvas* canvas, int index, const TRect& rect) override;
  void DrawButtonContent(TcxCanvas* canvas, int index, const TRect& rect,
                         TColor contentColor) override;
};

// Places the buttons: stacked, side by side or on both sides of the text.
class TcxSpinEditViewData : public TcxCustomTextEditViewData {
  CLASS(TcxSpinEditViewData, TcxCustomTextEditViewData)
 public:
  int KeyboardArrow = 0;  // the kind of the button that a key holds + 1
  bool IsButtonShownPressed(TcxCustomEditViewInfo* viewInfo, int index) override {
    return index + 1 == KeyboardArrow;
  }
  bool CanPressButton(TcxCustomEditViewInfo* viewInfo, int index) override {
    return KeyboardArrow == 0;
  }

 protected:
  void InitButtonViewInfo(TcxCanvas* canvas, TcxCustomEditViewInfo* viewInfo, int index) override;
  void CalculateButtonBounds(TcxCanvas* canvas, TcxCustomEditViewInfo* viewInfo, TRect& rect,
                             int index) override;
  void CalculateButtonNativeInfo(TcxCustomEditViewInfo* viewInfo,
                                 TcxEditButtonViewInfo& button) override;

 private:
  TcxSpinEditButtonsPosition ButtonsPosition() const;
};
