#pragma once

#include "BarTypes.h"
#include "GdiObjects.h"
#include "TObject.h"
#include "WindowTypes.h"

class TBitmap;
class TcxTimer;
class TdxBarSubMenuControl;

// Lets a menu appear little by little. It is painted once; what grows is a part of that picture.
class MenuAnimation : public TObject {
  CLASS(MenuAnimation, TObject)
 public:
  void Create() override {}
  virtual void Create(TdxBarSubMenuControl* menu);

  // From the window's place and size, to which it comes back.
  void Start(TdxBarMenuAnimations kind, bool leftward, bool upward);
  // At once: the user has done something.
  void Finish();
  bool IsRunning() const { return kind_ != maNone; }
  // In place of the menu.
  bool PaintFrame(HDC dc);

 protected:
  void Destroy() override;

 private:
  TSize FrameSize() const;
  void ShowFrame();
  void Tick(TObject* sender);

  TdxBarSubMenuControl* menu_ = nullptr;
  TcxTimer* timer_ = nullptr;
  TBitmap* picture_ = nullptr;
  TRect bounds_;
  int frame_ = 0;
  int frameCount_ = 0;
  TdxBarMenuAnimations kind_ = maNone;
  bool isLeftward_ = false;
  bool isUpward_ = false;
};
