#pragma once

#include "TcxProgressBarProperties.h"

class TcxCustomProgressBar;
class TcxTimer;

// Moves the light or the marquee of a progress bar. Its timer runs only while something moves.
class TcxProgressAnimation : public TObject {
  CLASS(TcxProgressAnimation, TObject)
 public:
  using TObject::Create;
  virtual void Create(TcxCustomProgressBar* bar);

  // The settings may have changed, or the bar can be seen again.
  void Update();
  bool IsRunning() const;

 protected:
  void Destroy() override;

 private:
  struct Course {
    TcxProgressBarBarStyle style;
    TcxProgressBarOrientation orientation;
    TcxProgressBarAnimationPath path;
    int speed;
    bool marquee;
    bool operator==(const Course&) const = default;
  };

  bool IsWanted() const;
  void Restart();
  void Tick(TObject* sender);
  void Advance();
  void Pause();

  TcxCustomProgressBar* bar_ = nullptr;
  TcxTimer* timer_ = nullptr;
  Course course_{};
  int direction_ = 1;
  bool isPausing_ = false;
};
