#include "ImageLists.h"

#include <algorithm>
#include <memory>

#include "BitmapDC.h"
#include "Bitmaps.h"
#include "Blits.h"
#include "PictureFiles.h"
#include "TStream.h"

namespace {

constexpr int kColumns = 16;
constexpr int kMostSide = 4096;
constexpr int kMostImages = 1 << 20;
constexpr std::uint32_t kMark = 0x31534C49;  // "ILS1"

}  // namespace

struct ImageList {
  ~ImageList() {
    DeleteObject(images);
    DeleteObject(masks);
  }
  TRect Cell(int index) const {
    return Bounds(index % kColumns * size.cx, index / kColumns * size.cy, size.cx, size.cy);
  }
  bool Has(int index) const { return index >= 0 && index < count; }
  // Makes room; new cells are empty.
  void Reserve(int needed);
  void MoveCell(int to, int from);
  void ExchangeCells(int a, int b);
  void ClearCells(int first);
  // Puts the part of the bitmap at `source` into a cell; nil for the mask: opaque.
  void SetCell(int index, HDC bitmap, HDC mask, TPoint source, TSize available);

  TSize size;
  int count = 0;
  int grow = 0;
  int capacity = 0;
  HBITMAP images;
  HBITMAP masks;
};

namespace {

HandleTable<ImageList>& Lists() {
  static auto* const table = new HandleTable<ImageList>;
  return *table;
}

ImageList* Find(HIMAGELIST list) {
  return Lists().Find(list.Value());
}

std::uint32_t* RowOf(const PixelBuffer& buffer, const TRect& cell, int y) {
  return buffer.pixels + std::ptrdiff_t{cell.Top + y} * buffer.stride + cell.Left;
}

HBITMAP Enlarged(HBITMAP old, TSize size, int depth) {
  const HBITMAP bitmap = CreateBitmap(size.cx, size.cy, depth);
  const PixelBuffer from = GetBitmapPixels(old), to = GetBitmapPixels(bitmap);
  if (from.pixels && to.pixels)
    std::copy_n(from.pixels, std::ptrdiff_t{from.stride} * from.height, to.pixels);
  DeleteObject(old);
  return bitmap;
}

TSize SizeOf(HBITMAP bitmap) {
  const PixelBuffer pixels = GetBitmapPixels(bitmap);
  return {pixels.width, pixels.height};
}

// Adds all pictures of a bitmap.
int AddAll(ImageList& list, HBITMAP bitmap, HDC mask) {
  const TSize size = SizeOf(bitmap);
  if (size.cx <= 0 || size.cy <= 0) return -1;
  const int first = list.count;
  const int added = ImageCountInBitmap(size, list.size);
  const int columns = std::max(size.cx / list.size.cx, 1);
  list.Reserve(first + added);
  if (list.capacity < first + added) return -1;
  const BitmapDC source(bitmap);
  for (int i = 0; i < added; ++i)
    list.SetCell(first + i, source, mask, {i % columns * list.size.cx, i / columns * list.size.cy},
                 size);
  list.count += added;
  return first;
}

// The picture as it is blended: premultiplied, its masked pixels 0.
HBITMAP ReadyToDraw(const ImageList& list, int index, ImageLook look) {
  const HBITMAP bitmap = CreateBitmap(list.size.cx, list.size.cy);
  const PixelBuffer target = GetBitmapPixels(bitmap);
  const PixelBuffer images = GetBitmapPixels(list.images), masks = GetBitmapPixels(list.masks);
  const TRect cell = list.Cell(index);
  bool hasAlpha = false;
  for (int y = 0; y < list.size.cy; ++y) {
    const std::uint32_t* row = RowOf(images, cell, y);
    hasAlpha = hasAlpha || std::any_of(row, row + list.size.cx,
                                       [](std::uint32_t pixel) { return pixel >> 24 != 0; });
  }
  const std::uint32_t opaque = hasAlpha ? 0 : 0xFF000000;
  for (int y = 0; y < list.size.cy; ++y) {
    const std::uint32_t* image = RowOf(images, cell, y);
    const std::uint32_t* mask = RowOf(masks, cell, y);
    std::uint32_t* row = target.pixels + std::ptrdiff_t{y} * target.stride;
    for (int x = 0; x < list.size.cx; ++x) {
      if (mask[x]) continue;
      row[x] = image[x] | opaque;
      if (look == ImageLook::Disabled) {
        const std::uint32_t gray =
            ((row[x] >> 16 & 255) * 77 + (row[x] >> 8 & 255) * 151 + (row[x] & 255) * 28) >> 8;
        row[x] = (row[x] & 0xFF000000) | gray * 0x010101;
      }
    }
  }
  return bitmap;
}

void WritePicture(TStream* stream, HBITMAP bitmap, int height) {
  const PixelBuffer pixels = GetBitmapPixels(bitmap);
  PixelImage image(pixels.width, height);
  std::copy_n(pixels.pixels, image.pixels.size(), image.pixels.begin());
  const std::string bytes = EncodePng(image);
  stream->WriteValue(static_cast<std::int32_t>(bytes.size()));
  stream->WriteBuffer(bytes.data(), std::ssize(bytes));
}

PixelImage ReadPicture(TStream* stream) {
  return DecodePng(stream->ReadBytes(stream->ReadValue<std::int32_t>()));
}

}  // namespace

void ImageList::Reserve(int needed) {
  if (needed <= capacity) return;
  const int wanted = std::max({needed, capacity + grow, capacity * 3 / 2});
  const int rows = (wanted + kColumns - 1) / kColumns;
  const TSize all{size.cx * kColumns, size.cy * rows};
  images = Enlarged(images, all, 32);
  masks = Enlarged(masks, all, 1);
  capacity = images && masks ? rows * kColumns : 0;
}

void ImageList::MoveCell(int to, int from) {
  for (const HBITMAP bitmap : {images, masks}) {
    const PixelBuffer pixels = GetBitmapPixels(bitmap);
    for (int y = 0; y < size.cy; ++y)
      std::copy_n(RowOf(pixels, Cell(from), y), size.cx, RowOf(pixels, Cell(to), y));
  }
}

void ImageList::ExchangeCells(int a, int b) {
  for (const HBITMAP bitmap : {images, masks}) {
    const PixelBuffer pixels = GetBitmapPixels(bitmap);
    for (int y = 0; y < size.cy; ++y)
      std::swap_ranges(RowOf(pixels, Cell(a), y), RowOf(pixels, Cell(a), y) + size.cx,
                       RowOf(pixels, Cell(b), y));
  }
}

void ImageList::ClearCells(int first) {
  for (const HBITMAP bitmap : {images, masks}) {
    const PixelBuffer pixels = GetBitmapPixels(bitmap);
    for (int i = first; i < count; ++i)
      for (int y = 0; y < size.cy; ++y) std::fill_n(RowOf(pixels, Cell(i), y), size.cx, 0);
  }
}

void ImageList::SetCell(int index, HDC bitmap, HDC mask, TPoint source, TSize available) {
  const TRect cell = Cell(index);
  const int width = std::min(size.cx, available.cx - source.X);
  const int height = std::min(size.cy, available.cy - source.Y);
  const BitmapDC image(images), shape(masks);
  PatBlt(image, cell.Left, cell.Top, size.cx, size.cy, BLACKNESS);
  BitBlt(image, cell.Left, cell.Top, width, height, bitmap, source.X, source.Y, SRCCOPY);
  // What a smaller bitmap leaves free is transparent.
  PatBlt(shape, cell.Left, cell.Top, size.cx, size.cy, WHITENESS);
  if (mask)
    BitBlt(shape, cell.Left, cell.Top, width, height, mask, source.X, source.Y, SRCCOPY);
  else
    PatBlt(shape, cell.Left, cell.Top, width, height, BLACKNESS);
}

int ImageCountInBitmap(TSize bitmap, TSize image) {
  if (image.cx <= 0 || image.cy <= 0 || bitmap.cx % image.cx != 0 || bitmap.cy % image.cy != 0)
    return 1;
  return (bitmap.cx / image.cx) * (bitmap.cy / image.cy);
}

HIMAGELIST ImageList_Create(int width, int height, int, int initial, int grow) {
  if (width <= 0 || height <= 0 || width > kMostSide || height > kMostSide) return nullptr;
  auto* list = new ImageList;
  list->size = {width, height};
  list->grow = grow;
  list->Reserve(initial);
  return HIMAGELIST(Lists().Add(list));
}

HIMAGELIST ImageList_Duplicate(HIMAGELIST handle) {
  const ImageList* list = Find(handle);
  if (!list) return nullptr;
  auto* copy = new ImageList(*list);
  copy->images = CopyBitmap(list->images);
  copy->masks = CopyBitmap(list->masks);
  return HIMAGELIST(Lists().Add(copy));
}

bool ImageList_Destroy(HIMAGELIST handle) {
  const std::unique_ptr<ImageList> list(Find(handle));
  Lists().Remove(handle.Value());
  return list != nullptr;
}

int ImageList_GetImageCount(HIMAGELIST handle) {
  const ImageList* list = Find(handle);
  return list ? list->count : 0;
}

bool ImageList_GetIconSize(HIMAGELIST handle, int& width, int& height) {
  const ImageList* list = Find(handle);
  if (!list) return false;
  width = list->size.cx;
  height = list->size.cy;
  return true;
}

int ImageList_Add(HIMAGELIST handle, HBITMAP bitmap, HBITMAP mask) {
  ImageList* list = Find(handle);
  if (!list) return -1;
  if (!mask) return AddAll(*list, bitmap, nullptr);
  return AddAll(*list, bitmap, BitmapDC(mask));
}

int ImageList_AddMasked(HIMAGELIST handle, HBITMAP bitmap, COLORREF transparent) {
  ImageList* list = Find(handle);
  if (!list) return -1;
  // A copy into black and white turns the background colour white.
  const BitmapDC source(bitmap);
  SetBkColor(source, transparent);
  return AddAll(*list, bitmap, source);
}

bool ImageList_Replace(HIMAGELIST handle, int index, HBITMAP bitmap, HBITMAP mask) {
  ImageList* list = Find(handle);
  const TSize size = SizeOf(bitmap);
  if (!list || !list->Has(index) || size.cx <= 0 || size.cy <= 0) return false;
  const BitmapDC source(bitmap), shape(mask);
  list->SetCell(index, source, mask ? HDC(shape) : HDC(), {}, size);
  return true;
}

bool ImageList_Remove(HIMAGELIST handle, int index) {
  ImageList* list = Find(handle);
  if (!list || (index != -1 && !list->Has(index))) return false;
  if (index != -1)
    for (int i = index; i + 1 < list->count; ++i) list->MoveCell(i, i + 1);
  const int left = index == -1 ? 0 : list->count - 1;
  list->ClearCells(left);
  list->count = left;
  return true;
}

bool ImageList_Copy(HIMAGELIST target, int to, HIMAGELIST source, int from, int flags) {
  ImageList* list = Find(target);
  if (!list || target != source || !list->Has(to) || !list->Has(from)) return false;
  if (flags & ILCF_SWAP)
    list->ExchangeCells(to, from);
  else
    list->MoveCell(to, from);
  return true;
}

bool ImageList_GetImageInfo(HIMAGELIST handle, int index, IMAGEINFO& info) {
  const ImageList* list = Find(handle);
  if (!list || !list->Has(index)) return false;
  info = {list->images, list->masks, list->Cell(index)};
  return true;
}

bool ImageList_Draw(HIMAGELIST handle, int index, HDC dc, int x, int y, ImageLook look) {
  constexpr std::uint8_t kDisabledAlpha = 110;
  const ImageList* list = Find(handle);
  if (!list || !list->Has(index)) return false;
  const HBITMAP picture = ReadyToDraw(*list, index, look);
  const TSize size = list->size;
  const bool drawn = AlphaBlend(dc, Bounds(x, y, size.cx, size.cy), BitmapDC(picture),
                                Bounds(0, 0, size.cx, size.cy),
                                look == ImageLook::Disabled ? kDisabledAlpha : 255);
  DeleteObject(picture);
  return drawn;
}

bool ImageList_Write(HIMAGELIST handle, TStream* stream) {
  const ImageList* list = Find(handle);
  if (!list || !stream) return false;
  for (const int value : {int(kMark), list->size.cx, list->size.cy, list->count})
    stream->WriteValue(static_cast<std::int32_t>(value));
  if (list->count == 0) return true;
  const int height = list->Cell(list->count - 1).Bottom;
  WritePicture(stream, list->images, height);
  WritePicture(stream, list->masks, height);
  return true;
}

HIMAGELIST ImageList_Read(TStream* stream) {
  if (stream->ReadValue<std::uint32_t>() != kMark) return nullptr;
  const int width = stream->ReadValue<std::int32_t>();
  const int height = stream->ReadValue<std::int32_t>();
  const int count = stream->ReadValue<std::int32_t>();
  if (width <= 0 || width > kMostSide || height <= 0 || height > kMostSide || count < 0 ||
      count > kMostImages)
    return nullptr;
  if (count == 0) return ImageList_Create(width, height, ILC_COLOR32 | ILC_MASK, 0, 0);

  // Only pictures that are really there get memory.
  const PixelImage images = ReadPicture(stream), masks = ReadPicture(stream);
  const std::int64_t rows = (count + kColumns - 1) / kColumns;
  for (const PixelImage* picture : {&images, &masks})
    if (picture->width != width * kColumns || picture->height != height * rows)
      throw EInvalidGraphic("Image list is not valid");
  const HIMAGELIST handle = ImageList_Create(width, height, ILC_COLOR32 | ILC_MASK, count, 0);
  ImageList* list = Find(handle);
  std::copy(images.pixels.begin(), images.pixels.end(), GetBitmapPixels(list->images).pixels);
  std::copy(masks.pixels.begin(), masks.pixels.end(), GetBitmapPixels(list->masks).pixels);
  list->count = count;
  return handle;
}
