#pragma once

#include "TcxBlobEditProperties.h"
#include "TcxDropDownEditView.h"

// A large value as it stands in an editor or a cell: an icon that tells its kind and whether there
// is one, or a short text.
class TcxBlobEditViewInfo : public TcxCustomTextEditViewInfo {
  CLASS(TcxBlobEditViewInfo, TcxCustomTextEditViewInfo)
 public:
  int ImageIndex = -1;
  TRect IconRect;

  void ShiftBy(int dx, int dy) override;

 protected:
  void DrawText(TcxCanvas* canvas) override;
};

class TcxBlobEditViewData : public TcxCustomDropDownEditViewData {
  CLASS(TcxBlobEditViewData, TcxCustomDropDownEditViewData)
 public:
  TcxCustomBlobEditProperties* Properties() const {
    return static_cast<TcxCustomBlobEditProperties*>(TcxCustomEditViewData::Properties());
  }
  void EditValueToDrawValue(TcxCanvas* canvas, const Variant& value,
                            TcxCustomEditViewInfo* viewInfo) override;

 protected:
  void CalculateContent(TcxCanvas* canvas, TcxCustomEditViewInfo* viewInfo) override;
  std::string EditValueToDisplayText(const Variant& value) override {
    return Properties()->GetBlobText(value);
  }
  TSize MeasureContentSize(TcxCanvas* canvas, const Variant& value,
                           const TcxEditSizeProperties& sizeProperties) override;
};

void StartBlobIcons();
void StopBlobIcons();
