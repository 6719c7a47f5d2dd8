#include "TdxRibbonQuickAccessToolbar.h"

#include "CoordinatesOf.h"
#include "InOneUpdate.h"
#include "Published.h"
#include "RibbonServices.h"
#include "Store.h"
#include "TdxBar.h"
#include "TdxCustomRibbon.h"
#include "TdxRibbonBarPainter.h"
#include "TdxRibbonPainter.h"
#include "TdxRibbonQuickAccessBarControl.h"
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
  Inherited::Destroy();
}

void TdxRibbonQuickAccessToolbar::Assign(TPersistent* source) {
  auto* toolbar = Cast<TdxRibbonQuickAccessToolbar>(source);
  if (!toolbar) return Inherited::Assign(source);
  InOneUpdate(ribbon_, [&] {
    SetPosition(toolbar->Position());
    SetToolbar(toolbar->Toolbar());
    SetVisible(toolbar->Visible());
  });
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
  InOneUpdate(ribbon_, [&] {
    UndockBar(std::exchange(toolbar_, nullptr));
    if (!alive || !value) return;
    for (int i = 0; alive && i < ribbon_->TabCount(); ++i)
      if (TdxRibbonTabGroup* group = ribbon_->Tabs()->Item(i)->Groups()->FindByToolBar(value))
        group->SetToolBar(nullptr);
    if (!alive) return;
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

// --- Its dock ---

void TdxRibbonQuickAccessDockControl::CreateForRibbon(TdxCustomRibbon* ribbon) {
  ribbon_ = ribbon;
  Create(nullptr);
  SetParent(ribbon);
}

ClassRef<TdxBarControl> TdxRibbonQuickAccessDockControl::BarControlClass() {
  return TdxRibbonQuickAccessBarControl::Class();
}
TdxBarPainter* TdxRibbonQuickAccessDockControl::GetPainter() {
  return ribbon_->GroupsPainter();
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
