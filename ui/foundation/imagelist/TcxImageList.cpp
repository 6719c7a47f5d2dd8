#include "TcxImageList.h"

#include <algorithm>

#include "DrawImageOrGlyph.h"
#include "InOneUpdate.h"
#include "Published.h"
#include "TCanvas.h"
#include "TReader.h"
#include "TStream.h"
#include "TWriter.h"
#include "cxGeometry.h"

namespace {

constexpr int kFormatVersion = 1;

bool IsBlack(TBitmap* bitmap) {
  const PixelBuffer buffer = PixelsOf(bitmap);
  return std::all_of(buffer.pixels, buffer.pixels + std::ptrdiff_t{buffer.width} * buffer.height,
                     [](std::uint32_t pixel) { return (pixel & 0xFFFFFF) == 0; });
}

std::string ContentOf(TCustomImageList* list) {
  const auto stream = MakeOwned<TStringStream>();
  ImageList_Write(list->Handle(), stream.get());
  return stream->Bytes();
}

}  // namespace

std::span<const Published> TcxImageList::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(BlendColor).Names(kColorNames).Default(clNone),
      PROPERTY(BkColor).Names(kColorNames).Default(clNone),
      PROPERTY(CompressData).Default(false),
      PROPERTY(DrawingStyle).Default(dsNormal),
      PROPERTY(Height).Default(16),
      PROPERTY(ImageType).Default(itImage),
      PROPERTY(ShareImages).Default(false),
      PROPERTY(Width).Default(16),
      MEMBER(OnChange),
  };
  return items;
}

void TcxImageList::EndUpdate(bool notify) {
  if (updateCount_ > 0) --updateCount_;
  if (notify) Change();
}

void TcxImageList::Change() {
  if (updateCount_ == 0) Inherited::Change();
}

void TcxImageList::MoveImage(int from, int to) {
  if (std::min(from, to) < 0 || std::max(from, to) >= Count()) return;
  const int step = from < to ? 1 : -1;
  for (int i = from; i != to; i += step) ImageList_Copy(Handle(), i + step, Handle(), i, ILCF_SWAP);
  Change();
}

void TcxImageList::InsertImages(int index, TBitmap* image, TBitmap* mask) {
  if (index < 0 || index > Count()) return;
  InOneUpdate(this, [&] {
    const int first = Add(image, mask);
    for (int i = first; first >= 0 && i < Count(); ++i) MoveImage(i, index + i - first);
  });
}

void TcxImageList::ReplaceImages(int index, TBitmap* image, TBitmap* mask) {
  if (index < 0 || index >= Count()) return;
  InOneUpdate(this, [&] {
    const int former = Count();
    InsertImages(index, image, mask);
    // Only for what has really come.
    if (Count() > former) Delete(index + Count() - former);
  });
}

void TcxImageList::AppendImages(TCustomImageList* source, int first, int last) {
  const auto image = MakeOwned<TBitmap>(), mask = MakeOwned<TBitmap>();
  InOneUpdate(this, [&] {
    for (int i = std::max(first, 0); i <= std::min(last, source->Count() - 1); ++i) {
      source->GetImages(i, image.get(), mask.get());
      Add(image.get(), mask.get());
    }
  });
}

void TcxImageList::DrawImage(int index, TCanvas* canvas, const TRect& rect, bool stretch,
                             bool smooth, bool enabled) {
  const TRect imageRect = stretch ? rect : RectCenteredBox(rect, Width(), Height());
  DrawImageOrGlyph(canvas->Handle(), imageRect, rect, {.images = this, .index = index},
                   enabled ? imsNormal : imsDisabled, {.smooth = smooth});
}

void TcxImageList::DoDraw(int index, TCanvas* canvas, int x, int y, TDrawingStyle, bool enabled) {
  DrawImage(index, canvas, Bounds(x, y, Width(), Height()), false, false, enabled);
}

void TcxImageList::DefineProperties(TFiler* filer) {
  auto* ancestor = Cast<TcxImageList>(filer->Ancestor());
  filer->DefineProperty(
      "FormatVersion", [](TReader& reader) { reader.ReadInteger(); },
      [](TWriter& writer) { writer.WriteInteger(kFormatVersion); }, true);
  // Older forms hold all images in one piece.
  if (Is<TReader>(filer)) Inherited::DefineProperties(filer);
  filer->DefineProperty(
      "DesignInfo",
      [this](TReader& reader) { SetDesignInfo(static_cast<std::int32_t>(reader.ReadInteger())); },
      [this](TWriter& writer) { writer.WriteInteger(DesignInfo()); },
      !ancestor || ancestor->DesignInfo() != DesignInfo());
  filer->DefineProperty(
      "ImageInfo",
      [this](TReader& reader) {
        const auto info = MakeOwned<TcxImageInfoCollection>();
        reader.ReadCollection(info.get());
        TakeImageInfo(*info);
      },
      [this](TWriter& writer) { writer.WriteCollection(MakeImageInfo().get()); },
      ancestor ? !ImageListsHaveSameContent(ancestor, this) : Count() > 0);
}

Owned<TcxImageInfoCollection> TcxImageList::MakeImageInfo() {
  auto info = MakeOwned<TcxImageInfoCollection>();
  for (int i = 0; i < Count(); ++i) {
    info->Add();
    const TcxImageInfoItem* item = info->Item(i);
    GetImages(i, item->Image(), item->Mask());
    if (!BitmapUsesAlpha(item->Image())) item->Image()->SetPixelFormat(pf24bit);
    if (IsBlack(item->Mask())) item->Mask()->Assign(nullptr);
    item->Image()->SetCompressData(compressData_);
    item->Mask()->SetCompressData(compressData_);
  }
  return info;
}

void TcxImageList::TakeImageInfo(const TcxImageInfoCollection& info) {
  InOneUpdate(this, [&] {
    Clear();
    for (int i = 0; i < info.Count(); ++i) {
      const TcxImageInfoItem* item = info.Item(i);
      if (item->Mask()->IsEmpty())
        AddMasked(item->Image(), item->MaskColor());
      else
        Add(item->Image(), item->Mask());
    }
  });
}

bool ImageListsHaveSameContent(TCustomImageList* a, TCustomImageList* b) {
  if (a->Count() != b->Count()) return false;
  return a->Count() == 0 || ContentOf(a) == ContentOf(b);
}
