#pragma once

#include <span>
#include <vector>

#include "GdiObjects.h"
#include "PictureFiles.h"

// One picture in several sizes, shared by a handle.
struct IconObject;
using HICON = Handle<IconObject>;

HICON CreateIcon(std::vector<IconImage> images);
bool DestroyIcon(HICON icon);
// Empty for a handle that is gone.
std::span<const IconImage> IconImages(HICON icon);
// The picture that is best drawn at a size: the smallest that is large enough. Nil when there is
// none.
const IconImage* BestImage(std::span<const IconImage> images, TSize size);

// Width and height 0: the icon's own.
bool DrawIconEx(HDC dc, int x, int y, HICON icon, int width, int height);
