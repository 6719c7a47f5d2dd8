#include "TCustomChartSeries.h"

#include "Published.h"
#include "TChartSeries.h"
#include "TCustomAxisPanel.h"
#include "TReader.h"
#include "TWriter.h"

std::span<const Published> TCustomChartSeries::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(ShowInLegend).Default(true),
      PROPERTY(Title),
  };
  return items;
}

void TCustomChartSeries::Assign(TPersistent* source) {
  if (auto* other = Cast<TCustomChartSeries>(source)) {
    SetLegendTitle(other->legendTitle_);
    SetShowInLegend(other->showInLegend_);
    SetTitle(other->title_);
    identifier_ = other->identifier_;
    style_ = other->style_;
  }
  Inherited::Assign(source);
}

void TCustomChartSeries::DefineProperties(TFiler* filer) {
  Inherited::DefineProperties(filer);
  filer->DefineProperty(
      "Identifier", [this](TReader& reader) { identifier_ = reader.ReadString(); },
      [this](TWriter& writer) { writer.WriteString(identifier_); }, !identifier_.empty());
  constexpr std::uint64_t kStored = 0x3F;
  filer->DefineProperty(
      "Style",
      [this](TReader& reader) {
        style_ = Set<TFollowedChange>::FromBits(static_cast<std::uint64_t>(reader.ReadInteger()));
      },
      [this](TWriter& writer) {
        writer.WriteInteger(static_cast<std::int64_t>(style_.Bits() & kStored));
      },
      (style_.Bits() & kStored) != 0);
}

void TCustomChartSeries::SetTitle(const std::string& value) {
  if (Change(title_, value) && ParentChart())
    ParentChart()->BroadcastSeriesEvent(SeriesEvent::TitleChanged, this);
}

void TCustomChartSeries::SetActive(bool value) {
  if (Change(active_, value) && ParentChart())
    ParentChart()->BroadcastSeriesEvent(SeriesEvent::ActiveChanged, this);
}

int TCustomChartSeries::SeriesIndex() const {
  return ParentChart() ? ParentChart()->IndexOfSeries(this) : -1;
}

bool TCustomChartSeries::IsSameKind(const TCustomChartSeries* other) const {
  return other->ClassType().InheritsFrom(ClassType()) ||
         ClassType().InheritsFrom(other->ClassType());
}
