#include "TdxRibbonGroupsDockControl.h"

#include "EventLoop.h"
#include "FinishTyping.h"
#include "Guards.h"
#include "Living.h"
#include "RibbonDesignMenu.h"
#include "TcxCanvas.h"
#include "TdxCustomRibbon.h"
#include "TdxRibbonBarPainter.h"
#include "TdxRibbonGroupBarControl.h"
#include "TdxRibbonGroupBarControlViewInfo.h"
#include "TdxRibbonGroupsDockControlSite.h"
#include "TdxRibbonGroupsDockControlViewInfo.h"
#include "TdxRibbonPainter.h"
#include "TdxRibbonTab.h"
#include "TdxRibbonViewInfo.h"

void TdxRibbonGroupsDockControl::CreateForTab(TdxRibbonTab* tab) {
  tab_ = tab;
  viewInfo_ = ViewInfoClass().New(this);
  Create(nullptr);
}

void TdxRibbonGroupsDockControl::FreeParts() {
  Free(viewInfo_);
}

ClassRef<TdxRibbonGroupsDockControlViewInfo> TdxRibbonGroupsDockControl::ViewInfoClass() {
  return TdxRibbonGroupsDockControlViewInfo::Class();
}
ClassRef<TdxBarControl> TdxRibbonGroupsDockControl::BarControlClass() {
  return TdxRibbonGroupBarControl::Class();
}
TdxCustomRibbon* TdxRibbonGroupsDockControl::Ribbon() const {
  return tab_->Ribbon();
}
TdxBarPainter* TdxRibbonGroupsDockControl::GetPainter() {
  return Ribbon() ? Ribbon()->GroupsPainter() : Inherited::GetPainter();
}

void TdxRibbonGroupsDockControl::Dispatch(TMessage& message) {
  if (message.Msg == WM_RBUTTONDOWN && Ribbon() && Ribbon()->IsDesigning())
    return ShowRibbonDesignMenu(tab_, false);
  if (message.Msg == CM_TAKEPLACE && message.WParam && Ribbon() && tab_->IsShown())
    return tab_->Open();
  Inherited::Dispatch(message);
}

// --- Layout ---

void TdxRibbonGroupsDockControl::UpdateRowSizes() {
  tab_->RealignDockControl();
}

void TdxRibbonGroupsDockControl::LayOut(const TRect& area) {
  if (isLayingOut_) return;
  const ScopedValue layingOut(isLayingOut_, true);
  viewInfo_->Calculate(area.Width());
  if (!IsDying() && Ribbon()) PlaceInSite(area);
}

void TdxRibbonGroupsDockControl::PlaceInSite(const TRect& area) {
  TRect place = area;
  const int button = Ribbon()->ViewInfo().GetScrollButtonWidth() - area.Left;
  if (viewInfo_->HasLeftScrollButton()) place.Left += button;
  if (viewInfo_->HasRightScrollButton()) place.Right -= button;
  // A button that comes or goes beside it takes the edges of the area, too.
  if (place != BoundsRect()) Ribbon()->GroupsSite()->Invalidate();
  SetBoundsRect(place);
  // The groups lie as if there were no buttons.
  int left = viewInfo_->ScrollPosition() + area.Left - place.Left;
  const int spacing = viewInfo_->GetSpacing();
  for (TdxRibbonGroupBarControl* group : Living(viewInfo_->Groups())) {
    const int width = group->GroupViewInfo().GetGroupSize().cx;
    group->SetBounds(left, 0, width, place.Height());
    left += width + spacing;
  }
}

void TdxRibbonGroupsDockControl::ScrollBy(int delta) {
  const TRect area = tab_->GetDockControlBounds();
  viewInfo_->ScrollBy(delta, area.Width());
  PlaceInSite(area);
}

void TdxRibbonGroupsDockControl::MakeRectVisible(const TRect& rect) {
  const int width = ClientWidth();
  if (rect.Left < 0)
    ScrollBy(-rect.Left);
  else if (rect.Right > width)
    ScrollBy(std::max(width - rect.Right, -rect.Left));
}

void TdxRibbonGroupsDockControl::ReportCollapsedGroupsLater() {
  if (std::ranges::any_of(viewInfo_->Groups(), &TdxRibbonGroupBarControl::IsCollapsedNews))
    EventLoop::Instance().PostOnce(
        EventLoop::Callback::Of<&TdxRibbonGroupsDockControl::ReportCollapsedGroups>(this));
}

void TdxRibbonGroupsDockControl::ReportCollapsedGroups() {
  for (TdxRibbonGroupBarControl* group : Living(viewInfo_->Groups())) {
    TdxCustomRibbon* ribbon = Ribbon();
    if (!ribbon || !group->NoteCollapsed()) continue;
    const auto& event =
        group->IsCollapsed() ? ribbon->OnTabGroupCollapsed : ribbon->OnTabGroupExpanded;
    event(ribbon, tab_, group->FindTabGroup());
  }
}

// --- Look ---

void TdxRibbonGroupsDockControl::FillBackground(HDC dc, const TRect&, const TRect&, HBRUSH,
                                                TColor) {
  if (!Ribbon()) return;
  TRect site = Ribbon()->GroupsSite()->ClientRect();
  OffsetRect(site, -Left(), -Top());
  Ribbon()->Painter().DrawGroupsArea(dc, site);
}
