#include "TdxRibbonApplicationButton.h"

#include "CopyPublished.h"
#include "DrawImageOrGlyph.h"
#include "InOneUpdate.h"
#include "Published.h"
#include "Store.h"
#include "TBitmap.h"
#include "TcxAlphaBitmap.h"
#include "TdxBarApplicationMenu.h"
#include "TdxBarScreenTip.h"
#include "TdxCustomRibbon.h"

std::span<const Published> TdxRibbonApplicationButton::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Glyph),
      PROPERTY(KeyTip),
      PROPERTY(Menu),
      PROPERTY(ScreenTip),
      PROPERTY(StretchGlyph).Default(true),
      PROPERTY(Visible).Default(true),
  };
  return items;
}

void TdxRibbonApplicationButton::Create(TdxCustomRibbon* ribbon) {
  ribbon_ = ribbon;
  glyph_ = New<TBitmap>();
  glyph_->OnChange = TNotifyEvent::Of<&TdxRibbonApplicationButton::GlyphChanged>(this);
}

void TdxRibbonApplicationButton::Destroy() {
  Free(glyph_);
}

void TdxRibbonApplicationButton::Assign(TPersistent* source) {
  if (!Is<TdxRibbonApplicationButton>(source)) return Inherited::Assign(source);
  InOneUpdate(ribbon_, [&] { CopyPublished(this, source); });
}

void TdxRibbonApplicationButton::SetGlyph(TBitmap* value) {
  const bool hasTransparentColor = HasNonEmptyGlyph(value) && value->PixelFormat() != pf32bit;
  hasTransparentColor ? AssignTransparentAsAlpha(value, glyph_) : glyph_->Assign(value);
}
void TdxRibbonApplicationButton::GlyphChanged(TObject*) {
  ribbon_->Changed();
}
TdxBarApplicationMenu* TdxRibbonApplicationButton::Menu() const {
  return static_cast<TdxBarApplicationMenu*>(menu_.Get());
}
void TdxRibbonApplicationButton::SetMenu(TdxBarApplicationMenu* value) {
  menu_ = value;
}
TdxBarScreenTip* TdxRibbonApplicationButton::ScreenTip() const {
  return static_cast<TdxBarScreenTip*>(screenTip_.Get());
}
void TdxRibbonApplicationButton::SetScreenTip(TdxBarScreenTip* value) {
  screenTip_ = value;
}
void TdxRibbonApplicationButton::SetStretchGlyph(bool value) {
  if (Store(stretchGlyph_, value)) ribbon_->Changed();
}
void TdxRibbonApplicationButton::SetVisible(bool value) {
  if (Store(visible_, value)) ribbon_->Changed();
}
