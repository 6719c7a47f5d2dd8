#include "TCustomTeePanelExtended.h"

#include "Blits.h"
#include "CopyPublished.h"
#include "Published.h"
#include "StoredList.h"
#include "TBitmap.h"
#include "TControlCanvas.h"
#include "TTeeCustomShape.h"
#include "WindowPainting.h"

std::span<const Published> TCustomTeePanelExtended::PublishedItems() {
  static constexpr Published items[] = {
      MEMBER(AllowPanning).Default(pmBoth),
      PROPERTY(BackImage).Stored<&TCustomTeePanelExtended::IsBackImageStored>(),
      PROPERTY(BackImageInside).NotStored(),
      PROPERTY(BackImageMode).NotStored(),
      PROPERTY(BackImageTransp).NotStored(),
      PROPERTY(Gradient).Stored<&TCustomTeePanelExtended::HasGradient>(),
      MEMBER(ScrollMouseButton).Default(mbRight),
      PROPERTY(Zoom),
  };
  return items;
}

void TCustomTeePanelExtended::Create(TComponent* owner) {
  zoom_ = New<TTeeZoom>();
  Inherited::Create(owner);
}

void TCustomTeePanelExtended::FreeParts() {
  Free(zoom_);
  gradient_.Free();
  backImage_.Free();
}

void TCustomTeePanelExtended::Assign(TPersistent* source) {
  CopyPublished(this, source);
  Inherited::Assign(source);
}

void TCustomTeePanelExtended::UndoZoom() {
  const MessageScope memory;
  OnUndoZoom(this);
  Invalidate();
  Zoomed = false;
}

TTeeGradient* TCustomTeePanelExtended::Gradient() {
  return gradient_.Get(OnPartChange());
}

void TCustomTeePanelExtended::SetGradient(TTeeGradient* value) {
  if (gradient_.Assign(value, OnPartChange())) Invalidate();
}

TBackImage* TCustomTeePanelExtended::BackImage() {
  return backImage_.Get(OnPartChange());
}

void TCustomTeePanelExtended::SetBackImage(TBackImage* value) {
  if (backImage_.Assign(value, OnPartChange())) Invalidate();
}

bool TCustomTeePanelExtended::BackImageInside() const {
  return backImage_ && backImage_.Existing()->Inside();
}

TTeeBackImageMode TCustomTeePanelExtended::BackImageMode() const {
  return backImage_ ? backImage_.Existing()->Mode() : pbmStretch;
}

bool TCustomTeePanelExtended::BackImageTransp() const {
  return HasBackImage() && backImage_.Existing()->Graphic()->Transparent();
}

void TCustomTeePanelExtended::SetBackImageTransp(bool value) {
  if (HasBackImage()) BackImage()->Graphic()->SetTransparent(value);
}

// --- The background ---

void TCustomTeePanelExtended::FillPanelBackground(const TRect& rect, TColor color, int round) {
  if (color == clNone) return;
  TTeeCanvas3D* surface = DrawSurface();
  if (HasGradient() && gradient_.Existing()->Visible())
    return gradient_.Existing()->DrawGradient(surface, rect, round);
  surface->ClearPen();
  surface->SolidBrush(color);
  if (round > 0)
    surface->RoundRect(rect, round, round);
  else
    surface->FillRect(rect);
}

void TCustomTeePanelExtended::FillPanelRect(const TRect& rect) {
  FillPanelBackground(rect, Color(), BorderRound());
}

// What is seen beside the panel's face.
void TCustomTeePanelExtended::FillGround(const TRect& rect) {
  TTeeCanvas3D* surface = DrawSurface();
  surface->ClearPen();
  surface->SolidBrush(Parent() ? Parent()->Color() : Color());
  surface->FillRect(rect);
}

// The panel's face gives way on the side where the shadow falls.
void TCustomTeePanelExtended::DrawPanelShadow(TRect& rect, TTeeShadow* shadow) {
  if (!shadow->Size()) return;
  FillGround(rect);
  const TPoint offset = shadow->Offset();
  (offset.X > 0 ? rect.Right : rect.Left) -= 2 * offset.X;
  (offset.Y > 0 ? rect.Bottom : rect.Top) -= 2 * offset.Y;
  shadow->DrawShadow(DrawSurface(), rect, 0, BorderRound());
}

void TCustomTeePanelExtended::DrawPanel(TRect& rect) {
  if (BorderRound() > 0 && Color() != clNone) FillGround(rect);
  DrawPanelShadow(rect, Shadow());
  DrawPanelShadow(rect, Emboss());
  FillPanelRect(rect);
  if (HasBackImage() && !BackImageInside()) DrawPanelBackImage(rect, 0);
  DrawPanelBevels(rect);
}

void TCustomTeePanelExtended::DrawPanelBackImage(const TRect& rect, int z) {
  if (HasBackImage()) DrawBackImage(BackImage(), this, rect, z);
}

void TCustomTeePanelExtended::DrawPanelBevels(TRect& rect) {
  TTeeCanvas3D* surface = DrawSurface();
  surface->ClearBrush();
  if (Border()->IsDrawn()) {
    surface->AssignPen(Border());
    // A wide line lies on both sides of where it is drawn.
    const int width = std::max(Border()->Width(), 1);
    const int inner = (width - 1) / 2;
    rect.Left += width / 2;
    rect.Top += width / 2;
    rect.Right -= inner;
    rect.Bottom -= inner;
    if (BorderRound() > 0)
      surface->RoundRect(rect, BorderRound(), BorderRound());
    else
      surface->Rectangle(rect);
    InflateRect(rect, -inner - 1, -inner - 1);
  }
  DrawBevel(surface, BevelOuter(), rect, BorderRound(), BevelWidth());
  surface->Frame3D(rect, Color(), Color(), BorderWidth());
  DrawBevel(surface, BevelInner(), rect, BorderRound(), BevelWidth());
}

// --- The rectangle of a zoom ---

void TCustomTeePanelExtended::Paint() {
  Inherited::Paint();
  if (!IsDying() && zoom_->Dragging) DrawZoomRectangle();
}

void TCustomTeePanelExtended::DrawZoomRectangle() {
  const TRect rect = ZoomRectangle();
  TCanvas* canvas = Canvas();
  // The default white, and the chart's own colour, would not be seen.
  const COLORREF background = ColorToRGB(GetPanelBackColor());
  const auto visible = [background](TColor color) {
    return color == clWhite || ColorToRGB(color) == background ? clHighlight : color;
  };
  if (zoom_->HasBrush() && zoom_->Brush()->Style() != bsClear) {
    // A veil: what is to be zoomed stays in sight.
    constexpr std::uint8_t kVeil = 64;
    const auto veil = MakeOwned<TBitmap>();
    veil->SetPixelFormat(pf24bit);
    veil->SetSize(1, 1);
    veil->Canvas()->SetPixels(0, 0, visible(zoom_->Brush()->Color()));
    AlphaBlend(canvas->Handle(), rect, veil->Canvas()->Handle(), {0, 0, 1, 1}, kVeil);
  }
  canvas->Brush()->SetStyle(bsClear);
  canvas->Pen()->Assign(zoom_->Pen());
  const TColor own = zoom_->Pen()->Color();
  if (visible(own) != own) {
    // Side by side, one of the two is seen on every ground.
    TRect inner = rect;
    InflateRect(inner, -zoom_->Pen()->Width(), -zoom_->Pen()->Width());
    if (!inner.IsEmpty()) canvas->Rectangle(inner);
    canvas->Pen()->SetColor(visible(own));
  }
  canvas->Rectangle(rect);
}

TRect TCustomTeePanelExtended::ZoomRectangle() const {
  return {std::min(zoom_->X0, zoom_->X1), std::min(zoom_->Y0, zoom_->Y1),
          std::max(zoom_->X0, zoom_->X1) + 1, std::max(zoom_->Y0, zoom_->Y1) + 1};
}

void TCustomTeePanelExtended::InvalidateZoomRectangle() {
  if (!HandleAllocated()) return;
  const int reach = 2 * zoom_->Pen()->Width();  // two lines
  const auto invalidate = [&](TRect edge) {
    InflateRect(edge, reach, reach);
    InvalidateRect(Handle(), &edge, Color() == clNone);
  };
  const TRect rect = ZoomRectangle();
  if (zoom_->HasBrush() && zoom_->Brush()->Style() != bsClear) return invalidate(rect);
  invalidate({rect.Left, rect.Top, rect.Right, rect.Top});
  invalidate({rect.Left, rect.Bottom, rect.Right, rect.Bottom});
  invalidate({rect.Left, rect.Top, rect.Left, rect.Bottom});
  invalidate({rect.Right, rect.Top, rect.Right, rect.Bottom});
}

// --- Stored forms ---

void TCustomTeePanelExtended::DefineProperties(TFiler* filer) {
  Inherited::DefineProperties(filer);
  // Names of older forms.
  filer->DefineProperty(
      "AllowZoom", [this](TReader& reader) { zoom_->Allow = reader.ReadBoolean(); }, nullptr,
      false);
  filer->DefineProperty(
      "AnimatedZoom", [this](TReader& reader) { zoom_->Animated = reader.ReadBoolean(); }, nullptr,
      false);
  filer->DefineProperty(
      "AnimatedZoomSteps",
      [this](TReader& reader) { zoom_->AnimatedSteps = static_cast<int>(reader.ReadInteger()); },
      nullptr, false);

  const auto [left, top, right, bottom] = PrintMargins;
  const auto take = [this](const std::vector<int>& read) {
    if (read.size() == 4) PrintMargins = {read[0], read[1], read[2], read[3]};
  };
  DefineList<int>(filer, "PrintMargins", {left, top, right, bottom}, take,
                  PrintMargins != TMargins4{15, 15, 15, 15});
}
