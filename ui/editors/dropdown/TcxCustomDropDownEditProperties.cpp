#include "TcxCustomDropDownEditProperties.h"

#include <algorithm>

#include "TBitmap.h"
#include "TcxCustomDropDownEdit.h"
#include "TcxCustomEditPopupWindow.h"
#include "TcxDropDownEditView.h"
#include "TcxEditButtons.h"

void TcxCustomDropDownEditProperties::CreateOwned(TPersistent* owner) {
  Inherited::CreateOwned(owner);
  Buttons()->Clear();
  Buttons()->Add()->SetKind(bkDown);
  glyphButtonIndex_ = GetDropDownButtonIndex();
}

void TcxCustomDropDownEditProperties::CopyFrom(TcxCustomEditProperties* source) {
  Inherited::CopyFrom(source);
  auto* other = Cast<TcxCustomDropDownEditProperties>(source);
  if (!other) return;
  SetButtonGlyph(other->HasButtonGlyph() ? other->ButtonGlyph() : nullptr);
  ImmediateDropDown = other->ImmediateDropDown;
  ImmediatePopup = other->ImmediatePopup;
  SetKeepDropDownButtonPressed(other->keepDropDownButtonPressed_);
  PopupAutoSize = other->PopupAutoSize;
  SetPopupClientEdge(other->popupClientEdge_);
  PopupDirection = other->PopupDirection;
  SetPopupAlignment(other->popupAlignment_);
  // The limits first: a size stays within them.
  SetPopupMinHeight(other->popupMinHeight_);
  SetPopupMinWidth(other->popupMinWidth_);
  SetPopupHeight(other->popupHeight_);
  SetPopupWidth(other->popupWidth_);
  SetPopupSizeable(other->popupSizeable_);
  SetPopupSysPanelStyle(other->popupSysPanelStyle_);
  PopupVertAlignment = other->PopupVertAlignment;
  PostPopupValueOnTab = other->PostPopupValueOnTab;
  OnClosePopup = other->OnClosePopup;
  OnCloseQuery = other->OnCloseQuery;
  OnCloseUp = other->OnCloseUp;
  OnInitPopup = other->OnInitPopup;
  OnPopup = other->OnPopup;
}

USES_CLASS(TcxCustomDropDownEditProperties, GetContainerClass, TcxCustomDropDownEdit)
USES_CLASS(TcxCustomDropDownEditProperties, GetViewDataClass, TcxCustomDropDownEditViewData)
USES_CLASS(TcxCustomDropDownEditProperties, GetPopupWindowClass, TcxCustomEditPopupWindow)

// --- Button ---

bool TcxCustomDropDownEditProperties::IsGlyphButton() const {
  return glyphButtonIndex_ >= 0 && glyphButtonIndex_ < Buttons()->Count();
}

bool TcxCustomDropDownEditProperties::HasButtonGlyph() {
  return IsGlyphButton() && Buttons()->Items(glyphButtonIndex_)->HasGlyph();
}

TBitmap* TcxCustomDropDownEditProperties::ButtonGlyph() {
  return IsGlyphButton() ? Buttons()->Items(glyphButtonIndex_)->Glyph() : nullptr;
}

void TcxCustomDropDownEditProperties::SetButtonGlyph(TBitmap* value) {
  if (IsGlyphButton()) Buttons()->Items(glyphButtonIndex_)->SetGlyph(value);
}

void TcxCustomDropDownEditProperties::SetGlyphButtonIndex(int value) {
  if (glyphButtonIndex_ == value) return;
  Updating([&] {
    const auto glyph = MakeOwned<TBitmap>();
    const bool hasGlyph = HasButtonGlyph();
    if (hasGlyph) glyph->Assign(ButtonGlyph());
    SetButtonGlyph(nullptr);
    UpdateGlyphButtonKind();
    glyphButtonIndex_ = value;
    if (hasGlyph) SetButtonGlyph(glyph.get());
  });
}

void TcxCustomDropDownEditProperties::UpdateGlyphButtonKind() {
  if (!IsGlyphButton()) return;
  TcxEditButton* button = Buttons()->Items(glyphButtonIndex_);
  if (button->HasGlyph())
    button->SetKind(bkGlyph);
  else if (button->Kind() == bkGlyph)
    button->SetKind(GetPlainButtonKind());
}

void TcxCustomDropDownEditProperties::DoChanged() {
  // That is part of this change.
  Updating([this] { UpdateGlyphButtonKind(); }, false);
  Inherited::DoChanged();
}

// --- Size and place ---

void TcxCustomDropDownEditProperties::SetPopupHeight(int value) {
  popupHeight_ = std::max(value, popupMinHeight_);
}

void TcxCustomDropDownEditProperties::SetPopupWidth(int value) {
  popupWidth_ = value > 0 ? std::max(value, popupMinWidth_) : 0;
}

void TcxCustomDropDownEditProperties::SetPopupMinHeight(int value) {
  popupMinHeight_ = std::max(value, 0);
  SetPopupHeight(popupHeight_);
}

void TcxCustomDropDownEditProperties::SetPopupMinWidth(int value) {
  popupMinWidth_ = std::max(value, 0);
  SetPopupWidth(popupWidth_);
}
