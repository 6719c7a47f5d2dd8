#pragma once

#include "TCanvas.h"
#include "WindowTypes.h"

class TControl;

// The canvas of a control, in its own coordinates. It borrows the paint context during Paint, and
// takes one of the window when something is drawn at another time.
class TControlCanvas : public TCanvas {
  CLASS(TControlCanvas, TCanvas)
 public:
  TControl* Control() const { return control_; }
  void SetControl(TControl* value) { control_ = value; }
  // Has the control's font once that is another one.
  void FollowFont();
  // Gives the window's context back.
  void FreeHandle();
  // The same for all that have a context of this window, which is going.
  static void ReleaseAllOf(HWND window);

 protected:
  void Destroy() override;
  void CreateHandle() override;

 private:
  TControl* control_ = nullptr;
  HWND window_;
  HDC own_;
  HFONT followed_;
};

// What a control keeps in such a field, made when it is first needed.
TControlCanvas* CanvasIn(TControlCanvas*& field, TControl* control);

// Lets a canvas draw on a given context until the scope ends.
class [[nodiscard]] CanvasOnDC {
 public:
  CanvasOnDC(TControlCanvas* canvas, HDC dc) : canvas_(canvas) {
    canvas->FreeHandle();
    canvas->Lock();
    canvas->SetHandle(dc);
  }
  ~CanvasOnDC() {
    canvas_->SetHandle({});
    canvas_->Unlock();
  }
  CanvasOnDC(const CanvasOnDC&) = delete;
  CanvasOnDC& operator=(const CanvasOnDC&) = delete;

 private:
  TControlCanvas* canvas_;
};
