#pragma once

#include "GuiWindow.h"

// Which pixels wait to be painted. Areas are in screen coordinates.

enum class Children {
  AsStyled,  // those that the window may paint over (no WS_CLIPCHILDREN)
  All,
  None
};

// Asks for paint; what shows through a window, or shines through it, is asked with it.
void Invalidate(GuiWindow& window, const PixelRegion& area, bool erase, Children children);
// What lies above and lets the window show through has to be painted again after it.
void InvalidateSeeThroughAbove(GuiWindow& window, const PixelRegion& area);
// What is still to be painted by parents that paint right over their children.
PixelRegion WaitingPaintOver(const GuiWindow& window);
void Validate(GuiWindow& window, const PixelRegion& area, Children children);

// The window that is to paint next, parents before their children, lower ones before higher ones;
// nil when all is painted.
GuiWindow* NextToPaint();
GuiWindow* NextToPaint(GuiWindow& within);

// Sends WM_PAINT. A procedure that does not even begin to paint has nothing to paint.
void PaintNow(GuiWindow& window);

// Sends everything finished to the screen.
void PresentAll();
