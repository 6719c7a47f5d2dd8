#include "BarDragging.h"
#include "BarStrings.h"
#include "Guards.h"
#include "Input.h"
#include "QuickCustomizing.h"
#include "TdxBar.h"
#include "TdxBarControl.h"
#include "TdxBarDesignController.h"
#include "TdxBarItem.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "TdxBarPainter.h"
#include "TdxBars.h"
#include "WindowPainting.h"
#include "WindowRoutines.h"

// The mark at a toolbar's end, and what it opens.

std::string TdxBarControl::GetMarkHint() {
  return ResourceStringText(dxSBAR_MOREBUTTONS);
}
bool TdxBarControl::HasMark() {
  const bool canCustomize =
      IsDocked() && CanQuickCustomize() && GetPainter()->AllowsQuickCustomizing();
  return bar_->ShowMark() && (isTruncated_ || canCustomize);
}
TRect TdxBarControl::GetMarkRect() {
  return GetPainter()->GetBarMarkRect(this);
}
TRect TdxBarControl::GetMarkRectOnScreen() {
  TRect rect = GetMarkRect();
  MapWindowPoints(WindowHandle(), {}, rect);
  return rect;
}

bool TdxBarControl::IsOnMark(TPoint point) {
  return IsDocked() && HasMark() && !IsCustomizing() && PtInRect(GetMarkRect(), point);
}

void TdxBarControl::SetMarkState(TdxBarMarkState value) {
  if (value == MarkState() || IsCustomizing()) return;
  const Alive alive(this);
  const bool wasOpen = MarkState() == msDropped;
  Inherited::SetMarkState(value);
  if (IsDying()) return;
  GetPainter()->InvalidateBarMark(this);
  if (value == msDropped) return OpenQuickControl();
  if (TCustomdxBarControl* popup = ChildBar();
      wasOpen && popup && popup->IsQuickCustomizationControl())
    ObjectLife::End(popup);
  if (alive) BarManager()->ShowItemHint(value == msHot, GetMarkHint(), this);
}

void TdxBarControl::OpenQuickControl() {
  GetBarDesignController()->ClearInternalItems();
  TdxBarControl* popup = QuickControlClass().New(&TdxBarControl::CreateForPopup,
                                                 static_cast<TCustomdxBarControl*>(this), bar_);
  SetChildBar(popup);
  FillMarkLinks(popup->ItemLinks());
  popup->HandleNeeded();
  popup->PlaceAsPopup(GetMarkRectOnScreen());
  popup->SetActive(true);
}

void TdxBarControl::FillMarkLinks(TdxBarItemLinks* links) {
  for (int i = 0; i < ItemLinks()->CanVisibleItemCount(); ++i) {
    TdxBarItemLink* hidden = ItemLinks()->CanVisibleItem(i);
    if (hidden->VisibleIndex() >= 0 && !hidden->ItemRect().IsEmpty()) continue;
    TdxBarItemLink* copy = links->AddLink();
    copy->Assign(hidden);
    copy->SetOriginalLink(hidden);
  }
  if (CanQuickCustomize()) AddQuickCustomizeEntry(this, links);
}

void TdxBarControl::MouseDown(TMouseButton button, TShiftState shift, int x, int y) {
  const Alive alive(this);
  const bool isOnMark = IsOnMark({x, y});
  const bool wasOpen = MarkState() == msDropped;
  if (wasOpen) SetMarkState(isOnMark ? msHot : msNormal);
  if (!alive) return;
  if (!isOnMark && button == mbLeft && StartsDrag({x, y}))
    return shift.Has(ssDouble) ? ToggleDocking()
                               : bar_->Bars()->Dragging().Drag(this, ClientToScreen({x, y}));
  if (!isOnMark) return Inherited::MouseDown(button, shift, x, y);
  if (button == mbLeft && !wasOpen) SetMarkState(msDropped);
}

void TdxBarControl::MouseMove(TShiftState shift, int x, int y) {
  const Alive alive(this);
  Inherited::MouseMove(shift, x, y);
  if (alive && MarkState() != msDropped && !IsActive())
    SetMarkState(IsOnMark({x, y}) ? msHot : msNormal);
}
