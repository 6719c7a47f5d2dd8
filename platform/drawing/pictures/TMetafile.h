#pragma once

#include "TBitmapGraphic.h"

// A recorded drawing. This system records none: what it is given is kept as pixels.
using HENHMETAFILE = HBITMAP;

class TMetafile : public TBitmapGraphic {
  CLASS(TMetafile, TBitmapGraphic)
 public:
  HENHMETAFILE Handle() { return Bitmap()->Handle(); }

  void LoadFromStream(TStream* stream) override;
  void SaveToStream(TStream* stream) override;
};
