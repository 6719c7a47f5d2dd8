#pragma once

#include "CopyPublished.h"
#include "TPersistent.h"

class TcxCustomButton;

// What lets a button stand in a tool bar. Buttons of one parent with the same GroupIndex share
// these options and hold a Down state, at most one of them at a time.
class TcxSpeedButtonOptions : public TPersistent {
  SETTINGS_CLASS(TcxSpeedButtonOptions, TPersistent)
 public:
  void Create() override {}
  virtual void Create(TcxCustomButton* button) { button_ = button; }

  int GroupIndex() const { return groupIndex_; }
  void SetGroupIndex(int value);
  // Without it a click leaves the focus where it is.
  bool CanBeFocused() const { return canBeFocused_; }
  void SetCanBeFocused(bool value) { SetShared(canBeFocused_, value); }
  // A click on the one that is down releases it.
  bool AllowAllUp() const { return allowAllUp_; }
  void SetAllowAllUp(bool value) { SetShared(allowAllUp_, value); }
  bool Down() const { return down_; }
  void SetDown(bool value);
  // Both only for those that cannot be focused: no frame until the mouse comes, and no face.
  bool Flat() const { return flat_; }
  void SetFlat(bool value) { SetShared(flat_, value); }
  bool Transparent() const { return transparent_; }
  void SetTransparent(bool value) { SetShared(transparent_, value); }

  bool IsSpeedButton() const { return !canBeFocused_ || groupIndex_ != 0; }

 private:
  friend class TcxCustomButton;
  void SetShared(bool& option, bool value);
  void NotifyGroup();
  void FollowGroup(const TcxSpeedButtonOptions& sender);

  TcxCustomButton* button_ = nullptr;
  int groupIndex_ = 0;
  bool canBeFocused_ = true;
  bool allowAllUp_ = false;
  bool down_ = false;
  bool flat_ = false;
  bool transparent_ = false;
};
