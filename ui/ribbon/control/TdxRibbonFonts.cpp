#include "TdxRibbonFonts.h"

#include "Guards.h"
#include "InOneUpdate.h"
#include "Published.h"
#include "Store.h"
#include "SystemMetrics.h"
#include "TFont.h"
#include "TdxCustomRibbon.h"
#include "TdxCustomRibbonSkin.h"

std::span<const Published> TdxRibbonFonts::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(AssignedFonts).Default(TdxRibbonAssignedFonts()),
      PROPERTY(DocumentNameColor).Default(clDefault).Names(kColorNames),
      PROPERTY(TabHeader).Stored<&TdxRibbonFonts::IsAssigned<afTabHeader>>(),
      PROPERTY(Group).Stored<&TdxRibbonFonts::IsAssigned<afGroup>>(),
      PROPERTY(GroupHeader).Stored<&TdxRibbonFonts::IsAssigned<afGroupHeader>>(),
  };
  return items;
}

void TdxRibbonFonts::Create(TdxCustomRibbon* ribbon) {
  ribbon_ = ribbon;
  captionFont_ = New<TFont>();
  workFont_ = New<TFont>();
  for (TFont*& font : fonts_) {
    font = New<TFont>();
    font->OnChange = TNotifyEvent::Of<&TdxRibbonFonts::FontChanged>(this);
  }
}

void TdxRibbonFonts::Destroy() {
  for (TFont*& font : fonts_) Free(font);
  Free(workFont_);
  Free(captionFont_);
}

void TdxRibbonFonts::Assign(TPersistent* source) {
  auto* fonts = Cast<TdxRibbonFonts>(source);
  if (!fonts) return Inherited::Assign(source);
  InOneUpdate(ribbon_, [&] {
    SetDocumentNameColor(fonts->DocumentNameColor());
    SetTabHeader(fonts->TabHeader());
    SetGroup(fonts->Group());
    SetGroupHeader(fonts->GroupHeader());
    SetAssignedFonts(fonts->AssignedFonts());
  });
}

void TdxRibbonFonts::Derive() {
  const ScopedValue deriving(isDeriving_, true);
  captionFont_->SetHandle(CreateFontIndirect(GetNonClientMetrics().CaptionFont));
  TFont* source = ribbon_->HasUsableBarManager() ? ribbon_->BarManager()->Font() : ribbon_->Font();
  for (const auto font : {afTabHeader, afGroup, afGroupHeader})
    if (!assigned_.Has(font)) fonts_[font]->Assign(source);
  const TdxCustomRibbonSkin* skin = ribbon_->RibbonSkin();
  if (!assigned_.Has(afGroup)) fonts_[afGroup]->SetColor(skin->GetPartColor(scGroupText));
  if (!assigned_.Has(afGroupHeader))
    fonts_[afGroupHeader]->SetColor(skin->GetPartColor(scGroupCaptionText));
}

void TdxRibbonFonts::FontChanged(TObject* sender) {
  if (isDeriving_) return;
  assigned_.Include(
      static_cast<TdxRibbonAssignedFont>(std::ranges::find(fonts_, sender) - fonts_.begin()));
  if (!ribbon_->IsIn(csLoading)) ribbon_->RefreshLook();
}

void TdxRibbonFonts::SetAssignedFonts(TdxRibbonAssignedFonts value) {
  if (Store(assigned_, value)) ribbon_->RefreshLook();
}
void TdxRibbonFonts::SetDocumentNameColor(TColor value) {
  if (Store(documentNameColor_, value)) ribbon_->Changed();
}
void TdxRibbonFonts::SetTabHeader(TFont* value) {
  TabHeader()->Assign(value);
}
void TdxRibbonFonts::SetGroup(TFont* value) {
  Group()->Assign(value);
}
void TdxRibbonFonts::SetGroupHeader(TFont* value) {
  GroupHeader()->Assign(value);
}

TFont* TdxRibbonFonts::Prepare(TFont* font, int colorKey, int state) {
  workFont_->Assign(font);
  workFont_->SetColor(ribbon_->RibbonSkin()->GetPartColor(colorKey, state));
  return workFont_;
}
TFont* TdxRibbonFonts::GetContextFont() {
  return Prepare(TabHeader(), scContextText);
}
TFont* TdxRibbonFonts::GetFormCaptionFont(bool isActive) {
  TFont* font = Prepare(captionFont_, scCaptionText, !isActive);
  font->SetSize(ribbon_->RibbonSkin()->ScaleFontSize(font->Size()));
  return font;
}
TFont* TdxRibbonFonts::GetGroupFont() {
  workFont_->Assign(Group());
  return workFont_;
}
TFont* TdxRibbonFonts::GetGroupHeaderFont() {
  return Prepare(GroupHeader(), scGroupCaptionText);
}
TFont* TdxRibbonFonts::GetTabHeaderFont(int state, bool isContextual) {
  return Prepare(TabHeader(), isContextual ? scContextTabText : scTabText, state);
}
