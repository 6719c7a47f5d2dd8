#include "TdxBarScreenTipRepository.h"

#include <algorithm>

#include "ComponentNames.h"
#include "Published.h"
#include "TFont.h"
#include "TScreen.h"

namespace {

constexpr TColor kTextColor = 0x4C4C4C;

void TakeUsualFont(TFont* font, TdxBarScreenTipBandType type) {
  font->Assign(Screen()->HintFont());
  font->SetColor(kTextColor);
  if (type != stbDescription) font->SetStyle(font->Style() + TFontStyles{fsBold});
}

}  // namespace

std::span<const Published> TdxBarScreenTipRepository::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(AssignedFonts),
      PROPERTY(Items),
      PROPERTY(HeaderFont).Stored<&TdxBarScreenTipRepository::IsFontStored<stbHeader>>(),
      PROPERTY(DescriptionFont).Stored<&TdxBarScreenTipRepository::IsFontStored<stbDescription>>(),
      PROPERTY(FooterFont).Stored<&TdxBarScreenTipRepository::IsFontStored<stbFooter>>(),
      PROPERTY(StandardFooter),
      MEMBER(ShowDescription).Default(true),
  };
  return items;
}

void TdxBarScreenTipCollection::AssignItemName(TcxComponentCollectionItem* item) {
  auto* repository = static_cast<TComponent*>(GetOwner());
  item->SetName(GenerateUniqueComponentName(item->Owner(), repository, item, "TdxBar", {}));
}

void TdxBarScreenTipRepository::Create(TComponent* owner) {
  Inherited::Create(owner);
  items_ = New<TdxBarScreenTipCollection>(&TdxBarScreenTipCollection::CreateForParent, this,
                                          TdxBarScreenTip::Class());
  standardFooter_ = New<TdxBarScreenTipFooterBand>(this);
  usualFont_ = New<TFont>();
  for (const TdxBarScreenTipBandType type : {stbHeader, stbDescription, stbFooter}) {
    fonts_[type] = New<TFont>();
    TakeUsualFont(fonts_[type], type);
    fonts_[type]->OnChange = TNotifyEvent::Of<&TdxBarScreenTipRepository::FontChanged>(this);
  }
}

void TdxBarScreenTipRepository::Destroy() {
  Free(items_);
}

void TdxBarScreenTipRepository::FreeParts() {
  for (TFont*& font : fonts_) Free(font);
  Free(usualFont_);
  Free(standardFooter_);
}

void TdxBarScreenTipRepository::Assign(TPersistent* source) {
  auto* other = Cast<TdxBarScreenTipRepository>(source);
  if (!other) return Inherited::Assign(source);
  SetItems(other->Items());
  SetStandardFooter(other->StandardFooter());
  for (const TdxBarScreenTipBandType type : {stbDescription, stbFooter, stbHeader})
    fonts_[type]->Assign(other->fonts_[type]);
  SetAssignedFonts(other->AssignedFonts());
  ShowDescription = other->ShowDescription;
}

void TdxBarScreenTipRepository::GetChildren(ChildWriter& write, TComponent* root) {
  for (int i = 0; i < items_->ItemCount(); ++i)
    if (items_->Item(i)->Owner() == root) write.Child(items_->Item(i));
}

void TdxBarScreenTipRepository::SetItems(TdxBarScreenTipCollection* value) {
  items_->Assign(value);
}
void TdxBarScreenTipRepository::SetHeaderFont(TFont* value) {
  HeaderFont()->Assign(value);
}
void TdxBarScreenTipRepository::SetDescriptionFont(TFont* value) {
  DescriptionFont()->Assign(value);
}
void TdxBarScreenTipRepository::SetFooterFont(TFont* value) {
  FooterFont()->Assign(value);
}

void TdxBarScreenTipRepository::FontChanged(TObject* sender) {
  const auto changed = std::ranges::find(fonts_, sender);
  assignedFonts_.Include(static_cast<TdxBarScreenTipBandType>(changed - fonts_.begin()));
}

TFont* TdxBarScreenTipRepository::GetFont(TdxBarScreenTipBandType type) {
  if (assignedFonts_.Has(type)) return fonts_[type];
  TakeUsualFont(usualFont_, type);
  return usualFont_;
}
bool TdxBarScreenTipRepository::IsDefaultFontColor(TdxBarScreenTipBandType type) {
  return GetFont(type)->Color() == kTextColor;
}
