#pragma once

#include <array>
#include <string>

#include "Rect.h"

class TcxCanvas;

// The caption of a large button in two lines, broken where both are shortest. An arrow stands
// behind the second one.
class LargeCaption {
 public:
  // An arrow of no size is none. With accelerators an "&" is none of the letters that show.
  LargeCaption(TcxCanvas* canvas, const std::string& text, TSize arrow,
               bool hasAccelerators = false);

  TSize Size() const;
  // Calls draw(line, place) for both lines, in the middle of the rectangle's width.
  template <class F>
  void PlaceLines(const TRect& rect, F draw) const {
    for (int i = 0; i < 2; ++i) draw(lines_[static_cast<std::size_t>(i)], LineRect(rect, i));
  }
  TRect ArrowRect(const TRect& rect) const;

 private:
  int ArrowRoom() const;
  TRect LineRect(const TRect& rect, int line) const;

  std::array<std::string, 2> lines_;
  std::array<int, 2> widths_{};
  TSize arrow_;
  int height_;
};
