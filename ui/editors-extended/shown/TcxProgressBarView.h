#pragma once

#include "TcxProgressBarProperties.h"
#include "TcxTextEditView.h"

// Where the parts of a progress bar are, and how they are drawn (ProgressBarPainting.cpp).
class TcxCustomProgressBarViewInfo : public TcxCustomTextEditViewInfo {
  CLASS(TcxCustomProgressBarViewInfo, TcxCustomTextEditViewInfo)
 public:
  static constexpr int kBlockSize = 50;  // of the light, and of a marquee

  double Position = 0;
  bool IsNativeBar = false;
  TcxPainterClass Painter;  // of the text
  int BlockCenter = 0;      // how far it has come along the track
  struct Places {
    TRect track;  // what a full bar covers
    TRect done;
    TRect overload;  // behind what is done
    TRect peak;
    bool operator==(const Places&) const = default;
  } Places;

  TRect GetBlockRect() const;
  void AssignFrom(const TcxContainerViewInfo* source) override;
  void ShiftBy(int dx, int dy) override;
  TcxRegion UpdateRegionFor(const TcxContainerViewInfo* other) override;
  bool NeedsRepaintOnStateChange() const override { return false; }
  bool GetHintAt(TPoint point, TRect& rect, std::string& text) override { return false; }
  virtual void DrawProgressBar(TcxCanvas* canvas);

 protected:
  void PaintBackground(TcxCanvas* canvas) override;
  void DrawText(TcxCanvas* canvas) override;
};

class TcxCustomProgressBarViewData : public TcxCustomEditViewData {
  CLASS(TcxCustomProgressBarViewData, TcxCustomEditViewData)
 public:
  TcxCustomProgressBarProperties* Properties() const {
    return static_cast<TcxCustomProgressBarProperties*>(Inherited::Properties());
  }
  void EditValueToDrawValue(TcxCanvas* canvas, const Variant& value,
                            TcxCustomEditViewInfo* viewInfo) override;

 protected:
  void CalculateContent(TcxCanvas* canvas, TcxCustomEditViewInfo* viewInfo) override;
  std::string EditValueToDisplayText(const Variant& value) override;
  void CalculateButtonsViewInfo(TcxCanvas* canvas, const TRect& bounds, TPoint point,
                                TcxCustomEditViewInfo* viewInfo, TcxMouseButton button,
                                TShiftState shift, bool isMouseEvent) override {}
  TSize MeasureContentSize(TcxCanvas* canvas, const Variant& value,
                           const TcxEditSizeProperties& sizeProperties) override;

 private:
  TRect GetTrack(const TcxCustomProgressBarViewInfo& info) const;
  double TrackPeak(double position) const;
  void PlaceParts(TcxCustomProgressBarViewInfo& info) const;
};

// The length of a piece of an LED bar, with the gap behind it.
int GetLEDSize(const TcxCustomProgressBarProperties& properties, const TRect& track);
