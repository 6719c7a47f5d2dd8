#pragma once

#include "EnumNames.h"
#include "InReach.h"
#include "Store.h"
#include "TTeePicture.h"

class TTeeCanvas3D;

NAMED_ENUM(TTeeBackImageMode, pbmStretch, pbmTile, pbmCenter, pbmCustom)

// A picture behind a chart or one of its elements.
class TBackImage : public TTeePicture {
  PUBLISHED_CLASS(TBackImage, TTeePicture)
 public:
  void Assign(TPersistent* source) override;

  // A panel's picture lies on the back wall only.
  bool Inside() const { return inside_; }
  void SetInside(bool value) { Change(inside_, value); }
  // Where a picture of pbmCustom lies.
  int Left() const { return left_; }
  void SetLeft(int value) { Change(left_, InReach(value)); }
  int Top() const { return top_; }
  void SetTop(int value) { Change(top_, InReach(value)); }
  TTeeBackImageMode Mode() const { return mode_; }
  void SetMode(TTeeBackImageMode value) { Change(mode_, value); }

 private:
  template <class T>
  void Change(T& field, const T& value) {
    if (Store(field, value)) Changed(this);
  }

  int left_ = 0;
  int top_ = 0;
  TTeeBackImageMode mode_ = pbmStretch;
  bool inside_ = false;
};
