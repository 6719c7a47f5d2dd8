#pragma once

#include <string_view>
#include <vector>

#include "Exception.h"

EXCEPTION(ChartException, Exception);
EXCEPTION(AxisException, ChartException);
EXCEPTION(LegendException, ChartException);

// In texts of legends and marks.
constexpr char LegendColumnSeparator = 6;
constexpr char LegendLineSeparator = 13;
// Programs may end lines by "\n" and "\r\n", too. An empty text has none.
std::vector<std::string_view> LinesOf(std::string_view text);

constexpr char kDefaultValueFormat[] = "#,##0.###";
// In this format; with the default one, as many decimals as it takes to tell values apart that lie
// within `range`, or to say the value at all when that is 0.
std::string ChartValueText(const std::string& format, double value, double range);
constexpr char kDefaultPercentFormat[] = "##0.## %";
constexpr char kPercentOf[] = "%s of %s";
constexpr char kPercentOfInTwoLines[] = "%s\rof %s";
constexpr char kSeriesName[] = "Series";
constexpr char kNormalStyle[] = "Normal";

constexpr char kValueIndexOutOfBounds[] = "Series Delete: ValueIndex %d out of bounds (0 to %d).";
constexpr char kNoParentChart[] = "No ParentChart to validate DataSource";
constexpr char kNoValidDataSource[] = "No valid DataSource: %s";
constexpr char kSampleValuesNeeded[] = "FillSampleValues NumValues must be > 0";
constexpr char kChart3DPercentRange[] = "3D effect percent must be between %d and %d";
constexpr char kMaxPointsPerPageRange[] = "MaxPointsPerPage must be >= 0";
constexpr char kCircularSeries[] = "Circular Series dependences are not allowed";
constexpr char kPointerSizeRange[] = "Pointer size must be greater than zero";
constexpr char kAxisMinimumRange[] = "Axis Minimum Value must be <= Maximum";
constexpr char kAxisMaximumRange[] = "Axis Maximum Value must be >= Minimum";
constexpr char kAxisIncrementRange[] = "Axis increment must be >= 0";
constexpr char kLogarithmicBaseRange[] = "Axis Logarithmic Base should be <> 1 and > 0";
constexpr char kDateTimeLogarithmic[] = "DateTime Axis cannot be Logarithmic";
constexpr char kLogarithmicRange[] = "Logarithmic Axis Min and Max values should be >= 0";
constexpr char kLabelsSeparationRange[] = "Labels Separation % must be greater than 0";
constexpr char kFunctionPeriodRange[] = "Function Period should be >= 0";
constexpr char kLegendFirstValueRange[] = "First Legend Value must be > 0";
