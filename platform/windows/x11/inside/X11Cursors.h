#pragma once

#include <array>
#include <vector>

#include "DisplayDevice.h"
#include "X11Connection.h"

// The mouse's pictures: the desktop's own by name, and drawn ones.
class X11Cursors {
 public:
  explicit X11Cursors(X11Connection& connection) : connection_(connection) {}
  ~X11Cursors();
  X11Cursors(const X11Cursors&) = delete;
  X11Cursors& operator=(const X11Cursors&) = delete;

  // Valid until the next picture.
  ::Cursor Get(DeviceCursor cursor, const DeviceCursorPicture* picture);

 private:
  ::Cursor Load(DeviceCursor cursor);
  ::Cursor MakeHidden();
  ::Cursor FromPicture(const DeviceCursorPicture& picture);

  X11Connection& connection_;
  std::array<::Cursor, static_cast<std::size_t>(DeviceCursor::Picture)> cursors_ = {};
  ::Cursor drawn_ = 0;
  std::vector<std::uint32_t> drawnPixels_;
  TPoint drawnHotSpot_;
  int drawnWidth_ = 0;
};
