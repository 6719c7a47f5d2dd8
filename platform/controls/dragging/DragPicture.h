#pragma once

#include "TCustomControl.h"

class TDragImageList;

// A window that floats above all others during a drag. One sees through it, and so does the mouse.
class DragSheet : public TCustomControl {
  CLASS(DragSheet, TCustomControl)
 protected:
  void CreateParams(TCreateParams& params) override;
  void CreateWnd() override;
  void Dispatch(TMessage& message) override;
  virtual std::uint8_t Opacity() { return 176; }
};

// The first picture of a list, which follows the mouse.
class DragPicture : public DragSheet {
  CLASS(DragPicture, DragSheet)
 public:
  using DragSheet::Create;
  virtual void Create(TDragImageList* images);
  void MoveTo(TPoint screen);

 protected:
  void Paint() override;

 private:
  TDragImageList* images_ = nullptr;
};
