#pragma once

#include "GuiWindow.h"

// What of a window can be seen, in screen coordinates.

// The window with its frame and all inside it: its shape, inside its parents, without what lies
// above it. Windows that let the ones below show through cover nothing.
PixelRegion VisibleArea(const GuiWindow& window);

// What the window itself paints of it: the client area or all, without its children if their pixels
// are safe from it (WS_CLIPCHILDREN).
PixelRegion PaintableArea(const GuiWindow& window, bool clientOnly);

// Forgets what was found; called by everything that moves, shows, shapes or restacks windows.
void ArrangementChanged();
// Another number after each of these changes.
std::uint64_t ArrangementNumber();

// Whether windows below or above draw into the same pixels, because one lets the other show
// through.
bool SharesPixels(const GuiWindow& window);
// The client pixels that nobody else draws into: they can be moved.
PixelRegion OwnPixels(const GuiWindow& window);

// The window's outline, whatever lies above it.
PixelRegion Outline(const GuiWindow& window);
// What surrounds its client area.
PixelRegion FrameArea(const GuiWindow& window);
