#include "Icons.h"

#include <algorithm>
#include <memory>

#include "BitmapDC.h"
#include "Bitmaps.h"
#include "Blits.h"
#include "Premultiply.h"

struct IconObject {
  std::vector<IconImage> images;
};

namespace {

HandleTable<IconObject>& Table() {
  static auto* const table = new HandleTable<IconObject>;
  return *table;
}

}  // namespace

HICON CreateIcon(std::vector<IconImage> images) {
  if (images.empty()) return nullptr;
  return HICON(Table().Add(new IconObject{std::move(images)}));
}

bool DestroyIcon(HICON icon) {
  const std::unique_ptr<IconObject> object(Table().Find(icon.Value()));
  Table().Remove(icon.Value());
  return object != nullptr;
}

std::span<const IconImage> IconImages(HICON icon) {
  const IconObject* object = Table().Find(icon.Value());
  return object ? object->images : std::span<const IconImage>();
}

const IconImage* BestImage(std::span<const IconImage> images, TSize size) {
  const IconImage* best = nullptr;
  const auto lacks = [&](const IconImage* icon) {
    return icon->image.width < size.cx || icon->image.height < size.cy;
  };
  for (const IconImage& icon : images) {
    const bool better =
        !best || (lacks(best) ? icon.image.width > best->image.width
                              : !lacks(&icon) && icon.image.width < best->image.width);
    if (better) best = &icon;
  }
  return best;
}

bool DrawIconEx(HDC dc, int x, int y, HICON icon, int width, int height) {
  const IconImage* best = BestImage(IconImages(icon), {width, height});
  if (!best) return false;
  const PixelImage& image = best->image;
  const HBITMAP bitmap = CreateBitmap(image.width, image.height);
  std::transform(image.pixels.begin(), image.pixels.end(), GetBitmapPixels(bitmap).pixels,
                 Premultiply);
  const bool drawn =
      AlphaBlend(dc, Bounds(x, y, width ? width : image.width, height ? height : image.height),
                 BitmapDC(bitmap), Bounds(0, 0, image.width, image.height), 255);
  DeleteObject(bitmap);
  return drawn;
}
