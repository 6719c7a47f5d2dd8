#include "TImageList.h"

#include "BitmapDC.h"
#include "Bitmaps.h"
#include "Fills.h"
#include "Guards.h"
#include "Living.h"
#include "ObjectLink.h"
#include "Published.h"
#include "SolidBrush.h"
#include "TBitmap.h"
#include "TCanvas.h"
#include "TChangeLink.h"
#include "TFiler.h"
#include "TStream.h"

namespace {

void TakePart(TBitmap* target, HBITMAP source, const TRect& part, TPixelFormat format) {
  target->SetHandle(nullptr);
  target->SetPixelFormat(format);
  target->SetSize(part.Width(), part.Height());
  BitBlt(target->Canvas()->Handle(), 0, 0, part.Width(), part.Height(), BitmapDC(source), part.Left,
         part.Top, SRCCOPY);
}

}  // namespace

void TChangeLink::Change() {
  OnChange(sender_);
}

void TChangeLink::Destroy() {
  if (sender_) sender_->UnRegisterChanges(this);
}

void TCustomImageList::Create(TComponent* owner) {
  Inherited::Create(owner);
  Initialize();
}

void TCustomImageList::CreateSize(int width, int height) {
  Inherited::Create(nullptr);
  width_ = width;
  height_ = height;
  Initialize();
}

void TCustomImageList::Destroy() {
  while (!links_.empty()) {
    TChangeLink* const link = links_.back();
    UnRegisterChanges(link);
    link->OnGone(this);
  }
  ReleaseHandle();
}

void TCustomImageList::Assign(TPersistent* source) {
  if (source == this) return;
  if (!source) return Clear();
  auto* list = Cast<TCustomImageList>(source);
  if (!list) return Inherited::Assign(source);
  ReleaseHandle();
  width_ = list->width_;
  height_ = list->height_;
  handle_ = ImageList_Duplicate(list->handle_);
  Change();
}

void TCustomImageList::DefineProperties(TFiler* filer) {
  Inherited::DefineProperties(filer);
  filer->DefineBinaryProperty(
      "Bitmap", [this](TStream& stream) { SetHandle(ImageList_Read(&stream)); },
      [this](TStream& stream) { ImageList_Write(handle_, &stream); }, Count() > 0);
}

void TCustomImageList::SetSize(int width, int height) {
  if (width == width_ && height == height_) return;
  ReleaseHandle();
  width_ = width;
  height_ = height;
  Change();
}

HIMAGELIST TCustomImageList::Handle() {
  if (!handle_)
    handle_ = ImageList_Create(width_, height_, ILC_COLOR32 | ILC_MASK, allocBy_, allocBy_);
  return handle_;
}

void TCustomImageList::SetHandle(HIMAGELIST value) {
  if (value == handle_) return;
  ReleaseHandle();
  handle_ = value;
  ImageList_GetIconSize(value, width_, height_);
  Change();
}

void TCustomImageList::ReleaseHandle() {
  const HIMAGELIST old = std::exchange(handle_, nullptr);
  if (!shareImages_) ImageList_Destroy(old);
}

template <class T>
void TCustomImageList::SetLook(T& field, T value) {
  if (value == field) return;
  field = value;
  Change();
}

void TCustomImageList::SetBkColor(TColor value) {
  SetLook(bkColor_, value);
}
void TCustomImageList::SetBlendColor(TColor value) {
  SetLook(blendColor_, value);
}
void TCustomImageList::SetDrawingStyle(TDrawingStyle value) {
  SetLook(drawingStyle_, value);
}
void TCustomImageList::SetImageType(TImageType value) {
  SetLook(imageType_, value);
}

int TCustomImageList::Add(TBitmap* image, TBitmap* mask) {
  const int index = ImageList_Add(Handle(), image->Handle(), mask ? mask->Handle() : HBITMAP());
  Change();
  return index;
}

int TCustomImageList::AddMasked(TBitmap* image, TColor maskColor) {
  if (maskColor == clNone) return Add(image, nullptr);
  const TColor color = maskColor == clDefault ? image->TransparentColor() : maskColor;
  const int index = ImageList_AddMasked(Handle(), image->Handle(), ColorToRGB(color));
  Change();
  return index;
}

void TCustomImageList::Replace(int index, TBitmap* image, TBitmap* mask) {
  if (ImageList_Replace(Handle(), index, image->Handle(), mask ? mask->Handle() : HBITMAP()))
    Change();
}

void TCustomImageList::Delete(int index) {
  if (index >= Count()) throw EListError("Invalid image list index");
  if (ImageList_Remove(handle_, index)) Change();
}

bool TCustomImageList::GetImages(int index, TBitmap* image, TBitmap* mask) {
  IMAGEINFO info;
  if (!ImageList_GetImageInfo(handle_, index, info)) return false;
  if (image) TakePart(image, info.hbmImage, info.rcImage, pf32bit);
  if (mask) TakePart(mask, info.hbmMask, info.rcImage, pf1bit);
  return true;
}

void TCustomImageList::Draw(TCanvas* canvas, int x, int y, int index, TDrawingStyle style,
                            bool enabled) {
  if (index >= 0 && index < Count()) DoDraw(index, canvas, x, y, style, enabled);
}

void TCustomImageList::DoDraw(int index, TCanvas* canvas, int x, int y, TDrawingStyle,
                              bool enabled) {
  const HDC dc = canvas->Handle();
  if (bkColor_ != clNone)
    FillRect(dc, Bounds(x, y, width_, height_), SolidBrush(ColorToRGB(bkColor_)));
  ImageList_Draw(handle_, index, dc, x, y, enabled ? ImageLook::Normal : ImageLook::Disabled);
}

void TCustomImageList::RegisterChanges(TChangeLink* link) {
  if (link->sender_ == this) return;
  if (link->sender_) link->sender_->UnRegisterChanges(link);
  link->sender_ = this;
  links_.push_back(link);
}

void TCustomImageList::UnRegisterChanges(TChangeLink* link) {
  if (std::erase(links_, link)) link->sender_ = nullptr;
}

void TCustomImageList::Change() {
  const Alive alive(this);
  // Links may come and go while they are told.
  for (TChangeLink* link : Living(links_))
    if (link->sender_ == this) link->Change();
  if (alive) OnChange(this);
}

std::span<const Published> TImageList::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(BlendColor).Names(kColorNames).Default(clNone),
      PROPERTY(BkColor).Names(kColorNames).Default(clNone),
      PROPERTY(AllocBy).Default(4),
      PROPERTY(DrawingStyle).Default(dsNormal),
      PROPERTY(Height).Default(16),
      PROPERTY(ImageType).Default(itImage),
      PROPERTY(ShareImages).Default(false),
      PROPERTY(Width).Default(16),
      MEMBER(OnChange),
  };
  return items;
}
