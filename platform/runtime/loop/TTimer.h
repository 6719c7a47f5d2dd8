#pragma once

#include "EventLoop.h"
#include "TComponent.h"

// Fires OnTimer every Interval milliseconds while it is enabled; an interval of 0 never does.
// Changing Interval, or switching it off and on, starts a full interval anew, also inside the tick;
// it may be freed in its own event.
class TTimer : public TComponent {
  PUBLISHED_CLASS(TTimer, TComponent)
 public:
  void Create(TComponent* owner) override;

  bool Enabled() const { return enabled_; }
  void SetEnabled(bool value);
  int Interval() const { return interval_; }
  void SetInterval(int value);
  TNotifyEvent OnTimer;

 protected:
  void Destroy() override;
  virtual void Timer() { OnTimer(this); }

 private:
  void Restart();

  EventLoop::TimerId timer_ = 0;
  int interval_ = 0;
  bool enabled_ = false;
};
