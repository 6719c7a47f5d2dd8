#pragma once

#include "EventLoop.h"
#include "ObjectLink.h"
#include "TControl.h"

class THintWindow;

// Of "short|long" the part that the whole program shows, in its status bar.
std::string LongHint(const std::string& hint);

// When a control's hint shows: once the mouse has rested on it, sooner when another one was just
// there. A control may divide itself into areas with hints of their own (THintInfo::CursorRect).
class HintKeeper : public TObject {
  CLASS(HintKeeper, TObject)
 public:
  // The mouse is over this control now; nil for none.
  void MouseOver(TControl* control);
  void MouseAt(TPoint screen);
  // Nothing more until the mouse leaves the area that it is in.
  void Cancel() { Hide(); }

 protected:
  void Destroy() override;

 private:
  void TellProgram();
  void Begin();
  void Show();
  void Hide();
  void StartTimer(int milliseconds, EventLoop::Callback tick);
  void StopTimer();

  ObjectLink<TControl> under_;    // the mouse
  std::string text_;              // its hint, or that of a parent
  ObjectLink<TControl> control_;  // whose hint window it is
  ObjectLink<THintWindow> window_;
  EventLoop::TimerId timer_ = 0;
  TRect area_;  // on the screen
  TPoint mouse_;
  bool waiting_ = false;  // for the mouse to rest
  std::int64_t hiddenAt_ = 0;
};
