#pragma once

#include "DialogGlyphs.h"
#include "TCustomControl.h"

class TImageList;

// A flat button with a small picture.
class TGlyphButton : public TGraphicControl {
  CLASS(TGlyphButton, TGraphicControl)
 public:
  void SetGlyph(TImageList* glyphs, DialogGlyph glyph) {
    glyphs_ = glyphs;
    glyph_ = glyph;
  }

 protected:
  void Dispatch(TMessage& message) override;
  void Paint() override;

 private:
  TImageList* glyphs_ = nullptr;
  DialogGlyph glyph_ = DialogGlyph::Folder;
  bool hot_ = false;
};
