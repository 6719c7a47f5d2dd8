#include "TPicture.h"

#include <algorithm>

#include "GraphicClasses.h"
#include "Identifier.h"
#include "TFiler.h"
#include "TStream.h"

namespace {

ClassRef<TGraphic> ClassOfFile(const TFileName& name) {
  const ClassRef<TGraphic> graphicClass = FindGraphicClassOfFile(name);
  if (graphicClass) return graphicClass;
  if (IsPngFile(name)) return TBitmap::Class();
  throw EInvalidGraphic("Unknown picture file extension (" + ExtractFileExt(name).Text() + ")");
}

}  // namespace

void TPicture::Destroy() {
  Free(graphic_);
}

void TPicture::Assign(TPersistent* source) {
  if (source == this) return;
  if (const auto* picture = Cast<TPicture>(source)) return SetGraphic(picture->Graphic());
  if (!source || Is<TGraphic>(source)) return SetGraphic(static_cast<TGraphic*>(source));
  Inherited::Assign(source);
}

void TPicture::AssignTo(TPersistent* target) {
  if (!Is<TGraphic>(target)) return Inherited::AssignTo(target);
  target->Assign(graphic_);
}

void TPicture::SetGraphic(TGraphic* value) {
  if (value == graphic_) return;
  if (!value) return Take(nullptr);
  Owned<TGraphic> copy(value->ClassType().As<TGraphic>().New());
  copy->Assign(value);
  Take(std::move(copy));
}

void TPicture::Take(Owned<TGraphic> graphic) {
  if (graphic) graphic->OnChange = TNotifyEvent::Of<&TPicture::GraphicChanged>(this);
  const Owned<TGraphic> old(std::exchange(graphic_, graphic.release()));
  Changed(this);
}

TBitmap* TPicture::Bitmap() {
  if (!Is<TBitmap>(graphic_)) {
    Owned<TGraphic> bitmap(New<TBitmap>());
    if (graphic_) bitmap->Assign(graphic_);
    Take(std::move(bitmap));
  }
  return As<TBitmap>(graphic_);  // whoever heard of the change may have put another in
}

void TPicture::LoadFromFile(const TFileName& name) {
  const bool isGif = SameIdentifier(ExtractFileExt(name).Bytes(), ".gif");  // is only read
  Owned<TGraphic> graphic(isGif ? New<TBitmap>() : ClassOfFile(name).New());
  graphic->LoadFromFile(name);
  Take(std::move(graphic));
}

void TPicture::SaveToFile(const TFileName& name) {
  if (!graphic_) throw EInvalidGraphic("There is no picture to save");
  ClassOfFile(name);  // an unknown kind is an error here
  graphic_->SaveToFile(name);
}

void TPicture::DefineProperties(TFiler* filer) {
  Inherited::DefineProperties(filer);
  filer->DefineBinaryProperty(
      "Data", [this](TStream& stream) { ReadData(stream); },
      [this](TStream& stream) { WriteData(stream); }, graphic_ && !graphic_->IsEmpty());
}

// The name of the graphic's class, with its length before it, then its own file; or that alone, as
// an asset is.
void TPicture::ReadData(TStream& stream) {
  const std::int64_t start = stream.Position();
  const std::int64_t length = stream.ReadValue<std::uint8_t>();
  const ClassRef<TGraphic> graphicClass =
      FindGraphicClass(stream.ReadBytes(std::min(length, stream.BytesLeft())));
  Owned<TGraphic> graphic(graphicClass ? graphicClass.New() : New<TBitmap>());
  if (graphicClass) {
    graphic->LoadFromStream(&stream);
  } else {
    stream.SetPosition(start);
    graphic->LoadFromClipboardFormat({}, ReadRest(&stream));
  }
  Take(std::move(graphic));
}

void TPicture::WriteData(TStream& stream) {
  const std::string_view name = graphic_->ClassName();
  stream.WriteValue(static_cast<std::uint8_t>(name.size()));
  stream.WriteBuffer(name.data(), std::ssize(name));
  graphic_->SaveToStream(&stream);
}
