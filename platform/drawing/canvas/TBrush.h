#pragma once

#include "Brushes.h"
#include "EnumNames.h"
#include "ObjectLink.h"
#include "TColor.h"
#include "TGraphicsObject.h"

NAMED_ENUM(TBrushStyle, bsSolid, bsClear, bsHorizontal, bsVertical, bsFDiagonal, bsBDiagonal,
           bsCross, bsDiagCross)

class TBitmap;

class TBrush : public TDrawingTool {
  PUBLISHED_CLASS(TBrush, TDrawingTool)
 public:
  void Assign(TPersistent* source) override;

  TColor Color() const { return color_; }
  // Makes a clear brush solid.
  void SetColor(TColor value);
  TBrushStyle Style() const { return style_; }
  void SetStyle(TBrushStyle value) { Change(style_, value); }

  // A pattern that repeats, drawn instead of the colour. The brush does not own it.
  TBitmap* Bitmap() const;
  void SetBitmap(TBitmap* value);

  // Made when it is first asked for; the brush owns it. All values follow a handle that is
  // assigned.
  HBRUSH Handle();
  void SetHandle(HBRUSH value);

 private:
  HBRUSH MakeHandle(COLORREF color);

  TColor color_ = clWhite;
  TBrushStyle style_ = bsSolid;
  ObjectLink<TBitmap> bitmap_;
  COLORREF handleColor_ = 0;
};

// A pattern of 8 × 8 pixels that alternate between two colours, shared by all who ask for the same.
TBitmap* AllocPatternBitmap(TColor background, TColor foreground);
