#include "Store.h"
#include "TdxCustomRibbon.h"
#include "TdxRibbonTab.h"

// A minimized ribbon shows its groups only in a window that opens below the tabs.

void TdxCustomRibbon::SetShowTabGroups(bool value) {
  if (!Store(showTabGroups_, value)) return;
  const Alive alive(this);
  CloseTabGroupsPopup();
  if (alive) Changed();
}

bool TdxCustomRibbon::AreTabGroupsShown() const {
  return !isHidden_ && (showTabGroups_ || IsTabGroupsPopupShown());
}

bool TdxCustomRibbon::IsTabGroupsPopupShown() const {
  return false;
}
void TdxCustomRibbon::ShowTabGroupsPopup() {}
void TdxCustomRibbon::CloseTabGroupsPopup() {}
