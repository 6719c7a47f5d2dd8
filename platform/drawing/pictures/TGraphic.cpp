#include "TGraphic.h"

#include "AbstractOperation.h"
#include "GraphicClasses.h"
#include "TBitmap.h"
#include "TCanvas.h"
#include "TFileStream.h"
#include "TFiler.h"

int TGraphic::GetWidth() {
  AbstractOperation();
}
int TGraphic::GetHeight() {
  AbstractOperation();
}
void TGraphic::SetWidth(int) {
  AbstractOperation();
}
void TGraphic::SetHeight(int) {
  AbstractOperation();
}
void TGraphic::Draw(TCanvas*, const TRect&) {
  AbstractOperation();
}
void TGraphic::LoadFromStream(TStream*) {
  AbstractOperation();
}
void TGraphic::SaveToStream(TStream*) {
  AbstractOperation();
}

bool TGraphic::GetEmpty() {
  return GetWidth() <= 0 || GetHeight() <= 0;
}

void TGraphic::SetTransparent(bool value) {
  if (value == transparent_) return;
  transparent_ = value;
  Changed(this);
}

void TGraphic::LoadFromFile(const TFileName& name) {
  const auto file = MakeOwned<TFileStream>(name, fmOpenRead);
  if (file->Size() == 0) throw EInvalidGraphic("The file is empty (" + name.Text() + ")");
  try {
    LoadFromStream(file.get());
  } catch (const EInvalidGraphic&) {
    LoadFromClipboardFormat({}, ReadFile(name));  // of another kind
  }
  if (IsEmpty()) throw EInvalidGraphic("There is no picture in the file (" + name.Text() + ")");
}

void TGraphic::SaveToFile(const TFileName& name) {
  if (IsEmpty()) throw EInvalidGraphic("There is no picture to save");
  // A program's own kind of picture may be just that.
  if (FindGraphicClass(ClassName()) && IsForeignPictureFile(name))
    throw EInvalidGraphic("Pictures can't be saved as " + ExtractFileExt(name).Text());
  const ClassRef<TGraphic> graphicClass = FindGraphicClassOfFile(name);
  const bool isOwnKind = graphicClass && ClassType().InheritsFrom(graphicClass);
  if (!isOwnKind && IsPngFile(name)) {
    std::string mimeType, bytes;
    SaveToClipboardFormat(mimeType, bytes);
    return WriteFile(name, bytes);
  }
  if (graphicClass && !isOwnKind) {
    const Owned<TGraphic> converted(graphicClass.New());
    converted->Assign(this);
    return converted->SaveToFile(name);
  }
  const auto bytes = MakeOwned<TMemoryStream>();
  SaveToStream(bytes.get());
  WriteFile(name, bytes->Bytes());
}

void TGraphic::LoadFromClipboardFormat(const std::string& mimeType, const std::string& bytes) {
  const auto bitmap = MakeOwned<TBitmap>();
  bitmap->LoadFromClipboardFormat(mimeType, bytes);
  Assign(bitmap.get());
}

void TGraphic::SaveToClipboardFormat(std::string& mimeType, std::string& bytes) {
  const auto bitmap = MakeOwned<TBitmap>();
  bitmap->Assign(this);
  bitmap->SaveToClipboardFormat(mimeType, bytes);
}

void TGraphic::DefineProperties(TFiler* filer) {
  Inherited::DefineProperties(filer);
  filer->DefineBinaryProperty(
      "Data", [this](TStream& stream) { ReadData(&stream); },
      [this](TStream& stream) { WriteData(&stream); }, !IsEmpty());
}

void TGraphic::AssignTo(TPersistent* target) {
  auto* bitmap = Cast<TBitmap>(target);
  if (!bitmap && Is<TGraphic>(target) && !Is<TBitmap>(this)) {
    const auto between = MakeOwned<TBitmap>();
    between->Assign(this);
    return target->Assign(between.get());
  }
  if (!bitmap) return Inherited::AssignTo(target);
  const auto drawn = MakeOwned<TBitmap>();
  drawn->SetPixelFormat(pf24bit);
  drawn->SetSize(Width(), Height());
  TCanvas* canvas = drawn->Canvas();
  canvas->FillRect(Bounds(0, 0, Width(), Height()));
  canvas->StretchDraw(Bounds(0, 0, Width(), Height()), this);
  bitmap->Assign(drawn.get());
}

std::string ReadRest(TStream* stream) {
  return stream->ReadBytes(stream->BytesLeft());
}
