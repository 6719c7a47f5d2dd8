#include "IndicatorGlyphs.h"

#include "TBitmap.h"
#include "TImageList.h"

namespace {
TImageList* glyphs = nullptr;
}

TImageList* IndicatorGlyphs() {
  if (glyphs) return glyphs;
  const auto bitmap = MakeOwned<TBitmap>();
  for (const char* name : {"CX_ARROWBITMAP", "CX_EDITBITMAP", "CX_INSERTBITMAP",
                           "CX_MULTIDOTBITMAP", "CX_MULTIARROWBITMAP", "CX_FILTERBITMAP"}) {
    bitmap->LoadFromResourceName(name);
    if (!glyphs)
      glyphs = New<TImageList>(&TImageList::CreateSize, bitmap->Width(), bitmap->Height());
    glyphs->AddMasked(bitmap.get(), clWhite);
  }
  return glyphs;
}

void FreeIndicatorGlyphs() {
  Free(glyphs);
}
