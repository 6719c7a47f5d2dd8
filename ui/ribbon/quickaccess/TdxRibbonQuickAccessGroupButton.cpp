#include "TdxRibbonQuickAccessGroupButton.h"

#include "BarLookups.h"
#include "BarStrings.h"
#include "DrawImageOrGlyph.h"
#include "Living.h"
#include "Published.h"
#include "TBitmap.h"
#include "TdxBar.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "TdxRibbonGroupsDockControl.h"
#include "TdxRibbonQuickAccessPainter.h"
#include "TdxRibbonQuickAccessToolbar.h"

TdxCustomRibbon* RibbonOfGroup(const TdxBar* bar) {
  const auto* dock = bar ? Cast<TdxRibbonGroupsDockControl>(bar->DockControl()) : nullptr;
  return dock ? dock->Ribbon() : nullptr;
}

namespace {

TdxRibbonQuickAccessToolbar* QuickAccessToolbarOf(const TdxBarItemLinks* links) {
  const auto* bar = Cast<TdxBar>(links->OwnerObject());
  const auto* dock = bar ? Cast<TdxRibbonQuickAccessDockControl>(bar->DockControl()) : nullptr;
  return dock ? dock->Ribbon()->QuickAccessToolbar() : nullptr;
}

// It is still being put together: what does not fit yet may do so in the end.
bool IsBeingRead(const TdxBarManager* manager) {
  return !manager || manager->IsLoading() || manager->IsRestoringBars();
}

}  // namespace

std::span<const Published> TdxRibbonQuickAccessGroupButton::PublishedItems() {
  static constexpr Published items[] = {PROPERTY(Toolbar)};
  return items;
}

TdxRibbonQuickAccessGroupButton* TdxRibbonQuickAccessGroupButton::For(TdxBar* group) {
  TdxBarManager* manager = group->BarManager();
  for (TdxBarItem* item : manager->Items())
    if (auto* button = Cast<TdxRibbonQuickAccessGroupButton>(item);
        button && button->Toolbar() == group && button->LinkCount() == 0)
      return button;
  auto* button = static_cast<TdxRibbonQuickAccessGroupButton*>(manager->AddItem(Class()));
  button->SetToolbar(group);
  button->isUsersOwn_ = true;
  // Only what has a name is stored.
  const std::string name = "QAT" + group->Name();
  if (!group->Name().empty())
    button->SetName(manager->ItemByName(name) ? manager->GetUniqueItemName(Class()) : name);
  return button;
}

std::string TdxRibbonQuickAccessGroupButton::GetCaption() {
  return toolbar_ ? toolbar_->Caption() : "GroupButton";
}

void TdxRibbonQuickAccessGroupButton::GroupChanged() {
  CaptionChanged();
  GlyphChanged();
}

void TdxRibbonQuickAccessGroupButton::SetToolbar(TdxBar* value) {
  if (value == toolbar_ || !AcceptsToolbar(value)) return;
  if (toolbar_) toolbar_->RemoveFreeNotification(this);
  toolbar_ = value;
  if (value) value->FreeNotification(this);
  GroupChanged();
}

bool TdxRibbonQuickAccessGroupButton::AcceptsToolbar(TdxBar* value) {
  if (!value || LinkCount() == 0 || IsBeingRead(BarManager())) return true;
  const TdxRibbonQuickAccessToolbar* toolbar = QuickAccessToolbarOf(GetLink(0)->Owner());
  return toolbar && toolbar->CanAddGroupButton(value);
}

void TdxRibbonQuickAccessGroupButton::Notification(TComponent* component, TOperation operation) {
  Inherited::Notification(component, operation);
  if (operation != opRemove || component != toolbar_) return;
  for (const TdxBarItemLink* link : Living(Links()))
    if (link->Control() && link->Control()->GetDropDownControl())
      link->Control()->GetDropDownControl()->HideControl();
  toolbar_ = nullptr;
  if (!IsDying()) GroupChanged();
}

bool TdxRibbonQuickAccessGroupButton::CanBePlacedOn(TdxBarKind kind, std::string& errorText) {
  errorText = kind == bkToolbar ? std::string()
                                : ResourceStringText(dxSBAR_CANTPLACEQUICKACCESSGROUPBUTTON);
  return kind == bkToolbar;
}

bool TdxRibbonQuickAccessGroupButton::CanStandAmong(TdxBarItemLinks* links,
                                                    std::string& errorText) {
  if (IsBeingRead(BarManager())) return true;
  const TdxRibbonQuickAccessToolbar* toolbar = QuickAccessToolbarOf(links);
  const TdxRibbonQuickAccessGroupButton* other =
      toolbar ? toolbar->FindGroupButton(toolbar_) : nullptr;
  if (!toolbar)
    errorText = ResourceStringText(dxSBAR_CANTPLACEQUICKACCESSGROUPBUTTON);
  else if (toolbar_ && !RibbonOfGroup(toolbar_))
    errorText = ResourceStringText(dxSBAR_QUICKACCESSGROUPBUTTONTOOLBARNOTDOCKEDINRIBBON);
  else if (other)
    errorText = ResourceStringText(dxSBAR_QUICKACCESSALREADYHASGROUPBUTTON);
  else
    return true;
  return false;
}

// --- Its control ---

TdxBar* TdxRibbonQuickAccessGroupButtonControl::Toolbar() const {
  return static_cast<TdxRibbonQuickAccessGroupButton*>(Item())->Toolbar();
}

// Designers give it its group.
bool TdxRibbonQuickAccessGroupButtonControl::IsEnabled() {
  return Inherited::IsEnabled() && (BarManager()->IsDesigning() || RibbonOfGroup(Toolbar()));
}

void TdxRibbonQuickAccessGroupButtonControl::CalcDrawParams(bool full) {
  Inherited::CalcDrawParams(full);
  if (full) ButtonParams().DroppedDown = IsDroppedDown();
}

TcxImageSource TdxRibbonQuickAccessGroupButtonControl::GetImageInfo(TdxBarViewSize) {
  TBitmap* glyph = Toolbar() ? Toolbar()->Glyph() : nullptr;
  return {HasNonEmptyGlyph(glyph) ? glyph : Parent()->GetDefaultGlyph(), nullptr, -1};
}

std::string TdxRibbonQuickAccessGroupButtonControl::GetHintText() {
  return GetCaption();
}

void TdxRibbonQuickAccessGroupButtonControl::DrawInterior(const TRect& rect, TdxBarPaintType) {
  if (auto* painter = Cast<TdxRibbonQuickAccessPainter>(GetPainter()))
    painter->DrawGroupButton(ButtonParams(), rect);
}

void TdxRibbonQuickAccessGroupButtonControl::ControlClick(bool byMouse) {
  if (!IsDroppedDown()) SetBarDowned(byMouse);
}

void TdxRibbonQuickAccessGroupButtonControl::DropDown(bool) {
  if (IsDroppedDown() || !IsEnabled() || !RibbonOfGroup(Toolbar())) return;
  const Alive alive(this);
  auto* popup = static_cast<TdxRibbonQuickAccessGroupButtonPopupBarControl*>(
      TdxRibbonQuickAccessGroupButtonPopupBarControl::Class().New(&TdxBarControl::CreateForPopup,
                                                                  Parent(), Toolbar()));
  popup->SetButton(this);
  popup_ = popup;
  Parent()->SetChildBar(popup);
  popup->Popup(ItemControlScreenRect(this));
  if (alive) UpdateState();
}

TdxBarAccessibilityHelper* TdxRibbonQuickAccessGroupButtonPopupBarControl::OpenerHelper() {
  return button_ ? button_->AccessibilityHelper() : Inherited::OpenerHelper();
}

void TdxRibbonQuickAccessGroupButtonPopupBarControl::HideControl() {
  const ObjectLink button(button_);
  Inherited::HideControl();
  if (button && !button->IsDying()) button->UpdateState();
}
