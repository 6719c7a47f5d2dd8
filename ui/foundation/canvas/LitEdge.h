#pragma once

#include "TColor.h"

// The lit side of a 3D edge around fields, marks and buttons. The highlight itself is as light as
// the pages that they stand on.
constexpr TColor kLitEdge = clActiveBorder;
