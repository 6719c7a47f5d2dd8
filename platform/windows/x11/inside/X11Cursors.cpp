#include "X11Cursors.h"

namespace {

// In DeviceCursor's order: the names of today's themes, then the old ones, which every server can
// draw.
constexpr std::array<const char*, 3> kNames[] = {
    {"default", "left_ptr"},
    {"text", "xterm"},
    {"wait", "watch"},
    {"crosshair", "cross"},
    {"up-arrow", "up_arrow", "sb_up_arrow"},
    {"nwse-resize", "size_fdiag", "bottom_right_corner"},
    {"nesw-resize", "size_bdiag", "bottom_left_corner"},
    {"ew-resize", "size_hor", "sb_h_double_arrow"},
    {"ns-resize", "size_ver", "sb_v_double_arrow"},
    {"move", "size_all", "fleur"},
    {"not-allowed", "crossed_circle", "X_cursor"},
    {"pointer", "hand2"},
    {"help", "question_arrow"},
    {"progress", "left_ptr_watch", "watch"},
    {"col-resize", "split_h", "sb_h_double_arrow"},
    {"row-resize", "split_v", "sb_v_double_arrow"},
};
static_assert(std::size(kNames) == static_cast<std::size_t>(DeviceCursor::Hidden));

std::uint32_t Premultiply(std::uint32_t pixel) {
  const std::uint32_t alpha = pixel >> 24;
  const auto channel = [&](int shift) {
    return ((pixel >> shift & 0xFF) * alpha + 127) / 255 << shift;
  };
  return alpha << 24 | channel(16) | channel(8) | channel(0);
}

}  // namespace

X11Cursors::~X11Cursors() {
  if (connection_.IsLost()) return;
  for (const ::Cursor cursor : cursors_) {
    if (cursor) XFreeCursor(connection_.Get(), cursor);
  }
  if (drawn_) XFreeCursor(connection_.Get(), drawn_);
}

::Cursor X11Cursors::Get(DeviceCursor cursor, const DeviceCursorPicture* picture) {
  if (cursor == DeviceCursor::Picture) {
    return picture ? FromPicture(*picture) : Get(DeviceCursor::Arrow, nullptr);
  }
  ::Cursor& known = cursors_[static_cast<std::size_t>(cursor)];
  if (!known) known = cursor == DeviceCursor::Hidden ? MakeHidden() : Load(cursor);
  return known;
}

::Cursor X11Cursors::Load(DeviceCursor cursor) {
  for (const char* const name : kNames[static_cast<std::size_t>(cursor)]) {
    if (!name) break;
    if (const ::Cursor found = XcursorLibraryLoadCursor(connection_.Get(), name)) return found;
  }
  return 0;
}

::Cursor X11Cursors::MakeHidden() {
  std::uint32_t clear = 0;
  XcursorImage image = {};
  image.version = XCURSOR_IMAGE_VERSION;
  image.size = image.width = image.height = 1;
  image.pixels = &clear;
  return XcursorImageLoadCursor(connection_.Get(), &image);
}

::Cursor X11Cursors::FromPicture(const DeviceCursorPicture& picture) {
  const PixelBuffer& source = picture.pixels;
  std::vector<std::uint32_t> pixels;
  for (int y = 0; y < source.height; ++y) {
    const std::uint32_t* const row = source.pixels + y * source.stride;
    for (int x = 0; x < source.width; ++x) pixels.push_back(Premultiply(row[x]));
  }
  if (pixels.empty()) return Get(DeviceCursor::Arrow, nullptr);
  // The same picture is set again with every move of the mouse.
  if (drawn_ && drawnWidth_ == source.width && drawnHotSpot_ == picture.hotSpot &&
      drawnPixels_ == pixels) {
    return drawn_;
  }
  if (drawn_) XFreeCursor(connection_.Get(), drawn_);
  drawnPixels_ = std::move(pixels);
  drawnHotSpot_ = picture.hotSpot;
  drawnWidth_ = source.width;
  XcursorImage image = {};
  image.version = XCURSOR_IMAGE_VERSION;
  image.size = std::max(source.width, source.height);
  image.width = source.width;
  image.height = source.height;
  image.xhot = std::clamp(picture.hotSpot.X, 0, source.width - 1);
  image.yhot = std::clamp(picture.hotSpot.Y, 0, source.height - 1);
  image.pixels = drawnPixels_.data();
  drawn_ = XcursorImageLoadCursor(connection_.Get(), &image);
  return drawn_;
}
