#include "Guards.h"
#include "ObjectLink.h"
#include "Store.h"
#include "TcxControl.h"
#include "TcxControlScrollBar.h"
#include "TcxSizeGrip.h"
#include "WindowRoutines.h"

// The scroll bars of a control: when they show, where they stand and what they scroll.

namespace {
// A control whose bars need each other in turn is stopped after this many plans.
constexpr int kMostPlans = 8;

}  // namespace

ClassRef<TcxControlScrollBar> TcxControl::GetScrollBarClass(TScrollBarKind) {
  return TcxControlScrollBar::Class();
}

TcxControlScrollBar* TcxControl::MakeScrollBar(TScrollBarKind kind) {
  TcxControlScrollBar* bar = GetScrollBarClass(kind).New(nullptr);
  bar->SetKind(kind);
  bar->OnScroll = TScrollEvent::Of<&TcxControl::ScrollBarScrolled>(this);
  bar->LookAndFeel()->SetMasterLookAndFeel(lookAndFeel_);
  bar->SetControlStyle(bar->ControlStyle() + TControlStyle{csReplicatable});
  return bar;
}

void TcxControl::CreateScrollBars() {
  if (!NeedsScrollBars() || sizeGrip_) return;
  hScrollBar_ = MakeScrollBar(sbHorizontal);
  vScrollBar_ = MakeScrollBar(sbVertical);
  sizeGrip_ = New<TcxSizeGrip>(nullptr);
  sizeGrip_->LookAndFeel()->SetMasterLookAndFeel(lookAndFeel_);
  sizeGrip_->SetControlStyle(sizeGrip_->ControlStyle() + TControlStyle{csReplicatable});
  sizeGrip_->SetVisible(false);
}

void TcxControl::DestroyScrollBars() {
  Free(sizeGrip_);
  Free(vScrollBar_);
  Free(hScrollBar_);
}

void TcxControl::RecreateScrollBars() {
  if (!NeedsScrollBars()) return DestroyScrollBars();
  CreateScrollBars();
  if (HandleAllocated()) InitScrollBars();
}

void TcxControl::InitScrollBars() {
  if (!NeedsScrollBars()) return;
  hScrollBar_->SetParent(this);
  vScrollBar_->SetParent(this);
  sizeGrip_->SetParent(this);
}

bool TcxControl::IsInternalControl(TControl* control) const {
  return control && (control == hScrollBar_ || control == vScrollBar_ || control == sizeGrip_);
}

void TcxControl::SetScrollBars(TScrollStyle value) {
  if (Store(scrollBars_, value)) BoundsChanged();
}

// --- Which bars show ---

bool TcxControl::IsScrollBarVisible(const TcxControlScrollBar* bar) const {
  if (!bar) return false;
  return planningScrollBars_ ? bar->PlannedParams.Visible : bar->Visible();
}

TcxControl::BarsShown TcxControl::ShownBars() const {
  return {hScrollBar_->Visible(), vScrollBar_->Visible()};
}

TcxControl::BarsShown TcxControl::PlannedBars() const {
  return {hScrollBar_->PlannedParams.Visible, vScrollBar_->PlannedParams.Visible};
}

void TcxControl::SetScrollBarInfo(TScrollBarKind kind, const TcxScrollBarInfo& info) {
  TcxControlScrollBar* bar = kind == sbHorizontal ? hScrollBar_ : vScrollBar_;
  if (!bar) return;
  const bool allowed =
      scrollBars_ == ssBoth || scrollBars_ == (kind == sbHorizontal ? ssHorizontal : ssVertical);
  TcxControlScrollBar::Params& params = bar->PlannedParams;
  params.HideAllowed = info.CanHide;
  params.Visible = false;
  if (!info.CanShow || !allowed) return;
  const std::int64_t length = std::int64_t{info.Max} - info.Min + 1;
  if (info.Min > info.Max || info.Page >= length || info.Pos < info.Min) {
    // Nothing to scroll; a bar that must stay keeps its former range.
    params.Visible = !info.CanHide;
    params.Enabled = false;
    return;
  }
  const auto change = [](int value) {
    return static_cast<TScrollBarInc>(std::clamp(value, 1, 32767));
  };
  params = {.Min = info.Min,
            .Max = info.Max,
            .Position = info.Pos,
            .PageSize = info.Page,
            .SmallChange = change(info.Step),
            .LargeChange = change(info.Page),
            .Enabled = true,
            .Visible = true,
            .HideAllowed = info.CanHide};
}

void TcxControl::BeginScrollBarsUpdate() {
  if (scrollBarsLock_++ == 0) scrollBarsChanged_ = false;
}

void TcxControl::EndScrollBarsUpdate() {
  if (scrollBarsLock_ == 0 || --scrollBarsLock_ > 0) return;
  if (scrollBarsChanged_) UpdateScrollBars();
}

void TcxControl::UpdateScrollBars() {
  if (!NeedsScrollBars() || !sizeGrip_) return;
  if (scrollBarsLock_ > 0) {
    scrollBarsChanged_ = true;
    return;
  }
  const Alive alive(this);
  const bool nested = updatingScrollBars_;
  if (!nested) barsBeforeUpdate_ = ShownBars();
  updatingScrollBars_ = true;
  Finally(
      [&] {
        const BarsShown former = ShownBars();
        if (!scrollBarsSettled_) {
          PlanScrollBars();
          if (alive) ApplyPlannedBars(nested);
        }
        if (!alive) return;
        // A bar that came or went has changed the room for the other one.
        if (ShownBars() != former) return BoundsChanged();
        sizeGrip_->SetVisible(ShownBars() == BarsShown{true, true});
        PlaceScrollBars();
        if (KeepScrollBarsOnTop()) BringScrollBarsToFront();
      },
      [&] {
        if (!alive || nested) return;
        scrollBarsSettled_ = false;
        updatingScrollBars_ = false;
      });
}

void TcxControl::PlanScrollBars() {
  if (planningScrollBars_) return;
  planningScrollBars_ = true;
  Finally(
      [&] {
        hScrollBar_->PlannedParams.Visible = vScrollBar_->PlannedParams.Visible = false;
        BarsShown former;
        for (int i = 0; i < kMostPlans; ++i) {
          InitScrollBarsParameters();
          if (IsDying() || PlannedBars() == former) break;
          former = PlannedBars();
        }
        if (!IsDying()) DropBarsNeededByEachOther();
      },
      [&] { planningScrollBars_ = false; });
}

// Content that fits without bars, but not beside one, needs none.
void TcxControl::DropBarsNeededByEachOther() {
  const TcxControlScrollBar::Params horizontal = hScrollBar_->PlannedParams;
  const TcxControlScrollBar::Params vertical = vScrollBar_->PlannedParams;
  const auto fits = [this](TScrollBarKind kind, const TcxControlScrollBar::Params& params,
                           int room) {
    return params.Visible && params.Enabled && params.HideAllowed && IsPixelScrollBar(kind) &&
           std::int64_t{room} + params.PageSize >= std::int64_t{params.Max} - params.Min + 1;
  };
  if (fits(sbHorizontal, horizontal, vScrollBar_->Width()) &&
      fits(sbVertical, vertical, hScrollBar_->Height()))
    hScrollBar_->PlannedParams.Visible = vScrollBar_->PlannedParams.Visible = false;
}

void TcxControl::ApplyPlannedBars(bool nested) {
  if (nested && PlannedBars() == barsBeforeUpdate_) {
    // Back where it began: what would go on flipping stays visible without scrolling.
    scrollBarsSettled_ = true;
    const BarsShown shown = ShownBars();
    const auto stop = [](TcxControlScrollBar* bar) {
      bar->SetEnabled(false);
      bar->SetVisible(true);
    };
    if (shown.horizontal != barsBeforeUpdate_.horizontal) stop(hScrollBar_);
    if (!IsDying() && shown.vertical != barsBeforeUpdate_.vertical) stop(vScrollBar_);
    return;
  }
  hScrollBar_->ApplyPlannedParams();
  if (!IsDying()) vScrollBar_->ApplyPlannedParams();
}

// --- Where they stand ---

TRect TcxControl::GetHScrollBarBounds() {
  const TRect client = GetClientBounds();
  return {client.Left, client.Bottom, client.Right, client.Bottom + hScrollBar_->Height()};
}

TRect TcxControl::GetVScrollBarBounds() {
  const TRect client = GetClientBounds();
  return {client.Right, client.Top, client.Right + vScrollBar_->Width(), client.Bottom};
}

TRect TcxControl::GetSizeGripBounds() {
  return Bounds(vScrollBar_->Left(), hScrollBar_->Top(), vScrollBar_->Width(),
                hScrollBar_->Height());
}

void TcxControl::PlaceScrollBars() {
  if (hScrollBar_->Visible()) hScrollBar_->SetBoundsRect(GetHScrollBarBounds());
  if (vScrollBar_->Visible()) vScrollBar_->SetBoundsRect(GetVScrollBarBounds());
  if (sizeGrip_->Visible()) sizeGrip_->SetBoundsRect(GetSizeGripBounds());
}

void TcxControl::BringScrollBarsToFront() {
  hScrollBar_->BringToFront();
  vScrollBar_->BringToFront();
  sizeGrip_->BringToFront();
}

void TcxControl::ReadSystemScrollBarSizes() {
  if (!sizeGrip_) return;
  const TSize size = GetSystemScrollBarSize();
  if (size == TSize{vScrollBar_->Width(), hScrollBar_->Height()}) return;
  hScrollBar_->SetHeight(size.cy);
  vScrollBar_->SetWidth(size.cx);
  BoundsChanged();
}

// --- Scrolling ---

void TcxControl::ScrollBarScrolled(TObject* sender, TScrollCode scrollCode, int& scrollPos) {
  Scroll(static_cast<TcxControlScrollBar*>(sender)->Kind(), scrollCode, scrollPos);
}

void TcxControl::ScrollByWheelStep(TcxDirection direction) {
  if (direction == dirNone || (!NeedsScrollBars() && !AllowWheelScrollDirection(direction))) return;
  const TScrollBarKind kind =
      direction == dirUp || direction == dirDown ? sbVertical : sbHorizontal;
  const TScrollCode code = direction == dirLeft || direction == dirUp ? scLineUp : scLineDown;
  const TcxControlScrollBar* bar = kind == sbVertical ? vScrollBar_ : hScrollBar_;
  int position = bar ? bar->Position() : 0;
  Scroll(kind, code, position);
}
