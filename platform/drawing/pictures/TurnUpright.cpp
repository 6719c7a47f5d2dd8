#include "TurnUpright.h"

#include <cstdint>
#include <utility>

#include "PictureFiles.h"

namespace {

// What lies outside the bytes is 0.
std::size_t NumberAt(std::string_view bytes, std::size_t at, std::size_t size, bool isBigEndian) {
  std::size_t number = 0;
  for (std::size_t i = 0; i < size; ++i) {
    const std::size_t place = at + (isBigEndian ? i : size - 1 - i);
    number = number << 8 | (place < bytes.size() ? static_cast<std::uint8_t>(bytes[place]) : 0);
  }
  return number;
}

// What the camera has written about a photo; empty when there is nothing.
std::string_view FindCameraData(std::string_view file) {
  constexpr std::string_view kMark("Exif\0\0", 6);
  constexpr char kCameraData = '\xE1', kPixels = '\xDA';
  std::size_t at = 2;
  while (at + 4 <= file.size() && file[at] == '\xFF' && file[at + 1] != kPixels) {
    const std::size_t end = at + 2 + NumberAt(file, at + 2, 2, true);
    const std::string_view part = file.substr(at + 4, end - at - 4);
    if (file[at + 1] == kCameraData && part.starts_with(kMark)) return part.substr(kMark.size());
    at = end;
  }
  return {};
}

// From 1, upright, to 8.
std::size_t ReadOrientation(std::string_view file) {
  constexpr std::size_t kOrientation = 0x112, kEntrySize = 12;
  const std::string_view data = FindCameraData(file);
  const auto number = [&](std::size_t at, std::size_t size) {
    return NumberAt(data, at, size, data.starts_with("MM"));
  };
  const std::size_t list = number(4, 4);
  const std::size_t end = list + 2 + number(list, 2) * kEntrySize;
  for (std::size_t entry = list + 2; entry < end; entry += kEntrySize)
    if (number(entry, 2) == kOrientation) return number(entry + 8, 2);
  return 1;
}

}  // namespace

void TurnUpright(PixelImage& photo, std::string_view file) {
  const std::size_t orientation = ReadOrientation(file);
  if (orientation < 2 || orientation > 8) return;
  const bool liesOnItsSide = orientation >= 5;
  const bool isFromRight = orientation == 2 || orientation == 3 || orientation >= 7;
  const bool isFromBottom =
      orientation == 3 || orientation == 4 || orientation == 6 || orientation == 7;
  const PixelImage stored = std::move(photo);
  photo = PixelImage(stored.width, stored.height, stored.bitsPerPixel);
  photo.pixelsPerMeter = stored.pixelsPerMeter;
  if (liesOnItsSide) std::swap(photo.width, photo.height);
  for (int y = 0; y < photo.height; ++y)
    for (int x = 0; x < photo.width; ++x) {
      int column = liesOnItsSide ? y : x;
      int row = liesOnItsSide ? x : y;
      if (isFromRight) column = stored.width - 1 - column;
      if (isFromBottom) row = stored.height - 1 - row;
      photo.Row(y)[x] = stored.Row(row)[column];
    }
}
