#pragma once

#include "TcxTextEditView.h"

// Where a caption stands: on which side, and where on it.
NAMED_ENUM(TcxCaptionAlignment, alTopLeft, alTopCenter, alTopRight, alBottomLeft, alBottomCenter,
           alBottomRight, alLeftTop, alLeftCenter, alLeftBottom, alRightTop, alRightCenter,
           alRightBottom, alCenterCenter)

enum TcxCaptionSide : std::uint8_t { csdTop, csdBottom, csdLeft, csdRight, csdCenter };
constexpr TcxCaptionSide CaptionSideOf(TcxCaptionAlignment alignment) {
  return static_cast<TcxCaptionSide>(alignment / 3);
}

class TcxCustomGroupBox;

// A frame that the caption interrupts, or a panel with the caption on it.
class TcxGroupBoxViewInfo : public TcxCustomTextEditViewInfo {
  CLASS(TcxGroupBoxViewInfo, TcxCustomTextEditViewInfo)
 public:
  TRect CaptionRect;
  TRect FrameRect;
  TcxCaptionSide CaptionSide = csdTop;

  TcxCustomGroupBox* GroupBox() const;  // nil in a cell
  void ShiftBy(int dx, int dy) override;
  TcxRegion UpdateRegionFor(const TcxContainerViewInfo* other) override;
  bool GetHintAt(TPoint point, TRect& rect, std::string& text) override { return false; }

 protected:
  void PaintBackground(TcxCanvas* canvas) override;

 private:
  bool IsPanel() const;
  TcxPainterClass Painter() const;
  void PaintGround(TcxCanvas* canvas);
  void PaintPanel(TcxCanvas* canvas);
  void PaintCaption(TcxCanvas* canvas);
  void ExcludeCaption(TcxCanvas* canvas);
  void PaintFrame(TcxCanvas* canvas);
};

class TcxGroupBoxViewData : public TcxCustomEditViewData {
  CLASS(TcxGroupBoxViewData, TcxCustomEditViewData)
 public:
  // What frame and caption take of each side.
  TRect GetChildMargins();
  bool IsNativeStyle(TcxLookAndFeel* lookAndFeel) override;

 protected:
  void CalculateContent(TcxCanvas* canvas, TcxCustomEditViewInfo* viewInfo) override;
  TcxContainerState GetContainerState(const TRect& bounds, TPoint point, TShiftState shift,
                                      bool isMouseEvent) override;
  bool HasShadow() override;

 private:
  TcxCustomGroupBox* GroupBox() const;  // nil in a cell
  void PlaceCaption(TcxGroupBoxViewInfo& info);
  void PlaceFrame(TcxGroupBoxViewInfo& info);
  void PlacePanelCaption(TcxCanvas* canvas, TcxGroupBoxViewInfo& info);
};
