#include "DialogGlyphs.h"

#include "TBitmap.h"
#include "TImageList.h"

TImageList* MakeDialogGlyphs(TComponent* owner) {
  auto* glyphs = New<TImageList>(owner);
  glyphs->SetWidth(kDialogGlyphSize);
  glyphs->SetHeight(kDialogGlyphSize);
  const auto strip = MakeOwned<TBitmap>();
  strip->LoadFromResourceName("DIALOGGLYPHS");
  glyphs->Add(strip.get(), nullptr);
  return glyphs;
}
