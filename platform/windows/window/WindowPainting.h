#pragma once

#include "DrawTarget.h"
#include "Guards.h"
#include "WindowApi.h"

// What is to be painted, and where. Painted pixels reach the screen together, when nothing in them
// waits to be painted any more.

bool InvalidateRect(HWND window, const TRect* rect, bool erase);
bool InvalidateRgn(HWND window, HRGN region, bool erase);
bool ValidateRect(HWND window, const TRect* rect);
bool UpdateWindow(HWND window);

enum : std::uint32_t {
  RDW_INVALIDATE = 0x0001,
  RDW_ERASE = 0x0004,
  RDW_VALIDATE = 0x0008,
  RDW_NOERASE = 0x0020,
  RDW_NOCHILDREN = 0x0040,
  RDW_ALLCHILDREN = 0x0080,
  RDW_UPDATENOW = 0x0100,
  RDW_ERASENOW = 0x0200,
  RDW_FRAME = 0x0400,
  RDW_NOFRAME = 0x0800
};
bool RedrawWindow(HWND window, const TRect* rect, HRGN region, std::uint32_t flags);

struct TPaintStruct {
  HDC Dc;
  bool Erase = false;  // WM_ERASEBKGND did not do it
  TRect Rect;
};
HDC BeginPaint(HWND window, TPaintStruct& paint);
bool EndPaint(HWND window, const TPaintStruct& paint);
// Lets `paint` answer WM_PAINT and WM_PRINTCLIENT: on the context that comes with the message, or
// on the window's own once its ground was asked for. It gets the area, too.
template <class Paint>
void PaintOn(const TMessage& message, HWND window, Paint paint) {
  if (const HDC dc{message.WParam}) return paint(dc, GetClientRect(window));
  TPaintStruct data;
  const HDC dc = BeginPaint(window, data);
  Finally([&] { paint(dc, data.Rect); }, [&] { EndPaint(window, data); });
}

// The client area; of nil: a dc of the screen, for measuring.
HDC GetDC(HWND window);
HDC GetWindowDC(HWND window);  // with the frame
enum : std::uint32_t {
  DCX_WINDOW = 0x0001,
  DCX_CACHE = 0x0002,
  DCX_CLIPCHILDREN = 0x0008,
  DCX_CLIPSIBLINGS = 0x0010,
  DCX_EXCLUDERGN = 0x0040,
  DCX_INTERSECTRGN = 0x0080,
  DCX_LOCKWINDOWUPDATE = 0x0400,
  DCX_VALIDATE = 0x200000
};
// The region is in the dc's own pixels, as WM_NCPAINT carries it, and belongs to the system
// afterwards.
HDC GetDCEx(HWND window, HRGN region, std::uint32_t flags);
bool ReleaseDC(HWND window, HDC dc);

enum : std::uint32_t { SW_SCROLLCHILDREN = 1, SW_INVALIDATE = 2, SW_ERASE = 4 };
// Moves the pixels of a rectangle inside the client area and invalidates what is uncovered.
bool ScrollWindowEx(HWND window, int dx, int dy, const TRect* scroll, const TRect* clip,
                    std::uint32_t flags);
