#include "TcxImageProperties.h"

#include "CopyListed.h"
#include "Published.h"
#include "TcxImage.h"
#include "TcxImageView.h"

void ApplyTransparency(TGraphic* graphic, TcxImageTransparency transparency) {
  if (graphic && transparency != gtDefault) graphic->SetTransparent(transparency == gtTransparent);
}

// --- Menu ---

std::span<const Published> TcxPopupMenuLayout::PublishedItems() {
  static constexpr Published items[] = {
      MEMBER(CustomMenuItemCaption),
      PROPERTY(CustomMenuItemGlyph).Stored<&ThisClass::HasGlyph>(),
      MEMBER(MenuItems).Default(kPictureMenuItems),
  };
  return items;
}

// --- Settings ---

std::span<const Published> TcxCustomImageProperties::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(AssignedValues),
      PROPERTY(Caption),
      PROPERTY(Center).Default(true),
      MEMBER(ClearKey).Default(0),
      MEMBER(CustomFilter),
      PROPERTY(GraphicClassName).Stored<&ThisClass::IsGraphicClassStored>(),
      PROPERTY(GraphicTransparency).Default(gtDefault),
      MEMBER(ImmediatePost).Default(false),
      PROPERTY(PopupMenuLayout),
      PROPERTY(Proportional).Default(true),
      PROPERTY(ReadOnly).NoDefault().Stored<&ThisClass::IsReadOnlyStored>(),
      PROPERTY(ShowFocusRect).Default(true),
      PROPERTY(Stretch).Default(false),
      MEMBER(OnAssignPicture),
      MEMBER(OnChange),
      MEMBER(OnCustomClick),
      MEMBER(OnEditValueChanged),
      MEMBER(OnGetGraphicClass),
  };
  return items;
}

void TcxCustomImageProperties::CreateOwned(TPersistent* owner) {
  menuLayout_ = New<TcxPopupMenuLayout>();
  Inherited::CreateOwned(owner);
}

void TcxCustomImageProperties::FreeParts() {
  Free(menuLayout_);
}

void TcxCustomImageProperties::CopyFrom(TcxCustomEditProperties* source) {
  Inherited::CopyFrom(source);
  CopyListed<TcxImageProperties>(this, source);
}

void TcxCustomImageProperties::DefineProperties(TFiler* filer) {
  Inherited::DefineProperties(filer);
  graphicClass_.Define(filer, "IsGraphicClassNameEmpty");
}

USES_CLASS(TcxCustomImageProperties, GetContainerClass, TcxImage)
USES_CLASS(TcxCustomImageProperties, GetViewDataClass, TcxImageViewData)
USES_CLASS(TcxCustomImageProperties, GetViewInfoClass, TcxImageViewInfo)

void TcxCustomImageProperties::SetGraphicClassName(const std::string& value) {
  if (graphicClass_.SetName(value)) Changed();
}

TcxEditCapabilities TcxCustomImageProperties::GetCapabilities() {
  return Inherited::GetCapabilities() + TcxEditCapabilities{ecMultiRow, ecEditable};
}

void TcxCustomImageProperties::ValidateDisplayValue(Variant&, std::string&, bool&,
                                                    TcxCustomEdit* edit) {
  static_cast<TcxCustomImage*>(edit)->TellAssignPicture();
}
