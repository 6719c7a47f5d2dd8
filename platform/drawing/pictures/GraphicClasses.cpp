#include "GraphicClasses.h"

#include <algorithm>
#include <array>
#include <vector>

#include "Identifier.h"
#include "TBitmap.h"
#include "TIcon.h"
#include "TJPEGImage.h"
#include "TMetafile.h"

namespace {

struct Format {
  std::string extension;  // empty: found by its class name alone
  std::string description;
  ClassRef<TGraphic> graphicClass;
};

std::vector<Format>& Formats() {
  static std::vector<Format> formats = {
      {"bmp", "Bitmaps", TBitmap::Class()},
      {"ico", "Icons", TIcon::Class()},
      {"", "", TMetafile::Class()},
      {"jpg", "JPEG Images", TJPEGImage::Class()},
      {"jpeg", "JPEG Images", TJPEGImage::Class()},
  };
  return formats;
}

template <class Test>
ClassRef<TGraphic> FindClass(Test test) {
  const auto found = std::find_if(Formats().begin(), Formats().end(), test);
  return found == Formats().end() ? ClassRef<TGraphic>() : found->graphicClass;
}

}  // namespace

void RegisterFileFormat(std::string_view extension, std::string_view description,
                        ClassRef<TGraphic> graphicClass) {
  std::string lower(extension);
  std::transform(lower.begin(), lower.end(), lower.begin(), AsciiLower);
  std::erase_if(Formats(), [&](const Format& format) { return format.extension == lower; });
  Formats().push_back({lower, std::string(description), graphicClass});
}

void UnregisterGraphicClass(ClassRef<TGraphic> graphicClass) {
  std::erase_if(Formats(),
                [&](const Format& format) { return format.graphicClass == graphicClass; });
}

ClassRef<TGraphic> FindGraphicClass(std::string_view className) {
  return FindClass(
      [&](const Format& format) { return SameIdentifier(format.graphicClass.Name(), className); });
}

ClassRef<TGraphic> FindGraphicClassOfFile(const TFileName& name) {
  const std::string extension = ExtractFileExt(name).Bytes();
  if (extension.size() < 2) return nullptr;
  return FindClass([&](const Format& format) {
    return SameIdentifier(format.extension, std::string_view(extension).substr(1));
  });
}

bool IsPngFile(const TFileName& name) {
  return SameIdentifier(ExtractFileExt(name).Bytes(), ".png");
}

bool IsForeignPictureFile(const TFileName& name) {
  const std::string extension = ExtractFileExt(name).Bytes();
  return !FindGraphicClassOfFile(name) &&
         std::ranges::any_of(std::array{".gif", ".tif", ".tiff", ".webp"},
                             [&](const char* kind) { return SameIdentifier(extension, kind); });
}

std::string GraphicFilter(ClassRef<TGraphic> graphicClass) {
  std::string entries, masks;
  int count = 0;
  for (const Format& format : Formats()) {
    if (format.extension.empty() || !format.graphicClass.InheritsFrom(graphicClass)) continue;
    const std::string mask = "*." + format.extension;
    masks += (count++ ? ";" : "") + mask;
    entries += "|" + format.description + " (" + mask + ")|" + mask;
  }
  if (count < 2) return entries.substr(count);
  // Read also where no class is registered for them.
  if (graphicClass == TGraphic::Class())
    for (const std::string mask : {"*.png", "*.gif"})
      if (masks.find(mask) == masks.npos) masks += ";" + mask;
  return "All (" + masks + ")|" + masks + entries;
}

std::string GraphicExtension(ClassRef<TGraphic> graphicClass) {
  for (const Format& format : Formats())
    if (format.graphicClass == graphicClass) return format.extension;
  return {};
}
