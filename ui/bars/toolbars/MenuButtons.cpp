#include "MenuButtons.h"

#include "BarMdiMerging.h"
#include "Input.h"
#include "SystemMetrics.h"
#include "TcxCanvas.h"
#include "TdxBarControl.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "TdxBarPainter.h"
#include "ToolbarFading.h"
#include "WindowApi.h"
#include "WindowPainting.h"

namespace {

constexpr BarMdiButton kButtons[] = {mbMinimize, mbRestore, mbClose};
constexpr int kGapBeforeClose = 2;

// Along the bar and across it.
TSize ButtonSize(bool isVertical) {
  const TSize size{GetSystemMetrics(SM_CXMENUSIZE) - 2, GetSystemMetrics(SM_CYMENUSIZE) - 4};
  return isVertical ? TSize{size.cy, size.cx} : size;
}

}  // namespace

void MenuButtons::Create(TdxBarControl* control) {
  control_ = control;
  for (const BarMdiButton button : kButtons)
    fading_[button] = New<TdxBarControlMDIButtonFadingHelper>(control, button);
}
void MenuButtons::Destroy() {
  for (auto*& helper : fading_) Free(helper);
}

bool MenuButtons::Has(BarMdiButton button) const {
  if (control_->HasMDIButtons()) return true;
  return button == mbClose && control_->IsMainMenu() && control_->BarManager()->ShowCloseButton();
}

bool MenuButtons::IsEnabled(BarMdiButton button) const {
  if (button != mbMinimize) return true;
  return GetWindowStyle(control_->BarManager()->MdiMerging().ActiveChild()) & WS_MINIMIZEBOX;
}

// --- Place ---

TSize MenuButtons::Extent(bool isVertical) const {
  if (!Has(mbClose)) return {};
  const TSize one = ButtonSize(isVertical);
  return Has(mbRestore) ? TSize{3 * one.cx + kGapBeforeClose, one.cy} : one;
}

// In the last row of items, or below it where that is full.
int MenuButtons::PlaceAcross(int thickness, int buttonsStart) const {
  const bool isVertical = control_->IsRealVertical();
  const int size = ButtonSize(isVertical).cy;
  const TdxBarItemLinks* links = control_->ItemLinks();
  const TdxBarItemLink* last =
      links->VisibleItemCount() > 0 ? links->VisibleItem(links->VisibleItemCount() - 1) : nullptr;
  if (!last || !control_->IsFullSize()) return (thickness - size) / 2;
  const int end = isVertical ? last->ItemRect().Bottom : last->ItemRect().Right;
  if (end > buttonsStart) return thickness - size;
  return thickness - (last->RowHeight() - size) / 2 - size;
}

TRect MenuButtons::RectOf(BarMdiButton button) const {
  if (!Has(button)) return {};
  const bool isVertical = control_->IsRealVertical();
  const TRect client = control_->ClientRect();
  const int length = isVertical ? client.Height() : client.Width();
  const int thickness = isVertical ? client.Width() : client.Height();
  const TSize one = ButtonSize(isVertical);
  const int end = length - (control_->IsDocked() ? control_->GetMarkSize() : 0);
  const int start = end - Extent(isVertical).cx;
  const int offset = button == mbClose ? end - one.cx : start + button * one.cx;
  const TRect rect = Bounds(offset, PlaceAcross(thickness, start), one.cx, one.cy);
  // Rows of a bar at the side follow each other to the left.
  return isVertical ? TRect{thickness - rect.Bottom, rect.Left, thickness - rect.Top, rect.Right}
                    : rect;
}

// --- Painting ---

BarButtonState MenuButtons::StateOf(BarMdiButton button) const {
  if (!IsEnabled(button)) return bbDisabled;
  if (hot_ != button) return bbNormal;
  return pressed_ == button ? bbPressed : pressed_ ? bbNormal : bbHot;
}

void MenuButtons::Paint() const {
  TcxCanvas* canvas = control_->BarCanvas();
  for (const BarMdiButton button : kButtons) {
    const TRect rect = RectOf(button);
    if (rect.IsEmpty()) continue;
    const BarButtonState state = StateOf(button);
    if (fading_[button]->IsFading() && state != bbPressed)
      fading_[button]->DrawFrame(canvas->CanvasHandle(), rect);
    else
      control_->GetPainter()->DrawMDIButton(control_, canvas->CanvasHandle(), rect, button, state);
    canvas->ExcludeRectFromClip(rect);
  }
}

void MenuButtons::Invalidate(BarMdiButton button) const {
  if (!control_->HandleAllocated()) return;
  const TRect rect = RectOf(button);
  InvalidateRect(control_->WindowHandle(), &rect, false);
}

// --- Mouse ---

MenuButtons::Button MenuButtons::At(TPoint point) const {
  for (const BarMdiButton button : kButtons)
    if (PtInRect(RectOf(button), point) && IsEnabled(button)) return button;
  return {};
}

void MenuButtons::SetHot(Button value) {
  const Button former = std::exchange(hot_, value);
  if (former == value) return;
  for (const Button button : {former, value}) {
    if (!button) continue;
    fading_[*button]->FadeTo(button == value);
    Invalidate(*button);
  }
}

void MenuButtons::MouseMoved(TPoint point) {
  SetHot(At(point));
}

bool MenuButtons::Press(TPoint point) {
  const Button button = At(point);
  if (!button) return false;
  pressed_ = hot_ = button;
  Invalidate(*button);
  SetCapture(control_->WindowHandle());
  return true;
}

void MenuButtons::Cancel() {
  const Button former = std::exchange(pressed_, std::nullopt);
  if (former) Invalidate(*former);
  if (former && GetCapture() == control_->WindowHandle()) ReleaseCapture();
}

void MenuButtons::Release() {
  const Button button = pressed_;
  const bool isOn = hot_ == button;
  Cancel();
  if (!button || !isOn) return;
  TdxBarManager* manager = control_->BarManager();
  if (control_->HasMDIButtons())
    manager->MdiMerging().Command(*button);
  else
    manager->OnCloseButtonClick(manager);
}
