#include "LineHeight.h"

#include <algorithm>

#include "FontObject.h"

int LineHeight(HFONT handle) {
  GdiFont* font = FindObject(handle);
  if (!font) font = FindObject(SystemFont());
  return std::max(font->Face().Height(), 1);
}
