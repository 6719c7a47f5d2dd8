// What marks and the legend say of a series and its points.

#include <algorithm>
#include <cmath>

#include "ChartStrings.h"
#include "DateText.h"
#include "Format.h"
#include "Numbers.h"
#include "TCustomAxisPanel.h"
#include "TSeriesMarks.h"
#include "Text.h"

namespace {

constexpr char kColumn[] = {LegendColumnSeparator, 0};

double Percentage(double value, double total) {
  return total == 0 ? 100 : value * 100 / total;
}

}  // namespace

std::string TChartSeries::TitleOrName() const {
  const std::string title = ReplaceText(Title(), kColumn, " ");
  if (!Trim(title).empty()) return title;
  return Name().empty() ? kSeriesName + IntToStr(SeriesIndex() + 1) : Name();
}

std::string TChartSeries::ValueText(double value) const {
  return ChartValueText(valueFormat_, value,
                        std::min(MandatoryList()->ValueRange(), std::abs(value)));
}

std::string TChartSeries::PointValueText(int index) const {
  const double value = MarkSourceValue(index);
  if (!MandatoryList()->DateTime()) return ValueText(value);
  // A time alone has no day.
  return std::abs(value) < 1 ? TimeToStr(value) : DateTimeToStr(value);
}

std::string TChartSeries::XText(int index) const {
  const double x = xValues_->ValueAt(index);
  return GetHorizAxis() ? GetHorizAxis()->LabelText(x) : ValueText(x);
}

std::string TChartSeries::MarkText(int index) {
  std::string text;
  if (TMarksItem* item = marks_->ExistingItem(index); item && item->HasText()) {
    for (int i = 0; i < item->Text()->Count(); ++i) {
      if (i > 0) text += LegendLineSeparator;
      text += item->Text()->Get(i);
    }
  } else {
    text = TextByStyle(index);
  }
  OnGetMarkText(this, index, text);
  return text;
}

std::string TChartSeries::TextByStyle(int index) {
  const bool isMultiLine = marks_->MultiLine();
  const std::string separator(1, isMultiLine ? LegendLineSeparator : ' ');
  const double total = MandatoryList()->TotalOfAbsolutes();
  const std::string value = PointValueText(index);
  const std::string label = PointLabel(index).empty() ? value : PointLabel(index);
  const auto percent = [&] {
    return FormatFloat(percentFormat_, Percentage(std::abs(MarkSourceValue(index)), total));
  };
  const auto percentOfTotal = [&] {
    return Format(isMultiLine ? kPercentOfInTwoLines : kPercentOf, percent(), ValueText(total));
  };
  switch (marks_->Style()) {
    case smsValue:
      return value;
    case smsPercent:
      return percent();
    case smsLabel:
      return label;
    case smsLabelPercent:
      return label + separator + percent();
    case smsLabelValue:
      return label + separator + value;
    case smsLegend: {
      const std::string text = ParentChart() ? ParentChart()->SeriesLegendText(this, index) : "";
      return isMultiLine ? text : ReplaceText(text, kColumn, " ");
    }
    case smsPercentTotal:
      return percentOfTotal();
    case smsLabelPercentTotal:
      return label + separator + percentOfTotal();
    case smsXValue:
      return XText(index);
    case smsXY:
      return XText(index) + separator + value;
    case smsSeriesTitle:
      return TitleOrName();
    case smsPointIndex:
      return IntToStr(index);
    case smsPercentRelative: {
      const double first = MarkNumber(0);
      const double part = index == 0 ? 100 : first == 0 ? 0 : MarkNumber(index) * 100 / first;
      return FormatFloat(percentFormat_, part);
    }
    case smsLabelPercentValue:
      return label + separator + percent() + separator + value;
  }
  return "";
}

std::string TChartSeries::LegendText(int row, TLegendTextStyle style) {
  const int index = LegendRowToPoint(row);
  if (index < 0 || index >= PointCount()) return "";
  const std::string& label = PointLabel(index);
  const double number = MarkSourceValue(index);
  const auto value = [&] { return PointValueText(index); };
  const auto percent = [&] {
    return FormatFloat(percentFormat_, Percentage(number, MandatoryList()->TotalOfAbsolutes()));
  };
  // Two columns of the legend, or one when there is no label.
  const auto beforeLabel = [&](const std::string& text) {
    return label.empty() ? text : text + LegendColumnSeparator + label;
  };
  const auto afterLabel = [&](const std::string& text) {
    return label.empty() ? text : label + LegendColumnSeparator + text;
  };
  switch (style) {
    case ltsPlain:
      return label;
    case ltsLeftValue:
      return beforeLabel(value());
    case ltsRightValue:
      return afterLabel(value());
    case ltsLeftPercent:
      return beforeLabel(percent());
    case ltsRightPercent:
      return afterLabel(percent());
    case ltsXValue:
      return XText(index);
    case ltsValue:
      return value();
    case ltsPercent:
      return percent();
    case ltsXAndValue:
      return XText(index) + LegendColumnSeparator + value();
    case ltsXAndPercent:
      return XText(index) + LegendColumnSeparator + percent();
    case ltsXAndText:
      return beforeLabel(XText(index));
  }
  return "";
}
