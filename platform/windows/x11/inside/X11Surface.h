#pragma once

#include <memory>

#include "DrawTarget.h"
#include "X11Connection.h"

// A window's pixels: in memory that the server reads too, or, where it can't (a remote desktop),
// in plain memory that is sent.
class X11Surface {
 public:
  X11Surface(X11Connection& connection, const XVisualInfo& visual);
  ~X11Surface();
  X11Surface(const X11Surface&) = delete;
  X11Surface& operator=(const X11Surface&) = delete;

  // Pixels that both sizes have stay; new ones are 0.
  void Resize(TSize size);
  // All pixels will be drawn: their memory is fetched at once, which is faster than page by page.
  void AwaitPainting();
  PixelBuffer Pixels() const;
  // Puts areas on the window. Afterwards the pixels may be drawn on again.
  void Send(::Window window, std::span<const TRect> areas);

 private:
  class Memory;

  void SendConverted(::Window window, const TRect& area);

  X11Connection& connection_;
  XVisualInfo visual_;
  bool isNative_ = false;  // the server's pixels are laid out like ours
  ::GC context_ = nullptr;
  TSize size_;
  std::unique_ptr<Memory> memory_;
};
