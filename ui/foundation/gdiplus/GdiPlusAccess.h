#pragma once

#include "GdiPlus.h"
#include "TColor.h"
#include "TdxStream.h"

// GDI+ may be missing. Who draws with it asks first, and draws without it then.
bool GdiPlusAvailable();
void StopGdiPlus();

class EdxGdipException : public EdxException {
 public:
  explicit EdxGdipException(GpStatus status);
  GpStatus Status() const { return status_; }

 private:
  GpStatus status_;
};

// Raises EdxGdipException for every answer but "Ok".
inline void CheckGdipStatus(GpStatus status) {
  if (status != gpOk) throw EdxGdipException(status);
}

// clNone is transparent, whatever the alpha.
ARGB ColorToGdipColor(TColor color, std::uint8_t alpha = 255);

// False when there is no encoder for the type ("image/png").
bool FindImageEncoder(std::string_view mimeType, GpClassId& encoder);
