#pragma once

#include <unordered_map>
#include <vector>

#include "PictureFiles.h"

// Colours (0x00RRGGBB) that a picture of 1 to 8 bits a pixel is kept in.
class Palette {
 public:
  // All colours of the picture when so many bits can tell them; otherwise black and white for 1 bit
  // and the most frequent one of each shade for more, then the most frequent of all others.
  Palette(const PixelImage& image, int bitsPerPixel);

  const std::vector<std::uint32_t>& Colors() const { return colors_; }
  // The entry nearest to the pixel's colour.
  int IndexOf(std::uint32_t pixel);

 private:
  std::vector<std::uint32_t> colors_;
  std::unordered_map<std::uint32_t, int> indexes_;
};
