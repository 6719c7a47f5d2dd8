#pragma once

#include "Clipping.h"
#include "TcxRegion.h"

// Gives a device context its clip region back when the scope ends.
class [[nodiscard]] SavedClip {
 public:
  explicit SavedClip(HDC dc) : dc_(dc), wasSet_(GetClipRgn(dc, region_.Handle()) == 1) {}
  ~SavedClip() { SelectClipRgn(dc_, wasSet_ ? region_.Handle() : HRGN()); }
  SavedClip(const SavedClip&) = delete;
  SavedClip& operator=(const SavedClip&) = delete;

 private:
  HDC dc_;
  TcxRegion region_;
  bool wasSet_;
};
