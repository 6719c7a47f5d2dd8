#pragma once

#include "GdiObjects.h"

enum BackgroundMode : std::uint8_t { TRANSPARENT = 1, OPAQUE = 2 };
// How pens and figures combine with what is there; bit (2 · pen + destination) of the value less 1.
enum RasterMode : std::uint8_t {
  R2_BLACK = 1,
  R2_NOTMERGEPEN,
  R2_MASKNOTPEN,
  R2_NOTCOPYPEN,
  R2_MASKPENNOT,
  R2_NOT,
  R2_XORPEN,
  R2_NOTMASKPEN,
  R2_MASKPEN,
  R2_NOTXORPEN,
  R2_NOP,
  R2_MERGENOTPEN,
  R2_COPYPEN,
  R2_MERGEPENNOT,
  R2_MERGEPEN,
  R2_WHITE
};
enum StretchMode : std::uint8_t { BLACKONWHITE = 1, WHITEONBLACK, COLORONCOLOR, HALFTONE };
enum TextAlign : int { TA_LEFT = 0, TA_RIGHT = 2, TA_CENTER = 6, TA_TOP = 0, TA_BOTTOM = 8 };

// A memory context draws into the bitmap selected into it.
HDC CreateCompatibleDC(HDC dc);
bool DeleteDC(HDC dc);
// A context without pixels, always there: for measuring.
HDC MeasuringDC();

enum DeviceCap : int {
  TECHNOLOGY = 2,
  HORZRES = 8,
  VERTRES = 10,
  BITSPIXEL = 12,
  PLANES = 14,
  NUMCOLORS = 24,
  RASTERCAPS = 38,
  LOGPIXELSX = 88,
  LOGPIXELSY = 90,
};
constexpr int kPixelsPerInch = 96;
int GetDeviceCaps(HDC dc, DeviceCap cap);

// All that is selected or set. Restoring an index drops the later ones; -1 restores the latest.
int SaveDC(HDC dc);
bool RestoreDC(HDC dc, int index);

// Selects an object and answers the one before; nil, and no change, when either is gone.
HBITMAP SelectObject(HDC dc, HBITMAP bitmap);
HBRUSH SelectObject(HDC dc, HBRUSH brush);
HPEN SelectObject(HDC dc, HPEN pen);
HFONT SelectObject(HDC dc, HFONT font);
HBITMAP CurrentBitmap(HDC dc);
HBRUSH CurrentBrush(HDC dc);
HPEN CurrentPen(HDC dc);
HFONT CurrentFont(HDC dc);

// device = logical - window origin + viewport origin. Setters answer the former value.
TPoint GetWindowOrgEx(HDC dc);
TPoint SetWindowOrgEx(HDC dc, TPoint origin);
TPoint GetViewportOrgEx(HDC dc);
TPoint SetViewportOrgEx(HDC dc, TPoint origin);
void OffsetViewportOrgEx(HDC dc, TPoint by);
bool DPtoLP(HDC dc, TPoint* points, int count);

COLORREF GetTextColor(HDC dc);
COLORREF SetTextColor(HDC dc, COLORREF color);
COLORREF GetBkColor(HDC dc);
COLORREF SetBkColor(HDC dc, COLORREF color);
BackgroundMode GetBkMode(HDC dc);
BackgroundMode SetBkMode(HDC dc, BackgroundMode mode);
RasterMode GetROP2(HDC dc);
RasterMode SetROP2(HDC dc, RasterMode mode);
StretchMode SetStretchBltMode(HDC dc, StretchMode mode);
int GetTextAlign(HDC dc);
int SetTextAlign(HDC dc, int align);
COLORREF GetNearestColor(HDC dc, COLORREF color);
