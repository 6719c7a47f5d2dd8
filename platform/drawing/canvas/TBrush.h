#pragma once

#include "Brushes.h"
#include "EnumNames.h"
#include "TColor.h"
#include "TGraphicsObject.h"

enum TBrushStyle : std::uint8_t {
  bsSolid,
  bsClear,
  bsHorizontal,
  bsVertical,
  bsFDiagonal,
  bsBDiagonal,
  bsCross,
  bsDiagCross
};
ENUM_NAMES(TBrushStyle, "bsSolid", "bsClear", "bsHorizontal", "bsVertical", "bsFDiagonal",
           "bsBDiagonal", "bsCross", "bsDiagCross")

class TBrush : public TGraphicsObject {
  PUBLISHED_CLASS(TBrush, TGraphicsObject)
 public:
  void Assign(TPersistent* source) override;

  TColor Color() const { return color_; }
  // Makes a clear brush solid.
  void SetColor(TColor value);
  TBrushStyle Style() const { return style_; }
  void SetStyle(TBrushStyle value) { Change(style_, value); }

  // Made when it is first asked for; the brush owns it. All values follow a handle that is
  // assigned.
  HBRUSH Handle();
  void SetHandle(HBRUSH value);

 protected:
  void Destroy() override;
  void DropHandle() override;

 private:
  TColor color_ = clWhite;
  TBrushStyle style_ = bsSolid;
  HBRUSH handle_;
  COLORREF handleColor_ = 0;
};
