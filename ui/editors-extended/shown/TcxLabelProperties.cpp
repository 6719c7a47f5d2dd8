#include "TcxLabelProperties.h"

#include "CopyListed.h"
#include "Published.h"
#include "TBitmap.h"
#include "TcxLabel.h"
#include "TcxLabelView.h"
#include "VariantTexts.h"

// --- Line ---

std::span<const Published> TcxLabelLineOptions::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Alignment).Default(cxllaCenter),
      PROPERTY(InnerColor).Names(kColorNames).Default(clDefault),
      PROPERTY(OuterColor).Names(kColorNames).Default(clDefault),
      PROPERTY(Visible).Default(false),
  };
  return items;
}

void TcxLabelLineOptions::Changed() {
  if (properties_) properties_->Changed();
}

// --- Text ---

std::span<const Published> TcxCustomLabelProperties::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Alignment).Stored<&ThisClass::IsAlignmentStored>(),
      PROPERTY(Angle).Default(0),
      PROPERTY(Depth).Default(0),
      PROPERTY(Glyph).Stored<&ThisClass::HasGlyph>(),
      PROPERTY(LabelEffect).Default(cxleNormal),
      PROPERTY(LabelStyle).Default(cxlsNormal),
      PROPERTY(LineOptions),
      PROPERTY(Orientation).Default(cxoRightBottom),
      PROPERTY(PenWidth).Default(1),
      PROPERTY(ShadowedColor).Names(kColorNames).Default(clGrayText),
      PROPERTY(ShowAccelChar).Default(true),
      PROPERTY(ShowEndEllipsis).Default(false),
      PROPERTY(Transparent).Default(false),
      PROPERTY(WordWrap).Default(false),
  };
  return items;
}

void TcxCustomLabelProperties::CreateOwned(TPersistent* owner) {
  lineOptions_ = New<TcxLabelLineOptions>(this);
  Inherited::CreateOwned(owner);
}

void TcxCustomLabelProperties::FreeParts() {
  Free(lineOptions_);
}

void TcxCustomLabelProperties::CopyFrom(TcxCustomEditProperties* source) {
  Inherited::CopyFrom(source);
  CopyListed<TcxLabelProperties>(this, source);
}

USES_CLASS(TcxCustomLabelProperties, GetContainerClass, TcxLabel)
USES_CLASS(TcxCustomLabelProperties, GetStyleClass, TcxLabelEditStyle)
USES_CLASS(TcxCustomLabelProperties, GetViewDataClass, TcxCustomLabelViewData)
USES_CLASS(TcxCustomLabelProperties, GetViewInfoClass, TcxCustomLabelViewInfo)

TSize TcxCustomLabelProperties::GetDepthExtent() const {
  if (labelEffect_ == cxleNormal) return {};
  const bool isLevel = orientation_ == cxoLeft || orientation_ == cxoRight;
  const bool isUpright = orientation_ == cxoTop || orientation_ == cxoBottom;
  return {isUpright ? 0 : depth_, isLevel ? 0 : depth_};
}

Variant TcxCustomLabelProperties::EditValueToDisplayValue(const Variant& editValue, bool) {
  return VariantToAnsiString(editValue);
}

std::string TcxCustomLabelProperties::GetDisplayText(const Variant& editValue, bool, bool) {
  return VariantToAnsiString(editValue);
}
