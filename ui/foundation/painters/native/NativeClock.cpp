#include <cmath>
#include <numbers>

#include "TcxWinXPLookAndFeelPainter.h"
#include "TdxGPGraphics.h"

namespace {

// A round dial with smooth lines. Turns count clockwise from the top.
class SmoothDial {
 public:
  SmoothDial(HDC dc, const TRect& r)
      : graphics_(dc),
        x_((r.Left + r.Right) / 2.0F),
        y_((r.Top + r.Bottom) / 2.0F),
        radius_(std::min(r.Width(), r.Height()) / 2.0F - 5) {
    GdipSetSmoothingMode(graphics_, gpSmoothingHighQuality);
  }

  // Lengths are shares of the radius.
  void Line(double turn, double from, double to, float width, TColor color) {
    const double angle = turn * 2 * std::numbers::pi;
    const auto x = [&](double length) { return x_ + float(radius_ * length * std::sin(angle)); };
    const auto y = [&](double length) { return y_ - float(radius_ * length * std::cos(angle)); };
    GpPen* pen = nullptr;
    CheckGdipStatus(GdipCreatePen1(ColorToGdipColor(color), width, gpUnitPixel, &pen));
    GdipSetPenLineCap197819(pen, gpCapRound, gpCapRound, gpCapFlat);
    GdipDrawLine(graphics_, pen, x(from), y(from), x(to), y(to));
    GdipDeletePen(pen);
  }

 private:
  TdxGPGraphics graphics_;
  float x_;
  float y_;
  float radius_;
};

}  // namespace

void TcxWinXPLookAndFeelPainter::PaintClockFace(TcxCanvas* canvas, const TRect& bounds,
                                                TColor color, TDateTime time) {
  if (!GdiPlusAvailable()) return Inherited::PaintClockFace(canvas, bounds, color, time);
  canvas->FillRectWithColor(bounds, color);
  SmoothDial dial(canvas->CanvasHandle(), bounds);
  for (int hour = 0; hour < 12; ++hour) {
    const bool isQuarter = hour % 3 == 0;
    dial.Line(hour / 12.0, isQuarter ? 0.9 : 0.95, 1, isQuarter ? 2 : 1.5F, clBtnShadow);
  }
  const TimeParts parts = DecodeTime(time);
  const double minutes = parts.minute + parts.second / 60.0;
  dial.Line((parts.hour + minutes / 60) / 12, 0, 0.52, 4, clBtnText);
  dial.Line(minutes / 60, 0, 0.8, 3, clBtnText);
  dial.Line(parts.second / 60.0, -0.15, 0.86, 1.2F, clHighlight);
  dial.Line(0, 0, 0.001, 6, clHighlight);
}
