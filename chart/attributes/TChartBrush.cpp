#include "TChartBrush.h"

#include "Guards.h"
#include "Published.h"

std::span<const Published> TChartBrush::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(BackColor).Names(kColorNames).Default(clDefault),
      PROPERTY(Color).Names(kColorNames).Stored<&TChartBrush::IsColorStored>(),
      PROPERTY(Gradient).Stored<&TChartBrush::IsGradientStored>(),
      PROPERTY(Image).Stored<&TChartBrush::HasImage>(),
      PROPERTY(Style).Stored<&TChartBrush::IsStyleStored>(),
  };
  return items;
}

void TChartBrush::Create(TNotifyEvent onChange) {
  InitColor(clDefault);
  OnChange = onChange;
}

void TChartBrush::Destroy() {
  gradient_.Free();
  image_.Free();
}

void TChartBrush::Assign(TPersistent* source) {
  const unsigned version = Version();
  {
    const ScopedValue once(OnChange, TNotifyEvent());
    Inherited::Assign(source);
    if (const auto* brush = Cast<TChartBrush>(source)) {
      SetBackColor(brush->backColor_);
      SetGradient(brush->gradient_.Existing());
      SetImage(brush->image_.Existing());
    }
  }
  if (Version() != version) OnChange(this);
}

void TChartBrush::SetBackColor(TColor value) {
  if (Store(backColor_, value)) Changed();
}

TTeeGradient* TChartBrush::Gradient() {
  if (!gradient_) InitGradient(gradient_.Get(OnPartChange()));
  return gradient_.Existing();
}

void TChartBrush::SetGradient(TTeeGradient* value) {
  if (value)
    Gradient()->Assign(value);
  else if (gradient_.Free())
    Changed();
}

TTeePicture* TChartBrush::Image() {
  return image_.Get(OnPartChange());
}

void TChartBrush::SetImage(TTeePicture* value) {
  if (image_.Assign(value, OnPartChange())) Changed();
}

void TChartBrush::InitColor(TColor value) {
  const ScopedValue silent(OnChange, TNotifyEvent());
  defaultColor_ = value;
  SetColor(value);
}

void TChartBrush::InitStyle(TBrushStyle value) {
  const ScopedValue silent(OnChange, TNotifyEvent());
  defaultStyle_ = value;
  SetStyle(value);
}
