#pragma once

// Where the values of an axis lie on the screen. Set the fields above the line, then Recalculate.
struct AxisScale {
  double Minimum = 0;
  double Maximum = 0;
  int StartPixel = 0;  // left or top
  int EndPixel = 0;
  bool Horizontal = false;
  bool Inverted = false;
  bool Logarithmic = false;
  bool IsDepth = false;  // depths count from 0
  // --------
  double Range = 0;
  double PixelsPerUnit = 0;
  double LogMinimum = 0;
  double LogMaximum = 0;
  double PixelsPerLogUnit = 0;

  void Recalculate();
  void SetRange(double minimum, double maximum);
  void SetPixels(int start, int end);

  int Length() const { return EndPixel - StartPixel; }
  // Values grow from the left or top.
  bool CountsFromStart() const { return Horizontal != Inverted; }
  int LowEndPixel() const { return CountsFromStart() ? StartPixel : EndPixel; }
  int CenterPixel() const { return (StartPixel + EndPixel) / 2; }
  double LogRange() const { return LogMaximum - LogMinimum; }
  bool Contains(double value) const { return value >= Minimum && value <= Maximum; }

  // Far outside the screen it ends where differences still fit.
  int ValueToPixel(double value) const;
  // The same whole number without that end, for lines that come from there.
  double ValueToPosition(double value) const;
  // Between the pixels, for curves.
  double ValueToExactPosition(double value) const;
  double PixelToValue(int pixel) const;

 private:
  template <class Round>
  double PositionOf(double value, Round round) const;
  double LogarithmicValue(int pixel) const;
};
