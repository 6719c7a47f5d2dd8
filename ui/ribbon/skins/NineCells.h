#pragma once

#include <array>
#include <vector>

#include "DrawTarget.h"

// A part of a picture at another size, row by row. The borders as wide as the margins keep theirs,
// the middle is stretched. Where there is no room for both borders of a side, they share it.
class NineCells {
 public:
  // The part must lie in the picture, and the margins in the part.
  NineCells(const PixelBuffer& picture, const TRect& part, const TRect& margins, TSize size,
            bool smooth);
  // Valid until the next call.
  const std::uint32_t* Row(int y);

 private:
  // From which pixel, and how much of the next one (of 256), a stretched pixel is made.
  struct Sample {
    int first;
    int ofNext;
  };
  struct Cell {
    int begin, end;
    int first, count;  // what is stretched to it

    Cell(int begin, int end, int first, int count);
    Sample At(int place, bool smooth) const;
  };
  using Axis = std::array<Cell, 3>;
  static Axis Split(int source, int before, int after, int size);

  void Stretch(const Cell& cell);

  PixelBuffer picture_;
  TRect part_;
  bool smooth_;
  Axis columns_, rows_;
  std::vector<std::uint32_t> narrow_;  // the row before it is stretched
  std::vector<std::uint32_t> row_;
};
