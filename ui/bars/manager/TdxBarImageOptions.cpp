#include "TdxBarImageOptions.h"

#include <utility>
#include <vector>

#include "ImageListField.h"
#include "Living.h"
#include "Published.h"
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

void TdxBarImageOptions::Create(TdxBarManager* manager) {
  Inherited::Create(manager);
  notificator_ = New<TcxFreeNotificator>(nullptr);
  notificator_->OnComponentRemoved =
      Event<void(TComponent*)>::Of<&TdxBarImageOptions::ListRemoved>(this);
  for (List& list : lists_) {
    list.link = New<TChangeLink>();
    list.link->OnChange = TNotifyEvent::Of<&TdxBarImageOptions::ListChanged<false>>(this);
  }
  lists_[bikHot].link->OnChange = TNotifyEvent::Of<&TdxBarImageOptions::ListChanged<true>>(this);
}

template <bool isHot>
void TdxBarImageOptions::ListChanged(TObject*) {
  TdxCachedImageOptions::ForgetAll();
  BarManager()->ImagesChanged(isHot);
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
  BarManager()->RecalcAllBars();
}

int TdxBarImageOptions::GlyphSize() const {
  if (!largeIcons_) return 16;
  return LargeImagesInUse() ? LargeImages()->Width() : 32;
}
