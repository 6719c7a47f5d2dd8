#include "TdxPNGImage.h"

#include "ClassRegistry.h"
#include "GraphicClasses.h"
#include "PictureFiles.h"
#include "TCanvas.h"
#include "TStream.h"
#include "TdxGPGraphics.h"

void TdxPNGImage::Destroy() {
  image_ = {};
}

void TdxPNGImage::SetImage(TdxGPImage value) {
  image_ = std::move(value);
  Changed(this);
}

void TdxPNGImage::Assign(TPersistent* source) {
  if (source == this) return;
  if (auto* bitmap = Cast<TBitmap>(source))
    SetImage(TdxGPImage::CreateFromBitmap(bitmap));
  else if (auto* other = Cast<TdxPNGImage>(source))
    SetImage(other->image_.CopyImage());
  else
    Inherited::Assign(source);
}

void TdxPNGImage::AssignTo(TPersistent* target) {
  if (!Is<TBitmap>(target)) return Inherited::AssignTo(target);
  target->Assign(ToBitmap().get());
}

void TdxPNGImage::LoadFromStream(TStream* stream) {
  SetImage(TdxGPImage::CreateFromStream(stream));
}

void TdxPNGImage::SaveToStream(TStream* stream) {
  image_.SaveAsPNG(stream);
}

void TdxPNGImage::LoadFromClipboardFormat(const std::string&, const std::string& bytes) {
  const auto stream = MakeOwned<TStringStream>(std::string_view(bytes));
  LoadFromStream(stream.get());
}

void TdxPNGImage::Draw(TCanvas* canvas, const TRect& rect) {
  DrawOnDC(canvas->Handle(), rect, image_.ImageBounds());
}

void TdxPNGImage::DrawOnDC(HDC dc, const TRect& to, const TRect& from) {
  if (image_) DrawGdipImage(TdxGPGraphics(dc), to, from, 255, image_);
}

bool TdxPNGImage::SameImageAs(const TdxPNGImage* other) const {
  if (image_.ImageBounds() != other->image_.ImageBounds()) return false;
  return ToBitmap()->Image().pixels == other->ToBitmap()->Image().pixels;
}

void StartPNGImages() {
  if (!GdiPlusAvailable()) return;
  RegisterClass(TdxPNGImage::Class());
  RegisterFileFormat("PNG", "Portable network graphics", TdxPNGImage::Class());
}

void StopPNGImages() {
  UnregisterGraphicClass(TdxPNGImage::Class());
  UnRegisterClass(TdxPNGImage::Class());
}
