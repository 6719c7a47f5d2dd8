#include "TdxRibbonCollapsedGroupPopupBarControl.h"

#include "TdxBar.h"
#include "TdxBarAccessibilityHelper.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "TdxCustomRibbon.h"
#include "TdxRibbonGroupBarControlViewInfo.h"
#include "TdxRibbonPainter.h"
#include "WindowRoutines.h"

void TdxRibbonCollapsedGroupPopupBarControl::CreateForPopup(TCustomdxBarControl* opener,
                                                            TdxBar* bar) {
  Inherited::CreateForPopup(opener, bar);
  links_ = New<TdxBarControlItemLinks>(BarManager(), static_cast<IdxBarLinksOwner*>(bar));
  links_->SetInternal(true);
  for (int i = 0; i < bar->ItemLinks()->Count(); ++i) {
    TdxBarItemLink* link = links_->AddLink();
    link->Assign(bar->ItemLinks()->Item(i));
    link->SetOriginalLink(bar->ItemLinks()->Item(i));
  }
  SetItemLinks(links_);
}

void TdxRibbonCollapsedGroupPopupBarControl::FreeParts() {
  Free(links_);
}

void TdxRibbonCollapsedGroupPopupBarControl::CreateParams(TCreateParams& params) {
  Inherited::CreateParams(params);
  params.ExStyle |= WS_EX_TOPMOST;
  params.WindowClass.Style |= CS_SAVEBITS | CS_DROPSHADOW;
}

// --- Opening and closing ---

void TdxRibbonCollapsedGroupPopupBarControl::Popup(const TRect& opener) {
  const Alive alive(this);
  HandleNeeded();
  const TSize size = GetPopupSize();
  const TRect work = GetDesktopWorkArea({opener.Left, opener.Bottom});
  const bool fitsBelow = opener.Bottom + size.cy <= work.Bottom;
  const int left = std::max(std::min(opener.Left, work.Right - size.cx), work.Left);
  SetBounds(left, fitsBelow ? opener.Bottom : opener.Top - size.cy, size.cx, size.cy);
  SetActive(true);
  if (alive) StackWindow(WindowHandle(), HWND_TOPMOST, SWP_SHOWWINDOW);
}

TSize TdxRibbonCollapsedGroupPopupBarControl::GetPopupSize() {
  GroupViewInfo().Calculate();
  return GroupViewInfo().GetGroupSize();
}

void TdxRibbonCollapsedGroupPopupBarControl::RecalcViewInfo() {
  if (!HandleAllocated()) return;
  GroupViewInfo().Calculate();
  GroupViewInfo().FinishCalculation();
  PlaceCaptionButtons();
}

void TdxRibbonCollapsedGroupPopupBarControl::CloseUp() {
  const Alive alive(this);
  const ObjectLink opener(IsClosedByEscape() ? OpenerHelper() : nullptr);
  Inherited::CloseUp();
  if (alive) HideControl();
  if (opener) opener->SelectIfNavigating();
}

TdxBarAccessibilityHelper* TdxRibbonCollapsedGroupPopupBarControl::OpenerHelper() {
  return ParentBar()->AccessibilityHelper();
}

void TdxRibbonCollapsedGroupPopupBarControl::HideControl() {
  if (IsDying()) return;
  const ObjectLink opener(ParentBar());
  ObjectLife::End(this);
  if (opener) opener->SetMarkState(msNormal);
}

void TdxRibbonCollapsedGroupPopupBarControl::DrawBarParentBackground(HDC dc) {
  TRect window{0, 0, Width(), Height()};
  const TSize frame = GroupViewInfo().GetNonContentSize();
  InflateRect(window, frame.cx, frame.cy);
  GetRibbon()->Painter().DrawGroupsArea(dc, window);
}
