#include "ButtonLayout.h"

ButtonPlaces PlaceOnButton(TSize room, const ButtonContent& content) {
  const auto [glyph, text, layout, givenMargin, givenSpacing] = content;
  const bool upright = layout == blGlyphTop || layout == blGlyphBottom;
  // Along the row or column that they form.
  const int all = upright ? room.cy : room.cx;
  const int glyphLength = upright ? glyph.cy : glyph.cx;
  const int textLength = upright ? text.cy : text.cx;
  int margin = givenMargin;
  int spacing = glyph.cx == 0 || text.cx == 0 ? 0 : givenSpacing;
  const int free = all - glyphLength - textLength;
  if (margin == -1 && spacing == -1)
    margin = spacing = free / 3;
  else if (margin == -1)
    margin = (free - spacing) / 2;
  else if (spacing == -1)
    spacing = (free - margin) / 2;

  int glyphAt = margin, textAt = margin + glyphLength + spacing;
  if (layout == blGlyphRight || layout == blGlyphBottom) {
    glyphAt = all - margin - glyphLength;
    textAt = glyphAt - spacing - textLength;
  }
  if (upright) return {{(room.cx - glyph.cx) / 2, glyphAt}, {(room.cx - text.cx) / 2, textAt}};
  return {{glyphAt, (room.cy - glyph.cy) / 2}, {textAt, (room.cy - text.cy) / 2}};
}
