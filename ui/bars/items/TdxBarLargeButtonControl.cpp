#include "TdxBarLargeButtonControl.h"

#include "TCustomdxBarControl.h"
#include "TdxBarLargeButton.h"
#include "TdxBarManager.h"
#include "TdxBarPainter.h"

TdxBarLargeButton* TdxBarLargeButtonControl::LargeButton() const {
  return static_cast<TdxBarLargeButton*>(Item());
}

int TdxBarLargeButtonControl::GetArrowWidth() {
  return GetPaintType() == ptMenu ? Inherited::GetArrowWidth()
                                  : GetPainter()->GetLargeButtonArrowWidth(BarManager());
}

void TdxBarLargeButtonControl::LargeGlyphChanged() {
  if (GetViewSize() != vsLarge) return;
  const bool keepsSize =
      GetPaintType() == ptMenu || (Item()->Width() != 0 && LargeButton()->Height() != 0);
  keepsSize ? Repaint() : RecalcBarControl();
}

TcxImageSource TdxBarLargeButtonControl::GetImageInfo(TdxBarViewSize size) {
  if (size != vsLarge) return Inherited::GetImageInfo(size);
  const auto find = [](TBitmap* glyph, TCustomImageList* images, int index) {
    if (HasNonEmptyGlyph(glyph)) return TcxImageSource{glyph, nullptr, -1};
    return ::HasImageAt(images, index) ? TcxImageSource{nullptr, images, index}
                                       : TcxImageSource{nullptr, nullptr, -1};
  };
  const TcxImageSource hot =
      find(LargeButton()->HotGlyph(), GetHotImages(), LargeButton()->HotImageIndex());
  const TcxImageSource large = find(GetLargeGlyph(), GetLargeImages(), GetLargeImageIndex());
  const bool takesHot = large.IsEmpty() || (!hot.IsEmpty() && IsSelected());
  return takesHot ? hot : large;
}

TdxBarViewStructure TdxBarLargeButtonControl::GetFullViewStructure() {
  if (GetPaintType() == ptMenu) return Inherited::GetFullViewStructure();
  TdxBarViewStructure structure{vpIcon};
  structure.Put(vpText, Item()->ShowCaption());
  return structure;
}

TdxBarViewSize TdxBarLargeButtonControl::GetDefaultViewSize() {
  return GetPaintType() == ptMenu ? Inherited::GetDefaultViewSize() : vsLarge;
}

TdxBarItemViewLevels TdxBarLargeButtonControl::GetPossibleViewLevels() {
  return Inherited::GetPossibleViewLevels() + TdxBarItemViewLevels{ivlLargeIconWithText};
}

bool TdxBarLargeButtonControl::UsesGrayScaleImage() {
  return !IsSelected() && IsEnabled() && LargeButton()->AutoGrayScale();
}
bool TdxBarLargeButtonControl::IsVertical() {
  return Inherited::IsVertical() && Item()->ShowCaption();
}
int TdxBarLargeButtonControl::GetBarWidth() {
  return Item()->Width() != 0 ? Item()->Width() : Inherited::GetBarWidth();
}
int TdxBarLargeButtonControl::GetBarHeight() {
  return LargeButton()->Height() != 0 ? LargeButton()->Height() : Inherited::GetBarHeight();
}
