#pragma once

#include "TcxLabelProperties.h"
#include "TcxTextEditView.h"

class TcxBitmap;

class TcxLabelEditStyle : public TcxEditStyle {
  CLASS(TcxLabelEditStyle, TcxEditStyle)
 protected:
  TcxContainerBorderStyle GetDefaultBorderStyle() const override {
    return IsRootStyle() ? cbsNone : Inherited::GetDefaultBorderStyle();
  }
  bool GetDefaultHotTrack() const override { return false; }
};

// Where a label's text and line stand, and how they are drawn (LabelPainting.cpp).
class TcxCustomLabelViewInfo : public TcxCustomTextEditViewInfo {
  CLASS(TcxCustomLabelViewInfo, TcxCustomTextEditViewInfo)
 public:
  unsigned LabelTextFlags = 0;  // those of CanvasText.h
  TRect LineRect;
  bool IsLineVertical = false;
  TcxPainterClass Painter;
  int StyleShift = 0;  // by which raised and lowered letters grow

  void AssignBackgroundColor(TColor value) override;
  void ShiftBy(int dx, int dy) override;
  bool GetHintAt(TPoint point, TRect& rect, std::string& text) override;
  void MarkChanged() { isPictureOld_ = true; }
  // Text and line alone.
  virtual void DrawLabel(TcxCanvas* canvas);

 protected:
  void Destroy() override;
  void PaintBackground(TcxCanvas* canvas) override;

 private:
  TcxBitmap* picture_ = nullptr;  // of the last painting, on its ground
  bool isPictureOld_ = true;
};

class TcxCustomLabelViewData : public TcxCustomEditViewData {
  CLASS(TcxCustomLabelViewData, TcxCustomEditViewData)
 public:
  TcxCustomLabelProperties* Properties() const {
    return static_cast<TcxCustomLabelProperties*>(Inherited::Properties());
  }
  void EditValueToDrawValue(TcxCanvas* canvas, const Variant& value,
                            TcxCustomEditViewInfo* viewInfo) override;

 protected:
  void CalculateContent(TcxCanvas* canvas, TcxCustomEditViewInfo* viewInfo) override;
  std::string EditValueToDisplayText(const Variant& value) override;
  TSize MeasureContentSize(TcxCanvas* canvas, const Variant& value,
                           const TcxEditSizeProperties& sizeProperties) override;

 private:
  int GetStyleShift() const;
  bool HasBorder();
  bool IsLineShown() const;
  int GetLineThickness() const;
  unsigned GetTextFlags() const;
  TSize MeasureText(TcxCanvas* canvas, const TRect& room, std::string text, bool breaksWords) const;
  TRect PlaceText(TcxCanvas* canvas, const TcxCustomLabelViewInfo& info);
  void PlaceLine(TcxCustomLabelViewInfo& info) const;
  void PlaceLabel(TcxCanvas* canvas, TcxCustomLabelViewInfo& info);
};
