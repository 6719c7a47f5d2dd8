#include "TdxBarScreenTipBand.h"

#include "DrawImageOrGlyph.h"
#include "Published.h"
#include "Store.h"
#include "TBitmap.h"
#include "TFont.h"
#include "TScreen.h"
#include "TdxBarScreenTip.h"
#include "TdxBarScreenTipRepository.h"

std::span<const Published> TdxBarCustomScreenTipBand::PublishedItems() {
  static constexpr Published items[] = {PROPERTY(Glyph), PROPERTY(Text),
                                        PROPERTY(TextAlign).Default(stbtaRight)};
  return items;
}

void TdxBarCustomScreenTipBand::Create(TdxBarScreenTipBandType type) {
  type_ = type;
  glyph_ = New<TBitmap>();
  glyph_->SetTransparent(true);
}

void TdxBarCustomScreenTipBand::FreeParts() {
  Free(glyph_);
}

void TdxBarCustomScreenTipBand::SetGlyph(TBitmap* value) {
  glyph_->Assign(value);
  Changed();
}
void TdxBarCustomScreenTipBand::SetText(const std::string& value) {
  if (Store(text_, value)) Changed();
}
void TdxBarCustomScreenTipBand::SetTextAlign(TdxBarScreenTipBandTextAlign value) {
  if (Store(textAlign_, value)) Changed();
}

TFont* TdxBarCustomScreenTipBand::GetFont() const {
  return Repository() ? Repository()->GetFont(type_) : Screen()->HintFont();
}
bool TdxBarCustomScreenTipBand::IsDefaultFontColor() const {
  return !Repository() || Repository()->IsDefaultFontColor(type_);
}

bool TdxBarCustomScreenTipBand::HasContent(const std::string& hint) const {
  return !text_.empty() || HasNonEmptyGlyph(glyph_) || (type_ == stbHeader && !hint.empty());
}

TdxBarScreenTipRepository* TdxBarScreenTipBand::Repository() const {
  return tip_->Repository();
}
