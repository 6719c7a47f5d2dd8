#include "TabContent.h"

#include <algorithm>

namespace {

// How far content of this width is from the start of its room.
int Offset(const TabContent& content, int room, int width) {
  if (!content.ColumnWidth || content.Alignment == taCenter) return (room - width) / 2;
  const int column = *content.ColumnWidth;
  const int start = (room - column) / 2;
  return content.Alignment == taLeftJustify ? start : start + column - width;
}

int Middle(int height, int top, int bottom, int size) {
  return top + (height - top - bottom - size) / 2;
}

}  // namespace

TabContentPlaces PlaceTabContent(const TabContent& content) {
  const TabPadding& padding = content.Padding;
  const int image = content.KeepsImagePlace ? content.Image.cx + padding.Gap : 0;
  const int before = padding.Before, after = padding.After;
  const bool fits = content.Text.cx <= content.Box.cx - before - after - image;
  const int room = content.Box.cx - before - after;
  const int text = std::clamp(content.Text.cx, 0, std::max(room - image, 0));

  int x = before;
  if (fits && !content.IsColumn) x += Offset(content, room, image + text);
  TabContentPlaces places;
  places.Image = {x,
                  Middle(content.Box.cy, padding.ImageTop, padding.ImageBottom, content.Image.cy)};
  x += image;
  if (fits && content.IsColumn) x += Offset(content, content.Box.cx - after - x, text);
  const int y = Middle(content.Box.cy, padding.TextTop, padding.TextBottom, content.Text.cy);
  places.Text = {x, y, x + text, y + content.Text.cy};
  return places;
}
