#pragma once

#include <span>

#include "InReach.h"
#include "OnDemand.h"
#include "Rect.h"
#include "TChartAttribute.h"
#include "TColor.h"
#include "TTeeGradient.h"

class TTeeCanvas3D;

// A shadow under a figure: the same figure in another colour, moved by HorizSize and VertSize.
class TTeeShadow : public TChartAttribute {
  PUBLISHED_CLASS(TTeeShadow, TChartAttribute)
 public:
  void Assign(TPersistent* source) override;

  bool Visible() const { return values_.visible; }
  void SetVisible(bool value) { Change(values_.visible, value); }
  void Show() { SetVisible(true); }
  void Hide() { SetVisible(false); }
  TColor Color() const { return values_.color; }
  void SetColor(TColor value) { Change(values_.color, value); }
  int HorizSize() const { return values_.horizSize; }
  void SetHorizSize(int value) { Change(values_.horizSize, InReach(value)); }
  int VertSize() const { return values_.vertSize; }
  void SetVertSize(int value) { Change(values_.vertSize, InReach(value)); }
  TTeeTransparency Transparency() const { return values_.transparency; }
  void SetTransparency(TTeeTransparency value);
  // Nothing is drawn where the figure itself lies.
  bool Clip() const { return values_.clip; }
  void SetClip(bool value) { Change(values_.clip, value); }
  bool Smooth() const { return values_.smooth; }
  void SetSmooth(bool value) { Change(values_.smooth, value); }
  int SmoothBlur() const { return values_.smoothBlur; }  // pixels on either side of the edge
  void SetSmoothBlur(int value) { Change(values_.smoothBlur, InReach(value)); }

  // The larger offset; 0 when nothing is to be seen.
  int Size() const;
  void SetSize(int value);
  // The values, and what they are stored against.
  void InitShadowValues(bool visible, TColor color, int size);

  // A corner of 0 is square; the angle is in degrees.
  void DrawShadow(TTeeCanvas3D* canvas, const TRect& rect, double angle = 0, int roundSize = 0,
                  int z = 0);
  void DrawEllipseShadow(TTeeCanvas3D* canvas, const TRect& rect, int z = 0);
  void DrawPolygonShadow(TTeeCanvas3D* canvas, std::span<const TPoint> points);

  // Where the shadow lies, from its figure.
  TPoint Offset() const { return {Direction() * HorizSize(), Direction() * VertSize()}; }

 protected:
  virtual int Direction() const { return 1; }

 private:
  template <class Outline>
  void Draw(TTeeCanvas3D* canvas, const TRect& bounds, Outline outline);

  bool IsVisibleStored() const { return Visible() != defaultVisible_; }
  bool IsColorStored() const { return Color() != defaultColor_; }
  bool IsHorizSizeStored() const { return HorizSize() != defaultSize_; }
  bool IsVertSizeStored() const { return VertSize() != defaultSize_; }

  struct Values {
    bool visible = false;
    TColor color = clGray;
    int horizSize = 0;
    int vertSize = 0;
    TTeeTransparency transparency = 0;
    bool clip = false;
    bool smooth = false;
    int smoothBlur = 0;
    bool operator==(const Values&) const = default;
  };
  Values values_;
  bool defaultVisible_ = false;
  TColor defaultColor_ = clGray;
  int defaultSize_ = 0;
};

// Nil unless there is one to be drawn.
template <class Shadow>
Shadow* IfSeen(const OnDemand<Shadow>& shadow) {
  return shadow && shadow.Existing()->Size() ? shadow.Existing() : nullptr;
}

// A shadow on the opposite side, as of light.
class TTeeEmboss : public TTeeShadow {
  CLASS(TTeeEmboss, TTeeShadow)
 protected:
  int Direction() const override { return -1; }
};
