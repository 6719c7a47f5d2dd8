#include "TcxImageComboBoxProperties.h"

#include "CopyListed.h"
#include "FindWhole.h"
#include "ImageListField.h"
#include "Published.h"
#include "TBitmap.h"
#include "TChangeLink.h"
#include "TImageList.h"
#include "TStrings.h"
#include "TcxFreeNotificator.h"
#include "TcxImageComboBox.h"
#include "TcxImageComboBoxList.h"
#include "TcxImageComboBoxView.h"
#include "VariantTexts.h"

std::span<const Published> TcxImageComboBoxProperties::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(ButtonGlyph).Stored<&ThisClass::HasButtonGlyph>(),
      PROPERTY(DefaultDescription),
      PROPERTY(DefaultImageIndex).Default(-1),
      PROPERTY(DropDownRows).Default(8),
      PROPERTY(ImageAlign).Default(iaLeft),
      PROPERTY(Images),
      MEMBER(ImmediateDropDown).Default(true),
      MEMBER(ImmediatePost).Default(false),
      MEMBER(ImmediateUpdateText).Default(false),
      PROPERTY(Items),
      PROPERTY(LargeImages),
      PROPERTY(LookupItems).NotStored(),
      PROPERTY(LookupItemsSorted).NotStored(),
      PROPERTY(MultiLineText).Default(false),
      PROPERTY(PopupAlignment).Default(taLeftJustify),
      MEMBER(PostPopupValueOnTab).Default(false),
      MEMBER(Revertable).Default(false),
      PROPERTY(ShowDescriptions).Default(true),
      MEMBER(OnButtonClick),
      MEMBER(OnCloseQuery),
      MEMBER(OnCloseUp),
      MEMBER(OnInitPopup),
      MEMBER(OnPopup),
  };
  return items;
}

void TcxCustomImageComboBoxProperties::CreateOwned(TPersistent* owner) {
  const auto changed = TNotifyEvent::Of<&TcxCustomImageComboBoxProperties::ImagesChanged>(this);
  imagesLink_ = New<TChangeLink>();
  imagesLink_->OnChange = changed;
  largeImagesLink_ = New<TChangeLink>();
  largeImagesLink_->OnChange = changed;
  notificator_ = New<TcxFreeNotificator>(nullptr);
  notificator_->OnComponentRemoved =
      Event<void(TComponent*)>::Of<&TcxCustomImageComboBoxProperties::ComponentRemoved>(this);
  items_ = New<TcxImageComboBoxItems>(this, TcxImageComboBoxItem::Class());
  items_->OnChange =
      TcxCollectionChangeEvent::Of<&TcxCustomImageComboBoxProperties::ItemsChanged>(this);
  Inherited::CreateOwned(owner);
  SetDropDownListStyle(lsFixedList);
}

void TcxCustomImageComboBoxProperties::Destroy() {
  Free(items_);
  Free(notificator_);
  Free(largeImagesLink_);
  Free(imagesLink_);
}

void TcxCustomImageComboBoxProperties::CopyFrom(TcxCustomEditProperties* source) {
  Inherited::CopyFrom(source);
  CopyListed<TcxImageComboBoxProperties>(this, source);
}

USES_CLASS(TcxCustomImageComboBoxProperties, GetContainerClass, TcxImageComboBox)
USES_CLASS(TcxCustomImageComboBoxProperties, GetViewDataClass, TcxImageComboBoxViewData)
USES_CLASS(TcxCustomImageComboBoxProperties, GetViewInfoClass, TcxImageComboBoxViewInfo)
USES_CLASS(TcxCustomImageComboBoxProperties, GetLookupDataClass, TcxImageComboBoxLookupData)

TcxEditCapabilities TcxCustomImageComboBoxProperties::GetCapabilities() {
  TcxEditCapabilities capabilities = TcxEditCapabilities{ecEditable} + OtherCapabilities(0x318);
  if (Buttons()->Count() > 0) capabilities.Include(ecButtons);
  if (showDescriptions_) capabilities.Include(ecTyping);
  return capabilities;
}

// --- Settings ---

void TcxCustomImageComboBoxProperties::SetImages(TCustomImageList* value) {
  AssignImageListField(value, images_, imagesLink_, notificator_);
}

void TcxCustomImageComboBoxProperties::SetLargeImages(TCustomImageList* value) {
  AssignImageListField(value, largeImages_, largeImagesLink_, notificator_);
}

void TcxCustomImageComboBoxProperties::ComponentRemoved(TComponent* component) {
  Updating([&] {
    if (component == largeImages_)
      AssignImageListField(nullptr, largeImages_, largeImagesLink_, notificator_);
    if (component == images_) AssignImageListField(nullptr, images_, imagesLink_, notificator_);
  });
}

// --- Values and what is shown of them ---

int TcxCustomImageComboBoxProperties::IndexOfDescription(const std::string& text) const {
  return FindWhole([&](auto isSame) {
    for (int i = 0; i < items_->Count() && showDescriptions_; ++i)
      if (isSame(items_->Items(i)->Description(), text)) return i;
    return -1;
  });
}

TcxCustomImageComboBoxProperties::ItemDisplay TcxCustomImageComboBoxProperties::GetItemDisplayInfo(
    int index, bool forceText) const {
  const TcxImageComboBoxItem* item =
      index >= 0 && index < items_->Count() ? items_->Items(index) : nullptr;
  ItemDisplay display{{}, item ? item->ImageIndex() : defaultImageIndex_};
  if (forceText || showDescriptions_)
    display.text = item ? item->Description() : defaultDescription_;
  return display;
}

int TcxCustomImageComboBoxProperties::FindLookupItem(const std::string& text) {
  return IndexOfDescription(text);
}

bool TcxCustomImageComboBoxProperties::IsDisplayValueValid(Variant& displayValue, bool) {
  const std::string text = VariantToAnsiString(displayValue);
  const int index = IndexOfDescription(text);
  if (index < 0) return false;
  displayValue = items_->Items(index)->Description();
  return true;
}

bool TcxCustomImageComboBoxProperties::CompareDisplayValues(const Variant& a, const Variant& b) {
  const ItemDisplay first = GetItemDisplayInfo(IndexOfValue(a), true);
  const ItemDisplay second = GetItemDisplayInfo(IndexOfValue(b), true);
  return first.text == second.text && (!images_ || first.imageIndex == second.imageIndex);
}

Variant TcxCustomImageComboBoxProperties::EditValueToDisplayValue(const Variant& editValue, bool) {
  return GetItemDisplayInfo(IndexOfValue(editValue), true).text;
}

std::string TcxCustomImageComboBoxProperties::GetDisplayText(const Variant& editValue, bool, bool) {
  return GetItemDisplayInfo(IndexOfValue(editValue), true).text;
}
