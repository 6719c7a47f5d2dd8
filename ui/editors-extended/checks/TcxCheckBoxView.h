#pragma once

#include "TcxCheckBoxProperties.h"
#include "TcxTextEditView.h"

class TcxCheckBoxStyle : public TcxEditStyle {
  CLASS(TcxCheckBoxStyle, TcxEditStyle)
 public:
  bool IsBorderDrawn() const override { return false; }  // the box has one
};

// A check box as it stands on a form or in a cell: a box, and beside it the caption.
class TcxCustomCheckBoxViewInfo : public TcxCustomTextEditViewInfo {
  CLASS(TcxCustomCheckBoxViewInfo, TcxCustomTextEditViewInfo)
 public:
  CheckGlyph Check;
  TRect CheckRect;
  TRect FocusBounds;
  TAlignment CaptionAlignment = taLeftJustify;
  bool HasOwnTextColor = false;

  bool IsCaptionEngraved() const {
    return !Enabled && !HasOwnTextColor && !NativeStyle && !SkinPainter;
  }

  void AssignFrom(const TcxContainerViewInfo* source) override;
  void ShiftBy(int dx, int dy) override;
  TcxRegion UpdateRegionFor(const TcxContainerViewInfo* other) override;
  bool NeedsRepaintOnStateChange() const override { return false; }
  bool GetHintAt(TPoint point, TRect& rect, std::string& text) override { return false; }

 protected:
  void PaintBackground(TcxCanvas* canvas) override;
  void DrawEditBackground(TcxCanvas* canvas, const TRect& rect, TColor color) override;
  void DrawText(TcxCanvas* canvas) override;
};

class TcxCustomCheckBoxViewData : public TcxCustomEditViewData {
  CLASS(TcxCustomCheckBoxViewData, TcxCustomEditViewData)
 public:
  TcxCustomCheckBoxProperties* Properties() const {
    return static_cast<TcxCustomCheckBoxProperties*>(Inherited::Properties());
  }
  bool SpaceHeld = false;

  void Calculate(TcxCanvas* canvas, const TRect& bounds, TPoint point, TcxMouseButton button,
                 TShiftState shift, TcxCustomEditViewInfo* viewInfo, bool isMouseEvent) override;
  void EditValueToDrawValue(TcxCanvas* canvas, const Variant& value,
                            TcxCustomEditViewInfo* viewInfo) override;

 protected:
  TcxContainerBorderStyle GetBorderStyle() override { return cbsNone; }
  virtual unsigned GetDrawTextFlags();
  TSize MeasureFramePartSize(TcxCanvas* canvas, TcxCustomEditViewInfo* viewInfo,
                             int& extraHeight) override;
  TSize MeasureContentSize(TcxCanvas* canvas, const Variant& value,
                           const TcxEditSizeProperties& sizeProperties) override;

 private:
  std::string CaptionText() const;
  TAlignment CaptionAlignment() const;
  TcxContainerBorderStyle GetCheckBorderStyle(TcxHotTrackState state) const;
  CheckGlyphLook GetLook(const TcxCustomCheckBoxViewInfo& info, TPoint point, TcxMouseButton button,
                         TShiftState shift) const;
  bool StandsAsPlain(const TcxCustomCheckBoxViewInfo& info) const;
  void PlaceCheck(TcxCustomCheckBoxViewInfo& info) const;
  void PlaceText(TcxCustomCheckBoxViewInfo& info) const;
  void PlaceFocus(TcxCanvas* canvas, TcxCustomCheckBoxViewInfo& info) const;
};
