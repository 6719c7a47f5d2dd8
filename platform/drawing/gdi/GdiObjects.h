#pragma once

#include <cstdint>

#include "DrawTarget.h"

// What can be selected into a device context. Every object keeps the record it was made from. It
// may be deleted while it is selected: it then lives until the context lets go of it.
struct GdiBitmap;
struct GdiBrush;
struct GdiPen;
struct GdiFont;
using HGDIOBJ = Handle<void>;
using HBITMAP = Handle<GdiBitmap>;
using HBRUSH = Handle<GdiBrush>;
using HPEN = Handle<GdiPen>;
using HFONT = Handle<GdiFont>;

using COLORREF = std::uint32_t;  // 0x00BBGGRR

constexpr COLORREF RGB(int red, int green, int blue) {
  return static_cast<COLORREF>((red & 0xFF) | (green & 0xFF) << 8 | (blue & 0xFF) << 16);
}
constexpr std::uint8_t GetRValue(COLORREF colour) {
  return static_cast<std::uint8_t>(colour);
}
constexpr std::uint8_t GetGValue(COLORREF colour) {
  return static_cast<std::uint8_t>(colour >> 8);
}
constexpr std::uint8_t GetBValue(COLORREF colour) {
  return static_cast<std::uint8_t>(colour >> 16);
}

// False when there is none. The system's own objects stay.
bool DeleteObject(HGDIOBJ object);
