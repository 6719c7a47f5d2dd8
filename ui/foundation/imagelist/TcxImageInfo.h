#pragma once

#include "TCollection.h"
#include "TcxBitmap.h"

// An image as forms store it. What is transparent is white in the mask or, without one, has the
// mask colour.
class TcxImageInfoItem : public TCollectionItem {
  PUBLISHED_CLASS(TcxImageInfoItem, TCollectionItem)
 public:
  void Create(TCollection* collection) override;

  TcxBitmap* Image() const { return image_; }
  TcxBitmap* Mask() const { return mask_; }
  TColor MaskColor() const { return maskColor_; }
  void SetMaskColor(TColor value) { maskColor_ = value; }

 protected:
  void FreeParts() override;

 private:
  TcxBitmap* image_ = nullptr;
  TcxBitmap* mask_ = nullptr;
  TColor maskColor_ = clNone;
};

class TcxImageInfoCollection : public TCollection {
  CLASS(TcxImageInfoCollection, TCollection)
 public:
  void Create() override { Inherited::Create(TcxImageInfoItem::Class()); }
  TcxImageInfoItem* Item(int index) const {
    return static_cast<TcxImageInfoItem*>(Inherited::Item(index));
  }
};
