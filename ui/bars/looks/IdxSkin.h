#pragma once

#include <string>

#include "GdiObjects.h"
#include "Rect.h"
#include "TColor.h"

// Draws bars in place of the system: each element by the number of its part and its SkinState.
class IdxSkin {
 public:
  virtual void DrawBackground(HDC dc, const TRect& rect, int part, int state) = 0;
  virtual void DrawCaption(HDC dc, const std::string& text, const TRect& rect, int part,
                           int state) = 0;
  virtual TRect GetCaptionRect(const TRect& rect, int part) = 0;
  virtual TRect GetContentOffsets(int part) = 0;
  // Of the look-and-feel that editors in the bars take; empty for none.
  virtual std::string GetSkinName() = 0;
  virtual TColor GetPartColor(int part, int state = 0) = 0;
  virtual int GetPartSize(int part) = 0;

 protected:
  ~IdxSkin() = default;
};
