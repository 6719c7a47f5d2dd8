#pragma once

#include "InReach.h"
#include "TBackImage.h"
#include "TCustomTeePanel.h"
#include "TTeeFont.h"

// An element of a chart with an outline and a filling.
class TTeeCustomShapeBrushPen : public TPersistent {
  CLASS(TTeeCustomShapeBrushPen, TPersistent)
 public:
  void Create() override;
  void Assign(TPersistent* source) override;

  TChartPen* Pen() const { return pen_; }
  void SetPen(TChartPen* value) { pen_->Assign(value); }
  TChartBrush* Brush() const { return brush_; }
  void SetBrush(TChartBrush* value) { brush_->Assign(value); }
  bool Visible() const { return visible_; }
  void SetVisible(bool value) { StoreOn(parentPanel_, visible_, value); }
  void Show() { SetVisible(true); }
  void Hide() { SetVisible(false); }

  TCustomTeePanel* ParentPanel() const { return parentPanel_; }
  virtual void AttachToPanel(TCustomTeePanel* panel) { parentPanel_ = panel; }

 protected:
  void Destroy() override;
  virtual ClassRef<TChartBrush> GetBrushClass() { return TChartBrush::Class(); }
  virtual void ShapeChanged(TObject* sender) {
    if (parentPanel_) parentPanel_->Invalidate();
  }
  TNotifyEvent OnShapeChange() {
    return TNotifyEvent::Of<&TTeeCustomShapeBrushPen::ShapeChanged>(this);
  }
  template <class T, class V>
  bool StoreValue(T& field, const V& value) {
    return StoreOn(parentPanel_, field, value);
  }
  // The value, and what it is stored against.
  void InitVisible(bool value) { visible_ = defaultVisible_ = value; }
  bool IsVisibleStored() const { return visible_ != defaultVisible_; }

 private:
  TCustomTeePanel* parentPanel_ = nullptr;
  TChartPen* pen_ = nullptr;
  TChartBrush* brush_ = nullptr;
  bool visible_ = true;
  bool defaultVisible_ = true;
};

NAMED_ENUM(TChartObjectShapeStyle, fosRectangle, fosRoundRectangle, fosEllipse)
NAMED_ENUM(TTextFormat, ttfNormal, ttfHtml)

// A framed box: title, legend, mark, label. Draws its frame, filling and shadow; the text is its
// owner's.
class TTeeCustomShape : public TTeeCustomShapeBrushPen {
  CLASS(TTeeCustomShape, TTeeCustomShapeBrushPen)
 public:
  void Create() override { Create(static_cast<TCustomTeePanel*>(nullptr)); }
  virtual void Create(TCustomTeePanel* panel);
  void Assign(TPersistent* source) override;

  TBevelCut Bevel() const { return bevel_; }
  void SetBevel(TBevelCut value) { StoreValue(bevel_, value); }
  TBevelWidth BevelWidth() const { return bevelWidth_; }
  void SetBevelWidth(TBevelWidth value) { StoreValue(bevelWidth_, InReach(value)); }
  TColor Color() const { return color_; }
  void SetColor(TColor value) { StoreValue(color_, value); }
  TTeeFont* Font() const { return font_; }
  void SetFont(TTeeFont* value) { font_->Assign(value); }
  // The brush's.
  TTeeGradient* Gradient() { return Brush()->Gradient(); }
  void SetGradient(TTeeGradient* value) { Brush()->SetGradient(value); }
  int RoundSize() const { return roundSize_; }
  void SetRoundSize(int value);  // another than 0 also rounds the shape
  TChartObjectShapeStyle ShapeStyle() const { return shapeStyle_; }
  void SetShapeStyle(TChartObjectShapeStyle value) { StoreValue(shapeStyle_, value); }
  TTextFormat TextFormat() const { return textFormat_; }
  void SetTextFormat(TTextFormat value) { StoreValue(textFormat_, value); }
  // Nothing but the text is drawn.
  bool Transparent() const { return transparent_; }
  void SetTransparent(bool value) { StoreValue(transparent_, value); }
  TTeeTransparency Transparency() const { return transparency_; }
  void SetTransparency(TTeeTransparency value);
  TTeeShadow* Shadow();
  void SetShadow(TTeeShadow* value);
  TTeeEmboss* Emboss();
  void SetEmboss(TTeeEmboss* value);
  TBackImage* Picture() { return picture_.Get(OnShapeChange()); }
  void SetPicture(TBackImage* value);
  bool HasPicture() const { return picture_ && picture_.Existing()->HasGraphic(); }
  // Nil unless they are to be drawn.
  TTeeShadow* VisibleShadow() const { return IfSeen(shadow_); }
  TTeeShadow* VisibleEmboss() const { return IfSeen(emboss_); }

  // Where it was last laid out.
  TRect ShapeBounds;
  // Of a line in its text format, in the font that the surface has.
  TSize LineExtent(const std::string& line) const;

  void DrawShape() { DrawRotated(ShapeBounds); }
  // Turned around its middle, in degrees.
  virtual void DrawRotated(const TRect& rect, double angle = 0);

 protected:
  void Destroy() override;
  virtual void InitShadow(TTeeShadow* shadow);
  virtual void InitEmboss(TTeeEmboss* emboss);
  void DefineProperties(TFiler* filer) override;
  // In its bounds, at least `side` from their edges.
  void DrawLine(const std::string& line, TAlignment alignment, int side, int y) const;

  // The value, and what it is stored against.
  void SetTransparentDefault(bool value) { transparent_ = transparentDefault_ = value; }
  void InitColor(TColor value) { color_ = defaultColor_ = value; }
  bool IsTransparentStored() const { return transparent_ != transparentDefault_; }
  bool IsColorStored() const { return color_ != defaultColor_; }
  // A round size that is read rounds the shape, too.
  bool IsShapeStyleStored() const { return shapeStyle_ != fosRectangle || roundSize_ != 16; }
  bool HasShadow() const { return static_cast<bool>(shadow_); }
  bool HasEmboss() const { return static_cast<bool>(emboss_); }
  bool IsGradientStored() const { return Brush()->IsGradientStored(); }
  bool IsPictureStored() const { return static_cast<bool>(picture_); }

 private:
  void DrawOutline(const TRect& rect, double angle);
  void DrawShapeShadow(TTeeShadow* shadow, const TRect& rect, double angle);

  TTeeFont* font_ = nullptr;
  OnDemand<TTeeShadow> shadow_;
  OnDemand<TTeeEmboss> emboss_;
  OnDemand<TBackImage> picture_;
  TColor color_ = clWhite;
  TColor defaultColor_ = clWhite;
  TBevelWidth bevelWidth_ = 2;
  int roundSize_ = 16;
  TBevelCut bevel_ = bvNone;
  TChartObjectShapeStyle shapeStyle_ = fosRectangle;
  TTextFormat textFormat_ = ttfNormal;
  TTeeTransparency transparency_ = 0;
  bool transparent_ = false;
  bool transparentDefault_ = false;
};

class TTeeShape : public TTeeCustomShape {
  PUBLISHED_CLASS(TTeeShape, TTeeCustomShape)
};

// The picture in its mode; a panel's background shows around it.
void DrawBackImage(TBackImage* image, TCustomTeePanel* panel, const TRect& rect, int z);
// Shrinks the rectangle to its inside.
void DrawBevel(TTeeCanvas3D* canvas, TBevelCut bevel, TRect& rect, int roundSize, int width);
