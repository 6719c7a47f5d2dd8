#pragma once

#include <array>

#include "DrawImageOrGlyph.h"
#include "Event.h"
#include "ObjectLink.h"
#include "PainterTypes.h"
#include "TBitmap.h"
#include "TImageList.h"

class TChangeLink;
class TcxGlyphList;

// The picture of a button: a bitmap of its own or, without one, an image of its action's list. The
// bitmap may hold several pictures side by side: the first for most states, the second disabled,
// the third pressed. What each state shows is prepared once.
class TcxButtonGlyph : public TObject {
  CLASS(TcxButtonGlyph, TObject)
 public:
  void Create() override;

  TBitmap* Bitmap() const { return bitmap_; }
  // A strip of up to four squares has that many pictures.
  void SetBitmap(TBitmap* value);
  int NumGlyphs() const { return numGlyphs_; }
  void SetNumGlyphs(int value);
  void SetImage(TCustomImageList* images, int index);

  TSize Size() const;  // of one picture; empty when there is none
  void Draw(HDC dc, TPoint place, TcxButtonState state);

  Event<void()> OnChange;

 protected:
  void Destroy() override;

 private:
  enum Picture : std::uint8_t { Up, Disabled, Pressed };
  TcxImageSource Source() const { return {bitmap_, images_.Get(), imageIndex_}; }
  int PictureCount() const { return HasNonEmptyGlyph(bitmap_) ? numGlyphs_ : 1; }
  int Prepare(Picture picture);
  void ReleasePictures();
  void Changed();
  void SourceChanged(TObject*) { Changed(); }

  TBitmap* bitmap_ = nullptr;
  int numGlyphs_ = 1;
  ObjectLink<TCustomImageList> images_;
  TChangeLink* imagesLink_ = nullptr;
  int imageIndex_ = -1;
  TcxGlyphList* list_ = nullptr;
  std::array<int, 3> places_{-1, -1, -1};  // of the prepared pictures in the list
};
