#include "TChartAxis.h"

#include "ChartStrings.h"
#include "Published.h"
#include "TCustomAxisPanel.h"

std::span<const Published> TChartAxis::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Automatic).Default(true),
      PROPERTY(AutomaticMaximum).Default(true),
      PROPERTY(AutomaticMinimum).Default(true),
      PROPERTY(Axis),
      PROPERTY(AxisValuesFormat).Stored<&TChartAxis::IsValuesFormatStored>().NoDefault(),
      PROPERTY(DateTimeFormat),
      PROPERTY(ExactDateTime).Default(true),
      PROPERTY(Grid),
      PROPERTY(GridCentered).Default(false),
      PROPERTY(Increment),
      PROPERTY(Inverted).Default(false),
      PROPERTY(Horizontal).Stored<&TChartAxis::IsCustom>(),
      PROPERTY(OtherSide).Stored<&TChartAxis::IsCustom>(),
      PROPERTY(Labels).Default(true),
      PROPERTY(LabelsAlign).Default(alDefault),
      PROPERTY(LabelsAlternate).Default(false),
      PROPERTY(LabelsAngle).Default(0),
      PROPERTY(LabelsBehind).Default(false),
      PROPERTY(LabelsExponent).Default(false),
      PROPERTY(LabelsFont),
      PROPERTY(LabelsGridIgnoresLabelSize).Default(false),
      PROPERTY(LabelsMultiLine).Default(false),
      PROPERTY(LabelsOnAxis).Default(true),
      PROPERTY(LabelsSeparation).Default(10),
      PROPERTY(LabelsSize).Default(0),
      PROPERTY(LabelStyle).Default(talAuto),
      PROPERTY(Logarithmic).Default(false),
      PROPERTY(LogarithmicBase).Stored<&TChartAxis::IsLogarithmicBaseStored>(),
      PROPERTY(Maximum).Stored<&TChartAxis::IsMaximumStored>(),
      PROPERTY(MaximumOffset).Default(0),
      PROPERTY(MaximumRound).Default(false),
      PROPERTY(Minimum).Stored<&TChartAxis::IsMinimumStored>(),
      PROPERTY(MinimumOffset).Default(0),
      PROPERTY(MinimumRound).Default(false),
      PROPERTY(MinorGrid),
      PROPERTY(MinorTickCount).Default(3),
      PROPERTY(MinorTickLength).Default(2),
      PROPERTY(MinorTicks),
      PROPERTY(StartPosition),
      PROPERTY(EndPosition).Stored<&TChartAxis::IsEndPositionStored>().NoDefault(),
      PROPERTY(PositionPercent),
      PROPERTY(PositionUnits).Default(muPercent),
      PROPERTY(RoundFirstLabel).Default(true),
      PROPERTY(TickInnerLength).Default(0),
      PROPERTY(TickLength).Default(4),
      PROPERTY(Ticks),
      PROPERTY(TicksInner),
      PROPERTY(TickOnLabelsOnly).Default(true),
      PROPERTY(Title).Stored<&TChartAxis::IsTitleStored>(),
      PROPERTY(TitleSize).Default(0),
      PROPERTY(UsePartnerAxis).Default(false),
      PROPERTY(Visible).Default(true),
      PROPERTY(ZPosition).Stored<&TChartAxis::IsZPositionStored>(),
      MEMBER(OnDrawLabel),
  };
  return items;
}

std::span<const Published> TChartDepthAxis::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(LabelsAsSeriesTitles).Default(true),
      PROPERTY(Visible).Default(false),
  };
  return items;
}

void TChartAxis::Create(TCollection* collection) {
  if (!collection) throw EInvalidOperation("An axis belongs to a chart");
  Inherited::Create(collection);
  Init(As<TCustomAxisPanel>(collection->GetOwner()));
}

void TChartAxis::CreateForPanel(TCustomAxisPanel* panel) {
  Inherited::Create(nullptr);
  Init(panel);
}

void TChartAxis::Init(TCustomAxisPanel* chart) {
  const auto changed = TNotifyEvent::Of<&TChartAxis::PartChanged>(this);
  chart_ = chart;
  valuesFormat_ = kDefaultValueFormat;
  items_ = New<TAxisItems>(chart);
  axisPen_ = New<TChartAxisPen>(changed);
  ticks_ = New<TTicks>(changed);
  ticksInner_ = New<TTicks>(changed);
  minorTicks_ = New<TTicks>(changed);
  grid_ = New<TAxisGridPen>(changed);
  minorGrid_ = New<TChartHiddenPen>(changed);
  chart->AxisCreated(this);
}

void TChartAxis::Destroy() {
  if (chart_) chart_->AxisDying(this);
  title_.Free();
  Free(minorGrid_);
  Free(grid_);
  Free(minorTicks_);
  Free(ticksInner_);
  Free(ticks_);
  Free(axisPen_);
  Free(items_);
}

void TChartAxis::Assign(TPersistent* source) {
  auto* other = Cast<TChartAxis>(source);
  if (!other) return Inherited::Assign(source);
  SetAxis(other->axisPen_);
  SetTicks(other->ticks_);
  SetTicksInner(other->ticksInner_);
  SetMinorTicks(other->minorTicks_);
  SetGrid(other->grid_);
  SetMinorGrid(other->minorGrid_);
  SetTitle(other->title_.Existing());
  items_->Assign(other->items_);
  static_cast<AxisSettings&>(*this) = *other;
  scale_.Horizontal = other->scale_.Horizontal;
  scale_.Inverted = other->scale_.Inverted;
  scale_.Logarithmic = other->scale_.Logarithmic;
  RequestRepaint();
}

void TChartAxis::RequestRepaint() {
  if (chart_) chart_->Invalidate();
}

void TChartAxis::StopIfDying() const {
  if (IsDying()) Abort();
  chart_->StopIfDying();
}

void TChartAxis::InitZPosition(double value) {
  zPosition_ = value;
  grid_->InitZPosition(value);
}

bool TChartAxis::IsZPositionStored() const {
  return !IsDepthAxis() && (otherSide_ ? zPosition_ != 100 : zPosition_ > 0.011);
}

bool TChartAxis::IsValuesFormatStored() const {
  return valuesFormat_ != kDefaultValueFormat;
}

TChartAxisTitle* TChartAxis::Title() {
  const bool isNew = !title_;
  TChartAxisTitle* title = title_.Get(chart_);
  const bool isUpright = !Horizontal() && !IsCustom() && !IsDepthAxis();
  if (isNew && isUpright) title->InitAngle(otherSide_ ? 270 : 90);
  return title;
}

void TChartAxis::SetTitle(TChartAxisTitle* value) {
  if (value)
    Title()->Assign(value);
  else
    title_.Free();
  RequestRepaint();
}

void TChartAxis::SetLabelsSeparation(int value) {
  if (value < 0) throw AxisException(kLabelsSeparationRange);
  Change(labelsSeparation_, InReach(value));
}

void TChartDepthAxis::Assign(TPersistent* source) {
  Inherited::Assign(source);
  if (auto* other = Cast<TChartDepthAxis>(source))
    labelsAsSeriesTitles_ = other->labelsAsSeriesTitles_;
}

void TChartDepthAxis::SetInverted(bool value) {
  Inherited::SetInverted(value);
  TCustomAxisPanel* chart = ParentChart();
  TChartDepthAxis* twin = this == chart->DepthAxis() ? chart->DepthTopAxis() : chart->DepthAxis();
  if (twin->Inverted() != value) twin->SetInverted(value);
}

void TChartDepthAxis::SetLabelsAsSeriesTitles(bool value) {
  if (Store(labelsAsSeriesTitles_, value)) RequestRepaint();
}
