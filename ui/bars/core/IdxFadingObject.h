#pragma once

#include "GdiObjects.h"
#include "Rect.h"
#include "TcxBitmap32.h"

// A fade that runs: the element draws its present frame in place of itself.
class IdxFadingElementData {
 public:
  // False when there is no frame.
  virtual bool DrawFadingFrame(HDC dc, const TRect& rect) = 0;

 protected:
  ~IdxFadingElementData() = default;
};

// Both looks of an element, and how fast it changes between them.
struct FadingImages {
  Owned<TcxBitmap32> normal{};
  Owned<TcxBitmap32> hot{};
  int fadeInFrames = 4;
  int fadeInDelay = 15;  // ms for each frame
  int fadeOutFrames = 12;
  int fadeOutDelay = 20;

  // Both by draw(image, isHot).
  template <class F>
  void Draw(TSize size, F draw) {
    for (const bool isHot : {false, true}) {
      Owned<TcxBitmap32>& image = isHot ? hot : normal;
      image = MakeOwned<TcxBitmap32>(size.cx, size.cy);
      image->Clear();
      draw(image.get(), isHot);
    }
  }
};

// An element that can change softly between its normal and its hot look.
class IdxFadingObject {
 public:
  virtual bool CanFade() = 0;
  virtual void FadingInvalidate() = 0;
  virtual void SetFadingElementData(IdxFadingElementData* data) = 0;
  virtual void ClearFadingElementData() = 0;
  // Without both pictures it does not fade.
  virtual void GetFadingImages(FadingImages& images) = 0;

 protected:
  ~IdxFadingObject() = default;
};
