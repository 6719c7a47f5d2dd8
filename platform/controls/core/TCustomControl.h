#pragma once

#include "TWinControl.h"

class TCanvas;
class TControlCanvas;

// A window control that draws itself on its Canvas, in Paint.
class TCustomControl : public TWinControl {
  CLASS(TCustomControl, TWinControl)
 public:
  TCanvas* Canvas();

 protected:
  void FreeParts() override;
  void PaintHandler(TMessage& message) override;
  void PaintWindow(HDC dc) override;
  virtual void Paint() {}

 private:
  TControlCanvas* canvas_ = nullptr;  // by CanvasIn
};

// A control without a window; its parent paints it.
class TGraphicControl : public TControl {
  CLASS(TGraphicControl, TControl)
 public:
  TCanvas* Canvas();

 protected:
  void FreeParts() override;
  void Dispatch(TMessage& message) override;
  virtual void Paint() {}

 private:
  TControlCanvas* canvas_ = nullptr;  // by CanvasIn
};
