#pragma once

#include "TCustomControl.h"

class TDragImageList;

// The first picture of a list as a window of its own that follows the mouse and lets it through.
class DragPicture : public TCustomControl {
  CLASS(DragPicture, TCustomControl)
 public:
  using TCustomControl::Create;
  virtual void Create(TDragImageList* images);
  void MoveTo(TPoint screen);

 protected:
  void CreateParams(TCreateParams& params) override;
  void CreateWnd() override;
  void Dispatch(TMessage& message) override;
  void Paint() override;

 private:
  TDragImageList* images_ = nullptr;
};
