#include <gtest/gtest.h>

#include <cmath>
#include <limits>

#include "AxisScale.h"
#include "LabelSteps.h"

namespace {

constexpr double kInfinity = std::numeric_limits<double>::infinity();

AxisScale Make(bool horizontal, bool inverted, bool logarithmic, double minimum, double maximum) {
  AxisScale scale;
  scale.Horizontal = horizontal;
  scale.Inverted = inverted;
  scale.Logarithmic = logarithmic;
  scale.SetPixels(100, 600);
  scale.SetRange(minimum, maximum);
  return scale;
}

}  // namespace

TEST(AxisScale, EndsLieWhereTheAxisRuns) {
  for (const bool logarithmic : {false, true})
    for (const bool horizontal : {false, true})
      for (const bool inverted : {false, true}) {
        const AxisScale scale = Make(horizontal, inverted, logarithmic, 1, 1000);
        const int low = horizontal != inverted ? 100 : 600;
        EXPECT_EQ(scale.ValueToPixel(1), low);
        EXPECT_EQ(scale.ValueToPixel(1000), 700 - low);
        EXPECT_EQ(scale.PixelToValue(low), 1);
        EXPECT_EQ(scale.PixelToValue(700 - low), 1000);
        for (int pixel = 100; pixel <= 600; pixel += 50)
          EXPECT_EQ(scale.ValueToPixel(scale.PixelToValue(pixel)), pixel);
      }
}

TEST(AxisScale, ValuesThatHaveNoLogarithmGoToTheLowEnd) {
  const AxisScale scale = Make(true, false, true, 0, 1000);
  EXPECT_EQ(scale.ValueToPixel(0), 100);
  EXPECT_EQ(scale.ValueToPixel(-5), 100);
}

TEST(AxisScale, AnyNumberHasAPixel) {
  const double values[] = {0,      1,         -1e-300,    5e-324,       1e308,
                           -1e308, kInfinity, -kInfinity, std::nan(""), 1e-12};
  for (const bool logarithmic : {false, true})
    for (double a : values)
      for (double b : values) {
        const AxisScale scale = Make(true, false, logarithmic, a, b);
        for (double value : values) {
          const int pixel = scale.ValueToPixel(value);
          EXPECT_LE(std::abs(pixel), 1 << 29);
          EXPECT_FALSE(std::isnan(scale.PixelToValue(pixel)));
        }
      }
}

TEST(LabelSteps, NiceStepsGoOnByTwoAndFive) {
  const double steps[][2] = {{0.03, 0.05}, {0.7, 1}, {1, 2},  {3, 5},         {7, 10},
                             {23, 50},     {0, 1},   {-4, 1}, {kInfinity, 1}, {std::nan(""), 1}};
  for (const auto& [step, next] : steps) EXPECT_DOUBLE_EQ(NiceStep(step), next) << step;
}

TEST(LabelSteps, StepsOfDatesAreFoundInTheirTable) {
  EXPECT_EQ(FindDateTimeStep(1.0), kDayStep);
  EXPECT_EQ(FindDateTimeStep(0.9), kNoDateStep);
  EXPECT_EQ(NextDateTimeStep(1), 2);
  EXPECT_EQ(NextDateTimeStep(200), 365);
}

TEST(LabelSteps, MonthsAndYearsAreStepsOfTheCalendar) {
  const TDateTime january = EncodeDate(2023, 1, 31) + 0.25;
  EXPECT_EQ(StepDate(january, true, true, kMonthStep, 30), EncodeDate(2023, 2, 28) + 0.25);
  EXPECT_EQ(StepDate(january, true, false, kThreeMonthStep, 90), EncodeDate(2022, 10, 31) + 0.25);
  EXPECT_EQ(StepDate(EncodeDate(2020, 1, 1), true, true, kYearStep, 365), EncodeDate(2021, 1, 1));
  EXPECT_EQ(StepDate(EncodeDate(2020, 1, 1), true, true, kYearStep, 4 * 365),
            EncodeDate(2024, 1, 1));
  EXPECT_EQ(StepDate(january, false, true, kMonthStep, 30), january + 30);
  EXPECT_EQ(RoundDate(kThreeMonthStep, EncodeDate(2023, 6, 9), 90), EncodeDate(2023, 4, 1));
  EXPECT_EQ(RoundDate(kYearStep, EncodeDate(2023, 6, 9), 4 * 365), EncodeDate(2020, 1, 1));

  TDateTime half = EncodeDate(2023, 1, 1);
  for (const int day : {15, 1, 15, 1}) {
    const TDateTime next = StepDate(half, true, true, kHalfMonthStep, 15);
    EXPECT_GT(next, half);
    EXPECT_EQ(DecodeDate(next).day, day);
    EXPECT_EQ(StepDate(next, true, false, kHalfMonthStep, 15), half);
    half = next;
  }
}

TEST(LabelSteps, DatesBeyondTheCalendarAreStepsOfDays) {
  for (double date : {-1e9, 1e9, 1e300})
    EXPECT_EQ(StepDate(date, true, true, kMonthStep, 30), date + 30);
}
