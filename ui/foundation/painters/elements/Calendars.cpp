#include <cmath>
#include <numbers>

#include "Numbers.h"
#include "PainterDrawing.h"
#include "TcxCustomLookAndFeelPainter.h"

namespace {

constexpr double kTurn = 2 * std::numbers::pi;

// Draws in an ellipse. Angles grow clockwise, 0 points right.
class ClockDial {
 public:
  ClockDial(TcxCanvas* canvas, const TRect& r)
      : canvas_(canvas),
        x_((r.Left + r.Right) / 2),
        y_((r.Top + r.Bottom) / 2),
        radiusX_(r.Width() / 2.0 - 2),
        radiusY_(r.Height() / 2.0 - 2) {}

  TPoint At(double angle, double length) const {
    return {x_ + Round(length * radiusX_ * std::cos(angle)),
            y_ + Round(length * radiusY_ * std::sin(angle))};
  }

  void HourMark(TPoint p) const {
    DrawLines(canvas_, {{p.X - 1, p.Y + 1}, {p.X - 1, p.Y - 1}, {p.X, p.Y - 1}}, clAqua);
    DrawLines(canvas_, {{p.X, p.Y + 1}, {p.X + 1, p.Y + 1}, {p.X + 1, p.Y - 1}}, clBtnText);
    canvas_->SetPixelColor(p.X, p.Y, clTeal);
  }

  void Hand(double angle, int width, double length, double tail) const {
    const auto side = [&](double turn) {
      const double a = angle + turn * kTurn;
      return TPoint{x_ + Round(width / 2.0 * std::cos(a)), y_ + Round(width / 2.0 * std::sin(a))};
    };
    const TPoint points[] = {At(angle, length), side(0.25), At(angle, -tail), side(-0.25)};
    canvas_->BeginPath();
    canvas_->DrawPolygon(points);
    canvas_->EndPath();
    canvas_->FillRegion(canvas_->PathToRegion().Handle(), clTeal);
  }

  void ThinHand(double angle) const { DrawLines(canvas_, {{x_, y_}, At(angle, 0.9)}, clRed); }

 private:
  TcxCanvas* canvas_;
  int x_;
  int y_;
  double radiusX_;
  double radiusY_;
};

}  // namespace

void TcxCustomLookAndFeelPainter::PaintCalendarHeader(TcxCanvas* canvas, const CellArgs& header,
                                                      const CalendarArrows& arrows) {
  CellArgs centered = header;
  centered.sides = HeaderBorderSides(header.neighbors);
  centered.state = cxbsNormal;
  centered.alignHorz = taCenter;
  centered.alignVert = vaCenter;
  PaintHeader(canvas, centered);
  DrawMonthArrows(canvas, header.bounds, ControlBorderWidth(), arrows);
}

void TcxCustomLookAndFeelPainter::PaintCalendarPanel(TcxCanvas* canvas, TRect& bounds) {
  canvas->FillRectWithColor(bounds, DefaultCalendarHeaderColor());
  DrawRings(canvas, bounds, {kRaisedInner});
  InflateRect(bounds, -1, -1);
}

void TcxCustomLookAndFeelPainter::PaintClockFace(TcxCanvas* canvas, const TRect& bounds,
                                                 TColor color, TDateTime time) {
  canvas->FillRectWithColor(bounds, color);
  const ClockDial dial(canvas, bounds);
  for (int hour = 0; hour < 12; ++hour) dial.HourMark(dial.At(hour * kTurn / 12, 1));

  const TimeParts parts = DecodeTime(time);
  const int ofHour = parts.minute * 60 + parts.second;
  const int ofHalfDay = parts.hour % 12 * 3600 + ofHour;
  constexpr double kTop = -0.25;
  dial.Hand((kTop + ofHalfDay / 43200.0) * kTurn, 9, 0.75, 0.15);
  dial.Hand((kTop + ofHour / 3600.0) * kTurn, 7, 0.85, 0.2);
  dial.ThinHand((kTop + parts.second / 60.0) * kTurn);
}
