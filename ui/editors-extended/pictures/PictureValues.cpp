#include "PictureValues.h"

#include <cstring>

#include "Clipboard.h"
#include "GraphicClasses.h"
#include "TIcon.h"
#include "TJPEGImage.h"
#include "TMetafile.h"
#include "TStream.h"

namespace {

struct ValueHeader {
  std::uint16_t count;
  std::uint16_t type;
  std::uint32_t size;
};

// Some databases put a header before the file.
std::string_view FileIn(std::string_view bytes) {
  ValueHeader header;
  if (bytes.size() < sizeof header) return bytes;
  std::memcpy(&header, bytes.data(), sizeof header);
  const bool isHeader =
      header.count == 1 && header.type == 0x0100 && header.size == bytes.size() - sizeof header;
  return isHeader ? bytes.substr(sizeof header) : bytes;
}

Owned<TGraphic> TryToRead(std::string_view file, ClassRef<TGraphic> graphicClass) {
  Owned<TGraphic> graphic(graphicClass.New());
  const auto stream = MakeOwned<TStringStream>(file);
  try {
    graphic->LoadFromStream(stream.get());
  } catch (const Exception&) {
    return nullptr;
  }
  return graphic->IsEmpty() ? nullptr : std::move(graphic);
}

// Most kinds have no transparency: what was clear would become black.
void PutOnWhite(PixelImage& image) {
  if (!image.HasAlpha()) return;
  for (std::uint32_t& pixel : image.pixels) {
    const std::uint32_t alpha = pixel >> 24;
    std::uint32_t mixed = 0;
    for (int shift : {16, 8, 0})
      mixed |= ((pixel >> shift & 255) * alpha + 255 * (255 - alpha) + 127) / 255 << shift;
    pixel = mixed;
  }
  image.bitsPerPixel = 24;
}

}  // namespace

Owned<TGraphic> GraphicFromValue(const Variant& value, ClassRef<TGraphic> graphicClass) {
  if (!value.IsText()) return nullptr;
  const std::string bytes = value.ToText();
  const std::string_view file = FileIn(bytes);
  if (file.empty()) return nullptr;
  // The value of a photograph stays one, whatever kind is made of others.
  const ClassRef<TGraphic> kinds[] = {graphicClass, TBitmap::Class(), TJPEGImage::Class(),
                                      FindGraphicClass("TdxPNGImage"), TIcon::Class()};
  for (ClassRef<TGraphic> kind : kinds)
    if (Owned<TGraphic> graphic = kind ? TryToRead(file, kind) : nullptr) return graphic;
  return nullptr;
}

Variant GraphicToValue(TGraphic* graphic) {
  if (!graphic || graphic->IsEmpty()) return Variant::Null();
  const auto stream = MakeOwned<TStringStream>();
  graphic->SaveToStream(stream.get());
  return Variant(stream->DataString());
}

// --- Clipboard ---

bool CanPasteGraphic(ClassRef<TGraphic> graphicClass) {
  return graphicClass != TIcon::Class() && graphicClass != TMetafile::Class() &&
         ClipboardHasPicture();
}

Owned<TGraphic> PasteGraphic(ClassRef<TGraphic> graphicClass) {
  PixelImage image = GetClipboardPicture();
  if (image.pixels.empty()) return nullptr;
  PutOnWhite(image);
  const auto bitmap = MakeOwned<TBitmap>();
  bitmap->SetImage(image);
  Owned<TGraphic> graphic(graphicClass ? graphicClass.New() : New<TBitmap>());
  graphic->Assign(bitmap.get());
  return graphic;
}

void CopyGraphic(TGraphic* graphic) {
  TClipboardFormat format;
  graphic->SaveToClipboardFormat(format.MimeType, format.Bytes);
  SetClipboardData({format});
}
