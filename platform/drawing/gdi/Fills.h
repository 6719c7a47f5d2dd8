#pragma once

#include "GdiObjects.h"

HBRUSH CreateSolidBrush(COLORREF colour);

bool FillRect(HDC dc, const TRect& rect, HBRUSH brush);
