#pragma once

#include "TCustomControl.h"

using TBevelWidth = int;

// A surface for other controls, with a text and up to two bevels, the inner one inside the outer.
class TCustomPanel : public TCustomControl {
  CLASS(TCustomPanel, TCustomControl)
 public:
  void Create(TComponent* owner) override;

  TAlignment Alignment() const { return alignment_; }
  void SetAlignment(TAlignment value);
  TBevelCut BevelInner() const { return bevelInner_; }
  void SetBevelInner(TBevelCut value);
  TBevelCut BevelOuter() const { return bevelOuter_; }
  void SetBevelOuter(TBevelCut value);
  TBevelWidth BevelWidth() const { return bevelWidth_; }
  void SetBevelWidth(TBevelWidth value);
  TBorderStyle BorderStyle() const { return borderStyle_; }
  void SetBorderStyle(TBorderStyle value);

  // Kept for stored forms: there is no docking manager, and no designer that moves what is on it.
  bool UseDockManager = true;
  bool Locked = false;

 protected:
  void CreateParams(TCreateParams& params) override;
  void Dispatch(TMessage& message) override;
  void AdjustClientRect(TRect& rect) override;
  void Paint() override;

 private:
  void BevelsChanged();

  TAlignment alignment_ = taCenter;
  TBevelCut bevelInner_ = bvNone;
  TBevelCut bevelOuter_ = bvRaised;
  TBorderStyle borderStyle_ = bsNone;
  TBevelWidth bevelWidth_ = 1;
};

class TPanel : public TCustomPanel {
  PUBLISHED_CLASS(TPanel, TCustomPanel)
};
