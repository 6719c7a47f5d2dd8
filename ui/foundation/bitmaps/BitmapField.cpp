#include "BitmapField.h"

TBitmap* BitmapField::Get() {
  if (!bitmap_) bitmap_.Get()->OnChange = changed_;
  return bitmap_.Get();
}

void BitmapField::Set(TBitmap* value) {
  if (value) return Get()->Assign(value);
  if (bitmap_.Free()) changed_(nullptr);
}

bool BitmapField::IsEmpty() const {
  return !bitmap_ || IfMade()->IsEmpty();
}
