#pragma once

#include "EventLoop.h"

// While it lives, the signals that ask a program to end (logout, Ctrl+C, a polite kill) become a
// call of the event loop. A reader of its output that has gone ends nothing.
class EndSignals : public TObject {
  CLASS(EndSignals, TObject)
 public:
  void Create() override { Create(EventLoop::Callback()); }
  virtual void Create(EventLoop::Callback end);

 protected:
  void Destroy() override;

 private:
  void Arrive();

  EventLoop::Callback end_;
};
