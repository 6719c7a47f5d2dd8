#pragma once

#include <memory>

#include "DrawTarget.h"

// The pixels of `part`, which lies in the picture, at another size: the borders as wide as the
// margins keep theirs, the middle is stretched. Where there is no room for both borders of a side,
// they share it.
std::unique_ptr<std::uint32_t[]> StretchNineCells(const PixelBuffer& picture, const TRect& part,
                                                  const TRect& margins, TSize size, bool smooth);
