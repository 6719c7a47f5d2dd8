#include "TdxBarImageOptions.h"

#include <utility>
#include <vector>

#include "ImageListField.h"
#include "Living.h"
#include "Published.h"
#include "Store.h"
#include "TChangeLink.h"
#include "TImageList.h"
#include "TcxFreeNotificator.h"
#include "TdxBarManager.h"
#include "TdxCachedImageOptions.h"

std::span<const Published> TdxBarImageOptions::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(CacheGlyphs).Default(true),
      PROPERTY(DisabledImages),
      PROPERTY(DisabledLargeImages),
      PROPERTY(HotImages),
      PROPERTY(Images),
      PROPERTY(ImageListBkColor).Default(clFuchsia).Names(kColorNames),
      PROPERTY(LargeImages),
      PROPERTY(LargeIcons).Default(false),
      PROPERTY(MakeDisabledImagesFaded).Default(false),
      PROPERTY(SmoothGlyphs).Default(false),
      PROPERTY(StretchGlyphs).Default(true),
      PROPERTY(UseLargeImagesForLargeIcons).Default(false),
      PROPERTY(UseLeftBottomPixelAsTransparent).Default(true),
  };
  return items;
}

template <TdxBarImageKind Kind>
void TdxBarImageOptions::ListChanged(TObject*) {
  TdxCachedImageOptions::ForgetAll();
  BarManager()->ImagesChanged(Kind);
}

void TdxBarImageOptions::Create(TdxBarManager* manager) {
  Inherited::Create(manager);
  notificator_ = New<TcxFreeNotificator>(nullptr);
  notificator_->OnComponentRemoved =
      Event<void(TComponent*)>::Of<&TdxBarImageOptions::ListRemoved>(this);
  for (List& list : lists_) list.link = New<TChangeLink>();
  lists_[bikNormal].link->OnChange =
      TNotifyEvent::Of<&TdxBarImageOptions::ListChanged<bikNormal>>(this);
  lists_[bikDisabled].link->OnChange =
      TNotifyEvent::Of<&TdxBarImageOptions::ListChanged<bikDisabled>>(this);
  lists_[bikHot].link->OnChange = TNotifyEvent::Of<&TdxBarImageOptions::ListChanged<bikHot>>(this);
  lists_[bikLarge].link->OnChange =
      TNotifyEvent::Of<&TdxBarImageOptions::ListChanged<bikLarge>>(this);
  lists_[bikDisabledLarge].link->OnChange =
      TNotifyEvent::Of<&TdxBarImageOptions::ListChanged<bikDisabledLarge>>(this);
}

void TdxBarImageOptions::Destroy() {
  for (List& list : lists_) Free(list.link);
  Free(notificator_);
}

void TdxBarImageOptions::SetList(TdxBarImageKind kind, TCustomImageList* value) {
  AssignImageListField(value, lists_[kind].images, lists_[kind].link, notificator_);
}

void TdxBarImageOptions::ListRemoved(TComponent* component) {
  // It can serve for several kinds. All let it go before the first of them tells, which can raise.
  std::vector<TChangeLink*> changed;
  for (List& list : lists_) {
    if (list.images != component) continue;
    std::exchange(list.images, nullptr)->UnRegisterChanges(list.link);
    changed.push_back(list.link);
  }
  for (TChangeLink* link : Living(changed)) link->Change();
}

void TdxBarImageOptions::SettingsChanged() {
  BarManager()->ImageSettingsChanged();
}
void TdxBarImageOptions::SetLargeIcons(bool value) {
  if (Store(largeIcons_, value)) SettingsChanged();
}

int TdxBarImageOptions::GlyphSize() const {
  if (!largeIcons_) return 16;
  return LargeImagesInUse() ? LargeImages()->Width() : 32;
}
