#include "TdxBarQuickControl.h"

#include "TcxTimer.h"
#include "TdxBarAccessibilityHelper.h"
#include "TdxBarItemControl.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "TdxBarPainter.h"

void TdxBarQuickControl::CreateForPopup(TCustomdxBarControl* opener, TdxBar* bar) {
  Inherited::CreateForPopup(opener, bar);
  ownLinks_ = New<TdxBarControlItemLinks>(BarManager(), static_cast<IdxBarLinksOwner*>(this));
  ownLinks_->SetInternal(true);
  SetItemLinks(ownLinks_);
  constexpr int kDelay = 200;
  hidingTimer_ = NewWaitingTimer(TNotifyEvent::Of<&TdxBarQuickControl::MouseWentOn>(this), kDelay);
}

void TdxBarQuickControl::Destroy() {
  Free(hidingTimer_);
}

void TdxBarQuickControl::FreeParts() {
  Free(ownLinks_);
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

// Its bar may float, and have a caption.
TRect TdxBarQuickControl::NonClientOffsets(TdxBarDockingStyle) {
  const int width = GetPainter()->GetFloatingBarBorderWidth();
  const int height = GetPainter()->GetFloatingBarBorderHeight();
  return {width, height, width, height};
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

void TdxBarQuickControl::DoMouseLeave() {
  Inherited::DoMouseLeave();
  if (hidingTimer_) hidingTimer_->SetEnabled(true);
}

// To items of a bar that has nothing to do with this one.
void TdxBarQuickControl::MouseWentOn(TObject*) {
  hidingTimer_->SetEnabled(false);
  const TdxBarItemControl* selected = BarManager()->SelectedItem();
  if (selected && !selected->Parent()->IsChildBarControl(this)) ResetParentMarkState();
}

void TdxBarQuickControl::HideControl() {
  ResetParentMarkState();
}
