#pragma once

#include "IcxNavigator.h"
#include "TImageList.h"

class TcxCustomNavigatorButtons;

// One button of a navigator.
class TcxNavigatorButton : public TPersistent {
  PUBLISHED_CLASS(TcxNavigatorButton, TPersistent)
 public:
  void Create() override {}
  virtual void Create(TcxCustomNavigatorButtons* buttons, TcxNavigatorButtonIndex index);
  void Assign(TPersistent* source) override;
  TPersistent* GetOwner() override;

  TcxNavigatorButtonIndex Index() const { return index_; }
  bool Enabled() const { return enabled_; }
  void SetEnabled(bool value);
  const std::string& Hint() const { return hint_; }
  void SetHint(const std::string& value);
  // In the Images of the set; -1 is the usual picture.
  int ImageIndex() const { return imageIndex_; }
  void SetImageIndex(int value);
  bool Visible() const { return visible_; }
  void SetVisible(bool value);
  // In place of everything else that a click does.
  const TNotifyEvent& OnClick() const { return onClick_; }
  void SetOnClick(TNotifyEvent value);

  virtual void Click();

  // --- As it is shown ---
  bool IsEffectivelyEnabled();
  std::string EffectiveHint();
  bool HasOwnImage() const;
  TCustomImageList* ImageList() const;
  int ImageInList() const { return HasOwnImage() ? imageIndex_ : index_; }

 private:
  bool IsVisibleStored() const { return isVisibleAssigned_; }

  TcxCustomNavigatorButtons* buttons_ = nullptr;
  std::string hint_;
  TNotifyEvent onClick_;
  int imageIndex_ = -1;
  TcxNavigatorButtonIndex index_ = nbFirst;
  bool enabled_ = true;
  bool visible_ = true;
  bool isVisibleAssigned_ = false;
};

// The pictures that all navigators share; made when they are first asked for.
TCustomImageList* DefaultNavigatorImages();
void FreeNavigatorImages();
