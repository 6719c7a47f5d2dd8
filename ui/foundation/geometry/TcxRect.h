#pragma once

#include "Event.h"
#include "Rect.h"
#include "TPersistent.h"

// A rectangle as a property of a component.
class TcxRect : public TPersistent {
  PUBLISHED_CLASS(TcxRect, TPersistent)
 public:
  TNotifyEvent OnChange;

  void Create() override { CreateForOwner(nullptr); }
  virtual void CreateForOwner(TPersistent* owner) { owner_ = owner; }
  void Assign(TPersistent* source) override;
  TPersistent* GetOwner() override { return owner_; }

  const TRect& Bounds() const { return bounds_; }
  void SetBounds(TRect value);
  bool SameBounds(const TRect& value) const { return bounds_ == value; }

  int Left() const { return bounds_.Left; }
  int Top() const { return bounds_.Top; }
  int Right() const { return bounds_.Right; }
  int Bottom() const { return bounds_.Bottom; }
  void SetLeft(int value) { SetSide(&TRect::Left, value); }
  void SetTop(int value) { SetSide(&TRect::Top, value); }
  void SetRight(int value) { SetSide(&TRect::Right, value); }
  void SetBottom(int value) { SetSide(&TRect::Bottom, value); }

 protected:
  // May change new bounds before they are compared and stored.
  virtual void AdjustBounds(TRect& bounds) {}

 private:
  void SetSide(int TRect::*side, int value) {
    TRect bounds = bounds_;
    bounds.*side = value;
    SetBounds(bounds);
  }

  TPersistent* owner_ = nullptr;
  TRect bounds_;
};
