#pragma once

#include "GuiWindow.h"

// Device contexts on windows. They die with the pixels that they draw on.

enum class DcOrigin { Client, Window };

// Paints in an area of the screen only.
HDC OpenWindowDC(GuiWindow& window, DcOrigin origin, const PixelRegion& area);
bool CloseWindowDC(HDC dc);
void CloseWindowDCs(const Surface& surface);
