#pragma once

#include <string>

#include "BarDrawParams.h"
#include "DrawImageOrGlyph.h"
#include "TColor.h"

// What bar painters are told beside an item's draw parameters.

// A ground: its brush, or a solid colour. A picture lies so that it fits what is beside `rect`.
struct BarFill {
  HDC dc{};
  TRect rect{};
  TRect origin{};
  HBRUSH brush{};
  TColor color = clNone;
};

// How the glyph or a part of an item looks now.
struct BarGlyphState {
  bool hot = false;
  bool down = false;
  bool pressed = false;
  bool droppedDown = false;
  bool hasArrowPart = false;  // which looks like a button of its own
  bool isCheck = false;       // a check mark stands in place of a picture
  bool enabled = true;
};

struct BarTextArgs {
  std::string text{};
  TRect rect{};
  unsigned format = 0;  // DrawText's
  TAlignment alignment = taLeftJustify;
  bool selected = false;
  bool enabled = true;
  bool flat = false;
  bool clipped = false;
};

struct BarTextColors {
  TColor text = clBtnText;
  TColor shadow = clBtnText;  // another one embosses the text
};

struct BarArrowArgs {
  HDC dc{};
  TRect rect{};
  bool pointsDown = true;  // else to the right
  TColor color = clDefault;
  int size = 0;  // 0: what the rectangle holds
  bool enabled = true;
  bool highlighted = false;
  bool flat = false;
};
