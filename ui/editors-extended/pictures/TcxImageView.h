#pragma once

#include "TcxCustomEditViewData.h"
#include "TcxImageProperties.h"

// A picture as it stands in an editor or a cell.
class TcxImageViewInfo : public TcxCustomEditViewInfo {
  CLASS(TcxImageViewInfo, TcxCustomEditViewInfo)
 public:
  std::string Caption;
  bool Center = true;
  bool Stretch = false;
  bool Proportional = true;
  bool ShowsFocus = false;
  TPoint Scrolled;

  // The editor's, or the one of the cell's value.
  TGraphic* Graphic() const;
  // Of a cell. Loading one takes time: the same value stays loaded.
  void LoadValue(const Variant& value, const TcxEditCell& cell);
  TRect PictureRect() const;

  bool NeedsRepaintOnStateChange() const override { return !Graphic() && !Caption.empty(); }
  TcxRegion UpdateRegionFor(const TcxContainerViewInfo* other) override;
  void AssignFrom(const TcxContainerViewInfo* source) override;

 protected:
  void Destroy() override;
  void PaintBackground(TcxCanvas* canvas) override;

 private:
  void DrawCaption(TcxCanvas* canvas);

  TGraphic* loaded_ = nullptr;
  Variant loadedValue_;
};

class TcxImageViewData : public TcxCustomEditViewData {
  CLASS(TcxImageViewData, TcxCustomEditViewData)
 public:
  TcxCustomImageProperties* Properties() const {
    return static_cast<TcxCustomImageProperties*>(Inherited::Properties());
  }
  void EditValueToDrawValue(TcxCanvas* canvas, const Variant& value,
                            TcxCustomEditViewInfo* viewInfo) override;

 protected:
  void CalculateContent(TcxCanvas* canvas, TcxCustomEditViewInfo* viewInfo) override;
  TSize MeasureContentSize(TcxCanvas* canvas, const Variant& value,
                           const TcxEditSizeProperties& sizeProperties) override;
};

// As large as fits, with the same shape. A room below 0 has no limit.
TSize FitPicture(TSize picture, TSize room);
