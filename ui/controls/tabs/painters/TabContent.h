#pragma once

#include <optional>

#include "ControlTypes.h"
#include "Rect.h"

// The margins of what stands on a tab, in the direction of its text. Up is away from the page.
struct TabPadding {
  int Before = 0, After = 0;
  int ImageTop = 0, ImageBottom = 0;
  int TextTop = 0, TextBottom = 0;
  int Gap = 0;  // between image and caption
};

// What stands on a tab.
struct TabContent {
  TSize Box;  // as the text runs
  TabPadding Padding;
  TSize Image;  // with its border; none without a width
  bool KeepsImagePlace = false;
  TSize Text;
  // Captions of turned tabs form one column, as wide as the widest.
  bool IsColumn = false;
  std::optional<int> ColumnWidth;
  TAlignment Alignment = taCenter;
};
struct TabContentPlaces {
  TPoint Image;
  TRect Text;  // narrower than the text where it does not fit
};
TabContentPlaces PlaceTabContent(const TabContent& content);
