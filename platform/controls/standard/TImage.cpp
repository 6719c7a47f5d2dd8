#include "TImage.h"

#include "ControlItems.h"
#include "Published.h"
#include "Store.h"
#include "TBitmap.h"
#include "TCanvas.h"
#include "TPicture.h"
#include "TPopupMenu.h"

std::span<const Published> TImage::PublishedItems() {
  static constexpr auto items = WithControlItems<TImage>({
      PROPERTY(AutoSize).Default(false),
      PROPERTY(Center).Default(false),
      MEMBER(Picture),
      PROPERTY(Stretch).Default(false),
  });
  return items;
}

void TImage::Create(TComponent* owner) {
  picture_ = New<TPicture>();
  picture_->OnChange = TNotifyEvent::Of<&TImage::PictureChanged>(this);
  Inherited::Create(owner);
  AddStyle(csReplicatable);
  SetBounds(0, 0, 105, 105);
}

void TImage::FreeParts() {
  Free(picture_);
}

void TImage::Loaded() {
  Inherited::Loaded();
  AdjustSize();
}

void TImage::SetPicture(TPicture* value) {
  picture_->Assign(value);
}

void TImage::SetStretch(bool value) {
  if (Store(stretch_, value)) Invalidate();
}

void TImage::SetCenter(bool value) {
  if (Store(center_, value)) Invalidate();
}

void TImage::PictureChanged(TObject*) {
  if (AutoSize()) AdjustSize();
  Invalidate();
}

bool TImage::CanAutoSize(int& width, int& height) {
  if (picture_->Width() <= 0 || picture_->Height() <= 0) return false;
  width = picture_->Width();
  height = picture_->Height();
  return true;
}

TRect TImage::PictureRect() {
  if (stretch_) return ClientRect();
  const int width = picture_->Width();
  const int height = picture_->Height();
  if (!center_) return Bounds(0, 0, width, height);
  return Bounds((Width() - width) / 2, (Height() - height) / 2, width, height);
}

TCanvas* TImage::Canvas() {
  TBitmap* const bitmap = picture_->Bitmap();
  if (bitmap->IsEmpty()) {
    bitmap->SetSize(Width(), Height());
    bitmap->Canvas()->FillRect(ClientRect());
  }
  return bitmap->Canvas();
}

void TImage::Paint() {
  Inherited::Canvas()->StretchDraw(PictureRect(), picture_->Graphic());
}
