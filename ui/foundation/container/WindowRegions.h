#pragma once

#include <optional>

#include "TcxRegion.h"
#include "WindowTypes.h"

// The shapes of windows. No region is the whole rectangle.
using TcxWindowRegion = std::optional<TcxRegion>;

// A rectangle and its shadow, which is shorter by the margins; nothing when there is no shadow to
// show: none is wanted, or the theme draws the border. `excluded` is cut out.
TcxWindowRegion CreateShadowWindowRegion(const TRect& visible, const TRect& shadowMargins,
                                         const TRect& excluded, bool shadow, bool nativeWithBorder);
bool IsWindowRegionDifferent(HWND window, const TcxWindowRegion& region);
// Does nothing when the window has the shape already.
void ApplyWindowRegion(HWND window, TcxWindowRegion region);
