#pragma once

#include "Rect.h"

class TcxControl;

// Scrolls a control from the place on the screen where the middle button went down: the further the
// mouse is away, the faster. It goes on until a click, Esc or, after a move, the release.
void ScrollFromAnchor(TcxControl* control, TPoint anchor);
