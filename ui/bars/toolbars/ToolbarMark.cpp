#include "BarDragging.h"
#include "BarStrings.h"
#include "Living.h"
#include "MenuButtons.h"
#include "QuickCustomizing.h"
#include "TdxBar.h"
#include "TdxBarControl.h"
#include "TdxBarDesignController.h"
#include "TdxBarItem.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "TdxBarPainter.h"
#include "TdxBars.h"
#include "ToolbarFading.h"

// The mark at a toolbar's end, and what it opens.

std::string TdxBarControl::GetMarkHint() {
  return ResourceStringText(dxSBAR_MOREBUTTONS);
}
bool TdxBarControl::HasMark() {
  const bool canCustomize = CanQuickCustomize() && GetPainter()->AllowsQuickCustomizing();
  return bar_->ShowMark() && (isTruncated_ || canCustomize);
}
TRect TdxBarControl::GetMarkRect() {
  return GetPainter()->GetBarMarkRect(this);
}
TRect TdxBarControl::GetMarkRectOnScreen() {
  TRect rect = GetMarkRect();
  if (IsDocked()) {
    MapWindowPoints(WindowHandle(), {}, rect);
  } else {  // it lies in the caption
    const TRect window = GetWindowRect(WindowHandle());
    OffsetRect(rect, window.Left, window.Top);
  }
  return rect;
}

bool TdxBarControl::IsOnMark(TPoint screen) {
  return HasMark() && !IsCustomizing() && PtInRect(GetMarkRectOnScreen(), screen);
}

void TdxBarControl::SetMarkState(TdxBarMarkState value) {
  if (value == MarkState() || IsCustomizing()) return;
  const Alive alive(this);
  const bool wasOpen = MarkState() == msDropped;
  Inherited::SetMarkState(value);
  if (value == msDropped)
    markFading_->Stop();
  else if (!wasOpen)
    markFading_->FadeTo(value == msHot);
  GetPainter()->InvalidateBarMark(this);
  if (value == msDropped)
    return GetBarDesignController()->ShowQuickControl(this, GetMarkRectOnScreen());
  if (TCustomdxBarControl* popup = ChildBar();
      wasOpen && popup && popup->IsQuickCustomizationControl())
    ObjectLife::End(popup);
  if (alive) BarManager()->ShowItemHint(value == msHot, GetMarkHint(), this);
}

void TdxBarControl::FillMarkLinks(TdxBarItemLinks* links) {
  std::vector<TdxBarItemLink*> hidden = ItemLinks()->CanVisibleLinks();
  std::erase_if(hidden, [](const TdxBarItemLink* link) {
    return link->VisibleIndex() >= 0 && !link->ItemRect().IsEmpty();
  });
  for (TdxBarItemLink* link : Living(hidden)) {
    if (IsDying() || links->IsDying()) return;
    if (!link->Item()) continue;
    const ObjectLink copy(links->AddItem(link->Item()));
    if (copy && link->Item()) copy->Assign(link);
    if (copy) copy->SetOriginalLink(link);
  }
  if (IsDying() || links->IsDying()) return;
  if (CanQuickCustomize()) AddQuickCustomizeEntry(this, links);
}

bool TdxBarControl::PressMark(TPoint screen, TMouseButton button) {
  const bool isOn = IsOnMark(screen);
  if (MarkState() == msDropped)
    SetMarkState(isOn ? msHot : msNormal);
  else if (isOn && button == mbLeft)
    SetMarkState(msDropped);
  return isOn;
}

// --- Mouse: mark and buttons before the items ---

void TdxBarControl::MouseDown(TMouseButton button, TShiftState shift, int x, int y) {
  const bool isOnMark = PressMark(ClientToScreen({x, y}), button);
  if (IsDying() || isOnMark) return;
  if (button == mbLeft && !IsCustomizing() && menuButtons_->Press({x, y})) return;
  if (button == mbLeft && StartsDrag({x, y}))
    return shift.Has(ssDouble) ? ToggleDocking()
                               : bar_->Bars()->Dragging().Drag(this, ClientToScreen({x, y}));
  Inherited::MouseDown(button, shift, x, y);
}

void TdxBarControl::MouseMove(TShiftState shift, int x, int y) {
  menuButtons_->MouseMoved({x, y});
  if (menuButtons_->IsPressed()) return;
  Inherited::MouseMove(shift, x, y);
  if (!IsDying() && MarkState() != msDropped && !IsActive())
    SetMarkState(IsOnMark(ClientToScreen({x, y})) ? msHot : msNormal);
}

void TdxBarControl::MouseUp(TMouseButton button, TShiftState shift, int x, int y) {
  if (menuButtons_->IsPressed()) return menuButtons_->Release();
  Inherited::MouseUp(button, shift, x, y);
}

void TdxBarControl::PressCaption(TPoint screen, bool isSecond) {
  const bool isOnMark = PressMark(screen, mbLeft);
  if (IsDying() || isOnMark) return;
  isSecond ? ToggleDocking() : bar_->Bars()->Dragging().Drag(this, screen);
}

// It closes what is open, as the ground between the items does.
void TdxBarControl::PressBorder(TMessage& message) {
  PressMark(ParamToPoint(message.LParam), mbLeft);
  if (!IsDying() && !IsCustomizing()) DeselectAll();
  if (!IsDying()) Inherited::Dispatch(message);
}
