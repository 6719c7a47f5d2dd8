#include "TTeeCustomShape.h"

#include "ChartColors.h"
#include "ChartGeometry.h"
#include "HtmlText.h"
#include "Published.h"
#include "TReader.h"

void TTeeCustomShapeBrushPen::Create() {
  Inherited::Create();
  pen_ = New<TChartPen>(OnShapeChange());
  brush_ = GetBrushClass().New(OnShapeChange());
}

void TTeeCustomShapeBrushPen::Destroy() {
  Free(pen_);
  Free(brush_);
}

void TTeeCustomShapeBrushPen::Assign(TPersistent* source) {
  const auto* other = Cast<TTeeCustomShapeBrushPen>(source);
  if (!other) return Inherited::Assign(source);
  SetPen(other->pen_);
  SetBrush(other->brush_);
  SetVisible(other->visible_);
}

std::span<const Published> TTeeShape::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Bevel).Default(bvNone),
      PROPERTY(BevelWidth).Default(2),
      PROPERTY(Color).Names(kColorNames).Stored<&TTeeShape::IsColorStored>(),
      PROPERTY(Emboss).Stored<&TTeeShape::HasEmboss>(),
      PROPERTY(Font),
      PROPERTY(Gradient).Stored<&TTeeShape::IsGradientStored>(),
      PROPERTY(Picture).Stored<&TTeeShape::IsPictureStored>(),
      PROPERTY(RoundSize).Default(16),
      PROPERTY(Shadow).Stored<&TTeeShape::HasShadow>(),
      PROPERTY(ShapeStyle).Stored<&TTeeShape::IsShapeStyleStored>(),
      PROPERTY(Transparent).Stored<&TTeeShape::IsTransparentStored>(),
      PROPERTY(Visible).Stored<&TTeeShape::IsVisibleStored>(),
  };
  return items;
}

void TTeeCustomShape::Create(TCustomTeePanel* panel) {
  AttachToPanel(panel);
  Inherited::Create();
  Pen()->InitColor(clActiveBorder);
  font_ = New<TTeeFont>(OnShapeChange());
  InitShadow(Shadow());
}

void TTeeCustomShape::Destroy() {
  emboss_.Free();
  shadow_.Free();
  Free(font_);
  picture_.Free();
}

void TTeeCustomShape::Assign(TPersistent* source) {
  if (const auto* shape = Cast<TTeeCustomShape>(source)) {
    SetBevel(shape->bevel_);
    SetBevelWidth(shape->bevelWidth_);
    SetColor(shape->color_);
    SetFont(shape->font_);
    SetRoundSize(shape->roundSize_);
    SetShapeStyle(shape->shapeStyle_);
    SetTextFormat(shape->textFormat_);
    SetTransparent(shape->transparent_);
    SetTransparency(shape->transparency_);
    SetShadow(shape->shadow_.Existing());
    SetEmboss(shape->emboss_.Existing());
    SetPicture(shape->picture_.Existing());
  }
  Inherited::Assign(source);
}

void TTeeCustomShape::SetRoundSize(int value) {
  if (StoreValue(roundSize_, InReach(value)) && value > 0) SetShapeStyle(fosRoundRectangle);
}

void TTeeCustomShape::SetTransparency(TTeeTransparency value) {
  StoreValue(transparency_, std::min<TTeeTransparency>(value, 100));
}

// --- Shadow, emboss, picture ---

void TTeeCustomShape::InitShadow(TTeeShadow* shadow) {
  shadow->InitShadowValues(shadow->Visible(), clBlack, 3);
}

void TTeeCustomShape::InitEmboss(TTeeEmboss* emboss) {
  emboss->InitShadowValues(emboss->Visible(), clBlack, 3);
}

TTeeShadow* TTeeCustomShape::Shadow() {
  if (!shadow_) InitShadow(shadow_.Get(OnShapeChange()));
  return shadow_.Existing();
}

void TTeeCustomShape::SetShadow(TTeeShadow* value) {
  if (value)
    Shadow()->Assign(value);
  else if (shadow_.Free())
    ShapeChanged(this);
}

TTeeEmboss* TTeeCustomShape::Emboss() {
  if (!emboss_) InitEmboss(emboss_.Get(OnShapeChange()));
  return emboss_.Existing();
}

void TTeeCustomShape::SetEmboss(TTeeEmboss* value) {
  if (value)
    Emboss()->Assign(value);
  else if (emboss_.Free())
    ShapeChanged(this);
}

void TTeeCustomShape::SetPicture(TBackImage* value) {
  if (picture_.Assign(value, OnShapeChange())) ShapeChanged(this);
}

// --- Drawing ---

void TTeeCustomShape::DrawRotated(const TRect& rect, double angle) {
  if (transparent_ || !ParentPanel()) return;
  TTeeCanvas3D* surface = ParentPanel()->DrawSurface();
  const TRect area = angle != 0 ? PolygonBoundsRect(RectToRotatedPolygon(rect, angle)) : rect;
  const SurfaceBlending blending(surface, area, transparency_);
  DrawShapeShadow(VisibleShadow(), rect, angle);
  DrawShapeShadow(VisibleEmboss(), rect, angle);
  if (HasPicture()) {
    if (shapeStyle_ == fosEllipse)
      surface->ClipToEllipse(rect);
    else if (shapeStyle_ == fosRoundRectangle)
      surface->ClipToRoundRect(rect, roundSize_, roundSize_);
    DrawBackImage(Picture(), ParentPanel(), rect, 0);
    if (shapeStyle_ != fosRectangle) surface->UnClip();
    surface->ClearBrush();
  } else {
    surface->AssignBrushWithColor(Brush(), color_);
  }
  surface->AssignPen(Pen());
  DrawOutline(rect, angle);
  if (angle != 0) return;
  TRect bevel = rect;
  DrawBevel(surface, bevel_, bevel, 0, bevelWidth_);
}

void TTeeCustomShape::DrawOutline(const TRect& rect, double angle) {
  TTeeCanvas3D* surface = ParentPanel()->DrawSurface();
  if (angle != 0)
    surface->Polygon(RectToRotatedPolygon(rect, angle));
  else if (shapeStyle_ == fosEllipse)
    surface->Ellipse(rect);
  else if (shapeStyle_ == fosRoundRectangle)
    surface->RoundRect(rect, roundSize_, roundSize_);
  else
    surface->Rectangle(rect);
}

void TTeeCustomShape::DrawShapeShadow(TTeeShadow* shadow, const TRect& rect, double angle) {
  if (!shadow || Brush()->Style() == bsClear) return;
  TTeeCanvas3D* surface = ParentPanel()->DrawSurface();
  if (shapeStyle_ == fosEllipse)
    shadow->DrawEllipseShadow(surface, rect);
  else
    shadow->DrawShadow(surface, rect, angle, shapeStyle_ == fosRectangle ? 0 : roundSize_);
}

TSize TTeeCustomShape::LineExtent(const std::string& line) const {
  TTeeCanvas3D* surface = ParentPanel()->DrawSurface();
  if (textFormat_ == ttfHtml) return HtmlTextExtent(surface, line);
  return {surface->TextWidth(line), surface->FontHeight()};
}

void TTeeCustomShape::DrawLine(const std::string& line, TAlignment alignment, int side,
                               int y) const {
  const int width = LineExtent(line).cx;
  int x = ShapeBounds.Left + side;
  if (alignment == taRightJustify) x = ShapeBounds.Right - width - side;
  if (alignment == taCenter) x = (ShapeBounds.Left + ShapeBounds.Right - width) / 2;
  DrawHtmlText(ParentPanel()->DrawSurface(), x, y, textFormat_ == ttfHtml, line);
}

void DrawBevel(TTeeCanvas3D* canvas, TBevelCut bevel, TRect& rect, int roundSize, int width) {
  if (bevel == bvNone) return;
  width = std::min(width, std::min(rect.Width(), rect.Height()) / 2);
  if (roundSize > 0) {
    const auto pen = MakeOwned<TChartPen>();
    pen->SetColor(bevel == bvLowered ? clBtnShadow : clBtnHighlight);
    canvas->AssignPen(pen.get());
    InflateRect(rect, -1, -1);
    canvas->RoundRect(rect, roundSize, roundSize);
    InflateRect(rect, -width, -width);
    return;
  }
  const TColor topLeft = bevel == bvLowered ? clBtnShadow : clBtnHighlight;
  const TColor bottomRight = bevel == bvRaised ? clBtnShadow : clBtnHighlight;
  canvas->Frame3D(rect, topLeft, bottomRight, width);
}

void TTeeCustomShape::DefineProperties(TFiler* filer) {
  Inherited::DefineProperties(filer);
  // Names of older forms.
  filer->DefineProperty(
      "ShadowColor", [this](TReader& reader) { Shadow()->SetColor(ReadColor(reader)); }, nullptr,
      false);
  filer->DefineProperty(
      "ShadowSize",
      [this](TReader& reader) { Shadow()->SetSize(static_cast<int>(reader.ReadInteger())); },
      nullptr, false);
}
