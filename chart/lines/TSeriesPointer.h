#pragma once

#include "InReach.h"
#include "TTeeCustomShape.h"

class TChartSeries;

NAMED_ENUM(TSeriesPointerStyle, psRectangle, psCircle, psTriangle, psDownTriangle, psCross,
           psDiagCross, psStar, psDiamond, psSmallDot, psNothing, psLeftTriangle, psRightTriangle,
           psHexagon, psVisual)

// The symbol that a series draws at its points.
class TSeriesPointer : public TTeeCustomShapeBrushPen {
  PUBLISHED_CLASS(TSeriesPointer, TTeeCustomShapeBrushPen)
 public:
  void Create() override { Create(static_cast<TChartSeries*>(nullptr)); }
  virtual void Create(TChartSeries* series);
  void Assign(TPersistent* source) override;

  bool Dark3D() const { return dark3D_; }
  void SetDark3D(bool value) { StoreValue(dark3D_, value); }
  int Depth() const { return depth_; }  // 0: the series'
  void SetDepth(int value) { StoreValue(depth_, InReach(value)); }
  bool Draw3D() const { return draw3D_; }
  void SetDraw3D(bool value) { StoreValue(draw3D_, value); }
  // Half of the width and of the height.
  int HorizSize() const { return horizSize_; }
  void SetHorizSize(int value) { SetSize(horizSize_, InReach(value)); }
  int VertSize() const { return vertSize_; }
  void SetVertSize(int value) { SetSize(vertSize_, InReach(value)); }
  // The axes leave room for the outermost symbols.
  bool InflateMargins() const { return inflateMargins_; }
  void SetInflateMargins(bool value) { StoreValue(inflateMargins_, value); }
  TSeriesPointerStyle Style() const { return style_; }
  void SetStyle(TSeriesPointerStyle value) { StoreValue(style_, value); }
  TTeeTransparency Transparency() const { return transparency_; }
  void SetTransparency(TTeeTransparency value) {
    StoreValue(transparency_, std::min<TTeeTransparency>(value, 100));
  }
  TTeeGradient* Gradient() { return Brush()->Gradient(); }
  void SetGradient(TTeeGradient* value) { Brush()->SetGradient(value); }
  TTeeShadow* Shadow() { return Made(shadow_); }
  void SetShadow(TTeeShadow* value) { Put(shadow_, value); }
  TTeeEmboss* Emboss() { return Made(emboss_); }
  void SetEmboss(TTeeEmboss* value) { Put(emboss_, value); }
  // The value, and what it is stored against.
  using TTeeCustomShapeBrushPen::InitVisible;

  // Raises margins to the room that the symbol needs.
  void WidenMargins(int& first, int& second, bool isHorizontal) const;

  // Of its size, how much in the middle is filled all over.
  double SolidShare() const;
  // The surface's pen and brush for a point of this colour.
  void PrepareCanvas(TColor color);
  void Draw(int x, int y, TColor color, TSeriesPointerStyle style);
  // Flat and in front of all, as in a legend.
  void DrawSymbol(int x, int y, TColor color, TSeriesPointerStyle style) {
    DrawSymbol(x, y, 0, 0, false, color, style);
  }

 protected:
  void Destroy() override;
  TChartSeries* Series() const { return series_; }
  TTeeCanvas3D* Surface() const { return ParentPanel()->DrawSurface(); }
  // Flat at this depth, whatever the settings.
  void DrawFlat(int x, int y, int z, TColor color);

  bool followsPointColor_ = true;  // the end of the gradient does

 private:
  template <class T>
  T* Made(OnDemand<T>& effect) {
    if (!effect) effect.Get(OnShapeChange())->InitShadowValues(false, clGray, 3);
    return effect.Existing();
  }
  template <class T>
  void Put(OnDemand<T>& effect, T* value) {
    if (value)
      Made(effect)->Assign(value);
    else if (effect.Free())
      ShapeChanged(this);
  }
  void SetSize(int& size, int value);
  void DrawSymbol(int x, int y, int z0, int z1, bool isSolid, TColor color,
                  TSeriesPointerStyle style);
  void DrawShadows(const TRect& rect, int z, TSeriesPointerStyle style);
  bool HasShadow() const { return static_cast<bool>(shadow_); }
  bool HasEmboss() const { return static_cast<bool>(emboss_); }

  TChartSeries* series_ = nullptr;
  OnDemand<TTeeShadow> shadow_;
  OnDemand<TTeeEmboss> emboss_;
  int depth_ = 0;
  int horizSize_ = 4;
  int vertSize_ = 4;
  TSeriesPointerStyle style_ = psRectangle;
  TTeeTransparency transparency_ = 0;
  bool dark3D_ = true;
  bool draw3D_ = true;
  bool inflateMargins_ = true;
};

NAMED_ENUM(TArrowHeadStyle, ahNone, ahLine, ahSolid)

// Joins something to a point: a symbol there and an arrow to it.
class TCallout : public TSeriesPointer {
  PUBLISHED_CLASS(TCallout, TSeriesPointer)
 public:
  void Create(TChartSeries* series) override;
  void Assign(TPersistent* source) override;

  TWhitePen* Arrow() const { return arrow_; }
  void SetArrow(TWhitePen* value) { arrow_->Assign(value); }
  TArrowHeadStyle ArrowHead() const { return arrowHead_; }
  void SetArrowHead(TArrowHeadStyle value) { StoreValue(arrowHead_, value); }
  int ArrowHeadSize() const { return arrowHeadSize_; }
  void SetArrowHeadSize(int value) { StoreValue(arrowHeadSize_, InReach(value)); }
  int Distance() const { return distance_; }
  void SetDistance(int value) { StoreValue(distance_, InReach(value)); }

  // From the box to the point, by way of the elbow if there is one.
  void DrawArrow(TColor color, TPoint box, const TPoint* elbow, TPoint point, int z);

 protected:
  void Destroy() override;

 private:
  TWhitePen* arrow_ = nullptr;
  int distance_ = 0;
  int arrowHeadSize_ = 8;
  TArrowHeadStyle arrowHead_ = ahNone;
};
