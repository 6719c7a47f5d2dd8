#include "TChartPen.h"

#include "Guards.h"
#include "Published.h"

std::span<const Published> TChartPen::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Color).Names(kColorNames).Stored<&TChartPen::IsColorStored>(),
      PROPERTY(EndStyle).Stored<&TChartPen::IsEndStyleStored>(),
      PROPERTY(JoinStyle).Default(jsRound),
      PROPERTY(SmallDots).Default(false),
      PROPERTY(Style).Stored<&TChartPen::IsStyleStored>(),
      PROPERTY(Visible).Stored<&TChartPen::IsVisibleStored>(),
  };
  return items;
}

void TChartPen::Assign(TPersistent* source) {
  const auto* pen = Cast<TChartPen>(source);
  const bool changes = pen && look_ != pen->look_;
  if (changes) look_ = pen->look_;
  const unsigned version = Version();
  Inherited::Assign(source);
  if (changes && Version() == version) Changed();
}

void TChartPen::InitColor(TColor value) {
  const ScopedValue silent(OnChange, TNotifyEvent());
  defaultColor_ = value;
  SetColor(value);
}

void TChartPen::InitStyle(TPenStyle value) {
  const ScopedValue silent(OnChange, TNotifyEvent());
  defaultStyle_ = value;
  SetStyle(value);
}

void TChartHiddenPen::Create(TNotifyEvent onChange) {
  Inherited::Create(onChange);
  InitVisible(false);
}

void TDarkGrayPen::Create(TNotifyEvent onChange) {
  Inherited::Create(onChange);
  InitColor(clGray);
}

void TDottedGrayPen::Create(TNotifyEvent onChange) {
  Inherited::Create(onChange);
  InitStyle(psDot);
}

void TWhitePen::Create(TNotifyEvent onChange) {
  Inherited::Create(onChange);
  InitColor(clWhite);
}
