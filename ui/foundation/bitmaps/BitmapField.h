#pragma once

#include "Event.h"

class TBitmap;

// A picture among the settings of an object, which hears of its changes. It is made when first
// asked for.
class BitmapField {
 public:
  BitmapField() = default;
  explicit BitmapField(TNotifyEvent changed) : changed_(changed) {}
  BitmapField(const BitmapField&) = delete;
  ~BitmapField();

  TBitmap* Get();
  void Set(TBitmap* value);  // its pixels; nil: there is none
  TBitmap* IfMade() const { return bitmap_; }
  bool IsEmpty() const;

 private:
  TNotifyEvent changed_;
  TBitmap* bitmap_ = nullptr;
};
