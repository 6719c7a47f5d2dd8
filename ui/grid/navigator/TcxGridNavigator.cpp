#include "TcxGridNavigator.h"

#include <algorithm>

#include "TcxControlScrollBar.h"
#include "TcxGrid.h"
#include "TcxGridTableView.h"

namespace {
constexpr int kLine = 1;  // that parts it from the rows
}

void TcxGridNavigator::Start() {
  buttons_ = New<TcxNavigatorControlButtons>(static_cast<IcxNavigatorOwner*>(this));
  buttons_->OnGetNavigatorTarget =
      Event<void(IcxNavigator*&)>::Of<&TcxGridTableView::GetNavigatorTarget>(&view_);
  buttons_->InitConfirmDelete(false);  // the view asks, whoever deletes
  notifier_ = New<TcxNavigatorControlNotifier>();
  info_ = New<TcxNavigatorViewInfo>(static_cast<IcxNavigatorOwner*>(this), true);
}

void TcxGridNavigator::Stop() {
  Free(info_);
  Free(notifier_);
  Free(buttons_);
}

// --- Where it is ---

bool TcxGridNavigator::IsShown() const {
  return info_ && view_.OptionsView()->Navigator() && view_.Grid() &&
         view_.Grid()->ActiveView() == &view_;
}

TSize TcxGridNavigator::Size() {
  if (std::exchange(isMeasured_, true)) return size_;
  size_ = {};
  info_->Calculate(size_.cx, size_.cy, true);
  info_->MakeDirty();
  return size_;
}

int TcxGridNavigator::Height() {
  return IsShown() ? Size().cy + kLine : 0;
}

TRect TcxGridNavigator::Site() const {
  TcxGrid* grid = view_.Grid();
  TRect site = grid->GetClientBounds();
  if (grid->IsVScrollBarVisible()) site.Right += grid->VScrollBar()->Width();
  site.Top = site.Bottom;
  if (grid->IsHScrollBarVisible()) site.Top += grid->HScrollBar()->Height();
  site.Bottom = grid->GetBounds().Bottom - grid->GetBorderSize();
  return site;
}

TRect TcxGridNavigator::GetNavigatorBounds() {
  TRect bounds = Site();
  bounds.Top += kLine;
  bounds.Right = std::min(bounds.Right, bounds.Left + Size().cx);
  return bounds;
}

bool TcxGridNavigator::Contains(TPoint point) {
  return IsShown() && PtInRect(Site(), point);
}

// --- Painting and mouse ---

void TcxGridNavigator::Paint(TcxCanvas* canvas) {
  if (!IsShown()) return;
  info_->Paint();
  TRect site = Site();
  canvas->FillRectWithColor({site.Left, site.Top, site.Right, site.Top + kLine}, cl3DLight);
  site.Top += kLine;
  canvas->FillRectWithColor(site, clBtnFace);
}

void TcxGridNavigator::MouseMove(TPoint point) {
  if (IsShown()) info_->MouseMove(point.X, point.Y);
}

void TcxGridNavigator::MouseUp(TPoint point) {
  if (IsShown()) info_->MouseUp(point.X, point.Y);
}

void TcxGridNavigator::Invalidate() {
  if (IsShown()) view_.Grid()->InvalidateControlRect(Site());
}

// --- What has changed ---

void TcxGridNavigator::StateChanged() {
  if (!info_) return;
  if (IsShown()) info_->UpdateButtonsEnabled();
  notifier_->RefreshNavigators();
  if (TcxGrid* grid = view_.Grid(); grid && grid->ActiveView() == &view_)
    grid->GetNavigatorNotifier()->RefreshNavigators();
}

void TcxGridNavigator::NotifyNavigatorChanged(TcxNavigatorChangeKind kind) {
  kind == nckProperties ? Invalidate() : view_.LayoutChanged();
}

void TcxGridNavigator::MakeDirty() {
  isMeasured_ = false;
  info_->MakeDirty();
}

void TcxGridNavigator::RefreshNavigator() {
  if (!IsShown()) return;
  const int before = Height();
  MakeDirty();
  if (Height() != before) return view_.Grid()->RoomChanged();
  Invalidate();
}

// --- What it asks of its host ---

TCanvas* TcxGridNavigator::GetNavigatorCanvas() {
  return view_.Grid()->Canvas()->Canvas();
}

TWinControl* TcxGridNavigator::GetNavigatorControl() {
  return view_.Grid();
}

TcxLookAndFeel* TcxGridNavigator::GetNavigatorLookAndFeel() {
  return view_.Grid()->LookAndFeel();
}

TComponent* TcxGridNavigator::GetNavigatorOwnerComponent() {
  return &view_;
}

bool TcxGridNavigator::NavigatorShowsHints() {
  return view_.OptionsBehavior()->NavigatorHints();
}
