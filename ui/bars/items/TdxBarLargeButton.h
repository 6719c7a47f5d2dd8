#pragma once

#include "TdxBarButton.h"

// A button with a large picture, and another one while it is hot.
class TdxBarLargeButton : public TdxBarButton {
  PUBLISHED_CLASS(TdxBarLargeButton, TdxBarButton)
 public:
  void Create(TComponent* owner) override;
  void Loaded() override;
  void DefineProperties(TFiler* filer) override;

  // The small picture has the number of the large one until it gets its own.
  bool SyncImageIndex() const { return syncImageIndex_; }
  void SetSyncImageIndex(bool value);
  void SetImageIndex(int value) override;
  void SetLargeImageIndex(int value) override;
  int GetDisplayImageIndex() override { return LargeImageIndex(); }
  void SetDisplayImageIndex(int value) override { SetLargeImageIndex(value); }
  int HotImageIndex() const { return hotImageIndex_; }
  void SetHotImageIndex(int value);
  TBitmap* HotGlyph() const { return hotGlyph_; }
  void SetHotGlyph(TBitmap* value);
  bool HasHotImage() override { return hotImageIndex_ >= 0; }
  bool HasImage() override { return LargeImageIndex() >= 0; }
  // Without the mouse its picture is grey.
  bool AutoGrayScale() const { return autoGrayScale_; }
  void SetAutoGrayScale(bool value);
  // 0: as it needs.
  int Height() const { return height_; }
  void SetHeight(int value);
  void WidthChanged() override { UpdateLinks(); }
  TdxBarDesignActions GetAllowedActions() override {
    return Inherited::GetAllowedActions() - TdxBarDesignActions{daPaintStyle};
  }

 protected:
  void FreeParts() override;

 private:
  void HotGlyphChanged(TObject* sender) { UpdateLinkControls(); }
  void FollowLargeImage();

  TBitmap* hotGlyph_ = nullptr;
  int hotImageIndex_ = -1;
  int height_ = 0;
  bool autoGrayScale_ = true;
  bool syncImageIndex_ = true;
  bool isFollowing_ = false;
  bool isImageIndexLoaded_ = false;
};
