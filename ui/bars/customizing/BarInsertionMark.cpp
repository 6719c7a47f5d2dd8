#include "BarInsertionMark.h"

#include "WindowRegions.h"

void BarInsertionMark::ShowBetween(TPoint from, TPoint to) {
  constexpr int kHalf = 3;
  constexpr int kHalfStem = 1;
  constexpr int kFoot = 2;
  const bool isUpright = from.X == to.X;
  SetAlphaBlend(false);
  SetBoundsRect(isUpright ? TRect{from.X - kHalf, from.Y, from.X + kHalf, to.Y}
                          : TRect{from.X, from.Y - kHalf, to.X, from.Y + kHalf});
  TRect stem{0, 0, Width(), Height()};
  TRect first = stem;
  TRect last = stem;
  if (isUpright) {
    InflateRect(stem, kHalfStem - kHalf, 0);
    first.Bottom = kFoot;
    last.Top = last.Bottom - kFoot;
  } else {
    InflateRect(stem, 0, kHalfStem - kHalf);
    first.Right = kFoot;
    last.Left = last.Right - kFoot;
  }
  TcxRegion beam(stem);
  beam.CombineWith(TcxRegion(first), roAdd);
  beam.CombineWith(TcxRegion(last), roAdd);
  HandleNeeded();
  ApplyWindowRegion(Handle(), std::move(beam));
  Show();
}

void BarInsertionMark::Paint() {
  PaintCanvas()->FillRectWithColor(ClientRect(), clWindowText);
}
