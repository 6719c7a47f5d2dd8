#include "TIcon.h"

#include "Resources.h"
#include "TCanvas.h"
#include "TStream.h"

void TIcon::Destroy() {
  icon_ = nullptr;
}

void TIcon::Assign(TPersistent* source) {
  if (source == this) return;
  auto* icon = Cast<TIcon>(source);
  if (auto* graphic = Cast<TGraphic>(source); graphic && !icon) return TakePicture(graphic);
  if (source && !icon) return Inherited::Assign(source);
  icon_ = icon ? icon->icon_ : nullptr;
  Changed(this);
}

void TIcon::TakePicture(TGraphic* source) {
  if (source->IsEmpty()) return Assign(nullptr);
  std::string mimeType, bytes;
  source->SaveToClipboardFormat(mimeType, bytes);
  PixelImage image = DecodePicture(bytes);
  if (!image.HasAlpha())
    for (std::uint32_t& pixel : image.pixels) pixel |= 0xFF000000;
  image.bitsPerPixel = 32;
  SetHandle(CreateIcon({{std::move(image), {}}}));
}

int TIcon::GetWidth() {
  return Images().empty() ? 0 : Images()[0].image.width;
}

int TIcon::GetHeight() {
  return Images().empty() ? 0 : Images()[0].image.height;
}

void TIcon::Draw(TCanvas* canvas, const TRect& rect) {
  DrawIconEx(canvas->Handle(), rect.Left, rect.Top, Handle(), rect.Width(), rect.Height());
}

void TIcon::SetHandle(HICON value) {
  if (value == Handle()) return;
  icon_ = value ? std::make_shared<Shared>(value) : nullptr;
  Changed(this);
}

void TIcon::LoadFromStream(TStream* stream) {
  SetHandle(CreateIcon(DecodeIcon(ReadRest(stream))));
}

void TIcon::SaveToStream(TStream* stream) {
  if (!icon_) return;
  const std::string bytes = EncodeIcon({Images().begin(), Images().end()}, false);
  stream->WriteBuffer(bytes.data(), std::ssize(bytes));
}

void TIcon::LoadFromResourceName(std::string_view name) {
  SetHandle(CreateIcon(DecodeIcon(LoadResource(name))));
}
