#include "TLegendParts.h"

#include <cstdlib>

#include "ChartGeometry.h"
#include "CopyPublished.h"
#include "Published.h"
#include "TChartLegend.h"
#include "TCustomAxisPanel.h"

std::span<const std::string_view> EnumNames(TLegendSymbolPosition) {
  static constexpr std::string_view names[] = {"spLeft", "spRight"};
  return names;
}

// --- Symbol ---

std::span<const Published> TLegendSymbol::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Continuous).Default(false),
      PROPERTY(DefaultPen).Default(true),
      PROPERTY(Emboss),
      PROPERTY(Gradient),
      PROPERTY(Pen),
      PROPERTY(Position).Default(TLegendSymbolPosition::spLeft),
      PROPERTY(Shadow),
      PROPERTY(Squared).Default(false),
      PROPERTY(Visible).Default(true),
      PROPERTY(Width).Default(20),
      PROPERTY(WidthUnits).Default(lcsPercent),
      MEMBER(OnDraw),
  };
  return items;
}

void TLegendSymbol::Create(TCustomChartLegend* legend) {
  const auto changed = TNotifyEvent::Of<&TLegendSymbol::Changed>(this);
  emboss_ = New<TTeeEmboss>(changed);
  emboss_->InitShadowValues(false, clGray, 3);
  shadow_ = New<TTeeShadow>(changed);
  shadow_->InitShadowValues(false, clGray, 3);
  gradient_ = New<TTeeGradient>(changed);
  pen_ = New<TChartPen>(changed);
  legend_ = legend;
}

void TLegendSymbol::Destroy() {
  Free(emboss_);
  Free(gradient_);
  Free(pen_);
  Free(shadow_);
}

void TLegendSymbol::Changed(TObject* sender) {
  if (legend_ && legend_->ParentPanel()) legend_->ParentPanel()->NotifyChange(sender);
}

int TLegendSymbol::CalcWidth(int textWidth) const {
  if (!visible_) return 0;
  if (squared_) return legend_->ItemHeight() - 5;
  return widthUnits_ == lcsPixels ? width_ : PercentOf(textWidth, width_);
}

void TLegendSymbol::Draw(TColor color, const TRect& bounds) {
  const auto* chart = static_cast<TCustomAxisPanel*>(legend_->ParentPanel());
  TTeeCanvas3D* surface = chart->DrawSurface();
  shadow_->DrawShadow(surface, bounds);
  emboss_->DrawShadow(surface, bounds);
  if (!defaultPen_) surface->AssignPen(pen_);
  const bool hasBrush = surface->Brush()->Style() != bsClear;
  if (gradient_->Visible()) {
    surface->SolidBrush(color);
    surface->Gradient()->Assign(gradient_);
    surface->Gradient()->SetEndColor(color);
  } else if (hasBrush) {
    surface->Brush()->SetColor(color);
  }
  if (surface->Pen()->Style() == psClear) return surface->FillRect(bounds);
  // Black on black would not be seen.
  if (defaultPen_ && hasBrush && ColorToRGB(color) == RGB(0, 0, 0) &&
      ColorToRGB(chart->LegendSymbolBackground()) == RGB(0, 0, 0))
    surface->Pen()->SetColor(clWhite);
  TRect rect = bounds;
  const int inside = surface->Pen()->Width() / 2;
  InflateRect(rect, -inside, -inside);
  surface->Rectangle(rect);
}

// --- Rows ---

std::span<const Published> TLegendItem::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Align).Default(0),
      PROPERTY(Font).Stored<&TLegendItem::HasFont>(),
      PROPERTY(Left).Default(0),
      PROPERTY(Text),
      PROPERTY(Text2),
      PROPERTY(Top).Default(0),
  };
  return items;
}

void TLegendItem::Destroy() {
  font_.Free();
}

TTeeFont* TLegendItem::Font() {
  const auto changed = TNotifyEvent::Of<&TLegendItem::FontChanged>(this);
  if (!font_) font_.Get(changed)->Assign(legend_->Font());
  return font_.Existing();
}

void TLegendItem::SetFont(TTeeFont* value) {
  if (value)
    Font()->Assign(value);
  else if (font_.Free())
    FontChanged(this);
}

void TLegendItem::FontChanged(TObject* sender) {
  if (legend_->ParentPanel()) legend_->ParentPanel()->NotifyChange(sender);
}

void TLegendItem::Customized(bool isPlace) {
  (isPlace ? legend_->Items().HasCustomPlaces : legend_->Items().HasCustomTexts) = true;
  FontChanged(this);
}

TLegendItem* TLegendItems::operator[](int row) {
  const auto index = static_cast<std::size_t>(row);
  if (index >= items_.size()) items_.resize(index + 1);
  if (!items_[index]) items_[index] = MakeOwned<TLegendItem>(legend_);
  return items_[index].get();
}

TLegendItem* TLegendItems::Existing(int row) const {
  return row >= 0 && row < Count() ? items_[static_cast<std::size_t>(row)].get() : nullptr;
}

void TLegendItems::Clear() {
  items_.clear();
  HasCustomTexts = HasCustomPlaces = false;
  if (legend_->ParentPanel()) legend_->ParentPanel()->Invalidate();
}

// --- Title ---

std::span<const Published> TLegendTitle::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Text),
      PROPERTY(TextAlignment).Default(taLeftJustify),
      PROPERTY(TextFormat).Default(ttfNormal),
      PROPERTY(Transparency).Default(0),
  };
  return items;
}

void TLegendTitle::Create(TCustomTeePanel* panel) {
  text_ = New<TStringList>();
  Inherited::Create(panel);
  text_->OnChange = OnShapeChange();
  Font()->InitStyle({fsBold});
}

void TLegendTitle::FreeParts() {
  Free(text_);
}

void TLegendTitle::InitShadow(TTeeShadow* shadow) {
  shadow->InitShadowValues(shadow->Visible(), clSilver, 2);
}

void TLegendTitle::Assign(TPersistent* source) {
  CopyPublished(this, source);
  Inherited::Assign(source);
}

TSize TLegendTitle::CalcSize() {
  TTeeCanvas3D* surface = ParentPanel()->DrawSurface();
  surface->AssignFont(Font());
  TSize size{0, text_->Count() * surface->FontHeight()};
  for (int i = 0; i < text_->Count(); ++i)
    size.cx = std::max(size.cx, LineExtent(text_->Get(i)).cx);
  size.cx += surface->TextWidth("W");
  if (Transparent()) return size;
  const int frame = 2 * Pen()->VisibleWidth();
  size = {size.cx + frame, size.cy + frame + 2};
  for (const TTeeShadow* shadow : {VisibleShadow(), VisibleEmboss()})
    if (shadow) size.cx += std::abs(shadow->HorizSize());
  return size;
}

void TLegendTitle::Draw(const TRect& rect) {
  TTeeCanvas3D* surface = ParentPanel()->DrawSurface();
  ShapeBounds = rect;
  if (!Transparent())
    for (const TTeeShadow* shadow : {VisibleShadow(), VisibleEmboss()}) {
      if (!shadow) continue;
      const TPoint offset = shadow->Offset();
      (offset.X > 0 ? ShapeBounds.Right : ShapeBounds.Left) -= offset.X;
      if (offset.Y < 0) OffsetRect(ShapeBounds, 0, -offset.Y);
    }
  DrawShape();
  surface->AssignFont(Font());
  surface->SetTextAlign(TA_LEFT);
  surface->SetBackMode(TRANSPARENT);
  const int side = surface->TextWidth("W") / 2;
  const int lineHeight = surface->FontHeight();
  for (int i = 0; i < text_->Count(); ++i)
    DrawLine(text_->Get(i), textAlignment_, side, ShapeBounds.Top + 1 + i * lineHeight);
}
