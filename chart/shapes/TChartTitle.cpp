#include "TChartTitle.h"

#include <cstdlib>

#include "CopyPublished.h"
#include "Published.h"

std::span<const Published> TChartTitle::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(AdjustFrame).Default(true),
      PROPERTY(Alignment).Default(taCenter),
      PROPERTY(Bevel).Default(bvNone),
      PROPERTY(BevelWidth).Default(2),
      PROPERTY(Brush),
      PROPERTY(Color).Names(kColorNames).Stored<&TChartTitle::IsColorStored>(),
      PROPERTY(CustomPosition).Default(false),
      PROPERTY(Emboss).Stored<&TChartTitle::HasEmboss>(),
      PROPERTY(Font),
      PROPERTY(Frame),
      PROPERTY(Gradient).Stored<&TChartTitle::IsGradientStored>(),
      PROPERTY(Left).Stored<&TChartTitle::CustomPosition>(),
      PROPERTY(Picture).Stored<&TChartTitle::IsPictureStored>(),
      PROPERTY(RoundSize).Default(16),
      PROPERTY(Shadow).Stored<&TChartTitle::HasShadow>(),
      PROPERTY(ShapeStyle).Stored<&TChartTitle::IsShapeStyleStored>(),
      PROPERTY(Text),
      PROPERTY(TextFormat).Default(ttfNormal),
      PROPERTY(Top).Stored<&TChartTitle::CustomPosition>(),
      PROPERTY(Transparency).Default(0),
      PROPERTY(Transparent).Stored<&TChartTitle::IsTransparentStored>(),
      PROPERTY(VertMargin).Default(5),
      PROPERTY(Visible).Stored<&TChartTitle::IsVisibleStored>(),
  };
  return items;
}

void TChartTitle::Create(TCustomTeePanel* panel) {
  text_ = New<TStringList>();
  Inherited::Create(panel);
  text_->OnChange = OnShapeChange();
  SetTransparentDefault(true);
  Font()->InitColor(clBlue);
}

void TChartTitle::FreeParts() {
  Free(text_);
}

void TChartTitle::Assign(TPersistent* source) {
  CopyPublished(this, source);
  Inherited::Assign(source);
}

int TChartTitle::FrameWidth() const {
  if (Bevel() != bvNone) return BevelWidth();
  return Pen()->Color() == clDefault ? 0 : Pen()->VisibleWidth();
}

TSize TChartTitle::TextSize() const {
  TSize size;
  for (int i = 0; i < text_->Count(); ++i) {
    const TSize line = LineExtent(text_->Get(i));
    size = {std::max(size.cx, line.cx), size.cy + line.cy};
  }
  return size;
}

void TChartTitle::Draw() {
  if (!Visible() || text_->Count() == 0) return;
  TTeeCanvas3D* surface = ParentPanel()->DrawSurface();
  surface->AssignFont(Font());
  surface->SetTextAlign(TA_LEFT);
  const int side = surface->TextWidth("W");
  const TSize size = TextSize();
  PlaceFrame(size, side);
  DrawShape();
  surface->SetBackMode(TRANSPARENT);
  DrawLines(size.cy, side);
  if (!CustomPosition()) TakeRoom();
}

// As high as its lines, and as wide as the plot area or the text.
void TChartTitle::PlaceFrame(TSize text, int side) {
  const int frame = FrameWidth();
  TRect& rect = ShapeBounds;
  if (!CustomPosition()) {
    rect = ParentPanel()->PlotRect();
    if (IsOnTop()) rect.Top += frame;
  }
  if (IsOnTop() || CustomPosition())
    rect.Bottom = rect.Top + text.cy;
  else
    rect.Top = rect.Bottom - text.cy;
  if (!CustomPosition()) InflateRect(rect, frame, frame);
  if (!adjustFrame_) return;

  const int width = text.cx + side + frame;
  if (alignment_ == taLeftJustify || CustomPosition()) rect.Right = rect.Left + width;
  if (alignment_ == taRightJustify && !CustomPosition()) rect.Left = rect.Right - width;
  if (alignment_ != taCenter) return;
  const int center = (rect.Left + rect.Right) / 2;
  rect.Left = center - width / 2;
  rect.Right = center + width / 2;
  if (CustomPosition()) return;
  // All of it inside the panel, or at least its beginning.
  const TRect& panel = ParentPanel()->PanelBounds();
  const int edge = ParentPanel()->FrameWidth();
  const int left =
      std::max(std::min(rect.Left, panel.Right - edge - rect.Width()), panel.Left + edge);
  OffsetRect(rect, left - rect.Left, 0);
}

void TChartTitle::DrawLines(int height, int side) {
  const int frame = FrameWidth();
  int y =
      IsOnTop() || CustomPosition() ? ShapeBounds.Top + frame : ShapeBounds.Bottom - frame - height;
  for (int i = 0; i < text_->Count(); ++i) {
    DrawLine(text_->Get(i), alignment_, side / 2, y);
    y += LineExtent(text_->Get(i)).cy;
  }
}

void TChartTitle::TakeRoom() {
  int margin = vertMargin_ + FrameWidth();
  if (!Transparent())
    for (const TTeeShadow* shadow : {VisibleShadow(), VisibleEmboss()})
      if (shadow) margin += std::abs(shadow->VertSize());
  TRect plot = ParentPanel()->PlotRect();
  if (IsOnTop())
    plot.Top = ShapeBounds.Bottom + margin;
  else
    plot.Bottom = ShapeBounds.Top - margin;
  ParentPanel()->SetPlotRect(plot);
}

void TChartFootTitle::Create(TCustomTeePanel* panel) {
  Inherited::Create(panel);
  Font()->InitColor(clRed);
  Font()->InitStyle({fsItalic});
}
