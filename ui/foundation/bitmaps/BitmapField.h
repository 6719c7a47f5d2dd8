#pragma once

#include "OnDemand.h"
#include "TBitmap.h"

// A picture among the settings of an object, which hears of its changes. It is made when first
// asked for.
class BitmapField {
 public:
  BitmapField() = default;
  explicit BitmapField(TNotifyEvent changed) : changed_(changed) {}
  BitmapField(const BitmapField&) = delete;

  TBitmap* Get();
  void Set(TBitmap* value);  // its pixels; nil: there is none
  TBitmap* IfMade() const { return bitmap_.Existing(); }
  bool IsEmpty() const;

 private:
  TNotifyEvent changed_;
  OnDemand<TBitmap> bitmap_;
};
