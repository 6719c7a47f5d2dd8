#include "TurnedArea.h"

#include "Bitmaps.h"
#include "Blits.h"

namespace {

void Turn(HBITMAP from, TcxRotation rotation, HBITMAP to) {
  const PixelBuffer source = GetBitmapPixels(from);
  TurnPixels(source.pixels, source.width, source.height, rotation, false,
             GetBitmapPixels(to).pixels);
}

TcxRotation Inverse(TcxRotation rotation) {
  if (rotation == raCounterclockwise) return raClockwise;
  return rotation == raClockwise ? raCounterclockwise : rotation;
}

}  // namespace

TRect TurnedArea::RectOf(const TRect& area, TcxRotation rotation) {
  const bool isQuarter = rotation == raCounterclockwise || rotation == raClockwise;
  return isQuarter ? TRect{0, 0, area.Height(), area.Width()}
                   : TRect{0, 0, area.Width(), area.Height()};
}

TurnedArea::TurnedArea(HDC dc, const TRect& area, TcxRotation rotation)
    : dc_(dc),
      area_(area),
      rotation_(rotation),
      bitmap_(CreateBitmap(area.Width(), area.Height())),
      turned_(CreateBitmap(Rect().Right, Rect().Bottom)),
      turnedDC_(CreateCompatibleDC(dc)) {
  BitBlt(BitmapDC(bitmap_), 0, 0, area.Width(), area.Height(), dc, area.Left, area.Top, SRCCOPY);
  Turn(bitmap_, Inverse(rotation), turned_);
  SelectObject(turnedDC_, turned_);
}

TurnedArea::~TurnedArea() {
  DeleteDC(turnedDC_);
  Turn(turned_, rotation_, bitmap_);
  BitBlt(dc_, area_.Left, area_.Top, area_.Width(), area_.Height(), BitmapDC(bitmap_), 0, 0,
         SRCCOPY);
  DeleteObject(turned_);
  DeleteObject(bitmap_);
}
