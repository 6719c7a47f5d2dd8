#include "TdxRibbonCustomBarControl.h"

#include "BarSelection.h"
#include "Input.h"
#include "MouseTracking.h"
#include "RibbonMenu.h"
#include "TdxBarItemControl.h"
#include "TdxRibbonFonts.h"
#include "WindowRoutines.h"

void TdxRibbonCustomBarControl::CreateForBar(TComponent* manager, TdxBar* bar) {
  Inherited::CreateForBar(manager, bar);
  if (!IsIn(csDesigning)) RemoveStyle(csDoubleClicks);
}

TdxRibbonQuickAccessToolbar* TdxRibbonCustomBarControl::GetQuickAccessToolbar() {
  return GetRibbon() ? GetRibbon()->QuickAccessToolbar() : nullptr;
}

TdxBarOptions TdxRibbonCustomBarControl::GetOptions() {
  return {boMenuHints, boSelectionReleases, boPlainWindow, boPopupOnAnyClick, boDeselectsFirst};
}

TFont* TdxRibbonCustomBarControl::GetEditFont() {
  return GetRibbon() ? GetRibbon()->Fonts()->Group() : Inherited::GetEditFont();
}
void TdxRibbonCustomBarControl::UpdateFont() {
  GetRibbon() ? SetFont(GetRibbon()->Fonts()->Group()) : Inherited::UpdateFont();
}

TRect TdxRibbonCustomBarControl::GetItemRect(TdxBarItemControl* control) {
  return TCustomdxBarControl::GetItemRect(control);
}

TdxRibbonPopupMenuItems TdxRibbonCustomBarControl::GetPopupMenuItems(TdxBarItemLink*) {
  return GetRibbon()->GetPopupMenuItems();
}

void TdxRibbonCustomBarControl::ShowCustomizingPopupFor(TdxBarItemControl* control) {
  if (IsCustomizing() || !GetRibbon()) return Inherited::ShowCustomizingPopupFor(control);
  TdxBarItemLink* link = control ? control->ItemLink() : nullptr;
  if (link || IsMouseOverCaptionArea())
    ShowRibbonMenu(GetRibbon(), GetPopupMenuItems(link), {.bar = this, .link = link});
}

bool TdxRibbonCustomBarControl::IsMouseOverCaptionArea() {
  if (!HandleAllocated()) return false;
  TRect area = GetWindowRect(WindowHandle());
  area.Top = ClientToScreen({0, ClientHeight()}).Y;
  return PtInRect(area, GetMouseCursorPosition());
}

namespace {

// A window that becomes smaller leaves a mouse that rests.
void FollowMouseInNewSize(TCustomdxBarControl* bar) {
  if (!bar->Selection().isHot) return;
  StopMouseTracking(bar);
  bar->IsMouseOutside() ? bar->TrackedMouseLeave()
                             : StartMouseTracking(bar, bar->GetMouseTrackingRect(), bar);
}

}  // namespace

void TdxRibbonCustomBarControl::Dispatch(TMessage& message) {
  Inherited::Dispatch(message);
  if (IsDying()) return;
  if (message.Msg == WM_SIZE) FollowMouseInNewSize(this);
  // Its frame and its caption are no handles.
  if (message.Msg == WM_NCHITTEST && message.Result != HTNOWHERE && message.Result != HTTRANSPARENT)
    message.Result = HTCLIENT;
}
