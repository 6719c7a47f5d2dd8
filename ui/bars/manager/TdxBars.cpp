#include "TdxBars.h"

#include "BarDragging.h"
#include "CustomizationForm.h"
#include "Living.h"
#include "TdxBarControl.h"
#include "TdxBarManager.h"
#include "TdxDockControl.h"

void TdxBars::Create(TdxBarManager* manager) {
  manager_ = manager;
  CreateForParent(manager, TdxBar::Class());
  dragging_ = New<BarDragging>(this);
  for (const TdxBarDockingStyle style : {dsTop, dsBottom, dsLeft, dsRight}) {
    auto* dock = New<TdxDockControl>(nullptr);
    edges_[style] = dock;
    dock->SetEdge(style);
    dock->SetBarManager(manager);
    dock->SetParent(manager->OwnerControl());
  }
}

void TdxBars::FreeParts() {
  for (TdxDockControl*& dock : edges_) Free(dock);
  Free(dragging_);
}

std::vector<TdxBar*> TdxBars::All() const {
  std::vector<TdxBar*> all;
  for (int i = 0; i < ItemCount(); ++i) all.push_back(Item(i));
  return all;
}

TdxDockControl* TdxBars::EdgeDock(TdxBarDockingStyle style) const {
  return edges_[style];
}
bool TdxBars::IsEdgeDock(const TdxDockControl* dock) const {
  return dock && std::ranges::find(edges_, dock) != edges_.end();
}

void TdxBars::ForgetDock(const TdxDockControl* dock) {
  for (TdxBar* bar : All()) bar->ForgetDock(dock);
  std::ranges::replace(edges_, const_cast<TdxDockControl*>(dock), nullptr);
}

void TdxBars::UpdateCloseButtons() {
  for (const TdxBar* bar : Living(this))
    if (bar->Control() && !bar->IsDocked()) bar->Control()->RepaintNonClient();
}

void TdxBars::AssignItemName(TcxComponentCollectionItem* item) {
  if (IsDying() || item->IsDying()) return;  // whoever has heard of the new bar has freed it
  item->SetName(manager_->GetUniqueBarName(manager_->Name() + "Bar"));
}

void TdxBars::FireChange(TcxComponentCollectionItem* item,
                         TcxComponentCollectionNotification action) {
  Inherited::FireChange(item, action);
  if (action == TcxComponentCollectionNotification::Changed) manager_->DesignerModified();
  CustomizedBarsChanged(manager_);
}
