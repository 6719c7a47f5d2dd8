#include "TdxBarLargeButton.h"

#include "Guards.h"
#include "Published.h"
#include "Store.h"
#include "TBitmap.h"
#include "TReader.h"
#include "TWriter.h"
#include "TdxBarItemLinks.h"

std::span<const Published> TdxBarLargeButton::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(AutoGrayScale).Default(true),
      PROPERTY(GlyphLayout).Default(glTop),
      PROPERTY(Height).Default(0),
      PROPERTY(HotGlyph),
      PROPERTY(HotImageIndex).Default(-1),
      PROPERTY(ImageIndex).NotStored(),
      PROPERTY(LargeImageIndex)
          .Default(-1)
          .Stored<&TdxBarLargeButton::IsOwn<&TActionLink::IsImageIndexLinked>>(),
      PROPERTY(ShowCaption).Default(true),
      PROPERTY(SyncImageIndex).Default(true),
      PROPERTY(Width).Default(0),
  };
  return items;
}

void TdxBarLargeButton::Create(TComponent* owner) {
  hotGlyph_ = New<TBitmap>();
  hotGlyph_->OnChange = TNotifyEvent::Of<&TdxBarLargeButton::HotGlyphChanged>(this);
  Inherited::Create(owner);
  SetShowCaption(true);
}

void TdxBarLargeButton::FreeParts() {
  Free(hotGlyph_);
}

// --- Two numbers of pictures ---

void TdxBarLargeButton::FollowLargeImage() {
  if (!syncImageIndex_) return;
  const ScopedValue following(isFollowing_, true);
  SetImageIndex(LargeImageIndex());
}

void TdxBarLargeButton::SetImageIndex(int value) {
  const MessageScope memory;  // bars are laid out anew, and handlers hear of that
  const bool isNew = value != ImageIndex();
  Inherited::SetImageIndex(value);
  if (isFollowing_) return;
  if (IsLoading())
    isImageIndexLoaded_ = true;
  else if (isNew)
    syncImageIndex_ = false;
}

void TdxBarLargeButton::SetLargeImageIndex(int value) {
  const MessageScope memory;
  Inherited::SetLargeImageIndex(value);
  if (IsDying()) return;
  if (IsLoading() && isImageIndexLoaded_)
    syncImageIndex_ = ImageIndex() == value;
  else
    FollowLargeImage();
}

void TdxBarLargeButton::SetSyncImageIndex(bool value) {
  if (Store(syncImageIndex_, value)) FollowLargeImage();
}

void TdxBarLargeButton::Loaded() {
  // Old forms have only this one.
  if (std::exchange(isImageIndexLoaded_, false) && syncImageIndex_ && LargeImageIndex() == -1)
    Inherited::SetLargeImageIndex(ImageIndex());
  Inherited::Loaded();
}

void TdxBarLargeButton::DefineProperties(TFiler* filer) {
  Inherited::DefineProperties(filer);
  filer->DefineProperty(
      "ImageIndex",
      [this](TReader& reader) { SetImageIndex(static_cast<int>(reader.ReadInteger())); },
      [this](TWriter& writer) { writer.WriteInteger(ImageIndex()); }, !syncImageIndex_);
}

// --- Look ---

void TdxBarLargeButton::SetHotImageIndex(int value) {
  if (Store(hotImageIndex_, value)) UpdateLinkControls();
}
void TdxBarLargeButton::SetHotGlyph(TBitmap* value) {
  hotGlyph_->Assign(value);
}
void TdxBarLargeButton::SetAutoGrayScale(bool value) {
  if (Store(autoGrayScale_, value)) RepaintLinks();
}
void TdxBarLargeButton::SetHeight(int value) {
  if (value >= 0 && Store(height_, value) && !IsLoading()) UpdateLinks();
}
