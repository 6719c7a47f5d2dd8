#include "TcxBlobEditProperties.h"

#include "CopyListed.h"
#include "EditTexts.h"
#include "ExtendedEditorStrings.h"
#include "Published.h"
#include "TcxBlobEdit.h"
#include "TcxBlobEditView.h"
#include "TcxEditButtons.h"

std::span<const Published> TcxCustomBlobEditProperties::PublishedItems() {
  static constexpr Published items[] = {
      MEMBER(AlwaysSaveData).Default(true),
      PROPERTY(BlobEditKind).Default(bekAuto),
      PROPERTY(BlobPaintStyle).Default(TcxBlobPaintStyle::bpsIcon),
      PROPERTY(ButtonGlyph).Stored<&ThisClass::HasButtonGlyph>(),
      MEMBER(ImmediateDropDown).Default(true),
      MEMBER(ImmediatePopup).Default(true),
      MEMBER(ImmediatePost).Default(false),
      MEMBER(MemoAutoReplace).Default(false),
      MEMBER(MemoCharCase).Default(ecNormal),
      MEMBER(MemoMaxLength).Default(0),
      MEMBER(MemoOEMConvert).Default(false),
      MEMBER(MemoScrollBars).Default(ssNone),
      MEMBER(MemoWantReturns).Default(true),
      MEMBER(MemoWantTabs).Default(true),
      MEMBER(MemoWordWrap).Default(true),
      MEMBER(PictureAutoSize).Default(true),
      MEMBER(PictureFilter),
      PROPERTY(PictureGraphicClassName).Stored<&ThisClass::IsGraphicClassStored>(),
      MEMBER(PictureTransparency).Default(gtDefault),
      PROPERTY(PopupAlignment).Default(taLeftJustify),
      PROPERTY(PopupClientEdge).Default(false),
      PROPERTY(PopupMinHeight).Default(140),  // before the size, which they limit
      PROPERTY(PopupMinWidth).Default(160),
      PROPERTY(PopupHeight).Default(200),
      PROPERTY(PopupSizeable).Default(true),
      PROPERTY(PopupWidth).Default(250),
      MEMBER(ShowExPopupItems).Default(true),
      MEMBER(ShowPicturePopup).Default(true),
      MEMBER(OnAssignPicture),
      MEMBER(OnCloseQuery),
      MEMBER(OnCloseUp),
      MEMBER(OnGetGraphicClass),
      MEMBER(OnInitPopup),
      MEMBER(OnPopup),
  };
  return items;
}

void TcxCustomBlobEditProperties::CreateOwned(TPersistent* owner) {
  Inherited::CreateOwned(owner);
  ImmediatePopup = true;
  SetPopupMinHeight(140);
  SetPopupMinWidth(160);
}

void TcxCustomBlobEditProperties::CopyFrom(TcxCustomEditProperties* source) {
  Inherited::CopyFrom(source);
  auto* other = CopyListed<TcxBlobEditProperties>(this, source);
  if (!other) return;
  ButtonsTakeFont = other->ButtonsTakeFont;
  graphicClass_ = other->graphicClass_;
}

void TcxCustomBlobEditProperties::DefineProperties(TFiler* filer) {
  Inherited::DefineProperties(filer);
  graphicClass_.Define(filer, "IsPictureGraphicClassNameEmpty");
}

USES_CLASS(TcxCustomBlobEditProperties, GetContainerClass, TcxBlobEdit)
USES_CLASS(TcxCustomBlobEditProperties, GetViewDataClass, TcxBlobEditViewData)
USES_CLASS(TcxCustomBlobEditProperties, GetViewInfoClass, TcxBlobEditViewInfo)
USES_CLASS(TcxCustomBlobEditProperties, GetPopupWindowClass, TcxBlobEditPopupWindow)

void TcxCustomBlobEditProperties::SetBlobEditKind(TcxBlobEditKind value) {
  if (!Store(kind_, value)) return;
  Updating([&] {
    const bool opens = value != bekOle && value != bekBlob;
    if (Buttons()->Count() > 0 && !HasButtonGlyph())
      Buttons()->Items(0)->SetKind(opens ? bkDown : bkEllipsis);
    Changed();
  });
}

TcxBlobEditKind TcxCustomBlobEditProperties::ResolvedKind() const {
  if (kind_ != bekAuto) return kind_;
  IcxEditDefaultValuesProvider* data = DefaultValuesProvider();
  if (!data) return bekBlob;
  if (!data->IsDataAvailable()) return bekAuto;
  constexpr TcxBlobEditKind kinds[] = {bekBlob, bekBlob, bekPict, bekMemo, bekOle};
  const int type = data->DefaultBlobDataType();
  return type >= 0 && type < std::ssize(kinds) ? kinds[type] : bekBlob;
}

TcxEditCapabilities TcxCustomBlobEditProperties::GetCapabilities() {
  const TcxEditCapabilities editable{ecEditable};
  return Buttons()->Count() > 0 ? editable + TcxEditCapabilities{ecButtons} : editable;
}

// --- Texts ---

bool TcxCustomBlobEditProperties::UsesDataDisplayText(bool) {
  return ResolvedKind() == bekMemo &&
         !(DefaultValuesProvider() && DefaultValuesProvider()->IsBlob());
}

// Others look alike only by chance.
bool TcxCustomBlobEditProperties::CompareDisplayValues(const Variant& a, const Variant& b) {
  return ResolvedKind() == bekMemo && paintStyle_ == TcxBlobPaintStyle::bpsText && a.IsText() &&
         b.IsText() && a.ToText() == b.ToText();
}

std::string TcxCustomBlobEditProperties::GetDisplayText(const Variant& editValue, bool fullText,
                                                        bool) {
  if (editValue.IsNull()) return {};
  switch (ResolvedKind()) {
    case bekMemo:
      return GetBlobText(editValue, fullText);
    case bekPict:
      return ResourceStringText(cxSBlobPicture);
    case bekOle:
      return "OLE";
    case bekBlob:
      return "BLOB";
    default:
      return {};
  }
}

std::string TcxCustomBlobEditProperties::GetBlobText(const Variant& value, bool fullText) const {
  using enum TcxBlobPaintStyle;
  const TcxBlobEditKind kind = ResolvedKind();
  const bool isText = kind == bekMemo && value.IsText();
  if (isText && fullText) return value.ToText();
  if (isText && paintStyle_ == bpsText) return FirstLine(value.ToText());
  if (paintStyle_ != bpsDefault) return {};
  if (kind == bekMemo) return ResourceStringText(value.IsNull() ? cxSBlobMemoEmpty : cxSBlobMemo);
  if (kind == bekPict)
    return ResourceStringText(value.IsNull() ? cxSBlobPictureEmpty : cxSBlobPicture);
  return {};
}
