#include "TdxBarQuickControl.h"

#include "Guards.h"
#include "TdxBarAccessibilityHelper.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "TdxBarPainter.h"

void TdxBarQuickControl::CreateForPopup(TCustomdxBarControl* opener, TdxBar* bar) {
  Inherited::CreateForPopup(opener, bar);
  ownLinks_ = New<TdxBarControlItemLinks>(BarManager(), static_cast<IdxBarLinksOwner*>(this));
  ownLinks_->SetInternal(true);
  SetItemLinks(ownLinks_);
}

void TdxBarQuickControl::Destroy() {
  TdxBarItemLinks* links = std::exchange(ownLinks_, nullptr);
  Inherited::Destroy();
  Free(links);
}

void TdxBarQuickControl::CreateParams(TCreateParams& params) {
  Inherited::CreateParams(params);
  // As menus are: a press outside of the program reaches it.
  params.WindowClass.Style |= CS_SAVEBITS;
  params.ExStyle |= WS_EX_TOPMOST;
}

TdxBarOptions TdxBarQuickControl::GetOptions() {
  TdxBarOptions options = Inherited::GetOptions();
  options.Exclude(boStretches);
  return options;
}

TSize TdxBarQuickControl::GetPopupSize() {
  constexpr int kWidth = 250;
  const TSize size = CalcLayout(dsNone, kWidth);
  const TRect frame = NonClientOffsets(dsNone);
  return {size.cx + frame.Left + frame.Right, size.cy + frame.Top + frame.Bottom};
}

HBRUSH TdxBarQuickControl::GetBackgroundBrush() {
  return GetPainter()->GetQuickCustomizingBackgroundBrush(this);
}

// The toolbar was not active: nothing is to be closed there.
void TdxBarQuickControl::CloseUp() {
  const Alive alive(this);
  const ObjectLink opener(IsClosedByEscape() ? static_cast<TdxBarControl*>(ParentBar()) : nullptr);
  SetActive(false);
  if (alive) HideControl();
  if (opener) opener->MarkAccessibilityHelper()->SelectIfNavigating();
}

void TdxBarQuickControl::HideControl() {
  ResetParentMarkState();
}
