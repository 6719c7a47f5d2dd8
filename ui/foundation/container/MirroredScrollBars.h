#pragma once

#include "TcxScrollBar.h"

// Native controls keep their own scroll bars. A bar of the library lies over each of them and shows
// the same range, so that all scroll bars look alike; it hands on what the user does with it.

// `inner` has the native bar and stands inside `frame`, the parent of the library's. The bar shows
// if the native one does and fits into an area of that size.
void MirrorScrollBar(TcxScrollBar* bar, TWinControl* inner, TWinControl* frame, TSize room);

// To the native control, as if its own bar had been used; `position` becomes what it made of it.
void ScrollMirroredControl(TWinControl* inner, const TcxScrollBar* bar, TScrollCode code,
                           int& position);

// Between two bars that both show, in the coordinates of the inner control's window.
TRect GetSizeGripCorner(TWinControl* inner, const TcxScrollBar* horizontal,
                        const TcxScrollBar* vertical);
// On the window itself, or on a dc that starts at its corner.
void PaintSizeGripCorner(TWinControl* inner, const TRect& corner, TcxPainterClass painter,
                         HDC dc = {});
