#pragma once

#include "SharedCanvases.h"
#include "TBitmap.h"

// A white bitmap and what has been drawn on it.
class DrawnPicture {
 public:
  DrawnPicture(int width, int height) {
    bitmap->SetPixelFormat(pf24bit);
    bitmap->SetSize(width, height);
    Clear();
    canvas->CanvasBrush()->SetStyle(bsClear);
    canvas->CanvasFont()->SetColor(clBlack);
  }

  void Clear() {
    for (int y = 0; y < bitmap->Height(); ++y)
      std::fill_n(bitmap->ScanLine(y), bitmap->Width(), 0xFFFFFF);
  }
  std::uint32_t At(int x, int y) const { return bitmap->ScanLine(y)[x] & 0xFFFFFF; }

  // Around all pixels that are not white, or that are of one colour.
  TRect Ink() const {
    return Around([](std::uint32_t pixel) { return pixel != 0xFFFFFF; });
  }
  TRect Ink(std::uint32_t color) const {
    return Around([color](std::uint32_t pixel) { return pixel == color; });
  }

  Owned<TBitmap> bitmap = MakeOwned<TBitmap>();
  Owned<TcxCanvas> canvas = MakeOwned<TcxCanvas>(bitmap->Canvas());

 private:
  template <class Test>
  TRect Around(Test test) const {
    TRect around;
    for (int y = 0; y < bitmap->Height(); ++y)
      for (int x = 0; x < bitmap->Width(); ++x)
        if (test(At(x, y))) UnionRect(around, around, Bounds(x, y, 1, 1));
    return around;
  }
};
