#include "TcxButtonGlyph.h"

#include <algorithm>

#include "Blending.h"
#include "Store.h"
#include "TChangeLink.h"
#include "TcxAlphaBitmap.h"
#include "TcxGlyphCache.h"

void TcxButtonGlyph::Create() {
  bitmap_ = New<TBitmap>();
  bitmap_->OnChange = TNotifyEvent::Of<&TcxButtonGlyph::SourceChanged>(this);
  imagesLink_ = New<TChangeLink>();
  imagesLink_->OnChange = TNotifyEvent::Of<&TcxButtonGlyph::SourceChanged>(this);
}

void TcxButtonGlyph::Destroy() {
  ReleasePictures();
  Free(imagesLink_);
  Free(bitmap_);
}

void TcxButtonGlyph::SetBitmap(TBitmap* value) {
  bitmap_->Assign(value);
  const int height = bitmap_->Height();
  const bool isStrip = height > 0 && bitmap_->Width() % height == 0;
  const int count = isStrip ? bitmap_->Width() / height : 1;
  SetNumGlyphs(count <= 4 ? count : 1);
}

void TcxButtonGlyph::SetNumGlyphs(int value) {
  if (Store(numGlyphs_, std::clamp(value, 1, 4))) Changed();
}

void TcxButtonGlyph::SetImage(TCustomImageList* images, int index) {
  if (images_ == images && imageIndex_ == index) return;
  if (images_) images_->UnRegisterChanges(imagesLink_);
  images_ = images;
  imageIndex_ = index;
  if (images) images->RegisterChanges(imagesLink_);
  if (!HasNonEmptyGlyph(bitmap_)) Changed();
}

void TcxButtonGlyph::Changed() {
  ReleasePictures();
  OnChange();
}

TSize TcxButtonGlyph::Size() const {
  const TcxImageSource source = Source();
  if (source.IsEmpty()) return {};
  const TSize all = source.Size();
  const int width = all.cx / PictureCount();
  return width > 0 ? TSize{width, all.cy} : TSize{};
}

void TcxButtonGlyph::Draw(HDC dc, TPoint place, TcxButtonState state) {
  if (Size().cx == 0) return;
  const int index = Prepare(state == cxbsDisabled                        ? Disabled
                            : state == cxbsPressed && PictureCount() > 2 ? Pressed
                                                                         : Up);
  ImageList_Draw(list_->Handle(), index, dc, place.X, place.Y, ImageLook::Normal);
}

int TcxButtonGlyph::Prepare(Picture picture) {
  int& place = places_[picture];
  if (place >= 0) return place;
  const TSize size = Size();
  const int count = PictureCount();
  TRect strip{0, 0, size.cx * count, size.cy};
  if (picture < count) OffsetRect(strip, -picture * size.cx, 0);
  const bool needsGrey = picture == Disabled && count == 1;

  const auto drawn = MakeOwned<TcxAlphaBitmap>(size.cx, size.cy);
  DrawImageOrGlyph(drawn->Canvas()->Handle(), strip, drawn->FullRect(), Source(),
                   needsGrey ? imsDisabled : imsNormal);
  const auto mask = CreateBitmapOfSize(size.cx, size.cy, pf1bit);
  CopyAlphaBitmapTo(drawn.get(), mask.get());
  if (!list_) list_ = TcxGlyphCache::Instance().GetList(size);
  return place = list_->AddGlyph(drawn.get(), mask.get());
}

void TcxButtonGlyph::ReleasePictures() {
  if (!list_) return;
  for (int& place : places_)
    if (place >= 0) list_->ReleaseGlyph(std::exchange(place, -1));
  TcxGlyphCache::Instance().ReleaseList(std::exchange(list_, nullptr));
}
