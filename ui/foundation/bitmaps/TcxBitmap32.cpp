#include "TcxBitmap32.h"

#include "Guards.h"
#include "InOneUpdate.h"
#include "TdxStream.h"

void TcxBitmap32::ValidateAfterChange() {
  if (BitmapBitsPerPixel(this) != 32) throw EdxException("Wrong PixelFormat");
}

void TcxBitmap32::LoadFromStream(TStream* stream) {
  const auto load = [&] { Inherited::LoadFromStream(stream); };
  InOneUpdate(
      this, [&] { Finally(load, [this] { SetPixelFormat(pf32bit); }); }, true);
}

std::span<std::uint32_t> TcxBitmap32::Pixels() {
  const PixelBuffer buffer = PixelsOf(this);
  return {buffer.pixels,
          static_cast<std::size_t>(buffer.width) * static_cast<std::size_t>(buffer.height)};
}

void TcxBitmap32::Clear() {
  ForPixels([](std::uint32_t& pixel) { pixel = 0; });
}

void TcxBitmap32::SetAlphaChannel(std::uint8_t value) {
  const std::uint32_t alpha = std::uint32_t{value} << 24;
  ForPixels([alpha](std::uint32_t& pixel) { pixel = (pixel & 0xFFFFFF) | alpha; });
}

void TcxBitmap32::ApplyMask(TBitmap* mask) {
  constexpr std::uint32_t kDestinationAndNotSource = 0x00220326;
  CopyBitmap(mask, kDestinationAndNotSource);
}
