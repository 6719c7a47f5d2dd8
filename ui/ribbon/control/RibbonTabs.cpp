#include "BarLookups.h"
#include "ComponentNames.h"
#include "InOneUpdate.h"
#include "TdxCustomRibbon.h"
#include "TdxFader.h"
#include "TdxRibbonController.h"
#include "TdxRibbonGroupsDockControl.h"
#include "TdxRibbonTab.h"
#include "TdxRibbonTabsViewInfo.h"
#include "TdxRibbonViewInfo.h"

// Which tab is active, and what happens when there is another one.

// Without a tab there would be nothing to click.
void TdxCustomRibbon::BeginDesigning() {
  TdxBarManager* manager = BarManagerOf(Owner());
  if (!manager && !BarManagers().empty()) manager = BarManagers().front();
  SetBarManager(manager);
  designedTab_ = tabs_->Add();
  designedTab_->SetCaption(designedTab_->Name());
}

// Its tab is named after it, until a designer gives it another caption.
void TdxCustomRibbon::SetName(const std::string& value) {
  Inherited::SetName(value);
  TdxRibbonTab* tab = designedTab_.Get();
  if (!tab || tab->Caption() != tab->Name()) return;
  tab->SetName(GenerateUniqueComponentName(Owner(), this, tab, "TdxRibbon", {}));
  tab->SetCaption(tab->Name());
}

int TdxCustomRibbon::TabCount() const {
  return tabs_ ? tabs_->ItemCount() : 0;
}

TdxRibbonTab* TdxCustomRibbon::VisibleTab(int index) const {
  for (int i = 0; i < TabCount(); ++i)
    if (tabs_->Item(i)->Visible() && index-- == 0) return tabs_->Item(i);
  return nullptr;
}

TdxRibbonTab* TdxCustomRibbon::FindVisibleTab(int from) const {
  from = std::max(from, 0);
  for (int i = from; i < TabCount(); ++i)
    if (tabs_->Item(i)->IsShown()) return tabs_->Item(i);
  for (int i = std::min(from, TabCount()); i-- > 0;)
    if (tabs_->Item(i)->IsShown()) return tabs_->Item(i);
  return nullptr;
}

TdxRibbonTab* TdxCustomRibbon::FindVisibleTab(const TdxRibbonTab* from) const {
  return FindVisibleTab(from ? from->PositionInCollection() : 0);
}

void TdxCustomRibbon::SetActiveTab(TdxRibbonTab* value) {
  ChangeTab(value, true);
}

void TdxCustomRibbon::LeaveActiveTab(int index) {
  ChangeTab(FindVisibleTab(index), false);
  // A handler may have taken that one away, too.
  if (activeTab_ && !activeTab_->IsShown()) ChangeTab(FindVisibleTab(index), false);
}

void TdxCustomRibbon::TabShown() {
  if (!activeTab_ && !IsIn(csLoading)) SetActiveTab(FindVisibleTab(0));
}

void TdxCustomRibbon::ChangeTab(TdxRibbonTab* value, bool canRefuse) {
  if (value == activeTab_ || IsDestroying()) return;
  const Alive alive(this);
  ObjectLink next(value);
  if (!IsDesigning() && !IsIn(csLoading)) {
    if (HasUsableBarManager()) CloseActiveBarControl();
    bool isAllowed = true;
    if (alive) OnTabChanging(this, value, isAllowed);
    if (!alive || (!isAllowed && canRefuse)) return;
    if (value && !next) {
      if (canRefuse) return;
      next = FindVisibleTab(0);
    }
    if (next == activeTab_) return;
  }
  CloseTabGroupsPopup();
  if (!alive) return;
  scrollsToActiveTab_ = true;
  InOneUpdate(this, [&] {
    TdxRibbonTab* former = std::exchange(activeTab_, next.Get());
    for (TdxRibbonTab* tab : {former, next.Get()})
      if (tab) GlobalFader()->RemoveObject(tab);
    if (former) former->Deactivate();
    if (alive && next) next->Activate();
  });
  if (alive && !IsIn(csLoading)) OnTabChanged(this);
}

void TdxCustomRibbon::TabAdded(TdxRibbonTab* tab) {
  tab->SetRibbon(this);
  if (!activeTab_) SetActiveTab(tab);
}

void TdxCustomRibbon::TabRemoved(TdxRibbonTab* tab, int index) {
  if (IsDestroying()) return;
  if (tab == activeTab_) {
    CloseTabGroupsPopup();
    tab->Deactivate();
    activeTab_ = nullptr;
    LeaveActiveTab(index);
  }
  Changed();
}

bool TdxCustomRibbon::CanChangeTabByWheel() const {
  return AreTabGroupsShown() && !IsTabGroupsPopupShown() && !IsBarMenuActive(nullptr, false);
}
