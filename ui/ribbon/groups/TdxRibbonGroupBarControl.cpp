#include "TdxRibbonGroupBarControl.h"

#include "BarSelection.h"
#include "BarSkinParts.h"
#include "CoordinatesOf.h"
#include "Input.h"
#include "SkinStates.h"
#include "Store.h"
#include "TcxBitmap32.h"
#include "TdxBar.h"
#include "TdxBarCaptionButtons.h"
#include "TdxBarItemControl.h"
#include "TdxCustomRibbon.h"
#include "TdxFader.h"
#include "TdxRibbonBarPainter.h"
#include "TdxRibbonCollapsedGroupPopupBarControl.h"
#include "TdxRibbonGroupBarControlViewInfo.h"
#include "TdxRibbonGroupsDockControl.h"
#include "TdxRibbonGroupsDockControlSite.h"
#include "TdxRibbonPainter.h"
#include "TdxRibbonQuickAccessToolbar.h"
#include "TdxRibbonTab.h"
#include "WindowRoutines.h"

void TdxRibbonGroupBarControl::CreateForBar(TComponent* manager, TdxBar* bar) {
  if (auto* dock = Cast<TdxRibbonGroupsDockControl>(bar->DockControl())) ribbon_ = dock->Ribbon();
  Inherited::CreateForBar(manager, bar);
}

ClassRef<TCustomdxBarControlViewInfo> TdxRibbonGroupBarControl::ViewInfoClass() {
  return TdxRibbonGroupBarControlViewInfo::Class();
}
TdxRibbonGroupBarControlViewInfo& TdxRibbonGroupBarControl::GroupViewInfo() const {
  return *static_cast<TdxRibbonGroupBarControlViewInfo*>(ViewInfo());
}
bool TdxRibbonGroupBarControl::IsCollapsed() const {
  return GroupViewInfo().IsCollapsed();
}

bool TdxRibbonGroupBarControl::NoteCollapsed() {
  return Store(wasCollapsed_, IsCollapsed());
}

TdxRibbonTabGroup* TdxRibbonGroupBarControl::FindTabGroup() const {
  const auto* dock = Cast<TdxRibbonGroupsDockControl>(Bar()->DockControl());
  return dock ? dock->Tab()->Groups()->FindByToolBar(Bar()) : nullptr;
}

// A tab that is hidden, or whose context is, offers nothing.
bool TdxRibbonGroupBarControl::HasShortCuts() {
  const auto* dock = Cast<TdxRibbonGroupsDockControl>(Bar()->DockControl());
  return !dock || dock->Tab()->IsShown();
}

TdxBarItemViewLevel TdxRibbonGroupBarControl::GetItemControlViewLevel(TdxBarItemControl* control) {
  return control->ViewInfo()->GetViewLevel();
}

TRect TdxRibbonGroupBarControl::NonClientOffsets(TdxBarDockingStyle style) {
  return IsCollapsed() ? TRect() : Inherited::NonClientOffsets(style);
}

// The group is at least as wide.
void TdxRibbonGroupBarControl::UpdateCaption() {
  const Alive alive(this);
  Inherited::UpdateCaption();
  if (alive) RecalcAll();
  if (alive) RepaintNonClient();
  if (alive && !IsPopupControl()) GetQuickAccessToolbar()->RefreshGroupButton(Bar());
}

bool TdxRibbonGroupBarControl::IsMouseOverCaptionArea() {
  if (!IsCollapsed()) return Inherited::IsMouseOverCaptionArea();
  return HandleAllocated() && PtInRect(GetWindowRect(WindowHandle()), GetMouseCursorPosition());
}

// --- A collapsed group ---

ClassRef<TdxBarControl> TdxRibbonGroupBarControl::QuickControlClass() {
  return TdxRibbonCollapsedGroupPopupBarControl::Class();
}

void TdxRibbonGroupBarControl::SetMarkState(TdxBarMarkState value) {
  if (value == MarkState() || IsCustomizing()) return;
  const Alive alive(this);
  const bool wasOpen = MarkState() == msDropped;
  TCustomdxBarControl::SetMarkState(value);
  Invalidate();
  if (wasOpen && Is<TdxRibbonCollapsedGroupPopupBarControl>(ChildBar())) ChildBar()->HideControl();
  if (!alive || value != msDropped) return;
  auto* popup = static_cast<TdxRibbonCollapsedGroupPopupBarControl*>(QuickControlClass().New(
      &TdxBarControl::CreateForPopup, static_cast<TCustomdxBarControl*>(this), Bar()));
  SetChildBar(popup);
  popup->Popup(GetWindowRect(WindowHandle()));
}

// A minimized ribbon shows its groups until a command is chosen.
void TdxRibbonGroupBarControl::CloseUp() {
  const ObjectLink ribbon(ribbon_);
  Inherited::CloseUp();
  if (ribbon) ribbon->CloseTabGroupsPopup();
}

// --- Hot ---

void TdxRibbonGroupBarControl::Destroy() {
  if (fading_) GlobalFader()->RemoveObject(this);
}

bool TdxRibbonGroupBarControl::IsHot() const {
  return Selection().isHot;
}

void TdxRibbonGroupBarControl::BeginHotTracking(TShiftState shift, TPoint point,
                                                TdxBarItemControl* control) {
  Inherited::BeginHotTracking(shift, point, control);
  HotChanged();
}

void TdxRibbonGroupBarControl::DoMouseLeave() {
  const Alive alive(this);
  Inherited::DoMouseLeave();
  if (alive) Bar()->CaptionButtons()->UpdateStates({-1, -1}, false);
  if (alive) HotChanged();
}

void TdxRibbonGroupBarControl::HotChanged() {
  if (IsDying() || !HandleAllocated()) return;
  if (!CanFade()) return RepaintNonClient();
  IsHot() ? GlobalFader()->FadeIn(this) : GlobalFader()->FadeOut(this);
}

bool TdxRibbonGroupBarControl::CanFade() {
  return HandleAllocated() && !IsCollapsed() && ribbon_->IsFadingActive();
}
void TdxRibbonGroupBarControl::FadingInvalidate() {
  RepaintNonClient();
}

void TdxRibbonGroupBarControl::GetFadingImages(FadingImages& images) {
  const auto draw = [this](int state) {
    auto image = MakeOwned<TcxBitmap32>(Width(), Height());
    image->Clear();
    ribbon_->DrawBackground(image->CxCanvas()->CanvasHandle(), {0, 0, Width(), Height()}, bspBar,
                            state);
    return image;
  };
  images.normal = draw(ssNormal);
  images.hot = draw(ssHot);
}

// --- Its items ---

// Below the ribbon, or above it.
TPoint TdxRibbonGroupBarControl::CalcHintPosition(TPoint cursor, int hintHeight) {
  const TRect ribbon = GetWindowRect(ribbon_->WindowHandle());
  const TRect group = GetWindowRect(WindowHandle());
  const int below = std::max(ribbon.Bottom, group.Bottom + 2);
  if (below + hintHeight <= GetDesktopWorkArea(cursor).Bottom) return {cursor.X, below};
  return {cursor.X, std::min(ribbon.Top - 2, group.Top - 4) - hintHeight};
}

void TdxRibbonGroupBarControl::MakeControlVisible(TdxBarItemControl* control) {
  auto* dock = Cast<TdxRibbonGroupsDockControl>(DockControl());
  if (!dock) return;
  TRect item = control->Bounds();
  MapWindowPoints(WindowHandle(), dock->WindowHandle(), item);
  dock->MakeRectVisible(item);
}

// --- Painting ---

void TdxRibbonGroupBarControl::Paint() {
  if (!IsCollapsed()) return Inherited::Paint();
  ribbon_->GroupsPainter()->DrawCollapsedGroup(this, BarCanvas());
  DrawDesignSelector(BarCanvas()->CanvasHandle());
}

void TdxRibbonGroupBarControl::DrawBarParentBackground(HDC dc) {
  TdxRibbonGroupsDockControlSite* site = ribbon_->GroupsSite();
  const CoordinatesOf ofSite(dc, this, site);
  ribbon_->Painter().DrawGroupsArea(dc, site->ClientRect());
}
