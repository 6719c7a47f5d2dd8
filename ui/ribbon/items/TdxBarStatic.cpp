#include "TdxBarStatic.h"

#include <algorithm>

#include "Published.h"
#include "Store.h"
#include "TdxBarItemLink.h"

std::span<const Published> TdxBarStatic::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Alignment).Default(taCenter),
      MEMBER(AllowClick).Default(false),
      PROPERTY(BorderStyle).Default(sbsNone),
      PROPERTY(Glyph),
      PROPERTY(Height).Default(0),
      PROPERTY(ImageIndex).Default(-1),
      PROPERTY(LeftIndent).Default(0),
      PROPERTY(RightIndent).Default(0),
      PROPERTY(ShowCaption).Default(true),
      PROPERTY(Width).Default(0),
      MEMBER(OnClick),
  };
  return items;
}

void TdxBarStatic::Create(TComponent* owner) {
  Inherited::Create(owner);
  SetShowCaption(true);
}

void TdxBarStatic::SetAlignment(TAlignment value) {
  if (Store(alignment_, value) && !IsLoading()) RepaintLinks();
}

void TdxBarStatic::SetBorderStyle(TdxBarStaticBorderStyle value) {
  if (!Store(borderStyle_, value) || IsLoading()) return;
  const bool keepsSize = Width() != 0 && height_ != 0;
  keepsSize ? RepaintLinks() : UpdateLinks();
}

void TdxBarStatic::WidthChanged() {
  if (!IsLoading()) UpdateLinks();
}

void TdxBarStatic::PutSize(int& size, int value) {
  if (Store(size, std::max(value, 0)) && !IsLoading()) UpdateLinks();
}

// --- Progress ---

std::span<const Published> TdxBarProgressItem::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(BorderStyle).Default(sbsLowered),
      PROPERTY(Color).Names(kColorNames).Default(clDefault),
      PROPERTY(Max).Default(100),
      PROPERTY(Min).Default(0),
      PROPERTY(Position).Default(0),
      PROPERTY(Smooth).Default(false),
      MEMBER(Step).Default(10),
  };
  return items;
}

void TdxBarProgressItem::Create(TComponent* owner) {
  Inherited::Create(owner);
  SetBorderStyle(sbsLowered);
}

void TdxBarProgressItem::SetColor(TColor value) {
  if (Store(color_, value) && !IsLoading()) RepaintLinks();
}
void TdxBarProgressItem::SetSmooth(bool value) {
  if (Store(smooth_, value) && !IsLoading()) RepaintLinks();
}

// A bound takes the other one along.
void TdxBarProgressItem::SetMin(int value) {
  if (value != min_) SetRange(value, std::max(value, max_));
}
void TdxBarProgressItem::SetMax(int value) {
  if (value != max_) SetRange(std::min(value, min_), value);
}

void TdxBarProgressItem::SetRange(int min, int max) {
  min_ = min;
  max_ = max;
  position_ = std::clamp(position_, min_, max_);
  if (!IsLoading()) RepaintLinks();
}

void TdxBarProgressItem::SetPosition(int value) {
  if (!Store(position_, std::clamp(value, min_, max_)) || IsLoading()) return;
  for (const TdxBarItemLink* link : Links())
    if (link->Control()) link->Control()->ValueChanged();
}
