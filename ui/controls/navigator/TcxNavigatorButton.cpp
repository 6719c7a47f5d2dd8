#include "TcxNavigatorButton.h"

#include "CopyPublished.h"
#include "Published.h"
#include "Store.h"
#include "TBitmap.h"
#include "TcxNavigatorButtons.h"

namespace {
TImageList* defaultImages = nullptr;
}

TCustomImageList* DefaultNavigatorImages() {
  if (defaultImages) return defaultImages;
  const auto strip = MakeOwned<TBitmap>();
  strip->LoadFromResourceName("CXNAVIGATORBUTTONS");
  defaultImages = New<TImageList>(&TImageList::CreateSize, 12, 11);
  defaultImages->Add(strip.get(), nullptr);
  return defaultImages;
}

void FreeNavigatorImages() {
  Free(defaultImages);
}

std::span<const Published> TcxNavigatorButton::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Enabled).Default(true),
      PROPERTY(Hint),
      PROPERTY(ImageIndex).Default(-1),
      PROPERTY(Visible).NoDefault().Stored<&TcxNavigatorButton::IsVisibleStored>(),
  };
  return items;
}

void TcxNavigatorButton::Create(TcxCustomNavigatorButtons* buttons, TcxNavigatorButtonIndex index) {
  buttons_ = buttons;
  index_ = index;
  visible_ = index != nbAppend;
}

TPersistent* TcxNavigatorButton::GetOwner() {
  return buttons_;
}

void TcxNavigatorButton::Assign(TPersistent* source) {
  const auto* other = CopyPublished(this, source);
  if (!other) return Inherited::Assign(source);
  isVisibleAssigned_ = other->isVisibleAssigned_;
  SetOnClick(other->onClick_);
}

void TcxNavigatorButton::SetEnabled(bool value) {
  if (Store(enabled_, value)) buttons_->Changed(nckLayout, visible_);
}

void TcxNavigatorButton::SetHint(const std::string& value) {
  if (Store(hint_, value)) buttons_->Changed(nckProperties, visible_);
}

void TcxNavigatorButton::SetImageIndex(int value) {
  if (Store(imageIndex_, value)) buttons_->Changed(nckLayout, visible_);
}

void TcxNavigatorButton::SetVisible(bool value) {
  isVisibleAssigned_ = true;
  if (Store(visible_, value)) buttons_->Changed(nckSize, true);
}

void TcxNavigatorButton::SetOnClick(TNotifyEvent value) {
  onClick_ = value;
  buttons_->Changed(nckProperties, false);
}

void TcxNavigatorButton::Click() {
  if (onClick_) return onClick_(this);
  const ObjectLink buttons(buttons_);
  bool done = false;
  buttons->OnButtonClick()(buttons.Get(), index_, done);
  if (buttons && !done) buttons->PerformButtonAction(index_);
}

bool TcxNavigatorButton::IsEffectivelyEnabled() {
  return enabled_ && buttons_->IsButtonActionEnabled(index_);
}

std::string TcxNavigatorButton::EffectiveHint() {
  return hint_.empty() ? buttons_->DefaultButtonHint(index_) : hint_;
}

bool TcxNavigatorButton::HasOwnImage() const {
  return buttons_->Images() && imageIndex_ >= 0;
}

TCustomImageList* TcxNavigatorButton::ImageList() const {
  return HasOwnImage() ? buttons_->Images() : DefaultNavigatorImages();
}
