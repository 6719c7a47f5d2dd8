#pragma once

#include "TCustomControl.h"
#include "TcxTabs.h"

class TcxPageControl;

// One page of a page control. Its caption, image and state are those of its tab.
class TcxTabSheet : public TCustomControl {
  PUBLISHED_CLASS(TcxTabSheet, TCustomControl)
 public:
  void Create(TComponent* owner) override;

  TcxPageControl* PageControl() const { return pageControl_; }
  // Leaves the former one.
  void SetPageControl(TcxPageControl* value);
  void SetParent(TWinControl* value) override;
  // The active page is visible, no other is.
  void SetVisible(bool value) override;
  int PageIndex() const;  // -1 without a page control
  void SetPageIndex(int value);
  TcxTab* Tab() const { return tab_; }

  bool Highlighted() const { return highlighted_; }
  void SetHighlighted(bool value) { Put(highlighted_, value); }
  int ImageIndex() const { return imageIndex_; }
  void SetImageIndex(int value) { Put(imageIndex_, value); }
  // Without its tab nobody can get to it.
  bool TabVisible() const { return tabVisible_; }
  void SetTabVisible(bool value);

  TNotifyEvent OnShow;
  TNotifyEvent OnHide;

 protected:
  void Destroy() override;
  void CreateParams(TCreateParams& params) override;
  void Dispatch(TMessage& message) override;

 private:
  friend class TcxPageControl;
  template <class T>
  void Put(T& field, T value) {
    if (Store(field, value)) UpdateTab();
  }
  void SetGuest(TControl* value);
  void BringGuest();
  void UpdateTab();
  void PaintBorder();
  void PaintGround(HDC dc, TPoint screen);

  TcxPageControl* pageControl_ = nullptr;
  TcxTab* tab_ = nullptr;
  ObjectLink<TControl> guest_;  // that was docked here
  bool hasGuest_ = false;       // also while it is being freed
  int imageIndex_ = -1;
  bool highlighted_ = false;
  bool tabVisible_ = true;
};
