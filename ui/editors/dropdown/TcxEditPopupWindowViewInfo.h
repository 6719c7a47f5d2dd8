#pragma once

#include "TcxContainerViewInfo.h"

// What an editor's drop-down window looks like: a border, and maybe a bar with a size grip and a
// close button on the side that is away from the editor.
class TcxCustomEditPopupWindowViewInfo : public TcxContainerViewInfo {
  CLASS(TcxCustomEditPopupWindowViewInfo, TcxContainerViewInfo)
 public:
  // --- As the editor has it ---
  TcxEditPopupBorderStyle PopupBorderStyle = epbsDefault;
  bool HasClientEdge = false;
  bool HasSysPanel = false;
  bool HasCloseButton = true;
  bool IsSizeable = false;
  int MinSysPanelHeight = 0;
  TcxPainterClass Painter;

  // --- Laid out ---
  TcxCorner GripCorner = coBottomRight;
  TRect SysPanelRect;
  TRect CloseButtonRect;
  TRect GripRect;
  TRect GripArea;  // where the mouse finds it
  TcxButtonState CloseButtonState = cxbsNormal;

  void Calculate(int width, int height);
  virtual TRect GetBorderExtent();  // a width for each side
  int GetPopupBorderWidth() const;
  int GetSysPanelHeight() const;
  bool GrowsLeft() const { return GripCorner == coTopLeft || GripCorner == coBottomLeft; }
  bool GrowsUp() const { return GripCorner == coTopLeft || GripCorner == coTopRight; }

 protected:
  void PaintBackground(TcxCanvas* canvas) override;
  // The rectangle becomes what is inside.
  virtual void DrawPopupBorder(TcxCanvas* canvas, TRect& rect);

 private:
  int GetClientEdgeWidth() const;
  bool HasSeparator() const {
    return HasSysPanel && (NativeStyle || PopupBorderStyle == epbsSingle);
  }
  TColor SingleBorderColor() const;
  void PaintSysPanel(TcxCanvas* canvas);
};
