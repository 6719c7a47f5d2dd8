#include "MarksParts.h"

#include "CopyPublished.h"
#include "Numbers.h"
#include "Published.h"

std::span<const Published> TMargins::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Left).Stored<&TMargins::IsLeftStored>().NoDefault(),
      PROPERTY(Top).Default(5),
      PROPERTY(Right).Stored<&TMargins::IsRightStored>().NoDefault(),
      PROPERTY(Bottom).Default(5),
      PROPERTY(Units).Default(maPercentFont),
  };
  return items;
}

void TMargins::Create(int horizontal, TNotifyEvent onChange) {
  left_ = right_ = defaultHorizontal_ = horizontal;
  onChange_ = onChange;
}

TRect TMargins::InPixels(TSize text, int fontHeight) const {
  if (units_ == maPixels) return {left_, top_, right_, bottom_};
  const bool bySize = units_ == maPercentSize;
  const double width = bySize ? text.cx / 100.0 : fontHeight / 50.0;
  const double height = bySize ? text.cy / 100.0 : fontHeight / 50.0;
  return {Round(left_ * width), Round(top_ * height), Round(right_ * width),
          Round(bottom_ * height)};
}

std::span<const Published> TMarksItem::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Bevel).Default(bvNone),
      PROPERTY(BevelWidth).Default(2),
      PROPERTY(Color).Names(kColorNames).Default(clInfoBk),
      PROPERTY(Emboss).Stored<&TMarksItem::HasEmboss>(),
      PROPERTY(Font),
      PROPERTY(Gradient),
      PROPERTY(Picture).Stored<&TMarksItem::IsPictureStored>(),
      PROPERTY(Shadow).Stored<&TMarksItem::HasShadow>(),
      PROPERTY(ShapeStyle).Default(fosRectangle),
      PROPERTY(Text).Stored<&TMarksItem::HasText>(),
      PROPERTY(Transparency).Default(0),
      PROPERTY(Transparent).Default(false),
  };
  return items;
}

void TMarksItem::Create(TCustomTeePanel* panel) {
  Inherited::Create(panel);
  InitColor(clInfoBk);
}

void TMarksItem::Destroy() {
  text_.reset();
}

void TMarksItem::Assign(TPersistent* source) {
  if (auto* item = Cast<TMarksItem>(source)) SetText(item->text_.get());
  Inherited::Assign(source);
}

TStrings* TMarksItem::Text() {
  if (!text_) {
    text_ = MakeOwned<TStringList>();
    text_->OnChange = OnShapeChange();
  }
  return text_.get();
}

void TMarksItem::SetText(TStrings* value) {
  if (value)
    Text()->Assign(value);
  else
    text_.reset();
}

std::span<const Published> TSeriesMarksSymbol::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Bevel).Default(bvNone),
      PROPERTY(BevelWidth).Default(2),
      PROPERTY(Brush),
      PROPERTY(Emboss).Stored<&TSeriesMarksSymbol::HasEmboss>(),
      PROPERTY(Gradient).NotStored(),
      PROPERTY(Pen),
      PROPERTY(RoundSize).Default(16),
      PROPERTY(Shadow).Stored<&TSeriesMarksSymbol::HasShadow>(),
      PROPERTY(ShapeStyle).Stored<&TSeriesMarksSymbol::IsShapeStyleStored>(),
      PROPERTY(Transparency).Default(0),
      PROPERTY(Visible).Stored<&TSeriesMarksSymbol::IsVisibleStored>(),
  };
  return items;
}

void TSeriesMarksSymbol::Create(TCustomTeePanel* panel) {
  Inherited::Create(panel);
  InitVisible(false);
}

std::span<const Published> TMarksCallout::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Length).Default(8),
  };
  return items;
}

void TMarksCallout::Create(TChartSeries* series) {
  Inherited::Create(series);
  InitVisible(false);
}

void TMarksCallout::Assign(TPersistent* source) {
  CopyPublished(this, source);
  Inherited::Assign(source);
}

void TMarksCallout::Apply(TSeriesMarkPosition& position) const {
  position.TopLeft.Y -= Space();
  position.ArrowEnd.Y -= Space();
  position.ArrowStart.Y -= Distance();
}
