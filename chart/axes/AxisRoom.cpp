// The room that an axis takes beside the plot area, and where its parts lie in it.

#include <algorithm>
#include <cmath>
#include <numbers>

#include "AxisLabels.h"
#include "ChartStrings.h"
#include "DateText.h"
#include "Numbers.h"
#include "TCustomAxisPanel.h"
#include "Text.h"

namespace {

constexpr char kSeparator[] = {LegendLineSeparator, 0};

// How far a turned text reaches on the screen, to the side or down.
int Reach(TSize text, int angle, bool isDown) {
  const double radians = angle * std::numbers::pi / 180;
  const double along = std::abs(isDown ? std::sin(radians) : std::cos(radians));
  const double across = std::abs(isDown ? std::cos(radians) : std::sin(radians));
  return Round(along * text.cx + across * text.cy);
}

// A diary's values, none of which has a time.
bool HasOnlyDays(const TCustomAxisPanel* chart, const TChartAxis* axis) {
  bool hasDays = false;
  for (const TChartSeries* series : chart->SeriesList()) {
    const TChartValueList* values = series->AxisValueList(axis);
    if (!values || !chart->CountsForAxis(series, axis)) continue;
    for (int i = 0; i < values->Count(); ++i) {
      if (values->ValueAt(i) != std::floor(values->ValueAt(i))) return false;
      hasDays |= values->ValueAt(i) > 1;  // 0 and 1: a day from 0:00 to 24:00
    }
  }
  return hasDays;
}

}  // namespace

std::string TChartAxis::ValueText(double value) const {
  const bool isDate = IsDateTime() && value >= MinDateTime && value <= MaxDateTime;
  if (!isDate) return ChartValueText(valuesFormat_, value, Logarithmic() ? 0 : scale_.Range);
  if (!dateTimeFormat_.empty()) return FormatDateTime(dateTimeFormat_, value);
  constexpr double kMinute = 1.0 / (24 * 60);
  // The room for symbols at its ends doesn't make a day longer.
  const double range = std::abs(range_.maximum - range_.minimum);
  // The first entries of a diary lie no further apart than the hours of a day.
  const bool isDiary = Automatic() && (range == 0 || range == 1) && HasOnlyDays(chart_, this);
  return FormatDateTime(isDiary || range > 1 + kMinute ? "ddddd"
                        : range > 10 * kMinute         ? "t"
                                                       : "tt",
                        value);
}

std::string TChartAxis::LabelText(double value) {
  std::string text = ValueText(value);
  chart_->OnGetAxisLabel(this, nullptr, -1, text);
  chart_->StopIfDying();
  return labelsMultiLine_ ? ReplaceText(text, " ", kSeparator) : text;
}

TAxisLabelStyle TChartAxis::ChooseLabelStyle() const {
  TAxisLabelStyle style = talNone;
  for (const TChartSeries* series : chart_->SeriesList()) {
    if (!series->Active() || !series->BoundToAxis(this)) continue;
    style = talValue;
    if (series->MainIsY() == Horizontal() && !series->Labels().IsEmpty()) return talText;
  }
  return style;
}

TAxisLabelStyle TChartDepthAxis::ChooseLabelStyle() const {
  // Series with depths of their own.
  for (TChartSeries* series : ParentChart()->SeriesList())
    if (series->Active() && series->HighestZ() != series->LowestZ()) return talValue;
  return talText;
}

TSize TChartAxis::LabelExtent(const std::string& text) const {
  return chart_->TextExtent(text, items_->Format()->TextFormat() == ttfHtml);
}

TSize TChartAxis::LargestLabel() {
  TTeeCanvas3D* canvas = chart_->DrawSurface();
  TSize largest{0, canvas->FontHeight()};
  for (const AxisLabel& label : LabelsOf(*this).labels) {
    if (label.format != items_->Format()) canvas->AssignFont(label.format->Font());
    const TSize size = chart_->TextExtent(label.text, label.format->TextFormat() == ttfHtml);
    largest = {std::max(largest.cx, size.cx), std::max(largest.cy, size.cy)};
  }
  largest.cx += canvas->TextWidth(" ");
  return largest;
}

int TChartAxis::LabelsRoom() {
  if (labelsSize_ != 0) return labelsSize_;
  chart_->DrawSurface()->AssignFont(LabelsFont());
  const int room = Reach(LargestLabel(), labelsAngle_, Horizontal());
  return labelsAlternate_ ? 2 * room : room;
}

int TChartAxis::TicksRoom() const {
  constexpr int kGap = 3;  // the ticks begin and end beside something, also without a line
  int room = axisPen_->Visible() ? axisPen_->Width() + 1 : 0;
  if (ticks_->Visible()) room = std::max(room, kGap) + tickLength_;
  return minorTicks_->Visible() ? std::max(room, minorTickLength_) : room;
}

int TChartAxis::TitleRoom() {
  if (titleSize_ != 0) return titleSize_;
  const TChartAxisTitle* title = Title();
  chart_->DrawSurface()->AssignFont(title->Font());
  const TSize size = chart_->TextExtent(title->Caption(), title->TextFormat() == ttfHtml);
  return Reach(size, title->Angle(), Horizontal());
}

void TChartAxis::PlaceLine(const TRect& plotRect) {
  const int length = Horizontal() ? plotRect.Height() : plotRect.Width();
  const double inside =
      positionUnits_ == muPixels ? positionPercent_ : positionPercent_ * length / 100;
  const int edge = Horizontal() ? (otherSide_ ? plotRect.Top : plotRect.Bottom)
                                : (otherSide_ ? plotRect.Right : plotRect.Left);
  axisLinePos_ = edge - Outward(Round(inside));
}

void TChartAxis::PlaceParts(const TRect& plotRect) {
  PlaceLine(plotRect);
  labelsPos_ = axisLinePos_ + Outward(TicksRoom() + chart_->WallSizeForAxis(this));
  titlePos_ = labelsPos_ + (Labels() ? Outward(LabelsRoom()) : 0);
}

void TChartAxis::ReserveRoom(TRect& rect) {
  int& edge =
      Horizontal() ? (otherSide_ ? rect.Top : rect.Bottom) : (otherSide_ ? rect.Right : rect.Left);
  if (HasTitle()) edge -= Outward(TitleRoom());
  if (Labels()) edge -= Outward(LabelsRoom());
  edge -= Outward(std::max(0, TicksRoom() + chart_->WallSizeForAxis(this)));
}
