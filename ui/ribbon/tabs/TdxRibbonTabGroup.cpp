#include "Published.h"
#include "RibbonServices.h"
#include "Store.h"
#include "Surely.h"
#include "TReader.h"
#include "TWriter.h"
#include "TdxBarControl.h"
#include "TdxBarManager.h"
#include "TdxCustomRibbon.h"
#include "TdxRibbonGroupsDockControl.h"
#include "TdxRibbonGroupsDockControlViewInfo.h"
#include "TdxRibbonQuickAccessToolbar.h"
#include "TdxRibbonTab.h"
#include "TdxStream.h"

std::span<const Published> TdxRibbonTabGroup::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(CanCollapse).Default(true),
      PROPERTY(ToolBar).NotStored(),
  };
  return items;
}

TdxRibbonTab* TdxRibbonTabGroup::Tab() const {
  return Collection() ? static_cast<TdxRibbonTabGroups*>(Collection())->Tab() : nullptr;
}

// --- While the form is being designed ---

TdxCustomRibbon* TdxRibbonTabGroup::DesignedRibbon() const {
  return Tab() ? Tab()->Ribbon() : nullptr;
}
TObject* TdxRibbonTabGroup::GetDesignParent() {
  return Tab();
}
IdxBarSelectableItem* TdxRibbonTabGroup::GetNextSelectable() {
  const TdxRibbonTabGroups* groups = Tab()->Groups();
  const int next = Index() + 1 < groups->Count() ? Index() + 1 : Index() - 1;
  return next >= 0 ? groups->Item(next) : nullptr;
}
void TdxRibbonTabGroup::RepaintSelection() {
  if (toolBar_) toolBar_->RepaintSelection();
}

// --- What it shows ---

void TdxRibbonTabGroup::Assign(TPersistent* source) {
  auto* group = Cast<TdxRibbonTabGroup>(source);
  if (!group) return Inherited::Assign(source);
  SetCanCollapse(group->CanCollapse());
  SetToolBar(group->ToolBar());
}

void TdxRibbonTabGroup::Destroy() {
  Surely([this] { ReleaseToolBar(); });
}

void TdxRibbonTabGroup::SetCanCollapse(bool value) {
  if (Store(canCollapse_, value) && toolBar_ && toolBar_->Control())
    toolBar_->Control()->RecalcAll();
}

void TdxRibbonTabGroup::SetToolBar(TdxBar* value) {
  if (value == toolBar_) return;
  TdxCustomRibbon* ribbon = Tab() ? Tab()->Ribbon() : nullptr;
  if (!value) return ObjectLife::End(this);
  if (!ribbon || value->BarManager() != ribbon->BarManager()) return;
  CheckToolBar(value);
  const Alive alive(this);
  ReleaseToolBar();
  if (!alive) return;
  toolBar_ = value;
  value->FreeNotification(Tab());
  DockToolbar(value);
  if (alive) Changed(false);
}

void TdxRibbonTabGroup::CheckToolBar(const TdxBar* bar) const {
  if (Tab()->Ribbon()->QuickAccessToolbar()->Toolbar() == bar)
    throw EdxRibbonException("This toolbar is already used as the QuickAccessToolbar");
  if (Tab()->Groups()->FindByToolBar(bar))
    throw EdxRibbonException("At least one group in this tab already contains this toolbar");
}

void TdxRibbonTabGroup::ReleaseToolBar() {
  LeaveDock(std::exchange(toolBar_, nullptr));
}

void TdxRibbonTabGroup::LeaveDock(TdxBar* bar) const {
  const TdxCustomRibbon* ribbon = Tab() ? Tab()->Ribbon() : nullptr;
  if (!bar || !ribbon) return;
  for (int i = 0; i < ribbon->TabCount(); ++i) {
    TdxRibbonTab* tab = ribbon->Tabs()->Item(i);
    if (tab->Groups()->FindByToolBar(bar)) return MoveBarToDockControl(bar, tab->DockControl());
  }
  if (ribbon->QuickAccessToolbar()) ribbon->QuickAccessToolbar()->RefreshGroupButton(bar, true);
  UndockBar(bar);
}

void TdxRibbonTabGroup::DockToolbar(TdxBar* bar) {
  const TdxCustomRibbon* ribbon = Tab()->Ribbon();
  const TdxRibbonTab* active = ribbon ? ribbon->ActiveTab() : nullptr;
  if (active && active != Tab() && bar->DockControl() == active->DockControl()) return;
  MoveBarToDockControl(bar, Tab()->DockControl());
}

// --- Stored forms ---

void TdxRibbonTabGroup::DefineProperties(TFiler* filer) {
  Inherited::DefineProperties(filer);
  filer->DefineProperty(
      "ToolbarName", [this](TReader& reader) { loadedToolBarName_ = reader.ReadString(); },
      [this](TWriter& writer) { writer.WriteString(toolBar_->Name()); }, toolBar_);
}

void TdxRibbonTabGroup::ResolveLoadedToolBar() {
  const std::string name = std::exchange(loadedToolBarName_, {});
  const TdxCustomRibbon* ribbon = Tab()->Ribbon();
  if (name.empty() || !ribbon || !ribbon->HasUsableBarManager()) return;
  if (TdxBar* bar = ribbon->BarManager()->BarByName(name)) SetToolBar(bar);
}

// --- The groups of a tab ---

void TdxRibbonTabGroups::Create(TdxRibbonTab* tab) {
  tab_ = tab;
  Create(tab->GetGroupClass());
}
TPersistent* TdxRibbonTabGroups::GetOwner() {
  return tab_;
}

TdxRibbonTabGroup* TdxRibbonTabGroups::FindByToolBar(const TdxBar* bar) const {
  for (int i = 0; i < Count(); ++i)
    if (Item(i)->ToolBar() == bar) return Item(i);
  return nullptr;
}

void TdxRibbonTabGroups::Update(TCollectionItem*) {
  if (!tab_->Ribbon()) return;
  tab_->DockControl()->ViewInfo().Reset();
  tab_->Ribbon()->Changed();
}
