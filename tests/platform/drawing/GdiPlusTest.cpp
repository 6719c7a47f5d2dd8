#include <gtest/gtest.h>

#include <fstream>

#include "GdiPlusSheet.h"

TEST(GdiPlus, Sheet) {
  std::ofstream("/tmp/pictures_sheet.png", std::ios::binary) << EncodePng(DrawGdiPlusSheet());
}
