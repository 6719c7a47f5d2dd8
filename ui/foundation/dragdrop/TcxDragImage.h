#pragma once

#include "TBitmap.h"
#include "TcxPopupWindow.h"

// The base of what a drag shows above all windows: it follows the mouse and never takes it.
class TcxCustomDragImage : public TcxPopupWindow {
  CLASS(TcxCustomDragImage, TcxPopupWindow)
 public:
  void CreateNew(TComponent* owner) override;

  // Whose window it belongs to; without one, the active form's.
  ObjectLink<TCustomForm> OwnerWindowControl;

  bool IsAlphaBlendingUsed() const;
  // The size, and the point that the mouse holds it by.
  void SetImageBounds(const TRect& rect, TPoint grabbed);
  // Where the mouse is on the screen.
  void MoveTo(TPoint mouse);

 protected:
  void CreateParams(TCreateParams& params) override;
  void Dispatch(TMessage& message) override;

 private:
  TPoint grabOffset_;
};

// A picture of what is dragged, as large as the window.
class TcxDragImage : public TcxCustomDragImage {
  CLASS(TcxDragImage, TcxCustomDragImage)
 public:
  void CreateNew(TComponent* owner) override;
  void SetBounds(int left, int top, int width, int height) override;

  TBitmap* ImageBitmap() const { return bitmap_; }
  TcxCanvas* BitmapCanvas() const { return bitmapCanvas_; }

 protected:
  void FreeParts() override;
  void Paint() override;

 private:
  TBitmap* bitmap_ = nullptr;
  TcxCanvas* bitmapCanvas_ = nullptr;
};
