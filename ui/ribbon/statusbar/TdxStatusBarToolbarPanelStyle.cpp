#include "TdxStatusBarToolbarPanelStyle.h"

#include "BarLookups.h"
#include "BarStrings.h"
#include "CoordinatesOf.h"
#include "Gradients.h"
#include "Published.h"
#include "RibbonGroupItems.h"
#include "RibbonMenu.h"
#include "RibbonServices.h"
#include "TReader.h"
#include "TWriter.h"
#include "TdxBar.h"
#include "TdxBarItemControlViewInfo.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "TdxCustomRibbon.h"
#include "TdxCustomRibbonSkin.h"
#include "TdxRibbonStatusBar.h"
#include "TdxRibbonStatusBarBarPainter.h"
#include "TdxStatusBarPainter.h"
#include "TdxStream.h"

std::span<const Published> TdxStatusBarToolbarPanelStyle::PublishedItems() {
  static constexpr Published items[] = {PROPERTY(Toolbar).NotStored()};
  return items;
}

void TdxStatusBarToolbarPanelStyle::Create(TdxStatusBarPanel* panel) {
  Inherited::Create(panel);
  if (RibbonStatusBar())
    dock_ = New<TdxRibbonStatusBarDockControl>(&TdxRibbonStatusBarDockControl::CreateForPanel,
                                               RibbonStatusBar(), panel);
}

void TdxStatusBarToolbarPanelStyle::Destroy() {
  ReleaseToolbar();
  Free(dock_);
}

TdxRibbonStatusBar* TdxStatusBarToolbarPanelStyle::RibbonStatusBar() const {
  return Cast<TdxRibbonStatusBar>(StatusBar());
}

TdxBarManager* TdxStatusBarToolbarPanelStyle::GetBarManager() const {
  TdxBarManager* manager = BarManagerOf(StatusBar()->Owner());
  if (!manager) throw EdxException(ResourceStringText(dxSBAR_CANTFINDBARMANAGERFORSTATUSBAR));
  return manager;
}

// --- The toolbar ---

void TdxStatusBarToolbarPanelStyle::SetToolbar(TdxBar* value) {
  if (value == toolbar_ || !dock_) return;
  const Alive alive(this);
  ReleaseToolbar();
  if (!alive) return;
  toolbar_ = value;
  dock_->SetBarManager(value ? value->BarManager() : nullptr);
  if (value) {
    value->FreeNotification(StatusBar());
    MoveBarToDockControl(value, dock_);
  }
  if (!alive || StatusBar()->IsDestroying()) return;
  StatusBar()->SetBoundsRect(StatusBar()->BoundsRect());
  if (alive) StatusBar()->PainterChanged();
}

// Several panels can have it; the one that took it last shows it.
void TdxStatusBarToolbarPanelStyle::ReleaseToolbar() {
  TdxBar* former = std::exchange(toolbar_, nullptr);
  if (!former || former->DockControl() != dock_) return;
  TdxStatusBarToolbarPanelStyle* next = RibbonStatusBar()->FindPanelOf(former);
  next ? MoveBarToDockControl(former, next->dock_) : UndockBar(former);
}

void TdxStatusBarToolbarPanelStyle::AssignFrom(TdxStatusBarPanelStyle* source) {
  Inherited::AssignFrom(source);
  if (auto* other = Cast<TdxStatusBarToolbarPanelStyle>(source)) SetToolbar(other->toolbar_);
}

void TdxStatusBarToolbarPanelStyle::DefineProperties(TFiler* filer) {
  Inherited::DefineProperties(filer);
  filer->DefineProperty(
      "ToolbarName", [this](TReader& reader) { loadedToolbarName_ = reader.ReadString(); },
      [this](TWriter& writer) { writer.WriteString(toolbar_->Name()); }, toolbar_ != nullptr);
}

// The bars are there only when all of the form has been read.
void TdxStatusBarToolbarPanelStyle::Loaded() {
  Inherited::Loaded();
  if (loadedToolbarName_.empty()) return;
  SetToolbar(GetBarManager()->BarByName(std::exchange(loadedToolbarName_, {})));
}

// --- Size and place ---

int TdxStatusBarToolbarPanelStyle::GetToolbarHeight() const {
  TdxBarControl* control = toolbar_ ? toolbar_->Control() : nullptr;
  return control && control->HandleAllocated() ? control->CalcSizeForStyle(dsTop).cy : 0;
}

int TdxStatusBarToolbarPanelStyle::GetContentMinWidth() {
  constexpr int kNoToolbar = 50;
  TdxBarControl* control = Panel()->IsToldFixed() && toolbar_ ? toolbar_->Control() : nullptr;
  return control && control->HandleAllocated() ? control->CalcSizeForStyle(dsTop).cx : kNoToolbar;
}

void TdxStatusBarToolbarPanelStyle::BoundsChanged(const TRect& bounds) {
  if (!dock_) return;
  TRect place = bounds;
  if (!RibbonStatusBar()->RibbonSkin()) InflateRect(place, 0, -1);
  if (StatusBar()->IsSizeGripVisible())
    place.Right =
        std::min(place.Right, StatusBar()->ClientWidth() - Painter()->GetSizeGripSize().cx);
  place.Right = std::max(place.Right, place.Left);
  dock_->SetBoundsRect(place);
  if (dock_) dock_->PlaceToolbar();
}

void TdxStatusBarToolbarPanelStyle::UpdateSubControls() {
  if (dock_) dock_->SetVisible(Panel()->Visible());
}

void TdxStatusBarToolbarPanelStyle::UpdateToolbar() {
  if (dock_) dock_->RepaintAll();
}

// --- The dock ---

void TdxRibbonStatusBarDockControl::CreateForPanel(TdxRibbonStatusBar* bar,
                                                   TdxStatusBarPanel* panel) {
  bar_ = bar;
  panel_ = panel;
  Create(nullptr);
  SetParent(bar);
  SetVisible(panel->Visible());
}

void TdxRibbonStatusBarDockControl::FreeParts() {
  Free(painter_);
}

ClassRef<TdxBarControl> TdxRibbonStatusBarDockControl::BarControlClass() {
  return TdxRibbonStatusBarBarControl::Class();
}

TdxBarPainter* TdxRibbonStatusBarDockControl::GetPainter() {
  if (!bar_->RibbonSkin()) return bar_->DefaultBarPainter();
  if (!(paintedRibbon_ == bar_->Ribbon())) Free(painter_);
  paintedRibbon_ = bar_->Ribbon();
  if (!painter_) painter_ = New<TdxRibbonStatusBarBarPainter>(paintedRibbon_.Get());
  return painter_;
}

void TdxRibbonStatusBarDockControl::FillBackground(HDC dc, const TRect&, const TRect&, HBRUSH,
                                                   TColor) {
  const TRect panel{0, 0, ClientWidth(), bar_->Height()};
  if (TdxCustomRibbonSkin* skin = bar_->RibbonSkin())
    return skin->DrawStatusBarPanel(dc, panel, panel_->Bevel() != dxpbRaised);
  FillRectWithSolidColor(dc, panel, clBtnFace);
}

void TdxRibbonStatusBarDockControl::UpdateRowSizes() {
  bar_->MakeRoomForToolbars();
  bar_->Recalculate();
}

void TdxRibbonStatusBarDockControl::PlaceToolbar() {
  for (int i = 0; i < RowCount(); ++i)
    for (const TdxDockCol& column : RowAt(i)->Columns())
      column.barControl->SetBoundsRect(ClientRect());
}

// --- The toolbar's window ---

TdxRibbonStatusBarDockControl* TdxRibbonStatusBarBarControl::Dock() const {
  return Cast<TdxRibbonStatusBarDockControl>(Bar()->DockControl());
}
TdxCustomRibbon* TdxRibbonStatusBarBarControl::GetRibbon() {
  return Dock() && Dock()->StatusBar()->RibbonSkin() ? Dock()->StatusBar()->Ribbon() : nullptr;
}
void TdxRibbonStatusBarBarControl::DrawBarParentBackground(HDC dc) {
  if (!Dock()) return;
  const CoordinatesOf ofDock(dc, this, Dock());
  Dock()->FillBackground(dc, {}, {}, {}, clNone);
}

TdxBarItemViewLevel TdxRibbonStatusBarBarControl::GetItemControlViewLevel(
    TdxBarItemControl* control) {
  return control->ItemLink()->ViewLevels() == kRealViewLevels
             ? Inherited::GetItemControlViewLevel(control)
             : control->ViewInfo()->GetViewLevelForButtonGroup();
}

void TdxRibbonStatusBarBarControl::PlaceItems() {
  RibbonGroupItems items;
  for (TdxBarItemLink* link : ItemLinks()->VisibleLinks())
    if (link->Control()) items.Add(link->Control()->ViewInfo());
  items.CalcButtonGroupPlaces();
  for (TdxBarItemLink* link : ItemLinks()->VisibleLinks())
    if (link->Control()) link->Control()->CalcDrawParams();
  Inherited::PlaceItems();
}

bool TdxRibbonStatusBarBarControl::CanShowCustomizingPopup(bool rightButton) {
  return GetRibbon() && Inherited::CanShowCustomizingPopup(rightButton) &&
         (IsCustomizing() || Bar()->AllowQuickCustomizing());
}
void TdxRibbonStatusBarBarControl::ShowCustomizingPopupFor(TdxBarItemControl* control) {
  if (IsCustomizing()) return Inherited::ShowCustomizingPopupFor(control);
  OpenRibbonMenu(GetRibbon(),
                 [this](TdxBarItemLinks* links) { AddLinkSwitches(links, ItemLinks()); });
}
