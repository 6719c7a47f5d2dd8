#pragma once

#include "GdiObjects.h"
#include "Rect.h"

class TStream;

// Pictures of one size, kept side by side in one bitmap, with a mask each: white is transparent.
struct ImageList;
using HIMAGELIST = Handle<ImageList>;

constexpr int ILC_MASK = 0x01;
constexpr int ILC_COLOR32 = 0x20;
constexpr int ILCF_SWAP = 1;

HIMAGELIST ImageList_Create(int width, int height, int flags, int initial, int grow);
HIMAGELIST ImageList_Duplicate(HIMAGELIST list);
bool ImageList_Destroy(HIMAGELIST list);
int ImageList_GetImageCount(HIMAGELIST list);
bool ImageList_GetIconSize(HIMAGELIST list, int& width, int& height);

// How many pictures a bitmap holds: its tiles when both its sides are multiples of the size,
// otherwise one.
int ImageCountInBitmap(TSize bitmap, TSize image);

// The index of the first new image, or -1. Alpha stays as it is. Without a mask, or with one that
// is all 0, the images are opaque.
int ImageList_Add(HIMAGELIST list, HBITMAP bitmap, HBITMAP mask);
// Pixels of the colour become transparent.
int ImageList_AddMasked(HIMAGELIST list, HBITMAP bitmap, COLORREF transparent);
bool ImageList_Replace(HIMAGELIST list, int index, HBITMAP bitmap, HBITMAP mask);
// Index -1 removes all.
bool ImageList_Remove(HIMAGELIST list, int index);
// Within one list; overwrites the target image or exchanges the two.
bool ImageList_Copy(HIMAGELIST target, int to, HIMAGELIST source, int from, int flags);

struct IMAGEINFO {
  HBITMAP hbmImage;  // the list's own, valid until it changes
  HBITMAP hbmMask;
  TRect rcImage;  // in both
};
bool ImageList_GetImageInfo(HIMAGELIST list, int index, IMAGEINFO& info);

enum class ImageLook : std::uint8_t { Normal, Disabled };
bool ImageList_Draw(HIMAGELIST list, int index, HDC dc, int x, int y, ImageLook look);

// Equal lists give equal bytes.
bool ImageList_Write(HIMAGELIST list, TStream* stream);
// Nil when the bytes are no image list.
HIMAGELIST ImageList_Read(TStream* stream);
