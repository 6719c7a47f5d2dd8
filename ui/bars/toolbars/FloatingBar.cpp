#include <algorithm>

#include "BarFrame.h"
#include "Desktop.h"
#include "Guards.h"
#include "Input.h"
#include "MenuButtons.h"
#include "MessageLoop.h"
#include "Messages.h"
#include "TdxBar.h"
#include "TdxBarControl.h"
#include "TdxBarItemControl.h"
#include "TdxBarManager.h"
#include "TdxBarPainter.h"
#include "TdxBars.h"
#include "TdxDockControl.h"
#include "WindowRoutines.h"

// A toolbar in a window of its own: its size, its place on the screen, and the way back to a dock.

void TdxBarControl::FitFloatingSize() {
  const TSize size = IsPopupControl() ? GetPopupSize() : CalcSizeForStyle(dsNone);
  TRect place = Bounds(Left(), Top(), size.cx, size.cy);
  // One that has grown stays within reach.
  if (IsPopupControl()) MakeRectVisibleOnDesktop(place, {Left(), Top()});
  BeginPlacing();
  const ScopeExit placed([this] { EndPlacing(); });
  SetBoundsRect(place);
}

// Widths and heights go from one arrangement of the items to the next.
void TdxBarControl::SizeFloating(int edge, TRect& rect) {
  const TRect offsets = NonClientOffsets(dsNone);
  const TSize frame{offsets.Left + offsets.Right, offsets.Top + offsets.Bottom};
  TSize size{Width(), Height()};
  if (edge == WMSZ_LEFT || edge == WMSZ_RIGHT)
    size = CalcLayout(dsNone, rect.Width() - frame.cx);
  else if (edge == WMSZ_TOP || edge == WMSZ_BOTTOM)
    size = CalcFloatingLayoutForHeight(rect.Height() - frame.cy);
  else
    return void(rect = BoundsRect());
  size = {size.cx + frame.cx, size.cy + frame.cy};
  edge == WMSZ_LEFT ? rect.Left = rect.Right - size.cx : rect.Right = rect.Left + size.cx;
  edge == WMSZ_TOP ? rect.Top = rect.Bottom - size.cy : rect.Bottom = rect.Top + size.cy;
  // The caption stays within reach.
  constexpr int kHighest = -15;
  if (rect.Top < kHighest) OffsetRect(rect, 0, kHighest - rect.Top);
}

// One that no monitor shows goes to the nearest edge of the one with the mouse.
void TdxBarControl::KeepOnScreen(TWindowPos& pos) {
  if (pos.Flags & SWP_NOMOVE && pos.Flags & SWP_NOSIZE) return;
  const int left = pos.Flags & SWP_NOMOVE ? Left() : pos.X;
  const int top = pos.Flags & SWP_NOMOVE ? Top() : pos.Y;
  const int width = pos.Flags & SWP_NOSIZE ? Width() : pos.Width;
  const int height = pos.Flags & SWP_NOSIZE ? Height() : pos.Height;
  TRect wanted = Bounds(left, top, width, height);
  const auto shows = [&](const TMonitorInfo& monitor) {
    TRect seen;
    return IntersectRect(seen, wanted, monitor.WorkArea);
  };
  if (wanted.IsEmpty() || std::ranges::any_of(GetMonitors(), shows)) return;
  MakeRectVisibleOnDesktop(wanted, GetCursorPos());
  pos.X = wanted.Left;
  pos.Y = wanted.Top;
  pos.Flags &= ~std::uint32_t{SWP_NOMOVE};
}

// Below its opener, or beside that of a bar at the side, and where there is room. Some looks let it
// hang from the left end of a mark in a caption.
void TdxBarControl::PlaceAsPopup(const TRect& opener) {
  const TSize size = GetPopupSize();
  const bool isBeside = ParentBar() && ParentBar()->IsRealVertical();
  const bool hangsLeft =
      ParentBar() && !ParentBar()->IsDocked() && GetPainter()->IsQuickCustomizingPopupAttached();
  TPoint corner = isBeside
                      ? TPoint{opener.Right, opener.Top}
                      : TPoint{hangsLeft ? opener.Left : opener.Right - size.cx, opener.Bottom};
  const TRect area = GetDesktopWorkArea({opener.Left, opener.Top});
  if (isBeside && corner.X + size.cx > area.Right) corner.X = opener.Left - size.cx;
  if (!isBeside && corner.Y + size.cy > area.Bottom) corner.Y = opener.Top - size.cy;
  TRect place = Bounds(corner.X, corner.Y, size.cx, size.cy);
  MakeRectVisibleOnDesktop(place, {opener.Left, opener.Top});
  SetOwnerBounds(opener);
  SetBoundsRect(place);
  ShowWindow(WindowHandle(), SW_SHOWNA);
}

void TdxBarControl::StorePosition() {
  BeginPlacing();
  const ScopeExit placed([this] { EndPlacing(); });
  bar_->SetFloatLeft(Left());
  bar_->SetFloatTop(Top());
  bar_->SetFloatClientWidth(ClientWidth());
  bar_->SetFloatClientHeight(ClientHeight());
}

void TdxBarControl::StorePlace() {
  IsDocked() ? DockControl()->StoreColumnPositions() : StorePosition();
}

namespace {

// One that never floated comes up with its caption below the mouse, for the way back.
void ChooseFirstPlace(TdxBar* bar, const TRect& frame) {
  if (bar->FloatLeft() != 0 || bar->FloatTop() != 0) return;
  constexpr int kFromLeft = 8;
  const TPoint mouse = GetMouseCursorPosition();
  bar->SetFloatLeft(mouse.X - kFromLeft);
  bar->SetFloatTop(mouse.Y - frame.Top / 2);
}

}  // namespace

void TdxBarControl::ToggleDocking() {
  const ObjectLink bar(bar_);
  TdxDockControl* dock = nullptr;
  if (!IsDocked()) {
    dock = bar->DockedDockControl();
    if (!dock) dock = bar->Bars()->EdgeDock(bar->DockedDockingStyle());
    if (!dock) dock = bar->Bars()->EdgeDock(dsTop);
    if (!dock || !dock->CanDockBar(this)) return;
  }
  const ObjectLink target(dock);
  const TdxBarDockingStyle style = dock ? dock->DockingStyle() : dsNone;
  if (!BarManager()->CanDocking(bar.Get(), style, dock) || !bar || (dock && !target)) return;
  if (dock && bar->IsNewToDocks()) {
    bar->SetOneOnRow(true);
    bar->SetRow(dock->RowCount());
  }
  if (!bar || (dock && !target)) return;
  if (!dock) ChooseFirstPlace(bar.Get(), NonClientOffsets(dsNone));
  bar->ApplyDocking(style, dock);
}

void TdxBarControl::DockingStyleChanged() {
  Inherited::DockingStyleChanged();
  if (!HandleAllocated() || IsDocked() || IsInPopupChain()) return;
  const HWND window = WindowHandle();
  const bool isFaint = bar_->AlphaBlendValue() < 255;
  if (!isFaint && !(GetWindowExStyle(window) & WS_EX_LAYERED)) return;
  SetWindowExStyle(window, GetWindowExStyle(window) | WS_EX_LAYERED);
  SetLayeredWindowAttributes(window, 0, static_cast<std::uint8_t>(bar_->AlphaBlendValue()),
                             LWA_ALPHA);
}

// --- Mouse ---

// All of the window, with its frame.
TRect TdxBarControl::GetMouseTrackingRect() {
  const TRect offsets = NonClientOffsets(DockingStyle());
  return Bounds(-offsets.Left, -offsets.Top, Width(), Height());
}

void TdxBarControl::DoMouseLeave() {
  Inherited::DoMouseLeave();
  if (IsDying()) return;
  SetCloseButtonState(bbNormal);
  menuButtons_->MouseLeft();
}

bool TdxBarControl::StartsDrag(TPoint point) {
  if (IsPopupControl() || (IsDocked() && !CanDock())) return false;
  const TdxBarItemControl* control = ItemControlAtPos(point);
  return !control && (IsCustomizing() || !IsActive());
}
