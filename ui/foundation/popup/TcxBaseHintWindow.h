#pragma once

#include "HintAnimation.h"
#include "THintWindow.h"

// Hears which part of a control a hint is about.
class IcxHintAreaReceiver {
 public:
  virtual void SetHintAreaBounds(const TRect& rect) = 0;

 protected:
  ~IcxHintAreaReceiver() = default;
};

// The base of the library's hints: on the work area of its monitor whatever its place, and never in
// the mouse's way.
class TcxBaseHintWindow : public THintWindow, public virtual IcxHintAreaReceiver {
  CLASS(TcxBaseHintWindow, THintWindow)
 public:
  // Erased by its brush; else all of it is painted.
  bool StandardErase = false;
  TcxHintAnimation AnimationKind = hanAuto;
  int AnimationTime = 100;  // milliseconds

  void ActivateHint(const TRect& rect, const std::string& hint) override;
  void SetBounds(int left, int top, int width, int height) override;
  void SetHintAreaBounds(const TRect& rect) override { hintArea_ = rect; }
  // Until the hint has been shown.
  TRect HintAreaBounds() const { return hintArea_; }

 protected:
  void Destroy() override;
  void Dispatch(TMessage& message) override;
  virtual void AdjustActivateRect(TRect& rect) {}
  // The place to give the window another shape.
  virtual void EnableRegion() {}
  virtual void ShowHintWindow();

 private:
  void LetAppear(const std::string& hint);
  void Appeared(TObject*) {
    if (HandleAllocated()) EnableRegion();
  }

  HintAnimation* animation_ = nullptr;  // once one was needed
  TRect hintArea_;
};
