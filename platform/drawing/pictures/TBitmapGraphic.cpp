#include "TBitmapGraphic.h"

#include "TCanvas.h"

void TBitmapGraphic::Create() {
  Inherited::Create();
  bitmap_ = New<TBitmap>();
  bitmap_->OnChange = TNotifyEvent::Of<&TBitmapGraphic::BitmapChanged>(this);
}

void TBitmapGraphic::Destroy() {
  Free(bitmap_);
}

void TBitmapGraphic::Assign(TPersistent* source) {
  if (source == this) return;
  auto* same = Cast<TBitmapGraphic>(source);
  if (!source || same || Is<TBitmap>(source))
    bitmap_->Assign(same ? same->bitmap_ : source);
  else
    Inherited::Assign(source);
}

void TBitmapGraphic::AssignTo(TPersistent* target) {
  if (Is<TBitmap>(target))
    target->Assign(bitmap_);
  else
    Inherited::AssignTo(target);
}

void TBitmapGraphic::Draw(TCanvas* canvas, const TRect& rect) {
  canvas->StretchDraw(rect, bitmap_);
}
