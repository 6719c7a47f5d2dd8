#include "BitmapField.h"

#include "TBitmap.h"

BitmapField::~BitmapField() {
  Free(bitmap_);
}

TBitmap* BitmapField::Get() {
  if (bitmap_) return bitmap_;
  bitmap_ = New<TBitmap>();
  bitmap_->OnChange = changed_;
  return bitmap_;
}

void BitmapField::Set(TBitmap* value) {
  if (value) return Get()->Assign(value);
  if (!bitmap_) return;
  Free(bitmap_);
  changed_(nullptr);
}

bool BitmapField::IsEmpty() const {
  return !bitmap_ || bitmap_->IsEmpty();
}
