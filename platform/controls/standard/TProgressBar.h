#pragma once

#include "TCustomControl.h"

NAMED_ENUM(TProgressBarOrientation, pbHorizontal, pbVertical)

// How far a piece of work has come. Any numbers do: an empty range shows no progress.
class TProgressBar : public TCustomControl {
  PUBLISHED_CLASS(TProgressBar, TCustomControl)
 public:
  void Create(TComponent* owner) override;

  int Min() const { return min_; }
  void SetMin(int value) { Change(min_, value); }
  int Max() const { return max_; }
  void SetMax(int value) { Change(max_, value); }
  int Position() const { return position_; }
  void SetPosition(int value);  // is seen at once
  TProgressBarOrientation Orientation() const { return orientation_; }
  void SetOrientation(TProgressBarOrientation value);
  bool Smooth() const { return smooth_; }  // the theme's bar is always smooth
  void SetSmooth(bool value) { smooth_ = value; }

 protected:
  void Paint() override;

 private:
  void Change(int& field, int value);
  TRect DoneArea();

  int min_ = 0;
  int max_ = 100;
  int position_ = 0;
  TProgressBarOrientation orientation_ = pbHorizontal;
  bool smooth_ = false;
};
