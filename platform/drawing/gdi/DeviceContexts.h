#pragma once

#include "GdiObjects.h"

// A memory context draws into the bitmap selected into it.
HDC CreateCompatibleDC(HDC dc);
bool DeleteDC(HDC dc);

// All that is selected or set. Restoring an index drops the later ones; -1 restores the latest.
int SaveDC(HDC dc);
bool RestoreDC(HDC dc, int index);

// Selects a bitmap, brush, pen or font and answers the one before.
HBITMAP SelectObject(HDC dc, HBITMAP bitmap);

// device = logical - window origin + viewport origin
TPoint GetWindowOrgEx(HDC dc);
TPoint SetWindowOrgEx(HDC dc, TPoint origin);
TPoint GetViewportOrgEx(HDC dc);
TPoint SetViewportOrgEx(HDC dc, TPoint origin);
