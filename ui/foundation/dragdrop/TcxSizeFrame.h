#pragma once

#include "TcxDragImage.h"

// A hollow rectangle that shows the size something will get.
class TcxSizeFrame : public TcxCustomDragImage {
  CLASS(TcxSizeFrame, TcxCustomDragImage)
 public:
  virtual void CreateWithFrameWidth(int width);
  // On the screen. One that is too small for its ring keeps the shape it has.
  void SetFrameRect(const TRect& rect);

 protected:
  void Paint() override;

 private:
  int ringWidth_ = 0;
};
