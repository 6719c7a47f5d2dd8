#pragma once

#include "EnumNames.h"
#include "Rect.h"

NAMED_ENUM(TButtonLayout, blGlyphLeft, blGlyphRight, blGlyphTop, blGlyphBottom)

// What is to be placed on a button. Without a picture or a text its size is empty.
struct ButtonContent {
  TSize Glyph{};
  TSize Text{};
  TButtonLayout Layout = blGlyphLeft;
  int Margin = -1;  // from the edge where the picture is; -1: both in the middle
  int Spacing = 4;  // between the two; -1: as much as around them
};
struct ButtonPlaces {
  TPoint Glyph;
  TPoint Text;
};

ButtonPlaces PlaceOnButton(TSize room, const ButtonContent& content);
