#pragma once

#include "DeviceContexts.h"
#include "EnumNames.h"
#include "Pens.h"
#include "TColor.h"
#include "TGraphicsObject.h"

NAMED_ENUM(TPenStyle, psSolid, psDash, psDot, psDashDot, psDashDotDot, psClear, psInsideFrame)

NAMED_ENUM(TPenMode, pmBlack, pmWhite, pmNop, pmNot, pmCopy, pmNotCopy, pmMergePenNot, pmMaskPenNot,
           pmMergeNotPen, pmMaskNotPen, pmMerge, pmNotMerge, pmMask, pmNotMask, pmXor, pmNotXor)

RasterMode RasterModeOf(TPenMode mode);
TPenMode PenModeOf(RasterMode mode);

class TPen : public TDrawingTool {
  PUBLISHED_CLASS(TPen, TDrawingTool)
 public:
  void Assign(TPersistent* source) override;

  TColor Color() const { return color_; }
  void SetColor(TColor value) { Change(color_, value); }
  TPenMode Mode() const { return mode_; }
  void SetMode(TPenMode value) { Change(mode_, value); }
  // Other styles than solid show only at a width of 1.
  TPenStyle Style() const { return style_; }
  void SetStyle(TPenStyle value) { Change(style_, value); }
  int Width() const { return width_; }
  void SetWidth(int value);

  // Made when it is first asked for; the pen owns it. All values follow a handle that is assigned.
  HPEN Handle();
  void SetHandle(HPEN value);

 private:
  TColor color_ = clBlack;
  int width_ = 1;
  TPenMode mode_ = pmCopy;
  TPenStyle style_ = psSolid;
  COLORREF handleColor_ = 0;
};
