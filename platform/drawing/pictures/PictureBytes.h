#pragma once

#include <cstring>
#include <string>
#include <string_view>

#include "Exception.h"

// Reading and writing the little-endian fields of picture files.

// Raises EInvalidGraphic when the field lies outside the bytes.
template <class T>
T FieldAt(std::string_view bytes, std::size_t offset) {
  if (offset > bytes.size() || bytes.size() - offset < sizeof(T))
    throw EInvalidGraphic("Picture is truncated");
  T value;
  std::memcpy(&value, bytes.data() + offset, sizeof value);
  return value;
}

template <class T>
void AppendField(std::string& bytes, T value) {
  bytes.append(reinterpret_cast<const char*>(&value), sizeof value);
}

// Refuses sizes that are absurd, or that so few bytes cannot describe in any format.
inline void CheckPictureSize(std::int64_t width, std::int64_t height, std::size_t fileSize) {
  constexpr std::int64_t kMaxSide = 32767;
  constexpr std::int64_t kMaxPixels = 64 << 20;
  constexpr std::int64_t kMaxPixelsPerByte = 8 * 1032;  // a blank 1-bit picture, deflated
  if (width <= 0 || height <= 0) throw EInvalidGraphic("Picture has no size");
  if (width > kMaxSide || height > kMaxSide || width * height > kMaxPixels)
    throw EInvalidGraphic("Picture is too large");
  if (width * height / kMaxPixelsPerByte > static_cast<std::int64_t>(fileSize))
    throw EInvalidGraphic("Picture is truncated");
}
