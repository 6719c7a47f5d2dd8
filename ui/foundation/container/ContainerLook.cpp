#include "ContainerBorders.h"
#include "ContainerRules.h"
#include "Input.h"
#include "InputRoutines.h"
#include "LooksEnabled.h"
#include "PaintUnderControl.h"
#include "SystemVersion.h"
#include "TFont.h"
#include "TcxContainer.h"
#include "TcxCustomLookAndFeelPainter.h"
#include "WindowApi.h"
#include "WindowRoutines.h"

// What a container looks like: it is reckoned anew in RefreshContainer and painted from the view
// info.

// --- Refreshing ---

void TcxContainer::RefreshAtCursor(bool isMouseEvent) {
  TPoint point = GetMouseCursorPosition();
  const bool isOver =
      HandleAllocated() && IsSameOrChildWindow(WindowHandle(), WindowFromPoint(point));
  point = isOver ? ScreenToClient(point) : TPoint{-1, -1};
  RefreshContainerAt(point, cmbNone, GetCurrentShiftState(), isMouseEvent);
}

bool TcxContainer::RefreshContainerAt(TPoint point, TcxMouseButton button, TShiftState shift,
                                      bool isMouseEvent) {
  const Alive alive(this);
  refreshRequested_ = true;
  bool done = false;
  if (CanRefreshContainer()) {
    const ScopedCount refreshing(refreshing_);
    refreshRequested_ = false;
    done = RefreshContainer(point, button, shift, isMouseEvent);
  }
  if (!alive) return done;
  if (isMouseEvent && !inMouseRefresh_ && CanRefreshContainer()) {
    const ScopedValue inside(inMouseRefresh_, true);
    AfterMouseRefresh();
  }
  // What was asked for meanwhile is made up for by the next paint.
  lastRefreshDone_ = done && !refreshRequested_;
  return done;
}

bool TcxContainer::CanRefreshContainer() {
  return refreshing_ == 0 && !creating_ && !IsDestroying() && HandleAllocated() &&
         !ControlState().Has(csDestroyingHandle);
}

bool TcxContainer::RefreshContainer(TPoint point, TcxMouseButton, TShiftState shift, bool) {
  CalculateViewInfo(point, IsShiftStateEmpty(shift) && GetActiveStyle()->HotTrack());
  PlaceInnerControl();
  if (!IsDying()) AdjustInnerControl();
  if (IsDying()) return false;
  UpdateWindowRegion();
  const TRect bounds{0, 0, Width(), Height()};
  // The inner control paints the inside.
  if (InnerControl())
    InvalidateRectFrame(WindowHandle(), bounds, viewInfo_->BorderRect, false);
  else
    InvalidateControlRect(bounds);
  if (viewInfo_->ContainerState.Has(cxcsHot)) StartMouseTracking(this, GetBounds(), this);
  return true;
}

void TcxContainer::CalculateViewInfo(TPoint point, bool hotTracking) {
  TcxContainerViewInfo& info = *viewInfo_;
  info.NativeStyle = IsNativeStyle();
  info.TakeSkinPainter(Style());
  const int formerWidth = GetContainerBorderWidth(info.BorderStyle);
  UpdateState(point, hotTracking);
  // The area that counts as hot has grown with the room that a thinner border leaves.
  if (!info.NativeStyle && GetContainerBorderWidth(info.BorderStyle) < formerWidth)
    UpdateState(point, hotTracking);
  if (info.NativeStyle) {
    info.ThemedObjectType = GetThemedObjectType();
    info.NativePart = GetNativePart();
    info.NativeState = GetNativeState();
  }
  info.Bounds = {0, 0, Width(), Height()};
  info.BorderRect = RectInsideMargins(info.Bounds, GetBorderExtent());
  info.ClientRect = info.BorderRect;
  info.BorderWidth = GetContainerBorderWidthForPainter(info.BorderStyle, info.SkinPainter);
  info.Edges = GetActiveStyle()->Edges();
  info.Shadow = HasShadow();
  info.BorderColor = GetBorderColor();
  info.AssignBackgroundColor(GetBackgroundColor());
}

void TcxContainer::UpdateState(TPoint point, bool hotTracking) {
  TcxContainerViewInfo& info = *viewInfo_;
  info.ContainerState =
      ContainerStateOf({.enabled = LooksEnabled(this),
                        .designing = IsDesigning(),
                        .focused = HasFocus(),
                        .hot = hotTracking && PtInRect(GetHotTrackBounds(), point)});
  info.HotTrackState = HotTrackStateOf(GetActiveStyle(), info.ContainerState);
  info.BorderStyle = GetShownBorderStyle(Style(), GetActiveStyle(), info.NativeStyle);
}

// --- Inner control ---

void TcxContainer::PlaceInnerControl() {
  TWinControl* inner = InnerControl();
  if (!inner || inner->BoundsRect() == viewInfo_->ClientRect) return;
  const ScopedCount refreshing(refreshing_);
  inner->SetBoundsRect(viewInfo_->ClientRect);
}

void TcxContainer::AdjustInnerControl() {
  const ObjectLink inner(InnerControl());
  if (inner) inner->SetColor(viewInfo_->BackgroundColor);
  if (inner) inner->SetFont(GetPaintFont());
}

// --- Bounds ---

TRect TcxContainer::GetBorderExtent() {
  return GetContainerBorderExtent(Style(), GetActiveStyle(), viewInfo_->BorderStyle,
                                  IsNativeStyle(), HasShadow());
}

TRect TcxContainer::GetVisibleBounds() {
  const int width =
      GetContainerBorderWidthForPainter(viewInfo_->BorderStyle, viewInfo_->SkinPainter);
  TRect bounds = RectInsideMargins(viewInfo_->Bounds, GetBorderExtent());
  ExtendRectByEdges(bounds, width, GetActiveStyle()->Edges());
  return bounds;
}

TRect TcxContainer::GetHotTrackBounds() {
  TRect bounds{0, 0, Width(), Height()};
  if (IsInplace()) return bounds;
  if (viewInfo_->Shadow) {
    bounds.Right -= kContainerShadowWidth;
    bounds.Bottom -= kContainerShadowWidth;
  }
  if (Style()->TransparentBorder()) {
    if (!Style()->IsBorderDrawn() ||
        (viewInfo_->NativeStyle && Style()->BorderStyle() == cbsNone)) {
      InflateRect(bounds, -2, -2);
    } else if (!viewInfo_->NativeStyle) {
      const int width = GetContainerBorderWidth(viewInfo_->BorderStyle);
      InflateRect(bounds, width - 2, width - 2);
      DeflateRectByMissingEdges(bounds, width, viewInfo_->Edges);
    }
  }
  if (bounds.Top > bounds.Bottom) bounds.Top = bounds.Bottom = 0;
  return bounds;
}

// --- Window region ---

TcxWindowRegion TcxContainer::GetShadowRegion() {
  return CreateShadowWindowRegion(GetVisibleBounds(), {}, {}, viewInfo_->Shadow,
                                  !HasNonNativeBorder());
}

TcxWindowRegion TcxContainer::GetWindowRegion() {
  TcxWindowRegion region = GetShadowRegion();
  if (!HasNonNativeBorder()) return region;
  const TRect visible = GetVisibleBounds();
  if (region)
    region->CombineWith(TcxRegion(visible), roAdd);
  else
    region.emplace(visible);
  return region;
}

void TcxContainer::UpdateWindowRegion() {
  if (!HandleAllocated()) return;
  ApplyWindowRegion(WindowHandle(), GetWindowRegion());
  // The face may have grown around it.
  if (!HostsChildControls()) ClipToFace(InnerControl());
}

void TcxContainer::ClipToShadowRegion() {
  if (const TcxWindowRegion region = GetShadowRegion())
    Canvas()->SetClipRegion(*region, roIntersect);
}

// --- Colours ---

TcxContainer::PainterColors TcxContainer::GetPainterColors() const {
  PainterColors colors;
  const TcxPainterClass skin = viewInfo_->SkinPainter;
  if (!skin) return colors;
  if (!IsStyleValueAssigned(csvTextColor))
    colors.text = skin->DefaultEditorTextColorByState(GetPainterEditState());
  if (!ParentColor() && !IsStyleValueAssigned(csvColor))
    colors.background = skin->DefaultEditorBackgroundColorByState(GetPainterEditState());
  return colors;
}

TcxEditState TcxContainer::GetPainterEditState() const {
  const TcxContainerState state = viewInfo_->ContainerState;
  return state.Has(cxcsDisabled) ? esDisabled : state.Has(cxcsActive) ? esFocused : esNormal;
}

TColor TcxContainer::GetBackgroundColor() {
  const TColor color = GetPainterColors().background;
  return color != clDefault ? color : GetContainerBackgroundColor(GetActiveStyle(), *viewInfo_);
}

TColor TcxContainer::GetBorderColor() {
  return GetContainerBorderColor(GetActiveStyle(), viewInfo_->SkinPainter,
                                 viewInfo_->ContainerState, IsDesigning());
}

// --- Theme ---

bool TcxContainer::IsNativeStyle() const {
  return IsNativeThemeAvailable(Style()->LookAndFeel()->NativeStyle(), GetThemedObjectType());
}

int TcxContainer::GetNativePart() const {
  return IsWinVistaOrLater() ? EP_BACKGROUND : EP_EDITTEXT;
}

int TcxContainer::GetNativeState() const {
  const TcxContainerState state = viewInfo_->ContainerState;
  if (state.Has(cxcsDisabled)) return ETS_DISABLED;
  if (IsReadOnly()) return ETS_READONLY;
  if (state.Has(cxcsActive)) return ETS_FOCUSED;
  return state.Has(cxcsHot) ? ETS_HOT : ETS_NORMAL;
}

// --- Painting ---

void TcxContainer::Paint() {
  if (!Canvas()->IsRectVisible(viewInfo_->Bounds)) return;
  if (ControlState().Has(csPaintCopy)) ClipToShadowRegion();
  if (!lastRefreshDone_) RefreshAtCursor();
  // It shows at the round corners.
  if (viewInfo_->HasNativeBorder()) cxDrawThemeParentBackground(this, Canvas(), viewInfo_->Bounds);
  viewInfo_->PaintOn(Canvas());
}
