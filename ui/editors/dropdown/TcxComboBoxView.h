#pragma once

#include "TcxComboBoxProperties.h"
#include "TcxDropDownEditView.h"

class TcxCustomComboBoxViewData : public TcxCustomDropDownEditViewData {
  CLASS(TcxCustomComboBoxViewData, TcxCustomDropDownEditViewData)
 public:
 protected:
  void CalculateContent(TcxCanvas* canvas, TcxCustomEditViewInfo* viewInfo) override;
  bool HasComboAppearance() override { return true; }
};

class TcxCustomComboBoxViewInfo : public TcxCustomTextEditViewInfo {
  CLASS(TcxCustomComboBoxViewInfo, TcxCustomTextEditViewInfo)
 public:
  // Of a fixed list whose items somebody else draws.
  void DrawItemInText(TcxCanvas* canvas, TRect& rect);
};
