#include "TdxRibbonQuickAccessToolbar.h"

#include "CoordinatesOf.h"
#include "CopyPublished.h"
#include "InOneUpdate.h"
#include "Living.h"
#include "Published.h"
#include "RibbonServices.h"
#include "Store.h"
#include "TdxBar.h"
#include "TdxBarItem.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "TdxCustomRibbon.h"
#include "TdxRibbonPainter.h"
#include "TdxRibbonQuickAccessBarControl.h"
#include "TdxRibbonQuickAccessGroupButton.h"
#include "TdxRibbonQuickAccessPainter.h"
#include "TdxRibbonTab.h"
#include "TdxRibbonViewInfo.h"

std::span<const Published> TdxRibbonQuickAccessToolbar::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Toolbar),
      PROPERTY(Position).Default(qtpAboveRibbon),
      PROPERTY(Visible).Default(true),
  };
  return items;
}

void TdxRibbonQuickAccessToolbar::Create(TdxCustomRibbon* ribbon) {
  ribbon_ = ribbon;
  dockControl_ = New<TdxRibbonQuickAccessDockControl>(
      &TdxRibbonQuickAccessDockControl::CreateForRibbon, ribbon);
}

void TdxRibbonQuickAccessToolbar::Destroy() {
  Free(dockControl_);
}

void TdxRibbonQuickAccessToolbar::Assign(TPersistent* source) {
  if (!Is<TdxRibbonQuickAccessToolbar>(source)) return Inherited::Assign(source);
  InOneUpdate(ribbon_, [&] { CopyPublished(this, source); });
}

void TdxRibbonQuickAccessToolbar::SetPosition(TdxQuickAccessToolbarPosition value) {
  if (Store(position_, value)) ribbon_->Changed();
}
void TdxRibbonQuickAccessToolbar::SetVisible(bool value) {
  if (Store(visible_, value)) ribbon_->Changed();
}

void TdxRibbonQuickAccessToolbar::SetToolbar(TdxBar* value) {
  if (value == toolbar_) return;
  const Alive alive(this);
  const ObjectLink next(value);
  InOneUpdate(ribbon_, [&] {
    if (toolbar_) {
      FreeGroupButtons();
      if (!alive) return;
      TdxBar* former = std::exchange(toolbar_, nullptr);
      if (former) former->RemoveFreeNotification(ribbon_);
      UndockBar(former);
    }
    if (!alive || !next) return;
    for (TdxRibbonTab* tab : Living(ribbon_->Tabs()))
      if (TdxRibbonTabGroup* group = tab->Groups()->FindByToolBar(value))
        group->SetToolBar(nullptr);
    if (!alive || !next) return;
    toolbar_ = value;
    value->FreeNotification(ribbon_);
    MoveBarToDockControl(value, dockControl_);
  });
}

void TdxRibbonQuickAccessToolbar::ForgetToolbar() {
  toolbar_ = nullptr;
  ribbon_->Changed();
}

TdxRibbonQuickAccessBarControl* TdxRibbonQuickAccessToolbar::BarControl() const {
  return toolbar_ ? Cast<TdxRibbonQuickAccessBarControl>(toolbar_->Control()) : nullptr;
}

// --- What stands on it ---

void TdxRibbonQuickAccessToolbar::FreeGroupButtons() {
  for (const TdxBarItemLink* link : Living(toolbar_->ItemLinks()))
    if (Is<TdxRibbonQuickAccessGroupButton>(link->Item())) ObjectLife::End(link->Item());
}

bool TdxRibbonQuickAccessToolbar::Contains(TdxBarItemLink* link) const {
  return toolbar_ && link && link->OriginalLink()->Owner() == toolbar_->ItemLinks();
}

bool TdxRibbonQuickAccessToolbar::CanAddCommand(TdxBarItem* item) const {
  if (!toolbar_ || !item) return false;
  for (const TdxBarItemLink* link : item->Links())
    if (link->Owner() == toolbar_->ItemLinks()) return false;
  std::string refusal;
  return toolbar_->ItemLinks()->CanContainItem(item, refusal);
}

void TdxRibbonQuickAccessToolbar::AddCommand(TdxBarItem* item) {
  if (CanAddCommand(item)) toolbar_->ItemLinks()->AddItem(item);
}

TdxRibbonQuickAccessGroupButton* TdxRibbonQuickAccessToolbar::FindGroupButton(
    const TdxBar* group) const {
  if (!toolbar_ || toolbar_->IsDying() || !group) return nullptr;
  for (int i = 0; i < toolbar_->ItemLinks()->Count(); ++i)
    if (auto* button =
            Cast<TdxRibbonQuickAccessGroupButton>(toolbar_->ItemLinks()->Item(i)->Item());
        button && button->Toolbar() == group)
      return button;
  return nullptr;
}

bool TdxRibbonQuickAccessToolbar::CanAddGroupButton(TdxBar* group) const {
  return toolbar_ && group && !HasGroupButton(group) && RibbonOfGroup(group) == ribbon_;
}

TdxBarItemLink* TdxRibbonQuickAccessToolbar::AddGroupButton(TdxBar* group) {
  if (!CanAddGroupButton(group)) return nullptr;
  return toolbar_->ItemLinks()->AddItem(TdxRibbonQuickAccessGroupButton::For(group));
}

void TdxRibbonQuickAccessToolbar::Remove(TdxBarItemLink* link) {
  if (!Contains(link)) return;
  if (auto* button = Cast<TdxRibbonQuickAccessGroupButton>(link->Item()))
    return ObjectLife::End(button);
  ObjectLife::End(link->OriginalLink());
}

void TdxRibbonQuickAccessToolbar::RefreshGroupButton(const TdxBar* group, bool remove) {
  TdxRibbonQuickAccessGroupButton* button = FindGroupButton(group);
  if (!button) return;
  remove ? button->SetToolbar(nullptr) : button->GroupChanged();
}

// --- Its dock ---

void TdxRibbonQuickAccessDockControl::CreateForRibbon(TdxCustomRibbon* ribbon) {
  ribbon_ = ribbon;
  painter_ = New<TdxRibbonQuickAccessPainter>(static_cast<TObject*>(ribbon));
  Create(nullptr);
  SetParent(ribbon);
}

void TdxRibbonQuickAccessDockControl::FreeParts() {
  Free(painter_);
}

ClassRef<TdxBarControl> TdxRibbonQuickAccessDockControl::BarControlClass() {
  return TdxRibbonQuickAccessBarControl::Class();
}
TdxBarPainter* TdxRibbonQuickAccessDockControl::GetPainter() {
  return painter_;
}

void TdxRibbonQuickAccessDockControl::FillBackground(HDC dc, const TRect&, const TRect&, HBRUSH,
                                                     TColor) {
  const CoordinatesOf ofRibbon(dc, this, ribbon_);
  ribbon_->Painter().DrawBackground(dc, ribbon_->ViewInfo().Bounds());
  ribbon_->Painter().DrawQuickAccessToolbar(dc, ribbon_->ViewInfo().QuickAccessToolbarBounds(),
                                            true);
}

void TdxRibbonQuickAccessDockControl::UpdateRowSizes() {
  ribbon_->Changed();
  if (TdxRibbonQuickAccessBarControl* bar =
          ribbon_->QuickAccessToolbar() ? ribbon_->QuickAccessToolbar()->BarControl() : nullptr)
    bar->SetBoundsRect(ClientRect());
}
