#pragma once

#include <cstdint>

#include "Event.h"
#include "Rect.h"
#include "TObject.h"

class TcxTimer;
class TWinControl;

// How a hint comes up: it slides in from a side, grows from its middle or fades in.
enum TcxHintAnimation : std::uint8_t {
  hanFromLeft,
  hanFromRight,
  hanFromTop,
  hanFromBottom,
  hanCenter,
  hanHide,      // these two are no ways to appear:
  hanActivate,  // it is there at once
  hanFade,
  hanAuto,  // as the system has it
  hanNone,
};

// What the system makes of a wish.
TcxHintAnimation ResolveHintAnimation(TcxHintAnimation wanted);

// Lets a window appear little by little. It is painted once; what grows is the part that shows.
class HintAnimation : public TObject {
  CLASS(HintAnimation, TObject)
 public:
  void Create() override {}
  virtual void Create(TWinControl* window);

  // Before the window is shown; it takes so many milliseconds.
  void Start(TcxHintAnimation kind, int time);
  // At once.
  void Finish();

  TNotifyEvent OnFinished;

 protected:
  void Destroy() override;

 private:
  void Tick(TObject* sender);
  void ShowFrame();
  TRect ShownPart() const;

  TWinControl* window_ = nullptr;
  TcxTimer* timer_ = nullptr;
  int frame_ = 0;
  int frameCount_ = 0;
  TcxHintAnimation kind_ = hanNone;
};
