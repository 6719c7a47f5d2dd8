#include "AxisParts.h"

#include "Published.h"
#include "TReader.h"
#include "TWriter.h"

std::span<const Published> TChartAxisPen::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(LineMode).Default(lmLine),
      PROPERTY(Width).Default(2),
  };
  return items;
}

void TChartAxisPen::Create(TNotifyEvent onChange) {
  Inherited::Create(nullptr);
  SetWidth(2);
  OnChange = onChange;
}

void TChartAxisPen::Assign(TPersistent* source) {
  if (const auto* pen = Cast<TChartAxisPen>(source)) SetLineMode(pen->lineMode_);
  Inherited::Assign(source);
}

std::span<const Published> TAxisGridPen::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(DrawEvery).Default(1),
      PROPERTY(ZPosition).Stored<&TAxisGridPen::IsZPositionStored>(),
  };
  return items;
}

void TAxisGridPen::Assign(TPersistent* source) {
  if (const auto* pen = Cast<TAxisGridPen>(source)) {
    centered_ = pen->centered_;
    drawEvery_ = pen->drawEvery_;
    zPosition_ = pen->zPosition_;
    defaultZ_ = pen->defaultZ_;
    Changed();
  }
  Inherited::Assign(source);
}

void TAxisGridPen::DefineProperties(TFiler* filer) {
  Inherited::DefineProperties(filer);
  // A 0 would not be stored by itself.
  filer->DefineProperty(
      "ZZero",
      [this](TReader& reader) {
        if (reader.ReadBoolean()) SetZPosition(0);
      },
      [](TWriter& writer) { writer.WriteBoolean(true); }, defaultZ_ != 0 && zPosition_ == 0);
}

std::span<const Published> TChartAxisTitle::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Angle).Stored<&TChartAxisTitle::IsAngleStored>().NoDefault(),
      PROPERTY(Caption),
      PROPERTY(Bevel).Default(bvNone),
      PROPERTY(BevelWidth).Default(2),
      PROPERTY(Brush),
      PROPERTY(Color).Names(kColorNames).Stored<&TChartAxisTitle::IsColorStored>(),
      PROPERTY(Emboss).Stored<&TChartAxisTitle::HasEmboss>(),
      PROPERTY(Font),
      PROPERTY(Gradient).NotStored(),
      PROPERTY(Pen),
      PROPERTY(Picture).Stored<&TChartAxisTitle::IsPictureStored>(),
      PROPERTY(RoundSize).Default(16),
      PROPERTY(Shadow).Stored<&TChartAxisTitle::HasShadow>(),
      PROPERTY(ShapeStyle).Stored<&TChartAxisTitle::IsShapeStyleStored>(),
      PROPERTY(Transparency).Default(0),
      PROPERTY(Transparent).Stored<&TChartAxisTitle::IsTransparentStored>(),
      PROPERTY(Visible).Default(true),
  };
  return items;
}

void TChartAxisTitle::Create(TCustomTeePanel* panel) {
  Inherited::Create(panel);
  SetTransparentDefault(true);
}

void TChartAxisTitle::Assign(TPersistent* source) {
  if (const auto* title = Cast<TChartAxisTitle>(source)) {
    SetAngle(title->angle_);
    SetCaption(title->caption_);
  }
  Inherited::Assign(source);
}
