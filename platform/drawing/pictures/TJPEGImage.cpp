#include "TJPEGImage.h"

#include "PictureFiles.h"
#include "TStream.h"

constexpr int kQuality = 90;

void TJPEGImage::Changed(TObject* sender) {
  file_.clear();
  Inherited::Changed(sender);
}

void TJPEGImage::Assign(TPersistent* source) {
  if (source == this) return;
  Inherited::Assign(source);
  // Packing a photograph again would cost some of it.
  if (const auto* other = Cast<TJPEGImage>(source)) file_ = other->file_;
}

void TJPEGImage::Compress() {
  if (!file_.empty() || IsEmpty()) return;
  const auto opaque = MakeOwned<TBitmap>();
  opaque->Assign(Bitmap());
  opaque->SetPixelFormat(pf24bit);
  file_ = EncodeJpeg(opaque->Image(), kQuality);
}

void TJPEGImage::LoadFromStream(TStream* stream) {
  std::string file = ReadRest(stream);
  Bitmap()->SetImage(DecodeJpeg(file));
  file_ = std::move(file);
}

void TJPEGImage::SaveToStream(TStream* stream) {
  Compress();
  stream->WriteBuffer(file_.data(), std::ssize(file_));
}
