#include "AxisScale.h"

#include <algorithm>
#include <cmath>

#include "Numbers.h"

namespace {

constexpr double kFarthestPixel = 1 << 29;
constexpr double kFarthestPosition = 1e15;  // whole numbers are exact up to there
constexpr double kLargestValue = 8e307;     // two of them still have a difference

double Bounded(double value) {
  return std::isnan(value) ? 0 : std::clamp(value, -kLargestValue, kLargestValue);
}

double Reachable(double position) {
  return std::isnan(position) ? 0 : std::clamp(position, -kFarthestPosition, kFarthestPosition);
}

double Whole(double position) {
  return std::nearbyint(Reachable(position));
}

double LogarithmOrZero(double value) {
  return value > 0 ? std::log(value) : 0;
}

}  // namespace

void AxisScale::Recalculate() {
  Minimum = Bounded(Minimum);
  Maximum = Bounded(Maximum);
  Range = Maximum - Minimum;
  PixelsPerUnit = Range == 0 ? 0 : Length() / Range;
  if (!std::isfinite(PixelsPerUnit)) Range = PixelsPerUnit = 0;  // too short to divide by
  LogMinimum = Logarithmic ? LogarithmOrZero(Minimum) : 0;
  LogMaximum = Logarithmic ? LogarithmOrZero(Maximum) : 0;
  PixelsPerLogUnit = LogRange() == 0 ? 0 : Length() / LogRange();
}

void AxisScale::SetRange(double minimum, double maximum) {
  Minimum = minimum;
  Maximum = maximum;
  Recalculate();
}

void AxisScale::SetPixels(int start, int end) {
  StartPixel = start;
  EndPixel = end;
  Recalculate();
}

int AxisScale::ValueToPixel(double value) const {
  return Round(std::clamp(ValueToPosition(value), -kFarthestPixel, kFarthestPixel));
}

double AxisScale::ValueToPosition(double value) const {
  return PositionOf(value, Whole);
}

double AxisScale::ValueToExactPosition(double value) const {
  return PositionOf(value, Reachable);
}

// The distance is rounded, not the sum: an axis of whole steps has whole steps of pixels.
template <class Round>
double AxisScale::PositionOf(double value, Round round) const {
  if (Range == 0) return CenterPixel();
  if (IsDepth) return round((Inverted ? Maximum - value : value - Minimum) * PixelsPerUnit);
  if (!Logarithmic) {
    const double distance = round((value - Minimum) * PixelsPerUnit);
    return CountsFromStart() ? StartPixel + distance : EndPixel - distance;
  }
  if (LogRange() == 0) return CenterPixel();
  if (value <= 0) return LowEndPixel();
  const double logarithm = std::log(value);
  const double distance =
      round(PixelsPerLogUnit * (Inverted ? LogMaximum - logarithm : logarithm - LogMinimum));
  return Horizontal ? StartPixel + distance : EndPixel - distance;
}

double AxisScale::PixelToValue(int pixel) const {
  // The ends are exact, whatever the arithmetic in between.
  if (Length() != 0 && pixel == StartPixel) return CountsFromStart() ? Minimum : Maximum;
  if (Length() != 0 && pixel == EndPixel) return CountsFromStart() ? Maximum : Minimum;
  if (Logarithmic) return LogarithmicValue(pixel);
  if (Length() < 1) return 0;
  const double distance = (Inverted ? EndPixel - pixel : pixel - StartPixel) * (Range / Length());
  return Horizontal ? Minimum + distance : Maximum - distance;
}

double AxisScale::LogarithmicValue(int pixel) const {
  if (LogRange() == 0 || Length() == 0) return Minimum;
  const double distance =
      (Inverted ? EndPixel - pixel : pixel - StartPixel) * LogRange() / Length();
  return std::exp(Horizontal ? LogMinimum + distance : LogMaximum - distance);
}
