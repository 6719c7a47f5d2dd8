#pragma once

#include <span>

#include "GdiObjects.h"

// Bitmaps are 4 bytes a pixel whatever their depth says. Depth 32 keeps alpha; below it alpha reads
// as 0, and a bitmap of depth 1 holds black and white alone. New pixels are 0 in every byte.
HBITMAP CreateBitmap(int width, int height, int depth = 32);
HBITMAP CreateCompatibleBitmap(HDC dc, int width, int height);
// Black and white, from rows of bits that each start at an even byte; the highest bit is leftmost.
HBITMAP CreateBitmapFromBits(int width, int height, std::span<const std::uint8_t> bits);
HBITMAP CopyBitmap(HBITMAP bitmap);

struct BITMAP {
  int bmWidth = 0;
  int bmHeight = 0;
  int bmBitsPixel = 0;
};
bool GetObject(HGDIOBJ bitmap, BITMAP& result);

// What the alpha of depth 32 is: whatever somebody sets (drawing calls leave 0), nothing, or a
// picture's own, on which drawing calls are opaque.
enum class BitmapAlpha : std::uint8_t { Any, None, Picture };
void SetBitmapAlpha(HBITMAP bitmap, BitmapAlpha value);

// The bitmap's own memory; empty for a handle that is gone.
PixelBuffer GetBitmapPixels(HBITMAP bitmap);
int GetBitmapDepth(HBITMAP bitmap);

// How a program's own array of 32-bit pixels lies: the bottom row first, or, with a negative
// height, the top row.
struct BITMAPINFOHEADER {
  std::uint32_t biSize = 40;
  std::int32_t biWidth = 0;
  std::int32_t biHeight = 0;
  std::uint16_t biPlanes = 1;
  std::uint16_t biBitCount = 32;
  std::uint32_t biCompression = 0;
  std::uint32_t biSizeImage = 0;
  std::int32_t biXPelsPerMeter = 0;
  std::int32_t biYPelsPerMeter = 0;
  std::uint32_t biClrUsed = 0;
  std::uint32_t biClrImportant = 0;
};
// Copies rows, counted from the bottom of the bitmap; answers how many.
int GetDIBits(HBITMAP bitmap, int startRow, int rows, std::uint32_t* pixels,
              const BITMAPINFOHEADER& layout);
int SetDIBits(HBITMAP bitmap, int startRow, int rows, const std::uint32_t* pixels,
              const BITMAPINFOHEADER& layout);
