#pragma once

#include "Event.h"
#include "TComponent.h"

// Fires OnTimer every Interval milliseconds while it is enabled and has a handler, whenever no
// other message waits. Each change starts a full interval anew.
class TcxTimer : public TComponent {
  PUBLISHED_CLASS(TcxTimer, TComponent)
 public:
  bool Enabled() const { return enabled_; }
  void SetEnabled(bool value);
  int Interval() const { return interval_; }
  void SetInterval(int value);  // 0 is ignored
  const TNotifyEvent& OnTimer() const { return onTimer_; }
  void SetOnTimer(TNotifyEvent value);

  void RestartTimer();
  bool Running() const { return timer_ != 0; }

 protected:
  void Destroy() override;
  virtual void FireTimer() { onTimer_(this); }

 private:
  void StopTimer();

  TNotifyEvent onTimer_;
  std::uintptr_t timer_ = 0;
  int interval_ = 1000;
  bool enabled_ = true;
};

// One that waits until it is enabled.
TcxTimer* NewWaitingTimer(TNotifyEvent onTimer, int interval = 1000);
