#include "MenuExpansion.h"

#include <algorithm>

#include "BarHints.h"
#include "BarLookups.h"
#include "BarStrings.h"
#include "TcxTimer.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "TdxBarSubMenuControl.h"
#include "WindowRoutines.h"

constexpr int kUntilExpanded = 4000;

void MenuExpansion::Create(TdxBarSubMenuControl* menu) {
  menu_ = menu;
  timer_ = NewWaitingTimer(TNotifyEvent::Of<&MenuExpansion::Tick>(this));
}

void MenuExpansion::Destroy() {
  Free(timer_);
}

void MenuExpansion::Begin() {
  TdxBarItemLinks* links = menu_->ItemLinks();
  const bool hides =
      menu_->BarManager()->ShowRecentItemsFirst() && !AreMenusExpanded() && !menu_->IsCustomizing();
  links->SetRecentItemCount(hides ? links->CalcRecentItemCount() : -1);
}

bool MenuExpansion::HidesEntries() const {
  const TdxBarItemLinks* links = menu_->ItemLinks();
  return links && menu_->BarManager()->ShowRecentItemsFirst() &&
         links->VisibleItemCount() < links->CanVisibleItemCount();
}

void MenuExpansion::Expand() {
  timer_->SetEnabled(false);
  ExpandMenus();
  menu_->ItemLinks()->SetRecentItemCount(-1);
  menu_->RecalcAll();
}

void MenuExpansion::MarkSeldomUsed() {
  TdxBarItemLinks* links = menu_->ItemLinks();
  const bool marks = AreMenusExpanded() && menu_->BarManager()->ShowRecentItemsFirst();
  const int count = marks ? links->CalcRecentItemCount() : -1;
  const std::vector<TdxBarItemLink*> recent =
      count < 0 ? std::vector<TdxBarItemLink*>() : links->GetRecentLinks(count);
  bool wasSeldom = false;
  for (const TdxBarItemLink* link : links->VisibleLinks()) {
    if (!link->Control()) continue;
    const bool isFirst = link == links->VisibleItem(0);
    const bool isSeldom = count >= 0 && std::ranges::find(recent, link) == recent.end();
    link->Control()->SetNonRecent(isSeldom);
    link->Control()->SetBeginsRecentGroup(isFirst ? isSeldom && menu_->IsDetachable()
                                                  : isSeldom != wasSeldom);
    wasSeldom = isSeldom;
  }
}

// --- Waiting ---

void MenuExpansion::Wait(int milliseconds, TdxBarMarkState next) {
  timer_->SetEnabled(false);
  if (!HidesEntries() || !menu_->BarManager()->ShowFullMenusAfterDelay()) return;
  next_ = next;
  timer_->SetInterval(milliseconds);
  timer_->SetEnabled(true);
}

void MenuExpansion::MenuActivated() {
  Wait(kUntilExpanded, msDropped);
}

void MenuExpansion::SelectionChanged() {
  if (menu_->MarkState() == msNormal) Wait(kUntilExpanded, msHot);
}

void MenuExpansion::MarkStateChanged() {
  const bool isHot = menu_->MarkState() == msHot;
  if (!menu_->BarManager()->ShowFullMenusAfterDelay())
    return menu_->BarManager()->ShowItemHint(isHot, ResourceStringText(dxSBAR_EXPAND), menu_);
  timer_->SetEnabled(false);
  const TPoint mouse = menu_->ScreenToClient(GetMouseCursorPosition());
  if (isHot && PtInRect(menu_->GetMarkRect(), mouse))
    Wait(GetBarHints()->GetShowPause(), msDropped);
}

void MenuExpansion::Tick(TObject*) {
  timer_->SetEnabled(false);
  if (next_ == msDropped || !menu_->ChildBar()) menu_->SetMarkState(next_);
}
