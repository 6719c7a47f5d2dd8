#include "LineHeight.h"

#include <algorithm>

#include "FontObject.h"

int LineHeight(HFONT handle) {
  const GdiFont* font = FindObject(handle);
  if (!font) font = FindObject(SystemFont());
  return std::max(font->face->Height(), 1);
}
