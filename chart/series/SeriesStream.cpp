// A series in a stored form.

#include <algorithm>

#include "Guards.h"
#include "StoredList.h"
#include "TCustomAxisPanel.h"
#include "TSeriesMarks.h"
#include "TStream.h"
#include "TTeeFunction.h"

namespace {

// Of the points: what is written of each.
enum PointFlag : std::uint8_t { kPositions = 1, kColors = 2, kLabels = 4, kMarks = 8 };

constexpr std::size_t kLongestLabel = 255;

int ReadLength(TStream& stream) {
  return InReach(stream.ReadValue<std::int32_t>());
}

TPoint ReadPoint(TStream& stream) {
  const int x = ReadLength(stream);
  return {x, ReadLength(stream)};
}

void WritePoint(TStream& stream, TPoint point) {
  stream.WriteValue<std::int32_t>(point.X);
  stream.WriteValue<std::int32_t>(point.Y);
}

TSeriesMarkPosition ReadMark(TStream& stream) {
  TSeriesMarkPosition mark;
  mark.ArrowStart = ReadPoint(stream);
  mark.ArrowFixed = stream.ReadValue<std::uint8_t>() != 0;
  mark.ArrowEnd = ReadPoint(stream);
  mark.CustomPosition = stream.ReadValue<std::uint8_t>() != 0;
  mark.Height = ReadLength(stream);
  mark.TopLeft = ReadPoint(stream);
  mark.Width = ReadLength(stream);
  return mark;
}

void WriteMark(TStream& stream, const TSeriesMarkPosition& mark) {
  WritePoint(stream, mark.ArrowStart);
  stream.WriteValue<std::uint8_t>(mark.ArrowFixed);
  WritePoint(stream, mark.ArrowEnd);
  stream.WriteValue<std::uint8_t>(mark.CustomPosition);
  stream.WriteValue<std::int32_t>(mark.Height);
  WritePoint(stream, mark.TopLeft);
  stream.WriteValue<std::int32_t>(mark.Width);
}

}  // namespace

void TChartSeries::DefineProperties(TFiler* filer) {
  Inherited::DefineProperties(filer);
  std::vector<std::string> sources;
  for (const TComponent* source : dataSources_) sources.push_back(source->Name());
  const auto take = [this](const std::vector<std::string>& names) { pendingSources_ = names; };
  DefineList(filer, "DataSources", sources, take, sources.size() > 1);
  // A reader chooses among the colours that the others leave, which are no longer the same when one
  // has been given its own.
  const auto hasOwnColor = [](const TChartSeries* series) { return !series->HasAutomaticColor(); };
  filer->DefineProperty(
      "AutomaticColor",
      [this](TReader& reader) { automaticColor_ = static_cast<TColor>(reader.ReadInteger()); },
      [this](TWriter& writer) { writer.WriteInteger(automaticColor_); },
      HasAutomaticColor() && ParentChart() &&
          std::ranges::any_of(ParentChart()->SeriesList(), hasOwnColor));
  const auto defineAxis = [&](std::string_view name, TChartAxis* axis,
                              void (TChartSeries::*set)(TChartAxis*)) {
    filer->DefineProperty(
        name,
        [this, set](TReader& reader) {
          const std::int64_t index = reader.ReadInteger();
          if (ParentChart() && index >= 0 && index < ParentChart()->CustomAxes()->Count())
            (this->*set)(ParentChart()->CustomAxes()->Item(static_cast<int>(index)));
        },
        [axis](TWriter& writer) { writer.WriteInteger(axis->Index()); },
        axis && axis->IsCustom() && axis->ParentChart() == ParentChart());
  };
  defineAxis("CustomHorizAxis", customHorizAxis_.Get(), &TChartSeries::SetCustomHorizAxis);
  defineAxis("CustomVertAxis", customVertAxis_.Get(), &TChartSeries::SetCustomVertAxis);
  filer->DefineBinaryProperty(
      "Data", [this](TStream& stream) { ReadPoints(stream); },
      [this](TStream& stream) { WritePoints(stream); }, hasManualData_);
}

void TChartSeries::GetChildren(ChildWriter& write, TComponent* root) {
  Inherited::GetChildren(write, root);
  if (function_) write.Child(function_);
}

void TChartSeries::Loaded() {
  Inherited::Loaded();
  for (const std::string& name : std::exchange(pendingSources_, {}))
    if (TComponent* source = Owner() ? Owner()->FindComponent(name) : nullptr) {
      AddDataSource(source);
      // One that has found the series by itself stands in the stored order, too.
      if (std::erase(dataSources_, source)) dataSources_.push_back(source);
    }
  CheckDataSource();
}

void TChartSeries::WritePoints(TStream& stream) {
  const int count = PointCount();
  const TChartValueList& positions = *NotMandatoryList();
  const bool isSequence = [&] {
    for (int i = 0; i < count; ++i)
      if (positions[i] != i) return false;
    return true;
  }();
  std::uint8_t flags = isSequence ? 0 : kPositions;
  const auto hasOwnColor = [this](TColor color) {
    return color != clDefault && color != SeriesColor();
  };
  if (std::any_of(colors_.begin(), colors_.end(), hasOwnColor)) flags |= kColors;
  if (!labels_.IsEmpty()) flags |= kLabels;
  if (marks_->HasCustomPositions()) flags |= kMarks;
  stream.WriteValue(flags);
  stream.WriteValue<std::int32_t>(count);
  for (int i = 0; i < count; ++i) {
    if (flags & kPositions) stream.WriteValue(positions[i]);
    stream.WriteValue((*MandatoryList())[i]);
    if (flags & kColors) stream.WriteValue<std::int32_t>(colors_[static_cast<std::size_t>(i)]);
    if (flags & kLabels) {
      const std::string label = labels_.Get(i).substr(0, kLongestLabel);
      stream.WriteValue(static_cast<std::uint8_t>(label.size()));
      stream.WriteBuffer(label.data(), static_cast<std::int64_t>(label.size()));
    }
    for (std::size_t list = 2; list < lists_.size(); ++list)
      stream.WriteValue(lists_[list]->ValueAt(i));
    if (flags & kMarks) {
      const TSeriesMarkPosition* mark = marks_->Position(i);
      WriteMark(stream, mark ? *mark : TSeriesMarkPosition());
    }
  }
}

void TChartSeries::ReadPoints(TStream& stream) {
  const MessageScope scope;
  // Swapped ones stay so, and each keeps its mark.
  const TChartListOrder order = xValues_->Order();
  const ScopeExit ordered([&] { xValues_->SetOrder(order); });
  xValues_->SetOrder(loNone);
  Update([&] {
    Clear();
    const auto flags = stream.ReadValue<std::uint8_t>();
    const auto count = stream.ReadValue<std::int32_t>();
    for (int i = 0; i < count; ++i) {
      double x = flags & kPositions ? stream.ReadValue<double>() : i;
      double y = stream.ReadValue<double>();
      if (!mainIsY_) std::swap(x, y);
      const TColor color = flags & kColors ? stream.ReadValue<std::int32_t>() : clDefault;
      const std::string label =
          flags & kLabels ? stream.ReadBytes(stream.ReadValue<std::uint8_t>()) : std::string();
      for (std::size_t list = 2; list < lists_.size(); ++list)
        lists_[list]->PendingValue = stream.ReadValue<double>();
      const int index = AddXY(x, y, label, color);
      if (!(flags & kMarks)) continue;
      const TSeriesMarkPosition mark = ReadMark(stream);
      if (mark.CustomPosition && index >= 0) marks_->SetPosition(index, mark);
    }
  });
  hasManualData_ = true;
}
