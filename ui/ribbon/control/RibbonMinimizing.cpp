#include "Input.h"
#include "Store.h"
#include "TdxCustomRibbon.h"
#include "TdxRibbonGroupsDockControlSite.h"
#include "TdxRibbonTab.h"
#include "TdxRibbonTabGroupsPopupWindow.h"
#include "TdxRibbonTabsViewInfo.h"
#include "TdxRibbonViewInfo.h"

// A minimized ribbon shows its groups only in a window that opens below the tabs.

void TdxCustomRibbon::SetShowTabGroups(bool value) {
  const HWND focus = GetFocus();
  const bool isTypedIn = focus && groupsSite_->HandleAllocated() &&
                         IsChild(groupsSite_->WindowHandle(), focus);
  if (!Store(showTabGroups_, value)) return;
  const Alive alive(this);
  CloseTabGroupsPopup();
  // Who types there goes on; then they close.
  if (alive && !value && isTypedIn) ShowTabGroupsPopup();
  if (alive) Changed();
}

bool TdxCustomRibbon::AreTabGroupsShown() const {
  return !isHidden_ && (showTabGroups_ || IsTabGroupsPopupShown());
}

bool TdxCustomRibbon::IsTabGroupsPopupShown() const {
  return popup_ && popup_->IsOpen();
}

void TdxCustomRibbon::ShowTabGroupsPopup() {
  if (IsLocked() || showTabGroups_ || isHidden_ || !activeTab_) return;
  if (!popup_)
    popup_ =
        New<TdxRibbonTabGroupsPopupWindow>(&TdxRibbonTabGroupsPopupWindow::CreateForRibbon, this);
  popup_->AnchorBounds = viewInfo_->Tabs().Bounds();
  const Alive alive(this);
  popup_->PopupFocused(nullptr);
  if (alive) Invalidate();
}

void TdxCustomRibbon::CloseTabGroupsPopup() {
  if (popup_) popup_->CloseUp();
}
