#pragma once

#include "TcxComboBoxView.h"
#include "TcxImageComboBoxProperties.h"

class TcxImageComboBoxViewInfo : public TcxCustomComboBoxViewInfo {
  CLASS(TcxImageComboBoxViewInfo, TcxCustomComboBoxViewInfo)
 public:
  TCustomImageList* Images = nullptr;
  int ImageIndex = -1;
  TRect ImageRect;

  void ShiftBy(int dx, int dy) override;

 protected:
  void DrawText(TcxCanvas* canvas) override;
};

// The chosen item: its picture, and beside it the description.
class TcxImageComboBoxViewData : public TcxCustomComboBoxViewData {
  CLASS(TcxImageComboBoxViewData, TcxCustomComboBoxViewData)
 public:
  void EditValueToDrawValue(TcxCanvas* canvas, const Variant& value,
                            TcxCustomEditViewInfo* viewInfo) override;
  void SetDrawText(const std::string& text, TcxCustomTextEditViewInfo* viewInfo) override;

 protected:
  void CalculateContent(TcxCanvas* canvas, TcxCustomEditViewInfo* viewInfo) override;
  TSize MeasureContentSize(TcxCanvas* canvas, const Variant& value,
                           const TcxEditSizeProperties& sizeProperties) override;

 private:
  TcxCustomImageComboBoxProperties* Settings() const {
    return static_cast<TcxCustomImageComboBoxProperties*>(Properties());
  }
  void PlaceImage(TcxImageComboBoxViewInfo& info);
};
