#include "TdxBarScreenTip.h"

#include "DrawImageOrGlyph.h"
#include "Numbers.h"
#include "Published.h"
#include "TScreen.h"
#include "TdxBarScreenTipRepository.h"

std::span<const Published> TdxBarScreenTip::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Header),
      PROPERTY(Description),
      PROPERTY(Footer),
      PROPERTY(UseHintAsHeader).Default(false),
      PROPERTY(UseStandardFooter).Default(false),
      PROPERTY(Width).Default(0),
  };
  return items;
}

void TdxBarScreenTip::Create(TComponent* owner) {
  Inherited::Create(owner);
  const auto makeBand = [this](TdxBarScreenTipBandType type) {
    auto* band = New<TdxBarScreenTipBand>(this, type);
    band->OnChange = TNotifyEvent::Of<&TdxBarScreenTip::BandChanged>(this);
    return band;
  };
  header_ = makeBand(stbHeader);
  description_ = makeBand(stbDescription);
  footer_ = makeBand(stbFooter);
}

void TdxBarScreenTip::FreeParts() {
  Free(footer_);
  Free(description_);
  Free(header_);
}

void TdxBarScreenTip::SetName(const std::string& value) {
  const bool follows =
      !IsIn(csLoading) && !(Owner() && Owner()->IsIn(csLoading)) && header_->Text() == Name();
  Inherited::SetName(value);
  if (follows) header_->SetText(value);
}

TcxComponentCollection* TdxBarScreenTip::CollectionOfParent(TComponent* parent) {
  auto* repository = Cast<TdxBarScreenTipRepository>(parent);
  return repository ? repository->Items() : nullptr;
}

TdxBarScreenTipRepository* TdxBarScreenTip::Repository() const {
  return Collection() ? static_cast<TdxBarScreenTipRepository*>(Collection()->GetOwner()) : nullptr;
}

std::string TdxBarScreenTip::DisplayText() {
  return Name() + " - '" + header_->Text() + "'";
}

TdxBarCustomScreenTipBand* TdxBarScreenTip::GetBand(TdxBarScreenTipBandType type) const {
  if (type == stbFooter && useStandardFooter_ && Repository())
    return Repository()->StandardFooter();
  return type == stbHeader ? header_ : type == stbDescription ? description_ : footer_;
}

int TdxBarScreenTip::GetTipWidth() {
  constexpr int kWidth = 318;
  constexpr int kWidthWithGlyph = 210;
  if (width_ != 0) return width_;
  return MulDiv(HasNonEmptyGlyph(description_->Glyph()) ? kWidthWithGlyph : kWidth,
                TScreen::PixelsPerInch(), 96);
}
