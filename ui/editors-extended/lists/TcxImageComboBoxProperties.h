#pragma once

#include "TcxComboBoxProperties.h"
#include "TcxImageComboBoxItems.h"

class TChangeLink;
class TCustomImageList;
class TcxFreeNotificator;

NAMED_ENUM(TcxImageAlign, iaLeft, iaRight)

// Settings of a list of values, each shown by a description and a picture.
class TcxCustomImageComboBoxProperties : public TcxCustomComboBoxProperties {
  CLASS(TcxCustomImageComboBoxProperties, TcxCustomComboBoxProperties)
 public:
  void CreateOwned(TPersistent* owner) override;
  ClassRef<TcxCustomEdit> GetContainerClass() override;
  ClassRef<TcxCustomEditViewData> GetViewDataClass() override;
  ClassRef<TcxCustomEditViewInfo> GetViewInfoClass() override;
  ClassRef<TcxCustomTextEditLookupData> GetLookupDataClass() override;
  TcxEditCapabilities GetCapabilities() override;

  TcxImageComboBoxItems* Items() const { return items_; }
  void SetItems(TcxImageComboBoxItems* value) { items_->Assign(value); }
  TCustomImageList* Images() const { return images_; }
  void SetImages(TCustomImageList* value);
  TCustomImageList* LargeImages() const { return largeImages_; }  // for the list
  void SetLargeImages(TCustomImageList* value);
  TCustomImageList* ListImages() const { return largeImages_ ? largeImages_ : images_; }
  TcxImageAlign ImageAlign() const { return imageAlign_; }
  void SetImageAlign(TcxImageAlign value) { Put(imageAlign_, value); }
  bool ShowDescriptions() const { return showDescriptions_; }  // outside of the list
  void SetShowDescriptions(bool value) { Put(showDescriptions_, value); }
  bool MultiLineText() const { return multiLineText_; }  // of the list
  void SetMultiLineText(bool value) { Put(multiLineText_, value); }
  // For a value that no item has.
  const std::string& DefaultDescription() const { return defaultDescription_; }
  void SetDefaultDescription(const std::string& value) { Put(defaultDescription_, value); }
  int DefaultImageIndex() const { return defaultImageIndex_; }
  void SetDefaultImageIndex(int value) { Put(defaultImageIndex_, value); }

  int IndexOfValue(const Variant& value) const { return items_->IndexOfValue(value); }
  int IndexOfDescription(const std::string& text) const;  // the first; -1: none
  struct ItemDisplay {
    std::string text;
    int imageIndex;
  };
  // Of no item with -1. The text is empty where descriptions are not shown, unless it is forced.
  virtual ItemDisplay GetItemDisplayInfo(int index, bool forceText) const;

  bool UsesDataDisplayText(bool editFocused) override { return false; }
  int FindLookupItem(const std::string& text) override;
  bool IsDisplayValueValid(Variant& displayValue, bool editFocused) override;
  bool IsEditValueValid(Variant& editValue, bool editFocused) override { return true; }
  bool CompareDisplayValues(const Variant& a, const Variant& b) override;
  Variant EditValueToDisplayValue(const Variant& editValue, bool editFocused) override;
  std::string GetDisplayText(const Variant& editValue, bool fullText, bool forDisplay) override;

 protected:
  void CopyFrom(TcxCustomEditProperties* source) override;
  void Destroy() override;
  DisplayFormatOptions GetDisplayFormatOptions() override { return {}; }

 private:
  void ItemsChanged(TObject* sender, TCollectionItem* item) { Changed(); }
  void ImagesChanged(TObject* sender) { Changed(); }
  void ComponentRemoved(TComponent* component);

  TcxImageComboBoxItems* items_ = nullptr;
  TCustomImageList* images_ = nullptr;
  TCustomImageList* largeImages_ = nullptr;
  TChangeLink* imagesLink_ = nullptr;
  TChangeLink* largeImagesLink_ = nullptr;
  TcxFreeNotificator* notificator_ = nullptr;
  std::string defaultDescription_;
  int defaultImageIndex_ = -1;
  TcxImageAlign imageAlign_ = iaLeft;
  bool showDescriptions_ = true;
  bool multiLineText_ = false;
};

class TcxImageComboBoxProperties : public TcxCustomImageComboBoxProperties {
  PUBLISHED_CLASS(TcxImageComboBoxProperties, TcxCustomImageComboBoxProperties)
};
