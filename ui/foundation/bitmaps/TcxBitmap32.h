#pragma once

#include <span>

#include "TcxBitmap.h"

// A bitmap that always has 32 bits a pixel; giving it others raises EdxException.
class TcxBitmap32 : public TcxBitmap {
  CLASS(TcxBitmap32, TcxBitmap)
 public:
  using Inherited::Create;
  void Create(int width, int height) override { Create(width, height, pf32bit); }
  void LoadFromStream(TStream* stream) override;

  // Top row first; each is alpha, red, green, blue from the highest byte down.
  std::span<std::uint32_t> Pixels();
  // Calls change(pixel) for every pixel and reports once.
  template <class Change>
  void ForPixels(Change change) {
    for (std::uint32_t& pixel : Pixels()) change(pixel);
    Changed(this);
  }

  // Every byte 0.
  virtual void Clear();
  void SetAlphaChannel(std::uint8_t value);
  void MakeOpaque() { SetAlphaChannel(255); }
  // Pixels under white ones of the mask become 0.
  void ApplyMask(TBitmap* mask);
  bool HasAlpha() { return BitmapUsesAlpha(this); }

 protected:
  void ValidateAfterChange() override;
};
