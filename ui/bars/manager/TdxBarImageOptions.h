#pragma once

#include <array>

#include "CopyPublished.h"
#include "Store.h"
#include "TColor.h"
#include "TdxBarPersistent.h"

class TChangeLink;
class TComponent;
class TCustomImageList;
class TcxFreeNotificator;

enum TdxBarImageKind : std::uint8_t { bikNormal, bikDisabled, bikHot, bikLarge, bikDisabledLarge };

// The pictures of all items of a manager, and how they are drawn.
class TdxBarImageOptions : public TdxBarPersistent {
  SETTINGS_CLASS(TdxBarImageOptions, TdxBarPersistent)
 public:
  void Create(TdxBarManager* manager) override;

  TCustomImageList* Images() const { return lists_[bikNormal].images; }
  void SetImages(TCustomImageList* value) { SetList(bikNormal, value); }
  TCustomImageList* DisabledImages() const { return lists_[bikDisabled].images; }
  void SetDisabledImages(TCustomImageList* value) { SetList(bikDisabled, value); }
  TCustomImageList* HotImages() const { return lists_[bikHot].images; }
  void SetHotImages(TCustomImageList* value) { SetList(bikHot, value); }
  TCustomImageList* LargeImages() const { return lists_[bikLarge].images; }
  void SetLargeImages(TCustomImageList* value) { SetList(bikLarge, value); }
  TCustomImageList* DisabledLargeImages() const { return lists_[bikDisabledLarge].images; }
  void SetDisabledLargeImages(TCustomImageList* value) { SetList(bikDisabledLarge, value); }

  bool CacheGlyphs() const { return cacheGlyphs_; }
  void SetCacheGlyphs(bool value) { cacheGlyphs_ = value; }
  TColor ImageListBkColor() const { return imageListBkColor_; }
  void SetImageListBkColor(TColor value) { Put(imageListBkColor_, value); }
  bool LargeIcons() const { return largeIcons_; }
  void SetLargeIcons(bool value) { Put(largeIcons_, value); }
  bool MakeDisabledImagesFaded() const { return makeDisabledImagesFaded_; }
  void SetMakeDisabledImagesFaded(bool value) { Put(makeDisabledImagesFaded_, value); }
  bool SmoothGlyphs() const { return smoothGlyphs_; }
  void SetSmoothGlyphs(bool value) { smoothGlyphs_ = value; }
  bool StretchGlyphs() const { return stretchGlyphs_; }
  void SetStretchGlyphs(bool value) { stretchGlyphs_ = value; }
  bool UseLargeImagesForLargeIcons() const { return useLargeImagesForLargeIcons_; }
  void SetUseLargeImagesForLargeIcons(bool value) { Put(useLargeImagesForLargeIcons_, value); }
  bool UseLeftBottomPixelAsTransparent() const { return useLeftBottomPixelAsTransparent_; }
  void SetUseLeftBottomPixelAsTransparent(bool value) {
    Put(useLeftBottomPixelAsTransparent_, value);
  }

  // Of a picture on a bar.
  int GlyphSize() const;
  bool LargeImagesInUse() const { return useLargeImagesForLargeIcons_ && LargeImages(); }

 protected:
  void Destroy() override;

 private:
  struct List {
    TCustomImageList* images = nullptr;
    TChangeLink* link = nullptr;
  };
  void SetList(TdxBarImageKind kind, TCustomImageList* value);
  template <bool isHot>
  void ListChanged(TObject* sender);
  void ListRemoved(TComponent* component);
  void SettingsChanged();
  template <class T>
  void Put(T& field, T value) {
    if (Store(field, value)) SettingsChanged();
  }

  std::array<List, 5> lists_{};
  TcxFreeNotificator* notificator_ = nullptr;
  TColor imageListBkColor_ = clFuchsia;
  bool cacheGlyphs_ = true;
  bool largeIcons_ = false;
  bool makeDisabledImagesFaded_ = false;
  bool smoothGlyphs_ = false;
  bool stretchGlyphs_ = true;
  bool useLargeImagesForLargeIcons_ = false;
  bool useLeftBottomPixelAsTransparent_ = true;
};
