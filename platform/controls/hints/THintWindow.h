#pragma once

#include "TCustomControl.h"

// The small window that explains what the mouse is over. It never takes the focus.
class THintWindow : public TCustomControl {
  CLASS(THintWindow, TCustomControl)
 public:
  void Create(TComponent* owner) override;
  // The size the text will take, as a rectangle at (0, 0).
  virtual TRect CalcHintRect(int maxWidth, const std::string& hint, void* data);
  virtual void ActivateHint(const TRect& rect, const std::string& hint);
  virtual void ActivateHintData(const TRect& rect, const std::string& hint, void* data) {
    ActivateHint(rect, hint);
  }
  virtual void ReleaseHandle() { DestroyHandle(); }
  // Notes bounds without moving the window.
  void UpdateBoundsRect(const TRect& rect);

 protected:
  void CreateParams(TCreateParams& params) override;
  void Dispatch(TMessage& message) override;
  void Paint() override;
};
