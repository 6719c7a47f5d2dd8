#include "LineHeight.h"

#include <algorithm>

#include "DeviceContexts.h"
#include "Fonts.h"
#include "SavedDC.h"

int LineHeight(HFONT font) {
  const HDC dc = MeasuringDC();
  const SavedDC saved(dc);
  SelectObject(dc, font ? font : SystemFont());
  TEXTMETRIC metrics;
  GetTextMetrics(dc, metrics);
  return std::max(metrics.tmHeight, 1);
}
