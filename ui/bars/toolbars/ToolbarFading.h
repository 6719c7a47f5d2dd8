#pragma once

#include "BarTypes.h"
#include "TdxFadingObjectHelper.h"

class TdxBarControl;

// Let a toolbar's mark and the buttons at the end of a main menu become hot softly.

class TdxBarControlMarkFadingHelper : public TdxFadingObjectHelper {
  CLASS(TdxBarControlMarkFadingHelper, TdxFadingObjectHelper)
 public:
  using TdxFadingObjectHelper::Create;
  virtual void Create(TdxBarControl* control) { control_ = control; }
  bool CanFade() override;
  void FadingInvalidate() override;
  void GetFadingImages(FadingImages& images) override;

 private:
  TdxBarControl* control_ = nullptr;
};

class TdxBarControlMDIButtonFadingHelper : public TdxFadingObjectHelper {
  CLASS(TdxBarControlMDIButtonFadingHelper, TdxFadingObjectHelper)
 public:
  using TdxFadingObjectHelper::Create;
  virtual void Create(TdxBarControl* control, BarMdiButton button) {
    control_ = control;
    button_ = button;
  }
  bool CanFade() override;
  void FadingInvalidate() override;
  void GetFadingImages(FadingImages& images) override;

 private:
  TdxBarControl* control_ = nullptr;
  BarMdiButton button_ = mbClose;
};
