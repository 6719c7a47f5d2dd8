#include "GdiPlusAccess.h"

#include <vector>

#include "ColorArithmetic.h"
#include "Format.h"
#include "Identifier.h"
#include "ResourceStrings.h"
#include "Text.h"

namespace {

constexpr ResString kInvalidOperation{"scxGDIPlusInvalidOperation",
                                      "Invalid operation in GDI+ (Code: %d)"};
std::uintptr_t token = 0;

}  // namespace

bool GdiPlusAvailable() {
  return token != 0 || GdiplusStartup(&token) == gpOk;
}

void StopGdiPlus() {
  if (token) GdiplusShutdown(std::exchange(token, 0));
}

EdxGdipException::EdxGdipException(GpStatus status)
    : EdxException(Format(ResourceStringText(kInvalidOperation), static_cast<int>(status))),
      status_(status) {}

ARGB ColorToGdipColor(TColor color, std::uint8_t alpha) {
  return color == clNone ? 0 : ColorToRGBQuad(color, alpha);
}

bool FindImageEncoder(std::string_view mimeType, GpClassId& encoder) {
  int count = 0, size = 0;
  if (!GdiPlusAvailable() || GdipGetImageEncodersSize(&count, &size) != gpOk || size <= 0)
    return false;
  std::vector<GpImageEncoder> encoders(count);
  CheckGdipStatus(GdipGetImageEncoders(count, size, encoders.data()));
  for (const GpImageEncoder& candidate : encoders) {
    if (!SameIdentifier(ToAnsi(candidate.mimeType), mimeType)) continue;
    encoder = candidate.classId;
    return true;
  }
  return false;
}
